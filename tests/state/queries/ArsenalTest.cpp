/*
 * Checks the look-ups behind the arsenal: weapon classes and folders, upgrade prices and waits,
 * supporter prices and the scales of the stat bars. Each test loads a small configuration written
 * as text, then calls the query functions, which read the shared data. Several tests finish by
 * setting that data to null, since the queries must then answer with neutral values. Where a table
 * lacks an entry, the answer differs by query: a default, zero or a thrown Fault.
 */
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/Armor.h"
#include "config/model/MaximumStats.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/queries/Armory.h"
#include "state/queries/MaximumStats.h"
#include "state/queries/Upgrades.h"
#include "state/queries/Weapons.h"
#include "tests/state/queries/QueriesTest.h"

using namespace game;
using namespace game::ConfigDataHelper;
using testing::ElementsAre;
using testing::IsEmpty;

using ArsenalQueries = QueriesTest;

TEST_F(ArsenalQueries, AWeaponsModelIsWhereItsFirstClassIs) {
    // Weapons 1 and 5 are listed in two classes each, which makes the order of the classes matter:
    // 5 is placed by Secondaries, not by Shotguns. Weapon 99 is in none and falls back to the
    // primaries.
    configure("WeaponTypeConfig Primaries=1 Secondaries=5 Shotguns=5,6 Bows=7 DunecrestPrimaries=8 Golds=1");
    struct {
        int weapon;
        const char *folder, *package;
    } cases[] = {{99, "Weapons/FM/Sniper/Primaries/", "fm_sniper_primary_weapon"},
                 {5, "Weapons/FM/Sniper/Secondaries/", "fm_sniper_secondary_weapon"},
                 {6, "Weapons/FM/Hunting/Secondaries/", "fm_hunting_secondary_weapon"},
                 {8, "Weapons/FM/Dunecrest/Primaries/", "fm_dunecrest_primary_weapon"}};
    for (auto& [weapon, folder, package] : cases) {
        EXPECT_EQ(GetResourceFeatureWeaponFolder(weapon), folder);
        EXPECT_EQ(GetWeaponType(weapon), package);
    }
    EXPECT_THAT(all(GetWeaponByType("fm_hunting_tertiary_weapon")), ElementsAre(7));
    EXPECT_THAT(all(GetWeaponByType("fm_boomerangs")), IsEmpty());
    // Membership, unlike the folder, isn't limited to the first class: 5 counts as both sniper and
    // hunting.
    EXPECT_TRUE(IsSniperWeapon(5) && IsHuntingWeapon(5) && IsGoldWeapon(1) && !IsGoldWeapon(5));
    EXPECT_THAT(all(GetNormalMachineGuns()), ElementsAre(8)) << "none is set apart";

    data = nullptr;
    EXPECT_FALSE(IsSniperWeapon(1));
    EXPECT_FALSE(GetPrimaries());
    EXPECT_THAT(all(GetNormalMachineGuns()), IsEmpty());
    EXPECT_THAT(all(GetWeaponByType("fm_sniper_primary_weapon")), IsEmpty());
}

TEST_F(ArsenalQueries, WeaponsAreFoundByIdInWhateverIsLoaded) {
    // The first line makes weapons 1 to 40, and the last adds another with Id 9. The name tells
    // the two apart, as the first has none.
    configure("for id=1..40\n  Weapons Id=id GunType=if(id==9,9,6)\nWeapons Id=9 Name=Second");
    EXPECT_FALSE(GetWeaponById(9)->Name) << "the first one counts";
    EXPECT_TRUE(IsBulletDropWeapon(9));
    EXPECT_FALSE(IsBulletDropWeapon(99));
    configure("Weapons Id=9 Name=New");
    // A new configuration replaces the old one, so nothing remembered from the forty weapons may
    // answer here.
    EXPECT_EQ(GetWeaponById(9)->Name, "New");
    EXPECT_FALSE(GetWeaponById(1));
    // The insertion moves weapon 9 one place on without loading anything, so a remembered position
    // would now point to the wrong entry.
    data->Weapons.insert(0, make<Weapon>());
    EXPECT_EQ(GetWeaponById(9)->Name, "New");
}

