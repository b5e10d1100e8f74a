/*
 * Leads from the version check to the first screen. StartCheckVersion sets the downloader to work,
 * whose events return through OnCheckVersion and OnFinishDownload; both lead to FinishUpdateAB,
 * which runs WaitToGoChange. That routine reads the configuration, signs in, fetches the account
 * and ends in HandOver. If the account needs packages, HandOver stops, and the next finished
 * download enters WaitToGoChange again, where WaitToGoChangeAmount skips what is done. Network
 * answers only set flags, on which the routines wait.
 */
#include "screens/startup/C_DownloadData.h"
#include "assets/TMK_AssetBundlesDownloader.h"
#include "battle/session/GameClient.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Versions.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/Log.h"
#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "framework/dispatch/Steps.h"
#include "framework/packages/TMK_FileHelper.h"
#include "screens/startup/GamePause.h"
#include "state/Config.h"
#include "state/DownloadedFiles.h"
#include "state/ExtendedPlayerData.h"
#include "state/FirstBattle.h"
#include "state/queries/Connection.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Features.h"
#include "state/queries/Loading.h"
#include "state/queries/Modes.h"
#include "text/Format.h"
#include "text/LoadingTexts.h"
#include "text/PopupTexts.h"
#include "wiring/entities/ProfileEntities.h"

namespace game {

REGISTER_COMPONENT(C_DownloadData);

// ---- lifecycle

void C_DownloadData::OnComponentAwake() {
    ShowVersion();
    // Without progress to show, the bar and the panel are hidden once here, and the later steps
    // leave them alone.
    if (showProgress) return;
    ProgressBarMainBg->setActive(false);
    downloadPanel->setActive(false);
}

// The downloader has no way of its own to the stored file infos: its reading and its saving are
// passed on through the sockets of this screen. Whatever is tied here must be untied in
// SocketUnlink.
void C_DownloadData::SocketLink() {
    ABDownloader->SocketI_GetFileInfos->Register([in = SocketI] { return ask(in->GetFileInfos); });
    ABDownloader->SocketO_SaveFileInfos->connect(SocketO->SaveFileInfos->operation());
    SocketO->LayerDestroy->Register({this, &C_DownloadData::OnLayerDestroy});
    SocketO->StartCheckVersion->Register({this, &C_DownloadData::OnStartCheckVersion});
    recordStep("C_DownloadData_SocketLink", true);
}

void C_DownloadData::OnComponentCreate() {
    ABDownloader->OnCheckVersion.add({this, &C_DownloadData::OnCheckVersion});
    ABDownloader->OnErrorDownload.add({this, &C_DownloadData::OnErrorDownload});
    ABDownloader->OnFinishDownload.add({this, &C_DownloadData::OnFinishDownload});
    ABDownloader->OnNetworkError.add({this, &C_DownloadData::OnNetworkError});
    ButtonDebugDownloadUrl->onClick.add(&switchGameTime);
}

void C_DownloadData::OnComponentUpdate() {
    if (downloading && showProgress) ShowDownload();
}

void C_DownloadData::SocketUnlink() {
    // The downloader may be gone before this screen is, while the screen's own sockets are still
    // there to be released.
    if (ABDownloader) {
        ABDownloader->SocketI_GetFileInfos->UnRegister();
        ABDownloader->SocketO_SaveFileInfos->disconnect(SocketO->SaveFileInfos->operation());
    }
    SocketO->LayerDestroy->UnRegister();
    SocketO->StartCheckVersion->UnRegister();
    recordStep("C_DownloadData_SocketUnlink", true);
}

void C_DownloadData::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
    // A routine may still be waiting for an answer or for the player, and must not go on with
    // sockets that are disposed.
    stopRoutines();
}

// The account screen has closed: whatever the player did there, the start goes on.
void C_DownloadData::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    // ChooseAccount waits for this flag without a time limit. Other layers that close are ignored.
    if (layer.as<E_LSelectAccount>()) isSelectAccountsDone = true;
}

// Only opens the popup, whose button ends the program. The caller goes on at once, so it has to
// return by itself.
void C_DownloadData::quitAfter(const Text& message) {
    SocketO->ShowPopupOkWithContentAction->Publish(message, quitProgram);
}

