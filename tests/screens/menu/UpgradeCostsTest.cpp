/*
 * Checks how much gold has gone into a weapon's upgrades and whether the account can pay for all
 * that is left. The fixture makes one gun, puts it into the shared configuration and gives it to
 * an account with every slot at level 0. The tests change levels or gold and compare the result
 * with price(), which asks the game's own price function, so no step's price is written down here.
 */
#include "screens/menu/topbar/UpgradeCosts.h"
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/GameConfig.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/ConfigDataHelper.h"
#include "state/queries/Upgrades.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

// A machine gun with a muzzle and rockets, each of five steps.
class UpgradeCostsTest : public testing::Test {
protected:
    Ref<Weapon> gun = make<Weapon>();
    Ref<WeaponInfo> owned = make<WeaponInfo>();
    Ref<GetAccountResponseData> account = make<GetAccountResponseData>();
    // Accessories and ammunition share the one AccessoryLevel list of 12 entries, and these are
    // places in it.
    static constexpr int Muzzle = 0, Rockets = 8;  // slots

    UpgradeCostsTest() {
        gun->Id = owned->WeaponID = 26;
        gun->UpgradeGoldPrice = 10'000;
        gun->UnlockFullUpgradeScale = 0.5f;
        auto muzzle = make<Accessory>();
        muzzle->AccessoryType = AccessoryType::Muzzle;
        muzzle->AccessoryUpgradeInfos = List<Ref<AccessoryUpgradeInfo>>::empty();
        auto rockets = make<Ammo>();
        rockets->AmmoType = AmmoType::Rocket;
        rockets->AmmoUpgradeInfos = List<Ref<AmmoUpgradeInfo>>::empty();
        for (int i = 0; i < 5; ++i) {
            muzzle->AccessoryUpgradeInfos.add(make<AccessoryUpgradeInfo>());
            rockets->AmmoUpgradeInfos.add(make<AmmoUpgradeInfo>());
        }
        gun->AccessoryInfos = List<Ref<Accessory>>{muzzle};
        gun->AmmoInfos = List<Ref<Ammo>>{rockets};
        owned->AccessoryLevel = List<int>::of(12, 0);
        owned->UpgradeTime = List<DateTime>::of(12, DateTime());
        account->AccountInfo = make<AccountInfo>();
        account->WeaponInfos = List<Ref<WeaponInfo>>{owned};
        ConfigDataHelper::data = make<GameConfig>();
        ConfigDataHelper::data->Weapons = List<Ref<Weapon>>{gun};
        auto prices = ConfigDataHelper::data->GunPriceSystem = make<GunPriceSystem>();
        prices->LevelUpradeTree = Map<int, List<float>>::empty();
        // The key is the number of steps, which is why price() passes 5, and the five shares add
        // up to 1.
        prices->LevelUpradeTree.set(5, List<float>{0.1f, 0.2f, 0.3f, 0.2f, 0.2f});
    }
    ~UpgradeCostsTest() override { ConfigDataHelper::data = nullptr; }

    int price(int step) { return ConfigDataHelper::GetWeaponGoldUpgrade(gun, step, 5, 1); }
    int spent() { return UpgradeCosts(gun, owned).GetPurchasedCost(); }
};

TEST_F(UpgradeCostsTest, TheFirstStepOfAmmunitionComesWithTheWeapon) {
    EXPECT_EQ(spent(), 0);
    // Level 2 of the muzzle has cost steps 0 and 1. The same level of the rockets has cost steps 1
    // and 2, because step 0 was free.
    owned->AccessoryLevel[Muzzle] = 2;
    EXPECT_EQ(spent(), price(0) + price(1));
    owned->AccessoryLevel[Muzzle] = 0;
    owned->AccessoryLevel[Rockets] = 2;
    EXPECT_EQ(spent(), price(1) + price(2));
    // Makes sure that the sums above did not agree merely because each price is 0.
    EXPECT_GT(spent(), 0);
}

TEST_F(UpgradeCostsTest, AllThatIsLeftCanBePaidAtOnceWithEnoughGold) {
    auto canPay = [&](int64_t gold) {
        account->AccountInfo->Gold = gold;
        return UpgradeCosts::CheckUpgradeFullM2(account);
    };
    // Everything together costs 10,000 times the scale of 0.5, so 5000 is just enough and 4999 is
    // not.
    EXPECT_TRUE(canPay(5000));
    EXPECT_FALSE(canPay(4999));
    owned->AccessoryLevel[Muzzle] = 1;
    // A step that is already owned lowers the sum by half its price, as the scale applies to it
    // too.
    EXPECT_TRUE(canPay(5000 - price(0) / 2));
    // With all slots at level 5 nothing is left to buy, so the answer is no however much gold
    // there is. The same goes for an account without a list of weapons.
    owned->AccessoryLevel = List<int>::of(12, 5);
    EXPECT_FALSE(canPay(1'000'000));
    account->WeaponInfos = nullptr;
    EXPECT_FALSE(canPay(1'000'000));
}

}
