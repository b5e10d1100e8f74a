/*
 * Drives the car from activation to its last leg. onActivated sorts it into a kind, Start and
 * TypeBot put it on the ground and give it a first destination, and each leg then runs through
 * FindDirectionMove, Turn, SetNextState, BeginLeg and CheckDistanceTarget, which unloads, halts to
 * fire or begins the next leg. The steps are linked by delayed and repeated calls, and life_
 * carries the target, the turning side and the progress between them. Agent and obstacle exclude
 * each other: BecomeObstacle and EndObstacle swap them.
 */
#include "battle/enemies/vehicles/D_Car.h"
#include "battle/effects/RocketEffect.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/ScriptedUnits.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/vehicles/AnimationManager.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "config/model/Turrets.h"
#include "engine/Log.h"
#include "engine/motion/MotionClip.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/scene/Pace.h"
#include "engine/ui/Image.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(D_Car, OPERATION(OffVfx));

void D_Car::onActivated() {
    Base::onActivated();
    auto stats = Stats();
    if (IsDead() || !stats) return;
    Listen(botNet->IsDead, {this, &D_Car::OnDead});
    Listen(botNet->SocketO_OnGetEffect, {this, &D_Car::OnGetEffect});
    botNet->state->setEnabled(false);
    botNet->state->isAttacking = true;

    // The first match wins, so a type that answers to several of these tests gets the kind that
    // stands highest.
    life_->kind = stats->IsVehicle() || stats->IsVehicleBossPositition() ? Kind::Patrol
                  : stats->IsJeepCar()                                   ? Kind::Jeep
                  : stats->IsBTRP()                                      ? Kind::Carrier
                  : stats->IsSwimmingCar()                               ? Kind::Duck
                  : stats->IsTankDesant()                                ? Kind::TroopTank
                  : stats->IsCarSuicide()                                ? Kind::Bomb
                                                                         : Kind::None;
    life_->listBotID = Cargo::Of(botNet);
    // A car that carries nothing counts as unloaded from the start, and its arrivals lead straight
    // to firing or to the next leg.
    life_->DoneSpawn = !botNet->state->HaveCarryAttributes();
    if (botNet->House && botNet->House->BotDestinations)
        for (auto& point : botNet->House->BotDestinations) life_->wayPointList.add(ToVector3(point));
    // A troop tank keeps the style that its life begins with, even if it has a turret.
    if (stats->TurretAttribute && life_->kind != Kind::TroopTank)
        life_->StyleTurret = stats->TurretAttribute->StyleTurret;
    navAgent->speed = navAgent->acceleration = stats->moveSpeed;
    navAgent->setStopped(false);

    if (life_->kind == Kind::Jeep) SeatSoldiers();
    SetUpLate({this, &D_Car::Start});
}

// The template's RestPose puts wheels, turret, smoke and effects back.
void D_Car::onDeactivated() {
    Base::onDeactivated();
    nonExplosion = false;
    navAgent->setEnabled(false);
    object()->setRotation(NoRotation);
}

void D_Car::onFrame() {
    auto stats = Stats();
    if (!stats) return;
    if (life_->turnback) navAgent->move(object()->forward() * (-5 * FrameTime()));
    // MoveBasic lowers the acceleration to 3 for a gentle start, and this brings it back up a
    // little each frame until it has passed moveSpeed.
    if (navAgent->acceleration <= stats->moveSpeed) navAgent->acceleration += 0.1f * framesPassed();
    if (life_->kind == Kind::Bomb && !IsDead()) CheckFuse();
    // A stun or death stops the aiming at once but leaves StartsFiring set, so a car that was only
    // stunned goes on where it left off.
    bool aims =
        life_->StartsFiring && Yaw && Pitch && stats->TurretAttribute && !life_->electric && !IsDead();
    Show(aimSignal, aims);
    if (auto player = aims ? TUtilities::Player() : nullptr) Aim(player->position());
}

// The car dies at the turret, or as near to it as it can get. Its EnemyExplosion does the rest.
void D_Car::CheckFuse() {
    auto player = TUtilities::Player();
    // The agent must be on first: until TypeBot enables it there is no path, and the test below
    // would kill the car at its start.
    if (!player || !navAgent->isEnabled()) return;
    if (!navAgent->hasPath() || distance(object()->position(), player->position()) < fuseReach)
        TUtilities::ForceKill(botNet);
}

// ---- setting out

void D_Car::Start() {
    // A car that is still attached to something waits three seconds before EnableBot lets go of it
    // and sets it going.
    if (object()->parent()) {
        if (!nonExplosion) callLater({this, &D_Car::EnableBot}, 3);
        return;
    }
    if (life_->kind == Kind::Duck) {
        // Half as fast again on its first leg; ArriveToUnload takes it back to moveSpeed.
        navAgent->speed = navAgent->acceleration = Stats()->moveSpeed * 1.5f;
        BoatEfx ? Show(BoatEfx) : Log::info("chưa có hiệu ứng ");  // it has no effect
    }
    if (!nonExplosion) TypeBot();
}

