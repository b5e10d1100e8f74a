/*
 * Checks how a server ends a week of rank points: boards start at zero, places are paid by mail,
 * and older databases are taken over. Two players send requests to a test server, whose time is a
 * variable that the fixture turns. Tests let the players fight, then move that time or change the
 * database by hand, and ask again for boards and letters. The week ends on Monday at midnight by
 * UTC, here the 11th of May 2026.
 */
#include "config/model/Leaderboards.h"
#include "config/model/Rewards.h"
#include "tests/support/server/Caller.h"
#include <gtest/gtest.h>

using namespace game;
using namespace server;

namespace {

// From a Thursday on, with the boards of the shipped game.
struct WeekTest : testing::Test {
    // Static, as the clock function captures nothing. It outlives a test, so Clock sets it anew
    // for the next one.
    static inline DateTime now;
    struct Clock {
        Clock() {
            now = DateTime::of(2026, 5, 7, 12, 0, 0, DateTime::Utc);
            DateTime::setClock([] { return now; });
        }
        ~Clock() { DateTime::setClock(nullptr); }
    } clock;
    // Declared after the clock, so the configuration and the server start with the time already
    // fixed and are gone before it is released.
    ShippedConfiguration shipped;
    TestServer server{true};
    Caller ann{server, "deviceID=ann"}, bo{server, "deviceID=bo"};

