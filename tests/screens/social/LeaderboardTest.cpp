/*
 * Opens the leaderboard with its requests answered from `board` and `account`, which a test
 * changes beforehand, and reads the place, gold and countdown off its labels. open() shows the
 * screen first, registers the answers on it and then settles, so that they have arrived when it
 * returns. `asked` records each request for a board in order, as "world 0, " or "Norway 5, ",
 * which shows both a missing and a needless one.
 */
#include "config/model/Account.h"
#include "config/model/Leaderboards.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Friends.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "screens/social/ranking/C_LLeaderBoard.h"
#include "tests/screens/social/SocialScreenTest.h"

using namespace game;

namespace {

class LeaderboardTest : public SocialScreenTest {
protected:
    Response<GetLeaderboardResponseData> board = answer<GetLeaderboardResponseData>();
    Response<GetAccountResponseData> account = answer<GetAccountResponseData>();
    Ref<C_LLeaderBoard> screen_;
    std::string asked;

    void SetUp() override {
        // The base comes first, since the configuration that receives the rewards below has to
        // exist.
        SocialScreenTest::SetUp();
        account->Data->AccountInfo = make<AccountInfo>();
        account->Data->AccountInfo->Region = "Norway";
        board->Data->Leaderboards = List<Ref<PlayerInfoLeaderboard>>::empty();
        // The first three places of the first map win 30, 20 and 10, from 100 points on.
        auto rewards = make<TopRewardConfig>();
        rewards->Min = 100;
        auto places = Map<int, List<Ref<RewardItem>>>::empty();
        // Maps and places are both keyed from 0, so the place shown as "2" is key 1 and wins 30 -
        // 10 * 1 = 20.
        for (int i = 0; i < 3; ++i)
            places.set(i, {make<RewardItem>(RewardType::Currency, 2, 30 - 10 * i, 30 - 10 * i)});
        rewards->RewardSteps = Map<int, Map<int, List<Ref<RewardItem>>>>::empty();
        rewards->RewardSteps.set(0, places);
        ConfigDataHelper::data->TopRewardConfig = rewards;
    }
    // The name is also the account ID, by which the screen finds the player in the list.
    static Ref<PlayerInfoLeaderboard> player(const char* name, int points, int rank = 0) {
        auto info = make<PlayerInfoLeaderboard>();
        info->DisplayName = info->AccountId = name;
        info->RankPoint = points;
        info->Rank = rank;
        return info;
    }
    void open() {
        menus->ShowLeaderboard();
        // Taken anew at each opening, as a test may close the screen and open it again.
        screen_ = w.find<C_LLeaderBoard>();
        auto& in = *screen_->SocketI;
        in.GetAccount->Register([this] { return account; });
        in.GetLeaderboardWorld->Register([this](int map) {
            asked += "world " + std::to_string(map) + ", ";
            return board;
        });
        in.GetLeaderboardCountry->Register([this](int map, Text region) {
            asked += region.str() + " " + std::to_string(map) + ", ";
            return board;
        });
        settle();
    }
};

TEST_F(LeaderboardTest, ThePlayersPlaceIsThatOfTheListAndEarnsItsGold) {
    // "me" stands in the list twice, and the first of the two decides the place.
    for (auto* name : {"a", "me", "me"}) board->Data->Leaderboards.add(player(name, 200));
    // `rank` is what the server says, counted from 0. For "me" the list wins over it: place 2
    // instead of 7, and with 99 points the place stays but the gold goes. "new" is not in the
    // list, so rank 0 becomes place 1 with 30 gold, and -1 means no place at all.
    struct {
        const char* name;
        int points, rank;
        const char *place, *gold;
    } cases[]{{"me", 200, 7, "2", "20"},
              {"me", 99, 7, "2", ""},
              {"new", 200, 0, "1", "30"},
              {"new", 200, -1, "...", ""}};
    for (auto& c : cases) {
        board->Data->PlayerInfo = player(c.name, c.points, c.rank);
        open();
        EXPECT_EQ(screen_->IndexTxt->text(), c.place);
        EXPECT_EQ(screen_->GoldTxt->text(), c.gold) << c.name << c.points;
        menus->HideLeaderBoard();
        settle();
    }
}

TEST_F(LeaderboardTest, CountsDownToTheNextWeekOnceOneIsOver) {
    // Midnight at the start of each Monday.
    ConfigDataHelper::data->TopRewardConfig->CronTrigger = "0 0 0 ? * MON";
    // Ten seconds before that midnight. With both counters at 0 the game's clock starts at exactly
    // this time.
    RequestResponeHandler::ServerTime = DateTime::of(2026, 5, 3, 23, 59, 50, DateTime::Utc);
    RequestResponeHandler::ApiGetTime = RequestResponeHandler::CurrentTime = 0;
    open();
    EXPECT_EQ(screen_->dayText->text(), "0 day");
    // 130 steps of 0.1 seconds make 13, so the countdown passes its end by about three seconds and
    // must start on the next week, of which 6 whole days are left.
    for (int i = 0; i < 130; ++i) {
        RequestResponeHandler::CurrentTime += 0.1f;
        w.runFrame(0.1);
    }
    EXPECT_EQ(screen_->dayText->text(), "6 days");
}

TEST_F(LeaderboardTest, EachMapHasABoardOfTheWorldAndOfThePlayersCountry) {
    open();
    // The country's board opens on the map that was chosen before, here 0.
    screen_->ContryBtn->setOn(true);
    settle();
    screen_->mapBtns[5]->setOn(true);
    settle();
    screen_->FriendBtn->setOn(true);
    settle();
    EXPECT_TRUE(screen_->FacebookPnl->isActive());
    // With the friends' panel open, another map asks for neither kind of board, so `asked` ends
    // with map 5.
    screen_->mapBtns[6]->setOn(true);
    settle();
    EXPECT_EQ(asked, "world 0, Norway 0, Norway 5, ");
}

TEST_F(LeaderboardTest, TheOpenBoardIsFetchedAnewWithTheAccount) {
    open();
    screen_->ContryBtn->setOn(true);
    screen_->mapBtns[5]->setOn(true);
    settle();
    // Drops the requests made on the way here, so that only those after the renewal count.
    asked.clear();
    menus->SocketO->OnAccountRenewed->Publish();
    settle();
    EXPECT_EQ(asked, "Norway 5, ");
}

TEST_F(LeaderboardTest, ATappedRowTellsWhoItIs) {
    board->Data->Leaderboards.add(player("a", 12345));
    open();
    Ref<PlayerInfoLeaderboard> tapped;
    screen_->SocketO->ShowPopupListButton->AddListener(
        [&](Ref<PlayerInfoLeaderboard> player, Vec3) { tapped = player; });
    click(Ref(w.find<LeaderBoardCell>()->object()));
    ASSERT_TRUE(tapped);
    EXPECT_EQ(tapped->RankPoint, 12345);
    // The player was sent with rank 0. The screen has filled in the place in the list, counted
    // from 1.
    EXPECT_EQ(tapped->Rank, 1);
}

TEST_F(LeaderboardTest, ASocialIdOfAnotherAccountMayOpenThat) {
    open();
    PopupConfirmEnum confirmed{};
    // Takes away the menus' own listener, so the question is recorded and no popup opens.
    screen_->SocketO->ShowPopupConfirm->RemoveAllListener();
    screen_->SocketO->ShowPopupConfirm->AddListener([&](PopupConfirmEnum what) { confirmed = what; });
    screen_->SocketI->LinkDeviceToSocial->Register([](Text, Text, ConnectSocialType) {
        return answer<LinkDeviceToSocialResponseData>(ReturnCode::AlreadyLinked);
    });
    screen_->SocketO->FacebookID->Call("id", "mail");
    screen_->SocketO->FriendID->Call(nullptr);
    EXPECT_EQ(confirmed, PopupConfirmEnum::LoadOldAccount);
}

}
