/*
 * Converts between world, eye and screen, with or without perspective. In eye space z runs ahead,
 * and `inWorld` undoes `onScreen` given that same depth.
 */
#include "engine/draw/View.h"
#include "engine/math/Vector.h"
#include <glm/gtc/matrix_transform.hpp>

namespace engine {

using glm::mat4, glm::vec2, glm::vec3, glm::vec4;

View View::looking(vec3 eye, vec3 at, float fieldOfView) {
    View v;
    v.eye = eye;
    v.turn = lookRotation(at - eye);
    v.fieldOfView = fieldOfView;
    return v;
}

vec3 View::forward() const { return turn * vec3(0, 0, 1); }

mat4 View::toEye() const { return glm::mat4_cast(glm::conjugate(turn)) * glm::translate(mat4(1), -eye); }

mat4 View::projection(float aspect) const {
    if (flatHeight > 0) {
        float up = flatHeight * .5f;
        return glm::ortho(-up * aspect, up * aspect, -up, up, nearest, farthest);
    }
    return glm::perspective(fieldOfView * DegreesToRadians, aspect, nearest, farthest);
}

vec3 View::onScreen(vec3 world, float aspect) const {
    vec4 seen = toEye() * vec4(world, 1), flat = projection(aspect) * seen;
    // Keeps the division finite for points level with the eye. Other values keep their sign, which
    // mirrors what lies behind.
    float w = std::abs(flat.w) < 1e-6f ? 1e-6f : flat.w;
    return {flat.x / w * .5f + .5f, flat.y / w * .5f + .5f, seen.z};
}

vec3 View::inWorld(vec3 screen, float aspect) const {
    // Half the height seen at this depth: with 60 degrees and z = 10 it is about 5.77 metres.
    float up = flatHeight > 0 ? flatHeight * .5f : std::tan(fieldOfView * DegreesToRadians * .5f) * screen.z;
    vec3 seen((screen.x * 2 - 1) * up * aspect, (screen.y * 2 - 1) * up, screen.z);
    return eye + turn * seen;
}

vec3 View::rayThrough(vec2 screen, float aspect) const {
    if (flatHeight > 0) return forward();
    // Any depth above 0 gives the same direction. Flat views have parallel rays instead.
    return glm::normalize(inWorld({screen, 1}, aspect) - eye);
}

}
