#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

namespace core {
struct PlainType;
template <class T> struct PlainNames;
}

namespace engine {

// Red, green, blue and opacity, each 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    Color faded(float opacity) const { return {r, g, b, a * opacity}; }
    friend bool operator==(const Color&, const Color&) = default;
    friend Color operator*(Color p, Color q) { return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a}; }
};

Color mix(Color from, Color to, float part);

// "#rrggbb", "#rrggbbaa", "#rgb" or a name such as "red".
std::optional<Color> readColor(std::string_view text);

// Four bytes in the order red, green, blue, opacity.
uint32_t packed(Color);

}

template <> struct core::PlainNames<engine::Color> {
    static const PlainType type;
};
