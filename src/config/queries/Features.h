#pragma once
#include "config/ConfigDataHelper.h"

namespace game::ConfigDataHelper {

// How fast the view turns where the player has set nothing, plainly and through a scope.
float GetSensitive();
float GetSensitiveScope();

// For each quality level, the memory in megabytes below which it is chosen; null without a configuration.
List<int> GetQualitySetting();

}