TEST_F(ArsenalQueries, UpgradePricesAreRoundedUpAndShared) {
    // The tree for five steps lists the share of the full price by level: 0 at level 0, 0.1 at
    // level 1 and 0.25 at level 2.
    configure(R"(GunPriceSystem Gold1Video=3 Time1Video=5 DownTimePercent=0.3
  LevelUpradeTree 5=0,0.1,0.25
Weapons Id=1 UpgradeGoldPrice=101 UpgradeCashPrice=1000
Armors Id=1 UpgradeGoldPrice=101
Weapons Id=2 UnlockInfo.VideoNumber=3)");
    auto weapon = GetWeaponById(1);
    // 101 * 0.1 = 10.1, halved to 5.05 and rounded up to 6.
    EXPECT_EQ(GetWeaponGoldUpgrade(weapon, 1, 5, 2), 6) << "10.1 in two";
    EXPECT_EQ(GetWeaponCashUpgrade(weapon, 2, 5, 1), 250);
    EXPECT_EQ(GetWeaponCashUpgrade(weapon, 2, 5, 0), 250) << "no features count as one";
    EXPECT_EQ(GetWeaponGoldUpgrade(weapon, 1, 8, 1), 0) << "no table for eight steps";
    // The table ends at level 2. A level past its end throws, while a missing table gives 0 for a
    // weapon and throws for armour.
    EXPECT_THROW(GetWeaponGoldUpgrade(weapon, 3, 5, 1), Fault);
    EXPECT_THROW(GetArmorGoldUpgrade(GetArmorById(1), 1, 8, 1), Fault);
    auto wait = GetWeaponById(2)->UnlockInfo;
    // Three videos mean two reductions of 30 percent, so 5 minutes are divided by 0.7 twice, and
    // the result is rounded up.
    EXPECT_EQ(GetWeaponTimeUpgrade(wait), 11) << "5 / 0.7^2 = 10.2";
    // Three videos at 3 gold each.
    EXPECT_EQ(GetGoldUnlockUpgrade(wait), 9);
    EXPECT_EQ(GetTimeUpgrade(nullptr), 0);
    data = nullptr;
    EXPECT_EQ(GetWeaponGoldUpgrade(weapon, 1, 5, 2), 0);
    EXPECT_EQ(GetGoldUnlockUpgrade(wait), 0);
}

TEST_F(ArsenalQueries, AStepWaitsForOthersOrIsRecommended) {
    // Three steps for the muzzle: the first is suggested, the second is suggested but requires
    // Scope at level 3, the third is neither.
    configure(R"(Weapons Id=1
  AccessoryInfos AccessoryType=Muzzle
    AccessoryUpgradeInfos UpgradeInfo.Suggest=true
    AccessoryUpgradeInfos UpgradeInfo.Suggest=true
      UpgradeInfo.LevelRequires Scope=3
    AccessoryUpgradeInfos UpgradeInfo.Suggest=false
)");
    auto weapon = GetWeaponById(1);
    const auto muzzle = AccessoryType::Muzzle;
    // The list holds one level per accessory type. The first entry is the muzzle's and picks the
    // next step, the fifth is the scope's and is compared with the requirement.
    auto state = GetAnimState(weapon, {0, 0, 0, 0, 2}, muzzle);
    EXPECT_EQ(state.state, UpgradeState::Recommended);
    state = GetAnimState(weapon, {1, 0, 0, 0, 2}, muzzle);
    EXPECT_EQ(state.state, UpgradeState::Locked);
    EXPECT_EQ(state.level, 1);
    EXPECT_EQ(state.lock.by, AccessoryType::Scope);
    EXPECT_EQ(state.lock.level, 3);
    EXPECT_EQ(GetAnimState(weapon, {1, 0, 0, 0, 3}, muzzle).state, UpgradeState::Open)
        << "whoever names requirements recommends nothing";
    EXPECT_EQ(GetAnimState(weapon, {2}, muzzle).state, UpgradeState::Open) << "not suggested";
    EXPECT_EQ(GetAnimState(weapon, {1}, muzzle).level, 1) << "too few levels to tell";
    EXPECT_EQ(GetAnimState(weapon, {7}, muzzle).state, UpgradeState::Open) << "no further step";
    // Asked directly, the requirement check throws when the list is too short to hold the scope's
    // level. GetAnimState() has to cope with the same list without throwing.
    EXPECT_THROW(GetUpgradeLocked(GetWeaponUpgradeInfo(weapon, 1, muzzle), {1}), Fault);
}

