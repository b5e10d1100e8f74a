/*
 * Tests offers of gold, weapons and packs, along with subscriptions and the slot machine, as the
 * game lists them and as the server grants them. The fixture leaves the first day behind before
 * each test. Many tests set a configuration, fetch the player's offer, let the account build its
 * lists from it and look at them again after a purchase or a day.
 */
#include "config/model/Battle.h"
#include "config/model/Events.h"
#include "tests/account/AccountSession.h"

using namespace game;

class Offers : public AccountSession {
protected:
    Offers() { passFirstDay(); }

    static int count(const auto& events) { return events ? events.size() : 0; }
    static void buy(const std::string& product) {
        // The counter is shared by all tests of a run, so no two purchases have the same
        // transaction ID: "bought 1", "bought 2" and so on.
        static int purchases = 0;
        C_ApiManager::LogIAP(of<OrvanePurchaseEventArgs>(
            (R"({"purchasedProduct":{"transactionID":"bought )" + std::to_string(++purchases) +
             R"(","definition":{"id":"android.)" + product + R"("}}})")
                .c_str()));
    }
};

TEST_F(Offers, RunForTheirTime) {
    // Starts are counted in hours from now. The rows mark the borders: a length of 0 does not
    // expire, a start may lie 9 seconds ahead but not 11, and an offer of 2 hours is over once
    // exactly 2 hours have gone by.
    struct Case {
        double startsInHours;
        float lasts;
        bool isExpired;
    } cases[] = {
        {100, 0, false}, {11 / 3600., 5, true}, {9 / 3600., 5, false}, {-2, 2, true}, {-1.9, 2, false}};
    for (auto& c : cases)
        EXPECT_EQ(
            C_DataManager::IsExpired(RequestResponeHandler::UtcNow().addHours(c.startsInHours), c.lasts),
            c.isExpired)
            << c.startsInHours << " " << c.lasts;
}

TEST_F(Offers, LeaveWhenTheirWeaponIsBought) {
    int told = 0;
    screens.OnWeaponEventDataChange->AddListener([&](List<Ref<EventData>>) { ++told; });
    ASSERT_TRUE(screens.GetPlayerOffer->Call());
    EXPECT_EQ(count(screens.GetGoldEvents->Call()), 1);
    EXPECT_EQ(count(screens.GetWeaponEvents->Call()), 1);
    EXPECT_EQ(count(screens.GetSpecialEvents->Call()), 3);  // a group of packs comes at once
    screens.BuyWeapon->Call(of<BuyWeaponRequestData>(R"({"WeaponID":7})"));
    EXPECT_EQ(count(screens.GetWeaponEvents->Call()), 0);
    EXPECT_EQ(told, 1);
    account->UpdateGoldEvent(3);
    EXPECT_EQ(count(screens.GetGoldEvents->Call()), 0);
}

TEST_F(Offers, OfANewDayComeWhileTheGameIsOpen) {
    ASSERT_TRUE(screens.GetPlayerOffer->Call());
    auto first = screens.GetWeaponEvents->Call()[0]->TimeStart;
    wait(24 * 60);
    api::call(api::GetEnergy);  // the game hears what time it is
    // The renewal goes by the time that the game has last heard, so it must come after the call
    // above. The new offer starts exactly one day after the old one.
    account->RenewIfDue();
    ASSERT_EQ(count(screens.GetWeaponEvents->Call()), 1);
    EXPECT_EQ(screens.GetWeaponEvents->Call()[0]->TimeStart, first.addDays(1));
}

