#pragma once
#include "config/ConfigDataHelper.h"

namespace game {

struct ConnectionConfig;

namespace ConfigDataHelper {

// Where the game server is; null without a configuration.
Ref<ConnectionConfig> GetAPIConnectionConfig();
bool NoInternet();  // no network can be reached

}

}
