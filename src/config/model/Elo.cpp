#include "config/model/Elo.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(eloRecords, EloK, EloConfig, EloPairInfo, EloBattleInfo, EloData);

}
