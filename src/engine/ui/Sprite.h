#pragma once
#include "engine/assets/Asset.h"
#include "engine/draw/Area.h"
#include "engine/draw/Color.h"
#include "engine/draw/Fill.h"
#include "engine/math/Vector.h"
#include <memory>

namespace engine {

class Painter;
class Picture;
struct Style;

// A picture, or a part of one, that widgets show.
class Sprite : public Asset {
public:
    static constexpr const char* assetKind = "picture";
    static const char* refName() { return "Sprite"; }

    explicit Sprite(std::shared_ptr<Picture> picture, Area part = {0, 0, 1, 1}) :
        picture_(std::move(picture)), part_(part) {}

    const std::shared_ptr<Picture>& picture() const { return picture_; }
    Area part() const { return part_; }  // in fractions, from the lower left corner
    virtual Vec2 size() const;           // in pixels

    struct Shown {
        Area area;
        Color tint;
        Fill fill;
        const Style* outline;  // whose shape it has; may be null
        float pixels;          // of the screen, for a unit of the area
    };
    virtual void draw(Painter& painter, const Shown& shown) const;

protected:
    Sprite() = default;

private:
    std::shared_ptr<Picture> picture_;
    Area part_{0, 0, 1, 1};
};

}
