#pragma once
#include <cstdint>

namespace engine {

// How much of a surface shows, from nothing (0) to all (1): health bars, countdowns.
struct Fill {
    enum class Way : uint8_t { Right, Left, Up, Down, Clockwise, CounterClockwise };
    Way way = Way::Right;
    float part = 1;
};

}
