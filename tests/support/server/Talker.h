/*
 * Signs a device in, opens a long-polling session with the hub and then exchanges calls over it.
 * The constructor works in a fixed order, as each step needs what came before: the account gives
 * the id for the headers, negotiate gives the token for the query, and connect gives the cursor
 * that start already sends. Afterwards send and call post through api, while get and news wait on
 * line, so a long poll does not hold up what he says.
 */
#pragma once
#include "codec/Base64.h"
#include "codec/Protobuf.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "tests/support/server/Caller.h"
#include <nlohmann/json.hpp>

// A player who talks to the hub by plain HTTP calls, without the game's client.
struct Talker {
    using Json = nlohmann::json;
    Caller api;
    httplib::Client line;  // on which he listens
    std::string id, query = "?clientProtocol=1.5&connectionData=%5B%7B%22name%22%3A%22chathub%22%7D%5D",
                    cursor;
    httplib::Headers headers;

    Talker(int port, const std::string& device) : api(port, "deviceID=" + device), line("127.0.0.1", port) {
        auto account = api.http.Get("/" + std::string(game::api::GetAccount.path), api.headers());
        auto packed = codec::fromJson<game::HttpResponse<core::Bytes>>(account->body)->Data;
        id = codec::decode<game::GetAccountResponseData>(core::viewOf(packed))->AccountInfo->AccountID.str();
        headers = {{"username", id}, {"Authorization", "Bearer " + api.token.str()}};
        line.set_read_timeout(60);
        // The query grows only when negotiate has answered, so negotiate goes out without
        // transport and token, while connect, start and send carry both.
        query += "&transport=longPolling&connectionToken=" +
                 get("negotiate").at("ConnectionToken").get<std::string>();
        Json first = get("connect");
        cursor = first.at("C");
        if (first.at("S") != 1 || get("start").at("Response") != "started")
            throw std::runtime_error("no hub");
    }
    Json get(const std::string& request) {
        auto answer = line.Get("/signalr/" + request + query + "&messageId=" + cursor, headers);
        if (!answer || answer->status != 200) throw std::runtime_error("the hub refuses " + request);
        return Json::parse(answer->body);
    }
    bool send(const std::string& data) {
        auto answer = api.http.Post("/signalr/send" + query, headers, httplib::Params{{"data", data}});
        return answer && answer->status == 200 && !Json::parse(answer->body).contains("E");
    }
    bool call(const std::string& method, Json arguments) {
        return send(Json{{"H", "chathub"}, {"M", method}, {"A", arguments}, {"I", 7}}.dump());
    }
    // The calls that have come since he last looked. "poll" waits for some, "reconnect" does not.
    Json news(const char* request = "reconnect") {
        // The cursor goes into the next request as messageId and so marks how far he has read.
        Json answer = get(request);
        cursor = answer.at("C");
        return answer.at("M");
    }
    template <class T> static core::Ref<T> recordIn(const Json& arguments) {
        return codec::decode<T>(core::viewOf(*codec::fromBase64(arguments[0].get<std::string>())));
    }
};
