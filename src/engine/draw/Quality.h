#pragma once
#include <string>

namespace engine {

// How much work a picture of a scene may cost. Widgets are not touched by this: they stay sharp.
struct Quality {
    float resolution = 1;      // of the scene against the screen; 2 for still pictures
    int samples = 4;           // for smooth edges; 1: smoothed afterwards, cheap but softer
    int shadowSize = 2048;     // of the picture that holds the shadows; 0: no shadows
    int shadowSoftness = 2;    // samples on each side of a square: 1 to 5
    bool fineSurfaces = true;  // uneven colours, and what surfaces mirror
    bool plain = false;        // light is worked out at corners, smoke comes ready: PlainShaders.h
    bool smoothEdges = true;   // where there is one sample
    bool glow = true;
    bool creases = false;     // dark corners (ambient occlusion), light edges
    bool focus = true;        // far and near things out of focus, where a view asks for it
    bool reflections = true;  // in water
    int pictureInterval = 1;  // pictures that cameras draw for widgets change only every so many frames
    float detail = 1;         // how far away things keep their small shapes

    static constexpr int Levels = 5;
    // Whether a device of this name has no graphics hardware.
    static bool isDrawnByProcessor(const std::string& graphicsName);
    // 0: weak machines, 3: a good one, 4: still pictures for menus and cards.
    static Quality level(int level);
    // For a still picture that a processor must draw between two frames.
    static Quality quickStill();
};

}
