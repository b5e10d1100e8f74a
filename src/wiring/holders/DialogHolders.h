#pragma once
#include "wiring/holders/LayerHolders.h"

// The messages of message and confirm popups, quests and the tutorial.
namespace game {

struct SocketI_LPopupConfirm : Holder {
    HOLDER(SocketI_LPopupConfirm);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    // names and versions of downloaded files
    SOCKET(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);
};

struct SocketO_LPopupConfirm : SocketO_Layer {
    HOLDER(SocketO_LPopupConfirm, SocketO_Layer);
    SOCKET(QuitGame, TED_CallMessage<>);                     // fills the popup for kind 7
    SOCKET(SignOut, TED_CallMessage<>);                      // fills the popup for kind 1
    SOCKET(MoreGold, TED_CallMessage<>);                     // fills the popup for kind 2
    SOCKET(MoreCash, TED_CallMessage<>);                     // fills the popup for kind 12
    SOCKET(MoreLevel, TED_CallMessage<>);                    // fills the popup for kind 32
    SOCKET(LogginFB, TED_CallMessage<>);                     // fills the popup for kind 4
    SOCKET(LogginGG, TED_CallMessage<>);                     // fills the popup for kind 27
    SOCKET(LogginGC, TED_CallMessage<>);                     // fills the popup for kind 28
    SOCKET(SwitchAccountPopup, TED_CallMessage<>);           // fills the popup for kind 5
    SOCKET(SwitchAnotherAccountHandler, TED_CallMessage<>);  // fills the popup for kind 9
    SOCKET(Cancel, TED_CallMessage<>);
    SOCKET(RequesrSwitchAccount, TED_CallMessage<>);  // leads to RequestSwitchAccount (spelling as given)
    SOCKET(RequestLogginFB, TED_CallMessage<>);       // leads to LinkFacebook
    SOCKET(LinkGoogle, TED_CallMessage<bool>);
    SOCKET(LinkGameCenter, TED_CallMessage<bool>);
    // fills the popup for kinds 6, 29 and 30
    SOCKET(RequestLoadAccount, TED_CallMessage<ConnectSocialType, Action<void()>>);
    SOCKET(LoadOldAccountHandle, TED_CallMessage<>);      // leads to LoadOldAccountFB
    SOCKET(ChooseAccountHandle, TED_CallMessage<>);       // leads to ChooseAnotherAccount
    SOCKET(JoinBattle, TED_CallMessage<Action<void()>>);  // fills the popup for kind 8
    SOCKET(ItemLocked, TED_CallMessage<>);                // fills the popup for kind 13
    SOCKET(ShowSelectMode, TED_VoidMessage<>);            // play-mode screen (E_LBattle)
    SOCKET(ShowSelectMap, TED_VoidMessage<>);             // the maps of ranked battles
    SOCKET(ShowPopupEnergy, TED_VoidMessage<>);           // there is too little for a battle
    SOCKET(ShowMatchMaking, TED_VoidMessage<>);           // loading-map screen, which starts the battle
    SOCKET(HideQuest, TED_VoidMessage<>);
    SOCKET(HideTopbar, TED_VoidMessage<>);  // a battle starts: top bar is to go
    SOCKET(WarningSwitchAccount, TED_CallMessage<>);
    SOCKET(ShowCashShop, TED_VoidMessage<ShopTab::Tabs, int>);    // shop tab and item id
    SOCKET(ShowArsenalPopup, TED_CallMessage<PopupConfirmEnum>);  // fills the popup for kinds 10 and 22 to 25
    SOCKET(ShowUpgradeWeapon, TED_CallMessage<>);                 // fills the popup for kind 16
    SOCKET(ShowUpgradeArmor, TED_CallMessage<>);                  // fills the popup for kind 17
    SOCKET(ShowLanguage, TED_CallMessage<Action<void()>>);        // fills the popup for kind 21
    SOCKET(ShowCashPopup, TED_CallMessage<>);                     // fills the popup for kind 20
    SOCKET(ShowMail, TED_VoidMessage<int>);                       // mail tab
    SOCKET(ShowArsenal, TED_VoidMessage<int>);                    // item id; opens the arsenal on tab Sniper
    SOCKET(ShowArsenalWithTab, TED_VoidMessage<int, ArsenalTab>);  // item id and tab
    SOCKET(ShowAccessories, TED_VoidMessage<int>);                 // weapon id for the accessory screen
    SOCKET(ShowArsenalShieldWithID, TED_VoidMessage<int>);         // armour id
    SOCKET(NetworkError, TED_CallMessage<Action<void()>>);         // fills the popup for kind 19
    SOCKET(UpdateGameVersion, TED_CallMessage<Action<void()>>);    // fills the popup for kind 3
    SOCKET(DownloadMetaData, TED_CallMessage<Action<void()>>);     // fills the popup for kind 18
    // fills the popup for kind 26 (spelling as given)
    SOCKET(SomneError, TED_CallMessage<Text, Action<void()>>);
    SOCKET(QuitBattle, TED_CallMessage<Action<void()>>);  // set-up for leaving a battle
    // fills the popup for kind 0 with plain actions
    SOCKET(UpdateContentAction, TED_CallMessage<Text, Action<void()>, Action<void()>>);
    // fills the popup for kind 0 with bool actions
    SOCKET(UpdateContentIsAction, TED_CallMessage<Text, Action<void(bool)>, Action<void(bool)>>);
    SOCKET(Close, TED_CallMessage<>);  // acts as a press of the close button
    // package to fetch, action when present
    SOCKET(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    // forgets account, mail, energy, gift, chests, tickets, defence progress
    SOCKET(ClearAccountData, TED_VoidMessage<>);
    SOCKET(ResetPve, TED_CallMessage<Action<void()>>);  // fills the popup for kind 31
    SOCKET(GoToMail, TED_CallMessage<>);                // fills the popup for kind 33
};

struct SocketO_LPopupOk : SocketO_Layer {
    HOLDER(SocketO_LPopupOk, SocketO_Layer);
    SOCKET(Content, TED_ValueMessage<Text>);                   // text on show
    SOCKET(SetOKAction, TED_CallMessage<Action<void()>>);      // runs on the OK button
    SOCKET(SetCancelAction, TED_CallMessage<Action<void()>>);  // runs on the close button
};

struct SocketO_LPopupRating : SocketO_Layer {
    HOLDER(SocketO_LPopupRating, SocketO_Layer);
    SOCKET(SaveRate, TED_VoidMessage<bool>);  // rating popup has been seen
};

struct SocketI_LQuest : Holder {
    HOLDER(SocketI_LQuest);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetDailyQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    // main quests; served by GetMainQuest
    SOCKET(GetPlayerQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(ClaimMainQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    SOCKET(ClaimDailyQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    // reward for finishing enough daily quests
    SOCKET(ClaimBigQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    SOCKET(ChangeDailyQuest,
           TED_ReturnMessage<Ref<ChangeDailyQuestRequestData>, Response<ChangeDailyQuestResponseData>>);
    SOCKET(UnlockDailyQuest, TED_ReturnMessage<Ref<UnlockDailyQuestRequestData>, Response<Record>>);
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
};

struct SocketO_LQuest : SocketO_Layer {
    HOLDER(SocketO_LQuest, SocketO_Layer);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowPopupConfirmWithAction, TED_VoidMessage<PopupConfirmEnum, Action<void()>>);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(ShowPopupChangeQuest, TED_VoidMessage<>);
    SOCKET(HidePopupChangeQuest, TED_VoidMessage<>);
    SOCKET(OnMainQuestChange, TED_CallMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnDailyQuestChange, TED_CallMessage<Response<GetQuestsResponseData>>);
};

struct SocketI_LPopupDailyQuest : Holder {
    HOLDER(SocketI_LPopupDailyQuest);
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetDailyQuest, TED_ReturnMessage<Response<GetQuestsResponseData>>);
    SOCKET(ClaimDailyQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
    SOCKET(UnlockDailyQuest, TED_ReturnMessage<Ref<UnlockDailyQuestRequestData>, Response<Record>>);
    // reward for finishing enough daily quests
    SOCKET(ClaimBigQuest, TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>);
};

struct SocketO_LPopupDailyQuest : SocketO_Layer {
    HOLDER(SocketO_LPopupDailyQuest, SocketO_Layer);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowPopupConfirmWithAction, TED_VoidMessage<PopupConfirmEnum, Action<void()>>);
    SOCKET(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    SOCKET(ShowPopupReward, TED_VoidMessage<List<Ref<RewardItem>>>);
    SOCKET(ShowPopupChangeQuest, TED_VoidMessage<>);
    SOCKET(HidePopupChangeQuest, TED_VoidMessage<>);
    SOCKET(OnMainQuestChange, TED_CallMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnDailyQuestChange, TED_CallMessage<Response<GetQuestsResponseData>>);
    SOCKET(OnDailyGiftChanged, TED_CallMessage<Ref<GetDailyGiftResponseData>>);
    // granted items go into the cached account
    SOCKET(AddItemProcess, TED_VoidMessage<List<Ref<RewardItem>>>);
};

struct SocketI_LPopupChangeQuest : Holder {
    HOLDER(SocketI_LPopupChangeQuest);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
};

struct SocketO_LPopupChangeQuest : SocketO_Layer {
    HOLDER(SocketO_LPopupChangeQuest, SocketO_Layer);
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
};

struct SocketI_LTutorial : Holder {
    HOLDER(SocketI_LTutorial);
    static constexpr bool KeepsMessages = true;
    // lowest open layer of exactly this class, or none
    SOCKET(GetLayer, TED_ReturnMessage<const ComponentClass*, Ref<E_TMK_UI_Layer>>);
    SOCKET(GetAccount, TED_ReturnMessage<Response<GetAccountResponseData>>);
    SOCKET(GetTicket, TED_ReturnMessage<Response<GetTicketResponseData>>);
    SOCKET(GetPlayerOffer, TED_ReturnMessage<Response<GetEventsResponseData>>);  // running events and offers
};

struct SocketO_LTutorial : SocketO_Layer {
    HOLDER(SocketO_LTutorial, SocketO_Layer);
    // tutorial progress: upgrade unlocked
    SOCKET(UnlockUpgradeWeaponSuccess, TED_CallMessage<Ref<UnlockUpgradeWeaponRequestData>>);
    SOCKET(ChooseUpgradeAll, TED_CallMessage<int>);  // tutorial progress: upgrade-all pressed
    SOCKET(ChooseModeAndMap, TED_CallMessage<ModeType, int>);
    SOCKET(LayerCreate, TED_CallMessage<Ref<E_TMK_UI_Layer>>);       // a layer was opened
    SOCKET(LayerDestroy, TED_CallMessage<Ref<E_TMK_UI_Layer>>);      // a layer was closed
    SOCKET(SetAsLastSibling, TED_VoidMessage<Ref<E_TMK_UI_Layer>>);  // moves this open layer to the top
    SOCKET(ShowPopupOk, TED_VoidMessage<Text>);
    SOCKET(ShowPopupConfirmWithContentAction, TED_VoidMessage<Text, Action<void()>, Action<void()>>);
    SOCKET(LinkGoogle, TED_VoidMessage<bool>);         // flag: link without asking
    SOCKET(LinkGameCenter, TED_VoidMessage<bool>);     // flag: link without asking
    SOCKET(EquipWeaponSuccess, TED_CallMessage<int>);  // tutorial progress: weapon equipped
    SOCKET(AddAmmoToBuy, TED_VoidMessage<int>);        // tutorial adds this amount to the popup's first row
    SOCKET(BuyAmmoSuccess, TED_CallMessage<>);         // tutorial progress: ammunition bought
    SOCKET(HidePopupBuyAmmo, TED_VoidMessage<>);
    SOCKET(ChooseTabTicket, TED_CallMessage<>);  // tutorial progress: ticket tab shown
    SOCKET(ChooseTicket, TED_CallMessage<>);     // tutorial progress: ticket picked
    SOCKET(EquipTicket, TED_CallMessage<>);      // tutorial progress: ticket equipped
    SOCKET(ShowPopupOffer, TED_VoidMessage<>);
    SOCKET(HideFeature, TED_VoidMessage<int>);  // tutorial step done, by number
    SOCKET(TutEvent, TED_VoidMessage<int>);     // number of the tutorial step reached
};

}
