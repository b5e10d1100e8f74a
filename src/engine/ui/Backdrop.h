#pragma once
#include "engine/ui/Graphic.h"
#include <memory>

namespace engine {

class Picture;

// A soft, still copy of all that lay below it when it came up: popups stand out before it.
class Backdrop : public Graphic {
    COMPONENT(Backdrop, Graphic);

public:
    void onActivated() override { copy_ = nullptr; }
    void draw(Painter& painter, const Showing& look) override;
    bool hidesAllBelow() const override;

private:
    std::shared_ptr<Picture> copy_;
    Vec2 screen_{0};
};

}
