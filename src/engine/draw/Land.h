#pragma once
#include "engine/draw/Color.h"
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <string_view>
#include <vector>

namespace core {
struct Outline;
class Problems;
}

namespace engine {

class ShapeBuilder;

// Ground described by what rises from it, read from lines such as
//     Land size=400,400 cells=180 dense=.6 color=#b8926c
//       Shore at=31 slope=.085 wobble=2.6        the sea begins here, towards +z
//       Waves size=2.2 height=.2                 dunes; size=16 from=9 to=60: only far from the middle
//       Hill at=150,170 size=70,55 height=30 rough=.6
//       Level at=0,5 size=14,9 height=4 soft=3   levelled ground, for a bunker or a road
//       Crags size=30 height=20 from=8 to=40     sharp ridges, on what lies between these heights so far
//       Cover color=#4a503a above=4,9            what grows or lies there; also below, steep, patches, gloss
//       Cover color=#555555 at=0,5 size=8,200 soft=2     only there: a road, a yard
//     Land like=Beach color=#5c5048              rises as the Land of that model, and has covers of its own
class Land {
public:
    Land(const core::Outline& node, std::string_view file, core::Problems& problems,
         const Land* like = nullptr);

    float height(glm::vec2 at) const;
    void build(ShapeBuilder& out, int coarse) const;
    // Water over the part that lies lower. Its corners hold the ground's height; the renderer lifts them.
    // At its near edge it is as `narrow` as a view from there needs.
    void buildSea(ShapeBuilder& out, glm::vec2 from, glm::vec2 to, float level, float narrow,
                  int coarse) const;

private:
    struct Rise {
        enum class Kind : uint8_t { Shore, Waves, Hill, Crags, Level } kind;
        glm::vec2 at{0}, size{10};
        float height = 1, slope = .085f, wobble = 0, top = 2.4f, rough = 0, soft = 3;
        float from = -1, to = 0;  // distance from the middle at which it begins and is complete
    };
    struct Cover {
        Color color;
        glm::vec2 above{-1e9f, -1e9f}, below{1e9f, 1e9f}, steep{-1, -1};
        glm::vec2 at{0}, size{1e9f};
        float patches = 0, gloss = 0, soft = 2;
    };
    struct Soil {
        Color color;
        float gloss;
    };
    Soil lookAt(glm::vec3 at, glm::vec3 normal) const;
    glm::vec3 normal(glm::vec2 at) const;
    void facet(glm::vec3 a, glm::vec3 b, glm::vec3 c, ShapeBuilder& out) const;
    float spread(float t) const;                  // from -1 to 1, closer together in the middle
    glm::vec2 gridPoint(float x, float z) const;  // from 0 to 1, denser in the middle

    std::vector<Rise> rises_;
    std::vector<Cover> covers_;
    glm::vec2 size_{100}, middle_{0};
    int cells_ = 120;
    float dense_ = 0;
    bool facets_ = false;  // flat faces, as on a map carved in wood
    Color color_;
};

}
