// The player's accounts, the servers, and what helpers want to know of the device.
#include "screens/menu/settings/C_LSetting.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Connection.h"
#include "config/model/Dunecrest.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Versions.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Versions.h"
#include "config/rules/Find.h"
#include "config/settings/ServiceSettings.h"
#include "engine/assets/Assets.h"
#include "engine/device/Phone.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "engine/ui/Ui.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/util/TMK_Helper.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Connection.h"
#include "state/queries/Dunecrest.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

// Both callers have just replaced what the menus were built from, the account or the server, so
// the whole scene is loaded again.
static void restartMenus() {
    Config::IsPlayed = false;  // as at the first start
    Assets::get().loadScene("scene_Feature");
}

void C_LSetting::ConnectAccount() {
    // The server is asked only once somebody looks.
    if (auto tab = ACCOUNTObject ? ACCOUNTObject->get<Toggle>() : nullptr)
        tab->onChange.add([this](bool on) {
            takeRepeats();  // a double click opens it, and does not close it again
            if (!on) return;
            LoadAccountSetting();
            GetAccounts();
        });
    auto ask = [this](PopupConfirmEnum question) {
        // The question is captured by value, because the click comes after ask has returned.
        return [this, question] { SocketO->ShowPopupConfirm->Publish(question); };
    };
    linkFacebook->onClick.add(ask(PopupConfirmEnum::LogginFacebook));
    linkSocialBtn->onClick.add(ask(PopupConfirmEnum::LogginGoogle));
    switchAccount->onClick.add(ask(PopupConfirmEnum::SwithAccount));
    resetPveBtn->onClick.add([this] {
        SocketO->ShowPopupConfirmWithAction->Publish(PopupConfirmEnum::ResetPve,
                                                     {this, &C_LSetting::OnResetPve});
    });
    feedBackBtn->onClick.add({this, &C_LSetting::FeedBackHandle});
    listServerDrp->onChange.add({this, &C_LSetting::SelectAServer});
    Config::OnLinkSocialChange.add({this, &C_LSetting::HandleLinkSocialChange});
}

// ---- the account in play

void C_LSetting::LoadAccountSetting() {
    auto answer = orElse(Response<GetAccountResponseData>(), [&] { return SocketI->GetAccount->Call(); });
    // Without an answer, or without data in it, account is null, and the name and level come from
    // the player's data held here.
    auto account = answer && answer->Data ? answer->Data->AccountInfo : nullptr;
    displayNameTxt->setText(account ? account->NickName : player().AccountName);
    int level = account ? account->Level : player().AccountLevel;
    myLevelTxt->setText(ToTitle(UITextContent::GetI2("i_level")) + " " + std::to_string(level));

    // Facebook can be linked only while the account is known and has no FacebookID yet.
    linkFacebook->setInteractable(account && account->FacebookID.isEmpty());
    // An unknown account counts as signed in, so the link button is enabled only after an answer
    // with an empty GoogleID.
    bool isSignedIn = !account || !account->GoogleID.isEmpty();
    linkedObject->setActive(isSignedIn);
    linkObject->setActive(!isSignedIn);
    linkSocialBtn->setInteractable(!isSignedIn);
    linkSocialLabel->setText(isSignedIn ? UITextContent::ui_link_google_done()
                                        : UITextContent::ui_link_google());
    linkDesTxt->setText(Format(UITextContent::ui_link_des(), phone().programName));

    // The lambda captures the request and not this, so the asking itself does not touch the
    // screen.
    startFuture([request = SocketI->GetProfile] {
        return game::ask(request);
    })->onSuccess({this, &C_LSetting::ShowProfile});
}

void C_LSetting::ShowProfile(Response<GetProfileResponseData> answer) {
    // An answer without data leaves the label as it was.
    if (!answer || !answer->Data) return;
    myLastActiveTxt->setText(ToTitle(UITextContent::GetI2("last_online")) + " " +
                             TMK_Helper::TimeAgo(answer->Data->LastActivity));
}

// ---- the accounts of this device

void C_LSetting::GetAccounts() {
    // The accounts are looked up by the device, not by the player. The answer goes to
    // OnAccountsDataChange, which SocketLink also registers for the message of that name, so both
    // ways fill the same items.
    auto request = make<GetAccountRequestData>();
    request->DeviceId = Config::DeviceID;
    startFuture([messages = SocketI, request] {
        return ask(messages->GetAccounts, request);
    })->onSuccess({this, &C_LSetting::OnAccountsDataChange});
}

void C_LSetting::OnAccountsDataChange(Response<GetAccountsResponseData> answer) {
    // The list is filled on the main thread. The lambda holds a Ref and tests it when it runs, as
    // the screen may be gone by then. An answer without accounts leaves the items as they are.
    TimeManager::ExecuteOnMainThread([self = Ref(this), answer] {
        if (self && answer && answer->Data && count(answer->Data->UserInfos))
            AccNumberItem::ShowAll(self->users, answer->Data->UserInfos,
                                   {self.get(), &C_LSetting::SelectAccount});
    });
}

