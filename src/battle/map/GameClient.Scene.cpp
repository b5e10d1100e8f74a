#include "battle/session/GameClient.h"
#include "battle/map/SpawnManager.h"
#include "framework/dispatch/Steps.h"

namespace game {

// A battle is a scene with a place for its units.
void GameClient::OnSceneLoaded(Text) {
    if (SpawnManager::Instance()) {
        CreateRoom_BOT();
        recordStep("GameClient_Init", true);
        recordBegin("GameClient_HandleConnectAndJoindRoom");
    }
    recordStep("GameClient_OnSceneLoaded", true);
}

}
