#pragma once
#include "engine/scene/World.h"
#include "engine/thread/GameLock.h"
#include <chrono>
#include <thread>

// Lets the world run, and workers in between, until something is true; false after `seconds` of real time, of
// which a busy machine needs many. The test holds the game lock, as the main thread does.
template <class F> bool framesUntil(F condition, double seconds = 60) {
    auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        engine::World::get().runFrame(0.02);
        engine::GameLock::Release turn;
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return true;
}
