#pragma once
#include "engine/draw/Fonts.h"

namespace engine {

// Makes one text into a layout: reads the tags, finds the direction of each letter (ICU) and a face that has
// it, places the letters (HarfBuzz), and breaks lines. Letters are shaped once; trying another size or width
// only breaks the lines anew.
class TextSetter {
public:
    TextSetter(const Fonts& fonts, std::string_view text, const TextStyle& style);

    TextLayout set(glm::vec2 room) const;

private:
    struct Lettering {
        int family;
        float size;
        bool colored;
        Color color;
    };
    struct Piece {  // letters of one look, face and direction, in the order of the screen
        int look, face;
        uint8_t level;  // odd: right to left
        uint32_t begin, end;
        std::vector<TextLayout::Glyph> glyphs;  // `source` counts letters here
    };
    struct Span {  // a line, in letters
        uint32_t begin, end;
    };
    struct Lines {
        std::vector<Span> spans;
        bool brokeWord = false;
    };

    void readTags(std::string_view text);
    bool readTag(std::string_view tag, std::vector<int>& open, uint32_t at);
    void append(char32_t letter, int look, uint32_t at);
    void findDirections();
    void findBreaks();
    void shapePieces();
    void shape(Piece& piece);

    Lines breakLines(float width) const;
    Span trimmed(Span line) const;
    float widthOf(Span line) const;
    TextLayout arrange(const Lines& lines, float scale) const;
    void arrangeLine(Span span, float scale, TextLayout& out) const;
    static void orderForScreen(std::vector<const Piece*>& pieces);

    const Fonts& fonts_;
    const TextStyle style_;
    std::vector<Lettering> looks_;
    // One entry a UTF-16 unit.
    std::u16string letters_;
    std::vector<uint32_t> source_;
    std::vector<uint16_t> look_;
    std::vector<uint8_t> levels_, paragraphLevels_, mayBreak_;
    std::vector<float> advance_;
    std::vector<Piece> pieces_;
};

}
