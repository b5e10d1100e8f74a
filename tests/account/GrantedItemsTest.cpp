// What the server has granted enters the game's copy of the account when the player collects it.
#include "config/model/Rewards.h"
#include "engine/thread/Future.h"
#include "tests/account/AccountSession.h"
#include "tests/support/Frames.h"

using namespace game;

class GrantedItems : public AccountSession {
protected:
    GrantedItems() { account->OnComponentCreate(); }
};

TEST_F(GrantedItems, CountOnceAlsoWhenTheAccountWasFetchedBeforeTheyWereCollected) {
    for (int renewals : {0, 1, 2}) {
        auto cash = screens.UpdateCash->Call(1)->Data->CashReward;
        for (int i = 0; i < renewals; ++i) api::renewAccount();
        take({make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), 0, 0)}, {cash});
        EXPECT_TRUE(framesUntil([&] { return agrees(); })) << "after " << renewals;
    }
}

TEST_F(GrantedItems, CountOnceAlsoWhenTheFetchThatPutsItRightIsLost) {
    auto cash = screens.UpdateCash->Call(1)->Data->CashReward;
    api::renewAccount();
    server->troubles.set("GetAccount", {server::Trouble::Status, 503});
    take({make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), 0, 0)}, {cash});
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
