/*
 * Keeps the rooms in which two players meet before a match: opening, inviting, joining, leaving,
 * choosing settings and starting. The first member of a lobby is its host, and a player is in one
 * lobby at most. The handlers find the lobby through lobbyOf or, where only the host may act,
 * through hostedBy, change it, and send its new state to its members with refresh. They run under
 * the lock that serve takes. The invitation and its acceptance arrive by sendPrivate, which calls
 * invite and join.
 */
#include "server/ChatHub.h"
#include "server/Limits.h"
#include <nlohmann/json.hpp>

namespace server {

constexpr size_t Seats = 2;

void ChatHub::serveLobbies() {
    serve("CreateLobby", &ChatHub::createLobby);
    serve("GetLobby", &ChatHub::getLobby);
    serve("LeaveLobby", &ChatHub::leaveLobby);
    serve("KickPlayer", &ChatHub::kick);
    // One template makes the three handlers, each bound to the field it sets.
    serve("SetMode", &ChatHub::choose<&Lobby::mode>);
    serve("SetBet", &ChatHub::choose<&Lobby::bet>);
    serve("SetWeapon", &ChatHub::choose<&Lobby::weapon>);
    serve("SetMapInRoom", &ChatHub::chooseMap);
    serve("SetRoomReady", &ChatHub::setReady);
    serve("SendFindMatchRequest", &ChatHub::findMatch);
    serve("SendChatLobby", &ChatHub::sendLobbyChat);
}

void ChatHub::tell(const Id& player, Status status) {
    hub_.call(player, "ReceivePrivateMessage", Json::array({int(status)}));
}

void ChatHub::tellAll(const Lobby& lobby, const char* method, const Json& arguments) {
    for (auto& member : lobby.members) hub_.call(member, method, arguments);
}

void ChatHub::refresh(const Lobby& lobby) {
    tellAll(lobby, "RefreshRoom", Json::array({Json(lobby.members), lobby.ready, lobby.mode, lobby.map}));
}

// The pointer holds until the lobby is removed, which happens in leave when its last member goes.
ChatHub::Lobby* ChatHub::lobbyOf(const Id& player) {
    for (auto& lobby : lobbies_)
        if (std::ranges::count(lobby.members, player)) return &lobby;
    return nullptr;
}

// Throws for a guest as well as for a player without a lobby, so callers need no check of their
// own.
ChatHub::Lobby& ChatHub::hostedBy(const Id& player) {
    auto* lobby = lobbyOf(player);
    if (!lobby || lobby->members[0] != player) throw std::runtime_error("only the host may");
    return *lobby;
}

// ---- coming and going

void ChatHub::createLobby(const Id& player, const Json& arguments) {
    // Who is in a lobby already gets its state again, and the mode he sent is ignored.
    if (!lobbyOf(player)) lobbies_.push_back({.members = {player}, .mode = arguments.at(0)});
    refresh(*lobbyOf(player));
}

void ChatHub::getLobby(const Id& player, const Json&) {
    if (auto* lobby = lobbyOf(player)) refresh(*lobby);
}

bool ChatHub::invite(const Id& host, const Id& guest) {
    // Asked first, so that an invitation to somebody absent does not open a lobby.
    if (!isOnline(guest)) return tell(host, Offline), false;
    if (!lobbyOf(host)) lobbies_.push_back({.members = {host}, .mode = int(ModeType::TeamDeathMatchPVP)});
    // Throws if the inviting player is himself a guest elsewhere.
    auto& lobby = hostedBy(host);
    if (lobbyOf(guest) == &lobby) return tell(host, AlreadyJoined), false;
    if (lobby.members.size() == Seats) return tell(host, Full), false;
    lobby.invited.insert(guest);
    return true;
}

bool ChatHub::join(const Id& guest, const Id& host) {
    auto& lobby = hostedBy(host);
    // An invitation serves once. It is used up even when the lobby turns out to be full.
    if (!lobby.invited.erase(guest)) throw std::runtime_error("not invited");
    if (lobby.members.size() == Seats) return tell(guest, Full), false;
    // He gives up his former lobby before he enters this one, which keeps him in one at a time.
    leave(guest);
    // Sent before he is added, so only those already there hear of the newcomer; the refresh below
    // reaches him too.
    tellAll(lobby, "AddUser", Json::array({guest}));
    lobby.members.push_back(guest);
    lobby.ready = false;
    refresh(lobby);
    return true;
}

// Who stays behind is the host.
void ChatHub::leave(const Id& player) {
    auto* lobby = lobbyOf(player);
    if (!lobby) return;
    // Sent while he is still a member, so he hears of it himself.
    tellAll(*lobby, "Leave", Json::array({player, false}));
    // When the host goes, the guest moves up to the first place, and with it become his the rights
    // that hostedBy checks.
    std::erase(lobby->members, player);
    lobby->ready = false;
    refresh(*lobby);
    // Last, because the lines above still use the lobby.
    lobbies_.remove_if([](const Lobby& other) { return other.members.empty(); });
}

void ChatHub::kick(const Id& player, const Json& arguments) {
    Id member = arguments.at(0);
    // Kicking oneself, or somebody who is not in this lobby, does nothing. A guest who tries to
    // kick another player gets the exception from hostedBy.
    if (member == player || lobbyOf(member) != &hostedBy(player)) return;
    leave(member);
    tell(member, Kicked);
}

// ---- the room

template <int ChatHub::Lobby::* setting> void ChatHub::choose(const Id& player, const Json& arguments) {
    auto& lobby = hostedBy(player);
    lobby.*setting = arguments.at(0);
    // The guest agreed to the old setting, so he has to say again that he is ready.
    lobby.ready = false;
    refresh(lobby);
}

void ChatHub::chooseMap(const Id& player, const Json& arguments) {
    std::string map = arguments.at(0);
    // Checked before it is stored, since refresh sends the name to every member.
    if (!isId(map)) throw std::runtime_error("no such map");
    hostedBy(player).map = map;
    refresh(hostedBy(player));
}

void ChatHub::setReady(const Id& player, const Json& arguments) {
    auto* lobby = lobbyOf(player);
    // The host has no readiness of his own: he is the one who starts.
    if (!lobby || lobby->members[0] == player) return;
    lobby->ready = arguments.at(0);
    refresh(*lobby);
}

// From the guest it means "ready", or "not ready after all".
void ChatHub::findMatch(const Id& player, const Json&) {
    auto* lobby = lobbyOf(player);
    if (!lobby) return;
    if (lobby->members[0] != player) return setReady(player, Json::array({!lobby->ready}));
    // A host alone may start at once; with a guest he waits for him.
    if (lobby->members.size() > 1 && !lobby->ready) return tell(player, NotReady);
    tellAll(*lobby, "FindMatch", Json::array({"true", Json(lobby->members)}));
}

void ChatHub::sendLobbyChat(const Id& player, const Json& arguments) {
    auto* lobby = lobbyOf(player);
    if (!lobby) return;
    // Throws on empty or overlong words, so nothing is sent then.
    auto message = written(player, 0, arguments.at(1));
    for (auto& member : lobby->members)
        if (member != player) hub_.call(member, "ReceiveChatLobby", Json::array({message}));
}

}
