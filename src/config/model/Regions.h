#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct DunecrestConfig;
struct HuntingConfig;
struct RoundConfig;
struct SpawnPointType;
struct Vector3D;

// One region of the campaign world map.
struct RegionConfig : Record {
    MESSAGE(RegionConfig);
    MEMBER(1, ID, int32_t);
    MEMBER(2, LevelUnlock, int32_t);                      // account level that opens the region
    MEMBER(3, Dunecrests, List<Ref<DunecrestConfig>>);    // turret-defence missions
    MEMBER(4, HuntingConfigs, List<Ref<HuntingConfig>>);  // hunting missions
};

// One mission of a campaign region.
struct PvMConfig : Record {
    MESSAGE(PvMConfig);
    SUBTYPES(2);
    MEMBER(1, ID, int32_t);           // id within its region
    MEMBER(2, LevelUnlock, int32_t);  // account level that unlocks it
    MEMBER(3, WeaponUnlocks, Array<int32_t>);
    MEMBER(4, SpawnPoints, List<Ref<SpawnPointType>>);
    MEMBER(5, MapName, Text);  // map that it plays on
    MEMBER(6, BotSpawn, Map<int32_t, int32_t>);
    MEMBER(7, Name, Text);
    MEMBER(8, Description, Text);
    MEMBER(9, Position, Ref<Vector3D>);    // of its marker on the region map
    MEMBER(10, HouseType, uint8_t);        // which marker template
    MEMBER(11, ModeType, game::ModeType);  // mode that it starts
    MEMBER(12, Enable, bool);              // false: coming soon
    MEMBER(13, WeaponRequires, Array<int32_t>);
    MEMBER(14, ArmorRequires, Array<int32_t>);
};

// Defence mission of a campaign region.
struct DunecrestConfig : PvMConfig {
    MESSAGE(DunecrestConfig, PvMConfig);
    MEMBER(1, RoundConfigs, List<Ref<RoundConfig>>);
};

// Hunting mission of a campaign region.
struct HuntingConfig : PvMConfig {
    MESSAGE(HuntingConfig, PvMConfig);
    MEMBER(1, RoundConfig, Ref<game::RoundConfig>);
};

}
