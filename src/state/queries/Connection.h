#pragma once
#include "state/ConfigDataHelper.h"

namespace game {

struct ConnectionConfig;
struct RegionConfig;
struct UpdateTimeConfig;

namespace ConfigDataHelper {

// Where the game server is; null without a configuration.
Ref<ConnectionConfig> GetAPIConnectionConfig();
List<Ref<RegionConfig>> GetRegionConfigs();   // of the campaign map
Ref<UpdateTimeConfig> GetUpdateTimeConfig();  // replaces the battle clock's time
bool NoInternet();                            // no network can be reached

// ---- not used by the game
bool GetBanConfig();  // cheaters are locked out at once

}

}
