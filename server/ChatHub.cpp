/*
 * Connects players to each other: chat, its history, private messages, notices, and the handlers
 * of the lobbies. The constructor registers the handlers by name, and the hub asks userOf who a
 * connection belongs to. Each handler registered through serve runs under the lock shared with the
 * rest of the server, after a check of how often the player calls. Chat messages are cleaned and
 * packed by written, which takes the sender's name and country from the store, not from his
 * request. World and region messages are also kept there for sendHistory.
 */
#include "server/ChatHub.h"
#include "codec/Base64.h"
#include "codec/Protobuf.h"
#include "config/model/Chat.h"
#include "config/model/Leaderboards.h"
#include "server/HttpServer.h"
#include <nlohmann/json.hpp>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace server {

enum ChatType { World = 1, OfRegion = 2, WithFriend = 3, WithStranger = 4 };
constexpr size_t LongestMessage = 800;  // bytes
constexpr int HistoryKept = 100;        // of the world, and of each region

ChatHub::ChatHub(httplib::Server& http, Store& store, std::mutex& lock) :
    hub_(http, "ChatHub"), store_(store), lock_(lock) {
    // The game gets itself a new token for one that is unknown.
    hub_.userOf = [this](const httplib::Request& request, httplib::Response& response) {
        // The store is read here outside any handler, so the lock is taken separately.
        std::lock_guard turn(lock_);
        auto entry = store_.entryOf(Store::tokenIn(request.get_header_value("Authorization")));
        if (!entry) response.status = 401;
        // The name in the header must be that of the token's player. A wrong name, a hub that is
        // down or a ban gives an empty user without the 401, which is kept for unknown tokens.
        bool isHe = !isDown && entry && entry->player.view() == request.get_header_value("username");
        return isHe && !store_.banOf({entry->device, entry->player}).first ? entry->player.str() : "";
    };
    hub_.joined = [this](const Id& player) { cameOrLeft(player, true); };
    hub_.left = [this](const Id& player) { cameOrLeft(player, false); };
    // He missed the notice that announceNewData sends to all, so he gets it now, on this
    // connection alone.
    hub_.cameBackOutdated = [this](const Hub::Caller& caller) {
        hub_.reply(caller, "UpdateSharedData", Json::array({""}));
    };
    serve("SendChatMessage", &ChatHub::sendChat);
    serve("GetMessageCache", &ChatHub::sendHistory);
    serve("SendPrivateMessage", &ChatHub::sendPrivate);
    serve("LeadboardRoomChange", &ChatHub::changeRoom);
    serve("GetTime", &ChatHub::tellTime);
    serve("SendPosition", &ChatHub::notePosition);
    serveLobbies();
}

// The hub calls the lambda later, so it keeps copies of the name and the method pointer. Whatever
// the handler throws goes on to the hub.
void ChatHub::serve(const char* method, void (ChatHub::*run)(const Id&, const Json&)) {
    hub_.handle(method, [=, this](const Hub::Caller& caller, const Json& arguments) {
        std::lock_guard turn(lock_);
        if (!calls_.allows(caller.user)) throw std::runtime_error("too many calls");
        // Kept for handlers that answer the calling connection, as sendHistory does. It is right
        // only while the lock is held, since the next call overwrites it.
        caller_ = caller;
        (this->*run)(caller.user, arguments);
    });
}

// Friends then fetch their list anew, in which they see who is there. A second connection tells them nothing.
void ChatHub::cameOrLeft(const Id& player, bool came) {
    // The lock is not recursive, so this must not be called from code that holds it already.
    std::lock_guard turn(lock_);
    bool isHere = hub_.isHere(player);
    // Only the end of his last connection takes him out of his lobby.
    if (!came && !isHere) leave(player);
    // seenHere_ remembers what friends were last told. A second connection finds him in the set,
    // and closing one of two finds him still here, so neither is news.
    bool isNews = isHere ? seenHere_.insert(player).second : seenHere_.erase(player) > 0;
    for (auto& [other, state] : store_.friendsOf(player))
        if (isNews && state == FriendType::Acept)
            hub_.call(other.str(), "ReceivePrivateMessage",
                      Json::array({int(MessageType::AceptFriend), player, ""}));
}

// ---- chat

// On one line, as the game writes it, and with no more marks on a letter than scripts stack: what draws over
// other messages is everybody's trouble.
static std::string onOneLine(const std::string& words) {
    constexpr int MostMarks = 3;
    std::string line;
    int marks = 0;
    bool parted = false;
    for (int32_t i = 0, start = 0, size = int32_t(words.size()); i < size; start = i) {
        UChar32 letter;
        // Moves i past the letter, while start stays on its first byte.
        U8_NEXT(words.data(), i, size, letter);
        auto mask = U_GET_GC_MASK(letter);
        // Control characters and line or paragraph separators are dropped and only remembered.
        // Between two words any run of them becomes one space, as "a\r\n\r\nb" becomes "a b"; at
        // the start or end of the text nothing remains of them.
        if (mask & (U_GC_CC_MASK | U_GC_ZL_MASK | U_GC_ZP_MASK)) {
            parted = true;
            continue;
        }
        // Marks are counted since the last other letter. The first three stay, the fourth and
        // later ones are left out, and the next letter starts again from 0.
        marks = mask & (U_GC_MN_MASK | U_GC_ME_MASK) ? marks + 1 : 0;
        if (marks > MostMarks) continue;
        if (std::exchange(parted, false) && !line.empty()) line += ' ';
        // The bytes are copied as they came, so nothing is encoded anew.
        line.append(words, size_t(start), size_t(i - start));
    }
    return line;
}

