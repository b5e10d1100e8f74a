#pragma once
#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// Carries something along points in its own time: each question moves the clock on by the frame and answers
// where it is. A curve says how far along it is after so many seconds. It needs at least three points; with
// fewer the answer lies infinitely far away.
class Bezier {
public:
    float countTime = 0;  // seconds
    List<Vec3> BezierListPos = List<Vec3>::empty();
    List<Ref<SceneObject>> BezierListTrans = List<Ref<SceneObject>>::empty();  // their places at each moment
    Curve curveSpeed;               // at first one second, slow at both ends
    Action<void()> callBackAction;  // once, when it has arrived

    Bezier();
    explicit Bezier(List<Vec3> listPos) : Bezier() { BezierListPos = listPos; }
    explicit Bezier(List<Ref<SceneObject>> listPos) : Bezier() { BezierListTrans = listPos; }

    void Reset();
    Vec3 GetBezierPos() { return GetBezierPos(BezierListPos); }
    Vec3 GetBezierPos(const List<Vec3>& listPos);
    Vec3 GetBezierTrans() { return GetBezierTrans(BezierListTrans); }
    Vec3 GetBezierTrans(const List<Ref<SceneObject>>& listPos);

    // ---- not used by the game
    void ResetTime() { countTime = 0; }
    void RemoveCallback() { callBackAction = nullptr; }
};

// A point of a path with its handles.
struct BezierPointValue {
    Vec3 Pos{0};
    Quat Rota = NoRotation;
    Vec3 ForwardTangent{0}, BackTangent{0};
};

// A path without a clock: where is the part t of it, 0 to 1?
class BezierTrans {
public:
    List<BezierPointValue> ListBezierPoints = List<BezierPointValue>::empty();
    List<Vec3> ListPoints = List<Vec3>::empty();  // of each point the back handle, itself, the forward handle
    bool ClosePath = true;

    BezierTrans() = default;
    explicit BezierTrans(List<BezierPointValue> listPos);
    BezierTrans(const List<Ref<SceneObject>>& listPos, float TangentPower);

    void Reset() { ListBezierPoints = List<BezierPointValue>::empty(); }
    void ConvertListBezierPointsToListPoints();

    // From the first point to the last, drawn toward those between. Each of them pulls with the weight 3.
    static Vec3 GetBezierPointFirstLast(float percentPath, const List<Vec3>& ListPos);
    static Vec3 GetBezierPointFirstLast(float percentPath, const List<Ref<SceneObject>>& ListPos);
    // Through all points by their handles. On a closed path the part must stay below 1.
    Vec3 GetBezierPointAllPoint(float percentPath) const;
    static Vec3 CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3);
};

}
