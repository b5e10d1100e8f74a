/*
 * Declares the component that holds a player's equipment during a battle and links it to the rest
 * of the game by messages. Incoming ones are registered through Serve, which remembers them so
 * that deactivation can disconnect them; changes go out through the messages under "what it
 * tells". The weapons call back through the public methods to report ammunition and reloading and
 * to read boosters. Timed boosters rest on Boosted, which compares game time whenever it is read
 * and so needs no timer to expire.
 */
#pragma once
#include "config/model/Enumerations.h"
#include "engine/view/Camera.h"
#include "framework/messaging/Messages.h"

namespace game {

class CameraRotate;
class LocalWeapon;
class PlayerShooter;
struct PackageDropConfig;
struct WeaponData;

// What the player has in a battle: the weapons, which it makes on its first frame and hands the player's
// commands to, and (in .Supplies) kits, ammunition and boosters.
class PlayerInventory : public Component {
    COMPONENT(PlayerInventory, Component);
    FIELD(gunSpring, Ref<SceneObject>);  // the weapons hang on it
    FIELD(weaponcamera, Ref<Camera>);    // draws them; they are shown while its object is active

    // ---- weapons: what it is told and asked
    MESSAGE_FIELD(SocketO_Reload, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_Aim, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_AimSetting, TED_CallMessage<float>);
    // Sent with true on death and with false on return, which shows the weapons again.
    MESSAGE_FIELD(SocketO_Dead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_DBNO, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_WeaponData, TED_ValueMessage<Ref<WeaponData>>);
    MESSAGE_FIELD(SocketI_IsReload, TED_ValueMessage<bool>);
    MESSAGE_FIELD(SocketO_ChangeWeaponClicked, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_ChangeWeapon, TED_CallMessage<int>);  // to the one with this id
    // True while the weapons are shown.
    MESSAGE_FIELD(SocketO_ConditionAction, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketO_ConditionAim, TED_ReturnMessage<bool>);
    // Needs more than one record as well as visible weapons.
    MESSAGE_FIELD(SocketO_ConditionChangeWeapon, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketO_GetWeapon, TED_ReturnMessage<int>);  // how many
    // Only true has an effect: it switches to position 1.
    MESSAGE_FIELD(SocketO_ExplosionClicked, TED_CallMessage<bool>);
    // True during a reload or with no weapon in hand.
    MESSAGE_FIELD(SocketO_IsOutOfAmmo, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketO_GetRotationX, TED_ReturnMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_GetRotationY, TED_ReturnMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_ShowEndPoint, TED_CallMessage<Vec3>);
    // Hides the weapons until the next message shows them again.
    MESSAGE_FIELD(SocketO_PreviewTargets, TED_CallMessage<List<Ref<SceneObject>>>);
    MESSAGE_FIELD(SocketO_PreviewTargetDone, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_TutorialFire, TED_CallMessage<bool>);
    // Goes to secondWeapon, unlike SocketO_TutorialFire, which goes to the current one.
    MESSAGE_FIELD(SocketO_TutorialFire2, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_AutoFire, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_FireAssist, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_LockFire, TED_CallMessage<bool>);

    // ---- supplies: what it is told and asked. A last int beside a value is seconds.
    MESSAGE_FIELD(SocketO_UseHealthKit, TED_CallMessage<>);
    // Takes a bandage from the count but does not heal; the healing waits for
    // SocketO_BandageKitStart.
    MESSAGE_FIELD(SocketO_UseBandageKit, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_BandageKitStart, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_UseRepairKit, TED_CallMessage<>);
    // The health for one step, of which there are up to five, a second apart.
    MESSAGE_FIELD(SocketO_GameKitStart, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_AddSupportItem, TED_CallMessage<Ref<PackageDropConfig>>);
    MESSAGE_FIELD(SocketO_PickupHealthKits, TED_CallMessage<int, bool>);  // count, from a boss
    MESSAGE_FIELD(SocketO_PickupBandages, TED_CallMessage<int, bool>);
    MESSAGE_FIELD(SocketO_PickupRockets, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupGrenades, TED_CallMessage<int>);
    // Reaches only the weapon in hand, while rockets and grenades go to each weapon of their kind.
    MESSAGE_FIELD(SocketO_PickupAmmo, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_Pickup5Damage, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_Pickup10Damage, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupWallPiercing, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupArmorPiercing, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupWallPiercingWithTime, TED_CallMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupArmorPiercingWithTime, TED_CallMessage<int, int>);
    // For these three a time below 1 sets the lasting factor and leaves a timed one running.
    MESSAGE_FIELD(SocketO_PickupInaccuracyWithTime, TED_CallMessage<float, int>);
    MESSAGE_FIELD(SocketO_PickupReloadTimeWithTime, TED_CallMessage<float, int>);
    MESSAGE_FIELD(SocketO_PickupFiringRateWithTime, TED_CallMessage<float, int>);
    MESSAGE_FIELD(SocketO_PickupZoomXWithTime, TED_CallMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupTicket, TED_CallMessage<int, int>);  // id, amount
    // Amount and type; types other than Bzk and RepairKit are ignored.
    MESSAGE_FIELD(SocketO_MoreSuppoter, TED_CallMessage<int, BoosterType>);
    MESSAGE_FIELD(SocketO_GetMoreDamage, TED_ReturnMessage<int>);  // spends a charge
    // Unlike SocketO_GetMoreDamage, asking for this uses nothing up.
    MESSAGE_FIELD(SocketO_GetWallPiercing, TED_ReturnMessage<int>);
    MESSAGE_FIELD(SocketO_GetArmorPiercing, TED_ReturnMessage<int>);
    MESSAGE_FIELD(SocketO_GetInaccuracy, TED_ReturnMessage<float>);

