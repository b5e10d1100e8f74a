// Mirrors and transfers: the newest manifest, and the files that are due.
#include "assets/TMK_AssetBundlesDownloader.h"
#include "codec/Failure.h"
#include "codec/Json.h"
#include "config/model/Versions.h"
#include "config/settings/ServiceSettings.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/scene/World.h"
#include "framework/dispatch/Steps.h"
#include "state/Config.h"
#include "state/DownloadedFiles.h"
#include "state/queries/Connection.h"
#include "state/queries/Loading.h"
#include "text/Culture.h"

namespace game {

// ---- which mirror is the fastest

// All addresses are asked at once for the size of their file. Those that answer late go on to count.
struct TMK_AssetBundlesDownloader::Race : Object {
    explicit Race(bool isOfFile) : isOfFile(isOfFile) {}
    bool isOfFile;  // its size is shown; else it is the manifest's
    int answers = 0;
    double bestTime = -1;  // milliseconds
};

// Starts a probe for each address and waits for the outcome, which the probes leave in bestRegion
// and totalFileSize. With no addresses it ends at once, as 0 answers are then all of them.
Routine TMK_AssetBundlesDownloader::race(List<Text> addresses, float patience, Ref<Race> race) {
    // fetchFile reads this time too, to tell whether the last race still counts.
    timeStartDownload = world().time();
    for (int i = 0; i < addresses.size(); ++i) startRoutine(probe(addresses[i], i, race));
    co_await until([=, start = timeStartDownload] {
        // For a file it waits for all answers or until patience runs out, since a later answer may
        // still be the faster one.
        bool isWon = !race->isOfFile && race->bestTime >= 0;  // a manifest is small: the first will do
        return isWon || race->answers == addresses.size() || world().time() - start > patience;
    });
}

// A missing or unreadable header gives 0 and so becomes 100, which keeps the total shown above
// zero.
double toldSize(const WebAnswer& answer) {
    double size = std::strtod(std::string(answer.header("Content-Length")).c_str(), nullptr);
    return size > 0 ? size : 100;
}

Routine TMK_AssetBundlesDownloader::probe(Text address, int id, Ref<Race> race) {
    double start = world().realTime();
    auto transfer = Http::start(
        {.address = address.str(), .method = WebRequest::Head, .connectSeconds = 3, .seconds = 3});
    co_await until([transfer] { return transfer->isDone(); });
    double time = (world().realTime() - start) * 1000;
    log(address.str() + " answered after " + std::to_string(time) + " ms: " + transfer->answer().error);
    // Failures count as answers too; otherwise one dead mirror would hold up the race until
    // patience runs out.
    ++race->answers;
    // After a good answer in 120 ms, one in 80 ms takes the lead and one in 200 ms changes
    // nothing. A new Race starts at -1, so its first good answer is taken whatever its time.
    if (!transfer->answer().isGood() || (race->bestTime >= 0 && time >= race->bestTime)) co_return;
    race->bestTime = time;
    bestRegion = id;
    if (race->isOfFile) totalFileSize = toldSize(transfer->answer());
}

// ---- the newest manifest

void TMK_AssetBundlesDownloader::DoErrorCheckData(const Text& failure) {
    // The action runs before the count goes up, so a retry begun inside it still sees the old
    // number.
    errorAction();
    ++errorCount;
    recordStep("TMK_AssetBundlesDownloader_DoErrorCheckData_" + failure, false);
}

void TMK_AssetBundlesDownloader::StartCheckVersion(Text url, Action<void()> errorAction) {
    this->errorAction = errorAction;
    // After seven failures the race is skipped and the caller's own address is loaded without the
    // limit of 10 s.
    if (errorCount >= 7) {
        downloadPatiently(url);
        recordStep("TMK_AssetBundleDownloader_StartCheckVersion", true);
        return;
    }
    startRoutine(fetchManifest(), [this](std::exception_ptr failure) {
        if (!failure) return;
        recordStep("TMK_AssetBundleDownloader_StartCheckVersion", false);
        DoErrorCheckData("Ping_Ex");
    });
}

// Without an answer it comes from the winner of the last race, at first from the main mirror.
Routine TMK_AssetBundlesDownloader::fetchManifest() {
    co_await race(Config::UrlAsset, 10, make<Race>(false));
    startRoutine(downloadManifest(Config::UrlAsset[bestRegion]), [this](std::exception_ptr failure) {
        if (failure) DoErrorCheckData("DownloadMetaFileAsync_Ex");
    });
}

Routine TMK_AssetBundlesDownloader::downloadManifest(Text url) {
    static const Text step = "TMK_AssetBundlesDownloader_DownloadMetaFileAsync";
    progressDownload = 0;
    double start = world().realTime();
    auto transfer = Http::start({.address = url.str(), .seconds = 0});
    while (!transfer->isDone()) {
        progressDownload = transfer->progress();
        // Giving up here is not counted as a failure: errorCount stays, and the same address
        // starts again from the beginning in the background.
        if (world().realTime() - start > 10) {
            transfer->abort();
            downloadPatiently(url);
            recordStep(step + "_LongTime", false);
            co_return;
        }
        co_await nextFrame();
    }
    progressDownload = 1;
    // A manifest that is not binary goes to Init as text, even an empty one, and fails there if it
    // can't be decoded. Only the binary way asks for an empty body first.
    auto& answer = transfer->answer();
    if (!answer.isGood()) {
        log("WWW download had an error:" + answer.error);
        recordStep(step + "_IsNetworkError", false);
        DoErrorCheckData("DownloadMetaFileAsync_isNetworkError");
    } else if (!metaIsBinary)
        Init(answer.body, nullptr);
    else if (answer.body.empty()) {
        recordStep(step + "_NULL", false);
        DoErrorCheckData("DownloadMetaFileAsync_asData_NULL");
    } else {
        recordStep(step, true);
        takeManifest(answer.body);
    }
}

// Downloads over a slow line: that may take as long as bytes keep coming.
void TMK_AssetBundlesDownloader::downloadPatiently(Text url) {
    log("Download data async from url: " + url.str());
    Http::sendInBackground({.address = url.str(), .seconds = 0}, [self = Ref(this)](const WebAnswer& answer) {
        // The work is posted to the world instead of being done in the callback. The answer is
        // only a reference, so its result and body are copied for that later moment, when the
        // downloader may be gone.
        world().post([self, good = answer.isGood(), body = answer.body] {
            if (!self) return;
            if (!good)
                self->DoErrorCheckData("WcDownloadDataCompleted_Error");
            else if (body.empty())
                self->DoErrorCheckData("WcDownloadDataCompleted_asData_NULL");
            else
                self->takeManifest(body);
        });
    });
}

void TMK_AssetBundlesDownloader::takeManifest(const std::string& bytes) {
    take("Init1", [&] { return ConfigDataHelper::ReadManifest(toBytes(bytes)); });
}
void TMK_AssetBundlesDownloader::Init(Text json, Action<void()> errorAction) {
    // Null keeps the action that StartCheckVersion has set, which is how downloadManifest calls
    // it.
    if (errorAction) this->errorAction = errorAction;
    take("Init2", [&] { return codec::fromJson<MetaFileCollection>(json.view()); });
}

// Both forms of the manifest end here. If decoding throws, ServerCollection keeps what it had; a
// result without a list of files replaces it, but is reported as a failure as well.
void TMK_AssetBundlesDownloader::take(const Text& way, Action<Ref<MetaFileCollection>()> decode) {
    try {
        ServerCollection = decode();
    } catch (const Fault& failure) {
        log(failure.what());
        return DoErrorCheckData(way + "_Ex");
    }
    if (!ServerCollection || !ServerCollection->MetaFiles)
        DoErrorCheckData(way + "_ServerCollection_NULL");
    else
        InitDone();
}

void TMK_AssetBundlesDownloader::InitDone() {
    // Listeners may start downloads right away, so the platform's part of the addresses is set
    // first.
    InitUrlPlatform();
    OnCheckVersion.run(CheckServerVerion());
}

// ---- the files that are due, one after the other

void TMK_AssetBundlesDownloader::StartDownload() {
    // With no manifest at all this call only fetches one; it does not come back to the files by
    // itself, as the result goes to OnCheckVersion.
    if (!ServerCollection && !LocalCollection) {
        startRoutine(fetchManifest());
        return;
    }
    // Either manifest stands in for a missing other one, and from then on both names may mean the
    // same object.
    if (!ServerCollection) ServerCollection = LocalCollection;
    if (!LocalCollection || !LocalCollection->MetaFiles || LocalCollection->MetaFiles.isEmpty())
        LocalCollection = ServerCollection;
    if (ConfigDataHelper::NoInternet()) return OnNetworkError.run();
    auto infos = fileInfos();
    // CurIndex is kept between calls. ProcessAssetDone moves it on and calls StartDownload again,
    // so each call starts one file at most and the last one finds nothing due and finishes.
    for (; CurIndex < ServerCollection->MetaFiles.size(); ++CurIndex) {
        auto file = ServerCollection->MetaFiles[CurIndex];
        if (file && isDue(*file, infos)) return ProcessAsset(make<MetaFile>(*file), true);
    }
    DownloadFinish();
}

void TMK_AssetBundlesDownloader::ProcessAsset(Ref<MetaFile> meta, bool processAssetDone) {
    startRoutine(fetchFile(meta, processAssetDone));
}

Text TMK_AssetBundlesDownloader::addressOf(const MetaFile& file, int backup) const {
    auto& backups = file.UrlBackups;
    // bestRegion may come from a race over a longer list, such as that of the manifest. With two
    // backups, index 2 falls back to the file's main address.
    Text base = backups && backup < backups.size() ? backups[backup] : file.Url;
    return ServiceSettings::get().moved(base.str()) + "/" + urlPlatform + "/" + file.Name;
}

// A race counts for 15 s, whatever was raced for: the mirrors of all files stand in one order.
Routine TMK_AssetBundlesDownloader::fetchFile(Ref<MetaFile> file, bool goesOn) {
    currentNameFile = file->Name;
    if (urlPlatform.isEmpty()) InitUrlPlatform();
    // Zero means that there was no race yet. After one at 100 s, a file at 110 s uses its winner
    // and a file at 116 s races again.
    if (timeStartDownload == 0 || world().time() - timeStartDownload > 15) {
        auto addresses = List<Text>::empty();
        for (int i = 0; file->UrlBackups && i < file->UrlBackups.size(); ++i)
            addresses.add(addressOf(*file, i));
        // If nobody answers, the first backup is used.
        bestRegion = 0;
        co_await race(addresses, 30, make<Race>(true));
    } else
        startRoutine(probe(addressOf(*file, bestRegion), bestRegion, make<Race>(true)));
    startRoutine(DownloadAssetBundleAsync(file, addressOf(*file, bestRegion), goesOn),
                 [this, file](std::exception_ptr failure) {
                     if (failure) transferFailed(*file, failure);
                 });
}

Routine TMK_AssetBundlesDownloader::DownloadAssetBundleAsync(Ref<MetaFile> file, Text address, bool goesOn) {
    log("Download assets from url : " + address.str());
    progressDownload = 0;
    auto transfer = Http::start({.address = address.str(), .seconds = 0});
    while (!transfer->isDone()) {
        progressDownload = transfer->progress();
        co_await nextFrame();
    }
    progressDownload = 1;
    auto& answer = transfer->answer();
    // An error ends the chain: CurIndex stays, so the next StartDownload begins with this file
    // again.
    if (!answer.isGood())
        OnErrorDownload.run("WWW download had an error:" +
                                Text(answer.isAnswered() ? std::to_string(answer.status) : answer.error),
                            file->Name);
    else if (answer.body.empty())
        OnErrorDownload.run("Download file " + file->Name + " has error, data is null.", file->Name);
    else {
        // If storing throws, the routine ends in transferFailed, before the file gets on record.
        KeepDownload(file->Name, toBytes(answer.body));
        goesOn ? ProcessAssetDone(file) : OnFinishDownload.run();
    }
}

void TMK_AssetBundlesDownloader::transferFailed(const MetaFile& file, std::exception_ptr failure) {
    Text message;
    // Throwing the failure again is the way to learn its type, so that a full disk gets a message
    // of its own.
    try {
        std::rethrow_exception(failure);
    } catch (const DiskFull&) {
        message = "Device out of space";
    } catch (const std::exception& other) {
        message = other.what();
    }
    recordStep("TMK_AssetBundleDownloader_Ping_DownloadAssetBundleAsync_" + message, false);
    OnErrorDownload.run(message, file.Name);
}

void TMK_AssetBundlesDownloader::ProcessAssetDone(Ref<MetaFile> meta) {
    // The record and CurIndex must be up to date before StartDownload, which reads both to choose
    // the next file.
    SaveFileInfos(*meta);
    replaceLocalManifest();
    ++amountDone;
    ++CurIndex;
    if (!guarded("the next download", [this] { StartDownload(); })) OnNetworkError.run();
}

void TMK_AssetBundlesDownloader::DownloadFinish() {
    replaceLocalManifest();
    OnFinishDownload.run();
}

// ---- what to show

Text TMK_AssetBundlesDownloader::GetNameFileDownloading() const {
    return currentNameFile.isEmpty() ? Config::NameFileMetaData : currentNameFile;
}

Text TMK_AssetBundlesDownloader::GetCurrentProgressFileSize() const {
    return ToFileSize(totalFileSize * progressDownload) + " / " + ToFileSize(totalFileSize);
}

Text TMK_AssetBundlesDownloader::ToFileSize(double value) {
    static const char* const units[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"};
    int unit = 0;
    // 1536 becomes 1.50 KB, while exactly 1024 stays in bytes. Below 10 there are two decimals,
    // below 100 one, and from 100 on none. The limit of 8 stops at the last unit.
    for (; unit < 8 && value > 1024; ++unit) value /= 1024;
    char number[32];
    std::snprintf(number, sizeof number, "%.*f", value < 10 ? 2 : 1, value);
    return (value < 100 ? Decimal(number) : Grouped(std::llround(value))) + " " + units[unit];
}

}
