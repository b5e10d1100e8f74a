/*
 * Hooks the player's manager up to the session's events and to the running mode, and unhooks it
 * from the session again. OnAddListener can run without a mode or a session and then joins only
 * what is there, whereas JoinToMode needs both the mode and the finished player. The operation
 * kept in modeJoins_ ties the two listener methods together.
 */
#include "battle/session/PlayerManager.h"
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerHealth.h"
#include "battle/player/PlayerRotate.h"
#include "battle/session/GameClient.h"
#include "battle/weapon/PlayerInventory.h"
#include "framework/messaging/Join.h"

// How the player is joined to the session and to the mode.
namespace game {

REGISTER_COMPONENT(PlayerManager);

void PlayerManager::OnAddListener() {
    LocalPlayerKilledBy = "";
    KillerId = -1;
    JoinPanels();
    if (ModeDunecrestManager) Join(SocketO_LocalSpawn, ModeDunecrestManager->SocketO_LocalSpawn);
    auto session = GameClient::Instance();
    if (!session) return;
    // The operation is kept because disconnect in OnRemoveListener has to be given the same one;
    // without a mode nothing is connected here.
    if (ModeDunecrestManager) {
        modeJoins_ = ModeDunecrestManager->SocketO_OnJoinedBattle->operation();
        session->OnJoinedBattle->connect(modeJoins_);
    }
    session->OnJoinedBattle->AddListener({this, &Self::OnJoinedBattle});
    session->OnHealthChanged->AddListener({this, &Self::OnHealthChanged});
}

void PlayerManager::OnRemoveListener() {
    auto session = GameClient::Instance();
    if (!session) return;
    if (modeJoins_) session->OnJoinedBattle->disconnect(modeJoins_);
    session->OnJoinedBattle->RemoveListener({this, &Self::OnJoinedBattle});
    session->OnHealthChanged->RemoveListener({this, &Self::OnHealthChanged});
}

// Needs a running mode and a player whose four parts are set, as none of them is checked. Each
// pair runs from sender to receiver: the first three carry the mode's news to the player, the last
// two the player's to the mode.
void PlayerManager::JoinToMode(LocalPlayer& player) {
    auto& mode = *ModeDunecrestManager;
    Join(mode.SocketO_RotationX, player.PlayerRotate->SocketO_RotationX);
    Join(mode.SocketO_RotationY, player.CameraRotate->SocketO_RotationY);
    Join(mode.SocketO_NewRound, player.PlayerInventory->SocketO_NewRound);
    Join(player.PlayerInventory->SocketO_WeaponChanged, mode.SocketO_WeaponChanged);
    Join(player.PlayerHealth->SocketO_Dead, mode.SocketO_Dead);
}

}
