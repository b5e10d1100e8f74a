/*
 * Groups the two battle-music records and their clip record under musicRecords.
 */
#include "config/model/Music.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(musicRecords, BackgroundMusic, BackgroundMusicItem, BattleMusic);

}
