/*
 * Checks what weapons, turrets and their upgrades cost in gold, and when gold may end a wait. A
 * test buys and upgrades through the same calls as a game, and compares the gold before and after.
 * Prices, levels and offers are changed in the running server through between, so one account can
 * be tried under several rules.
 */
#include "config/model/Battle.h"
#include "config/model/Dunecrest.h"
#include "config/model/Events.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Arsenal.h"
#include "server/Player.h"
#include "tests/support/server/Caller.h"

using namespace game;
using namespace server;

template <class Request> static Ref<Request> of(const char* json) { return codec::fromJson<Request>(json); }

// The game's clock lags behind: it would count down the last seconds of what is over.
TEST(Armory, AWaitThatGoldHasEndedIsLongOver) {
    TestServer server;
    Caller call(server);
    call(api::BuyTurret, of<BuyTurretRequestData>(R"({"ItemID":1})"));
    call(api::UpgradeTurret, of<UpgradeTurretRequestData>(R"({"ItemID":1})"));
    auto answer = call(api::UnlockUpgradeTurret, of<UnlockUpgradeTurretRequestData>(R"({"ItemID":1})"));
    ASSERT_TRUE(isOk(answer));
    // The time in the answer has to lie more than 11 minutes back, one more than the whole wait,
    // so that a clock that lags behind also finds it over.
    constexpr int Wait = 10;  // minutes
    EXPECT_LT(answer->Data->ItemInfo->UpgradeTime.addMinutes(Wait + 1), DateTime::utcNow());
}

// He could not buy it afterwards either.
TEST(Armory, NoGoldEndsAWaitForAnUpgradeThatNeedsAHigherLevelOfThePlayer) {
    TestServer server;
    Caller call(server);
    call(api::BuyWeapon, of<BuyWeaponRequestData>(R"({"WeaponID":1})"));
    call(api::BuyTurret, of<BuyTurretRequestData>(R"({"ItemID":1})"));
    ASSERT_TRUE(
        isOk(call(api::UpgradeWeapon, of<UpgradeWeaponRequestData>(R"({"WeaponID":1,"AccessoryType":1})"))));
    ASSERT_TRUE(isOk(call(api::UpgradeTurret, of<UpgradeTurretRequestData>(R"({"ItemID":1})"))));
    int before = call.gold();
    auto paid = [&](int levelNeeded) {
        // Changes the configuration of the running server, so the same two waits are tried at both
        // levels.
        server->between([&](Store&, GameConfig& config) {
            auto& muzzle = *config.Weapons[0]->AccessoryInfos[0];
            muzzle.AccessoryUpgradeInfos[1]->UpgradeInfo->LevelUnlock = levelNeeded;
            config.Turrets[0]->UpgradeInfos[2]->UpgradeInfo->LevelUnlock = levelNeeded;
            return 0;
        });
        call(api::UnlockUpgradeWeapon,
             of<UnlockUpgradeWeaponRequestData>(R"({"WeaponID":1,"AccessoryType":1})"));
        int afterGun = call.gold();
        call(api::UnlockUpgradeTurret, of<UnlockUpgradeTurretRequestData>(R"({"ItemID":1})"));
        return std::pair(before - afterGun, afterGun - call.gold());
    };
    // The refusal has to be tried first: once gold has been paid, the waits are over and nothing
    // is left to refuse.
    EXPECT_EQ(paid(99), std::pair(0, 0));
    auto [forGun, forTurret] = paid(1);
    EXPECT_TRUE(forGun > 0 && forTurret > 0);
}

// Each offer names its price on a screen of its own.
TEST(Armory, OfTwoOffersForAGunTheBetterCounts) {
    TestServer server;
    Caller call(server);
    server->between([&](Store& store, GameConfig& config) {
        config.EventConfig->WeaponEvent[0]->Events[0]->LifeTimeHour = 0;  // 30 % off, at any time
        // This offer is tied to the player in three steps: its Id 4 is named by the fight level,
        // whose Score 2 is the score he is given below, and its Parameters name weapon 7, which he
        // buys.
        config.EventConfig->TryWeaponEvent = {codec::fromJson<EventContent>(
            R"({"Id":4,"Active":true,"Events":[{"Id":1,"EventType":5,"Parameters":[0,7],
                "ItemEffects":[{"RewardType":6,"QuantityMin":50}]}]})")};
        config.BattleConfig->PVEConfig->WeaponDunecrestConfigs = {codec::fromJson<ModeDunecrestConfig>(
            R"({"FightConfig":{"Score":2,"FightLevels":[{"TryWeaponEventId":4}]}})")};
        auto player = store.load(store.entryOf(call.token)->player);
        player->info().WeaponDCScores = {2};
        player->info().TotalDayPlay = 2;
        return store.save(player), 0;
    });
    int before = call.gold();
    ASSERT_TRUE(isOk(call(api::BuyWeapon, of<BuyWeaponRequestData>(R"({"WeaponID":7})"))));
    // Of 120 gold, 30 % off would leave 84 and half leaves 60. Both together would leave 42, so
    // the offers do not add up.
    EXPECT_EQ(before - call.gold(), 120 / 2);
}
