/*
 * Answers where one can walk by moving the given places onto the mesh of the present NavWorld and
 * letting Detour search from there. Nothing is kept between calls.
 */
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavWorld.h"

namespace engine {

float NavPath::length() const {
    float sum = 0;
    for (size_t i = 1; i < corners.size(); ++i) sum += distance(corners[i - 1], corners[i]);
    return sum;
}

namespace navigation {

constexpr float Reach = 2;  // metres from the mesh at which a place still counts

bool nearest(Vec3 point, float radius, Vec3& found) {
    return NavWorld::get().mesh().nearest(point, radius, found);
}

bool findPath(Vec3 from, Vec3 to, NavPath& path) {
    path = {};
    auto& mesh = NavWorld::get().mesh();
    Vec3 start, end;
    dtPolyRef first = mesh.nearest(from, Reach, start), last = mesh.nearest(to, Reach, end);
    dtPolyRef way[2048];
    int count = mesh.findWay(first, start, last, end, way);
    if (count == 0) return false;
    bool complete = way[count - 1] == last;
    path.status = complete ? PathStatus::Complete : PathStatus::Partial;
    // A partial way cannot end at the goal, so its corners lead to a point that onPolygon finds on
    // the last polygon reached.
    auto corners =
        mesh.corners(start, complete ? end : mesh.onPolygon(way[count - 1], end), {way, size_t(count)});
    path.corners.assign(corners.begin(), corners.end());
    return true;
}

bool isBlocked(Vec3 from, Vec3 to, Vec3* where) {
    auto& mesh = NavWorld::get().mesh();
    Vec3 start = from;
    dtPolyRef polygon = mesh.nearest(from, Reach, start);
    float part = 0, normal[3];
    if (polygon) {
        dtPolyRef way[256];
        int count;
        mesh.query().raycast(polygon, &start.x, &to.x, &mesh.filter(), &part, normal, way, &count, 256);
    }
    // Detour sets part to a huge value when the ray arrives, which min cuts to the end itself. A
    // hit at 0.25 of 8 metres gives the place 2 metres along. Without a polygon near the start,
    // part stays 0: blocked at once.
    if (where) *where = start + (to - start) * std::min(part, 1.f);
    return part <= 1;
}

}
}
