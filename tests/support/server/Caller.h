/*
 * Fetches a token on construction and sends it with each later request. Calls with data go out as
 * gzipped JSON in an envelope, those without as a plain GET. After a call, `status` holds the HTTP
 * status, or 0 if no answer came at all.
 */
#pragma once
#include "core/Gzip.h"
#include "tests/support/server/TestServer.h"

// Speaks to the server as the game does, without any of the game's own code.
struct Caller {
    httplib::Client http;
    core::Text token;
    int status = 0;
    std::string id;  // of the next request

    explicit Caller(TestServer& server, const std::string& query = "deviceID=phone") :
        Caller(server->port(), query) {}
    Caller(int port, const std::string& query) : http("127.0.0.1", port) {
        http.set_read_timeout(60);  // seconds; the library's five are few on a busy machine
        enter(query);
    }
    void enter(const std::string& query) {
        auto answer = http.Get("/api/token/get?" + query);
        // Without an answer the token becomes null, so one from an earlier enter() does not live
        // on.
        token = answer ? codec::fromJson<core::Text>(answer->body) : nullptr;
    }

    template <class Request, class Reply>
    core::Ref<game::HttpResponse<Reply>> operator()(const game::api::Operation<Request, Reply>& operation,
                                                    core::Ref<Request> data) {
        auto envelope = core::make<game::HttpRequest<Request>>();
        envelope->Data = data;
        auto body = post(operation, codec::toJson(envelope));
        // Null stands for any failure that post() reports as an empty body; `status` tells which.
        return body.empty() ? nullptr : codec::fromJson<game::HttpResponse<Reply>>(body);
    }
    template <class Reply>
    core::Ref<game::HttpResponse<Reply>> operator()(const game::api::Operation<void, Reply>& operation) {
        auto answer = http.Get("/" + std::string(operation.path), headers());
        status = answer ? answer->status : 0;
        return codec::fromJson<game::HttpResponse<Reply>>(answer ? answer->body : "");
    }
    std::string post(const game::api::Row& row, const std::string& text) {
        auto sent = headers();
        // The body is compressed below, and this header is how the server knows to unpack it.
        sent.emplace("Content-Encoding", "gzip");
        auto answer = http.Post("/" + std::string(row.path), sent, core::gzip(text), "application/json");
        status = answer ? answer->status : 0;
        return answer && status == 200 ? answer->body : "";
    }
    httplib::Headers headers() {
        httplib::Headers headers = {{"Authorization", "Bearer  " + std::string(token.view())}};
        // The id stays set after a request, so calling again without changing it repeats the same
        // id, as a retry would.
        if (!id.empty()) headers.emplace("X-Request-Id", id);
        return headers;
    }
    int gold() {
        // Keeps an id meant for a tested request from going out with this query.
        id.clear();
        return (*this)(game::api::GetInfoCurrency)->Data->Gold;
    }
};
