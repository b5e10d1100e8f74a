/*
 * Holds the weapon, aims it and drives it frame by frame. Activation finds its partners and hands
 * its values to the PlayerShooter; the first frame fixes the magazine size and resets view and
 * sounds. After that onFrame eases the cameras, moves the weapon to its pose, sees to empty
 * magazines and fires last, so a shot uses that frame's spread and recoil. The flags aimClick,
 * canAim and isReloading decide between hip and eye.
 */
#include "battle/weapon/LocalWeapon.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/PlayerController.h"
#include "battle/player/PlayerShooter.h"
#include "battle/session/CameraManager.h"
#include "battle/weapon/PlayerInventory.h"
#include "battle/weapon/WeaponParts.h"
#include "config/model/Weapons.h"
#include "engine/math/Chance.h"
#include "engine/scene/World.h"
#include "framework/util/Extensions.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(LocalScope);
REGISTER_COMPONENT(LocalWeapon, OPERATION(AnimationFireEvent), OPERATION(AnimationPauseFireEvent));

// Exactly one of the two is shown, as far as both are set.
void LocalScope::AimClick(bool isAim) {
    if (NotZoom) NotZoom->setActive(!isAim);
    if (Zoom) Zoom->setActive(isAim);
}

void LocalWeapon::SetCompoment(Ref<PlayerShooter> shooter, Ref<PlayerInventory> owner,
                               Ref<CameraRotate> view) {
    // Partners set before activation are kept, since Prepare searches only for those that are
    // null.
    weaponFirer = std::move(shooter);
    inventory = std::move(owner);
    cameraController = std::move(view);
}

bool LocalWeapon::IsRankMode() { return player().IsDunecrestRankMode(); }
bool LocalWeapon::IsTutorialMode() { return player().IsTutorialMode(); }
bool LocalWeapon::IsDunecrestPrimaryWeapon() const {
    return weapon && ConfigDataHelper::IsDunecrestPrimaryWeapon(weapon->Id);
}

// ---- taking it up and putting it away

void LocalWeapon::Prepare() {
    if (!weaponFirer) weaponFirer = object()->getAbove<PlayerShooter>();
    if (!inventory) inventory = object()->getAbove<PlayerInventory>();
    if (!cameraController) cameraController = object()->getAbove<CameraRotate>();
    if (!localScope_) localScope_ = object()->getBelow<LocalScope>();
    myAnimation = object()->get<ClipPlayer>();
    currentAmmo = std::max(currentAmmo, 0);
    // If a shot or reload was cut off while the weapon was away, a flag left set would block both
    // Fire and Reload.
    CR_running = false;
}

void LocalWeapon::onActivated() {
    Prepare();
    if (weaponFirer) {
        // A damage of 50 at a scale of 1.25 is 62.5 and is dealt as 62.
        float dealt = dunecrestWeapon ? std::trunc(damage * player().GetMachineGunDamageScale()) : damage;
        weaponFirer->UpdateData(dealt, range, force, projectileCount, thermalTime, projectileDelay,
                                PiercingArmorPower);
    }
    playerController_ = object()->getAbove<PlayerController>();
    // Both listeners added here are removed in onDeactivated; the pairs must match, or repeated
    // activation would add them again.
    if (playerController_)
        playerController_->SocketO_StopMoving->AddListener({this, &LocalWeapon::OnStopMoving});
    if (auto cameras = CameraManager::Instance())
        cameras->SocketO_EnableBothCam->AddListener({this, &LocalWeapon::OnActionCameraEnable});
    // Forced, so it goes ahead even while a clip is playing.
    if (ConditionPlayReady(true)) ShowLastFrame(fireAnim);
}

void LocalWeapon::onFirstFrame() {
    // The rounds present now become the full magazine, so Init has to run earlier. Rounds added
    // before this frame would enlarge clipSize for good.
    clipSize = currentAmmo;
    nextField = normalFOV;
    weaponnextfield = weaponNormalFOV;
    OnStart();
    // The condition also makes sure that readyAnim exists before its length is read.
    if (ConditionPlayReady(false)) PlayClip(readyAnim, readyAnim->length());
}

