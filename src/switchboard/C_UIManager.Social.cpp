/*
 * Opens the screens for friends, chat, lobby, mail and rankings. Friends, chat, lobby and
 * leaderboard send ShowPopupListButton with a player, and the popup it opens can lead on to a chat
 * with ShowChat. The lobby has two sides: its screen, which is opened and closed here, and the
 * membership, which SignalRManager holds. InLobby asks for that membership anew on each call, and
 * nothing here keeps a copy of it.
 */
#include "switchboard/C_UIManager.h"
#include "net/SignalRManager.h"
#include "switchboard/Screen.h"
#include "text/PopupTexts.h"
#include "wiring/holders/MailHolders.h"
#include "wiring/holders/SocialHolders.h"

// Other players, mail and rankings.
namespace game {

using enum Screen::Ways;

static const Screen friends("E_LFriend", R"(
    C_LFriend.SocketO -> UIManager.SocketO: HideThis>HideFriend ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowPopupOK>ShowPopupOk ShowPopupConfirm ShowPopupListButton
        ShowInviteReward ShowChat
    C_LFriend.SocketI -> UIManager.SocketI: GetAccount GetFriend SearchFriend LinkDeviceToSocial
        GetLeaderboardFriend AddFriend UnFriend
    UIManager.SocketO -> C_LFriend.SocketO: OnFriendChange OnSearchFriendChange
)");

void C_UIManager::ShowFriend() { open(friends); }
void C_UIManager::HideFriend() { close(friends); }

static const Screen chat("E_LUIChat", R"(
    C_LUIChat.SocketO -> UIManager.SocketO: HideThis>HideChat ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowPopupOK>ShowPopupOk ShowPopupConfirm ShowPopupListButton
    C_LUIChat.SocketI -> UIManager.SocketI: GetAccount GetFriend SearchFriend LinkDeviceToSocial
        GetLeaderboardFriend FindAnonymous
    UIManager.SocketO -> C_LUIChat.SocketO: OnFriendChange OnSearchFriendChange
)");

void C_UIManager::ShowChat(Text accountId, int chatType) {
    auto fill = [&](auto& screen) {
        // Account and chat type are set in one step, so the chat does not start with one of them
        // still belonging to another conversation.
        outputs<SocketO_LUIChat>(screen)->InitValueRequire->Set(accountId, chatType);
    };
    raiseOrOpen(chat, fill);
}
void C_UIManager::HideChat() { close(chat); }

static const Screen playerActions("E_LPopupListButton", Nothing, R"(
    C_LPopupListButton.SocketO -> UIManager.SocketO: HideThis>HidePopupListButton ShowOtherProfile ShowChat
        ShowPopupOk ShowPopupConfirmContentAction>ShowPopupConfirmWithContentAction ShowDownloadAssetBundle
    C_LPopupListButton.SocketI -> UIManager.SocketI: GetAccount AddFriend UnFriend GetPlayerInfo GetLayer
        GetFileInfos
    UIManager.SocketO -> C_LPopupListButton.SocketO: OnFriendChange OnSearchFriendChange
)");

void C_UIManager::ShowPopupListButton(Ref<PlayerInfoLeaderboard> playerInfo, Vec3 position) {
    // The lambda has a name because it is used twice: open runs it on a new popup, and the last
    // line runs it on one that was already there.
    auto fill = [&](auto& popup) {
        outputs<SocketO_LPopupListButton>(popup)->Init->Call(playerInfo, position);
    };
    // One that is open turns to the other player.
    if (open(playerActions, fill)) return;
    // open gives nothing when it made no new popup. If find has none either, nothing is filled and
    // the request ends quietly.
    if (auto popup = find(playerActions)) fill(*popup);
}
void C_UIManager::HidePopupListButton() { close(playerActions); }

// ---- lobby. The screen can close while the player stays in it: so a match starts.

static const Screen lobby("E_LLobby", Opening | Closing | OwnWayOut, R"(
    C_TMK_UI_Layer.SocketO -> UIManager.ForScreens: HideThis>HideLobbyConfirm
    C_LLobby.SocketO -> UIManager.SocketO: HideThis>HideLobby HideMainMenu>OnHideMainMenu ShowMatchMaking
        ShowArsenal ShowPopupListButton ShowPopupOk ShowPopupConfirmWithContentAction ShowPopupConfirm
        ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener ShowSoloReward
    C_LLobby.SocketI -> UIManager.SocketI: GetAccount GetFriend GetLeaderboardFriend FindAnonymous
    UIManager.SocketO -> C_LLobby.SocketO: OnFriendChange
)");

// Needs no values, so ValidateLobby can call it at any time. An open lobby just comes to the
// front.
void C_UIManager::ShowLobby() { raiseOrOpen(lobby); }

// The form without a parameter, as the connections and the confirm popup need it. It closes the
// screen and also gives up the membership.
void C_UIManager::HideLobby() { HideAndLeaveLobby(true); }
void C_UIManager::HideAndLeaveLobby(bool leave) {
    // With no lobby screen open nothing happens, not even with leave set to true. After the screen
    // was closed with false, the membership has to be ended by LeaveLobby itself.
    if (!find(lobby)) return;
    close(lobby);
    if (leave) LeaveLobby();
}

// Reached from HideThis of C_TMK_UI_Layer, while HideThis of C_LLobby goes straight to HideLobby
// and asks nothing. The question comes only if InLobby is true. Otherwise the screen closes and
// the player leaves at once.
void C_UIManager::HideLobbyConfirm() {
    if (!InLobby()) return HideAndLeaveLobby(true);
    ShowPopupConfirm(PopupContent::LeaveLobby(), PopupConfirmEnum::None, {this, &C_UIManager::HideLobby},
                     nullptr, nullptr, nullptr);
}

bool C_UIManager::InLobby() {
    auto* hub = SignalRManager::Instance();
    // Without a hub the null is converted to the list type, so players has the same type either
    // way and is tested before size is called.
    auto players = hub ? hub->GetUserInLobby() : nullptr;
    // One entry does not count as being in a lobby: a list of one gives false, a list of two gives
    // true.
    return players && players.size() > 1;
}
// Brings the lobby screen back for a player who stayed a member while it was closed. When InLobby
// is false it does nothing, and does not close a screen that is open.
void C_UIManager::ValidateLobby() {
    if (InLobby()) ShowLobby();
}
void C_UIManager::LeaveLobby() {
    // Tells only the hub. The lobby screen stays as it is, so callers who want it gone go through
    // HideAndLeaveLobby.
    if (auto* hub = SignalRManager::Instance()) hub->LeaveLobby();
}

// ---- mail and rankings

static const Screen mailBox("E_LMailBox", R"(
    C_LMailBox.SocketO -> UIManager.SocketO: HideThis>HideMailBox ShowLoading>ShowLoadingListener
        HideLoading>HideLoadingListener ShowPopupReward
    C_LMailBox.SocketI -> UIManager.SocketI: GetMailNews GetMailRewards GetMailPurchases ReadMailNews
        ReadMailRewards ReadMailPurchases ClaimMailRewards ClaimMailPurchases
    UIManager.SocketO -> C_LMailBox.SocketO: OnMailNewsResponseDataChange OnMailRewardsResponseDataChange
        OnMailPurchasesResponseDataChange OnAccountRenewed
)");

void C_UIManager::ShowMailBox(int tabType) {
    // The tab is passed on as a plain number, and its meaning is left to the mail box.
    auto fill = [&](auto& screen) { outputs<SocketO_LMailBox>(screen)->ShowTab->Call(tabType); };
    open(mailBox, fill);
}
void C_UIManager::HideMailBox() { close(mailBox); }

static const Screen leaderboard("E_LLeaderBoard", R"(
    C_LLeaderBoard.SocketI -> UIManager.SocketI: GetLeaderboardWorld GetLeaderboardCountry
        GetLeaderboardFriend GetAccount LinkDeviceToSocial
    C_LLeaderBoard.SocketO -> UIManager.SocketO: ShowPopupConfirm ShowPopupListButton
        HideThis>HideLeaderBoard ShowLoading>ShowLoadingListener HideLoading>HideLoadingListener
        ShowPopupOK>ShowPopupOk
    UIManager.SocketO -> C_LLeaderBoard.SocketO: OnAccountRenewed
)");

void C_UIManager::ShowLeaderboard() { open(leaderboard); }
// Written with a capital B, unlike ShowLeaderboard. The text above names HideLeaderBoard in this
// spelling, so a change has to be made in both places.
void C_UIManager::HideLeaderBoard() { close(leaderboard); }

// Claiming goes out through SocketI as ClaimInviteCycle, and what was won is shown through
// ShowPopupReward, where it waits its turn like other rewards.
static const Screen inviteReward("E_LInviteReward", Nothing, R"(
    C_LInviteReward.SocketO -> UIManager.SocketO: HideThis>HideInviteReward ShowPopupReward ShowPopupOk
    C_LInviteReward.SocketI -> UIManager.SocketI: GetAccount ClaimInviteCycle AdRewardFreeCrate
        AdRewardFreeGold
)");
void C_UIManager::ShowInviteReward() { open(inviteReward); }
void C_UIManager::HideInviteReward() { close(inviteReward); }

}
