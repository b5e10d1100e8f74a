#include "battle/session/GameClient.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"

namespace game {

void GameClient::ChooseMission(int score) {
    try {
        if (instance_) return instance_->ChooseModeAndMap(score);
    } catch (const Fault&) {
        // The first mission can always be played.
    }
    Config::PlayerData->ChooseModeAndMap(ModeType::Dunecrest, 0, "scene_Dunecrest1");
}

}
