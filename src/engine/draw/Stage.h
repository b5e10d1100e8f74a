#pragma once
#include "engine/draw/Air.h"
#include "engine/draw/Effect.h"
#include <glm/mat4x4.hpp>
#include <span>
#include <vector>

namespace engine {

class Model;
class Picture;
struct View;

// How one copy of a model differs from the others.
struct Surface {
    Color tint;        // multiplies its colours; below 1 opacity it is seen through
    float glow = 0;    // shines by itself
    float warmth = 0;  // 0 to 1, seen by thermal views; a model of something alive or driven has its own
    // How far its tracks have run, in links of the chain; the left one so much further than `run`, and the
    // right one less.
    float run = 0, turn = 0;
    float grain = 0;     // how fine its surface is uneven, per unit; 0: as suits its size
    bool flies = false;  // stands out from the sky, however thick the mist
};

// Everything that stands in a scene for one picture. Whoever owns the scene fills it anew for each frame;
// what it names (models, pictures) must live until it was drawn.
class Stage {
public:
    Air air;
    float time = 0;  // seconds; waves and flames follow it

    void clear();

    struct Thing {
        const Model* model = nullptr;
        glm::mat4 place{1};
        // Where its parts are, each as it lies in the model; none: at rest. Copied.
        std::span<const glm::mat4> pose;
        Surface surface;
        uint8_t layer = 0;
        bool shadow = true;
    };
    void add(const Thing& thing);
    void add(const Effect& effect, const Effect::Moment& moment) { effect.show(moment, particles_, lights_); }
    void add(const Particle& particle) { particles_.push_back(particle); }
    void add(const ParticleLight& light) { lights_.push_back(light); }

    // A band through some points, always seen from its broad side: lines, tracers, trails.
    struct BandPoint {
        glm::vec3 at;
        float width;
        Color color;
    };
    void band(std::span<const BandPoint> points, const Picture* picture = nullptr, bool light = false);
    // A picture standing in the scene; `place` puts a square from -0.5 to 0.5.
    void board(const Picture& picture, const glm::mat4& place, Color tint = {});

    // What a view shows of the things, in pixels of a picture of this size. By comparing two of these one
    // knows how far anything has moved.
    struct Outline {
        std::vector<glm::vec2> corners;  // of a box around each part
        size_t look = 0;                 // changes with what they are
    };
    Outline outline(const View& view, glm::vec2 pixels) const;

private:
    friend class StageRenderer;
    friend class ThingDrawer;
    friend class ParticleDrawer;
    bool hasSmoke() const { return !particles_.empty() || !bands_.empty() || !boards_.empty(); }

    struct Placed {
        const Model* model;
        glm::mat4 place;
        uint32_t pose, parts;  // in poses_; 0 parts: at rest
        Surface surface;
        uint8_t layer;
        bool shadow;
        bool scenery;  // a land, or what was put up on one: it never moves
    };
    struct Band {
        uint32_t begin, end;  // in bandPoints_
        const Picture* picture;
        bool light;
    };
    struct Board {
        const Picture* picture;
        glm::mat4 place;
        Color tint;
    };
    std::vector<Placed> things_;
    std::vector<glm::mat4> poses_;
    std::vector<Particle> particles_;
    std::vector<ParticleLight> lights_;
    std::vector<BandPoint> bandPoints_;
    std::vector<Band> bands_;
    std::vector<Board> boards_;
};

}
