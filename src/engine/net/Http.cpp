/*
 * Carries out HTTP exchanges with libcurl, each on the thread that asks for it. The blocking, the
 * called back and the polled way all end in exchange(), which borrows an idle line, runs one
 * Exchange on it and gives the line back for the next. An abort, by the request's own token or
 * because the game is being left, wakes the waiting thread. What fails, at whatever point, becomes
 * an answer with status 0 and an error text. The pool of lines and the count of awaited exchanges
 * are shared by all threads.
 */
#include "engine/net/Http.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "engine/thread/GameLock.h"
#include "engine/thread/Workers.h"
#include <csignal>
#include <curl/curl.h>
#include <mutex>
#include <strings.h>

namespace engine {

namespace {

constexpr long SilentSeconds = 30;  // without a byte, an exchange without a time limit counts as lost

// What one exchange needs of libcurl. Its connections stay open for the next one.
struct Line {
    CURL* easy = curl_easy_init();
    CURLM* multi = curl_multi_init();
    ~Line() {
        curl_easy_cleanup(easy);
        curl_multi_cleanup(multi);
    }
};

// Lines that nobody uses now, the last used one first: its connection is most likely still open.
class Lines {
public:
    // Runs once and before any Line of the pool is made, since lines() is the only way to take().
    Lines() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        std::signal(SIGPIPE, SIG_IGN);  // a server that goes away must not end the game
    }
    std::unique_ptr<Line> take() {
        std::lock_guard lock(lock_);
        // New lines are made only when all others are in use, so the pool grows to the largest
        // number of exchanges that ran at once and never shrinks.
        if (idle_.empty()) return std::make_unique<Line>();
        auto line = std::move(idle_.back());
        idle_.pop_back();
        return line;
    }
    void give(std::unique_ptr<Line> line) {
        std::lock_guard lock(lock_);
        idle_.push_back(std::move(line));
    }

private:
    std::mutex lock_;
    std::vector<std::unique_ptr<Line>> idle_;
};

Lines& lines() {
    static auto* lines = new Lines;  // never destroyed: workers may outlive static objects
    return *lines;
}

// Serves for one run. The line and the request are held by reference, and libcurl reads the
// address list of headers and the body of a Post in place, so all of them must stay until run()
// has returned.
class Exchange {
public:
    Exchange(Line& line, const WebRequest& request, WebTransfer::State* watcher) :
        line_(line), request_(request), watcher_(watcher) {}
    ~Exchange() { curl_slist_free_all(headers_); }

    // Drives the transfer on the calling thread until it ends or one of the two tokens asks to
    // stop.
    WebAnswer run(std::stop_token leaving) {
        prepare();
        std::atomic<bool> aborted = false;
        auto abort = [&] {
            aborted = true;
            curl_multi_wakeup(line_.multi);
        };
        // Stands if the loop is left by an abort, for then libcurl has no message about the end of
        // the transfer.
        CURLcode result = CURLE_ABORTED_BY_CALLBACK;
        {
            // A token that is already stopped calls abort right here, and the loop does not begin.
            // The block ends before the line is used further: the destructors wait for a callback
            // that is still running, so none can touch the line after it has been given back.
            std::stop_callback atExit(leaving, abort);
            std::stop_callback atWish(request_.until, abort);
            curl_multi_add_handle(line_.multi, line_.easy);
            for (int running = 1; !aborted;) {
                curl_multi_perform(line_.multi, &running);
                if (!running) break;
                // Sleeps until there is something to do on the connection, for a second at most.
                // The wake-up in abort ends the sleep early, from whichever thread it comes.
                curl_multi_poll(line_.multi, nullptr, 0, 1000, nullptr);
            }
        }
        int left = 0;
        if (CURLMsg* message = curl_multi_info_read(line_.multi, &left)) result = message->data.result;
        // An easy handle has to leave the multi handle before it can be added again, by the next
        // exchange on this line.
        curl_multi_remove_handle(line_.multi, line_.easy);
        return finish(result);
    }

private:
    template <class T> void set(CURLoption option, T value) { curl_easy_setopt(line_.easy, option, value); }