TEST_F(ArsenalQueries, AnUpgradeWaitsForItsTimeAndItsAdverts) {
    configure(R"(GunPriceSystem Time1Video=5
Weapons Id=1
  AccessoryInfos AccessoryType=Muzzle
    AccessoryUpgradeInfos UpgradeInfo.UnlockInfo.VideoNumber=1
)");
    auto step = GetWeaponById(1)->AccessoryInfos[0]->AccessoryUpgradeInfos[0];
    auto owned = make<WeaponInfo>();
    // Sets the start of the upgrade so many minutes back and asks whether it still waits. One
    // video at 5 minutes makes the limit 5, which 4.9 and 5.1 enclose closely enough to allow for
    // the time the test itself takes.
    auto waits = [&](double minutes, List<int> adverts) {
        owned->UpgradeTime = {RequestResponeHandler::UtcNow().addMinutes(-minutes)};
        owned->Ads = adverts;
        return GetWeaponWaitingUpgrade(step, owned, 0);
    };
    EXPECT_TRUE(waits(4.9, nullptr));
    EXPECT_FALSE(waits(5.1, nullptr));
    EXPECT_FALSE(waits(5.1, {0}));
    // Past its time, the upgrade still waits when its advert entry is 1. An entry of 0 or no list
    // at all doesn't hold it up.
    EXPECT_TRUE(waits(5.1, {1}));
    // The null is typed to pick the overload for ammunition. Without a step there is nothing to
    // wait for.
    EXPECT_FALSE(GetWeaponWaitingUpgrade(Ref<AmmoUpgradeInfo>(), owned, 0));
}

TEST_F(ArsenalQueries, SupportersCostByTheMission) {
    configure(R"(BuyMoreSupporterConfig GoldPurchaseRepairKit=8 GoldPurchaseNapalm=15
  GoldPurchaseRepairKitWithScore 0=10 4=14 8=20)");
    // The keys are lowest scores. 7 lies between 4 and 8 and takes the 14 of 4, which also goes
    // before the flat price of 8.
    EXPECT_EQ(GetGoldBuyMoreSupporter(BoosterType::RepairKit, 7), 14);
    EXPECT_EQ(GetGoldBuyMoreSupporter(BoosterType::NapalmStrike, 7), 15);
    // No price is configured for this one, so it costs 0.
    EXPECT_EQ(GetGoldBuyMoreSupporter(BoosterType::Finder, 7), 0);
    data = nullptr;
    EXPECT_EQ(GetGoldBuyMoreSupporter(BoosterType::RepairKit, 7), 0);
}

TEST_F(ArsenalQueries, BarsWithoutAScaleGetTheUsualOne) {
    configure(R"(WeaponTypeConfig Primaries=1 Shotguns=1,2
Weapons Id=1
Weapons Id=2
Weapons Id=3
MaximumStatsConfig LevelRequire=10
  Primaries MaxDamage=400 MaxFiringRate=9 FMaxFiringRate=2.5
  Repair MaxHP=70)");
    EXPECT_EQ(GetMaxDamage(GetWeaponById(1)), 400) << "the first class counts";
    // The scale comes from FMaxFiringRate, not from the 9 of MaxFiringRate.
    EXPECT_EQ(GetMaxFiringRate(GetWeaponById(1)), 2.5f);
    EXPECT_EQ(GetMaxDamage(GetWeaponById(2)), 250) << "the class has no scales";
    EXPECT_EQ(GetMaxRange(GetWeaponById(3)), 2000) << "no class";
    EXPECT_EQ(GetMaxRange(Ref<Weapon>()), 2000);
    EXPECT_EQ(GetMaxHP(BoosterType::RepairKit), 70);
    // Has no entry of its own and gets the usual 100, not the 70 of the repair kit.
    EXPECT_EQ(GetMaxHP(BoosterType::HealthKit), 100);
    EXPECT_EQ(GetMaxHealth(), 100);
    // The required level itself is enough, one below is not.
    EXPECT_TRUE(ValidateBulletDrop(10));
    EXPECT_FALSE(ValidateBulletDrop(9));
    data = nullptr;
    EXPECT_FALSE(ValidateBulletDrop(10));
    EXPECT_EQ(GetMaxDamage(Ref<Weapon>()), 250);
}
