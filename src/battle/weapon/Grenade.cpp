/*
 * Flies a projectile frame by frame and ends it in a blast or a bullet report. The setters give it
 * shooter, weapon and ammunition, Activate starts the fuse, and each kind of flight resets its
 * state in Launch. From then on onFrame burns the fuse and steps either a ballistic arc or a
 * missile that may steer. A contact doesn't explode at once: EndFlight puts TimeActiveOutside on
 * the fuse, and a later frame that finds it spent calls Explode. The order of the setters counts,
 * as SetData reads the weapon's range and Activate copies the Timer that SetData may have changed.
 */
#include "battle/weapon/Grenade.h"
#include "battle/effects/PooledObjects.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerShooter.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/PlayerManager.h"
#include "battle/weapon/explosionForce.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/Skills.h"
#include "config/model/Weapons.h"
#include "engine/Log.h"
#include "engine/math/Chance.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(Grenade);

namespace {

Ref<PlayerShooter> Shooter() {
    return PlayerManager::_localPlayer ? PlayerManager::_localPlayer->PlayerShooter : nullptr;
}

// The id that the shooter fills in is dropped, as callers need only the yes or no. Without a local
// player the answer is no.
bool CheckPickup(const physics::Hit& hit) {
    int pickupUserId = 0;
    auto shooter = Shooter();
    return shooter && shooter->CheckPickup(pickupUserId, hit);
}

Ref<SceneObject> Pop(const Ref<SceneObject>& prefab) {
    auto pool = ObjectPool::Instance();
    return pool && prefab ? pool->PopFromPool(prefab) : nullptr;
}

float AngleTo(const SceneObject& from, const SceneObject& target) {
    return angleBetween(from.forward(), target.position() - from.position());
}

}

// ---- before the launch

void Grenade::SetShooter(bool isPlayer, int id) {
    shooterIsPlayer = isPlayer;
    shooterID = id;
    if (auto bots = BotManager::Instance(); bots && isPlayer) effectType = bots->GetCurrentEffectType();
}

void Grenade::SetWeapon(Ref<Weapon> firedBy) {
    weapon = std::move(firedBy);
    // Whatever has an Explosion never pierces, however strong its weapon is.
    isWallPiercing = weapon && !Explosion && weapon->PiercingWallPower > 0;
}

void Grenade::SetData(Ref<AmmoAttribute> data, Ref<SkillPoison> burn) {
    flame = std::move(burn);
    ammoAttribute = data;
    if (!data) return;
    float reach = (weapon && weapon->GunAttribute ? weapon->GunAttribute->Range : 0) + data->Range;
    // The fuse lasts as long as the full range takes at top speed. A gun's 100 and the
    // ammunition's 50 at a MaxVelocity of 50 give 3 seconds, and the marker then waits for 1.5.
    if (reach != 0 && data->MaxVelocity != 0) {
        Timer = reach / data->MaxVelocity;
        PreviewTime = Timer * 0.5f;
    }
    // Zero means that the ammunition sets nothing, so the earlier value stays. This comes after
    // the derived times so that an explicit PreviewTime replaces the half.
    if (data->Bounciness != 0) Bounciness = data->Bounciness;
    if (data->PreviewTime != 0) PreviewTime = data->PreviewTime;
    // The marker takes its size from the last ring, so the list must end with the widest one for
    // the marker to cover them all.
    if (auto& rings = data->RadiusDamageAreas; rings && !rings.isEmpty())
        ExplosionRadius = rings.last()->Radius;
}

// With a delay the fuse waits for onFrame to count it down; without one it starts here.
void Grenade::Activate(float delay) {
    isActivating_ = delay > 0;
    isActivated_ = !isActivating_;
    activateTimer_ = delay;
    if (isActivating_) return;
    timer_ = Timer;
    timerIgnoreRaycast_ = TimerIgnoreRaycast;
}

// ---- the launch

void Grenade::Launch(Vec3 origin, Vec3 velocity, float gravity, Action<void()> callback, bool isMissile) {
    constexpr float LongestOffset = 0.5f;
    isFlying_ = true;
    // An object taken from the pool again still has the state of its last flight. A leftover
    // isDead_ would make onFrame return at once, and a leftover hasExploded_ would block Explode.
    isDead_ = hasExploded_ = isHit_ = checkTarget_ = moveToTarget_ = false;
    isMissile_ = isMissile;
    callback_ = std::move(callback);
    // The flag becomes a count here, so a piercing bullet gets through one wall at most.
    wallPiercingAmount_ = isWallPiercing;
    // How far the object stands from the line of flight's origin, cut to half a metre. Two metres
    // away gives 0.5, while 0.3 stays 0.3. StepMissile eases it out.
    offset_ = moveToward(Vec3(0), object()->position() - origin, LongestOffset);
    velocity_ = velocity;
    gravity_ = gravity;
    timeToForward_ = world().time();
    raycastHit_ = {};
    if (missle) missle->setActive(true);
}