    void prepare() {
        // Also drops the pointers to the previous request and Exchange, which are gone by now.
        curl_easy_reset(line_.easy);  // keeps the connections
        set(CURLOPT_URL, request_.address.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L);  // an abort does not wait for a name look-up
        // An empty name switches off every proxy, including one set by environment variables.
        if (request_.direct || isThisMachine()) set(CURLOPT_PROXY, "");
        set(CURLOPT_CONNECTTIMEOUT_MS, long(request_.connectSeconds * 1000));
        if (request_.seconds > 0) {
            set(CURLOPT_TIMEOUT_MS, long(request_.seconds * 1000));
        } else {
            set(CURLOPT_LOW_SPEED_LIMIT, 1L);
            set(CURLOPT_LOW_SPEED_TIME, SilentSeconds);
        }
        for (auto& header : request_.headers) headers_ = curl_slist_append(headers_, header.c_str());
        prepareMethod();
        set(CURLOPT_HTTPHEADER, headers_);
        set(CURLOPT_HEADERFUNCTION, &Exchange::takeHeader);
        set(CURLOPT_HEADERDATA, this);
        set(CURLOPT_WRITEFUNCTION, &Exchange::takeBody);
        set(CURLOPT_WRITEDATA, this);
    }

    // Redirections are followed for Get and Head only. A Post gets the 3xx answer itself, as
    // following it would mean another request.
    void prepareMethod() {
        if (request_.method != WebRequest::Post) {
            set(CURLOPT_FOLLOWLOCATION, 1L);
            set(CURLOPT_MAXREDIRS, 5L);
            if (request_.method == WebRequest::Head) set(CURLOPT_NOBODY, 1L);
            return;
        }
        headers_ = curl_slist_append(headers_, "Expect:");  // or large bodies wait for a word of the server
        set(CURLOPT_POST, 1L);
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request_.body.size()));
        set(CURLOPT_POSTFIELDS, request_.body.data());
        set(CURLOPT_PREREQFUNCTION, &Exchange::allowOnce);
        set(CURLOPT_PREREQDATA, this);
    }

    bool isThisMachine() const {
        std::string_view host = request_.address;
        host.remove_prefix(std::min(host.size(), host.find("://") + 3));
        return host.starts_with("127.") || host.starts_with("localhost") || host.starts_with("[::1]");
    }

    // libcurl calls this before each sending of the request. When a kept connection breaks, it silently sends
    // it again on a new one, which would buy things twice.
    static int allowOnce(void* self, char*, char*, int, int) {
        // The first sending finds 0 and may go, the second finds 1 and is refused. That leaves
        // sent_ at 2, by which finish() tells a broken connection from an abort that was asked
        // for.
        return static_cast<Exchange*>(self)->sent_++ ? CURL_PREREQFUNC_ABORT : CURL_PREREQFUNC_OK;
    }

    // Gets one whole header line a call. Returning anything but count would make libcurl end the
    // transfer with an error.
    static size_t takeHeader(char* bytes, size_t, size_t count, void* self) {
        auto* e = static_cast<Exchange*>(self);
        std::string& headers = e->answer_.headers;
        std::string_view line(bytes, count);
        if (line.starts_with("HTTP/"))
            headers.clear(), e->headEnded_ = false;  // another behind a redirection
        if (line == "\r\n" || line == "\n") e->headEnded_ = true;
        headers.append(line);
        return count;
    }

    static size_t takeBody(char* bytes, size_t, size_t count, void* self) {
        auto* e = static_cast<Exchange*>(self);
        std::string& body = e->answer_.body;
        // The length is asked for with the first bytes, when the head is known; it is -1 if the
        // server did not tell. At most 64 MiB are reserved on the server's word, and a longer body
        // grows as it comes.
        if (body.empty()) {
            curl_easy_getinfo(e->line_.easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &e->length_);
            if (e->length_ > 0) body.reserve(size_t(std::min<curl_off_t>(e->length_, 64 << 20)));
        }
        body.append(bytes, count);
        if (e->watcher_ && e->length_ > 0)
            e->watcher_->progress = std::min(1.f, float(body.size()) / float(e->length_));
        return count;
    }

    // Any complete answer counts, a 404 too. Otherwise all that has arrived is thrown away, so
    // nobody takes half a body for a whole one. A result of CURLE_OK without a finished head is
    // reported as a broken connection.
    WebAnswer finish(CURLcode result) {
        long status = 0;
        curl_easy_getinfo(line_.easy, CURLINFO_RESPONSE_CODE, &status);
        if (result == CURLE_OK && status && headEnded_) {
            answer_.status = int(status);
        } else {
            bool broken = result == CURLE_ABORTED_BY_CALLBACK && sent_ > 1;
            answer_ = {.error = broken || !result ? "the connection broke" : curl_easy_strerror(result)};
        }
        return std::move(answer_);
    }

    Line& line_;
    const WebRequest& request_;
    WebTransfer::State* watcher_;
    WebAnswer answer_;
    curl_slist* headers_ = nullptr;
    curl_off_t length_ = -1;
    int sent_ = 0;
    bool headEnded_ = false;  // libcurl takes a head that is cut off for a whole answer
};

