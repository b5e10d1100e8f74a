/*
 * Downloads a version file and hands the parsed data to finishAction, or reports failure through
 * errorAction. The routine and the background request differ only in how they wait; both end in
 * Receive, so the two actions have to be set before either starts. GetFileSize stands apart and
 * measures an address without fetching its content.
 */
#include "assets/TMK_VersionChecker.h"
#include "assets/TMK_AssetBundlesDownloader.h"
#include "codec/Json.h"
#include "config/model/Telemetry.h"
#include "engine/Log.h"
#include "engine/net/Http.h"
#include "engine/scene/World.h"
#include "framework/dispatch/Steps.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(TMK_VersionChecker);

void TMK_VersionChecker::log(const std::string& text) const {
    if (useDebug) Log::info(text);
}

Routine TMK_VersionChecker::DownloadVersionDataAsync(Text url) {
    log("Download version file from url : " + url.str());
    auto transfer = Http::start({.address = url.str(), .seconds = 0});
    co_await until([transfer] { return transfer->isDone(); });
    Receive(transfer->answer(), "TMK_VersionChecker_DownloadVersionDataAsync");
}

void TMK_VersionChecker::DownloadStringAsync(const Text& url) {
    log("Download String Async from url: " + url.str());
    Http::sendInBackground({.address = url.str()}, [self = Ref(this)](const WebAnswer& answer) {
        // The answer arrives in the background, so the work is posted to the world, and self is
        // tested only when that work runs, as the component may be gone by then.
        world().post([self, answer] {
            if (self) self->Receive(answer, "TMK_VersionChecker_wc_DownloadStringCompleted");
        });
    });
}

void TMK_VersionChecker::Receive(const WebAnswer& answer, const Text& step) {
    log(answer.isGood() ? "DownloadVersionData:" + answer.body : "WWW download had an error:" + answer.error);
    bool passed = answer.isGood();
    try {
        // The try covers finishAction as well: a Fault thrown inside it also leads to errorAction.
        if (passed) finishAction(codec::fromJson<TMK_VersionData>(answer.body));
    } catch (const Fault&) {
        passed = false;
    }
    if (!passed) errorAction();
    recordStep(step, passed);
}

Routine TMK_VersionChecker::GetFileSize(Text url, int id, Action<void(double, double, int)> done) {
    // What an empty address reports, without any request being sent.
    double size = -1, time = 10000;
    if (!url.isEmpty()) {
        const double start = world().realTime();
        auto transfer = Http::start({.address = url.str(), .method = WebRequest::Head, .seconds = 3});
        co_await until([transfer] { return transfer->isDone(); });
        // Taken for failed requests too, so a size of -1 can come with a real time; 0.25 seconds
        // gives 250.
        time = (world().realTime() - start) * 1000;
        if (transfer->answer().isGood()) size = toldSize(transfer->answer());
    }
    done(size, time, id);
    recordStep("TMK_VersionChecker_GetFileSize", size >= 0);
}

Text TMK_VersionChecker::GetNameById(int urlId) {
    // Ids 0 to 5 give M1 to M6; any other id gives DO.
    return urlId >= 0 && urlId <= 5 ? Text("M" + std::to_string(urlId + 1)) : Text("DO");
}

}
