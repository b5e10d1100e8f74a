#include "engine/ui/Spin.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasPass.h"
#include "engine/view/Scenery.h"

namespace engine {

REGISTER_COMPONENT(Spin);

void Spin::onCanvasPass(CanvasPass& pass) {
    // Rays of light turn slowly and fill the screen: too much to draw anew for ever without a graphics card.
    constexpr float Rays = 10;  // degrees a second
    if (std::abs(speed_) < Rays && Scenery::get().quality.plain) return;
    double turns = world().realTime() * double(speed_) / 360;
    if (isRunning())
        pass.state.place = pass.state.place * Placement::turned(float((turns - std::floor(turns)) * 360));
}

}
