#include "startup/FirstBattle.h"
#include "account/ExtendedPlayerData.h"
#include "config/Config.h"
#include "config/ConfigDataHelper.h"
#include "config/model/Battle.h"
#include "config/model/GameConfig.h"
#include "config/model/Modes.h"

namespace game {

Text FirstBattle::MapName() {
    Text map = ConfigDataHelper::data->BattleConfig->TutorialConfig->MapName;
    return map.isEmpty() ? "scene_Dunecrest1" : map;
}

void FirstBattle::Choose(ModeType mode, int modeIndex, const Ref<GetAccountResponseData>& account) {
    Config::PlayerData->ChooseModeAndMap(mode, modeIndex, MapName());
    Config::PlayerData->Convert(account);
}

}
