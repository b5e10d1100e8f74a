// Soldiers who come by rope, bench or parachute, and what their helicopters do afterwards.
#include "UnitTest.h"
#include "battle/enemies/aircraft/MH6.h"
#include "battle/enemies/aircraft/Ropes.h"
#include "battle/enemies/shared/RocketMove.h"
#include "battle/enemies/shared/TUtilities.h"
#include "config/model/Damage.h"
#include "config/model/Maps.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "framework/util/Extensions.h"

namespace game {
namespace {

// These are record ids: spawn() takes them, and ofKind() compares them with Stats()->Id.
constexpr int RopeHeli = 33, TransportHeli = 34, Airliner = 38, ParaPlane = 43, BenchHeli = 51, ParaHeli = 54,
              SkidHeli = 53, CarrierHeli = 75, DrumPlane = 205;
constexpr int Rifleman = 1, Bandit = 111, ScriptedSoldier = 157, Canopy = 200, SkidGunner = 202,
              DoorGunner = 203, Bomb = 204, Drums = 206;

// Sorts the living units by kind and by whether they still hang on something, which is read from
// the parent of their object. A soldier with a parent counts as carried, on a bench, a rope or a
// canopy; one without has been let go. The tests wait on these groups instead of asking the
// aircraft how far its drop has come.
class AirTroopsTest : public UnitTest {
protected:
    void SetUp() override { startWithout(); }

    static Units ofKind(int kind) {
        auto units = living();
        std::erase_if(units, [&](auto& unit) { return unit->Stats()->Id != kind; });
        return units;
    }
    static Units soldiers(bool carried, int kind = Rifleman) {
        auto units = ofKind(kind);
        // Drops those whose state differs from the one asked for. Without a kind, this looks at
        // Riflemen alone, so Bandits and others must be named.
        std::erase_if(units, [&](auto& unit) { return bool(unit->object()->parent()) != carried; });
        return units;
    }
    static float heightOf(const Ref<BotNetwork>& unit) {
        Vec3 place = unit->object()->position();
        // The search starts 2 above the unit, so feet that are slightly sunk still find their
        // ground. Feet at 12 over ground at 3 give 9; where no ground is found it counts as 0, and
        // the result is simply the unit's y.
        return place.y - TUtilities::GroundBelow(place + Up * 2.f, 400, 1).value_or(Vec3(0)).y;
    }
    static bool shows(const Ref<BotNetwork>& unit, const char* part) {
        // The part must exist below the unit, for the result of the search is used at once.
        return unit->object()->findAnywhereBelow(part)->isActive();
    }
    static int rockets() {
        // Counts those in flight, so a rocket object that is not flying does not add to a salvo.
        return int(std::ranges::count_if(world().findAll<RocketMove>().span(), &RocketMove::IsFlying));
    }

