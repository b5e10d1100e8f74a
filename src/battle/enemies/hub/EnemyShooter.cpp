/*
 * Runs a unit's weapon through an attack. Fire, called again and again, steps Status from cover to
 * the shot and back, and Fire_Case spends one of bullets on a shot of the kind Shoot picks.
 * Bullets strike at once by a ray, while flames and the molotov run as routines that outlast the
 * call and set Status when they are done. Stats come from the controller, so Setup has to come
 * first; without them the cycle stands still. A heavy soldier's two weapons swap at the start of
 * an attack.
 */
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/effects/BulletEffects.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerHealth.h"
#include "battle/player/RemotePlayer.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/KilledBy.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Ammunition.h"
#include "config/model/EnemyStats.h"
#include "config/model/Skills.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundSource.h"
#include "framework/util/TMK_Helper.h"

namespace game {

REGISTER_COMPONENT(EnemyWeaponController);
REGISTER_COMPONENT(EnemyShooter);

namespace {

enum class Shot { Bullet, Grenade, Rocket, Flame };

// The kind by type alone; Shoot overrules it for special flamers and for units with two weapons.
Shot ShotOf(EnemyType type) {
    using enum EnemyType;
    switch (type) {
    case Grenadier:
    case BallFlamer:
    case RocketBoat:
        return Shot::Grenade;
    case Rocketeer:
    case Tank:
    case RocketHelicopter:
    case Gunboat:
    case HeavyCar:
        return Shot::Rocket;
    case Flamer:
    case FlowFlamer:
    case ThrowerFlamer:
        return Shot::Flame;
    default:
        return Shot::Bullet;
    }
}

}

// ---- EnemyWeaponController

Ref<RemoteWeapon> EnemyWeaponController::GetWeapon() {
    // The flag starts false and flips before use, so the first call takes the primary weapon, the
    // second the secondary, and so on.
    isPrimaryWeapon_ = !isPrimaryWeapon_;
    primaryWeapon->object()->setActive(isPrimaryWeapon_);
    secondaryWeapon->object()->setActive(!isPrimaryWeapon_);
    return isPrimaryWeapon_ ? primaryWeapon : secondaryWeapon;
}

void EnemyWeaponController::HideWeapon() {
    // isPrimaryWeapon_ stays as it is, so the next GetWeapon still takes the other one.
    primaryWeapon->object()->setActive(false);
    secondaryWeapon->object()->setActive(false);
}

// ---- life

void EnemyShooter::onCreated() {
    if (!meBot) meBot = object()->get<BotNetwork>();
    if (!Audio) Audio = object()->get<SoundSource>();
    flashSeconds_ = timeShowMuzzle;
}

void EnemyShooter::onActivated() {
    // Left set from an earlier life, it would make Shoot take each flame for one still burning and
    // start no other.
    flameRunning_ = false;
    IsFire = true;
    Status = ShooterStatus::None;
    showPoint_ = Vec3(0);  // that of its last life may lie at the other end of the map
    StopShowMuzzle();
    if (molotov) molotov->setActive(false);
    SocketO_StartActtack->Register({this, &EnemyShooter::OnStartActtack});
    SocketO_StopAttack->Register({this, &EnemyShooter::StopShowMuzzle});
    SocketO_StartMove->Register({this, &EnemyShooter::StopShowMuzzle});
    SocketO_SpecialAttack->Register({this, &EnemyShooter::OnSpecialAttack});
    if (meBot) meBot->IsDead->AddListener({this, &EnemyShooter::SetIsDead});
}

void EnemyShooter::onDeactivated() {
    for (auto& message : {SocketO_StartActtack, SocketO_StopAttack, SocketO_StartMove}) message->UnRegister();
    SocketO_SpecialAttack->UnRegister();
    if (meBot) meBot->IsDead->RemoveListener({this, &EnemyShooter::SetIsDead});
}

void EnemyShooter::Setup(Ref<StateController> s) {
    controller = s;
    auto stats = Stats();
    if (!stats) return;
    if (EnemyFlame) {
        EnemyFlame->ActiveFlameByBotType(stats->Type);
        // ShowMuzzleFlashAsync waits the flame's lifetime on top of this, so the whole still lasts
        // timeShowMuzzle: with 2 seconds and a lifetime of 0.5, it burns for 1.5 and dies out for
        // 0.5.
        flashSeconds_ = timeShowMuzzle - EnemyFlame->GetLifeTime();
    }
    ammoAttribute_ = stats->AmmoAttribute;
}

void EnemyShooter::SetupGun(Ref<Weapon> weapon) {
    myWeapon_ = weapon;
    if (!meBot) meBot = object()->get<BotNetwork>();
}

void EnemyShooter::SetIsDead(bool isDead) {
    if (isDead) StopShowMuzzle();
}

Ref<EnemyStats> EnemyShooter::Stats() const { return controller ? controller->enemyStats : nullptr; }

// ---- two weapons

bool EnemyShooter::HasTwoWeapons() const { return EnemyWeaponController && Stats() && Stats()->IsHeavyBzk(); }

bool EnemyShooter::GetFireABullet() const {
    // False also for a unit with one weapon, so callers ask HasTwoWeapons before they take it to
    // mean a rocket.
    return HasTwoWeapons() && EnemyWeaponController->GetFireABullet();
}

void EnemyShooter::HideWeapon() {
    if (EnemyWeaponController) EnemyWeaponController->HideWeapon();
}

void EnemyShooter::OnStartActtack() {
    if (!HasTwoWeapons()) return;
    myRemoteWeapon = EnemyWeaponController->GetWeapon();
    // The second weapon fires a single rocket in an attack, whatever the count was.
    if (!GetFireABullet()) bullets = 1;
}

bool EnemyShooter::OnSpecialAttack() {
    auto stats = Stats();
    if (!stats) return false;
    // Mirrors the choice in Shoot: a special flamer away from its hide point throws a grenade, and
    // a heavy soldier may hold his rocket. The latter is right only after OnStartActtack has
    // swapped the weapons.
    bool special = stats->IsSpecialFlamer() ? !controller->IsNearHidePoint()
                   : HasTwoWeapons()        ? !GetFireABullet()
                                            : stats->IsBallFlamer();
    if (special) SocketO_ActionWarning->Publish();
    return special;
}

// ---- the cycle

void EnemyShooter::Fire(const Ref<SceneObject>& Target) {
    if (!Stats()) return;
    // A call takes at most one step, and the waits add up frame times, so they keep real time only
    // if Fire is called once a frame. FireABullet has no exit here: the shot itself sets
    // StayShowing, and with no bullets left the unit stays in that state.
    switch (Status) {
    case ShooterStatus::None:
        ComeOut();
        Status = ShooterStatus::ComingOut;
        break;
    case ShooterStatus::ComingOut:
        if (HasArrived()) Status = ShooterStatus::FireABullet;
        break;
    case ShooterStatus::FireABullet:
        Fire_Case(Target);
        break;
    case ShooterStatus::StayShowing:
        // A unit without navigation has no cover to return to and remains in StayShowing.
        if (timeShow_ >= timeShowConfig_ && controller->NavMeshController()) {
            timeShow_ = 0;
            Status = ShooterStatus::ComingIn;
        } else
            timeShow_ += world().frameTime();
        break;
    case ShooterStatus::ComingIn:
        if (!HasArrived()) break;
        timeHide_ = 0;
        Status = ShooterStatus::HideReached;
        break;
    case ShooterStatus::HideReached:
        if (timeHide_ > timeHideConfig_ && HasArrived()) {
            timeHide_ = 0;
            Status = ShooterStatus::None;
        } else
            timeHide_ += world().frameTime();
        break;
    case ShooterStatus::StayHiding:
        break;
    }
}

float EnemyShooter::SecondsInCover() const {
    // With 3 seconds to hide and 1.2 gone it gives 1.8. The wait can overrun while HasArrived is
    // false, hence the floor of 0.
    return Status == ShooterStatus::HideReached ? std::max(0.f, timeHideConfig_ - timeHide_) : 0;
}

void EnemyShooter::ComeOut() {
    auto navigation = controller->NavMeshController();
    if (!navigation) return;
    // Asked twice, since FindABush may change CurrentHidePoint in between.
    auto hasLookOut = [&] {
        return navigation->CurrentHidePoint && !navigation->CurrentHidePoint->LookPositions.isEmpty();
    };
    if (!navigation->CurrentHidePoint || hasLookOut()) {
        navigation->FindABush(false);
        navigation->ResetPath();
        if (hasLookOut()) showPoint_ = TMK_Helper::PickRandom(navigation->CurrentHidePoint->LookPositions);
    }
    // Vec3(0) stands for no point, and a single coordinate of exactly 0 is enough to count as
    // that; no path is set then.
    if (showPoint_.x == 0 || showPoint_.y == 0 || showPoint_.z == 0) return;
    navigation->ResetPath();
    navigation->SetPath(showPoint_);
}

bool EnemyShooter::HasArrived() const {
    auto navigation = controller->NavMeshController();
    // Flying and heavy units count as there at once. Without navigation the answer is false, so
    // Fire would not get past ComingOut.
    return navigation && (navigation->CanStopByDistance() || navigation->IsFly() || Stats()->IsHeavy());
}

float EnemyShooter::GetTimeWaitAction(float timeGet) const {
    // A rifleman's waits are drawn in tenths of a second, a 7 giving 0.7, and separately for
    // showing and hiding.
    return Stats()->Is(EnemyType::Rifleman) ? float(random().range(1, 20)) * 0.1f : timeGet;
}

// ---- one shot

void EnemyShooter::Fire_Case(const Ref<SceneObject>& Target, bool rotation) {
    if (!IsFire) {
        // With the gun shot off, the turn passes without a shot but still counts, so the attack
        // runs out.
        Status = ShooterStatus::StayShowing;
        --bullets;
        return;
    }
    auto stats = Stats();
    if (!stats || !controller->isAttacking || bullets < 1) return;
    timeShowConfig_ = GetTimeWaitAction(stats->AttackShowTime);
    timeHideConfig_ = GetTimeWaitAction(stats->AttackHideTime);
    if (Target && WantsMolotov(*Target)) {
        timeGrenade_ = world().time();
        // The bottle ends the attack. The throw comes later in the routine, and a count of 0 keeps
        // Fire from shooting meanwhile; the cooldown already runs from the decision.
        bullets = 0;
        startRoutine(ShowMolotovAsync(Target));
        return;
    }
    Shoot(Target);
    // Taken off only after the shot, since the choice of muzzle and the bullet trail go by a count
    // that includes it.
    --bullets;
}

// The ammunition of a rifleman is his bottle, and its Bounciness the chance in percent that he throws it.
bool EnemyShooter::WantsMolotov(const SceneObject& target) const {
    auto& bottle = Stats()->AmmoAttribute;
    // The chance is drawn last but one, for each shot that passes the tests before it: with a
    // Bounciness of 25, about one in four gets through to the range test.
    return meBot->SocketO_ConditionThrowGrenade->IsCan() && Stats()->Is(EnemyType::Rifleman) && bottle &&
           world().time() - timeGrenade_ >= bottle->Cooldown &&
           random().range(0.f, 100.f) < bottle->Bounciness &&
           distance(object()->position(), target.position()) < bottle->Range;
}

void EnemyShooter::Shoot(const Ref<SceneObject>& target) {
    Shot shot = ShotOf(EnemyType(Stats()->Type));
    if (Stats()->IsSpecialFlamer()) shot = controller->IsNearHidePoint() ? Shot::Flame : Shot::Grenade;
    if (HasTwoWeapons()) shot = GetFireABullet() ? Shot::Bullet : Shot::Rocket;

    if (shot == Shot::Bullet)
        Fire_FireABullet(target);
    else if (shot != Shot::Flame)
        Fire_FireOtherBullet(target, shot == Shot::Grenade, shot == Shot::Rocket);
    else if (flameRunning_)
        ++bullets;  // this one does not count
    else
        startRoutine(Fire_Flame(target));
}

// Called once a shot has left, so that the stay in the open is timed from it. Flames don't pass
// through here: Fire_Flame sets Status itself and publishes no Fire.
void EnemyShooter::ShotDone() {
    Status = ShooterStatus::StayShowing;
    timeShow_ = 0;
    meBot->Fire->Publish();
}

void EnemyShooter::Fire_FireABullet(const Ref<SceneObject>& Target) {
    if (!Target || !Muzzle || !object()->isActive() || !meBot->Stats()) return;
    Flash();
    RayShot shot{.layers = layerHit};
    shot.Fire(meBot, Muzzle->position(), Target->position());
    hit = shot.hit;
    if (shot.struckUnit && shot.struckUnit->Stats()->Bleeds()) DrawImpactBlood(hit);
    // The last bullet of an attack leaves no trail: of three, those fired at counts 3 and 2 do.
    if (bullets >= 2) FireNetwork(shot.end);
    ShotDone();
}

// The target is taken by value, as a reference could dangle once the routine waits.
Routine EnemyShooter::ShowMolotovAsync(Ref<SceneObject> target) {
    meBot->Grenade->Publish();
    if (molotov) {
        molotov->setActive(true);
        co_await seconds(0.5f);
        molotov->setActive(false);
    }
    if (meBot->Dead) co_return;
    Fire_FireOtherBullet(target, true, false);
    if (auto barrel = GetMuzzleByBulet()) barrel->setLocalRotation(NoRotation);
}

// ---- flames

Routine EnemyShooter::Fire_Flame(Ref<SceneObject> Target) {
    auto barrel = GetMuzzleByBulet();
    if (!Target || !Muzzle || !barrel) co_return;
    flameRunning_ = true;
    barrel->setLocalRotation(NoRotation);
    // Read before Flash, which lights it. A flame already burning strikes without the half-second
    // wait.
    bool wasBurning = MuzzleFlash && MuzzleFlash->isSelfActive();
    Flash();
    if (!wasBurning) co_await seconds(0.5f);
    if (Target && !meBot->Dead) {
        physics::Hit hits[5];
        // The ray is cast after the wait, towards where the target is by then, and burns at most
        // five hits.
        int count =
            physics::ray({Muzzle->position(), Target->position() - Muzzle->position()}, 100, hits, layerKill);
        for (auto& flameHit : std::span(hits, count)) Burn(flameHit);
    }
    // Reached also when the target is gone or the unit died, or no further flame could start.
    flameRunning_ = false;
    Status = ShooterStatus::StayShowing;
}

// No armour helps against it.
void EnemyShooter::Burn(const physics::Hit& flameHit) {
    if (!flameHit) return;
    hit = flameHit;
    if (hit.object()->tag() != "Player") return RayShot{.sparesBosses = true, .hit = hit}.StrikeUnit(meBot);
    auto stats = Stats();
    // Cut to a whole number, so 7.9 takes 7. A draw below 1 does nothing and sets no lasting flame
    // either.
    int amount = int(random().range(stats->damageMinPercent, stats->damageMaxPercent));
    if (amount <= 0 || InfoExtensions::GetHealth() <= 0) return;
    InfoExtensions::TakeDamage(KilledBy::Flame, amount, DamageSlot::Body);
    if (auto player = PlayerManager::GetLocalPlayer(); player && stats->Flame)
        player->PlayerHealth->OnTakeDamageFlame(KilledBy::Flame, stats->Flame->Health, stats->Flame->Time);
}

// ---- what is seen and heard

void EnemyShooter::Flash() {
    if (!MuzzleFlash) return;
    // An earlier flash still running would switch off the new one too soon.
    stopRoutine(flash_);
    flash_ = startRoutine(ShowMuzzleFlashAsync());
}

Routine EnemyShooter::ShowMuzzleFlashAsync() {
    MuzzleFlash->setActive(true);
    co_await seconds(flashSeconds_);
    if (EnemyFlame) {
        // The flame stops first and gets its lifetime to die out; hiding it at once would cut it
        // off.
        EnemyFlame->StopFire();
        co_await seconds(EnemyFlame->GetLifeTime());
    }
    MuzzleFlash->setActive(false);
}

void EnemyShooter::StopShowMuzzle() {
    stopRoutine(flash_);
    if (MuzzleFlash) MuzzleFlash->setActive(false);
}

void EnemyShooter::DrawImpactBlood(const physics::Hit& bulletHit) {
    TUtilities::ShowEffect(BloodImpact, bulletHit.point);
}

void EnemyShooter::DrawDunecrestBulletTrail(Vec3 target) {
    BulletTrail::Draw(Dunecrest_BulletTrail, Muzzle->position(), target);
}

void EnemyShooter::FireSound(bool IsUsingSilencer, bool isNormalFire) {
    // A clip still playing is not cut short, so a shot fired meanwhile makes no sound.
    if (!Audio || Audio->isPlaying() || !Audio->isRunning()) return;
    auto clip = isNormalFire ? FireAudioClip : Fire2AudioClip;
    if (!IsUsingSilencer && myRemoteWeapon && myRemoteWeapon->FireSound) clip = myRemoteWeapon->FireSound;
    if (clip) Audio->playOnce(clip);
}

}
