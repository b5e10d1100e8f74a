#include "engine/motion/Ease.h"
#include <cmath>

namespace engine {

static constexpr float Pi = 3.1415927f;

// The first half of each family; Out is its mirror image, InOut both halves.
static float startSlowly(Ease in, float t) {
    switch (in) {
    case Ease::InQuadratic:
        return t * t;
    case Ease::InSine:
        return 1 - std::cos(t * Pi / 2);
    case Ease::InExponential:
        return std::pow(2.f, 10 * (t - 1));
    default: {  // back: swings out by a tenth of the way first
        constexpr float swing = 1.70158f;
        return t * t * ((swing + 1) * t - swing);
    }
    }
}

// A spring that swings past its end by an eighth of the way and settles.
static float spring(float t) { return 1 - std::pow(1 - t, 3.5f) * std::cos(2 * Pi * t); }

float eased(Ease ease, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    if (ease == Ease::Linear) return t;
    if (ease == Ease::Spring) return spring(t);
    int place = int(ease) - int(Ease::InQuadratic);
    Ease in = Ease(int(ease) - place % 3);
    switch (place % 3) {
    case 0:
        return startSlowly(in, t);
    case 1:
        return 1 - startSlowly(in, 1 - t);
    default:
        return t < 0.5f ? startSlowly(in, 2 * t) / 2 : 1 - startSlowly(in, 2 - 2 * t) / 2;
    }
}

}
