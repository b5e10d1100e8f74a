#include "services/StonepikeAnalytics.h"
#include "tests/services/ServicesTest.h"

using namespace game;

namespace {

class AnalyticsTest : public ServicesTest {
protected:
    // As "game_end_pvp game_time=1", and forgotten then.
    std::string sent() {
        std::string all;
        for (auto& event : phone.analytics.events) {
            all += (all.empty() ? "" : ", ") + event.name.str();
            for (auto& [name, value] : event.parameters)
                all += " " + name.str() + "=" +
                       (value.index() ? std::get<Text>(value).str() : std::to_string(std::get<0>(value)));
        }
        // Emptied here, so each call tells only what was sent since the last one.
        phone.analytics.events.clear();
        return all;
    }
};

}

TEST_F(AnalyticsTest, NothingIsSentUntilTheServiceIsReadyAndThenWhoThePlayerIs) {
    // There is no component yet, and at the next call the service has not answered. Both events
    // are dropped, not kept for later.
    StonepikeAnalytics::LogEvent("before");
    object->add<StonepikeAnalytics>();
    StonepikeAnalytics::LogEvent("early");
    frames();
    EXPECT_EQ(sent(), "");
    EXPECT_TRUE(phone.analytics.collecting);
    EXPECT_EQ(phone.analytics.user, phone.phone.id);
    EXPECT_EQ(phone.analytics.userProperties.get("sign_up_method"), "Google");
    // The names of the enumerations go out in small letters with underscores: KillBot becomes
    // kill_bot.
    StonepikeAnalytics::LogEvent(EventName::KillBot, {{ParameterName::BodyPart, Text("head")}});
    EXPECT_EQ(sent(), "kill_bot body_part=head");
}

TEST_F(AnalyticsTest, APhoneWithoutTheServiceSendsNothing) {
    phone.analytics.status = Analytics::Unavailable;
    object->add<StonepikeAnalytics>();
    frames();
    StonepikeAnalytics::LogEvent("event");
    EXPECT_EQ(sent(), "");
    EXPECT_FALSE(phone.analytics.collecting);
    // The failure is logged once, and later events pass without another error.
    EXPECT_EQ(log.errors(), 1);
}

TEST_F(AnalyticsTest, TheFirstOneLivesForTheWholeRunAndReportsEachSceneOnce) {
    auto first = object->add<StonepikeAnalytics>();
    frames();
    for (const char* scene : {"Menu", "Battle"})
        w.changeScene(scene, [&] { w.create("Another")->add<StonepikeAnalytics>(); });
    frames();
    EXPECT_EQ(sent(), "ScreenView scenemanagement=Menu, ScreenView scenemanagement=Battle");
    EXPECT_EQ(StonepikeAnalytics::Instance(), first);
    EXPECT_EQ(w.findAll<StonepikeAnalytics>().size(), 1);
}

TEST_F(AnalyticsTest, AGameEndsWithItsWholeMinutes) {
    object->add<StonepikeAnalytics>();
    frames();
    // Minutes are cut, not rounded: 59 s give 0 and 119 s give 1. The mode decides between the two
    // names of the event.
    for (auto [seconds, mode, expected] :
         {std::tuple(59, ModeType::Campaign, "joined_room, game_end_pvp game_time=0"),
          {119, ModeType::Dunecrest, "joined_room, game_end_pve game_time=1"}}) {
        Config::PlayerData->ModeType = mode;
        StonepikeAnalytics::GameStart();
        // Ten frames of 0.1 s make a second. The clock of the fixture stands still, so the length
        // of a game comes from the frames alone.
        frames(seconds * 10, 0.1);
        StonepikeAnalytics::GameEnd();
        EXPECT_EQ(sent(), expected);
    }
}

TEST_F(AnalyticsTest, MessagesAreLoggedAndTheTokenThatOpensThePhoneIsNot) {
    object->add<StonepikeAnalytics>();
    frames();
    PushMessage message;
    message.title = "Come back";
    message.data = {{"gift", "7"}};
    // Calls the handlers as the service would when a message or a token arrives.
    phone.analytics.messageReceived(message);
    phone.analytics.tokenReceived("secret");
    EXPECT_TRUE(log.has("title: Come back"));
    EXPECT_TRUE(log.has("  gift: 7"));
    EXPECT_FALSE(log.has("secret"));
}
