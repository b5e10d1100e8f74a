/*
 * Decides whether two players may fight side by side and sends the invitation through the hub.
 */
#include "screens/social/lobby/Invitations.h"
#include "config/model/Account.h"
#include "config/model/Leaderboards.h"
#include "config/model/Modes.h"
#include "net/SignalRManager.h"
#include "screens/social/PlayerName.h"
#include "state/queries/Modes.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

bool IsDuoOpen() {
    auto duo = ConfigDataHelper::GetDuoConfig();
    return duo && duo->Enable;
}

// The first test that fails decides the text: guest's level, host's level, then the gap in points.
// IsDuoOpen must have been true before.
Text InviteToDuo(const PlayerInfoLeaderboard& guest, const AccountInfo& host, const Text& mine) {
    auto duo = ConfigDataHelper::GetDuoConfig();
    if (guest.Level < duo->LevelRequire)
        return Format(UITextContent::RequiresLevel(), NameInText(guest.DisplayName), duo->LevelRequire);
    if (host.Level < duo->LevelRequire)
        return Format(UITextContent::RequiresLevel(), mine, duo->LevelRequire);
    // A range of 0 turns this test off. With 200, points of 1000 and 1200 pass, 1000 and 1201 do
    // not.
    if (duo->RankpointRange && std::abs(host.Rank->RankPoint - guest.RankPoint) > duo->RankpointRange)
        return Format(UITextContent::WarningRankDiff(), duo->RankpointRange);
    if (auto* hub = SignalRManager::Instance())
        hub->SendPrivateMessage(guest.AccountId, MessageType::InviteLobby, host.NickName);
    return nullptr;
}

}
