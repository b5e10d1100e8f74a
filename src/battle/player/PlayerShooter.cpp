/*
 * Turns a shot into bullets and carries them through to their results. Fire loops over FireBullet,
 * which casts a ray or takes over what a projectile has met, and TakeHit then handles pickups,
 * bots, damage, decals and statistics. A Bullet holds what was met, while a ShotHit travels
 * through DealDamage and HandleHit and comes back with the outcome, so scoring has to follow the
 * damage. UpdateData replaces the weapon's figures, which are read again whenever a bullet is cast
 * or deals damage.
 */
#include "battle/player/PlayerShooter.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/BotManager.h"
#include "config/model/Loadout.h"
#include "config/model/Skills.h"
#include "config/model/Weapons.h"
#include "config/rules/Items.h"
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

// One bullet, and what it has met.
struct PlayerShooter::Bullet {
    Vec3 aim;  // before it strayed
    physics::Hit hit;
    Vec3 end;
    // A cast ray sets at most one of these. A projectile may bring both, which means it struck its
    // target through a wall.
    bool hitWall, canDealDamage;
    bool isProjectile;  // it flew by itself
};

namespace {

// Maps the tag of a struck object to the slot its damage is booked under, with a second slot for
// hits through a wall. Tags must match exactly.
struct Zone {
    const char* tag;
    DamageSlot slot, throughWall;
    // False leaves the damage as it is, without the configured factor of the slot.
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
    if (thermal_.isOn) ToggleThermal(false);  // the fog outlives the scene
}

// Waits a moment before looking for the bot manager; if there is still none, the shooter is not
// handed over and no second try follows.
Routine PlayerShooter::JoinBotManager() {
    co_await seconds(0.1f);
    if (auto bots = BotManager::Instance()) bots->SetPlayerShooter(Ref(this));
}

// ---- firing

void PlayerShooter::Fire(float inaccuracy, const Ref<Weapon>& weapon, bool silence, int projectileHave) {
    // Asking for 0 bullets with a projectilecount of 8 fires eight, and each draws its own spread.
    for (int left = projectileHave < 1 ? projectilecount : projectileHave; left > 0; --left)
        FireBullet(inaccuracy, weapon, silence);
}

void PlayerShooter::FireBullet(float inaccuracy, const Ref<Weapon>& weapon, bool silence,
                               physics::Hit raycastHit, bool IsHitWall, bool canDealDamage, Vec3 bulletEnd) {
    // Without a camera there is no origin for the shot, so nothing is fired, scored or counted,
    // not even for a projectile.
    if (!cameraTransform) return;
    auto led = SocketI_GetLegal->Call();
    // A target from the fire assist replaces the camera's forward direction, but the spread below
    // still applies to it.
    const Vec3 aim =
        led ? normalized(led->position() - cameraTransform->position()) : cameraTransform->forward();
    const Vec2 spread = randomInDisc() * inaccuracy * SocketI_GetInaccuracy->Call();
    Bullet bullet{aim, std::move(raycastHit), bulletEnd, IsHitWall, canDealDamage, bulletEnd != Vec3(0)};
    // The spread turns Forward first and the aim then carries the result into the world, so the
    // bullet strays around the line of aim. The aim itself stays unspread for the push in
    // DealDamage.
    if (!bullet.isProjectile) CastRay(bullet, lookRotation(aim) * euler(spread.x, spread.y, 0) * Forward);
    TakeHit(bullet, weapon, silence);
}

// The ray ends at the first thing in its way, so it never passes a wall.
void PlayerShooter::CastRay(Bullet& bullet, Vec3 direction) const {
    const Vec3 from = cameraTransform->position();
    bullet.hit = physics::ray({from, direction}, range);
    // Layer 3 becomes the mask 8; hitting nothing gives 0, which matches neither mask.
    const int layer = bullet.hit ? 1 << bullet.hit.object()->layer() : 0;
    bullet.canDealDamage = layer & maskBody;
    // The body mask wins if a layer is in both masks.
    bullet.hitWall = !bullet.canDealDamage && layer & maskWall;
    // An object on some other layer leaves both flags false and puts the end at full range, as a
    // miss does.
    bullet.end = layer & (maskWall | maskBody) ? bullet.hit.point : from + direction * range;
}

void PlayerShooter::TakeHit(const Bullet& bullet, const Ref<Weapon>& weapon, bool silence) {
    const float skillScale = SocketI_GetDamageScale->Call();
    // Must be set before DealDamage, which adds it to the weapon's damage.
    moreDamage = SocketI_GetMoreDamage->Call();
    int owner;
    // A projectile looks for a pickup when it cannot deal damage, even if it met no wall. A cast
    // ray looks for one when it met a body or a wall.
    if (bullet.isProjectile ? !bullet.canDealDamage : bullet.canDealDamage || bullet.hitWall)
        CheckPickup(owner, bullet.hit);
    // Bots hear of misses too, since the end point is filled in even when nothing was struck.
    if (auto bots = BotManager::Instance(); bots && !CheckPLAYEROnline())
        bots->ThreatenBot(Ref(object()), bullet.end);

    ShotHit hit{.weapon = weapon, .bulletEnd = bullet.end, .isSniper = true, .isSilense = silence};
    bool hitsEnemy = false;
    if (bullet.canDealDamage)
        hitsEnemy = DealDamage(bullet, hit, skillScale);
    else {
        chains_.BreakZones();
        if (bullet.hitWall) DrawDecal(bullet.hit, bullet.end);
    }
    // HandleHit fills in isKillMySelf, killed and the final damage, so this cannot move above
    // DealDamage.
    if (!hit.isKillMySelf)  // the first gun books the shots of no weapon
        HandleScore(false, bullet.canDealDamage, hit.killed, hit.dam, weapon ? weapon->Id : FirstMachineGun);
    // Projectiles stay out of the bullet statistics, so they do not change the share of hits.
    if (auto& stats = Config::PlayerStats; stats && !bullet.isProjectile) stats->AddBullet(hitsEnemy);
    if (bullet.canDealDamage || bullet.hitWall) SocketO_ShowEndPoint->Publish(bullet.end);
}

bool PlayerShooter::DealDamage(const Bullet& bullet, ShotHit& hit, float skillScale) {
    if (!bullet.hit) return false;
    SceneObject* target = bullet.hit.object();
    // The push comes before the tag is looked up, so a loose object without a known tag still
    // moves.
    if (auto body = target->getAbove<Body>()) body->push(bullet.aim * force, bullet.hit.point);
    // With damage 50, moreDamage 10 and a skill scale of 1.5 this gives 60, then 90; a slot factor
    // of 2 would make it 180. Fractions are cut off at each step. A skill scale of 0 means no
    // skill and must not wipe out the damage.
    hit.dam = moreDamage + int(damage);
    if (skillScale != 0) hit.dam = int(skillScale * float(hit.dam));

    auto zone = std::ranges::find_if(zones, [&](const Zone& zone) { return target->tag() == zone.tag; });
    if (zone == std::end(zones)) return false;
    // Can be true only for projectiles, because a cast ray that may deal damage never has hitWall
    // set.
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
    // Stored before Remaining() is asked, so that listeners get a figure taken after the change.
    thermal_.fromWeapon = thermalTime;
    SocketO_UpdateThermal->Publish(thermal_.Remaining());
}

// Weapon 12 looks for the trigger "IsFire12". If the animator lacks it, the hash becomes 0 and
// FireAnimation does nothing; a null weapon keeps the previous trigger.
void PlayerShooter::OnWeaponChanged(const Ref<WeaponData>& weapon) {
    if (!weapon) return;
    const int trigger = idOf("IsFire" + std::to_string(weapon->WeaponId));
    isFireHash_ = myAnimator && myAnimator->has(trigger) ? trigger : 0;
}

void PlayerShooter::FireAnimation() {
    // A nonzero hash means OnWeaponChanged found an animator, which is why the pointer is not
    // tested again here.
    if (isFireHash_ != 0 && myAnimator->state().part > 1) myAnimator->setTrigger(isFireHash_);
}

void PlayerShooter::OnAim(bool on) {
    aimClick = on;
    if (on) RotateTowards(nullptr);
}

// Both directions restart breathTime, not just the step into aiming.
void PlayerShooter::ToggleAim(bool on) {
    control = on ? aimControl : normalControl;
    breathTime = 0;
}

// Sets the head straight and does not read its argument, so OnAim can pass null.
void PlayerShooter::RotateTowards(Ref<SceneObject>) {
    if (HeadTransform) HeadTransform->setLocalRotation(NoRotation);
}

// Counts every mode other than PVE as online; TakeHit relies on this to threaten bots in PVE only.
bool PlayerShooter::CheckPLAYEROnline() const { return !player().IsPVEMode(); }

}
