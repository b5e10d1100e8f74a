// The tricks of the cars that fight with a turret, and of the guardian with two.
#include "VehicleTest.h"
#include "battle/enemies/shared/BackpackRocket.h"
#include "battle/enemies/shared/PreventPlayerRocket.h"
#include "battle/enemies/shared/RocketPanzerwerfer.h"
#include "battle/enemies/vehicles/ArmouredCars.h"
#include "battle/enemies/vehicles/BoxerCRV.h"
#include "battle/weapon/Grenade.h"
#include "config/model/Turrets.h"
#include "engine/view/ModelRenderer.h"

namespace game {
namespace {

using TurretCars = VehicleTest;

TEST_F(TurretCars, TheLaserCarDiesWithItsCell) {
    auto car = bring("Car_Laser");
    ASSERT_TRUE(within(60, [&] { return damageTaken > 0; }));
    film("laser", car, 1, 0, 24);
    // So much health that the car cannot die of the damage itself; its death must come from losing
    // the part.
    car->Health = 9000;
    breakOff(car, 0);
    EXPECT_TRUE(car->Dead);
}

TEST_F(TurretCars, WithoutALaserItFiresABurstAndThenOneRocket) {
    auto car = bring("Car_Laser");
    // Set before the car reaches its first stop, so that its very first attack is already the one
    // with the gun.
    car->object()->get<CyberpunkTechnicalMove>()->isSciFi = false;
    ASSERT_TRUE(comesToShow(car, "GunFire"));
    int hits = 0;
    car->Fire->AddListener([&] { ++hits; });
    EXPECT_EQ(launchedUntil([&] { return !shows(car, "GunFire"); }), 0);
    EXPECT_EQ(hits, 4);
    EXPECT_EQ(salvoOf(car, "Signal"), 1);
}

TEST_F(TurretCars, TheLancerShootsDownOneMissileOnceItIsNear) {
    auto car = bring("Armour_Lancer");
    auto first = lockOn(car, 200);
    // The missile is still far off, so no rocket may rise yet; it is then put 25 metres above the
    // car, and two must go up.
    EXPECT_EQ(launchedIn(1), 0);
    first->setPosition(placeOf(*car) + Up * 25.f);
    EXPECT_EQ(launchedUntil([&] { return !first->isActive(); }), 2);
    // The pause shows that the one interception is spent for good and does not come back with
    // time.
    wait(11);
    auto second = lockOn(car);
    EXPECT_FALSE(within(4, [&] { return !second->isActive(); }));
}

TEST_F(TurretCars, AMissileOfThePlayersOwnIsMetInTheAir) {
    auto car = bring("Armour_Missiles");  // the launcher of its region is a guided one
    ASSERT_TRUE(comesToShow(car, "AimSignal"));
    Ref<SceneObject> missile;
    // The car itself is told which missile is after it, and that is how the test gets hold of the
    // player's own.
    car->SocketO_OnIsTargetOfRocket->AddListener([&](Ref<SceneObject> it) { missile = it; });
    aimAt(placeOf(*car));
    wait(1);
    Input::get().press(Key::Space);
    ASSERT_TRUE(within(5, [&] { return bool(missile); }));
    ASSERT_TRUE(within(4, [&] { return !missile->isActive(); }));
    // The missile must have ended well away from the car; one that hit it would be inactive too.
    EXPECT_GT(distance(missile->position(), placeOf(*car)), 10);
}

TEST_F(TurretCars, TwoLocksBeforeTheFirstSalvoCostTwoInterceptionsAndBothMeetTheNewerMissile) {
    auto car = bring("Armour_Box");
    car->object()->get<PreventPlayerRocket>()->TimesPrevent = 2;
    // The order matters: the locks are made from left to right, so newer is the later one.
    auto older = lockOn(car), newer = lockOn(car, 40);
    // Two interceptions of two rockets each, all sent after the newer missile, which is why the
    // older still flies at the end. The third finds no interception left.
    EXPECT_EQ(launchedUntil([&] { return !newer->isActive(); }), 4);
    wait(11);
    auto third = lockOn(car);
    wait(4);
    EXPECT_TRUE(older->isActive() && third->isActive());
}

TEST_F(TurretCars, TheMaulChargesAtItsThirdStopAndOverloadsAfterItsFifth) {
    auto car = bring("Armour_Maul");
    const int armour = car->Stats()->armorBody;
    std::string attacks;
    // One letter for each attack, g for the gun and L for the laser. Steam ends the loop, and the
    // limit of six keeps a car that does not overload from running it for ever.
    while (!shows(car, "Steam") && attacks.size() < 6) {
        ASSERT_TRUE(within(90, [&] { return shows(car, "GunFire") || shows(car, "LaserCharge"); }));
        attacks += shows(car, "GunFire") ? "g" : "L";
        // Damage is counted anew for each attack, so the 500 below belong to the laser alone.
        damageTaken = 0;
        if (attacks.back() == 'L') film("charge", car, 4, 1.75, 24);
        ASSERT_TRUE(comesToShow(car, "Signal", false));
        if (attacks.back() == 'L') EXPECT_NEAR(damageTaken, 500, 10) << "but for the player's armour";
    }
    EXPECT_EQ(attacks, "ggLgg");
    film("overload", car, 2, 0.5);
    // Armour is halved only while the car steams and stands still; a little later it is whole
    // again and the car drives on.
    EXPECT_EQ(car->Stats()->armorBody, armour / 2);
    EXPECT_EQ(wayIn(1.5, car), 0);
    wait(1);
    EXPECT_EQ(car->Stats()->armorBody, armour);
    EXPECT_GT(wayIn(4, car), 2);
}

TEST_F(TurretCars, TheMaulOverloadsByAHeavyHitAfterThreeLocksAndByAShockWhileItCharges) {
    auto car = bring("Armour_Maul");
    // Enough health for all the hits below, so that the overload cannot be mistaken for the car's
    // end.
    car->Health = 100'000;
    for (int locks = 1; locks <= 3; ++locks) {
        lockOn(car);
        // A hit of 250 is still too light even after the third lock, and a shock does nothing
        // while the car is not charging. Only 251 together with three locks brings the steam.
        hurt(car, 250);
        shock(car);
        EXPECT_FALSE(shows(car, "Steam"));
        hurt(car, 251);
        EXPECT_EQ(shows(car, "Steam"), locks == 3);
    }
    ASSERT_TRUE(within(180, [&] { return shows(car, "LaserCharge"); }));
    // Well into the charge, so the shock has something to break off; the beam must then not reach
    // the player.
    wait(4);
    shock(car);
    damageTaken = 0;
    wait(2.5);
    EXPECT_TRUE(shows(car, "Steam"));
    EXPECT_EQ(damageTaken, 0);
}

TEST_F(TurretCars, TheScoutBacksUpUntilThePlayerIsAhead) {
    auto car = bring("Armour_Car");
    SceneObject& body = *car->object();
    Vec3 before = body.position();
    float backwards = 0;
    within(120, [&] {
        // Old place minus new place points against the movement, so its part along the car's front
        // is positive only in reverse. Driving back from 10 to 9.5 adds 0.5; driving forward gives
        // a negative value, which max turns into 0.
        backwards +=
            std::max(dot(std::exchange(before, body.position()) - body.position(), body.forward()), 0.f);
        return backwards > 2;
    });
    EXPECT_GT(backwards, 2);
    ASSERT_TRUE(comesToShow(car, "Signal"));
    // Height is taken out, so the angle is measured across the ground.
    const Vec3 toPlayer = (PlayerManager::myPlayer->position() - body.position()) * Vec3(1, 0, 1);
    EXPECT_LT(angleBetween(partOf(car, "Turret")->forward(), toPlayer), 65);
}

// Driving on to the player would take them onto his turret.
TEST_F(TurretCars, TheScoutKeepsItsDistance) {
    constexpr int ArmouredCar = 49, AtOnce = 4, Lives = 3;
    startWithout("unit-Armour_Car");
    float nearest = 1000;
    for (int life = 0; life < Lives; ++life) {
        for (int i = 0; i < AtOnce; ++i) spawn(ArmouredCar);
        // The condition stays false to use the full 100 seconds; the nearest approach of any
        // living car in all three rounds is kept.
        within(100, [&] {
            for (auto& car : living()) nearest = std::min(nearest, distance(placeOf(*car), ahead(0)));
            return false;
        });
        for (auto& car : living()) blast(*car);
        wait(8);
    }
    EXPECT_GT(nearest, 12);
}

TEST_F(TurretCars, OneWhoseObjectServesAgainFiresAtItsOwnPace) {
    constexpr int WheeledGun = 48;
    startWithout("unit-Armour_WheeledGun");
    auto slower = make<EnemyStats>();
    slower->TurretAttribute = make<TurretAttribute>();
    slower->TurretAttribute->DelayAttack = 2;
    Ref<BotNetwork> first;
    for (auto [record, pause] : {std::pair{slower, 2.f}, {nullptr, 0.5f}}) {
        auto car = spawn(WheeledGun, BotManager::NoPlace, record);
        // In the first round this stores the car and compares it with itself; in the second it
        // demands that the same object has come back.
        EXPECT_EQ(car, first ? first : first = car);
        wait(0.5);
        EXPECT_EQ(car->object()->get<TurretCarMove>()->attackDelay, pause);
        blast(*car);
        // The object must be inactive before it can serve again, and being dead is not enough for
        // that.
        EXPECT_TRUE(within(30, [] { return onField().empty(); }));
        wait(0.5);
    }
}

// Its way, which only its own kind may touch.
struct Drive : CarMoveBase {
    // Naming the members through a derived struct gets past their protection, while the pointers
    // still belong to the base and so work on any CarMoveBase.
    static constexpr auto path = &Drive::m_Path;
    static constexpr auto corner = &Drive::pathIter;
    static constexpr auto seconds = &Drive::countTimeSpeedUp;
};

TEST_F(TurretCars, ACornerInsideItsTurningCircleIsNotCircledForEver) {
    auto unit = bring("Car_Laser");
    CarMoveBase& car = *unit->object()->get<CarMoveBase>();
    // More than 4.5 metres in half a second, over 9 metres a second: at a lower speed the car
    // might make the corner without trouble.
    ASSERT_TRUE(within(10, [&] { return wayIn(0.5, unit) > 4.5; }));
    const Vec3 here = car.object()->position();
    (car.*Drive::path).corners = {here, here + car.object()->right() * 5.f, ahead(40)};
    // Corner 1, the one 5 metres to its right, is where the car heads next.
    car.*Drive::corner = 1;
    car.*Drive::seconds = 20;
    EXPECT_TRUE(within(25, [&] { return shows(unit, "Signal"); })) << "it never comes to its stop";
}

TEST_F(TurretCars, TheLynxUnloadsBeforeItEverFires) {
    auto car = bring("Xe_GazTiger");
    EXPECT_EQ(launchedUntil([&] { return shows(car, "Signal"); }), 0);
    EXPECT_EQ(soldiers(), 3);
    EXPECT_EQ(salvoOf(car, "Signal"), 3);
}

TEST_F(TurretCars, TracksRunAsFarAsTheTankDrives) {
    auto tank = bring("Tank_Hatch");
    auto run = [&] { return partOf(tank, "Intact")->get<ModelRenderer>()->number("_Run"); };
    // The order matters: the run is read first, and only then do the 3 seconds of driving pass.
    const float before = run(), way = wayIn(3, tank);
    EXPECT_GT(way, 3);
    EXPECT_GT(run() - before, way * 4);  // links are short
}

TEST_F(TurretCars, TracksRunAgainstEachOtherWhileATankTurns) {
    auto tank = bring("Tank_Hatch");
    auto ahead = [&] { return partOf(tank, "Intact")->get<ModelRenderer>()->number("_Turn"); };
    const float before = ahead();
    // Turned in place by hand, so that the difference comes from the turning and not from a way
    // driven.
    tank->object()->rotate({0, 40, 0});
    frame();
    EXPECT_GT(ahead() - before, 3);
}

TEST_F(TurretCars, FurtherAxlesSteerAlong) {
    for (auto [model, wheel] : {std::pair{"Armour_Lancer", "RearL"}, {"Armour_Box", "SecondR"}}) {
        auto car = bring(model);
        EXPECT_TRUE(within(40, [&] {
            // deltaAngle brings the angle to a signed one, so a wheel at 350 degrees counts as 10
            // to the other side and not as 350.
            return std::abs(deltaAngle(0, partOf(car, wheel)->localEulerAngles().y)) > 3;
        })) << model;
    }
}

TEST_F(TurretCars, TheOrganLobsAllRocketsOfItsCargoAtEveryStop) {
    auto car = bring("Boss_CopperOrgan");
    for (int stop = 0; stop < 2; ++stop) EXPECT_EQ(salvoOf<RocketPanzerwerfer>(car, "Signal"), 5);
}

TEST_F(TurretCars, AHitBurstsOneTubeOfTheBatteryAndTheRestFireTwoRocketsEach) {
    auto car = bring("Armour_Battery");
    EXPECT_NEAR(car->Health, 5.368 * car->Stats()->health, 1);
    EXPECT_EQ(launchedUntil<BackpackRocket>([&] { return shows(car, "Alert"); }), 0);
    // Two rockets from each of four tubes; after two of them have burst, the last line expects 4.
    EXPECT_EQ(salvoOf<BackpackRocket>(car, "Signal"), 8);
    wait(2);
    EXPECT_FALSE(shows(car, "HealthBarTrans"));
    hurt(car, 20);
    EXPECT_TRUE(shows(car, "HealthBarTrans")) << "with its first wound";
    hurtTo(car, 3);
    // However large, a single hit bursts only one tube; the next one bursts at a hit of 1.
    EXPECT_TRUE(shows(car, "Burst1") && !shows(car, "Burst2"));
    hurt(car, 1);
    EXPECT_TRUE(shows(car, "Burst2") && !shows(car, "Burst3"));
    EXPECT_EQ(wayIn(1.9, car), 0);
    film("tubes", car, 1, 0);
    EXPECT_EQ(salvoOf<BackpackRocket>(car, "Signal"), 4);
}

TEST_F(TurretCars, TheBoxUnloadsAndFiresByTurnsAndStiffensWithoutItsGun) {
    auto car = bring("Armour_Box");
    const int armour = car->Stats()->armorBody;
    std::string stops;
    while (stops.size() < 3) {
        ASSERT_TRUE(within(90, [&] { return shows(car, "Obstacle") || shows(car, "Signal"); }));
        // A stop with a signal is noted by its number of rockets, one without as u, so "u2u" reads
        // as unload, two rockets, unload.
        stops += shows(car, "Signal") ? std::to_string(salvoOf(car, "Signal")) : "u";
        // Waiting until the obstacle is gone keeps the same stop from being noted twice.
        ASSERT_TRUE(comesToShow(car, "Obstacle", false));
    }
    EXPECT_EQ(stops, "u2u");
    EXPECT_EQ(living().size(), 1u + 2 * 3) << "two riflemen and a bandit at each";
    hurtTo(car, 0.3f);
    EXPECT_FALSE(shows(car, "RoofGun"));
    // One and a half times the armour, rounded up: 5 gives 16 / 2 = 8.
    EXPECT_EQ(car->Stats()->armorBody, (3 * armour + 1) / 2);
    // Cleared so that only what the car's own death credits is counted.
    kills.clear();
    blast(*car);
    EXPECT_EQ(kills[0], 0) << "those who are out are credited again";
}

TEST_F(TurretCars, TheTroopsOfABoxCountForNoQuotaIfItSaysSo) {
    auto car = bring("Armour_Box");
    // Set before the first stop, since it must be in force when the troops get out.
    car->object()->get<BoxerCRVSpawmBot>()->changeType = true;
    ASSERT_TRUE(within(90, [] { return living().size() > 1; }));
    EXPECT_EQ(living().at(1)->Stats()->Type, int(EnemyType::Uncounted));
}

TEST_F(TurretCars, ABoxWithoutTroopsWaitsAtItsFirstStop) {
    auto car = bring("Armour_Box");
    car->Stats()->CarryAttributes = nullptr;
    ASSERT_TRUE(comesToShow(car, "Obstacle"));
    // With nobody to unload, the car must neither drive on nor drop its obstacle.
    EXPECT_EQ(wayIn(8, car), 0);
    EXPECT_TRUE(shows(car, "Obstacle"));
}

TEST_F(TurretCars, TheCaravanUnloadsAgainAfterFourRocketAttacksAndLetsNoMissileThrough) {
    auto car = bring("Boss_Caravan");
    ASSERT_TRUE(within(90, [] { return soldiers() == 4; }));
    film("caravan-unloads", car, 2, 2, 22);
    // The first troops are removed, so that any soldiers counted later have come from a new
    // unloading.
    for (auto& unit : living())
        if (unit != car) blast(*unit);
    for (int attack = 0; attack < 4; ++attack) {
        EXPECT_EQ(salvoOf<Grenade>(car, "AimSignal"), 2);
        EXPECT_EQ(soldiers(), 0);
        auto missile = lockOn(car);
        // Each of the four rounds sends a missile, and each must be met: this car's interceptions
        // do not run out as the Lancer's do.
        EXPECT_TRUE(within(4, [&] { return !missile->isActive(); }));
        if (attack == 0) film("caravan-circles", car, 3, 1, 22);
    }
    // After the fourth attack soldiers must come out before any further rocket.
    EXPECT_EQ(launchedUntil<Grenade>([] { return soldiers() > 0; }), 0);
}

}
}
