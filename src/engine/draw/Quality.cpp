#include "engine/draw/Quality.h"
#include <algorithm>

namespace engine {

// Where the processor draws, four samples take two and a half times as long as one.
int Quality::levelFor(const std::string& graphicsName) {
    for (auto* software : {"llvmpipe", "softpipe", "SwiftShader"})
        if (graphicsName.find(software) != graphicsName.npos) return 1;
    return 3;
}

Quality Quality::level(int level) {
    Quality q;
    switch (std::clamp(level, 0, Levels - 1)) {
    case 0:
        return {.resolution = .5f,
                .samples = 1,
                .shadowSize = 1024,
                .shadowSoftness = 1,
                .fineSurfaces = false,
                .glow = false,
                .focus = false,
                .reflections = false,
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
        q.resolution = 2;
        q.shadowSoftness = 4;
        q.creases = true;
        q.detail = 4;
        return q;
    }
}

}
