/*
 * Runs the car as a chain of coroutines, each of which ends by beginning the next: SetOut,
 * LegToHidingPlace, FacePlayer, Unload, LegToWayPoint, FireRockets, then MovingCircle or another
 * LegToHidingPlace. Begin holds the one current activity in life_->activity, while the gun, the
 * smoke and a soldier's exit are routines beside it. The turrets are aimed in onFrame, which
 * counts frames on the mark; FireRockets waits for one count and the other starts the gun. The
 * legs and the firing switch isLine and isBzk to say which turret aims.
 */
#include "battle/enemies/vehicles/D_Boss_car.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/ScriptedUnits.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/Log.h"
#include "engine/motion/MotionClip.h"
#include "engine/navigation/NavAgent.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(D_Boss_car, OPERATION(MovingAll), OPERATION(StartFire), OPERATION(SpawnBot),
                   OPERATION(Fire_line), OPERATION(SpamRocket));

static constexpr int FramesToSettle = 5;  // on its mark, before a turret fires

void D_Boss_car::onActivated() {
    Base::onActivated();
    if (!Stats()) return;
    Log::info("type xe" + std::to_string(Stats()->Type));
    if (IsDead()) return;
    Listen(botNet->IsDead, {this, &Self::OnDead});
    Listen(botNet->SocketO_OnIsTargetOfRocket, {this, &Self::OnIsTargetOfRocket});
    // The activities below take over from the state controller. The agent stays off until SetOut
    // has the points and the speed ready.
    botNet->state->setEnabled(false);
    navAgent->setEnabled(false);
    Begin(SetOut());
}

// An activity begins a frame late, so that one which ends at once cannot begin another before its own handle
// is kept.
static Routine inNextFrame(Routine routine) {
    co_await nextFrame();
    co_await std::move(routine);
}

// Stops whatever activity is running, so an activity must call this, or anything that leads here,
// as its last step. The gun and the smoke are not stopped by it.
void D_Boss_car::Begin(Routine next) {
    stopRoutine(life_->activity);
    life_->activity = startRoutine(inNextFrame(std::move(next)));
}

// Only the activity is stopped by hand. The gun's loop ends at its own IsDead check, and smoke
// still waiting for its delay checks again before it shows.
void D_Boss_car::OnDead(bool dead) {
    if (!dead) return;
    stopRoutine(life_->activity);
    navAgent->setEnabled(false);
    Hide(Smoke);
    Cargo::Credit(Cargo::Of(botNet), life_->soldiersOut);  // its round waits for one load
}

// ---- driving

Routine D_Boss_car::SetOut() {
    co_await seconds(SetUpDelay);
    D_Synthetic::ListPoint(life_->wayPointList, life_->ListPointSpawnBot, botNet);
    navAgent->speed = Stats()->moveSpeed;
    navAgent->setEnabled(true);
    navAgent->setStopped(false);
    MovingAll(ToHidingPlace);
}

void D_Boss_car::MovingAll(int activity) {
    if (IsDead()) return;
    // A number other than ToWayPoint or Facing sends the car to a hiding place.
    Begin(activity == ToWayPoint ? LegToWayPoint() : activity == Facing ? FacePlayer() : LegToHidingPlace());
}

// Where there are no points, the car stays where it is.
static Vec3 nextOf(const List<Vec3>& points, int& index, const SceneObject& car) {
    // The index moves on before it is read, so a fresh life with three points visits 1, 2 and then
    // 0.
    return points.isEmpty() ? car.position() : points[index = (index + 1) % points.size()];
}

Routine D_Boss_car::LegToHidingPlace() {
    life_->numberFiring = 0;
    co_await DriveTo(nextOf(life_->ListPointSpawnBot, life_->CurrentPointSpawn, *object()), 3);
    MovingAll(Facing);
}

Routine D_Boss_car::LegToWayPoint() {
    co_await DriveTo(nextOf(life_->wayPointList, life_->CurrentWayPoint, *object()), 1);
    StartFire();
}

Routine D_Boss_car::FacePlayer() {
    life_->isLine = false;
    co_await Turn(Player()->position());
    SpawnBot();
}

// The car follows a marker at its side until the point is within 20 degrees of straight ahead. The
// side is chosen once, but the marker moves with the car, so the destination is set again every
// 0.1 seconds. Eighty steps end the attempt after about eight seconds.
Routine D_Boss_car::Turn(Vec3 point) {
    constexpr int MostSteps = 80;  // against a wall it would never come round
    const auto marker = GetAngleYOfDirAndPoin(*object(), point) <= 0 ? Right : Left;
    for (int step = 0; step < MostSteps && std::abs(GetAngleYOfDirAndPoin(*object(), point)) > 20; ++step) {
        navAgent->setDestination(marker->position());
        co_await seconds(0.1f);
    }
}

// A point that something else has taken is reached where the way to it ends, or ten seconds late.
Routine D_Boss_car::DriveTo(Vec3 point, float smokeDelay) {
    co_await Turn(point);
    life_->isLine = true;
    navAgent->setDestination(point);
    // It sleeps for the expected driving time first and only then looks every 0.1 seconds.
    co_await seconds(D_Synthetic::TimeToMoving(object()->position(), point, *navAgent));
    for (int look = 0; look < 100 && navAgent->hasPath() && !D_Synthetic::DistanceTarget(point, *object());
         ++look)
        co_await seconds(0.1f);
    // A routine of its own, so that the next activity need not wait for the smoke and does not
    // stop it.
    startRoutine(RaiseSmoke(smokeDelay));
}

