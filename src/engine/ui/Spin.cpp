#include "engine/ui/Spin.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasPass.h"

namespace engine {

REGISTER_COMPONENT(Spin);

void Spin::onCanvasPass(CanvasPass& pass) {
    double turns = world().realTime() * double(speed_) / 360;
    if (isRunning())
        pass.state.place = pass.state.place * Placement::turned(float((turns - std::floor(turns)) * 360));
}

}
