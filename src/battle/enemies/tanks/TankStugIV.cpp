/*
 * Drives the stop-and-fire cycle of a family of tanks and the damage stages of some of them. A
 * stop starts a coroutine that aims and then starts the attack as a second one, which ends by
 * driving on; derived tanks replace single steps of this chain. The effect components react to
 * lost health by changing parts, phases or the damage scale in the unit's record. Since waits lie
 * between the steps, death is tested again after them, and state that must begin afresh sits in a
 * per-life structure.
 */
#include "battle/enemies/tanks/TankStugIV.h"
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(TankStugIVMove);
REGISTER_COMPONENT(TankStugIVEffect);
REGISTER_COMPONENT(Tank_Tiger133_move);
REGISTER_COMPONENT(Tank_Tiger133_effect);
REGISTER_COMPONENT(M109A6PaladinMove);
REGISTER_COMPONENT(M109A6PaladinEffect);
REGISTER_COMPONENT(Tank_Panzer_38Tmove);
REGISTER_COMPONENT(Tank_PANZER_38T_Effect);

// ---- what all tanks do

void TankStugIVMove::InitVehical() {
    Base::InitVehical();
    numberCannonOnTurn = shotsOf(Stats()->attackDuration, Stats()->attackRate);
}

void TankStugIVMove::OnDead(bool byGun) {
    Base::OnDead(byGun);
    Hide(GunMuzzle);
    Hide(aimSignal);
}

void TankStugIVMove::OnBotStoped() {
    Base::OnBotStoped();
    Engage();
}

void TankStugIVMove::Engage() {
    // A new stop replaces aiming that is still under way, so two routines never turn the same
    // parts.
    stopRoutine(attackCoroutine);
    attackCoroutine = startRoutine(AimAndAttack());
}

Routine TankStugIVMove::AimAndAttack() {
    // The tweens DriveOn started may still be bringing these parts back to zero, and would work
    // against the aiming.
    for (auto& part : {rotaTurret, gunRota})
        if (part) Tween::cancelAll(*part);
    co_await Aim();
    // Started as a routine of its own, outside attackCoroutine, so stopping that handle ends the
    // aiming but leaves a running attack alone.
    if (!IsDead()) startRoutine(StartAttack());
}

Routine TankStugIVMove::Aim() {
    co_await TurnHull(rotaSpeed, 0.2f);
    co_await Until([this] { return Point(*gunRota, rotaSpeed * 0.2f, 0.2f); });
}

Routine TankStugIVMove::StartAttack() {
    co_await Series(numberCannonOnTurn);
    if (!IsDead()) DriveOn();
}

void TankStugIVMove::DriveOn() {
    SetBotMove();
    for (auto& part : {rotaTurret, gunRota})
        if (part) Tween::localRotation(*part, Vec3(0), gunReturnTime);
}

// Returns on death as well as on success, so callers must test IsDead before they act on the
// result. The step is taken by value because the coroutine still needs it after the caller's
// lambda is gone.
Routine TankStugIVMove::Until(Action<bool()> step) {
    while (!IsDead() && !step()) co_await nextFrame();
}

Routine TankStugIVMove::TurnHull(float speed, float tolerance) {
    return Until([=, this] {
        SetWheelRota();
        return Yaw(*object(), speed, tolerance);
    });
}

// Yaw aims at the point GetPosRotaY makes of the target's position, whereas Point takes that
// position as it is.
bool TankStugIVMove::Yaw(SceneObject& part, float speed, float tolerance) const {
    return RotaToTargetReturn(part, GetPosRotaY(part, target->position()), speed, tolerance);
}

bool TankStugIVMove::Point(SceneObject& part, float speed, float tolerance) const {
    return RotaToTargetReturn(part, target->position(), speed, tolerance);
}

// With two shells and a fireDelay of 3, a series lasts 1 + 3 + 0.5 = 4.5 seconds.
Routine TankStugIVMove::Series(int shells) {
    Show(aimSignal);
    co_await seconds(1);
    co_await Shells(shells);
    Hide(aimSignal);
    co_await seconds(0.5f);
}

Routine TankStugIVMove::Shells(int count) {
    for (int i = 0; i < count; ++i) {
        // The wait stands before each shell but the first, so none follows the last, and death
        // during it is noticed before firing.
        if (i > 0) co_await seconds(fireDelay);
        if (IsDead()) break;
        FireShell();
    }
}

