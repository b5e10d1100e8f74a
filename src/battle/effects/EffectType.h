#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

// What a picked-up booster adds to the player's rockets.
ENUM(EffectType, int32_t, None = 0, Electricity = 1, Frozen = 2, Flame = 3);

}