    WeekTest() {
        // Both get the same region and so meet on one country board.
        for (auto [call, name] : {std::pair(&ann, "Ann"), {&bo, "Bo"}}) {
            auto request = make<UpdateNicknameAndRegionRequestData>();
            request->Nickname = name;
            request->Region = "Norway";
            request->AvatarId = -1;
            (*call)(api::UpdateNicknameAndRegion, request);
        }
    }
    // An answer has two layers: JSON outside, and in its Data the encoded bytes of the reply.
    template <class Reply> static Ref<Reply> unpacked(const std::string& answer) {
        return codec::decode<Reply>(viewOf(codec::fromJson<HttpResponse<Bytes>>(answer)->Data));
    }
    // Moves the clock on by five minutes before posting, so a battle fought just before midnight
    // would land in the next week.
    static void fight(Caller& call, int rankPoints) {
        auto battle = make<BattleResultRequestData>();
        battle->StartTimeUTC = battle->EndTimeUTC = now = now.addMinutes(5);
        battle->RankPoint = rankPoints;
        auto envelope = make<HttpRequest<Bytes>>();
        envelope->Data = toBytes(codec::encode(battle));
        call.post(api::BattleResult, codec::toJson(envelope));
    }
    static Ref<GetLeaderboardResponseData> board(Caller& call) {
        return unpacked<GetLeaderboardResponseData>(
            call.post(api::GetLeaderboardWorld, R"({"Data":{"Score":0}})"));
    }
    static Ref<GetLeaderboardResponseData> countryBoard(Caller& call) {
        return unpacked<GetLeaderboardResponseData>(
            call.post(api::GetLeaderboardCountry, R"({"Data":{"Score":0,"Region":"Norway"}})"));
    }
    static int points(Caller& call) { return board(call)->PlayerInfo->RankPoint; }
    // The gold of the letters about places.
    static std::vector<int> won(Caller& call) {
        std::vector<int> gold;
        auto answer = call.http.Get("/" + std::string(api::GetMailRewards.path), call.headers())->body;
        auto mailbox = unpacked<GetMailRewardResponseData>(answer);
        for (auto& letter : mailbox->Mails)
            if (letter->Title == "mail_place") gold.push_back(letter->Reward[0]->QuantityMin);
        return gold;
    }
    // What the world board would pay for the place held now. The rank itself picks the step, with
    // nothing subtracted; ask before the week ends, as the place changes then.
    int promised(Caller& call) {
        int place = board(call)->PlayerInfo->Rank;
        return server->between([&](Store&, GameConfig& config) {
            return config.TopRewardConfig->RewardSteps[0][place][0]->QuantityMin;
        });
    }
};

TEST_F(WeekTest, LeaderboardsStartAnewAndPayTheirPlacesByMail) {
    fight(ann, 5000);
    fight(bo, 40);
    EXPECT_EQ(points(ann), 5000);
    int gold = promised(ann);
    now = DateTime::of(2026, 5, 10, 23, 59, 0, DateTime::Utc);
    EXPECT_TRUE(won(ann).empty()) << "the week goes on";

    now = now.addMinutes(1);
    EXPECT_EQ(won(ann), std::vector{gold});
    EXPECT_TRUE(won(bo).empty()) << "too few points for a reward";
    // In the new week Ann and Bo are back at zero, while everybody else listed has points.
    auto rows = board(ann)->Leaderboards;
    for (auto& row : rows)
        EXPECT_EQ(row->RankPoint > 0, row->DisplayName != "Ann" && row->DisplayName != "Bo")
            << row->DisplayName.str();
    EXPECT_TRUE(
        std::ranges::is_sorted(rows.span(), std::greater(), [](auto& row) { return row->RankPoint; }));
    // The week counts only the new 70, but the player's card keeps the sum: 5000 + 70 = 5070.
    fight(ann, 70);
    EXPECT_EQ(points(ann), 70);
    EXPECT_EQ(server->between([&](Store& store, auto&) {
        return store.card(store.entryOf(ann.token)->player)->RankPoint;
    }),
              5070)
        << "they find opponents";

    // A week back and then forward again to the same Monday. The old week must not be paid a
    // second time.
    for (int days : {-7, 7}) {
        now = now.addDays(days);
        board(ann);
    }
    EXPECT_EQ(won(ann).size(), 1u) << "once, though the clock was turned to and fro";
    // Several weeks pass at once without a battle, and the 70 points are gone as well.
    now = now.addDays(30);
    board(ann);
    EXPECT_EQ(points(ann), 0);
}

TEST_F(WeekTest, ThePlaceInTheCountryCounts) {
    fight(ann, 300);
    now = DateTime::of(2026, 5, 10, 23, 59, 59, DateTime::Utc);
    int place = countryBoard(ann)->PlayerInfo->Rank;
    int gold = server->between([&](Store&, GameConfig& config) {
        return config.TopCountryRewardConfig->RewardSteps[0][place][0]->QuantityMin;
    });
    // Both boards promise something, so the country's reward must be the larger one; otherwise the
    // letter could not show which of the two was paid.
    ASSERT_GT(gold, promised(ann)) << "in the world";
    now = now.addSeconds(1);
    EXPECT_EQ(won(ann), std::vector{gold});
}

TEST_F(WeekTest, ADamagedAccountHoldsUpNobodysReward) {
    fight(ann, 5000);
    fight(bo, 6000);
    server->between([&](Store& store, auto&) {
        // The comma drops the result of the statement and hands back a plain zero.
        return store.database.run("UPDATE player SET checksum = 1 WHERE name = 'Bo'"), 0;
    });
    now = DateTime::of(2026, 5, 11, 0, 0, 0, DateTime::Utc);
    EXPECT_EQ(won(ann).size(), 1u);
}

// Its tables had fewer columns, and none of these lists.
static constexpr const char* AsOfLastServer =
    "DROP INDEX playerCard; DROP INDEX worldBoard; DROP INDEX regionBoard; ALTER TABLE week DROP COLUMN zero";

TEST_F(WeekTest, GoesOnOverTheAccountsOfAnOlderServer) {
    fight(ann, 5000);
    fight(bo, 40);
    // The whole board is kept as text, so any row, rank or name that changes over the restart
    // shows up.
    const auto before = codec::toJson(board(bo));
    server->between([](Store& store, auto&) { store.database.execute(AsOfLastServer); });
    server.restart();
    EXPECT_EQ(codec::toJson(board(bo)), before);
    // 40 + 60 = 100: the week was carried over, not begun again.
    fight(bo, 60);
    EXPECT_EQ(points(bo), 100);
}

TEST_F(WeekTest, AccountsOfAnEvenOlderServerRankByWhatTheyHad) {
    fight(ann, 5000);
    // This database knows no weeks at all, so the points cannot be told apart by date.
    server->between([](Store& store, auto&) {
        store.database.execute(AsOfLastServer);
        store.database.execute(
            "DROP TRIGGER changedByHand; ALTER TABLE player DROP COLUMN week; DROP TABLE week");
    });
    server.restart();
    EXPECT_EQ(won(ann).size(), 1u) << "for the week that its server did not end";
    // The 5000 went into the week just paid, although the clock still stands on Thursday; only the
    // new 60 count.
    fight(ann, 60);
    EXPECT_EQ(points(ann), 60);
}

}
