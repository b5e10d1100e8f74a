#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the campaign, turret-defence and hunting screens.
namespace game {

struct SocketI_LCampaign_RightPanel : Holder {
    HOLDER(SocketI_LCampaign_RightPanel);
    // true forces a new fetch; never called
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetRecommendedEnable, TED_ReturnMessage<bool>);  // is recommended gear on offer
};

struct SocketO_LCampaign_RightPanel : SocketO_Layer {
    HOLDER(SocketO_LCampaign_RightPanel, SocketO_Layer);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);  // loading-map screen, which starts the battle
    // package to fetch, action when present; never published
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    // package, caption flag (true: loading), action when present
    SOCKET(ShowDownloadAssetBundleStatus, TED_VoidMessage<Text, bool, Action<void()>>);
    SOCKET(ShowPopupRecommended, TED_VoidMessage<Ref<CampaignConfig>, bool>);  // never published
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(UpdateCampaignInfo, TED_VoidMessage<Ref<CampaignConfig>, bool>);  // nothing handles it
    // defence mission on show, for the main menu's gear panel
    SOCKET(UpdateDunecrestInfo, TED_VoidMessage<Ref<ModeDunecrestConfig>, int, bool>);
    // defence mission on show, for the campaign's gear popup
    SOCKET(UpdateDunecrestInfo2, TED_VoidMessage<Ref<ModeDunecrestConfig>, int, bool>);
    SOCKET(UpdateHuntingInfo, TED_VoidMessage<Ref<ModeHuntingConfig>, bool>);  // nothing connects it
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);                 // a layer was opened
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);                 // a layer was closed
    SOCKET(ShowCampaignInfo, TED_CallMessage<Ref<CampaignConfig>, int, bool>);  // no handler
    // defence mission picked
    SOCKET(ShowDunecrestInfo, TED_CallMessage<Ref<ModeDunecrestConfig>, int, bool, ModeType>);
    SOCKET(ShowHuntingInfo, TED_CallMessage<Ref<ModeHuntingConfig>, int, bool>);  // nothing connects it
    // never published
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);                                     // energy is short
    SOCKET(SelectCampaign, TED_CallMessage<Ref<CampaignConfig>, bool>);             // nothing connects it
    SOCKET(SelectDunecrest, TED_CallMessage<Ref<ModeDunecrestConfig>, int, bool>);  // nothing connects it
    SOCKET(SelectHunting, TED_CallMessage<Ref<ModeHuntingConfig>, bool>);           // nothing connects it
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
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);   // running events and offers
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // nothing connects it
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);  // nothing connects it
    // progress in turret defence
    SOCKET(GetDunecrestProcess, TED_ReturnMessage<Response<GetDunecrestProcessResponseData>>);
    // gold earned by an advert; takes the advert unit id
    SOCKET(AdRewardFreeGold, TED_ReturnMessage<Text, Response<ClaimRewardsResponseData>>);
};

struct SocketO_LDunecrest : SocketO_Layer {
    HOLDER(SocketO_LDunecrest, SocketO_Layer);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);                              // nothing connects it
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);  // nothing connects it
    SOCKET(ShowDownloadAssetBundleStatus,
           TED_VoidMessage<Text, bool, Action<void()>>);                       // nothing connects it
    SOCKET(ShowPopupRecommended, TED_VoidMessage<Ref<CampaignConfig>, bool>);  // nothing connects it
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(UpdateInfo, TED_VoidMessage<Ref<CampaignConfig>, bool>);     // nothing connects it
    SOCKET(ShowInfo, TED_CallMessage<Ref<CampaignConfig>, int, bool>);  // nothing connects it
    // nothing connects it
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);  // nothing connects it
    // defence mission picked
    SOCKET(ShowDunecrestInfo, TED_VoidMessage<Ref<ModeDunecrestConfig>, int, bool, ModeType>);
    SOCKET(SelectCampaign, TED_CallMessage<Ref<CampaignConfig>, bool>);    // nothing connects it
    SOCKET(SelectHunting, TED_CallMessage<Ref<ModeHuntingConfig>, bool>);  // nothing connects it
    SOCKET(OnAccountLevelChange, TED_CallMessage<>);
    SOCKET(ShowPopupOffer, TED_VoidMessage<>);
    SOCKET(ShowPopupFeature, TED_VoidMessage<int>);  // 0: new map unlocked, 1: special feature unlocked
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(ShowCashShop, TED_VoidMessage<ShopTab::Tabs, int>);  // shop tab and item id
    SOCKET(TutEvent, TED_CallMessage<int>);                     // number of the tutorial step reached
};

