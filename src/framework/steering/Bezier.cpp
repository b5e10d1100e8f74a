/*
 * Answers where a point lies on a curve, in two ways. Bezier keeps a clock that each question
 * advances, and blends through its points one by one; BezierTrans keeps no time and works out the
 * place from a part of the path. Lists of objects are turned into positions at the moment of the
 * question, so a moving object bends the curve.
 */
#include "framework/steering/Bezier.h"
#include "engine/scene/World.h"

namespace game {

static List<Vec3> placesOf(const List<Ref<SceneObject>>& objects) {
    auto places = List<Vec3>::empty(objects.size());
    for (auto& object : objects) places.add(object->position());
    return places;
}

// ---- with a clock

Bezier::Bezier() : curveSpeed{CurveKey{0, 0, 0, 0}, CurveKey{1, 1, 0, 0}} {}

// The speed curve and a waiting callback are kept.
void Bezier::Reset() {
    countTime = 0;
    BezierListPos = List<Vec3>::empty();
    BezierListTrans = List<Ref<SceneObject>>::empty();
}

Vec3 Bezier::GetBezierPos(const List<Vec3>& listPos) {
    int last = listPos.size() - 1;
    if (last < 2) return Vec3(INFINITY);
    countTime += world().frameTime();
    float t = curveSpeed.at(countTime);
    Vec3 point = listPos[0];
    // Each step blends the result so far toward the next point by the same t. With x at 0, 10 and
    // 20 and t = 0.5 this gives 5, then 12.5.
    for (int i = 1; i < last; ++i) point = lerp(point, listPos[i], t);
    // The callback is taken out before it runs, so later questions past the end don't call it
    // again.
    if (t > 0.99f) std::exchange(callBackAction, nullptr)();
    return lerp(point, listPos[last], t);
}

Vec3 Bezier::GetBezierTrans(const List<Ref<SceneObject>>& listPos) { return GetBezierPos(placesOf(listPos)); }

// ---- without

BezierTrans::BezierTrans(List<BezierPointValue> listPos) : ListBezierPoints(std::move(listPos)) {
    ConvertListBezierPointsToListPoints();
}

BezierTrans::BezierTrans(const List<Ref<SceneObject>>& listPos, float TangentPower) {
    // ListPoints stays empty here until ConvertListBezierPointsToListPoints is called.
    for (auto& object : listPos) {
        Vec3 at = object->position(), handle = object->forward() * TangentPower;
        ListBezierPoints.add({at, object->rotation(), at + handle, at - handle});
    }
}

void BezierTrans::ConvertListBezierPointsToListPoints() {
    ListPoints = List<Vec3>::empty();
    for (auto& point : ListBezierPoints)
        for (Vec3 p : {point.BackTangent, point.Pos, point.ForwardTangent}) ListPoints.add(p);
}

Vec3 BezierTrans::GetBezierPointFirstLast(float percentPath, const List<Vec3>& ListPos) {
    if (!ListPos) return Vec3(0);
    int last = ListPos.size() - 1;
    float t = percentPath, u = 1 - t;
    Vec3 first = ListPos.first(), point = first + std::pow(t, float(last)) * (ListPos.last() - first);
    // Offsets are taken from the first point, which so gets the weight that is left over. With
    // four points this is the usual cubic curve: at t = 0.5 the inner points weigh 0.375 each, the
    // last 0.125 and the first the remaining 0.125.
    for (int k = 1; k < last; ++k)
        point += 3 * std::pow(u, float(last - k)) * std::pow(t, float(k)) * (ListPos[k] - first);
    return point;
}
Vec3 BezierTrans::GetBezierPointFirstLast(float percentPath, const List<Ref<SceneObject>>& ListPos) {
    return GetBezierPointFirstLast(percentPath, placesOf(ListPos));
}

Vec3 BezierTrans::GetBezierPointAllPoint(float percentPath) const {
    int count = ListBezierPoints.size();
    if (count <= 1) return Vec3(0);
    float share = 1.f / float(ClosePath ? count : count - 1);
    // On a closed path of 4 points share is 0.25, so 0.6 falls in segment 2 at t = 0.4, between
    // points 2 and 3. Segment 3 leads back to point 0 through the remainder below.
    int segment = int(std::floor(percentPath / share));
    auto &from = ListBezierPoints[segment], &to = ListBezierPoints[(segment + 1) % count];
    return CalculateCubicBezierPoint(std::fmod(percentPath, share) / share, from.Pos, from.ForwardTangent,
                                     to.BackTangent, to.Pos);
}

Vec3 BezierTrans::CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3) {
    float u = 1 - t;
    return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
}

}