void Grenade::Fly(Vec3 origin, Vec3 velocity, float gravity, Action<void()> callback) {
    Launch(origin, velocity, gravity, std::move(callback), false);
}

void Grenade::MissleFly(Vec3 origin, Vec3 velocity, float gravity, Action<void()> callback) {
    Launch(origin, velocity, gravity, std::move(callback), true);
    LockOn();
}

// The given target is taken at any angle and without word to it, whereas LockOn accepts only what
// lies within TargetAngle.
void Grenade::BotMissleFly(Vec3 origin, Vec3 velocity, float gravity, Action<void()> callback,
                           Ref<SceneObject> target) {
    Launch(origin, velocity, gravity, std::move(callback), true);
    firstTarget = target ? target : PlayerManager::myPlayer;
}

// A missing or zero MaxVelocity gives 50, so a missile always has a speed to move at.
float Grenade::SpeedOf(const Ref<AmmoAttribute>& ammunition) {
    return ammunition && ammunition->MaxVelocity > 0 ? ammunition->MaxVelocity : 50;
}

// ---- the target of a missile

Ref<SceneObject> Grenade::FindLegalList(const List<Ref<SceneObject>>& tars, const SceneObject& from,
                                        float maxAngle) {
    // The smallest angle within the limit wins, and of equal ones the first. With a limit of 20,
    // angles of 12, 5 and 30 give the second point. Empty entries and the seeker itself are passed
    // over, and no match gives null.
    Ref<SceneObject> best;
    float smallest = INFINITY;
    for (int i = 0; tars && i < tars.size(); ++i) {
        if (!tars[i] || tars[i].get() == &from) continue;
        if (float angle = AngleTo(from, *tars[i]); angle <= maxAngle && angle < smallest) {
            smallest = angle;
            best = tars[i];
        }
    }
    return best;
}

void Grenade::LockOn() {
    auto bots = BotManager::Instance();
    // Cleared first, so a target from an earlier flight can't survive a search that finds nothing.
    firstTarget = nullptr;
    if (bots && ammoAttribute)
        firstTarget =
            FindLegalList(bots->GetBotLockTarget(Ref(object())), *object(), ammoAttribute->TargetAngle);
    // Only a missile of the player's tells its target that it is being chased.
    if (!firstTarget || !shooterIsPlayer) return;
    targetBotNet = firstTarget->getAbove<BotNetwork>();
    if (targetBotNet) targetBotNet->SocketO_OnIsTargetOfRocket->Publish(Ref(object()));
}

// Without ammunition the allowed angle is 0, so only a target dead ahead passes.
bool Grenade::PassLockTarget() const {
    return firstTarget &&
           AngleTo(*object(), *firstTarget) <= (ammoAttribute ? ammoAttribute->TargetAngle : 0);
}

// With a target it steers at once, and from then on while that is in sight. Without one it flies straight for
// a while and then looks for one, once.
void Grenade::Seek() {
    if (world().time() - timeToForward_ > (ammoAttribute ? ammoAttribute->Timer : 0)) {
        moveToTarget_ = PassLockTarget();
        // The exchange lets the search through a single time. moveToTarget_ was decided just
        // before it, so a target found here is steered to from the next frame on.
        if (!std::exchange(checkTarget_, true) && !firstTarget) LockOn();
    } else {
        checkTarget_ = moveToTarget_ = bool(firstTarget);
        // Moving the start 10 seconds back sends the next frame into the branch above, where the
        // angle is checked each time. This relies on a Timer of no more than 10; a much longer one
        // would keep it here, steering without that check.
        if (firstTarget) timeToForward_ = world().time() - 10;
    }
}

// ---- a frame

