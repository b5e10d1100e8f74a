// The configuration that the game ships with, on its own server.
#include "config/model/Battle.h"
#include "config/model/Common.h"
#include "config/model/Dunecrest.h"
#include "config/model/Events.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "net/api/ServerCall.h"
#include "state/queries/Dunecrest.h"
#include "tests/account/AccountSession.h"

using namespace game;

// Plays through the account and the API and checks that a player can get on with what the
// configuration gives him. Bases are built in the order listed, so ShippedConfiguration is in
// place before AccountSession begins and goes only after it has ended.
class PlayThrough : ShippedConfiguration, public AccountSession {
protected:
    // A missing response gives 0, so a failed check prints a number instead of reading through
    // null.
    template <class T> static int code(const Response<T>& response) {
        return response ? int(response->ReturnCode) : 0;
    }
    static constexpr int OK = int(ReturnCode::OK);

    // Adds up all rewards of one type and item, as a list may hold several: 100 and 50 cash give
    // 150. A reward with a range counts with its lower end.
    static int sum(const List<Ref<RewardItem>>& rewards, RewardType type, int item) {
        int all = 0;
        for (auto& reward : rewards)
            if (reward->RewardType == type && reward->ItemId == item) all += reward->QuantityMin;
        return all;
    }
    // Reports a won battle with exactly the cash and experience that the mission promises.
    // `region` is the Score of the region, not its index in the list; `mission` is the index
    // within the region.
    void win(int region, int mission, const FightLevelConfig& level) {
        auto battle = make<BattleResultRequestData>();
        battle->ModeType = ModeType::Dunecrest;
        battle->BetIndex = region;
        battle->CurrentProgress = mission;
        battle->Cash = sum(level.Rewards, RewardType::Currency, int(CurrencyId::Cash));
        battle->Exp = sum(level.Rewards, RewardType::Exp, 0);
        battle->IsLastManStanding = true;
        battle->StartTimeUTC = now_.addMinutes(-4);
        battle->EndTimeUTC = now_;
        EXPECT_EQ(code(C_ApiManager::BattleResult(battle)), OK);
        // An hour passes, so the next battle, reported as 4 minutes long, starts 56 minutes after
        // the end of this one.
        wait(60);
    }
    static void claimAllStages(int quest) {
        // The quests are fetched before the first claim. EveryRegionCanBeFreed relies on this, as
        // it has not asked for them earlier.
        api::call(api::GetMainQuest, make<GetQuestRequestData>());
        using Claim = ClaimQuestRequestData;
        auto claim = api::with(api::ClaimMainQuest, &Claim::ID, &Claim::InfoID, &Claim::AttributeID);
        for (int stage : find(ConfigDataHelper::data->QuestInfos, &QuestInfo::Id, quest)->MainAttributes)
            EXPECT_EQ(code(claim(quest, quest, stage)), OK) << "quest " << quest << ", stage " << stage;
    }
};

// Somebody who wins each mission once and buys what the next region asks for.
TEST_F(PlayThrough, EveryRegionCanBeFreed) {
    for (auto& region : ConfigDataHelper::GetDunecrestConfig()) {
        int score = region->FightConfig->Score;
        SCOPED_TRACE("region " + std::to_string(score));
        auto& missions = region->FightConfig->FightLevels;
        // Only what the first mission asks for is bought; the later missions of the region are
        // played without buying more.
        for (int weapon : missions[0]->WeaponRequires) {
            if (C_DataManager::GetWeaponIds().contains(weapon)) continue;
            auto wanted = make<BuyWeaponRequestData>();
            wanted->WeaponID = weapon;
            // Paid in cash, so what is left from the missions before must be enough for the
            // weapons of this region.
            wanted->CashBy = true;
            EXPECT_EQ(code(screens.BuyWeapon->Call(wanted)), OK) << "weapon " << weapon;
        }
        for (int turret : missions[0]->TurretRequires)
            if (!C_DataManager::CheckExistTurret(turret))
                EXPECT_EQ(code(screens.BuyTurret->Call(turret, true)), OK) << "turret " << turret;
        for (int mission = 0; mission < missions.size(); ++mission) {
            // The level must come from the missions before this one, since each is won only once.
            EXPECT_LE(missions[mission]->Range->Min, info().Level) << "mission " << mission;
            win(score, mission, *missions[mission]);
            // One battle can bring more than one level, so the reward is claimed until the server
            // declines.
            while (code(C_ApiManager::StaticLevelUpReward()) == OK) {
            }
            // info() has to show the new level and score before the next mission, or the check
            // after the loop, looks at them.
            reload();
        }
        // The last mission of a region opens the next: whoever frees region 3 stands at 4.
        EXPECT_EQ(info().DunecrestScore, score + 1);
        // Later regions build on this one, so a failure would only repeat itself there.
        if (HasFailure()) return;
    }

    // He owns enough for every stage of the collectors' quests, though he looks at them only now.
    for (int quest : {22, 23}) claimAllStages(quest);
}

