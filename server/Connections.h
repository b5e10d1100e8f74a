#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <httplib.h>
#include <mutex>
#include <thread>

namespace server {

// A thread for each open connection, as many as it takes; one whose connection has ended waits for the next.
class Connections : public httplib::TaskQueue {
public:
    // `endOne` is to end some connection: the machine allows no more threads.
    explicit Connections(std::function<void()> endOne) : endOne_(std::move(endOne)) {}
    void enqueue(std::function<void()> talk) override;
    void shutdown() override;

private:
    void serve();
    std::function<void()> endOne_;
    std::mutex lock_;
    std::condition_variable changed_;
    std::deque<std::function<void()>> waiting_;
    std::vector<std::thread> threads_;
    size_t idle_ = 0;
    bool isEnding_ = false;
};

}
