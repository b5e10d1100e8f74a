#pragma once
#include "core/Outline.h"
#include "engine/draw/Color.h"
#include <cstdint>
#include <glm/vec2.hpp>
#include <vector>

namespace engine {

// Shapes of flat colour over each other, for signs and flags; sharp at any size. The lines of content, with
// places and sizes in parts of the picture, from its middle, y up:
//     Shape at=0,-.25 size=1,.5 color=#c8392f                 a rectangle
//     Disc size=.4,.6 color=#efeadb
//     Star at=.2,.1 size=.3,.45 color=#eebb45 repeat=3 step=.1,0
//     Polygon points="0,.4 .3,-.3 -.3,-.3" top=#ffe9b4 bottom=#94601c
class FlatDrawing {
public:
    struct Shape {
        std::vector<glm::vec2> corners;  // may bend inwards
        Color top, bottom;               // of the shape, with all between them
    };
    std::vector<Shape> shapes;

    static bool isShape(std::string_view word);
    void read(const core::Outline& line, std::string_view file, core::Problems& problems);
    // Red, green, blue, opacity; top row first.
    std::vector<uint8_t> pixels(glm::ivec2 size) const;
};

}
