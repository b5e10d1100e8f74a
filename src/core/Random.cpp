/*
 * Turns one 64-bit seed into four words of state, steps them for each number and scales the
 * results into ranges. The same seed and order of calls give the same numbers, so one more draw
 * shifts those that follow.
 */
#include "core/Random.h"
#include <bit>
#include <random>

namespace core {

// The xoshiro256** generator, its state filled by splitmix64.
void Random::seed(uint64_t seed) {
    for (auto& s : state_) {
        seed += 0x9E3779B97F4A7C15ULL;
        uint64_t z = seed;
        z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9ULL;
        z = (z ^ z >> 27) * 0x94D049BB133111EBULL;
        s = z ^ z >> 31;
    }
}

uint64_t Random::next() {
    uint64_t result = std::rotl(state_[1] * 5, 7) * 9, t = state_[1] << 17;
    state_[2] ^= state_[0];
    state_[3] ^= state_[1];
    state_[1] ^= state_[2];
    state_[0] ^= state_[3];
    state_[2] ^= t;
    state_[3] = std::rotl(state_[3], 45);
    return result;
}

int Random::range(int from, int to) {
    if (from == to) return from;
    // As in the forward case, `from` is possible and `to` is not: range(5, 2) gives 3, 4 or 5. The
    // 64-bit difference cannot overflow.
    if (from > to) return to + 1 + int(uint64_t(unit() * double(int64_t(from) - to)));
    return int(from + int64_t(unit() * double(int64_t(to) - from)));
}

float Random::range(float from, float to) {
    // The top 24 bits divided by 2^24 - 1 reach both 0 and 1.
    float fraction = float(next() >> 40) / float((1 << 24) - 1);
    return from + (to - from) * fraction;
}

double Random::unit() { return double(next() >> 11) * 0x1p-53; }

Random& random() {
    static Random shared{std::random_device{}()};
    return shared;
}

}