TEST_F(Offers, SubscriptionsAddUpWhileTheyRun) {
    auto& model = *Config::PlayerData;
    ConfigDataHelper::data->IAPProductConfig->Config[1]->Rewards = codec::fromJson<List<Ref<RewardItem>>>(
        R"([{"RewardType":6,"ItemId":5,"QuantityMin":20},{"RewardType":6,"ItemId":7,"QuantityMin":10},{"RewardType":9,"ItemId":-1}])");
    int64_t now = int64_t(now_.unixSeconds() * 1000);
    auto period = [](int64_t end) {
        auto status = make<SubscriptionStatus>();
        status->Time = end;
        return status;
    };
    // Ends are in milliseconds. Two periods of vip still run and the one that ends now is over, so
    // its rewards count twice: 1 + 2 * 0.20 = 1.4 and 2 * 10 = 20. A product that the
    // configuration does not know adds nothing.
    info().SubAmount = {{"vip", {period(now + 1), period(now + 5000), period(now)}},
                        {"unknown", {period(now + 1)}}};
    server->between([&](server::Store& store, auto&) {
        auto buyer = store.load(info().AccountID);
        buyer->info().SubAmount = info().SubAmount;
        store.save(buyer);
    });
    account->UpdateSub();
    EXPECT_FLOAT_EQ(model.CashKillScale, 1.4f);
    EXPECT_EQ(model.MoreEnery, 20);
    EXPECT_TRUE(model.IsUnlimitEnery);
    // Renewing must not add the same periods again, which would turn the 20 into 40.
    account->RenewIfDue();
    EXPECT_EQ(model.MoreEnery, 20);
    // One minute is longer than the 5000 milliseconds of the longest period, so all of them have
    // ended.
    wait(1);
    api::call(api::GetEnergy);  // the game hears what time it is
    account->RenewIfDue();
    EXPECT_EQ(model.CashKillScale, 1);
    EXPECT_FALSE(model.IsUnlimitEnery);
}

TEST_F(Offers, AreThoseThatRunForThePlayer) {
    auto& config = *ConfigDataHelper::data->EventConfig;
    auto groups = [](const char* json) { return codec::fromJson<List<Ref<EventContent>>>(json); };
    config.GoldEvent = groups(R"([{"Id":2,"Active":true,"Events":[{"Id":1,"Title":"gold"}]}])");
    // Only the first of these may show: weapon 26 is owned already, and group 5 is not marked
    // active.
    config.SpecialEvent =
        groups(R"([{"Id":4,"Active":true,"Events":[{"Id":1,"Title":"pack","Parameters":[0,1]},
        {"Id":2,"Title":"owned","Parameters":[0,26]}]},{"Id":5,"Events":[{"Id":1,"Title":"switched off","Parameters":[0,1]}]}])");
    config.TryWeaponEvent = groups(
        R"([{"Id":6,"Active":true,"Events":[{"Id":1,"Title":"trial","EventType":5,"Parameters":[0,7]}]}])");
    // A reference into the answer that the account keeps, so what is written here is read by the
    // next UpdateGameEvent.
    auto& named = *screens.GetPlayerOffer->Call()->Data;
    auto details = [](const char* json) { return codec::fromJson<List<Ref<EventDetail>>>(json); };
    named.GoldEvent = details(R"([{"ID":2,"SubID":1}])");
    // Group 9 is named here but absent from the configuration, so it has to be passed over.
    named.SpecialEvent =
        details(R"([{"ID":4,"SubID":1},{"ID":4,"SubID":2},{"ID":5,"SubID":1},{"ID":9,"SubID":1}])");
    // The trial comes from this number and not from the player's offer; the update uses it and
    // sets it back to -1.
    Config::PlayerData->TryWeaponEventId = 6;
    auto titles = [](const List<Ref<EventData>>& events) {
        std::string text;
        for (auto& event : events) text += event->Title.str() + " ";
        return text;
    };
    account->UpdateGameEvent();
    EXPECT_EQ(titles(screens.GetGoldEvents->Call()), "title_event ")
        << "the offer of the day stands in front";
    EXPECT_EQ(titles(screens.GetSpecialEvents->Call()), "pack ");
    EXPECT_EQ(titles(screens.GetTryWeaponEvents->Call()), "trial ");
    EXPECT_EQ(Config::PlayerData->TryWeaponEventId, -1) << "offered once";

    screens.BuyWeapon->Call(of<BuyWeaponRequestData>(R"({"WeaponID":7})"));
    EXPECT_EQ(titles(screens.GetTryWeaponEvents->Call()), "") << "nobody tries what he owns";

    named.DailyEvent = nullptr;
    account->UpdateGameEvent();
    EXPECT_EQ(titles(screens.GetGoldEvents->Call()), "gold ");
    account->UpdateStartPack(99);
    EXPECT_EQ(titles(screens.GetSpecialEvents->Call()), "pack ");
    account->UpdateStartPack(1);
    EXPECT_EQ(titles(screens.GetSpecialEvents->Call()), "")
        << "all of a group go with the one that was bought";
}

