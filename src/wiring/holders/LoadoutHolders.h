/*
 * Declares, for three screens, a pair of structs that list the messages the screen exchanges with
 * the rest of the program. The SocketI_ struct lists the queries a screen asks; the SocketO_
 * struct lists the events it sends out and the commands it takes in, on top of what SocketO_Layer
 * brings. QUERIES, COMMANDS and EVENTS are given bare names, so the message types come from
 * elsewhere, while SOCKET spells the type out in place.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the loadout, upgrade and recommended-gear popups.
namespace game {

struct SocketI_LBackpack : Holder {
    HOLDER(SocketI_LBackpack);
    QUERIES(GetAccount, BuyBooster, GetTicket, BuyTicket, EquipTicket, EquipBooster, UpdateWeaponEquipped,
            GetProfile);
};

struct SocketO_LBackpack : SocketO_Layer {
    // The second argument repeats the base class; structs that derive straight from Holder leave
    // it out. Change both together if the base changes.
    HOLDER(SocketO_LBackpack, SocketO_Layer);
    COMMANDS(OnSupporterChanged, OnBoosterChanged, OnTicketChanged);
    EVENTS(ShowArsenalWithTab, ShowPopupBuyTicket, ShowPopupBuyBooster, ShowPopupOk,
           ShowArsenalSupporterWithID, ChooseTabTicket, ChooseTicket);
    // Shares its name with the query in SocketI_LBackpack but is a separate member with its own
    // type, so the holder decides which of the two is meant.
    SOCKET(EquipTicket, TED_VoidMessage<>);  // tutorial progress: ticket equipped
};

struct SocketI_LPopupUpgrade : Holder {
    HOLDER(SocketI_LPopupUpgrade);
    QUERIES(GetAccount, UpgradeWeapon, AdUpgradeRateWeapon, UpgradeArmor, AdUpgradeRateArmor, UpgradeTurret,
            AdUpgradeRateTurret, UpgradeSupporter, AdUpgradeRateSupporter);
};

struct SocketO_LPopupUpgrade : SocketO_Layer {
    HOLDER(SocketO_LPopupUpgrade, SocketO_Layer);
    EVENTS(ShowPopupConfirm);
    COMMANDS(SetItemInfo);
    // Sent out, in spite of its On prefix, which elsewhere here marks commands such as
    // OnWeaponChanged.
    EVENTS(OnWeaponChange2);
};

struct SocketI_LPopupRecommended : Holder {
    HOLDER(SocketI_LPopupRecommended);
    QUERIES(GetAccount, GetProfile, GetWeaponEvents, EquipWeapon, EquipArmor, EquipTurret, GetFileInfos,
            GetPlayerOffer, BuyTurret, BuyWeapon, GetProduct, GetInitIAP);
};

struct SocketO_LPopupRecommended : SocketO_Layer {
    HOLDER(SocketO_LPopupRecommended, SocketO_Layer);
    EVENTS(ShowPopupOk);
    COMMANDS(OnWeaponChanged, OnArmorChanged, OnTurretChanged, UpdateItems, UpdateCampaignInfo,
             UpdateDunecrestInfo, UpdateDunecrestInfo2, UpdateHuntingInfo);
    EVENTS(ShowPopupConfirm, ShowDownloadAssetBundleStatus, ShowMatchMaking, ShowPopupBuyAmmo,
           ShowArsenalAccessoryAndBuyAmmo, ShowArsenalAccessory, ShowArsenalShieldWithID,
           ShowArsenalTurretWithID, ShowArsenalWithTab);
    SOCKET(SelectCampaign, TED_CallMessage<Ref<CampaignConfig>>);
    QUERIES(GetRecommendedEnable);
    // The purchase start-up is a round trip: InitIAPProduct goes out here and InitIAPComplete
    // comes back as a command. SocketO_Purchaser has the same two names with the kinds reversed.
    EVENTS(RequestBuyItem, InitIAPProduct);
    COMMANDS(InitIAPComplete);
};

}
