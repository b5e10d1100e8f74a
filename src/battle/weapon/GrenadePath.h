#pragma once
#include "engine/physics/Physics.h"
#include "game.h"
#include <array>

namespace game {

namespace Util {

constexpr float Multiplier = 2;

float HorizontalAngle(Vec3 vector);  // its heading, -180 to 180 degrees
Vec3 HorizontalVector(float angle);
float Elevation(Vec3 direction);                 // of a unit vector, in degrees above the level
Vec3 Lerp(Vec3 Value, Vec3 Target, float rate);  // this frame's step, alike at any frame rate

}

struct GrenadeDescription {
    float Gravity = 0;     // metres a second, each second
    float Duration = 0;    // seconds, at most
    float Bounciness = 0;  // the share of its speed that a bounce leaves
};

// The flight of something thrown, a step at a time.
namespace GrenadePath {

using Points = std::array<Vec3, 128>;

// Both fill the buffer from the start on and answer with how many points. This one ends at the first contact.
int Calculate(Vec3 start, float horizontalAngle, float angleInDegrees, float velocity,
              GrenadeDescription desc, std::span<Vec3> buffer, bool isWallPiercing, float step);
// An arc that comes down on the target, through whatever is in its way.
int Calculate(Vec3 start, Vec3 target, float angleInDegrees, std::span<Vec3> buffer, float step);
// The velocity with which a flight follows a path that was calculated in such steps.
inline Vec3 LaunchVelocity(std::span<const Vec3> path, float step) { return (path[1] - path[0]) / step; }

// Both answer what their last ray met. Without `checkHit` it passes through everything.
physics::Hit Step(Vec3& position, Vec3& velocity, float step, float gravity, float bounciness, bool& isHit,
                  bool isWallPiercing, int& wallPiercingAmount, bool checkHit);
physics::Hit Step(Vec3& position, Vec3& velocity, float step, float gravity, float bounciness, bool& isHit,
                  bool isWallPiercing, int& wallPiercingAmount, physics::Hit& hitWall);

// The speed that reaches a point at an angle in radians; NaN if none does.
float getVelocity(float height, float distance, float gravity, float angle);

}

}
