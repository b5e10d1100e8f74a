// What the server has granted enters the game's copy of the account when the player collects it.
#include "config/model/Rewards.h"
#include "engine/thread/Future.h"
#include "tests/account/AccountSession.h"
#include "tests/support/Frames.h"

using namespace game;

class GrantedItems : public AccountSession {
protected:
    GrantedItems() { account->OnComponentCreate(); }
    // What the shop's popup then shows.
    List<Ref<RewardItem>> exchange() {
        auto cash = screens.UpdateCash->Call(1)->Data->CashReward;
        return {make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), 0, 0, cash)};
    }
};

// As at midnight. The reward of a level may wait behind others until the player is back in the menu.
TEST_F(GrantedItems, CountOnceAlsoWhenTheAccountWasFetchedBeforeTheyWereCollected) {
    for (bool isFirstGoesFirst : {true, false}) {
        auto first = exchange();
        renew();
        auto second = exchange();
        account->AddItemProcess(isFirstGoesFirst ? first : second);
        account->AddItemProcess(isFirstGoesFirst ? second : first);
        expectAgreement();
    }
}

TEST_F(GrantedItems, CountOnceAlsoWhenThePlayerHasBoughtSomethingBeforeTheyWereCollected) {
    auto cash = exchange();
    screens.BuyWeapon->Call(
        of<BuyWeaponRequestData>(R"({"WeaponID":7,"CashBy":true})"));  // its answer holds them
    account->AddItemProcess(cash);
    EXPECT_TRUE(framesUntil([&] { return agrees(); }));
}

TEST_F(GrantedItems, ATicketDoesNotStandForAllThatThePlayerHas) {
    screens.BuyTicket->Call(of<BuyTicketRequestData>(R"({"TicketID":1,"Amount":2})"));
    C_DataManager::GetTicketResponseData = nullptr;
    C_ApiManager::AddTicket(2, 1, true);
    take({make<RewardItem>(RewardType::Ticket, 2, 0, 0)}, {1});
    EXPECT_EQ(C_DataManager::GetTicketData()->Data->TicketInfos.size(), 1);
    server->troubles.set("GetTicket", {server::Trouble::CutBefore, 0, 0, -1});
    EXPECT_EQ(screens.GetTicket->Call()->Data->TicketInfos.size(), 1);
    server->troubles.clear();
    auto all = screens.GetTicket->Call()->Data->TicketInfos;
    ASSERT_EQ(all.size(), 2);
    EXPECT_FALSE(all[0]->IsNew);
    EXPECT_TRUE(all[1]->IsNew);
}
