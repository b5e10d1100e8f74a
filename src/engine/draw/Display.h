#pragma once

namespace engine {

// How the player wants the game drawn. Settings screens write it; the main loop, cameras and sceneries obey.
struct Display {
    int qualityLevel = 1;   // 0 low, 1 normal, 2 high
    int samples = 0;        // for smooth edges: 0 or 2
    float frameRate = 60;   // as many frames a second, if the machine can
    float restingRate = 0;  // no more than these while nobody touches anything; 0: no limit
};

inline Display& display() {
    static Display display;
    return display;
}

}
