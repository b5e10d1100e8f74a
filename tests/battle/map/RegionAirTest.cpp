/*
 * Checks that what one sees and hears belongs to the region being fought in, even where two
 * regions share a map. Each test starts one or more battles and compares the air, the length of
 * the surrounding sound and the models of scenery and walls. A new start replaces the world, so
 * whatever is to be compared must be read out before the next one.
 */
#include "battle/effects/BattleSounds.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundSource.h"
#include "engine/view/Light.h"
#include "engine/view/ModelRenderer.h"
#include "engine/view/Scenery.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "tests/support/battle/BattleTest.h"

namespace game {
namespace {

// Regions 1 to 5 and 8 to 12 share maps; a mission's number begins with its region, counted from 0.
class RegionAirTest : public BattleTest {
protected:
    engine::Air airOf(const std::string& mission) {
        startEmpty(mission);
        engine::Air air;
        // Each air found overwrites the one before, so the last one listed is returned.
        engine::Scenery::get().airs.each([&](engine::SceneAir& latest) { air = latest.air(); });
        return air;
    }
    static Text modelOf(const char* part) {
        auto object = world().findObject(part);
        // Parts with a mesh collider are judged by the model that shots meet, the others by the
        // model that is drawn.
        auto walls = object->get<engine::MeshCollider>();
        return walls ? walls->model : object->get<engine::ModelRenderer>()->model();
    }
    float lengthOfSurroundings() { return world().find<UIMusic>()->enviromentSource->clip->length(); }
};

TEST_F(RegionAirTest, ARegionThatComesBackToAMapHasItsOwnAirSoundsAndBuildings) {
    auto first = airOf("mission-31");
    // Must be read before the next battle starts, as it asks the world of the moment.
    float day = lengthOfSurroundings();
    EXPECT_EQ(modelOf("Map/Scenery"), "HeronHarbour");
    EXPECT_EQ(modelOf("Map/Walls"), "HeronHarbourWalls");
    // Regions 3 and 10 share a map, so only what the region itself brings along can make the two
    // differ.
    auto later = airOf("mission-101");
    EXPECT_GT(first.sunLight.x, 1) << "an afternoon";
    EXPECT_LT(later.sunLight.x, 1) << "a night";
    EXPECT_NE(day, lengthOfSurroundings());
    EXPECT_EQ(modelOf("Map/Scenery"), "BrokenCrown");
    EXPECT_EQ(modelOf("Map/Walls"), "BrokenCrownWalls") << "what shots meet is what one sees";
}

TEST_F(RegionAirTest, TheFirstMissionsAreFoughtAtThreeHoursOfTheDay) {
    std::set<std::array<float, 3>> suns;
    for (auto* mission : {"mission-1", "mission-2", "mission-3"}) {
        auto sun = airOf(mission).sun;
        // Kept as arrays because a set needs an order. Two equal suns would fall together and
        // leave fewer than three.
        suns.insert({sun.x, sun.y, sun.z});
    }
    EXPECT_EQ(suns.size(), 3u);
}

TEST_F(RegionAirTest, ARankedBattleLooksLikeItsOwnRegionAndNotLikeTheMissionLookedAtLast) {
    // The score of 3 is written before the battle is built and must not decide the scenery, which
    // has to be the one that mission-101 shows.
    start("ranked-10", [](FightLevelConfig&) { Config::PlayerData->CurrentDunecrestScore = 3; });
    EXPECT_EQ(modelOf("Map/Scenery"), "BrokenCrown");
}

}
}
