#pragma once
#include "server/Store.h"
#include "server/hub/Hub.h"
#include <atomic>
#include <list>

namespace server {

// What players tell each other at once: chat, who is there, lobbies, and the slot machine's news. The sender
// of anything is the account whose token opened the connection, whatever the message says.
class ChatHub {
public:
    // It uses the store while it holds `lock`.
    ChatHub(httplib::Server& http, Store& store, std::mutex& lock);
    void stop() { hub_.stop(); }

    bool isOnline(const Text& player) { return hub_.isHere(player.str()); }
    void announceWin(const Text& name, int gold, int64_t jackpot);
    void announceNewData();  // games in their menus offer to load it
    // Those that come back from a server with another version hear the same.
    void setDataVersion(const Text& version) { hub_.edition = version.str(); }
    // The player has shown a sign-in of the other account, and so may tell its device that he takes it over.
    void allowMove(const Text& player, const Text& toAccount) { moves_[player.str()] = toAccount.str(); }

    std::atomic<bool> isDown = false;  // it refuses everybody, for trying the game without it

private:
    using Id = std::string;
    using Json = Hub::Json;
    void serve(const char* method, void (ChatHub::*run)(const Id&, const Json&));
    void cameOrLeft(const Id& player, bool came);

    // ---- ChatHub.cpp
    std::string written(const Id& player, int type, const std::string& words);
    void sendChat(const Id& player, const Json& arguments);
    void sendHistory(const Id& player, const Json& arguments);
    void sendPrivate(const Id& player, const Json& arguments);
    void changeRoom(const Id& player, const Json& arguments);
    void tellTime(const Id& player, const Json& arguments);
    void notePosition(const Id& player, const Json& arguments) {}  // nothing here depends on it

    // ---- ChatHub.Lobbies.cpp
    struct Lobby {
        std::vector<Id> members;  // the host first
        std::set<Id> invited;
        int mode = 0, bet = 0, weapon = 0;
        std::string map;
        bool ready = false;
    };
    enum Status { Full = 1, AlreadyJoined = 2, Kicked = 4, NotReady = 5, Offline = 6 };
    void serveLobbies();
    void tell(const Id& player, Status status);
    void tellAll(const Lobby& lobby, const char* method, const Json& arguments);
    void refresh(const Lobby& lobby);
    Lobby* lobbyOf(const Id& player);
    Lobby& hostedBy(const Id& player);  // throws for anybody else
    bool invite(const Id& host, const Id& guest);
    bool join(const Id& guest, const Id& host);
    void leave(const Id& player);
    void createLobby(const Id& player, const Json& arguments);
    void getLobby(const Id& player, const Json& arguments);
    void leaveLobby(const Id& player, const Json&) { leave(player); }
    void kick(const Id& player, const Json& arguments);
    template <int Lobby::* setting> void choose(const Id& player, const Json& arguments);
    void chooseMap(const Id& player, const Json& arguments);
    void setReady(const Id& player, const Json& arguments);
    void findMatch(const Id& player, const Json& arguments);
    void sendLobbyChat(const Id& player, const Json& arguments);

    Hub hub_;
    Store& store_;
    std::mutex& lock_;
    Pace calls_;
    Hub::Caller caller_;     // whose call is being served
    std::set<Id> seenHere_;  // as their friends know it
    std::map<Id, Id> moves_;
    std::list<Lobby> lobbies_;
};

}
