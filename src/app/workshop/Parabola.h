#pragma once
#include "engine/physics/Physics.h"
#include "engine/scene/Component.h"
#include "game.h"

namespace game {

// y = a x² + b x + c
struct Parabola2D {
    float a = 0, b = 0, c = 0;
    float Length = 0;  // straight from end to end

    static Parabola2D Through(Vec2 first, Vec2 second, Vec2 third);
    float At(float x) const { return a * x * x + b * x + c; }
    Vec2 E() const;  // its vertex
};

// An arc from A over B to C.
struct Parabola3D {
    Parabola3D(Vec3 start, Vec3 top, Vec3 end);
    Vec3 GetPositionAtLength(float length) const;
    Vec3 getHighestPoint() const;

    Vec3 A, B, C;
    float Length;
    bool tooClose;  // the three stand above each other
    Vec3 h = Up;    // where it bulges to
    Parabola2D parabola2D;
};

// A chain of arcs through the markers below a root, in the order of their names.
class ParabolaFly {
public:
    explicit ParabolaFly(SceneObject& root);  // throws Fault for an even number of markers
    void RefreshTransforms(float speed);
    int GetParabolaIndexAtTime(float time) const { return Locate(time).first; }
    Vec3 GetPositionAtTime(float time) const;

    std::vector<Ref<SceneObject>> Points;
    std::vector<Parabola3D> parabolas;
    std::vector<float> partDuration;
    float completeDuration = 0;

private:
    std::pair<int, float> Locate(float time) const;  // the arc, and the seconds within it
};

// Flies its object along such a chain.
class testturn : public Component {
    COMPONENT(testturn, Component);
    FIELD_WITH(Speed, 1, float);  // metres a second
    FIELD(ParabolaRoot, Ref<SceneObject>);
    FIELD_WITH(Autostart, true, bool);
    FIELD_WITH(Animation, true, bool);  // it is under way

public:
    static float DistanceToLine(Ray ray, Vec3 point) {
        return length(cross(ray.direction, point - ray.from));
    }
    static Vec3 ClosestPointInLine(Ray ray, Vec3 point) {
        return ray.from + ray.direction * dot(ray.direction, point - ray.from);
    }
    static Vec3 Parabola(Vec3 start, Vec3 end, float height, float t) {
        return lerp(start, end, t) + Up * (4 * height * t * (1 - t));
    }

    void onFirstFrame() override;
    void onFrame() override;

    void FollowParabola();
    void StopFollow() { animationTime_ = Never; }

    std::optional<ParabolaFly> parabolaFly;
    bool nextParbola = false;  // it came into the next arc in this frame

private:
    static constexpr float Never = std::numeric_limits<float>::max();
    float animationTime_ = Never;
};

}
