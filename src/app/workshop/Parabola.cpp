/*
 * Moves an object along a chain of parabolic arcs laid through marker objects. ParabolaFly
 * collects the markers once; RefreshTransforms then turns their present positions into arcs and
 * durations, and has to run before a position is asked for. The component does this whenever a
 * flight starts, then adds up frame time and sets its object to the place for that time.
 */
#include "app/workshop/Parabola.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(testturn, OPERATION(FollowParabola), OPERATION(StopFollow));

// Solves for the three coefficients, which share the divisor d. Through (0,0), (1,1) and (2,0) d
// is 2, which gives a = -1, b = 2, c = 0 and the vertex (1,1).
Parabola2D Parabola2D::Through(Vec2 first, Vec2 second, Vec2 third) {
    float x1 = first.x, x2 = second.x, x3 = third.x, y1 = first.y, y2 = second.y, y3 = third.y;
    auto spread = [&] { return (x3 - x2) * (x1 - x2) * (x1 - x3); };
    // Two equal x make the divisor zero. The shifts differ because equal ones would leave the
    // distances between the x as they were.
    if (spread() == 0) {
        x1 += 0.00001f;
        x2 += 0.00002f;
        x3 += 0.00003f;
    }
    const float d = spread();
    return {(x1 * (y2 - y3) + x2 * (y3 - y1) + x3 * (y1 - y2)) / d,
            -(x1 * x1 * (y2 - y3) + x2 * x2 * (y3 - y1) + x3 * x3 * (y1 - y2)) / d,
            (x1 * (x3 * x3 * y2 - x2 * x2 * y3) + x1 * x1 * (x2 * y3 - x3 * y2) + (x2 - x3) * x3 * x2 * y1) /
                d,
            glm::distance(first, third)};
}

// A straight one has none: its start stands in.
Vec2 Parabola2D::E() const {
    const float x = a != 0 ? -b / (2 * a) : 0;
    return {x, At(x)};
}

static bool isAbove(Vec3 one, Vec3 other) { return length((one - other) * Vec3(1, 0, 1)) < 0.1f; }

// Length is that of the two chords, not of the curve, so the speed along an arc is only roughly
// the one asked for.
Parabola3D::Parabola3D(Vec3 start, Vec3 top, Vec3 end) :
    A(start), B(top), C(end), Length(distance(A, B) + distance(B, C)),
    tooClose(isAbove(A, B) && isAbove(B, C)) {
    if (tooClose) {
        parabola2D = Parabola2D::Through({0, 0}, {1, (A.y <= B.y ? 1 : -1) * distance((A + C) / 2.f, B)},
                                         {2, (A.y <= C.y ? 1 : -1) * distance(A, C)});
        return;
    }
    // The parabola lies in the plane of the three points: x runs along the line from A to C, y is
    // the distance from it. With A (0,0,0), B (1,2,0) and C (4,0,0) the foot is (1,0,0), and the
    // curve goes through (0,0), (1,2) and (4,0).
    const Vec3 foot = testturn::ClosestPointInLine({A, normalized(C - A)}, B);
    parabola2D = Parabola2D::Through({0, 0}, {distance(A, foot), distance(B, foot)}, {distance(A, C), 0});
    h = normalized(B - foot) * parabola2D.E().y;
}

Vec3 Parabola3D::GetPositionAtLength(float length) const {
    const float u = Length > 0 ? length / Length : 0;
    // A straight blend from A to C plus the bulge. Only the direction of h counts here; the
    // parabola gives the height.
    const Vec3 place =
        A * (1 - u) + C * u + normalized(h) * parabola2D.At(u * (tooClose ? 2 : distance(A, C)));
    return tooClose ? Vec3(A.x, place.y, A.z) : place;
}

Vec3 Parabola3D::getHighestPoint() const {
    const auto [a, b, c, span] = parabola2D;
    const Vec2 top = Parabola2D{a, b + (C.y - A.y) / span, c + (A.y - C.y), span}.E();
    const Vec3 place = A + (C - A) * (top.x / span);
    return {place.x, top.y, place.z};
}

// Goes depth first and leaves out the root itself. An inactive marker takes all below it out of
// the chain.
static void collectMarkers(SceneObject& parent, std::vector<Ref<SceneObject>>& markers) {
    for (int index = 0; index < parent.childCount(); ++index)
        if (Ref<SceneObject> marker(parent.child(index)); marker->isActive()) {
            markers.push_back(marker);
            collectMarkers(*marker, markers);
        }
}

ParabolaFly::ParabolaFly(SceneObject& root) {
    collectMarkers(root, Points);
    // Neighbouring arcs share a marker, so n arcs need 2n + 1. No markers at all is even too and
    // throws, hence Points is never empty after this.
    if (Points.size() % 2 == 0) throw Fault("ParabolaRoot needs odd number of points");
    // Names compare as text: "10" comes before "2".
    std::ranges::sort(Points, {}, [](auto& marker) { return marker->name().view(); });
}

void ParabolaFly::RefreshTransforms(float speed) {
    parabolas.clear();
    partDuration.clear();
    completeDuration = 0;
    // Five markers give the arcs 0-1-2 and 2-3-4. Markers that move later have no effect until the
    // next call.
    for (size_t i = 0; i + 2 < Points.size(); i += 2) {
        auto& arc = parabolas.emplace_back(Points[i]->position(), Points[i + 1]->position(),
                                           Points[i + 2]->position());
        completeDuration += partDuration.emplace_back(arc.Length / (speed > 0 ? speed : 1));
    }
}

// With durations of 2 and 3 seconds, time 4 gives arc 1 and 2 seconds within it. Time past the end
// stays in the last arc and is not cut off.
std::pair<int, float> ParabolaFly::Locate(float time) const {
    size_t index = 0;
    while (index + 1 < parabolas.size() && time > partDuration[index]) time -= partDuration[index++];
    return {int(index), time};
}

Vec3 ParabolaFly::GetPositionAtTime(float time) const {
    auto [index, rest] = Locate(time);
    auto& arc = parabolas.at(size_t(index));
    return arc.GetPositionAtLength(rest / partDuration[size_t(index)] * arc.Length);
}

void testturn::onFirstFrame() {
    parabolaFly.emplace(*ParabolaRoot);
    if (Autostart) FollowParabola();
}

void testturn::FollowParabola() {
    if (!parabolaFly) return;
    parabolaFly->RefreshTransforms(Speed);
    animationTime_ = 0;
    object()->setPosition(parabolaFly->Points.front()->position());
    Animation = true;
}

void testturn::onFrame() {
    nextParbola = false;
    if (!Animation || !parabolaFly) return;
    if (animationTime_ < parabolaFly->completeDuration) {
        const int before = parabolaFly->GetParabolaIndexAtTime(animationTime_);
        animationTime_ += world().frameTime();
        object()->setPosition(parabolaFly->GetPositionAtTime(animationTime_));
        nextParbola = parabolaFly->GetParabolaIndexAtTime(animationTime_) != before;
    } else if (animationTime_ > parabolaFly->completeDuration) {
        // Reached in the frame after the one that passed the end. StopFollow also leads here, as
        // it sets the time to Never.
        Animation = false;
        animationTime_ = Never;
    }
}

}
