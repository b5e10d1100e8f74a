#pragma once
#include "core/Members.h"
#include "engine/Engine.h"
#include "engine/draw/Color.h"

namespace engine {

// From a to b with the given slopes there, at a part (0 to 1) of the time between them.
template <class V> V cubic(V a, V slopeA, V b, V slopeB, float seconds, float part) {
    float back = 1 - part;
    return (a * (1 + 2 * part) + slopeA * (part * seconds)) * (back * back) +
           (b * (1 + 2 * back) - slopeB * (back * seconds)) * (part * part);
}

struct CurveKey {
    float time = 0, value = 0;
    float in = 0, out = 0;  // slopes of the curve before and behind the key
};

// A value that changes over time: smooth between its keys, constant outside of them unless it repeats. It may
// be null, as lists are. Content writes "0,0 1,5" with smooth keys, all four numbers of a key, "repeat".
struct Curve {
    VALUE(Curve);
    MEMBER(0, keys, List<CurveKey>);  // in order of time; values and slopes may be changed in place
    MEMBER(0, repeats, bool);

    Curve() = default;
    Curve(std::initializer_list<CurveKey> keys) : keys(keys) {}
    explicit operator bool() const { return bool(keys); }

    float at(float time) const;  // 0 without keys
    int count() const { return keys ? keys.size() : 0; }
    float length() const { return count() ? keys.last().time : 0; }  // time of the last key
    // These keep the order and say where the key stands now.
    int add(CurveKey key);
    int move(int i, CurveKey key);
    // Both slopes become the mean of those to the neighbours; `weight` is the part of the next one.
    void smooth(int i, float weight = 0.5f);
    void smoothAll();
};

// A colour that changes over time or along a length. Content writes "0,white 1,#ff0000".
struct GradientKey {
    float time = 0;
    Color color;
};
struct Gradient {
    VALUE(Gradient);
    MEMBER(0, keys, List<GradientKey>);  // in order of time

    Color at(float time) const;  // white without keys
};

}

template <> struct core::PlainNames<engine::CurveKey> {
    static const PlainType type;
};
template <> struct core::PlainNames<engine::Curve> {
    static const PlainType type;
};
template <> struct core::PlainNames<engine::GradientKey> {
    static const PlainType type;
};
template <> struct core::PlainNames<engine::Gradient> {
    static const PlainType type;
};
