#pragma once
#include "config/rules/CronExpression.h"

namespace game {
struct GameConfig;
}

namespace server {

class Store;

// The leaderboards rank by the rank points of a week. When it ends, by the configuration's CronTrigger in
// UTC, each player gets a letter with the gold of his best place in the world or his country, and all begin
// at 0 again. To be called now and then: a week that ended while nobody played ends with the next call.
void keepWeek(Store& store, const game::GameConfig& config, core::DateTime now);
std::optional<game::CronExpression> endOfWeek(const game::GameConfig& config);  // none: it goes on for ever

}
