/*
 * Finds the player's map and the places where units appear on it. Variants of a map share its name
 * and differ in their turret index, so the index must be set before positions are asked for. Each
 * request searches again and follows a change of map or index at once.
 */
#include "state/queries/Maps.h"
#include "config/model/Battle.h"
#include "config/model/GameConfig.h"
#include "config/rules/Find.h"
#include "core/Random.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

int TurretIndex = 0;

List<Ref<MapConfig>> GetAllMapConfig() {
    return follow(data, &GameConfig::BattleConfig, &BattleConfig::MapConfigs);
}
Ref<MapConfig> GetMapConfig(const Text& name) { return find(GetAllMapConfig(), &MapConfig::Name, name); }

bool IsOpenToPlayer(const MapConfig& map) {
    return map.Enable && player().AccountLevel >= map.LevelRequire &&
           player().DunecrestStart >= map.StartRequire;
}

int RandomTurretIndex() {
    // The amount comes from the map's first variant, and 0 counts as 1. For an unknown map the
    // previous index stays.
    if (auto map = GetMapConfig(player().MapName))
        TurretIndex = random().range(0, std::max(map->TurretAmount, 1));
    return TurretIndex;
}
void SetTurretIndex(int index) { TurretIndex = index; }
int GetTurretIndex() { return TurretIndex; }

static Ref<MapConfig> emptyMap() {
    auto map = make<MapConfig>();
    map->Name = map->Description = "";
    map->LevelRequire = map->Player = 1;
    map->DropPositions = List<Ref<Vector3D>>::empty();
    // Only these lists are made empty; the other kinds are left as a new map has them.
    for (auto list : {&MapConfig::MapHouses, &MapConfig::PVEMapHouses, &MapConfig::FlyPositions,
                      &MapConfig::PVEMapHouses2, &MapConfig::MovePositions})
        (*map).*list = Houses::empty();
    return map;
}

Ref<MapConfig> GetMapHouseConfig() {
    auto maps = GetAllMapConfig();
    if (!maps) return emptyMap();
    for (auto& map : maps)
        if (map && map->Name == player().MapName && map->TurretIndex == TurretIndex) return map;
    // Maps exist but none fits: with variants 0 and 1, an index of 2 ends here rather than at the
    // empty map.
    return nullptr;
}

Houses housesOf(Houses MapConfig::* kind) {
    auto map = GetMapHouseConfig();
    return map ? (*map).*kind : Houses::empty();
}

}
