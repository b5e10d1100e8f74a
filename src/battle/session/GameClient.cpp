#include "battle/session/GameClient.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"

namespace game {

static Ref<GameClient> instance;

Ref<GameClient> GameClient::Instance() { return instance; }

void GameClient::ChooseMission(int score) {
    try {
        if (instance) return instance->ChooseModeAndMap(score);
    } catch (const Fault&) {
        // The first mission can always be played.
    }
    Config::PlayerData->ChooseModeAndMap(ModeType::Dunecrest, 0, "scene_Dunecrest1");
}

}