// What the shop shows beside a portion of gold is what comes with it.
TEST_F(Offers, OfGoldBringOnceWhatTheyShow) {
    constexpr auto groups = R"({"DailyEvent":[{"Id":1,"Active":true,"Events":[{"Id":1,"EventType":1,
        "LifeTimeHour":24,"Parameters":[0,1],"ItemEffects":[{"RewardType":4,"ItemId":1,"QuantityMin":30}]}]}],
        "GoldEvent":[{"Id":1,"Active":true,"Events":[{"Id":1,"LifeTimeHour":24,"Parameters":[0,0],
        "ItemEffects":[{"RewardType":6,"ItemId":1,"QuantityMin":10}]}]}]})";
    server->between([&](auto&, auto& config) { config.EventConfig = of<EventConfig>(groups); });
    ConfigDataHelper::data->EventConfig = of<EventConfig>(groups);
    auto shown = [&] {
        int extra = 0;
        for (auto& offer : screens.GetGoldEvents->Call()) {
            auto& effect = *offer->ItemEffects[0];
            // A share is worked out on the 500 gold of gold_small, so 10 percent is 50. Other
            // rewards are plain amounts, like the 30 of the daily offer.
            extra +=
                effect.RewardType == RewardType::Scale ? 500 * effect.QuantityMin / 100 : effect.QuantityMin;
        }
        return extra;
    };
    // Returns the gold in the newest purchase mail, the portion and its extra together.
    // UpdateGoldEvent takes the offer off the game's own list.
    auto bought = [&](const std::string& transaction) {
        C_ApiManager::LogIAP(
            of<OrvanePurchaseEventArgs>((R"({"purchasedProduct":{"transactionID":")" + transaction +
                                         R"(","definition":{"id":"android.gold_small"}}})")
                                            .c_str()));
        account->UpdateGoldEvent(1);
        int gold = 0;
        auto mail = player()->Purchases.last();
        for (auto& reward : mail->Reward) gold += reward->QuantityMin;
        return gold;
    };
    // Acts as a new start: the server is asked again, and its answer must replace the one that the
    // screens hold before the lists are built from it.
    auto startAgain = [&] {
        screens.GetPlayerOffer->Call()->Data = account->SocketI->GetPlayerOffer->Call()->Data;
        account->UpdateGameEvent();
    };
    startAgain();
    EXPECT_EQ(shown(), 30) << "the offer of the day stands alone";
    EXPECT_EQ(bought("t1"), 530);
    EXPECT_EQ(shown(), 0);
    EXPECT_EQ(bought("t2"), 500);
    startAgain();
    EXPECT_EQ(shown(), 0) << "used up after a new start, too";
    wait(24 * 60);
    startAgain();
    EXPECT_EQ(shown(), 30);

    // No day has to pass here, because the group that stood behind the daily offer has not been
    // used yet.
    server->between([&](auto&, auto& config) { config.EventConfig->DailyEvent = nullptr; });
    startAgain();
    EXPECT_EQ(shown(), 50);
    EXPECT_EQ(bought("t3"), 550);

    // The purchase t3 used the group up, so a day must pass. NotPurchase comes first because it
    // yields no offer and leaves the group unused for HavePurchase.
    wait(24 * 60);
    for (auto [kind, extra] : {std::pair{EventType::NotPurchase, 0}, {EventType::HavePurchase, 50}}) {
        server->between(
            [&](auto&, auto& config) { config.EventConfig->GoldEvent[0]->Events[0]->EventType = kind; });
        startAgain();
        EXPECT_EQ(shown(), extra) << "for one who has paid before";
        EXPECT_EQ(bought("kind " + std::to_string(int(kind))), 500 + extra);
    }
}

// Of the day there is one; a large product is offered to those who have paid before.
TEST_F(Offers, OfGoldSuitThePurse) {
    constexpr auto groups = R"({"DailyEvent":[
        {"Id":1,"Active":true,"Events":[{"Id":1,"EventType":2,"LifeTimeHour":24,"Parameters":[0,77]}]},
        {"Id":2,"Active":true,"Events":[{"Id":1,"EventType":2,"LifeTimeHour":24,"Parameters":[0,1],
            "ItemEffects":[{"RewardType":4,"ItemId":1,"QuantityMin":30}]}]}]})";
    server->between([&](auto&, auto& config) {
        config.EventConfig = of<EventConfig>(groups);
        config.StoreProductConfig->ProductIDByPlatform.add(of<StoreProduct>(R"({"ID":77,"RealPrice":4999})"));
    });
    ConfigDataHelper::data->EventConfig = of<EventConfig>(groups);
    auto offered = [&] {
        screens.GetPlayerOffer->Call()->Data = account->SocketI->GetPlayerOffer->Call()->Data;
        account->UpdateGameEvent();
        std::string subjects;
        for (auto& offer : screens.GetGoldEvents->Call()) subjects += offer->Parameters[1] == 77 ? "L" : "S";
        return subjects;
    };
    EXPECT_EQ(offered(), "S");
    buy("vip");
    EXPECT_EQ(offered(), "S") << "it goes on for its time";
    buy("gold_small");
    EXPECT_EQ(offered(), "") << "one for each day";
    // From the next day on it counts that he has paid, and product 77 takes the place of the small
    // one.
    wait(24 * 60);
    EXPECT_EQ(offered(), "L");
}

