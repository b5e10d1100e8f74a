/*
 * Gathers the hunting records, nested value types included, under huntingRecords.
 */
#include "config/model/Hunting.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(huntingRecords, ZHuntingConfig, ZGame, ZMission, ZMission::Mission, ZAnimal, ZAnimal::Item, ZPlayer,
        ZPlayer::Shoot);

}
