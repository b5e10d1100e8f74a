/*
 * Reads three system clocks as milliseconds, so that subtracting an earlier reading tells what the
 * work in between cost.
 */
#include "engine/draw/Spent.h"
#include <ctime>

namespace engine {

Spent Spent::now() {
    auto read = [](clockid_t kind) {
        timespec time;
        clock_gettime(kind, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    return {read(CLOCK_MONOTONIC), read(CLOCK_PROCESS_CPUTIME_ID), read(CLOCK_THREAD_CPUTIME_ID)};
}

Spent Spent::operator-(const Spent& earlier) const {
    return {clock - earlier.clock, allCores - earlier.allCores, thisThread - earlier.thisThread};
}

// Each value is kept on its own, so the result may mix several measurements.
void Spent::keepLeast(const Spent& other) {
    clock = std::min(clock, other.clock);
    allCores = std::min(allCores, other.allCores);
    thisThread = std::min(thisThread, other.thisThread);
}

}
