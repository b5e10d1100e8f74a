#pragma once
#include "engine/sound/SoundClip.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/entity/Entity.h"
#include "screens/arsenal/ClickGuard.h"
#include "screens/arsenal/weapon/WeaponStage.h"
#include "screens/arsenal/weapon/WeaponWidgets.h"
#include "widgets/items/ArsenalWeaponInfo.h"
#include "wiring/holders/ArsenalHolders.h"

namespace game {

class C_SkillInfo;
class UIEnableByWeaponMode;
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
    FIELD(backButton, Ref<Button>);                    // out of view mode
    FIELD(arsenalWeaponInfo, Ref<ArsenalWeaponInfo>);  // tells of the weapon, sells and equips it
    FIELD(stateText, Ref<Label>);
    FIELD(headText, Ref<Label>);
    FIELD(levelText, Ref<Label>);
    FIELD(statRows, List<Ref<WeaponAbility>>);  // by WeaponStat; each is a button
    OPTIONAL_FIELD(C_SkillInfo, Ref<game::C_SkillInfo>);
    OPTIONAL_FIELD(uIEnableByWeaponMode, Ref<UIEnableByWeaponMode>);
    // ---- buying and upgrading
    FIELD(offerText, Ref<Label>);  // what the buttons below it are for
    FIELD(countDownText, Ref<Label>);
    FIELD(goldButton, Ref<PriceButton>);
    FIELD(cashButton, Ref<PriceButton>);
    FIELD(okButton, Ref<Button>);  // leads to the slot that must be upgraded first
    FIELD(viewUpgradeButton, Ref<Button>);
    FIELD(skipButton, Ref<PriceButton>);  // ends a wait
    FIELD(adsButton, Ref<Button>);
    FIELD(upgradeText, Ref<Label>);
    FIELD(effectUpgrade, Ref<SceneObject>);
    FIELD(cheerText, Ref<Label>);  // of the effect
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
    void OnCovered(bool isCovered) override;

    Text GetLayerName() const;  // the weapon's class

private:
    void SetWeaponInfo(Ref<WeaponInfo> ofAnother);
    void SetWeapon(Ref<Weapon> weapon);
    void Refresh();
    Ref<WeaponCellDto> GetWeaponItem() const;
    void OnModelReady();
    void ShowParts();
    void OnBack();
    void ViewWeapon();
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);

    // ---- slots
    bool Select(AccessoryType slot);  // true when that leads to nothing new to buy
    void LookAt(AccessoryType slot);
    void TapGunListener();
    List<AccessoryType> GetListAccessory(WeaponStat stat) const;  // the slots that change it
    void SelectNextThatChanges(WeaponStat stat);
    bool HasSlot(AccessoryType slot) const;
    void ShowMarkers();

    // ---- upgrades
    void ShowOffer();
    void ShowHeading();
    void CountDown(const Text& caption, DateTime end);
    void ViewUpdate();
    void ShowUpgradeNow(const UpgradeInfo& step);
    void ShowUnlockUpgrade();
    Routine ShowUnlockPrice(Ref<UnlockInfo> terms, DateTime start);
    void ShowUpgradeFull2();
    bool IsComplete() const;  // nothing is left to upgrade
    int FullUpgradePrice() const;
    bool Waits() const;  // the weapon for its delivery, or the chosen slot for its last step
    void HandleUpgradeWeapon(bool byCash);
    void HandleUnlockUpgradeWeapon(bool ads);
    void AdsFirstUnlockUpgrade();
    void AdsButtonClicked();
    void ShowUpgradeEffect(const Text& words);

    // ---- purchases
    void ShowPurchase();
    void HandlePurchaseWeapon(int id, bool cashBy);
    void HandleEquipWeapon(int id);
    void HandleEquipScope(int change);
    void ShowSlectScopeButton();
    void InitAmmo();
    void ShowBuyAmmoPopup();
    void OnMailPurchasesResponseDataChange(Response<GetMailPurchaseResponseData> mails);

    Ref<Weapon> weapon_;
    Ref<WeaponInfo> owned_;  // null when the player does not have it
    Ref<GetAccountResponseData> account_;
    AccessoryType slot_ = AccessoryType::Undefined;  // the chosen one
    std::array<int, WeaponStats::Count> statClicks_{};
    struct ShownPart {
        int level = -1;  // none yet on this model
        RoutineHandle change;
    };
    std::array<ShownPart, 14> shownParts_;  // by slot
    RoutineHandle countDown_, advertTime_, unlockPrice_;
    ClickGuard purchaseClick_, equipClick_, scopeClick_, upgradeClick_, unlockClick_;
    bool isOtherProfileView_ = false, needBuyAmmo_ = false, isView_ = false, isEffectRunning_ = false;
    bool isStale_ = false;  // changes are told on any thread
};

}
