/*
 * Runs the attacks of armoured cars as routines that show a beam or fire shots, wait, and deal the
 * laser's damage by a call of its own, timed to the beam. The laser car shares its missile count,
 * usual armour and charging state with its effect component, which can force an overload from
 * outside the attack. The scout decides on stopping whether to attack or to back up, and its stuck
 * check then carries the backing up from frame to frame.
 */
#include "battle/enemies/vehicles/ArmouredCars.h"
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/LaserBeamSetting.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "engine/scene/Pace.h"
#include "engine/ui/Sprite.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(CyberpunkTechnicalMove);
REGISTER_COMPONENT(CyberpunkTechnicalEffect);
REGISTER_COMPONENT(Stryker1128Move);
REGISTER_COMPONENT(Stryker1128Effect);
REGISTER_COMPONENT(HammerHeadMove);
REGISTER_COMPONENT(HammerHeadEffect);
REGISTER_COMPONENT(SherpaM2H2Move);
REGISTER_COMPONENT(SherpaM2H2Effect);

// ---- the technical

void CyberpunkTechnicalMove::InitVehical() {
    Base::InitVehical();
    if (botNet->health) Listen(botNet->health->OffWeakPoint, {this, &Self::OnWeakPointBreak});
}

Routine CyberpunkTechnicalMove::StartAttack() {
    if (!isSciFi) return FireGunAndRocket();
    return random().unit() < 0.5 ? FireThreeBeams() : FireChargedBeam();
}

Routine CyberpunkTechnicalMove::FireThreeBeams() {
    co_await seconds(0.5f);
    // Death is checked before each beam, so a wreck fires no further ones.
    for (int shot = 0; shot < 3 && !IsDead(); ++shot) {
        laserBeamSetting->FireNormal(0.5f, target->position() - Up, 0.8f);
        // A third for each of the three beams: with a minimum of 30, each is given 10.
        ProcessBulletsHitNonRaycast(botNet, Stats()->damageMinPercent / 3, Stats()->damageMaxPercent / 3);
        co_await seconds(1);
    }
    co_await seconds(1);
}

// Once it charges, the beam comes, also from a wreck.
Routine CyberpunkTechnicalMove::FireChargedBeam() {
    // Taken before the wait, so the damage is settled when the charging starts.
    const float damage = float(OwnBlast().damage);
    laserBeamSetting->FireCharge(target->position() - Up, 1.5f, 2, 1);
    co_await seconds(2.2f);
    ProcessBulletsHitNonRaycast(botNet, damage, damage);
    co_await seconds(2.5f);
}

Routine CyberpunkTechnicalMove::FireGunAndRocket() {
    co_await seconds(1);
    co_await Burst{.hits = HitsOfBurst(),
                   .gap = attackDelay,
                   .tail = attackDelay,
                   .muzzle = GunMuzzle,
                   .impact = bulletHitEffect}
        .Fire(botNet);
    // Awaited after the burst, so the rocket follows the gun and does not overlap with it.
    co_await Salvo{.rocket = rocketSource,
                   .points = rocketLanchsPos,
                   .count = 1,
                   .lead = 1,
                   .gap = 1,
                   .homing = false,
                   .facesTarget = true,
                   .launched = [this](int, auto&) { StartRotaOnFire(); }}
        .Fire(botNet);
}

// ---- the laser car

void HammerHeadMove::InitVehical() {
    Base::InitVehical();
    Listen(botNet->SocketO_OnIsTargetOfRocket, [this](Ref<SceneObject>) { ++life_->numberOfRocketGet; });
    // Read once and kept over later lives, because overloads and hits overwrite the armour in the
    // stats; a changed value must not become the usual one.
    if (baseAmorBody_ == 0) baseAmorBody_ = Stats()->armorBody;
}

Routine HammerHeadMove::StartAttack() {
    // Attacks 1 and 2 are bursts, 3 is the laser, and so on in threes.
    if (++life_->numberOfAttacks % 3 != 0) {
        co_await Burst{
            .hits = HitsOfBurst(), .gap = attackDelay, .muzzle = GunMuzzle, .impact = bulletHitEffect}
            .Fire(botNet);
        co_return;
    }
    // An overload or a death has switched this off, so it must be on again before it charges.
    laserBeamSetting->object()->setActive(true);
    laserBeamSetting->FireCharge(target->position() - Up, 1, 5, 1);
    co_await seconds(5.5f);
    // Falls half a second after the five seconds of charging, and is left out if the car has died
    // meanwhile.
    if (!IsDead()) ProcessBulletsHitNonRaycast(botNet, LaserDamage, LaserDamage);
    co_await seconds(1.5f);
}

