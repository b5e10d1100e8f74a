/*
 * Cuts off, delays or refuses the server's answers and checks that an order given again is paid
 * once, and that the game's copy of the account comes to match the server's. A trouble is set
 * under the name of an operation, an order is then given through the screens, and the server's
 * side, read through player(), is compared with the game's, read through info(). A trouble has to
 * be set before the order it is meant for, and a balance that a repeat must not touch is read
 * between the two. The troubles, the patience and the record of lost orders are shared with the
 * api, so tests that shorten the patience put it back.
 */
#include "config/model/Rewards.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/CallRecorder.h"
#include "net/api/Orders.h"
#include "tests/account/AccountSession.h"
#include "tests/support/Frames.h"

using namespace game;
using server::Trouble;

// The server has done what it was asked, and the player does not hear of it.
class LostAnswers : public AccountSession {
protected:
    LostAnswers() {
        account->OnComponentCreate();
        renew();  // other tests have left it in doubt, and orders without an answer
        api::lostOrders = std::make_shared<api::LostOrders>();
    }
    // The server still carries the order out, as the cut comes after it. The number of answers has
    // to match how often one call sends the operation: with fewer, a later sending gets through
    // and the call succeeds.
    void lose(const char* operation, int answers) {
        server->troubles.set(operation, {Trouble::CutAfter, 0, 0, answers});
    }
    bool buyTicket() {
        return isOk(
            screens.BuyTicket->Call(of<BuyTicketRequestData>(R"({"TicketID":1,"Amount":1,"CashBy":true})")));
    }
    // The reward is added to the game's balance here and not by the call, and only when the answer
    // is good. Without that line the game would stay behind the server by the reward after a
    // successful exchange.
    bool exchange() {
        auto answer = screens.UpdateCash->Call(1);
        if (isOk(answer)) info().Cash += answer->Data->CashReward;  // as the shop's popup does
        return isOk(answer);
    }
    bool upgradeSupporter() {
        return isOk(screens.UpgradeSupporter->Call(of<UpgradeSupporterRequestData>(R"({"ItemID":1})")));
    }
    bool buyTurret() { return isOk(screens.BuyTurret->Call(2, false)); }
    bool chooseFavourite() {
        return isOk(
            screens.UpdateWeaponEquipped->Call(of<UpdateWeaponEquippedRequestData>(R"({"ItemId":26})")));
    }

    // The number of sendings says how many answers must be lost before one call of the order
    // fails. For BuyTurret it is 2: if only the first answer is lost, the same call sends the
    // order again and succeeds.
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
        // By now the server has booked the order, but the game must not guess at that: its own
        // balances stay as they were before the call.
        EXPECT_EQ(std::pair(info().Gold, info().Cash), std::pair(gold, cash));
        // Read after the failed call, when the price is already gone from the server's balance.
        // Read before it, the first payment would look like a second one.
        auto paid = player()->info().Gold;
        EXPECT_TRUE((this->*give)());
        EXPECT_EQ(player()->info().Gold, paid) << "for the same";
        expectAgreement();
    }
}

// As at midnight, or when a battle's late report gets through.
TEST_F(LostAnswers, AnOrderGivenAgainCountsOnceAlsoWhenTheAccountWasFetchedMeanwhile) {
    for (auto [operation, give, sendings] : orders) {
        SCOPED_TRACE(operation);
        lose(operation, sendings);
        EXPECT_FALSE((this->*give)());
        // The fetched account already holds what the lost order did, and a repeated exchange adds
        // its reward on top of that. So agreement may take some frames here and is waited for.
        renew();
        auto paid = player()->info().Gold;
        EXPECT_TRUE((this->*give)());
        EXPECT_EQ(player()->info().Gold, paid) << "for the same";
        EXPECT_TRUE(framesUntil([&] { return agrees(); }));
    }
}

// Whoever looks at it then, and orders again, wants another one.
TEST_F(LostAnswers, TheirOutcomeShowsByItselfAfterAMinute) {
    lose("BuyTicket", 1);
    EXPECT_FALSE(buyTicket());
    // Read once the server has booked the lost order, and the player must have had no such tickets
    // before. If a pack holds 5, the second purchase has to end at 10; a repeat taken for the same
    // order would leave 5.
    const int inOnePack = player()->Tickets[0]->Amount;
    EXPECT_FALSE(framesUntil([&] { return agrees(); }, 1)) << "he may still try again";
    wait(1.1);
    server->troubles.set("GetTicket", {Trouble::Status, 503});  // the half of it is no outcome
    EXPECT_TRUE(framesUntil([&] { return agrees(); }));
    EXPECT_TRUE(buyTicket());
    EXPECT_EQ(player()->Tickets[0]->Amount, 2 * inOnePack);
    expectAgreement();
}

