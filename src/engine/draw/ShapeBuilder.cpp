/*
 * Builds meshes out of simple shapes. Each shape is broken into triangles that end in the one
 * `triangle` method that writes to the mesh; it applies the current place, colour, part and
 * material, so these must be set before a shape is added. Shapes that move or recolour their
 * pieces change this state and put place and colour back at the end. `coarse_` lowers the number
 * of sides and drops bevels. Shapes may give corners in either order, because the normals decide
 * which way a triangle faces.
 */
#include "engine/draw/ShapeBuilder.h"
#include "engine/draw/Noise.h"
#include "engine/draw/PolygonCutter.h"
#include <glm/gtc/matrix_transform.hpp>

namespace engine {

using glm::vec2, glm::vec3, glm::vec4;

namespace {

constexpr float Pi = 3.14159265f;

// Half a circle from foot to top: distance from the axis and height. `power` below 1 makes it boxier.
std::vector<vec2> halfCircle(int steps, float power = 1) {
    std::vector<vec2> outline;
    for (int i = 0; i <= steps; ++i) {
        float angle = Pi * (float(i) / float(steps) - .5f);
        // The cosine at the ends can come out slightly below 0, and a broken power of that would
        // not be a number. With a power of .6 a distance of .5 becomes .66, which fills out the
        // corners.
        outline.push_back({std::pow(std::max(0.f, std::cos(angle)), power), std::sin(angle)});
    }
    return outline;
}

}

void ShapeBuilder::setPlace(const glm::mat4& place) {
    place_ = place;
    // The inverse transpose keeps normals at right angles to surfaces under uneven scaling. The
    // place must be invertible, so no axis may be scaled to 0.
    normals_ = glm::mat3(glm::transpose(glm::inverse(place)));
}

void ShapeBuilder::triangle(const vec3 (&at)[3], const vec3 (&normals)[3]) {
    triangle(at, normals, {color, color, color});
}

// Every triangle gets three vertices of its own, so neighbours can differ in normal and colour.
// `parts` may be null; then the current `part` holds for all three.
void ShapeBuilder::triangle(const vec3 (&at)[3], const vec3 (&normals)[3], const Color (&colors)[3],
                            const uint8_t* parts) {
    vec3 places[3], directions[3];
    for (int i = 0; i < 3; ++i) {
        places[i] = vec3(place_ * vec4(at[i], 1));
        directions[i] = glm::normalize(normals_ * normals[i]);
    }
    vec3 face = glm::cross(places[1] - places[0], places[2] - places[0]);
    // Drops triangles without area. Other shapes rely on this where corners fall together, as at
    // poles and at bevels of width 0.
    if (glm::dot(face, face) < 1e-16f) return;
    // If the winding disagrees with the normals, the second and third corners change places.
    bool inwards = glm::dot(face, directions[0] + directions[1] + directions[2]) < 0;
    auto byte = [](float v) { return uint8_t(std::clamp(v, 0.f, 1.f) * 255 + .5f); };
    for (int i : {0, inwards ? 2 : 1, inwards ? 1 : 2}) {
        mesh_.indices.push_back(uint32_t(mesh_.vertices.size()));
        mesh_.vertices.push_back({places[i], MeshVertex::pack(directions[i]), byte(colors[i].r),
                                  byte(colors[i].g), byte(colors[i].b), parts ? parts[i] : part, material});
    }
}

void ShapeBuilder::triangle(vec3 a, vec3 b, vec3 c, vec3 normal) {
    triangle({a, b, c}, {normal, normal, normal});
}

// A convex face whose normal points away from the middle of the shape.
void ShapeBuilder::flatFace(std::span<const vec3> corners) {
    // The sum does for the middle, as only its direction matters. This holds for shapes built
    // round the origin; a face whose plane passes through it gives no clear way out.
    vec3 middle(0);
    for (vec3 c : corners) middle += c;
    vec3 normal = glm::cross(corners[1] - corners[0], corners[2] - corners[0]);
    if (glm::dot(normal, normal) < 1e-18f) return;
    if (glm::dot(normal, middle) < 0) normal = -normal;
    // A fan from the first corner, which is right only for convex faces.
    for (size_t i = 2; i < corners.size(); ++i) triangle(corners[0], corners[i - 1], corners[i], normal);
}

// Small things get fewer sides, judged by their size after the current place has scaled them. With
// `finest` 28 and a size of .05 there are 14; at `coarse_` 1 that is 7, and at 2 it would be 3 but
// is raised to 4.
int ShapeBuilder::sides(float radius, int finest) const {
    vec3 scale(glm::length(vec3(place_[0])), glm::length(vec3(place_[1])), glm::length(vec3(place_[2])));
    float size = radius * std::max({scale.x, scale.y, scale.z});
    int sides = size < .02f ? finest / 3 : size < .08f ? finest / 2 : finest;
    return std::max(coarse_ > 1 ? 4 : 5, sides >> coarse_);
}

void ShapeBuilder::box(vec3 size, float bevel, vec2 taper) {
    vec3 half = size * .5f;
    // At most 90% of the smallest half side, so that opposite bevels do not meet.
    float cut = coarse_ ? 0 : std::min({bevel, half.x * .9f, half.y * .9f, half.z * .9f});
    // Each corner of the box has three points, one on each face that meets there.
    auto point = [&](int x, int y, int z, int face) {
        // The point is pulled in by the bevel on all axes, then pushed out to the full size along
        // its own face. Tapering comes last: it grows from nothing at the foot to the full factor
        // at the top.
        vec3 side(x, y, z), p = side * (half - cut);
        p[face] = side[face] * half[face];
        float height = half.y > 0 ? (p.y / half.y + 1) * .5f : 0;
        p.x *= 1 + (taper.x - 1) * height;
        p.z *= 1 + (taper.y - 1) * height;
        return p;
    };
    auto face = [&](std::initializer_list<vec3> corners) { flatFace({corners.begin(), corners.size()}); };
    for (int s : {-1, 1}) {
        face({point(s, -1, -1, 0), point(s, 1, -1, 0), point(s, 1, 1, 0), point(s, -1, 1, 0)});
        face({point(-1, s, -1, 1), point(1, s, -1, 1), point(1, s, 1, 1), point(-1, s, 1, 1)});
        face({point(-1, -1, s, 2), point(1, -1, s, 2), point(1, 1, s, 2), point(-1, 1, s, 2)});
    }
    if (cut <= 0) return;
    // Joins the points of neighbouring faces: a strip for each of the twelve edges and a triangle
    // for each of the eight corners.
    for (int a : {-1, 1})
        for (int b : {-1, 1}) {
            face({point(a, b, -1, 0), point(a, b, 1, 0), point(a, b, 1, 1), point(a, b, -1, 1)});
            face({point(a, -1, b, 0), point(a, 1, b, 0), point(a, 1, b, 2), point(a, -1, b, 2)});
            face({point(-1, a, b, 1), point(1, a, b, 1), point(1, a, b, 2), point(-1, a, b, 2)});
            for (int c : {-1, 1}) face({point(a, b, c, 0), point(a, b, c, 1), point(a, b, c, 2)});
        }
}

// Turns an outline of (distance from the axis, height), running from foot to top, round the y
// axis. If `hollow`, normals keep to the right of the outline's direction, so a piece that runs
// down faces the axis as an inner wall. Otherwise they are made to point outwards.
void ShapeBuilder::turned(std::span<const vec2> outline, int around, bool hollow) {
    // The way out from each piece of the outline; lids look up or down.
    std::vector<vec2> out;
    for (size_t i = 1; i < outline.size(); ++i) {
        vec2 along = outline[i] - outline[i - 1];
        float length = glm::length(along);
        vec2 side = length > 1e-6f ? vec2(along.y, -along.x) / length : vec2(1, 0);
        if (!hollow && side.x < -1e-4f) side = -side;
        // A level piece has no outward side: the first one is the bottom lid and faces down, any
        // other faces up.
        if (!hollow && std::abs(side.x) < 1e-4f) side = {0, i == 1 ? -1.f : 1.f};
        out.push_back(side);
    }
    // Pieces that hardly bend look round where they meet.
    auto normalAt = [&](size_t piece, size_t neighbour) {
        // For the first piece `i - 1` wraps to a huge number and fails the size test, so it has no
        // neighbour below. A product above .75 means a bend of less than about 41 degrees.
        bool round = neighbour < out.size() && glm::dot(out[piece], out[neighbour]) > .75f;
        return round ? glm::normalize(out[piece] + out[neighbour]) : out[piece];
    };
    vec3 up(0, 1, 0);
    for (size_t i = 0; i < out.size(); ++i) {
        vec2 low = outline[i], high = outline[i + 1], lowOut = normalAt(i, i - 1),
             highOut = normalAt(i, i + 1);
        for (int s = 0; s < around; ++s) {
            float from = float(s) * 2 * Pi / float(around), to = float(s + 1) * 2 * Pi / float(around);
            vec3 left(std::cos(from), 0, std::sin(from)), right(std::cos(to), 0, std::sin(to));
            auto at = [&](vec2 p, vec3 side) { return side * p.x + up * p.y; };
            // On the axis both corners of this edge are the same point, so one triangle is enough
            // there.
            if (low.x > 0)
                triangle({at(low, left), at(low, right), at(high, right)},
                         {at(lowOut, left), at(lowOut, right), at(highOut, right)});
            if (high.x > 0)
                triangle({at(low, left), at(high, right), at(high, left)},
                         {at(lowOut, left), at(highOut, right), at(highOut, left)});
        }
    }
}

void ShapeBuilder::tube(float radius, float length, float bevel) {
    // With a cut of 0 the outline has doubled points, whose pieces have no area and are dropped. A
    // bevel meets the wall at 45 degrees, where the product is .71, so its edges stay sharp.
    float half = length * .5f, cut = coarse_ ? 0 : std::min({bevel, radius * .5f, half * .5f});
    vec2 outline[] = {{0, -half},           {radius - cut, -half}, {radius, cut - half},
                      {radius, half - cut}, {radius - cut, half},  {0, half}};
    turned(outline, sides(radius, 28));
}

void ShapeBuilder::ball(vec3 radius) {
    glm::mat4 outer = place_;
    // Must come before the place is scaled, or the radius would count twice.
    int around = sides(std::max({radius.x, radius.y, radius.z}), 20);
    setPlace(glm::scale(outer, radius));
    turnedSmooth(halfCircle(std::max(3, around / 2)), around);
    setPlace(outer);
}

void ShapeBuilder::turnedSmooth(std::span<const vec2> outline, int sides) {
    // This does the same as `turned`, but with the normals of a ball: the outline is one of radius 1.
    for (size_t i = 1; i < outline.size(); ++i)
        for (int s = 0; s < sides; ++s) {
            auto at = [&](vec2 p, int side) {
                float angle = float(side) * 2 * Pi / float(sides);
                return vec3(std::cos(angle) * p.x, p.y, std::sin(angle) * p.x);
            };
            vec3 a = at(outline[i - 1], s), b = at(outline[i - 1], s + 1), c = at(outline[i], s + 1),
                 d = at(outline[i], s);
            // On a ball of radius 1 round the origin a point is its own normal; the scaled place
            // then turns it into that of the ellipsoid.
            triangle({a, b, c}, {a, b, c});
            triangle({a, c, d}, {a, c, d});
        }
}

// Lies in the xy plane round the z axis. `thickness` is the radius of the tube, so the whole
// reaches out to `radius + thickness`. `direction` points from the tube's centre line to its
// surface and serves as the normal.
void ShapeBuilder::ring(float radius, float thickness) {
    int around = sides(radius, 32), across = std::max(3, sides(thickness, 14));
    auto direction = [&](int a, int b) {
        float u = float(a) * 2 * Pi / float(around), w = float(b) * 2 * Pi / float(across);
        return vec3(std::cos(u) * std::cos(w), std::sin(u) * std::cos(w), std::sin(w));
    };
    auto at = [&](int a, int b) {
        float u = float(a) * 2 * Pi / float(around);
        return vec3(std::cos(u), std::sin(u), 0) * radius + direction(a, b) * thickness;
    };
    for (int a = 0; a < around; ++a)
        for (int b = 0; b < across; ++b) {
            triangle({at(a, b), at(a + 1, b), at(a + 1, b + 1)},
                     {direction(a, b), direction(a + 1, b), direction(a + 1, b + 1)});
            triangle({at(a, b), at(a + 1, b + 1), at(a, b + 1)},
                     {direction(a, b), direction(a + 1, b + 1), direction(a, b + 1)});
        }
}

void ShapeBuilder::rock(vec3 radius, int seed) {
    int around = coarse_ > 1 ? 5 : 8, rows = coarse_ > 1 ? 3 : 5;
    // A ball whose points are moved in or out by noise at their own place. The side is wrapped
    // before the angle is taken, so the last column gets exactly the points of the first and no
    // gap opens.
    auto at = [&](int row, int side) {
        float height = Pi * (float(row) / float(rows) - .5f),
              angle = float(side % around) * 2 * Pi / float(around);
        vec3 p(std::cos(height) * std::cos(angle), std::sin(height), std::cos(height) * std::sin(angle));
        return p * radius * (.72f + .55f * softNoise(p * 1.7f + float(seed) * 9.1f));
    };
    for (int row = 0; row < rows; ++row)
        for (int side = 0; side < around; ++side) {
            vec3 a = at(row, side), b = at(row, side + 1), c = at(row + 1, side + 1), d = at(row + 1, side);
            for (auto& corners : {std::array{a, b, c}, std::array{a, c, d}}) flatFace(corners);
        }
}

void ShapeBuilder::spire(vec3 size, int seed) {
    constexpr int Sides = 7, Rows = 9;
    float own = float(seed);
    Color stone = color;
    auto at = [&](int row, int side) {
        // The wrap comes first, so that the scatter below gives the closing column the same values
        // as the first.
        side %= Sides;
        float t = float(row) / Rows, ledge = float(row / 2);
        float angle = float(side) * 2 * Pi / Sides + .35f * scatter(float(side), own) + float(row) * .05f;
        // Two rows share each ledge number and so the same scatter, which makes them step in
        // together. The width falls to 0 in the last row, where all sides meet in one tip.
        float wide = std::pow(1 - t, 1.25f) * (.55f + .9f * scatter(float(side) + own * 3, ledge + 40));
        // Foot and tip are not lifted: the foot stays level and the tip one point.
        float lift = row > 0 && row < Rows ? (scatter(float(side) + 9, float(row) + own) - .5f) * .07f : 0;
        return vec3(std::cos(angle) * wide, t + lift, std::sin(angle) * wide) * size;
    };
    auto face = [&](vec3 a, vec3 b, vec3 c) {
        vec3 normal = glm::cross(b - a, c - a), out = a + b + c;
        if (glm::dot(normal, normal) < 1e-12f) return;
        // Only the sideways part decides what is outwards, because the spire stands on y 0 instead
        // of lying round the origin.
        if (normal.x * out.x + normal.z * out.z < 0) normal = -normal;
        float shade = .75f + .5f * scatter(a.x + a.y, a.z);
        // `triangle` reads the current colour, so each face is shaded through it; the stone's own
        // colour is put back at the end.
        color = {stone.r * shade, stone.g * shade, stone.b * shade, 1};
        triangle(a, b, c, normal);
    };
    for (int row = 0; row < Rows; ++row)
        for (int side = 0; side < Sides; ++side) {
            face(at(row, side), at(row, side + 1), at(row + 1, side + 1));
            face(at(row, side), at(row + 1, side + 1), at(row + 1, side));
        }
    color = stone;
}

void ShapeBuilder::plate(std::span<const vec2> outline, float thickness, float bevel) {
    std::vector<vec2> rim(outline.begin(), outline.end());
    // The side normals below and `cutPolygon` both need an outline that runs to the left.
    if (polygonArea(rim) < 0) std::reverse(rim.begin(), rim.end());
    size_t count = rim.size();
    if (count < 3) return;
    float cut = coarse_ ? 0 : bevel;
    std::vector<vec2> out(count), face(count);  // normals of the sides; the rim moved inwards
    for (size_t i = 0; i < count; ++i) {
        vec2 d = rim[(i + 1) % count] - rim[i];
        float length = glm::length(d);
        out[i] = length > 0 ? vec2(d.y, -d.x) / length : vec2(0, 1);
    }
    for (size_t i = 0; i < count; ++i) {
        vec2 before = -out[(i + count - 1) % count], after = -out[i];
        // Moves a corner so that both its sides shift inwards by `cut`. At a square corner with
        // normals (1, 0) and (0, 1) the product is 0 and the shift is (1, 1) times `cut`. The
        // floor of .35 keeps very sharp corners from shooting far across the plate.
        face[i] = rim[i] + (before + after) / std::max(.35f, 1 + glm::dot(before, after)) * cut;
    }
    float half = thickness * .5f, inner = half - cut;
    for (size_t i = 0; i < count; ++i) {
        size_t j = (i + 1) % count;
        vec3 side(out[i], 0);
        triangle({rim[i], -inner}, {rim[j], -inner}, {rim[j], inner}, side);
        triangle({rim[i], -inner}, {rim[j], inner}, {rim[i], inner}, side);
        // Without a bevel `face` equals the rim and the walls already reach the full thickness.
        if (cut <= 0) continue;
        for (float s : {-1.f, 1.f}) {
            vec3 slope = side + vec3(0, 0, s);
            triangle({rim[i], s * inner}, {rim[j], s * inner}, {face[j], s * half}, slope);
            triangle({rim[i], s * inner}, {face[j], s * half}, {face[i], s * half}, slope);
        }
    }
    // One cut serves front and back; the normal given turns the triangles of the back round.
    for (auto& t : cutPolygon(face))
        for (float s : {-1.f, 1.f})
            triangle({face[t[0]], s * half}, {face[t[1]], s * half}, {face[t[2]], s * half}, {0, 0, s});
}

void ShapeBuilder::star(float radius, float inner, float height, float thickness) {
    auto at = [&](int i) {
        // Ten points 36 degrees apart, beginning at the top; odd ones lie on the inner radius.
        // Point 10 is point 0 again, which closes the star.
        float angle = float(i) * Pi / 5;
        return vec3(std::sin(angle), std::cos(angle), 0) * (i & 1 ? radius * inner : radius);
    };
    for (int i = 0; i < 10; ++i) {
        vec3 a = at(i), b = at(i + 1), rise(0, 0, thickness);
        for (float s : {-1.f, 1.f}) {
            // The middle stands `height` above the rim on both faces. The rim itself is twice
            // `thickness` deep.
            vec3 corners[] = {a + rise * s, b + rise * s, {0, 0, s * (height + thickness)}};
            flatFace(corners);
        }
        vec3 sides[] = {a + rise, b + rise, b - rise, a - rise};
        flatFace(sides);
    }
}

void ShapeBuilder::leaf(float length, float width, float droop) {
    int steps = coarse_ ? 3 : 6;
    auto spine = [&](float t) {
        // Grows along z: it rises at first, then `droop` wins with the square of the way.
        return vec3(0, length * (.34f * t - droop * t * t), length * t * (1 - .18f * t));
    };
    // Starts at about .37 of the width, is widest a little before the middle and ends almost in a
    // point.
    auto breadth = [&](float t) { return t >= 1 ? .02f * width : width * std::sin(Pi * (t * .85f + .12f)); };
    for (int i = 0; i < steps; ++i) {
        float t = float(i) / float(steps), next = float(i + 1) / float(steps);
        for (float side : {-1.f, 1.f}) {
            auto edge = [&](float where) { return spine(where) + vec3(side, -.35f, 0) * breadth(where); };
            vec3 up(side * .35f, 1, 0);
            // Each piece is added twice with opposite normals, so it is wound and lit for both
            // sides.
            for (vec3 normal : {up, -up}) {  // seen from above and below
                triangle(spine(t), spine(next), edge(next), normal);
                triangle(spine(t), edge(next), edge(t), normal);
            }
        }
    }
}

void ShapeBuilder::track(float width, float radius, float length) {
    glm::mat4 outer = place_;
    Color chain = color;
    // The chain's way is two runs of `2 * straight` and two half circles. `length` must be more
    // than twice `radius`, or the runs would vanish or turn negative.
    float straight = length * .5f - radius, bend = Pi * radius, way = 4 * straight + 2 * bend;
    int links = coarse_ ? 32 >> coarse_ : 64;
    for (int i = 0; i < links; ++i) {
        // Starts at the rear of the upper run and goes forwards, down, back and up. With length 4
        // and radius .5 the way is 9.14, so link 32 of 64 has s 4.57 and begins the lower run at z
        // 1.5.
        float s = way * float(i) / float(links), angle = 0;
        vec3 at;
        if (s < 2 * straight)
            at = {0, radius, s - straight};
        else if (s < 2 * straight + bend) {
            angle = (s - 2 * straight) / radius;
            at = {0, radius * std::cos(angle), straight + radius * std::sin(angle)};
        } else if (s < 4 * straight + bend) {
            angle = Pi;
            at = {0, -radius, straight - (s - 2 * straight - bend)};
        } else {
            angle = Pi + (s - 4 * straight - bend) / radius;
            at = {0, radius * std::cos(angle), -straight + radius * std::sin(angle)};
        }
        setPlace(glm::rotate(glm::translate(outer, at), angle, vec3(1, 0, 0)));
        // Gives 1 to 100 by the link's place in the pattern; the wheels below take 0.
        material.camo = uint8_t(1 + 100 * (i % LinkPattern) / LinkPattern);
        // Fine links leave gaps between them. The few coarse ones overlap a little, so that the
        // chain looks closed.
        box({width, radius * .17f, way / float(links) * (coarse_ ? 1.05f : .82f)}, 0, {1, 1});
    }
    material.camo = 0;
    color = {chain.r * 1.8f + .1f, chain.g * 1.8f + .11f, chain.b * 1.4f + .05f, 1};
    constexpr int Wheels = 7;
    for (int i = 0; i < Wheels; ++i) {
        bool end = i == 0 || i == Wheels - 1;
        // The wheels are spread from one end of the runs to the other. The inner ones hang .15 of
        // the radius lower, and with a radius of .84 they reach down to the lower run.
        vec3 at(0, end ? 0 : -radius * .15f, straight * (2 * float(i) / (Wheels - 1) - 1));
        // A tube stands along y; the quarter turn lays it along x, across the track.
        setPlace(glm::rotate(glm::translate(outer, at), Pi / 2, vec3(0, 0, 1)));
        tube(radius * .84f, width * .9f, coarse_ ? 0 : .05f);
        if (!coarse_) tube(radius * .3f, width * 1.04f, 0);
    }
    color = chain;
    setPlace(outer);
}

void ShapeBuilder::sandbags(int count, int rows) {
    // `Half` is more than half of each step, so neighbouring bags and rows press into each other
    // without gaps.
    constexpr vec3 Step(.62f, .25f, 0), Half(.34f, .155f, .24f);
    glm::mat4 outer = place_;
    Color cloth = color;
    int around = coarse_ ? 6 : 14;
    auto outline = halfCircle(coarse_ ? 3 : 8, .6f);
    for (int row = 0; row < rows; ++row)
        for (int i = 0; i < count - row; ++i) {
            // Each row has one bag fewer and starts half a step further in, so its bags lie over
            // the joints below. With 4 bags the first row starts at -1.24, the second at -.93.
            float x = (float(i) - float(count) * .5f) * Step.x + float(row) * Step.x * .5f;
            vec3 at(x, .15f + float(row) * Step.y, .12f * std::sin(float(i) * 1.3f));
            float angle = .12f * std::sin(float(i) * 3.1f + float(row)),
                  shade = .85f + .3f * scatter(float(i), float(row));
            color = {cloth.r * shade, cloth.g * shade, cloth.b * shade, 1};
            // The outline has radius 1: it is scaled to a bag first, then turned, then moved. In
            // another order the uneven scaling would skew the turned bag.
            setPlace(glm::scale(glm::rotate(glm::translate(outer, at), angle, vec3(0, 1, 0)), Half));
            turned(outline, around);
        }
    color = cloth;
    setPlace(outer);
}

}