void TankStugIVMove::LaunchShell(const Ref<SceneObject>& shell, float multiplier) {
    // The shell starts from this point and does not home, so it has to face the player before the
    // launch. Any tank that fires shells needs cannonStartPos; only the recoil may be absent.
    cannonStartPos->lookAt(target->position());
    FlashCannon();
    Salvo{.rocket = shell, .points = {cannonStartPos}, .speed = 80, .homing = false, .multiplier = multiplier}
        .Launch(botNet, 0);
    if (gunFirstPath) gunFirstPath->Kick();
    StartRotaOnFire();
}

Burst TankStugIVMove::MachineGun() const {
    return {.hits = 4, .gap = 0.5f, .tail = 1, .muzzle = GunMuzzle, .impact = bulletHitEffect};
}

// ---- armour in stages

void TankStugIVEffect::InitiBot() {
    life_->HpOnLive = botNet->Health / 3;
    // The last stage overwrites the scale in the record, so the value of the first life is kept
    // and put back at the start of each later one.
    if (!saveBodyDamageScale_) saveBodyDamageScale_ = Stats()->BodyScaleDamage;
    Stats()->BodyScaleDamage = *saveBodyDamageScale_;
}

void TankStugIVEffect::CheckHp() {
    // The health at which the current stage ends. With 900 health and HpOnLive 300 it is 600 for
    // the first stage and 300 for the second; the last has no floor.
    int floor = life_->CurrentStep * life_->HpOnLive;
    if (life_->CurrentStep == 0 || life_->HpOnLive == 0 || botNet->Health > floor) return;
    Detonation{.effect = explosionObject, .place = object()->position()}.Explode(0, 5);
    // The comparison sees the step before it is lowered: 2 ends the first stage and burns one
    // wheel, 1 ends the second and burns them all.
    if (life_->CurrentStep-- == 2) {
        BurnOut(WeakestWheel());
        Show(StageObject(Damaged));
    } else {
        for (int wheel = 0; wheel < WeakPoint.size(); ++wheel) BurnOut(wheel);
        Show(lastStage);
        Stats()->BodyScaleDamage = 1;
    }
    // Damage beyond the stage is given back: a hit from 700 to 450 leaves 600. The next check
    // compares with 300, so the same stage cannot end twice.
    if (!IsDead()) botNet->Health = floor;
}

// The hit that kills it may have begun its last stage.
void TankStugIVEffect::OnDead(bool dead) {
    Base::OnDead(dead);
    if (dead) callLater([this] { Hide(lastStage); }, 0.2f);
}

void TankStugIVEffect::BurnOut(int wheel) {
    // Each list is checked by itself, as they may differ in length or be shorter than the record's
    // weak points.
    if (wheel < WeakPoint.size()) Hide(WeakPoint[wheel]);
    if (wheel < BurnWheel.size()) Show(BurnWheel[wheel]);
}

int TankStugIVEffect::WeakestWheel() const {
    auto wheels = Stats()->Weaknesses;
    // Wheel 0 is the answer when there are no records, and of equals the first wins: healths 40,
    // 25, 25 give 1.
    int weakest = 0;
    for (int i = 1; wheels && i < wheels.size(); ++i)
        if (wheels[i]->CurrentHealth < wheels[weakest]->CurrentHealth) weakest = i;
    return weakest;
}

// ---- the heavy tank

void Tank_Tiger133_move::BotMoveAction() {
    CheckStuck();
    Base::BotMoveAction();
}

float Tank_Tiger133_move::DriveSpeed() {
    // The factors multiply, so a pace of 4 with a bonus of 0.5 and a curve value of 1 gives 2, or
    // -2 while it backs up.
    return tempMoveSpeed * bonusMoveSpeed * speedUpOnStartMove.at(countTimeSpeedUp) * (moveBack ? -1.f : 1.f);
}

Routine Tank_Tiger133_move::Aim() {
    co_await Until([this] { return Yaw(*rotaTurret, rotaSpeed * 0.5f, 0.2f); });
    co_await Until([this] { return Point(*gunRota, rotaSpeed * 0.5f, 0.2f); });
}