TEST_F(PlayThrough, ANewPlayerFindsSomethingToDo) {
    // The deeds run once each, in this order and on the same balance, so a new player must be able
    // to afford all of them together.
    const std::pair<const char*, std::function<int()>> deeds[] = {
        {"upgrade",
         [&] {
             return code(screens.UpgradeWeapon->Call(
                 of<UpgradeWeaponRequestData>(R"({"WeaponID":26,"AccessoryType":1})")));
         }},
        {"health kit",
         [&] {
             return code(screens.BuyBooster->Call(
                 of<BuyBoosterRequestData>(R"({"BoosterID":2,"Amount":1,"CashBy":true})")));
         }},
        {"ticket",
         [&] {
             return code(screens.BuyTicket->Call(
                 of<BuyTicketRequestData>(R"({"TicketID":1,"Amount":1,"CashBy":true})")));
         }},
        {"cash for gold", [&] { return code(screens.UpdateCash->Call(2)); }},
        {"spin", [&] { return code(screens.Spin->Call(of<SpinRequestData>(R"({"BetIndex":0})"))); }},
        {"crate", [&] { return code(screens.AdRewardFreeCrate->Call("crate")); }},
        {"gold", [&] { return code(screens.AdRewardFreeGold->Call("gold")); }}};
    for (auto& [deed, run] : deeds) EXPECT_EQ(run(), OK) << deed;

    for (int day = 1; day <= 60; ++day) {
        // The account asks for these once a run.
        auto quests = api->SocketO->GetDailyQuest->Call();
        EXPECT_EQ(quests->Data->Quests.size(), 4) << "day " << day;
        EXPECT_EQ(code(api->SocketO->ClaimDailyGift->Call()), OK) << "day " << day;
        wait(24 * 60);
        // One bad day ends the test; otherwise the same failure could be told up to 60 times.
        if (HasFailure()) return;
    }
    EXPECT_TRUE(player()->Gift->Reset) << "days that were taken show the gifts of later weeks";
}

TEST_F(PlayThrough, AWonTrialMakesItsWeaponCheaper) {
    server->between([&](server::Store& store, auto&) {
        auto rich = store.load(info().AccountID);
        rich->info().Gold = 10'000;
        store.save(rich);
    });
    // Gives the share of the full price that was really paid, taken from the balance before and
    // after: 700 of 1000 gold is 0.7.
    auto buy = [&](int weapon) {
        auto request = make<BuyWeaponRequestData>();
        request->WeaponID = weapon;
        int64_t before = player()->info().Gold;
        EXPECT_EQ(code(screens.BuyWeapon->Call(request)), OK);
        int price = find(ConfigDataHelper::data->Weapons, &Weapon::Id, weapon)->GoldPrice;
        return double(before - player()->info().Gold) / price;
    };
    auto& trials = ConfigDataHelper::data->BattleConfig->PVEConfig->WeaponDunecrestConfigs;
    auto trialOf = [&](int region) { return trials[region]->FightConfig->FightLevels[0]->TryWeaonId; };
    auto battle = make<BattleResultRequestData>();
    battle->ModeType = ModeType::WeaponDunecrest;
    // The battle names the trial by its Score, while trialOf goes by the index in the list; both
    // mean entry 3 here.
    battle->BetIndex = trials[3]->FightConfig->Score;
    battle->IsLastManStanding = true;
    EXPECT_EQ(code(C_ApiManager::BattleResult(battle)), OK);
    // Prices are whole gold, so 30 percent off can miss 0.7 by a little.
    EXPECT_NEAR(buy(trialOf(3)), 0.7, 0.02);
    EXPECT_EQ(buy(trialOf(9)), 1) << "not tried";
}

