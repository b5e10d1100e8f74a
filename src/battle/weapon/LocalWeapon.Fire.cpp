/*
 * Turns a held trigger into timed shots. Fire starts SetFire, which takes CR_running and repeats
 * FireShot while further shots are already due. FireShot spends rounds, either as rays through the
 * PlayerShooter or as grenades on a simulated path, then plays the clip and waits. The due time in
 * nextShot_ outlives each SetFire, so a burst keeps its rate across frames.
 */
#include "battle/weapon/LocalWeapon.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/PlayerShooter.h"
#include "battle/weapon/Grenade.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Ammunition.h"
#include "config/model/Weapons.h"
#include "engine/input/Axes.h"
#include "engine/math/Chance.h"
#include "engine/math/RandomPoint.h"
#include "engine/scene/World.h"
#include "engine/view/ParticleSystem.h"
#include "framework/pool/ObjectPool.h"
#include "framework/util/Extensions.h"

namespace game {

// ---- the trigger

bool LocalWeapon::ConditionFire() {
    // The lock outranks every source of fire, so while it is on, letting go of a source counts as
    // a full release and plays the end sound.
    if (lockFire) return false;
    return tutorialFire || autoFire || fireAssist || axes().isHeld("Fire") || axes().isHeld("fireAndMove");
}

void LocalWeapon::OnTutorialFire(bool isFire) {
    tutorialFire = isFire;
    // The end sound waits until no other source holds the trigger.
    if (!isFire && !ConditionFire()) PlayEndFireAudio();
}

void LocalWeapon::OnAutoFire(bool isFire) {
    autoFire = isFire;
    if (!isFire && !ConditionFire()) PlayEndFireAudio();
}

void LocalWeapon::OnFireAssist(bool isFire) {
    fireAssist = isFire;
    if (!isFire && !ConditionFire()) PlayEndFireAudio();
}

// ---- a shot

void LocalWeapon::Fire() {
    if (!CR_running && currentAmmo > 0) startRoutine(SetFire());
    // Reload refuses while CR_running is set, so an empty magazine has to wait until the shot's
    // routine has ended.
    if (currentAmmo < 1) Reload();
}

Routine LocalWeapon::SetFire() {
    CR_running = true;
    // A gun may be faster than the frames: then several shots are due in one.
    do co_await FireShot();
    while (nextShot_ <= world().exactTime() && currentAmmo > 0 && !isReloading && ConditionFire());

    if (ConditionPlayReady(false) && ConditionPlayAnim()) PlayClip(readyAnim);
    // Goes back to the sight if the player still asks for it and rounds are left.
    AnimationFireEvent(true);
    CR_running = false;
}

Routine LocalWeapon::FireShot() {
    float period = 1 / (firingRate * inventory->GetFiringRate());
    // Decided before any round is spent, since both ways of firing lower currentAmmo. With 3
    // projectiles a shot, 3 rounds or fewer make it the last.
    bool isLast = currentAmmo <= projectileCount;
    if (weaponFirer) {
        weaponFirer->currentmuzzle = muzzle;
        if (!isLast) weaponFirer->FireEvent();
    }
    if (DropsBullets())
        co_await FireAsync();
    else
        FireRays(isLast);
    if (isLast) {
        PlayEndFireAudio();
    } else {
        ExtendFire();
        PlayFireAudio();
    }
    Fired->Publish();
    if (cameraController) cameraController->DoRecoil(recoil);
    ReportAmmo();

    // At 20 shots a second the period is 0.05; with a minimum of 0.1 the clip gets 0.1 seconds,
    // while the next shot is still due after 0.05.
    timeFiringRateAnim_ = std::max(period, maxTimeFiringRate);
    co_await PlayFireClip();
    // The cap matters at a rate of 0, where the period is infinite and the wait would not end.
    ScheduleNextShot(std::min(period, LongestShot));
    // It waits until the frame before the one in which the next shot is due.
    while (world().exactTime() + world().frameTime() < nextShot_) co_await nextFrame();
}

// Within a burst it counts from when this shot was due, not from the frame that brought it: a gun fires at
// its own rate whatever the frame rate.
void LocalWeapon::ScheduleNextShot(float period) {
    double now = world().exactTime();
    // With frames of 0.016 and a period of 0.1, a shot due at 5.00 and scheduled from at 5.01 puts
    // the next at 5.10. After a pause until 9.00 the gap exceeds 0.032, so it becomes 9.10.
    bool isInBurst = now - nextShot_ <= 2 * world().frameTime();
    nextShot_ = (isInBurst ? nextShot_ : now) + period;
}

// The last shot takes all that is left.
void LocalWeapon::FireRays(bool isLast) {
    if (!weaponFirer) return;
    // With 8 projectiles a shot and 5 rounds left, 5 is passed on and the magazine drops to 0. An
    // ordinary shot passes 0.
    weaponFirer->Fire(inaccuracy, weapon, silence, isLast ? currentAmmo : 0);
    currentAmmo = isLast ? 0 : currentAmmo - projectileCount;
}

Ref<MotionClip> LocalWeapon::GetAnimFire(bool isZoom) {
    return isZoom && aimFireAnim ? aimFireAnim : fireAnim;
}

// At the eye, the shooter of a falling bullet watches its flight for as long as he holds the trigger.
Routine LocalWeapon::PlayFireClip() {
    if ((!aimClick && !fireAnim) || !ConditionPlayAnim()) co_return;
    tempAnimationClip_ = GetAnimFire(aimClick);
    PlayClip(tempAnimationClip_, timeFiringRateAnim_);
    if (!aimClick || !DropsBullets()) co_return;
    // FireShot is held up here as well, so CR_running stays set and a held trigger gives a single
    // shot.
    co_await until([this] { return !ConditionFire(); });
    if (tempAnimationClip_ && myAnimation)
        ContinuePlay(myAnimation, tempAnimationClip_->name(), timeFiringRateAnim_);
}

void LocalWeapon::PlayFireAudio() { PlayShot(silence ? fireSilenceSound : fireSound); }

void LocalWeapon::KickBack() {
    // MoveToPose draws the weapon back to its pose over the next frames.
    object()->setLocalPosition(object()->localPosition() + Forward * lookRandom().range(-0.05f, -0.01f));
}

Ref<SceneObject> LocalWeapon::TakeFromPool(const Ref<SceneObject>& prefab, Vec3 at, Quat rotation) {
    auto pool = ObjectPool::Instance();
    // The result is null without a pool, without a prefab or when the pool yields nothing, so
    // callers must check it.
    auto taken = pool && prefab ? pool->PopFromPool(prefab) : nullptr;
    if (taken) {
        taken->setPosition(at);
        taken->setRotation(rotation);
    }
    return taken;
}

void LocalWeapon::ShowMuzzleFlash() {
    if (!muzzle) return;
    if (auto flash = TakeFromPool(MuzzleFlashPrefab, muzzle->position(), muzzle->rotation()))
        if (auto particles = flash->get<ParticleSystem>()) particles->play();
}

// ---- bullets that fall

Routine LocalWeapon::FireAsync() {
    if (projectileCount == 1) {
        HandleProjectile();
        co_return;
    }
    // The count is fixed at the start: 3 projectiles with 2 rounds left launch 2.
    for (int left = std::min(projectileCount, currentAmmo); left > 0; --left) {
        HandleProjectile();
        co_await seconds(projectileDelay);
    }
}

void LocalWeapon::HandleProjectile() {
    --currentAmmo;
    Ref<SceneObject> bullet;
    if (isOfflineMode || projectileName == "Ammos/FP/Sniper")
        bullet = TakeFromPool(projectile, projectilePos->position(), projectilePos->rotation());
    Launch(bullet);
}

void LocalWeapon::Launch(const Ref<SceneObject>& flying) {
    if (!flying) CR_running = false;
    auto grenade = flying ? flying->get<Grenade>() : nullptr;
    if (!grenade) return;
    // The grenade gets all its data before ThrowGrenade activates it and sends it off.
    grenade->SetShooter(true, 0);
    grenade->SetWeapon(weapon);
    grenade->explosionScale = 1;
    grenade->SetData(ammoAttribute, nullptr);
    grenade->damage = damage;
    grenade->isSilence = silence;
    ThrowGrenade(grenade);
}

int LocalWeapon::SimulateThrow(float heading, float elevation, bool piercesWalls) {
    auto& thrown = *ammoAttribute;
    // Ranges of 200 and 100 at a velocity of 100 give 3 seconds of simulated flight. MaxVelocity
    // must not be 0.
    float duration = (weapon->GunAttribute->Range + thrown.Range) / thrown.MaxVelocity;
    return GrenadePath::Calculate(projectilePos->position(), heading, elevation, thrown.MaxVelocity,
                                  {thrown.Gravity, duration, thrown.Bounciness}, _grenadePath, piercesWalls,
                                  thrown.Step);
}

void LocalWeapon::ThrowGrenade(const Ref<Grenade>& grenade) {
    Vec3 view = mainCamera->object()->forward();
    // A MaxThrowAngle of 0 means a limit of 90. A view at 40 degrees with an offset of 10 throws
    // at 50 then, but at 45 under a limit of 45.
    float highest = ammoAttribute->MaxThrowAngle != 0 ? ammoAttribute->MaxThrowAngle : 90;
    float elevation = std::min(Util::Elevation(view) + ammoAttribute->ThrowAngleOffset, highest);
    Vec3 direction = euler(Vec3(randomInDisc() * inaccuracy, 0)) * view;
    SimulateThrow(Util::HorizontalAngle(direction), elevation, weapon->PiercingWallPower > 0);
    grenade->Activate(0);
    // The launch velocity is derived from the simulated points, so the step here must be the one
    // SimulateThrow used.
    grenade->Fly(_grenadePath[0], GrenadePath::LaunchVelocity(_grenadePath, ammoAttribute->Step),
                 ammoAttribute->Gravity, nullptr);
}

}
