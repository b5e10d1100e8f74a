#pragma once
#include "server/ChatHub.h"
#include "server/Files.h"
#include "server/HttpServer.h"
#include "server/Rules.h"
#include "server/Store.h"
#include "server/Troubles.h"
#include <thread>

namespace server {

struct Gear;  // Veteran.h

// The game server: answers the game's operations over HTTP on this machine, and hands out its data files.
class GameServer {
public:
    struct Options {
        std::filesystem::path content;  // folder of the data files; the configuration is one of them
        std::string accounts;           // database file
        int port = 0;                   // 0: any free one
        std::string user, password;     // that open data files and resets
        bool takesTroubles = false;     // over HTTP, see `control`
        bool hasRivals = false;         // see Rivals.h
        bool skipsTutorial = false;     // as if the configuration said NotUseTutorial
        uint64_t seed = std::random_device()();
    };
    explicit GameServer(const Options& options);
    ~GameServer() { stop(); }

    void start();  // returns when it answers
    void stop();   // connections end, also in the middle of an answer: the game asks again
    int port() const { return port_; }
    std::string address() const { return "http://127.0.0.1:" + std::to_string(port_) + "/"; }

    // Looks into what it keeps, or changes it, between two requests.
    template <class F> auto between(F&& action) {
        std::lock_guard turn(lock_);
        return action(store_, *config_);
    }

    // Accounts that are made from now on have come as far as this battle (Veteran.h). Throws Fault for a name
    // that is none.
    void prepareAccountsFor(std::string_view battle, Gear gear);

    Troubles troubles;

private:
    using Request = httplib::Request;
    using Response = httplib::Response;
    void addRoutes();
    void answer(const Request& request, Response& response);
    Answer inTurn(const Rules::Rule* rule, const Request& request);
    Answer carryOut(const Rules::Rule& rule, const Request& request,
                    const std::optional<Store::Entry>& entry);
    Answer newToken(const Request& request);
    void keepTime(DateTime now);
    void giveCountry(const Request& request, Response& response);
    void giveFile(const Request& request, Response& response);
    static void giveInPieces(Response& response, std::string bytes, const Trouble& trouble);
    void control(const Request& request, Response& response);
    void giveNewAccounts(const std::string& what, int amount);  // "level", "cash", "gold" or "regions"
    void cut(const Request& request);
    void closeConnections(int clientPort);  // 0: all

    Options options_;
    std::mutex lock_;  // for everything that rules touch
    struct Turn {
        std::mutex lock;
        std::chrono::steady_clock::time_point next;
    };
    std::map<std::string, Turn> turns_;  // by player, by device for tokens, else by path
    Files files_;
    Ref<GameConfig> config_;
    std::function<void(Player&)> prepare_;
    Store store_;
    Random random_;
    int64_t minute_ = 0;
    Rules rules_;
    HttpServer http_;
    ChatHub hub_{http_, store_, lock_};
    int port_ = 0;
    std::thread thread_;
};

}
