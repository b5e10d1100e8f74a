#pragma once
#include "engine/ui/Sprite.h"
#include <vector>

namespace engine {

class World;

// Pictures of baked light, which renderers name by their place here (_LightMap, _LightMapArea). They are only
// kept: all light is worked out while drawing. A part of the world.
struct LightMaps {
    explicit LightMaps(World&) {}

    bool directional = true;
    std::vector<Ref<Sprite>> pictures;
};

}
