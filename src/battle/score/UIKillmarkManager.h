#pragma once
#include "config/model/Enumerations.h"
#include "engine/motion/Animator.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/messaging/Messages.h"

namespace game {

// A place where a kill mark shows. Its animator has the numbers "hh" and "type" and the trigger "replay".
class UIMedal : public Component {
    COMPONENT(UIMedal, Component);
    OPTIONAL_FIELD(ImageFx, Ref<Image>);
    OPTIONAL_FIELD(ImageMedal, Ref<Image>);
    OPTIONAL_FIELD(Image2Medal, Ref<Image>);  // the title
    FIELD(TextCashBonus, Ref<Label>);         // each of these in a parent of its own
    FIELD(TextExpBonus, Ref<Label>);
    FIELD(TextRankBonus, Ref<Label>);
    FIELD(WingImgs, List<Ref<Image>>);

public:
    float BirthTime = 0;
};

// Celebrates kills in quick succession, from "good job" up to "perfect", and books the bonus of each mark.
class UIKillmarkManager : public Component {
    COMPONENT(UIKillmarkManager, Component);
    // Five each, from the lowest grade up; three wings for the upper grades.
    FIELD(audioClips, List<Ref<SoundClip>>);
    FIELD(voiceAudioClips, List<Ref<SoundClip>>);
    FIELD(iconFxs, List<Ref<Sprite>>);
    FIELD(iconSources, List<Ref<Sprite>>);
    FIELD(textSources, List<Ref<Sprite>>);
    FIELD(wingSources, List<Ref<Sprite>>);
    FIELD(uiMedals, List<Ref<UIMedal>>);  // used in turn
    OPTIONAL_FIELD(soundSource, Ref<SoundSource>);
    OPTIONAL_FIELD(voiceSource, Ref<SoundSource>);
    FIELD(layer, Ref<OpacityGroup>);
    FIELD(ShowDebug, bool);

public:
    MESSAGE_FIELD(KillMarkShow, TED_VoidMessage<>);

    static Ref<UIKillmarkManager> Instance();
    void onCreated() override;

    void ShowMedal(MedalType medal);
    void DisableAllMedal();
    void ShowAlpha(float alpha);

private:
    int uiMedalIndex_ = 0;
};

}
