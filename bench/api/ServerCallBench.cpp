// One purchase over the loopback address: by the game, and the same bytes both ways by bare libcurl.
#include "core/Gzip.h"
#include "engine/device/Phone.h"
#include "engine/scene/World.h"
#include "engine/thread/GameLock.h"
#include "net/api/C_ApiManager.h"
#include "net/api/ServerCall.h"
#include "tests/support/server/TestServer.h"
#include <benchmark/benchmark.h>
#include <curl/curl.h>

using namespace game;

// A running server and a client that is logged in to it. The address and the token are static
// members of C_ApiManager, so a session must be built before a call is made, and a second one
// would replace what the first has set.
struct Session {
    TestServer server;
    engine::Phone phone;
    engine::World world;
    engine::GameLock::Hold gameCode;
    Ref<UseBoosterRequestData> request = make<UseBoosterRequestData>();

    // The order matters: the address is set before the token is asked for, and the store is
    // searched last, because index 0 presumes that the device "phone" has a player by then.
    Session() {
        request->BoosterType = BoosterType::Bandage;
        C_ApiManager::baseAddress = server->address();
        C_ApiManager::accessToken = C_ApiManager::GetAccessToken("phone", "", "", "", "", false);
        server->between([](server::Store& store, auto&) {
            auto player = store.load(store.playersOf("phone")[0]);
            // Far more than the loop's iterations, so that taking from it at each call would not
            // use it up.
            player->Account->BoosterInfos[0]->Amount = 100'000'000;
            store.save(player);
        });
    }
};

static void byTheGame(benchmark::State& state) {
    Session session;
    for (auto _ : state) benchmark::DoNotOptimize(api::call(api::UseBooster, session.request));
}
BENCHMARK(byTheGame)->Unit(benchmark::kMicrosecond)->UseRealTime();

// libcurl's write callback. The second parameter is 1 by libcurl's contract, so `count` is the
// number of bytes. Returning another number would make the transfer fail.
static size_t take(char* bytes, size_t, size_t count, void* body) {
    static_cast<std::string*>(body)->append(bytes, count);
    return count;
}

// Address, body and token are prepared once, so the loop holds just the headers and the exchange.
// One handle serves all iterations, which lets libcurl keep its connection open.
static void byLibcurl(benchmark::State& state) {
    Session session;
    std::string address = C_ApiManager::baseAddress + api::UseBooster.path, reply;
    std::string body = core::gzip("{\"Data\":" + codec::toJson(session.request) + "}");
    std::string token = "Authorization: Bearer  " + C_ApiManager::accessToken.str();
    CURL* curl = curl_easy_init();
    curl_easy_setopt(curl, CURLOPT_URL, address.c_str());
    // libcurl keeps this pointer without copying, so `body` must stay unchanged until the last
    // transfer. The size is given because zipped bytes may contain zeros, at which libcurl would
    // otherwise stop.
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, body.data());
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE, long(body.size()));
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, take);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &reply);
    int number = 0;
    for (auto _ : state) {
        reply.clear();
        // The number makes the header differ from request to request, so the list is built anew
        // each time. `curl_slist_append` copies the strings, but the handle refers to the list
        // itself, which may be freed only after the transfer.
        std::string id = "X-Request-Id: 1234567890123456789-" + std::to_string(++number);
        curl_slist* headers = nullptr;
        for (auto* header : {"Content-Type: application/json", "Accept-Encoding: gzip,deflate",
                             "Content-Encoding: gzip", id.c_str(), token.c_str()})
            headers = curl_slist_append(headers, header);
        curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
        if (curl_easy_perform(curl) != CURLE_OK) state.SkipWithError("no answer");
        curl_slist_free_all(headers);
    }
    curl_easy_cleanup(curl);
}
BENCHMARK(byLibcurl)->Unit(benchmark::kMicrosecond)->UseRealTime();
