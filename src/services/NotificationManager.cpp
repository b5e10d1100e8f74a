/*
 * Works out when players should be called back and schedules the device's notifications for it.
 * The Show methods take in new data: those for energy and the starter pack only store a time,
 * which SetIsPaused turns into notifications when the player leaves and cancels on the return. The
 * leaderboard's reminder is scheduled straight away instead. Fixed ids tie each cancel to its
 * schedule.
 */
#include "services/NotificationManager.h"
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/rules/CronExpression.h"
#include "engine/device/Notifications.h"
#include "engine/device/Phone.h"
#include "engine/scene/World.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/TimeManager.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "text/TutorialTexts.h"

namespace game {

REGISTER_COMPONENT(NotificationManager);

static Ref<NotificationManager> instance;
Ref<NotificationManager> NotificationManager::Instance() {
    // The world is checked first, so this can also be called before there is one or after it has
    // gone.
    if (!instance && World::exists()) instance = world().find<NotificationManager>();
    return instance;
}

void NotificationManager::onCreated() { instance = Ref<NotificationManager>(this); }

static void schedule(int id, double seconds, Text message) {
    engine::Notification n;
    n.id = id;
    n.delay = TimeSpan::ofSeconds(seconds);
    n.title = phone().programName;
    n.message = std::move(message);
    n.ticker = "Notification with app icon";
    n.smallIconColor = 0x008000ff;
    n.largeIcon = "app_icon";
    notifications().schedule(n);
}
static void cancel(const std::vector<int>& ids) {
    for (int id : ids) notifications().cancel(id);
}
static void cancelLater(std::vector<int> ids) {
    // The ids move into the queued action, which runs after the caller has returned.
    TimeManager::ExecuteOnMainThread([ids = std::move(ids)] { cancel(ids); });
}

void NotificationManager::SetIsPaused(bool paused) {
    isPaused_ = paused;
    if (paused) {
        PushEnergyFull();
        PushStaterPack();
        return;
    }
    cancel({Ntf_StarterPack_3HS, Ntf_StarterPack_1D, Ntf_StarterPack_3HE});
    // Zero means that no energy reminder was scheduled, so there is none to take back.
    if (timeEnergyFull != 0) cancel({Ntf_Energy_Id});
}

// ---- energy

void NotificationManager::PushEnergyFull() {
    if (timeEnergyFull > 0) schedule(Ntf_Energy_Id, timeEnergyFull, NtfMessage::ntf_mes_3());
}

void NotificationManager::ShowEnergyCountDown(const Ref<GetEnergyResponseData>& energy) {
    auto& config = ConfigDataHelper::data;
    auto features = config ? config->FeatureConfig : nullptr;
    if (!features || !features->E_LPopupEnergy || !features->NtfEnerg) return;
    cancelLater({Ntf_Energy_Id});
    auto rules = config->EnergyConfig;
    if (!rules) return;
    int missing = rules->Max + player().MoreEnery - energy->Amount;
    auto nextPoint = energy->LastTimeGetEnergy.addSeconds(rules->Time) - RequestResponeHandler::UtcNow();
    // The next point comes first, then a full interval for each further one. With 3 points
    // missing, a Time of 600 and the last point 200 seconds ago, that is 400 + 2 * 600 = 1600
    // seconds. Full energy gives 0, for which PushEnergyFull schedules nothing.
    timeEnergyFull = missing > 0 ? nextPoint.totalSeconds() + double(missing - 1) * rules->Time : 0;
}

// ---- starter pack

void NotificationManager::PushStaterPack() {
    // Before a pack is known endTime lies in year 1, which makes this far below zero and rules out
    // all the reminders.
    double left = (endTime - RequestResponeHandler::UtcNow()).totalSeconds();
    struct Reminder {
        int id, hours;  // before the end
        Text message;
    };
    // Reminders whose moment has passed are skipped. With 30 hours left, the one for 69 hours is
    // dropped, the one for 24 comes in 6 hours and the one for 3 in 27.
    for (auto& [id, hours, message] :
         {Reminder{Ntf_StarterPack_3HS, 69, NtfMessage::StarterPack_3hourstart()},
          {Ntf_StarterPack_1D, 24, NtfMessage::StarterPack_day()},
          {Ntf_StarterPack_3HE, 3, NtfMessage::StarterPack_3hourend()}})
        if (left > hours * 3600) schedule(id, left - hours * 3600, message);
}

void NotificationManager::ShowStarterPackCountDown(const List<Ref<EventData>>& packs) {
    cancelLater({Ntf_StarterPack_1D, Ntf_StarterPack_3HE});
    // Only the first pack counts; without one, the earlier endTime stays.
    if (packs && !packs.isEmpty() && packs[0]) endTime = packs[0]->TimeStart.addHours(packs[0]->LifeTimeHour);
}

// ---- leaderboard

// As the server reads it: on the clock of UTC.
std::optional<DateTime> NotificationManager::CronNextSchedule(const Text& expression, DateTime now) {
    auto cron = CronExpression::parse(expression);
    return cron ? cron->next(now) : std::nullopt;
}

void NotificationManager::LeaderboardReset(const Ref<TopRewardConfig>& config) {
    auto now = RequestResponeHandler::UtcNow();
    auto next = CronNextSchedule(config->CronTrigger, now);
    // A missing or unreadable schedule becomes 0, which PushLeaderboardReset takes as nothing to
    // announce.
    timeLeaderboardReset = next ? (*next - now).totalSeconds() : 0;
}
void NotificationManager::PushLeaderboardReset() {
    if (timeLeaderboardReset == 0) return;
    // Queued like the cancel in ShowLeaderboardCountDown, and after it. Scheduled directly, the
    // new reminder would be removed by that cancel, since both use the same id.
    TimeManager::ExecuteOnMainThread(
        [delay = timeLeaderboardReset] { schedule(Ntf_Leaderboard_Id, delay, NtfMessage::ntf_mes_5()); });
}
void NotificationManager::ShowLeaderboardCountDown() {
    cancelLater({Ntf_Leaderboard_Id});
    auto& config = ConfigDataHelper::data;
    if (!config || !config->TopRewardConfig) return;
    LeaderboardReset(config->TopRewardConfig);
    PushLeaderboardReset();
}

}
