#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

enum class SkillType : int32_t;
class ArmorSliderController;
class HPSliderController;
class ItemValueController;
class UIMoreDamage;
struct ArmorData;
struct PackageDropConfig;
struct WeaponData;

// The controls under the player's hands, and the displays of health and ammunition. Every control publishes
// a message and every display follows one: the panel knows neither player nor weapon.
class UIControl : public Component {
    COMPONENT(UIControl, Component);
    // ---- health and ammunition
    OPTIONAL_FIELD(healthText, Ref<Label>);
    FIELD(HPSliderController, Ref<game::HPSliderController>);
    OPTIONAL_FIELD(effectObj, Ref<SceneObject>);  // flashes when health comes back
    FIELD_WITH(timeEffect, 1, float);
    FIELD(HASliderController, Ref<ArmorSliderController>);
    FIELD(BASliderController, Ref<ArmorSliderController>);
    FIELD(ammoText, Ref<Label>);
    FIELD(PiercingWall, Ref<ItemValueController>);
    FIELD(PiercingArmor, Ref<ItemValueController>);
    FIELD(UIMoreDamage, Ref<game::UIMoreDamage>);
    // ---- aiming
    FIELD(aimButton, Ref<Button>);
    FIELD(aimButtonSprites, List<Ref<Sprite>>);  // while aiming, and while not
    FIELD(aimText, Ref<Label>);
    FIELD(aimSetting, Ref<Slider>);
    FIELD(crosshair, Ref<Image>);
    FIELD(scopeFx, Ref<Animator>);
    OPTIONAL_FIELD(bulletDropHitAnimator, Ref<Animator>);
    // ---- items; their images cover the buttons while they cool down
    FIELD(healthKitButton, Ref<Button>);
    FIELD(healthKitText, Ref<Label>);
    FIELD(healthImage, Ref<Image>);
    FIELD(bandageButton, Ref<Button>);
    FIELD(bandageKitText, Ref<Label>);
    FIELD(bandageImage, Ref<Image>);
    FIELD(radarButton, Ref<Button>);
    FIELD(finderText, Ref<Label>);
    FIELD(radarImage, Ref<Image>);
    FIELD(swapText, Ref<Label>);
    OPTIONAL_FIELD(callSupportButton, Ref<Button>);
    OPTIONAL_FIELD(supportAudioClips, List<Ref<SoundClip>>);  // call, answer, arrival
    // ---- the bar of something that takes time
    FIELD(ItemLoading, Ref<SceneObject>);
    FIELD(sp_ItemLoading, Ref<Image>);
    FIELD(txt_Countdown, Ref<Label>);
    FIELD(txt_Status, Ref<Label>);
    // ---- others
    FIELD(reloadButton, Ref<Button>);
    FIELD(settingButton, Ref<Button>);
    OPTIONAL_FIELD(settingObj, Ref<SceneObject>);
    // ---- what the player can arrange
    OPTIONAL_FIELD(zooms, Ref<Rectangle>);
    OPTIONAL_FIELD(zoomXs, Ref<Rectangle>);
    OPTIONAL_FIELD(healthKits, Ref<Rectangle>);
    OPTIONAL_FIELD(fireControls, Ref<Rectangle>);
    OPTIONAL_FIELD(fire2Controls, Ref<Rectangle>);
    OPTIONAL_FIELD(fire3Controls, Ref<Rectangle>);
    OPTIONAL_FIELD(fireRocketControls, Ref<Rectangle>);
    OPTIONAL_FIELD(crouch, Ref<Rectangle>);
    OPTIONAL_FIELD(changeWeapon, Ref<Rectangle>);
    OPTIONAL_FIELD(reloadWeapon, Ref<Rectangle>);
    OPTIONAL_FIELD(joystickFire, Ref<Rectangle>);
    OPTIONAL_FIELD(joystickFire2, Ref<Rectangle>);
    OPTIONAL_FIELD(ControllGroups, List<Ref<SceneObject>>);  // the tools on the left, and on the right

public:
    // ---- what it is told
    MESSAGE_FIELD(SocketO_UpdateHealth, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_DefaultHealth, TED_CallMessage<int>);  // the most in this battle
    MESSAGE_FIELD(SocketO_DBNO, TED_CallMessage<bool>);
    // Weapon, in the magazine, in reserve, reloading.
    MESSAGE_FIELD(SocketO_UpdateAmmo, TED_CallMessage<int, int, int, bool>);
    MESSAGE_FIELD(SocketO_UpdateHealthKit, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_UpdateBandageKit, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_UpdateDamage5, TED_CallMessage<int, bool>);  // true: just picked up
    MESSAGE_FIELD(SocketO_UpdateDamage10, TED_CallMessage<int, bool>);
    MESSAGE_FIELD(SocketO_UpdateWallPiercing, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_UpdateArmorPiercing, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupSuccess, TED_CallMessage<>);           // as a click on the aim button
    MESSAGE_FIELD(SocketO_PickupFinders, TED_CallMessage<int, bool>);  // true: from a boss
    MESSAGE_FIELD(SocketO_PickupFinder, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_PickupHealthWithTime, TED_CallMessage<int, int>);  // bonus, seconds
    MESSAGE_FIELD(SocketO_PickupZoomXWithTime, TED_CallMessage<int, int>);
    MESSAGE_FIELD(SocketO_SetAimSetting, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_SetAimClicked, TED_CallMessage<bool>);  // whatever the conditions say
    MESSAGE_FIELD(SocketO_DisableAim, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_EnableAim, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_ThermalClicked, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_ChangeWeapon, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_ChangeWeaponClicked, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_NewRound, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_GoFriend, TED_CallMessage<Ref<Button>, Ref<Image>>);
    MESSAGE_FIELD(SocketO_ShowSupportItem, TED_CallMessage<Ref<PackageDropConfig>>);
    MESSAGE_FIELD(SocketO_BulletDropHit, TED_CallMessage<Vec3>);
    // These change nothing.
    MESSAGE_FIELD(SocketO_UpdatePiercing, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_UpdateThermal, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_Fire, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_RemoteRescueAction, TED_CallMessage<bool>);

