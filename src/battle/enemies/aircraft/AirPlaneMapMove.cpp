#include "battle/enemies/aircraft/AirPlaneMapMove.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(airPositionRecords, AirPlaneMovePos, AirPlaneMapMove);

}