// ---- the howitzer

void M109A6PaladinMove::OnBotStoped() {
    // Halting the burst midway could leave its flash showing, so that is hidden here. Clearing the
    // actions before the base begins to aim also keeps AimMachineGun from being added twice.
    Hide(GunMuzzle);
    stopRoutine(life_->burst);
    vehicleAction.clear();
    Base::OnBotStoped();
}

Routine M109A6PaladinMove::Aim() {
    co_await Until([this] { return Yaw(*rotaTurret, turretRotaSpeed, 0.1f); });
    co_await Until([this] { return Point(*gunRota, turretRotaSpeed * 0.1f, 0.1f); });
}

Routine M109A6PaladinMove::StartAttack() {
    co_await Series(life_->CurentPhase == 0 ? 1 : 3);
    if (IsDead()) co_return;
    // The phase is read again because hits during the series may have changed it.
    if (life_->CurentPhase == 0) vehicleAction.add({this, &Self::AimMachineGun});
    DriveOn();
}

void M109A6PaladinMove::DriveOn() {
    // Without the conversion a turret at 350 degrees would take 350 / 50 = 7 seconds to return; as
    // -10 degrees it takes 0.2.
    const float yaw = std::abs(ConvertAngle180(rotaTurret->localEulerAngles().y));
    Tween::localRotation(*rotaTurret, Vec3(0), yaw / turretRotaSpeed);
    Tween::localRotation(*gunRota, Vec3(0), gunReturnTime);
    SetBotMove();
}

void M109A6PaladinMove::FireShell() {
    // Drawn for each shell separately, at a chance of 30% in phase 1.
    bool doubled = life_->CurentPhase == 1 && random().range(0.f, 1.f) < 0.3f;
    LaunchShell(doubled ? cannonSourceX2Damage : bulletSource, doubled ? 2 : 1);
}

void M109A6PaladinMove::AimMachineGun() {
    constexpr float SquaredReach = 6000;
    // Counted before the reach is tested, so the delay also runs down while the player is too far
    // away.
    life_->countAttackGunDelay += FrameTime();
    if (lengthSquared(target->position() - object()->position()) > SquaredReach) return;
    // The order matters: the gun is pitched only in frames where its turret is already on the
    // player, and it fires only when both are.
    if (!Yaw(*rotaGunTurret, turretRotaSpeed * 1.5f, 0.1f) ||
        !Point(*rotaGun, turretRotaSpeed * 0.5f, 0.2f) || life_->countAttackGunDelay <= attackGunDelay)
        return;
    life_->countAttackGunDelay = 0;
    life_->burst = startRoutine(Burst{.lead = attackTimeGun / 2,
                                      .tail = attackTimeGun / 2,
                                      .multiplier = 1 + 0.5f * float(life_->CurentPhase),
                                      .muzzle = GunMuzzle,
                                      .impact = bulletHitEffect}
                                    .Fire(botNet));
}

void M109A6PaladinMove::SetPhase(int inputPhase) {
    if (life_->CurentPhase == 1 && rotaGunTurret->isSelfActive()) {
        Hide(rotaGunTurret);
        Show(gunBreakObj);
        SpawnHarmlessExplosion(explosionSource, gunBreakObj->position());
    }
    life_->CurentPhase = inputPhase;
    tempMoveSpeed = moveSpeed;
}

void M109A6PaladinEffect::CheckHp() {
    Base::CheckHp();
    // The comparison serves as the phase number: 1 from 30% health down, else 0.
    if (!IsDead()) moveScript->SetPhase(HealthShare() <= 0.3f);
}

// ---- plates, flare and hook

void Tank_Panzer_38Tmove::InitVehical() {
    Base::InitVehical();
    if (!bodyScaleDamge_) bodyScaleDamge_ = Stats()->BodyScaleDamage;
    Stats()->BodyScaleDamage = 0.1f;
    // From here on each broken plate is reported to OnWeakPointOff, which restores the saved scale
    // after the last one.
    Listen(botNet->health->OffWeakPoint, {this, &Self::OnWeakPointOff});
}

