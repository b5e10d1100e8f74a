#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the arsenal and the accessory screen.
namespace game {

struct SocketI_LArsenal : Holder {
    HOLDER(SocketI_LArsenal);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    SOCKET(GetWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(BuyWeapon, TED_ReturnMessage<Ref<BuyWeaponRequestData>, Response<BuyWeaponResponseData>>);
    SOCKET(EquipWeapon, TED_ReturnMessage<int, Response<EquipWeaponResponseData>>);
    SOCKET(BuyArmor, TED_ReturnMessage<int, bool, Response<BuyArmorResponseData>>);
    SOCKET(EquipArmor, TED_ReturnMessage<int, Response<EquipArmorResponseData>>);
    SOCKET(UpgradeArmor, TED_ReturnMessage<Ref<UpgradeArmorRequestData>, Response<UpgradeArmorResponseData>>);
    SOCKET(UpgradeAllArmor,
           TED_ReturnMessage<Ref<UpgradeAllArmorRequestData>, Response<UpgradeAllArmorResponseData>>);
    SOCKET(UnlockUpgradeArmor,
           TED_ReturnMessage<Ref<UnlockUpgradeArmorRequestData>, Response<UnlockUpgradeArmorResponseData>>);
    SOCKET(BuyBooster, TED_ReturnMessage<Ref<BuyBoosterRequestData>, Response<BuyBoosterResponseData>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    SOCKET(GetCurrentLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>>);  // top of the layer stack, or none
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetTicket, TED_ReturnMessage<Response<GetTicketResponseData>>);
    SOCKET(BuyTicket, TED_ReturnMessage<Ref<BuyTicketRequestData>, Response<BuyTicketResponseData>>);
    SOCKET(EquipTicket, TED_ReturnMessage<Ref<EquipTicketRequestData>, Response<EquipTicketResponseData>>);
    SOCKET(BuyTurret, TED_ReturnMessage<int, bool, Response<BuyTurretResponseData>>);
    SOCKET(EquipTurret, TED_ReturnMessage<int, Response<EquipTurretResponseData>>);
    SOCKET(UpgradeTurret,
           TED_ReturnMessage<Ref<UpgradeTurretRequestData>, Response<UpgradeTurretResponseData>>);
    SOCKET(UpgradeAllTurret,
           TED_ReturnMessage<Ref<UpgradeAllTurretRequestData>, Response<UpgradeAllTurretResponseData>>);
    SOCKET(UnlockUpgradeTurret,
           TED_ReturnMessage<Ref<UnlockUpgradeTurretRequestData>, Response<UnlockUpgradeTurretResponseData>>);
    SOCKET(GetProduct, TED_ReturnMessage<List<Ref<Product>>>);
    SOCKET(GetInitIAP, TED_ReturnMessage<bool>);  // has the store start been tried
    SOCKET(GetMailPurchases, TED_ReturnMessage<Response<GetMailPurchaseResponseData>>);
};

struct SocketO_LArsenal : SocketO_Layer {
    HOLDER(SocketO_LArsenal, SocketO_Layer);
    SOCKET(SetTurretId, TED_ValueMessage<int>);
    SOCKET(SetArmorId, TED_ValueMessage<int>);
    SOCKET(SetWeaponId, TED_ValueMessage<int>);
    SOCKET(SetTab, TED_ValueMessage<ArsenalTab>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowArsenalAccessory, TED_VoidMessage<Ref<Weapon>>);
    SOCKET(ShowArsenalShieldWithID, TED_VoidMessage<int>);
    SOCKET(ShowArsenalTurretWithID, TED_VoidMessage<int>);
    SOCKET(ShowArsenalSupporterWithID, TED_VoidMessage<int>);
    SOCKET(OnWeaponChanged, TED_CallMessage<List<Ref<WeaponInfo>>>);
    SOCKET(OnArmorChanged, TED_CallMessage<List<Ref<ArmorInfo>>>);
    SOCKET(OnBoosterChanged, TED_CallMessage<List<Ref<BoosterInfo>>>);
    SOCKET(OnSupporterChanged, TED_CallMessage<List<Ref<SupporterInfo>>>);
    SOCKET(OnTicketChanged, TED_CallMessage<List<Ref<TicketInfo>>>);
    SOCKET(OnTurretChanged, TED_CallMessage<List<Ref<TurretInfo>>>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);   // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    // package, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ReShowWeapon, TED_CallMessage<>);  // weapon or turret bought: redraw the list
    SOCKET(ShowPopupBuyTicket, TED_VoidMessage<Ref<Ticket>>);
    SOCKET(ShowPopupBuyBooster, TED_VoidMessage<Ref<Booster>>);
    SOCKET(ShowDownloadAssetBundlesStatus, TED_CallMessage<List<Text>, bool, Action<void()>>);
    SOCKET(RestorePurchases, TED_VoidMessage<>);
    SOCKET(InitIAPProduct, TED_VoidMessage<>);   // starts the store with the configured products
    SOCKET(InitIAPComplete, TED_CallMessage<>);  // store is ready
    SOCKET(RequestBuyItem, TED_VoidMessage<Ref<ShopItemInfo>>);  // real-money purchase of a shop item
    SOCKET(OnMailPurchasesResponseDataChange, TED_CallMessage<Response<GetMailPurchaseResponseData>>);
};

struct SocketI_LArsenalAccessory : Holder {
    HOLDER(SocketI_LArsenalAccessory);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(BuyAmmo, TED_ReturnMessage<Ref<BuyAmmoRequestData>, Response<BuyAmmoResponseData>>);
    SOCKET(BuyWeapon, TED_ReturnMessage<Ref<BuyWeaponRequestData>, Response<BuyWeaponResponseData>>);
    SOCKET(EquipWeapon, TED_ReturnMessage<int, Response<EquipWeaponResponseData>>);
    SOCKET(EquipScope, TED_ReturnMessage<int, int, Response<EquipScopeResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateWeapon,
           TED_ReturnMessage<Ref<AdUpgradeRateWeaponRequestData>, Response<AdUpgradeRateWeaponResponseData>>);
    SOCKET(UpgradeWeapon,
           TED_ReturnMessage<Ref<UpgradeWeaponRequestData>, Response<UpgradeWeaponResponseData>>);
    SOCKET(UnlockUpgradeWeapon,
           TED_ReturnMessage<Ref<UnlockUpgradeWeaponRequestData>, Response<UnlockUpgradeWeaponResponseData>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetProduct, TED_ReturnMessage<List<Ref<Product>>>);
    SOCKET(GetInitIAP, TED_ReturnMessage<bool>);  // has the store start been tried
};

struct SocketO_LArsenalAccessory : SocketO_Layer {
    HOLDER(SocketO_LArsenalAccessory, SocketO_Layer);
    SOCKET(GetLayerName, TED_ReturnMessage<Text>);  // for the top bar
    SOCKET(SetBuyAmmo, TED_ValueMessage<bool>);     // true opens on the ammunition purchase
    SOCKET(SetWeapon, TED_ValueMessage<Ref<Weapon>>);
    SOCKET(SetWeaponInfo, TED_ValueMessage<Ref<WeaponInfo>>);  // owner's record or none; set before SetWeapon
    SOCKET(SetWeaponId, TED_ValueMessage<int>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(OnWeaponChange, TED_CallMessage<List<Ref<WeaponInfo>>>);
    // weapons and a flag, after an upgrade
    SOCKET(OnWeaponChange2, TED_CallMessage<List<Ref<WeaponInfo>>, bool>);
    SOCKET(ViewWeapon, TED_VoidMessage<bool>);  // 3D view on or off
    SOCKET(AddTopBarListener, TED_VoidMessage<Action<void()>, Text>);
    SOCKET(HideCurrentLayer, TED_VoidMessage<>);  // same as the top bar's close control
    SOCKET(OnBack, TED_CallMessage<>);            // leaves a sub-view, else closes the screen
    SOCKET(ShowPopupNewFeed, TED_VoidMessage<>);
    SOCKET(ShowPopupBuyAmmo, TED_VoidMessage<Ref<Weapon>>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);   // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(OnPurchaseWeaponSuccess, TED_VoidMessage<Ref<Weapon>>);
    // package, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ChooseUpgradeAll, TED_VoidMessage<int>);  // tutorial progress: upgrade-all pressed
    // tutorial progress: upgrade unlocked
    SOCKET(UnlockUpgradeWeaponSuccess, TED_VoidMessage<Ref<UnlockUpgradeWeaponRequestData>>);
    SOCKET(EquipWeaponSuccess, TED_VoidMessage<int>);  // tutorial progress: weapon equipped
    // item id, weapon slot, kind of item
    SOCKET(ShowPopupUpgrade, TED_VoidMessage<int, AccessoryType, CollectItemType>);
    SOCKET(RestorePurchases, TED_VoidMessage<>);
    SOCKET(InitIAPProduct, TED_VoidMessage<>);  // starts the store with the configured products
    SOCKET(InitIAPComplete, TED_CallMessage<>);
    SOCKET(RequestBuyItem, TED_VoidMessage<Ref<ShopItemInfo>>);  // real-money purchase of a shop item
    SOCKET(OnMailPurchasesResponseDataChange, TED_CallMessage<Response<GetMailPurchaseResponseData>>);
};

// Of C_LArsenalAccessoryAmmo and C_LPopupBuyAmmo.
struct SocketI_LArsenalAccessoryAmmo : Holder {
    HOLDER(SocketI_LArsenalAccessoryAmmo);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(BuyAmmo, TED_ReturnMessage<Ref<BuyAmmoRequestData>, Response<BuyAmmoResponseData>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
};

// Of C_LArsenalAccessoryAmmo and C_LPopupBuyAmmo.
struct SocketO_LArsenalAccessoryAmmo : SocketO_Layer {
    HOLDER(SocketO_LArsenalAccessoryAmmo, SocketO_Layer);
    SOCKET(SetWeapon, TED_ValueMessage<Ref<Weapon>>);  // popup: weapon to buy for; panel: no setter
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(OnWeaponChange, TED_VoidMessage<List<Ref<WeaponInfo>>>);
    SOCKET(OnPurchaseWeaponSuccess, TED_CallMessage<Ref<Weapon>>);
    SOCKET(AddAmmoToBuy, TED_CallMessage<int>);  // tutorial adds this amount to the popup's first row
    SOCKET(BuyAmmoSuccess, TED_VoidMessage<>);   // tutorial progress: ammunition bought
};

struct SocketO_LArsenalAccessoryHelper : SocketO_Layer {
    HOLDER(SocketO_LArsenalAccessoryHelper, SocketO_Layer);
    SOCKET(SetWeapon, TED_ValueMessage<Ref<Weapon>>);
};

}
