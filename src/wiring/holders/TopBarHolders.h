#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of the top bar, the model previews and small layers.
namespace game {

struct SocketI_Topbar : Holder {
    HOLDER(SocketI_Topbar);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(CheckLevelUp, TED_ReturnMessage<Response<IntResponseData>>);
    SOCKET(LevelUpReward, TED_ReturnMessage<Response<LevelUpRewardResponseData>>);
    SOCKET(GetCurrentLayer, TED_ReturnMessage<Ref<E_TMK_UI_Layer>>);  // top of the layer stack, or none
    SOCKET(TutorialReward, TED_ReturnMessage<Response<ClaimRewardsResponseData>>);
    // country of the device into the account
    SOCKET(UpdateRegion, TED_ReturnMessage<Response<UpdateCountryResponseData>>);
    SOCKET(GetEnergy, TED_ReturnMessage<bool, Response<GetEnergyResponseData>>);  // true forces a new fetch
    SOCKET(GetSubscription,
           TED_ReturnMessage<Ref<GetSubscriptionRequestData>, Response<GetSubscriptionResponseData>>);
};

struct SocketO_Topbar : Holder {
    HOLDER(SocketO_Topbar);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was opened
    // an open layer was brought back to the front
    SOCKET(LayerReCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was closed
    SOCKET(HideLayerT, TED_StackMessage<>);
    SOCKET(HideLayerName, TED_StackMessage<Text>);  // close actions by layer name; publishing runs the newest
    SOCKET(ShowPopupLevelUp, TED_VoidMessage<List<Ref<RewardItem>>, int>);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(ShowPopupRewardWithContent, TED_VoidMessage<List<Ref<RewardItem>>, Text>);
    SOCKET(ShowProfile, TED_VoidMessage<>);
    SOCKET(ShowEnergy, TED_VoidMessage<>);
    SOCKET(ShowSetting, TED_VoidMessage<>);
    SOCKET(ViewWeapon, TED_CallMessage<bool>);  // 3D view on or off
    SOCKET(ShowLeaderBoard, TED_VoidMessage<>);
    SOCKET(HideCurrentLayer, TED_CallMessage<>);  // runs the newest close action
    SOCKET(ShowCharacterModel, TED_CallMessage<>);
    SOCKET(OnAccountDataChange, TED_CallMessage<Response<GetAccountResponseData>>);
    SOCKET(HideThis, TED_VoidMessage<>);  // player joins a room: bar is to go
    SOCKET(ShowSlotMachine, TED_VoidMessage<>);
    SOCKET(ShowTutorial, TED_VoidMessage<>);
    SOCKET(ShowLoading, TED_VoidMessage<>);  // server call begins
    SOCKET(HideLoading, TED_VoidMessage<>);  // server call over
    SOCKET(RequestShow_CreateNameRegion, TED_VoidMessage<>);
    SOCKET(ShowUpdateNameAndRegion, TED_VoidMessage<>);
    SOCKET(OnExpChanged, TED_CallMessage<int>);
    SOCKET(OnEnergyChanged, TED_CallMessage<Ref<GetEnergyResponseData>>);
    // main menu is to fetch profile and events anew
    SOCKET(GetProfileAndEvent, TED_VoidMessage<>);
    SOCKET(ShowPopupOkWithAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    // packages to fetch, action when present
    SOCKET(ShowDownloadAssetBundles, TED_VoidMessage<List<Text>, Action<void()>>);
    SOCKET(SetLayerName, TED_CallMessage<Text>);  // title in the top bar
};

// Of C_Currency.
struct SocketI_CCurrency : Holder {
    HOLDER(SocketI_CCurrency);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetGoldEvents, TED_ReturnMessage<List<Ref<EventData>>>);
    SOCKET(GetSpecialEvents, TED_ReturnMessage<List<Ref<EventData>>>);
};

// Of C_Currency.
struct SocketO_CCurrency : Holder {
    HOLDER(SocketO_CCurrency);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);
    SOCKET(OnCurrencyChange, TED_CallMessage<int64_t, int64_t>);  // gold, then cash
    SOCKET(ShowCashShop, TED_VoidMessage<ShopTab::Tabs, int>);    // shop tab and item id
    SOCKET(ShowCharacterModel, TED_CallMessage<>);
};

// Of C_CharacterRender and C_TurretRender.
struct SocketI_CharacterRender : Holder {
    HOLDER(SocketI_CharacterRender);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetProfile, TED_ReturnMessage<Response<GetProfileResponseData>>);
};

// Of C_CharacterRender and C_TurretRender.
struct SocketO_CharacterRender : Holder {
    HOLDER(SocketO_CharacterRender);
    SOCKET(TpdRotateCharacterListener, TED_CallMessage<Vec2>);
    SOCKET(UpdateAccount, TED_CallMessage<Ref<GetAccountResponseData>>);
    SOCKET(OnWeaponChange, TED_CallMessage<List<Ref<WeaponInfo>>>);
    SOCKET(ShowCharacterModel, TED_CallMessage<>);
    SOCKET(ShowCharacterInfo, TED_CallMessage<Ref<WeaponInfo>>);
    // turret with its two weapons
    SOCKET(ShowTurretInfos, TED_CallMessage<Ref<TurretInfo>, Ref<WeaponInfo>, Ref<WeaponInfo>>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);     // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);    // a layer was closed
    SOCKET(ShowArsenal, TED_VoidMessage<int>);                     // item id; opens the arsenal on tab Sniper
    SOCKET(ShowArsenalWithTab, TED_VoidMessage<int, ArsenalTab>);  // item id and tab
    SOCKET(OnWeaponEquippedChanged, TED_CallMessage<int>);         // weapon id
    SOCKET(OnTurretChanged, TED_CallMessage<List<Ref<TurretInfo>>>);
    SOCKET(OnTurretEquippedChanged, TED_CallMessage<int>);
};

struct SocketO_ModelCamera : Holder {
    HOLDER(SocketO_ModelCamera);
    static constexpr bool KeepsMessages = true;
    SOCKET(GetCenterCharacter, TED_ReturnMessage<Ref<SceneObject>>);  // the model in the middle of the view
};

struct SocketO_LBgCenter : SocketO_Layer {
    HOLDER(SocketO_LBgCenter, SocketO_Layer);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);  // a layer was opened
};

struct SocketO_LFeature : SocketO_Layer {
    HOLDER(SocketO_LFeature, SocketO_Layer);
    SOCKET(MessageStatus, TED_CallMessage<int>);  // 0: new map unlocked, 1: special feature unlocked
    SOCKET(OnBack, TED_CallMessage<>);            // as its close button
};

}
