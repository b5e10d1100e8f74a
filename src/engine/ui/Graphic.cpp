#include "engine/ui/Graphic.h"
#include "engine/ui/CanvasPass.h"

namespace engine {

REGISTER_COMPONENT(Graphic);

Rectangle& Graphic::rectangle() const {
    auto* own = Rectangle::of(*object());  // asked for very often, and much faster than a search
    return own ? *own : *object()->getOrAdd<Rectangle>();
}

void Graphic::onCanvasPass(CanvasPass& pass) {
    if (isRunning()) pass.show(*this);
}

}
