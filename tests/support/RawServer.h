#pragma once
#include <atomic>
#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// A server that answers with bytes as they are written, for answers that no proper server gives: cut off, far
// too late, nonsense. Each connection gets a thread.
class RawServer {
public:
    class Connection {
    public:
        explicit Connection(int socket) : socket_(socket) {}
        // The next request, head and body; empty once the client has gone.
        std::string read();
        void write(std::string_view bytes);

    private:
        int socket_;
    };

    // When `talk` returns, the connection is cut.
    explicit RawServer(std::function<void(Connection&)> talk);
    ~RawServer();
    std::string address(std::string_view path = "/") const;
    std::atomic<int> connections = 0;

private:
    void accept();
    std::function<void(Connection&)> talk_;
    int listener_, port_;
    std::mutex lock_;
    std::vector<int> sockets_;
    std::vector<std::thread> talkers_;
    std::thread thread_;
};
