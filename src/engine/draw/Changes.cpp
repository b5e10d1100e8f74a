#include "engine/draw/Changes.h"
#include <algorithm>
#include <glm/common.hpp>

namespace engine {

PixelBox PixelBox::within(const PixelBox& other) const {
    return {glm::max(low, other.low), glm::min(high, other.high)};
}
PixelBox PixelBox::with(const PixelBox& other) const {
    return {glm::min(low, other.low), glm::max(high, other.high)};
}

void Changes::begin(glm::ivec2 size) {
    all_ = size != size_;
    size_ = size;
    squares_ = (size + Side - 1) / Side;
    sums_.assign(size_t(squares_.x) * size_t(squares_.y), 0);
}

void Changes::add(const PixelBox& place, size_t look) {
    PixelBox box = place.within({{0, 0}, size_});
    if (box.isEmpty()) return;
    for (int y = box.low.y / Side; y <= (box.high.y - 1) / Side; ++y)
        for (int x = box.low.x / Side; x <= (box.high.x - 1) / Side; ++x) {
            auto& sum = sums_[size_t(y * squares_.x + x)];
            sum = sum * 31 + look;
        }
}

std::vector<PixelBox> Changes::end() {
    std::vector<PixelBox> boxes;
    const PixelBox whole{{0, 0}, size_};
    if (all_)
        boxes.push_back(whole);
    else
        for (int y = 0; y < squares_.y; ++y)
            for (int x = 0, from; x < squares_.x; ++x) {
                for (from = x; x < squares_.x && hasChanged({x, y});) ++x;
                if (x == from) continue;
                PixelBox run =
                    PixelBox{glm::ivec2(from, y) * Side, glm::ivec2(x, y + 1) * Side}.within(whole);
                auto below = std::ranges::find_if(boxes, [&](auto& box) {
                    return box.high.y == run.low.y && box.low.x == run.low.x && box.high.x == run.high.x;
                });
                below == boxes.end() ? boxes.push_back(run) : void(below->high.y = run.high.y);
            }
    std::swap(sums_, before_);
    return boxes;
}

}
