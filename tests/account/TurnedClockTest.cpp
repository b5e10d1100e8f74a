// The server runs on the player's machine, whose clock may run ahead, be put right, and be played with.
#include "config/model/Armor.h"
#include "config/model/Quests.h"
#include "config/model/Turrets.h"
#include "tests/account/AccountSession.h"

using namespace game;

// Turns the clock ahead and back by whole days and checks that energy, chests, upgrades, battle
// pay and daily gifts neither get stuck nor pay twice. Tests move the time with wait(), in minutes
// and negative for backwards, then compare what the requests return. State builds up within a
// test, so the order of its steps matters.
class TurnedClock : public AccountSession {
protected:
    static constexpr double Day = 24 * 60;

    // Measures the pay as the change in the player's Cash, so a battle that earns nothing shows as
    // 0.
    int report() {
        auto battle = make<BattleResultRequestData>();
        battle->ModeType = ModeType::Dunecrest;
        battle->StartTimeUTC = now_.addMinutes(-5);
        battle->EndTimeUTC = now_;
        battle->Cash = 100;
        int64_t before = player()->info().Cash;
        C_ApiManager::BattleResult(battle);
        return int(player()->info().Cash - before);
    }
    template <class Request, class Reply>
    static ReturnCode ask(const api::Operation<Request, Reply>& operation, const char* request) {
        return api::call(operation, of<Request>(request))->ReturnCode;
    }
};

TEST_F(TurnedClock, OnceItIsRightAgainNothingWaitsForTheOldTime) {
    wait(30 * Day);
    report();  // costs energy
    EXPECT_EQ(ask(api::BuyArmor, R"({"ArmorID":1})"), ReturnCode::OK);
    EXPECT_EQ(ask(api::UpgradeArmor, R"({"ArmorID":1})"), ReturnCode::OK);
    EXPECT_EQ(ask(api::AdRewardFreeCrate, R"({"AdUnitID":"crate"})"), ReturnCode::OK);
    api::call(api::GetChest);
    wait(-30 * Day);
    // Read once the clock is back, so the comparison below covers only the following hour.
    int energy = api::call(api::GetEnergy)->Data->Amount;
    EXPECT_EQ(ask(api::OpenChest, R"({"Id":2})"), ReturnCode::AdNotReady);
    wait(60);
    EXPECT_GT(api::call(api::GetEnergy)->Data->Amount, energy);
    EXPECT_EQ(ask(api::OpenChest, R"({"Id":2})"), ReturnCode::OK);
    EXPECT_EQ(ask(api::AdRewardFreeCrate, R"({"AdUnitID":"crate"})"), ReturnCode::OK);
    EXPECT_EQ(ask(api::UpgradeArmor, R"({"ArmorID":1})"), ReturnCode::OK);
}

TEST_F(TurnedClock, BattlesPayAfterManyOnATimeToCome) {
    wait(30 * Day);
    for (int i = 0; i < 50; ++i, wait(6)) EXPECT_EQ(report(), 100);
    wait(-30 * Day);
    for (int i = 0; i < 45; ++i, wait(6)) ASSERT_EQ(report(), 100);
    // The clock stands 300 + 45 * 6 = 570 minutes after the start. Going back 240 gives 330, when
    // the sixth battle of the second loop ended, so this report repeats its times.
    wait(-6 * 40);
    EXPECT_EQ(report(), 0) << "one of the last";
}

TEST_F(TurnedClock, EachDayBeginsOnce) {
    std::string gifts;
    auto claim = [&] { gifts += api::call(api::ClaimDailyGift)->ReturnCode == ReturnCode::OK ? 'x' : '-'; };
    // wait() runs after the increment, so claims fall on days 0, 1, 0, 1, 0, 1, 0, and the last
    // wait leaves the clock on day 1, already claimed.
    for (int turn = 0; turn < 7; ++turn, wait(turn % 2 ? Day : -Day)) claim();
    EXPECT_EQ(gifts, "xx-----");
    gifts = "";
    for (int day = 0; day < 4; ++day, wait(Day)) claim();
    EXPECT_EQ(gifts, "-xxx") << "the others are not held up";
}

TEST_F(TurnedClock, WhoPlaysPastMidnightFindsTheNewDay) {
    auto claims = [this] {
        api::call(api::GetEnergy);  // the game hears what time it is
        account->RenewIfDue();
        return !screens.GetDailyGift->Call()->Data->Claim && isOk(screens.ClaimDailyGift->Call());
    };
    EXPECT_TRUE(claims());
    EXPECT_FALSE(claims());
    // Set by hand, so that finding it false later shows the renewal cleared it.
    info().GetBigQuest = true;
    wait(Day);
    EXPECT_TRUE(claims());
    EXPECT_FALSE(info().GetBigQuest) << "the prize for quests is there again, too";
}
