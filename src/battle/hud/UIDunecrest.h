#pragma once
#include "config/model/Enumerations.h"
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"
#include "game.h"

namespace game {

class NapalmStrike;

// The panel of the defence mode: round, clock, enemies left, ammunition, and the bar of the five supporters.
class UIDunecrest : public Component {
    COMPONENT(UIDunecrest, Component);

public:
    // What it is told.
    MESSAGE_FIELD(SocketO_TimeChange, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_RoundChange, TED_CallMessage<Text>);
    MESSAGE_FIELD(SocketO_TownHealthChange, TED_CallMessage<int, bool>);
    MESSAGE_FIELD(SocketO_Mission, TED_CallMessage<Map<int, int>, bool>);  // quota; first of its round
    MESSAGE_FIELD(SocketO_UpdateRepairKit, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_MachineGunReload, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_RocketLauncherFire, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_HealthVal, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_UpdateAmmo,
                  TED_CallMessage<int, int, int, bool>);  // id, loaded, reserve, reloading
    MESSAGE_FIELD(SocketO_MoreSuppoter, TED_CallMessage<int, BoosterType>);
    MESSAGE_FIELD(SocketO_UnlockRepairKit, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_UnlockHelicopterSupport, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_UnlockInfantrySupport, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_UnlockNalpalm, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_HealthKitCoolDown, TED_ReturnMessage<bool>);
    // What it tells.
    MESSAGE_FIELD(SocketO_UseRepairKit, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_UseInfantrySupporter, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_UseNalpalm, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_Reload, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_ShowWarning, TED_VoidMessage<Text, int>);
    // What it asks.
    MESSAGE_FIELD(SocketI_GetRandomPoint, TED_ReturnMessage<bool, Vec3>);  // true: for the helicopter
    MESSAGE_FIELD(SocketO_ConditionUseRepairKit, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_ConditionAction, TED_ConditionMessage);

    void SetNapalmStrike(Ref<NapalmStrike> rig);
    bool GetNapalmStrike();                          // looks for a rig in the scene
    static bool TutorialLockSupporter(int minStep);  // whether the tutorial is past that step
};

}
