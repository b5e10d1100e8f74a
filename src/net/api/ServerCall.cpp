#include "net/api/ServerCall.h"
#include "core/Gzip.h"
#include "engine/Log.h"
#include "engine/net/Http.h"
#include "engine/thread/Future.h"
#include "engine/thread/GameLock.h"
#include "framework/dispatch/CallRecorder.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "net/api/C_ApiManager.h"
#include "net/api/NamedPrice.h"
#include <nlohmann/json.hpp>
#include <random>
#include <set>

double game::api::patience = 15;

namespace game::api::detail {

// A request and the new token that it may need first take no longer together than one answer may, else a
// silent server would hold the player for a minute before he hears of it.
class TimeLimit {
public:
    TimeLimit() : outer_(std::exchange(end(), Clock::now() + std::chrono::duration<double>(patience))) {}
    ~TimeLimit() { end() = outer_; }
    TimeLimit(const TimeLimit&) = delete;

    static engine::WebAnswer send(engine::WebRequest request) {
        using Seconds = std::chrono::duration<double>;
        request.seconds = end() == Time() ? patience : Seconds(end() - Clock::now()).count();
        if (request.seconds < 0.01) return {.error = "the server takes too long"};
        return engine::Http::send(request);
    }

private:
    using Clock = std::chrono::steady_clock;
    using Time = std::chrono::time_point<Clock, std::chrono::duration<double>>;
    static Time& end() {  // of the call that this thread carries out, if any
        thread_local Time end;
        return end;
    }
    const Time outer_;
};

std::string envelope(std::string_view data, const Text& beside) {
    std::string text = std::string("{\"Data\":").append(data);
    if (!beside.isNull()) text += ",\"SubData\":" + codec::toJson(beside);
    return text + "}";
}

Ref<HttpResponse<Bytes>> readPacked(std::string_view text, bool dataMayLack) {
    auto packed = codec::fromJson<HttpResponse<Bytes>>(text);
    if (!packed->Data && !dataMayLack) throw codec::Failure("The reply has no data");
    return packed;
}

// A request that is sent a second time keeps its id, and the server does not carry it out again.
static std::string newRequestId() {
    static const uint64_t run = std::random_device()() * 0x100000000ull + std::random_device()();
    static std::atomic<uint64_t> number = 0;
    return std::to_string(run) + "-" + std::to_string(++number);
}

static void renewToken(const Row& row) {
    bool isEmpty = C_ApiManager::accessToken.isEmpty(), isStale = RequestResponeHandler::OutOfTime();
    if ((row.renewal == Token::Stale && isStale) ||
        (row.renewal == Token::StaleOrEmpty && (isEmpty || isStale)) || row.renewal == Token::Always)
        C_ApiManager::GetAccessToken(false);
}

static engine::WebRequest requestOf(const Row& row, const std::string& id = "") {
    engine::WebRequest request;
    request.address = (row.isShared ? C_ApiManager::sharedAddress : C_ApiManager::baseAddress) + row.path;
    request.method = row.verb == Verb::Get ? engine::WebRequest::Get : engine::WebRequest::Post;
    request.direct = !row.isRaw;
    if (row.isRaw) {
        request.headers = {"Content-Type: application/x-www-form-urlencoded"};
        return request;
    }
    request.headers = {"Content-Type: application/json", "Accept-Encoding: gzip,deflate",
                       "X-Request-Id: " + id};
    if (row.zipsRequest) request.headers.push_back("Content-Encoding: gzip");
    if (row.deal == Deal::Order && NamedPrice::now())
        request.headers.push_back("X-Price: " + std::to_string(NamedPrice::now()));
    return request;
}

static engine::WebRequest authorised(engine::WebRequest request, const Row& row) {
    auto& token = C_ApiManager::accessToken;
    if (row.renewal != Token::None && !token.isEmpty())
        request.headers.push_back("Authorization: " + C_ApiManager::authourName + " " + token.str());
    return request;
}

enum class Outcome { Read, Unreadable, Empty };

// Reads a reply outside of the game lock. Of a Get, a reply that is no JSON is a failure of the call; a Post
// is then treated as unanswered.
static Outcome readReply(const Row& row, const std::string& body, const ReadReply& read) {
    std::string text;
    try {
        text = row.zipsReply ? core::gunzip(body) : body;
    } catch (const core::Fault&) {
        if (row.verb == Verb::Get) throw;
        return Outcome::Empty;
    }
    if (text.empty() || text == "null") return Outcome::Empty;
    try {
        read(text);
        return Outcome::Read;
    } catch (const codec::Failure&) {
        bool isJson = nlohmann::json::accept(text);
        if (row.raises || (!isJson && row.verb == Verb::Get)) throw;
        return isJson ? Outcome::Unreadable : Outcome::Empty;
    }
}

// A report of a report would never end.
static bool isTelemetry(const Row& row) {
    return row.path == GetTrackingSystem.path || row.path == LogSessionInfo.path;
}

static bool exchange(const Row& row, const std::string& text, const ReadReply& read, const std::string& id) {
    auto request = requestOf(row, id);
    for (bool again = false;; again = true) {
        const TimeLimit limit;
        if (again)
            C_ApiManager::GetAccessToken(false);
        else
            renewToken(row);
        auto sent = authorised(request, row);
        auto outcome = Outcome::Empty;
        engine::WebAnswer answer;
        {
            engine::GameLock::Release others;
            if (row.verb == Verb::Post) sent.body = row.zipsRequest ? core::gzip(text) : text;
            answer = TimeLimit::send(sent);
            if (answer.isGood() && read) outcome = readReply(row, answer.body, read);
        }
        if (!isTelemetry(row)) reportCall(request.address, answer.isGood());
        if (answer.isGood()) RequestResponeHandler::TakeAnswerTime(answer.header("date"));
        if (outcome != Outcome::Empty || again || !row.resends) return outcome == Outcome::Read;
    }
}

// ---- deals

// The server may have carried out what it never answered. Its id waits here, by path and request.
static std::map<std::string, std::string> unanswered;
static DateTime latestOrder;  // among them
// Answered or not: a battle is told again until all that belongs to it has been heard.
static std::set<std::string> toldReports;
static DateTime latestChange;  // of any kind that got no answer; none once the account has shown its outcome

// For so long the server may still be at work on it, and the player may give an order again.
static bool isRecent(DateTime moment) {
    constexpr double Seconds = 60;
    double passed = (DateTime::utcNow() - moment).totalSeconds();
    return 0 <= passed && passed < Seconds;
}

// Reports go out by themselves. Who was just told to try again must find his order as he left it.
static bool mayBeGivenAgain() { return !unanswered.empty() && isRecent(latestOrder); }

// The player decides on a deal by what he sees: the outcome of those without an answer belongs to that.
static bool settleUnanswered() {
    if (unanswered.empty()) return true;
    auto open = std::exchange(unanswered, {});
    if (!renewAccount || renewAccount()) return true;
    unanswered.merge(open);
    return false;
}

bool carryOut(const Row& row, const std::string& text, const ReadReply& read) {
    std::string id = newRequestId();
    if (row.deal == Deal::None) return exchange(row, text, read, id);
    std::string deal = row.path + text;
    auto before = unanswered.find(deal);
    const bool isGivenAgain = row.deal == Deal::Order && before != unanswered.end();
    if (isGivenAgain)
        id = before->second;
    else if (row.deal != Deal::Change &&
             ((row.deal == Deal::Report && mayBeGivenAgain()) || !settleUnanswered()))
        return false;
    auto remember = [&](bool isAnswered) {
        if (!isAnswered) latestChange = DateTime::utcNow();
        if (row.deal == Deal::Change) return isAnswered;
        const bool isToldAgain = row.deal == Deal::Report && !toldReports.insert(deal).second;
        if (isAnswered)
            unanswered.erase(deal);
        else if (row.deal != Deal::Report)
            unanswered[deal] = id;
        if (row.deal == Deal::Order) latestOrder = isAnswered ? DateTime() : DateTime::utcNow();
        // The account may have shown the outcome already: then it is counted twice now.
        if (isAnswered && (isGivenAgain || isToldAgain)) renewAccountSoon();
        return isAnswered;
    };
    try {
        return remember(exchange(row, text, read, id));
    } catch (...) {
        remember(false);
        throw;
    }
}

}

