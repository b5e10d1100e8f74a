/*
 * Gives each connection to an idle thread or starts another; `lock_` guards the queue and the idle
 * count, and is let go while a connection is served.
 */
#include "server/Connections.h"

namespace server {

void Connections::enqueue(std::function<void()> talk) {
    std::lock_guard hold(lock_);
    waiting_.push_back(std::move(talk));
    // A woken thread counts as idle until it holds the lock, so with one idle, a second waiting
    // connection needs a new thread.
    if (waiting_.size() <= idle_) return changed_.notify_one();
    try {
        threads_.emplace_back([this] { serve(); });
    } catch (const std::system_error&) {
        endOne_();  // its thread takes this one
    }
}

void Connections::serve() {
    std::unique_lock hold(lock_);
    while (true) {
        ++idle_;
        changed_.wait(hold, [this] { return !waiting_.empty() || isEnding_; });
        --idle_;
        if (waiting_.empty()) return;
        auto talk = std::move(waiting_.front());
        waiting_.pop_front();
        hold.unlock();
        talk();
        hold.lock();
    }
}

void Connections::shutdown() {
    {
        std::lock_guard hold(lock_);
        isEnding_ = true;
    }
    changed_.notify_all();
    for (auto& thread : threads_) thread.join();
}

}
