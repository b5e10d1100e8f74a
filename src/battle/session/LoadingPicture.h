#pragma once
#include "game.h"

namespace engine {
class Sprite;
}

namespace game {

// What covers the start of the chosen battle: its region, and whom it is about. Null if nothing fits.
Ref<engine::Sprite> loadingPicture();

}
