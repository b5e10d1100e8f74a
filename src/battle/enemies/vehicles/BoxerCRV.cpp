/*
 * Runs a troop carrier that fires while it drives and, at its stops, unloads soldiers or attacks
 * with its turret. Arrival ends the rolling state and OnBotStoped picks the action; the spawner's
 * callback then closes the door and sends the carrier on. Both the attack and the unloading end in
 * SetBotAffterAttack, and isUnloading keeps the first to finish from driving off. Health events
 * run alongside and change which weapon the driving code finds, since it asks HasGun each frame.
 */
#include "battle/enemies/vehicles/BoxerCRV.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/PreventPlayerRocket.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/MotionClip.h"
#include "engine/motion/Tween.h"
#include "framework/util/Extensions.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(BoxerCRVSpawmBot);
REGISTER_COMPONENT(SpawmSmokeRocket);
REGISTER_COMPONENT(BoxerCRVMove);
REGISTER_COMPONENT(BoxerCRVEffect);

int BoxerCRVSpawmBot::GetNumberOfBotSpawmed() const {
    return int(std::ranges::count_if(life_->soldiers, &Rider::IsAlive));
}

Routine BoxerCRVSpawmBot::SpawmBotCoroutine(Action<void()> done) {
    Init();
    botSpawmed = false;
    countBotSpawm = 0;
    // Only the dead are dropped, so survivors of earlier runs still count towards the limit in
    // OnBotStoped.
    std::erase_if(life_->soldiers, [](const Rider& soldier) { return !soldier.IsAlive(); });
    if (listBotID.isEmpty()) co_return;  // and its carrier stays
    for (auto& entry : listBotID) {
        // Stepping out takes time, so death is checked before each soldier and again before done,
        // which would start CloseUp.
        if (IsDead()) co_return;
        auto soldier = SpawnNext(entry);
        if (!soldier) continue;
        life_->soldiers.emplace_back(soldier);
        co_await Rider::StepOut(Rider(soldier), botNet, spawmPos, 0, OverrideAnim, 1, 1);
    }
    botSpawmed = true;
    if (!IsDead()) done();
}

// These are no interceptors: those take away what they reach.
Routine SpawmSmokeRocket::SpawmRocketSmoke(Ref<SceneObject> target, int count) {
    return Salvo{.rocket = rocketSource,
                 .points = Shuffled(listRocketPos),
                 .count = count,
                 .gap = 0.05f,
                 .speed = 25,
                 .target = std::move(target),
                 .blast = Salvo::Blast{}}
        .Fire(botNet);
}

void BoxerCRVMove::InitVehical() {
    Base::InitVehical();
    // OnHealthChange may have raised armorBody in an earlier life, so the base value goes back
    // before it is read again. Without this, 10 raised to 15 would become the new base and rise to
    // 23.
    if (baseBodyArmor_ != 0) Stats()->armorBody = baseBodyArmor_;
    baseBodyArmor_ = Stats()->armorBody;
    Listen(botNet->SocketO_HealthChanged, {this, &Self::OnHealthChange});
    life_->isRolling = true;
}

void BoxerCRVMove::OnHealthChange(int health) {
    const float half = 0.5f * float(Stats()->health);
    // With a record of 1000 health, the gun goes at 500, the armour rises at 400 and the rocket
    // defence gets its new delay at 100. Hiding the gun makes HasGun false, so it explodes once;
    // the armour is reckoned from the base, so repeated events do not compound it.
    if (float(health) > half) return;
    if (HasGun()) {
        Hide(rotaGun);
        SpawnHarmlessExplosion(explosionSource, rotaGun->position());
    }
    if (preventPlayerRocket && float(health) <= half * 0.2f) preventPlayerRocket->SetDelayTime(5);
    if (float(health) <= half * 0.8f) Stats()->armorBody = int(std::ceil(float(baseBodyArmor_) * 1.5f));
}

// ---- on the move

void BoxerCRVMove::SetBotMove(std::optional<Vec3>) {
    if (!life_->isUnloading) Base::SetBotMove();
}

void BoxerCRVMove::onFrame() {
    Base::onFrame();
    if (life_->isRolling && !IsDead()) FireOnTheMove();
}

