#include "engine/draw/Area.h"
#include <cmath>

namespace engine {

Placement Placement::turned(float degrees) {
    float angle = degrees * 0.017453292f, c = std::cos(angle), s = std::sin(angle);
    return {{c, s}, {-s, c}, {0, 0}};
}

Placement Placement::inverse() const {
    float area = right.x * up.y - right.y * up.x;
    if (area == 0) return {{0, 0}, {0, 0}, {0, 0}};
    Placement back{{up.y / area, -right.y / area}, {-up.x / area, right.x / area}, {0, 0}};
    back.at = -back(at);
    return back;
}

}
