#pragma once
#include <glm/geometric.hpp>
#include <glm/vec2.hpp>

namespace engine {

// An upright rectangle; x and y are its lower left corner, y points up.
struct Area {
    float x = 0, y = 0, w = 0, h = 0;

    bool holds(glm::vec2 p) const { return p.x >= x && p.x < x + w && p.y >= y && p.y < y + h; }
    Area grown(float by) const { return {x - by, y - by, w + 2 * by, h + 2 * by}; }
    glm::vec2 middle() const { return {x + w / 2, y + h / 2}; }
    friend bool operator==(const Area&, const Area&) = default;
};

// Where something lies on a flat picture: moved, turned and scaled.
struct Placement {
    glm::vec2 right{1, 0}, up{0, 1}, at{0, 0};

    static Placement moved(glm::vec2 by) { return {{1, 0}, {0, 1}, by}; }
    static Placement scaled(glm::vec2 by) { return {{by.x, 0}, {0, by.y}, {0, 0}}; }
    static Placement turned(float degrees);  // to the left, as angles about z

    glm::vec2 operator()(glm::vec2 p) const { return right * p.x + up * p.y + at; }
    // What lies at `inner` within something that lies here.
    Placement operator*(const Placement& inner) const {
        return {right * inner.right.x + up * inner.right.y, right * inner.up.x + up * inner.up.y,
                (*this)(inner.at)};
    }
    Placement inverse() const;
    bool upright() const { return right.y == 0 && up.x == 0 && right.x > 0 && up.y > 0; }
};

}
