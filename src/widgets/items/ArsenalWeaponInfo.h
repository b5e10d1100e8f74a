#pragma once
#include "widgets/WeaponStats.h"
#include "widgets/items/ItemPanel.h"

namespace game {

// The panel of a weapon: its kind, its values with what is fitted, and the offer to buy or equip it.
class ArsenalWeaponInfo : public ItemPanel {
    COMPONENT(ArsenalWeaponInfo, ItemPanel);
    // ---- marks
    OPTIONAL_FIELD(skillTypes, List<Ref<SceneObject>>);  // by SkillType minus 1
    OPTIONAL_FIELD(sniperRifle, Ref<SceneObject>);
    OPTIONAL_FIELD(semiAuto, Ref<SceneObject>);
    OPTIONAL_FIELD(automatic, Ref<SceneObject>);
    OPTIONAL_FIELD(tripleFire, Ref<SceneObject>);  // a shot is three bullets, and the damage that of one
    OPTIONAL_FIELD(grenadeBlastDelayNormal, Ref<SceneObject>);
    OPTIONAL_FIELD(grenadeBlastNowNormal, Ref<SceneObject>);
    OPTIONAL_FIELD(grenadeBlastNowRainbow, Ref<SceneObject>);
    OPTIONAL_FIELD(piercingWall, Ref<SceneObject>);
    OPTIONAL_FIELD(piercingArmor, Ref<SceneObject>);
    OPTIONAL_FIELD(piercingWallValue, Ref<Label>);
    OPTIONAL_FIELD(piercingArmorValue, Ref<Label>);
    // ---- rows; one with a name label gets its name
    OPTIONAL_FIELD(damageInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(damagePVEInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(spreadNormalInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(spreadAimInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(zoomInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(magazineInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(rMagazineInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(reloadInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(rangeInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(velocityInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(fireRateInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(targetAngleInfo, Ref<WeaponAbility>);
    OPTIONAL_FIELD(radiusEffectInfo, Ref<WeaponAbility>);
    // ---- buttons
    OPTIONAL_FIELD(moneyButton, Ref<PriceButton>);  // the store's price
    OPTIONAL_FIELD(ammoButton, Ref<Button>);        // in place of the prices, on a row of ammunition

public:
    Action<void(int)> OnPurchaseAmmo;

    // Without a weapon it shows the last one again.
    void Show(Ref<WeaponCellDto> itemData, Ref<Weapon> weapon, bool showEffect);
    void SetAmmo(bool value) { isAmmo = value; }  // from the next Show on
    bool CheckWeaponLocked() const;               // it is bought, but has yet to be unlocked
    DateTime ReadyAt() const;                     // when time alone unlocks it

    // ---- what upgrades would add
    void ShowFullUpgrade();
    void SetUpgradeInfo(const WeaponStats& gain);

    // ---- the event that cheapens a weapon that is not owned
    float GetDiscountWeaponEvent() const;          // 0: none
    int GetDiscountWeaponEvent(int itemId) const;  // the store's product that is sold in its place
    DateTime GetTimeEndEvent() const;              // the earliest date: none

    // ---- the parts on a model of the weapon
    void InitAccessory(const Ref<SceneObject>& model, bool disableAmmo) const;
    int ShownLevel(AccessoryType slot) const;  // the player's; of scopes, the one that he has mounted

private:
    Ref<WeaponAbility> RowOf(WeaponStat stat) const;
    Ref<EventData> Event(int itemId) const;
    void DeactiveAllButton() override;
    void ShowItem();
    void ShowRows(const WeaponStats& now);
    void ShowItemPurchase(bool equipped);
    void ShowUpgradeCount();
    void ShowItemNotPurchase();
    void ShowPrices();
    Action<void()> PurchaseDuring(const Ref<EventData>& offer);

    Ref<Weapon> weapon_;
    Ref<WeaponCellDto> currentItemData;
    Ref<WeaponInfo> owned_;
    bool isAmmo = false, ShowEffect = true;

public:
    // ---- not used by the game
    void ShowItemUpgrade(AccessoryType slot);
};

}
