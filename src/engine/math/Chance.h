#pragma once
#include "core/Random.h"
#include <optional>

namespace engine {

// Chance for what only shows or sounds: sparks, tips, the pitch of a shot. How often it is asked changes
// nothing in the rules, which draw from core::random().
core::Random& lookRandom();
template <class Choices> auto pickForLooks(const Choices& choices) {
    return choices[lookRandom().range(0, int(choices.size()))];
}

// With a seed a run repeats itself; none: it does not.
void setSeed(std::optional<uint64_t> seed);
// In a run with a seed, both sources begin anew, so that what follows does not depend on how long loading or
// a server took before. Each change of scene does it, too.
void restartChance();

}
