/*
 * Pins down the results of small helpers: time texts, a click limit, random picks, reward lists,
 * record copies, points in space, enumeration parsing, MD5, money and placeholder formats. The
 * fixture sets the shared static clocks before its tests, so that texts such as "2h ago" have one
 * right answer and no time is carried over from an earlier test. The plain tests at the end need
 * no clock and do without the fixture.
 */
#include "framework/util/TMK_Helper.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/util/DeviceIDManager.h"
#include "text/Culture.h"
#include "text/Format.h"
#include <gtest/gtest.h>
#include <set>

using namespace game;
using namespace game::TMK_Helper;

namespace {

class TMK_HelperTest : public testing::Test {
protected:
    DateTime now = DateTime::of(2030, 3, 3, 12, 0, 0, DateTime::Utc);
    void SetUp() override {
        // The clocks are static and outlive a test: the click test, for one, leaves CurrentTime at
        // 11.3.
        RequestResponeHandler::ServerTime = now;
        RequestResponeHandler::CurrentTime = RequestResponeHandler::ApiGetTime = 0;
    }
};

TEST_F(TMK_HelperTest, HowLongAgo) {
    // Each case lies `seconds` before now; a moment in the future counts as 0s. At exactly 60,
    // 3600 or 86400 seconds the smaller unit is still used and its own count is zero, while 90
    // seconds are already 1m.
    const std::pair<int64_t, const char*> cases[] = {{-5, "0s ago"},
                                                     {60, "0s ago"},
                                                     {90, "1m ago"},
                                                     {3600, "0m ago"},
                                                     {2 * 3600, "2h ago"},
                                                     {86400, "0h ago"},
                                                     {45 * 86400, "1months ago"},
                                                     {800 * 86400, "2years ago"}};
    for (auto& [seconds, text] : cases) EXPECT_EQ(TimeAgo(now.addSeconds(double(-seconds))), text) << seconds;
    // 93900 seconds are 26 hours and 300 seconds; the hours do not roll over into days.
    EXPECT_EQ(TimeAgo2(now.addSeconds(-93900)), "26H 5M ago");
    EXPECT_EQ(GetTimeFormat(59.f), "0H 0M");
}

TEST_F(TMK_HelperTest, TimesAndUnixSeconds) {
    // 125 is 2 * 60 + 5. Minutes run on past 99 instead of turning into hours, and a negative time
    // counts as zero.
    EXPECT_EQ(UpdateLevelTimer(125), "02:05");
    EXPECT_EQ(UpdateLevelTimer(6000), "100:00");
    EXPECT_EQ(UpdateLevelTimer(-5), "00:00");
    // Fractions of a second are cut off, not rounded: 1.9 gives 1.
    EXPECT_EQ(UnixTimestampFromDateTime(DateTime::of(1970, 1, 1).addSeconds(1.9)), 1);
    EXPECT_EQ(TimeFromUnixTimestamp(0), DateTime::of(1970, 1, 1));
}

TEST_F(TMK_HelperTest, ABurstOfClicksStaysRefused) {
    float last = 0;
    auto refused = [&](float at) {
        RequestResponeHandler::CurrentTime = at;
        return CheckTimeClicked(last, 0.5f);
    };
    EXPECT_FALSE(refused(10));
    EXPECT_TRUE(refused(10.3f));
    // 10.7 is 0.7 seconds after the accepted click but only 0.4 after the refused one, so a
    // refused click starts the wait anew. 11.3 is 0.6 after the last try and passes.
    EXPECT_TRUE(refused(10.7f));
    EXPECT_FALSE(refused(11.3f));
}

TEST_F(TMK_HelperTest, PicksComeFromDifferentPlacesAndAllMeansOneFewer) {
    List<int> five{1, 2, 3, 4, 5};
    // Asking for all five or more gives four; zero and negative counts give none.
    for (auto [asked, given] : {std::pair{3, 3}, {5, 4}, {9, 4}, {0, 0}, {-1, 0}}) {
        auto picked = PickRandom(five, asked);
        EXPECT_EQ(picked.size(), given);
        auto span = picked.span();
        // The values in `five` differ, so a set as large as the pick proves that no place was
        // picked twice.
        EXPECT_EQ(int(std::set<int>(span.begin(), span.end()).size()), given);
    }
    EXPECT_EQ(five.size(), 5);
    EXPECT_EQ(PickRandom(List<int>::empty(), 1).size(), 0);
    // Without a count one element must be returned, so an empty list throws here, while the form
    // with a count returns an empty list.
    EXPECT_THROW(PickRandom(List<int>::empty()), Fault);
}

Ref<RewardItem> reward(RewardType type, int quantity) {
    auto item = make<RewardItem>();
    item->RewardType = type;
    item->ItemId = 1;
    item->Quantity = quantity;
    return item;
}

TEST_F(TMK_HelperTest, RewardsMergeIntoTheFirstOfTheirKind) {
    auto gold = reward(RewardType(1), 10), cash = reward(RewardType(2), 5), more = reward(RewardType(1), 7);
    auto merged = MergeRewardItems({gold, cash, more});
    ASSERT_EQ(merged.size(), 2);
    // Merging keeps the objects it is given: the 7 is added to the first item itself, which then
    // holds 17.
    EXPECT_EQ(merged[0], gold);
    EXPECT_EQ(gold->Quantity, 17);
    EXPECT_EQ(merged[1], cash);
    // 7 / 2 is rounded down to 3. The scaled item is a copy, as `more` keeps its 7.
    auto halved = GetRewardScale({more}, 2);
    EXPECT_EQ(halved[0]->Quantity, 3);
    EXPECT_EQ(more->Quantity, 7);
    EXPECT_TRUE(GetRewardScale(nullptr, 2).isEmpty());
}

TEST_F(TMK_HelperTest, CopiesAndComparisons) {
    auto load = make<CarryAttribute>();
    load->BotStatConfig = {make<BotSpawnConfig>(), nullptr};
    load->BotStatConfig[0]->BotExtend = make<EnemyStats>();
    // Cloning a list drops null entries, in the list and in BotStatConfig, and copies the spawn
    // configs but not the BotExtend they point to.
    auto copies = Clone(List<Ref<CarryAttribute>>{load, nullptr});
    ASSERT_EQ(copies.size(), 1);
    ASSERT_EQ(copies[0]->BotStatConfig.size(), 1);
    EXPECT_NE(copies[0]->BotStatConfig[0], load->BotStatConfig[0]);
    EXPECT_EQ(copies[0]->BotStatConfig[0]->BotExtend, load->BotStatConfig[0]->BotExtend);  // shared

    // Cloning a single record goes deeper and copies BotExtend too. JSONEquals goes by content, so
    // the copy is equal until its health changes; null equals null but no record.
    auto deep = Clone(load);
    EXPECT_NE(deep->BotStatConfig[0]->BotExtend, load->BotStatConfig[0]->BotExtend);
    EXPECT_TRUE(JSONEquals(deep, load));
    deep->BotStatConfig[0]->BotExtend->health = 7;
    EXPECT_FALSE(JSONEquals(deep, load));
    EXPECT_FALSE(JSONEquals(deep, Ref<CarryAttribute>()));
    EXPECT_TRUE(JSONEquals(Ref<CarryAttribute>(), Ref<CarryAttribute>()));
}

TEST_F(TMK_HelperTest, PointsAround) {
    Vec3 at(5, 1, 5);
    // A single point is the centre itself. Several keep its height and stay within 2 of it, with a
    // little slack for rounding.
    EXPECT_EQ(GetPositionAroundObjects(1, at, 0)[0], at);
    for (auto& p : GetPositionAroundObjects(20, at, 0)) {
        EXPECT_EQ(p.y, 1);
        EXPECT_LE(distance(p, at), 2.0001f);
    }
    EXPECT_NEAR(glm::length(RandomOnUnitCircle2(3)), 3, 1e-4);
}

TEST(ConvertTest, EnumerationsByNameOrNumber) {
    EXPECT_EQ(TMK_Helper::Convert<ModeType>("DeathMatchPVE"), ModeType::DeathMatchPVE);
    EXPECT_EQ(TMK_Helper::Convert<ModeType>("2"), ModeType::DeathMatchPVE);
    // A number must fill the whole text; what trails it is refused, not ignored.
    EXPECT_THROW(TMK_Helper::Convert<ModeType>("2 or so"), Fault);
}

TEST(DeviceIDManagerTest, HashesAsEverybodyMakesThem) {
    EXPECT_EQ(DeviceIDManager::calcMd5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(DeviceIDManager::calcMd5("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
}

TEST(CultureTest, MoneyAsCountriesWriteIt) {
    // The currency decides the grouping, the decimal sign, the side of the symbol and the number
    // of decimals: dong has none. An unknown code gives null.
    EXPECT_EQ(Culture::ofCurrency("USD")->Currency(1234.5), "$1,234.50");
    EXPECT_EQ(Culture::ofCurrency("VND")->Currency(23000), "23.000 ₫");
    EXPECT_EQ(Culture::ofCurrency("EUR")->Currency(-0.99), "-0,99 €");
    EXPECT_EQ(Culture::ofCurrency("XXX"), nullptr);
    auto first = GetCultureInfoFromISOCurrencyCode("USD");
    EXPECT_EQ(GetCultureInfoFromISOCurrencyCode("EUR"), first);
}

TEST(FormatTest, FillsPlaceholders) {
    EXPECT_EQ(Format("{0} need {1}, {0}", "A", 3), "A need 3, A");
    // A placeholder without an argument, one that is no number and a lone brace stay as they are.
    EXPECT_EQ(Format("{0} {2} {x} {", 0.5f), "0.5 {2} {x} {");
    EXPECT_EQ(Format("<{0}>", Text()), "<>");
}

}
