#include "state/ConfigDataHelper.h"

namespace game {

Ref<GameConfig> ConfigDataHelper::data;

}
