#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace engine {
class SoundClip;
class SoundSource;
class WalkingCapsule;
}

namespace game {

// Walks the player by the joystick. Battles switch it off: there the player stands at the turret. Speeds are
// metres a second.
class PlayerController : public Component {
    COMPONENT(PlayerController, Component);
    FIELD_WITH(respondstoInput, true, bool);
    FIELD_WITH(gravity, 20, float);
    FIELD_WITH(normalSpeed, 4, float);
    FIELD_WITH(runspeed, 6, float);
    FIELD_WITH(crouchSpeed, 1, float);
    FIELD(running, bool);
    FIELD_WITH(crouchHeight, 1, float);
    FIELD_WITH(normalHeight, 2, float);
    FIELD_WITH(cameraHighPosition, 1.75f, float);
    FIELD_WITH(cameraLowPosition, 0.9f, float);
    FIELD_WITH(velocityFootStep, 0.2f, float);  // squared speed from which steps are heard
    FIELD_WITH(walkAudioSpeed, 0.47f, float);   // seconds between two reports of crawling
    FIELD(cameraTransform, Ref<SceneObject>);
    FIELD(myAudioSource, Ref<SoundSource>);
    OPTIONAL_FIELD(walkloop, Ref<SoundClip>);

public:
    Ref<WalkingCapsule> controller;
    float speed = 0;
    bool crouching = false, isDBNO = false, aiming = false;
    Vec3 localvelocity{0};

    MESSAGE_FIELD(SocketO_TakeSlow, TED_CallMessage<float, float>);
    MESSAGE_FIELD(SocketO_DBNO, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_PlayerSpeedChanged, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_DBNOMoving, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_StopMoving, TED_VoidMessage<>);

    void onCreated() override;
    void onActivated() override;
    void onFirstFrame() override;
    void onFrame() override;
    void onDeactivated() override;

    void AimToggle(bool on) { aiming = on; }
    void CrouchToggle(bool on) { crouching = on; }
    void OnPlayerDBNO(bool down);
    void OnTakeSlow(float factor, float time);  // without a time it lasts until the speeds are reset
    void OnPlayerSpeedChanged(float rate);
    void ResetState();
    bool CanRun() const { return !crouching && !isDBNO; }
    bool IsRunning() const { return ver_ == 1 && hor_ > -0.3f && hor_ < 0.3f; }
    bool IsWalking() const { return ver_ != 0 || hor_ != 0; }

private:
    void PlaySteps();
    void TakePosture();
    Routine CoolingDown(float time);

    float hor_ = 0, ver_ = 0, fallSpeed_ = 0, walkAudioTimer_ = 0, volume_ = 1;
    float currentNormalSpeed_ = 4, currentCrouchSpeed_ = 1;  // without being slowed
    bool isMoving_ = false, wasSlowed_ = false;
    RoutineHandle slow_;

public:
    // ---- not used by the game
    bool IsMoving() const { return isMoving_; }
    void SetMoving(bool moving);
};

// Tells what a pointer does on its widget.
class TouchSystem : public Component {
    COMPONENT(TouchSystem, Component);

public:
    MESSAGE_FIELD(SocketO_Drag, TED_VoidMessage<PointerEvent>);
    MESSAGE_FIELD(SocketO_PointerDown, TED_VoidMessage<PointerEvent>);
    MESSAGE_FIELD(SocketO_PointerUp, TED_VoidMessage<PointerEvent>);

    void onPointerDrag(const PointerEvent& event) override { SocketO_Drag->Publish(event); }
    void onPointerPress(const PointerEvent& event) override { SocketO_PointerDown->Publish(event); }
    void onPointerRelease(const PointerEvent& event) override { SocketO_PointerUp->Publish(event); }
};

}
