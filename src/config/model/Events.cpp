#include "config/model/Events.h"
#include "config/model/Common.h"
#include "config/model/Rewards.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(eventsRecords, EventConfig, EventContent, EventData, InviteConfig, InviteCycle);

}