// ---- data and packages

void C_DownloadData::OnStartCheckVersion(bool isNewUser) {
    this->isNewUser = isNewUser;
    // Or-ed, unlike isNewUser: a later call with false leaves both flags as they were.
    isTutorial |= isNewUser;
    isJoinBattle |= isNewUser;
    startRoutine(StartCheckVersion());
    recordBegin("C_DownloadData_OnStartCheckVersion");
}

Routine C_DownloadData::StartCheckVersion() {
    // The button of the popup starts a fresh routine, as this one ends here. It repeats the test,
    // so the popup returns for as long as there is no connection.
    if (ConfigDataHelper::NoInternet()) {
        SocketO->ShowPopupOkWithContentAction->Publish(
            PopupContent::NetworkError(), whileOpen([this] { startRoutine(StartCheckVersion()); }));
        recordStep("C_DownloadData_StartCheckVersion_NotReachable", false);
        co_return;
    }
    // Must be finished first, since the choice below rests on what it finds.
    co_await ABDownloader->CheckLocalVersion();
    // With the manifest that the server wants, and no file missing, no mirror is asked.
    if (ABDownloader->CheckAutoDownload() && ABDownloader->metaDataLatest)
        ABDownloader->InitDone();
    else
        ABDownloader->StartCheckVersion(Config::UrlAsset[dataIndex], {this, &C_DownloadData::OnCheckError});
    recordStep("C_DownloadData_StartCheckVersion", true);
}

// With everything current this goes directly to FinishUpdateAB. Otherwise it starts the downloads,
// and OnFinishDownload or the error handlers carry on from there.
void C_DownloadData::OnCheckVersion(bool isLastest) {
    if (isLastest) {
        FinishUpdateAB();
        return recordStep("C_DownloadData_OnCheckVersion", true);
    }
    loadingAnim->setActive(false);
    downloading = true;
    if (showProgress) downloadPanel->setActive(true);
    bool started = guarded("C_DownloadData", [this] { ABDownloader->StartDownload(); });
    // With tryTimes at 3, two starts that throw are tried again and the third shows the final
    // message. The counter is not refilled here, so later rounds share it.
    if (!started && --tryTimes <= 0) return ShowFinalMessage();
    recordStep("C_DownloadData_OnCheckVersion", started);
    if (started) return;
    // Calls itself after setting the downloader back; tryTimes is what bounds this.
    ABDownloader->ReDownload();
    OnCheckVersion(false);
}

void C_DownloadData::OnFinishDownload() {
    // Cleared first, so that OnComponentUpdate no longer writes over the texts and bars.
    downloading = false;
    if (showProgress) {
        downloadPanel->setActive(false);
        // One last time for the final counts. The main bar then returns to 0, because the steps of
        // WaitToGoChange fill the same bar again.
        ShowDownload();
        ProgressBarMain->setValue(0);
    }
    FinishUpdateAB();
}

// Entered after each round of downloads, from the popup of IsRemembered, and again by itself after
// a failure. Clearing haveUpdate is what lets HandOver pass in the second round.
void C_DownloadData::FinishUpdateAB() {
    haveUpdate = false;
    isGetAccountDone = true;
    // The manifest that is in force: the local one if it is current, or else the one that came
    // from the server.
    auto& manifest =
        ABDownloader->metaDataLatest ? ABDownloader->LocalCollection : ABDownloader->ServerCollection;
    Config::LocalCollectionVersion = manifest->Version;
    // The second argument runs when the routine ends, with the exception that broke it off or with
    // null. An early co_return counts as a good end too and sets the failures back.
    startRoutine(WaitToGoChange(), [this](std::exception_ptr failure) {
        if (!failure) {
            failures = 0;
            return;
        }
        recordStep("C_DownloadData_FinishUpdateAB", false, Keep::Always);
        // Fifteen failures in a row are tried again, and the sixteenth shows the final message.
        if (++failures > 15)
            ShowFinalMessage();
        else
            callLater({this, &C_DownloadData::FinishUpdateAB}, 0);
    });
    recordStep("C_DownloadData_FinishUpdateAB", true);
}

// ---- from the configuration to the first screen

