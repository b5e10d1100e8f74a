/*
 * Declares the messages of the message popups, the quest screens and the tutorial. The confirm
 * popup has by far the longest list, a command for each action it can carry out, and Ask to put a
 * question with its own callback. The quest screens query and claim through SocketI and hear of
 * changes through commands. The tutorial mostly exchanges steps with other screens: it handles
 * their success messages and raises requests to them.
 */
#pragma once
#include "wiring/Messages.h"
#include "wiring/holders/LayerHolders.h"

// The messages of message and confirm popups, quests and the tutorial.
namespace game {

struct SocketI_LPopupConfirm : Holder {
    HOLDER(SocketI_LPopupConfirm);
    QUERIES(GetAccount, GetFileInfos);
};

struct SocketO_LPopupConfirm : SocketO_Layer {
    HOLDER(SocketO_LPopupConfirm, SocketO_Layer);
    // These are commands, so the work is done by the popup's own handlers; the screens it leads to
    // are opened through the events further down.
    COMMANDS(QuitGame, SignOut, MoreGold, MoreCash, MoreLevel, LogginFB, LogginGG, LogginGC,
             SwitchAccountPopup, SwitchAnotherAccountHandler, Cancel, RequesrSwitchAccount, RequestLogginFB,
             LinkGoogle, LinkGameCenter, RequestLoadAccount, LoadOldAccountHandle, ChooseAccountHandle,
             JoinBattle, ItemLocked);
    EVENTS(ShowSelectMode, ShowMatchMaking, HideQuest, HideTopbar);
    COMMANDS(WarningSwitchAccount);
    EVENTS(ShowCashShop);
    COMMANDS(ShowArsenalPopup, ShowUpgradeWeapon, ShowUpgradeArmor, ShowLanguage, ShowCashPopup);
    EVENTS(ShowMail, ShowArsenal, ShowArsenalWithTab, ShowAccessories, ShowArsenalShieldWithID);
    COMMANDS(NetworkError, UpdateGameVersion, DownloadMetaData, SomneError, QuitBattle, UpdateContentAction,
             UpdateContentIsAction, Close);
    // ClearAccountData is an event on the API client as well, and a command on the account cache.
    EVENTS(ShowDownloadAssetBundle, ShowPopupOk, ClearAccountData);
    COMMANDS(ResetPve, GoToMail);
    // Takes the question and an action without arguments or result, which the asker supplies. The
    // call itself returns nothing, so an answer has to come by way of the action.
    SOCKET(Ask, TED_CallMessage<PopupConfirmEnum, Action<void()>>);  // a question of the popup's table
};

struct SocketO_LPopupOk : SocketO_Layer {
    HOLDER(SocketO_LPopupOk, SocketO_Layer);
    SOCKET(Content, TED_ValueMessage<Text>);  // text on show
    // The actions are set by messages apart from Content, so a new text alone does not replace
    // them.
    COMMANDS(SetOKAction, SetCancelAction);
};

struct SocketO_LPopupRating : SocketO_Layer {
    HOLDER(SocketO_LPopupRating, SocketO_Layer);
    EVENTS(SaveRate);
};

struct SocketI_LQuest : Holder {
    HOLDER(SocketI_LQuest);
    QUERIES(GetAccount, GetDailyQuest, GetPlayerQuest, ClaimMainQuest, ClaimDailyQuest, ClaimBigQuest,
            ChangeDailyQuest, UnlockDailyQuest, GetLayer);
};

struct SocketO_LQuest : SocketO_Layer {
    HOLDER(SocketO_LQuest, SocketO_Layer);
    // The change popup is both opened and closed by events from here, so the two belong together.
    EVENTS(ShowPopupOk, ShowPopupConfirmWithAction, ShowPopupReward, ShowPopupChangeQuest,
           HidePopupChangeQuest);
    COMMANDS(OnMainQuestChange, OnDailyQuestChange);
};

struct SocketI_LPopupDailyQuest : Holder {
    HOLDER(SocketI_LPopupDailyQuest);
    QUERIES(GetLayer, GetAccount, GetDailyQuest, ClaimDailyQuest, UnlockDailyQuest, ClaimBigQuest);
};

struct SocketO_LPopupDailyQuest : SocketO_Layer {
    HOLDER(SocketO_LPopupDailyQuest, SocketO_Layer);
    EVENTS(ShowPopupOk, ShowPopupConfirmWithAction, ShowPopupConfirm, ShowPopupReward, ShowPopupChangeQuest,
           HidePopupChangeQuest);
    // All three names are events of SocketO_DataManager except OnBack below, so the popup follows
    // the cache.
    COMMANDS(OnMainQuestChange, OnDailyQuestChange, OnDailyGiftChanged);
    // An event here and a command on the account cache.
    EVENTS(AddItemProcess);
    COMMANDS(OnBack);  // first shows what the crate holds, then leads back to the quests, then out
};

struct SocketI_LPopupChangeQuest : Holder {
    HOLDER(SocketI_LPopupChangeQuest);
    QUERIES(GetAccount);
};

struct SocketO_LPopupChangeQuest : SocketO_Layer {
    HOLDER(SocketO_LPopupChangeQuest, SocketO_Layer);
    EVENTS(ShowPopupOk);
};

struct SocketI_LTutorial : Holder {
    HOLDER(SocketI_LTutorial);
    // A static constant is not virtual, so it is found only through this type or one derived from
    // it. SocketO_LTutorial does not set it.
    static constexpr bool KeepsMessages = true;
    QUERIES(GetLayer, GetAccount, GetTicket, GetPlayerOffer);
};

struct SocketO_LTutorial : SocketO_Layer {
    HOLDER(SocketO_LTutorial, SocketO_Layer);
    // The first two names are events of the accessory screen, which tells the tutorial of a step
    // through them.
    COMMANDS(UnlockUpgradeWeaponSuccess, ChooseUpgradeAll, ChooseModeAndMap, LayerCreate, LayerDestroy);
    EVENTS(SetAsLastSibling, ShowPopupOk, ShowPopupConfirmWithContentAction, LinkGoogle, LinkGameCenter);
    COMMANDS(EquipWeaponSuccess);
    // AddAmmoToBuy goes out to the ammunition holder, which lists it as a command, and
    // BuyAmmoSuccess comes back from there as an event.
    EVENTS(AddAmmoToBuy);
    COMMANDS(BuyAmmoSuccess);
    EVENTS(HidePopupBuyAmmo);
    COMMANDS(ChooseTabTicket, ChooseTicket);
    // Shares its name with the EquipTicket query of the arsenal but takes no argument and returns
    // nothing, so it must not be confused with the request itself.
    SOCKET(EquipTicket, TED_CallMessage<>);  // tutorial progress: ticket equipped
    // TutEvent is a command on the campaign panel and on SocketO_LDunecrest.
    EVENTS(ShowPopupOffer, HideFeature, TutEvent);
};

}