void LocalWeapon::OnStart() {
    isOfflineMode = true;
    if (myAudioSource) myAudioSource->stop();
    if (fireAudioSource) fireAudioSource->stop();
    SetLens(false);
    if (myAnimation) myAnimation->stop();
    // A reload that is already running keeps its own sound and its hold on canAim.
    if (!isReloading) {
        PlayHandling(readySound);
        canFire = canAim = true;
    }
    // A sight fitted below the weapon replaces the poses and the weapon camera's fields of view.
    if (auto scope = object()->getBelow<WeaponScope>()) {
        weaponAimFOV = scope->AimFOV;
        aimPosition = scope->AimPosition;
        aimRotation = scope->AimRotation;
        weaponNormalFOV = scope->NormalFOV;
        normalPosition = scope->NormalPosition;
        normalRotation = scope->NormalRotation;
    }
    localScope_ = object()->getBelow<LocalScope>();
    // Called directly, because SetLens may have run before this scope was found and does nothing
    // during a reload.
    if (localScope_) localScope_->AimClick(false);
}

void LocalWeapon::onDeactivated() {
    if (isReloading) ShowLastFrame(reloadAnim);  // its player would go on with an open gun when it is back
    canAim = true;
    // Cleared before SetLens, which would otherwise return early and leave the aiming lens on.
    isReloading = false;
    if (weaponFirer) weaponFirer->UpdateData(thermalTime);
    SetLens(false);
    if (playerController_)
        playerController_->SocketO_StopMoving->RemoveListener({this, &LocalWeapon::OnStopMoving});
    if (auto cameras = CameraManager::Instance())
        cameras->SocketO_EnableBothCam->RemoveListener({this, &LocalWeapon::OnActionCameraEnable});
}

// ---- a frame

void LocalWeapon::onFrame() {
    if (!mainCamera) mainCamera = Camera::main();
    if (updateTransform) EaseFieldsOfView();
    canFire = CanFire();
    MoveToPose();
    // With a clipSize of 30 an empty reserve becomes 300. This comes before the checks below, so
    // they already see the new reserve.
    if (autoReloading && ammo < 1) ammo = 10 * clipSize;
    if (ammo > 0) canReload = true;
    // Reload is tried every frame while the magazine is empty; its own guards turn it down when a
    // reload or a shot is under way. Without a reserve, firing is barred as well.
    if (currentAmmo < 1) {
        if (ammo < 1)
            canFire = canReload = false;
        else
            Reload();
    }
    if (!isReloading && canFire && ConditionFire()) Fire();
}

void LocalWeapon::EaseFieldsOfView() {
    // At 60 frames a second and a fovSpeed of 5 the step is about 0.083, so each frame closes a
    // twelfth of the remaining gap.
    float step = world().frameTime() * fovSpeed;
    if (mainCamera) {
        // The zoom slider reaches further than a strong scope has degrees left.
        float wanted = aimClick ? std::max(nextField - aimFovSetting, maxField) : nextField;
        // newField is shared by all weapons, so it holds whatever the last one to run this has
        // set.
        mainCamera->fieldOfView = newField = lerp(mainCamera->fieldOfView, wanted, step);
    }
    if (weaponcamera) weaponcamera->fieldOfView = lerp(weaponcamera->fieldOfView, weaponnextfield, step);
}

void LocalWeapon::MoveToPose() {
    // A reload clears canAim but not aimClick, so the weapon drops to the hip and rises again by
    // itself afterwards.
    bool aiming = aimClick && canAim;
    inaccuracy = aiming ? spreadAim : spreadNormal;
    recoil = aiming ? recoilAim : recoilNormal;
    weaponnextfield = aiming ? weaponAimFOV : weaponNormalFOV;
    AimAt(aiming ? aimFOV + bonusFOV : normalFOV);
    Vec3 pose = aiming ? aimPosition : normalPosition;
    // The pace is constant: at a speed of 2 and a frame of 0.02 seconds it moves at most 0.04
    // towards the pose.
    if (object()->localPosition() != pose)
        object()->setLocalPosition(moveToward(object()->localPosition(), pose, speed * world().frameTime()));
}

// ---- aiming

void LocalWeapon::UIAimClick(bool on) {
    // The player's own wish is kept apart from aimClick, so that a shot or a reload can leave the
    // sight and later return to it.
    uiAimClick = on;
    AimClick(on);
}

