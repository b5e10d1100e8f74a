/*
 * Moves the player's capsule by the joystick, with step sounds, posture and slowdowns. onFrame()
 * reads the axes, then TakePosture() picks the speed from the posture and the speed fields before
 * the capsule moves. Slowdowns scale those fields, and ResetState() restores them from the
 * unslowed copies, which OnPlayerSpeedChanged() replaces.
 */
#include "battle/player/PlayerController.h"
#include "engine/input/Axes.h"
#include "engine/physics/WalkingCapsule.h"
#include "engine/scene/World.h"
#include "framework/messaging/Join.h"
#include "services/SoundManager.h"

namespace game {

REGISTER_COMPONENT(PlayerController);
REGISTER_COMPONENT(TouchSystem);

void PlayerController::onCreated() {
    controller = object()->get<WalkingCapsule>();
    volume_ = myAudioSource->volume;
    currentNormalSpeed_ = normalSpeed;
    currentCrouchSpeed_ = crouchSpeed;
}

void PlayerController::onActivated() {
    SocketO_TakeSlow->Register({this, &Self::OnTakeSlow});
    SocketO_DBNO->Register({this, &Self::OnPlayerDBNO});
    SocketO_PlayerSpeedChanged->Register({this, &Self::OnPlayerSpeedChanged});
}

void PlayerController::onFirstFrame() {
    speed = normalSpeed;
    if (auto sounds = SoundManager::Instance()) myAudioSource->group = sounds->soundMixerMaster;
}

void PlayerController::onDeactivated() {
    UnRegisterAll(SocketO_TakeSlow, SocketO_DBNO, SocketO_PlayerSpeedChanged);
}

void PlayerController::onFrame() {
    const float passed = world().frameTime();
    hor_ = axes().axis("Horizontal");
    ver_ = axes().axis("Vertical");
    localvelocity = object()->directionToLocal(controller->velocity());
    PlaySteps();
    if (!controller->isOnGround()) fallSpeed_ += gravity * passed;
    TakePosture();

    // Takes just the camera's yaw, so looking up or down does not bend the path. Normalizing keeps
    // diagonals from being faster, and a half-pushed stick walks at full speed.
    const Vec3 direction = euler(0, cameraTransform->eulerAngles().y, 0) * normalized({hor_, 0, ver_});
    controller->move((direction * (respondstoInput ? speed : 0) - Up * fallSpeed_) * passed);
}

void PlayerController::PlaySteps() {
    if (controller->isOnGround() && lengthSquared(controller->velocity()) >= velocityFootStep) {
        myAudioSource->clip = walkloop;
        if (!myAudioSource->isPlaying()) {
            myAudioSource->loop = true;
            // The volume is set when the loop starts, so a change of posture in mid-walk is heard
            // after the next pause.
            myAudioSource->volume = CanRun() ? volume_ : volume_ * 0.8f;
            myAudioSource->play();
        }
        // The timer also runs while standing still, so the first move after a rest is reported at
        // once.
        if (walkAudioTimer_ > walkAudioSpeed && isDBNO) {
            SocketO_DBNOMoving->Publish();
            walkAudioTimer_ = 0;
        }
    } else
        myAudioSource->pause();
    walkAudioTimer_ += world().frameTime();
}

void PlayerController::TakePosture() {
    const bool low = !CanRun();
    speed = low ? crouchSpeed : running ? runspeed : normalSpeed;
    const float height = low ? crouchHeight : normalHeight;
    if (controller->height() != height || controller->center().y != height / 2) {
        // A centre at half the height keeps the feet in place: 0.5 for a height of 1.
        controller->setCenter({0, height / 2, 0});
        controller->setHeight(height);
    }
    Vec3 eye = cameraTransform->localPosition();
    // At 60 frames a second the eye goes about a fifteenth of the remaining way each frame: from
    // 1.75 towards 0.9, first to about 1.69.
    eye.y = lerp(eye.y, low ? cameraLowPosition : cameraHighPosition, world().frameTime() * 4);
    cameraTransform->setLocalPosition(eye);
}

void PlayerController::SetMoving(bool moving) {
    // The exchange stores the new state in either case; the message goes out just when moving
    // turns into standing.
    if (std::exchange(isMoving_, moving) && !moving) SocketO_StopMoving->Publish();
}

// ---- slower and faster

void PlayerController::OnTakeSlow(float factor, float time) {
    speed *= factor;
    // Slowdowns multiply: two of 0.5 take 4 to 1. A later one with a time restarts the wait, whose
    // end lifts both.
    normalSpeed *= factor;
    crouchSpeed *= factor;
    if (time <= 0) return;
    stopRoutine(slow_);
    slow_ = startRoutine(CoolingDown(time));
    wasSlowed_ = true;
}

Routine PlayerController::CoolingDown(float time) {
    co_await seconds(time);
    ResetState();
}

void PlayerController::ResetState() {
    crouchSpeed = currentCrouchSpeed_;
    normalSpeed = currentNormalSpeed_;
    speed = CanRun() ? normalSpeed : crouchSpeed;
}

void PlayerController::OnPlayerDBNO(bool down) {
    // Set before ResetState(), which picks the speed through CanRun().
    isDBNO = down;
    if (down || !wasSlowed_) return;
    stopRoutine(slow_);
    ResetState();
}

void PlayerController::OnPlayerSpeedChanged(float rate) {
    constexpr float Walking = 4, Crouching = 1;
    if (rate == 0) rate = 1;
    // A rate of 1.5 gives 6 and 1.5, whatever the fields held before. Any slowdown ends here too.
    currentNormalSpeed_ = rate * Walking;
    currentCrouchSpeed_ = rate * Crouching;
    stopRoutine(slow_);
    ResetState();
}

}