TEST_F(Offers, OfStarterPacksAreForBeginnersAndGoOnForTheirTime) {
    auto offered = [&] { return count(account->SocketI->GetPlayerOffer->Call()->Data->SpecialEvent); };
    EXPECT_EQ(offered(), 3);
    // He has paid from here on, so only the running clock keeps the three packs; a day later it
    // has run out.
    buy("vip");
    EXPECT_EQ(offered(), 3) << "their clock still runs";
    wait(24 * 60);
    EXPECT_EQ(offered(), 0) << "he has paid before";
}

TEST_F(Offers, OfStarterPacksOutliveTheLastLevelOfBeginners) {
    auto offered = [&] { return count(account->SocketI->GetPlayerOffer->Call()->Data->SpecialEvent); };
    auto riser = player();
    // The table is cut down to one step, level 21 at 5 Exp. He stands at level 20 with just these
    // 5, so a single claim lifts him.
    server->between([&](server::Store& store, GameConfig& config) {
        config.LevelUpRewards = {make<LevelUpReward>()};
        config.LevelUpRewards[0]->Level = 21;
        config.LevelUpRewards[0]->Exp = 5;
        riser->info().Level = 20;
        riser->info().Exp = 5;
        store.save(riser);
    });
    // Asked before he rises, so that the packs are already running when he leaves level 20.
    EXPECT_EQ(offered(), 3);
    ASSERT_TRUE(C_ApiManager::StaticLevelUpReward());
    EXPECT_EQ(player()->info().Level, 21);
    EXPECT_EQ(offered(), 3) << "their clock still runs";
    wait(24 * 60);
    EXPECT_EQ(offered(), 0);
}

TEST_F(Offers, AJackpotBringsItsAvatarOnceAndNotForAnAdvert) {
    // All rates but the ninth are 0, so every spin ends on the same prize.
    server->between([](auto&, auto& config) { config.SlotConfig->WinRates = {0, 0, 0, 0, 0, 0, 0, 0, 1}; });
    // The rows build on each other: no avatar from the advert, avatar 9 from the next spin, and
    // still a single 9 after the last.
    for (auto [spin, avatars] : {std::pair{R"({"Admob":true})", "[]"}, {"{}", "[9]"}, {"{}", "[9]"}}) {
        EXPECT_EQ(screens.Spin->Call(of<SpinRequestData>(spin))->Data->Gold, 5000);
        auto held = player();
        for (auto* player : {&info(), &held->info()})
            EXPECT_EQ(codec::toJson(orEmpty(player->AvatarAndBorder)), avatars);
    }
}

// The board of the slot machine: the latest jackpot, four prizes, the latest win.
TEST_F(Offers, WinnersFindTheirPlaceOnTheBoard) {
    // Fetched before the wins and read after them, so it has to be the very list that the account
    // fills.
    auto board = screens.SpinLeaderBoard->Call()->Data->Leaderboards;
    auto ids = [&] {
        std::string text;
        for (auto& win : board) text += (win ? std::to_string(win->Id) : "-") + " ";
        return text;
    };
    account->OnSpinRewardNtf("a", 8);  // third prize of the table
    account->OnSpinRewardNtf("b", 5000);
    account->OnSpinRewardNtf("c", 4);  // sixth
    account->OnSpinRewardNtf("d", 7);  // no prize
    // The win of 4 appears as 5, its place counted from zero, both among the prizes and at the
    // end. The 7 leaves the board as it was, and dashes are empty places.
    EXPECT_EQ(ids(), "5000 5 - - - 5 ");
}
