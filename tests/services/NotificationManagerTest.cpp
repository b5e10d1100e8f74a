/*
 * Checks which reminders the phone holds for energy, starter packs and the weekly reset of rank
 * points. A test gives the manager a state, lets the game lose or regain the focus, and reads the
 * waiting reminders as one line of ids and delays. Those for energy and packs wait only while the
 * player is away, the one for the reset also while the game is open. Time stands still, so delays
 * can be compared to the second.
 */
#include "services/NotificationManager.h"
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "tests/services/ServicesTest.h"

using namespace game;

namespace {

class NotificationManagerTest : public ServicesTest {
protected:
    Ref<NotificationManager> manager = object->add<NotificationManager>();

    NotificationManagerTest() {
        auto& config = *ConfigDataHelper::data;
        config.FeatureConfig = make<FeatureConfig>();
        config.FeatureConfig->E_LPopupEnergy = config.FeatureConfig->NtfEnerg = true;
        config.EnergyConfig = make<EnergyConfig>();
        config.EnergyConfig->Max = 10;
        // One unit of energy comes back every 300 seconds, up to 10.
        config.EnergyConfig->Time = 300;
    }
    // The zone belongs to the whole process and would otherwise reach the tests that follow.
    ~NotificationManagerTest() override { inZone("UTC"); }

    // "1501 after 420 s", by id.
    std::string waiting() {
        frames();
        std::string all;
        // The ids are asked for in a fixed order, so the line does not depend on which reminder
        // was set first.
        for (int id : {1501, 2312, 15019, 23123, 23129})
            if (auto* one = phone.notifications.find(id))
                all += std::to_string(id) + " after " +
                       std::to_string(std::lround(one->delay.totalSeconds())) + " s ";
        return all;
    }
    void leave() {
        w.tellApplication([](Component& c) { c.onFocus(false); });
    }
    void comeBack() {
        w.tellApplication([](Component& c) { c.onFocus(true); });
    }
    static void inZone(const char* name) {
        setenv("TZ", name, 1);
        tzset();
    }
};

}

TEST_F(NotificationManagerTest, AWayFromTheGamePlayersHearWhenTheirEnergyIsFull) {
    auto energy = make<GetEnergyResponseData>();
    energy->Amount = 8;
    // Two units are missing, which takes 600 s, and 180 s of that have passed: 420 s are left.
    energy->LastTimeGetEnergy = now.addSeconds(-180);
    manager->ShowEnergyCountDown(energy);
    EXPECT_EQ(waiting(), "");
    leave();
    EXPECT_EQ(waiting(), "1501 after 420 s ");
    EXPECT_EQ(phone.notifications.find(1501)->message, "ntf_mes_3");
    comeBack();
    EXPECT_EQ(waiting(), "");

    leave();
    energy->Amount = 10;
    manager->ShowEnergyCountDown(energy);
    EXPECT_EQ(waiting(), "") << "the one that waited is taken back";
    // Raises the limit to 11, so one unit is missing again: 300 - 180 = 120 s.
    Config::PlayerData->MoreEnery = 1;  // a subscription
    manager->ShowEnergyCountDown(energy);
    frames();
    leave();
    EXPECT_EQ(waiting(), "1501 after 120 s ");
}

TEST_F(NotificationManagerTest, AStarterPackRemindsOfWhatIsLeftOfIt) {
    leave();
    EXPECT_EQ(waiting(), "") << "no pack yet";
    auto pack = make<EventData>();
    // The first number is the hours left. 15019 comes 24 hours before the end and 23129 three
    // hours before it: with 30 left, after 6 and 27 hours. With 2 left both moments are past.
    // 23123 comes only in the longest case, after 3 hours.
    for (auto [hours, expected] : {std::pair(2, ""),
                                   {30, "15019 after 21600 s 23129 after 97200 s "},
                                   {72, "15019 after 172800 s 23123 after 10800 s 23129 after 248400 s "}}) {
        pack->TimeStart = now.addHours(-1);
        pack->LifeTimeHour = float(hours + 1);
        manager->ShowStarterPackCountDown({pack});
        frames();
        leave();
        EXPECT_EQ(waiting(), expected) << hours;
        comeBack();
        EXPECT_EQ(waiting(), "");
    }
    // An empty list changes nothing: the end of the last pack stays.
    manager->ShowStarterPackCountDown(List<Ref<EventData>>::empty());
    EXPECT_EQ(manager->endTime, now.addHours(72));
}

// Monday, the 11th of May, at midnight by UTC, wherever the player is.
TEST_F(NotificationManagerTest, RankPointsResetWhenTheClockOfTheServerSaysSo) {
    auto config = ConfigDataHelper::data->TopRewardConfig = make<TopRewardConfig>();
    config->CronTrigger = "0 0 0 ? * MON";
    // Static, so that the clock function can read it without a capture.
    static int hours;
    DateTime::setClock([] { return now.addHours(hours); });
    // From Tuesday noon to Monday midnight it is 132 hours. After 128 of them 4 are left; after
    // 133 the moment has passed by an hour, and the next is 168 - 1 = 167 away.
    for (auto [later, left] : {std::pair{0, 132}, {128, 4}, {133, 167}})
        for (auto* zone : {"UTC", "Asia/Ho_Chi_Minh", "America/New_York"}) {
            inZone(zone);
            // The assignment inside the call moves the phone's clock along with the server's time.
            RequestResponeHandler::ServerTime = now.addHours(hours = later);
            manager->ShowLeaderboardCountDown();
            EXPECT_EQ(waiting(), "2312 after " + std::to_string(left * 3600) + " s ") << zone;
        }
    DateTime::setClock(nullptr);
    leave();
    comeBack();
    // The test's clock is given back by now, so no exact delay can be named, only that a reminder
    // is there.
    EXPECT_NE(waiting(), "");
    // With a star in place of the question mark the expression is refused, and the reminder set
    // earlier goes too.
    config->CronTrigger = "0 0 0 * * MON";
    manager->ShowLeaderboardCountDown();
    EXPECT_EQ(waiting(), "") << "no such expression";
}
