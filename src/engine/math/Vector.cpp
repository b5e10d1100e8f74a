/*
 * Computes with vectors, angles and rotations, and reads them from text. Angles are degrees at the
 * interface and radians inside. Results that rounding could push out of range are clamped before
 * an arc function sees them, and most zero lengths get an answer of their own instead of a
 * division. The types at the end connect the text readers to core's table of plain types.
 */
#include "engine/math/Vector.h"
#include "core/Members.h"
#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

constexpr float Tiny = 0.00001f;

float dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Vec3 cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
float lengthSquared(Vec3 v) { return dot(v, v); }
float length(Vec3 v) { return std::sqrt(dot(v, v)); }
float distance(Vec3 a, Vec3 b) { return length(a - b); }

Vec3 normalized(Vec3 v) {
    float l = length(v);
    return l > Tiny ? v / l : Vec3(0);
}

// The plain comparison comes first for infinite components: their difference is not a number and
// would fail the second test.
bool same(Vec3 a, Vec3 b) { return a == b || lengthSquared(a - b) < Tiny * Tiny; }
bool isFinite(Vec3 v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }

float angleBetween(Vec3 a, Vec3 b) {
    float lengths = std::sqrt(lengthSquared(a) * lengthSquared(b));
    if (lengths < 1e-15f) return 0;
    return std::acos(std::clamp(dot(a, b) / lengths, -1.f, 1.f)) * RadiansToDegrees;
}

// Written so that a t that is not a number gives 0.
float clamp01(float t) { return t > 0 ? std::min(t, 1.f) : 0.f; }
float lerp(float a, float b, float t) { return a + (b - a) * clamp01(t); }
Vec3 lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * clamp01(t); }

float deltaAngle(float from, float to) {
    float d = to - from;
    // From 350 to 10, d is -340; the floor is -1, so d becomes 20. From 10 to 350 it stays 340 and
    // ends as -20. Half a turn gives 180 either way.
    d -= std::floor(d / 360) * 360;
    return d > 180 ? d - 360 : d;
}
float lerpAngle(float a, float b, float t) { return a + deltaAngle(a, b) * clamp01(t); }

Quat lerp(Quat a, Quat b, float t) {
    t = clamp01(t);
    // q and -q are the same rotation; the sign is chosen so that the blend takes the shorter way.
    if (glm::dot(a, b) < 0) b = -b;
    return glm::normalize(a * (1 - t) + b * t);
}

Quat slerp(Quat a, Quat b, float t) { return glm::slerp(a, b, clamp01(t)); }

float moveToward(float from, float to, float step) {
    if (std::abs(to - from) <= step) return to;
    return from + (to > from ? step : -step);
}

Vec3 moveToward(Vec3 from, Vec3 to, float step) {
    Vec3 way = to - from;
    float far = length(way);
    // The test for 0 keeps a negative step from dividing by zero when already at the target.
    return far <= step || far == 0 ? to : from + way / far * step;
}

Quat turnToward(Quat from, Quat to, float degrees) {
    float angle = angleBetween(from, to);
    return angle == 0 || angle <= degrees ? to : glm::slerp(from, to, degrees / angle);
}

Quat angleAxis(float degrees, Vec3 axis) {
    axis = normalized(axis);
    return axis == Vec3(0) ? NoRotation : glm::angleAxis(degrees * DegreesToRadians, axis);
}

Quat euler(Vec3 degrees) {
    Vec3 half = degrees * (DegreesToRadians / 2);
    Quat x{std::cos(half.x), std::sin(half.x), 0, 0}, y{std::cos(half.y), 0, std::sin(half.y), 0},
        z{std::cos(half.z), 0, 0, std::sin(half.z)};
    // The rightmost turns first: z, then x, then y. eulerAngles() depends on this order.
    return y * x * z;
}