void Grenade::onFrame() {
    if (isDead_) return;
    if (isActivating_ && (activateTimer_ -= world().frameTime()) <= 0) {
        isActivating_ = false;
        isActivated_ = true;
        timer_ = Timer;
    }
    if (isActivated_) {
        // The fuse is checked before the flight is stepped. A contact with no TimeActiveOutside
        // therefore goes off in the next frame, with the object already at the point of contact.
        if (timer_ <= 0) return Explode();
        BurnFuse();
    }
    if (isFlying_) StepFlight();
    // A copy that is only shown also feels one metre ahead and shortens its fuse, but flies on
    // meanwhile. isHit_ keeps the fuse from being set anew each frame, here and in StepFlight.
    if (_isRemote && !isHit_ && physics::ray({object()->position(), object()->forward()}, 1)) {
        isHit_ = true;
        timer_ = ammoAttribute ? ammoAttribute->TimeActiveOutside : 0;
    }
    if (isResizeWithFOV) object()->setLocalScale(Vec3(0.5f));
}

// The marker warns of what lies on the ground; nothing in flight has one.
void Grenade::BurnFuse() {
    timer_ -= world().frameTime();
    timerIgnoreRaycast_ -= world().frameTime();
    // With a Timer of 3 and a PreviewTime of 1, the marker shows once less than 2 seconds are
    // left.
    if (!isFlying_ && timer_ < Timer - PreviewTime)
        ShowPreview();
    else
        HidePreview();
}

void Grenade::StepFlight() {
    Vec3 position = object()->position();
    bool hit = isMissile_ ? StepMissile(position) : StepBallistic(position);
    if (hit && !isHit_) EndFlight();
    // A position that is not finite is dropped, and the object stays where it last was.
    if (!isFinite(position)) return;
    // The visible part is turned before the object moves, so it looks from the old place to the
    // new one. Equal points would give no direction.
    if (missleLookAtTarget && missle && !same(position, missle->position())) missle->lookAt(position);
    object()->setPosition(position);
}

void Grenade::EndFlight() {
    isHit_ = true;
    isFlying_ = false;
    timer_ = ammoAttribute ? ammoAttribute->TimeActiveOutside : 0;
    if (missle) missle->setActive(false);
}

bool Grenade::StepMissile(Vec3& position) {
    constexpr float Feeler = 3, NearEnough = 2;  // metres
    // Only this frame's change of the offset is added to the position, so the missile slides onto
    // its line without a jump. In a frame of 0.05 seconds about 18 percent of the rest goes.
    Vec3 eased = Util::Lerp(offset_, Vec3(0), 2), shift = eased - offset_;
    offset_ = eased;
    Seek();

    // In a slow frame it goes further than its feeler reaches, and must not pass through anything even then.
    Vec3 from = position, forward = object()->forward();
    float way = SpeedOf(ammoAttribute) * world().frameTime();
    // At 50 metres a second a frame of 0.1 seconds makes 5 metres, so the ray is 5 long. In a
    // frame of 0.02 it flies 1 metre but feels 3, so a wall 2.5 ahead already counts as hit.
    raycastHit_ = physics::ray({from, forward}, std::max(Feeler, way), layerMask, physics::Triggers::Pass);
    if (raycastHit_) way = std::min(way, raycastHit_.distance);
    if (raycastHit_ && shooterIsPlayer) CheckPickup(raycastHit_);
    position += shift + forward * way;
    if (!firstTarget) return bool(raycastHit_);

    Vec3 target = firstTarget->position();
    // Only the rotation changes here. The forward direction for this frame was read earlier, so
    // the turn shows in the path from the next frame on.
    if (moveToTarget_ && isFollowRocket) {
        float turn = ammoAttribute && ammoAttribute->Speed > 0 ? ammoAttribute->Speed : 1;
        object()->setRotation(
            slerp(object()->rotation(), lookRotation(target - position), turn * world().frameTime()));
    }
    // The point of this frame's path that is nearest to the target, so a fast missile can't jump
    // over it. With 5 metres to go and a target 3 ahead and 1 to the side, it is the point 3
    // ahead; at 1 metre from the target that counts as a hit.
    Vec3 nearest = from + forward * std::clamp(dot(target - from, forward), 0.f, way);
    if (distance(nearest, target) >= NearEnough) return bool(raycastHit_);
    position = nearest;
    return true;
}

