#pragma once
#include "engine/motion/Curve.h"
#include "game.h"

namespace game {

// A curve with a clock of its own, which runs only while somebody asks: speed and turn profiles of fliers.
class CurveValue {
public:
    Curve curve;
    float timeCount = 0;  // seconds

    CurveValue() { curve.keys = List<CurveKey>::empty(); }
    CurveValue(const List<CurveKey>& keys, bool smoothKey) { SetCurveKeys(keys, smoothKey); }

    // Both set the clock back.
    void SetCurveKeys(const List<CurveKey>& keys, bool smoothKey);

    float ValueAtEndKey() const { return curve.keys.last().value; }
    float GetCurveValue(float time) const { return curve.at(time); }
    float GetCurveValue();  // a frame later
    void CountTime();

    // ---- not used by the game
    void SetKey(int index, CurveKey keySet);  // beyond the last it adds one
    CurveKey GetKeyframe(int index) const;    // the nearest that there is
};

}
