#pragma once
#include <cstdint>

namespace core {

// The whole part of a number. What no int can hold gives 0, as after a division by 0.
constexpr int truncated(double number) {
    return number > double(INT32_MIN) - 1 && number < double(INT32_MAX) + 1 ? int(number) : 0;
}

}
