#pragma once
#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <string_view>

namespace core {
struct PlainType;
template <class T> struct PlainNames;
}

// Vectors, rotations and angles. x right, y up, z forward: left-handed. A heading of a degrees points to
// (sin a, 0, cos a), so positive turns right; positive pitch looks down. Everything is computed in single
// precision and rounded after each operation, since damage and shot counts are truncated from it.
namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;

constexpr float DegreesToRadians = 0.017453292f, RadiansToDegrees = 57.29578f;
constexpr Vec3 Forward{0, 0, 1}, Up{0, 1, 0}, Right{1, 0, 0};
inline const Quat NoRotation{1, 0, 0, 0};

float length(Vec3 v);
float lengthSquared(Vec3 v);
float distance(Vec3 a, Vec3 b);
Vec3 normalized(Vec3 v);  // zero when shorter than 0.00001
float dot(Vec3 a, Vec3 b);
Vec3 cross(Vec3 a, Vec3 b);
bool same(Vec3 a, Vec3 b);  // equal components, or closer than 0.00001
bool isFinite(Vec3 v);
float angleBetween(Vec3 a, Vec3 b);  // 0 to 180 degrees; 0 if one is zero

float clamp01(float t);
float lerp(float a, float b, float t);  // fractions are clamped to 0…1 in all of these
Vec3 lerp(Vec3 a, Vec3 b, float t);
float lerpAngle(float a, float b, float t);  // the shorter way round
Quat lerp(Quat a, Quat b, float t);          // straight, then normalised
Quat slerp(Quat a, Quat b, float t);
float deltaAngle(float from, float to);  // -180 to 180

// By a limited step; ends exactly on the target.
float moveToward(float from, float to, float step);
Vec3 moveToward(Vec3 from, Vec3 to, float step);
Quat turnToward(Quat from, Quat to, float degrees);

// Euler angles in degrees turn about z, then x, then y, and read back in 0 to 360.
Quat euler(Vec3 degrees);
inline Quat euler(float x, float y, float z) { return euler(Vec3(x, y, z)); }
Vec3 eulerAngles(Quat rotation);
Quat angleAxis(float degrees, Vec3 axis);
float angleBetween(Quat a, Quat b);  // exactly 0 when as good as equal: a gun fires only then
// Points forward along the direction, up as near as possible to the given one. None for a zero direction.
Quat lookRotation(Vec3 direction, Vec3 up = Up);

// Reads "1,2.5,3"; a single number counts for all. False unless there are `count` numbers or one.
bool readNumbers(std::string_view text, float* numbers, int count);

}

// What content writes for a member: "1,2,3"; a rotation as its Euler angles.
template <> struct core::PlainNames<engine::Vec2> {
    static const PlainType type;
};
template <> struct core::PlainNames<engine::Vec3> {
    static const PlainType type;
};
template <> struct core::PlainNames<engine::Vec4> {
    static const PlainType type;
};
template <> struct core::PlainNames<engine::Quat> {
    static const PlainType type;
};
