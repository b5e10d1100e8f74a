/*
 * Counts a match down about once a second and starts what falls due on the way. onFirstFrame turns
 * the configs into lists of seconds; OnNewRound and OnAddMoreTime set the start time and launch
 * the routine on the shared runner. Its Tick compares the seconds gone, or those left, with the
 * lists, and the routine hands over to OnMatchEnd when none are left. Apart from this, a first
 * battle tries to renew its access token at intervals, and the time that the player spends away
 * from the app is added up.
 */
#include "battle/hud/UITime.h"
#include "account/C_DataManager.h"
#include "battle/hud/Panel.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UILeaderboard.h"
#include "battle/session/CameraManager.h"
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "config/model/Maps.h"
#include "config/model/Versions.h"
#include "config/model/api/Versions.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/util/TMK_Helper.h"
#include "net/SignalRManager.h"
#include "net/api/C_ApiManager.h"
#include "services/SoundManager.h"
#include "state/queries/Battle.h"
#include "state/queries/Connection.h"
#include "state/queries/Loading.h"

// The count-down of a timed match, and what is due on its way.
namespace game {

static bool holds(const std::vector<int>& times, int second) { return std::ranges::count(times, second) > 0; }

// A missing list gives an empty vector, in which holds finds nothing, so Tick needs no test for
// it.
static std::vector<int> startsOf(const List<Ref<PackageDropConfig>>& packages) {
    std::vector<int> starts;
    if (packages)
        for (auto& package : packages) starts.push_back(package->StartTime);
    return starts;
}

void UITime::onFirstFrame() {
    constexpr int FirstBattleStep = 5000;
    timeTxt->setText("");
    Write(playerTxt, "");
    // The first try comes after Time seconds and further ones follow at the same distance. Without
    // the config both stay 0, which Tick takes as no renewal.
    if (auto renewal = ConfigDataHelper::GetUpdateTimeConfig(); renewal && renewal->Enable)
        totalTimeUpdate_ = timeUpdate_ = renewal->Time;
    PlanDrops();
    PlanWarnings();
    if (player().FirstPlay) startFuture([] { C_DataManager::PlayTutorial(FirstBattleStep); });
}

void UITime::PlanDrops() {
    auto balance = ConfigDataHelper::GetBalanceConfig();
    // Without the balance config not even the loot drops are planned, although their times come
    // from another config.
    if (!balance) return;
    timeDrop_ = startsOf(ConfigDataHelper::GetPackageDropConfig());
    if (player().AccountLevel < balance->LevelSupport)
        timeSupport_ = startsOf(ConfigDataHelper::GetPackageSupportConfig());
}

void UITime::PlanWarnings() {
    auto finder = ConfigDataHelper::GetFinderConfig();
    if (!finder) return;
    bool pve = player().IsPVEMode();
    int below = pve ? finder->PVEWarningLevel : finder->PVPWarningLevel;
    auto times = pve ? finder->PVEWarningTimes : finder->PVPWarningTimes;
    // A limit of 0 warns players of every level. With a limit of 5, level 4 is warned and level 5
    // is not.
    if (times && (below == 0 || player().AccountLevel < below))
        timeWarning_.assign(times.span().begin(), times.span().end());
}

// ---- ticking

void UITime::OnNewRound(int) {
    Restart(RequestResponeHandler::UtcNow());
    clock_ = SharedRunner().startRoutine(StartShowWarning());
}

void UITime::OnAddMoreTime(int time) {
    if (time < 0) return;
    ShowSlot(CountDownPanel, false);
    // This way out skips OnMatchEnd, so isPlayedOut_ keeps its value and no result is sent from
    // here.
    if (time == 0) return OnLocalDead();
    lifeTime_ = time;
    Restart(DateTime::utcNow());
    // onDeactivated is what stops the clock, and for a hidden object it has already run; a routine
    // started now would go on without it.
    if (object()->isActive()) clock_ = SharedRunner().startRoutine(StartShowWarning());
}

void UITime::Restart(DateTime start) {
    start_ = start;
    SetTime(false);
    // The old routine has to stop before the caller puts a new handle into clock_, or two clocks
    // would tick and the first could no longer be stopped.
    StopClock();
}

void UITime::StopClock() {
    if (clock_) SharedRunner().stopRoutine(clock_);
}

void UITime::SetTime(bool isEnd) {
    ShowSlot(FinalLook, isEnd);
    ShowSlot(FinalLook2, isEnd);
    ShowSlot(NormalLook, !isEnd);
}

Routine UITime::StartShowWarning() {
    // The test stands at the end because timer_ is 0 until the first Tick; at the top it would end
    // the match at once.
    do {
        co_await seconds(1);
        Tick();
    } while (timer_ > 0);
    if (player().IsPVEMode() && CountDownPanel < others.size() && others[CountDownPanel]) {
        ShowSlot(CountDownPanel, true);
        SocketO_RequestShowCountDown->Publish();
        if (auto cameras = CameraManager::Instance()) cameras->SocketO_EnableWeaponCam->Publish(false);
        // The listeners get a frame to react to the panel and the camera before the match ends.
        co_await nextFrame();
    }
    OnMatchEnd();
}

// It counts by the wall clock: in slow motion some seconds pass unseen.
void UITime::Tick() {
    constexpr int FinalSeconds = 10;
    // The cast drops the fraction, so 12.9 seconds count as 12. With a lifeTime_ of 400, an
    // elapsed 390 leaves a timer_ of 10.
    int elapsed = int((DateTime::utcNow() - start_).totalSeconds());
    if (auto loot = BoosterDropManager::Instance(); loot && holds(timeDrop_, elapsed))
        loot->DropPackage(elapsed);
    if (holds(timeSupport_, elapsed)) HandleCallSupportItem(elapsed);
    timer_ = lifeTime_ - elapsed;
    if (holds(timeWarning_, timer_)) SocketO_ShowWarning->Publish();
    // With an interval of 60 the first try comes once 61 seconds have gone, and the limit then
    // moves to 120. A token that arrives sets the limit to 0, which ends the tries.
    if (totalTimeUpdate_ != 0 && player().FirstPlay && totalTimeUpdate_ < elapsed) {
        GetToken();
        totalTimeUpdate_ += timeUpdate_;
    }
    SocketO_Timer->Publish(timer_);
    if (timer_ <= FinalSeconds) SetTime(true);
    // The final look may be set again by later ticks, but the advert and the sound belong to this
    // one second.
    if (timer_ != FinalSeconds) return;
    LoadEndGameAdvert();
    SoundManager::PlaySound(soundWarning, 1);
}

// Help is only for players who have fallen behind.
void UITime::HandleCallSupportItem(int elapsed) {
    auto balance = ConfigDataHelper::GetBalanceConfig();
    // With a TopSupport of 3, ranks 1 to 3 get nothing and rank 4 goes on to the draw.
    if (!balance || !balance->Supports || balance->TopSupport >= UILeaderboard::myRank) return;
    for (auto& package : balance->Supports) {
        if (package->StartTime != elapsed) continue;
        // DropRate is a percentage. The first package due at this second settles the matter,
        // whether or not its draw succeeds.
        if (random().unit() * 100 < package->DropRate) SocketO_ShowSupportItem->Publish(package);
        return;
    }
}

void UITime::UpdateLevelTimer(float totalSeconds) {
    // Halves go to the even neighbour in the default rounding mode, so 2.5 shows as 2 and 3.5 as
    // 4; negative times show as 0.
    timeTxt->setText(TMK_Helper::UpdateLevelTimer(std::max(int(std::nearbyint(totalSeconds)), 0)));
}

// ---- a new player's first battle keeps in touch with the server

void UITime::GetToken() {
    startFuture([] {
        return C_ApiManager::GetAccessToken(false);
    })->onSuccess([self = Ref<UITime>(this)](Text token) {
        // The answer may come after the component has gone. An empty token leaves the limit
        // standing, so Tick tries again later.
        if (!self || token.isEmpty()) return;
        self->totalTimeUpdate_ = 0;
        auto version = make<UpdatePlayerVersionRequestData>();
        version->VCode = Config::VCode;
        version->MetaVersion = Config::MetaVersion;
        version->Version = Config::Version;
        version->DataVersion = ConfigDataHelper::GetVersionData()->Version;
        startFuture([version] { C_ApiManager::LogPlayerVersion(version); });
    });
}

void UITime::CaculateTimeInactive(bool paused) {
    if (paused) return void(timeStartInactive_ = world().realTime());
    if (auto* hub = SignalRManager::Instance()) hub->GetTime();
    if (!timeStartInactive_) return;  // focus and resumption both tell of one return
    if (!Config::PlayerStats) Config::PlayerStats = make<PlayerStats>();
    // Leaving at 100 and returning at 130 adds 30 seconds. The exchange empties the moment, so the
    // second notice of the same return adds nothing.
    Config::PlayerStats->timeInactive += float(world().realTime() - *std::exchange(timeStartInactive_, {}));
}

}
