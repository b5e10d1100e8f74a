/*
 * Toggles the thermal picture, bringing fog back only where switching on had found some.
 */
#include "battle/player/ThermalVision.h"
#include "engine/view/Camera.h"
#include "engine/view/Scenery.h"

namespace game {

void ThermalVision::Switch(Camera& camera, bool on) {
    camera.thermal = isOn = on;
    bool& fog = Scenery::get().fog;
    if (on && fog) mapHasFog_ = true;
    if (mapHasFog_) fog = !on;
}

}
