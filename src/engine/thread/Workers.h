#pragma once
#include <functional>
#include <stop_token>

namespace engine {

// Threads for work that waits or takes long. There are as many as are needed at once: a fixed number would
// lock up as soon as each of them waited for work that no other is left to do.
class Workers {
public:
    // From any thread. The work runs without the game lock; it takes it (GameLock::Hold) for game code.
    static void run(std::function<void()> work);
    // The same for work that goes on for as long as something is open: waitUntilIdle does not wait for it.
    static void runLasting(std::function<void()> work);

    // Asks all work to end, aborts what it waits for, and returns when it is over. The end of the World does
    // this before anything is destroyed. Afterwards new work can begin.
    static void finish();
    // Waits until no work is left, or for so long; says whether none is. Gives the game lock back meanwhile.
    static bool waitUntilIdle(double seconds);
    // Tells work that it should end.
    static std::stop_token leaving();

    // For game code on a worker: gives the game lock back meanwhile, and ends early when the game is left.
    static void sleep(double seconds);
};

}
