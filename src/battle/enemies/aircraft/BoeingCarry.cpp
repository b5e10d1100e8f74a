/*
 * Lands a transport, lets its soldiers out and flies it away, in one of two ways. BoeingCarryMove
 * moves heliBody along curves while the unit itself stays at the landing place: it comes in, opens
 * the door, spawns, closes the door on the out-of-spawn signal and leaves.
 * BoeingAnimatorController leaves the movement to animators and sets their triggers.
 * BoeingCarrySpawnPoint moves along curves of its own, down to the ground.
 */
#include "battle/enemies/aircraft/BoeingCarry.h"
#include "battle/enemies/hub/EnemyCarry.h"
#include "battle/enemies/shared/Approach.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "core/RecordTables.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavSurface.h"

namespace game {

RECORDS(approachRecords, BoeingMoveInHeight);
REGISTER_COMPONENT(BoeingCarryMove);
REGISTER_COMPONENT(BoeingCarryEffect);
REGISTER_COMPONENT(BoeingCarrySpawnPoint);
REGISTER_COMPONENT(BoeingAnimatorController, OPERATION(BoeingStop), OPERATION(SpawnBot), OPERATION(FlownOff));

void SetAirPlaneLootAtTarget(const BotNetwork& unit) {
    auto player = TUtilities::Player();
    if (Approach::Face(unit) || !player) return;
    // The player's point is taken at the unit's own height, so that it turns without pitching.
    unit.object()->lookAt(TUtilities::SetPosY(player->position(), unit.object()->position().y));
}

// ---- the flight

Curve& BoeingCarryMove::MoveInY() {
    // A reference, since SetMoveInZ changes the keys in place. The list needs at least one record:
    // GetCurrentMap answers 0 even when it is empty.
    return MoveInCuverList[TUtilities::GetCurrentMap(MoveInCuverList)].Curve;
}

void BoeingCarryMove::onActivated() {
    Base::onActivated();
    PlaceDoor(0);
    // Puts the body at the start of its way at once, as InitBoeing waits before it lets the flight
    // begin.
    heliBody->setLocalPosition({0, MoveInY().at(0), moveInZ.at(0)});
    Listen(enemyCarry->SocketO_OutOfSpawn, {this, &Self::SpwamBotDone});
    navMeshObstacle->setEnabled(false);
    startRoutine(InitBoeing());
}

void BoeingCarryMove::onDeactivated() {
    Base::onDeactivated();
    if (navMeshObstacle) navMeshObstacle->setEnabled(false);
}

Routine BoeingCarryMove::InitBoeing() {
    co_await seconds(0.11f);
    if (IsDead()) co_return;
    SetAirPlaneLootAtTarget(*botNet);
    SetMoveInZ(Stats()->moveSpeed != 0 ? Stats()->moveSpeed : 27);
    // Measured after the turn above, because it probes the ground along the unit's own axes.
    float slope = GetGroundSlope();
    int keys = moveInZ.count();
    // The index comes from moveInZ, so moveInRota must hold at least one key more. The nose is
    // 10.5 degrees up 2.4 seconds before touchdown, then settles to the slope, from which
    // moveOutRota starts without a jump.
    moveInRota.keys[keys - 1] = {life_->timeMove - 2.4f, -10.5f};
    moveInRota.keys[keys] = {life_->timeMove, slope};
    moveOutRota.keys[0] = {0, slope};
    life_->currentState = BoeingState::MoveIn;
    co_await seconds(1.1f);
    navMeshObstacle->setEnabled(true);
}

// It is over its place a second and a half before it touches down.
void BoeingCarryMove::SetMoveInZ(float moveSpeed) {
    // At speed 27 the way in takes about 18.5 seconds, and the body is over its place from 17 on.
    float time = life_->timeMove = 500 / moveSpeed;
    int keys = moveInZ.count();
    moveInZ.keys[keys - 2] = {time - 1.5f, 0};
    moveInZ.keys[keys - 1] = {time, 0};
    Curve& height = MoveInY();
    // Must come before the last key is moved, since that key gives the old length. From 20 to 18.5
    // seconds, a key at 15 moves to about 13.9. Run again at the same speed, the factor is 1.
    height.keys[keys - 3].time *= time / height.length();
    height.keys[keys - 2] = {time - 1.1f, 0.25f};
    height.keys[keys - 1] = {time, 0};
    height.smooth(keys - 3);
}

// Degrees, nose down. On steep ground it lands level.
float BoeingCarryMove::GetGroundSlope() const {
    // Compares the ground under nose and tail; if either point is not found, it lands level. With
    // the nose end 1 higher over these 11.5, a level unit gets about -5, nose up.
    Vec3 front, back;
    if (!TUtilities::FindPosOnNav(object()->toWorld({0, 0, 5}), 7, front) ||
        !TUtilities::FindPosOnNav(object()->toWorld({0, 0, -6.5f}), 7, back))
        return 0;
    float slope = angleBetween(object()->forward(), front - back);
    return slope > 10 ? 0 : front.y > back.y ? -slope : slope;
}

void BoeingCarryMove::onFrame() {
    if (life_->decisions.isDue(frameAfterSetState + 1)) SetState();
    StateAction();
}

void BoeingCarryMove::SetState() {
    if (life_->currentState == BoeingState::MoveIn && life_->timeCount > life_->timeMove) {
        // The state changes before the routine starts, so the next decision cannot start a second
        // one.
        life_->currentState = BoeingState::OpenDoor;
        startRoutine(SetDoor(true));
    } else if (life_->currentState == BoeingState::MoveOut && life_->timeCount >= moveOutZ.length()) {
        life_->currentState = BoeingState::Idle;
        PutAway();
    }
}

void BoeingCarryMove::StateAction() {
    bool comes = life_->currentState == BoeingState::MoveIn;
    if (!comes && life_->currentState != BoeingState::MoveOut) return;
    // Time counts during MoveIn and MoveOut alone; SetDoor sets it back to 0 in between, so the
    // way out begins at the start of its curves.
    float time = life_->timeCount += FrameTime();
    heliBody->setLocalPosition(
        {0, (comes ? MoveInY() : moveOutY).at(time), (comes ? moveInZ : moveOutZ).at(time)});
    heliBody->setLocalEulerAngles({(comes ? moveInRota : moveOutRota).at(time), 0, 0});
}

// ---- the door

void BoeingCarryMove::PlaceDoor(float time) {
    door->setLocalEulerAngles({doorCurve.at(time), 0, 0});
    rayDoor->setLocalPosition({0, rayDoorCurve.at(time), 0.4377925f});
}

Routine BoeingCarryMove::SetDoor(bool isOpen) {
    navMeshObstacle->setEnabled(true);
    for (float time = 0; time < doorCurve.length();) {
        co_await nextFrame();
        time += FrameTime();
        // Closing plays the same curves backwards: with a length of 2, the door stands at 1.5
        // after half a second.
        PlaceDoor(isOpen ? time : doorCurve.length() - time);
    }
    life_->timeCount = 0;
    // After opening it idles until SpwamBotDone; after closing it takes off, with the obstacle
    // switched off.
    life_->currentState = isOpen ? BoeingState::Idle : BoeingState::MoveOut;
    navMeshObstacle->setEnabled(isOpen);
    // It may have been shot while the door was moving.
    if (isOpen && !IsDead()) enemyCarry->SpawnBot();
}

void BoeingCarryMove::SpwamBotDone() {
    life_->currentState = BoeingState::CloseDoor;
    startRoutine(SetDoor(false));
}

void BoeingCarryEffect::BotDead() {
    moveScript->OnDead();
    // The blast belongs at the body, which may be far from the unit's own place while it flies in
    // or out.
    HeliExplosion(moveScript->heliBody->position());
}

// ---- the way out

constexpr float WalkTime = 3.1f;  // seconds

void BoeingCarrySpawnPoint::onActivated() {
    countTime_ = 0;
    Place();
    // Corrects the end of the walk shortly after it has begun; SetPosY changes only the last
    // height key.
    callLater({this, &Self::SetPosY}, 0.2f);
}

void BoeingCarrySpawnPoint::onFrame() {
    countTime_ += FrameTime();
    // After WalkTime the point stays where it last was.
    if (countTime_ < WalkTime) Place();
}

void BoeingCarrySpawnPoint::Place() {
    object()->setLocalPosition({0, posY.at(countTime_), posZ.at(countTime_)});
    object()->setLocalEulerAngles({rotaX.at(countTime_), 180, 0});
}

void BoeingCarrySpawnPoint::SetPosY() {
    // The point faces backwards, turned by 180 degrees, so minus its forward leads along posZ to
    // about the end of the walk.
    Vec3 aboveEnd = object()->position() - object()->forward() * posZ.keys.last().value;
    auto ground = TUtilities::GroundBelow(aboveEnd, 20, groundLayer);
    if (!ground) return;
    SpawmPos->setPosition(*ground);
    // Setting the world position first gives the local height for the last key, so the walk ends
    // on the real ground. Where no ground is found, the curve stays as it is.
    posY.keys[posY.count() - 1] = {3, SpawmPos->localPosition().y};
}

// ---- by clips

void BoeingAnimatorController::onActivated() {
    Base::onActivated();
    moveAnimator->restart();
    // Hands the chosen approach to the animator, after the restart.
    moveAnimator->setNumber("GoIn", float(approach_));
    Listen(botNet->SocketO_OutOfSpawn, {this, &Self::OnOutOfSpawn});
}

void BoeingAnimatorController::OnOutOfSpawn() { moveAnimator->setTrigger("IsHide"); }

void BoeingAnimatorController::BoeingStop() { actionAnimator->setTrigger("OpenDoor"); }

void BoeingAnimatorController::SpawnBot() {
    // A dead transport lets nobody out, even if its clip still gets this far.
    if (botNet->carry && !IsDead()) botNet->carry->SpawnBot();
}

}
