#include "server/HttpServer.h"
#include "server/Connections.h"
#include "server/Limits.h"
#include "server/hub/Hub.h"
#include <poll.h>

namespace server {

namespace {

// The library bounds only a body that tells its length: not one in chunks, nor a line or a list of headers.
class BoundedStream : public httplib::Stream {
public:
    BoundedStream(Stream& inner, std::atomic<bool>& isSilent) : inner_(inner), isSilent_(isSilent) {}
    bool isSpent() const { return read_ > LargestRequest; }

    ssize_t read(char* bytes, size_t size) override {
        ssize_t got = isSpent() ? -1 : silently([&] { return inner_.read(bytes, size); });
        if (got > 0) read_ += size_t(got);
        return got;
    }
    ssize_t write(const char* bytes, size_t size) override {
        return silently([&] { return inner_.write(bytes, size); });
    }
    bool is_readable() const override { return inner_.is_readable(); }
    bool is_writable() const override { return inner_.is_writable(); }
    void get_remote_ip_and_port(std::string& ip, int& port) const override {
        inner_.get_remote_ip_and_port(ip, port);
    }
    void get_local_ip_and_port(std::string& ip, int& port) const override {
        inner_.get_local_ip_and_port(ip, port);
    }
    socket_t socket() const override { return inner_.socket(); }

private:
    ssize_t silently(auto exchange) {
        isSilent_ = true;
        ssize_t size = exchange();
        isSilent_ = false;
        return size;
    }
    Stream& inner_;
    std::atomic<bool>& isSilent_;
    size_t read_ = 0;
};

}

HttpServer::HttpServer() {
    set_tcp_nodelay(true);
    // The library would also let a second server share the port, and each would get half of the requests.
    set_socket_options([](socket_t socket) {
        int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    set_payload_max_length(LargestBody);
    new_task_queue = [this] { return new Connections([this] { endLongestSilence(); }); };
}

int HttpServer::bindTo(int port) {
    if (!port)
        port = bind_to_any_port("127.0.0.1");
    else if (!bind_to_port("127.0.0.1", port))
        throw std::runtime_error("port " + std::to_string(port) + " is taken");
    ::listen(svr_sock_,
             SOMAXCONN);  // after a restart all games come back at once; the library lets five wait
    return port;
}

void HttpServer::endLongestSilence() {
    std::lock_guard hold(lock_);
    if (lines_.empty()) return;
    auto line = std::ranges::find_if(lines_, &Line::isSilent);
    if (line == lines_.end()) line = lines_.begin();  // all wait for news of the hub, this one for longest
    shutdown(line->socket, SHUT_RDWR);                // which wakes its thread
    line->isSilent = false;
    lines_.splice(lines_.end(), lines_, line);
}

bool HttpServer::waitForRequest(std::list<Line>::iterator line) {
    constexpr int Patience = 600'000;  // milliseconds
    size_t count;
    {
        std::lock_guard hold(lock_);
        lines_.splice(lines_.end(), lines_, line);
        line->isSilent = true;
        count = size_t(std::ranges::count_if(lines_, &Line::isSilent));
    }
    if (count > MostSilent) endLongestSilence();
    pollfd wanted{.fd = line->socket, .events = POLLIN};
    int ready;
    while ((ready = poll(&wanted, 1, Patience)) < 0 && errno == EINTR) {
    }
    std::lock_guard hold(lock_);
    lines_.splice(lines_.end(), lines_, line);  // for its request it has as long as a new one
    return ready > 0;
}

// The library's own looks for the next request a hundred times a second.
bool HttpServer::process_and_close_socket(socket_t socket) {
    std::unique_lock hold(lock_);
    auto line = lines_.emplace(lines_.end(), socket);
    hold.unlock();
    auto markAbandoned = [&](httplib::Request& request) {
        pollfd line{.fd = socket, .events = POLLRDHUP};
        if (poll(&line, 1, 0) > 0) request.set_header(Hub::Abandoned, "yes");
    };
    auto answerOne = [&](httplib::Stream& stream) {
        BoundedStream bounded(stream, line->isSilent);
        bool isClosed = false;
        return process_request(bounded, false, isClosed, markAbandoned) && !isClosed && !bounded.isSpent();
    };
    while (svr_sock_ != INVALID_SOCKET && waitForRequest(line) &&
           httplib::detail::process_client_socket(socket, read_timeout_sec_, read_timeout_usec_,
                                                  write_timeout_sec_, write_timeout_usec_, answerOne)) {
    }
    hold.lock();
    lines_.erase(line);
    hold.unlock();
    shutdown(socket, SHUT_RDWR);
    close(socket);
    return true;
}

std::string httpDate(core::DateTime time) {
    char text[64];
    time_t seconds = time_t(time.unixSeconds());
    tm parts{};
    std::strftime(text, sizeof text, "%a, %d %b %Y %H:%M:%S GMT", gmtime_r(&seconds, &parts));
    return text;
}

}
