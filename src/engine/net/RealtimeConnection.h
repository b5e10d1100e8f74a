#pragma once
#include "engine/Engine.h"
#include "engine/net/Http.h"
#include "engine/net/RealtimeValue.h"
#include <deque>

namespace engine {

class RealtimeConnection;

// One named hub behind a connection: calls in both directions.
class RealtimeHub : public Object {
public:
    using Arguments = List<RealtimeValue>;

    RealtimeHub(RealtimeConnection* connection, Text name) :
        connection_(connection), name_(std::move(name)) {}
    const Text& name() const { return name_; }

    // What the server may call; one handler a method.
    void handle(const Text& method, Action<void(Arguments)> handler) {
        handlers_.set(method, std::move(handler));
    }
    void stopHandling(const Text& method) { handlers_.remove(method); }
    // Calls the server; true when the connection was there to send it. Calls arrive in order. `lost` hears
    // when this one did not, or was refused.
    bool call(const Text& method, const Arguments& arguments = Arguments::empty(),
              Action<void()> lost = nullptr);

private:
    friend class RealtimeConnection;
    RealtimeConnection* connection_;  // null once that is gone
    Text name_;
    Map<Text, Action<void(Arguments)>> handlers_ = Map<Text, Action<void(Arguments)>>::empty();
};

// A lasting connection over which a server can call the game: SignalR's classic protocol by long polling. One
// thread waits for what the server has to say, another sends. A connection that breaks after it stood is
// taken up again by itself; one that never came about is closed. It lives until it is closed. When the server
// has forgotten it meanwhile, with what it had to say, it is connected anew instead of reconnected.
//
// Events and calls arrive on the main thread, in order. All operations can be called from any thread that
// runs game code. A connection serves once: after closing, make another.
class RealtimeConnection : public Object {
public:
    enum class State : uint8_t {
        Initial,
        Authenticating,
        Negotiating,
        Connecting,
        Connected,
        Reconnecting,
        Closed
    };
    enum class Purpose : uint8_t { Negotiate, Connect, Start, Poll, Send, Reconnect, Abort };

    RealtimeConnection(Text address, const List<Text>& hubs);
    ~RealtimeConnection() override;

    void open();
    void close();  // calls that still wait are lost, as when it breaks
    void wake();   // the computer has slept: what it waits for is dead, though nothing says so
    // For the end of the game, which aborts all requests: waits, for so long at most, until the server has
    // the last calls and the goodbye. Then it is closed.
    void finish(double seconds);
    State state() const { return state_; }
    Ref<RealtimeHub> hub(const Text& name) const { return hubs_.get(name); }

    Action<void()> connected, closed, reconnecting, reconnected;
    Action<void(Text)> failed;                // what went wrong
    Action<void(State, State)> stateChanged;  // from, to
    // Sets headers and time limits of every request; called on the thread that sends it.
    Action<void(WebRequest&, Purpose)> prepare;
    // The server has refused a request, by this status. True: `prepare` now tells it something else, so that
    // it is asked once more. Called on the thread that asked.
    Action<bool(int)> refused;

private:
    friend class RealtimeHub;

    // These run on a worker with the game lock, which each request gives back while it waits.
    void listen();  // from the first request to the last
    bool negotiate();
    bool connect();
    bool poll();
    bool takeUpAgain();
    void sendCalls();

    WebAnswer ask(Purpose purpose, const std::string& body = {});
    WebAnswer askOnce(Purpose purpose, const std::string& body);
    WebRequest request(Purpose purpose) const;
    WebRequest goodbye();
    bool receive(const WebAnswer& answer);
    void enqueue(std::string call, Action<void()> lost);
    void become(State state);
    void post(Action<void()> RealtimeConnection::* event);
    void fail(Text why);
    void end();
    bool isEnding() const;

    std::string address_, names_;  // of the hubs, as the server wants them
    Map<Text, Ref<RealtimeHub>> hubs_ = Map<Text, Ref<RealtimeHub>>::empty();
    State state_ = State::Initial;
    std::stop_source ending_, waiting_;  // waiting for what the server has to say

    // What the server told, and wants to be told again.
    std::string token_, cursor_, groups_;
    bool isFirst_ = false;  // the server has just come to know the connection
    double patience_ = 30;  // seconds for taking a broken connection up again

    std::deque<std::pair<std::string, Action<void()>>> calls_;  // and who hears when it is lost
    bool sending_ = false;
};

}
