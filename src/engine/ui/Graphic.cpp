#include "engine/ui/Graphic.h"
#include "engine/ui/CanvasPass.h"

namespace engine {

REGISTER_COMPONENT(Graphic);

Rectangle& Graphic::rectangle() const { return *object()->getOrAdd<Rectangle>(); }

void Graphic::onCanvasPass(CanvasPass& pass) {
    if (isRunning()) pass.show(*this);
}

}
