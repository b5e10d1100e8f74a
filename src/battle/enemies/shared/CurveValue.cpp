/*
 * Reads a curve by a clock that moves on with each timed reading, and lets its keys be replaced,
 * which restarts the clock.
 */
#include "battle/enemies/shared/CurveValue.h"
#include "engine/scene/World.h"

namespace game {

void CurveValue::SetCurveKeys(const List<CurveKey>& keys, bool smoothKey) {
    timeCount = 0;
    curve.keys = List<CurveKey>::empty(keys.size());
    for (auto& key : keys) curve.add(key);
    if (smoothKey) curve.smoothAll();
}

void CurveValue::SetKey(int index, CurveKey keySet) {
    timeCount = 0;
    if (index >= curve.count())
        curve.add(keySet);
    else if (index >= 0)
        curve.move(index, keySet);
}

CurveKey CurveValue::GetKeyframe(int index) const {
    // With four keys, -2 gives the first and 9 the last. The curve must have a key.
    return curve.keys[std::max(0, std::min(index, curve.count() - 1))];
}

float CurveValue::GetCurveValue() {
    // The clock moves before the reading, so two calls in one frame advance it twice.
    CountTime();
    return curve.at(timeCount);
}

void CurveValue::CountTime() { timeCount += world().frameTime(); }

}
