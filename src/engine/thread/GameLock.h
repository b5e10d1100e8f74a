#pragma once
#include <cstdint>
#include <mutex>

// One thread at a time runs game code. That is why records, messages and references need no locks of their
// own. The main thread holds the game lock for a frame, a worker while it is inside game code, and whoever
// waits for anything (the network, a sleep, another lock, a future) gives it back meanwhile. After any wait
// everything may have changed: look again.
namespace engine {

class GameLock {
public:
    // Held while a piece of game code runs. Nests.
    class Hold {
    public:
        Hold();
        ~Hold();
        Hold(const Hold&) = delete;
    };
    // Gives the lock back around something that blocks. Does nothing where the thread does not hold it.
    class Release {
    public:
        Release();
        ~Release();
        Release(const Release&) = delete;

    private:
        int depth_;
        uint64_t since_;
    };

    // Stands for game code that another thread will run later: objects destroyed meanwhile keep their memory
    // until this goes, as if that thread had already come in.
    class Booking {
    public:
        Booking();
        ~Booking();
        Booking(const Booking&) = delete;

    private:
        uint64_t since_;
    };

    // For a long wait, under the lock, of a worker that has only counted references: objects destroyed
    // meanwhile do not keep their memory for it.
    class Detachment {
    public:
        Detachment();
        ~Detachment();
        Detachment(const Detachment&) = delete;
    };

    // Gives everyone who waits now a turn; the main thread does this after each frame.
    static void letOthersIn();
    static bool isHeld();  // by this thread

    // Destroyed objects keep their memory while a worker that was inside game code at that time still is:
    // a moment is over once every worker has entered game code after it.
    static uint64_t newMoment();
    static bool isOver(uint64_t moment);
};

// A lock of game code itself, such as the one that lets only one purchase run at a time. Recursive. Waiting
// for it gives the game lock back, so two calls cannot block each other.
class GameMutex {
public:
    void lock();
    void unlock() { mutex_.unlock(); }

private:
    std::recursive_mutex mutex_;
};

}
