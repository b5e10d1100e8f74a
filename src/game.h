#pragma once
#include "core/Random.h"
#include "core/Values.h"

// Game code speaks the values of `core` and the classes of `engine` without a prefix.
namespace engine {}
namespace game {
using namespace core;
using namespace engine;
using core::random;  // not that of the C library
}
