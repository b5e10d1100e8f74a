/*
 * Draws letters with FreeType when they are first needed and copies them into one texture. find()
 * looks up face, glyph, size and phase; if they are new it renders the letter, place() seeks room
 * and the pixels are uploaded. clear() empties table and texture together, so pointers from
 * earlier calls of find() end with it.
 */
#include "engine/draw/GlyphAtlas.h"
#include "core/Fault.h"
#include "engine/draw/Fonts.h"
#include <GLES3/gl3.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace engine {

GlyphAtlas::GlyphAtlas(const Fonts& fonts) : fonts_(fonts) {
    if (FT_Init_FreeType(&library_)) throw core::Fault("FreeType does not start");
    texture_ = GlHandle::make(GlHandle::Kind::Texture);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture_.name());
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, Size, Size);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    clear();
}

GlyphAtlas::~GlyphAtlas() { FT_Done_FreeType(library_); }  // closes the faces too

void GlyphAtlas::clear() {
    entries_.clear();
    penX_ = penY_ = rowHeight_ = 0;
    // Linear filtering also reads the gaps between letters, which no upload of a letter fills, so
    // they must be zero.
    std::vector<uint8_t> empty(size_t(Size) * Size);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture_.name());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, Size, Size, GL_RED, GL_UNSIGNED_BYTE, empty.data());
}

FT_Face GlyphAtlas::open(int face) {
    if (faces_.size() <= size_t(face)) faces_.resize(size_t(face) + 1);
    auto& opened = faces_[size_t(face)];
    auto& file = fonts_.face(face).file;
    if (!opened && FT_New_Face(library_, file.c_str(), 0, &opened))
        throw core::Fault("cannot read the font " + file);
    return opened;
}

// Rows from top to bottom, with an empty pixel between neighbours.
bool GlyphAtlas::place(Entry& entry) {
    if (penX_ + entry.width + 1 > Size) {
        penX_ = 0;
        penY_ += rowHeight_;
        rowHeight_ = 0;
    }
    if (penY_ + entry.height + 1 > Size) return false;
    entry.x = int16_t(penX_);
    entry.y = int16_t(penY_);
    penX_ += entry.width + 1;
    rowHeight_ = std::max(rowHeight_, entry.height + 1);
    return true;
}

const GlyphAtlas::Entry* GlyphAtlas::find(int face, uint32_t glyph, float pixels, int phase) {
    // At least one pixel. 12.3 pixels give 49 quarters, set below as 49 * 16 = 784 of FreeType's
    // 64ths: 12.25 pixels.
    uint64_t quarters = uint64_t(std::max(4.f, pixels * 4 + .5f));
    // Eight bits for the face, 24 for the quarters, 30 for the glyph and two for the phase, which
    // must stay below 4.
    uint64_t key = uint64_t(face) << 56 | quarters << 32 | uint64_t(glyph) << 2 | uint64_t(phase);
    if (auto known = entries_.find(key); known != entries_.end()) return &known->second;

    FT_Face font = open(face);
    FT_Set_Char_Size(font, 0, FT_F26Dot6(quarters * 16), 72, 72);
    Entry entry;
    if (!FT_Load_Glyph(font, glyph, FT_LOAD_TARGET_LIGHT)) {
        FT_Outline_Translate(&font->glyph->outline, phase * 64 / Phases, 0);
        FT_Render_Glyph(font->glyph, FT_RENDER_MODE_NORMAL);
        auto& bitmap = font->glyph->bitmap;
        entry = {int16_t(font->glyph->bitmap_left), int16_t(font->glyph->bitmap_top), int16_t(bitmap.width),
                 int16_t(bitmap.rows)};
        // Nothing is stored yet, so asking again after clear() renders the letter anew.
        if (entry.width && !place(entry)) return nullptr;
        if (entry.width) {
            glActiveTexture(GL_TEXTURE0);
            glBindTexture(GL_TEXTURE_2D, texture_.name());
            glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
            // FreeType's rows may be longer than the letter is wide. A pixel is one byte here, so
            // the pitch also counts pixels.
            glPixelStorei(GL_UNPACK_ROW_LENGTH, bitmap.pitch);
            glTexSubImage2D(GL_TEXTURE_2D, 0, entry.x, entry.y, entry.width, entry.height, GL_RED,
                            GL_UNSIGNED_BYTE, bitmap.buffer);
            glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
        }
    }
    // Letters without pixels, and those that fail to load, are kept as empty entries and not tried
    // again.
    return &(entries_[key] = entry);
}

}
