// Which account is played, what it needs, and what the server is told about the device.
#include "screens/startup/C_DownloadData.h"
#include "assets/C_UserInfo.h"
#include "assets/TMK_AssetBundlesDownloader.h"
#include "config/model/Account.h"
#include "config/model/Versions.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Versions.h"
#include "config/rules/Find.h"
#include "engine/Log.h"
#include "engine/device/Phone.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/Steps.h"
#include "framework/packages/AssetBundleName.h"
#include "net/api/C_ApiManager.h"
#include "services/ZTracking.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/FirstBattle.h"
#include "state/queries/Loading.h"
#include "state/queries/Modes.h"

namespace game {

// ---- which one

// A player with several accounts chooses on a screen of its own, whose end sets isSelectAccountsDone.
void C_DownloadData::GetAccounts() {
    auto request = make<GetAccountRequestData>();
    request->DeviceId = Config::DeviceID;
    startFuture([in = SocketI, request] { return in->GetAccounts->Call(request); })
        ->onSuccess([self = Ref(this)](Response<GetAccountsResponseData> response) {
            // The answer may come after the screen is gone; then none of its fields may be
            // touched.
            if (!self) return;
            bool isAnswered = response && response->Data && response->Data->UserInfos;
            self->isGetAccountsDone = true;
            // Two or more accounts open the choice. One, none or an unreadable answer leaves
            // nothing to choose, so the selection counts as done.
            if (isAnswered && response->Data->UserInfos.size() > 1)
                self->SocketO->ShowSelectAccount->Publish();
            else
                self->isSelectAccountsDone = true;
            recordStep("C_DownloadData_GetAccounts", isAnswered);
        })
        ->onError(whileOpen([this] {
            // A failure sets both flags as well, or whoever waits for them would wait forever.
            isGetAccountsDone = isSelectAccountsDone = true;
            recordStep("C_DownloadData_GetAccounts", false, Keep::Always);
        }));
}

void C_DownloadData::GetAccount() {
    // Set back first, so that a second call is waited for like the first.
    isGetAccountDone = false;
    startFuture([in = SocketI] { return in->GetAccount->Call(); })
        ->onSuccess([self = Ref(this)](Response<GetAccountResponseData> response) {
            if (!self) return;
            // The routine needs a running component. Otherwise the flag is set directly and the
            // account in the answer is not looked at.
            if (self->isRunning())
                self->startRoutine(self->OtherDownload(response));
            else
                self->isGetAccountDone = true;
            recordStep("C_DownloadData_GetAccount", true);
        })
        ->onError(whileOpen([this] {
            isGetAccountDone = true;
            recordStep("C_DownloadData_GetAccount", false);
        }));
}

// ---- what it needs

Routine C_DownloadData::OtherDownload(Response<GetAccountResponseData> response) {
    // Returns before the account is read, so the fields that takeAccount sets keep their earlier
    // values.
    if (response && response->ReturnCode == ReturnCode::AccountRestricted) {
        isBanned = isGetAccountDone = true;
        co_return;
    }
    isDamaged = response && response->ReturnCode == ReturnCode::AccountIsInvalid;
    // needPackages can only turn this on, so each pass has to begin with false.
    haveUpdate = false;
    List<Ref<MetaFileInfo>> infos;
    // If the call fails, infos stays unset and becomes an empty list below. Each package the
    // account needs then counts as missing and is added.
    guarded("the list of downloads", [&] { infos = SocketI->GetFileInfos->Call(); });
    if (!infos) infos = List<Ref<MetaFileInfo>>::empty();
    hasAccount = response && response->Data && response->Data->AccountInfo;
    if (response && response->Data) {
        // Comes before needPackages, which reads the isTutorial and isNewUser that are set here.
        if (hasAccount) takeAccount(*response->Data->AccountInfo, response->Data);
        needPackages(*response->Data, infos);
    }
    // Means that the account has been read, not that its packages have arrived: their download
    // starts a frame later.
    isGetAccountDone = true;
    co_await nextFrame();
    if (!haveUpdate) co_return;
    // Published before the downloader starts again, since the added entries are what it has to
    // fetch.
    SocketO->SaveFileInfos->Publish(infos);
    ABDownloader->ReDownload();
    OnCheckVersion(false);
}

void C_DownloadData::takeAccount(const AccountInfo& account, const Ref<GetAccountResponseData>& data) {
    // A fresh account has no experience at level 1. With TutStep 0 it is due for the tutorial,
    // with 3 for the first battle. With 1 or 2 it is neither, and so not a new user here.
    bool isFresh = account.Exp == 0 && account.Level == 1;
    isTutorial = isFresh && account.TutStep == 0;
    isJoinBattle = isFresh && account.TutStep == 3;
    isNewUser = isTutorial || isJoinBattle;
    hasName = !account.NickName.isEmpty();
    // Telemetry may be absent. Where it exists, isNewUser is set first, so that the logged version
    // info carries it.
    if (auto telemetry = ZTracking::Instance()) {
        telemetry->Version->isNewUser = isNewUser;
        telemetry->LogVersionInfo();
    }
    // Only new users are converted here, as they may go into a battle before the menus load.
    if (!isNewUser) return;
    player().Convert(data);
    player().FirstPlay = true;
}

// A package that was never downloaded gets version 0 among the files: the next download fetches it.
void C_DownloadData::needPackages(const GetAccountResponseData& account,
                                  const List<Ref<MetaFileInfo>>& infos) {
    // Adds to the list that OtherDownload holds and later saves, although the reference is const.
    // A name that is already there is skipped, so two equal weapons add one entry.
    auto need = [&](const Text& package) {
        if (find(infos, &MetaFileInfo::Name, package)) return;
        auto info = make<MetaFileInfo>();
        info->Name = package;
        infos.add(info);
        haveUpdate = true;
    };
    // Before the tutorial no weapons are fetched. For other accounts just those count that are
    // equipped and do not come with the game; for ID 12 the package name is FPWeapon followed by
    // 12.
    if (!isTutorial && account.WeaponInfos)
        for (auto& weapon : account.WeaponInfos)
            if (weapon->WeaponState == WeaponState::Equipped &&
                !AssetBundleName::ComesWithGame(weapon->WeaponID))
                need(AssetBundleName::FPWeapon + std::to_string(weapon->WeaponID));
    // The map of the first battle is needed by new users alone, and only if there is a tutorial
    // config.
    if (isNewUser && ConfigDataHelper::GetTutorialConfig())
        need(AssetBundleName::Key(FirstBattle::MapName()));
}

// ---- what the server hears of the device

void C_DownloadData::UpdateInfo() {
    auto info = make<UpdatePlayerInfoRequestData>();
    auto& device = phone();
    auto memory = device.memory();
    auto configuration = ConfigDataHelper::GetVersionData();
    // The values are collected before the request starts, so later changes to the player do not
    // reach this report.
    info->Nickname = player().AccountName;
    info->Level = player().AccountLevel;
    info->Version = Config::Version;
    info->VCode = std::to_string(Config::VCode);
    info->DataVersion = configuration ? configuration->Version : "";
    info->MetaVersion = Config::LocalCollectionVersion;
    info->Model = device.model;
    info->OS = device.system;
    info->API = device.graphicsName;
    info->RAM = std::to_string(device.memoryMegabytes);
    info->MemTotal = std::to_string(memory.reserved);
    info->MemAlloc = std::to_string(memory.used);
    // Both outcomes set the flag, so a failed report does not hold up the start. If the screen has
    // closed, the outcome is still recorded.
    auto done = [self = Ref(this)](bool passed) {
        if (self) self->isUpdatePlayerInfoDone = true;
        recordStep("C_DownloadData_UpdateInfoCall", passed);
    };
    startFuture([info] {
        return C_ApiManager::LogPlayerInfo(info);
    })->onSuccess([done] {
          done(true);
      })->onError([done] { done(false); });
}

}
