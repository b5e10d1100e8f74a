#pragma once
#include "engine/draw/GlHandle.h"
#include <unordered_map>
#include <vector>

struct FT_FaceRec_;
struct FT_LibraryRec_;

namespace engine {

class Fonts;

// All letters that are on the screen, each drawn once (FreeType) into one picture. When it is full, it is
// cleared and filled anew.
class GlyphAtlas {
public:
    static constexpr int Size = 2048, Phases = 4;  // letters stand on quarters of a pixel

    explicit GlyphAtlas(const Fonts& fonts);
    ~GlyphAtlas();

    struct Entry {
        int16_t left = 0, top = 0, width = 0, height = 0;  // pixels from the pen; nothing to draw if 0 wide
        int16_t x = 0, y = 0;                              // in the picture
    };
    // The pixel size is rounded to quarters. Null if the picture is full: draw what refers to it, then
    // `clear`.
    const Entry* find(int face, uint32_t glyph, float pixels, int phase);
    void clear();
    uint32_t texture() const { return texture_.name(); }

private:
    FT_FaceRec_* open(int face);
    bool place(Entry& entry);

    const Fonts& fonts_;
    FT_LibraryRec_* library_ = nullptr;
    std::vector<FT_FaceRec_*> faces_;
    std::unordered_map<uint64_t, Entry> entries_;
    GlHandle texture_;
    int penX_ = 0, penY_ = 0, rowHeight_ = 0;
};

}
