// The tricks of tanks and of armoured cars that come in company.
#include "VehicleTest.h"
#include "battle/enemies/hub/FlameThrow.h"
#include "battle/enemies/shared/RocketPanzerwerfer.h"
#include "battle/enemies/squads/DoorRocketeer.h"
#include "battle/enemies/squads/Dragoons.h"
#include "battle/enemies/squads/FragmentShield.h"
#include "battle/enemies/squads/MissileEscort.h"
#include "battle/enemies/squads/RiderCars.h"
#include "battle/enemies/squads/WheeledGuns.h"
#include "battle/enemies/vehicles/CargoRockets.h"
#include "config/model/Skills.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavSurface.h"
#include "engine/navigation/Navigation.h"
#include "engine/view/ParticleSystem.h"

namespace game {
namespace {

using Armour = VehicleTest;

TEST_F(Armour, AHitTakesNoMoreThanTheRestOfAStage) {
    auto tank = bring("Tank_Assault");
    const int third = tank->Health / 3;
    // With 900 health a hit of 890 stops at 600, and the next one, of 590, stops at 300. Only when
    // the second stage has ended does the body take damage at full scale.
    hurt(tank, tank->Health - 10);
    EXPECT_EQ(tank->Health, 2 * third);
    EXPECT_LT(tank->Stats()->BodyScaleDamage, 1);
    hurt(tank, tank->Health - 10);
    EXPECT_EQ(tank->Health, third);
    EXPECT_EQ(tank->Stats()->BodyScaleDamage, 1);
    hurt(tank, third);
    EXPECT_TRUE(tank->Dead);
}

TEST_F(Armour, TheHitThatKillsItStillEndsItsStage) {
    auto tank = bring("Tank_Assault");
    hurt(tank, tank->Health - 10);
    // A hit for all the health that is left is not held back at the end of a stage: at 600 of 900,
    // one of 600 kills at once. The stage must still be closed then, so the Blaze is out shortly
    // after.
    hurt(tank, tank->Health);
    EXPECT_TRUE(tank->Dead);
    EXPECT_TRUE(shows(tank, "Blaze"));
    wait(0.3);
    EXPECT_FALSE(shows(tank, "Blaze"));
}

TEST_F(Armour, TheBodyIsCoveredUntilTheLastPlateIsOff) {
    auto tank = bring("Boss_StonePike");
    for (int plate = 0; plate < 3; ++plate) {
        // Checked before each of the three plates goes, so losing one or two must not change the
        // scale.
        EXPECT_FLOAT_EQ(tank->Stats()->BodyScaleDamage, 0.1f);
        breakOff(tank, plate);
    }
    EXPECT_EQ(tank->Stats()->BodyScaleDamage, 1);
}

TEST_F(Armour, TheLastGuardianOpensWithAFlareAndThrowsItsHookAtTwoStopsInFour) {
    auto tank = bring("Boss_StonePike");
    ASSERT_TRUE(comesToShow(tank, "Flare"));
    film("flare", tank, 2, 0.5, 40);
    EXPECT_EQ(salvoOf(tank, "AimSignal"), 2);
    hurtTo(tank, 0.5f);
    wait(1);
    // The rope has no flag to ask for; the Hook's distance along its own z tells that it has been
    // thrown.
    auto ropeIsOut = [&] { return partOf(tank, "Hook")->localPosition().z > 5; };
    std::string stops;  // the shells of each, or "h"
    while (stops.size() < 4) {
        ASSERT_TRUE(within(90, [&] { return ropeIsOut() || shows(tank, "AimSignal"); })) << stops;
        // Adds one character for each stop, so "3hh3" means three shells, two throws of the hook
        // and three shells again.
        stops += ropeIsOut() ? "h" : std::to_string(salvoOf(tank, "AimSignal"));
        // Filming also lets time go by, so the same throw is not taken for the next stop.
        if (stops.back() == 'h') film("hook", tank, 3, 1.3, 30);
    }
    EXPECT_EQ(stops, "3hh3");
}

TEST_F(Armour, TheHowitzerLosesItsGunAndFiresThreeShellsWhenBadlyHurt) {
    auto tank = bring("Armour_Siege");
    EXPECT_EQ(salvoOf(tank, "AimSignal"), 1);
    hurtTo(tank, 0.3f);
    EXPECT_TRUE(shows(tank, "Cupola"));
    // Being at 0.3 is not enough to lose the Cupola. It is the next hit, even of 1, that takes it
    // off.
    hurt(tank, 1);
    EXPECT_FALSE(shows(tank, "Cupola"));
    EXPECT_EQ(salvoOf(tank, "AimSignal"), 3);
}

TEST_F(Armour, AShockDisarmsTheRefinersTurretButNotItsFlame) {
    auto tank = bring("Boss_Refiner");
    shock(tank);
    // Nothing may be launched up to the moment the Flame shows. Since nothing flies afterwards
    // either, the damage can be put down to the flame.
    EXPECT_EQ(launchedUntil([&] { return shows(tank, "Flame"); }), 0);
    film("refiner", tank, 3, 0.9, 50);
    EXPECT_GT(damageTaken, 0);
    EXPECT_EQ(launchedIn(20), 0);
}

TEST_F(Armour, TheScoutTankHitsTenTimesInFiveSecondsAndThenRestsAsLong) {
    auto tank = bring("Tank_Panzer-IB");
    int hits = 0;
    tank->Fire->AddListener([&] { ++hits; });
    for (int burst = 1; burst <= 3; ++burst) {
        // Waits for the gun to start and then to stop, so a whole burst lies behind each count.
        // The 4.5 that follow fall within the rest, so the total must stay at 10, 20 and 30.
        ASSERT_TRUE(comesToShow(tank, "GunFire"));
        ASSERT_TRUE(comesToShow(tank, "GunFire", false));
        wait(4.5);
        EXPECT_EQ(hits, 10 * burst);
    }
}

TEST_F(Armour, TheFlameTankThrowsFireOnlyAfterItsShells) {
    auto tank = bring("Tank_Flame");
    EXPECT_EQ(launchedUntil<FlameSpray>([&] { return shows(tank, "AimSignal"); }), 0);
    EXPECT_EQ(salvoOf(tank, "AimSignal"), 2);
    ASSERT_TRUE(within(120, [] { return bool(world().find<FlameSpray>()); }));
    film("flame", tank, 4, 0.3, 24);

    ASSERT_TRUE(within(5, [] { return bool(world().find<FlameBurn>()); }));
    // Taken before the tank is blasted, because the fire on the ground has to outlast the tank: it
    // still burns 1.5 later and goes out once Flame->Time has passed as well.
    auto flames = world().find<FlameBurn>()->listParticle.first();
    blast(*tank);
    wait(1.5);
    if (takesPictures()) picture("trick-burning-ground.png");
    EXPECT_TRUE(flames->isPlaying());
    wait(tank->Stats()->Flame->Time);
    EXPECT_FALSE(flames->isPlaying());
}

TEST_F(Armour, TheMissileTankGoesForThePlayersHelicopterWhileThereIsOne) {
    constexpr int AllyHelicopter = 65;
    auto tank = bring("Tank_Missiles");
    // Enough health to keep the tank alive through everything up to the last salvo.
    tank->Health = tank->Stats()->health = 1'000'000;
    auto helicopter = spawn(AllyHelicopter, ahead(20) + Up * 20.f);
    const int unhurt = helicopter->Health = 100'000;
    // Counts just the RocketPanzerwerfer kind. None may go up while the helicopter is there, and
    // four do once it is gone.
    EXPECT_EQ(salvoOf<RocketPanzerwerfer>(tank, "AimSignal"), 0);
    film("at-helicopter", helicopter, 3, 0.5, 30);
    wait(3);
    EXPECT_LT(helicopter->Health, unhurt);
    blast(*helicopter);
    EXPECT_EQ(salvoOf<RocketPanzerwerfer>(tank, "AimSignal"), 4);
}

TEST_F(Armour, ALobbedRocketComesDownAtThePlayerAlsoFromANearStop) {
    constexpr float NearestStop = 55;
    auto tank = bring("Tank_Missiles");
    auto tube = world().create("Tube");
    tube->setPosition(ahead(NearestStop) + Up * 2.f);
    tube->lookAt(PlayerManager::myPlayer->position());
    // Turns the tube steeply away from the straight line to the player, so the rocket can reach
    // him only by coming round in its flight.
    tube->rotate({-70, 0, 0});
    ASSERT_TRUE(CargoRockets::Lob(CargoRockets::Of(*tank), *tank, *tube, 0));
    // The rocket is a unit as well, and its death marks the end of the flight.
    auto rocket = all<RocketPanzerwerfer>().at(0)->botNet;
    ASSERT_TRUE(within(20, [&] { return rocket->Dead; }));
    EXPECT_LT(distance(rocket->object()->position(), ahead(0)), 9);
}

TEST_F(Armour, NearlyDestroyedTheRamTankBlowsItselfUpAtTheTurret) {
    auto tank = bring("Tank_Ram");
    // Leaves a twentieth: 50 of 1000. No further hit follows, so the tank's death must be its own
    // doing.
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
    // One point more than the car has. It is knocked out and begins to recover instead of being
    // lost.
    hurt(cars[0]->botNet, full + 1);
    film("knocked-out", cars[0]->botNet, 2, 7);
    EXPECT_TRUE(cars[0]->IsRecovering());
    ASSERT_TRUE(within(2, [&] { return !cars[0]->IsRecovering(); }));
    wait(5);
    // The half is rounded up: 500 gives 250, and 501 gives 251.
    EXPECT_EQ(cars[0]->GetCurrentHeal(), (full + 1) / 2) << "its pool has run dry meanwhile";

    // All three are hit with no time in between, so none can recover while the others hold out,
    // and the squad falls.
    for (auto& car : cars) hurt(car->botNet, full + 1);
    EXPECT_TRUE(squad->Dead);
    EXPECT_TRUE(within(2, [] { return living().empty(); }));
}

TEST_F(Armour, AWheeledGunMendsItselfFromAPoolThatThreeLocksClose) {
    auto unit = bring("Armour_WheeledGun");
    auto car = unit->object()->get<PanhardAML90Move>();
    const int full = car->GetCurrentHeal();
    for (int locks = 0; locks < 3; ++locks) lockOn(unit);
    // A hit for exactly what the car has brings it to 0 but does not kill it. With three locks on
    // it, it must still be at 0 after 18.
    hurt(unit, full);
    wait(18);
    EXPECT_EQ(car->GetCurrentHeal(), 0);
    car->SetOverLoad();
    EXPECT_EQ(wayIn(2.9, unit), 0);
    EXPECT_EQ(salvoOf(unit, "AimSignal"), 3);
    wait(50);
    // Two fifths, rounded up: 500 gives 200, and 501 gives 201. After that, one point more than it
    // has kills it for good.
    EXPECT_EQ(car->GetCurrentHeal(), (2 * full + 4) / 5);
    hurt(unit, car->GetCurrentHeal() + 1);
    EXPECT_TRUE(unit->Dead);
}

TEST_F(Armour, TheDragoonThatIsLeftHeals) {
    auto pair = bring("Squad_Dragoons");
    auto cars = all<SherpaRWSCamoMove>();
    ASSERT_EQ(cars.size(), 2u);
    auto left = cars[1]->botNet;
    hurt(left, 300);
    const int wounded = left->Health;
    // The pair's health is the sum of both cars. With 1000 each, the hit one has 700 and the pair
    // 1700, which is 2 * 700 + 300.
    EXPECT_EQ(pair->Health, 2 * wounded + 300);
    wait(3);
    // No healing as long as the partner lives; the same wait after its death must bring some.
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
    // Looked up while it still hangs on the scout, so its place can be followed once it has broken
    // off.
    auto plate = partOf(scout, "PlateLeft");
    breakOff(scout, 0);
    film("plate", scout, 2, 0.5);
    EXPECT_GT(distance(plate->position(), placeOf(*scout)), 3);
    blast(*scout);
    EXPECT_FALSE(within(3.5, [] { return living().empty(); })) << "its round could end before he is out";
    EXPECT_EQ(all<FragmentShieldScript>().size(), 3u);
    // Cleared so that what counts from here on was done after the scout's death, by the man behind
    // the shields.
    damageTaken = 0;
    EXPECT_TRUE(within(30, [&] { return damageTaken > 0; }));
    look("trick-shields", placeOf(*scout));
}

TEST_F(Armour, OnASlopeOnlyTheBodyTilts) {
    auto tank = bring("Tank_Assault");
    float itself = 0, body = 0;
    within(25, [&] {
        itself = std::max(itself, std::abs(tank->object()->forward().y));
        body = std::max(body, std::abs(partOf(tank, "Body")->forward().y));
        // Never satisfied on purpose: the check then runs for the whole 25 seconds and records the
        // steepest tilt of each.
        return false;
    });
    EXPECT_LT(itself, 0.001f) << "or the body would tilt twice";
    EXPECT_GT(body, 0.01f);
}

TEST_F(Armour, HeLeavesShieldsThatAreOutOfThePlayersSight) {
    auto scout = bring("Armour_Scout");
    wait(6);
    blast(*scout);
    ASSERT_TRUE(within(10, [] { return all<FragmentShieldScript>().size() == 3; }));
    const Vec3 shields = placeOf(*all<FragmentShieldScript>()[1]->botNet),
               eye = PlayerManager::myPlayer->position();
    auto wall = world().create("Wall");
    // A fifth of the way from the shields to the player's eye: 10 in front of them when he is 50
    // away. Turned to face him, the wall is 40 wide and high, and blocks the view between them.
    wall->setPosition(lerp(shields, eye, 0.2f));
    wall->setRotation(lookRotation(eye - shields));
    wall->add<BoxCollider>()->setSize({40, 40, 1});
    auto rider = named("Soldier_ShieldRider").at(0);
    EXPECT_TRUE(within(60, [&] { return distance(placeOf(*rider), shields) > 20; }));
}

TEST_F(Armour, TheEscortsCircleEachOtherAndOnlyThenMayOneRam) {
    bring("Squad_Missiles");
    auto cars = all<SherpaRWSMove>();
    ASSERT_EQ(cars.size(), 2u);
    auto one = cars[0]->botNet, other = cars[1]->botNet;
    ASSERT_TRUE(comesToShow(one, "DriftSmoke"));
    EXPECT_TRUE(shows(other, "DriftSmoke"));
    auto between = [&] { return lerp(one->object()->position(), other->object()->position(), 0.5f); };
    // Fixed at the start of the drift. Two cars that circle each other keep the point between them
    // near it, though each one moves on all the time.
    const Vec3 centre = between();
    // Broken off while they still circle, so the car has its reason to ram but must wait for the
    // end of the drift.
    breakOff(one, 0);
    for (int i = 0; i < 8; ++i) {
        look("trick-drift-" + std::to_string(i), centre, 40);
        EXPECT_GT(wayIn(1, one), 2);
        EXPECT_LT(distance(between(), centre), 8);
    }
    EXPECT_FALSE(cars[0]->IsRamming());
    ASSERT_TRUE(within(40, [&] { return one->Dead; }));
    EXPECT_LT(distance(placeOf(*one), PlayerManager::myPlayer->position()), 15);
    EXPECT_FALSE(other->Dead);
    // The car that is left fires its own rockets at once, and both must be of the snake kind.
    cars[1]->SpawmRocket();
    EXPECT_EQ(std::ranges::count(world().findAll<RocketMove>().span(), RocketKind::SnakeRoket,
                                 [](auto& rocket) { return rocket->kind; }),
              2);
}

TEST_F(Armour, TheMissileTruckFiresAllTubesWhenBadlyHurtAndDefendsItselfUntilItsGunIsOff) {
    auto truck = bring("Armour_Missiles");
    EXPECT_EQ(salvoOf(truck, "AimSignal"), 1);
    auto missile = lockOn(truck);
    // The missile goes inactive when the truck's defence has dealt with it. After the gun is off,
    // a second one must stay active for the same 4 seconds.
    EXPECT_TRUE(within(4, [&] { return !missile->isActive(); }));
    breakOff(truck, 0);
    truck->Stats()->timeToExplosion = 1000;
    hurtTo(truck, 0.3f);
    EXPECT_EQ(salvoOf(truck, "AimSignal"), 4);
    wait(10);
    missile = lockOn(truck);
    EXPECT_FALSE(within(4, [&] { return !missile->isActive(); }));
}

TEST_F(Armour, ATruckThatHasGotBehindAWallFindsANewWay) {
    auto truck = bring("Armour_Missiles");
    auto move = truck->object()->get<Xe_TruckUniversalMissileMove>();
    const Vec3 start = truck->object()->position();
    Vec3 goal;
    // Moves the goal onto ground that can be driven on, looking no further than 5 from a point 50
    // towards the player.
    ASSERT_TRUE(navigation::nearest(moveToward(start, ahead(0), 50), 5, goal));
    truck->object()->lookAt(goal);
    move->SetBotMove(goal);

    // Set up after the truck has its goal, so the way already chosen is cut off. At 0.4 it stands
    // about 20 along a way of 50.
    auto wall = world().create("Wall");
    wall->setPosition(lerp(start, goal, 0.4f));
    wall->lookAt(goal);
    wall->add<NavObstacle>()->size = {16, 10, 2};
    EXPECT_TRUE(within(40, [&] { return distance(truck->object()->position(), goal) < 8; }));
}

TEST_F(Armour, TheSaltWagonParksToUnloadDrivesOnAndLosesItsDoors) {
    auto truck = bring("Boss_SaltWagon");
    auto seated = all<OnBotSitOnATVDead>();
    ASSERT_EQ(seated.size(), 4u);
    auto shot = seated[0]->botNet;
    blast(*shot);
    EXPECT_FALSE(shot->object()->parent());
    film("thrown-off", truck, 3, 0.4);

    auto agent = truck->object()->get<NavAgent>();
    ASSERT_TRUE(comesToShow(truck, "Obstacle"));
    // Parked, the truck shows its Obstacle and keeps its agent off. Those still seated must have
    // got down by the end of this wait.
    EXPECT_FALSE(within(3, [&] { return agent->isEnabled(); }));
    EXPECT_TRUE(all<OnBotSitOnATVDead>().empty());
    ASSERT_TRUE(comesToShow(truck, "Obstacle", false));
    EXPECT_GT(wayIn(4, truck), 3);

    // Taken while the truck still holds it: afterwards it has no parent and could not be found
    // below the truck.
    auto door = partOf(truck, "LostDoorR");
    hurtTo(truck, 0.5f);
    EXPECT_FALSE(shows(truck, "DoorR"));
    EXPECT_TRUE(door->isActive() && !door->parent());
    film("doors", truck, 3, 0.4);
    blast(*truck);
    EXPECT_TRUE(all<BlueOnATVMove>().empty());
    film("burn-out", truck, 5, 1.9);
    EXPECT_TRUE(shows(truck, "Gutted"));
}

TEST_F(Armour, TheSaltWagonsRocketeerStepsOutToFireAndIsBackBeforeTheDoorIsShut) {
    auto truck = bring("Boss_SaltWagon");
    auto isOutside = [&](const Ref<BlueOnATVMove>& man) {
        constexpr float SideOfCab = 1.9f;  // metres
        // Measured in the frame of the swaying body, so neither the truck's course nor its rocking
        // counts. The absolute value covers both sides.
        return std::abs(partOf(truck, "Sway")->toLocal(placeOf(*man->botNet)).x) > SideOfCab;
    };
    auto anyOutside = [&] { return std::ranges::any_of(all<BlueOnATVMove>(), isOutside); };
    auto doorsShut = [&] {
        // The doors count as shut when both have the same local rotation, to within 1 degree.
        return angleBetween(partOf(truck, "DoorL")->localRotation(),
                            partOf(truck, "DoorR")->localRotation()) < 1;
    };
    ASSERT_TRUE(within(120, anyOutside));
    EXPECT_FALSE(doorsShut());
    if (takesPictures()) film("door-rocket", truck, 6, 0.2, 11);
    // Filming takes up the time in which the rocket is launched, so the count is made only when no
    // pictures are taken. It ends when nobody is outside, and the doors must still be open then.
    if (!takesPictures()) EXPECT_EQ(launchedUntil([&] { return !anyOutside(); }), 1);
    EXPECT_FALSE(doorsShut());
}

}
}
