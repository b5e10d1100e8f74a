/*
 * Holds the loaded configuration and lends an empty one while there is none.
 */
#include "state/ConfigDataHelper.h"
#include "config/model/GameConfig.h"

namespace game {

Ref<GameConfig> ConfigDataHelper::data;

const GameConfig& config() {
    static const Ref<GameConfig> none = make<GameConfig>();
    return ConfigDataHelper::data ? *ConfigDataHelper::data : *none;
}

}
