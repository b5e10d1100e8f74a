/*
 * Registers the root configuration record and numbers the houses in each map's PVEMapHouses list.
 * The model headers included here define the section types that GameConfig.h only
 * forward-declares.
 */
#include "config/model/GameConfig.h"
#include "config/model/Account.h"
#include "config/model/Adverts.h"
#include "config/model/Armor.h"
#include "config/model/Battle.h"
#include "config/model/Boosters.h"
#include "config/model/Bots.h"
#include "config/model/Chests.h"
#include "config/model/Connection.h"
#include "config/model/Damage.h"
#include "config/model/Dunecrest.h"
#include "config/model/Elo.h"
#include "config/model/EnemyStats.h"
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/model/Maps.h"
#include "config/model/MaximumStats.h"
#include "config/model/Medals.h"
#include "config/model/Missions.h"
#include "config/model/Music.h"
#include "config/model/Pickups.h"
#include "config/model/Quests.h"
#include "config/model/Regions.h"
#include "config/model/Rewards.h"
#include "config/model/Skills.h"
#include "config/model/Store.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Versions.h"
#include "config/model/Weapons.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(gameConfigRecords, GameConfig);

// Overwrites HouseIndex with the position in the list, starting again at 0 for each map: maps with
// 3 and 2 houses get 0, 1, 2 and 0, 1. An index therefore identifies a house only together with
// its map, and goes stale if the list is reordered.
void GameConfig::HandleHouseIndex() {
    if (!BattleConfig || !BattleConfig->MapConfigs) return;
    for (auto& map : BattleConfig->MapConfigs)
        if (map && map->PVEMapHouses)
            for (int i = 0; i < map->PVEMapHouses.size(); ++i) map->PVEMapHouses[i]->HouseIndex = i;
}

}
