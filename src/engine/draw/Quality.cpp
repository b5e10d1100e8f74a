/*
 * Fills in the settings for each level of quality, from weak machines up to still pictures, and
 * tells software renderers by their name. Fields that a level does not name keep the defaults of
 * the struct.
 */
#include "engine/draw/Quality.h"
#include <algorithm>

namespace engine {

bool Quality::isDrawnByProcessor(const std::string& graphicsName) {
    // Any part of the name may match, but upper and lower case count.
    for (auto* software : {"llvmpipe", "softpipe", "SwiftShader"})
        if (graphicsName.find(software) != graphicsName.npos) return true;
    return false;
}

// A little less than full detail, so that the shadows are those of coarser shapes: nobody sees it, and most
// of the time went into corners.
Quality Quality::quickStill() { return {.shadowSize = 1024, .shadowSoftness = 1, .detail = .9f}; }

// Levels out of range are clamped: -1 gives 0, 9 gives 4. Level 3 is the struct's defaults
// unchanged.
Quality Quality::level(int level) {
    Quality q;
    switch (std::clamp(level, 0, Levels - 1)) {
    case 0:
        return {.resolution = .75f,
                .samples = 1,
                .shadowSize = 1024,
                .shadowSoftness = 1,
                .fineSurfaces = false,
                .plain = true,
                .smoothEdges = false,
                .glow = false,
                .focus = false,
                .reflections = false,
                .pictureInterval = 2,
                .detail = .5f};
    case 1:
        return {.resolution = .667f,
                .samples = 1,
                .shadowSize = 1024,
                .shadowSoftness = 1,
                .glow = false,
                .focus = false,
                .reflections = false,
                .detail = .7f};
    case 2:
        return {.samples = 1, .shadowSoftness = 1, .reflections = false};
    case 3:
        return q;
    default:
        // Twice the width and height, so four times the pixels.
        q.resolution = 2;
        q.shadowSoftness = 4;
        q.creases = true;
        q.detail = 4;
        return q;
    }
}

}
