/*
 * Keeps a record for each connection token, with the numbered calls that wait for that client, and
 * hands them out when the client polls. A client negotiates for a token, connects, starts and then
 * polls again and again; each poll names the last number it got, which clears the calls up to
 * there, and waits for more. Threads that send calls and threads that answer requests meet in
 * these records, so lock_ guards them, the listeners and the pace. The methods, joined, left and
 * cameBackOutdated run without lock_, because they may call back into the hub and the mutex cannot
 * be taken twice.
 */
#include "server/hub/Hub.h"
#include <httplib.h>
#include <nlohmann/json.hpp>
#include <random>
#include <sys/resource.h>

namespace server {

using Clock = std::chrono::steady_clock;

// A sliding window for each name: times older than ten seconds fall off the front, and the rest
// are counted. A refused attempt is not noted, so it does not prolong the refusal. There is no
// lock in here; the hub calls it under its own.
bool Pace::allows(const std::string& who) {
    constexpr size_t Most = 40;
    constexpr std::chrono::seconds Within(10);
    auto now = Clock::now();
    auto& times = last_[who];
    while (!times.empty() && now - times.front() > Within) times.pop_front();
    if (times.size() == Most) return false;
    times.push_back(now);
    return true;
}

// A token is 32 digits and then the edition, so an edition may have at most 32 characters: with a
// longer one enter would refuse what negotiate gave out.
constexpr size_t TokenLength = 32, LongestToken = 64;  // without and with the edition

static std::string newToken() {
    static constexpr char digits[] = "0123456789abcdef";
    std::random_device random;
    std::string token;
    for (size_t i = 0; i < TokenLength; ++i) token += digits[random() % 16];
    return token;
}

Hub::Hub(httplib::Server& server, std::string name) : name_(std::move(name)) {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // The limit is read once, here, so the process must have raised it before it makes a hub. A
    // limit of 1024 gives 512 listeners, 4000 and more give 2000.
    mostListeners = std::min<size_t>(files.rlim_cur / 2, 2000);
    userOf = [](auto& request, auto&) { return request.get_header_value("username"); };
    struct Row {
        const char* path;
        Handler handler;
    };
    for (Row row : {Row{"negotiate", &Hub::negotiate}, Row{"connect", &Hub::connect},
                    Row{"start", &Hub::start}, Row{"poll", &Hub::poll}, Row{"reconnect", &Hub::poll},
                    Row{"send", &Hub::receive}, Row{"ping", &Hub::ping}, Row{"abort", &Hub::abort}}) {
        // The member pointer is copied, since row is gone after its round.
        auto handler = [this, handler = row.handler](const httplib::Request& request,
                                                     httplib::Response& response) {
            (this->*handler)(request, response);
        };
        server.Get(std::string("/signalr/") + row.path, handler);
        server.Post(std::string("/signalr/") + row.path, handler);
    }
}

void Hub::stop() {
    std::lock_guard lock(lock_);
    // Set under lock_: otherwise a poll that has just found nothing could fall asleep after the
    // notice and wait its full time.
    stopping_ = true;
    for (auto& [token, client] : clients_) client->news.notify_all();
}

// ---- calls to clients

void Hub::dropFirst(Client& client) {
    // Needs a waiting call. The size comes off first, since the text may be gone after the pop.
    client.bytes -= client.calls.front().second->size();
    client.calls.pop_front();
}

// Who does not fetch what waits for him loses the oldest of it.
void Hub::push(Client& client, const CallText& call) {
    constexpr size_t MostWaiting = 1000, MostBytes = 1 << 20;
    client.calls.emplace_back(++client.last, call);
    client.bytes += call->size();
    // The newest call stays whatever its size: one of 2 MB waits alone, while of 1001 small ones
    // the first goes.
    while (client.calls.size() > MostWaiting || (client.bytes > MostBytes && client.calls.size() > 1))
        dropFirst(client);
    client.news.notify_all();
}

// When too much waits for all clients together, the one with the most loses all of it.
void Hub::makeRoom() {
    // Each client counts its texts in full, though clients share them: one text for a hundred
    // clients counts a hundred times. The loop ends because a sum above the limit means that the
    // greatest backlog is not empty.
    auto bytes = [](auto& entry) { return entry.second->bytes; };
    size_t waiting = 0;
    for (auto& entry : clients_) waiting += bytes(entry);
    while (waiting > mostWaiting) {
        auto& client = *std::ranges::max_element(clients_, {}, bytes)->second;
        waiting -= client.bytes;
        while (!client.calls.empty()) dropFirst(client);
    }
}

Hub::CallText Hub::textOf(const std::string& method, const Json& arguments) const {
    // Written once and before lock_ is taken, so a large call holds up nobody, and arguments that
    // cannot be written throw before any client has got them.
    return std::make_shared<std::string>(Json{{"H", name_}, {"M", method}, {"A", arguments}}.dump());
}

bool Hub::call(const std::set<std::string>& users, const std::string& method, const Json& arguments) {
    auto text = textOf(method, arguments);
    std::lock_guard lock(lock_);
    // A client that polls steadily is seen at least about every longestWait. With 10 seconds, one
    // seen 15 seconds ago counts as listening and one seen 25 seconds ago does not, though the
    // call waits for both.
    auto lately = Clock::now() - 2 * longestWait;
    bool there = false;
    for (auto& [token, client] : clients_)
        if (users.contains(client->user)) {
            push(*client, text);
            there |= client->seen > lately;
        }
    makeRoom();
    return there;
}

void Hub::callAll(const std::string& method, const Json& arguments) {
    auto text = textOf(method, arguments);
    std::lock_guard lock(lock_);
    for (auto& [token, client] : clients_) push(*client, text);
    makeRoom();
}

void Hub::reply(const Caller& caller, const std::string& method, const Json& arguments) {
    auto text = textOf(method, arguments);
    std::lock_guard lock(lock_);
    if (auto client = clients_.find(caller.connection); client != clients_.end()) push(*client->second, text);
    makeRoom();
}

// Who has fallen silent is still among them until somebody's connect or poll sweeps him out.
std::set<std::string> Hub::users() {
    std::lock_guard lock(lock_);
    std::set<std::string> users;
    for (auto& [token, client] : clients_) users.insert(client->user);
    return users;
}

bool Hub::isHere(const std::string& user) {
    std::lock_guard lock(lock_);
    return std::ranges::any_of(clients_, [&](auto& entry) { return entry.second->user == user; });
}

// ---- requests of clients

std::string Hub::admit(const httplib::Request& request, httplib::Response& response) {
    auto user = userOf(request, response);
    // httplib begins a response with status -1, so a status that userOf has set stays.
    if (user.empty() && response.status < 0) response.status = 403;
    return user;
}

void Hub::negotiate(const httplib::Request& request, httplib::Response& response) {
    if (admit(request, response).empty()) return;
    // Nothing is recorded yet; connect makes the record. Times go out in seconds: 30'000
    // milliseconds of patience as 30.0.
    Json terms{{"Url", "/signalr"},
               {"ConnectionToken", newToken() + edition},
               {"ConnectionId", newToken()},
               {"KeepAliveTimeout", nullptr},
               {"DisconnectTimeout", double(patience.count()) / 1000},
               {"ConnectionTimeout", double(longestWait.count()) / 1000},
               {"TryWebSockets", false},
               {"ProtocolVersion", "1.5"},
               {"TransportConnectTimeout", 5.0},
               {"LongPollDelay", 0.0}};
    response.set_content(terms.dump(), "application/json");
}

void Hub::connect(const httplib::Request& request, httplib::Response& response) {
    // Before enter, so that his own dead connections do not count against the number that one user
    // may have.
    dropSilent();
    auto client = enter(request, response);
    if (!client) return;
    answer(std::unique_lock(lock_), *client, response);
}

// Tokens stay good when the server starts again, and so does the count of calls that the client has got.
std::shared_ptr<Hub::Client> Hub::enter(const httplib::Request& request, httplib::Response& response) {
    std::string token = request.get_param_value("connectionToken"), user = admit(request, response);
    if (user.empty()) return nullptr;
    if (token.size() < TokenLength || token.size() > LongestToken) {
        response.status = 403;
        return nullptr;
    }
    std::lock_guard lock(lock_);
    if (!comings_.allows(user)) {
        response.status = 429;
        return nullptr;
    }
    constexpr int MostOfOneUser = 8;
    auto known = clients_.find(token);
    // A known token must belong to the same user. A new one needs room: with seven connections he
    // gets an eighth, with eight only his known tokens are let in.
    bool isAllowed = known != clients_.end() ? known->second->user == user
                                             : std::ranges::count(clients_, user, [](auto& entry) {
                                                   return entry.second->user;
                                               }) < MostOfOneUser;
    if (!isAllowed) {
        response.status = 403;
        return nullptr;
    }
    auto& client = clients_[token];
    if (!client) {
        client = std::make_shared<Client>();
        client->user = user;
        // After messageId 57 the next call is 58. Counting from 0 again, poll would take the new
        // calls 1 to 57 for ones already fetched and drop them.
        client->last = std::strtoull(request.get_param_value("messageId").c_str(), nullptr, 10);
    }
    client->seen = Clock::now();
    return client;
}

void Hub::start(const httplib::Request& request, httplib::Response& response) {
    auto client = clientOf(request, response);
    if (!client) return;
    response.set_content(R"({"Response":"started"})", "application/json");
    // What joined sends to this client waits in its record for the first poll.
    if (joined) joined(client->user);
}

// Unlike enter it makes no record. The shared pointer keeps the client alive for the caller even
// if another thread removes it meanwhile.
std::shared_ptr<Hub::Client> Hub::clientOf(const httplib::Request& request, httplib::Response& response) {
    std::string user = admit(request, response);
    if (user.empty()) return nullptr;
    std::lock_guard lock(lock_);
    auto found = clients_.find(request.get_param_value("connectionToken"));
    if (found != clients_.end() && found->second->user == user) {
        found->second->seen = Clock::now();
        return found->second;
    }
    response.status = found == clients_.end() ? 404 : 403;
    return nullptr;
}

// Waits until there is something to tell. A client that takes up a broken connection hears at once.
void Hub::poll(const httplib::Request& request, httplib::Response& response) {
    bool again = request.path.ends_with("reconnect");
    auto client = again ? enter(request, response) : clientOf(request, response);
    if (!client) return;
    if (again && joined) joined(client->user);
    // Behind the 32 digits stands the edition. enter has refused shorter tokens, for which substr
    // would throw.
    if (std::string token = request.get_param_value("connectionToken");
        again && cameBackOutdated && token.substr(TokenLength) != edition)
        cameBackOutdated({client->user, token});
    dropSilent();
    // With 5, 6 and 7 waiting, messageId 6 drops 5 and 6. Only this drops what was sent, so an
    // answer lost on the way is sent again.
    uint64_t got = std::strtoull(request.get_param_value("messageId").c_str(), nullptr, 10);
    std::unique_lock lock(lock_);
    while (!client->calls.empty() && client->calls.front().first <= got) dropFirst(*client);
    client->hasPolled |= !again;
    // A later poll, an abort or endLongestWait raises the count, and this wait ends when it no
    // longer equals mine. So an older poll of the same client gives way.
    int mine = ++client->polls;
    client->news.notify_all();
    auto listener = listeners_.insert(listeners_.end(), client.get());
    if (listeners_.size() > mostListeners) endLongestWait();
    client->news.wait_for(lock, again ? std::chrono::milliseconds(0) : longestWait,
                          [&] { return stopping_ || !client->calls.empty() || client->polls != mine; });
    // Before answer gives up the lock: the list holds plain pointers, and client keeps this one
    // valid only until the method returns.
    listeners_.erase(listener);
    answer(std::move(lock), *client, response);
}

// A megabyte may wait for a client. Putting that together holds up nobody else.
void Hub::answer(std::unique_lock<std::mutex> lock, const Client& client, httplib::Response& response) {
    // Number and calls are read under one lock. A call pushed in between would otherwise be
    // covered by the number without being sent, and the next poll would drop it.
    auto calls = client.calls;
    std::string text =
        "{\"C\":\"" + std::to_string(client.last) + (client.hasPolled ? "\"" : "\",\"S\":1") + ",\"M\":[";
    lock.unlock();
    for (auto& [number, call] : calls) {
        if (text.back() != '[') text += ',';
        text += *call;
    }
    response.set_content(text += "]}", "application/json");
}

// That there is no news. A game then asks again.
void Hub::endLongestWait() {
    auto& client = *listeners_.front();
    ++client.polls;
    client.news.notify_all();
    // The woken thread needs lock_ before it can take out its entry. At the end of the list it is
    // not chosen again by the next poll in the meantime.
    listeners_.splice(listeners_.end(), listeners_, listeners_.begin());
}

void Hub::receive(const httplib::Request& request, httplib::Response& response) {
    auto client = clientOf(request, response);
    if (!client || request.has_header(Abandoned)) return;
    constexpr size_t LongestCall = 4096;  // bytes
    std::string data = request.get_param_value("data");
    if (data.size() > LongestCall) {
        response.status = 413;
        return;
    }
    // Without exceptions: broken text gives a value that is no object, and so ends as an unknown
    // method with the number "0".
    Json call = Json::parse(data, nullptr, false);
    Json number = call.is_object() ? call["I"] : Json();
    Json result{{"I", number.is_string()   ? number.get<std::string>()
                      : number.is_number() ? number.dump()
                                           : "0"}};
    auto method = call.is_object() && call["M"].is_string() ? methods_.find(call["M"]) : methods_.end();
    if (method == methods_.end()) {
        result["E"] = "there is no such method";
    } else {
        try {
            // What the method did before it threw stays done; the client only hears of the
            // failure.
            method->second({client->user, request.get_param_value("connectionToken")}, call["A"]);
        } catch (const std::exception&) {  // most likely arguments of another type
            result["E"] = "the call failed";
        }
    }
    response.set_content(result.dump(), "application/json");
}

// Asks for no user and does not renew seen, so pings alone keep no client here.
void Hub::ping(const httplib::Request&, httplib::Response& response) {
    response.set_content(R"({"Response":"pong"})", "application/json");
}

void Hub::abort(const httplib::Request& request, httplib::Response& response) {
    auto client = clientOf(request, response);
    if (!client) return;
    {
        std::lock_guard lock(lock_);
        clients_.erase(request.get_param_value("connectionToken"));
        // Ends a poll that still waits for this client; it has its own pointer to the record.
        ++client->polls;
        client->news.notify_all();
    }
    if (left) left(client->user);
}

void Hub::dropSilent() {
    std::vector<std::string> gone;
    {
        std::lock_guard lock(lock_);
        // 2 * 10 + 30 = 50 seconds with the default times.
        auto longAgo = Clock::now() - 2 * longestWait - patience;
        for (auto i = clients_.begin(); i != clients_.end();) {
            bool silent = i->second->seen < longAgo;
            if (silent) gone.push_back(i->second->user);
            i = silent ? clients_.erase(i) : std::next(i);
        }
    }
    // Told once for each connection, so a user may be named twice, or still have another one.
    if (left)
        for (auto& user : gone) left(user);
}

}
