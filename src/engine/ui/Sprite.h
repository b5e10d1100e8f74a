#pragma once
#include "engine/assets/Asset.h"
#include "engine/draw/Area.h"
#include "engine/math/Vector.h"
#include <memory>

namespace engine {

class Picture;

// A picture, or a part of one, that widgets show.
class Sprite : public Asset {
public:
    static constexpr const char* assetKind = "picture";
    static const char* refName() { return "Sprite"; }

    explicit Sprite(std::shared_ptr<Picture> picture, Area part = {0, 0, 1, 1}) :
        picture_(std::move(picture)), part_(part) {}

    const std::shared_ptr<Picture>& picture() const { return picture_; }
    Area part() const { return part_; }  // in fractions, from the lower left corner
    Vec2 size() const;                   // in pixels

private:
    std::shared_ptr<Picture> picture_;
    Area part_;
};

}