Routine C_DownloadData::WaitToGoChange() {
    // Zero until FetchAccount has run through. A round that breaks off before that repeats all the
    // steps, while a round after it goes directly to HandOver.
    if (!WaitToGoChangeAmount) {
        // When one of these returns false it has already opened a popup or begun the downloads
        // anew, so the routine can simply end.
        if (!Configure() || !IsRemembered()) co_return;
        TextProgressMain->setText(LoadingText::loading4());
        co_await Loading(0.05f);
        co_await StartServices();
        if (!isNewUser) co_await ChooseAccount();
        co_await FetchAccount();
    }
    co_await HandOver();
}

// False when the start cannot go on from here.
bool C_DownloadData::Configure() {
    TextProgressMain->setText(LoadingText::loading3());
    loadingAnim->setActive(true);
    bool isClosed = false;
    bool isReady = guarded("the configuration", [&] {
        // Without a good download the copy that came with the game must do.
        auto isNewer = [](bool latestCameWithGame, const Text& file) {
            // The downloaded file is read only if the copy in the game is not the latest and the
            // file is really there. If the download is missing, the result is false even for an
            // old copy.
            return !latestCameWithGame && IsDownloaded(file);
        };
        ConfigDataHelper::DeserializeSharedData(
            isNewer(ABDownloader->shareDataLatest, Config::NameFileSharedData));
        ConfigDataHelper::DeserializeBattleData(
            isNewer(ABDownloader->battleDataLatest, Config::NameFileBattleData));
        ConfigDataHelper::DeserializeMetaData(!ABDownloader->metaDataLatest);
        // Thrown for the guard around it, so that data without a battle configuration takes the
        // same way as a file that cannot be parsed.
        if (!ConfigDataHelper::data || !ConfigDataHelper::data->BattleConfig)
            throw Fault("it could not be read");
        auto features = ConfigDataHelper::GetFeatureConfig();
        isClosed = features && features->E_LPopupMaintain;
        if (isClosed) return quitAfter(PopupContent::ServerMaintain());
        // Needs the configuration that was read above.
        HandleNtf();
        Config::AutoChooseQualityLevel();
        Config::ChooseAntiAliasing();
    });
    // Must come before isReady is used: maintenance leaves the guarded block without an exception,
    // so isReady is true then as well.
    if (isClosed) return false;
    recordStep("C_DownloadData_WaitToGoChange", isReady);
    if (isReady) return true;
    // Which file was at fault is not known here, so all three go. Otherwise the next round could
    // read the same contents again. ReDownload counts this as one of its tries.
    for (auto& file : {Config::NameFileSharedData, Config::NameFileBattleData, Config::NameFileMetaData})
        TMK_FileHelper::DeleteFile(file);
    ReDownload();
    return false;
}

// An account whose device is not known at the next start is lost, so none is made before that is certain.
bool C_DownloadData::IsRemembered() {
    if (phone().keepsId()) return true;
    SocketO->ShowPopupOkWithContentAction->Publish(PopupContent::DeviceNotKept(),
                                                   {this, &C_DownloadData::FinishUpdateAB});
    return false;
}

// Ends when the flag is set or after more than 60 seconds of world time, so a lost answer does not
// hold up the start. The caller is not told which it was. The flag is captured by reference and
// must outlive the wait, as the members passed here do.
ConditionWait C_DownloadData::answered(const bool& flag) const {
    return until([&flag, start = world().time()] { return flag || world().time() - start > 60; });
}

Routine C_DownloadData::StartServices() {
    // Stays set, so a round that is repeated after a failure does not sign in twice.
    if (!isHandleInitApiAsyncDone) {
        // Success and failure both release the wait: the start goes on even without the services,
        // and only the report differs.
        auto done = [this](bool passed) {
            isHandleInitApiAsyncDone = true;
            recordStep("C_DownloadData_InitApiAsync", passed);
        };
        // The work holds the socket and not the screen, which may close before it is finished.
        startFuture([out = SocketO] { tell(out->InitAPI); })
            ->onSuccess(whileOpen([done] { done(true); }))
            ->onError(whileOpen([done] { done(false); }));
        co_await answered(isHandleInitApiAsyncDone);
    }
    co_await Loading(0.05f);
    SocketO->InitIAPProduct->Publish();
    co_await Loading(0.05f);
}

