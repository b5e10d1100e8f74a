/*
 * Shows and hides the arsenal, the screens of single items, the backpack and the popups for
 * upgrades, recommendations and ammunition. A Screen constant names an entity with the table of
 * its socket links, and is also the handle that raise, open, find and close take. The item screens
 * look an id up first; their shorter overloads add defaults and end in the fullest one, whose fill
 * lambda sets the layer's sockets. The upgrade and ammunition popups are also connected to the
 * weapon screen if it is open when they appear.
 */
#include "switchboard/C_UIManager.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"
#include "switchboard/Screen.h"
#include "wiring/holders/ArsenalHolders.h"
#include "wiring/holders/GearHolders.h"
#include "wiring/holders/LoadoutHolders.h"

// The arsenal and the screens of single items.
namespace game {

using enum Screen::Ways;

// Requests go from the screen to the manager, and notices such as OnArmorChanged come back. A pair
// like HideThis>HideArsenal joins sockets of different names: the screen asks to be hidden, and
// the table decides which of the manager's sockets that means.
static const Screen arsenal("E_LArsenal", Opening | ClosingAfter, R"(
    C_LArsenal.SocketI -> UIManager.SocketI: GetAccount GetProfile GetWeaponEvents BuyWeapon EquipWeapon
        BuyArmor EquipArmor UpgradeArmor UpgradeAllArmor UnlockUpgradeArmor BuyTurret EquipTurret
        UpgradeTurret UpgradeAllTurret UnlockUpgradeTurret BuyBooster GetFileInfos GetLayer GetTicket
        BuyTicket EquipTicket GetProduct GetInitIAP GetMailPurchases GetCurrentLayer
    C_LArsenal.SocketO -> UIManager.SocketO: ShowPopupConfirm ShowPopupOk ShowArsenalAccessory
        ShowArsenalShieldWithID ShowArsenalTurretWithID ShowArsenalSupporterWithID RequestBuyItem
        ShowDownloadAssetBundleStatus ShowDownloadAssetBundle ShowPopupBuyBooster ShowPopupBuyTicket
        InitIAPProduct HideThis>HideArsenal ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
    UIManager.SocketO -> C_LArsenal.SocketO: ReShowWeapon OnArmorChanged OnBoosterChanged OnSupporterChanged
        OnTicketChanged OnTurretChanged InitIAPComplete OnMailPurchasesResponseDataChange
        OnWeaponChange>OnWeaponChanged LayerCreate LayerDestroy LayerReCreate
)");

// An id without a tab is taken for a weapon: ShowArsenal(7) sets the tab to Sniper and hands 7 to
// SetWeaponId. For armour or a turret the caller has to name the tab.
void C_UIManager::ShowArsenal(int itemID) { ShowArsenalWithTab(itemID, ArsenalTab::Sniper); }

// One that is open keeps its tab.
void C_UIManager::ShowArsenalWithTab(int itemID, ArsenalTab tabType) {
    // Holds the arguments by reference, so it must run before this method returns.
    auto fill = [&](auto& layer) {
        auto screen = outputs<SocketO_LArsenal>(layer);
        screen->SetTab->Set(tabType);
        switch (tabType) {
            using enum ArsenalTab;
        // These six tabs share SetWeaponId. The same 7 under the Armor tab goes to SetArmorId
        // instead, so an id means nothing without its tab.
        case Sniper:
        case Grenade:
        case Rocket:
        case Machine:
        case RocketLauncher:
        case VipItems:
            return screen->SetWeaponId->Set(itemID);
        case ArsenalTab::Armor:
            return screen->SetArmorId->Set(itemID);
        case ArsenalTab::Turret:
            return screen->SetTurretId->Set(itemID);
        // For the remaining tabs setting the tab is enough, and itemID goes unused.
        default:
            return;
        }
    };
    // An arsenal that is raised is not filled, so the new item id is dropped together with the
    // tab.
    if (!raise(arsenal)) open(arsenal, fill);
}
void C_UIManager::HideArsenal() { close(arsenal); }

// ---- one weapon, with its accessories and ammunition

static const Screen accessory("E_LArsenalAccessory", Opening | ClosingAfter | OwnWayOut, R"(
    C_TMK_UI_Layer.SocketO -> C_LArsenalAccessory.SocketO: HideThis>OnBack
    C_LArsenalAccessory.SocketI -> UIManager.SocketI: GetAccount GetWeaponEvents BuyWeapon BuyAmmo
        EquipWeapon EquipScope AdUpgradeRateWeapon UpgradeWeapon UnlockUpgradeWeapon GetLayer GetFileInfos
        GetProduct GetInitIAP
    C_LArsenalAccessory.SocketO -> UIManager.SocketO: ShowPopupConfirm ShowPopupOk ShowPopupNewFeed
        ShowPopupBuyAmmo ShowDownloadAssetBundleStatus ShowDownloadAssetBundle RequestBuyItem
        ShowPopupUpgrade InitIAPProduct ChooseUpgradeAll UnlockUpgradeWeaponSuccess EquipWeaponSuccess
        HideThis>HideArsenalAccessory ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
    C_LArsenalAccessory.SocketO -> UIManager.topbar?.C_Topbar.SocketO: ViewWeapon HideCurrentLayer
    ---
    UIManager.SocketO -> C_LArsenalAccessory.SocketO: LayerCreate LayerReCreate LayerDestroy
        OnMailPurchasesResponseDataChange OnWeaponChange InitIAPComplete
)");

// An unknown id shows nothing. A known one passes through the overloads as the weapon, then as the
// weapon with nullptr and false, so the screen gets no WeaponInfo and SetBuyAmmo is false.
void C_UIManager::ShowArsenalAccessory(int weaponID) {
    if (auto weapon = ConfigDataHelper::GetWeaponById(weaponID)) ShowArsenalAccessory(weapon);
}
void C_UIManager::ShowArsenalAccessory(Ref<Weapon> weapon) { ShowArsenalAccessory(weapon, nullptr, false); }
void C_UIManager::ShowArsenalAccessory(Ref<Weapon> weapon, bool isBuy) {
    ShowArsenalAccessory(weapon, nullptr, isBuy);
}
void C_UIManager::ShowArsenalAccessory(Ref<Weapon> weapon, Ref<WeaponInfo> weaponInfo) {
    ShowArsenalAccessory(weapon, weaponInfo, false);
}
// The other overloads end here. The layer carries three holders of sockets, for the screen, its
// ammunition and its helper, and each is given the weapon separately. One left out would not hear
// of a new weapon from here.
void C_UIManager::ShowArsenalAccessory(Ref<Weapon> weapon, Ref<WeaponInfo> weaponInfo, bool isBuy) {
    auto fill = [&](auto& layer) {
        auto screen = outputs<SocketO_LArsenalAccessory>(layer);
        screen->SetBuyAmmo->Set(isBuy);
        screen->SetWeaponInfo->Set(weaponInfo);
        // Comes after the ammunition flag and the info, so that whatever reacts to the new weapon
        // finds both in place.
        screen->SetWeapon->Set(weapon);
        outputs<SocketO_LArsenalAccessoryAmmo>(layer)->SetWeapon->Set(weapon);
        outputs<SocketO_LArsenalAccessoryHelper>(layer)->SetWeapon->Set(weapon);
    };
    // Unlike the arsenal, a weapon screen that is already open is filled again. Going from one
    // weapon to another keeps the layer and replaces its content.
    if (auto layer = raise(accessory))
        fill(*layer);
    else
        open(accessory, fill);
}
// Reached through the screen's HideThis. The layer's own HideThis goes to the screen's OnBack
// instead, so the screen hears of the back key first.
void C_UIManager::HideArsenalAccessory() { close(accessory); }

// ---- armour, turrets, supporters

static const Screen shield("E_LArsenalShield", R"(
    C_LArsenalShield.SocketI -> UIManager.SocketI: GetAccount BuyArmor EquipArmor UpgradeArmor
        UpgradeAllArmor UnlockUpgradeArmor GetLayer
    C_LArsenalShield.SocketO -> UIManager.SocketO: ShowPopupConfirm ShowPopupOk ShowPopupUpgrade
        HideThis>HideArsenalShield ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
    UIManager.SocketO -> C_LArsenalShield.SocketO: OnArmorChanged>OnArmorChange
    ---
    UIManager.SocketO -> C_LArsenalShield.SocketO: LayerCreate LayerReCreate LayerDestroy
)");

// An id without a matching armour leaves the screens as they are.
void C_UIManager::ShowArsenalShield(int itemID) {
    if (auto item = ConfigDataHelper::GetArmorById(itemID)) ShowArsenalShield(item);
}
void C_UIManager::ShowArsenalShield(Ref<Armor> item) { ShowArsenalShield(item, nullptr); }
// The info may be null, as it is from the shorter overloads. It is set all the same, so that no
// ArmorInfo from an earlier armour stays beside the new one.
void C_UIManager::ShowArsenalShield(Ref<Armor> item, Ref<ArmorInfo> itemInfo) {
    auto fill = [&](auto& layer) {
        auto screen = outputs<SocketO_LArsenalShield>(layer);
        screen->SetArmorInfo->Set(itemInfo);
        screen->SetArmor->Set(item);
    };
    raiseOrOpen(shield, fill);
}
void C_UIManager::HideArsenalShield() { close(shield); }

// The layer's HideThis is tied to the screen's OnBack and not to HideArsenalTurret. What closes
// the layer is the screen's own HideThis, further down in the table.
static const Screen turret("E_LArsenalTurret", Opening | Closing | OwnWayOut, R"(
    C_TMK_UI_Layer.SocketO -> C_LArsenalTurret.SocketO: HideThis>OnBack
    C_LArsenalTurret.SocketI -> UIManager.SocketI: GetAccount BuyTurret EquipTurret UpgradeTurret
        UpgradeAllTurret UnlockUpgradeTurret GetLayer GetFileInfos
    C_LArsenalTurret.SocketO -> UIManager.SocketO: ShowPopupConfirm ShowPopupOk ShowPopupUpgrade
        ShowDownloadAssetBundleStatus HideThis>HideArsenalTurret ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener
    UIManager.SocketO -> C_LArsenalTurret.SocketO: OnTurretChanged
    ---
    C_LArsenalTurret.SocketO -> UIManager.topbar?.C_Topbar.SocketO: ViewWeapon
    UIManager.SocketO -> C_LArsenalTurret.SocketO: LayerCreate LayerReCreate LayerDestroy
)");

void C_UIManager::ShowArsenalTurret(int itemID) {
    if (auto item = ConfigDataHelper::GetTurretById(itemID)) ShowArsenalTurret(item);
}
void C_UIManager::ShowArsenalTurret(Ref<Turret> item) { ShowArsenalTurret(item, nullptr); }
// Keeps the order of the shield: first the info, even a null one, then the turret it belongs to.
void C_UIManager::ShowArsenalTurret(Ref<Turret> item, Ref<TurretInfo> itemInfo) {
    auto fill = [&](auto& layer) {
        auto screen = outputs<SocketO_LArsenalTurret>(layer);
        screen->SetTurretInfo->Set(itemInfo);
        screen->SetTurret->Set(item);
    };
    raiseOrOpen(turret, fill);
}
void C_UIManager::HideArsenalTurret() { close(turret); }

// Upgrades are the only changes this table lets the screen request. Unlike those of the shield and
// the turret it links no buying, equipping or unlocking, and a button for one of these would need
// its socket named here first.
static const Screen supporter("E_LArsenalSupporter", Opening | Closing | OwnWayOut, R"(
    C_TMK_UI_Layer.SocketO -> C_LArsenalSupporter.SocketO: HideThis>OnBack
    C_LArsenalSupporter.SocketI -> UIManager.SocketI: GetAccount UpgradeSupporter UpgradeAllSupporter
        GetLayer GetFileInfos
    C_LArsenalSupporter.SocketO -> UIManager.SocketO: ShowPopupConfirm ShowPopupOk ShowPopupUpgrade
        ShowDownloadAssetBundleStatus HideThis>HideArsenalSupporter ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener
    UIManager.SocketO -> C_LArsenalSupporter.SocketO: OnSupporterChanged
    ---
    C_LArsenalSupporter.SocketO -> UIManager.topbar?.C_Topbar.SocketO: ViewWeapon
    UIManager.SocketO -> C_LArsenalSupporter.SocketO: LayerCreate LayerReCreate LayerDestroy
)");

void C_UIManager::ShowArsenalSupporter(int itemID) {
    if (auto item = ConfigDataHelper::GetSupporterById(itemID)) ShowArsenalSupporter(item);
}
void C_UIManager::ShowArsenalSupporter(Ref<Supporter> item) { ShowArsenalSupporter(item, nullptr); }
// Both values are set on every fill, for the same reason as with the shield: the supporter must
// not meet the info of another one.
void C_UIManager::ShowArsenalSupporter(Ref<Supporter> item, Ref<SupporterInfo> itemInfo) {
    auto fill = [&](auto& layer) {
        auto screen = outputs<SocketO_LArsenalSupporter>(layer);
        screen->SetSupporterInfo->Set(itemInfo);
        screen->SetSupporter->Set(item);
    };
    raiseOrOpen(supporter, fill);
}
void C_UIManager::HideArsenalSupporter() { close(supporter); }

// ---- the loadout for a battle, and popups

static const Screen backpack("E_LBackpack", R"(
    C_LBackpack.SocketO -> UIManager.SocketO: HideThis>HideBackpack ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowArsenalWithTab ShowPopupBuyBooster ShowPopupBuyTicket
        ShowPopupOk ShowArsenalSupporterWithID ChooseTabTicket ChooseTicket EquipTicket
    UIManager.SocketO -> C_LBackpack.SocketO: OnSupporterChanged OnBoosterChanged OnTicketChanged
    C_LBackpack.SocketI -> UIManager.SocketI: GetAccount GetProfile BuyBooster GetTicket BuyTicket
        EquipTicket EquipBooster UpdateWeaponEquipped
)");

// Needs no fill, because the screen asks for its content itself through GetAccount, GetProfile and
// GetTicket.
void C_UIManager::ShowBackpack() { open(backpack); }
void C_UIManager::HideBackpack() { close(backpack); }

// The layer's HideThis and the popup's own both lead to HidePopupUpgrade. That matters because
// this method also takes listeners off, which a way out past it would leave connected.
static const Screen upgrade("E_LPopupUpgrade", OwnWayOut, R"(
    C_TMK_UI_Layer.SocketO -> UIManager.SocketO: HideThis>HidePopupUpgrade
    C_LPopupUpgrade.SocketO -> UIManager.SocketO: HideThis>HidePopupUpgrade ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowPopupConfirm
    C_LPopupUpgrade.SocketI -> UIManager.SocketI: GetAccount AdUpgradeRateWeapon UpgradeWeapon
        AdUpgradeRateArmor UpgradeArmor AdUpgradeRateTurret UpgradeTurret AdUpgradeRateSupporter
        UpgradeSupporter
)");

// The id, the accessory type and the collect type travel in one call, so the popup never sees a
// new id with the types of the item before.
void C_UIManager::ShowPopupUpgrade(int itemId, AccessoryType accessoryType, CollectItemType collectItemType) {
    auto layer = open(upgrade, [&](auto& popup) {
        outputs<SocketO_LPopupUpgrade>(popup)->SetItemInfo->Call(itemId, accessoryType, collectItemType);
    });
    // An upgrade shows at once on the screen below.
    auto below = layer ? find(accessory) : nullptr;
    // Without a new layer or an open weapon screen there is nothing to connect. An armour upgraded
    // from the shield screen, with no weapon screen open, gets a popup that works alone.
    if (below)
        outputs<SocketO_LPopupUpgrade>(*layer)->OnWeaponChange2->connect(
            outputs<SocketO_LArsenalAccessory>(*below)->OnWeaponChange2->operation());
}
// Takes the listeners off while the popup can still be found, then closes it. With no popup open
// the first step is skipped.
void C_UIManager::HidePopupUpgrade() {
    if (auto popup = find(upgrade))
        outputs<SocketO_LPopupUpgrade>(*popup)->OnWeaponChange2->RemoveAllListener();
    close(upgrade);
}

static const Screen recommended("E_LPopupRecommended", Nothing, R"(
    C_LPopupRecommended.SocketI -> UIManager.SocketI: GetAccount GetProfile GetWeaponEvents EquipWeapon
        EquipArmor EquipTurret GetFileInfos GetPlayerOffer BuyTurret BuyWeapon GetProduct GetInitIAP
    C_LPopupRecommended.SocketO -> UIManager.SocketO: HideThis>HidePopupRecommended ShowPopupOk
        ShowPopupConfirm ShowDownloadAssetBundleStatus ShowMatchMaking ShowArsenalTurretWithID
        ShowArsenalShieldWithID ShowArsenalAccessory ShowArsenalAccessoryAndBuyAmmo ShowArsenalWithTab
        ShowPopupBuyAmmo RequestBuyItem InitIAPProduct
    UIManager.SocketO -> C_LPopupRecommended.SocketO: OnWeaponChange>OnWeaponChanged OnTurretChanged
        InitIAPComplete
)");

// The campaign and the wish to play regardless go over in a single call, before which the popup
// has no campaign from here.
void C_UIManager::ShowPopupRecommended(Ref<CampaignConfig> campaignConfig, bool forcePlay) {
    open(recommended, [&](auto& popup) {
        outputs<SocketO_LPopupRecommended>(popup)->UpdateCampaignInfo->Call(campaignConfig, forcePlay);
    });
}
void C_UIManager::HidePopupRecommended() { close(recommended); }

// Besides its own buttons the popup can be filled from outside: the tutorial sends AddAmmoToBuy to
// the manager, and this table passes it on. BuyAmmoSuccess goes the opposite way, through the
// manager to the tutorial.
static const Screen buyAmmo("E_LPopupBuyAmmo", Opening | OwnWayOut, R"(
    C_LPopupBuyAmmo.SocketI -> UIManager.SocketI: GetAccount BuyAmmo GetLayer
    C_TMK_UI_Layer.SocketO -> UIManager.SocketO: HideThis>HidePopupBuyAmmo
    C_LPopupBuyAmmo.SocketO -> UIManager.SocketO: HideThis>HidePopupBuyAmmo ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowPopupOk ShowPopupConfirm BuyAmmoSuccess
    UIManager.SocketO -> C_LPopupBuyAmmo.SocketO: AddAmmoToBuy
)");

// The popup has an ammunition holder of the same type as the one on the weapon screen, so the
// weapon is set in the same way on both.
void C_UIManager::ShowPopupBuyAmmo(Ref<Weapon> weapon) {
    auto layer = open(
        buyAmmo, [&](auto& popup) { outputs<SocketO_LArsenalAccessoryAmmo>(popup)->SetWeapon->Set(weapon); });
    // A purchase shows at once on the screen below.
    auto below = layer ? find(accessory) : nullptr;
    // Opened with no weapon screen beneath, the popup still sells, and there is no list to bring
    // up to date.
    if (!below) return;
    // This is the popup's event, taken by reference: what is connected to it below hangs on the
    // popup, not on a copy.
    auto& sold = *outputs<SocketO_LArsenalAccessoryAmmo>(*layer)->OnWeaponChange;
    sold.connect(outputs<SocketO_LArsenalAccessory>(*below)->OnWeaponChange->operation());
    // Runs on a later purchase, when this method has long returned, so it keeps the list's socket
    // and the weapon itself instead of references to locals. Setting the same weapon again makes
    // the list below take in the bought ammunition.
    sold.AddListener([list = outputs<SocketO_LArsenalAccessoryAmmo>(*below)->SetWeapon,
                      weapon](List<Ref<WeaponInfo>>) { list->Set(weapon); });
}
// The link is cut only if both ends are there. With the weapon screen already gone, or no popup
// open, the method goes straight on to close.
void C_UIManager::HidePopupBuyAmmo() {
    auto popup = find(buyAmmo), below = find(accessory);
    if (popup && below)
        outputs<SocketO_LArsenalAccessoryAmmo>(*popup)->OnWeaponChange->disconnect(
            outputs<SocketO_LArsenalAccessory>(*below)->OnWeaponChange->operation());
    close(buyAmmo);
}

}