void D_Car::EnableBot() {
    object()->setParent(nullptr);
    if (!IsDead()) TypeBot();
}

void D_Car::TypeBot() {
    // Without ground to drive on within 2 of the car, the agent could not work, so the car is
    // removed as a kill.
    if (Vec3 ground; !navigation::nearest(object()->position(), 2, ground))
        return TUtilities::ForceKill(botNet);
    navAgent->setEnabled(true);
    switch (life_->kind) {
    case Kind::Patrol:
        return MoveBasic();
    case Kind::Jeep:
    case Kind::Carrier:
    case Kind::TroopTank:
        return FindDirectionMove(AttackPoint(), AfterTurn::Drive);
    case Kind::Duck:
        navAgent->setDestination(life_->PointTarget = HidePoint());
        // ExpectArrival starts the arrival timer as well as answering the time. A way of 90 at a
        // speed of 6 gives 15 seconds, so the smoke rises after 10.
        return callLater({this, &D_Car::StartSmoke}, ExpectArrival() - 5);
    case Kind::Bomb:
        Ani_Manager->StartRunAllWheel(true);
        // If there is no such spot the agent gets no destination, and CheckFuse then finds it
        // without a path.
        if (Vec3 foot; TUtilities::FindPosOnNav(TUtilities::Player()->position(), 30, foot))
            navAgent->setDestination(foot);
        return;
    case Kind::None:
        return;
    }
}

Vec3 D_Car::AttackPoint() const { return ToVector3(botNet->House->AttackPoint); }

Vec3 D_Car::HidePoint() const { return ToVector3(botNet->House->HouseHidePositions.first()->Hide); }

void D_Car::MoveBasic() {
    navAgent->acceleration = 3;
    if (!life_->wayPointList.isEmpty())
        FindDirectionMove(life_->wayPointList[life_->currentWP], AfterTurn::Drive);
}

void D_Car::SetCurrentWP() {
    if (life_->wayPointList.isEmpty()) return;
    // Wraps round: after the last of three points, index 2, comes 0.
    life_->currentWP = (life_->currentWP + 1) % life_->wayPointList.size();
    life_->PointTarget = life_->wayPointList[life_->currentWP];
}

// ---- turning

bool D_Car::IsOnRight(Vec3 point) const {
    // Facing along z with a point along x, the product's y is positive, so that is the right. A
    // point dead ahead counts as right too.
    return cross(object()->forward(), point - object()->position()).y >= 0;
}

float D_Car::AngleTo(Vec3 point) const {
    return angleBetween(object()->forward(), point - object()->position());
}

void D_Car::FindDirectionMove(Vec3 to, AfterTurn then) {
    if (IsDead()) return;
    if (then == AfterTurn::Drive) Ani_Manager->StartRunAllWheel(true);
    FollowGround(true);
    navAgent->setEnabled(true);
    life_->NextState = then;
    life_->TurnRight = IsOnRight(to);
    // Already facing roughly the right way, it unloads without turning, and PointTarget stays the
    // point it has reached.
    if (then == AfterTurn::Unload && AngleTo(to) < 40) return SetNextState();

    life_->PointTarget = to;
    life_->timeDirection = 0;
    Vec3 marker = (life_->TurnRight ? right : left)->position();
    // The exchange answers the old value, so the first turn of a life skips the look for obstacles
    // and goes ahead.
    if (!std::exchange(life_->hasTurned, true) || !navigation::isBlocked(object()->position(), marker))
        return Turn();
    // No room to turn: it backs up first.
    life_->turnback = true;
    Ani_Manager->angleWheel = -1;
    Tween::rotation(*object(), {Axis::Y, object()->eulerAngles().y + (life_->TurnRight ? 30 : -30)}, 1.5f);
    callLater({this, &D_Car::Turn}, 2);
}

void D_Car::Turn() {
    if (IsDead()) return;
    life_->turnback = false;
    Ani_Manager->angleWheel = 1;
    Vec3 to = life_->PointTarget;
    // The turn ends within 20 degrees, next to the target, or after 36 steps of 0.05 seconds,
    // about 1.8 seconds, so a car that is hemmed in still drives off.
    if (life_->timeDirection > 35 || distance(object()->position(), to) <= 1 || AngleTo(to) <= 20)
        return SetNextState();
    ++life_->timeDirection;
    navAgent->setDestination((life_->TurnRight ? right : left)->position());
    SteerWheels(life_->TurnRight ? 1 : -1);
    callLater({this, &D_Car::Turn}, 0.05f);
}

