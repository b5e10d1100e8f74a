#pragma once
#include "config/model/Enumerations.h"
#include "game.h"
#include <optional>

namespace game {

struct BotSpawnConfig;
struct FightLevelConfig;
struct GameConfig;
struct ModeDunecrestConfig;

// A battle as drills and play scripts call it:
//     mission-14   the fourth mission of the second region: region * 10 + place + 1, both counted from 0
//     boss-2000    that region's guardian; ranked-1 and trial-1 are its other two
//     tutorial-1   to tutorial-4
//     unit-Jeep    one unit alone, by its model; "unit-Jeep-16" for a further kind with that model
struct NamedBattle {
    std::string name;
    ModeType mode;
    Ref<ModeDunecrestConfig> mission;
    int place;  // of its level in the mission
    // Only in a battle of one unit: the entry that brings it. The other members then tell the first battle in
    // which it comes.
    Ref<BotSpawnConfig> entry = nullptr;

    int region() const;
    List<int> weaponsRecommended() const;
    List<int> turretsRecommended() const;
    Ref<FightLevelConfig> level(const GameConfig& config) const;  // a copy

    static std::vector<NamedBattle> all(const GameConfig& config);
    static NamedBattle called(std::string_view name, const GameConfig& config);  // throws Fault
};

}
