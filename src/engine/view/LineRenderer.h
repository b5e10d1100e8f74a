#pragma once
#include "engine/view/Renderer.h"

namespace engine {

// A band through two or more points, always seen from its broad side: beams, ropes, throwing curves.
class LineRenderer : public Renderer {
    COMPONENT(LineRenderer, Renderer);
    FIELD(points, List<Vec3>);
    FIELD_WITH(startWidth, 0.1f, float);
    FIELD_WITH(endWidth, 0.1f, float);
    FIELD(startColor, Color);
    FIELD(endColor, Color);
    FIELD(fadeIn, float);             // metres from its start until it is fully seen
    FIELD_WITH(inWorld, true, bool);  // else the points are the object's own
    FIELD(shines, bool);              // adds light instead of covering

public:
    void setPoint(int i, Vec3 point);  // the list grows as far as needed
    void show(Stage& stage) override;
};

// The way that its object went lately.
class TrailRenderer : public Renderer {
    COMPONENT(TrailRenderer, Renderer);
    FIELD_WITH(seconds, 1, float);  // after which a point of it is gone
    FIELD_WITH(startWidth, 0.1f, float);
    FIELD(endWidth, float);
    FIELD(startColor, Color);
    FIELD(endColor, Color);
    FIELD_WITH(step, 0.1f, float);  // metres between two points
    FIELD(shines, bool);

public:
    void clear() { way_.clear(); }

    void onLateFrame() override;
    void onDeactivated() override;
    void show(Stage& stage) override;

private:
    struct Point {
        Vec3 at;
        float time;
    };
    std::vector<Point> way_;  // oldest first

public:
    // ---- not used by the game
    int pointCount() const { return int(way_.size()); }
};

}
