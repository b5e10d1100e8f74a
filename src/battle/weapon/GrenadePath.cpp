/*
 * Moves a thrown thing along its arc in small steps, and works such arcs out in advance. The Step
 * that reports a wall does the real work: it casts a ray, moves, bounces and then applies gravity.
 * The other Step hands over to it, or just moves when nothing is to be checked. One Calculate
 * repeats that step up to the first contact, while the other looks for no obstacles and takes its
 * speed from getVelocity. State lives only in what the caller passes by reference.
 */
#include "battle/weapon/GrenadePath.h"
#include "engine/scene/World.h"
#include "framework/scene/Layers.h"

namespace game {

float Util::HorizontalAngle(Vec3 vector) {
    // The angle between two vectors has no sign, so x supplies it: (-1, 0, 0) gives -90.
    float angle = angleBetween(Forward, Vec3(vector.x, 0, vector.z));
    return vector.x < 0 ? -angle : angle;
}

Vec3 Util::HorizontalVector(float angle) {
    return {std::sin(angle * DegreesToRadians), 0, std::cos(angle * DegreesToRadians)};
}

float Util::Elevation(Vec3 direction) {
    // Rounding can push a unit vector's y just past 1, where asin would give NaN.
    return std::asin(std::clamp(direction.y, -1.f, 1.f)) * RadiansToDegrees;
}

Vec3 Util::Lerp(Vec3 Value, Vec3 Target, float rate) {
    // The share left over is an exponential of the time, so two half frames leave as much as one
    // whole frame.
    return lerp(Value, Target, 1 - std::exp(-Multiplier * rate * world().frameTime()));
}

namespace GrenadePath {
namespace {

constexpr int Bodies = 1 << Layers::RemotePlayer | 1 << Layers::LocalPlayer;
constexpr float Margin = 0.1f;  // metres that a ray begins early, so that nothing slips through between steps

Vec3 Velocity(Vec3 heading, float elevation, float speed) {
    float radians = elevation * DegreesToRadians;
    return (heading * std::cos(radians) + Up * std::sin(radians)) * speed;
}

}

physics::Hit Step(Vec3& position, Vec3& velocity, float step, float gravity, float bounciness, bool& isHit,
                  bool isWallPiercing, int& wallPiercingAmount, physics::Hit& hitWall) {
    Vec3 direction = normalized(velocity);
    // The ray starts a margin early and is longer by as much, so it ends where the step does. At
    // speed 20 and a step of 0.05 it is 1.1 long and ends 1 ahead.
    float reach = length(velocity) * step + Margin;
    auto cast = [&](Vec3 from) {
        return physics::ray({from, direction}, reach, 1 << Layers::Default | Bodies, physics::Triggers::Pass);
    };
    auto hit = cast(position - direction * Margin);
    // Bodies are never pierced. Behind a wall a second ray starts just past the surface, and its
    // result replaces the first: with nothing there, the step goes on in full.
    if (hit && isWallPiercing && wallPiercingAmount > 0 && !(1 << hit.object()->layer() & Bodies)) {
        hitWall = hit;
        hit = cast(hit.point + direction * Margin);
        --wallPiercingAmount;
    }
    isHit = bool(hit);
    position = hit ? hit.point : position + velocity * step;
    // Mirrors the velocity on the surface and then slows it. (3, -4, 0) on level ground with a
    // bounciness of 0.5 leaves (1.5, 2, 0), before gravity is taken off.
    if (hit) velocity = (velocity - 2 * dot(velocity, hit.normal) * hit.normal) * bounciness;
    velocity.y -= gravity * step;
    return hit;
}

physics::Hit Step(Vec3& position, Vec3& velocity, float step, float gravity, float bounciness, bool& isHit,
                  bool isWallPiercing, int& wallPiercingAmount, bool checkHit) {
    physics::Hit wall;
    if (checkHit)
        return Step(position, velocity, step, gravity, bounciness, isHit, isWallPiercing, wallPiercingAmount,
                    wall);
    isHit = false;
    position += velocity * step;
    velocity.y -= gravity * step;
    return {};
}

int Calculate(Vec3 start, float horizontalAngle, float angleInDegrees, float velocity,
              GrenadeDescription desc, std::span<Vec3> buffer, bool isWallPiercing, float step) {
    if (buffer.empty()) return 0;
    Vec3 position = buffer[0] = start;
    Vec3 motion = Velocity(Util::HorizontalVector(horizontalAngle), angleInDegrees, velocity);
    int pierces = isWallPiercing;
    size_t count = 1;
    bool isHit = false;
    // The point of contact is still stored, as the last one, because isHit is looked at only
    // before the next step.
    for (float time = 0; time < desc.Duration && count < buffer.size() && length(motion) > 0.1f && !isHit;
         time += step) {
        Step(position, motion, step, desc.Gravity, desc.Bounciness, isHit, isWallPiercing, pierces, true);
        buffer[count++] = position;
    }
    return int(count);
}

int Calculate(Vec3 start, Vec3 target, float angleInDegrees, std::span<Vec3> buffer, float step) {
    constexpr float Gravity = 10, OutOfReachSpeed = 65, Arrived = 0.1f;
    if (buffer.empty()) return 0;
    buffer[0] = start;
    Vec3 level(target.x - start.x, 0, target.z - start.z);
    // getVelocity drops the sign of gravity. Its NaN, for a target that this angle can't reach, is
    // replaced by a fixed speed.
    float speed = getVelocity(target.y - start.y, length(level), -Gravity, angleInDegrees * DegreesToRadians);
    Vec3 motion = Velocity(normalized(level), angleInDegrees, std::isnan(speed) ? OutOfReachSpeed : speed);
    size_t count = 1;
    // Ends at a point within 0.1 metres of the target; if none comes that close, the arc runs on
    // until the buffer is full.
    for (; count < buffer.size() && distance(buffer[count - 1], target) >= Arrived; ++count) {
        buffer[count] = buffer[count - 1] + motion * step;
        motion.y -= Gravity * step;
    }
    return int(count);
}

// The usual throw formula solved for the speed. Level ground, 10 metres, gravity 10 and 45 degrees
// give 10. If the straight line at that angle passes below the point, the last root is of a
// negative number, hence the NaN.
float getVelocity(float height, float distance, float gravity, float angle) {
    float slope = std::tan(angle);
    return std::sqrt(distance) * std::sqrt(std::abs(gravity)) * std::sqrt(1 + slope * slope) /
           std::sqrt(2 * slope - 2 * height / distance);
}

}

}
