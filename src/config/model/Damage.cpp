#include "config/model/Damage.h"
#include "config/model/Bots.h"
#include "config/model/Common.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(damageRecords, DamageConfig, HitBoxConfig, RadiusDamageArea, KillAttribute, WeakPointAttribute,
        CarryAttribute, KillInfo);

}
