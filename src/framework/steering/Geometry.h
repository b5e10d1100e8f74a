#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

// Vectors, angles and steering steps of aircraft, enemy actions and arrows on the screen. Angles are in
// degrees unless a name says radians.
namespace game {

// ---- not used by the game

namespace HUtilities {

bool ArriveToDestination(const SceneObject& myTrans, Vec3 target);  // within 1.5
// Where the first stands, seen from the second.
bool isRightofTarget(const SceneObject& myTrans, const SceneObject& targetTrans);
bool isFrontofTarget(const SceneObject& myTrans, const SceneObject& targetTrans);
bool isBelowOfTarget(const SceneObject& myTrans, const SceneObject& targetTrans);
Vec3 GetLocalPointFromAngleHeightDistance(float angle, float height, float distance,
                                          const SceneObject& originalPos);
bool IsTowardTarget(const SceneObject& originalTrans,
                    Vec3 targetPos);  // heads there, less than 10 degrees off
inline Vec3 GetDirectionMove(const SceneObject& originalPos, Vec3 targetPos) {
    return targetPos - originalPos.position();
}
inline float GetDistanceBettween2Points(const SceneObject& myTrans, Vec3 posTarget) {
    return distance(myTrans.position(), posTarget);
}
inline Vec3 GetPosFromDirectionAndDistance(float distance, Vec3 direction, const SceneObject& originalTrans) {
    return originalTrans.localPosition() + direction * distance;
}

// ---- steps of one frame
void MoveToDestinationPos(float speed, SceneObject& obTrans);  // straight ahead
// Turns the nose toward a point, faster the nearer it is.
Quat QuaternionSlerpYToTargetPos(Vec3 targetPos, SceneObject& myTrans, float speed);
Vec3 QuaternionSlerpXYToTargetPos(Vec3 targetPos, SceneObject& myTrans, float speed);  // only up and down
// The rotation turned toward the way from one point to the next; nothing is moved.
Quat GetQuaternionBettween2Vector(const SceneObject& myTrans, Vec3 currentTarget, Vec3 newTarget,
                                  float Speed);

}

namespace S_MathHelper {

// To 0…360; within that it also rounds to whole degrees.
float RecheckAngle(float angle);
Vec3 RecheckAngle(Vec3 angles);
Vec2 RotateRadians(Vec2 v, float radians);  // counter-clockwise
Vec3 GetDirectionFromDegreesAngle(Vec3 rotation);
constexpr float ConvertDegreesToRadians(float degrees) { return degrees * DegreesToRadians; }
constexpr float ConvertRadiansToDegrees(float radians) { return radians * 180 / 3.1415927f; }
float GetRadiansFromBetweenVector(Vec2 a, Vec2 b);  // not wrapped
// Keeps an angle between two others. Where the range crosses 180, the farther bound may come back.
float ClampAngle(float angle, float min, float max);

}

namespace Math3d {

// Plain projections for a normal of length 1; others are taken as they are.
Vec3 ProjectVectorOnPlane(Vec3 planeNormal, Vec3 vector);
Vec3 ProjectPointOnPlane(Vec3 planeNormal, Vec3 planePoint, Vec3 point);

}

}
