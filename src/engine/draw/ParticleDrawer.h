#pragma once
#include "engine/draw/GlHandle.h"
#include "engine/draw/Program.h"
#include "engine/draw/Stage.h"
#include <map>

namespace engine {

struct View;

// Draws smoke, fire, sparks, lines and pictures of a stage, the farthest first.
class ParticleDrawer {
public:
    ParticleDrawer();
    // `prepare` sets what all programs of a scene share.
    void draw(const Stage& stage, const View& view, const glm::mat4& toScreen, bool plain,
              const std::function<void(const Program&)>& prepare);

private:
    struct Vertex {
        glm::vec3 at;
        glm::vec2 part;
        uint32_t color;
        glm::vec4 look;
    };
    void addParticle(const Particle& p, const View& view, glm::vec3 right, glm::vec3 up);
    void addBands(const Stage& stage, const View& view);
    void addBoards(const Stage& stage);
    void quad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);
    struct Batch {  // bands and boards with the same picture
        const Picture* picture;
        size_t begin, end;
    };

    struct Run {  // particles of the same look
        Particle::Kind look;
        size_t begin, end;
    };
    const Program& program(Particle::Kind look, bool plain);

    Program bands_;
    std::map<std::pair<Particle::Kind, bool>, Program> particles_;  // made when they are first drawn
    GlHandle arrays_, buffer_, puffs_;
    std::vector<Run> runs_;
    std::vector<Vertex> vertices_;
    std::vector<Batch> batches_;
    std::vector<std::pair<float, const Particle*>> order_;  // by distance
};

}
