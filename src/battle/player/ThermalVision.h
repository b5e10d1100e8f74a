#pragma once
#include "game.h"

namespace engine {
class Camera;
}

namespace game {

// The camera's thermal picture, for which the fog is lifted, and the seconds that there are of it.
class ThermalVision {
public:
    bool isOn = false;
    float fromWeapon = 0, fromPickups = 0;  // seconds

    float Remaining() const { return fromWeapon + fromPickups; }
    void Switch(Camera& camera, bool on);

private:
    bool mapHasFog_ = false;
};

}
