/*
 * Sets up an empty battle with known health and the self-acting aids off, and provides the units
 * to shoot at. Derived tests call dummy for a target that stays where it is put and zone for one
 * of its colliders.
 */
#pragma once
#include "battle/enemies/hub/StateController.h"
#include "battle/player/PlayerShooter.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Weapons.h"
#include "engine/navigation/NavAgent.h"
#include "state/Config.h"
#include "state/queries/Weapons.h"
#include "tests/support/battle/BattleTest.h"

namespace game {

// A battle without enemies, and without the assists that would shoot by themselves.
class PlayerTest : public BattleTest {
protected:
    void SetUp() override {
        startEmpty();
        InfoExtensions::SetDefaultStats(InfoExtensions::maxHealth = 100, 1);
        Config::SetToggleFireAssist(false);
        Config::SetToggleAutoAim(false);
        Config::SetToggleBulletTrailSetting(false);
    }

    PlayerShooter& shooter() { return *player().PlayerShooter; }
    static Ref<Weapon> gun() { return ConfigDataHelper::GetWeaponById(26); }

    // A rifleman without a mind who hangs in the air, so many metres from the eye.
    Ref<BotNetwork> dummy(float metres, int health = 1000) {
        auto unit = spawn(1);
        frame();
        // The frame above lets the unit start first; then its mind and navigation stop, or they
        // would move it away.
        unit->state->setEnabled(false);
        unit->object()->get<NavAgent>()->setEnabled(false);
        const Vec3 place = shooter().cameraTransform->position() + euler(-10, heading_, 0) * Forward * metres;
        // Moves the root so that the legal, not the feet, lands at the distance asked for.
        unit->object()->setPosition(unit->object()->position() + place - unit->legal->position());
        unit->Health = health;
        // The next dummy stands 20 degrees further round, clear of this one.
        heading_ += 20;
        return unit;
    }
    static Ref<Collider> zone(const Ref<BotNetwork>& unit, std::string_view name) {
        return unit->object()->findAnywhereBelow(name)->get<Collider>();
    }

private:
    float heading_ = 0;
};

}
