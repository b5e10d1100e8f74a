#include "battle/player/PlayerShooter.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/BotManager.h"
#include "config/model/Loadout.h"
#include "config/model/Skills.h"
#include "config/model/Weapons.h"
#include "engine/math/RandomPoint.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Body.h"
#include "engine/sound/SoundClip.h"
#include "engine/view/Camera.h"
#include "framework/messaging/Join.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"

namespace game {

REGISTER_COMPONENT(PlayerShooter);

// What one bullet has met.
struct PlayerShooter::Bullet {
    physics::Hit hit;
    Vec3 end;
    bool hitWall, canDealDamage;
};

namespace {

constexpr int StartingGun = 26;  // books the shots of no weapon

struct Zone {
    const char* tag;
    DamageSlot slot, throughWall;
    bool scaled;
};
constexpr Zone zones[] = {
    {"Head", DamageSlot::Head, DamageSlot::WallHead, true},
    {"Eye", DamageSlot::Eye, DamageSlot::WallEye, true},
    {"Heart", DamageSlot::Heart, DamageSlot::WallHeart, true},
    {"Body", DamageSlot::Body, DamageSlot::WallBody, true},
    {"chicken", DamageSlot::Body, DamageSlot::WallBody, true},
    {"AutoPodium", DamageSlot::Autopodium, DamageSlot::WallAutopodium, true},
    {"Bird", DamageSlot::Bird, DamageSlot::WallBird, true},
    {"WeakPoint", DamageSlot::Body, DamageSlot::WallBody, false},
    {"Enemy", DamageSlot::Body, DamageSlot::WallBody, false},
};

}

void PlayerShooter::onActivated() {
    SocketO_ToggleThermal->Register({this, &Self::ToggleThermal});
    SocketO_Aim->Register({this, &Self::OnAim});
    SocketO_ShowBulletCam->Register({this, &Self::OnShowBulletCam});
    SocketO_RotateTowards->Register({this, &Self::RotateTowards});
    SocketO_PickupThermal->Register({this, &Self::OnPickupThermal});
    SocketO_GetPlayerShooter->Register({this, &Self::GetPlayerShooter});
    ListenToLoot(true);
    startRoutine(JoinBotManager());
}

void PlayerShooter::onDeactivated() {
    UnRegisterAll(SocketO_ToggleThermal, SocketO_Aim, SocketO_ShowBulletCam, SocketO_RotateTowards,
                  SocketO_PickupThermal, SocketO_GetPlayerShooter);
    ListenToLoot(false);
    if (IsUsingThermal) ToggleThermal(false);  // the fog outlives the scene
}

Routine PlayerShooter::JoinBotManager() {
    co_await seconds(0.1f);
    if (auto bots = BotManager::Instance()) bots->SetPlayerShooter(Ref(this));
}

// ---- firing

void PlayerShooter::Fire(float inaccuracy, const Ref<Weapon>& weapon, bool silence, int projectileHave) {
    for (int left = projectileHave < 1 ? projectilecount : projectileHave; left > 0; --left)
        FireBullet(inaccuracy, weapon, silence);
}

void PlayerShooter::FireBullet(float inaccuracy, const Ref<Weapon>& weapon, bool silence,
                               physics::Hit raycastHit, bool IsHitWall, bool canDealDamage, Vec3 bulletEnd) {
    if (!cameraTransform) return;
    auto led = SocketI_GetLegal->Call();
    const Vec3 aim =
        led ? normalized(led->position() - cameraTransform->position()) : cameraTransform->forward();
    const Vec2 spread = randomInDisc() * inaccuracy * SocketI_GetInaccuracy->Call();
    const float skillScale = SocketI_GetDamageScale->Call();
    moreDamage = SocketI_GetMoreDamage->Call();

    Bullet bullet{std::move(raycastHit), bulletEnd, IsHitWall, canDealDamage};
    int owner;
    if (bulletEnd == Vec3(0))
        CastRay(bullet, lookRotation(aim) * euler(spread.x, spread.y, 0) * Forward);
    else if (!canDealDamage)
        CheckPickup(owner, bullet.hit);
    if (auto bots = BotManager::Instance(); bots && !CheckPLAYEROnline())
        bots->ThreatenBot(Ref(object()), bullet.end);

    ShotHit hit{.weapon = weapon, .bulletEnd = bullet.end, .isSniper = true, .isSilense = silence};
    bool hitsEnemy = false;
    if (bullet.canDealDamage)
        hitsEnemy = DealDamage(bullet, hit, aim, skillScale);
    else {
        BreakChains();
        if (bullet.hitWall) DrawDecal(bullet.hit, bullet.end);
    }
    if (!hit.isKillMySelf)
        HandleScore(false, bullet.canDealDamage, hit.killed, hit.dam, weapon ? weapon->Id : StartingGun);
    if (auto& stats = Config::PlayerStats; stats && bulletEnd == Vec3(0)) stats->AddBullet(hitsEnemy);
    // Also into the open sky: only tracers tell how far behind a plane the shots go.
    SocketO_ShowEndPoint->Publish(bullet.end);
}

// The ray ends at the first thing in its way, so it never passes a wall.
void PlayerShooter::CastRay(Bullet& bullet, Vec3 direction) {
    const Vec3 from = cameraTransform->position();
    bullet = {physics::ray({from, direction}, range), from + direction * range, false, false};
    if (!bullet.hit) return;
    const int layer = 1 << bullet.hit.object()->layer();
    if (!(layer & (maskWall | maskBody))) return;
    bullet.canDealDamage = layer & maskBody;
    bullet.hitWall = !bullet.canDealDamage;
    bullet.end = bullet.hit.point;
    int owner;
    CheckPickup(owner, bullet.hit);
}

bool PlayerShooter::DealDamage(const Bullet& bullet, ShotHit& hit, Vec3 aim, float skillScale) {
    if (!bullet.hit) return false;
    SceneObject* target = bullet.hit.object();
    if (auto body = target->getAbove<Body>()) body->push(aim * force, bullet.hit.point);
    hit.dam = moreDamage + int(damage);
    if (skillScale != 0) hit.dam = int(skillScale * float(hit.dam));

    auto zone = std::ranges::find_if(zones, [&](const Zone& zone) { return target->tag() == zone.tag; });
    if (zone == std::end(zones)) return false;
    hit.isPiercingDamage = bullet.hitWall;
    hit.slot = bullet.hitWall ? zone->throughWall : zone->slot;
    if (zone->scaled) hit.dam = int(ConfigDataHelper::GetDamageScale(hit.slot) * float(hit.dam));
    hit.m_TargetCollider = bullet.hit.collider;
    hit.isMoreDamage = skillScale > 1;
    hit.PiercingArmorPower = PiercingArmorPower;
    return HandleHit(hit);
}

void PlayerShooter::FireEvent() { SocketO_Fire->Publish(); }

void PlayerShooter::FireEvent(float time) { SocketO_RocketLauncherFire->Publish(time); }

// ---- the weapon in hand

void PlayerShooter::UpdateData(float newDamage, float newRange, float newForce, int projectileCount,
                               float thermalTime, float, int piercingArmorPower) {
    damage = newDamage;
    range = newRange;
    force = newForce;
    projectilecount = projectileCount;
    PiercingArmorPower = piercingArmorPower;
    ThermalRemain = thermalTime;
    SocketO_UpdateThermal->Publish(ThermalRemain + ThermalPickupRemain);
}

void PlayerShooter::OnWeaponChanged(const Ref<WeaponData>& weapon) {
    if (!weapon) return;
    const int trigger = idOf("IsFire" + std::to_string(weapon->WeaponId));
    isFireHash_ = myAnimator && myAnimator->has(trigger) ? trigger : 0;
}

void PlayerShooter::FireAnimation() {
    if (isFireHash_ != 0 && myAnimator->state().part > 1) myAnimator->setTrigger(isFireHash_);
}

void PlayerShooter::OnAim(bool on) {
    aimClick = on;
    if (on) RotateTowards(nullptr);
}

void PlayerShooter::ToggleAim(bool on) {
    control = on ? aimControl : normalControl;
    breathTime = 0;
}

void PlayerShooter::RotateTowards(Ref<SceneObject>) {
    if (HeadTransform) HeadTransform->setLocalRotation(NoRotation);
}

bool PlayerShooter::CheckPLAYEROnline() const { return !Config::PlayerData->IsPVEMode(); }

}
