#pragma once
#include "engine/Engine.h"
#include <atomic>
#include <memory>
#include <stop_token>
#include <string>
#include <string_view>
#include <vector>

// Exchanges with web servers, in three ways: waiting for the answer on the calling thread, looking at it each
// frame, or being called back. Leaving the game aborts what is under way (Workers::finish).
namespace engine {

struct WebRequest {
    enum Method { Get, Post, Head };
    std::string address;
    Method method = Get;
    std::vector<std::string> headers;  // each "Name: value"
    std::string body;                  // of a Post
    double connectSeconds = 5;
    double seconds = 15;         // for all of it; 0: as long as bytes keep coming
    bool direct = false;         // past the proxy that the device may be set to use
    bool isAwaited = true;       // else, as for a lasting connection, it does not count for Http::isBusy
    std::stop_token until = {};  // aborts it
};

struct WebAnswer {
    int status = 0;       // 0: no answer came, or not all of it
    std::string error;    // then: why
    std::string headers;  // lines as they came
    std::string body;     // bytes as they came: whoever asked for gzip unpacks it

    bool isAnswered() const { return status; }
    bool isGood() const { return status && status < 400; }
    // Its value, or nothing; case does not count in the name.
    std::string_view header(std::string_view name) const;
};

// An exchange that goes on while frames pass. Dropping the last reference to it aborts it.
class WebTransfer : public Object {
public:
    explicit WebTransfer(WebRequest request);
    ~WebTransfer() override;

    bool isDone() const;  // never in the frame that started it
    float
    progress() const;  // of the answer's body, 0 to 1; stays 0 where the server does not tell its length
    void abort();
    const WebAnswer& answer() const;  // without status until it is done

    struct State {
        std::atomic<float> progress = 0;
        std::atomic<bool> done = false;
        std::stop_source abort;
        WebAnswer answer;  // belongs to the worker until `done`
    };

private:
    std::shared_ptr<State> state_;
    uint64_t startFrame_;
};

class Http {
public:
    // Any number of threads may wait at once; the game lock is given back meanwhile. A Post is never sent a
    // second time: the server may have carried out the first.
    static WebAnswer send(const WebRequest& request);

    static Ref<WebTransfer> start(WebRequest request) { return make<WebTransfer>(std::move(request)); }

    // `done` is called on a thread of its own, with the game lock, whatever has become of the caller; not any
    // more once the game is being left.
    static void sendInBackground(WebRequest request, Action<void(const WebAnswer&)> done = nullptr);

    static bool isBusy();  // some exchange is under way
};

// With everything but letters, digits and - _ . ~ written as %XX.
std::string escapedForAddress(std::string_view text);

}
