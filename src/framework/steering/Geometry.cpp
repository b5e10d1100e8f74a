/*
 * Works out directions, angles and projections, and turns or moves objects by one frame's worth.
 * The steering steps scale with the world's frame time, so they are meant to be called once a
 * frame. Some change the object they are given and others just return a value; the angle and plane
 * helpers depend on their arguments alone.
 */
#include "framework/steering/Geometry.h"
#include "engine/scene/World.h"

namespace game {

// ---- steering

static float alongAxis(const SceneObject& mine, const SceneObject& target, Vec3 axis) {
    // The cosine of the angle between the axis and the way from the target to mine. Callers use
    // its sign, so a position exactly level with the target counts as neither side.
    return dot(axis, normalized(mine.position() - target.position()));
}

namespace HUtilities {

bool ArriveToDestination(const SceneObject& myTrans, Vec3 target) {
    return distance(myTrans.position(), target) <= 1.5f;
}
bool isRightofTarget(const SceneObject& myTrans, const SceneObject& targetTrans) {
    return alongAxis(myTrans, targetTrans, targetTrans.right()) > 0;
}
bool isFrontofTarget(const SceneObject& myTrans, const SceneObject& targetTrans) {
    return alongAxis(myTrans, targetTrans, targetTrans.forward()) > 0;
}
bool isBelowOfTarget(const SceneObject& myTrans, const SceneObject& targetTrans) {
    return alongAxis(myTrans, targetTrans, targetTrans.up()) < 0;
}

Vec3 GetLocalPointFromAngleHeightDistance(float angle, float height, float distance,
                                          const SceneObject& originalPos) {
    // Angle 0 lies along world Z and 90 along world X, whatever way originalPos faces: angle 90,
    // height 2 and distance 5 add (5, 2, 0).
    float a = angle * DegreesToRadians;
    return originalPos.position() + Vec3(std::sin(a) * distance, height, std::cos(a) * distance);
}

bool IsTowardTarget(const SceneObject& originalTrans, Vec3 targetPos) {
    return angleBetween(GetDirectionMove(originalTrans, targetPos), originalTrans.forward()) < 10;
}

void MoveToDestinationPos(float speed, SceneObject& obTrans) {
    obTrans.translate(Forward * (speed * world().frameTime()));
}

Quat QuaternionSlerpYToTargetPos(Vec3 targetPos, SceneObject& myTrans, float speed) {
    Vec3 way = GetDirectionMove(myTrans, targetPos);
    float off = angleBetween(way, myTrans.forward()) * DegreesToRadians;
    // The sine makes the step largest for a target 90 degrees to the side and lets it fade as the
    // nose comes round. At 10 units, speed 1 and a frame of 0.02 s, that largest step is 0.23. The
    // target must not be at the object's own position, as the distance divides.
    float step = 115 / length(way) * (world().frameTime() * speed) * std::sin(off);
    myTrans.setRotation(turnToward(myTrans.rotation(), lookRotation(way), step));
    return myTrans.rotation();
}

Vec3 QuaternionSlerpXYToTargetPos(Vec3 targetPos, SceneObject& myTrans, float speed) {
    Vec3 now = myTrans.localEulerAngles();
    float pitch = eulerAngles(lookRotation(GetDirectionMove(myTrans, targetPos))).x;
    // Never more than what is left, so the pitch can't swing past the target. deltaAngle takes the
    // short way round: from 350 to 10 is 20 up, and at speed 30 a frame of 0.02 s gives 350.6.
    float step = std::min(std::abs(deltaAngle(now.x, pitch)), world().frameTime() * speed);
    Vec3 turned(now.x + std::copysign(step, deltaAngle(now.x, pitch)), now.y, 0);
    myTrans.setLocalEulerAngles(turned);
    return turned;
}

Quat GetQuaternionBettween2Vector(const SceneObject& myTrans, Vec3 currentTarget, Vec3 newTarget,
                                  float Speed) {
    return turnToward(myTrans.rotation(), lookRotation(normalized(newTarget - currentTarget)),
                      world().frameTime() * Speed);
}

}

// ---- angles

namespace S_MathHelper {

// Examples: -90 gives 270, 450.5 gives 90.5 and 44.5 gives 44.
float RecheckAngle(float angle) {
    if (angle == 360) return 0;
    if (angle > 360) return std::fmod(angle, 360.f);
    if (angle < 0) return std::fmod(angle, 360.f) + 360;
    return std::rint(angle);  // halves to the even neighbour
}
Vec3 RecheckAngle(Vec3 angles) {
    return {RecheckAngle(angles.x), RecheckAngle(angles.y), RecheckAngle(angles.z)};
}

Vec2 RotateRadians(Vec2 v, float radians) {
    float c = std::cos(radians), s = std::sin(radians);
    return {c * v.x - s * v.y, s * v.x + c * v.y};
}

// Turns the forward axis about Y first and then about the fixed X axis; rotation.z has no effect.
// The length stays 1: (0, 90, 0) gives (1, 0, 0), and (90, 0, 0) gives (0, -1, 0).
Vec3 GetDirectionFromDegreesAngle(Vec3 rotation) {
    Vec3 r = rotation * DegreesToRadians;
    return {std::sin(r.y), -std::cos(r.y) * std::sin(r.x), std::cos(r.y) * std::cos(r.x)};
}

// From 170 to -170 degrees this gives about -5.93, not the short way of 0.35.
float GetRadiansFromBetweenVector(Vec2 a, Vec2 b) { return std::atan2(b.y, b.x) - std::atan2(a.y, a.x); }

static float wrapped(float angle) {
    float turn = std::fmod(angle, 360.f);
    return turn < 0 ? turn + 360 : turn;
}
static float half(float angle) { return angle > 180 ? angle - 180 : angle; }

// Works in 0 to 360, so a negative bound comes back as its wrapped value. With -30 to 30 the
// bounds become 330 and 30: 350 stays, 40 becomes 30 and 300 becomes 330. Angles on different
// sides of 180 are compared by their halves the other way round, which lets a range run through 0.
float ClampAngle(float angle, float min, float max) {
    float a = wrapped(angle), low = wrapped(min), high = wrapped(max);
    bool above = (a > 180) != (low > 180) ? half(a) < half(low) : half(a) > half(low);
    if (!above) a = low;
    bool below = (high > 180) != (a > 180) ? half(a) > half(high) : half(a) < half(high);
    return below ? a : high;
}

}

// ---- planes

Vec3 Math3d::ProjectPointOnPlane(Vec3 planeNormal, Vec3 planePoint, Vec3 point) {
    // The dot product is the signed distance from the plane: for the normal (0, 1, 0) through (0,
    // 2, 0), the point (3, 5, 1) is 3 above and lands on (3, 2, 1).
    return point + normalized(planeNormal) * -dot(planeNormal, point - planePoint);
}
Vec3 Math3d::ProjectVectorOnPlane(Vec3 planeNormal, Vec3 vector) {
    return vector - planeNormal * dot(vector, planeNormal);
}

}
