/*
 * Brings planes, drones, formations and helicopters onto the field one at a time and checks how
 * they attack, die, evade and drop their load. Most tests follow one path: bring a unit, set its
 * state by hand, let battle time run with within or wait, then read the damage done to the player,
 * the kills or the unit's parts. The counter damageTaken is shared with the battle and keeps
 * growing, so a test sets it to zero just before the stretch it wants to measure. Some units come
 * with a leader, and there the checks cover both the members and the object that leads them.
 */
#include "VehicleTest.h"
#include "battle/enemies/aircraft/Drones.h"
#include "battle/enemies/aircraft/Fighters.h"
#include "battle/enemies/aircraft/Formations.h"
#include "battle/enemies/shared/TUtilities.h"
#include "core/Erased.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/sound/SoundSource.h"

namespace game {
namespace {

constexpr int TorpedoPlane = 180;

class AttackPlanes : public VehicleTest {
protected:
    // Also one that its leader brings.
    Ref<BotNetwork> bring(const std::string& model) {
        // The base is named outright because this method hides its namesake there; without the
        // qualifier it would call itself without end.
        VehicleTest::bring(model);
        return named(model).at(0);
    }
};

// One row of the Rammers test: which unit to bring and how many blasts must reach the player once
// it has died.
struct Rammer {
    const char* model;
    int blasts;  // that of the ram, and that of its death where it has one
};
class Rammers : public AttackPlanes, public testing::WithParamInterface<Rammer> {};

// Health stands at 5000 of 20000 when the hit comes, and the time to explode, 100 seconds,
// outlasts the wait of 60. A death within that wait therefore comes neither from lack of health
// nor from that clock, but from the ram.
TEST_P(Rammers, DieOnThePlayerHoweverMuchHealthIsLeft) {
    auto plane = bring(GetParam().model);
    plane->Stats()->health = 20000;
    plane->Stats()->timeToExplosion = 100;
    plane->Health = 5000;
    plane->BotTakeDamage(true, 1, 10, false);
    ASSERT_TRUE(within(60, [&] { return plane->Dead; }));
    EXPECT_LT(distance(plane->object()->position(), TUtilities::Player()->position()), 12);
    // Counting starts after the death, so shots fired on the way in are left out and the blasts
    // alone make up the sum.
    damageTaken = 0;
    EXPECT_TRUE(within(1, [&] { return damageTaken > 0; }));
    wait(1);
    const float blast = plane->Stats()->RadiusDamageAreas.first()->PVEDamage;
    // Rounding up turns weakened damage into a number of blasts: with a blast of 100, a total of
    // 150 gives 1.5 and counts as two, while 80 counts as one.
    EXPECT_EQ(std::ceil(float(damageTaken) / blast), GetParam().blasts);
}

// The last argument names each case by its model, so that a single one can be picked with a test
// filter. Names may hold letters, digits and underscores only, which the models here keep to.
INSTANTIATE_TEST_SUITE_P(, Rammers,
                         testing::Values(Rammer{"Plane_Strafer", 1}, Rammer{"Plane_Rammer", 2},
                                         Rammer{"Heli_Gun", 1}),
                         [](auto& info) { return std::string(info.param.model); });

TEST_F(AttackPlanes, AStraferComesBackWhereverTheTurretStands) {
    for (int place = 0; place < 3; ++place) {
        SCOPED_TRACE(place);
        // A new battle for each place, because the turret's index belongs to the level and has to
        // be set before the fight begins.
        start("unit-Plane_Strafer", [&](FightLevelConfig& level) { level.TurretIndex = place; });
        for (int run = 0; run < 3; ++run) {
            damageTaken = 0;
            ASSERT_TRUE(within(60, [&] { return damageTaken > 0; })) << run;
            // Lets the rest of this pass go by, so that its late hits are not taken for the next
            // run once the counter is back at zero.
            wait(5);
        }
    }
}

TEST_F(AttackPlanes, ThoseThatFallAsWrecksHurtNobody) {
    // With one point of health left both hits kill; the small and the huge one are tried because
    // the size of the last hit can decide how an aircraft ends.
    for (auto model : {"Plane_Strafer", "Heli_Gun"})
        for (int hit : {10, 1000}) {
            auto unit = bring(model);
            // The unit is moved close in front of the player and eight metres up, so that its
            // remains come down where any harm would be felt.
            unit->object()->setPosition(ahead(12) + Up * 8.f);
            unit->Health = 1;
            damageTaken = 0;
            hurt(unit, hit);
            wait(5);
            EXPECT_EQ(damageTaken, 0) << model << ", killed by " << hit;
        }
}

TEST_F(AttackPlanes, EachOfAFlightFiresAtEveryFrameOfItsMomentOnTarget) {
    bring("Flight_Float");
    auto plane = named("Plane_Float").at(0);
    int bursts = 0;
    // Infinity keeps the condition below false until the first shot has set a real time. After
    // that the wait ends once three seconds pass without another shot.
    double last = INFINITY;
    plane->Fire->AddListener([&] {
        ++bursts;
        last = world().exactTime();
    });
    ASSERT_TRUE(within(90, [&] { return world().exactTime() > last + 3; }));
    EXPECT_NEAR(bursts, 18, 2);
}

TEST_F(AttackPlanes, TheDiverOfAPincerComesLaterThanItsTriplanes) {
    VehicleTest::bring("Flight_Pincer");
    EXPECT_EQ(named("Plane_Triplane").size(), 2u);
    // Being late is measured as distance: the two triplanes are already there while the diver is
    // still more than 500 metres out.
    EXPECT_GT(distance(placeOf(*named("Plane_Diver").at(0)), TUtilities::Player()->position()), 500);
}

TEST_F(AttackPlanes, WhatGunfireLeavesOfATriplaneFliesOn) {
    auto plane = bring("Plane_Triplane");
    plane->Health = 1;
    hurt(plane, 10);
    EXPECT_TRUE(shows(plane, "Destroyed"));
    EXPECT_GT(wayIn(3, plane), 50);
}

// The rammer is fitted out by hand with what a bomb dropper needs: the switch, ammunition taken
// from the stats of TorpedoPlane, a bomb to launch and two bombs to hang below it.
TEST_F(AttackPlanes, ARammerWithBombsDropsOneOnEachPassAndHangsItUpAgain) {
    auto plane = bring("Plane_Rammer");
    auto move = plane->object()->get<Aircraft_Bf109Move>();
    move->isDropBomb = true;
    plane->Stats()->AmmoAttribute =
        make<BotSpawnConfig>()->GetEnemyStats(TorpedoPlane, ConfigDataHelper::GetBotStats())->AmmoAttribute;
    move->bombSource = resources().load<SceneObject>("EnemyBomb");
    move->bombStartList = {world().create("Left"), world().create("Right")};
    for (auto& bomb : move->bombStartList) bomb->setParent(plane->object(), SceneObject::Keep::Local);
    // Adds two truth values, so it gives 0, 1 or 2 bombs still showing. One means that a bomb has
    // just been dropped, two that it hangs there again.
    auto hanging = [&] { return move->bombStartList[0]->isActive() + move->bombStartList[1]->isActive(); };
    ASSERT_TRUE(within(30, [&] { return hanging() == 1; }));
    // Read in the same frame in which the bomb goes, since the muzzle must be dark at the moment
    // of a drop.
    EXPECT_FALSE(move->muzzle->isActive());
    EXPECT_TRUE(within(5, [&] { return damageTaken > 0; }));
    EXPECT_TRUE(within(20, [&] { return hanging() == 2; }));
}

TEST_F(AttackPlanes, ClipsAndEngineOfAPlaneFollowItsDeathAndItsReturn) {
    auto plane = bring("Plane_Torpedo");
    auto rig = world().create("Rig");
    // The rig stays inactive until its components have their fields, so that they start with the
    // animator and the sound source in place.
    rig->setActive(false);
    // This is the relay's only tie to the plane: it is handed no reference, so it has to find the
    // plane above itself.
    rig->setParent(plane->object());
    Problems problems;
    auto text =
        parseOutline("- Plane\n  Trigger name=IsFire\n  Flag name=IsDead\n  State name=Flies", "", problems);
    auto relay = rig->add<PlaneAnimatorController>();
    relay->animator = rig->add<Animator>();
    // The last argument looks up what the outline refers to; it answers null, as the test reads
    // flags only and plays nothing.
    relay->animator->machine = StateMachine::read(text.at(0), "", problems, [](auto) { return nullptr; });
    relay->planeAudio = rig->add<SoundSource>();
    rig->setActive(true);
    plane->Fire->Publish();
    EXPECT_TRUE(relay->animator->flag("IsFire"));
    // Death comes first and the return second, so the second pass proves that both the flag and
    // the engine's sound are put back.
    for (bool dead : {true, false}) {
        plane->IsDead->Publish(dead);
        EXPECT_EQ(relay->animator->flag("IsDead"), dead);
        EXPECT_EQ(relay->planeAudio->isEnabled(), !dead);
    }
}

TEST_F(AttackPlanes, ASteeredDroneTurnsToItsPointWhileItsBodyKeepsItsHeading) {
    auto plane = bring("Drone_Quad");
    auto drone = world().create("Drone");
    drone->setActive(false);
    auto move = drone->add<PBRDroneMove>();
    move->botNet = plane;
    move->rotaBody = world().create("Body");
    move->rotaBody->setParent(drone.get());
    move->saveAngleY = 20;
    drone->setActive(true);
    // The condition ends in false on purpose: the drone is steered again at every check for the
    // full three seconds, and the result is ignored.
    within(3, [&] { return move->RotaOnMoveDrone({50, 0, 0}), false; });
    // The point lies along x, a quarter turn from the z axis that counts as forward, hence 90
    // degrees. The body hangs below the drone and must still read its saved 20, so it has to turn
    // back by 70 against its parent.
    EXPECT_NEAR(drone->eulerAngles().y, 90, 0.1);
    EXPECT_NEAR(move->rotaBody->eulerAngles().y, 20, 0.1);
}

TEST_F(AttackPlanes, AFormationClosesItsRanksAndFallsWithItsLeader) {
    auto leader = bring("Flight_Torpedo");
    ASSERT_EQ(named("Plane_Torpedo").size(), 3u);
    blast(*named("Plane_Torpedo").front());
    wait(4.5);
    // The two that are left must stand seven metres to either side of the middle; abs lets one
    // check serve for both.
    for (auto& plane : named("Plane_Torpedo"))
        EXPECT_NEAR(std::abs(plane->object()->localPosition().x), 7, 0.5);
    EXPECT_FALSE(leader->Dead);

    blast(*leader);
    wait(0.5);
    EXPECT_TRUE(living().empty());
    // Kills are not cleared in between, so the plane lost at the beginning counts too.
    EXPECT_EQ(kills[int(EnemyType::Bomber)], 4) << "together they earn a medal";
}

TEST_F(AttackPlanes, ADiveBomberRollsAwayOnlyFromAMissileThatItDoesNotFace) {
    auto plane = bring("Plane_Diver");
    auto missile = world().create("Missile");
    // Puts the missile at a point in the plane's own coordinates, z being ahead and x to the side,
    // and announces it. Evasion shows as a gap of more than 500 metres between legal and the
    // plane's object.
    auto evades = [&](Vec3 from) {
        missile->setPosition(plane->object()->toWorld(from));
        plane->SocketO_OnIsTargetOfRocket->Publish(missile);
        wait(0.1);
        return distance(plane->legal->position(), plane->object()->position()) > 500;
    };
    // The missile ahead comes first, because a roll lasts up to three seconds and would still show
    // in the next check.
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
    // One of four is gone, so three quarters must be left: a full bar of 1000 would stand at 750,
    // give or take 2.
    EXPECT_NEAR(leader->Health, full * 0.75, 2);
    damageTaken = 0;
    EXPECT_TRUE(within(60, [&] { return damageTaken > 0; })) << "the others fight on";
}

TEST_F(AttackPlanes, ADiveBombersCargoFliesAtThePlayerAndCanBeShotDown) {
    auto plane = bring("Plane_Diver");
    auto bombs = [&] {
        auto units = living();
        std::erase(units, plane);
        return units;
    };
    ASSERT_TRUE(within(60, [&] { return bombs().size() == 3; }));
    // Keeps its own list, since a bomb that dies drops out of the living and could no longer be
    // asked how it ended.
    auto dropped = bombs();
    film("dropped", dropped[1], 3, 0.7);
    shoot(*dropped[0]);
    EXPECT_TRUE(dropped[0]->Dead);
    for (auto& bomb : {dropped[1], dropped[2]}) {
        Vec3 last;
        // The place is noted at each check while the bomb lives. Dead is asked first, so last
        // keeps the position from just before the end.
        EXPECT_TRUE(within(12, [&] { return bomb->Dead || (last = placeOf(*bomb), false); }));
        EXPECT_LT(distance(last, PlayerManager::myPlayer->position()), 10);
    }
}

TEST_F(AttackPlanes, AFightersRocketsHurtAndALoopFollowsThem) {
    auto plane = bring("Plane_Fighter");
    // Times the pause from the end of one run signal to the start of the next, with the given fire
    // style. The signal has to be seen on, off and on again, in this order, or the time would
    // start in the middle of a run.
    auto secondsToNextRun = [&](List<float> style) {
        plane->Stats()->FireStyle = style;
        EXPECT_TRUE(comesToShow(plane, "RunSignal"));
        damageTaken = 0;
        EXPECT_TRUE(comesToShow(plane, "RunSignal", false));
        double over = world().exactTime();
        EXPECT_TRUE(comesToShow(plane, "RunSignal"));
        EXPECT_GT(damageTaken, 0) << style[1];
        return world().exactTime() - over;
    };
    // The two are worked out from left to right, so the plane flies its run with guns before the
    // one with rockets.
    double afterGuns = secondsToNextRun({1, 0}), afterRockets = secondsToNextRun({0, 1});
    EXPECT_GT(afterRockets, afterGuns * 1.5);
}

TEST_F(AttackPlanes, AnAttackPlaneShootsDownTheMissileThatFollowsIt) {
    auto plane = bring("Jet_Single");
    auto missile = lockOn(plane);
    missile->setPosition(plane->object()->toWorld({0, 0, -100}));
    bool met = within(10, [&] {
        constexpr float Speed = 60;  // metres a second
        // The test moves the missile itself, by speed times frame time, so that it closes in at
        // the same pace whatever the length of a frame.
        missile->setPosition(moveToward(missile->position(), placeOf(*plane), Speed * world().frameTime()));
        return !missile->isActive() || distance(missile->position(), placeOf(*plane)) < 8;
    });
    // The wait also ends when the missile gets within eight metres, which would be a failure; only
    // one that has been switched off was shot down.
    EXPECT_TRUE(met && !missile->isActive());
}

TEST_F(AttackPlanes, ACalledBomberDropsAsManyBombsAsItIsGiven) {
    auto leader = bring("Flight_Swarm")->object();
    leader->get<PBRDroneGroup>()->setEnabled(false);  // or it calls one, too
    auto call = leader->get<CallFighterDropBomb>();
    // The second round asks for none, which shows that the number is followed and that nothing is
    // left over from the round before.
    for (int bombs : {2, 0}) {
        call->numberBombDrops = bombs;
        call->SpawmFighter();
        EXPECT_EQ(launchedIn(7), bombs);
    }
}

// It flies five metres in a frame of a twentieth.
TEST_F(AttackPlanes, ACalledBomberHurtsAlikeAtEveryFrameRate) {
    auto leader = bring("Flight_Swarm")->object();
    leader->get<PBRDroneGroup>()->setEnabled(false);  // nobody else fires
    auto call = leader->get<CallFighterDropBomb>();
    std::map<int, int> hurt;  // by frames a second
    for (int frames : {20, 60, 120}) {
        program->setStep(1. / frames);
        damageTaken = 0;
        for (int run = 0; run < 3; ++run) {
            // The call is put off by half a second and each run takes 7.5, which leaves the bomber
            // seven seconds, as in the test above.
            call->callLater({call, &CallFighterDropBomb::SpawmFighter}, 0.5f);
            wait(7.5);
        }
        hurt[frames] = damageTaken;
    }
    // Without this the two comparisons below would also hold if no bomb hurt at any rate, as zero
    // equals zero.
    EXPECT_GT(hurt[60], 0);
    EXPECT_EQ(hurt[20], hurt[60]);
    EXPECT_EQ(hurt[120], hurt[60]);
}

TEST_F(AttackPlanes, ALaserDroneThatIsMadeToMarkThePlayerFiresItsBurstAnew) {
    bring("Flight_Swarm");
    auto drone = named("Drone_Laser").at(0);
    ASSERT_TRUE(comesToShow(drone, "GunFire"));
    drone->object()->get<DroneScifiMove>()->ShowLaser();
    // Checked with no time passing after the call, so marking the player must cut the burst off at
    // once; it then has half a second to begin again.
    EXPECT_FALSE(shows(drone, "GunFire"));
    EXPECT_TRUE(within(0.5, [&] { return shows(drone, "GunFire"); }));
}

}
}
