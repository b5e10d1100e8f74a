/*
 * Checks the texts for spans and amounts, and the routines that keep a label or picture in step
 * with a countdown. Game time is moved by hand: pass() runs one frame and then sets the server
 * clock from the world's time, and wait() repeats that in small steps. The countdowns run on a
 * separate component, so they can go on when their label is destroyed. Configuration, translator,
 * casing language and the switch for the advert text are global and are put back after use.
 */
#include "state/queries/Times.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "text/Casing.h"
#include "text/Phrase.h"
#include <gtest/gtest.h>

using namespace game;
using namespace game::ConfigDataHelper;

namespace {

// Has no behaviour of its own and serves as the owner of the routines under test.
class Runner : public Component {
    COMPONENT(Runner, Component);
};
REGISTER_COMPONENT(Runner);

class TimesTest : public testing::Test {
protected:
    World w;
    Ref<SceneObject> object = w.create("screen");
    Ref<Runner> runner = object->add<Runner>();
    Ref<Label> label = object->add<Label>();
    DateTime now = DateTime::of(2030, 3, 3, 12, 0, 0, DateTime::Utc);
    int ended = 0;
    Action<void()> end = [this] { ++ended; };

    // Sets the server clock before a test starts its first countdown.
    void SetUp() override { pass(0); }
    void TearDown() override { data = nullptr; }
    // The server's clock follows the game's.
    void pass(double seconds) {
        w.runFrame(seconds);
        // The server time stays at noon. What moves is CurrentTime, counted from an ApiGetTime of
        // 0. It is set after the frame, so code run within the frame still sees the clock of the
        // pass before.
        RequestResponeHandler::ServerTime = now;
        RequestResponeHandler::ApiGetTime = 0;
        RequestResponeHandler::CurrentTime = w.time();
    }
    void wait(double seconds) {
        // Small steps give a routine that pauses between its updates the frames to wake up in. One
        // long frame would skip them.
        for (; seconds > 0; seconds -= 0.1) pass(0.1);
    }
    std::string shown() { return label->text().str(); }
};

TEST_F(TimesTest, FormsOfSpans) {
    auto span = [](int d, int h, int m, int s) { return TimeSpan::of(d, h, m, s); };
    EXPECT_EQ(GetDateTimeFormat(span(1, 2, 3, 4)), "1d-02:03:04");
    EXPECT_EQ(GetDateTimeFormat(span(0, 0, 5, 7)), "05:07");
    EXPECT_EQ(GetDateTimeFormat(span(0, 0, 0, 9)), "00:09");
    EXPECT_EQ(GetTimesFormat(span(1, 2, 3, 4)), "02:03:04");
    EXPECT_EQ(GetTimeFormat(span(0, 0, 0, 42)), "42s ");
    EXPECT_EQ(GetTimeFormat(span(0, 2, 5, 7)), "2h 5m 7s ");
    EXPECT_EQ(GetTimeFormatNoSecond(span(0, 2, 5, 0)), "-2h 5m");
    EXPECT_EQ(GetTimeFormatNoSecond(span(0, 0, 45, 0)), "-45m");
    EXPECT_EQ(GetTimeFormatNoSecond(span(1, 3, 0, 0)), "-1d 3h");
    // Answers "day" to the term DAY and "days" to any other, so the checks show which term was
    // asked for: 0 and 1 take DAY, 3 does not.
    setTranslator([](const Text& term) { return term == "DAY" ? "day" : "days"; });
    EXPECT_EQ(GetDateFormat(span(0, 5, 0, 0)), "0 day");
    EXPECT_EQ(GetDateFormat(span(1, 5, 0, 0)), "1 day");
    EXPECT_EQ(GetDateFormat(span(3, 0, 0, 0)), "3 days");
    setTranslator(nullptr);
    // The end of a day is its last millisecond, not the midnight that opens the next.
    EXPECT_EQ(EndOfDay(now), DateTime::of(2030, 3, 4) - TimeSpan{TimeSpan::Millisecond});
}

TEST_F(TimesTest, FormsOfAmounts) {
    EXPECT_EQ(GetCurrencyFormat(0), "0");
    // A single digit gets a leading zero, but zero itself does not.
    EXPECT_EQ(GetCurrencyFormat(7), "07");
    EXPECT_EQ(GetCurrencyFormat(1234567), "1,234,567");
    EXPECT_EQ(GetCurrencyFormat(-1234), "-1,234");
    setCasingLanguage("vi");
    EXPECT_EQ(GetCurrencyFormat(1234567), "1.234.567");
    setCasingLanguage("");
    EXPECT_EQ(StrikeThrough("5₫"), "5̶₫̶");
}

TEST_F(TimesTest, ACountdownEndsAtItsFirstStepASecondAfterTheTarget) {
    // With steps a second apart, 2.5, 1.5, 0.5, -0.5 and -1.5 seconds remain. The fraction is cut
    // off for display, the label is empty at -0.5, and the end is told at -1.5, the first step
    // more than a second late.
    runner->startRoutine(CountDown(now.addSeconds(2.5), label, end));
    EXPECT_EQ(shown(), "00:02");
    wait(1.05);
    EXPECT_EQ(shown(), "00:01");
    wait(2);
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(ended, 0);
    wait(1);
    EXPECT_EQ(ended, 1);
    wait(3);
    EXPECT_EQ(ended, 1);
}

TEST_F(TimesTest, ACrateFillsItsPictureAndCountdownsOutliveTheirLabels) {
    auto image = object->add<Image>();
    runner->startRoutine(CountDownCrate(now.addSeconds(25), label, image, end, 100, false));
    EXPECT_EQ(shown(), "00:00:25 ");
    // 25 of 100 seconds are left, so a quarter of the picture is filled.
    EXPECT_FLOAT_EQ(image->fill(), 0.25f);
    w.destroyNow(label);
    wait(28);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(image->fill(), 0);
}

TEST_F(TimesTest, AnAdvertTakesOffAShareButNeverLessThanItsMinimum) {
    runner->startRoutine(CaculateTime(now.addHours(10), label));
    EXPECT_EQ(shown(), "");  // without a configuration
    data = make<GameConfig>();
    data->FeatureConfig = make<FeatureConfig>();
    data->FeatureConfig->ReduceTimePercent = 0.25f;
    data->FeatureConfig->TimeR = 1800;
    runner->startRoutine(CaculateTime(now.addHours(10), label));
    // A quarter of ten hours is 2.5 hours, more than the minimum of 1800 seconds, so the share is
    // shown.
    EXPECT_EQ(shown(), "-2h 30m");
    // The earlier routine would otherwise go on writing to the same label.
    runner->stopRoutines();
    runner->startRoutine(CaculateTime(now.addHours(-1), label));
    // The target has passed and no share is left, so the minimum of 1800 seconds shows as 30
    // minutes.
    EXPECT_EQ(shown(), "-30m");
    // While this is off, the running routine must leave the label to others. The flag is global,
    // so it is switched on again at the end.
    IsCaculateTime = false;
    label->setText("LOADING");
    wait(2);
    EXPECT_EQ(shown(), "LOADING");
    IsCaculateTime = true;
}

}
