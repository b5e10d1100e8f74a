#pragma once
#include <httplib.h>
#include <thread>

// A web server on a free port of this machine, which answers as a test tells it.
class WebServer : public httplib::Server {
public:
    WebServer() {
        set_tcp_nodelay(true);
        set_keep_alive_timeout(1);  // how long its end may take
        set_keep_alive_max_count(1'000'000);
        new_task_queue = [] { return new httplib::ThreadPool(64); };  // a kept connection holds a thread
        port_ = bind_to_any_port("127.0.0.1");
    }
    void start() {
        thread_ = std::thread([this] { listen_after_bind(); });
        while (!is_running()) std::this_thread::yield();
    }
    ~WebServer() override {
        stop();
        if (thread_.joinable()) thread_.join();
    }
    std::string address(std::string_view path = "/") const {
        return "http://127.0.0.1:" + std::to_string(port_) + std::string(path);
    }

private:
    int port_;
    std::thread thread_;
};