    // ---- what it answers
    MESSAGE_FIELD(SocketO_GetMaxHealth, TED_ReturnMessage<int>);
    MESSAGE_FIELD(SocketO_HealthKitCoolDown, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketO_ConditionUseRepairKit, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketO_GetAim, TED_ReturnMessage<bool>);

    // ---- what it asks
    MESSAGE_FIELD(SocketO_ConditionAction, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_ConditionAim, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_ConditionUseBandage, TED_ConditionMessage);  // in the tutorial
    MESSAGE_FIELD(SocketO_ConditionUseFinder, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_GetCurrentRound, TED_ReturnMessage<int>);

    // ---- what it tells
    MESSAGE_FIELD(SocketO_Aim, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_AimSetting, TED_VoidMessage<float>);
    MESSAGE_FIELD(SocketO_Crouch, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_Reload, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_ShowManagerWeapon, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_HealthVal, TED_VoidMessage<float>);  // as a part of the most
    MESSAGE_FIELD(SocketO_UseHealthKit, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_HealthKitClick, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_BandageKitClick, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_UseBandageKit, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_BandageKitStart, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_GameKitStart, TED_VoidMessage<int>);  // an undying player regains so much
    MESSAGE_FIELD(SocketO_UsePiercing, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_UseThermal, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_Radar, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_AddSupportItem, TED_VoidMessage<Ref<PackageDropConfig>>);
    MESSAGE_FIELD(SocketO_MedalAdd, TED_VoidMessage<SkillType, int, int>);
    MESSAGE_FIELD(SocketO_Swap, TED_VoidMessage<bool>);  // true: to the friend
    MESSAGE_FIELD(SocketO_SwapClicked, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_DisableRaycast, TED_VoidMessage<bool>);
    // The root tells of the player's death through these.
    MESSAGE_FIELD(SocketO_LocalPlayerDead, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_LocalPlayerDeadBool, TED_VoidMessage<bool>);

    bool GetSetting() const;  // whether the pause panel shows
    void ActiveSetting(bool shown);

    // ---- controls
    void AimClicked();
    void ReloadClicked();
    void HealthKitClicked();
    void BandageClicked();
    void RadarClicked();
    void SettingClicked();
    void CallSupportClicked();
    void ChangeWeaponClicked();

    // ---- the player's arrangement
    void LoadPlayUIFromSaved();
    void HandleJoystickChange(bool joystick);
    void ActiveControllGroups(bool shown);

    void onCreated() override;
    void onFrame() override;
    void onDestroyed() override;

private:
    // ---- aim
    void ConnectAim();
    void HandleAim();
    void SetAimClicked(bool on);
    void AimSettingChanged(float value);
    void ThermalClicked(bool on);
    void InitScope(const Ref<WeaponData>& weapon);
    void ShowZoom(float zoom);
    void ShowZoomSlider();
    void OnPickupZoomXWithTime(int zoom, int seconds);
    void EndZoomBonus();
    void OnNewRound(int round);
    // ---- weapon
    void ConnectWeapon();
    void UpdateAmmo(int weaponId, int magazine, int reserve, bool reloading);
    void InitPiercing(bool newArmor, bool newWall);
    void RefreshWeapon();
    // ---- health
    void ConnectHealth();
    void UpdateHealth(int health);
    void SetMaxHealth(int health);
    void OnPickupHealthWithTime(int bonus, int seconds);
    void EndHealthBonus();
    void OnReliabilityChanged(List<Ref<ArmorData>> armors);
    Routine FlashHealing();
    // ---- items
    void ConnectItems();
    void SetFinderAmount(int amount);
    Routine CallSupport();
    Routine CastBandage(float seconds);
    void OnGoFriend(Ref<Button> button, Ref<Image> cover);
    Routine WaitAndSwap(bool toFriend);

    // ---- arrangement
    void HandleReloadWeaponbtn();

    Vec2 arrangedFor_{0};  // the size of the screen
    bool isAiming_ = false, isCrouching_ = false;
    int zoomMax_ = 0, zoomBonus_ = 0;
    int wallPiercing_ = 0, armorPiercing_ = 0;  // picked up in this battle
    int currentHealth_ = 100, maxHealth_ = 100, maxDefaultHealth_ = 100;
    int finderAmount_ = 0;
    Ref<PackageDropConfig> currentPackageDropConfig_;
    RoutineHandle healFlash_;

public:
    // ---- not used by the game
    void CrouchClicked();
    void PiercingClicked(bool on);
};

}
