/*
 * Checks what the inventory does with the weapons, kits, charges and timed pickups that a player
 * has. Owned weapons are written to the player data before enter builds the player; after that the
 * tests mostly speak to the inventory through its messages, let frames run and read back the
 * answers. Health is kept outside the inventory, in the player's custom properties, and reaches it
 * through getters registered here. The last test looks at the turrets themselves and needs no
 * player.
 */
#include "battle/player/PlayerHealth.h"
#include "battle/weapon/BaseTurret.h"
#include "config/model/Features.h"
#include "config/model/Maps.h"
#include "config/model/Supporters.h"
#include "server/Player.h"
#include "state/queries/Armory.h"
#include "state/queries/Maps.h"
#include "tests/battle/weapon/RangeTest.h"

namespace game {

class InventoryTest : public RangeTest {
protected:
    static void setHealth(int now) {
        InfoExtensions::CustomProperties().set(PunPlayerInfos::PlayerHealthProp, now);
    }
    void enterWithHealth(int now) {
        own(Gun);
        enter();
        // Has to follow enter, which makes the inventory and sets default stats of its own.
        InfoExtensions::maxHealth = 1000;
        inventory->SocketI_HealthValue->Register(&InfoExtensions::GetHealth, nullptr);
        inventory->SocketI_GetMaxHealth->Register([] { return 1000; });
        setHealth(now);
    }
};

TEST_F(InventoryTest, AWeaponWithoutItsPackageLeavesTheOthersWithTheirRecords) {
    // The missing package is logged as an error, which the fixture would otherwise turn into a
    // failure.
    expectsErrors = true;
    ConfigDataHelper::GetMachineGuns().add(99);
    own(Gun);
    own(99);
    own(7);  // a rifle, which no turret has
    own(Launcher, 3);
    enter();
    EXPECT_EQ(inventory->SocketO_GetWeapon->Call(), 2);
    // Places count from 1 and have no gaps: the launcher was owned fourth but stands second, and
    // its own record has to come with it.
    inventory->ChangeWeapon(1);
    EXPECT_EQ(inventory->currentWeapon, gun);
    inventory->ChangeWeapon(2);
    EXPECT_EQ(inventory->currentWeapon->weapon->Id, Launcher);
    EXPECT_EQ(inventory->currentWeaponData->WeaponId, Launcher);
    EXPECT_FALSE(gun->isRunning());
}

TEST_F(InventoryTest, ANewPlayerHoldsALauncherUnlessTheTutorialIsToHandItOver) {
    auto& config = *ConfigDataHelper::data;
    for (bool isTaught : {false, true}) {
        config.FeatureConfig->NotUseTutorial = !isTaught;
        // Takes the account from the server's own code, so the test follows whatever a new player
        // is given there.
        Config::PlayerData->Convert(server::newPlayer(config, "1", "device", DateTime())->Account);
        enter();
        EXPECT_TRUE(gun);
        EXPECT_EQ(bool(launcher), !isTaught);
    }
}

TEST_F(InventoryTest, TheNextWeaponIsOneWithAmmunition) {
    own(Gun);
    own(Launcher, 0);
    own(27);
    enter();
    inventory->SocketO_ChangeWeaponClicked->Call();
    EXPECT_EQ(inventory->currentWeapon->weapon->Id, 27);
    inventory->SocketO_ChangeWeapon->Call(12345);
    EXPECT_EQ(inventory->currentWeapon->weapon->Id, 27);
}

TEST_F(InventoryTest, TheDeadFireNothingAndComeBackWithAFullMagazine) {
    own(Gun);
    own(Launcher, 3);
    enter();
    // One round left makes the burst empty the magazine, so death comes in the middle of a reload.
    gun->currentAmmo = 1;
    holdFor("Fire", 0.5);
    ASSERT_TRUE(gun->isReloading);
    inventory->SocketO_Dead->Call(true);
    holdFor("Fire2", 0.5);
    EXPECT_EQ(launcher->currentAmmo, 1);
    inventory->SocketO_Dead->Call(false);
    // Two frames let one of 80 rounds go, which shows both the full magazine and that the old
    // reload no longer holds the gun back.
    holdFor("Fire", 0.04);
    EXPECT_EQ(gun->currentAmmo, 79);
}

TEST_F(InventoryTest, ARepairKitMendsAShareOfALivingDamagedTurret) {
    Config::PlayerData->ModeType = ModeType::Tutorial;
    Config::PlayerData->repairKitAttribute = make<SupporterAttribute>();
    Config::PlayerData->repairKitAttribute->HealthRegen = 30;
    enterWithHealth(1000);
    // 30 percent of 1000 is 300, so 400 becomes 700 and one of 20 kits is spent. At full health or
    // at 0, health and kits stay as they are.
    struct {
        int before, after, kits;
    } cases[] = {{1000, 1000, 20}, {0, 0, 20}, {400, 700, 19}};
    for (auto& c : cases) {
        setHealth(c.before);
        inventory->SocketO_UseRepairKit->Call();
        EXPECT_EQ(inventory->SocketI_HealthValue->Get(), c.after);
        EXPECT_EQ(inventory->RepairKitAmount(), c.kits);
    }
}

TEST_F(InventoryTest, ABandageHealsInStepsUntilDeath) {
    auto& bandage = *ConfigDataHelper::GetBoosterByType(BoosterType::Bandage)->BoosterAttribute;
    // Steps at 0, 2 and 4 seconds fit into a duration of 5, and three times 10 takes 100 to 130.
    bandage.Duration = 5, bandage.Time = 2, bandage.HealthRegen = 10;
    enterWithHealth(100);
    inventory->SocketO_BandageKitStart->Call();
    pass(10);
    EXPECT_EQ(inventory->SocketI_HealthValue->Get(), 130);
    inventory->SocketO_BandageKitStart->Call();
    inventory->SocketO_GameKitStart->Call(5);
    // Death comes while both kits are at work; neither may lift the health from 0 again.
    setHealth(0);
    pass(10);
    EXPECT_EQ(inventory->SocketI_HealthValue->Get(), 0);
}

TEST_F(InventoryTest, StrongerChargesDriveOutWeakerOnes) {
    enter();
    auto package = make<PackageDropConfig>();
    package->DropItems = List<Ref<DropItem>>::empty();
    // Two charges come with each name. The tens drive out the fives before them, and the fives
    // after them are not taken up, so two tens are all that is left.
    for (auto name : {"5DamageMapBouns", "10DamageMapBouns", "5DamageMapBouns"}) {
        package->DropItems.add(make<DropItem>());
        package->DropItems.last()->Name = name;
        package->DropItems.last()->Amount = 2;
    }
    inventory->SocketO_AddSupportItem->Call(package);
    for (int more : {10, 10, 0}) EXPECT_EQ(inventory->SocketO_GetMoreDamage->Call(), more);
    inventory->SocketO_Pickup5Damage->Call(1);
    for (int more : {5, 0}) EXPECT_EQ(inventory->SocketO_GetMoreDamage->Call(), more);
}

TEST_F(InventoryTest, TimedPiercingEndsOnceAndFallsBackToThePermanentValue) {
    enter();
    auto told = hear(inventory->SocketO_UpdateArmorPiercing);
    inventory->SocketO_PickupArmorPiercing->Call(3);
    inventory->SocketO_PickupArmorPiercingWithTime->Call(2, 10);
    inventory->SocketO_PickupArmorPiercingWithTime->Call(5, 2);
    pass(1);
    // Replaces the 5 after one second. The end of the 5 at two seconds must not cut off the 4,
    // which lasts until three.
    inventory->SocketO_PickupArmorPiercingWithTime->Call(4, 2);
    pass(1.5);
    EXPECT_EQ(inventory->SocketO_GetArmorPiercing->Call(), 4);
    pass(1);
    EXPECT_EQ(inventory->SocketO_GetArmorPiercing->Call(), 3);
    // The timed 2 is below the permanent 3 and is not announced.
    EXPECT_EQ(*told, (Lines{"3", "5", "4", "3"}));
}

TEST_F(InventoryTest, EveryTurretCanCarryThePlayer) {
    for (int id = 1; id <= 8; ++id) {
        auto number = std::to_string(id);
        auto original = id == 4 || id == 5 ? TMK_AssetBundleManager::Instance()->GetPrefabInAssetBundle(
                                                 "fp_turret" + number, "Turret" + number)
                                           : resources().load<SceneObject>("Turrets/FP/Turret" + number);
        ASSERT_TRUE(original) << id;
        auto turret = instantiate(original)->get<BaseTurret>();
        // The gun's place hangs below both axes, so it follows either turn.
        EXPECT_TRUE(turret->GunSpawnPoint->isBelow(turret->RotationY.get()));
        EXPECT_TRUE(turret->RotationY->isBelow(turret->RotationX.get()));
        // Helicopters must not appear on the ground, whatever the map.
        for (auto map : {"scene_Dunecrest1", "scene_Dunecrest7", "scene_Dunecrest12"}) {
            Config::PlayerData->MapName = map;
            EXPECT_GT(turret->GetRandomPointForHelicopter()->position().y, 10) << map;
        }
    }
}

}
