/*
 * Takes the tutorial's map, or a fixed scene where the configuration names none, sets it as the
 * player's choice and then converts the account.
 */
#include "state/FirstBattle.h"
#include "config/model/Modes.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"

namespace game {

Text FirstBattle::MapName() {
    Text map = ConfigDataHelper::GetTutorialConfig()->MapName;
    return map.isEmpty() ? "scene_Dunecrest1" : map;
}

void FirstBattle::Choose(ModeType mode, int modeIndex, const Ref<GetAccountResponseData>& account) {
    player().ChooseModeAndMap(mode, modeIndex, MapName());
    player().Convert(account);
}

}