void BoxerCRVMove::FireOnTheMove() {
    // The count also runs on while the weapon is still turning or the player is out of range, so a
    // shot that is overdue comes as soon as both allow it. The distance limit holds for the gun,
    // not for the rocket.
    life_->countGundelay += FrameTime();
    const Vec3 player = target->position();
    const bool aimed =
        RotaTurrentAndGunToTarget(HasGun() ? *rotaGun : *rotaTurret, HasGun() ? *rotaGunX : *rotaRocketLanch,
                                  player, 2 * turretRotaSpeed, turretRotaSpeed, 1, 2);
    if (!aimed || life_->countGundelay <= gunAttackDelayTime) return;
    if (HasGun() && !CheckDistance(object()->position(), player, gunAttackDistance)) return;
    life_->countGundelay = 0;
    if (!HasGun()) return SpawmRocket();
    life_->attackGun = startRoutine(
        Burst{.lead = 1, .tail = 1, .muzzle = GunMuzzle, .impact = bulletHitEffect}.Fire(botNet));
}

void BoxerCRVMove::SpawmRocket() {
    if (IsDead()) return;
    FlashCannon();
    StartRotaOnFire();
    Salvo{.rocket = rocketSource, .points = rocketLanchsPos, .lifetime = 10, .facesTarget = true}.Launch(
        botNet, 0);
}

// ---- at a stop

void BoxerCRVMove::OnBotStoped() {
    constexpr int MostSoldiers = 12;
    if (IsAttacking()) return;
    life_->isRolling = false;
    // A burst may be cut off halfway, so its muzzle flash is hidden here too.
    stopRoutine(life_->attackGun);
    Hide(GunMuzzle);
    StartRotaOnStop();
    // Twelve living soldiers still allow another load; with thirteen the turret attacks instead.
    // At a twentieth of its health or less, it does both at once.
    const bool unloads = life_->isSpawmBotTurn && spawmBotSc->GetNumberOfBotSpawmed() <= MostSoldiers;
    if (unloads) startRoutine(Unload());
    if (!unloads || HealthShare() <= 0.05f) StartTurret();
}

Routine BoxerCRVMove::StartAttack() {
    co_await seconds(1);
    SpawmRocket();
    co_await seconds(3);
    SpawmRocket();
    co_await seconds(1);
}

Routine BoxerCRVMove::Unload() {
    // Set before the first wait, so that a turret attack ending meanwhile cannot send the carrier
    // off.
    life_->isUnloading = true;
    if (spawmSmokeRocket) startRoutine(spawmSmokeRocket->SpawmRocketSmoke(target, 1));
    Tween::localRotation(*doorTrans, Vec3(-6.5f, 100, 0), 1);
    co_await seconds(1);
    if (IsDead()) co_return;
    Park();
    spawmBotSc->SpawmBot({this, &Self::OnTroopsOut});
}

Routine BoxerCRVMove::CloseUp() {
    // SetBotMove refuses a disabled agent, so the agent must be back on before the carrier sets
    // out.
    co_await Unpark();
    if (IsDead()) co_return;
    Tween::localRotation(*doorTrans, Vec3(-6.5f, 0, 0), 1);
    life_->isUnloading = false;
    if (!attackCoroutine && !IsAttacking()) SetBotAffterAttack();  // else the attack does, when it ends
}

void BoxerCRVMove::SetBotAffterAttack() {
    // An attack that ends during unloading leaves here without switching turns; CloseUp calls
    // again later, so the turn switches once for the stop.
    if (life_->isUnloading) return;
    life_->isSpawmBotTurn = !life_->isSpawmBotTurn;
    life_->isRolling = true;
    if (HasGun())
        Base::SetBotAffterAttack();
    else
        SetBotMove();  // the turret stays on the player
}

void BoxerCRVMove::ReturnTurret() {
    // Angle over speed gives the time: 90 degrees at a speed of 45 take 2 seconds.
    TurnTurretBack(std::abs(ConvertAngle180(rotaTurret->localEulerAngles().y)) / turretRotaSpeed);
}

}
