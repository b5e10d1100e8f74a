/*
 * Gives each kind of gun its own firing, reloading, sounds and moving barrels on top of what its
 * Base does. The rifle swaps a whole magazine halfway through its reload, while the shotgun moves
 * one round at a time. The machine gun holds a looping sound for the length of a burst and closes
 * it with another. The minigun eases its barrels toward a goal speed that onFrame sets, and
 * IsUpToSpeed tells from the eased speed whether it may fire.
 */
#include "battle/weapon/Guns.h"
#include "battle/effects/BulletEffects.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/PlayerShooter.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Loadout.h"
#include "engine/input/Axes.h"
#include "engine/scene/World.h"
#include "state/Config.h"

namespace game {

REGISTER_COMPONENT(LocalRifle);
REGISTER_COMPONENT(LocalShotgun);
REGISTER_COMPONENT(LocalMachine);
REGISTER_COMPONENT(LocalMachine2);
REGISTER_COMPONENT(LocalMiniGun);
REGISTER_COMPONENT(LocalMiniGun2);

// ---- rifle

void LocalRifle::Fire() {
    // A clip that is still playing holds back the next shot.
    if (IsClipPlaying()) return;
    KickBack();
    if (cameraController) cameraController->DoRecoil(recoil);
    if (weaponFirer) {
        weaponFirer->currentmuzzle = muzzle;
        weaponFirer->Fire(inaccuracy, weapon, silence, 0);
    }
    PlayShot(fireSound);
    // The clip gets the time between two shots, but no more than 0.2 seconds: a firingRate of 10
    // gives 0.1, a rate of 2 gives 0.2.
    PlayClip(GetAnimFire(aimClick), std::min(1 / firingRate, 0.2f));
    // Counted before the event and the report, so both come after the change. The last round
    // starts the reload by itself.
    --currentAmmo;
    Fired->Publish();
    ReportAmmo();
    if (currentAmmo < 1) Reload();
}

Routine LocalRifle::SetReload() {
    SetLens(false);
    BeginReload(reloadTime);
    // Read before the wait, so the swap works with the count from the start of the reload.
    int left = currentAmmo;
    co_await seconds(reloadTime / 2);
    SwapMagazine(left);
    ReportAmmo(0, true);
    co_await seconds(reloadTime / 2);
    canAim = true;
    isReloading = false;
    // aimClick is read only now, so aiming that changed during the reload is respected.
    SetLens(aimClick);
}

// ---- shotgun

Routine LocalShotgun::PlayThrough(Ref<MotionClip> clip) {
    PlayClip(clip);
    if (clip) co_await seconds(clip->length());
}

Routine LocalShotgun::SetReload() {
    isReloading = CR_running = true;
    // Read once, so a change of the inventory's factor counts from the next reload.
    float shell = reloadTime * inventory->GetReloadTime();
    co_await PlayThrough(toReloadAnim);
    while (currentAmmo < clipSize && ammo > 0) {
        PlayClip(reloadOnceAnim, shell);
        PlayHandling(reloadonceSound);
        // With 1 second a shell, the round counts after 0.4 and the next one starts 0.6 later. No
        // wait lies between the two counters, so their sum is the same at every pause.
        co_await seconds(0.4f * shell);
        --ammo;
        ++currentAmmo;
        ReportAmmo(weaponData ? weaponData->WeaponId : 0);
        co_await seconds(0.6f * shell);
    }
    PlayHandling(reloadlastSound);
    co_await PlayThrough(reloadLastAnim);
    canAim = true;
    isReloading = CR_running = false;
}

// ---- machine gun

void LocalMachine::onActivated() {
    Base::onActivated();
    // Makes the first frame with the fire stick only load the end sound. onFrame takes that clip
    // as the sign of a finished burst, so no end sound plays before a shot was fired.
    isStart_ = true;
}

// A burst ends with its own sound. The fire stick tells no release: a burst is over whenever nothing fires.
void LocalMachine::onFrame() {
    if (isReloading || currentAmmo <= 0 || !fireAudioSource) return Base::onFrame();
    if (!Config::ToggleMoveableJoystick) {
        if (axes().wentUp("Fire")) PlayEndFireAudio();
    } else if (std::exchange(isStart_, false)) {
        fireAudioSource->clip = fireEndSound;
        return;
    } else if (!ConditionFire() && fireAudioSource->clip != fireEndSound) {
        PlayEndFireAudio();
    }
    Base::onFrame();
}

void LocalMachine::PlayFireAudio() {
    // Without a loop sound each shot sounds as the Base does it.
    if (!fireLoopSound || !fireAudioSource) return Base::PlayFireAudio();
    // The end of the burst before may still be sounding; the new one must not wait for it.
    if (fireAudioSource->clip == fireLoopSound && fireAudioSource->isPlaying()) return;
    fireAudioSource->clip = fireLoopSound;
    fireAudioSource->loop = true;
    fireAudioSource->play();
}

void LocalMachine::PlayEndFireAudio() {
    if (!fireEndSound || !fireAudioSource) return;
    fireAudioSource->stop();
    fireAudioSource->clip = fireEndSound;
    fireAudioSource->loop = false;
    fireAudioSource->play();
}

// Cuts the loop short here without playing the end sound.
void LocalMachine::StartReload() {
    if (!fireAudioSource) return;
    fireAudioSource->stop();
    fireAudioSource->loop = false;
}

// The ready clip may be interrupted by another; any other clip has to finish first.
bool LocalMachine::ConditionPlayAnim() {
    return !IsClipPlaying() || (readyAnim && myAnimation->isPlaying(readyAnim->name()));
}

void LocalMachine::DrawTracer(const Ref<SceneObject>& from, Vec3 end) {
    if (!from) return;
    if (auto tracer = TakeFromPool(lineprefab, from->position(), object()->rotation()))
        if (auto trail = tracer->get<BulletTrail>()) trail->Init(end);
}

// Two muzzles alternate 0, 1, 0. The list must not be empty, since it is indexed and its size
// divides.
void LocalMachine::DrawTracerInTurn(const List<Ref<SceneObject>>& muzzles, int& index, Vec3 end) {
    DrawTracer(muzzles[index], end);
    index = (index + 1) % muzzles.size();
}

void LocalMachine2::onActivated() {
    Base::onActivated();
    if (ConditionPlayReady(true)) ShowLastFrame(readyAnim);
}

// The aiming clip comes first, then the one for the current muzzle; an index past the list gets
// the common clip.
Ref<MotionClip> LocalMachine2::GetAnimFire(bool isZoom) {
    if (isZoom && aimFireAnim) return aimFireAnim;
    return fireAnims && muzzleIndex < fireAnims.size() ? fireAnims[muzzleIndex] : fireAnim;
}

// ---- minigun

void LocalMiniGun::onActivated() {
    Base::onActivated();
    StopServo();
}

void LocalMiniGun::StopServo() {
    servoAudioSource->stop();
    // Lets the first servo sound play again at the next start.
    hasSpunUp_ = false;
}

void LocalMiniGun::onFrame() {
    constexpr float Easing = 2, IdlePitch = 0.3f;
    // wantedSpeed_ is the speed reached so far and barrelsRotateSpeed_ the goal, which is set
    // further down and so counts from the next frame. With a goal of 600, a frame of 0.05 seconds
    // brings a standing barrel to 60.
    wantedSpeed_ = lerp(wantedSpeed_, barrelsRotateSpeed_, Easing * world().frameTime());
    wantedPitch_ = lerp(wantedPitch_, pitchSpeed_, Easing * world().frameTime());
    Spin(barrels);
    bool driven = !isReloading && ConditionFire();
    barrelsRotateSpeed_ = driven ? rotationSpeed : 0;
    pitchSpeed_ = driven ? 1 : IdlePitch;
    if (!firstServoAudioSource) servoAudioSource->pitch = wantedPitch_;
    Base::onFrame();
}

void LocalMiniGun::Spin(const Ref<SceneObject>& part) const {
    if (part) part->rotate(barrelrotatedirection * (world().frameTime() * wantedSpeed_));
}

bool LocalMiniGun::IsUpToSpeed(float silentBelow) {
    if (wantedSpeed_ < silentBelow) {
        StopServo();
        return false;
    }
    if (!servoAudioSource->isPlaying() && barrelsRotateSpeed_ != 0) {
        // The first sound plays once for each start, and the servo's own sound waits until it has
        // ended.
        if (firstServoAudioSource && !std::exchange(hasSpunUp_, true)) firstServoAudioSource->play();
        if (!firstServoAudioSource || !firstServoAudioSource->isPlaying()) servoAudioSource->play();
    }
    // With a goal of 0 and too little speed to fire, the barrels are running down. Guns with a
    // first sound then fall silent at once; the others go on until silentBelow.
    bool runsDown = wantedSpeed_ < firespeed && barrelsRotateSpeed_ == 0;
    if (runsDown && firstServoAudioSource && hasSpunUp_ && servoAudioSource->isPlaying()) StopServo();
    return wantedSpeed_ >= firespeed;
}

void LocalMiniGun::GetWeaponData(float& currentFiringRate, float& newFiringRate,
                                 const Ref<WeaponData>& temp) {
    Base::GetWeaponData(currentFiringRate, newFiringRate, temp);
    // The Base gets the rate by reference and goes first, so this uses what it leaves there. A
    // rate of 12 gives 900.
    rotationSpeed = 600 + 25 * newFiringRate;
}

void LocalMiniGun::PlayEndFireAudio() {
    if (firstServoAudioSource) StopServo();
    Base::PlayEndFireAudio();
}

void LocalMiniGun2::onFrame() {
    // Goes first, so that these sets turn with the speed eased in this frame.
    Base::onFrame();
    for (auto& set : barrels2) Spin(set);
}

}
