#pragma once
#include "core/Members.h"
#include "engine/Engine.h"
#include "engine/draw/Area.h"
#include "engine/math/Vector.h"
#include <memory>

namespace engine {

class Picture;

// A picture, or a part of one, that widgets show.
class Sprite : public Object {
public:
    static constexpr Kind refKind = Kind::Asset;
    static const char* refName() { return "Sprite"; }

    explicit Sprite(std::shared_ptr<Picture> picture, Area part = {0, 0, 1, 1}) :
        picture_(std::move(picture)), part_(part) {}

    const std::shared_ptr<Picture>& picture() const { return picture_; }
    Area part() const { return part_; }  // in fractions, from the lower left corner
    Vec2 size() const;                   // in pixels

    const Text& name() const { return name_; }
    void setName(Text name) { name_ = std::move(name); }

private:
    std::shared_ptr<Picture> picture_;
    Area part_;
    Text name_;
};

}