void LocalWeapon::AimClick(bool on) {
    aimClick = on;
    // The lens appears at once but goes only after the short wait in DelayAim.
    if (on) SetLens(true);
    if (!isRunning()) return;
    if (!on) startRoutine(DelayAim());
    if (auto& sound = on ? openAim : closeAim; sound && myAudioSource) myAudioSource->playOnce(sound);
    // A clip that is already playing, such as that of a shot, is not cut short.
    if (!on && !IsClipPlaying()) PlayClip(notAimAnim);
}

Routine LocalWeapon::DelayAim() {
    co_await seconds(0.05f);
    if (!aimClick) SetLens(false);  // unless the player is back at the sight by now
}

void LocalWeapon::SetLens(bool on) {
    // The lens stays as it is during a reload. Callers that change both must therefore switch the
    // lens before setting isReloading, or after clearing it.
    if (isReloading) return;
    auto show = [](const List<Ref<SceneObject>>& lenses, bool shown) {
        for (int i = 0; lenses && i < lenses.size(); ++i)
            if (lenses[i]) lenses[i]->setActive(shown);
    };
    show(LensClipping, on);
    show(LensReflect, !on);
    if (localScope_) localScope_->AimClick(on);
}

void LocalWeapon::HandlePickupZoomWithTime(int zoomX) {
    // A zoomX of 8 gives -6, which narrows an aimFOV of 45 to 39. MoveToPose adds it again each
    // frame, so it lasts; at the hip nothing changes yet.
    bonusFOV = -0.75f * float(zoomX);
    AimAt(aimClick && canAim ? aimFOV + bonusFOV : nextField);
}

// ---- clips and sounds

void LocalWeapon::PlayClip(const Ref<MotionClip>& clip, float time) {
    if (!clip || !myAnimation) return;
    // A template names each clip once, for the weapon; the player learns it here.
    if (!myAnimation->has(clip->name())) {
        // The player may come without a list, so one is made before the first clip is added.
        if (!myAnimation->clips) myAnimation->clips = List<Ref<MotionClip>>::empty();
        myAnimation->clips.add(clip);
    }
    Play(myAnimation, clip->name(), time);
}

void LocalWeapon::ShowLastFrame(const Ref<MotionClip>& clip) {
    if (!clip || !myAnimation) return;
    // Playing it first makes sure that the player knows the clip before it is asked for the last
    // frame.
    PlayClip(clip);
    PlayLastFrame(myAnimation, clip->name());
}

bool LocalWeapon::ConditionPlayReady(bool forcePlay) {
    // Forcing skips only the test for a playing clip; the player and the clip must exist in either
    // case.
    return myAnimation && readyAnim && (forcePlay || !myAnimation->isPlaying());
}

void LocalWeapon::OnStopMoving() { PlayClip(readyAnim); }

void LocalWeapon::OnActionCameraEnable(bool isEnable) {
    // Only weapons with falling bullets halt their clip while both cameras are on. Afterwards the
    // clip of the last shot goes on, if there has been one.
    if (!isBulletDrop || !projectile || !myAnimation) return;
    if (isEnable)
        Pause(myAnimation);
    else if (tempAnimationClip_)
        ContinuePlay(myAnimation, tempAnimationClip_->name(), timeFiringRateAnim_);
}

void LocalWeapon::AnimationFireEvent(bool enable) {
    // This calls AimClick and leaves uiAimClick alone, so a later call with true can still return
    // to the sight. An empty magazine prevents that return, but not the leaving.
    if (weapon && uiAimClick && (!enable || currentAmmo > 0)) AimClick(enable);
}

void LocalWeapon::AnimationPauseFireEvent() {
    // Holds the fire clip while the trigger is held at the eye; PlayFireClip lets it go on after
    // the release.
    if (weapon && isBulletDrop && aimClick && myAnimation && ConditionFire()) Pause(myAnimation);
}

void LocalWeapon::PlayHandling(const Ref<SoundClip>& sound) {
    if (!myAudioSource) return;
    // All handling sounds share one source, so a new one takes the place of the last. The aiming
    // sounds use playOnce and leave its clip alone.
    myAudioSource->clip = sound;
    myAudioSource->loop = false;
    myAudioSource->volume = 1;
    myAudioSource->play();
}

void LocalWeapon::PlayShot(const Ref<SoundClip>& sound) {
    if (!fireAudioSource) return;
    fireAudioSource->clip = sound;
    // The slight change of pitch keeps repeated shots from sounding identical.
    fireAudioSource->pitch = lookRandom().range(0.9f, 1.f);
    fireAudioSource->play();
}

}
