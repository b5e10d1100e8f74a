/*
 * Runs work on a pool of threads that grows when more work waits than threads are idle, and
 * shrinks only in finish. run queues the work, runThread takes it in order, and `unfinished`
 * counts what is queued or running, so that waitUntilIdle can wake at zero. The pool's lock guards
 * the queue, the idle count and the thread list; the work itself runs outside it.
 */
#include "engine/thread/Workers.h"
#include "engine/Log.h"
#include "engine/thread/GameLock.h"
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

namespace {

struct Pool {
    std::mutex lock;
    std::condition_variable wake;
    std::deque<std::function<void()>> waiting;
    size_t idle = 0;
    std::atomic<int> unfinished = 0;
    std::condition_variable finished;
    std::vector<std::thread> threads;
    std::stop_source leaving;

    ~Pool() { Workers::finish(); }
};

Pool& pool() {
    static Pool pool;
    return pool;
}

void runThread() {
    Pool& p = pool();
    std::unique_lock lock(p.lock);
    for (;;) {
        ++p.idle;
        p.wake.wait(lock, [&] { return !p.waiting.empty() || p.leaving.stop_requested(); });
        --p.idle;
        // The queue is empty here only after a stop was requested: work still queued is run first
        // and has to notice the stop itself.
        if (p.waiting.empty()) return;
        auto work = std::move(p.waiting.front());
        p.waiting.pop_front();
        lock.unlock();
        guarded("worker", work);
        // Destroys what the work captured before it is counted off, and outside the lock, as those
        // destructors may run code that needs the pool.
        work = nullptr;
        lock.lock();
        if (--p.unfinished == 0) p.finished.notify_all();
    }
}

}

void Workers::run(std::function<void()> work) {
    Pool& p = pool();
    std::lock_guard lock(p.lock);
    p.waiting.push_back(std::move(work));
    ++p.unfinished;
    // A thread that was notified but has not woken yet still counts as idle, hence the comparison
    // with the whole queue: 1 idle and 2 waiting start another thread.
    if (p.idle < p.waiting.size()) p.threads.emplace_back(runThread);
    p.wake.notify_one();
}

void Workers::runLasting(std::function<void()> work) {
    run([work = std::move(work)] {
        Pool& p = pool();
        {
            std::lock_guard lock(p.lock);
            if (--p.unfinished == 0) p.finished.notify_all();
        }
        guarded("worker", work);
        ++p.unfinished;  // its end counts it off again
    });
}

bool Workers::waitUntilIdle(double seconds) {
    Pool& p = pool();
    if (p.unfinished == 0) return true;
    GameLock::Release turn;
    std::unique_lock lock(p.lock);
    return p.finished.wait_for(lock, std::chrono::duration<double>(seconds),
                               [&] { return p.unfinished == 0; });
}

std::stop_token Workers::leaving() {
    Pool& p = pool();
    std::lock_guard lock(p.lock);
    return p.leaving.get_token();
}

void Workers::finish() {
    GameLock::Release turn;
    Pool& p = pool();
    std::unique_lock lock(p.lock);
    std::stop_source leaving = p.leaving;
    // request_stop runs the registered stop callbacks on this thread, and one that needed the
    // pool's lock would block if it were still held.
    lock.unlock();
    leaving.request_stop();
    lock.lock();
    p.wake.notify_all();
    while (!p.threads.empty()) {  // work that ends may start more
        auto threads = std::exchange(p.threads, {});
        lock.unlock();
        for (auto& thread : threads) thread.join();
        lock.lock();
    }
    // A fresh source lets later work run, while tokens handed out before stay stopped.
    p.leaving = {};
}

void Workers::sleep(double seconds) {
    GameLock::Release turn;
    std::mutex lock;
    std::condition_variable_any wake;
    std::unique_lock guard(lock);
    wake.wait_for(guard, leaving(), std::chrono::duration<double>(seconds), [] { return false; });
}

}
