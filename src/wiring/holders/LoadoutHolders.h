#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the loadout, upgrade and recommended-gear popups.
namespace game {

struct SocketI_LBackpack : Holder {
    HOLDER(SocketI_LBackpack);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(BuyBooster, TED_ReturnMessage<Ref<BuyBoosterRequestData>, Response<BuyBoosterResponseData>>);
    SOCKET(GetTicket, TED_ReturnMessage<Response<GetTicketResponseData>>);
    SOCKET(BuyTicket, TED_ReturnMessage<Ref<BuyTicketRequestData>, Response<BuyTicketResponseData>>);
    SOCKET(EquipTicket, TED_ReturnMessage<Ref<EquipTicketRequestData>, Response<EquipTicketResponseData>>);
    SOCKET(EquipBooster, TED_ReturnMessage<Ref<EquipBoosterRequestData>, Response<EquipBoosterResponseData>>);
    SOCKET(UpdateWeaponEquipped, TED_ReturnMessage<Ref<UpdateWeaponEquippedRequestData>, Response<Record>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
};

struct SocketO_LBackpack : SocketO_Layer {
    HOLDER(SocketO_LBackpack, SocketO_Layer);
    SOCKET(OnSupporterChanged, TED_CallMessage<List<Ref<SupporterInfo>>>);
    SOCKET(OnBoosterChanged, TED_CallMessage<List<Ref<BoosterInfo>>>);
    SOCKET(OnTicketChanged, TED_CallMessage<List<Ref<TicketInfo>>>);
    SOCKET(ShowArsenalWithTab, TED_VoidMessage<int, ArsenalTab>);  // item id and tab
    SOCKET(ShowPopupBuyTicket, TED_VoidMessage<Ref<Ticket>>);
    SOCKET(ShowPopupBuyBooster, TED_VoidMessage<Ref<Booster>>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowArsenalSupporterWithID, TED_VoidMessage<int>);
    SOCKET(ChooseTabTicket, TED_VoidMessage<>);  // tutorial progress: ticket tab shown
    SOCKET(ChooseTicket, TED_VoidMessage<>);     // tutorial progress: ticket picked
    SOCKET(EquipTicket, TED_VoidMessage<>);      // tutorial progress: ticket equipped
};

struct SocketI_LPopupUpgrade : Holder {
    HOLDER(SocketI_LPopupUpgrade);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(UpgradeWeapon,
           TED_ReturnMessage<Ref<UpgradeWeaponRequestData>, Response<UpgradeWeaponResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateWeapon,
           TED_ReturnMessage<Ref<AdUpgradeRateWeaponRequestData>, Response<AdUpgradeRateWeaponResponseData>>);
    SOCKET(UpgradeArmor, TED_ReturnMessage<Ref<UpgradeArmorRequestData>, Response<UpgradeArmorResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateArmor,
           TED_ReturnMessage<Ref<AdUpgradeRateArmorRequestData>, Response<AdUpgradeRateArmorResponseData>>);
    SOCKET(UpgradeTurret,
           TED_ReturnMessage<Ref<UpgradeTurretRequestData>, Response<UpgradeTurretResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateTurret,
           TED_ReturnMessage<Ref<AdUpgradeRateTurretRequestData>, Response<AdUpgradeRateTurretResponseData>>);
    SOCKET(UpgradeSupporter,
           TED_ReturnMessage<Ref<UpgradeSupporterRequestData>, Response<UpgradeSupporterResponseData>>);
    // an advert raises the upgrade chance
    SOCKET(AdUpgradeRateSupporter, TED_ReturnMessage<Ref<AdUpgradeRateSupporterRequestData>,
                                                     Response<AdUpgradeRateSupporterResponseData>>);
};

struct SocketO_LPopupUpgrade : SocketO_Layer {
    HOLDER(SocketO_LPopupUpgrade, SocketO_Layer);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    // item id, weapon slot, kind of item
    SOCKET(SetItemInfo, TED_CallMessage<int, AccessoryType, CollectItemType>);
    // weapons and a flag, after an upgrade
    SOCKET(OnWeaponChange2, TED_VoidMessage<List<Ref<WeaponInfo>>, bool>);
};

struct SocketI_LPopupRecommended : Holder {
    HOLDER(SocketI_LPopupRecommended);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
    SOCKET(GetWeaponEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(EquipWeapon, TED_ReturnMessage<int, Response<EquipWeaponResponseData>>);
    SOCKET(EquipArmor, TED_ReturnMessage<int, Response<EquipArmorResponseData>>);
    SOCKET(EquipTurret, TED_ReturnMessage<int, Response<EquipTurretResponseData>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);  // running events and offers
    SOCKET(BuyTurret, TED_ReturnMessage<int, bool, Response<BuyTurretResponseData>>);
    SOCKET(BuyWeapon, TED_ReturnMessage<Ref<BuyWeaponRequestData>, Response<BuyWeaponResponseData>>);
    SOCKET(GetProduct, TED_ReturnMessage<List<Ref<Product>>>);
    SOCKET(GetInitIAP, TED_ReturnMessage<bool>);  // has the store start been tried
};

struct SocketO_LPopupRecommended : SocketO_Layer {
    HOLDER(SocketO_LPopupRecommended, SocketO_Layer);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(OnWeaponChanged, TED_CallMessage<List<Ref<WeaponInfo>>>);
    SOCKET(OnArmorChanged, TED_CallMessage<List<Ref<ArmorInfo>>>);
    SOCKET(OnTurretChanged, TED_CallMessage<List<Ref<TurretInfo>>>);
    SOCKET(UpdateItems, TED_CallMessage<List<int>, List<int>>);
    SOCKET(UpdateCampaignInfo, TED_CallMessage<Ref<CampaignConfig>, bool>);
    SOCKET(UpdateDunecrestInfo, TED_CallMessage<Ref<ModeDunecrestConfig>, int, bool>);
    SOCKET(UpdateDunecrestInfo2, TED_CallMessage<Ref<ModeDunecrestConfig>, int, bool>);
    SOCKET(UpdateHuntingInfo, TED_CallMessage<Ref<ModeHuntingConfig>, bool>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    // package, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);  // loading-map screen, which starts the battle
    SOCKET(ShowPopupBuyAmmo, TED_VoidMessage<Ref<Weapon>>);
    // true opens on the ammunition purchase
    SOCKET(ShowArsenalAccessoryAndBuyAmmo, TED_VoidMessage<Ref<Weapon>, bool>);
    SOCKET(ShowArsenalAccessory, TED_VoidMessage<Ref<Weapon>>);
    SOCKET(ShowArsenalShieldWithID, TED_VoidMessage<int>);
    SOCKET(ShowArsenalTurretWithID, TED_VoidMessage<int>);
    SOCKET(ShowArsenalWithTab, TED_VoidMessage<int, ArsenalTab>);  // item id and tab
    SOCKET(SelectCampaign, TED_CallMessage<Ref<CampaignConfig>>);
    SOCKET(GetRecommendedEnable, TED_ReturnMessage<bool>);       // is recommended gear on offer
    SOCKET(RequestBuyItem, TED_VoidMessage<Ref<ShopItemInfo>>);  // real-money purchase of a shop item
    SOCKET(InitIAPProduct, TED_VoidMessage<>);   // starts the store with the configured products
    SOCKET(InitIAPComplete, TED_CallMessage<>);  // store is ready
};

}
