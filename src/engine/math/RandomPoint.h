#pragma once
#include "core/Random.h"
#include "engine/math/Vector.h"

namespace engine {

// Anywhere within a distance of 1 of the middle, every place as likely as any other.
inline Vec2 randomInDisc() {
    float angle = core::random().range(0.f, 6.2831853f), away = std::sqrt(core::random().range(0.f, 1.f));
    return Vec2(std::cos(angle), std::sin(angle)) * away;
}
inline Vec3 randomInBall() {
    float height = core::random().range(-1.f, 1.f), around = core::random().range(0.f, 6.2831853f);
    float flat = std::sqrt(1 - height * height), away = std::cbrt(core::random().range(0.f, 1.f));
    return Vec3(std::cos(around) * flat, height, std::sin(around) * flat) * away;
}

}
