#pragma once
#include <httplib.h>
#include <thread>

// A web server on a free port of this machine, which answers as a test tells it.
class WebServer : public httplib::Server {
public:
    explicit WebServer(int port = 0) : port_(port) {
        set_tcp_nodelay(true);
        set_keep_alive_timeout(1);  // how long its end may take
        set_keep_alive_max_count(1'000'000);
        new_task_queue = [] { return new httplib::ThreadPool(64); };  // a kept connection holds a thread
        // Only this: else a second server takes over half of the connections.
        set_socket_options([](socket_t socket) {
            int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        if (!port_)
            port_ = bind_to_any_port("127.0.0.1");
        else if (!bind_to_port("127.0.0.1", port_))
            throw std::runtime_error("the port is taken");
    }
    void start() {
        thread_ = std::thread([this] { listen_after_bind(); });
        while (!is_running()) std::this_thread::yield();
    }
    void finish() {
        stop();
        if (thread_.joinable()) thread_.join();
    }
    ~WebServer() override { finish(); }
    std::string address(std::string_view path = "/") const {
        return "http://127.0.0.1:" + std::to_string(port_) + std::string(path);
    }

    int port() const { return port_; }

private:
    int port_;
    std::thread thread_;
};
