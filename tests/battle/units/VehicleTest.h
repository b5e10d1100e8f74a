/*
 * Spawns one unit and gives tests the means to hurt it, to break its parts and to watch what it
 * shows, where it goes and what it launches. A test starts with bring, whose unit most of the
 * other helpers take. Rockets are counted by comparing the flying ones from one look to the next;
 * launchedIn and salvoOf only supply the condition that ends the count.
 */
#pragma once
#include "UnitTest.h"
#include "battle/effects/EffectType.h"
#include "battle/enemies/shared/RocketMove.h"
#include "config/model/Damage.h"
#include "core/Erased.h"

namespace game {

// One vehicle alone in a battle, and what a test does to it and sees of it.
class VehicleTest : public UnitTest {
protected:
    Ref<BotNetwork> bring(const std::string& model) {
        // The copy keeps the changed spawn time out of the entry that startWithout hands out.
        auto entry = deepCopy(startWithout("unit-" + model));
        entry->BotExtend->TimeSpawn = 0;
        BotManager::Instance()->SpawnBot(entry, BotManager::NoPlace, SpawnType::None, nullptr);
        EXPECT_TRUE(within(30, [] { return !living().empty(); }));
        auto unit = living().at(0);
        wait(0.6);
        if (takesPictures()) program->setScreen({640, 400});
        return unit;
    }
    static Units named(const std::string& model) {
        auto units = living();
        std::erase_if(units, [&](auto& unit) { return unit->object()->name() != model; });
        return units;
    }
    // Units that lack the part are left out, so the list can be shorter than living().
    template <class Part> static std::vector<Ref<Part>> all() {
        std::vector<Ref<Part>> parts;
        for (auto& unit : living())
            if (auto part = unit->object()->template get<Part>()) parts.push_back(part);
        return parts;
    }
    static int soldiers() {
        return int(std::ranges::count_if(living(), [](auto& unit) { return unit->Stats()->IsSoldier(); }));
    }

    static void hurt(const Ref<BotNetwork>& unit, int damage) { unit->BotTakeDamage(true, 1, damage, false); }
    // The share is of full health, not of what is left: with 1000 in the stats and 600 left, a
    // share of 0.25 asks for 350 damage.
    static void hurtTo(const Ref<BotNetwork>& unit, float share) {
        hurt(unit, unit->Health - int(share * float(unit->Stats()->health)));
    }
    void breakOff(const Ref<BotNetwork>& unit, int index) {
        auto part = unit->Stats()->Weaknesses[index];
        unit->BotTakeDamage(part, 1, int(part->CurrentHealth), placeOf(*unit), false);
        wait(0.5);
    }
    static void shock(const Ref<BotNetwork>& unit) {
        unit->SocketO_OnGetEffect->Publish(EffectType::Electricity, nullptr);
    }
    // A missile of the player's that hangs so far above the unit; whatever shoots it down hides it.
    static Ref<SceneObject> lockOn(const Ref<BotNetwork>& unit, float metres = 25) {
        auto missile = world().create("Missile");
        missile->setPosition(unit->object()->position() + Up * metres);
        unit->SocketO_OnIsTargetOfRocket->Publish(missile);
        return missile;
    }

    static Ref<SceneObject> partOf(const Ref<BotNetwork>& unit, const char* name) {
        return unit->object()->findAnywhereBelow(name);
    }
    // The part must exist below the unit, since the found object is asked at once.
    static bool shows(const Ref<BotNetwork>& unit, const char* part) {
        return partOf(unit, part)->isActive();
    }
    bool comesToShow(const Ref<BotNetwork>& unit, const char* part, bool shown = true) {
        return within(90, [&] { return shows(unit, part) == shown; });
    }
    // Measures the straight line from start to end, so a unit that circles back has gone almost
    // nowhere.
    float wayIn(double seconds, const Ref<BotNetwork>& unit) {
        const Vec3 before = unit->object()->position();
        wait(seconds);
        return distance(before, unit->object()->position());
    }
    // Of that class, launched from now until the condition holds.
    template <class Rocket = RocketMove, class F> int launchedUntil(F condition) {
        auto flying = world().findAll<Rocket>();
        int launched = 0;
        EXPECT_TRUE(within(120, [&] {
            // Of rockets a and b seen last time and b and c now, only c counts. Those in the air
            // at the start are left out, and the condition is asked last, so the launches of the
            // final look still count.
            auto before = std::exchange(flying, world().findAll<Rocket>());
            for (auto& rocket : flying) launched += !before.contains(rocket);
            return condition();
        }));
        return launched;
    }
    template <class Rocket = RocketMove> int launchedIn(double seconds) {
        // The end is fixed once, when the condition is made. It must lie within the 120 seconds
        // that launchedUntil waits.
        return launchedUntil<Rocket>(
            [end = world().exactTime() + seconds] { return world().exactTime() > end; });
    }
    // At its next stop, for as long as that part warns of them.
    template <class Rocket = RocketMove> int salvoOf(const Ref<BotNetwork>& unit, const char* signal) {
        // Launches before the signal shows are not counted.
        EXPECT_TRUE(comesToShow(unit, signal));
        return launchedUntil<Rocket>([&] { return !shows(unit, signal); });
    }

    void film(const std::string& name, const Ref<BotNetwork>& unit, int pictures, double gap,
              float high = 16) {
        for (int i = 0; i < pictures; ++i) {
            look("trick-" + name + "-" + std::to_string(i), placeOf(*unit), high);
            wait(gap);
        }
    }
};

}
