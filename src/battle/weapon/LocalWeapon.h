#pragma once
#include "battle/weapon/GrenadePath.h"
#include "config/model/Enumerations.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/sound/SoundSource.h"
#include "engine/view/Camera.h"
#include "framework/messaging/Messages.h"

namespace game {

class CameraRotate;
class Grenade;
class PlayerController;
class PlayerInventory;
class PlayerShooter;
struct Ammo;
struct AmmoAttribute;
struct GunAttribute;
struct Weapon;
struct WeaponData;

// Switches between what a sight shows at the hip and what it shows at the eye.
class LocalScope : public Component {
    COMPONENT(LocalScope, Component);
    OPTIONAL_FIELD(NotZoom, Ref<SceneObject>);
    OPTIONAL_FIELD(Zoom, Ref<SceneObject>);

public:
    void AimClick(bool isAim);
};

// A weapon in the player's hands. It turns a held trigger into shots, spends and reloads its magazine, moves
// between hip and eye, and zooms the cameras. What a shot hits is the business of the PlayerShooter, or of
// the Grenade that it launches.
//
// The sources: this name for holding and aiming, .Fire, .Ammo for magazine and reload, .Stats for what the
// configuration gives it.
class LocalWeapon : public Component {
    COMPONENT(LocalWeapon, Component);
    // ---- pose in the holder, and the view
    FIELD(normalPosition, Vec3);
    FIELD(normalRotation, Vec3);
    FIELD(aimPosition, Vec3);
    FIELD(aimRotation, Vec3);
    FIELD_WITH(speed, 2, float);  // metres a second, from pose to pose
    FIELD_WITH(normalFOV, 65, float);
    FIELD_WITH(aimFOV, 45, float);
    FIELD_WITH(weaponNormalFOV, 32, float);  // of the camera that draws the weapon, as the next one
    FIELD_WITH(weaponAimFOV, 20, float);
    FIELD_WITH(fovSpeed, 5, float);
    FIELD_WITH(maxField, 2, float);                        // the narrowest view, in degrees
    OPTIONAL_FIELD(LensClipping, List<Ref<SceneObject>>);  // shown while aiming
    OPTIONAL_FIELD(LensReflect, List<Ref<SceneObject>>);   // shown otherwise
    OPTIONAL_FIELD(rotationX, Ref<SceneObject>);
    OPTIONAL_FIELD(rotationY, Ref<SceneObject>);
    OPTIONAL_FIELD(rotationParent, Ref<SceneObject>);

    // ---- a shot
    FIELD_WITH(damage, 50, float);
    FIELD_WITH(range, 100, float);
    FIELD_WITH(force, 500, float);
    FIELD_WITH(projectileCount, 1, int);
    FIELD(projectileDelay, float);  // seconds between those of one shot
    FIELD_WITH(spreadNormal, 3, float);
    FIELD_WITH(spreadAim, 0.02f, float);
    FIELD_WITH(recoilNormal, 5, float);
    FIELD_WITH(recoilAim, 1, float);
    FIELD_WITH(firingRate, 1, float);            // shots a second
    FIELD_WITH(maxTimeFiringRate, 0.1f, float);  // seconds that a fire clip lasts at least
    OPTIONAL_FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(MuzzleFlashPrefab, Ref<SceneObject>);

    // ---- ammunition
    FIELD_WITH(currentAmmo, 20, int);  // in the magazine
    FIELD_WITH(clipSize, 20, int);
    FIELD(ammo, int);                       // in reserve
    FIELD(reloadTime, float);               // seconds
    FIELD_WITH(autoReloading, true, bool);  // an empty reserve fills itself

    // ---- what flies
    OPTIONAL_FIELD(projectile, Ref<SceneObject>);
    OPTIONAL_FIELD(projectilePos, Ref<SceneObject>);
    FIELD(projectileName, Text);
    OPTIONAL_FIELD(rocket, Ref<SceneObject>);  // the one that is seen in the launcher

