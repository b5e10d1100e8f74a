/*
 * Starts a battle in each region and holds the configured places of units against the real scene.
 * For each of the three turret places the map's lists of houses are fetched, the eye of the player
 * is set, and each list gets the check that fits how its units come: on foot, by landing craft, as
 * ships or through the air. The checks rest on two questions, whether a line meets static walls
 * and whether the navigation mesh has a complete way. Expectations name the point in whole
 * numbers, so that a bad house can be found in the data.
 */
#include "battle/modes/ModeDunecrestManager.h"
#include "config/model/Common.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "framework/scene/Layers.h"
#include "framework/util/Extensions.h"
#include "state/queries/Maps.h"
#include "tests/support/battle/BattleTest.h"
#include "text/Format.h"

namespace game {
namespace {

using M = MapConfig;
using Kind = List<Ref<MapHouse>> M::*;

// Units of these lists move on the ground: they need a way from their spawn point to each stop and
// each cover. A new list of walkers has to be added here to be checked at all.
constexpr Kind onLand[]{&M::PVEMapHouses,         &M::PVEMapHouses2,
                        &M::PVEMapHouses3,        &M::FriendPositions,
                        &M::HeavyPositions,       &M::SuicidePositions,
                        &M::FlamerPosition,       &M::FlameFlowPosition,
                        &M::FlameThrowerPosition, &M::FlameBallPosition,
                        &M::FlameSpecialPosition, &M::MovePositions,
                        &M::TankPositions,        &M::DesantPositions,
                        &M::JeepCarPositions,     &M::BTRPositions,
                        &M::StuGIVPPositions,     &M::FlameTankPositions,
                        &M::ArmorRocketPositions, &M::VehicleBossPosititions,
                        &M::StaticPositions,      &M::StaticParachutePosition,
                        &M::AirdropPositions};
// For these only open sky at the spawn point and a clear view of the attack point count. No way on
// the mesh is asked for.
constexpr Kind inTheAir[]{&M::FlyPositions,
                          &M::DronePositions,
                          &M::HeliPositions,
                          &M::HeliTransportPositions,
                          &M::AirlinePositions,
                          &M::AirplaneStaticPosition,
                          &M::FlyParachuteBombPositions};

// Houses are found in a grid of heights when content is packed. Here the real scene of each region judges
// them, with its colliders and its navigation mesh.
class HousesTest : public BattleTest, public testing::WithParamInterface<int> {
protected:
    // Set by the test for each turret place before a check runs, since expectSeen looks from here.
    Vec3 eye{0};

