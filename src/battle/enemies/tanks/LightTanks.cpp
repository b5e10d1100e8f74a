/*
 * Drives tanks that build on TankStugIVMove, with weapons that work beside the driving. Steps run
 * frame by frame turn turrets and decide when to fire, while the routines Aim and StartAttack
 * carry out what happens at a stop. In two of the tanks a flag in Life links both sides: a routine
 * loads or arms the weapon, and the frame step clears the flag as it fires, so that one load is
 * spent once. Fire reaches the player through ScorchingFlame or a FlameSpray, and the effect
 * classes decide what a hit does to the tank.
 */
#include "battle/enemies/tanks/LightTanks.h"
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/hub/FlameThrow.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/CargoRockets.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/KilledBy.h"
#include "config/model/Bots.h"
#include "config/model/EnemyStats.h"
#include "config/model/Skills.h"
#include "engine/Log.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(Panzer38RedMove);
REGISTER_COMPONENT(ScorchingFlame);
REGISTER_COMPONENT(Panzer_38RedEffect);
REGISTER_COMPONENT(PanzerIBMove);
REGISTER_COMPONENT(PanzerIBEffect);
REGISTER_COMPONENT(PanzerIBV2Move);
REGISTER_COMPONENT(PanzerIBV2Effect);
REGISTER_COMPONENT(TankmarkIVmove);
REGISTER_COMPONENT(TankMarkIVEffect);

// ---- shells, bullets and fire

void Panzer38RedMove::InitVehical() {
    Base::InitVehical();
    vehicleAction.add({this, &Self::Track});
}

void Panzer38RedMove::OnDead(bool byGun) {
    Base::OnDead(byGun);
    Hide(flameEffect);
}

void Panzer38RedMove::Track() {
    if (!CheckDistance(object()->position(), target->position(), startAttackDistance)) return;
    // Counted before the aim is tested, so time spent turning in range counts too, and a burst can
    // follow as soon as the gun bears.
    life_->countTimeAttackGun += FrameTime();
    // The barrel is moved only once the turret bears, and nothing is fired until both do.
    if (!Yaw(*rotaTurret, turretRotaSpeed, 1) || !Point(*gunRota, turretRotaSpeed * 0.5f, 1)) return;
    // Reading and clearing the flag in one step keeps the next frame from starting a second salvo.
    if (std::exchange(life_->isLoaded, false)) startRoutine(FireSalvo());
    if (life_->countTimeAttackGun <= delayAttackGun) return;
    life_->countTimeAttackGun = 0;
    startRoutine(MachineGun().Fire(botNet));
}

// One that ends on the move leaves the gun empty until the next stop.
Routine Panzer38RedMove::FireSalvo() {
    Show(aimSignal);
    // A standing tank shows its signal for half a second before the shells; a moving one shoots at
    // once.
    if (botAgent->isStopped()) co_await seconds(0.5f);
    co_await Shells(numberCannonOnTurn);
    Hide(aimSignal);
    co_await seconds(0.5f);
    if (IsDead() || !botAgent->isStopped()) co_return;
    // With the half second above, a standing tank is loaded again 1.5 seconds after its shells are
    // done.
    co_await seconds(1);
    life_->isLoaded = true;
}

Routine Panzer38RedMove::Aim() {
    // This is no coroutine itself, so the gun counts as loaded from the call on, before the hull
    // has turned.
    life_->isLoaded = true;
    return TurnHull(rotaSpeed, 3);
}

Routine Panzer38RedMove::StartAttack() {
    // Showing the flame does no harm by itself: ScorchingFlame bites after its lead of 1.5
    // seconds, halfway through these three.
    Show(flameEffect);
    co_await seconds(3);
    Hide(flameEffect);
    SetBotMove();
}

void ScorchingFlame::onActivated() {
    Base::onActivated();
    callRepeatedly({this, &Self::Scorch}, lead, period);
}

void ScorchingFlame::Scorch() {
    const auto flame = Stats()->Flame;
    // Distance alone decides, without a look at where the flame points. A record without Flame
    // does no damage.
    if (flame && CheckDistance(object()->position(), Player()->position(), reach))
        ProcessBulletsHitNonRaycast(flame->Health, KilledBy::Flame);
}

// ---- the machine-gun tank

void PanzerIBMove::OnBotStoped() {
    // Done at the first stop only: adding the steps again at later stops would make the gun count
    // and hit twice a frame.
    if (std::exchange(life_->isFirstTimeStop, false)) {
        vehicleAction.add({this, &Self::Track});
        vehicleAction.add({this, &Self::FireAndRest});
    }
    StartRotaOnStop();
    startRoutine(SetBotMoveDelay(0.5f));
}

void PanzerIBMove::Track() {
    if (Yaw(*rotaTurret, turretRotaSpeed, 1)) Point(*gunRota, turretRotaSpeed * 0.5f, 1);
}

void PanzerIBMove::FireAndRest() {
    constexpr float Gap = 0.5f;  // seconds between two hits, also across a rest
    life_->countTime += FrameTime();
    // Stands still during a rest, so that no hits pile up for the next spell of fire.
    if (!life_->isAttackDelay) life_->countSetDamage += FrameTime();
    if (life_->countTime > (life_->isAttackDelay ? attackdelay : attackTime)) {
        life_->isAttackDelay = !life_->isAttackDelay;
        life_->countTime = 0;
    }
    Show(GunMuzzle, !life_->isAttackDelay);
    if (life_->countSetDamage <= Gap) return;
    // Takes off the gap instead of starting from zero, so the rate holds at any frame time: with
    // frames of 0.2 seconds the third reaches 0.6, hits, and leaves 0.1.
    life_->countSetDamage -= Gap;
    MachineGun().Hit(botNet);
}