// As when rockets are fired in the next battle.
TEST_F(LostAnswers, TheirMinuteIsOverThoughSomethingElseWasLostMeanwhile) {
    lose("BuyTicket", 1);
    EXPECT_FALSE(buyTicket());
    // Together with the 0.2 below this makes 1.1 minutes since the ticket was lost, but only 0.2
    // since the ammunition was. If a later loss started the minute anew, the account would still
    // be in doubt at the check.
    wait(0.9);
    lose("UseAmmo", 2);
    C_DataManager::UseAmmo(26, int(AmmoType::Rocket));
    wait(0.2);
    EXPECT_TRUE(framesUntil([] { return !api::isAccountInDoubt(); }));
    const auto paid = player()->info().Cash;
    EXPECT_TRUE(buyTicket());
    // The ticket is paid in cash, so a lower balance on the server shows that this was a new order
    // and not the old one repeated.
    EXPECT_LT(player()->info().Cash, paid) << "for another";
    expectAgreement();
}

// The answers of a renewal come one after the other, and only then its screens change.
TEST_F(LostAnswers, WhoPressesBeforeTheOutcomeShowsGivesTheSameOrder) {
    lose("UpdateCash", 1);
    EXPECT_FALSE(exchange());
    auto paid = player()->info().Gold;
    wait(1.1);
    {
        // The press is taken before the renewal and holds until the end of the block. The exchange
        // inside therefore still counts as the old order, though its minute is over and the
        // account has been fetched; the one after the block is a new order and costs gold.
        const api::Pressed pressed(api::Press{});
        renew();
        EXPECT_TRUE(exchange());
    }
    EXPECT_EQ(player()->info().Gold, paid) << "for the same";
    EXPECT_TRUE(framesUntil([&] { return agrees(); }));
    EXPECT_TRUE(exchange());
    EXPECT_LT(player()->info().Gold, paid) << "for another";
    expectAgreement();
}

// Of what was bought, only the price may have come.
TEST_F(LostAnswers, AnOrderIsStillTheSameWhileWhatItBroughtIsMissing) {
    lose("BuyTicket", 1);
    EXPECT_FALSE(buyTicket());
    server->troubles.set("GetTicket", {Trouble::Status, 503, 0, 2});
    EXPECT_TRUE(buyTurret());
    // Read after the turret was bought, so that its price cannot be mistaken for a second payment
    // for the tickets.
    auto paid = player()->info().Cash;
    EXPECT_TRUE(buyTicket());
    EXPECT_EQ(player()->info().Cash, paid) << "for the same";
    EXPECT_TRUE(framesUntil([&] { return agrees(); }));
}

// As a reward that is collected while the account is on its way, which holds it already.
TEST_F(LostAnswers, WhatIsFoundDuringARenewalIsSoonMadeUpFor) {
    int renewals = 0;
    screens.OnExpChanged->AddListener([&](int) {
        // Only the first renewal raises a new doubt, as the counter is still 0 then. Without this
        // condition each renewal that reports experience would ask for another, and the doubt
        // would never end.
        if (!renewals++) api::doubtAccount();
    });
    api::doubtAccount();
    ASSERT_TRUE(framesUntil([&] { return renewals == 1; }));
    int pause = 0;  // of the game, not of a busy machine's server
    EXPECT_TRUE(framesUntil([&] {
        // Counts only frames in which no future is busy. At 0.02 seconds a frame, 99 of them make
        // 1.98 seconds and pass, while 100 make 2 and fail.
        pause += !engine::FutureBase::isBusy();
        return !api::isAccountInDoubt();
    }));
    EXPECT_EQ(renewals, 2);
    EXPECT_LT(pause * 0.02, 2) << "seconds in which the player sees it twice";
}

