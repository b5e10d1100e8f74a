/*
 * Leads a start from the maintenance check over the ban check and the account request to the next
 * screen. OnComponentCreate asks about the ban, GetAccountAsync fetches the account, and
 * ChangeLayer picks the destination from its progress and name. Failed or unreadable answers go
 * through ReDownload, which asks again until its count runs out and TurnBack gives up. The field
 * step is set along the way, so its last value shows where a sign-in stopped, and TutorialPlay can
 * report it.
 */
#include "screens/startup/C_AutoLogin.h"
#include "account/C_DataManager.h"
#include "config/model/Account.h"
#include "config/model/Connection.h"
#include "config/model/Features.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/Log.h"
#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/Steps.h"
#include "state/Config.h"
#include "state/FirstBattle.h"
#include "state/queries/Connection.h"
#include "state/queries/Features.h"
#include "text/Format.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(C_AutoLogin, OPERATION(TutorialPlay));

void C_AutoLogin::SocketLink() { recordStep("C_AutoLogin_SocketLink", true); }
void C_AutoLogin::SocketUnlink() { recordStep("C_AutoLogin_SocketUnlink", true); }
void C_AutoLogin::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// The same action stands for both answers of the popup, so the game ends whichever one the player
// gives.
void C_AutoLogin::quitAfter(const Text& message) {
    SocketO->ShowPopupAction->Call(Format(message), quitProgram, quitProgram);
}

// ---- may the player come in?

void C_AutoLogin::OnComponentCreate() {
    // A missing feature config counts as no maintenance, and the sign-in goes on.
    auto features = ConfigDataHelper::GetFeatureConfig();
    if (features && features->E_LPopupMaintain) return quitAfter(PopupContent::ServerMaintain());
    step = LoginStep::AskingForBan;
    SocketI->CheckBan->Call({this, &C_AutoLogin::OnCheckBan}, {this, &C_AutoLogin::OnCheckBanError});
}

void C_AutoLogin::OnCheckBan(Ref<APICheckBanResponseData> answer) {
    // Code 0 alone goes on to the account. Codes 1 and 2 both count as banned, and any other code
    // ends the game with the message that the ban could not be checked.
    switch (answer->AccountStatusCode) {
    case 0:
        step = LoginStep::Allowed;
        return GetAccountAsync();
    case 1:
    case 2:
        step = LoginStep::Banned;
        return quitAfter(PopupContent::AccountIsBanned());
    default:
        step = LoginStep::Undecided;
        return quitAfter(PopupContent::CannotCheckBan());
    }
}

// The account itself says so too.
void C_AutoLogin::OnCheckBanError(std::exception_ptr) {
    if (useDebug) Log::error("the ban check failed");
    GetAccountAsync();
}

// ---- the account

void C_AutoLogin::GetAccountAsync() {
    step = LoginStep::BeforeFetch;
    // The popup's action is this method again, so being offline can repeat without limit and uses
    // up none of the tries in reDownload.
    if (ConfigDataHelper::NoInternet()) {
        step = LoginStep::Offline;
        SocketO->ShowPopupConfirmWithAction->Publish(PopupConfirmEnum::NetworkError,
                                                     {this, &C_AutoLogin::GetAccountAsync});
        return;
    }
    step = LoginStep::Fetching;
    // The question captures SocketI rather than the component, as it needs nothing else from here.
    startFuture([in = SocketI] { return in->GetAccount->Call(); })
        ->onSuccess({this, &C_AutoLogin::OnGetAccountAsyncSuccess})
        ->onError({this, &C_AutoLogin::OnGetAccountAsyncError});
}

void C_AutoLogin::OnGetAccountAsyncSuccess(Response<GetAccountResponseData> response) {
    step = LoginStep::Answered;
    // A missing response gets a default code and no account, so isIn is false whatever that
    // default is.
    auto code = response ? response->ReturnCode : ReturnCode();
    auto account = response && response->Data ? response->Data->AccountInfo : nullptr;
    bool isIn = code == ReturnCode::OK && account;
    recordStep("C_AutoLogin_OnGetAccountAsyncSuccess", isIn);
    // These two codes end the game before ReDownload is reached, because asking again would not
    // change the answer.
    if (code == ReturnCode::OutOfSession) {
        step = LoginStep::OutOfSession;
        return quitAfter(PopupContent::OutOfSession());
    }
    if (code == ReturnCode::AccountRestricted) {
        step = LoginStep::Banned;
        return quitAfter(PopupContent::AccountIsBanned());
    }
    // OK without an account inside is Unreadable and is asked for again like a failed request.
    step = isIn ? LoginStep::Fetched : LoginStep::Unreadable;
    if (!isIn) return ReDownload();
    // Nothing waits for this request: ChangeLayer runs at once, and the outcome is just recorded.
    if (account->Region.isEmpty()) UpdateRegion();
    ChangeLayer(*account);
}

