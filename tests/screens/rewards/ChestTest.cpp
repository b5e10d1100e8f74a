/*
 * Checks the chest popup: waiting times, content, locks and the crediting of what a chest held.
 * The fixture configures five kinds of chest and keeps the list of chests that the account holds;
 * hold() adds to it and visit() opens the popup with handlers that answer from it. The list is
 * read at each request, so a test may change it while the popup is open. What reaches the account
 * is noted in credited, through a listener on the menu.
 */
#include "config/model/Chests.h"
#include "config/model/Common.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/api/Rewards.h"
#include "engine/view/ModelRenderer.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "screens/rewards/C_LPopupChest.h"
#include "services/AdmobManager.h"
#include "state/ConfigDataHelper.h"
#include "state/queries/Gifts.h"
#include "tests/switchboard/MenuTest.h"
#include "widgets/items/ItemPreview.h"

using namespace game;

namespace {

class ChestTest : public MenuTest {
protected:
    static constexpr float Wait = 60;  // seconds for each chest
    Ref<GetChestResponseData> held = make<GetChestResponseData>();
    Ref<C_LPopupChest> popup;
    std::string credited;

    void SetUp() override {
        // A reference into the new config, so the assignment below fills the config itself and not
        // a local copy.
        auto& chests = (ConfigDataHelper::data = make<GameConfig>())->ChestConfig;
        chests = make<ChestConfig>();
        chests->ChestItems = List<Ref<ChestItem>>::empty();
        for (int id = 1; id <= 5; ++id) {
            auto kind = make<ChestItem>();
            kind->Id = id;
            kind->ChestType = ChestType(id);
            // The value counts as seconds despite the field's name: a chest opened 10 seconds ago
            // has 50 of its 60 left.
            kind->LifeTimeHour = Wait;
            kind->Rewards = Map<int, List<Ref<RewardItem>>>::empty();
            kind->Rewards.set(0, {make<RewardItem>(RewardType::Currency, int(CurrencyId::Gold), 1, 9)});
            chests->ChestItems.add(kind);
        }
        held->Chests = List<Ref<ChestItemResponse>>::empty();
        enterMainMenu();
        w.create("adverts")->add<AdmobManager>();
        menus->SocketO->AddItemProcess->AddListener([this](List<Ref<RewardItem>> rewards) {
            for (auto& reward : rewards) credited += std::to_string(reward->Quantity) + " ";
        });
    }
    // Adds and does not replace, so a test that changes a chest clears the list first. A negative
    // number puts the opening into the future.
    void hold(int id, double openedBefore) {
        auto chest = make<ChestItemResponse>();
        chest->Id = id;
        chest->DateTime = RequestResponeHandler::UtcNow().addSeconds(-openedBefore);
        held->Chests.add(chest);
    }
    void visit() {
        menus->ShowPopupChest(nullptr, "", ChestType::Wood);
        popup = w.find<C_LPopupChest>();
        popup->SocketI->GetChest->Register([this] { return answer(held); });
        popup->SocketI->OpenChest->Register([](Ref<OpenChestRequestData> request) {
            auto opened = make<OpenChestResponseData>();
            opened->Id = request->Id;
            opened->QuantityReward = List<int>{7};
            return answer(opened);
        });
        settle();
    }
    // A slot is the place in the held list, not the Id of a chest. In the first test chest 1 is in
    // slot 0, the empty entry takes slot 1 and chest 2 is in slot 2.
    bool isLocked(int slot) { return popup->chests[slot]->object()->find("Lock")->isActive(); }
};

TEST_F(ChestTest, EachSlotShowsHowLongItsChestHasToWait) {
    hold(1, 10);    // fifty seconds are left
    hold(0, 10);    // no chest
    hold(2, -100);  // opened in the future: not longer than any other
    hold(3, 70);
    visit();
    // A little of the fifty seconds has gone by the time the text is read, hence 49. The tolerance
    // of .03 below allows the bar 1.8 of its 60 seconds.
    EXPECT_EQ(popup->countDownTxts[0]->text(), Text("00:00:49 "));
    EXPECT_NEAR(popup->countDownImgs[0]->fill(), 50 / Wait, .03);
    EXPECT_FALSE(isLocked(1));
    // Opened 100 seconds ahead, the chest would have 160 seconds to wait; the display must stop at
    // the full 60.
    EXPECT_EQ(popup->countDownTxts[2]->text(), Text("00:01:00 "));
    EXPECT_TRUE(isLocked(0));
    EXPECT_FALSE(isLocked(3));
    auto preview = popup->ChestImages[3]->ChestImage;
    EXPECT_EQ(preview->Root()->getBelow<ModelRenderer>()->model(), "SilverChest");
    EXPECT_FALSE(preview->object()->get<Portrait>()) << "it would paint over the live picture";
}

TEST_F(ChestTest, InsideIsWhatThisPlayerCanGet) {
    auto& kind = *ConfigDataHelper::GetChestItemById(1);
    kind.ChestLevels = {make<ChestLevel>()};
    kind.ChestLevels[0]->Range = make<RangeConfig>();
    kind.ChestLevels[0]->Range->Max = 100;
    // The level offers set 0, 1 to 9 gold, and set 1, exactly 20. With a score of 1 the player
    // must be shown 20 for this chest, while chest 2 has no levels and shows set 0 as "1-9".
    kind.ChestLevels[0]->RewardIds = List<int>{0, 1};
    kind.Rewards.set(1, {make<RewardItem>(RewardType::Currency, int(CurrencyId::Gold), 20, 20)});
    hold(1, 70);
    hold(2, 70);
    Config::PlayerData->DunecrestScore = 1;
    visit();
    auto inside = [&](int slot) { return popup->PopupChestItems[slot]->ItemRewards[0]->QuanlityTxt->text(); };
    EXPECT_EQ(inside(0), Text("20"));
    EXPECT_EQ(inside(1), Text("1-9"));
}

// The chest looks ready at first, as 70 seconds are more than 60. Then the account reports it as
// opened 10 seconds ago, and the open popup has to lock the slot when the renewal is published.
TEST_F(ChestTest, AChestWhoseAnswerWasLostLocksOnceTheAccountHasCome) {
    hold(1, 70);
    visit();
    ASSERT_FALSE(isLocked(0));
    held->Chests.clear();
    hold(1, 10);
    menus->SocketO->OnAccountRenewed->Publish();
    settle();
    EXPECT_TRUE(isLocked(0));
}

// Leaves the popup in three ways, and each must credit the 7 once and not before leaving. Opening
// does not change the held list, so the chest is ready again in each round.
TEST_F(ChestTest, WhatAnOpenedChestHeldIsCreditedOnce) {
    hold(4, 70);
    for (std::string way : {"confirmed", "closed over it", "left by the back key"}) {
        visit();
        credited.clear();
        auto adverts = AdmobManager::Instance();
        adverts->rewardedAd = nullptr;  // its screen would stop the game
        popup->OpenIronChest();
        // A reward granted for another owner must not open this chest; the same grant for the
        // popup, below, does.
        adverts->GrantFor(menus.get());
        settle();
        EXPECT_EQ(popup->ItemRewardParent->children().size(), 0) << "the advert of another screen";
        adverts->GrantFor(popup.get());
        settle();
        // Gives the opening time to run to its end, so that the reward has been put on show.
        for (int i = 0; i < 200; ++i) frame();
        EXPECT_EQ(popup->ItemRewardParent->children().size(), 1);
        EXPECT_EQ(popup->ChestPopupChest[1]->model(), "GoldChestOpen");
        EXPECT_EQ(credited, "");
        // The confirmed round goes on to press the close button as well, which must not credit a
        // second time.
        if (way == "confirmed") popup->btn_Ok->click();
        if (way == "left by the back key")
            pressBack();
        else
            popup->btn_Close->click();
        frame();
        EXPECT_EQ(credited, "7 ") << way;
        if (way == "left by the back key") pressBack();  // the first only leads back to the chests
        frame();
        EXPECT_FALSE(w.find<C_LPopupChest>());
    }
}

}
