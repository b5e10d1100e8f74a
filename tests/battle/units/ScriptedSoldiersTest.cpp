// The tricks of soldiers who follow a script of their own.
#include "VehicleTest.h"
#include "battle/enemies/hub/FlameThrow.h"
#include "battle/enemies/train/TrainRiders.h"
#include "battle/weapon/Grenade.h"
#include "engine/view/ParticleSystem.h"
#include "state/queries/Bots.h"

namespace game {
namespace {

class ScriptedSoldier : public VehicleTest {
protected:
    Ref<BotNetwork> soldier;

    Ref<SceneObject> part(const char* name) const { return partOf(soldier, name); }
    // The weapon in use hangs below the part named "Gun"; one that is put away has another parent.
    // The tests ask about both weapons, so that holding two at once fails.
    bool holds(const char* weapon) const { return part(weapon)->parent()->name() == "Gun"; }
};

TEST_F(ScriptedSoldier, TheBanditChangesWeaponsOnHisWay) {
    soldier = bring("Soldier_Bandit");
    ASSERT_TRUE(within(40, [&] { return damageTaken > 0; }));
    EXPECT_TRUE(holds("Rifle") && !holds("Bazooka"));
    // He changes only after his burst, so the end of the flash is awaited before the time for the
    // change is counted.
    ASSERT_TRUE(within(5, [&] { return !part("GunFire")->isActive(); }));
    wait(2.5);
    EXPECT_TRUE(holds("Bazooka") && !holds("Rifle"));
    damageTaken = 0;
    ASSERT_TRUE(within(20, [&] { return damageTaken > 0; }));
    wait(3.5);
    EXPECT_TRUE(holds("Rifle") && !holds("Bazooka"));
}

TEST_F(ScriptedSoldier, TheHeavysClipsLaunchEachRocketOnceAndSendHimOn) {
    soldier = bring("Soldier_RocketHeavy");
    ASSERT_TRUE(within(90, [&] { return part("AimSignal")->isActive(); }));
    const Vec3 stop = placeOf(*soldier);
    std::set<int> rockets;
    ASSERT_TRUE(within(5, [&] {
        // Rockets are units of their own and show up among the living. They are looked for in each
        // frame, and the set of ids counts each once however long it flies; a clip that launched
        // one twice would give more than 3.
        for (auto& unit : living())
            if (unit != soldier) rockets.insert(unit->Id());
        return !part("AimSignal")->isActive();
    }));
    EXPECT_EQ(rockets.size(), 3u);
    EXPECT_TRUE(within(5, [&] { return distance(placeOf(*soldier), stop) > 3; }));
}

TEST_F(ScriptedSoldier, TheQuadIsNeverWedgedForGood) {
    soldier = bring("Soldier_Quad");
    Vec3 last = placeOf(*soldier);
    double since = world().exactTime();
    // Success of the wait would mean that he is stuck, so it has to run out. The clock starts anew
    // only when he is more than 3 from the last noted place, so rocking to and fro on one spot for
    // 15 seconds counts as wedged.
    EXPECT_FALSE(within(400, [&] {
        if (distance(placeOf(*soldier), last) > 3) {
            last = placeOf(*soldier);
            since = world().exactTime();
        }
        return world().exactTime() > since + 15;
    }));
}

TEST_F(ScriptedSoldier, TheSharpshooterWhoIsHitAimsAnewButFiresAgain) {
    soldier = bring("Soldier_Sharpshooter");
    ASSERT_TRUE(within(40, [&] { return damageTaken > 0; }));
    damageTaken = 0;
    // Four hits, 2 seconds apart, keep him from firing for 8 seconds. Each takes a single point,
    // so that he lives to shoot afterwards.
    for (int i = 0; i < 4; ++i) {
        wait(2);
        soldier->BotTakeDamage(true, 1, 1, false);
    }
    EXPECT_EQ(damageTaken, 0);
    EXPECT_TRUE(within(15, [&] { return damageTaken > 0; }));
}

TEST_F(ScriptedSoldier, TheFirebrandThrowsABottleInsteadOfAShot) {
    soldier = bring("Soldier_Firebrand");
    ASSERT_TRUE(comesToShow(soldier, "Bottle"));
    wait(0.7);
    ASSERT_EQ(world().findAll<Grenade>().size(), 1);
    damageTaken = 0;
    // With the thrower shot, the damage that follows can come only from the bottle already in the
    // air.
    shoot(*soldier);
    wait(5);
    EXPECT_GT(damageTaken, 0);
}

TEST_F(ScriptedSoldier, ARoofGunnerWhoDoesNotAimFacesTheSideOfHisWagon) {
    auto train = bring("Soldier_RoofGunner");
    ASSERT_TRUE(within(30, [] { return !all<BotTalibanOnTrain>().empty(); }));
    auto gunner = all<BotTalibanOnTrain>().at(0);
    auto plain = gunner->object()->add<BotOnTrainTr>();
    // What the new component needs is taken over from the old one before that is destroyed.
    plain->FirePos = gunner->FirePos;
    plain->fireEffect = gunner->fireEffect;
    world().destroyNow(gunner);
    auto post = partOf(plain->object()->parent()->get<BotNetwork>(), "PostFR");
    // The same post is given four times, so whichever he picks, his place and the way he faces are
    // known.
    plain->SetBotPos({post, post, post, post}, true, true);
    ASSERT_TRUE(within(3, [&] { return plain->fireEffect->isActive(); }));
    EXPECT_NEAR(plain->object()->localPosition().z, post->localPosition().z + 3, 0.01);
    EXPECT_NEAR(plain->object()->localEulerAngles().y, 270, 0.1);
}

TEST_F(ScriptedSoldier, AJetIsSizedToItsDistance) {
    soldier = bring("Soldier_Flamer");
    auto flames = part("Jet")->get<ParticleSystem>();
    flames->setStartSpeed(20);
    flames->setLifetime(3);
    auto holder = world().create("Thrower");
    // The holder stays switched off until the list is filled, so that the thrower does not start
    // without its flames.
    holder->setActive(false);
    auto thrower = holder->add<FlameThrower>();
    thrower->particleList = {flames};
    holder->setActive(true);

    // From a speed of 20 and a lifetime of 3, the first call shortens the lifetime to 1. The
    // second has to bring back the full 3 and lowers the speed to 18 instead, so neither may build
    // on what the other left.
    thrower->SetDirEffect(18);
    EXPECT_FLOAT_EQ(flames->lifetime(), 1);
    thrower->SetDirCurver(18);  // thrown 30 degrees aside
    EXPECT_FLOAT_EQ(flames->lifetime(), 3);
    EXPECT_NEAR(flames->startSpeed(), 18, 0.001);
}

// Each has another seat, and another way out.
class Carried : public VehicleTest, public testing::WithParamInterface<std::string> {};

TEST_P(Carried, ABanditGetsOffAndFights) {
    constexpr int Rifleman = 1, Bandit = 111;
    // Copies are changed here, because the entry and the cargo belong to a configuration that
    // other cases use too.
    auto entry = deepCopy(startWithout("unit-" + GetParam()));
    auto cargo =
        deepCopy(entry->GetEnemyStats(entry->StatId, ConfigDataHelper::GetBotStats()))->CarryAttributes;
    for (auto& item : cargo)
        for (auto& rider : item->BotStatConfig)
            if (rider->StatId == Rifleman) rider->StatId = Bandit;
    // The cargo with its riflemen exchanged for bandits is attached to this one entry and goes
    // with it into the spawn.
    entry->BotExtend->CarryAttributes = cargo;
    entry->BotExtend->TimeSpawn = 0;
    BotManager::Instance()->SpawnBot(entry, BotManager::NoPlace, SpawnType::None, nullptr);

    std::set<int> seen, fired;
    EXPECT_TRUE(within(120,
                       [&] {
                           for (auto& unit : living()) {
                               if (unit->Stats()->Id != Bandit) continue;
                               seen.insert(unit->Id());
                               if (shows(unit, "GunFire")) fired.insert(unit->Id());
                           }
                           // Everyone seen so far must have fired, and at least three of them.
                           // Without the three, the first bandit to shoot would end the wait, as
                           // both sets would then hold just him; with 4 seen and 3 fired it goes
                           // on.
                           return fired.size() >= 3 && fired == seen;
                       }))
        << fired.size() << " of " << seen.size();
}

INSTANTIATE_TEST_SUITE_P(, Carried,
                         testing::Values("Boat_Canoe", "Boat_LandingCraft", "Car_Jeep", "Armour_Box",
                                         "Heli_Rope", "Heli_Troops", "Plane_Paratroopers", "Plane_Troops"),
                         [](auto& info) { return info.param; });

}
}
