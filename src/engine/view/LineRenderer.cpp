/*
 * Builds bands for the stage: LineRenderer from a given list of points, TrailRenderer from places
 * it notes each late frame and drops by age.
 */
#include "engine/view/LineRenderer.h"
#include "engine/draw/Stage.h"
#include "engine/scene/World.h"

namespace engine {

REGISTER_COMPONENT(LineRenderer);
REGISTER_COMPONENT(TrailRenderer);

void LineRenderer::setPoint(int i, Vec3 point) {
    // Skipped places are filled with the same point: setting point 3 of an empty list gives four
    // equal ones.
    if (!points) points = List<Vec3>::empty();
    while (points.size() <= i) points.add(point);
    points[i] = point;
}

void LineRenderer::show(Stage& stage) {
    if (!points || points.size() < 2) return;
    std::vector<Stage::BandPoint> band;
    float way = 0;
    for (int i = 0, last = points.size() - 1; i <= last; ++i) {
        float part = float(i) / float(last);
        // Measured between the points as given, before toWorld(), so the object's scale does not
        // count. With fadeIn 2, a point .5 along has a quarter of its colour; with fadeIn 0
        // nothing is divided.
        if (i > 0) way += distance(points[i - 1], points[i]);
        band.push_back({inWorld ? points[i] : object()->toWorld(points[i]), lerp(startWidth, endWidth, part),
                        mix(startColor, endColor, part).faded(way < fadeIn ? way / fadeIn : 1) * tint()});
    }
    stage.band(band, nullptr, shines);
}

void TrailRenderer::onLateFrame() {
    float now = world().time();
    Vec3 at = object()->position();
    // Old points go first: when an object at rest loses its last one, the next line notes its
    // place anew.
    std::erase_if(way_, [&](const Point& p) { return now - p.time > seconds; });
    if (way_.empty() || distance(way_.back().at, at) >= step) way_.push_back({at, now});
}

void TrailRenderer::onDeactivated() {
    Renderer::onDeactivated();
    clear();
}

void TrailRenderer::show(Stage& stage) {
    std::vector<Stage::BandPoint> band;
    float now = world().time();
    auto add = [&](Vec3 at, float age) {
        float part = seconds > 0 ? age / seconds : 1;
        band.push_back({at, lerp(startWidth, endWidth, part), mix(startColor, endColor, part) * tint()});
    };
    for (auto& p : way_) add(p.at, now - p.time);
    // Joins the band to where the object is now, which may be up to a step beyond the last point.
    add(object()->position(), 0);
    stage.band(band, nullptr, shines);
}

}