std::string ChatHub::written(const Id& player, int type, const std::string& words) {
    // Measured in bytes and before the cleaning, so long input is refused without being walked
    // through.
    if (words.size() > LongestMessage) throw std::runtime_error("too long");
    auto line = onOneLine(words);
    // Words of nothing but line breaks are empty by now.
    if (line.empty()) throw std::runtime_error("no message");
    auto sender = store_.card(player);
    auto message = make<ChatData>();
    message->AccountId = player;
    message->ChatType = type;
    message->SenderName = sender->DisplayName.isEmpty() ? recruitName(player) : sender->DisplayName;
    message->Message = line;
    message->Region = message->CountryName = sender->CountryName;
    message->Timestamp = int64_t(DateTime::utcNow().unixSeconds());
    message->AvatarId = sender->AvatarId;
    message->BorderId = sender->BorderId;
    return codec::toBase64(codec::encode(message));
}

// The sender's game shows his own message by itself.
void ChatHub::sendChat(const Id& player, const Json& arguments) {
    Id receiver = arguments.at(0);
    int type = arguments.at(1);
    if (type == WithFriend || type == WithStranger) {
        auto friends = store_.friendsOf(player);
        // The store decides whether they are friends, and the message is marked accordingly,
        // whichever of the two types the sender gave.
        bool isFriend = std::ranges::count(friends, std::pair(Text(receiver), FriendType::Acept));
        auto message = written(player, isFriend ? WithFriend : WithStranger, arguments.at(3));
        // A private message is not stored. If it reaches nobody, the sender learns that the other
        // is offline.
        if (!hub_.call(receiver, "ReceiveChatMessage", Json::array({message}))) tell(player, Offline);
        return;
    }
    if (type != World && type != OfRegion) throw std::runtime_error("no such chat");
    auto message = written(player, type, arguments.at(3));
    Text region = store_.card(player)->CountryName;
    // sendHistory builds the same channel names to read them back, so both places must change
    // together.
    store_.addChat(type == World ? Text("world") : Text("region ") + region, message, HistoryKept);
    auto readers = hub_.users();
    // The sender drops out in either case, and for a region everybody from another country.
    std::erase_if(readers, [&](const Id& other) {
        return other == player || (type == OfRegion && store_.card(other)->CountryName != region);
    });
    hub_.call(readers, "ReceiveChatMessage", Json::array({message}));
}

// Null when it is damaged. Else nobody could read the others.
static Ref<ChatData> messageIn(const std::string& text) {
    // Text that is not Base64 has no value, and value() then throws, so that case ends in the
    // catch as well.
    try {
        return codec::decode<ChatData>(viewOf(codec::fromBase64(text).value()));
    } catch (const std::exception&) {
        return nullptr;
    }
}

void ChatHub::sendHistory(const Id& player, const Json&) {
    // Damaged messages are left out, and the rest keep their order.
    auto read = [&](const Text& channel) {
        auto messages = List<Ref<ChatData>>::empty();
        for (auto& text : store_.chat(channel))
            if (auto message = messageIn(text)) messages.add(message);
        return messages;
    };
    auto history = make<ChatCache>();
    history->Global = read("world");
    history->Region = read(Text("region ") + store_.card(player)->CountryName);
    hub_.reply(caller_, "ReceiveMessageCache", Json::array({codec::toBase64(codec::encode(history))}));
}

void ChatHub::sendPrivate(const Id& player, const Json& arguments) {
    Id receiver = arguments.at(0);
    auto type = MessageType(arguments.at(1).get<int>());
    std::string content = arguments.at(2);
    if (content.size() > LongestMessage) throw std::runtime_error("too long");
    // moves_ must name this receiver for this player. Otherwise anybody could tell another player
    // that his account was opened elsewhere.
    if (type == MessageType::LoginOnOtherDevice && moves_[player] != receiver)
        throw std::runtime_error("not his account");
    bool invites = type == MessageType::InviteLobby || type == MessageType::RequestSolo;
    bool accepts = type == MessageType::AceptLobby || type == MessageType::AceptSolo;
    // The lobby is changed first, and the message goes out only if that worked. For an invitation
    // the sender is the host; for an acceptance he is the guest and the receiver the host. Other
    // types go straight on.
    if ((invites && !invite(player, receiver)) || (accepts && !join(player, receiver))) return;
    hub_.call(receiver, "ReceivePrivateMessage", Json::array({int(type), player, content}));
}

// ---- notices

// No battle is shared, so each player's leaderboard room holds only himself.
void ChatHub::changeRoom(const Id& player, const Json& arguments) {
    // Throws on damaged text before anything is sent.
    auto bytes = codec::fromBase64(arguments.at(0).get<std::string>()).value();
    auto entry = codec::decode<PlayerLeaderboard>(viewOf(bytes));
    // Id and name are overwritten with what the server knows, so the entry cannot carry those of
    // another player.
    entry->UserId = player;
    entry->Name = store_.card(player)->DisplayName;
    auto room = make<LeaderboardRoom>();
    room->Users = {entry};
    hub_.call(player, "ReceiveRoom", Json::array({codec::toBase64(codec::encode(room))}));
}

void ChatHub::tellTime(const Id& player, const Json&) {
    hub_.call(player, "SetTime", Json::array({httpDate(DateTime::utcNow())}));
}

// Winner and jackpot go out as two events to everybody, with the numbers written as text.
void ChatHub::announceWin(const Text& name, int gold, int64_t jackpot) {
    hub_.callAll("Spin", Json::array({name.str(), std::to_string(gold)}));
    hub_.callAll("Jackpot", Json::array({std::to_string(jackpot)}));
}

void ChatHub::announceNewData() { hub_.callAll("UpdateSharedData", Json::array({""})); }

}
