#pragma once
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace engine {

// From where and how a scene is seen. `aspect` is the picture's width by its height.
struct View {
    glm::vec3 eye{0, 1.6f, -5};
    glm::quat turn{1, 0, 0, 0};
    float fieldOfView = 60;  // degrees, from low to high
    float nearest = .1f, farthest = 900;
    float flatHeight = 0;               // above 0: without perspective, this many metres high
    uint32_t layers = ~0u;              // which layers it shows, a bit each
    const float* layerReach = nullptr;  // 32 distances at which a layer ends; 0: at `farthest`

    float focus = 0, softness = 0;  // metres at which things are sharp; how soft others get, 0 to about 0.02
    float creaseReach = 0;          // metres that a corner darkens; 0: as suits people and vehicles

    glm::vec2 rushFrom{.5f, .5f};  // the point of the screen that everything rushes away from...
    float rush = 0;        // ...and how far it smears (radial blur), as a part of the way; 0 to about 0.3
    float flash = 0;       // 1: all white
    bool thermal = false;  // warm things shine, the rest is dim

    // Its layers are drawn in front of all that this view shows. It casts no shadows and shows no particles.
    const View* overlay = nullptr;

    static View looking(glm::vec3 eye, glm::vec3 at, float fieldOfView);

    glm::vec3 forward() const;
    glm::mat4 toEye() const;
    glm::mat4 projection(float aspect) const;
    glm::mat4 toScreen(float aspect) const { return projection(aspect) * toEye(); }

    // x and y run from 0 to 1, from the lower left; z is the distance along the view, below 0 behind it,
    // where x and y are mirrored.
    glm::vec3 onScreen(glm::vec3 world, float aspect) const;
    glm::vec3 inWorld(glm::vec3 screen, float aspect) const;
    glm::vec3 rayThrough(glm::vec2 screen, float aspect) const;  // a direction of length 1
};

}
