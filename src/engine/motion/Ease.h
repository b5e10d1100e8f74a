#pragma once
#include "core/Members.h"

namespace engine {

// How a movement is spread over its time: In starts slowly, Out ends slowly, InOut does both.
ENUM(Ease, uint8_t, Linear, InQuadratic, OutQuadratic, InOutQuadratic, InSine, OutSine, InOutSine,
     InExponential, OutExponential, InOutExponential, InBack, OutBack, InOutBack, Spring);

// The part of the way (0 to 1, beyond it for Back and Spring) at a part of the time.
float eased(Ease ease, float part);

}
