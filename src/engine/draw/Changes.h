#pragma once
#include <cstdint>
#include <glm/vec2.hpp>
#include <vector>

namespace engine {

// In pixels, from the lower left corner.
struct PixelBox {
    glm::ivec2 low{0}, high{0};

    bool isEmpty() const { return low.x >= high.x || low.y >= high.y; }
    PixelBox within(const PixelBox& other) const;  // empty if they lie apart
    PixelBox with(const PixelBox& other) const;    // around both
    friend bool operator==(const PixelBox&, const PixelBox&) = default;
};

// Finds where a picture will look other than the last time, from what is about to be drawn there. It is cut
// into squares, and each keeps a sum of all that lies on it.
class Changes {
public:
    void begin(glm::ivec2 size);  // another size than the last time changes all
    void add(const PixelBox& place, size_t look);
    void addAll() { all_ = true; }  // whatever lies there
    // Apart from each other.
    std::vector<PixelBox> end();

private:
    static constexpr int Side = 32;  // of a square

    bool hasChanged(glm::ivec2 square) const {
        size_t i = size_t(square.y * squares_.x + square.x);
        return sums_[i] != before_[i];
    }

    glm::ivec2 size_{0}, squares_{0};
    std::vector<size_t> sums_, before_;
    bool all_ = true;
};

}
