/*
 * Keeps a SignalR connection by long polling. One worker runs listen(): it negotiates, connects,
 * then polls again and again, and tries to reconnect when a poll fails. Another runs sendCalls()
 * while there are calls in the queue. Both hold the game lock except while they wait, and it is
 * this lock that guards the state, the tokens and the queue, so any of these may have changed
 * after a request. Events and calls from the server are posted to the World instead of being run
 * on the worker.
 */
#include "engine/net/RealtimeConnection.h"
#include "engine/scene/World.h"
#include "engine/thread/GameLock.h"
#include "engine/thread/Workers.h"
#include <nlohmann/json.hpp>
#include <strings.h>

namespace engine {

using Json = nlohmann::json;
using Clock = std::chrono::steady_clock;

// The game reconnects at once when negotiation fails, so a failure takes at least this long.
static constexpr double SlowestRefusal = 1, PauseBetweenTries = 0.5;

// Indexed by Purpose, so the order must be that of the enum.
static constexpr const char* purposes[] = {"negotiate", "connect",   "start", "poll",
                                           "send",      "reconnect", "abort"};

static double since(Clock::time_point start) {
    return std::chrono::duration<double>(Clock::now() - start).count();
}

// ---- the game's side

bool RealtimeHub::call(const Text& method, const Arguments& arguments, Action<void()> lost) {
    // A call refused here is told by the result alone; lost is not called for it.
    if (!connection_ || connection_->state_ != RealtimeConnection::State::Connected) return false;
    std::string list;
    for (auto& argument : arguments) list.append(list.empty() ? "" : ",").append(argument.json().view());
    // For two arguments, 1 and "x", this gives {"H":"hub","M":"method","A":[1,"x"],"I":0}.
    connection_->enqueue("{\"H\":" + RealtimeValue(name_).json().str() + ",\"M\":" +
                             RealtimeValue(method).json().str() + ",\"A\":[" + list + "],\"I\":0}",
                         std::move(lost));
    return true;
}

RealtimeConnection::RealtimeConnection(Text address, const List<Text>& hubs) : address_(address.str()) {
    if (!address_.ends_with('/')) address_ += '/';
    for (auto& name : hubs) {
        hubs_.set(name, make<RealtimeHub>(this, name));
        // Hubs a and b become [{"name":"a"},{"name":"b"}], which is escaped once, here, as every
        // request repeats it.
        names_ += (names_.empty() ? "[{\"name\":" : ",{\"name\":") + RealtimeValue(name).json().str() + "}";
    }
    names_ = escapedForAddress(names_ + "]");
}

RealtimeConnection::~RealtimeConnection() {
    // Others may still hold a hub. Without its connection, its call() returns false.
    for (auto& [name, hub] : hubs_) hub->connection_ = nullptr;
}

void RealtimeConnection::open() {
    if (state_ != State::Initial) return;
    become(State::Negotiating);
    // Counts of references change under the game lock only: the worker gets its own as a bare pointer.
    Object* self = Ref<RealtimeConnection>(this).release();
    Workers::runLasting([self] {
        // Taken before the reference is adopted and therefore released after it, so the count goes
        // down under the lock as well.
        GameLock::Hold hold;
        auto connection = Ref<RealtimeConnection>::adopt(self);
        connection->listen();
    });
}

// Clearing the token marks the goodbye as said, so close() does not send a second one. The stop
// token is taken off because end() would otherwise abort this request too.
WebRequest RealtimeConnection::goodbye() {
    auto r = request(Purpose::Abort);
    if (prepare) prepare(r, Purpose::Abort);
    r.until = {};
    token_.clear();
    return r;
}

// The queue and the goodbye share the time: if the calls take 0.5 of 2 seconds, 1.5 are left for
// the Abort request. This one is sent on the calling thread, since a background request would be
// aborted with the game.
void RealtimeConnection::finish(double seconds) {
    auto start = Clock::now();
    while (sending_ && since(start) < seconds) Workers::sleep(0.002);
    if (double left = seconds - since(start); state_ == State::Connected && left > 0) {
        end();
        auto last = goodbye();
        last.seconds = last.connectSeconds = left;
        Http::send(last);
    }
    close();
}

void RealtimeConnection::close() {
    if (state_ == State::Closed) return;
    if (!token_.empty()) Http::sendInBackground(goodbye());
    end();
    become(State::Closed);
    post(&RealtimeConnection::closed);
}

// Stops the present poll only and puts a new source in place, so later polls are not stopped from
// the start. The poll then comes back without an answer, which leads to takeUpAgain().
void RealtimeConnection::wake() { std::exchange(waiting_, {}).request_stop(); }

// Both sources are needed, as a poll listens to waiting_ alone and all other requests to ending_.
// The latter is never replaced, so ending is final.
void RealtimeConnection::end() {
    ending_.request_stop();
    waiting_.request_stop();
}

bool RealtimeConnection::isEnding() const {
    return ending_.stop_requested() || Workers::leaving().stop_requested();
}

void RealtimeConnection::become(State state) {
    // Nothing leads out of Closed: a worker that is still on its way cannot bring the connection
    // back to life after close().
    if (state_ == state || state_ == State::Closed) return;
    State old = std::exchange(state_, state);
    World::get().post([self = Ref<RealtimeConnection>(this), old, state] {
        // A copy, as the handler may replace stateChanged while it runs.
        auto tell = self->stateChanged;
        tell(old, state);
    });
}

void RealtimeConnection::post(Action<void()> RealtimeConnection::* event) {
    World::get().post([self = Ref<RealtimeConnection>(this), event] {
        auto tell = self.get()->*event;  // it may be replaced while it runs
        tell();
    });
}

void RealtimeConnection::fail(Text why) {
    World::get().post([self = Ref<RealtimeConnection>(this), why] {
        auto tell = self->failed;
        tell(why);
    });
}

// ---- requests

WebRequest RealtimeConnection::request(Purpose purpose) const {
    WebRequest r{.address =
                     address_ + purposes[int(purpose)] + "?clientProtocol=1.5&connectionData=" + names_};
    r.isAwaited = purpose == Purpose::Send;
    // Polls have a source of their own, so wake() can cut them off without harming a call that is
    // being sent.
    r.until = (purpose == Purpose::Poll ? waiting_ : ending_).get_token();
    if (purpose == Purpose::Negotiate) return r;
    r.address += "&transport=longPolling&connectionToken=" + escapedForAddress(token_);
    if (purpose == Purpose::Poll || purpose == Purpose::Reconnect) {
        // Tells the server the last message that was received, so that it can go on from there.
        r.address += "&messageId=" + escapedForAddress(cursor_);
        if (!groups_.empty()) r.address += "&groupsToken=" + escapedForAddress(groups_);
        r.seconds = 120;  // the server answers when it has something to say
    }
    if (purpose == Purpose::Send || purpose == Purpose::Abort) r.method = WebRequest::Post;
    return r;
}

// Asks at most twice. The second request is built anew, so prepare runs again and can put in what
// refused has changed. No answer at all is not a refusal and is not repeated here.
WebAnswer RealtimeConnection::ask(Purpose purpose, const std::string& body) {
    auto answer = askOnce(purpose, body);
    const bool isRefused = answer.isAnswered() && !answer.isGood();
    return isRefused && refused && refused(answer.status) ? askOnce(purpose, body) : answer;
}

WebAnswer RealtimeConnection::askOnce(Purpose purpose, const std::string& body) {
    auto r = request(purpose);
    if (purpose == Purpose::Send) r.headers.push_back("Content-Type: application/x-www-form-urlencoded");
    r.body = body;
    // Comes last, so that it can change everything set before, time limits included.
    if (prepare) prepare(r, purpose);
    if (purpose == Purpose::Send) return Http::send(r);
    GameLock::Detachment listening;  // for as long as the game runs
    return Http::send(r);
}

// Takes calls from an answer of the server; false when it is none.
bool RealtimeConnection::receive(const WebAnswer& answer) {
    if (!answer.isGood()) return false;
    // Broken JSON gives a discarded value instead of an exception, and the check for an object
    // turns it away.
    Json news = Json::parse(answer.body, nullptr, false);
    if (!news.is_object() || !news.contains("C") || !news["C"].is_string()) return false;
    cursor_ = news["C"];
    isFirst_ = news.contains("S");
    if (auto groups = news.find("G"); groups != news.end() && groups->is_string()) groups_ = *groups;
    auto calls = news.find("M");
    if (calls == news.end() || !calls->is_array()) return true;
    for (auto& call : *calls) {
        // Looking up a missing key in an object adds null, which fails the type check; a malformed
        // call is skipped and the others still count.
        if (!call.is_object() || !call["H"].is_string() || !call["M"].is_string() || !call["A"].is_array())
            continue;
        std::string name = call["H"], method = call["M"], arguments = call["A"].dump();
        for (auto& [hubName, hub] : hubs_)
            if (!strcasecmp(hubName.str().c_str(), name.c_str()))
                World::get().post([hub = hub, method = Text(method), arguments = Text(arguments)] {
                    // The handler is looked up when the call is run, so one that was set or
                    // removed since the answer came is respected.
                    auto handler = hub->handlers_.get(method);
                    if (handler) handler(RealtimeValue::ofJson(arguments).list());
                });
    }
    return true;
}

// ---- the life of a connection

void RealtimeConnection::listen() {
    // A first attempt that fails shows in failed and stateChanged, but closed is not posted.
    if (!negotiate() || !connect()) return become(State::Closed);
    while (poll()) {
    }
}

bool RealtimeConnection::negotiate() {
    auto start = Clock::now();
    auto answer = ask(Purpose::Negotiate);
    Json terms = answer.isGood() ? Json::parse(answer.body, nullptr, false) : Json();
    if (terms.is_object() && terms["ConnectionToken"].is_string()) {
        token_ = terms["ConnectionToken"];
        if (terms["DisconnectTimeout"].is_number()) patience_ = terms["DisconnectTimeout"];
        return !isEnding();
    }
    if (isEnding()) return false;
    fail("negotiation failed: " + (answer.error.empty() ? "no terms" : answer.error));
    // A refusal after 0.3 seconds waits 0.7 more. The state becomes Closed only after that, in
    // listen().
    Workers::sleep(SlowestRefusal - since(start));
    return false;
}

bool RealtimeConnection::connect() {
    become(State::Connecting);
    // The answer to Connect brings the first cursor, which the polls need; only then is Start
    // asked for.
    if (!receive(ask(Purpose::Connect)) || !ask(Purpose::Start).isGood()) {
        if (!isEnding()) fail("the server did not connect");
        return false;
    }
    become(State::Connected);
    post(&RealtimeConnection::connected);
    return true;
}

bool RealtimeConnection::poll() {
    auto answer = ask(Purpose::Poll);
    // Checked before the answer is read, so news that arrives during the end is dropped and an
    // aborted poll does not start a reconnection.
    if (isEnding()) return false;
    return receive(answer) || takeUpAgain();
}

bool RealtimeConnection::takeUpAgain() {
    become(State::Reconnecting);
    post(&RealtimeConnection::reconnecting);
    // Tries until patience_ seconds have passed, which is looked at only between tries: one that
    // is under way may last longer. At 30 seconds and with tries that fail at once, about 60 are
    // made.
    for (auto start = Clock::now(); since(start) < patience_;) {
        auto answer = ask(Purpose::Reconnect);
        if (receive(answer)) {
            become(State::Connected);
            post(isFirst_ ? &RealtimeConnection::connected : &RealtimeConnection::reconnected);
            return true;
        }
        if (isEnding()) return false;
        if (answer.isAnswered()) break;  // the server is back, and does not take it
        Workers::sleep(PauseBetweenTries);
    }
    fail("the connection is lost");
    become(State::Closed);
    post(&RealtimeConnection::closed);
    return false;
}

// ---- calls to the server, one after the other

void RealtimeConnection::enqueue(std::string call, Action<void()> lost) {
    calls_.emplace_back(std::move(call), std::move(lost));
    // True means that a worker is already emptying the queue and will find this call too. So there
    // is one sender at a time, which keeps the calls in order.
    if (std::exchange(sending_, true)) return;
    Object* self = Ref<RealtimeConnection>(this).release();
    Workers::run([self] {
        GameLock::Hold hold;
        auto connection = Ref<RealtimeConnection>::adopt(self);
        connection->sendCalls();
    });
}

void RealtimeConnection::sendCalls() {
    while (!calls_.empty()) {
        // Taken out before it is sent, because other threads can add to the queue while the
        // request waits.
        auto [call, lost] = std::move(calls_.front());
        calls_.pop_front();
        // What waits longer than the connection stands is as lost as what is called later.
        auto answer = state_ == State::Connected ? ask(Purpose::Send, "data=" + escapedForAddress(call))
                                                 : WebAnswer{.error = "there is no connection"};
        Json result = answer.isGood() ? Json::parse(answer.body, nullptr, false) : Json();
        if (!answer.isGood())
            fail("a call was not sent: " + answer.error);
        else if (result.is_object() && result["E"].is_string())
            fail(result["E"].get<std::string>());
        else
            continue;
        World::get().post(lost);
    }
    // The lock is not given back between the last look at the queue and this line, so no call can
    // slip in and be left without a sender.
    sending_ = false;
}

}