Vec3 eulerAngles(Quat q) {
    auto positive = [](float radians) {
        float d = radians * RadiansToDegrees;
        if (d < 0) d += 360;
        // A tiny negative angle plus 360 rounds to 360 itself, which has to read as 0.
        return d < 360 ? d : 0.f;
    };
    // The third column of the matrix of y·x·z is (sin y cos x, -sin x, cos y cos x).
    float sinX = std::clamp(2 * (q.w * q.x - q.y * q.z), -1.f, 1.f);
    float x = std::asin(sinX);
    if (std::abs(sinX) > 0.999999f)  // straight down or up: heading and roll turn about one axis
        return {positive(x),
                positive(std::atan2(2 * (q.w * q.y - q.x * q.z), 1 - 2 * (q.y * q.y + q.z * q.z))), 0};
    // Both arguments carry the factor cos x, which is above 0 here and so leaves the angle as it
    // is.
    float y = std::atan2(2 * (q.x * q.z + q.w * q.y), 1 - 2 * (q.x * q.x + q.y * q.y));
    float z = std::atan2(2 * (q.x * q.y + q.w * q.z), 1 - 2 * (q.x * q.x + q.z * q.z));
    return {positive(x), positive(y), positive(z)};
}

float angleBetween(Quat a, Quat b) {
    float d = std::min(std::abs(glm::dot(a, b)), 1.f);
    // The limit is about 0.16 degrees. Below it turnToward() goes straight to the target, so a
    // turn really arrives.
    return d > 0.999999f ? 0 : 2 * std::acos(d) * RadiansToDegrees;
}

Quat lookRotation(Vec3 direction, Vec3 up) {
    Vec3 z = normalized(direction);
    if (z == Vec3(0) || !isFinite(z)) return NoRotation;
    Vec3 x = normalized(cross(up, z));
    // Along the up axis there is no side to take. Positive pitch looks down, so 270 is straight up
    // and 90 straight down.
    if (x == Vec3(0)) return euler(z.y > 0 ? 270.f : 90.f, 0, 0);
    return glm::normalize(glm::quat_cast(glm::mat3(x, cross(z, x), z)));
}

bool readNumbers(std::string_view text, float* numbers, int count) {
    const char *p = text.data(), *end = p + text.size();
    int found = 0;
    for (; found < count; ++found) {
        auto [next, error] = std::from_chars(p, end, numbers[found]);
        // Empty text ends here too.
        if (error != std::errc()) return false;
        p = next;
        if (p == end) break;
        if (*p++ != ',') return false;
    }
    if (p != end) return false;
    if (found == 0) std::fill(numbers + 1, numbers + count, numbers[0]);
    // found is the index of the last number read: "1,2,3" leaves 2 and passes for a count of 3,
    // "1,2" leaves 1 and fails. A comma at the end lets it run on to 3, which fails as well.
    return found == 0 || found == count - 1;
}

template <class V> static bool readVector(void* value, std::string_view text) {
    // Read into a local first, since a failed read may already have written some numbers; the
    // member then keeps its old value.
    V v;
    if (!readNumbers(text, &v.x, V::length())) return false;
    *static_cast<V*>(value) = v;
    return true;
}
static bool readRotation(void* value, std::string_view text) {
    Vec3 degrees;
    if (!readNumbers(text, &degrees.x, 3)) return false;
    *static_cast<Quat*>(value) = euler(degrees);
    return true;
}

}

using core::PlainNames, core::PlainType;
// Constant, so these are ready before any start-up code that might ask for them, whatever the
// order of the files.
constexpr PlainType PlainNames<engine::Vec2>::type{"2 numbers", engine::readVector<engine::Vec2>};
constexpr PlainType PlainNames<engine::Vec3>::type{"3 numbers", engine::readVector<engine::Vec3>};
constexpr PlainType PlainNames<engine::Vec4>::type{"4 numbers", engine::readVector<engine::Vec4>};
constexpr PlainType PlainNames<engine::Quat>::type{"3 angles", engine::readRotation};
