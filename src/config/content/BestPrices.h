#pragma once

namespace game {

struct GameConfig;

// In each list of the shop, the pack that brings most for its price bears the badge.
void markBestPrices(GameConfig& config);

}
