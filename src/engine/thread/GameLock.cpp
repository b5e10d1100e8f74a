#include "engine/thread/GameLock.h"
#include <algorithm>
#include <condition_variable>
#include <deque>
#include <vector>

namespace engine {

namespace {

struct Waiter {
    std::condition_variable wake;
    bool turn = false;
};

std::mutex mutex;
std::deque<Waiter*> queue;  // a plain mutex would let a busy main loop starve the workers
bool taken = false;
uint64_t moment = 1;
std::vector<uint64_t> entered;  // for each thread inside game code, the moment at which it came in

thread_local int depth = 0;
thread_local uint64_t since = 0;  // the moment of this thread's outermost Hold

void take() {
    std::unique_lock lock(mutex);
    if (!taken) {
        taken = true;
        return;
    }
    Waiter me;
    queue.push_back(&me);
    me.wake.wait(lock, [&] { return me.turn; });
}

// Hands the lock to whoever has waited longest.
void give() {
    std::lock_guard lock(mutex);
    if (queue.empty()) {
        taken = false;
        return;
    }
    Waiter* next = queue.front();
    queue.pop_front();
    next->turn = true;
    next->wake.notify_one();
}

}

GameLock::Hold::Hold() {
    if (depth++) return;
    take();
    std::lock_guard lock(mutex);
    since = moment;
    entered.push_back(since);
}

GameLock::Hold::~Hold() {
    if (--depth) return;
    {
        std::lock_guard lock(mutex);
        entered.erase(std::find(entered.begin(), entered.end(), since));
    }
    give();
}

GameLock::Release::Release() : depth_(depth), since_(since) {
    if (!depth_) return;
    depth = 0;
    give();
}

GameLock::Release::~Release() {
    if (!depth_) return;
    take();
    depth = depth_;
    since = since_;
}

GameLock::Booking::Booking() {
    std::lock_guard lock(mutex);
    entered.push_back(since_ = moment);
}

GameLock::Booking::~Booking() {
    std::lock_guard lock(mutex);
    entered.erase(std::find(entered.begin(), entered.end(), since_));
}

static void moveEntry(uint64_t to) {
    if (!depth) return;
    *std::find(entered.begin(), entered.end(), since) = to;
    since = to;
}

GameLock::Detachment::Detachment() {
    std::lock_guard lock(mutex);
    moveEntry(UINT64_MAX);
}

GameLock::Detachment::~Detachment() {
    std::lock_guard lock(mutex);
    moveEntry(moment);
}

void GameLock::letOthersIn() { Release turn; }

bool GameLock::isHeld() { return depth > 0; }

uint64_t GameLock::newMoment() {
    std::lock_guard lock(mutex);
    // The caller itself is between two pieces of game code: it holds on to nothing from before.
    moveEntry(++moment);
    return moment;
}

bool GameLock::isOver(uint64_t when) {
    std::lock_guard lock(mutex);
    return std::none_of(entered.begin(), entered.end(), [&](uint64_t m) { return m <= when; });
}

void GameMutex::lock() {
    if (mutex_.try_lock()) return;
    GameLock::Release turn;
    mutex_.lock();
}

}
