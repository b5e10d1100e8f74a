/*
 * Gathers the battle loadout and its item records under loadoutRecords.
 */
#include "config/model/Loadout.h"
#include "config/model/Pickups.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(loadoutRecords, PlayerData, WeaponData, ArmorData, TurretData, SupporterData);

}
