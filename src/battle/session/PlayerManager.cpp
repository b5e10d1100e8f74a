/*
 * Holds the local player of the running battle for the whole program and starts each battle with a
 * clean result. Listeners are joined on creation and removed on destruction.
 */
#include "battle/session/PlayerManager.h"
#include "engine/assets/Assets.h"
#include "state/ExtendedPlayerData.h"
#include "text/Format.h"

namespace game {

Ref<SceneObject> PlayerManager::myPlayer;
Ref<LocalPlayer> PlayerManager::_localPlayer;

Ref<LocalPlayer> PlayerManager::GetLocalPlayer() { return _localPlayer; }

List<Ref<SceneObject>> PlayerManager::GetPlayerByTransform() { return {myPlayer}; }

Ref<SceneObject> PlayerManager::GetLocalPlayerPrefab() const {
    return resources().load<SceneObject>("Player/LocalPlayer");
}

Text LocalPlayerLabel() { return Format("Lv.{0} {1}", player().AccountLevel, player().AccountName); }

void PlayerManager::onCreated() {
    // The player's data outlasts the battle: an old PvEWin would let GetStar count stars without a
    // win, and an old AmountReSpawn would cost the star for not respawning.
    player().PvPWin = player().PvEWin = false;
    player().GoldReSpawn = player().CashReSpawn = player().AmountReSpawn = 0;
    OnAddListener();
}

void PlayerManager::onDestroyed() {
    OnRemoveListener();
    // Statics outlive the component and would otherwise keep the player of the finished battle.
    myPlayer = nullptr;
    _localPlayer = nullptr;
}

}
