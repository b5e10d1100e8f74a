/*
 * Declares the messages of the panel that serves campaign, turret defence and hunting, and of the
 * separate screens for these modes. The panel keeps the modes apart by name, with a Show, an
 * Update and a Select message for each. The separate screens use the shorter ShowInfo and
 * UpdateInfo, since each deals with one mode.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of the campaign, turret-defence and hunting screens.
namespace game {

struct SocketI_LCampaign_RightPanel : Holder {
    HOLDER(SocketI_LCampaign_RightPanel);
    QUERIES(GetEnergy, GetAccount, GetFileInfos, GetRecommendedEnable);
};

struct SocketO_LCampaign_RightPanel : SocketO_Layer {
    HOLDER(SocketO_LCampaign_RightPanel, SocketO_Layer);
    // UpdateDunecrestInfo and UpdateDunecrestInfo2 are two events, so a listener to one does not
    // hear the other.
    EVENTS(ShowMatchMaking, ShowDownloadAssetBundle, ShowDownloadAssetBundleStatus, ShowPopupRecommended,
           ShowPopupOk, UpdateCampaignInfo, UpdateDunecrestInfo, UpdateDunecrestInfo2, UpdateHuntingInfo);
    COMMANDS(LayerCreate, LayerReCreate, LayerDestroy, ShowCampaignInfo, ShowDunecrestInfo, ShowHuntingInfo);
    EVENTS(ShowPopupConfirmWithContentAction, ShowPopupEnergy);
    COMMANDS(SelectCampaign);
    // Spelled out because it carries three arguments: a mode configuration, an int and a bool. The
    // selections beside it are in the plain COMMANDS list.
    SOCKET(SelectDunecrest, TED_CallMessage<Ref<ModeDunecrestConfig>, int, bool>);
    COMMANDS(SelectHunting);
    QUERIES(CheckDunecrestRecommended, CheckRankDunecrestRecommended, GetScoreRequire);
    // The tutorial lists TutEvent as an event, and this is a receiving end.
    COMMANDS(TutEvent);
};

struct SocketI_LDunecrest : Holder {
    HOLDER(SocketI_LDunecrest);
    QUERIES(GetLayer, GetPlayerOffer, GetEnergy, GetAccount, GetFileInfos, GetDunecrestProcess,
            AdRewardFreeGold);
};

struct SocketO_LDunecrest : SocketO_Layer {
    HOLDER(SocketO_LDunecrest, SocketO_Layer);
    EVENTS(ShowMatchMaking, ShowDownloadAssetBundle, ShowDownloadAssetBundleStatus, ShowPopupRecommended,
           ShowPopupOk, UpdateInfo);
    COMMANDS(ShowInfo);
    // ShowDunecrestInfo is an event here and a command on the right panel.
    EVENTS(ShowPopupConfirmWithContentAction, ShowPopupEnergy, ShowDunecrestInfo);
    // The selections of the two other modes arrive as commands; the screen's own is not listed.
    COMMANDS(SelectCampaign, SelectHunting, OnAccountLevelChange);
    EVENTS(ShowPopupOffer, ShowPopupFeature, ShowPopupReward, ShowCashShop);
    COMMANDS(TutEvent);
};

// Nothing connects the next four.
struct SocketI_LCampaign : Holder {
    HOLDER(SocketI_LCampaign);
    QUERIES(GetEnergy, GetAccount, GetFileInfos);
};

// Follows the same pattern as SocketO_LHunting: it raises its own mode's selection and handles
// those of the other two.
struct SocketO_LCampaign : SocketO_Layer {
    HOLDER(SocketO_LCampaign, SocketO_Layer);
    EVENTS(ShowMatchMaking, ShowDownloadAssetBundle, ShowDownloadAssetBundleStatus, ShowPopupRecommended,
           ShowPopupOk, UpdateInfo);
    COMMANDS(LayerCreate, LayerReCreate, LayerDestroy, ShowInfo);
    // SelectCampaign is an event here but a command on the other mode screens.
    EVENTS(ShowPopupConfirmWithContentAction, ShowPopupEnergy, SelectCampaign);
    COMMANDS(SelectDunecrest, SelectHunting, OnAccountLevelChange);
};

struct SocketI_LHunting : Holder {
    HOLDER(SocketI_LHunting);
    QUERIES(GetEnergy, GetAccount, GetFileInfos);
};

struct SocketO_LHunting : SocketO_Layer {
    HOLDER(SocketO_LHunting, SocketO_Layer);
    EVENTS(ShowMatchMaking, ShowDownloadAssetBundle, ShowDownloadAssetBundleStatus, ShowPopupRecommended,
           ShowPopupOk, UpdateInfo);
    COMMANDS(LayerCreate, LayerReCreate, LayerDestroy, ShowInfo);
    EVENTS(ShowPopupConfirmWithContentAction, ShowPopupEnergy);
    COMMANDS(SelectCampaign, SelectDunecrest);
    // The event stands apart from the two selections above, which come from outside.
    EVENTS(SelectHunting);
    COMMANDS(OnAccountLevelChange);
};

}
