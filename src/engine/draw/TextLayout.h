#pragma once
#include "engine/draw/Color.h"
#include <glm/vec2.hpp>
#include <vector>

namespace engine {

// How a text is set. Lengths are units of the design.
struct TextStyle {
    int family = 0;  // of Fonts::family
    float size = 28;
    float smallest = 0;  // above 0: the text shrinks to this size at most, to fit its room
    float spacing = 0;   // between letters
    bool wrap = false;
    bool tags = true;  // understands <b>, <color=#rrggbb>, <size=20>, <icon=name> and their ends
};

// A text set into lines, ready to be drawn. Written from left to right, right to left or mixed; the order of
// lines and letters here is the one on the screen.
struct TextLayout {
    struct Glyph {
        uint32_t id;      // in its face
        uint32_t source;  // the byte of the text it comes from
        float x, y;       // from the start of its line
        float advance;
    };
    struct Run {  // letters that look alike
        int face;
        float size;
        bool colored;  // by a tag
        Color color;
        bool rightToLeft;
        uint32_t begin, end;  // glyphs
    };
    struct Line {
        float width, ascent, height;
        bool rightToLeft;
        uint32_t begin, end;  // runs
    };
    std::vector<Glyph> glyphs;
    std::vector<Run> runs;
    std::vector<Line> lines;
    float width = 0, height = 0;
    float scale = 1;  // below 1 where the text had to shrink

    // Where a typing mark stands that lies before this byte of the text: from the start of the line.
    glm::vec2 markBefore(size_t byte) const;
};

}
