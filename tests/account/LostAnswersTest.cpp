#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "tests/account/AccountSession.h"

using namespace game;
using server::Trouble;

// The server has done what it was asked, and the player does not hear of it.
class LostAnswers : public AccountSession {
protected:
    void lose(const char* operation, int answers) {
        server->troubles.set(operation, {Trouble::CutAfter, 0, 0, answers});
    }
    bool buyTicket() {
        return isOk(
            screens.BuyTicket->Call(of<BuyTicketRequestData>(R"({"TicketID":1,"Amount":1,"CashBy":true})")));
    }
    bool exchange() {
        auto answer = screens.UpdateCash->Call(1);
        if (isOk(answer)) info().Cash += answer->Data->CashReward;  // as the shop's popup does
        return isOk(answer);
    }
    bool upgradeSupporter() {
        return isOk(screens.UpgradeSupporter->Call(of<UpgradeSupporterRequestData>(R"({"ItemID":1})")));
    }
    bool buyTurret() { return isOk(screens.BuyTurret->Call(2, false)); }

    struct Order {
        const char* operation;
        bool (LostAnswers::*give)();
        int sendings;
    };
    static constexpr Order orders[] = {{"UpdateCash", &LostAnswers::exchange, 1},
                                       {"BuyTicket", &LostAnswers::buyTicket, 1},
                                       {"UpgradeSupporter", &LostAnswers::upgradeSupporter, 1},
                                       {"BuyTurret", &LostAnswers::buyTurret, 2}};
};

TEST_F(LostAnswers, AnOrderGivenAgainIsStillTheSame) {
    for (auto [operation, give, sendings] : orders) {
        SCOPED_TRACE(operation);
        auto gold = info().Gold, cash = info().Cash;
        lose(operation, sendings);
        EXPECT_FALSE((this->*give)());
        EXPECT_EQ(std::pair(info().Gold, info().Cash), std::pair(gold, cash));
        auto paid = player()->info().Gold;
        EXPECT_TRUE((this->*give)());
        EXPECT_EQ(player()->info().Gold, paid) << "for the same";
        expectAgreement();
    }
}

TEST_F(LostAnswers, OneIsMadeUpForAtOnceWhereTheOrderIsSentTwice) {
    for (auto [operation, give, sendings] : orders) {
        SCOPED_TRACE(operation);
        lose(operation, 1);
        EXPECT_EQ((this->*give)(), sendings == 2);
        if (sendings == 1) EXPECT_TRUE((this->*give)());
        expectAgreement();
    }
}

TEST_F(LostAnswers, TheirOutcomeShowsBeforeAnythingElseIsBought) {
    std::pair<int64_t, int64_t> shown;
    List<Ref<TurretInfo>> turrets;
    screens.OnCurrencyChanged->AddListener([&](int64_t gold, int64_t cash) { shown = {gold, cash}; });
    screens.OnTurretChanged->AddListener([&](auto owned) { turrets = owned; });
    lose("BuyTurret", 2);
    EXPECT_FALSE(buyTurret());
    server->troubles.set("GetAccount", {Trouble::CutBefore});
    EXPECT_FALSE(buyTicket()) << "not sent while the account is unknown";
    EXPECT_EQ(player()->info().Cash, info().Cash);
    EXPECT_TRUE(buyTicket());
    expectAgreement();
    EXPECT_EQ(shown, std::pair(info().Gold, info().Cash));
    EXPECT_EQ(turrets, C_DataManager::GetAccountData()->TurretInfos);
    EXPECT_TRUE(C_DataManager::CheckExistTurret(2));
}

// A battle's answer brings whole balances: what was lost before is in them. But it goes out by itself, so it
// leaves the player time to try again.
TEST_F(LostAnswers, ABattlesReportWaitsAWhileForTheOrderToBeGivenAgain) {
    auto report = [] { return C_ApiManager::BattleResult(make<BattleResultRequestData>()); };
    lose("UpdateCash", 1);
    EXPECT_FALSE(exchange());
    auto paid = player()->info().Gold;
    EXPECT_FALSE(isOk(report()));
    EXPECT_TRUE(exchange());
    EXPECT_EQ(player()->info().Gold, paid) << "for the same";
    expectAgreement();

    lose("UpdateCash", 1);
    EXPECT_FALSE(exchange());
    static DateTime later;
    later = DateTime::utcNow().addSeconds(61);
    DateTime::setClock([] { return later; });
    auto booked = report()->Data;
    DateTime::setClock(nullptr);
    C_DataManager::UpdatCashAndGold(booked->NewCash, booked->NewGold);
    EXPECT_TRUE(exchange());
    EXPECT_EQ(info().Gold, player()->info().Gold);
    EXPECT_EQ(info().Cash, player()->info().Cash);
}

// Another device, or an earlier run of the game, may have bought it.
TEST_F(LostAnswers, WhatThePlayerHasIsHandedOver) {
    api::with(api::BuyTurret, &BuyTurretRequestData::ItemID, &BuyTurretRequestData::CashBy)(2, false);
    api::with(api::BuyArmor, &BuyArmorRequestData::ArmorID, &BuyArmorRequestData::CashBy)(1, false);
    EXPECT_FALSE(C_DataManager::CheckExistTurret(2));
    EXPECT_TRUE(buyTurret());
    EXPECT_TRUE(C_DataManager::CheckExistTurret(2));
    EXPECT_TRUE(isOk(screens.BuyArmor->Call(1, false)));
    expectAgreement();
}