void HammerHeadMove::SetBotAffterAttack() {
    // Attacks 5, 10 and 15 overload it. A count of 0 would pass too, so this may only follow an
    // attack.
    if (life_->numberOfAttacks % 5 == 0)
        SetOverLoad();
    else
        Base::SetBotAffterAttack();
}

bool HammerHeadMove::IsCharging() const { return laserBeamSetting->ChargeObj->isActive(); }

void HammerHeadMove::SetOverLoad() {
    if (IsDead()) return;
    StopVehical();
    laserBeamSetting->SetEndLaser();
    Hide(laserBeamSetting->ChargeObj);
    laserBeamSetting->object()->setActive(false);
    // Takes the attack's place in attackCoroutine.
    attackCoroutine = startRoutine(Overload());
}

Routine HammerHeadMove::Overload() {
    EffectOnOverload(true);
    co_await seconds(overloadTime);
    EffectOnOverload(false);
    // Calls the base directly: the count still divides by five, so the override would overload the
    // car again without end.
    if (!IsDead()) Base::SetBotAffterAttack();
}

void HammerHeadMove::EffectOnOverload(bool active) {
    Show(smokeOnOverLoad, active);
    hammerHeadEffect->SetEffectIcon(active, active ? overLoadIcon : nullptr,
                                    active ? Color() : Color(0, 0, 0, 0));
    // A usual armour of 0 means that none has been read. Halving drops the fraction: 75 becomes
    // 37.
    if (baseAmorBody_ != 0) Stats()->armorBody = active ? baseAmorBody_ / 2 : baseAmorBody_;
}

void HammerHeadMove::OnDead(bool byGun) {
    Base::OnDead(byGun);
    EffectOnOverload(false);
    laserBeamSetting->object()->setActive(false);
}

void HammerHeadEffect::CheckHp() {
    Base::CheckHp();
    const int usual = moveScript->GetBaseAmor();
    // A usual armour of 100 strays between 80 and 120 by default; a small one is kept from falling
    // below 0.
    Stats()->armorBody = std::max(random().range(usual - amorRandomValue, usual + amorRandomValue), 0);
    // The count stays when the hit is too light, so a heavier one later can still overload the
    // car.
    if (moveScript->GetNumberOfRocketGet() <= 2 || currentDamage <= WeaponIdWithDamage) return;
    moveScript->SetOverLoad();
    moveScript->ResetNumberOfRocketGet();
}

void HammerHeadEffect::OnGetEffect(EffectType type, Ref<Object>) {
    // An overload hides the charge object, so more electricity during it does not start it anew.
    if (type == EffectType::Electricity && moveScript->IsCharging()) moveScript->SetOverLoad();
}

// ---- the scout

void SherpaM2H2Move::OnBotStoped() {
    // Within 60 degrees to either side the attack goes ahead; beyond that the car must first come
    // round.
    if (std::abs(GetAngleYOfDirAndPoin(*rotaTurret, target->position())) < 60) return Base::OnBotStoped();
    StartRotaOnStop();
    if (!IsNear()) life_->backsUpFor = 2;
    callLater({this, &Self::Reposition}, 0.1f);
}

// One that pressed on, or backed up with the player behind it, would end up on his turret.
bool SherpaM2H2Move::IsNear() const {
    return CheckDistance(object()->position(), target->position(), leastDistance);
}

void SherpaM2H2Move::Reposition() {
    if (IsNear()) return SetBotMove();
    SetBotMove(GetPosBetween2Point(object()->position(), target->position(), 5, 0, 0));
}

// Backing up, be it to turn or to come free, ends with a new approach.
void SherpaM2H2Move::CheckStuck() {
    // Kept before moveBack changes, so that the frame in which the backing up ends can be told
    // below.
    const bool wasBackingUp = moveBack;
    if (life_->backsUpFor > 0) {
        // The first frame sets a slow 0.5, and the following ones speed up to moveSpeed.
        tempMoveSpeed = wasBackingUp ? std::min(tempMoveSpeed + SpeedUp * framesPassed(), moveSpeed) : 0.5f;
        life_->backsUpFor -= FrameTime();
        moveBack = life_->backsUpFor > 0;
    } else {
        Base::CheckStuck();
        // Near the player, backing up is allowed only with him ahead: at 30 degrees it stays, at
        // 120 it is dropped.
        moveBack &= !IsNear() || std::abs(GetAngleYOfDirAndPoin(*object(), target->position())) < 90;
    }
    if (wasBackingUp && !moveBack) callLater({this, &Self::Reposition}, 0);
}

Routine SherpaM2H2Move::StartAttack() {
    return Burst{.lead = 1, .tail = 1, .muzzle = GunMuzzle, .impact = bulletHitEffect}.Fire(botNet);
}

}