TEST_F(PlayThrough, GoldOffersAddToPurchases) {
    passFirstDay();
    // The offer of the day would stand before the 10 percent that this test counts on.
    server->between([](auto&, auto& config) { config.EventConfig->DailyEvent = nullptr; });
    auto buy = [&](const char* id) {
        auto bought = of<OrvanePurchaseEventArgs>(R"({"purchasedProduct":{"definition":{"id":"gold_330"}}})");
        bought->purchasedProduct->transactionID = id;
        C_ApiManager::LogIAP(bought);
        // Read after LogIAP and before the claim, so the difference is just what the mail brings.
        int64_t before = player()->info().Gold;
        EXPECT_EQ(code(screens.ClaimMailPurchases->Call(id)), OK);
        return player()->info().Gold - before;
    };
    EXPECT_EQ(buy("first"), 330 + 330 + 33) << "as much again for the first purchase, and 10 percent";
    EXPECT_EQ(buy("second"), 330) << "each offer counts once";
}

// Gear, upgrades, levels and regions are only so many, and there is one first purchase. Who has them all has
// done every quest that asks for them, though he has never claimed one, and some came after the deed.
TEST_F(PlayThrough, WhoHasEverythingCanFinishTheQuestsThatAskForIt) {
    auto bought = of<OrvanePurchaseEventArgs>(R"({"purchasedProduct":{"definition":{"id":"gold_330"}}})");
    bought->purchasedProduct->transactionID = "early";
    C_ApiManager::LogIAP(bought);
    server->between([&](server::Store& store, auto&) {
        auto veteran = store.load(info().AccountID);
        veteran->info().Level = 100;
        veteran->info().DunecrestScore = 12;
        veteran->info().Gold = 1'000'000;
        store.save(veteran);
    });
    // The veteran was changed in the store; without a reload the game would go on with the old
    // level and gold.
    reload();
    auto& config = *ConfigDataHelper::data;
    // Each weapon is bought before it is upgraded, and so is each turret below. The answers are
    // not looked at; whether the deeds were enough shows in the claims at the end.
    for (auto& ids :
         {config.WeaponTypeConfig->DunecrestPrimaries, config.WeaponTypeConfig->DunecrestSecondaries})
        for (int id : ids) {
            api::with(api::BuyWeapon, &BuyWeaponRequestData::WeaponID)(id);
            using Upgrade = UnlockUpgradeWeaponRequestData;
            api::with(api::UnlockUpgradeWeapon, &Upgrade::WeaponID,
                      &Upgrade::AccessoryType)(id, int(AccessoryType::Full));
        }
    for (auto& turret : config.Turrets) {
        api::with(api::BuyTurret, &BuyTurretRequestData::ItemID)(turret->Id);
        api::with(api::UpgradeAllTurret, &UpgradeAllTurretRequestData::ItemID)(turret->Id);
    }
    for (int quest : {20, 22, 23, 24, 33, 35, 38, 39}) claimAllStages(quest);
}

TEST_F(PlayThrough, ChestsHoldWhatFitsTheRegion) {
    // Only the store learns of region 5. The account is not reloaded, so the Index of the opened
    // chest shows what the server went by.
    server->between([&](server::Store& store, auto&) {
        auto held = store.load(info().AccountID);
        held->info().DunecrestScore = 5;
        store.save(held);
    });
    auto opened = screens.OpenChest->Call(of<OpenChestRequestData>(R"({"Id":1})"));
    ASSERT_EQ(code(opened), OK);
    EXPECT_EQ(opened->Data->Index, 5);
    // Chest 1 is the first of ChestItems. Its rewards are listed by region, so [5][0] is the cash
    // for region 5, and both ends of its range are allowed.
    auto& cash = *ConfigDataHelper::data->ChestConfig->ChestItems[0]->Rewards[5][0];
    EXPECT_GE(opened->Data->QuantityReward[0], cash.QuantityMin);
    EXPECT_LE(opened->Data->QuantityReward[0], cash.QuantityMax);
}

