/*
 * Takes a landing craft through a chain of steps held in vehicleAction, each of which reads the
 * clock, moves its part and begins the next when HasEnded says so. Unloading interrupts the chain:
 * OpenRamp starts Unload, which calls on the carrier, and the platform's switching on and off
 * starts and resets the walk through EnemyMoveOut. The carrier's SocketO_OutOfSpawn then begins
 * CloseRamp, and MoveOut puts the unit away. Death replaces whatever is listed with Dive.
 */
#include "battle/enemies/boats/Thuyen2B.h"
#include "battle/enemies/hub/EnemyCarry.h"
#include "battle/enemies/shared/Approach.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"

namespace game {

REGISTER_COMPONENT(Thuyen2BMove, OPERATION(DoorInAction));
REGISTER_COMPONENT(Thuyen2BBotMoveOut);
REGISTER_COMPONENT(Thuyen2BEffect);

void Thuyen2BMove::onActivated() {
    Base::onActivated();
    Listen(enemyCarry->SocketO_OutOfSpawn, {this, &Self::SpwamBotDone});
    Show(rotaDoorIn);
    rotaDoor->setLocalEulerAngles({0, 0, openDoor.at(0)});
    rotaDoorIn->setLocalEulerAngles({0, 0, openDoorIn.at(0)});
    Hide(enemyPos);
    Hide(moveBody);
    callLater({this, &Self::SetOut}, 0);
}

void Thuyen2BMove::onFrame() {
    // Thrust paces the clock only while the hull travels; ramp, inner door, walk and dive take
    // plain frame time. swell_ is kept apart from that clock, so the rocking does not jump when a
    // step begins.
    bool travels = vehicleAction.has({this, &Self::MoveIn}) || vehicleAction.has({this, &Self::MoveOut});
    swell_ += FrameTime();
    thrust_->Update(*botNet);
    timeCount_ += travels ? thrust_->Time() : FrameTime();
    Base::onFrame();
}

void Thuyen2BMove::SetOut() {
    if (IsDead()) return;
    object()->setRotation(NoRotation);
    float start = Approach::Face(*botNet).value_or(localPositionZ);
    if (Stats()->moveSpeed != 0) moveInCurve = Approach::RunIn(start, Stats()->moveSpeed);
    PlaceHull(0);
    Show(moveBody);
    Show(effectIn);
    Hide(effectOut);
    Begin(&Self::MoveIn);
}

// ---- its steps

void Thuyen2BMove::Begin(Step step) {
    // The clock goes back even if the step is already listed, so beginning it again restarts it.
    // Another step running at that moment starts over too, as both read this clock.
    timeCount_ = 0;
    if (!vehicleAction.has({this, step})) vehicleAction.add({this, step});
}

bool Thuyen2BMove::HasEnded(Step step, const Curve& curve) {
    if (timeCount_ < curve.length()) return false;
    vehicleAction.remove({this, step});
    return true;
}

void Thuyen2BMove::PlaceHull(float time) {
    moveBody->setLocalPosition({0, 0, moveInCurve.at(time)});
    rotaBody->setLocalEulerAngles({rotaX.at(swell_), 0, rotaZ.at(swell_)});
}

void Thuyen2BMove::PlacePlatform(float time) {
    enemyPos->setLocalPosition({enemyMoveX.at(time), enemyMoveY.at(time), 0});
    enemyPos->setLocalEulerAngles({enemyRotaX.at(time), 90, 0});
}

void Thuyen2BMove::MoveIn() {
    PlaceHull(timeCount_);
    if (!HasEnded(&Self::MoveIn, moveInCurve)) return;
    Hide(effectIn);
    Begin(&Self::OpenRamp);
}

void Thuyen2BMove::OpenRamp() {
    rotaDoor->setLocalEulerAngles({0, 0, openDoor.at(timeCount_)});
    if (!HasEnded(&Self::OpenRamp, openDoor)) return;
    OnAshore->Publish();
    startRoutine(Unload());
}

void Thuyen2BMove::DoorInAction() { Begin(&Self::OpenInnerDoor); }

void Thuyen2BMove::OpenInnerDoor() {
    rotaDoorIn->setLocalEulerAngles({0, 0, openDoorIn.at(timeCount_)});
    HasEnded(&Self::OpenInnerDoor, openDoorIn);
}

void Thuyen2BMove::EnemyMoveOut(bool walks) {
    if (IsDead()) return;  // the clock is the dive's
    if (walks) return Begin(&Self::WalkPlatform);
    timeCount_ = 0;
    vehicleAction.remove({this, &Self::WalkPlatform});
    PlacePlatform(0);
}

void Thuyen2BMove::WalkPlatform() {
    PlacePlatform(timeCount_);
    HasEnded(&Self::WalkPlatform, enemyMoveX);
}

void Thuyen2BMove::CloseRamp() {
    // The opening curve is read backwards: with a length of 3 s, 1 s into closing gives the angle
    // for 2 s. MoveOut does the same with moveInCurve.
    rotaDoor->setLocalEulerAngles({0, 0, openDoor.at(openDoor.length() - timeCount_)});
    if (!HasEnded(&Self::CloseRamp, openDoor)) return;
    Show(effectOut);
    Begin(&Self::MoveOut);
}

void Thuyen2BMove::MoveOut() {
    PlaceHull(moveInCurve.length() - timeCount_);
    if (HasEnded(&Self::MoveOut, moveInCurve)) PutAway();
}

// ---- unloading

Routine Thuyen2BMove::Unload() {
    // The last key of all three curves moves to the carrier's spawn time, so they end together and
    // WalkPlatform need ask only enemyMoveX.
    for (auto* curve : {&enemyMoveX, &enemyMoveY, &enemyRotaX})
        curve->keys[curve->count() - 1].time = enemyCarry->TimeSpawnBot();
    FitWalkToBeach();
    PlacePlatform(0);
    co_await nextFrame();
    if (!IsDead()) enemyCarry->SpawnBot();
}

void Thuyen2BMove::FitWalkToBeach() {
    SceneObject& deck = *enemyPos->parent();
    auto beachAt = [&](float x) {
        return TUtilities::GroundBelow(deck.toWorld({x, 10, 0}), 50, groundLayer);
    };
    auto foot = beachAt(23), end = beachAt(25), beyond = beachAt(28);
    // The last two keys are rewritten by position, so both curves need at least two. Where no
    // ground is found, the height key keeps its value.
    int heights = enemyMoveY.count(), pitches = enemyRotaX.count();
    if (foot) enemyMoveY.keys[heights - 2].value = deck.toLocal(*foot).y;
    if (end) enemyMoveY.keys[heights - 1].value = deck.toLocal(*end).y;
    // The platform is level at the foot and takes the slope between 25 and 28 at the end. An angle
    // of 350 has to become -10, or the curve from 0 would swing almost full circle.
    enemyRotaX.keys[pitches - 2].value = 0;
    enemyRotaX.keys[pitches - 1].value =
        end && beyond ? TUtilities::ConvertAngle180(eulerAngles(lookRotation(*beyond - *end)).x) : 0;
}

void Thuyen2BBotMoveOut::onDeactivated() {
    if (thuyen2BMove) thuyen2BMove->EnemyMoveOut(false);
}

// ---- its end

void Thuyen2BMove::OnDead(bool) {
    vehicleAction.clear();
    for (auto& part : {rotaDoorIn, effectIn, effectOut}) Hide(part);
    Begin(&Self::Dive);
}

void Thuyen2BMove::Dive() {
    deadBody->setLocalPosition({0, bodyDiveOnDead.at(timeCount_), 0});
    if (HasEnded(&Self::Dive, bodyDiveOnDead)) Hide(moveBody);
}

void Thuyen2BEffect::botDieByRocket() {
    Hide(boatLight);
    moveScript->OnDead(false);
    HeliExplosion(moveScript->moveBody->position());
}

}
