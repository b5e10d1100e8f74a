/*
 * While it runs, limits the canvas pass to the rectangle of its own object.
 */
#include "engine/ui/Clip.h"
#include "engine/ui/CanvasPass.h"
#include "engine/ui/Rectangle.h"

namespace engine {

REGISTER_COMPONENT(Clip);

void Clip::onCanvasPass(CanvasPass& pass) {
    auto* rectangle = Rectangle::of(*object());
    if (isRunning() && rectangle) pass.clip(rectangle->area());
}

}