void Tank_Panzer_38Tmove::OnWeakPointOff(Ref<SceneObject> broken) {
    auto plates = botNet->health->GetWeaknesses();
    bool anyLeft = false;
    for (int i = 0; i < plates.size(); ++i) {
        // The plate just broken may still be active when this is called, so it is also ruled out
        // by identity.
        bool holds = plates[i]->object() != broken.get() && plates[i]->object()->isSelfActive();
        Show(brokenPlates[i], !holds);
        anyLeft |= holds;
    }
    if (!anyLeft) Stats()->BodyScaleDamage = *bodyScaleDamge_;
}

void Tank_Panzer_38Tmove::BotMoveAction() {
    // The turret follows the player each frame, but the flag is taken only once it is on him,
    // giving one burst for each DriveOn.
    if (Yaw(*rotaTurret, rotaSpeed, 0.2f) && std::exchange(life_->attackMg, false))
        startRoutine(MachineGun().Fire(botNet));
    Base::BotMoveAction();
}

// It gathers speed for two seconds, and anew after each turn on the spot.
float Tank_Panzer_38Tmove::DriveSpeed() {
    countTime += FrameTime();
    // After half a second it has a quarter of its speed, after two seconds all of it.
    return moveSpeed * std::min(countTime / 2, 1.f) * float(CheckStuckOnTracks());
}

Routine Tank_Panzer_38Tmove::Aim() {
    bool isLow = HealthShare() <= 0.5f;
    // From 0 the stops count 1, 2, 3, 0: shells, hook, hook, shells. The counter is not part of
    // Life, so it carries over into the next life.
    if (isLow) AtkSt_ = (AtkSt_ + 1) % 4;
    life_->Hook = isLow && AtkSt_ >= 2;
    if (life_->Hook) {
        co_await TurnHull(rotaSpeed, 3);
        co_return;
    }
    if (!isLow && !life_->FireBot) co_await FireWork();
    co_await Until(
        [this] { return Yaw(*rotaTurret, rotaSpeed, 0.2f) && Point(*gunRota, rotaSpeed * 0.3f, 0.2f); });
}

Routine Tank_Panzer_38Tmove::FireWork() {
    // Set before the first wait, so a show cut short is not repeated in this life.
    life_->FireBot = true;
    Show(Taliban);
    Tween::localRotation(*Cap, {-85, 0, 0}, 0.8f);
    // Runs by itself: the flare burns until 4.8 seconds, while aiming goes on after 2, and it is
    // hidden even if the aiming is stopped.
    startRoutine(RaiseFlare());
    co_await seconds(2);
    Tween::localRotation(*Cap, Vec3(0), 1.2f);
}

Routine Tank_Panzer_38Tmove::RaiseFlare() {
    constexpr float Height = 26, Burns = 4;  // metres, seconds
    co_await seconds(0.8f);
    Show(flare);
    Tween::position(*flare, flare->position() + Up * Height, Burns).ease(Ease::OutQuadratic);
    co_await seconds(Burns);
    Hide(flare);
}

Routine Tank_Panzer_38Tmove::StartAttack() {
    Hide(Taliban);
    if (life_->Hook) return HookShot();
    if (HealthShare() <= 0.5f) numberCannonOnTurn = 3;
    return Base::StartAttack();
}

void Tank_Panzer_38Tmove::DriveOn() {
    Base::DriveOn();
    life_->attackMg = true;
}

Routine Tank_Panzer_38Tmove::HookShot() {
    HookGun->lookAt(target->position() - Up);
    // Measured after HookGun has turned, so z holds the whole distance. The hook stops a little
    // short: at 20 metres it goes out 19.
    float reach = HookGun->toLocal(target->position() - Up).z * 0.95f;
    Tween::number(*HookGun, 0, reach, 0.4f, {this, &Self::PayOut});
    co_await Burst{.impact = bulletHitEffect}.Fire(botNet);
    co_await seconds(2);
    Tween::number(*HookGun, reach, 0, 1.8f, {this, &Self::PayOut});
    co_await seconds(2);
    // Not DriveOn, which would also make a machine gun burst due.
    SetBotMove();
}

void Tank_Panzer_38Tmove::PayOut(float metres) {
    // The lower limit keeps the rope's scale from reaching zero when it is fully drawn in.
    HookScale->setLocalScale({1, 1, std::max(metres, 0.01f)});
    ArrowScale->setLocalPosition({0, 0, metres});
}

}