// ---- the tank with the hatch

void PanzerIBV2Move::InitVehical() {
    Base::InitVehical();
    // The text says: the number of its rockets is wrong.
    if (!CargoRockets::Of(*botNet)) Log::error("Config số lượng tên lửa của xe phóng tên lửa không đúng");
}

Routine PanzerIBV2Move::Aim() {
    // Measured before the wait below. The hull turns only for a player almost behind it; up to 140
    // degrees the turret does the work alone.
    bool isRotateBody = angleBetween(target->position() - object()->position(), object()->forward()) > 140;
    co_await seconds(0.7f);
    if (isRotateBody) co_await TurnHull(turretRotaSpeed, 3);
    co_await Until(
        [this] { return Yaw(*rotaTurret, turretRotaSpeed, 0.5f) && Point(*gunRota, turretRotaSpeed, 0.5f); });
}

Routine PanzerIBV2Move::StartAttack() {
    Show(GunMuzzle);
    // One field gives both the number of hits, cut to a whole number, and the wait with the hatch
    // open: 2.5 would mean 2 hits and 2.5 seconds.
    co_await Burst{.hits = int(attackDelayTime), .tail = 1.5f, .impact = bulletHitEffect}.Fire(botNet);
    if (IsDead()) co_return;
    Tween::localRotation(*winRocket, {-90, 0, 0}, 0.5f);
    Show(aimSignal);
    co_await seconds(attackDelayTime);
    if (auto rocket = CargoRockets::Of(*botNet))
        for (auto tube : listRocketPos) {
            if (IsDead()) co_return;
            // An inactive tube launches nothing, yet still takes its 0.7 seconds.
            if (tube->isActive()) CargoRockets::Swerve(rocket, *botNet, *tube, rocketLandRadious, 0.5f);
            co_await seconds(0.7f);
        }
    Hide(GunMuzzle);
    Hide(aimSignal);
    Tween::localRotation(*winRocket, Vec3(0), 0.5f);
    // The turret is back after 1.8 seconds, just before the tank drives on after 2.
    Tween::localRotation(*rotaTurret, Vec3(0), 1.8f);
    co_await SetBotMoveDelay(2);
}

void PanzerIBV2Effect::onActivated() {
    Base::onActivated();
    if (botNet->health) Listen(botNet->health->OffWeakPoint, {this, &Self::OnWeakPointBreak});
}

void PanzerIBV2Effect::OnWeakPointBreak(Ref<SceneObject>) {
    Log::info("WeakPoint was attacked");
    Hurt(Stats()->health / 10, true);
}

// ---- the flame tank

// Only its very first start is a slow one.
void TankmarkIVmove::SetBotMove(std::optional<Vec3> to) {
    // Put back after the base's call, so that DriveSpeed reads on along its curve instead of
    // starting over.
    float driven = countTimeSpeedUp;
    Base::SetBotMove(to);
    countTimeSpeedUp = driven;
}

void TankmarkIVmove::BotMoveAction() {
    float toLeft = GetAngleYOfDirAndPoin(*object(), target->position());
    // Positive angles lie to the left: 90 burns left, -90 burns right, and 20 or 170 does nothing.
    // The counter rises only on frames that pass the other tests and is not cleared between them,
    // so the two frames need not follow each other.
    if (life_->isArmed && std::abs(toLeft) > 40 && std::abs(toLeft) < 160 && ++life_->framesBeside == 2) {
        life_->isArmed = false;
        life_->framesBeside = 0;
        startRoutine(Burn(toLeft > 0));
    }
    Base::BotMoveAction();
}

// It backs up as fast as it drives.
float TankmarkIVmove::DriveSpeed() {
    return moveSpeed * bonusMoveSpeed * speedUpOnStartMove.at(countTimeSpeedUp) * (moveBack ? -1.f : 1.f);
}

Routine TankmarkIVmove::Burn(bool toLeft) {
    ThrowFlame(toLeft ? *flamePosL : *flamePosR);
    co_await seconds(1);
    if (!toLeft) {
        Tween::localRotation(*rotaTurretL, {Axis::Y, -75}, 0.8f);
        Tween::localRotation(*rotaTurretR, {Axis::Y, 75}, 0.8f);
    }
    SetBotMove();
}

Routine TankmarkIVmove::Aim() {
    // Lets the curve for the stop play out before the hull begins to turn.
    co_await seconds(rotaBodyOnStopX.length());
    co_await TurnHull(rotaSpeed, 3);
}

Routine TankmarkIVmove::StartAttack() {
    co_await Base::StartAttack();
    co_await seconds(1);
    // Armed only after the shells, so the flame is kept for the way to the next stop.
    life_->isArmed = true;
}

void TankmarkIVmove::ThrowFlame(SceneObject& nozzle) {
    Vec3 from = nozzle.position(), player = target->position();
    auto flame = ShowEffect(flameSpraySource, from, nozzle.rotation());
    // The second point lies 5 up and a fifth of the distance ahead, as the nozzle is turned: for a
    // player 40 metres away, 8 ahead.
    if (auto spray = flame ? flame->get<FlameSpray>() : nullptr)
        spray->SetupFlameSpray({from, from + nozzle.rotation() * Vec3(0, 5, 0.2f * distance(from, player)),
                                GetPosBetween2Point(player, object()->position(), 3, -0.5f, 0)},
                               Stats()->Flame);
}

}