void C_LSetting::SelectAccount(Text id) {
    auto request = make<SelectAccountRequestData>();
    request->AccountId = id;
    request->DeviceId = Config::DeviceID;
    startFuture([messages = SocketI, request] { return ask(messages->SelectAccount, request); })
        ->onSuccess({this, &C_LSetting::OnSelectAccountSuccess})
        ->onError({this, &C_LSetting::SayNetworkError});
}

void C_LSetting::SayNetworkError() { SocketO->ShowPopupOk->Publish(PopupContent::NetworkError()); }

void C_LSetting::OnSelectAccountSuccess(Response<SelectAccountResponseData> answer) {
    // No answer shows the network popup, as the error handler does. With a code other than OK the
    // present account stays in play and nothing is cleared.
    if (!answer) return SayNetworkError();
    if (answer->ReturnCode != ReturnCode::OK) return;
    // What belongs to the former account is cleared before the scene is loaded, or the new menus
    // could start with the other player's data and avatar.
    SocketO->ClearAccountData->Publish();
    Config::PlayerData = make<ExtendedPlayerData>();
    if (auto assets = AssetsManager::Instance()) assets->ClearAvatar();
    restartMenus();
}

// ---- servers

static List<Ref<ServerItem>> servers() {
    // A missing connection config or a missing list gives an empty list, so DisplayServerList can
    // loop without a test.
    auto connection = ConfigDataHelper::GetAPIConnectionConfig();
    return connection ? orEmpty(connection->ListServer) : List<Ref<ServerItem>>::empty();
}

void C_LSetting::DisplayServerList() {
    auto names = List<Text>::empty();
    for (auto& server : servers()) {
        // With the names A, B, A the third one ends the method before setOptions, and the dropdown
        // keeps the options it had.
        if (names.contains(server->Name)) return;  // nobody could tell which is meant
        names.add(server->Name);
    }
    listServerDrp->setOptions(names);
    // The stored server is found by its name. It is set silently because SelectAServer listens to
    // changes and would load the scene again. If no name matches, the dropdown's value is left
    // alone.
    for (int i = 0; i < names.size(); ++i)
        if (names[i] == Config::ServerSelected) listServerDrp->setValueSilently(i);
}

void C_LSetting::SelectAServer(int place) {
    // The place must be an index into the options, as the dropdown hands it out. The name is
    // stored rather than the place, so the choice holds when the list comes in another order. It
    // is stored before the restart, as the new menus read it.
    Config::SetServerSelected(listServerDrp->options()[place]);
    restartMenus();
}

// ---- the missions, from the start

void C_LSetting::OnResetPve() {
    auto request = make<UpdateProcessAccountRequestData>();
    request->User = ServiceSettings::get().user;
    request->Pass = ServiceSettings::get().password;
    request->NickName = player().AccountName;
    // A code without a handler of its own ends in otherwise, which shows the popup of failure. The
    // two empty handlers keep their cases out of it.
    askServer(this, SocketI->UpdateProcessAccount, request)
        ->then([this] { SocketO->ShowPopupOk->Publish(PopupContent::ResetPveSS()); })
        ->on(ReturnCode::InternalServerError, [] {})  // one popup says it all
        ->unanswered([] {})
        ->otherwise([this] { SocketO->ShowPopupOk->Publish(PopupContent::ResetPveF()); });
}

// ---- help

void C_LSetting::FeedBackHandle() {
    std::string mail =
        ("mailto:" + Config::SupportMail + "?subject=" + phone().programName + "&body=Hi there!").str();
    // A mailto link may hold no raw blanks: "Hi there!" becomes "Hi%20there!". The replacement has
    // no blank in it, so the loop comes to an end.
    for (size_t blank; (blank = mail.find(' ')) != mail.npos;) mail.replace(blank, 1, "%20");
    phone().open(mail);
}

void C_LSetting::InitInfo() {
    // This is 1048576 bytes. The amounts from memory() are divided by it and lose their fraction,
    // so 1572864 bytes show as 1 MB; memoryMegabytes needs no division.
    constexpr int64_t Megabyte = 1 << 20;
    auto megabytes = [](int64_t amount) { return Text(std::to_string(amount) + " MB"); };
    auto& data = ConfigDataHelper::data;
    gameVersionTxt->setText(Config::Version);
    bundleVersionTxt->setText(std::to_string(Config::VCode));
    dataVersionTxt->setText(data && data->VersionData ? data->VersionData->Version : Text(""));
    metaVersionTxt->setText(Config::LocalCollectionVersion);
    modelTxt->setText(phone().model);
    osTxt->setText(phone().system);
    apiTxt->setText(phone().graphicsName);
    ramTxt->setText(megabytes(phone().memoryMegabytes));
    memTotalTxt->setText(megabytes(phone().memory().reserved / Megabyte));
    memAllocTxt->setText(megabytes(phone().memory().used / Megabyte));
}

// ---- in a battle

void C_LSetting::LoadButtonState() {
    // The label is optional, and without it there is nothing to choose.
    if (!quitGameTxt) return;
    // If QuitTime gives 60, the button says QuitGame at 59 seconds and EndGame from 60 on. The
    // text is chosen when this runs and does not change by itself as time passes.
    bool isEarly = world().timeSinceSceneLoad() < float(ConfigDataHelper::QuitTime());
    quitGameTxt->setText(isEarly ? ButtonContent::QuitGame() : ButtonContent::EndGame());
}

}
