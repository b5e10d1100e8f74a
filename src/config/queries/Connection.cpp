/*
 * Reads the server's connection settings from the shared configuration and the network state from
 * the device, storing neither.
 */
#include "config/queries/Connection.h"
#include "config/model/GameConfig.h"
#include "engine/device/Phone.h"

namespace game {

Ref<ConnectionConfig> ConfigDataHelper::GetAPIConnectionConfig() {
    return data ? data->ConnectionConfig : nullptr;
}

bool ConfigDataHelper::NoInternet() { return engine::phone().network == engine::Network::None; }

}
