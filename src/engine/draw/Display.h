#pragma once
#include <algorithm>

namespace engine {

// How the player wants the game drawn. Settings screens write it; the main loop, cameras and sceneries obey.
struct Display {
    int qualityLevel = 1;  // 0 low, 1 normal, 2 high
    int samples = 0;       // for smooth edges: 0 or 2
    float frameRate = 60;  // as many frames a second, if the machine can
    float frameLimit = 0;  // and never more than these; 0: no limit

    float framesASecond() const { return frameLimit > 0 ? std::min(frameRate, frameLimit) : frameRate; }
};

inline Display& display() {
    static Display display;
    return display;
}

}
