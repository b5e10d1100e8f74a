/*
 * Posts a body to a small server in the same program, once with libcurl and once with `Http::send`
 * in each iteration, and adds up the two times separately. The server sends one prepared reply,
 * whose body equals the one posted. After the loop the sums become mean microseconds and their
 * ratio.
 */
#include "engine/net/Http.h"
#include "engine/thread/GameLock.h"
#include "tests/support/RawServer.h"
#include <benchmark/benchmark.h>
#include <curl/curl.h>

// One exchange with a server on this machine, beside the same made with bare libcurl and one kept handle.
// `ratio` should stay below 1.2. Both alternate in one loop, so that other load on the machine hits both.
using namespace engine;

namespace {

// libcurl passes 1 as the second parameter, so `count` is in bytes; returning anything else would
// end the transfer with an error.
size_t append(char* bytes, size_t, size_t count, void* text) {
    static_cast<std::string*>(text)->append(bytes, count);
    return count;
}

void httpBesideBareCurl(benchmark::State& state) {
    std::string body(size_t(state.range(0)), 'x');
    // The connection stays open after a reply, so the client knows where the body ends from
    // Content-Length alone, which must fit exactly.
    std::string reply = "HTTP/1.1 200 OK\r\nDate: Sat, 26 Dec 2026 06:00:00 GMT\r\nContent-Length: " +
                        std::to_string(body.size()) + "\r\n\r\n" + body;
    // One connection is answered again and again until an empty read ends it. The lambda refers to
    // `reply`, which must outlive the server and is therefore declared before it.
    RawServer server([&](RawServer::Connection& c) {
        while (!c.read().empty()) c.write(reply);
    });
    std::string address = server.address();
    // "Expect:" without a value stops libcurl from sending that header. With a large body it could
    // otherwise wait for a go-ahead that this server never sends.
    const char* headers[] = {"Content-Type: application/json", "Accept-Encoding: gzip,deflate", "Expect:"};

    CURL* easy = curl_easy_init();
    curl_slist* list = nullptr;
    for (auto* header : headers) list = curl_slist_append(list, header);
    std::string answer;
    curl_easy_setopt(easy, CURLOPT_URL, address.c_str());
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, list);
    // The pointer is kept, not copied, so `body` must live as long as the handle is used.
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, body.data());
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE, long(body.size()));
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, append);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &answer);

    GameLock::Hold hold;
    using Clock = std::chrono::steady_clock;
    Clock::duration ours{}, bare{};
    for (auto _ : state) {
        auto start = Clock::now();
        // `append` only adds, so without this the answer would grow with each iteration and no
        // longer equal the other one.
        answer.clear();
        curl_easy_perform(easy);
        auto middle = Clock::now();
        auto got = Http::send({.address = address,
                               .method = WebRequest::Post,
                               .headers = {headers[0], headers[1]},
                               .body = body});
        auto end = Clock::now();
        // Compared after the last time is taken, so that it burdens neither side.
        if (got.body != answer) return state.SkipWithError("no answer");
        bare += middle - start;
        ours += end - middle;
    }
    auto microseconds = [&](Clock::duration d) {
        return std::chrono::duration<double, std::micro>(d).count() / double(state.iterations());
    };
    state.counters["us"] = microseconds(ours);
    state.counters["us_bare"] = microseconds(bare);
    state.counters["ratio"] = microseconds(ours) / microseconds(bare);
    curl_slist_free_all(list);
    curl_easy_cleanup(easy);
}
BENCHMARK(httpBesideBareCurl)->Arg(200)->Arg(20'000)->Unit(benchmark::kMicrosecond);

}
