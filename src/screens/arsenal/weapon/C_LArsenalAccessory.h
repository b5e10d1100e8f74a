#pragma once
#include "engine/sound/SoundClip.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/entity/Entity.h"
#include "screens/arsenal/weapon/WeaponStage.h"
#include "screens/arsenal/weapon/WeaponWidgets.h"
#include "widgets/WeaponAbility.h"
#include "widgets/WeaponStats.h"
#include "wiring/holders/ArsenalHolders.h"

namespace game {

class C_SkillInfo;
struct UnlockInfo;

// One weapon, from all sides: here it is bought and equipped, and its slots are upgraded. Another player's
// weapon can only be looked at.
class C_LArsenalAccessory : public TMK_UIComponent {
    COMPONENT(C_LArsenalAccessory, TMK_UIComponent);
    INPUTS(SocketI_LArsenalAccessory);
    OUTPUTS(SocketO_LArsenalAccessory);
    FIELD(ContentObj, Ref<SceneObject>);
    FIELD(stage, Ref<WeaponStage>);
    FIELD(markers, List<Ref<SlotMarker>>);
    FIELD(details, Ref<OpacityGroup>);  // all that gives way in view mode
    FIELD(viewButton, Ref<Button>);
    FIELD(backButton, Ref<Button>);  // out of view mode
    FIELD(nameText, Ref<Label>);
    FIELD(stateText, Ref<Label>);
    FIELD(headText, Ref<Label>);
    FIELD(levelText, Ref<Label>);
    FIELD(statRows, List<Ref<WeaponAbility>>);  // by WeaponStat; each is a button
    OPTIONAL_FIELD(C_SkillInfo, Ref<game::C_SkillInfo>);
    // ---- buying and upgrading
    FIELD(offerText, Ref<Label>);  // what the buttons below it are for
    FIELD(countDownText, Ref<Label>);
    FIELD(goldButton, Ref<PriceButton>);
    FIELD(cashButton, Ref<PriceButton>);
    FIELD(moneyButton, Ref<PriceButton>);
    FIELD(equipButton, Ref<Button>);
    FIELD(okButton, Ref<Button>);  // leads to the slot that must be upgraded first
    FIELD(viewUpgradeButton, Ref<Button>);
    FIELD(adsButton, Ref<Button>);
    FIELD(upgradeText, Ref<Label>);
    FIELD(effectUpgrade, Ref<SceneObject>);
    FIELD(upgradeSound, Ref<SoundClip>);
    // ---- scope and ammunition
    FIELD(nextButton, Ref<Button>);
    FIELD(preButton, Ref<Button>);
    FIELD(buyAmmoButton, Ref<Button>);
    FIELD(Ammos, List<Ref<Label>>);  // rockets, poison, fire; each on a plate of its own

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    Text GetLayerName() const;  // the weapon's class

private:
    void SetWeaponInfo(Ref<WeaponInfo> ofAnother);
    void SetWeapon(Ref<Weapon> weapon);
    void Refresh();
    void ShowParts();
    void OnBack();
    void ViewWeapon();
    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);
    void OnLayerReCreate(Ref<E_TMK_UI_Layer> layer);

    // ---- slots
    void Select(AccessoryType slot);
    void TapGunListener();
    void SelectNextThatChanges(WeaponStat stat);
    bool HasSlot(AccessoryType slot) const;
    void ShowMarkers();
    void ShowStats(const WeaponStats& gain);

    // ---- upgrades
    void ShowOffer();
    void ViewUpdate();
    void ShowUpgradeNow(const UpgradeInfo& step);
    void ShowUnlockUpgrade(const Ref<UnlockInfo>& wait, int place);
    void ShowUpgradeFull2();
    int FullUpgradePrice() const;
    bool CheckWeaponLocked() const;
    void HandleUpgradeWeapon(bool byCash);
    void HandleUnlockUpgradeWeapon(bool ads);
    void AdsButtonClicked();
    Routine ShowUpgradeEffect();

    // ---- purchases
    void ShowPurchase();
    void HandlePurchaseWeapon(bool cashBy, int price);
    void HandleEquipWeapon();
    void HandleEquipScope(int change);
    void ShowSlectScopeButton();
    void InitAmmo();
    void ShowBuyAmmoPopup();
    void CheckAssetBundle(bool status);
    void OnMailPurchasesResponseDataChange(Response<GetMailPurchaseResponseData> mails);
    bool CheckTimeClick();

    Ref<Weapon> weapon_;
    Ref<WeaponInfo> owned_;  // null when the player does not have it
    Ref<GetAccountResponseData> account_;
    AccessoryType slot_ = AccessoryType::Undefined;  // the chosen one
    RoutineHandle countDown_, advertTime_;
    int layerStack_ = 0;  // screens that cover this one
    double lastClick_ = -1;
    bool isOtherProfileView_ = false, needBuyAmmo_ = false, isView_ = false, isEffectRunning_ = false;
    bool isStale_ = false;  // changes are told on any thread
};

}
