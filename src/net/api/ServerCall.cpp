#include "net/api/ServerCall.h"
#include "core/Gzip.h"
#include "engine/Log.h"
#include "engine/net/Http.h"
#include "engine/thread/GameLock.h"
#include "framework/dispatch/CallRecorder.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "net/api/C_ApiManager.h"
#include "net/api/Orders.h"
#include <nlohmann/json.hpp>

double game::api::patience = 15;
std::thread::id game::api::mainThread;

namespace game::api::detail {

static std::string withoutQuery(const std::string& address) {  // which holds ids
    return address.substr(0, address.find('?'));
}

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
        // A line that was cut may be good again at once; one that is silent keeps orders waiting.
        if (!answer.isAnswered() && Clock::now() + std::chrono::milliseconds(10) > end()) Errand::end();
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

// A token is lost when the server does not answer the request for a new one.
static void renewToken(const Row& row) {
    if (row.renewal == Token::None) return;
    if (C_ApiManager::accessToken.isEmpty() || row.renewal == Token::Always ||
        (row.renewal == Token::Stale && RequestResponeHandler::OutOfTime()))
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
    if (auto ids = Errand::givenUp(); !ids.empty()) request.headers.push_back("X-Given-Up: " + ids);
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

bool exchange(const Row& row, const std::string& text, const ReadReply& read, const std::string& id) {
    auto request = requestOf(row, id);
    for (bool again = false; !Errand::isOver(); again = true) {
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
        // Without a token that it knows, as after a backup was restored, the server has done nothing yet.
        const bool isTokenRefused = answer.status == int(ReturnCode::TokenExpired);
        if (outcome != Outcome::Empty || again || !(row.resends || isTokenRefused))
            return outcome == Outcome::Read;
    }
    return false;
}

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
