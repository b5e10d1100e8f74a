#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

class BotNetwork;

// Leads a new player through the first battles.
class UITutorial : public Component {
    COMPONENT(UITutorial, Component);

public:
    MESSAGE_FIELD(SocketO_LocalPlayerSpawn, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_MissionResult, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_BotReSpawn, TED_CallMessage<Ref<BotNetwork>>);
    MESSAGE_FIELD(SocketO_Aim, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_TimeChange, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_DefaultHealth, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_UpdateHealth, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_UseRepairKit, TED_CallMessage<>);

    MESSAGE_FIELD(SocketO_LockFire, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_HideTarget, TED_VoidMessage<int>);  // the markers of a house
    MESSAGE_FIELD(SocketO_UnlockRepairKit, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_RotationXValue, TED_ValueMessage<float>);
    MESSAGE_FIELD(SocketO_RotationYValue, TED_ValueMessage<float>);
    MESSAGE_FIELD(SocketO_RotateTowards, TED_VoidMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_EnableAim, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_DisableAim, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_SetOtherItem, TED_VoidMessage<List<Ref<SceneObject>>>);
};

}
