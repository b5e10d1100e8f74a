/*
 * Keeps an object on the navigation mesh and leads it along a path. `settle` comes before nearly
 * everything else: it matches the agent with its object and the mesh, and plans again if either
 * has changed. `plan` fills the corridor, and `look` measures from it the next corner and the
 * distance left. For movement, `wants` gives the desired velocity and `walk` then approaches it,
 * using the distance that `wants` has just measured.
 */
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavWorld.h"
#include <recastnavigation/DetourPathCorridor.h>

namespace engine {

REGISTER_COMPONENT(NavAgent);

constexpr float Reach = 2;        // metres from the mesh at which a moved unit still settles
constexpr float Arrived = 0.05f;  // metres
constexpr int LongestWay = 1024;  // polygons

// Exists only while the agent is active; `settle` returns false without it, which guards the
// methods that go through `settle` first.
struct NavAgent::Inside {
    dtPathCorridor corridor;
    dtPolyRef polygon = 0;  // that it stands on
    // NAN equals nothing, so the first comparison with the object's place fails.
    Vec3 at{NAN};           // where it stood when it was last looked at
    Vec3 end{0};            // of the path, on the mesh
    Vec3 next{0};
    float remaining = 0;
};

NavAgent::NavAgent() = default;
NavAgent::~NavAgent() = default;

void NavAgent::onActivated() {
    inside_ = std::make_unique<Inside>();
    inside_->corridor.init(LongestWay);
    NavWorld::get().agents.add(*this);
}
void NavAgent::onDeactivated() {
    // Leaves the list before `inside_` goes, so that no listed agent is without it.
    NavWorld::get().agents.remove(*this);
    resetPath();
    velocity_ = Vec3(0);
    inside_ = nullptr;
}

// ---- where it is

bool NavAgent::isOnMesh() { return settle(); }

// Brings the agent in step with its object and with the mesh, both of which may have changed.
bool NavAgent::settle() {
    if (!inside_) return false;
    auto& in = *inside_;
    auto& mesh = NavWorld::get().mesh();
    Vec3 at = object()->position();
    // The short way out: same place, and a polygon that the mesh still knows. With a path, its
    // corridor must be valid too.
    bool same = in.polygon && at == in.at && mesh.isBaked() &&
                mesh.query().isValidPolyRef(in.polygon, &mesh.filter());
    if (same && (!hasPath_ || in.corridor.isValid(LongestWay, &mesh.query(), &mesh.filter()))) return true;
    Vec3 found;
    in.polygon = mesh.nearest(at, Reach, found);
    in.at = at;
    if (!in.polygon) {
        resetPath();
        return false;
    }
    object()->setPosition(found);
    // Read back rather than taken from `found`, because the next call compares it exactly with
    // what the object reports.
    in.at = object()->position();
    in.corridor.reset(in.polygon, &in.at.x);
    // Plans to the end of the old path, not to `destination_`. This can fail and drop the path.
    if (hasPath_) plan(in.end);
    return true;
}

// ---- paths

bool NavAgent::setDestination(Vec3 destination) {
    destination_ = destination;
    return settle() && plan(destination);
}

bool NavAgent::plan(Vec3 to) {
    auto& in = *inside_;
    auto& mesh = NavWorld::get().mesh();
    Vec3 end;
    dtPolyRef last = mesh.nearest(to, Reach, end), way[LongestWay];
    int count = mesh.findWay(in.polygon, in.at, last, end, way);
    if (count == 0) {
        resetPath();
        // Has to follow `resetPath`, which sets the status to `Complete`.
        status_ = PathStatus::Invalid;
        return false;
    }
    bool complete = way[count - 1] == last;
    status_ = complete ? PathStatus::Complete : PathStatus::Partial;
    // If the way stops short of the wanted polygon, the path ends on the last polygon it does
    // reach.
    in.end = complete ? end : mesh.onPolygon(way[count - 1], end);
    in.end.y = mesh.heightAt(way[count - 1], in.end);
    in.corridor.reset(in.polygon, &in.at.x);
    in.corridor.setCorridor(&in.end.x, way, count);
    hasPath_ = true;
    look();
    return true;
}

void NavAgent::resetPath() {
    hasPath_ = false;
    status_ = PathStatus::Complete;
}

// Finds the next corner and how far it still is.
void NavAgent::look() {
    auto& in = *inside_;
    auto& corridor = in.corridor;
    auto corners =
        NavWorld::get().mesh().corners(in.at, in.end, {corridor.getPath(), size_t(corridor.getPathCount())});
    // The first corner is where the agent stands, so the second is the one to head for.
    in.next = corners.size() > 1 ? corners[1] : in.end;
    in.remaining = 0;
    for (size_t i = 1; i < corners.size(); ++i) in.remaining += distance(corners[i - 1], corners[i]);
}

float NavAgent::remainingDistance() {
    // `hasPath_` is asked twice because `settle` may plan again and lose the path while still
    // returning true.
    if (!hasPath_ || !settle() || !hasPath_) return 0;
    look();
    return inside_->remaining;
}
Vec3 NavAgent::steeringTarget() {
    if (!hasPath_ || !settle() || !hasPath_) return object()->position();
    look();
    return inside_->next;
}

bool NavAgent::calculatePath(Vec3 to, NavPath& path) {
    path = {};
    return settle() && navigation::findPath(inside_->at, to, path);
}

// ---- moving

void NavAgent::shift(Vec3 way) {
    auto& in = *inside_;
    auto& mesh = NavWorld::get().mesh();
    Vec3 to = in.at + way;
    // The corridor slides the point along the mesh and stops it at the borders, so the agent may
    // end up short of `to`. Its height is only rough, hence `heightAt` below.
    in.corridor.movePosition(&to.x, &mesh.query(), &mesh.filter());
    in.polygon = in.corridor.getFirstPoly();
    const float* at = in.corridor.getPos();
    object()->setPosition({at[0], mesh.heightAt(in.polygon, {at[0], at[1], at[2]}), at[2]});
    in.at = object()->position();
}

void NavAgent::move(Vec3 way) {
    if (!held_ && isFinite(way) && settle()) shift(way);
}

// False means there is nothing to walk. A stopped agent keeps its path for later; a held one
// returns true with a velocity of zero.
bool NavAgent::wants(Vec3& velocity) {
    if (!hasPath_ || !settle() || !hasPath_) return false;
    look();
    auto& in = *inside_;
    if (in.remaining <= std::max(stoppingDistance, Arrived)) {
        resetPath();
        velocity_ = Vec3(0);
        return false;
    }
    if (stopped_) {
        velocity_ = Vec3(0);
        return false;
    }
    if (held_) {
        velocity = Vec3(0);
        return true;
    }
    // Slow enough to stand still at the end.
    float left = in.remaining - stoppingDistance + Arrived;
    // The speed from which it can brake within `left`: 8 and 1 metre give 4. As `left` stays above
    // `Arrived`, the speed doesn't fade to nothing just before the end.
    float fast = acceleration > 0 ? std::min(speed, std::sqrt(2 * acceleration * left)) : speed;
    Vec3 way = in.next - in.at;
    velocity = normalized({way.x, 0, way.z}) * fast;
    return true;
}

void NavAgent::walk(Vec3 wanted, float seconds) {
    Vec3 change = wanted - velocity_;
    float most = acceleration * seconds;
    // The velocity changes by at most `most`: an acceleration of 8 over 0.05 seconds allows 0.4.
    velocity_ = length(change) > most ? velocity_ + normalized(change) * most : wanted;
    Vec3 way = velocity_ * seconds;
    // Keeps a long frame from carrying it past the end of the path.
    if (length(way) > inside_->remaining) way = normalized(way) * inside_->remaining;
    shift(way);
    // Near standstill the direction means little, so the heading is left alone.
    if (turnSpeed > 0 && length(velocity_) > 0.05f)
        object()->setRotation(turnToward(object()->rotation(), lookRotation({velocity_.x, 0, velocity_.z}),
                                         turnSpeed * seconds));
}

}
