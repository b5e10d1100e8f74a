// The tricks of tanks and of armoured cars that come in company.
#include "UnitTest.h"
#include "battle/enemies/squads/Dragoons.h"
#include "battle/enemies/squads/RiderCars.h"
#include "battle/enemies/squads/WheeledGuns.h"
#include "config/model/Damage.h"
#include "core/Erased.h"

namespace game {
namespace {

class Armour : public UnitTest {
protected:
    Ref<BotNetwork> bring(const std::string& model) {
        auto entry = deepCopy(startWithout("unit-" + model));
        entry->BotExtend->TimeSpawn = 0;
        BotManager::Instance()->SpawnBot(entry, BotManager::NoPlace, SpawnType::None, nullptr);
        EXPECT_TRUE(within(30, [] { return !living().empty(); }));
        auto unit = living().at(0);
        wait(0.6);
        return unit;
    }
    template <class Part> static std::vector<Ref<Part>> all() {
        std::vector<Ref<Part>> parts;
        for (auto& unit : living())
            if (auto part = unit->object()->template get<Part>()) parts.push_back(part);
        return parts;
    }
    static void hurt(const Ref<BotNetwork>& unit, int damage) { unit->BotTakeDamage(true, 1, damage, false); }
    void breakOff(const Ref<BotNetwork>& unit, int index) {
        auto part = unit->Stats()->Weaknesses[index];
        unit->BotTakeDamage(part, 1, int(part->CurrentHealth), placeOf(*unit), false);
        wait(0.5);
    }
};

TEST_F(Armour, AHitTakesNoMoreThanTheRestOfAStage) {
    auto tank = bring("Tank_Assault");
    const int third = tank->Health / 3;
    hurt(tank, tank->Health - 10);
    EXPECT_EQ(tank->Health, 2 * third);
    EXPECT_LT(tank->Stats()->BodyScaleDamage, 1);
    hurt(tank, tank->Health - 10);
    EXPECT_EQ(tank->Health, third);
    EXPECT_EQ(tank->Stats()->BodyScaleDamage, 1);
    hurt(tank, third);
    EXPECT_TRUE(tank->Dead);
}

TEST_F(Armour, TheBodyIsCoveredUntilTheLastPlateIsOff) {
    auto tank = bring("Boss_StonePike");
    for (int plate = 0; plate < 3; ++plate) {
        EXPECT_FLOAT_EQ(tank->Stats()->BodyScaleDamage, 0.1f);
        breakOff(tank, plate);
    }
    EXPECT_EQ(tank->Stats()->BodyScaleDamage, 1);
}

TEST_F(Armour, NearlyDestroyedTheRamTankBlowsItselfUpAtTheTurret) {
    auto tank = bring("Tank_Ram");
    hurt(tank, tank->Health - tank->Health / 20);
    ASSERT_TRUE(within(40, [&] { return tank->Dead; }));
    wait(0.5);
    EXPECT_LT(distance(placeOf(*tank), PlayerManager::myPlayer->position()), 15);
    EXPECT_GT(damageTaken, 0);
}

TEST_F(Armour, AWheeledGunComesBackUnlessItsWholeSquadIsDown) {
    auto squad = bring("Squad_WheeledGuns");
    auto cars = all<PanhardAML90Move>();
    ASSERT_EQ(cars.size(), 3u);
    const int full = cars[0]->GetCurrentHeal();
    hurt(cars[0]->botNet, full + 1);
    wait(14);
    EXPECT_TRUE(cars[0]->IsRecovering());
    ASSERT_TRUE(within(2, [&] { return !cars[0]->IsRecovering(); }));
    EXPECT_EQ(cars[0]->GetCurrentHeal(), (full + 1) / 2);

    for (auto& car : cars) hurt(car->botNet, full + 1);
    EXPECT_TRUE(squad->Dead);
    EXPECT_TRUE(within(2, [] { return living().empty(); }));
}

TEST_F(Armour, TheDragoonThatIsLeftHeals) {
    auto pair = bring("Squad_Dragoons");
    auto cars = all<SherpaRWSCamoMove>();
    ASSERT_EQ(cars.size(), 2u);
    auto left = cars[1]->botNet;
    hurt(left, 300);
    const int wounded = left->Health;
    EXPECT_EQ(pair->Health, 2 * wounded + 300);
    wait(3);
    EXPECT_EQ(left->Health, wounded);
    blast(*cars[0]->botNet);
    wait(3);
    EXPECT_GT(left->Health, wounded);
    blast(*left);
    EXPECT_TRUE(pair->Dead);
}

TEST_F(Armour, AManFightsOnBehindShieldsWhenTheScoutIsDead) {
    auto scout = bring("Armour_Scout");
    wait(6);
    blast(*scout);
    wait(3.5);
    EXPECT_EQ(all<FragmentShieldScript>().size(), 3u);
    damageTaken = 0;
    EXPECT_TRUE(within(30, [&] { return damageTaken > 0; }));
    look("Armour_Scout-shields", placeOf(*scout));
}

}
}