// Only exchanges with isAwaited are counted; Http::isBusy is true while it is above 0.
std::atomic<int> underWay = 0;
struct UnderWay {
    UnderWay() { ++underWay; }
    ~UnderWay() { --underWay; }
};

WebAnswer exchange(const WebRequest& request, WebTransfer::State* watcher = nullptr) {
    auto leaving = Workers::leaving();
    if (leaving.stop_requested()) return {.error = "the game is being left"};
    std::optional<UnderWay> counted;
    if (request.isAwaited) counted.emplace();
    auto line = lines().take();
    // The Exchange is a temporary, gone at the end of this statement, so the line goes back with
    // nobody using it.
    auto answer = Exchange(*line, request, watcher).run(leaving);
    lines().give(std::move(line));
    return answer;
}

}

bool Http::isBusy() { return underWay; }

WebAnswer Http::send(const WebRequest& request) {
    // Lives until exchange() has returned, so other threads can run game code during the wait.
    GameLock::Release turn;
    return exchange(request);
}

void Http::sendInBackground(WebRequest request, Action<void(const WebAnswer&)> done) {
    Workers::run([request = std::move(request), done = std::move(done)]() mutable {
        // The wait comes before the lock is taken, or the game would stand still for as long as
        // the server takes.
        auto answer = exchange(request);
        GameLock::Hold hold;
        // Moved into a local that is declared after the lock and so destroyed before it: what the
        // callback holds is let go under the game lock, even when it is not called.
        auto callback = std::exchange(done, nullptr);
        if (callback && !Workers::leaving().stop_requested()) callback(answer);
    });
}

WebTransfer::WebTransfer(WebRequest request) :
    state_(std::make_shared<State>()), startFrame_(World::exists() ? World::get().frameCount() : 0) {
    // Replaces a token that the caller may have set; this transfer is stopped through abort()
    // only. The worker shares the state, so it can finish after the WebTransfer is gone.
    request.until = state_->abort.get_token();
    Workers::run([state = state_, request = std::move(request)] {
        state->answer = exchange(request, state.get());
        if (state->answer.isAnswered()) state->progress = 1;
        // Must come last: once it is set, other threads read the answer without a lock.
        state->done = true;
    });
}

WebTransfer::~WebTransfer() { abort(); }
void WebTransfer::abort() { state_->abort.request_stop(); }
float WebTransfer::progress() const { return state_->progress; }
bool WebTransfer::isDone() const {
    return state_->done && !(World::exists() && World::get().frameCount() == startFrame_);
}

const WebAnswer& WebTransfer::answer() const {
    static const WebAnswer none;
    return isDone() ? state_->answer : none;
}

// Gives the first line that fits, as a view into headers, valid only as long as these are
// unchanged. With "Content-Type: text/html\r\n" the name "content-type" finds "text/html". The
// length is checked first, so that the look at the colon stays within the line.
std::string_view WebAnswer::header(std::string_view name) const {
    std::string_view rest = headers;
    while (!rest.empty()) {
        std::string_view line = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(rest.size(), line.size() + 1));
        if (line.size() <= name.size() || line[name.size()] != ':' ||
            strncasecmp(line.data(), name.data(), name.size()) != 0)
            continue;
        line.remove_prefix(name.size() + 1);
        while (!line.empty() && (line.front() == ' ' || line.front() == '\t')) line.remove_prefix(1);
        while (!line.empty() && (line.back() == ' ' || line.back() == '\r')) line.remove_suffix(1);
        return line;
    }
    return {};
}

std::string escapedForAddress(std::string_view text) {
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string escaped;
    // Works byte by byte: a space, 0x20, becomes %20, and a letter of two bytes in UTF-8 becomes
    // two groups. The type must be unsigned, or bytes from 128 on would give negative indices into
    // digits.
    for (unsigned char c : text)
        if ((c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' ||
            c == '_' || c == '.' || c == '~')
            escaped += char(c);
        else
            escaped.append({'%', digits[c >> 4], digits[c & 15]});
    return escaped;
}

}
