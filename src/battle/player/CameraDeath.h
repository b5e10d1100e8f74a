#pragma once
#include "battle/report/ResultUpload.h"
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace game {

// Shows the fallen player from outside, and decides whether the battle is over: then it sends the result and
// asks for the last screen. Winning and giving up count as deaths, with shooter codes of their own.
class CameraDeath : public Component {
    COMPONENT(CameraDeath, Component);
    FIELD_WITH(cameraOffset, Vec3(0.5f, 2, -3), Vec3);  // from the body, along the world's axes

public:
    Ref<SceneObject> target;
    bool isFollowTarget = true;
    bool gameoverShowing = false;

    MESSAGE_FIELD(SocketO_KilledBy, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_Dead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_PreviewTargets, TED_CallMessage<List<Ref<SceneObject>>>);
    MESSAGE_FIELD(SocketO_SkipViewShooter, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_ShowUIGameOver, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_PreviewTargetDone, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_ConditionEndGame, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_ConditionMatchEnd, TED_ConditionMessage);   // joined to nothing: always yes
    MESSAGE_FIELD(SocketO_ConditionPlayerWin, TED_ConditionMessage);  // no round is left
    MESSAGE_FIELD(SocketO_ConditionTimeEnd, TED_ConditionMessage);

    void onActivated() override;
    void onDeactivated() override;

    void OnKilledBy(int shooterId);
    void OnDead(bool isDead);
    void OnPreviewTargets(List<Ref<SceneObject>> targets);
    void OnSkipViewShooter();

private:
    void ChooseTarget(int shooterId);
    void RunDeathSequence(bool endsBattle);
    Routine MoveCamera();
    void ShowGameOver(bool forceShow);

    ResultUpload upload_;
};

}
