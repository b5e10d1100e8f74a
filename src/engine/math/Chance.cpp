/*
 * Keeps an optional seed and restarts both random sources from it; without one they simply run on.
 */
#include "engine/math/Chance.h"
#include <random>

namespace engine {

static std::optional<uint64_t> fixedSeed;

core::Random& lookRandom() {
    static core::Random looks{std::random_device{}()};
    return looks;
}

void setSeed(std::optional<uint64_t> seed) {
    fixedSeed = seed;
    restartChance();
}

void restartChance() {
    if (!fixedSeed) return;
    core::random().seed(*fixedSeed);
    // Inverted, so that the two sources start from different seeds.
    lookRandom().seed(~*fixedSeed);
}

}
