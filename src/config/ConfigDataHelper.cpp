/*
 * Defines the one shared configuration reference, empty until something assigns it.
 */
#include "config/ConfigDataHelper.h"

namespace game {

Ref<GameConfig> ConfigDataHelper::data;

}
