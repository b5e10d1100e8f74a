/*
 * Looks up a warhead's entry in a table and scales damage by it.
 */
#include "battle/effects/RocketEffect.h"
#include "core/RecordTables.h"
#include "engine/ui/Sprite.h"

namespace game {

RECORDS(rocketEffectRecords, RocketEffectData);
REGISTER_COMPONENT(RocketEffect);

RocketEffectData RocketEffect::FindEffectData(EffectType type) const {
    if (!rocketEffectDatas || rocketEffectDatas.isEmpty()) return {};
    for (auto& entry : rocketEffectDatas)
        if (entry.effectType == type) return entry;
    return rocketEffectDatas.first();
}

int RocketEffect::SetDamageByEffect(EffectType type, int damaNotScale) const {
    // The fraction is cut off: a scale of 1.5 turns 25 into 37. With an empty table the scale is
    // 1.
    return int(FindEffectData(type).DamageScale * float(damaNotScale));
}

}
