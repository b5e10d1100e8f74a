/*
 * Tests the calendar of daily gifts: how its days are marked, how far its strip is scrolled and
 * which amounts the reward popup gets. The fixture holds the server's answers for the gift and for
 * a claim; open() shows the popup and registers handlers that return them, so a test sets the
 * answers first. Amounts sent to reward popups are appended to shown and not cleared within a
 * test, so a reward shown twice would be noticed.
 */
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/api/Rewards.h"
#include "engine/ui/ScrollPanel.h"
#include "screens/rewards/C_LPopupDailyGift.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"

using namespace game;

namespace {

class DailyGiftTest : public MenuTest {
protected:
    Ref<GetDailyGiftResponseData> gift = make<GetDailyGiftResponseData>();
    Response<ClaimDailyGiftResponseData> claimed = answer<ClaimDailyGiftResponseData>();
    Ref<C_LPopupDailyGift> popup;
    std::string shown;  // the amounts of reward popups

    void SetUp() override {
        // Refers to the field in the new config, so the next line sets it there.
        auto& gifts = (ConfigDataHelper::data = make<GameConfig>())->DailyGiftConfig;
        gifts = make<DailyGiftConfig>();
        gifts->Rewards = Map<int, List<Ref<RewardItem>>>::empty();
        for (int day = 0; day < 7; ++day) gifts->Rewards.set(day, {reward(10), reward(1)});
        gifts->BackupRewards = gifts->Rewards;
        auto& promised = (ConfigDataHelper::data->NotificationConfig = make<NotificationConfig>())->Rewards;
        promised = Map<int, List<Ref<RewardItem>>>::empty();
        // The configured amount is zero, so the 25 expected by the last test has to come from the
        // server's answer.
        promised.set(3, {reward(0)});
        enterMainMenu();
    }

    static Ref<RewardItem> reward(int quantity) {
        return make<RewardItem>(RewardType::Currency, int(CurrencyId::Gold), quantity, quantity);
    }
    // The popup as it is once the server has answered.
    void open() {
        menus->ShowDailyGift();
        popup = w.find<C_LPopupDailyGift>();
        popup->SocketI->GetDailyGift->Register([this] { return answer(gift); });
        popup->SocketI->ClaimDailyGift->Register([this] { return claimed; });
        popup->SocketO->ShowPopupReward->AddListener([this](List<Ref<RewardItem>> rewards) {
            for (auto& reward : rewards) shown += std::to_string(reward->Quantity) + " ";
        });
        settle();
    }
    // Each day: x taken, ! can be claimed, > tomorrow
    std::string days() {
        // The first mark that applies wins: a taken day is x even if its button were active, and a
        // day that can be claimed comes before the sign for tomorrow.
        std::string all;
        for (auto& day : popup->bigQuestScrollViews)
            all += day->DoneObj->isSelfActive()              ? 'x'
                   : day->ClaimBtn->object()->isSelfActive() ? '!'
                   : day->TomorrowObj->isSelfActive()        ? '>'
                                                             : '.';
        return all;
    }
};

TEST_F(DailyGiftTest, TheCalendarMarksWhatWasTakenAndWhatComes) {
    // Current counts the days taken before today and the flag adds today's: 3 unclaimed gives
    // "xxx!>..", 3 claimed gives "xxxx>..". On the last day there is no tomorrow to mark, and at 7
    // nothing is left to claim and the strip goes back to its start.
    struct {
        int current;
        bool claimed;
        const char* days;
        float left;  // of the strip
    } cases[]{{3, false, "xxx!>..", 552.1714f}, {3, true, "xxxx>..", 552.1714f},
              {2, false, "xx!>...", 278.3507f}, {0, false, "!>.....", 0},
              {6, false, "xxxxxx!", 552.1714f}, {7, false, "xxxxxxx", 0}};
    for (auto& c : cases) {
        gift->Current = c.current;
        gift->Claim = c.claimed;
        open();
        EXPECT_EQ(days(), c.days);
        auto window = Ref(popup->Content->object()->parent());
        // The width of the strip that does not fit the window. Multiplied by the scroll position
        // it gives the distance that the table lists.
        float hidden = popup->Content->size().x - Rectangle::of(*window)->size().x;
        EXPECT_NEAR(window->get<ScrollPanel>()->position().x * hidden, c.left, 0.1f) << c.days;
        menus->HideDailyGift();
        frame();
    }
}

TEST_F(DailyGiftTest, TheRewardPopupShowsWhatTheServerGranted) {
    open();
    // Differs from the configured 10 and 1, so the popup must take its amounts from the answer.
    claimed->Data->QuantityReward = List<int>{50, 2};
    popup->bigQuestScrollViews[0]->ClaimBtn->click();
    settle();
    EXPECT_EQ(shown, "50 2 ");

    // The answer still carries 50 and 2, but with this code they must not be shown again, and the
    // calendar has to close.
    claimed->ReturnCode = ReturnCode::AlreadyClaimRewards;
    popup->bigQuestScrollViews[0]->ClaimBtn->click();
    settle();
    EXPECT_EQ(shown, "50 2 ");
    EXPECT_FALSE(w.find<C_LPopupDailyGift>());
}

TEST_F(DailyGiftTest, WhatANotificationPromisedIsShownOnceAndNotToBeginners) {
    gift->Index = 3;
    gift->QuantityReward = List<int>{25};
    // Level 1 gets nothing. The first visit at level 2 shows the 25 after the calendar is hidden,
    // and the second must add nothing.
    for (int level : {1, 2, 2}) {
        Config::PlayerData->AccountLevel = level;
        open();
        popup->hideBtn->click();
        frame();
        EXPECT_EQ(shown, level == 1 ? "" : "25 ") << "level " << level;
        // Closes the reward popup before the calendar is opened for the next round.
        menus->HidePopupReward();
        frame();
    }
}

}