Routine D_Boss_car::RaiseSmoke(float delay) {
    co_await seconds(delay);
    if (!Smoke || IsDead()) co_return;
    Smoke->lookAt(Player()->position());
    Show(Smoke);
    co_await seconds(40);
    Hide(Smoke);
}

Routine D_Boss_car::MovingCircle() {
    for (int step = 0; step < 30; ++step) {
        // The marker travels with the car, so heading for it again and again bends the way into a
        // circle.
        navAgent->setDestination((RandomLR != 0 ? RightCircle : LeftCircle)->position());
        co_await seconds(0.2f);
    }
    MovingAll(ToWayPoint);
}

// ---- firing

void D_Boss_car::onFrame() {
    const auto player = Player();
    if (IsDead() || !player) return;
    if (life_->isBzk && D_Synthetic::Yaw_Pitch(*player, *checkBzk, *Yaw, *Pitch, 2, 2)) ++life_->Nb_Bzk;
    // The count goes on rising after it reaches FramesToSettle, and the test for equality makes
    // the gun start once per count. FireRockets and Unload set it back to zero, which lets the gun
    // start again on a later leg. Frames off the mark do not reset it.
    if (life_->isLine && D_Synthetic::Yaw_Pitch1(*player, *checkLine, *YawLine, *PitchLine, 5, 2) &&
        ++life_->Nb_Line == FramesToSettle)
        Fire_line();
}

void D_Boss_car::Fire_line() {
    // Ends an earlier loop first, so that two never fire side by side.
    stopRoutine(life_->gun);
    life_->gun = startRoutine(FireGun());
}

Routine D_Boss_car::FireGun() {
    // The loop ends by itself once FacePlayer or FireRockets clears isLine, at the latest after
    // the two-second pause.
    while (life_->isLine && !IsDead()) {
        Shoot->bullets = 2;  // the last bullet of an attack would leave no tracer
        Shoot->Fire_FireABullet(Player());
        co_await seconds(2);
    }
}

Routine D_Boss_car::FireRockets() {
    // Cleared before isBzk is set, so that frames counted in an earlier attack cannot satisfy the
    // wait below.
    life_->Nb_Bzk = life_->Nb_Line = 0;
    life_->isBzk = true;
    life_->isLine = false;
    // onFrame does the counting, and it does nothing without a player, so the attack waits here
    // until there is one.
    co_await until([this] { return life_->Nb_Bzk >= FramesToSettle; });
    D_Synthetic::BackTurret(*YawLine, *PitchLine, 2, 1);
    Show(aimSignal);
    co_await seconds(2);
    for (float pause : {3.f, 0.7f}) {
        Shoot->bullets = 2;  // an even one leaves by the second muzzle
        botNet->state->isAttacking = true;
        Shoot->Fire_FireOtherBullet(Player(), false, true);
        Hide(rocketFlash);
        Show(rocketFlash);
        co_await seconds(pause);
    }
    Hide(aimSignal);
    life_->isBzk = false;
    D_Synthetic::BackTurret(*Yaw, *Pitch, 2, 1);
    // The count is raised first: attacks 1 to 3 lead into a circle and on to the next way point,
    // the fourth to a hiding place, where LegToHidingPlace sets it back to zero.
    Begin(++life_->numberFiring < 4 ? MovingCircle() : LegToHidingPlace());
}

void D_Boss_car::OnIsTargetOfRocket(Ref<SceneObject> missile) {
    life_->BzkPlayer = std::move(missile);
    Intercept();
}

void D_Boss_car::SpamRocket() {
    for (int shot = 0; shot < 4; ++shot) Intercept();
}

void D_Boss_car::Intercept() {
    // A missile that is already gone leaves nothing to aim at, and nothing is launched.
    if (IsDead() || !life_->BzkPlayer) return;
    Salvo{.rocket = rocket,
          .points = {PointMiniRocket},
          .kind = RocketKind::MiniRocket,
          .speed = 25,
          .target = life_->BzkPlayer,
          .blast = Salvo::Blast{}}
        .Launch(botNet, 0);
}

// ---- unloading

// With nobody on board it stays here for good.
Routine D_Boss_car::Unload() {
    const auto inside = Cargo::Of(botNet);
    life_->Nb_Line = 0;
    co_await seconds(1);
    if (inside.isEmpty()) co_return;
    navAgent->setStopped(true);
    // An entry whose unit does not spawn stays first in the list and is tried again half a second
    // later. One that spawns is removed before the soldier steps out.
    while (!inside.isEmpty()) {
        const auto exit = positions.first();
        if (auto soldier = Cargo::Spawn(inside.first(), exit->position())) {
            inside.removeAt(0);
            ++life_->soldiersOut;
            // This is a routine of its own, so that he gets to his feet also when the car dies meanwhile.
            const auto getsOut = startRoutine(
                Rider::StepOut(Rider(soldier), botNet, exit, TypeSpawnCar, OverrideType, 1.5f, timeOutJump));
            while (getsOut) co_await nextFrame();
        }
        co_await seconds(0.5f);
    }
    co_await seconds(0.5f);
    navAgent->setStopped(false);
    co_await seconds(0.5f);
    MovingAll(ToWayPoint);
}

}