    // ---- sound and motion
    OPTIONAL_FIELD(myAudioSource, Ref<SoundSource>);
    OPTIONAL_FIELD(fireAudioSource, Ref<SoundSource>);
    OPTIONAL_FIELD(fireSound, Ref<SoundClip>);
    OPTIONAL_FIELD(fireSilenceSound, Ref<SoundClip>);
    OPTIONAL_FIELD(readySound, Ref<SoundClip>);
    OPTIONAL_FIELD(reloadSound, Ref<SoundClip>);
    OPTIONAL_FIELD(openAim, Ref<SoundClip>);
    OPTIONAL_FIELD(closeAim, Ref<SoundClip>);
    OPTIONAL_FIELD(fireAnim, Ref<MotionClip>);
    OPTIONAL_FIELD(aimFireAnim, Ref<MotionClip>);
    OPTIONAL_FIELD(reloadAnim, Ref<MotionClip>);
    OPTIONAL_FIELD(readyAnim, Ref<MotionClip>);
    OPTIONAL_FIELD(aimAnim, Ref<MotionClip>);
    OPTIONAL_FIELD(notAimAnim, Ref<MotionClip>);

    MESSAGE_FIELD(Fired, TED_VoidMessage<>);  // each shot, for what moves and flashes with it

public:
    // ---- from the configuration
    Ref<WeaponData> weaponData;
    Ref<Weapon> weapon;
    Ref<AmmoAttribute> ammoAttribute;
    bool dunecrestWeapon = false;  // the configuration knows it
    bool updateTransform = true;   // it drives the cameras' fields of view
    bool isBulletDrop = false, silence = false;
    int PiercingArmorPower = 0;
    float thermalTime = 0, playerSpeed = 0;
    float maxVelocity = 0, gravity = 0, throwAngleOffset = 0;

    // ---- running state
    Ref<Camera> weaponcamera;
    static inline float newField = 0;  // the main camera's field of view, as any weapon last set it
    float nextField = 0, weaponnextfield = 0, bonusFOV = 0, aimFovSetting = 0;
    float inaccuracy = 0.02f, recoil = 5;  // of the next shot
    float timePickupAmmo = 0;
    bool canAim = true, aimClick = false, uiAimClick = false;
    bool canFire = true, canReload = true, isReloading = false;
    bool CR_running = false;  // a shot or a reload owns the weapon
    bool isOfflineMode = false;
    bool tutorialFire = false, autoFire = false, fireAssist = false, lockFire = false;

    void SetCompoment(Ref<PlayerShooter> shooter, Ref<PlayerInventory> owner, Ref<CameraRotate> view);
    void Init(const Ref<WeaponData>& temp);

    // ---- commands
    virtual void UIAimClick(bool on);
    void AimSetting(float value) { aimFovSetting = value; }
    virtual void OnAutoFire(bool isFire);
    void OnFireAssist(bool isFire);
    void OnLockFire(bool isLockFire) { lockFire = isLockFire; }
    virtual void OnTutorialFire(bool isFire);
    virtual void OnTutorialFire2(bool isFire2) {}
    void ReloadClick();
    void HandleReload();
    void AddAmmo(int amount);
    void AddCurrentAmmo(int amount);
    void HandlePickupAmmo(int rounds);  // replaces what the magazine holds
    void HandlePickupZoomWithTime(int zoomX);
    virtual void RefillAmmo() {}
    virtual void DrawBulletTrail(Vec3 end) {}

    // ---- questions
    virtual bool ConditionFire();                 // is the trigger held?
    virtual int Reserve() const { return ammo; }  // as the player is told
    bool IsOutOfAmmo() const { return Reserve() == 0 && currentAmmo == 0; }
    float GetSpeed() const { return playerSpeed; }
    bool CanAim() const { return canAim; }
    Ref<SceneObject> GetRotationX() const { return rotationX; }
    Ref<SceneObject> GetRotationY() const { return rotationY; }
    Ref<SceneObject> GetRotationParent() const { return rotationParent; }
    Ref<Weapon> GetWeapon() const { return weapon; }
    bool IsDunecrestPrimaryWeapon() const;
    static bool IsRankMode();
    static bool IsTutorialMode();