    // ---- these can be connected, and change nothing
    MESSAGE_FIELD(SocketO_PickupWeapon, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_NewRound, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_KilledBy, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupRHArmor, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupRBArmor, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupHeadArmor, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupBodyArmor, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_PickupHeadArmorWithTime, TED_CallMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupBodyArmorWithTime, TED_CallMessage<int, int>);

    // ---- what it asks
    MESSAGE_FIELD(SocketI_GetPlayerShooter, TED_ReturnMessage<Ref<PlayerShooter>>);
    MESSAGE_FIELD(SocketI_GetCameraRotate, TED_ReturnMessage<Ref<CameraRotate>>);
    // Below 1 the player counts as dead, which stops healing and the use of kits.
    MESSAGE_FIELD(SocketI_HealthValue, TED_ValueMessage<int>);
    MESSAGE_FIELD(SocketI_GetMaxHealth, TED_ReturnMessage<int>);
    MESSAGE_FIELD(SocketI_GetPlayerById, TED_ReturnMessage<int, Ref<SceneObject>>);

    // ---- what it tells
    MESSAGE_FIELD(SocketO_WeaponChanged, TED_VoidMessage<Ref<WeaponData>>);
    MESSAGE_FIELD(SocketO_PlayerSpeedChanged, TED_VoidMessage<float>);
    MESSAGE_FIELD(SocketO_UpdateAmmo, TED_VoidMessage<int, int, int, bool>);  // id, magazine, reserve, reload
    MESSAGE_FIELD(SocketO_UpdateHealthKit, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_UpdateBandageKit, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_UpdateRepairKit, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_UpdateDamage5, TED_VoidMessage<int, bool>);  // charges, just picked up
    MESSAGE_FIELD(SocketO_UpdateDamage10, TED_VoidMessage<int, bool>);
    // Sent when a pickup is accepted, and again with the permanent value when a timed one ends.
    MESSAGE_FIELD(SocketO_UpdateWallPiercing, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_UpdateArmorPiercing, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_MachineGunReload, TED_VoidMessage<float>);  // seconds
    MESSAGE_FIELD(SocketO_WeaponReload, TED_VoidMessage<>);
    // Sent when a timed zoom runs out, just before the weapon's zoom is set to 0.
    MESSAGE_FIELD(SocketO_ZoomXClose, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_PickupSuccess, TED_VoidMessage<>);  // never, as the next one
    MESSAGE_FIELD(SocketO_ResetArmor, TED_VoidMessage<>);

public:
    // May be filled before the first frame; if it is empty then, the account's records are used.
    // Either way it is filtered and keeps the same order as weapons.
    List<Ref<WeaponData>> weaponDatas = List<Ref<WeaponData>>::empty();
    List<Ref<LocalWeapon>> weapons =
        List<Ref<LocalWeapon>>::empty();  // one a record; null without a template
    // Can be set while currentWeapon is null, when the weapon for this record could not be made.
    Ref<WeaponData> currentWeaponData;
    Ref<LocalWeapon> currentWeapon;
    Ref<LocalWeapon> secondWeapon;  // the rocket launcher, which fires beside the current one
    // The last aim command that reached a weapon.
    bool aimClick = false;
    // The reserve and the magazine, in that order.
    int m_amountAmmo = 0, m_currentAmmo = 0;  // of the last report

    void ChangeWeapon(int position);
    Ref<SceneObject> GetRotationParent();

    // ---- for the weapons. An id of 0 means the current one.
    void InitCurrentWeaponAmmo(int amountAmmo, int currentAmmo, int weaponId);
    void UpdateCurrentWeaponAmmo(int amountAmmo, int currentAmmo, int weaponId, bool reload);
    // OnDead sends 0 through this to clear a reload from the screen.
    void ReloadEvent(float time) { SocketO_MachineGunReload->Publish(time); }
    void WeaponReload() { SocketO_WeaponReload->Publish(); }
    float GetReloadTime() { return reloadTime_.Now(); }  // factors, as the next two
    float GetFiringRate() { return firingRate_.Now(); }
    float GetInaccuracy() { return inaccuracy_.Now(); }

