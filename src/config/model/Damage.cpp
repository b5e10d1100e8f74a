/*
 * Declares the damage types and derives a levelled weak point by copying the base record, then
 * shifting three of its values by mul steps.
 */
#include "config/model/Damage.h"
#include "config/model/Bots.h"
#include "config/model/Common.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(damageRecords, DamageConfig, HitBoxConfig, RadiusDamageArea, KillAttribute, WeakPointAttribute,
        CarryAttribute, KillInfo);

WeakPointAttribute::WeakPointAttribute(const WeakPointAttribute& statBase, int mul) :
    WeakPointAttribute(statBase) {
    // CurrentHealth keeps the copied value.
    MaxHealth += mul * MaxHealthChange;
    Armor += mul * ArmorChange;
    DamageScale -= DamageScaleChange * float(mul);  // a higher level is harder to hurt
}

}
