/*
 * Shows what lies over other screens: the busy overlay, messages, questions, quests and the
 * tutorial. The popups differ in what they do when one is already open. Plain messages wait in
 * PopupOkContent_ and follow one another in the same popup, messages with actions are handed to
 * openInTurn, and a new question takes over the open popup. The many ways to ask a question are
 * short forms of one ShowPopupConfirm, which fills in the popup through AskQuestion.
 */
#include "switchboard/C_UIManager.h"
#include "config/model/Features.h"
#include "net/api/Orders.h"
#include "state/queries/Features.h"
#include "switchboard/Screen.h"
#include "widgets/Question.h"
#include "widgets/ServerRequest.h"
#include "wiring/holders/DialogHolders.h"

// The busy overlay, messages and questions, quests and the tutorial.
namespace game {

using enum Screen::Ways;

static const Screen loading("E_LLoading", Nothing, R"(
    C_LLoading.SocketO -> UIManager.SocketO: HideThis>HideLoadingListener
)");

// The first call opens the overlay, and later ones reuse it through ReShow. If another layer has
// become the current one since, the overlay is moved behind its siblings in order, which puts it
// on top.
void C_UIManager::ShowLoading() {
    auto overlay = find(loading);
    if (!overlay) return void(open(loading));
    outputs<SocketO_LLoading>(*overlay)->ReShow->Call();
    // What has opened above it meanwhile may order something, too.
    if (overlay != SocketI->GetCurrentLayer->Call()) SocketO->SetAsLastSibling->Publish(overlay);
}
// Screens that have waited for something else end no order's overlay.
void C_UIManager::HideLoading() {
    // While an order is under way the request to hide is skipped, not remembered. The overlay then
    // stays until a later call finds no order running.
    if (!ServerRequestSigns::isOrdering()) close(loading);
}

// ---- messages

static const Screen popupOk("E_LPopupOk", Opening | Closing | OwnWayOut, R"(
    C_LPopupOk.SocketO -> UIManager.SocketO: HideThis>HidePopupOk
    C_TMK_UI_Layer.SocketO -> UIManager.SocketO: HideThis>HidePopupOk
)");

// With a popup open the text joins the waiting list, unless the same text is waiting there
// already.
void C_UIManager::ShowPopupOk(Text message) {
    if (find(popupOk)) {
        if (!PopupOkContent_.contains(message)) PopupOkContent_.add(message);
        return;
    }
    open(popupOk, [&](auto& popup) { outputs<SocketO_LPopupOk>(popup)->Content->Set(message); });
}

// Does not use PopupOkContent_, which holds texts alone and would lose the two actions. The lambda
// copies its arguments, as its turn may come after this method has returned.
void C_UIManager::ShowPopupOkAction(Text message, Action<void()> okAction, Action<void()> cancelAction) {
    openInTurn(popupOk, [=](auto& layer) {
        auto popup = outputs<SocketO_LPopupOk>(layer);
        popup->Content->Set(message);
        popup->SetOKAction->Call(okAction);
        popup->SetCancelAction->Call(cancelAction);
    });
}

// Closing moves on to the next message first. If A is on show and B, B and C arrive, the list
// holds B and C: the first call shows B, the second C, and the third closes the popup.
void C_UIManager::HidePopupOk() {
    auto popup = find(popupOk);
    if (!popup) return;
    if (PopupOkContent_.isEmpty()) return close(popupOk);
    // The text is copied before its entry is removed, and the list is already shorter when the
    // popup changes.
    Text next = PopupOkContent_.first();
    PopupOkContent_.removeAt(0);
    outputs<SocketO_LPopupOk>(*popup)->Content->Set(next);
}

// ---- questions

static const Screen popupConfirm("E_LPopupConfirm", Nothing, R"(
    C_LPopupConfirm.SocketO -> UIManager.SocketO: HideThis>HidePopupConfirm RequestLogginFB>LinkFacebook
        LinkGoogle LinkGameCenter RequesrSwitchAccount>RequestSwitchAccount
        LoadOldAccountHandle>LoadOldAccountFB ChooseAccountHandle>ChooseAnotherAccount ShowSelectMode
        ShowMatchMaking HideQuest HideTopbar>HideTopbarCall ShowCashShop>ShowShopCash
        HideMainMenu>OnHideMainMenu ShowArsenal ShowArsenalWithTab ShowArsenalShieldWithID
        ShowAccessories>ShowArsenalAccessoryWithID ShowDownloadAssetBundle ShowPopupOk ClearAccountData
        ShowMail>ShowMailBox
    C_LPopupConfirm.SocketI -> UIManager.SocketI: GetFileInfos GetAccount
)");

// The full form that the others call. The caller gives plain actions, actions that take a bool, or
// nullptr for those it doesn't need.
void C_UIManager::ShowPopupConfirm(Text content, PopupConfirmEnum kind, Action<void()> okAction,
                                   Action<void()> cancelAction, Action<void(bool)> isOkAction,
                                   Action<void(bool)> isCancelAction) {
    // Used for a new popup and for an open one, so both get all six values. It refers to the
    // parameters and must not be kept beyond this call.
    auto ask = [&](auto& layer) {
        AskQuestion(*outputs<SocketO_LPopupConfirm>(layer),
                    {content, kind, okAction, cancelAction, isOkAction, isCancelAction});
    };
    // One that is open is asked the new question.
    if (open(popupConfirm, ask)) return;
    // If no popup can be opened or found, the question is dropped and none of its actions is run
    // from here.
    if (auto popup = find(popupConfirm)) ask(*popup);
}

void C_UIManager::ShowPopupConfirm(PopupConfirmEnum kind) {
    // He may have earned it in another game on the same account: then the next press is right.
    if (kind == PopupConfirmEnum::MoreGold || kind == PopupConfirmEnum::MoreCash) api::doubtAccount();
    ShowPopupConfirmWithAction(kind, nullptr);
}
void C_UIManager::ShowPopupConfirmWithAction(PopupConfirmEnum kind, Action<void()> action) {
    ShowPopupConfirm("", kind, action, nullptr, nullptr, nullptr);
}
// For a question with its own wording: the kind is None, and the text comes from the caller.
void C_UIManager::ShowPopupConfirmWithContentAction(Text content, Action<void()> okAction,
                                                    Action<void()> cancelAction) {
    ShowPopupConfirm(content, PopupConfirmEnum::None, okAction, cancelAction, nullptr, nullptr);
}
void C_UIManager::ShowPopupConfirmWithContentIsAction(Text content, Action<void(bool)> isOkAction,
                                                      Action<void(bool)> isCancelAction) {
    ShowPopupConfirm(content, PopupConfirmEnum::None, nullptr, nullptr, isOkAction, isCancelAction);
}
// Despite its name this opens the question popup, not popupOk. It therefore doesn't wait behind
// other messages, and it passes no cancel action.
void C_UIManager::ShowPopupOkWithContentAction(Text content, Action<void()> okAction) {
    ShowPopupConfirm(content, PopupConfirmEnum::SomeError, okAction, nullptr, nullptr, nullptr);
}
void C_UIManager::HidePopupConfirm() { close(popupConfirm); }

// ---- quests

static const Screen quests("E_LQuest", R"(
    C_LQuest.SocketO -> UIManager.SocketO: HideThis>HideQuest ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowPopupConfirmWithAction ShowPopupReward ShowPopupChangeQuest
        HidePopupChangeQuest ShowPopupOk
    C_LQuest.SocketI -> UIManager.SocketI: GetAccount GetPlayerQuest>GetMainQuest GetDailyQuest
        ClaimMainQuest ClaimDailyQuest ClaimBigQuest ChangeDailyQuest UnlockDailyQuest
        GetLayer
    UIManager.SocketO -> C_LQuest.SocketO: OnMainQuestChange OnDailyQuestChange
)");

// This screen can also swap a daily quest: its table links ChangeDailyQuest and the popup for it,
// which the daily popup's table does not.
void C_UIManager::ShowQuest() { open(quests); }
void C_UIManager::HideQuest() { close(quests); }

static const Screen dailyQuests("E_LPopupDailyQuest", OwnWayOut, R"(
    C_TMK_UI_Layer.SocketO -> C_LPopupDailyQuest.SocketO: HideThis>OnBack
    C_LPopupDailyQuest?.SocketO -> UIManager.SocketO: HideThis>HideDailyQuest
        ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener ShowPopupConfirmWithAction
        ShowPopupReward ShowPopupOk AddItemProcess
    C_LPopupDailyQuest?.SocketI -> UIManager.SocketI: GetAccount GetDailyQuest ClaimDailyQuest
        UnlockDailyQuest ClaimBigQuest
    UIManager.SocketO -> C_LPopupDailyQuest?.SocketO: OnDailyQuestChange
)");
void C_UIManager::ShowDailyQuest() { open(dailyQuests); }
void C_UIManager::HideDailyQuest() { close(dailyQuests); }

// Opened and closed from the quest screen, whose table names both ShowPopupChangeQuest and
// HidePopupChangeQuest.
static const Screen changeQuest("E_LPopupChangeQuest", Nothing, R"(
    C_LPopupChangeQuest.SocketI -> UIManager.SocketI: GetAccount
    C_LPopupChangeQuest.SocketO -> UIManager.SocketO: HideThis>HidePopupChangeQuest ShowPopupOk
)");
void C_UIManager::ShowPopupChangeQuest() { open(changeQuest); }
void C_UIManager::HidePopupChangeQuest() { close(changeQuest); }

// ---- tutorial: it watches what the player does on other screens

static const Screen tutorial("E_LTutorial", R"(
    C_LTutorial.SocketI -> UIManager.SocketI: GetLayer GetAccount GetTicket GetPlayerOffer
    C_LTutorial.SocketO -> UIManager.SocketO: ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowPopupOk SetAsLastSibling HideThis>HideTutorial
        ShowPopupConfirmWithContentAction LinkGoogle LinkGameCenter AddAmmoToBuy HidePopupBuyAmmo
        ShowPopupOffer HideFeature TutEvent
    UIManager.SocketO -> C_LTutorial.SocketO: ChooseTabTicket ChooseTicket EquipTicket BuyAmmoSuccess
        EquipWeaponSuccess UnlockUpgradeWeaponSuccess ChooseUpgradeAll ChooseModeAndMap LayerCreate
        LayerDestroy
)");

// Stays away without a feature config, when the config turns it off, and when it is already open.
// Once open it follows the player through notices that other screens send to the manager, such as
// ChooseTicket from the backpack or EquipWeaponSuccess from the weapon screen. Renaming one of
// those in a table would leave the tutorial waiting.
void C_UIManager::ShowTutorial() {
    auto features = ConfigDataHelper::GetFeatureConfig();
    if (!features || features->NotUseTutorial || find(tutorial)) return;
    open(tutorial);
}
void C_UIManager::HideTutorial() { close(tutorial); }

}
