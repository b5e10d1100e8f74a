#pragma once
#include "core/Values.h"

// Game code speaks the values of `core` without a prefix.
namespace game {
using namespace core;
}
