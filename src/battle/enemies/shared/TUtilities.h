#pragma once
#include "battle/effects/PooledObjects.h"
#include "battle/effects/TemplateCheck.h"
#include "engine/draw/Color.h"
#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class NavAgent;
namespace physics {
struct Hit;
}
}

namespace game {

class BotNetwork;
struct AmmoAttribute;
struct BotSpawnConfig;
struct CarryAttribute;
struct Vector3D;

// What every kind of enemy calls for its geometry, its hits on the player, its rockets and its cargo. Angles
// are degrees; a heading a points to (sin a, 0, cos a). Turn rates are degrees a second.
namespace TUtilities {

// ---- angles and headings
float ConvertAngle180(float angleInput);  // -180 up to, but without, 180
float ConvertAngle360(float angleInput);
float GetAngleOfTwoPoinY(Vec3 Startpos, Vec3 endPos);  // the heading from one to the other
float GetAngleYOfDirAndPoin(const SceneObject& dirObj,
                            Vec3 poinPos);  // negative: the point lies to the right

// ---- turning and aiming, one frame's worth each call
void RotaToTarget(SceneObject& myTrans, Vec3 targetPos, float rotaSpeed, Vec3 UpWards = Up);
// True once it is less than CheckAngle off. The first form keeps the object's own up.
bool RotaToTargetReturn(SceneObject& myTrans, Vec3 targetPos, float rotaSpeed, float CheckAngle);
bool RotaToTargetReturn(SceneObject& myTrans, Vec3 targetPos, float rotaSpeed, Vec3 UpWards,
                        float CheckAngle);
void RotaToTargetSlerp(SceneObject& myTrans, Vec3 targetPos, float rotaSpeed);  // a fraction each call
// The point moved up or down into the plane in which the part yaws.
Vec3 GetPosRotaY(const SceneObject& RotaObj, Vec3 TagetPos);
// The gun moves only once the turret is there.
bool RotaTurrentAndGunToTarget(SceneObject& rotaTurret, SceneObject& rotaGun, Vec3 targetPos,
                               float rotaSpeedTurret, float rotaSpeedGun, float reachedAngleTurret,
                               float reachedAngleGun);
float GetRotaSpeed(const SceneObject& myTrans, Vec3 targetPos, float currentMoveSpeed, float campAngle);
// Starts a skid that ends facing the point, the long way round unless that lies behind; answers its seconds.
float RotaDrift(SceneObject& rotaObj, Vec3 targetPos, float RotaSpeed);

// ---- positions and tests
Vec3 GetPosWithAngleAnDistanceGolbal(Vec3 centerPos, float angle, float distance, float high);
// The angle counts from the facing of the target's topmost object.
Vec3 GetPosAroundTarget(SceneObject& target, float angle, float distance, float high);
Vec3 GetPosBetween2Point(Vec3 rootPos, Vec3 targetPos, float distance, float high, float OfferAngle);
inline Vec3 SetPosY(Vec3 pos, float ySet) { return {pos.x, ySet, pos.z}; }
bool CheckDistance(Vec3 startPos, Vec3 endPos, float checkDistance);  // nearer than that
bool IsRight(const SceneObject& target, const SceneObject& checkObj);
bool FindPosOnNav(Vec3 checkPos, float distanceCheck, Vec3& resultPos);
// A step towards a point along the very edge of what is in the way, wherever the unit faces.
void EdgeTowards(NavAgent& agent, Vec3 point, float metres);
// The ground of these layers straight below a point, if there is any within `depth`.
std::optional<Vec3> GroundBelow(Vec3 from, float depth, int layers);
// The speed upwards at which an aircraft that flies `way` each second stays so far above hills and roofs.
float ClimbOverLand(Vec3 place, Vec3 way, float clearance, int layers);
float GetRandom(Vec2 minMaxValue);

// ---- the tilt of flying bodies. The smoothed forms keep their state in the caller's variables, 0 at first.
// Pitch from the speed that is still to gain, and roll from the heading that is still to turn. Both answer
// the new local angles.
Vec3 TiltBodyOnMoveXReturn(SceneObject& rotaBody, float curentSpeed, float EndSpeed, float multConst,
                           float TiltSpeed, float clampRotaAngle);
Vec3 TiltBodyOnMoveZReturn(const SceneObject& airPlaneTrans, SceneObject& rotaBody, Vec3 destination,
                           float TiltSpeed, float clampRotaAngle);
inline void TiltBodyOnMoveZ(const SceneObject& airPlaneTrans, SceneObject& rotaBody, Vec3 destination,
                            float TiltSpeed, float clampRotaAngle) {
    TiltBodyOnMoveZReturn(airPlaneTrans, rotaBody, destination, TiltSpeed, clampRotaAngle);
}
// Roll from the yaw since the last frame; Type1 levels out SpeedReturn times as fast.
void TiltBodyOnMoveZ(SceneObject& rotaBody, float TurnTiltSpeed, float TurnTiltForce, float& rotaZAtOldFrame,
                     float& subtracHover, float& hTiltZ);
void TiltBodyOnMoveZType1(SceneObject& rotaBody, float TurnTiltSpeed, float TurnTiltForce,
                          float& rotaZAtOldFrame, float& subtracHover, float& hTiltZ, float SpeedReturn);
// Pitch from a smoothed move input.
void TiltBodyOnMoveX(SceneObject& rotaBody, float TurnForwardSpeed, float TurnForwardForce, float moveSpeed,
                     float& subtracHover, float& hTiltX);
float CalculatorSubtracHover(float SubtracAngle, float TurnTiltSpeed, float subtracHover);

// ---- the player, as enemies see him
Ref<SceneObject> Player();  // null before he has come
// Hits that always land. Each costs at least 1 health, and none kills in the tutorial.
void ProcessBulletsHitNonRaycast(const Ref<BotNetwork>& botNet, float mutilDamage);
void ProcessBulletsHitNonRaycast(const Ref<BotNetwork>& botNet, float minDamage, float maxDamage);
void ProcessBulletsHitNonRaycast(int dmg, int shooterId);
int GetDamageReduce();  // what the armour of the player's turret takes off each hit

// ---- checks of a template
Text stringColor(const Text& conten, Color color = Color{1, 0, 0, 1});
// Fills an empty reference from the object, or logs an error.
template <class T>
void CheckInput(Ref<T>& componentCheck, const SceneObject* targetCheck, const Text& typeName) {
    FindPart(componentCheck, targetCheck, typeName, "Miss gì đó rùi");  // something is missing
}
template <class T> void CheckInput(const Ref<T>& componentCheck, const Text& textShow) {
    if (!componentCheck) ReportMissing(nullptr, "", textShow);
}

// ---- pooled effects, rockets and blasts. Fire rockets with Salvo (Attacks.h), which calls these forms with
// many values, and blasts with Detonation. A time or turn rate of -1 keeps the rocket's own. Null without a
// template or a pool.
using game::ShowEffect;
Ref<SceneObject> SpwamRocket(const Ref<SceneObject>& rocketSource, const Ref<SceneObject>& target, int damage,
                             int radious, Vec3 startPos, Quat startRota, bool isPlayerShoot, int shooterID,
                             bool isFollowRocket, int rocketType, float moveSpeedInput,
                             float timeAutoExplosion, float mutipleDamage);
// Takes damage and radius from the unit's ammunition.
Ref<SceneObject> SpwamRocket(const Ref<SceneObject>& rocketSource, const Ref<SceneObject>& target,
                             const Ref<BotNetwork>& botNet, Vec3 startPos, Quat startRota,
                             float rotaSpeedInput, bool isPlayerShoot, bool isFollowRocket, int rocketType,
                             float moveSpeedInput, float timeAutoExplosion, float mutipleDamage);
// A blast that is only seen and heard.
void SpawnHarmlessExplosion(const Ref<SceneObject>& explosionObject, Vec3 place,
                            bool shooterIsPlayer = false);

// ---- cargo, one element for each unit; elements repeat the same entry
List<Ref<BotSpawnConfig>>
GetListBotSpawnConfigCarryAttributes(const List<Ref<CarryAttribute>>& carryAttributes);
// Answers the troops of one item of the unit's cargo; `carryAttributes` gets a copy of the whole cargo.
List<Ref<BotSpawnConfig>> GetListBotInCarryAttributesItem(const Ref<BotNetwork>& botNet, int itemIndex,
                                                          List<Ref<CarryAttribute>>& carryAttributes);

// ---- destinations and small questions
using EventHandler = Action<List<Ref<BotNetwork>>()>;  // the living units of the caller's kind
// A point of the unit's house that others of its kind leave free; its own place if the house has none. Where
// any point will do, it is another one than now, unless it may stay.
Vec3 GetBotDestinations(const Ref<BotNetwork>& botNet, const EventHandler& GetAllBotType,
                        int maxBotSameType = 20, float percentFill = 0.7f, bool mayStay = false);
// Does the same among the living units of the same Type.
Vec3 GetBotDestinations(const Ref<BotNetwork>& botNet, bool mayStay = false);
int FindIndex(int CurrentIndex, int ListCount);  // another one, where it can
// The ordinary way of death, as the player's kill: also for one that got away or is stuck.
void ForceKill(const Ref<BotNetwork>& botNet, bool showDamage = false);

// ---- curves, changed in place
void ScaleTimeAnimCurver(Curve& animCurve, float newTime, bool SmoothTangents, float smoothValue);

}

namespace TCollection {
Ref<Vector3D> GetRandom(const List<Ref<Vector3D>>& currentList);  // null without any
}

// ---- not used by the game

namespace TUtilities {

float GetAngleOfTwoPoinX(Vec3 Startpos, Vec3 endPos);
float GetAngleXOfDirAndPoin(const SceneObject& dirObj, Vec3 poinPos);  // negative: above
float GetBaseAngle(const SceneObject& target);  // against the facing of the turret that holds it; else 0
float CampValueTu01(float InputValue, float MinValue, float MaxValue);
Vec3 GetPosWithAngleAxis(const SceneObject* rootTrans, Vec3 angleAxis, float distance);
Vec3 GetNearestPointOnLine(const SceneObject& original, Vec3 otherPos);
Vec3 GetPosShortesLine(const SceneObject& line, Vec3 point);
Vec3 GetPosOnLineWithDistance(const SceneObject& line, Vec3 point, float distance);
Vec3 GetCenterOfTransforms(const List<Ref<SceneObject>>& objects);
Vec3 GetCenterOfVector3s(const List<Vec3>& points);
void TiltBodyOnMove(SceneObject& rotaBody, float TurnTiltSpeed, float TurnTiltForce, float TurnForwardSpeed,
                    float TurnForwardForce, float moveSpeed, float& rotaZAtOldFrame, Vec2& subtracHover,
                    Vec2& hTilt);
void ProcessBulletsHit(const physics::Hit& bulletHit, const Ref<BotNetwork>& botNet);  // if it met the player
// The rocket keeps its own turn rate.
Ref<SceneObject> SpwamRocket(const Ref<SceneObject>& rocketSource, const Ref<SceneObject>& target,
                             const Ref<BotNetwork>& botNet, Vec3 startPos, Quat startRota, bool isPlayerShoot,
                             bool isFollowRocket, int rocketType, float moveSpeedInput,
                             float timeAutoExplosion, float mutipleDamage);
// Sized by a ring of the unit's ammunition or, with isOutRadiusDamage, of the unit itself.
void SpawmExplosion(const Ref<SceneObject>& explosionObject, const Ref<BotNetwork>& botNet, Vec3 spawmPot,
                    int RadiusDamageAreasIndex, bool isOutRadiusDamage, bool shooterIsPlayer, int shootrtId,
                    int DeadByExplosion, float mutipleDamage);
void SpawmExplosion(const Ref<SceneObject>& explosionObject, int damage, float radious, Vec3 spawmPot,
                    bool shooterIsPlayer, int shootrtId, bool isShakeCamera = false, float shakeViolence = 50,
                    float maxDistanShake = 20, float mutipleDamage = 1);
void SpawmExplosion(const Ref<SceneObject>& explosionObject, const Ref<AmmoAttribute>& ammoAttribute,
                    Vec3 spawmPot, bool shooterIsPlayer, int shootrtId, float mutipleDamage);
List<int> GetListBotIDOnCarryAttributes(const Ref<BotNetwork>& botNet);
float GetCurrentPercentHP(const Ref<BotNetwork>& botNet);  // 0 to 1
void MoveLastKeyValue(Curve& animationCurve, float inPutValue);

}

}