void D_Car::SetNextState() {
    if (life_->NextState == AfterTurn::Unload) return StopAndUnload();
    // The wheels straighten step by step while the car is already under way.
    Repeat(&D_Car::BackWheel, 0.1f, 0.2f);
    navAgent->setDestination(life_->PointTarget);
    BeginLeg();
}

// ---- a leg

void D_Car::BeginLeg() {
    // The style is drawn anew only between attacks, since Aim, Firing and the arrival check all
    // depend on it staying the same during one.
    auto turret = Stats()->TurretAttribute;
    if (turret && turret->RandomStyleTurret && life_->DoneSpawn && !life_->StartsFiring)
        life_->StyleTurret = random().range(2, 4);
    if (++life_->legs > 1 && life_->StyleTurret == FiresOnTheMove && life_->DoneFire) {
        CancelTurretTweens();
        callLater({this, &D_Car::StartRotationYaw}, 0.2f);
        life_->DoneFire = false;
    }
    ExpectArrival();
}

// Answers the seconds that the straight way would take; only then does it begin to look.
float D_Car::ExpectArrival() {
    // The lower bound keeps a speed of zero from dividing. A distance of 40 at a speed of 8 gives
    // 5 seconds.
    float timeToGo = distance(object()->position(), life_->PointTarget) / std::max(navAgent->speed, 0.1f);
    callLater({this, &D_Car::TimeStartCheck}, timeToGo);
    return timeToGo;
}

void D_Car::TimeStartCheck() {
    life_->NumberCheck = 0;
    Repeat(&D_Car::CheckDistanceTarget, 0, 0.1f);
}

void D_Car::CheckDistanceTarget() {
    if (IsDead()) return;
    // A point that a wreck or another car has taken is reached where the way to it ends.
    bool late = ++life_->NumberCheck >= 100;
    // A hundred checks take about ten seconds. After that an unloaded car counts as arrived
    // wherever it is, but one with its cargo still on board must also have run out of path.
    bool arrived = distance(object()->position(), life_->PointTarget) < 2;
    if (!arrived && !(late && (life_->DoneSpawn || !navAgent->hasPath()))) return;
    // Cancelled before anything else, since what follows may begin a leg that starts its own
    // check.
    cancelCall({this, &D_Car::CheckDistanceTarget});
    if (!life_->DoneSpawn) return ArriveToUnload();
    if (life_->StyleTurret != FiresOnTheMove) return StartsFire();
    SetCurrentWP();
    FindDirectionMove(life_->PointTarget, AfterTurn::Drive);
}

void D_Car::Repeat(void (D_Car::*step)(), float first, float period) {
    // A step that is already repeating is replaced, so it never runs on two timers.
    cancelCall({this, step});
    callRepeatedly({this, step}, first, period);
}

void D_Car::FollowGround(bool on) {
    if (RotaBody) RotaBody->enableCheckMap = on;
}

void D_Car::BecomeObstacle() {
    FollowGround(false);
    navAgent->setEnabled(false);
    Show(OBS);
}

Routine D_Car::EndObstacle() {
    if (IsDead()) co_return;
    Hide(OBS);
    // The agent comes back only after the obstacle has been gone for a moment, and not if the car
    // has died meanwhile.
    co_await seconds(0.1f);
    if (!IsDead()) navAgent->setEnabled(true);
}

// ---- the wheels that steer

void D_Car::SteerWheels(int side) {
    constexpr float AxitsY = 3.5f;  // degrees a step
    // The limit holds for the side being steered to, so the way back is open. Eleven steps are the
    // most: 38.5 degrees for the first pair of wheels and three quarters of that for the second.
    if (life_->AngleRotation * side > 10) return;
    float angle = float(life_->AngleRotation += side) * AxitsY;
    for (auto& wheel : {Wheel_L, Wheel_R})
        if (wheel) wheel->setLocalEulerAngles({0, angle, 0});
    for (auto& wheel : {Wheel_L2, Wheel_R2})
        if (wheel) wheel->setLocalEulerAngles({0, angle * 0.75f, 0});
}

void D_Car::WheelRotation() {
    SteerWheels(IsOnRight(life_->PointTarget) ? 1 : -1);
    // Five steps to one side, 17.5 degrees from straight, and it ends its own repetition. A single
    // direct call counts as one of the five.
    if (++life_->TimeRotationWheel < 5) return;
    life_->TimeRotationWheel = 0;
    cancelCall({this, &D_Car::WheelRotation});
}

void D_Car::BackWheel() {
    // One step towards zero per call; from 5 steps it takes five calls, the last of which cancels
    // the timer.
    if (life_->AngleRotation != 0) SteerWheels(life_->AngleRotation > 0 ? -1 : 1);
    if (life_->AngleRotation == 0) cancelCall({this, &D_Car::BackWheel});
}

}
