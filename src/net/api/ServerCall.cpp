#include "net/api/ServerCall.h"
#include "core/Gzip.h"
#include "engine/Log.h"
#include "engine/net/Http.h"
#include "engine/thread/GameLock.h"
#include "framework/dispatch/CallRecorder.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "net/api/C_ApiManager.h"
#include "net/api/Press.h"
#include <nlohmann/json.hpp>
#include <random>

double game::api::patience = 15;
std::thread::id game::api::mainThread;

namespace game::api::detail {

static std::string withoutQuery(const std::string& address) {  // which holds ids
    return address.substr(0, address.find('?'));
}

// While one lives, this thread renews the account. The first request without an answer ends that, or each of
// the others would wait as long.
class Renewal {
public:
    Renewal() : outer_(std::exchange(current_, this)) {}
    ~Renewal() { current_ = outer_; }
    Renewal(const Renewal&) = delete;

    static void end() {
        if (current_) current_->isOver_ = true;
    }
    static bool isOver() { return current_ && current_->isOver_; }

private:
    static inline thread_local Renewal* current_ = nullptr;
    Renewal* const outer_;
    bool isOver_ = false;
};

// A request and the new token that it may need first take no longer together than one answer may, else a
// silent server would hold the player for a minute before he hears of it.
class TimeLimit {
public:
    TimeLimit() : outer_(std::exchange(end(), Clock::now() + std::chrono::duration<double>(patience))) {}
    ~TimeLimit() { end() = outer_; }
    TimeLimit(const TimeLimit&) = delete;

    static engine::WebAnswer send(engine::WebRequest request) {
        if (std::this_thread::get_id() == mainThread)
            engine::Log::error("the picture waits for " + withoutQuery(request.address) +
                               ": ask on a worker");
        using Seconds = std::chrono::duration<double>;
        request.seconds = end() == Time() ? patience : Seconds(end() - Clock::now()).count();
        if (request.seconds < 0.01) return {.error = "the server takes too long"};
        auto answer = engine::Http::send(request);
        if (!answer.isAnswered()) Renewal::end();
        return answer;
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

// A token is lost when the server does not answer the request for a new one.
static void renewToken(const Row& row) {
    if (row.renewal == Token::None) return;
    if (C_ApiManager::accessToken.isEmpty() || row.renewal == Token::Always ||
        (row.renewal == Token::Stale && RequestResponeHandler::OutOfTime()))
        C_ApiManager::GetAccessToken(false);
}

// The ids of lost orders that end with what this thread asks now. The line may have held one up, and it would
// be paid beside that which the player gives next.
static thread_local std::string givenUp;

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
    if (!givenUp.empty()) request.headers.push_back("X-Given-Up: " + givenUp);
    if (row.zipsRequest) request.headers.push_back("Content-Encoding: gzip");
    if (auto price = Pressed::now().price; price && row.deal == Deal::Order)
        request.headers.push_back("X-Price: " + std::to_string(*price));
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
    const std::string_view path = row.path;
    return path == GetTrackingSystem.path || path == LogSessionInfo.path;
}

static bool exchange(const Row& row, const std::string& text, const ReadReply& read, const std::string& id) {
    auto request = requestOf(row, id);
    for (bool again = false; !Renewal::isOver(); again = true) {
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
    return false;
}

// ---- deals

static DateTime latestLoss;   // of an answer to any change; none once the account has shown what came of it
static DateTime latestOrder;  // among them
// How often somebody has found that the copy may be wrong, and how many of these a renewal has followed.
static int doubts = 0, settledDoubts = 0;

// For so long the server may still be at work on it, and the player may give an order again.
static bool isRecent(DateTime moment) {
    constexpr double Seconds = 60;
    double passed = (DateTime::utcNow() - moment).totalSeconds();
    return 0 <= passed && passed < Seconds;
}

static void forgetUnanswered() { Press::open = std::make_shared<Unanswered>(); }

// Before anything else is ordered, the account shows what came of the orders that were lost: from then on
// they are over. A battle's report goes out by itself, and leaves the player a minute to give them again.
static bool mayGoOut(Deal deal) {
    if (deal == Deal::Change || Press::open->empty()) return true;
    if (deal == Deal::Report && isRecent(latestOrder)) return false;
    for (auto& [order, id] : *Press::open) givenUp += id + " ";
    const bool hasCome = renewAccount();
    givenUp.clear();
    if (!hasCome) return false;
    if (doubts == settledDoubts) forgetUnanswered();  // else a part is missing, perhaps what was bought
    return true;
}

// The server may have carried out what it never answered: so an order keeps its id when it is given again.
bool carryOut(const Row& row, const std::string& text, const ReadReply& read) {
    if (row.deal == Deal::None) return exchange(row, text, read, newRequestId());
    const std::string deal = row.path + text;
    const auto unanswered = Pressed::now().unanswered;
    const auto before = unanswered->find(deal);
    const bool isGivenAgain = before != unanswered->end();
    if (!isGivenAgain && !mayGoOut(row.deal)) return false;
    const std::string id = isGivenAgain ? before->second : newRequestId();
    auto lose = [&] {
        latestLoss = DateTime::utcNow();
        if (row.deal == Deal::Order) {
            latestOrder = latestLoss;
            Press::open->emplace(deal, id);
        } else {
            renewAccountSoon();  // the player does not give it again: only the account tells what came of it
        }
        return false;
    };
    try {
        if (!exchange(row, text, read, id)) return lose();
    } catch (...) {
        lose();
        throw;
    }
    unanswered->erase(deal);
    if (isGivenAgain) renewAccountSoon();  // if the copy held the outcome already, it now counts it twice
    return true;
}

}

game::Action<bool()> game::api::fetchAccount;

bool game::api::renewAccount() {
    using namespace detail;
    const Renewal renewal;
    const bool isDecided = !isRecent(latestLoss);
    const int known = doubts;  // the answer may lack the cause of later ones
    const bool hasCome = !fetchAccount || orElse(false, fetchAccount);
    if (hasCome)
        settledDoubts = std::max(settledDoubts, known);
    else
        renewAccountSoon();
    if (isDecided && !isRecent(latestLoss) && doubts == settledDoubts) {
        latestLoss = DateTime();
        forgetUnanswered();
    }
    return hasCome;
}

void game::api::renewAccountSoon() { ++detail::doubts; }

bool game::api::isAccountInDoubt() {
    using namespace detail;
    return doubts > settledDoubts || (latestLoss.ticks() && !isRecent(latestLoss));
}

std::string game::api::getText(const std::string& address) {
    auto answer = detail::TimeLimit::send({.address = address, .direct = true});
    reportCall(detail::withoutQuery(address), answer.isGood());
    if (!answer.isGood()) return "";
    RequestResponeHandler::TakeAnswerTime(answer.header("date"));
    return answer.body;
}

namespace game::api::detail {

std::string carryOutRaw(const Row& row, std::string bytes) {
    renewToken(row);
    auto request = authorised(requestOf(row), row);
    request.body = std::move(bytes);
    auto answer = TimeLimit::send(request);
    if (answer.isGood()) return std::move(answer.body);
    throw core::Fault(answer.isAnswered() ? "the server answered " + std::to_string(answer.status)
                                          : answer.error);
}

}