    // ---- for clips to call
    void AnimationFireEvent(bool enable);

    void onActivated() override;
    void onFirstFrame() override;
    void onFrame() override;
    void onDeactivated() override;

protected:
    static constexpr float LongestShot = 10;  // seconds between two shots at a rate of 0

    virtual void OnStart();
    virtual bool CanFire() { return true; }
    virtual void Fire();
    virtual Routine SetFire();
    virtual void HandleProjectile();
    virtual void ThrowGrenade(const Ref<Grenade>& grenade);
    virtual Routine SetReload();
    virtual void GetWeaponData(float& currentFiringRate, float& newFiringRate, const Ref<WeaponData>& temp);
    virtual bool ConditionPlayReady(bool forcePlay);
    virtual bool ConditionPlayAnim() { return true; }
    virtual void ExtendFire() {}
    virtual void InitAmmo();
    virtual void StartReload() {}
    virtual void PlayFireAudio();
    virtual void PlayEndFireAudio() { PlayFireAudio(); }
    virtual Ref<MotionClip> GetAnimFire(bool isZoom);

    void Prepare();  // what every weapon does when it is taken up
    void AimClick(bool on);
    void SetLens(bool on);
    void Reload();
    void BeginReload(float time);
    void SwapMagazine(int returned);  // a new one from the reserve, which gets the rounds of the old one
    void ReportAmmo(int weaponId = 0, bool reload = false);
    void ShowMuzzleFlash();
    void KickBack();
    static Ref<SceneObject> TakeFromPool(const Ref<SceneObject>& prefab, Vec3 at, Quat rotation);
    void Launch(const Ref<SceneObject>& flying);  // tells it whose it is and what it does, and throws it
    int SimulateThrow(float heading, float elevation, bool piercesWalls);  // how many points of the path
    void TakeAmmunition(const Ref<AmmoAttribute>& attribute);
    std::optional<int> LevelOf(AccessoryType type) const;  // none where the loadout names none
    Ref<Ammo> FindAmmo(AmmoType type) const;
    void PlayClip(const Ref<MotionClip>& clip, float seconds = 0);  // 0: at the speed that it has
    bool IsClipPlaying() const { return myAnimation && myAnimation->isPlaying(); }
    void ShowLastFrame(const Ref<MotionClip>& clip);
    void PlayHandling(const Ref<SoundClip>& sound);
    void PlayShot(const Ref<SoundClip>& sound);

    Ref<PlayerShooter> weaponFirer;
    Ref<PlayerInventory> inventory;
    Ref<CameraRotate> cameraController;
    Ref<ClipPlayer> myAnimation;
    Ref<Camera> mainCamera;
    GrenadePath::Points _grenadePath{};

private:
    void EaseFieldsOfView();
    void MoveToPose();
    void AimAt(float field) { nextField = std::max(field, maxField); }
    bool DropsBullets() const { return isBulletDrop && projectile && ammoAttribute; }
    void OnStopMoving();
    void OnActionCameraEnable(bool isEnable);
    Routine DelayAim();
    Routine FireShot();  // with the wait for the next one
    Routine FireAsync();
    void FireRays(bool isLast);
    void ScheduleNextShot(float period);
    Routine PlayFireClip();
    Routine PickupAmmo(int rounds);
    bool HasPickedUpAmmo() const;
    void WeaponReload();
    Ref<GunAttribute> GetMoreAttributeWithAccessory() const;  // the sums over all that are fitted
    void GetMoreAttributeWithAmmo(float& moreDamage, float& moreReloadTime) const;

    Ref<PlayerController> playerController_;
    Ref<LocalScope> localScope_;
    double nextShot_ = -1;               // game time
    Ref<MotionClip> tempAnimationClip_;  // of the last shot
    float timeFiringRateAnim_ = 0;       // seconds that it lasts

public:
    // ---- not used by the game
    bool HaveProjectile() const { return bool(projectile); }
    void AnimationPauseFireEvent();
};

}
