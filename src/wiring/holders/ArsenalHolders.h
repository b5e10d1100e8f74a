/*
 * Declares what the arsenal, the accessory screen and the ammunition panel ask for, raise and
 * handle. The SocketI holders consist of queries, while the SocketO holders add a screen's own
 * messages to those inherited from SocketO_Layer. Several names join the holders: what one lists
 * as an event, another lists as a command.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the arsenal and the accessory screen.
namespace game {

struct SocketI_LArsenal : Holder {
    HOLDER(SocketI_LArsenal);
    QUERIES(GetAccount, GetProfile, GetWeaponEvents, BuyWeapon, EquipWeapon, BuyArmor, EquipArmor,
            UpgradeArmor, UpgradeAllArmor, UnlockUpgradeArmor, BuyBooster, GetLayer, GetCurrentLayer,
            GetFileInfos, GetTicket, BuyTicket, EquipTicket, BuyTurret, EquipTurret, UpgradeTurret,
            UpgradeAllTurret, UnlockUpgradeTurret, GetProduct, GetInitIAP, GetMailPurchases);
};

struct SocketO_LArsenal : SocketO_Layer {
    // The second name repeats the base of the struct, and the two must agree.
    HOLDER(SocketO_LArsenal, SocketO_Layer);
    // The three setters of this group carry a plain id, where the accessory screen also takes the
    // object itself as a Ref.
    SOCKET(SetTurretId, TED_ValueMessage<int>);
    SOCKET(SetArmorId, TED_ValueMessage<int>);
    SOCKET(SetWeaponId, TED_ValueMessage<int>);
    SOCKET(SetTab, TED_ValueMessage<ArsenalTab>);
    EVENTS(ShowPopupConfirm, ShowPopupOk, ShowArsenalAccessory, ShowArsenalShieldWithID,
           ShowArsenalTurretWithID, ShowArsenalSupporterWithID);
    // The six On...Changed names are events of SocketO_DataManager, and as commands here they are
    // the receiving end.
    COMMANDS(OnWeaponChanged, OnArmorChanged, OnBoosterChanged, OnSupporterChanged, OnTicketChanged,
             OnTurretChanged, LayerCreate, LayerDestroy, LayerReCreate);
    EVENTS(ShowDownloadAssetBundleStatus, ShowDownloadAssetBundle);
    COMMANDS(ReShowWeapon);
    EVENTS(ShowPopupBuyTicket, ShowPopupBuyBooster);
    // Differs by one letter from the event ShowDownloadAssetBundleStatus above; this one is a
    // command, that one is raised by the screen.
    COMMANDS(ShowDownloadAssetBundlesStatus);
    EVENTS(RestorePurchases, InitIAPProduct);
    COMMANDS(InitIAPComplete);
    EVENTS(RequestBuyItem);
    // SocketO_DataManager raises this name as an event.
    COMMANDS(OnMailPurchasesResponseDataChange);
};

struct SocketI_LArsenalAccessory : Holder {
    HOLDER(SocketI_LArsenalAccessory);
    QUERIES(GetAccount, GetWeaponEvents, BuyAmmo, BuyWeapon, EquipWeapon, EquipScope, AdUpgradeRateWeapon,
            UpgradeWeapon, UnlockUpgradeWeapon, GetLayer, GetFileInfos, GetProduct, GetInitIAP);
};

struct SocketO_LArsenalAccessory : SocketO_Layer {
    HOLDER(SocketO_LArsenalAccessory, SocketO_Layer);
    QUERIES(GetLayerName);
    SOCKET(SetBuyAmmo, TED_ValueMessage<bool>);  // true opens on the ammunition purchase
    SOCKET(SetWeapon, TED_ValueMessage<Ref<Weapon>>);
    SOCKET(SetWeaponInfo, TED_ValueMessage<Ref<WeaponInfo>>);  // owner's record or none; set before SetWeapon
    SOCKET(SetWeaponId, TED_ValueMessage<int>);
    EVENTS(ShowPopupConfirm, ShowPopupOk);
    // Two commands of almost the same name, so a table can connect them separately. The ammunition
    // holder has OnWeaponChange as an event.
    COMMANDS(OnWeaponChange, OnWeaponChange2);
    EVENTS(ViewWeapon, AddTopBarListener, HideCurrentLayer);
    COMMANDS(OnBack);
    EVENTS(ShowPopupNewFeed, ShowPopupBuyAmmo);
    COMMANDS(LayerCreate, LayerDestroy, LayerReCreate);
    // The tutorial lists ChooseUpgradeAll, UnlockUpgradeWeaponSuccess and EquipWeaponSuccess as
    // commands, so renaming one here parts it from its counterpart there.
    EVENTS(OnPurchaseWeaponSuccess, ShowDownloadAssetBundleStatus, ShowDownloadAssetBundle, ChooseUpgradeAll,
           UnlockUpgradeWeaponSuccess, EquipWeaponSuccess, ShowPopupUpgrade, RestorePurchases,
           InitIAPProduct);
    COMMANDS(InitIAPComplete);
    EVENTS(RequestBuyItem);
    COMMANDS(OnMailPurchasesResponseDataChange);
};

// Of C_LArsenalAccessoryAmmo and C_LPopupBuyAmmo.
struct SocketI_LArsenalAccessoryAmmo : Holder {
    HOLDER(SocketI_LArsenalAccessoryAmmo);
    QUERIES(GetAccount, BuyAmmo, GetLayer);
};

// Of C_LArsenalAccessoryAmmo and C_LPopupBuyAmmo.
struct SocketO_LArsenalAccessoryAmmo : SocketO_Layer {
    HOLDER(SocketO_LArsenalAccessoryAmmo, SocketO_Layer);
    SOCKET(SetWeapon, TED_ValueMessage<Ref<Weapon>>);  // popup: weapon to buy for; panel: no setter
    EVENTS(ShowPopupConfirm, ShowPopupOk, OnWeaponChange);
    // The first is an event of the accessory screen, the second an event of the tutorial.
    COMMANDS(OnPurchaseWeaponSuccess, AddAmmoToBuy);
    // Has its counterpart in a command of the tutorial.
    EVENTS(BuyAmmoSuccess);
};

// Adds one message, the weapon, to what it inherits from SocketO_Layer, and has no SocketI holder
// beside it.
struct SocketO_LArsenalAccessoryHelper : SocketO_Layer {
    HOLDER(SocketO_LArsenalAccessoryHelper, SocketO_Layer);
    SOCKET(SetWeapon, TED_ValueMessage<Ref<Weapon>>);
};

}