Routine C_DownloadData::ChooseAccount() {
    // An account that is already known needs no list and no choice.
    if (Config::AccountID.isEmpty()) {
        GetAccounts();
        co_await answered(isGetAccountsDone);
        // Asked again, since the ID may have been filled in during the wait. If not, the player
        // has to choose, and may take any time over it.
        if (Config::AccountID.isEmpty()) co_await until([this] { return isSelectAccountsDone; });
    }
    co_await Loading(0.05f);
}

Routine C_DownloadData::FetchAccount() {
    GetAccount();
    co_await answered(isGetAccountDone);
    // Counted even if the minute ran out without an answer. Whether there is an account is for
    // HandOver to judge by hasAccount.
    ++WaitToGoChangeAmount;
    recordStep("C_DownloadData_WaitToGoChange_InitApiAndAccount", true);
}

// For the button of the popup about a missing account: repeats the question alone, without the
// configuration and the services.
Routine C_DownloadData::FetchAccountAgain() {
    co_await FetchAccount();
    co_await HandOver();
}

Routine C_DownloadData::HandOver() {
    if (haveUpdate) co_return;  // the downloads go on, and come back here
    // These two stand before the test of hasAccount, so that such an account leads to the end of
    // the program and not to another try.
    if (isBanned) {
        quitAfter(PopupContent::AccountIsBanned());
        co_return;
    }
    if (isDamaged) {
        quitAfter(Format(PopupContent::AccountDamaged(), Config::SupportMail));
        co_return;
    }
    if (!hasAccount) {
        SocketO->ShowPopupOkWithContentAction->Publish(
            PopupContent::AccountMissing(), whileOpen([this] { startRoutine(FetchAccountAgain()); }));
        co_return;
    }
    TextProgressMain->setText(LoadingText::loading5());
    // Not waited for. It is left out for a new account and once it has been done.
    if (!isUpdatePlayerInfoDone && !isTutorial && !isJoinBattle) UpdateInfo();
    TextProgressMain->setText(LoadingText::loading7());
    // Fills what is left of the bar, 0.05 in each frame: from 0.5 to a maximum of 1 in about ten
    // frames. Without showProgress the next screen comes at once.
    while (showProgress && ProgressBarMain->value() < ProgressBarMain->maximum()) {
        ProgressBarMain->setValue(ProgressBarMain->value() + 0.05f);
        co_await nextFrame();
    }
    // A new player goes into battle before anything else. The name is asked for here only when the
    // tutorial is not in use; otherwise a player without one reaches the main menu too.
    if (isNewUser)
        LoadFirstBattle();
    else if (!hasName && ConfigDataHelper::NotUseTutorial())
        SocketO->RequestShow_CreateNameRegion->Publish();
    else
        SocketO->RequestShow_MainMenu->Publish();
    SocketO->RequestHide_DownloadData->Publish();
    recordStep("C_DownloadData_WaitToGoChange_GetOtherAPI", true);
}

void C_DownloadData::LoadFirstBattle() {
    // If anything in here throws, the main menu opens instead, so the player is not left without a
    // screen.
    bool isChosen = guarded("the first battle", [this] {
        bool isPlain = ConfigDataHelper::GetFeatureConfig()->NotUseTutorial;
        FirstBattle::Choose(isPlain ? ModeType::Dunecrest : ModeType::Tutorial, object()->siblingIndex(),
                            SocketI->GetAccount->Call()->Data);
        int score = player().CurrentDunecrestScore;
        // The fight is prepared only for the tutorial and only if there is a client. Without one
        // the map is loaded all the same.
        if (auto client = GameClient::Instance(); client && !isPlain)
            client->SetMyFightConfig(ConfigDataHelper::GetTutDunecrestConfigByScore(score), -1,
                                     ModeType::DeathMatchPVE);
        // Requested last, so that a failure in the preparation does not leave the loading screen
        // open beside the main menu.
        SocketO->RequestShow_LoadingMap->Publish();
    });
    if (!isChosen) SocketO->RequestShow_MainMenu->Publish();
    recordStep("C_DownloadData_LoadFirstBattle", isChosen);
}

}
