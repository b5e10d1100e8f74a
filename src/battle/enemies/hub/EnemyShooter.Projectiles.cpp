/*
 * Launches the shots that fly as objects of their own. Fire_FireOtherBullet and Fire_Bomb place a
 * template at a muzzle, HandleProjectile arms it with owner, weapon and damage, and ThrowGrenade
 * picks its flight. The ammunition comes from ammoAttribute_, which Setup must have filled. A
 * launch ends in ShotDone, which moves the unit's cycle on.
 */
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "battle/weapon/Grenade.h"
#include "config/model/Ammunition.h"
#include "config/model/EnemyStats.h"
#include "engine/math/RandomPoint.h"
#include "framework/pool/ObjectPool.h"

namespace game {

// While an attack counts down from 4, the shots leave Muzzle2, Muzzle, Muzzle2, Muzzle. A Rifleman
// keeps to Muzzle2 if there is one, and a unit without it uses Muzzle throughout.
Ref<SceneObject> EnemyShooter::GetMuzzleByBulet() const {
    bool firstBarrel = bullets % 2 != 0 && Stats() && !Stats()->Is(EnemyType::Rifleman);
    return Muzzle2 && !firstBarrel ? Muzzle2 : Muzzle;
}

Vec3 EnemyShooter::ProjectileAim(const SceneObject& target) const {
    return target.position() + randomInBall() * meBot->AttackInaccuracy();
}

void EnemyShooter::Fire_FireOtherBullet(const Ref<SceneObject>& Target, bool isGrenade, bool isBzk) {
    // Leaving early skips ShotDone, so Status stays as it is, though Fire_Case still takes the
    // shot off bullets.
    if (!Target || !Stats() || !Muzzle || Target.get() == object()) return;
    Vec3 aim = ProjectileAim(*Target);
    auto prefab = isGrenade && projectileSecondary ? projectileSecondary
                  : isBzk                          ? projectiletertiary
                                                   : nullptr;
    auto barrel = GetMuzzleByBulet();
    auto projectile = TUtilities::ShowEffect(prefab, barrel->position(), barrel->rotation());
    if (!projectile) return;
    HandleProjectile(projectile, aim, isGrenade, isBzk, false, *barrel);
    FireSound(false, false);
    ShotDone();
}

void EnemyShooter::Fire_Bomb(const Ref<SceneObject>& Target, const Ref<SceneObject>& muzzle) {
    if (!Target || !Stats() || !muzzle) return;
    Vec3 aim = ProjectileAim(*Target);
    auto bomb = TUtilities::ShowEffect(projectileSecondary, muzzle->position(),
                                       lookRotation(Target->position() - muzzle->position()));
    if (!bomb) return;
    HandleProjectile(bomb, aim, false, false, true, *muzzle);
    ShotDone();
}

void EnemyShooter::HandleProjectile(const Ref<SceneObject>& temp, Vec3 TargetPos, bool isGrenade, bool isBzk,
                                    bool isBomb, SceneObject& muzzle) {
    auto grenade = temp->get<Grenade>();
    // Without a Grenade or ammunition the object goes back to the pool unlaunched, yet the caller
    // still reports a shot.
    if (!grenade || !ammoAttribute_) return ObjectPool::Instance()->PushToPool(Ref(temp));
    auto stats = Stats();
    grenade->SetShooter(false, meBot->Id());
    grenade->SetWeapon(myWeapon_);
    grenade->SetData(ammoAttribute_, stats->Flame);
    // An enabled controller whose target is not the player deals a fixed damage. Otherwise it is
    // drawn for each projectile and cut to a whole number: 12.7 becomes 12.
    grenade->damage = !controller->targetIsPlayer && controller->isEnabled()
                          ? float(stats->damageOnBot)
                          : std::trunc(random().range(stats->damageMinPercent, stats->damageMaxPercent));
    ThrowGrenade(*grenade, TargetPos, isGrenade, isBzk, isBomb, muzzle);
}

static Vec3 BombVelocity(const AmmoAttribute& bomb, Vec3 from, Vec3 target) {
    Vec3 way = normalized(target - from);
    // An elevation of 10 with an offset of 20 and a MaxThrowAngle of 25 gives 25.
    float pitch = std::min(Util::Elevation(way) + bomb.ThrowAngleOffset, bomb.MaxThrowAngle);
    GrenadePath::Points path;
    GrenadePath::Calculate(from, Util::HorizontalAngle(way), pitch, bomb.MaxVelocity,
                           {bomb.Gravity, bomb.Range / bomb.MaxVelocity, bomb.Bounciness}, path, false,
                           bomb.Step);
    return GrenadePath::LaunchVelocity(path, bomb.Step);
}

static Vec3 LobVelocity(const AmmoAttribute& grenade, Vec3 from, Vec3 target) {
    constexpr float Short = 5;  // metres before the target that it comes down
    Vec3 path[4];
    // For a target 20 metres off, the path is reckoned to a point 15 metres off.
    GrenadePath::Calculate(from, target + normalized(from - target) * Short, grenade.ThrowAngleOffset, path,
                           grenade.Step);
    return GrenadePath::LaunchVelocity(path, grenade.Step);
}

void EnemyShooter::ThrowGrenade(Grenade& grenade, Vec3 TargetPos, bool isGrenade, bool isBzk, bool isBomb,
                                SceneObject& muzzle) {
    auto& ammunition = *ammoAttribute_;
    grenade.Activate(0);
    // The muzzle turns before its position and forward are read, as a rocket flies along that
    // forward. It stays turned, so ShowMolotovAsync sets it straight again afterwards.
    muzzle.lookAt(TargetPos);
    Vec3 from = muzzle.position();
    if (!isBzk) {
        if (isBomb)
            return grenade.Fly(from, BombVelocity(ammunition, from, TargetPos), ammunition.Gravity, nullptr);
        return grenade.Fly(from, LobVelocity(ammunition, from, TargetPos), 10, nullptr);
    }
    grenade.object()->lookAt(TargetPos);
    Vec3 velocity = muzzle.forward() * Grenade::SpeedOf(ammoAttribute_);
    if (!IsMissileFly) return grenade.Fly(from, velocity, 0, nullptr);
    // Without HaveTurretLookAt the rocket gets a null target to chase.
    grenade.BotMissleFly(from, velocity, 0, nullptr,
                         meBot->HaveTurretLookAt() ? controller->chaseTarget : nullptr);
}

}
