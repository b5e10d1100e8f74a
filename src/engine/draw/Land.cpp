/*
 * Works out height, slope and look of the ground from its text lines, and turns it into triangles.
 * The constructor fills two ordered lists, rises and covers. height() runs through the rises,
 * normal() takes slopes from height(), and lookAt() lays the covers on by both. build() samples
 * these on a grid; buildSea() shapes the water's mesh by height(). Order matters in both lists: a
 * line acts on what the earlier ones left.
 */
#include "engine/draw/Land.h"
#include "engine/draw/FieldReader.h"
#include "engine/draw/Noise.h"
#include "engine/draw/ShapeBuilder.h"

namespace engine {

using glm::vec2, glm::vec3;

namespace {

// Goes from 0 to 1 with level ends: from 4 to 9, an x of 6.5 gives .5. Equal limits make a hard
// step, which also avoids dividing by zero.
float rise(float from, float to, float x) {
    if (from == to) return x >= from ? 1.f : 0.f;
    float t = glm::clamp((x - from) / (to - from), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}

// 1 in a rectangle, 0 from `soft` outside it on.
float within(vec2 p, vec2 middle, vec2 size, float soft) {
    return 1 - rise(0, soft, glm::length(glm::max(glm::abs(p - middle) - size * .5f, vec2(0))));
}

}

Land::Land(const core::Outline& node, std::string_view file, core::Problems& problems, const Land* like) {
    if (like) *this = *like;
    // The copied rises stay, and those of this node are added after them; covers start afresh.
    covers_.clear();
    FieldReader in(node, file, problems);
    in.has("like");
    in.pair("size", size_);
    in.pair("at", middle_);
    in.whole("cells", cells_);
    in.number("dense", dense_);
    // Set either way, so unlike the settings above it is not taken over from `like`.
    facets_ = in.has("facets");
    in.color("color", color_);
    in.finish();
    for (auto& line : node.nodes) {
        FieldReader field(line, file, problems);
        if (line.name == "Cover") {
            Cover cover;
            field.color("color", cover.color);
            field.pair("above", cover.above);
            field.pair("below", cover.below);
            field.pair("steep", cover.steep);
            field.pair("at", cover.at);
            field.pair("size", cover.size);
            field.number("soft", cover.soft);
            field.number("patches", cover.patches);
            field.number("gloss", cover.gloss);
            field.finish();
            covers_.push_back(cover);
            continue;
        }
        Rise r{line.name == "Shore"   ? Rise::Kind::Shore
               : line.name == "Waves" ? Rise::Kind::Waves
               : line.name == "Crags" ? Rise::Kind::Crags
               : line.name == "Hill"  ? Rise::Kind::Hill
                                      : Rise::Kind::Level};
        // Unknown names have fallen through to Level above, so the name itself must be checked.
        if (r.kind == Rise::Kind::Level && line.name != "Level") {
            field.problem("Land has no " + line.name);
            continue;
        }
        if (r.kind == Rise::Kind::Shore)
            field.number("at", r.at.y);
        else
            field.pair("at", r.at);
        field.pair("size", r.size);
        for (auto [key, value] : {std::pair{"height", &r.height},
                                  {"slope", &r.slope},
                                  {"wobble", &r.wobble},
                                  {"top", &r.top},
                                  {"rough", &r.rough},
                                  {"soft", &r.soft},
                                  {"from", &r.from},
                                  {"to", &r.to}})
            field.number(key, *value);
        field.finish();
        rises_.push_back(r);
    }
}

float Land::height(vec2 p) const {
    float height = 0, dry = 1, away = glm::length(p - middle_);
    for (auto& r : rises_) {
        // A negative `from` means everywhere. With from=9 to=60 the share is 0 up to 9 from the
        // middle, .5 at 34.5 and 1 from 60 on.
        float share = r.from < 0 ? 1 : rise(r.from, r.to, away);
        switch (r.kind) {
        case Rise::Kind::Shore: {
            float wobble = r.wobble * (std::sin(p.x * .051f + 1) + .5f * std::sin(p.x * .13f + .4f));
            // With at=31, slope=.085 and no wobble, the ground at z=11 is 20 * .085 = 1.7 high.
            // Above the top of 2.4 it climbs at 15 % of that: at z=-9, 3.4 becomes 2.55.
            float up = (r.at.y - p.y - wobble) * r.slope;
            height += up > r.top ? r.top + (up - r.top) * .15f : up;
            dry = rise(0, 1.1f, height);  // no dunes under water
            break;
        }
        case Rise::Kind::Waves:
            height += dry * share * r.height * (softNoise(p / r.size.x + r.size.x * 3.7f) - .5f);
            break;
        case Rise::Kind::Hill: {
            vec2 q = (p - r.at) / r.size;
            height += share * r.height * std::exp(-glm::dot(q, q)) *
                      (1 - r.rough * .5f + r.rough * softNoise(p / r.size * 2.4f));
            break;
        }
        case Rise::Kind::Crags: {
            // Highest, at 1, where the noise passes .5, and falling straight off on both sides:
            // that makes the crest sharp.
            auto ridge = [&](float size) { return 1 - 2 * std::abs(2 * softNoise(p / size + size) - 1); };
            height += rise(r.from, r.to, height) * r.height *
                      (ridge(r.size.x) + .45f * ridge(r.size.x * .43f)) * .5f;
            break;
        }
        case Rise::Kind::Level:
            height += (r.height - height) * within(p, r.at, r.size, r.soft);
            break;
        }
    }
    return height;
}

vec3 Land::normal(vec2 p) const {
    constexpr float Step = .15f;
    vec2 x(Step, 0), z(0, Step);
    // Compares points .3 apart along x and z. Ground that climbs .3 between them along x gives
    // (-.3, .3, 0), a lean of 45 degrees. As the grid plays no part, coarse meshes get the same
    // normals.
    return glm::normalize(vec3(height(p - x) - height(p + x), 2 * Step, height(p - z) - height(p + z)));
}

Land::Soil Land::lookAt(vec3 at, vec3 normal) const {
    vec2 p(at.x, at.z);
    float shade = .88f + .24f * softNoise(p * .8f);
    Soil look{{color_.r * shade, color_.g * shade, color_.b * shade, 1}, 0};
    for (auto& c : covers_) {
        float uneven = at.y + .25f * (softNoise(p * .5f) - .5f);
        float share = rise(c.above.x, c.above.y, uneven) * (1 - rise(c.below.x, c.below.y, uneven));
        share *= within(p, c.at, c.size, c.soft);
        // 1 - normal.y is 0 on flat ground and nears 1 on an upright wall; a negative limit leaves
        // the slope out.
        if (c.steep.x >= 0) share *= rise(c.steep.x, c.steep.y, 1 - normal.y);
        if (c.patches > 0) share *= rise(.42f, .62f, softNoise(p / c.patches + 31.f));
        look.color = mix(look.color, c.color, share * c.color.a);
        look.gloss += (c.gloss - look.gloss) * share;
    }
    look.color.a = 1;
    return look;
}

// Keeps -1, 0 and 1 where they are. With dense=.6, .5 becomes .5 * .4 + .125 * .6 = .275.
float Land::spread(float t) const { return t * (1 - dense_) + t * t * t * dense_; }

vec2 Land::gridPoint(float x, float z) const {
    return middle_ + vec2(spread(x * 2 - 1), spread(z * 2 - 1)) * size_ * .5f;
}

void Land::facet(vec3 a, vec3 b, vec3 c, ShapeBuilder& out) const {
    vec3 up = glm::normalize(glm::cross(b - a, c - a));
    // The order of the corners decides which way the cross product points. Ground must face up,
    // and lookAt() reads the steepness from this normal.
    if (up.y < 0) up = -up;
    Color color = lookAt((a + b + c) / 3.f, up).color;
    float shade = .92f + .16f * scatter(a.x + c.x, a.z + b.z);
    out.color = {color.r * shade, color.g * shade, color.b * shade, 1};
    out.triangle(a, b, c, up);
}

void Land::build(ShapeBuilder& out, int coarse) const {
    // Each coarse step halves the cells, 180, 90, 45, but they never go under 8.
    int cells = std::max(8, cells_ >> coarse);
    struct Corner {
        vec3 at, normal;
        Soil look;
    };
    std::vector<Corner> corners;
    for (int z = 0; z <= cells; ++z)
        for (int x = 0; x <= cells; ++x) {
            vec2 p = gridPoint(float(x) / float(cells), float(z) / float(cells));
            vec3 at(p.x, height(p), p.y), up = normal(p);
            corners.push_back({at, up, lookAt(at, up)});
        }
    auto triangle = [&](const Corner& a, const Corner& b, const Corner& c) {
        out.material = {0, uint8_t((a.look.gloss + b.look.gloss + c.look.gloss) / 3), 0, 0};
        if (facets_) return facet(a.at, b.at, c.at, out);
        out.triangle({a.at, b.at, c.at}, {a.normal, b.normal, c.normal},
                     {a.look.color, b.look.color, c.look.color});
    };
    for (int z = 0; z < cells; ++z)
        for (int x = 0; x < cells; ++x) {
            auto at = [&](int dx, int dz) -> Corner& {
                return corners[size_t((z + dz) * (cells + 1) + x + dx)];
            };
            triangle(at(0, 0), at(1, 0), at(1, 1));
            triangle(at(0, 0), at(1, 1), at(0, 1));
        }
}

void Land::buildSea(ShapeBuilder& out, vec2 from, vec2 to, float level, float narrow, int coarse) const {
    int across = coarse ? 50 : 100, away = coarse ? 50 : 90;
    // Rows lie closer together near the first edge, which is the shore.
    auto at = [&](int i, int j) {
        float s = float(i) / float(across) * 2 - 1, t = float(j) / float(away);
        if (narrow == 1) s = spread(s);  // or a wide shore would have few corners
        // Half of the rows lie within the first 17.5 % of the way: t=.5 gives .015 + .97 * .165.
        float z = from.y + (to.y - from.y) * (.03f * t + .97f * std::pow(t, 2.6f));
        float half = (to.x - from.x) * .5f,
              near = std::min(1.f, narrow + (1 - narrow) * (z - from.y) / (to.y - from.y));
        vec2 p((from.x + to.x) * .5f + s * half * near, z);
        constexpr float Seam = 6, OpenDepth = 2;            // metres
        vec2 beyond = glm::abs(p - middle_) - size_ * .5f;  // no ground lies there: open sea
        float ground = height(p) - level;
        // height() gives values past the border too, but build() makes no ground there. From 6
        // metres inside the border on, the water therefore counts as at least 2 deep.
        if (std::max(beyond.x, beyond.y) > -Seam) ground = std::min(ground, -OpenDepth);
        return vec3(p.x, std::max(ground, -60.f), p.y);
    };
    constexpr float Splash = .35f;  // waves run up the beach this high
    // The builder may still hold the gloss that build() set for the ground.
    out.material = {};
    for (int j = 0; j < away; ++j)
        for (int i = 0; i < across; ++i) {
            vec3 a = at(i, j), b = at(i + 1, j), c = at(i + 1, j + 1), d = at(i, j + 1);
            // Only cells with all four corners higher are left out, so the water still reaches
            // under the beach where one corner is low.
            if (std::min({a.y, b.y, c.y, d.y}) > Splash) continue;
            vec3 up(0, 1, 0);
            out.triangle(a, b, c, up);
            out.triangle(a, c, d, up);
        }
}

}
