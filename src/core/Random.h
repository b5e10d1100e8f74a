#pragma once
#include <cstdint>

namespace core {

// The one source of random numbers. Seeded from outside, a whole run repeats itself.
class Random {
public:
    explicit Random(uint64_t seed) { this->seed(seed); }
    void seed(uint64_t seed);
    uint64_t next();

    int range(int from, int to);        // without `to`; equal bounds give that bound
    float range(float from, float to);  // with both ends; the bounds may be reversed
    double unit();                      // 0 to 1, without 1

private:
    uint64_t state_[4];
};

// Used by all game code; only one thread at a time runs that.
Random& random();

}
