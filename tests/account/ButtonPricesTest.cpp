#include "config/model/Events.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "config/rules/Items.h"
#include "net/api/Orders.h"
#include "tests/account/AccountSession.h"

using namespace game;

// With an order the game tells the server what the pressed button said. That is what goes, or nothing.
class ButtonPrices : public AccountSession {
protected:
    ButtonPrices() { passFirstDay(); }

    template <class F> void change(F change) {
        server->between([&](server::Store& store, GameConfig& config) {
            auto player = store.load(store.entryOf(C_ApiManager::accessToken)->player);
            change(*player, config);
            store.save(player);
            return 0;
        });
    }
    template <class Request, class Reply>
    int64_t paid(const api::Operation<Request, Reply>& operation, const char* request, int64_t price) {
        int64_t before = player()->info().Gold;
        const api::Pressed pressed({price});
        api::call(operation, of<Request>(request));
        return before - player()->info().Gold;
    }
    static void takeAway(server::Player& player, int weapon) {
        auto& owned = player.Account->WeaponInfos;
        if (auto before = find(owned, &WeaponInfo::WeaponID, weapon)) owned.remove(before);
    }
    // Of 120 gold.
    int64_t paidForLauncher(int64_t price) {
        change([](server::Player& player, auto&) { takeAway(player, 7); });
        return paid(api::BuyWeapon, R"({"WeaponID":7})", price);
    }
};

// Whoever comes later than an answer may sees the new price first.
TEST_F(ButtonPrices, HoldForAnOfferThatEndsOnTheWay) {
    struct Case {
        double endedBefore;  // seconds
        int64_t named, paid;
    };
    for (auto& c : {Case{40, 60, 60}, {15, 120, 120}, {70, 60, 0}, {70, 120, 120}, {-40, 120, 120}}) {
        change([&c](auto&, GameConfig& config) {
            auto offer = make<EventData>(), next = make<EventData>();
            DateTime now = DateTime::utcNow();
            offer->Id = 1;
            next->Id = 2;
            offer->LifeTimeHour = float(((now - now.startOfDay()).totalSeconds() - c.endedBefore) / 3600);
            next->LifeTimeHour = 24 - offer->LifeTimeHour;
            offer->EventType = EventType::NotByWeapons;
            offer->Parameters = {0, 7};
            offer->ItemEffects = {make<RewardItem>()};
            offer->ItemEffects[0]->QuantityMin = 50;
            auto& group = *config.EventConfig->WeaponEvent[0];
            group.Active = true;
            group.Events = {offer, next};
        });
        EXPECT_EQ(paidForLauncher(c.named), c.paid) << c.endedBefore << " " << c.named;
    }
}

// A screen that has ended a sale goes on so, though the player meets its condition meanwhile.
TEST_F(ButtonPrices, OfASaleAreForThoseWhoMeetItsCondition) {
    for (auto [level, named, gold] : {std::tuple{99, 90, 0}, {99, 120, 120}, {1, 120, 120}, {1, 90, 90}}) {
        change([level](auto&, GameConfig& config) {
            auto& weapon = *find(config.Weapons, &Weapon::Id, 7);
            weapon.GoldPrice = 90;
            weapon.OldGoldPrice = 120;
            weapon.OfferRequire = {0, 1, level, 0};
        });
        EXPECT_EQ(paidForLauncher(named), gold) << level << " " << named;
    }
}

// It costs 10 gold at first, and 1 less after each minute.
TEST_F(ButtonPrices, HoldForAWaitThatGoesOn) {
    for (auto [named, gold] : {std::pair{8, 8}, {7, 7}, {10, 8}, {6, 0}}) {
        change([](server::Player& player, auto&) {
            takeAway(player, 1);
            auto gun = newWeapon(1, nullptr, now_);
            gun->AccessoryLevel[0] = 1;
            gun->UpgradeTime[0] = now_.addMinutes(-3);
            player.Account->WeaponInfos.add(gun);
        });
        EXPECT_EQ(paid(api::UnlockUpgradeWeapon, R"({"WeaponID":1,"AccessoryType":1})", named), gold)
            << named;
    }
}

// The first change of a name is free, and an order without an answer has used that up.
TEST_F(ButtonPrices, OfNothingBuyNothing) {
    change([](server::Player& player, auto&) { player.info().UpdateNameRegion[0] = 0; });
    auto* name = R"({"Nickname":"Wren","AvatarId":-1,"BorderId":-1})";
    for (int price : {0, 100}) EXPECT_EQ(paid(api::UpdateNickNameAndRegionWithGold, name, price), price);
}

// Another game on the same account has bought the first level, and the button of this one still offers it.
TEST_F(ButtonPrices, OfALevelThatIsTakenBuyNoDearerOne) {
    change([](server::Player& player, auto&) {
        auto& turret = *player.Account->TurretInfos[0];
        turret.Level = 1;
        turret.UpgradeTime = now_.addDays(-1);
    });
    for (auto [named, gold] : {std::pair{20, 0}, {31, 31}})
        EXPECT_EQ(paid(api::UpgradeTurret, R"({"ItemID":1})", named), gold);
}
