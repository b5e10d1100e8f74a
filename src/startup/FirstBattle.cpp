/*
 * Puts the mode, map and account of the coming battle into Config::PlayerData; the map is the
 * tutorial's whatever the mode, or a fixed scene when the configuration names none.
 */
#include "startup/FirstBattle.h"
#include "account/ExtendedPlayerData.h"
#include "config/Config.h"
#include "config/model/Modes.h"
#include "config/queries/Modes.h"

namespace game {

Text FirstBattle::MapName() {
    auto tutorial = ConfigDataHelper::GetTutorialConfig();
    return tutorial && !tutorial->MapName.isEmpty() ? tutorial->MapName : "scene_Dunecrest1";
}

void FirstBattle::Choose(ModeType mode, int modeIndex, const Ref<GetAccountResponseData>& account) {
    Config::PlayerData->ChooseModeAndMap(mode, modeIndex, MapName());
    Config::PlayerData->Convert(account);
}

}
