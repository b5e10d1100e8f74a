#pragma once
#include "engine/draw/Quality.h"
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <memory>
#include <string>
#include <unordered_map>

namespace engine {

class Model;
class Picture;
class StageRenderer;

// Pictures of single models on clear ground, for cards and lists: guns, goods, medals. Each is drawn once.
class Portraits {
public:
    explicit Portraits(StageRenderer& renderer) : renderer_(renderer) {}

    struct Pose {
        glm::vec3 turn{24, 10, 0};  // heading, how far from above, tilt; degrees
        float zoom = 1;             // 1: the model just fills the picture
    };
    std::shared_ptr<Picture> of(const Model& model, glm::ivec2 pixels, const Pose& pose);
    // Forgets pictures that nobody holds.
    void sweep();

private:
    StageRenderer& renderer_;
    std::unordered_map<std::string, std::shared_ptr<Picture>> known_;
};

}
