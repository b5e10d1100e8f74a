#pragma once
#include "engine/draw/Air.h"
#include "engine/draw/Quality.h"
#include "engine/draw/View.h"
#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

class Model;
class Picture;
class StageRenderer;
class StillScene;

// Pictures of single models on clear ground, for cards and lists: guns, goods, medals. Each is drawn once.
class Portraits {
public:
    explicit Portraits(StageRenderer& renderer) : renderer_(renderer) {}

    struct Pose {
        glm::vec3 turn{24, 10, 0};  // heading, how far from above, tilt; degrees
        float zoom = 1;             // 1: the model just fills the picture
    };
    std::shared_ptr<Picture> of(const Model& model, glm::ivec2 pixels, const Pose& pose);
    // A whole scene, under a name of its own; it is made only when its picture is not there.
    std::shared_ptr<Picture> of(const std::string& name, glm::ivec2 pixels, const Quality& quality,
                                const std::function<StillScene()>& make);
    // The eye's place, turned by `turn`, from which the points just fill the picture.
    static View fitting(const std::vector<glm::vec3>& points, glm::quat turn, float aspect, float zoom);
    // How a thing is lit for an eye that is turned so.
    static Air light(glm::quat turn, glm::vec3 middle, float radius);
    // Forgets pictures that nobody holds: all of them, or, between two frames, those not shown for longest if
    // there are many. One that grows or shrinks leaves a picture of each size behind.
    void sweep();
    void makeRoom();

private:
    struct Known {
        std::shared_ptr<Picture> picture;
        uint64_t asked = 0;  // when it was asked for: all questions are counted
    };
    Known& known(const std::string& key);

    StageRenderer& renderer_;
    std::unordered_map<std::string, Known> known_;
    uint64_t asked_ = 0;
    bool hasGrown_ = false;
};

}
