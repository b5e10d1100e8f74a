/*
 * Lists the armour records in the table that allRecords() joins.
 */
#include "config/model/Armor.h"
#include "config/model/Upgrades.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(armorRecords, Armor, ArmorUpgradeInfo, ArmorAttribute, ArmorTypeConfig);

}
