/*
 * Turns a Question into a call on the confirm popup. A kind other than None goes to askFor, which
 * tries the table of plain questions first and then the switch, for kinds whose message takes
 * arguments or has to be picked by hand. Without a kind, the text and its callbacks decide which
 * message is called.
 */
#include "widgets/Question.h"

namespace game {

// Each message makes the popup ask the question. One without a message is looked up in the popup's own table.
static void askFor(SocketO_LPopupConfirm& popup, PopupConfirmEnum kind, const Text& content,
                   const Action<void()>& okAction) {
    // A kind found in this table returns here and never reaches the switch, so a case added below
    // for the same kind would have no effect.
    for (auto& plain : PlainQuestions)
        if (plain.kind == kind) return (popup.*plain.message)->Call();
    switch (kind) {
        using enum PopupConfirmEnum;
    case ItemLocked:
        return popup.ItemLocked->Call();
    case GearShop_Sniper:
    case GearShop_Grenade:
    case GearShop_Rocket:
    case GearShop_Armor:
    case GearShop_Booster:
        return popup.ShowArsenalPopup->Call(kind);
    case GoToMail:
        return popup.GoToMail->Call();
    case JoinBattle:
        return popup.JoinBattle->Call(okAction);
    case ResetPve:
        return popup.ResetPve->Call(okAction);
    case ChangeLanguage:
        return popup.ShowLanguage->Call(okAction);
    case UpdateGameVersion:
        return popup.UpdateGameVersion->Call(okAction);
    case DownloadMetaData:
        return popup.DownloadMetaData->Call(okAction);
    case NetworkError:
        return popup.NetworkError->Call(okAction);
    case SomeError:
        // The one kind here that uses the content; for the others a text in the Question is
        // ignored.
        return popup.SomneError->Call(content, okAction);
    case LogginFacebook:
        return popup.LogginFB->Call();
    case LogginGoogle:
        return popup.LogginGG->Call();
    case LogginGameCenter:
        return popup.LogginGC->Call();
    case SwithAccount:
        return popup.SwitchAccountPopup->Call();
    case SwitchAnotherAccount:
        return popup.SwitchAnotherAccountHandler->Call();
    case LoadOldAccount:
        return popup.RequestLoadAccount->Call(ConnectSocialType::Facebook, okAction);
    case LoadOldAccountGG:
        return popup.RequestLoadAccount->Call(ConnectSocialType::Google, okAction);
    case LoadOldAccountGC:
        return popup.RequestLoadAccount->Call(ConnectSocialType::GameCenter, okAction);
    default:
        // The popup gets the kind itself, so a new kind without a case lands here.
        return popup.Ask->Call(kind, okAction);
    }
}

void AskQuestion(SocketO_LPopupConfirm& popup, const Question& question) {
    auto& [content, kind, okAction, cancelAction, isOkAction, isCancelAction] = question;
    // A kind takes precedence over the text, and of the four callbacks only okAction is passed on.
    if (kind != PopupConfirmEnum::None) return askFor(popup, kind, content, okAction);
    if (content.isEmpty()) return;
    // The callbacks without an argument win: if okAction and isOkAction are both set, only the
    // first pair is sent.
    if (okAction || cancelAction)
        popup.UpdateContentAction->Call(content, okAction, cancelAction);
    else if (isOkAction || isCancelAction)
        popup.UpdateContentIsAction->Call(content, isOkAction, isCancelAction);
}

}