    int RepairKitAmount() const { return repairKits_; }
    // The first call fixes the result for the life of this component.
    int MaxRepairKit();
    // Spends a charge, so it must not be used just to look.
    int GetMoreDamage();
    int GetWallPiercing() { return wallPiercing_.Now(); }
    int GetArmorPiercing() { return armorPiercing_.Now(); }

    void onActivated() override;
    void onFirstFrame() override;
    void onDeactivated() override;

private:
    // A value that another one replaces for a while.
    template <class T> struct Boosted {
        // A single initial value fills both, because timed copies permanent; the order of the two
        // members therefore matters.
        T permanent, timed = permanent;
        float until = 0;  // game time
        // With until at 0 the permanent value holds from the start. It also returns exactly at
        // until, as the comparison is strict.
        T Now() const { return until > PlayerInventory::Now() ? timed : permanent; }
        // With permanent 1, Set(0.5, 10) at time 100 gives 0.5 until 110 and 1 afterwards. Another
        // timed value replaces the running one and counts from its own start; the times are not
        // added up. Below 1 second only the permanent value changes.
        void Set(T value, int seconds) {
            if (seconds >= 1) until = PlayerInventory::Now() + float(seconds);
            (seconds < 1 ? permanent : timed) = value;
        }
    };
    // Adds the routine that announces the end, because piercing is reported to listeners and the
    // other boosted values are not. The handle lets a new pickup cancel the old announcement.
    struct Piercing : Boosted<int> {
        RoutineHandle ending;
    };
    // Static, so that Boosted can read the clock without a reference to the inventory.
    static float Now();

    // Use this rather than calling Register directly: a message missing from served_ would stay
    // connected after deactivation. It accepts several handlers because value messages take two.
    template <class M, class... F> void Serve(const Ref<M>& message, F... handlers) {
        message->Register(std::move(handlers)...);
        served_.push_back(message);
    }
    void ServeWeapons();
    void ServeSupplies();

    Ref<LocalWeapon> CreateWeapon(const Ref<WeaponData>& record);
    void AnnounceWeapon();
    bool CanChangeTo(int position) const;
    void ChangeWeaponClicked();
    void OnAim(bool on);
    void OnDead(bool isDead);
    void OnDBNO(bool isDBNO);
    void ShowWeapons(bool shown);
    bool AreWeaponsShown() const;

    // Health is a whole number, so 1 is the least a living player has.
    bool IsAlive() const { return SocketI_HealthValue->Get() >= 1; }
    bool NeedsHealing() const;
    void SetHealthKits(int count);
    void SetBandages(int count);
    void SetRepairKits(int count);
    void HandlePickupHealthKits(int count, bool isBoss);
    void HandlePickupBandages(int count, bool isBoss);
    void UseHealthKit();
    void UseBandageKit();
    void UseRepairKit();
    Routine HealWithBandage();
    Routine HealInSteps(int amount);
    void OnMoreSuppoter(int amount, BoosterType type);
    void HandlePickupRockets(int count);
    void HandlePickupGrenades(int count);
    void GiveAmmo(const List<int>& weaponIds, void (LocalWeapon::*add)(int), int count);
    void HandlePickup5Damage(int count);
    void HandlePickup10Damage(int count);
    void HandlePickupWallPiercing(int value);
    void HandlePickupArmorPiercing(int value);
    // Takes an int so that it fits the table in AddSupportItem. The factor it sets is permanent.
    void HandlePickupInaccuracy(int factor) { inaccuracy_.Set(float(factor), 0); }
    void PickupPiercing(Piercing& piercing, const Ref<TED_VoidMessage<int>>& update, int value, int time);
    // The pointer refers to a member of this component, so it stays valid between the steps of the
    // routine.
    Routine EndPiercing(const Piercing* piercing, Ref<TED_VoidMessage<int>> update, int time);
    void HandlePickupZoomXWithTime(int zoom, int time);
    Routine EndZoom(int time);
    void AddSupportItem(Ref<PackageDropConfig> package);

    // Held by their common base, since the messages differ in their argument types.
    std::vector<Ref<HandlerMessage>> served_;
    // Counts for this battle, kept apart from the account's own.
    int healthKits_ = 0, bandages_ = 0, repairKits_ = 0;
    // Negative because 0 could be a real maximum.
    int maxRepairKits_ = -1;          // not known yet
    // With positive pickups at most one of them is above 0: strong charges clear the weak, and
    // weak ones are refused while strong remain.
    int damage5_ = 0, damage10_ = 0;  // charges
    // The inner braces fill the Boosted base and the outer ones Piercing. Both start at 0, so the
    // first positive value is accepted.
    Piercing wallPiercing_{{0}}, armorPiercing_{{0}};
    // A factor of 1 changes nothing.
    Boosted<float> inaccuracy_{1}, reloadTime_{1}, firingRate_{1};
    // One handle is enough, as a new zoom cancels the end of the one before.
    RoutineHandle zoomEnding_;

public:
    // ---- not used by the game
    int HealthKitAmount() const { return healthKits_; }
    int BandageKitAmount() const { return bandages_; }
};

}