struct SocketI_LCampaign : Holder {
    HOLDER(SocketI_LCampaign);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // nothing connects it
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);      // nothing connects it
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);             // nothing connects it
};

struct SocketO_LCampaign : SocketO_Layer {
    HOLDER(SocketO_LCampaign, SocketO_Layer);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);                              // nothing connects it
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);  // nothing connects it
    SOCKET(ShowDownloadAssetBundleStatus,
           TED_VoidMessage<Text, bool, Action<void()>>);                       // nothing connects it
    SOCKET(ShowPopupRecommended, TED_VoidMessage<Ref<CampaignConfig>, bool>);  // nothing connects it
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);                                // nothing connects it
    SOCKET(UpdateInfo, TED_VoidMessage<Ref<CampaignConfig>, bool>);            // nothing connects it
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);                 // nothing connects it
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);               // nothing connects it
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);                // nothing connects it
    SOCKET(ShowInfo, TED_CallMessage<Ref<CampaignConfig>, int, bool>);         // nothing calls it
    // nothing connects it
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);                                // nothing connects it
    SOCKET(SelectCampaign, TED_VoidMessage<Ref<CampaignConfig>, bool>);        // nothing listens
    SOCKET(SelectDunecrest, TED_CallMessage<Ref<ModeDunecrestConfig>, bool>);  // nothing calls it
    SOCKET(SelectHunting, TED_CallMessage<Ref<ModeHuntingConfig>, bool>);      // nothing connects it
    SOCKET(OnAccountLevelChange, TED_CallMessage<>);                           // nothing calls it
};

struct SocketI_LHunting : Holder {
    HOLDER(SocketI_LHunting);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // nothing connects it
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);      // nothing connects it
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);             // nothing connects it
};

struct SocketO_LHunting : SocketO_Layer {
    HOLDER(SocketO_LHunting, SocketO_Layer);
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);                              // nothing connects it
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);  // nothing connects it
    SOCKET(ShowDownloadAssetBundleStatus,
           TED_VoidMessage<Text, bool, Action<void()>>);                       // nothing connects it
    SOCKET(ShowPopupRecommended, TED_VoidMessage<Ref<CampaignConfig>, bool>);  // nothing connects it
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);                                // nothing connects it
    SOCKET(UpdateInfo, TED_VoidMessage<Ref<CampaignConfig>, bool>);            // nothing connects it
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);                 // nothing connects it
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);               // nothing connects it
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);                // nothing connects it
    SOCKET(ShowInfo, TED_CallMessage<Ref<CampaignConfig>, int, bool>);         // nothing connects it
    // nothing connects it
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);                                // nothing connects it
    SOCKET(SelectCampaign, TED_CallMessage<Ref<CampaignConfig>, bool>);        // nothing calls it
    SOCKET(SelectDunecrest, TED_CallMessage<Ref<ModeDunecrestConfig>, bool>);  // nothing connects it
    SOCKET(SelectHunting, TED_VoidMessage<Ref<ModeHuntingConfig>, bool>);      // nothing listens
    SOCKET(OnAccountLevelChange, TED_CallMessage<>);                           // nothing calls it
};

}
