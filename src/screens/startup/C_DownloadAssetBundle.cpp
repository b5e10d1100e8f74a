/*
 * Works through a list of packages one at a time and calls the caller's action when the list is
 * empty. CheckDownload looks up the first entry, ReDownload hands it to the downloader, and the
 * downloader's events come back to OnFinishDownload or to the error handlers. After a success
 * PlaySoundAndHide removes the entry and runs CheckDownload again. There is one list, one metaFile
 * and one action, so a request made during another replaces them.
 */
#include "screens/startup/C_DownloadAssetBundle.h"
#include "assets/C_UserInfo.h"
#include "assets/TMK_AssetBundlesDownloader.h"
#include "config/model/Versions.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "screens/startup/GamePause.h"
#include "services/SoundManager.h"
#include "state/queries/Loading.h"
#include "text/ArsenalTexts.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(C_DownloadAssetBundle, OPERATION(PlayAudio));

void C_DownloadAssetBundle::SocketLink() {
    SocketO->DownloadAssetStatus->Register({this, &C_DownloadAssetBundle::DownloadAssetStatus});
    SocketO->DownloadAsset->Register({this, &C_DownloadAssetBundle::DownloadAsset});
    SocketO->DownloadAssets->Register({this, &C_DownloadAssetBundle::DownloadAssets});
}
void C_DownloadAssetBundle::SocketUnlink() {
    SocketO->DownloadAssetStatus->UnRegister();
    SocketO->DownloadAsset->UnRegister();
    SocketO->DownloadAssets->UnRegister();
}

void C_DownloadAssetBundle::OnComponentCreate() {
    AssetBundlesDownloader->OnErrorDownload.add({this, &C_DownloadAssetBundle::OnErrorDownload});
    AssetBundlesDownloader->OnFinishDownload.add({this, &C_DownloadAssetBundle::OnFinishDownload});
    AssetBundlesDownloader->OnNetworkError.add({this, &C_DownloadAssetBundle::OnNetworkError});
    AssetBundlesDownloader->InitUrlPlatform();
    ButtonDebugDownloadUrl->onClick.add(&switchGameTime);
}
void C_DownloadAssetBundle::OnComponentUpdate() {
    // Runs every frame, so it does nothing while the downloader or one of the two displays is
    // missing.
    if (!AssetBundlesDownloader || !downloadBarSlider || !sizeTxt) return;
    downloadBarSlider->setValue(AssetBundlesDownloader->progressDownload);
    sizeTxt->setText(AssetBundlesDownloader->GetCurrentProgressFileSize());
}
void C_DownloadAssetBundle::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- one package after the other

void C_DownloadAssetBundle::DownloadAssetStatus(Text assetName, bool status,
                                                Action<void()> downloadFinishAction) {
    DownloadAssets({assetName}, status, downloadFinishAction);
}
void C_DownloadAssetBundle::DownloadAsset(Text assetName, Action<void()> downloadFinishAction) {
    DownloadAssetStatus(assetName, true, downloadFinishAction);
}
void C_DownloadAssetBundle::DownloadAssets(List<Text> assets, bool status,
                                           Action<void()> downloadFinishAction) {
    // Keeps the caller's list itself, not a copy, so the later removals show there too.
    assetNeedDownload = assets;
    onDownloadFinishAction = downloadFinishAction;
    statusTxt->setText(status ? ButtonContent::Loading() : ButtonContent::Unlocking());
    startRoutine(CheckDownload());
}

Routine C_DownloadAssetBundle::CheckDownload() {
    co_await nextFrame();
    // An empty list, even one that was empty from the start, hides the popup and calls the action
    // after one frame.
    if (!assetNeedDownload.isEmpty()) {
        metaFile = ConfigDataHelper::GetMetaFile(assetNeedDownload.first());
        ReDownload();
    } else {
        SocketO->HideThis->Publish();
        onDownloadFinishAction();
    }
}

void C_DownloadAssetBundle::ReDownload() {
    // Also the way back after an error: metaFile is unchanged then, so the same package is fetched
    // again.
    if (!metaFile) {
        SocketO->RequestShow_PopupOK->Publish(PopupContent::NotLoaded());
        return SocketO->HideThis->Publish();
    }
    nameTxt->setText(metaFile->Name);
    AssetBundlesDownloader->ProcessAsset(metaFile, false);
}

void C_DownloadAssetBundle::OnFinishDownload() {
    // Has to happen before the next CheckDownload, which replaces metaFile with the next package.
    SocketO->SaveFileInfos->Publish(
        TMK_AssetBundlesDownloader::Remembered(SocketI->GetFileInfos->Call(), *metaFile));
    startRoutine(PlaySoundAndHide());
}

void C_DownloadAssetBundle::PlayAudio() { SoundManager::PlaySound(downloadSuccess, 1); }

Routine C_DownloadAssetBundle::PlaySoundAndHide() {
    // Waits for the length of the sound before the next package starts; without a clip just the
    // one frame below passes.
    if (downloadSuccess) {
        PlayAudio();
        co_await seconds(downloadSuccess->length());
    }
    co_await nextFrame();
    // The entry stays first until its package is finished. With A and B in the list, A's end
    // leaves B, which is fetched next; B's end leaves nothing, and the action runs.
    assetNeedDownload.removeAt(0);
    // This routine ends once the next package is handed over; that package's own finish starts a
    // new one.
    co_await CheckDownload();
}

// ---- failures. The player hears of them when there have been many, over all packages.

void C_DownloadAssetBundle::OnNetworkError() { OnErrorDownload(PopupContent::NetworkError(), ""); }

void C_DownloadAssetBundle::OnErrorDownload(Text errorMessage, Text assetName) {
    constexpr int MaxErrorShowWarning = 6;
    // Failures 1 to 6 try again at once, and from the 7th on the player is asked. The count is not
    // set back after a success, so every later failure asks, too. Declining hides the popup
    // without calling the finish action.
    if (++ErrorCount > MaxErrorShowWarning)
        SocketO->ShowPopupConfirmWithContentAction->Publish(
            UITextContent::GetI2(errorMessage), {this, &C_DownloadAssetBundle::ReDownload},
            {SocketO->HideThis, &TED_VoidMessage<>::Publish});  // it may not come at all
    else
        ReDownload();
}

}
