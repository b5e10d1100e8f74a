/*
 * Mirrors the player's lobby and passes the hub's notices on to the screens. The player's actions
 * go out through Call, while the handlers of incoming messages bring expectedUsers, roomReady,
 * modeType and mapName up to date; join, leave and refresh then publish LobbyInfoChange so that
 * listeners read the new state. Handlers check arguments with small readers that throw Fault,
 * which the wrapper made by Handle catches. Notices of time, spins, jackpots, new data and
 * leaderboard rooms leave the mirror alone.
 */
#include "net/SignalRManager.h"
#include "config/model/Leaderboards.h"
#include "config/rules/Find.h"
#include "engine/assets/Assets.h"
#include "engine/device/Phone.h"
#include "engine/scene/World.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/TimeManager.h"
#include "net/HubArguments.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/PackageCheck.h"
#include "text/Casing.h"
#include "text/PopupTexts.h"

namespace game {

static const Text& me() { return player().AccountID; }

// These throw Fault for an argument of another form, which ends its handler.

static List<Text> idsIn(const RealtimeValue& argument) {
    auto listed = argument.list();
    if (!listed) throw Fault("no list");
    auto ids = List<Text>::empty();
    for (auto& id : listed) ids.add(id.text());
    return ids;
}

static bool flagIn(const RealtimeValue& argument) {
    // Only the word "false", in any case, counts as false. Anything else that is not true throws,
    // so a malformed argument is not mistaken for a plain no.
    if (!argument.isTrue() && toLower(argument.text()) != "false") throw Fault("no flag");
    return argument.isTrue();
}

static ModeType modeIn(const RealtimeValue& argument) {
    // The mode may come as a number or as a name. A whole number from 0 up is cast as it stands;
    // otherwise the text must equal a member's name, case included.
    if (int number = argument.whole(-1); number >= 0) return ModeType(number);
    for (auto [name, value] : ModeTypeNames.members())
        if (argument.text().view() == name) return ModeType(value);
    throw Fault("no mode");
}

// ---- the mirror

List<Text> SignalRManager::GetExpectedUsers() const {
    // Builds a new list in the mirror's order, so a caller may change it without touching
    // expectedUsers.
    auto others = List<Text>::empty();
    for (auto& id : expectedUsers)
        if (id != me()) others.add(id);
    return others;
}

bool SignalRManager::LocalInRoomAndReady() const {
    // The count includes the player, so more than 1 means that somebody else is there too.
    return IsInLobby(me()) && roomReady && CountUserInLobby() > 1;
}

void SignalRManager::AddPlayer(const Text& userId) {
    if (!IsInLobby(userId)) expectedUsers.add(userId);
}

void SignalRManager::OnUserJoinLobby(const Arguments& arguments) {
    expectedUsers.add(arguments[0].text());
    LobbyInfoChange->Publish();
}

void SignalRManager::OnUserLeaveLobby(const Arguments& arguments) {
    // When the player is the one who left, the whole mirror goes, not just one entry. If the
    // second argument is true, a new lobby of the same mode is asked for after the listeners have
    // been told.
    if (arguments[0].text() == me())
        ClearGroup();
    else
        expectedUsers.remove(arguments[0].text());
    LobbyInfoChange->Publish();
    if (arguments[1].isTrue()) CreateLobby(modeType);
}

void SignalRManager::OnRefreshRoom(const Arguments& arguments) {
    // The arguments are read in turn and each is stored before the next is checked. If the mode is
    // malformed, users and readiness are already replaced, but the map and the notice to listeners
    // are skipped.
    expectedUsers = idsIn(arguments[0]);
    roomReady = flagIn(arguments[1]);
    modeType = modeIn(arguments[2]);
    mapName = arguments[3].text();
    CheckAssetBundle(mapName, nullptr);
    LobbyInfoChange->Publish();
}

void SignalRManager::OnFindMatch(const Arguments& arguments) {
    bool isFound = flagIn(arguments[0]);
    // The list of users is optional; without it the mirror keeps those it has.
    if (arguments.size() > 1) expectedUsers = idsIn(arguments[1]);
    if (!isFound) ShowLoading->Publish();
}

// ---- what the player does in it

void SignalRManager::CreateLobby(ModeType mode) { Call("CreateLobby", {int(mode)}); }
void SignalRManager::GetLobby() { Call("GetLobby"); }
void SignalRManager::KickPlayer(Text userId) { Call("KickPlayer", {userId}); }
void SignalRManager::SendFindMatchRequest() { Call("SendFindMatchRequest"); }
void SignalRManager::LeaveLobby() {
    // The mirror is emptied only if the call went out, so a failed attempt leaves the lobby as it
    // was.
    if (Call("LeaveLobby")) ClearGroup();
}

void SignalRManager::ChangeRoom(const char* method, int value, int& setting) {
    // Setting and readiness change only after the call was accepted for sending. A changed room
    // needs a new agreement, hence roomReady falls back to false.
    if (!Call(method, {value})) return;
    setting = value;
    roomReady = false;
}
void SignalRManager::SetMode(ModeType mode) {
    // ChangeRoom needs an int to write to, which a ModeType is not, so the mode passes through a
    // copy. Going from 2 to 5, now becomes 5 on success; on failure it stays 2 and modeType gets
    // its old value back.
    int now = int(modeType);
    ChangeRoom("SetMode", int(mode), now);
    modeType = ModeType(now);
}
void SignalRManager::SetBet(int index) { ChangeRoom("SetBet", index, betIndex); }
void SignalRManager::SetWeapon(int index) { ChangeRoom("SetWeapon", index, weaponIndex); }

void SignalRManager::SetRoomReady(bool ready) {
    // GetExpectedUsers leaves the player out, so nothing is sent while the player is alone.
    if (!GetExpectedUsers().isEmpty()) Call("SetRoomReady", {ready});
}
void SignalRManager::SetMapInRoom(Text map) {
    if (!GetExpectedUsers().isEmpty()) Call("SetMapInRoom", {map});
}

void SignalRManager::LeadboardRoomChange(const Ref<PlayerLeaderboard>& newUser) {
    // The record is encoded to bytes and then to Base64, so that it can travel as a text argument.
    Call("LeadboardRoomChange", {Text(codec::toBase64(codec::encode(newUser)))});
}

bool SignalRManager::CheckAssetBundle(const Text& assetName, const Action<void()>& finishAction) {
    // The action goes one of two ways: to the listeners of ShowDownloadAssetBundle, with false
    // returned, or it runs here before true is returned.
    if (NeedsDownload(assetName, GetFileInfos->Call())) {
        ShowDownloadAssetBundle->Publish(assetName, finishAction);
        return false;
    }
    finishAction();
    return true;
}

// ---- notices

bool SignalRManager::GetTime() { return !signalRConnection || Call("GetTime"); }
void SignalRManager::OnSetTime(const Arguments& arguments) {
    RequestResponeHandler::SetTime(arguments[0].text());
}

void SignalRManager::OnSpin(const Arguments& arguments) {
    // The default of -1 marks gold that cannot be read, so such a notice is dropped, while 0 is
    // still shown.
    if (int gold = arguments[1].whole(-1); gold >= 0) SpinRewardNtf->Publish(arguments[0].text(), gold);
}
void SignalRManager::OnJackpot(const Arguments& arguments) {
    if (int gold = arguments[0].whole(-1); gold >= 0) SpinJackpotNtf->Publish(gold);
}

// The menus begin as at the first start, which fetches it. The hub knows by the connection's token what data
// the game has.
static void loadNewData() {
    SignalRManager::Instance()->Connect();
    Config::IsPlayed = false;
    Assets::get().loadScene("scene_Feature");
}

// A battle is not interrupted: the menu shows it afterwards.
void SignalRManager::TellInMenu(const Action<void()>& tell) {
    if (world().sceneName() == "scene_Feature")
        tell();
    else
        TimeManager::AddExecuteOnMainThread(tell);
}

void SignalRManager::OnUpdateSharedData(const Arguments& arguments) {
    // No argument or an empty name addresses every game; another game's name is ignored. The
    // lambda below holds the message and not the manager, since it may run much later.
    Text game = arguments.isEmpty() ? nullptr : arguments[0].text();
    if (!game.isEmpty() && game != phone().programName) return;
    TellInMenu(
        [popup = ShowPopupOkWithAction] { popup->Publish(PopupContent::Upgrade(), loadNewData, nullptr); });
}

void SignalRManager::ReceiveRoom(const Arguments& arguments) {
    // Nothing is published when the argument yields no room.
    if (auto room = recordIn<LeaderboardRoom>(arguments[0])) SocketO_UpdateLeaderboard->Publish(room);
}

}
