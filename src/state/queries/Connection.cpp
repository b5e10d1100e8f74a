/*
 * Reads connection, region, clock and ban settings from the loaded configuration, and the network
 * state from the phone.
 */
#include "state/queries/Connection.h"
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "engine/device/Phone.h"
#include "state/queries/Search.h"

namespace game {

Ref<ConnectionConfig> ConfigDataHelper::GetAPIConnectionConfig() {
    return follow(data, &GameConfig::ConnectionConfig);
}
List<Ref<RegionConfig>> ConfigDataHelper::GetRegionConfigs() {
    return follow(data, &GameConfig::RegionConfigs);
}
// Stored with the battle rules, so it needs a BattleConfig too.
Ref<UpdateTimeConfig> ConfigDataHelper::GetUpdateTimeConfig() {
    return follow(data, &GameConfig::BattleConfig, &BattleConfig::UpdateTimeConfig);
}
bool ConfigDataHelper::GetBanConfig() {
    return follow(data, &GameConfig::FeatureConfig, &FeatureConfig::AutoBan);
}
// Asks the phone on every call, so the answer can change between two calls.
bool ConfigDataHelper::NoInternet() { return engine::phone().network == engine::Network::None; }

}
