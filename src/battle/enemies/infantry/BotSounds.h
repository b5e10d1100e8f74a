#pragma once
#include "engine/sound/SoundSource.h"
#include "game.h"

namespace game {

struct SoundData {
    VALUE(SoundData);
    MEMBER(0, SetOnStart, bool);  // the clip becomes the source's own
    MEMBER(0, audioSource, Ref<SoundSource>);
    MEMBER(0, clipPlay, Ref<SoundClip>);
};

// A unit's sounds, which its behaviour asks for by number.
class BotSounds : public Component {
    COMPONENT(BotSounds, Component);
    FIELD_WITH(soundDatas, List<SoundData>::empty(), List<SoundData>);

public:
    void PlaySound(int soundDataIndex);  // nothing for one that it does not have

    void onActivated() override;
};

}