    static std::string text(Vec3 p) { return Format("{0},{1},{2}", int(p.x), int(p.y), int(p.z)).str(); }
    static bool isFree(Vec3 from, Vec3 to) {
        auto hit = physics::line(from, to, Layers::WallMask, physics::Triggers::Pass);
        // Something that moves may stand in the line at this moment without spoiling the place, so
        // only static objects block it.
        return !hit || !hit.object()->isStatic();
    }
    // The line ends 1.6 above the ground, about the height of a head, so low walls may hide the
    // legs.
    void expectSeen(Vec3 at) { EXPECT_TRUE(isFree(eye, at + Vec3(0, 1.6f, 0))) << text(at) << " is hidden"; }
    static void expectWay(Vec3 from, Vec3 to) {
        Vec3 start, end;
        NavPath path;
        // Points may lie up to 2 off the mesh. An assertion here leaves only this function, so the
        // remaining places are still checked.
        ASSERT_TRUE(navigation::nearest(from, 2, start)) << text(from) << " is off the mesh";
        ASSERT_TRUE(navigation::nearest(to, 2, end)) << text(to) << " is off the mesh";
        navigation::findPath(start, end, path);
        // A partial path ends somewhere short of the goal and would strand the unit, so only a
        // complete one counts.
        EXPECT_EQ(path.status, PathStatus::Complete) << "from " << text(from) << " to " << text(to);
    }
    void checkOnLand(const MapHouse& house) {
        Vec3 start = ToVector3(house.SpawnPoints[0]);
        for (auto& stop : house.BotDestinations) {
            expectWay(start, ToVector3(stop));
            expectSeen(ToVector3(stop));
        }
        for (auto& cover : house.HouseHidePositions) {
            expectWay(start, ToVector3(cover->Hide));
            const Vec3 lookOut = ToVector3(cover->LookPositions[0]);
            expectSeen(lookOut);
            // Soldiers take a look-out with a coordinate of exactly 0 for none and stay in cover,
            // as the infantry tests show. Such a point would be useless however well it can be
            // seen.
            EXPECT_TRUE(lookOut.x != 0 && lookOut.y != 0 && lookOut.z != 0)
                << text(lookOut) << " is no place";
        }
    }
    void checkLanding(const MapHouse& house) {
        Vec3 landing = ToVector3(house.SpawnPoints[0]), atSea = ToVector3(house.AttackPoint), keel(0, .1f, 0);
        // From 50 above to 1 below the point nothing static may be met; a hit would mean land, a
        // pier or a roof.
        EXPECT_TRUE(isFree(atSea + Vec3(0, 50, 0), atSea - Vec3(0, 1, 0))) << text(atSea) << " is no water";
        // The boat is taken to run straight to its landing, so one line a hand's breadth above the
        // water stands for its whole course.
        EXPECT_TRUE(isFree(atSea + keel, landing + keel)) << "runs aground before " << text(landing);
        expectSeen(landing);
        expectWay(landing, ToVector3(house.HouseHidePositions[0]->Hide));
    }
};

TEST_P(HousesTest, UnitsCanGetToTheirPlacesAndBeSeenThere) {
    constexpr int Maps = 7;  // later regions come back to them
    // The mission number begins with the region: 0 gives mission-1, 3 gives mission-31, 11 gives
    // mission-111. The scene comes from the remainder, so region 7 is back at scene 1 and region
    // 11 at scene 5.
    startEmpty(Format("mission-{0}", GetParam() * 10 + 1).str());
    ASSERT_EQ(world().sceneName(), Format("scene_Dunecrest{0}", GetParam() % Maps + 1));
    auto places = ModeDunecrestManager::Instance()->turretSpawnPoints;
    ASSERT_EQ(places.size(), 3);
    for (int place = 0; place < places.size(); ++place) {
        SCOPED_TRACE("place " + std::to_string(place));
        // The index has to be set first, because the houses fetched on the next line are those of
        // the chosen turret.
        ConfigDataHelper::SetTurretIndex(place);
        auto& map = *ConfigDataHelper::GetMapHouseConfig();
        auto each = [&](Kind kind, auto check) {
            // Fewer than three houses fail the list, and its check is skipped. The other lists go
            // on, as the assertion leaves only this lambda.
            ASSERT_GE((map.*kind).size(), 3);
            for (auto& house : map.*kind) check(*house);
        };
        eye = places[place]->position() + Vec3(0, 2, 0);
        for (Kind kind : onLand) each(kind, [&](auto& house) { checkOnLand(house); });
        each(&M::SwimPositions, [&](auto& house) { checkLanding(house); });
        each(&M::BattleShipPositions, [&](auto& house) {
            Vec3 at = ToVector3(house.SpawnPoints[0]);
            EXPECT_TRUE(isFree(at + Vec3(0, 50, 0), at - Vec3(0, 2, 0))) << text(at) << " is no deep water";
            expectSeen(at);
            // For ships the look position holds angles and no place. It is turned into a direction
            // and compared with the way to the turret, whose height is taken out by the factor (1,
            // 0, 1).
            const Vec3 ahead = euler(ToVector3(house.LookPositions[0])) * Forward;
            EXPECT_LT(angleBetween(ahead, (eye - at) * Vec3(1, 0, 1)), 25)
                << "no gun bears on the turret at " << text(at);
        });
        for (Kind kind : inTheAir)
            each(kind, [&](auto& house) {
                Vec3 at = ToVector3(house.SpawnPoints[0]);
                // Free for 300 above and 5 below, so that neither a cliff nor a roof is in the
                // way.
                EXPECT_TRUE(isFree(at + Vec3(0, 300, 0), at - Vec3(0, 5, 0)))
                    << text(at) << " is no free air";
                expectSeen(ToVector3(house.AttackPoint));
            });
    }
}

// The end is not included: regions 0 to 11.
INSTANTIATE_TEST_SUITE_P(Regions, HousesTest, testing::Range(0, 12));

}
}
