#pragma once
#include "game.h"

// Names the device without giving away what it is called.
namespace game::DeviceIDManager {

Text GetDeviceID();                // a hash; empty for a device without an id
Text calcMd5(const Text& srcStr);  // 32 hexadecimal digits; no protection for secrets

}
