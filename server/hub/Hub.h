#pragma once
#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <nlohmann/json_fwd.hpp>
#include <set>
#include <string>

namespace httplib {
class Server;
struct Request;
struct Response;
}

namespace server {

// Forty times in ten seconds anybody may do something; nobody does it so often by hand.
class Pace {
public:
    bool allows(const std::string& who);

private:
    std::map<std::string, std::deque<std::chrono::steady_clock::time_point>> last_;
};

// The server's side of a realtime connection: SignalR's classic protocol by long polling. Clients call its
// methods, and it calls theirs. What a client has not fetched yet waits for it; one that stays silent for 50
// seconds has left.
class Hub {
public:
    using Json = nlohmann::json;
    struct Caller {
        std::string user, connection;  // he may have several
    };
    using Method = std::function<void(const Caller& caller, const Json& arguments)>;

    // Answers below /signalr on the server. A waiting client holds one of the server's threads and open
    // files.
    Hub(httplib::Server& server, std::string name);

    // All before the server starts; they run on its threads, several at once.
    void handle(const std::string& method, Method run) { methods_[method] = std::move(run); }
    std::function<void(const std::string& user)> joined, left;
    // Tokens hold the edition under which they were given. Who takes up his connection after the server has
    // started with another is reported.
    std::string edition;
    std::function<void(const Caller& caller)> cameBackOutdated;
    // Who sends a request: by itself whom the header "username" names. An empty answer refuses the request,
    // with 403 where it sets no other status.
    std::function<std::string(const httplib::Request&, httplib::Response&)> userOf;
    // The server's mark on a request whose sender hung up before it was read. A call is then not carried out:
    // the game has told the player that it is lost.
    static constexpr const char* Abandoned = "X-Abandoned";

    // False when none of these users is listening. Who has fallen silent gets it if he is back in time.
    bool call(const std::set<std::string>& users, const std::string& method, const Json& arguments);
    bool call(const std::string& user, const std::string& method, const Json& arguments) {
        return call(std::set{user}, method, arguments);
    }
    void callAll(const std::string& method, const Json& arguments);
    void reply(const Caller& caller, const std::string& method, const Json& arguments);  // only there
    std::set<std::string> users();
    bool isHere(const std::string& user);

    std::chrono::milliseconds longestWait{10'000}, patience{30'000};
    size_t mostWaiting = 64 << 20;  // bytes, for all clients together
    size_t mostListeners;  // clients that wait at once: half of what the process may open, 2,000 at most

    // Wakes all waiting clients, so that the server can stop at once; it must have stopped before this object
    // goes.
    void stop();

private:
    using CallText = std::shared_ptr<const std::string>;  // one for all whom it calls
    struct Client {
        std::string user;
        std::deque<std::pair<uint64_t, CallText>> calls;  // by number, until the client has told it got them
        size_t bytes = 0;                                 // of all calls
        uint64_t last = 0;
        std::chrono::steady_clock::time_point seen;
        std::condition_variable news;
        int polls = 0;           // the newest wins
        bool hasPolled = false;  // until then each answer says that the client is new here
    };
    using Handler = void (Hub::*)(const httplib::Request&, httplib::Response&);

    void negotiate(const httplib::Request&, httplib::Response&);
    void connect(const httplib::Request&, httplib::Response&);
    void start(const httplib::Request&, httplib::Response&);
    void poll(const httplib::Request&, httplib::Response&);
    void receive(const httplib::Request&, httplib::Response&);
    void ping(const httplib::Request&, httplib::Response&);
    void abort(const httplib::Request&, httplib::Response&);

    std::string admit(const httplib::Request& request, httplib::Response& response);
    std::shared_ptr<Client> enter(const httplib::Request& request, httplib::Response& response);
    std::shared_ptr<Client> clientOf(const httplib::Request& request, httplib::Response& response);
    static void answer(std::unique_lock<std::mutex> lock, const Client& client, httplib::Response& response);
    CallText textOf(const std::string& method, const Json& arguments) const;
    static void push(Client& client, const CallText& call);
    static void dropFirst(Client& client);
    void makeRoom();
    void dropSilent();
    void endLongestWait();

    std::string name_;
    std::map<std::string, Method> methods_;
    std::mutex lock_;
    std::map<std::string, std::shared_ptr<Client>> clients_;  // by connection token
    std::list<Client*> listeners_;                            // who has waited for longest first
    Pace comings_;                                            // each may be told to all friends
    bool stopping_ = false;
};

}
