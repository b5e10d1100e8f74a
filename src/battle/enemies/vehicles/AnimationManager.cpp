/*
 * Plays the small movements of a vehicle as chains of delayed calls: a step changes a value, books
 * its own successor through Again, and ends the chain by returning without one. The entry points
 * set where a movement is heading and take its first step at once. Setting out or stopping drives
 * wheels, sway and engine sound together, while the doors keep their own step count and can turn
 * back half way.
 */
#include "battle/enemies/vehicles/AnimationManager.h"
#include "battle/effects/SceneEffects.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(AnimationManager, OPERATION(animatorBody));

static constexpr float StepTime = 0.05f;
static constexpr int DoorSteps = 30;

void AnimationManager::onActivated() {
    Moving = false;
    angleWheel = 1;
    sway_ = rocking_ = {};
    checkDoor_ = -1;
    doorSteps_ = 0;
    for (auto& part : {DoorL, DoorR, bodyOto})
        if (part) part->setLocalRotation(NoRotation);
}

// Each movement has one chain of calls, however often it is begun.
void AnimationManager::Again(void (AnimationManager::*step)(), float seconds) {
    // Without this, a second start would leave two calls waiting, and the movement would run at
    // double pace.
    cancelCall({this, step});
    callLater({this, step}, seconds);
}

void AnimationManager::StartRunAllWheel(bool moving) {
    Moving = moving;
    RunAllWheel();
    if (auto& sway = Animation_Obj)
        startAnimtionBody(float(moving ? sway->Time_Start_Ani1 : sway->Time_Start_Ani2),
                          moving ? sway->FramesMax_Ani1 : sway->FramesMax_Ani2);
    if (!audioSource1) return;
    // Rise and fade change the same volume, so the opposite chain has to go first.
    cancelCall({this, moving ? &AnimationManager::OffSoundMove : &AnimationManager::OnSoundMove});
    if (moving) return OnSoundMove();
    // The fade starts from full volume, whatever the rise had reached, and takes about twenty
    // steps, or two seconds.
    audioSource1->volume = 1;
    OffSoundMove();
}

void AnimationManager::RunAllWheel() {
    if (!Moving) return;
    if (framesWheel_ > 19) {
        framesWheel_ = 0;
        angle_ = 0;
        return Again(&AnimationManager::RunAllWheel, 0);
    }
    // The steps grow: 5, 10, 15 degrees and so on, which makes 1050 after the twentieth; then the
    // cycle starts again from 0.
    angle_ += float(++framesWheel_) * 5 * angleWheel;
    for (auto& wheel : {WheelLeft, WheelRight, WheelLeft2, WheelRight2, WheelRear, WheelRear2})
        if (wheel) wheel->setLocalEulerAngles({angle_, 0, 0});
    Again(&AnimationManager::RunAllWheel, StepTime);
}

// ---- the body

void AnimationManager::startAnimtionBody(float startTime, int steps) {
    sway_ = {startTime, steps};
    coutTime();
}

void AnimationManager::coutTime() {
    // Twenty steps last about a second and move 2 units along the curves, as each adds 0.1.
    if (sway_.done++ >= sway_.steps) return;
    Sway(sway_.time += 0.1f);
    Again(&AnimationManager::coutTime, StepTime);
}

void AnimationManager::animatorBody() { Sway(sway_.time += 0.01f); }

void AnimationManager::Sway(float time) {
    // Needs Animation_Obj; StartRunAllWheel checks it before it starts the sway.
    auto& curves = Animation_Obj->VehicleCurve;
    if (bodyOto) bodyOto->setLocalEulerAngles({curves[0].at(time), 0, curves[1].at(time)});
}

void AnimationManager::startOnSea(float startTime, int steps) {
    rocking_ = {startTime, steps};
    if (steps > 0) OnSea();
}

void AnimationManager::OnSea() {
    if (rocking_.done >= rocking_.steps) {
        // Otherwise the curve is played again from time 0 with the same number of steps.
        if (InMax2) return;
        rocking_ = {0, rocking_.steps};
    }
    ++rocking_.done;
    bodyOto->setLocalEulerAngles({Ani_InSea_Obj->VehicleCurve[0].at(rocking_.time += 0.1f), 0, 0});
    Again(&AnimationManager::OnSea, StepTime);
}

// ---- the engine

void AnimationManager::OnSoundMove() {
    if (audioSource1->volume >= 0.7f) return;
    audioSource1->volume += 0.05f;
    Again(&AnimationManager::OnSoundMove, 0.1f);
}

void AnimationManager::OffSoundMove() {
    if (audioSource1->volume <= 0) return;
    audioSource1->volume = std::max(audioSource1->volume - 0.05f, 0.f);
    Again(&AnimationManager::OffSoundMove, 0.1f);
}

// ---- the doors

void AnimationManager::StateDoor(int direction) {
    if (!DoorL && !DoorR) return;
    checkDoor_ = direction;
    Open_Close_Door();
}

void AnimationManager::Open_Close_Door() {
    int steps = std::clamp(doorSteps_ + checkDoor_, 0, DoorSteps);
    // A door at its limit is clamped to the count it has, and that ends the chain. One told to
    // close at step 12 goes on to 11.
    if (steps == std::exchange(doorSteps_, steps)) return;
    Vec3 axis = Open == OpenDoor2::forward_z      ? Forward
                : Open == OpenDoor2::horizontal_y ? Up
                : Open == OpenDoor2::up_down_x    ? Right
                                                  : Vec3(0);
    // The axis keeps one component of AngleDoor: 90 degrees about y are 30 at step 10 of 30.
    Vec3 angles = AngleDoor * axis * (float(steps) / DoorSteps);
    if (DoorR) DoorR->setLocalEulerAngles(angles);
    // The leaves mirror each other, except about x, where both turn the same way.
    if (DoorL) DoorL->setLocalEulerAngles(Open == OpenDoor2::up_down_x ? angles : -angles);
    Again(&AnimationManager::Open_Close_Door, StepTime);
}

}
