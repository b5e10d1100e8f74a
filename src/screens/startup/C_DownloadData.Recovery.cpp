// What the start does when a download fails: the game server stands in for the mirrors, and everything else
// begins anew, for so many times.
#include "screens/startup/C_DownloadData.h"
#include "assets/TMK_AssetBundlesDownloader.h"
#include "config/model/Versions.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Versions.h"
#include "engine/Log.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/Steps.h"
#include "framework/packages/TMK_FileHelper.h"
#include "net/api/C_ApiManager.h"
#include "state/Config.h"
#include "state/DownloadedFiles.h"
#include "state/queries/Connection.h"
#include "state/queries/Loading.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"

namespace game {

// ---- the manifest

// A mirror has failed to give it.
void C_DownloadData::OnCheckError() {
    recordStep("C_DownloadData_StartCheckVersion_OnCheckError", false);
    // The game server is asked for the same manifest. Its answer ends in InitDone, as in
    // StartCheckVersion when no mirror is needed, so the rest of the start does not notice the
    // detour.
    startFuture([] { return C_ApiManager::GetMetaCollection(); })
        ->onSuccess([self = Ref(this)](Response<GetMetaFileCollectionResponseData> response) {
            // The answer can come after the screen has closed, so the reference is tested before a
            // member is touched.
            if (!self) return;
            // An answer without a manifest counts as a failure and takes the same way as an error.
            bool isAnswered = response && response->Data && response->Data->metaData;
            recordStep("C_DownloadData_OnGetMetaCollectionSuccess", isAnswered, Keep::Always);
            if (!isAnswered) return self->OnApiCheckError();
            // Set before InitDone, so that the manifest is in place for whatever that call sets
            // going.
            self->ABDownloader->ServerCollection = response->Data->metaData;
            self->ABDownloader->InitDone();
        })
        ->onError(whileOpen([this] {
            recordStep("C_DownloadData_OnGetMetaCollectionError", false, Keep::Always);
            OnApiCheckError();
        }));
}

// The server has failed too: the player decides, and the next mirror has its turn.
void C_DownloadData::OnApiCheckError() {
    // Moved on before the popup opens, because the routine behind its button reads dataIndex anew.
    // With three mirrors the order is 0, 1, 2, 0.
    dataIndex = (dataIndex + 1) % Config::UrlAsset.size();
    recordStep("C_DownloadData_StartCheckVersion_OnApiCheckError", false, Keep::Always);
    SocketO->ShowPopupConfirmWithAction->Publish(PopupConfirmEnum::DownloadMetaData,
                                                 whileOpen([this] { startRoutine(StartCheckVersion()); }));
}

// ---- files

void C_DownloadData::OnNetworkError() { OnErrorDownload(PopupContent::NetworkError(), ""); }

// Chooses the remedy by name. The two data files can also be had from the game server, so that is
// tried before an error is counted. An empty name stands for the network as a whole, as
// OnNetworkError passes it, and any other name is taken for a package.
void C_DownloadData::OnErrorDownload(Text errorMessage, Text assetName) {
    if (assetName == Config::NameFileSharedData)
        GetDataFile(C_ApiManager::GetSharedData, "C_DownloadData_OnGetSharedData", Keep::Always, errorMessage,
                    assetName);
    else if (assetName == Config::NameFileBattleData)
        GetDataFile(C_ApiManager::GetBattleData, "C_DownloadData_OnGetBattleData", Keep::WhileRealtime,
                    errorMessage, assetName);
    else if (assetName.isEmpty())
        OnApiErrorDownload(errorMessage, assetName);
    else
        OnAssetErrorDownload(errorMessage, assetName);
}

// Fetches one data file through the call given in ask. The step is only the beginning of the
// reported name, which "Success" or "Error" completes. Both kinds of failure end in
// OnApiErrorDownload, which counts them and begins anew.
template <class F>
void C_DownloadData::GetDataFile(F ask, const Text& step, Keep keep, Text errorMessage, Text assetName) {
    // Everything is captured by value, step included, though it is a reference here: the answer
    // comes when this method has long returned and its arguments are gone.
    auto failed = [=, this](const char* how) {
        recordStep(step + how, false, keep);
        OnApiErrorDownload(errorMessage, assetName);
    };
    startFuture(ask)
        ->onSuccess([=, self = Ref(this)](Response<GetSharedDataResponseData> response) {
            if (!self) return;
            // Storing the file and telling the downloader succeed or fail together. The file is
            // kept first, so ProcessAssetDone is not reached when keeping it throws.
            bool isStored = guarded(assetName.view(), [&] {
                KeepDownload(assetName, response->Data->data);
                auto file = ConfigDataHelper::GetMetaFile(assetName, self->ABDownloader->ServerCollection);
                self->ABDownloader->ProcessAssetDone(file);
            });
            // An answer that could not be stored is reported under "Success" but as not passed,
            // and then counted like any failed download.
            if (isStored)
                recordStep(step + "Success", true, keep);
            else
                failed("Success");
        })
        ->onError(whileOpen([=] { failed("Error"); }));
}

// Data files and the network share ErrorCount, while packages have a counter of their own, so
// failures of one kind do not bring on the warning for the other.
void C_DownloadData::OnApiErrorDownload(Text errorMessage, Text assetName) {
    recordStep("C_DownloadData_OnApiErrorDownload_" + assetName, true);
    redownloadAfter(++ErrorCount, UITextContent::GetI2(errorMessage));
}
void C_DownloadData::OnAssetErrorDownload(Text errorMessage, Text assetName) {
    recordStep("C_DownloadData_OnAssetErrorDownload_" + assetName, true, Keep::Always);
    redownloadAfter(++AssetErrorCount,
                    Format(PopupContent::DownloadFailed(), assetName, UITextContent::GetI2(errorMessage)));
}

// The player hears of it only when it does not stop.
void C_DownloadData::redownloadAfter(int errors, const Text& message) {
    // Failures 1 to 12 begin anew in silence. From the 13th on, the player must close a popup
    // first, and its button calls ReDownload.
    constexpr int MaxErrorShowWarning = 12;
    if (errors > MaxErrorShowWarning)
        SocketO->ShowPopupOkWithContentAction->Publish(message, {this, &C_DownloadData::ReDownload});
    else
        ReDownload();
}

void C_DownloadData::ReDownload() {
    static const Text step = "C_DownloadData_ReDownload";
    // Tested before the counter goes down, so being offline does not use up a try.
    if (ConfigDataHelper::NoInternet()) {
        recordStep(step, false);
        SocketO->ShowPopupOkWithContentAction->Publish(PopupContent::NetworkError(),
                                                       {this, &C_DownloadData::ReDownload});
    } else if (--reDownload < 0) {
        // With reDownload at 15, fifteen calls begin anew and the sixteenth arrives here. Both
        // error counters and Configure draw on this one supply.
        recordStep(step, false);
        ShowFinalMessage();
    } else {
        recordStep(step, true);
        // The downloader is set back before OnCheckVersion(false), which goes straight to
        // StartDownload without another version check.
        ABDownloader->ReDownload();
        OnCheckVersion(false);
    }
}

// The end of the road for ReDownload, OnCheckVersion and FinishUpdateAB. The popup is given no
// action, so nothing here starts the downloads again.
void C_DownloadData::ShowFinalMessage() {
    SocketO->RequestShow_PopupOK->Publish(Format(PopupContent::FilesUnreadable(), Config::SupportMail));
}

}