void C_AutoLogin::OnGetAccountAsyncError(Text failure) {
    ReDownload();
    Log::error(failure.view());
}

void C_AutoLogin::ReDownload() {
    // Counts down before comparing. From 10, the first ten failures leave 9 to 0 and ask again;
    // the eleventh leaves -1 and turns back, which makes eleven requests in all. There is no pause
    // between them.
    bool again = --reDownload >= 0;
    recordStep("C_AutoLogin_ReDownload", again);
    again ? GetAccountAsync() : TurnBack();
}

// Gives up: the next start does not try this server again.
void C_AutoLogin::TurnBack() {
    SocketO->SaveServer->Publish("");
    SocketO->RequestShow_Popup->Publish(PopupContent::NotConnect());
    SocketO->RequestHide_AutoLogin->Publish();
}

void C_AutoLogin::UpdateRegion() {
    startFuture([in = SocketI] {
        return in->UpdateRegion->Call();
    })->onSuccess([] {
          recordStep("C_AutoLogin_OnUpdateRegionSuccess", true);
      })->onError([] { recordStep("C_AutoLogin_OnUpdateRegionError", false); });
}

// ---- where to

void C_AutoLogin::ChangeLayer(const AccountInfo& account) {
    // The order of the branches matters. With TutStep 0, a fresh account or a nameless one plays
    // the tutorial, so a nameless player at level 5 goes there and not to the name screen. A named
    // one at level 5 with TutStep 0 falls through to the menu. TutStep 3 leads to the first battle
    // if the account is fresh, named and not yet played here.
    bool isFresh = account.Exp == 0 && account.Level == 1, hasName = !account.NickName.isEmpty();
    step = hasName ? LoginStep::HasName : LoginStep::Leaving;
    if (account.TutStep == 0 && (isFresh || !hasName)) {
        step = hasName ? LoginStep::ToTutorial : LoginStep::ToTutorialUnnamed;
        TutorialPlayCall(99);
        toBattle(ModeType::Tutorial);
    } else if (!hasName) {
        step = LoginStep::ToNameScreen;
        SocketO->RequestShow_CreateNameRegion->Publish();
    } else if (account.TutStep == 3 && isFresh && !Config::IsPlayed) {
        step = LoginStep::ToFirstBattle;
        toBattle(ModeType::Dunecrest);
    } else {
        step = LoginStep::ToMenu;
        SocketO->RequestShow_MainMenu->Publish();
    }
    SocketO->HideSelectServer->Publish();
    SocketO->RequestHide_AutoLogin->Publish();
    step = LoginStep::Left;
    recordStep("C_AutoLogin_ChangeLayer", true);
}

void C_AutoLogin::toBattle(ModeType mode) {
    // If the choice fails, isChosen is false and the main menu opens instead, so the player is not
    // left without a screen. The account is asked for anew here, not handed over by ChangeLayer.
    bool isChosen = guarded("the first battle", [&] {
        FirstBattle::Choose(mode, object()->siblingIndex(), SocketI->GetAccount->Call()->Data);
        SocketO->RequestShow_ShowLoadingMap->Publish();
    });
    if (!isChosen) SocketO->RequestShow_MainMenu->Publish();
    SocketO->HideThis->Publish();
    recordStep(mode == ModeType::Tutorial ? "C_AutoLogin_LoadTutorial" : "C_AutoLogin_LoadFirstBattle",
               isChosen);
}

// ---- reports of the tutorial

void C_AutoLogin::TutorialPlayCall(int Step) {
    startFuture([Step] { C_DataManager::PlayTutorial(Step); });
}
// Adds 2000 to the step: 13 (Fetching) is reported as 2013. Steps run from 0 to 40, so these
// reports cannot be mistaken for the 99 that ChangeLayer sends.
void C_AutoLogin::TutorialPlay() { TutorialPlayCall(int(step) + 2000); }

}
