/*
 * Measures outlines with the shoelace sum and cuts them into triangles by clipping ears. The
 * triangles hold indices into the outline given, so callers can apply them to other data in the
 * same order.
 */
#include "engine/draw/PolygonCutter.h"

namespace engine {

namespace {
// Twice the triangle's signed area: above 0 if `c` lies left of the way from `a` to `b`.
float turn(glm::vec2 a, glm::vec2 b, glm::vec2 c) {
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}
constexpr float Straight = 1e-7f;
}

float polygonArea(std::span<const glm::vec2> p) {
    float sum = 0;
    for (size_t i = 0; i < p.size(); ++i) {
        glm::vec2 a = p[i], b = p[(i + 1) % p.size()];
        sum += a.x * b.y - a.y * b.x;
    }
    return sum * .5f;
}

// Again and again cuts off a corner that sticks out and holds no other point.
std::vector<std::array<uint32_t, 3>> cutPolygon(std::span<const glm::vec2> p) {
    std::vector<std::array<uint32_t, 3>> out;
    std::vector<uint32_t> left(p.size());
    for (uint32_t i = 0; i < p.size(); ++i) left[i] = i;
    auto holdsPoint = [&](uint32_t a, uint32_t b, uint32_t c) {
        for (uint32_t o : left)
            if (o != a && o != b && o != c && turn(p[a], p[b], p[o]) >= 0 && turn(p[b], p[c], p[o]) >= 0 &&
                turn(p[c], p[a], p[o]) >= 0)
                return true;
        return false;
    };
    // A round that finds nothing to cut ends the loop, so a crossing outline yields fewer
    // triangles instead of hanging.
    for (bool cut = true; cut && left.size() > 2;) {
        cut = false;
        for (size_t i = 0, n = left.size(); i < n && !cut; ++i) {
            uint32_t a = left[(i + n - 1) % n], b = left[i], c = left[(i + 1) % n];
            float bend = turn(p[a], p[b], p[c]);
            bool straight = std::abs(bend) <= Straight;
            if (!straight && (bend < 0 || holdsPoint(a, b, c))) continue;
            // A corner on a straight line is dropped without a triangle, which would have no area.
            if (!straight) out.push_back({a, b, c});
            left.erase(left.begin() + ptrdiff_t(i));
            cut = true;
        }
    }
    return out;
}

}
