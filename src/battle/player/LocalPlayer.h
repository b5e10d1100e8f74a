/*
 * Declares the root component of the player's object and the component that tells the player's id.
 * LocalPlayer holds references to the parts and joins them in four groups: health, shooter, look
 * and assists.
 */
#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace game {

// Declared by name here, so that including this header does not pull in the headers of the parts.
// Code that uses a part's members needs that part's own header.
class CameraAutoFire;
class CameraDeath;
class CameraRotate;
class PlayerAutoAim;
class PlayerController;
class PlayerFireAssist;
class PlayerHealth;
class PlayerInventory;
class PlayerRotate;
class PlayerRotationOffset;
class PlayerShooter;
class WDragRotation;

// Who the player is.
class PlayerInfo : public Component {
    COMPONENT(PlayerInfo, Component);

public:
    MESSAGE_FIELD(SocketO_PlayerName, TED_ValueMessage<Text>);
    MESSAGE_FIELD(SocketO_PlayerID, TED_ValueMessage<int>);
    MESSAGE_FIELD(SocketO_PlayerHealth, TED_ValueMessage<int>);

    int GetPlayerID();
    void onActivated() override;
    void onDeactivated() override;
};

// The root of the player's object. It joins the parts to one another, so that none refers to another
// (battle/weapon/LocalPlayer.Joins.cpp).
class LocalPlayer : public Component {
    COMPONENT(LocalPlayer, Component);
    // Several fields bear the name of their type and hide it inside the class, which is why the
    // types are written with game::.
    FIELD(PlayerHealth, Ref<game::PlayerHealth>);
    FIELD(PlayerInventory, Ref<game::PlayerInventory>);
    FIELD(PlayerRotate, Ref<game::PlayerRotate>);
    FIELD(PlayerInfo, Ref<game::PlayerInfo>);
    FIELD(PlayerShooter, Ref<game::PlayerShooter>);
    FIELD(PlayerController, Ref<game::PlayerController>);
    FIELD(CameraRotate, Ref<game::CameraRotate>);
    FIELD(CameraDeath, Ref<game::CameraDeath>);
    FIELD(WDragRotation, Ref<game::WDragRotation>);
    // The parts from here on may be absent, so test them before use.
    OPTIONAL_FIELD(CameraAutoFire, Ref<game::CameraAutoFire>);
    OPTIONAL_FIELD(AutoAim, Ref<PlayerAutoAim>);
    OPTIONAL_FIELD(RotationOffset, Ref<PlayerRotationOffset>);
    OPTIONAL_FIELD(FireAssist, Ref<PlayerFireAssist>);

public:
    void onCreated() override;

private:
    void JoinHealth();
    void JoinShooter();
    void JoinLook();
    void JoinAssists();
};

}
