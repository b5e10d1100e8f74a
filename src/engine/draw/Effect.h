#pragma once
#include "engine/draw/Color.h"
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace core {
struct Outline;
class Problems;
}

namespace engine {

// One puff, spark or flame as it is seen now.
struct Particle {
    enum class Kind : uint8_t { Smoke, Fire, Glow, Streak, Clod, Foam, Drop };
    glm::vec3 at;
    float size;
    glm::vec3 along;  // of a streak: from its tail to its head
    float turn;
    Color color;
    float age;  // 0 to 1
    float seed;
    float heat;  // smoke that still glows
    Kind look;
};
struct ParticleLight {
    glm::vec3 at, color;
    float reach;
};

// Smoke, fire, dust, sparks. Where each particle is follows from its number and its age alone, so an effect
// has no state: any moment can be drawn at once, a thousand effects cost nothing while nobody looks.
// Read from objects in content:
//     - Blast
//       Light color=#ffb060 reach=26 life=.9
//       Burst look=fire count=46 born=0,.12 life=.5,1.15 speed=4,14 size=.7,2.1 color=#ffffff
//       Burst look=smoke count=30 endless life=9,11 wind=.5,1.5,0 color=#241f1d to=#5a5350
// Particles set out in all directions above the level. `up` adds so much of straight up to each; with `ahead`
// they set out all around, and so much of the source's forward direction is added: a jet, a ricochet.
class Effect {
public:
    Effect(const core::Outline& node, std::string_view file, core::Problems& problems);

    struct Moment {
        glm::vec3 at{0};
        glm::vec3 ahead{0, 0, 1};  // where its source points
        float scale = 1;
        float age = 0;         // seconds since it was started
        float stopped = 1e9f;  // the age at which it stopped making new particles
        uint32_t seed = 0;
        glm::vec3 motion{0};  // of its source, metres a second: leaves a trail
        Color tint;
        float amount = 1, speed = 1, life = 1;  // of its particles, against what the effect says
    };
    void show(const Moment& moment, std::vector<Particle>& particles,
              std::vector<ParticleLight>& lights) const;

    bool endless() const { return endless_; }
    float length() const { return length_; }  // seconds until the last particle of a burst is gone
    // Is anything to be seen of it, or still to come?
    bool alive(float age, float stopped = 1e9f, float life = 1) const;
    // Its first burst: particles a second (all of them, if they come at once), metres a second, seconds.
    struct Main {
        float rate = 0, speed = 0, life = 0;
    };
    Main main() const;

private:
    struct Burst {
        Particle::Kind look = Particle::Kind::Smoke;
        int count = 10;
        bool endless = false;
        glm::vec2 born{0}, life{1}, speed{1, 2}, size{1, 2};
        float up = 0, ahead = 0, drag = 1.5f, fall = 0, spread = 0, alpha = 1, heat = 0;
        glm::vec3 wind{0};
        Color color, to;
    };
    struct Light {
        Color color;
        float reach = 8, life = .3f;
    };
    void showBurst(const Burst& burst, uint32_t seed, const Moment& moment, std::vector<Particle>& out) const;

    std::vector<Burst> bursts_;
    std::vector<Light> lights_;
    float length_ = 0;
    bool endless_ = false;
};

class EffectShelf {
public:
    // Takes the objects among the nodes; each is an effect.
    void add(const std::vector<core::Outline>& nodes, std::string_view file, core::Problems& problems);
    const Effect* find(std::string_view name) const;  // null if there is none

private:
    std::unordered_map<std::string, Effect> effects_;
};

}
