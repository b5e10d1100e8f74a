#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the campaign, turret-defence and hunting screens.
namespace game {

struct SocketI_LCampaign_RightPanel : Holder {
    HOLDER(SocketI_LCampaign_RightPanel);
    // true forces a new fetch
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetRecommendedEnable, TED_ReturnMessage<bool>);  // is recommended gear on offer
};

struct SocketO_LCampaign_RightPanel : SocketO_Layer {
    HOLDER(SocketO_LCampaign_RightPanel, SocketO_Layer);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);  // loading-map screen, which starts the battle
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    // package, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    SOCKET(ShowPopupRecommended, TED_VoidMessage<Ref<CampaignConfig>, bool>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(UpdateCampaignInfo, TED_VoidMessage<Ref<CampaignConfig>, bool>);
    // defence mission on show, for the main menu's gear panel
    SOCKET(UpdateDunecrestInfo, TED_VoidMessage<Ref<ModeDunecrestConfig>, int, bool>);
    // defence mission on show, for the campaign's gear popup
    SOCKET(UpdateDunecrestInfo2, TED_VoidMessage<Ref<ModeDunecrestConfig>, int, bool>);
    SOCKET(UpdateHuntingInfo, TED_VoidMessage<Ref<ModeHuntingConfig>, bool>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was opened
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    SOCKET(ShowCampaignInfo, TED_CallMessage<Ref<CampaignConfig>, int, bool>);
    // defence mission picked
    SOCKET(ShowDunecrestInfo, TED_CallMessage<Ref<ModeDunecrestConfig>, int, bool, ModeType>);
    SOCKET(ShowHuntingInfo, TED_CallMessage<Ref<ModeHuntingConfig>, int, bool>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);  // energy is short
    SOCKET(SelectCampaign, TED_CallMessage<Ref<CampaignConfig>, bool>);
    SOCKET(SelectDunecrest, TED_CallMessage<Ref<ModeDunecrestConfig>, int, bool>);
    SOCKET(SelectHunting, TED_CallMessage<Ref<ModeHuntingConfig>, bool>);
    // is the gear advised for the shown defence mission met
    SOCKET(CheckDunecrestRecommended, TED_ReturnMessage<bool>);
    SOCKET(CheckRankDunecrestRecommended, TED_ReturnMessage<bool>);  // the same question for the ranked mode
    SOCKET(GetScoreRequire, TED_ReturnMessage<int>);                 // score that the shown mission needs
    SOCKET(TutEvent, TED_CallMessage<int>);                          // number of the tutorial step reached
};

struct SocketI_LDunecrest : Holder {
    HOLDER(SocketI_LDunecrest);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);  // running events and offers
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    // progress in turret defence
    SOCKET(GetDunecrestProcess, TED_ReturnMessage<Response<GetDunecrestProcessResponseData>>);
    // gold earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeGold, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
};

struct SocketO_LDunecrest : SocketO_Layer {
    HOLDER(SocketO_LDunecrest, SocketO_Layer);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    SOCKET(ShowPopupRecommended, TED_VoidMessage<Ref<CampaignConfig>, bool>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(UpdateInfo, TED_VoidMessage<Ref<CampaignConfig>, bool>);
    SOCKET(ShowInfo, TED_CallMessage<Ref<CampaignConfig>, int, bool>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);
    // defence mission picked
    SOCKET(ShowDunecrestInfo, TED_VoidMessage<Ref<ModeDunecrestConfig>, int, bool, ModeType>);
    SOCKET(SelectCampaign, TED_CallMessage<Ref<CampaignConfig>, bool>);
    SOCKET(SelectHunting, TED_CallMessage<Ref<ModeHuntingConfig>, bool>);
    SOCKET(OnAccountLevelChange, TED_CallMessage<>);
    SOCKET(ShowPopupOffer, TED_VoidMessage<>);
    SOCKET(ShowPopupFeature, TED_VoidMessage<int>);  // 0: new map unlocked, 1: special feature unlocked
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(ShowCashShop, TED_VoidMessage<ShopTab::Tabs, int>);  // shop tab and item id
    SOCKET(TutEvent, TED_CallMessage<int>);                     // number of the tutorial step reached
};

// Nothing connects the next four.
struct SocketI_LCampaign : Holder {
    HOLDER(SocketI_LCampaign);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
};

struct SocketO_LCampaign : SocketO_Layer {
    HOLDER(SocketO_LCampaign, SocketO_Layer);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    SOCKET(ShowPopupRecommended, TED_VoidMessage<Ref<CampaignConfig>, bool>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(UpdateInfo, TED_VoidMessage<Ref<CampaignConfig>, bool>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(ShowInfo, TED_CallMessage<Ref<CampaignConfig>, int, bool>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);
    SOCKET(SelectCampaign, TED_VoidMessage<Ref<CampaignConfig>, bool>);
    SOCKET(SelectDunecrest, TED_CallMessage<Ref<ModeDunecrestConfig>, bool>);
    SOCKET(SelectHunting, TED_CallMessage<Ref<ModeHuntingConfig>, bool>);
    SOCKET(OnAccountLevelChange, TED_CallMessage<>);
};

struct SocketI_LHunting : Holder {
    HOLDER(SocketI_LHunting);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
};

struct SocketO_LHunting : SocketO_Layer {
    HOLDER(SocketO_LHunting, SocketO_Layer);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    SOCKET(ShowPopupRecommended, TED_VoidMessage<Ref<CampaignConfig>, bool>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(UpdateInfo, TED_VoidMessage<Ref<CampaignConfig>, bool>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(ShowInfo, TED_CallMessage<Ref<CampaignConfig>, int, bool>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);
    SOCKET(SelectCampaign, TED_CallMessage<Ref<CampaignConfig>, bool>);
    SOCKET(SelectDunecrest, TED_CallMessage<Ref<ModeDunecrestConfig>, bool>);
    SOCKET(SelectHunting, TED_VoidMessage<Ref<ModeHuntingConfig>, bool>);
    SOCKET(OnAccountLevelChange, TED_CallMessage<>);
};

}