// Screens ask whenever anything changes, and the main menu in between.
TEST_F(LostAnswers, WhoAsksForAnythingGetsWhatIsKnownAlsoWhileARenewalFails) {
    screens.GetMailRewards->Call();
    screens.GetChest->Call();
    int renewals = 0;
    screens.OnAccountRenewed->AddListener([&] { ++renewals; });
    server->troubles.set("GetMailReward", {Trouble::Status, 503, 0, -1});
    api::doubtAccount();
    for (int frames = 0; frames < 1000; ++frames) {  // 20 seconds
        screens.GetChest->Call();
        engine::World::get().runFrame(0.02);
        // The sleep alone would keep the game's lock, and threads that need it could not go on.
        // Letting it go in each frame gives them a chance to answer.
        engine::GameLock::Release turn;
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    EXPECT_GE(renewals, 1);
    // A thousand frames ask for the chest, yet at most six renewals may come of it in these 20
    // seconds. Asking must not start one by itself while an earlier one fails.
    EXPECT_LE(renewals, 6);
}

TEST_F(LostAnswers, AnOrderThatNeedsTheAccountWaitsForASilentServerOnce) {
    int unanswered = 0;
    callRecorder = [&](const std::string&, bool passed) { unanswered += !passed; };
    server->troubles.set("GetAccount", {});
    // An answer held up for 800 milliseconds outlasts the half second of patience set below. If
    // the renewal waited in vain for more than one part of the account, the count would exceed 1.
    server->troubles.set("*", {Trouble::Slow, 800, 0, -1});
    api::patience = 0.5;
    EXPECT_TRUE(api::renewAccount());
    api::patience = 15;
    EXPECT_EQ(unanswered, 1);
    // The recorder holds a reference to a local counter, so it has to be gone before the test
    // returns.
    callRecorder = nullptr;
}

TEST_F(LostAnswers, OneIsMadeUpForAtOnceWhereTheOrderIsSentTwice) {
    for (auto [operation, give, sendings] : orders) {
        SCOPED_TRACE(operation);
        lose(operation, 1);
        // An order that is sent twice gets its second answer within the same call. One that is
        // sent once fails and has to be given again, which the next line does.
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
    // The turret was not bought for cash, so the cash on both sides still matches although its
    // outcome is unknown. Had the ticket been sent, the server's would be lower.
    EXPECT_EQ(player()->info().Cash, info().Cash);
    EXPECT_TRUE(buyTicket());
    expectAgreement();
    EXPECT_EQ(shown, std::pair(info().Gold, info().Cash));
    EXPECT_EQ(turrets, C_DataManager::GetAccountData()->TurretInfos);
    EXPECT_TRUE(C_DataManager::CheckExistTurret(2));
}

// The line holds it up for longer than the player waits, and he buys something else meanwhile.
TEST_F(LostAnswers, AnOrderThatArrivesLateIsNotPaidBesideTheOneGivenAgain) {
    server->troubles.set("UpdateCash", {Trouble::Slow, 400});
    // The player gives up after a tenth of a second, while the order is held for 400 milliseconds.
    // So the call fails first and the order is still on its way.
    api::patience = 0.1;
    EXPECT_FALSE(exchange());
    api::patience = 15;
    EXPECT_TRUE(buyTicket());
    const auto gold = player()->info().Gold;
    {
        engine::GameLock::Release others;
        // Longer than the 400 milliseconds of delay, so that the late order has had time to arrive
        // before the gold is compared. The lock is let go meanwhile, or the threads behind the
        // server might not get to it.
        std::this_thread::sleep_for(std::chrono::milliseconds(600));
    }
    EXPECT_EQ(player()->info().Gold, gold);
    EXPECT_TRUE(exchange());
    EXPECT_LT(player()->info().Gold, gold);
    expectAgreement();
}

TEST_F(LostAnswers, AnOrderThatArrivesLateIsPaidOnceThoughTheAccountWasChosenAnewMeanwhile) {
    server->troubles.set("UpdateCash", {Trouble::Slow, 400});
    api::patience = 0.1;
    EXPECT_FALSE(exchange());
    api::patience = 15;
    // Unlike in the test above, the order is given again at once after the account was loaded
    // anew, while the first sending may still be under way. Whichever comes second must cost
    // nothing.
    reload();
    EXPECT_TRUE(exchange());
    const auto gold = player()->info().Gold;
    {
        engine::GameLock::Release others;
        std::this_thread::sleep_for(std::chrono::milliseconds(600));
    }
    EXPECT_EQ(player()->info().Gold, gold);
    EXPECT_TRUE(framesUntil([&] { return agrees(); }));
}

// What is found in a battle waits for no order, but gives up those without an answer.
TEST_F(LostAnswers, AnOrderThatIsLostWhileOthersAreGivenUpIsGivenUpWithThem) {
    lose("UpdateCash", 1);
    EXPECT_FALSE(exchange());
    // Holding the turn keeps the found ticket waiting, as the next check shows. It is optional so
    // that it can be handed back at a chosen moment, after the turret has been lost as well.
    std::optional<api::Turn> turn(std::in_place);
    auto found = startFuture([] { C_DataManager::AddTicket(1, 1, true); });
    EXPECT_FALSE(framesUntil([&] { return found->isDone(); }, 0.3));
    server->troubles.set("BuyTurret", {Trouble::Slow, 600, 0, 2});
    api::patience = 0.1;
    EXPECT_FALSE(buyTurret());
    api::patience = 15;
    // Only now does the found ticket get its turn, and with it the turret's order is given up too.
    // The sleep of 800 milliseconds below outlasts its delay of 600, so a turret that was still
    // accepted would show up by then.
    turn.reset();
    EXPECT_TRUE(framesUntil([&] { return found->isDone(); }));
    {
        engine::GameLock::Release others;
        std::this_thread::sleep_for(std::chrono::milliseconds(800));
    }
    EXPECT_FALSE(find(player()->Account->TurretInfos, &TurretInfo::TurretID, 2)) << "it arrived too late";
}

// The server has heard that it was given up, but the game has not heard of that.
TEST_F(LostAnswers, AnOrderThatWasGivenUpInVainIsRefusedOnce) {
    server->troubles.set("UpdateCash", {Trouble::CutBefore});
    EXPECT_FALSE(exchange());
    server->troubles.set("GetTicket", {Trouble::Status, 503});
    EXPECT_TRUE(buyTurret());
    const auto gold = player()->info().Gold;
    // The game still repeats the old order, which the server refuses without taking gold. After
    // this refusal the next exchange counts as a new one and is paid.
    EXPECT_FALSE(exchange());
    EXPECT_EQ(player()->info().Gold, gold);
    EXPECT_TRUE(exchange());
    EXPECT_LT(player()->info().Gold, gold);
    EXPECT_TRUE(framesUntil([&] { return agrees(); }));
}

// Its answer brings whole balances, and what was paid for the order is in them.
TEST_F(LostAnswers, ABattlesReportLeavesTheOrderToBeGivenAgain) {
    for (auto [operation, give, sendings] : orders) {
        SCOPED_TRACE(operation);
        lose(operation, sendings);
        EXPECT_FALSE((this->*give)());
        auto booked = C_ApiManager::BattleResult(make<BattleResultRequestData>());
        ASSERT_TRUE(isOk(booked));
        // Takes over the balances of the report as the game does after a battle. They include the
        // price of the lost order, but that must not pass for its outcome: the repeat has to find
        // it still open.
        C_DataManager::UpdatCashAndGold(booked->Data->NewCash, booked->Data->NewGold);
        auto paid = player()->info().Gold;
        EXPECT_TRUE((this->*give)());
        EXPECT_EQ(player()->info().Gold, paid) << "for the same";
        EXPECT_TRUE(framesUntil([&] { return agrees(); }));
    }
}

// Whoever plays a mission again may ask for just as much as the first time.
TEST_F(LostAnswers, EachBattleIsDoubledByAnOrderOfItsOwn) {
    auto fight = [] {
        // The clock moves on before each battle, so the two differ in their times although both
        // report 200 cash. Without that they would look the same.
        wait(0.5);
        auto battle = of<BattleResultRequestData>(R"({"Cash":200})");
        battle->StartTimeUTC = battle->EndTimeUTC = now_;
        return isOk(C_ApiManager::BattleResult(battle));
    };
    auto request = of<AdRewardEndGameRequestData>(R"({"AdUnitID":"end","Cash":200,"CashDrop":50})");
    for (bool forGold : {false, true}) {
        SCOPED_TRACE(forGold ? "for gold" : "for an advert");
        auto giveOrder = [&] {
            return isOk(forGold ? C_DataManager::DoubleForGold(request, 0)
                                : C_DataManager::DoubleForAdvert(request));
        };
        auto cash = [this] { return player()->info().Cash; };
        for (int battle = 0; battle < 2; ++battle) {
            ASSERT_TRUE(fight());
            const auto earned = cash();
            lose(forGold ? "GoldRewardEndGame" : "AdRewardEndGame", 2);
            EXPECT_FALSE(giveOrder());
            // The answer is lost but the server has paid, so its balance rises in both rounds. If
            // the second battle's order were taken for the first's, the cash would stay at what
            // was earned.
            EXPECT_GT(cash(), earned) << battle;
        }
        const auto doubled = cash();
        EXPECT_TRUE(giveOrder()) << "again";
        EXPECT_EQ(cash(), doubled);
    }
}

// That may bring no other, and the player has yet to see what this one brought.
TEST_F(LostAnswers, ANewLevelIsStillToldAfterTheNextBattle) {
    const int level = info().Level;
    server->between([&](server::Store& store, auto& config) {
        auto risen = store.load(info().AccountID);
        // Puts the player's experience at the mark of the next level, past the game's back. At
        // level 1 that is the entry for level 2, and the reward must then name 2. The config needs
        // such an entry.
        risen->info().Exp = find(config.LevelUpRewards, &LevelUpReward::Level, level + 1)->Exp;
        store.save(risen);
    });
    lose("LevelUpRewardWithApp", 2);
    EXPECT_FALSE(C_DataManager::StaticLevelUpReward());
    EXPECT_TRUE(isOk(C_ApiManager::BattleResult(make<BattleResultRequestData>())));
    auto answer = C_DataManager::StaticLevelUpReward();
    ASSERT_TRUE(isOk(answer));
    EXPECT_EQ(answer->Data->NewLevel, level + 1);
}

// Another device, or an earlier run of the game, may have bought it.
TEST_F(LostAnswers, WhatThePlayerHasIsHandedOver) {
    // These two go straight to the api and not through the screens, so the server books them while
    // the game's own lists stay without them. Buying the same again then has to succeed and bring
    // them in.
    api::with(api::BuyTurret, &BuyTurretRequestData::ItemID, &BuyTurretRequestData::CashBy)(2, false);
    api::with(api::BuyArmor, &BuyArmorRequestData::ArmorID, &BuyArmorRequestData::CashBy)(1, false);
    EXPECT_FALSE(C_DataManager::CheckExistTurret(2));
    EXPECT_TRUE(buyTurret());
    EXPECT_TRUE(C_DataManager::CheckExistTurret(2));
    EXPECT_TRUE(isOk(screens.BuyArmor->Call(1, false)));
    expectAgreement();
}

// The server turns it round each time.
TEST_F(LostAnswers, AFavouriteWeaponThatIsChosenAgainStaysChosen) {
    screens.GetProfile->Call();
    lose("UpdateWeaponEquipped", 2);
    EXPECT_FALSE(chooseFavourite());
    EXPECT_TRUE(chooseFavourite());
    EXPECT_EQ(player()->Profile->WeaponEquipped, 26);
    EXPECT_EQ(screens.GetProfile->Call()->Data->WeaponEquipped, 26);
}

// The buttons for a name and for a battle read the player model.
TEST_F(LostAnswers, ANewNameAndBoughtEnergyShowEverywhereOnceTheirPriceDoes) {
    lose("UpdateNicknameAndRegionWithGold", 2);
    auto named = of<UpdateNicknameAndRegionRequestData>(R"({"Nickname":"Wren","AvatarId":-1,"BorderId":-1})");
    EXPECT_FALSE(isOk(screens.UpdateNickNameAndRegionWithGold->Call(named)));
    server->between([&](server::Store& store, auto&) {
        auto tired = store.load(info().AccountID);
        // Emptied on the server and then fetched by the game, so that energy above 0 at the end
        // can only come from the purchase whose answer was lost.
        tired->Energy->Amount = 0;
        store.save(tired);
    });
    screens.GetEnergy->Call(true);
    lose("BuyEnergy", 2);
    EXPECT_FALSE(isOk(screens.BuyEnergy->Call(make<BuyEnergyRequestData>())));
    Text shown;
    screens.OnAccountDataChange->AddListener([&](auto all) { shown = all->Data->AccountInfo->NickName; });
    renew();
    EXPECT_EQ(shown, "Wren");
    EXPECT_EQ(Config::PlayerData->AccountName, "Wren");
    EXPECT_GT(Config::PlayerData->Energy, 0);
    EXPECT_EQ(Config::PlayerData->Energy, player()->Energy->Amount);
}
