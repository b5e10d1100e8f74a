#include "UnitTest.h"
#include "battle/enemies/shared/TUtilities.h"
#include "core/Erased.h"

namespace game {
namespace {

class AttackPlanes : public UnitTest {
protected:
    Ref<BotNetwork> bring(const std::string& model) {
        auto entry = deepCopy(startWithout("unit-" + model));
        entry->BotExtend->TimeSpawn = 0;
        BotManager::Instance()->SpawnBot(entry, BotManager::NoPlace, SpawnType::None, nullptr);
        EXPECT_TRUE(within(20, [&] { return !named(model).empty(); }));
        wait(0.5);
        return named(model).at(0);
    }
    static Units named(const std::string& model) {
        auto units = living();
        std::erase_if(units, [&](auto& unit) { return unit->object()->name() != model; });
        return units;
    }
};

class Rammers : public AttackPlanes, public testing::WithParamInterface<const char*> {};

TEST_P(Rammers, DieOnThePlayerHoweverMuchHealthIsLeft) {
    auto plane = bring(GetParam());
    plane->Stats()->health = 20000;
    plane->Stats()->timeToExplosion = 0;
    plane->Health = 5000;
    plane->BotTakeDamage(true, 1, 10, false);
    ASSERT_TRUE(within(60, [&] { return plane->Dead; }));
    EXPECT_LT(distance(plane->object()->position(), TUtilities::Player()->position()), 12);
    damageTaken = 0;
    EXPECT_TRUE(within(1, [&] { return damageTaken > 0; }));
}

INSTANTIATE_TEST_SUITE_P(, Rammers, testing::Values("Plane_Strafer", "Plane_Rammer"));

TEST_F(AttackPlanes, AFormationClosesItsRanksAndFallsWithItsLeader) {
    auto leader = bring("Flight_Torpedo");
    ASSERT_EQ(named("Plane_Torpedo").size(), 3u);
    blast(*named("Plane_Torpedo").front());
    wait(4.5);
    for (auto& plane : named("Plane_Torpedo"))
        EXPECT_NEAR(std::abs(plane->object()->localPosition().x), 7, 0.5);
    EXPECT_FALSE(leader->Dead);

    blast(*leader);
    wait(0.5);
    EXPECT_TRUE(living().empty());
    EXPECT_EQ(kills[9], 4);
}

TEST_F(AttackPlanes, ADiveBomberRollsAwayOnlyFromAMissileThatItDoesNotFace) {
    auto plane = bring("Plane_Diver");
    auto missile = world().create("Missile");
    auto evades = [&](Vec3 from) {
        missile->setPosition(plane->object()->toWorld(from));
        plane->SocketO_OnIsTargetOfRocket->Publish(missile);
        wait(0.1);
        return distance(plane->legal->position(), plane->object()->position()) > 500;
    };
    EXPECT_FALSE(evades({0, 0, 40}));
    EXPECT_TRUE(evades({40, 0, 0}));
    wait(3.1);
    EXPECT_LT(distance(plane->legal->position(), plane->object()->position()), 1);
}

TEST_F(AttackPlanes, TheBarOfASwarmTellsWhatIsLeftOfIt) {
    auto leader = bring("Flight_Swarm");
    const int full = leader->Health;
    ASSERT_EQ(named("Drone_Laser").size(), 4u);
    blast(*named("Drone_Laser").front());
    wait(0.2);
    EXPECT_NEAR(leader->Health, full * 0.75, 2);
    damageTaken = 0;
    EXPECT_TRUE(within(60, [&] { return damageTaken > 0; })) << "the others fight on";
}

}
}
