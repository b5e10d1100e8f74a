// What the start shows of itself, and what it prepares beside the way: the phone's notifications.
#include "screens/startup/C_DownloadData.h"
#include "assets/TMK_AssetBundlesDownloader.h"
#include "config/model/Features.h"
#include "engine/Log.h"
#include "engine/device/Notifications.h"
#include "engine/device/Phone.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "services/NotificationManager.h"
#include "state/Config.h"
#include "state/queries/Features.h"
#include "text/ScreenTexts.h"
#include "text/TutorialTexts.h"

namespace game {

void C_DownloadData::ShowVersion() { Version->setText(UITextContent::Version() + " " + Config::Version); }

// Runs in each frame while files come, and once more from OnFinishDownload. The progress is a
// fraction that is cut, not rounded: 0.378 is told as "37 %".
void C_DownloadData::ShowDownload() {
    float progress = ABDownloader->progressDownload;
    TextFileSizeSub->setText(ABDownloader->GetCurrentProgressFileSize());
    TextProgressSub->setText(std::to_string(int(progress * 100)) + " % - " +
                             ABDownloader->GetNameFileDownloading().str());
    ProgressBarSub->setValue(progress);
    // The total is what has come plus what is still to come, so it follows a list that grows. With
    // 3 done and 9 needed it tells "3 / 12" and sets the bar to 0.25.
    int done = ABDownloader->amountDone, total = done + ABDownloader->GetAmountFileNeedDownloaded();
    if (done < 1) return;  // until then the step is told
    TextProgressMain->setText(std::to_string(done) + " / " + std::to_string(total));
    ProgressBarMain->setValue(float(done) / float(total));
}

// Lets the bar go on by this much, a hundredth in each frame.
Routine C_DownloadData::Loading(float value) {
    // Rounding keeps a product just below a whole number from losing a step: 0.05 gives 5 frames.
    // Without showProgress the loop is passed over and the caller does not wait at all.
    for (int steps = int(std::lround(value * 100)); showProgress && steps > 0; --steps) {
        if (ProgressBarMain->value() >= ProgressBarMain->maximum()) break;
        ProgressBarMain->setValue(ProgressBarMain->value() + 0.01f);
        co_await nextFrame();
    }
}

// ---- notifications, which call the player back into the game

static void schedule(const Notification& wanted, const List<Text>& messages) {
    // Cancelled before the minutes are looked at, so that an entry set to zero minutes also takes
    // back what was scheduled under its Id.
    notifications().cancel(wanted.Id);
    if (!wanted.Minutes) return;
    Text message = wanted.Message.isEmpty() ? messages[random().range(0, messages.size())] : wanted.Message;
    notifications().schedule({.id = wanted.Id,
                              .delay = TimeSpan::of(0, 0, wanted.Minutes, 0),
                              .title = phone().programName,
                              .message = NtfMessage::GetNtfMess(message),
                              .ticker = "Notification with app icon",
                              .smallIconColor = 0x008000ff,
                              .largeIcon = "app_icon"});
}

// Called from Configure once the shared data is read. The two parts are guarded apart, so a
// countdown that fails does not keep the notifications from being scheduled.
void C_DownloadData::HandleNtf() {
    guarded("the countdown of the leaderboard", [] {
        if (auto manager = NotificationManager::Instance()) manager->ShowLeaderboardCountDown();
    });
    auto config = ConfigDataHelper::GetNotificationConfig();
    if (!config || !config->Notifications) return;
    guarded("notifications", [&] {
        // One guard spans the whole loop: an entry that throws also ends it for those behind it.
        for (auto& wanted : config->Notifications) schedule(*wanted, config->Messages);
    });
}

}
