#pragma once
#include "game.h"

namespace game {

struct AccountInfo;
struct PlayerInfoLeaderboard;

// Invites a player to fight side by side; the mode must be switched on. Null when the invitation is on its
// way, else what speaks against it. `mine` is the word for the host in the text about his level.
Text InviteToDuo(const PlayerInfoLeaderboard& guest, const AccountInfo& host, const Text& mine);
bool IsDuoOpen();

}
