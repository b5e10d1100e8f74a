#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

// Tells that the mission has failed or succeeded, and celebrates the end of a boss.
class UIMission : public Component {
    COMPONENT(UIMission, Component);
    OPTIONAL_FIELD(myAnimatorFX, Ref<SceneObject>);  // for a boss
    FIELD(myAnimator, Ref<SceneObject>);             // the banner
    FIELD(matchStatusImage, Ref<Image>);
    FIELD(matchStatusSprite, List<Ref<Sprite>>);  // by result
    OPTIONAL_FIELD(matchStatusTitles,
                   List<Ref<SceneObject>>);  // by result; words, so that they are translated
    OPTIONAL_FIELD(missSuccessAudio, Ref<SoundClip>);
    OPTIONAL_FIELD(missfailedAudio, Ref<SoundClip>);
    OPTIONAL_FIELD(killSubBosssAudio, Ref<SoundClip>);

public:
    MESSAGE_FIELD(SocketO_MissionResult, TED_CallMessage<int>);  // 0 failed, 1 succeeded
    MESSAGE_FIELD(SocketO_KillBoss, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_KillSubBoss, TED_CallMessage<>);

    void onFirstFrame() override;

private:
    Routine ShowResult(int result);
    Routine ShowBossKill();
    Routine ShowSubBossKill();
};

}
