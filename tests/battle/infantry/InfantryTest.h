/*
 * Gives infantry tests a battle without enemies, plus helpers to put soldiers on walkable ground,
 * to freeze them and to measure what the player has lost. SetUp starts the battle first and then
 * calls heal, which fills the player up and notes the level in full. Since damageTaken is measured
 * against that note, a test that wants a new zero calls heal again.
 */
#pragma once
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/InfoExtensions.h"
#include "engine/assets/Assets.h"
#include "tests/support/battle/BattleTest.h"

namespace game {

// An empty battle, and soldiers to put into it.
class InfantryTest : public BattleTest {
protected:
    static constexpr int Rifleman = 1, Rocketeer = 2, Grenadier = 45, Ally = 63, AllyRocketeer = 64;

    void SetUp() override {
        startEmpty();
        heal();
    }

    Vec3 groundAhead(float metres, float aside = 0) {
        // place is both the wish and the answer: the point may be shifted to where the mesh is.
        Vec3 place = ahead(metres) + PlayerManager::myPlayer->right() * aside;
        EXPECT_TRUE(TUtilities::FindPosOnNav(place, 15, place));
        return place;
    }
    // One who stands where he is put, and thinks nothing.
    Ref<BotNetwork> dummy(Vec3 place, int health = 1000, int kind = Rifleman) {
        auto unit = spawn(kind, place);
        unit->state->aiActive = false;
        // Switching the thinking off is not relied on alone: a path he already has is dropped too.
        unit->Navigation()->ResetPath();
        unit->Health = health;
        return unit;
    }
    static Ref<SceneObject> prefab(const char* name) { return resources().load<SceneObject>(name); }
    void heal() {
        InfoExtensions::HealthRegen(100000);
        // Read back, because the player's real maximum is wanted and not the 100000 asked for.
        full = InfoExtensions::GetHealth();
    }
    int damageTaken() const { return full - InfoExtensions::GetHealth(); }

    int full = 0;
};

}