bool Grenade::StepBallistic(Vec3& position) {
    constexpr float Dull = 0.0475f;  // the bounciness of all but bullets
    bool hit = false;
    float step = world().frameTime();
    // Whatever is not a bullet passes through everything until timerIgnoreRaycast_ has run out; a
    // bullet's ray is cast in every step.
    if (!isResizeWithFOV) {
        raycastHit_ = GrenadePath::Step(position, velocity_, step, gravity_, Dull, hit, isWallPiercing,
                                        wallPiercingAmount_, timerIgnoreRaycast_ <= 0);
        return hit;
    }
    bool couldPierce = wallPiercingAmount_ != 0;
    raycastHit_ = GrenadePath::Step(position, velocity_, step, gravity_, Bounciness, hit, isWallPiercing,
                                    wallPiercingAmount_, hitWall_);
    // A count that falls to 0 within this step means that a wall was just pierced, and hitWall_
    // then holds it.
    if (couldPierce && wallPiercingAmount_ == 0 && shooterIsPlayer)
        guarded("a bullet through a wall", [this] { ReportWall(); });
    return hit;
}

// ---- marks

void Grenade::ReportWall() {
    // A wall hit that the shooter takes as a pickup gets no mark.
    if (!CheckPickup(hitWall_)) DrawDecal(hitWall_, hitWall_.point);
}

void Grenade::DrawDecal(const physics::Hit& hit, Vec3 bulletEnd) {
    auto decal = Pop(impactnormal);
    if (!decal) return;
    decal->setPosition(bulletEnd);
    // The last factor turns the mark by up to 90 degrees either way, so that marks of one kind
    // don't all look alike.
    decal->setRotation(lookRotation(hit.normal) * euler(90, 0, 0) *
                       euler(0, float(lookRandom().range(-90, 90)), 0));
}

void Grenade::ShowPreview() {
    if (!preview_) preview_ = Pop(ExplosionPreview);
    if (!preview_) return;
    // The scale is a diameter: a radius of 4.5 gives 9, which suits a marker one unit wide.
    preview_->setLocalScale(Vec3(ExplosionRadius * 2));
    preview_->setPosition(object()->position());
}

void Grenade::HidePreview() {
    if (!preview_) return;
    if (auto pool = ObjectPool::Instance()) pool->PushToPool(preview_);
}

// The marker is an object of its own, so it would stay behind if the grenade were hidden before it
// explodes.
void Grenade::onDeactivated() { HidePreview(); }

// ---- the end

void Grenade::Explode() {
    // Only the first call gets through; isDead_ then makes onFrame return early until the next
    // Launch.
    if (std::exchange(hasExploded_, true)) return;
    isDead_ = true;
    isFlying_ = false;
    HidePreview();
    if (missle) missle->setActive(false);
    if (auto pooled = object()->get<ObjectPool_Effect>()) pooled->AutoPushToPool(DeadTime);
    // The launcher hears of the end before the blast is made or the bullet reported.
    callback_();
    if (Explosion)
        Blast();
    else if (shooterIsPlayer)
        guarded("a bullet's hit", [this] { ReportBullet(); });
}

void Grenade::Blast() {
    auto explosion = Pop(Explosion);
    if (!explosion) return;
    explosion->setPosition(object()->position());
    explosion->setRotation(NoRotation);
    auto blast = explosion->get<explosionForce>();
    if (!blast) return;
    // A copy that is only shown gives the sound, the shake and the shooter, then leaves before
    // damage is set or Init is called.
    if (_isRemote) {
        if (weapon) blast->RemotePlaySound(weapon->Id);
        blast->TryShake(ammoAttribute);
        blast->SetShooter(true, shooterID, 0, effectType);
        return;
    }
    if (weapon) blast->SetWeapon(weapon);
    blast->SetData(ammoAttribute, explosionScale, raycastHit_.collider, flame);
    blast->SetShooter(shooterIsPlayer, shooterID, 0, effectType);
    blast->SetWeaponDamage(damage);
    // Called once the ammunition, shooter and damage are in place.
    blast->Init();
    if (!shooterIsPlayer && weapon) blast->RemotePlaySound(weapon->Id);
}

void Grenade::ReportBullet() {
    // A bullet that ran out of time without a hit counts as one on the Default layer, so it is
    // reported as a wall hit at its own position.
    int layer = raycastHit_ ? raycastHit_.object()->layer() : Layers::Default;
    bool isBody = layer == Layers::RemotePlayer || layer == Layers::LocalPlayer;
    // A bullet that pierced a wall and then met a body sets both flags.
    bool isHitWall = !isBody || (isWallPiercing && wallPiercingAmount_ == 0);
    if (auto shooter = Shooter())
        shooter->FireBullet(0, weapon, isSilence, raycastHit_, isHitWall, isBody,
                            isBody ? raycastHit_.point : object()->position());
}

}