// Whatever a quest asks for, some deed brings it on. The report holds no more than a real battle tells.
TEST_F(PlayThrough, EveryMainQuestCanBeDone) {
    server->between([&](server::Store& store, auto&) {
        auto veteran = store.load(info().AccountID);
        auto& mine = veteran->info();
        mine.Level = 60;
        mine.DunecrestScore = 3;
        mine.Gold = mine.Cash = 1'000'000;
        veteran->Tickets = {of<TicketInfo>(R"({"Id":1,"Amount":1,"State":2})")};
        store.save(veteran);
    });
    reload();
    // The quests are fetched before the deeds, so that there is something for the deeds to
    // advance.
    ASSERT_TRUE(screens.GetMainQuest->Call());

    auto battle = of<BattleResultRequestData>(
        R"({"ModeType":6,"Cash":900,"RankPoint":5,"StartTimeUTC":"2026-05-04T11:00:00Z","EndTimeUTC":"2026-05-04T11:30:00Z",
            "KillInfos":[{"WeaponID":26,"Kill":9,"TotalDamage":50,"KillBotType":{"80":1,"81":1,"82":1,"83":1}},
                         {"AchievementType":{"92":1,"93":1,"96":1},"UsingSuppoterType":{"1":1,"3":1,"4":1,"5":1}}]})");
    EXPECT_EQ(code(C_ApiManager::BattleResult(battle)), OK);
    // The same report goes out again for another mode, with a new start time so that it is not
    // taken for the battle already told.
    battle->ModeType = ModeType::RankDunecrestSolo;
    battle->StartTimeUTC = now_;
    EXPECT_EQ(code(C_ApiManager::BattleResult(battle)), OK);
    const std::pair<const char*, std::function<int()>> deeds[] = {
        {"gun",
         [&] { return code(screens.BuyWeapon->Call(of<BuyWeaponRequestData>(R"({"WeaponID":29})"))); }},
        {"for cash",
         [&] {
             return code(
                 screens.BuyWeapon->Call(of<BuyWeaponRequestData>(R"({"WeaponID":27,"CashBy":true})")));
         }},
        {"turret", [&] { return code(screens.BuyTurret->Call(2, false)); }},
        {"ticket",
         [&] {
             return code(screens.BuyTicket->Call(of<BuyTicketRequestData>(R"({"TicketID":2,"Amount":1})")));
         }},
        {"better gun",
         [&] {
             return code(screens.UpgradeWeapon->Call(
                 of<UpgradeWeaponRequestData>(R"({"WeaponID":26,"AccessoryType":1})")));
         }},
        {"better turret",
         [&] { return code(screens.UpgradeTurret->Call(of<UpgradeTurretRequestData>(R"({"ItemID":1})"))); }},
        {"better supporter",
         [&] {
             return code(screens.UpgradeSupporter->Call(of<UpgradeSupporterRequestData>(R"({"ItemID":1})")));
         }},
        {"rocket", [] { return code(C_ApiManager::UseAmmo(38, int(AmmoType::Rocket))); }},
        {"sign-in",
         [&] { return code(screens.LinkDeviceToSocial->Call("a", "", ConnectSocialType::Facebook)); }},
        {"other",
         [&] { return code(screens.LinkDeviceToSocial->Call("a", "", ConnectSocialType::Google)); }}};
    for (auto& [deed, run] : deeds) EXPECT_EQ(run(), OK) << deed;
    C_ApiManager::LogIAP(of<OrvanePurchaseEventArgs>(
        R"({"purchasedProduct":{"transactionID":"t1","definition":{"id":"gold_330"}}})"));

    auto held = player();
    // Runs over the quests held for the player, so one that the configuration gains later is
    // checked too. A progress of 0 means that no deed above touches it.
    for (auto& quest : held->MainQuests) {
        auto family = find(ConfigDataHelper::data->MainQuests, &Quest::Id, quest->ID);
        if (family->Type == QuestType::InviteSocial) continue;  // nobody can be invited to this server
        EXPECT_GT(quest->Progress, 0) << "quest " << quest->ID;
    }
    // Level 60 was written into the store and not gained in play, so the quest must go by the
    // level he has, not by levels won since.
    EXPECT_TRUE(find(held->MainQuests, &QuestPlayer::ID, 33)->Done) << "level 5 was reached long ago";
}