game::Action<bool()> game::api::renewAccount;

bool game::api::isAccountInDoubt() {
    return detail::latestChange.ticks() && !detail::isRecent(detail::latestChange);
}

void game::api::accountHasCome() {
    if (!isAccountInDoubt()) return;
    detail::latestChange = DateTime();
    detail::unanswered.clear();
}

void game::api::renewAccountSoon() {
    static std::weak_ptr<bool> next;  // ends with its renewal, also when that is never delivered
    if (auto hasBegun = next.lock(); hasBegun && !*hasBegun) return;
    auto hasBegun = std::make_shared<bool>(false);
    next = hasBegun;
    // By way of the main thread, which first takes what the order has brought.
    startFuture([] {})->onSuccess(Action<void()>([hasBegun] {
        startFuture([hasBegun] {
            *hasBegun = true;
            if (renewAccount) renewAccount();
        });
    }));
}

std::string game::api::getText(const std::string& address) {
    auto answer = detail::TimeLimit::send({.address = address, .direct = true});
    reportCall(address.substr(0, address.find('?')), answer.isGood());  // no ids
    if (!answer.isGood()) return "";
    RequestResponeHandler::TakeAnswerTime(answer.header("date"));
    return answer.body;
}

namespace game::api::detail {

std::string carryOutRaw(const Row& row, std::string bytes) {
    renewToken(row);
    auto request = authorised(requestOf(row), row);
    request.body = std::move(bytes);
    auto answer = engine::Http::send(request);
    if (answer.isGood()) return std::move(answer.body);
    throw core::Fault(answer.isAnswered() ? "the server answered " + std::to_string(answer.status)
                                          : answer.error);
}

}
