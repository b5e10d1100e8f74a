/*
 * Leads the player from a chosen server to the next screen. On creation it stops for maintenance
 * or asks about a ban, then requests the account. A usable account goes to ChangeLayer, which
 * picks the tutorial, the name screen, the first battle or the main menu; a failed or incomplete
 * answer goes through ReDownload, which asks again until its count runs out. Other screens are
 * reached by publishing on SocketO.
 */
#include "startup/C_AutoLogin.h"
#include "config/Config.h"
#include "config/model/Account.h"
#include "config/model/Connection.h"
#include "config/model/Features.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/queries/Connection.h"
#include "config/queries/Features.h"
#include "engine/Log.h"
#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"
#include "engine/thread/Future.h"
#include "net/api/C_ApiManager.h"
#include "startup/FirstBattle.h"
#include "startup/Steps.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(C_AutoLogin);

void C_AutoLogin::SocketLink() { recordStep("C_AutoLogin_SocketLink", true); }
void C_AutoLogin::SocketUnlink() { recordStep("C_AutoLogin_SocketUnlink", true); }
void C_AutoLogin::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_AutoLogin::quitAfter(const Text& message) {
    Action<void()> quit = [] { phone().quits = true; };
    SocketO->ShowPopupAction->Call(message, quit, quit);
}

// ---- may the player come in?

void C_AutoLogin::OnComponentCreate() {
    auto features = ConfigDataHelper::GetFeatureConfig();
    if (features && features->E_LPopupMaintain)
        quitAfter(PopupContent::ServerMaintain());
    else
        SocketI->CheckBan->Call({this, &C_AutoLogin::OnCheckBan}, {this, &C_AutoLogin::OnCheckBanError});
}

void C_AutoLogin::OnCheckBan(Ref<APICheckBanResponseData> answer) {
    // An unknown code, such as 7, ends the start just as a ban does, whereas a request that fails
    // altogether goes on to the account.
    switch (answer->AccountStatusCode) {
    case 0:
        return GetAccountAsync();
    case 1:
    case 2:
        return quitAfter(PopupContent::AccountIsBanned());
    default:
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
    // The popup's action is this same method, so the connection is tested again before the
    // request. Being offline does not use up reDownload.
    if (ConfigDataHelper::NoInternet()) {
        SocketO->ShowPopupConfirmWithAction->Publish(PopupConfirmEnum::NetworkError,
                                                     {this, &C_AutoLogin::GetAccountAsync});
        return;
    }
    startFuture([in = SocketI] { return in->GetAccount->Call(); })
        ->onSuccess({this, &C_AutoLogin::OnGetAccountAsyncSuccess})
        ->onError({this, &C_AutoLogin::OnGetAccountAsyncError});
}

void C_AutoLogin::OnGetAccountAsyncSuccess(Response<GetAccountResponseData> response) {
    // An OK code without an account still counts as a failure. The two codes that end the program
    // are tested before ReDownload, or a lost session and a restricted account would be asked for
    // again.
    auto code = response ? response->ReturnCode : ReturnCode();
    auto account = response && response->Data ? response->Data->AccountInfo : nullptr;
    bool isIn = code == ReturnCode::OK && account;
    recordStep("C_AutoLogin_OnGetAccountAsyncSuccess", isIn);
    if (code == ReturnCode::OutOfSession) return quitAfter(PopupContent::OutOfSession());
    if (code == ReturnCode::AccountRestricted) return quitAfter(PopupContent::AccountIsBanned());
    if (!isIn) return ReDownload();
    // ChangeLayer does not wait for the region; either result of that request is only recorded.
    if (account->Region.isEmpty()) UpdateRegion();
    ChangeLayer(*account);
}

void C_AutoLogin::OnGetAccountAsyncError(Text failure) {
    ReDownload();
    Log::error(failure.view());
}

void C_AutoLogin::ReDownload() {
    // The count drops before the test: from 10, the first failure leaves 9 and the tenth 0, and
    // both ask again; the eleventh leaves -1 and gives up. Errors and unusable answers share the
    // count.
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
    bool isFresh = account.Exp == 0 && account.Level == 1, hasName = !account.NickName.isEmpty();
    // The first match wins. At TutStep 0, a named player of level 5 skips the tutorial, but a
    // nameless one gets it at any level. At TutStep 3, a nameless player must choose a name before
    // the first battle can come up.
    if (account.TutStep == 0 && (isFresh || !hasName)) {
        startFuture([] { C_ApiManager::PlayTutorial(99); });
        toBattle(ModeType::Tutorial);
    } else if (!hasName) {
        SocketO->RequestShow_CreateNameRegion->Publish();
    } else if (account.TutStep == 3 && isFresh && !Config::IsPlayed) {
        toBattle(ModeType::Dunecrest);
    } else {
        SocketO->RequestShow_MainMenu->Publish();
    }
    SocketO->HideSelectServer->Publish();
    SocketO->RequestHide_AutoLogin->Publish();
    recordStep("C_AutoLogin_ChangeLayer", true);
}

void C_AutoLogin::toBattle(ModeType mode) {
    bool isChosen = guarded("the first battle", [&] {
        FirstBattle::Choose(mode, object()->siblingIndex(), SocketI->GetAccount->Call()->Data);
        SocketO->RequestShow_ShowLoadingMap->Publish();
    });
    // If the battle could not be set up, the main menu takes its place, so that hiding this screen
    // does not leave the player without one.
    if (!isChosen) SocketO->RequestShow_MainMenu->Publish();
    SocketO->HideThis->Publish();
    recordStep(mode == ModeType::Tutorial ? "C_AutoLogin_LoadTutorial" : "C_AutoLogin_LoadFirstBattle",
               isChosen);
}

}