    // With that cargo instead of its own: one of each kind.
    Ref<BotNetwork> spawnWith(int carrier, std::vector<int> kinds) {
        auto item = make<CarryAttribute>();
        item->Amount = 1;
        // A list of its own, filled with one entry per kind given. The same kind three times makes
        // three entries, and no kinds at all leave the carrier without cargo.
        item->BotStatConfig = List<Ref<BotSpawnConfig>>::empty();
        for (int kind : kinds) {
            item->BotStatConfig.add(make<BotSpawnConfig>());
            item->BotStatConfig.last()->StatId = kind;
            item->BotStatConfig.last()->WeightCount = 1;
        }
        auto extend = make<EnemyStats>();
        extend->CarryAttributes = {item};
        return spawn(carrier, BotManager::NoPlace, extend);
    }
    void clearField() {
        // Blasts at each check instead of once, so units that appear in the meantime are caught
        // too.
        within(12, [&] {
            for (auto& unit : living()) blast(*unit);
            return onField().empty();
        });
        // Tests that loop over several carriers count the kills of the next one from zero.
        kills.clear();
    }
    void expectThatAllLandAndWalk(int kind, size_t count) {
        std::map<BotNetwork*, Vec3> landedAt;
        std::set<BotNetwork*> walked;
        EXPECT_TRUE(
            within(90,
                   [&] {
                       for (auto& soldier : soldiers(false, kind)) {
                           Vec3 place = soldier->object()->position();
                           if (heightOf(soldier) > 0.5f) continue;
                           // try_emplace keeps the place of the first landing and ignores later
                           // ones, so the distance is measured from where he came down. More than
                           // 2 from there counts as walking.
                           if (distance(landedAt.try_emplace(soldier.get(), place).first->second, place) > 2)
                               walked.insert(soldier.get());
                       }
                       // Of five soldiers, three must walk, since 2 * 2 is less than 5. The number
                       // landed must match exactly: one too many fails as well.
                       return landedAt.size() == count &&
                              walked.size() * 2 >= count;  // some land beside their cover
                   }))
            << landedAt.size() << " have landed, " << walked.size() << " walk";
        // Counts again a little later, so one who dies soon after landing is missed, and a late
        // extra one is noticed.
        wait(2);
        EXPECT_EQ(soldiers(false, kind).size(), count);
        clearField();
    }
};

TEST_F(AirTroopsTest, AllReachTheGroundAliveAndWalkOff) {
    // The numbers are the Riflemen that each carrier brings with its own cargo.
    for (auto [carrier, count] : {std::pair{RopeHeli, 4},
                                  {TransportHeli, 8},
                                  {BenchHeli, 5},
                                  {ParaPlane, 6},
                                  {ParaHeli, 5},
                                  {Airliner, 8}}) {
        SCOPED_TRACE(carrier);
        spawn(carrier);
        expectThatAllLandAndWalk(Rifleman, size_t(count));
    }
}

TEST_F(AirTroopsTest, SoDoScriptedSoldiers) {
    for (int carrier : {TransportHeli, CarrierHeli, BenchHeli, ParaPlane}) {
        SCOPED_TRACE(carrier);
        std::vector cargo{ScriptedSoldier, ScriptedSoldier};
        // The plane's cargo also needs a canopy, and it goes in front of the soldiers.
        if (carrier == ParaPlane) cargo.insert(cargo.begin(), Canopy);
        spawnWith(carrier, cargo);
        expectThatAllLandAndWalk(ScriptedSoldier, 2);
    }
}

TEST_F(AirTroopsTest, WhoIsShotUpThereFallsAndStrikesTheGround) {
    for (auto [carrier, kind] :
         {std::pair{BenchHeli, Rifleman}, {BenchHeli, Bandit}, {RopeHeli, Bandit}, {ParaHeli, Bandit}}) {
        SCOPED_TRACE(std::to_string(carrier) + " " + std::to_string(kind));
        spawn(carrier);
        ASSERT_TRUE(within(60, [&] {
            auto aboard = soldiers(true, kind);
            // Above 8 there is a real fall to see; below 30 it can be over within the 12 waits of
            // 0.25 that follow, 3 seconds in all.
            return !aboard.empty() && heightOf(aboard[0]) > 8 && heightOf(aboard[0]) < 30;
        }));
        auto soldier = soldiers(true, kind).at(0);
        soldier->BotTakeDamage(true, 1, soldier->Health, false);
        for (int i = 0; i < 12; ++i) {
            look("fall-" + std::to_string(carrier) + "-" + std::to_string(i), placeOf(*soldier), 7);
            wait(0.25);
        }
        auto body = soldier->object()->getBelow<engine::Animator>();
        bool strikes = false;
        // Looks through all layers, since either state on any one of them shows that the body has
        // struck the ground.
        for (int layer = 0; layer < body->layerCount(); ++layer)
            strikes |= body->state(layer).is("Impact") || body->state(layer).is("Crumple");
        EXPECT_TRUE(strikes);
        EXPECT_LT(heightOf(soldier), 1);
        clearField();
    }
}

TEST_F(AirTroopsTest, WhoIsBlownOutOfItTurnsOverInTheAir) {
    auto carrier = spawn(BenchHeli);
    ASSERT_TRUE(within(60, [&] {
        auto aboard = soldiers(true, Rifleman);
        return !aboard.empty() && heightOf(aboard[0]) > 8 && heightOf(aboard[0]) < 30;
    }));
    auto soldier = soldiers(true, Rifleman).at(0);
    // The blast goes to the helicopter, not to the man; he has to be thrown by what happens to his
    // carrier.
    blast(*carrier);
    bool hasTurnedOver = false;
    for (int i = 0; i < 10; ++i) {
        look("thrown-" + std::to_string(i), placeOf(*soldier), 7);
        wait(0.2);
        // The y of an up vector is 1 when upright and 0 when level, so -0.2 is about 12 degrees
        // beyond level. The result is gathered over all ten looks, because he may be upside down
        // only for a moment.
        hasTurnedOver |= soldier->object()->findAnywhereBelow("Hips")->up().y < -0.2f;
    }
    EXPECT_TRUE(hasTurnedOver);
    EXPECT_LT(heightOf(soldier), 1);
}

TEST_F(AirTroopsTest, NoTwoOnItsSkidsSitAlike) {
    spawn(SkidHeli);
    wait(1);
    auto riders = ofKind(SkidGunner);
    ASSERT_EQ(riders.size(), 2u);
    auto knee = [](auto& rider) { return rider->object()->findAnywhereBelow("ShinL")->localRotation(); };
    // Compares the bend of the same knee in both riders; if they shared one pose the angle would
    // be 0.
    EXPECT_GT(angleBetween(knee(riders[0]), knee(riders[1])), 15);
}

// ---- ropes

TEST_F(AirTroopsTest, TheSlowRopeBearsOneManAtATime) {
    for (auto [carrier, crowded] : {std::pair{TransportHeli, true}, {CarrierHeli, false}}) {
        spawnWith(carrier, {Rifleman, Rifleman, Rifleman});
        size_t most = 0;
        ASSERT_TRUE(within(60, [&] {
            // Keeps the highest number seen at any check, as two men may share the rope only
            // briefly. The wait ends when all three are down.
            most = std::max(most, soldiers(true).size());
            return soldiers(false).size() == 3;
        }));
        EXPECT_EQ(most > 1, crowded) << carrier;
        clearField();
    }
}

TEST_F(AirTroopsTest, ShotDownOverItsRopeItExplodesThereAndOnlyThoseOnTheGroundAreLeft) {
    auto heli = spawn(TransportHeli);
    // Takes the harm out of the helicopter's explosion, so that it cannot kill the two who already
    // stand below.
    heli->Stats()->RadiusDamageAreas.first()->PVEDamage = 0;
    ASSERT_TRUE(within(60, [&] { return soldiers(false).size() == 2; }));
    // Held from before the crash, so their bodies can still be checked when they no longer count
    // among the living.
    auto hanging = soldiers(true);
    ASSERT_FALSE(hanging.empty());
    heli->Health = 1;
    shoot(*heli);
    EXPECT_TRUE(shows(heli, "Destroyed"));
    wait(4);
    // This helicopter brings eight; two had landed, which leaves six.
    EXPECT_EQ(kills[0], 6);
    EXPECT_EQ(ofKind(Rifleman).size(), 2u);
    for (auto& soldier : hanging) EXPECT_LT(heightOf(soldier), 1);
}

TEST_F(AirTroopsTest, TheDoorGunnerIsReplacedUntilTheDropEndsAndThenTheBombFalls) {
    auto heli = spawn(RopeHeli);
    ASSERT_TRUE(within(60, [&] { return !ofKind(DoorGunner).empty(); }));
    EXPECT_FALSE(shows(heli, "Rocket1"));
    shoot(*ofKind(DoorGunner).front());
    // Together these two waits put the replacement between 1.9 and 2.2 seconds after the shot: not
    // earlier, and not much later.
    EXPECT_FALSE(within(1.9, [&] { return !ofKind(DoorGunner).empty(); }));
    EXPECT_TRUE(within(0.3, [&] { return !ofKind(DoorGunner).empty(); }));

    // In the player's own frame a negative z lies behind him, whichever way he faces on the map.
    auto isBehindHim = [&] { return TUtilities::Player()->root()->toLocal(placeOf(*heli)).z < 0; };
    ASSERT_TRUE(within(30, isBehindHim));
    heli->object()->setPosition(heli->object()->position() +
                                Up * 15.f);  // as land would; now its nose points down
    ASSERT_TRUE(within(30, [&] { return !ofKind(Bomb).empty(); }));
    EXPECT_TRUE(ofKind(DoorGunner).empty());
    EXPECT_LT(TUtilities::Player()->root()->toLocal(placeOf(*ofKind(Bomb).front())).z, -10)
        << "it has passed him";
    const float height = placeOf(*heli).y;
    EXPECT_TRUE(within(60, [&] { return !heli->object()->isActive(); }));
    // It has been put away because it left, not because it was destroyed.
    EXPECT_FALSE(heli->Dead);
    EXPECT_GT(placeOf(*heli).y, height + 50) << "it leaves upwards";
}

TEST_F(AirTroopsTest, AGripCarriesItsSoldierAlongTheRopeAndFallsWhenTheAircraftDies) {
    for (bool dies : {false, true}) {
        // A Rifleman stands in for the aircraft: SetJump takes any unit, and here all that matters
        // is whether that unit lives.
        auto aircraft = spawn(Rifleman), soldier = spawn(Rifleman);
        wait(8);
        Vec3 foot = soldier->object()->position(), top = foot + Up * 20.f;
        // Switched off first, so that the agent does not compete with the rope for the soldier's
        // place. At the end of the ride it must be on again.
        soldier->object()->get<NavAgent>()->setEnabled(false);
        soldier->object()->setPosition(top);
        soldier->object()->add<BellUHEnemyRope>()->SetJump({{top - Up * 10.f}, {foot - Up}}, aircraft);
        if (dies) blast(*aircraft);
        wait(0.5);
        // With the foot at 0 the top is at 20. After half a second a soldier on a live aircraft's
        // rope is near 15, but near 10 when the aircraft is dead, because the grip falls faster
        // than it slides.
        EXPECT_NEAR(soldier->object()->position().y, top.y - (dies ? 10 : 5), 1);
        wait(2.5);
        EXPECT_FALSE(soldier->Dead);
        EXPECT_FALSE(soldier->object()->parent());
        EXPECT_TRUE(soldier->object()->get<NavAgent>()->isEnabled());
        clearField();
    }
}

// ---- afterwards

TEST_F(AirTroopsTest, TheRecordsFireStyleChoosesTheAttack) {
    // The values double as indices into FireStyle, so their order must match the order of its
    // weights.
    enum Attack { DoorGun, NoseGun, Rockets };
    for (int carrier : {TransportHeli, BenchHeli})
        for (int style : {DoorGun, NoseGun, Rockets}) {
            SCOPED_TRACE(std::to_string(carrier) + ", style " + std::to_string(style));
            // Without cargo there are no landed soldiers who could do the damage that ends the
            // wait.
            auto heli = spawnWith(carrier, {});
            heli->Stats()->FireStyle = {0, 0, 0};
            // With the other weights at 0, this style is the only one left to choose.
            heli->Stats()->FireStyle[style] = 1;
            std::set<int> seen;
            damageTaken = 0;
            EXPECT_TRUE(within(70, [&] {
                if (shows(heli, "GunFire")) seen.insert(NoseGun);
                if (rockets()) seen.insert(Rockets);
                return damageTaken > 0;
            }));
            // The door gun has no sign of its own here: it is known by damage that came with
            // neither GunFire nor rockets.
            EXPECT_EQ(seen, style == DoorGun ? std::set<int>() : std::set{style});
            clearField();
        }
}

TEST_F(AirTroopsTest, OneWithoutDamageLeavesAfterItsDelivery) {
    for (int carrier : {TransportHeli, BenchHeli}) {
        auto heli = spawnWith(carrier, {Rifleman});
        heli->Stats()->damageMinPercent = 0;
        // The helicopter goes inactive, while the one soldier it delivered stays on the field.
        EXPECT_TRUE(within(90, [&] { return !heli->object()->isActive(); })) << carrier;
        EXPECT_EQ(soldiers(false).size(), 1u);
        clearField();
    }
}

TEST_F(AirTroopsTest, WithItsBenchesShotEmptyItDoesNotLand) {
    auto heli = spawn(BenchHeli);
    wait(1);
    for (int kind : {Rifleman, Bandit})
        for (auto& soldier : soldiers(true, kind)) blast(*soldier);
    // The wait has to run its full 25 seconds, and at no check may the helicopter be lower than 6.
    EXPECT_FALSE(within(25, [&] { return heightOf(heli) < 6; }));
}

TEST_F(AirTroopsTest, PutAwayWithFullBenchesItKeepsNobodyForItsNextLife) {
    auto heli = spawn(BenchHeli);
    wait(1);
    const int seated = int(soldiers(true).size());
    BotManager::Instance()->HideBot(heli, false, 0);
    wait(1);
    EXPECT_EQ(kills[0], seated);
    // The search includes inactive units, so a soldier who was merely hidden would be found. The
    // one that remains is the helicopter itself.
    EXPECT_EQ(heli->object()->getAllBelow<BotNetwork>(true).size(), 1);
}

TEST_F(AirTroopsTest, ADoorGunnerKeepsHisHandsOnHisGunAsItTurns) {
    auto gunner = spawn(BenchHeli)->object()->get<MH6Move>()->humanGunR;
    for (float yaw : {50.f, 130.f}) {
        // Moves the aim point around the gunner at a distance of 9. Two far-apart yaws make the
        // gun turn, and after each the hands must still be within 0.1 of its grips.
        gunner->LootAtPos->setLocalPosition(euler(20, yaw, 0) * Forward * 9.f);
        wait(1);
        EXPECT_LT(distance(gunner->ator->leftHand->position(), gunner->LeftHand->position()), 0.1f) << yaw;
        EXPECT_LT(distance(gunner->ator->rightHand->position(), gunner->RightHand->position()), 0.1f) << yaw;
    }
}

TEST_F(AirTroopsTest, TheParatrooperHelicopterAttacksDropsCoversTheDropAndComesBack) {
    spawn(ParaHeli);
    auto nextSalvo = [&] {
        // Waits first until the air is clear, or the rockets of the last salvo would be counted a
        // second time.
        within(10, [&] { return rockets() == 0; });
        within(70, [&] { return rockets() > 0; });
        return rockets();
    };
    EXPECT_EQ(nextSalvo(), 2);
    EXPECT_TRUE(ofKind(Rifleman).empty());
    // The salvos go 2, 4, 2. All five soldiers are out by the second, so the larger one falls
    // together with the drop.
    EXPECT_EQ(nextSalvo(), 4);
    EXPECT_EQ(ofKind(Rifleman).size(), 5u);
    for (auto& bandit : ofKind(Bandit)) blast(*bandit);  // he has rockets of his own
    EXPECT_EQ(nextSalvo(), 2);
}

// ---- parachutes

TEST_F(AirTroopsTest, ACollapsedParachuteKillsOnlyFromHighUp) {
    spawn(ParaPlane);
    ASSERT_TRUE(within(20, [&] { return soldiers(true).size() == 2; }));
    auto high = soldiers(true)[0], low = soldiers(true)[1];
    auto canopyOf = [](auto& soldier) {
        // Starts from the parent because the soldier is a BotNetwork too. The word template is
        // needed as the type of soldier is still open inside this generic lambda.
        return soldier->object()->parent()->template getAbove<BotNetwork>();
    };
    shoot(*canopyOf(high));
    wait(0.3);
    // Losing the canopy must not kill him by itself; he has to die of the fall, within the next 4
    // seconds.
    EXPECT_FALSE(high->Dead);
    EXPECT_TRUE(within(4, [&] { return high->Dead; }));

    ASSERT_TRUE(within(30, [&] { return heightOf(low) < 1.5f; }));
    shoot(*canopyOf(low));
    wait(3);
    EXPECT_FALSE(low->Dead);
    // The first soldier's death is the one that counts; the second, let go below 1.5, adds none.
    EXPECT_EQ(kills[0], 1);
}

TEST_F(AirTroopsTest, ADeadParatrooperTakesHisCanopyDownWithHim) {
    spawn(ParaPlane);
    ASSERT_TRUE(within(20, [&] { return !soldiers(true).empty(); }));
    auto soldier = soldiers(true).front();
    auto canopy = ofKind(Canopy).front();
    shoot(*soldier);
    EXPECT_TRUE(within(5, [&] { return !canopy->object()->isActive(); }));
    EXPECT_TRUE(canopy->Dead);
    // He must have been let go, or his body would vanish along with the inactive canopy.
    EXPECT_FALSE(soldier->object()->parent());
}

TEST_F(AirTroopsTest, DrumsComeTheSameWayWhereverThePlayerLooks) {
    TUtilities::Player()->root()->setEulerAngles({0, 40, 0});
    // The plane flies along the world's X axis. If its course turned with the player's 40 degrees,
    // x would be only about 0.77.
    EXPECT_GT(spawn(DrumPlane)->object()->forward().x, 0.99f);
}

TEST_F(AirTroopsTest, DrumsLandAtTheirOwnHouses) {
    spawn(DrumPlane);
    ASSERT_TRUE(within(40, [&] { return soldiers(false, Drums).size() == 3; }));
    // Each load is compared with the house it was given, so three at the same house would not
    // pass.
    for (auto& drums : ofKind(Drums))
        EXPECT_LT(distance(drums->object()->position(), ToVector3(drums->House->AttackPoint)), 0.5f);
}

}
}
