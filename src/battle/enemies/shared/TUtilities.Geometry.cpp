/*
 * Gives enemies their shared arithmetic for angles, aiming, positions, tilt and curves. Headings
 * are in degrees about the vertical, 0 along +Z and 90 along +X, and the position helpers build on
 * the heading helpers. Most turning and tilting steps scale with the frame, so they are meant to
 * be called once a frame. The functions keep no state of their own: a tilt that builds up over
 * frames lives in variables that the caller passes by reference and must keep between calls.
 */
#include "battle/enemies/shared/TUtilities.h"
#include "battle/weapon/BaseTurret.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Pace.h"

namespace game::TUtilities {

// ---- angles and headings

float ConvertAngle180(float angleInput) {
    // Brings an angle into the range from -180 up to, but not including, 180: 270 gives -90, 190
    // gives -170, and 180 itself gives -180. The clamp catches rounding at the ends.
    float turned = std::clamp(-angleInput - 360 * std::floor(-angleInput / 360), 0.f, 360.f);
    return -(turned > 180 ? turned - 360 : turned);
}

float ConvertAngle360(float angleInput) {
    // fmod keeps the sign of its input, so a negative rest needs one more turn: -30 becomes 330,
    // and 750 becomes 30.
    float rest = std::fmod(angleInput, 360.f);
    return rest < 0 ? rest + 360 : rest;
}

float GetAngleOfTwoPoinY(Vec3 Startpos, Vec3 endPos) {
    return std::atan2(endPos.x - Startpos.x, endPos.z - Startpos.z) * RadiansToDegrees;
}

float GetAngleOfTwoPoinX(Vec3 Startpos, Vec3 endPos) {
    // Looks along the X axis, so a sideways offset has no effect. Up counts as positive, and a
    // point behind gives more than 90: 1 up and 1 back is 135.
    return std::atan2(endPos.y - Startpos.y, endPos.z - Startpos.z) * RadiansToDegrees;
}

float GetAngleYOfDirAndPoin(const SceneObject& dirObj, Vec3 poinPos) {
    Vec3 place = dirObj.position();
    // Negative means the point is to the right. Wrapping the difference matters near the rear: a
    // heading of 170 and a point at -170 differ by 340, which becomes -20.
    return ConvertAngle180(GetAngleOfTwoPoinY(place, place + dirObj.forward()) -
                           GetAngleOfTwoPoinY(place, poinPos));
}

float GetAngleXOfDirAndPoin(const SceneObject& dirObj, Vec3 poinPos) {
    Vec3 place = dirObj.position();
    float rise = poinPos.y - place.y;
    // The offset is built in the object's own axes, so neither its heading nor its pitch changes
    // the result. A point above gives a negative angle: a rise of 10 at a distance of 20 gives
    // about -26.6.
    float angle = angleBetween(dirObj.forward(), dirObj.toWorld({0, rise, distance(place, poinPos)}) - place);
    return rise > 0 ? -angle : angle;
}

float GetBaseAngle(const SceneObject& target) {
    auto turret = target.getAbove<BaseTurret>();
    return turret ? ConvertAngle180(turret->object()->eulerAngles().y + 180) : 0;
}

float CampValueTu01(float InputValue, float MinValue, float MaxValue) {
    if (InputValue < MinValue) return 0;
    // Equal bounds would divide by zero, so they act as a step: 0 below, 1 from there on.
    // Otherwise 15 between 10 and 30 gives 0.25.
    if (InputValue > MaxValue || MinValue == MaxValue) return 1;
    return (InputValue - MinValue) / (MaxValue - MinValue);
}

// ---- turning and aiming

void RotaToTarget(SceneObject& myTrans, Vec3 targetPos, float rotaSpeed, Vec3 UpWards) {
    RotaToTargetReturn(myTrans, targetPos, rotaSpeed, UpWards, 0);
}

bool RotaToTargetReturn(SceneObject& myTrans, Vec3 targetPos, float rotaSpeed, float CheckAngle) {
    return RotaToTargetReturn(myTrans, targetPos, rotaSpeed, myTrans.up(), CheckAngle);
}

bool RotaToTargetReturn(SceneObject& myTrans, Vec3 targetPos, float rotaSpeed, Vec3 UpWards,
                        float CheckAngle) {
    Quat look = lookRotation(targetPos - myTrans.position(), UpWards);
    // At 40 degrees a second, a frame of 0.02 s turns at most 0.8 degrees. The check below
    // measures what is left after this turn and is strict, so a CheckAngle of 0 never reports
    // success.
    Quat turned = turnToward(myTrans.rotation(), look, rotaSpeed * world().frameTime());
    myTrans.setRotation(turned);
    return angleBetween(turned, look) < CheckAngle;
}

void RotaToTargetSlerp(SceneObject& myTrans, Vec3 targetPos, float rotaSpeed) {
    // Here rotaSpeed is a share of the remaining angle for each call, not degrees a second: 0.1
    // closes a tenth of it, whatever the frame time.
    myTrans.setRotation(slerp(myTrans.rotation(), lookRotation(targetPos - myTrans.position()), rotaSpeed));
}

Vec3 GetPosRotaY(const SceneObject& RotaObj, Vec3 TagetPos) {
    constexpr float Probe = 0.01f;  // metres by which the point is raised to see how its local height changes
    // Finds where a vertical line through the target meets the plane in which a possibly tilted
    // turret turns, so that aiming there needs no pitch. The probe shows how much local height a
    // centimetre of world height is worth: if it adds 0.005 and the target is 2 above the plane,
    // the point moves down 4 m.
    float height = RotaObj.toLocal(TagetPos).y, raised = RotaObj.toLocal(TagetPos + Up * Probe).y;
    bool sameSide = (height > 0 && raised > 0) || (height < 0 && raised < 0);
    float change = std::abs(sameSide ? height - raised : height + raised);
    if (!sameSide || change == 0) return TagetPos;  // as good as in the plane
    return TagetPos - Up * (Probe * height / change);
}

bool RotaTurrentAndGunToTarget(SceneObject& rotaTurret, SceneObject& rotaGun, Vec3 targetPos,
                               float rotaSpeedTurret, float rotaSpeedGun, float reachedAngleTurret,
                               float reachedAngleGun) {
    // The && makes the gun wait: it doesn't move until the turret is within its own angle. The
    // result is true only when both are on target.
    return RotaToTargetReturn(rotaTurret, GetPosRotaY(rotaTurret, targetPos), rotaSpeedTurret,
                              reachedAngleTurret) &&
           RotaToTargetReturn(rotaGun, targetPos, rotaSpeedGun, reachedAngleGun);
}

float GetRotaSpeed(const SceneObject& myTrans, Vec3 targetPos, float currentMoveSpeed, float campAngle) {
    Vec3 way = targetPos - myTrans.position();
    // The rate grows with speed and shrinks with distance: at speed 20, 100 m away and 30 degrees
    // off, it is 11.5. The sine falls again past 90 degrees, so a campAngle of 90 keeps a target
    // behind from getting a weak turn. The target must not be at the object's own place, as the
    // distance divides.
    float angle = std::min(angleBetween(myTrans.forward(), way), campAngle);
    return currentMoveSpeed * 115 / length(way) * std::sin(angle * DegreesToRadians);
}

float RotaDrift(SceneObject& rotaObj, Vec3 targetPos, float RotaSpeed) {
    float off = GetAngleYOfDirAndPoin(rotaObj, targetPos);
    // Ends whatever other tweens run on this object too, not just an earlier drift.
    Tween::cancelAll(rotaObj);
    if (std::abs(off) > 135) {
        float duration = std::abs(off) / RotaSpeed;
        Tween::rotation(rotaObj, {Axis::Y, GetAngleOfTwoPoinY(rotaObj.position(), targetPos)}, duration)
            .ease(Ease::InOutSine);
        return duration;
    }
    // Within 135 degrees of the target it swings the long way round. With a yaw of 0 and the
    // target at 90, off is -90, so the yaw runs through 270 degrees to -270, the same heading; at
    // a RotaSpeed of 90 that takes 3 seconds. The yaw is tweened as a plain number so it can pass
    // 180. The callback holds a reference to the object, which must outlive the tween.
    float from = ConvertAngle180(rotaObj.eulerAngles().y), sweep = 360 - std::abs(off);
    Tween::number(rotaObj, from, off < 0 ? from - sweep : from + sweep, sweep / RotaSpeed,
                  [&rotaObj](float yaw) {
                      Vec3 angles = rotaObj.eulerAngles();
                      rotaObj.setEulerAngles({angles.x, yaw, angles.z});
                  })
        .ease(Ease::InOutSine);
    return sweep / RotaSpeed;
}

// ---- positions and tests

Vec3 GetPosWithAngleAnDistanceGolbal(Vec3 centerPos, float angle, float distance, float high) {
    float heading = ConvertAngle180(angle) * DegreesToRadians;
    return centerPos + Vec3(std::sin(heading) * distance, high, std::cos(heading) * distance);
}

Vec3 GetPosAroundTarget(SceneObject& target, float angle, float distance, float high) {
    // The angle counts from the heading of the target's root, so 0 is straight ahead of it even
    // when the target is a part that turns by itself.
    return GetPosWithAngleAnDistanceGolbal(target.position(), target.root()->localEulerAngles().y + angle,
                                           distance, high);
}

Vec3 GetPosBetween2Point(Vec3 rootPos, Vec3 targetPos, float distance, float high, float OfferAngle) {
    // The distance isn't limited by how far the target is, so the point can lie beyond it. The
    // height counts from rootPos.
    return GetPosWithAngleAnDistanceGolbal(rootPos, GetAngleOfTwoPoinY(rootPos, targetPos) + OfferAngle,
                                           distance, high);
}

Vec3 GetPosWithAngleAxis(const SceneObject* rootTrans, Vec3 angleAxis, float distance) {
    // A missing object gives the world's origin, which a caller can't tell from a real result.
    return rootTrans ? rootTrans->position() + euler(angleAxis) * (rootTrans->forward() * distance) : Vec3(0);
}

Vec3 GetNearestPointOnLine(const SceneObject& original, Vec3 otherPos) {
    // The line runs both ways, so a point behind the object gives a place behind it.
    return original.position() + original.forward() * dot(otherPos - original.position(), original.forward());
}

Vec3 GetPosShortesLine(const SceneObject& line, Vec3 point) { return GetNearestPointOnLine(line, point); }

Vec3 GetPosOnLineWithDistance(const SceneObject& line, Vec3 point, float distance) {
    Vec3 nearest = GetNearestPointOnLine(line, point);
    // Pythagoras: for a distance of 5 and a point 3 off the line, the result lies 4 along the line
    // from the nearest spot. If the line is farther away than the distance, the root is held at 0
    // and the nearest spot is returned. Of the two solutions, the next line takes the one on the
    // object's side.
    float back = std::sqrt(std::max(0.f, distance * distance - lengthSquared(point - nearest)));
    return nearest - line.forward() * (line.toLocal(point).z > 0 ? back : -back);
}

Vec3 GetCenterOfTransforms(const List<Ref<SceneObject>>& objects) {
    auto points = List<Vec3>::empty(objects.size());
    for (auto& object : objects) points.add(object->position());
    return GetCenterOfVector3s(points);
}

Vec3 GetCenterOfVector3s(const List<Vec3>& points) {
    Vec3 sum(0);
    for (Vec3 point : points) sum += point;
    // An empty list gives the origin instead of a division by zero.
    return points.isEmpty() ? sum : sum / float(points.size());
}

bool CheckDistance(Vec3 startPos, Vec3 endPos, float checkDistance) {
    // Comparing squares saves a root. A point exactly at the distance doesn't count as within it.
    return lengthSquared(endPos - startPos) < checkDistance * checkDistance;
}

bool IsRight(const SceneObject& target, const SceneObject& checkObj) {
    return target.toLocal(checkObj.position()).x > 0;
}

bool FindPosOnNav(Vec3 checkPos, float distanceCheck, Vec3& resultPos) {
    bool found = navigation::nearest(checkPos, distanceCheck, resultPos);
    // The result is written either way, so a caller that ignores the return value goes on with the
    // unchanged point.
    if (!found) resultPos = checkPos;
    return found;
}

void EdgeTowards(NavAgent& agent, Vec3 point, float metres) {
    NavPath path;
    if (!agent.calculatePath(point, path)) return;
    // Heads for the first corner more than 0.1 m away on the level, which skips corners at the
    // agent's own feet. moveToward stops at that corner: with 0.25 m left and 1 m allowed, it
    // moves 0.25 m. Without a path the agent stays put.
    const Vec3 place = agent.object()->position();
    for (Vec3 corner : path.corners)
        if (Vec3 way = SetPosY(corner - place, 0); length(way) > 0.1f)
            return agent.move(moveToward(Vec3(0), way, metres));
}

std::optional<Vec3> GroundBelow(Vec3 from, float depth, int layers) {
    if (auto hit = physics::ray({from, -Up}, depth, layers, physics::Triggers::Pass)) return hit.point;
    return std::nullopt;
}

float ClimbOverLand(Vec3 place, Vec3 way, float clearance, int layers) {
    float climb = 0;
    // Seconds. A narrow peak must be seen until it is passed, or the climb ends before it.
    for (float ahead : {0.f, 0.5f, 1.f, 2.f, 3.f}) {
        // The ray starts 400 m above the flyer and ends 400 m below it, so higher land is seen as
        // well. Where nothing is hit, the ground counts as height 0.
        Vec3 above = SetPosY(place + way * ahead, place.y + 400);
        float ground = GroundBelow(above, 800, layers).value_or(Vec3(0)).y;
        // At 20 m a second, land 3 seconds ahead leaves 40 m to be climbed later, so a lack of 30
        // m there asks for nothing yet; the same lack 1 second ahead asks for 60. The largest
        // demand wins, and it is never below 0, so this doesn't send the flyer down.
        float canWait = length(way) * std::max(ahead - 1, 0.f);  // metres that it can still climb until then
        climb = std::max(climb, (ground + clearance - place.y - canWait) * 2);
    }
    return climb;
}

float GetRandom(Vec2 minMaxValue) { return random().range(minMaxValue.x, minMaxValue.y); }

// ---- the tilt of flying bodies

namespace {

constexpr int Pitch = 0, Roll = 2;

Vec3 LeanTowards(SceneObject& body, int axis, float goal, float pace, float limit) {
    Vec3 angles = body.localEulerAngles();
    // The current angle is wrapped first: a reading of 350 must count as -10, or easing to 0 would
    // swing through almost a full turn.
    angles[axis] =
        lerp(ConvertAngle180(angles[axis]), std::clamp(goal, -limit, limit), world().frameTime() * pace);
    body.setLocalEulerAngles(angles);
    return angles;
}

// False when it is there already.
bool Approach(SceneObject& body, int axis, float& tilt, float goal) {
    if (tilt == goal) return false;
    // The tilt comes from the caller's variable, not from the body, so other changes to this angle
    // are overwritten. A frame of 0.02 s closes 2 percent of the gap.
    tilt = lerp(tilt, goal, world().frameTime());
    Vec3 angles = body.localEulerAngles();
    angles[axis] = tilt;
    body.setLocalEulerAngles(angles);
    return true;
}

}

Vec3 TiltBodyOnMoveXReturn(SceneObject& rotaBody, float curentSpeed, float EndSpeed, float multConst,
                           float TiltSpeed, float clampRotaAngle) {
    return LeanTowards(rotaBody, Pitch, (EndSpeed - curentSpeed) * multConst, TiltSpeed, clampRotaAngle);
}

Vec3 TiltBodyOnMoveZReturn(const SceneObject& airPlaneTrans, SceneObject& rotaBody, Vec3 destination,
                           float TiltSpeed, float clampRotaAngle) {
    // The goal is the angle to the destination itself: 30 degrees to the right asks for a roll of
    // -30, held within the limit.
    return LeanTowards(rotaBody, Roll, GetAngleYOfDirAndPoin(airPlaneTrans, destination), TiltSpeed,
                       clampRotaAngle);
}

void TiltBodyOnMoveZ(SceneObject& rotaBody, float TurnTiltSpeed, float TurnTiltForce, float& rotaZAtOldFrame,
                     float& subtracHover, float& hTiltZ) {
    TiltBodyOnMoveZType1(rotaBody, TurnTiltSpeed, TurnTiltForce, rotaZAtOldFrame, subtracHover, hTiltZ, 1);
}

void TiltBodyOnMoveZType1(SceneObject& rotaBody, float TurnTiltSpeed, float TurnTiltForce,
                          float& rotaZAtOldFrame, float& subtracHover, float& hTiltZ, float SpeedReturn) {
    float yaw = rotaBody.eulerAngles().y, turned = rotaZAtOldFrame - yaw;
    // SpeedReturn acts only while the yaw is unchanged, and so sets how fast the body levels out
    // after a turn.
    subtracHover = CalculatorSubtracHover(turned, turned == 0 ? TurnTiltSpeed * SpeedReturn : TurnTiltSpeed,
                                          subtracHover);
    // rotaZAtOldFrame holds a yaw, and it is renewed only when the roll moved. While the body
    // rests level, small turns therefore add up until they exceed one step and start a tilt.
    if (Approach(rotaBody, Roll, hTiltZ, subtracHover * TurnTiltForce)) rotaZAtOldFrame = yaw;
}

void TiltBodyOnMoveX(SceneObject& rotaBody, float TurnForwardSpeed, float TurnForwardForce, float moveSpeed,
                     float& subtracHover, float& hTiltX) {
    subtracHover = CalculatorSubtracHover(moveSpeed, TurnForwardSpeed, subtracHover);
    // Brings the force to a signed angle by one turn at most: 350 becomes -10. subtracHover,
    // between -1 and 1, then sets how much of it applies.
    float force = TurnForwardForce > 180 ? TurnForwardForce - 360 : TurnForwardForce;
    Approach(rotaBody, Pitch, hTiltX, (force < -180 ? force + 360 : force) * subtracHover);
}

void TiltBodyOnMove(SceneObject& rotaBody, float TurnTiltSpeed, float TurnTiltForce, float TurnForwardSpeed,
                    float TurnForwardForce, float moveSpeed, float& rotaZAtOldFrame, Vec2& subtracHover,
                    Vec2& hTilt) {
    float yaw = rotaBody.eulerAngles().y;
    // In both pairs x belongs to the pitch and y to the roll. Unlike the functions for a single
    // axis, this one writes the angles and renews the old yaw on each call.
    subtracHover = {CalculatorSubtracHover(moveSpeed, TurnForwardSpeed, subtracHover.x),
                    CalculatorSubtracHover(rotaZAtOldFrame - yaw, TurnTiltSpeed, subtracHover.y)};
    hTilt = {lerp(hTilt.x, subtracHover.x * TurnForwardForce, world().frameTime()),
             lerp(hTilt.y, subtracHover.y * TurnTiltForce, world().frameTime())};
    rotaBody.setLocalEulerAngles({hTilt.x, rotaBody.localEulerAngles().y, hTilt.y});
    rotaZAtOldFrame = yaw;
}

float CalculatorSubtracHover(float SubtracAngle, float TurnTiltSpeed, float subtracHover) {
    // The step is both the dead zone and the pace. With a step of 0.05, an input of 0.2 adds 0.05
    // up to a limit of 1, -0.2 takes 0.05 away down to -1, and anything between -0.05 and 0.05
    // lets the value run back to 0.
    const float step = TurnTiltSpeed * framesPassed();
    if (SubtracAngle > step) return std::min(1.f, subtracHover + step);
    if (SubtracAngle < -step) return std::max(-1.f, subtracHover - step);
    return moveToward(subtracHover, 0, step);
}

// ---- curves

void MoveLastKeyValue(Curve& animationCurve, float inPutValue) {
    // The curve must have at least one key.
    animationCurve.keys.last().value = inPutValue;
}

void ScaleTimeAnimCurver(Curve& animCurve, float newTime, bool SmoothTangents, float smoothValue) {
    int count = animCurve.count();
    if (count < 2) return;
    // A curve of length 2 brought to 3 has a factor of 1.5, so a key at 1 moves to 1.5. A length
    // of 0 can't divide, so newTime itself becomes the factor. When the curve shrinks, the first
    // key is left as it is.
    float factor = animCurve.length() == 0 ? newTime : newTime / animCurve.length();
    auto scale = [&](int i) {
        animCurve.keys[i].time *= factor;
        if (SmoothTangents) animCurve.smooth(i, smoothValue);
    };
    // The keys are moved in an order in which none passes its neighbour.
    if (factor > 1)
        for (int i = count - 1; i >= 0; --i) scale(i);
    else
        for (int i = 1; i < count; ++i) scale(i);
}

}
