/*
 * Turns tagged UTF-8 text into glyphs placed line by line, and finds where a typing mark stands in
 * the result. The constructor does the costly work once, in a fixed order: tags become UTF-16
 * letters with looks, then come directions and breaks, and last the shaping, which needs looks and
 * levels. `set` then breaks and arranges the shaped letters for a room, as often as the search for
 * a size asks. Positions count letters until `arrangeLine` turns them back into bytes of the text.
 */
#include "engine/draw/TextSetter.h"
#include <charconv>
#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

namespace engine {

namespace {
constexpr float HbUnit = 1 / 65536.f;  // the scale that Fonts gives to HarfBuzz: letters of size 1
// A size must be above 0 and at most this, which also turns away NaN. The tag of a refused size
// stays in the text as letters.
constexpr float LargestTagged = 200;   // what <size=..> may ask for
constexpr float Slack = .01f;          // a measured text must fit the width it was measured to have
bool isBlank(char16_t c) { return c == ' ' || c == '\n' || c == '\t' || c == '\r'; }
// Room between its letters would tear a word apart.
bool isJoined(hb_script_t script) { return script == HB_SCRIPT_ARABIC || script == HB_SCRIPT_DEVANAGARI; }
bool isHangul(char16_t c) { return c >= 0xAC00 && c <= 0xD7A3; }
// Thai letters up to one that is not spoken. They end a word, also one that no dictionary knows.
bool isSilent(std::u16string_view letters) {
    size_t i = 0;
    while (i < letters.size() && letters[i] >= 0x0E01 && letters[i] <= 0x0E2E) ++i;
    // At least one consonant and then the mark U+0E4C; `findBreaks` allows no break in front of
    // such letters.
    return i > 0 && i < letters.size() && letters[i] == 0x0E4C;
}
}

TextSetter::TextSetter(const Fonts& fonts, std::string_view text, const TextStyle& style) :
    fonts_(fonts), style_(style) {
    // Look 0 is the text's own style, which holds wherever no tag is open.
    looks_.push_back({style.family, style.size, false, {}});
    readTags(text);
    findDirections();
    findBreaks();
    shapePieces();
}

void TextSetter::append(char32_t letter, int look, uint32_t at) {
    char16_t units[2];
    int count = 0;
    // A letter above U+FFFF takes two units. Both get the same byte and look, so the three lists
    // stay equally long.
    U16_APPEND_UNSAFE(units, count, letter);
    for (int i = 0; i < count; ++i) {
        letters_ += units[i];
        source_.push_back(at);
        look_.push_back(uint16_t(look));
    }
}

void TextSetter::readTags(std::string_view text) {
    // A stack of indexes into `looks_`. Its bottom entry is never popped, so back() always exists.
    std::vector<int> open{0};
    for (int32_t i = 0, size = int32_t(text.size()); i < size;) {
        int32_t start = i;
        if (style_.tags && text[size_t(i)] == '<')
            if (size_t end = text.find('>', size_t(i)); end != text.npos)
                if (readTag(text.substr(size_t(i) + 1, end - size_t(i) - 1), open, uint32_t(i))) {
                    // A tag that is understood adds no letters of its own, save an icon. Otherwise
                    // just the '<' becomes text and reading goes on behind it: in "<<b>" the first
                    // sign is shown and the second starts a tag.
                    i = int32_t(end) + 1;
                    continue;
                }
        UChar32 letter;
        // Moves `i` on even over broken bytes, which become U+FFFD, so the loop comes to its end.
        U8_NEXT_OR_FFFD(text.data(), i, size, letter);
        append(char32_t(letter), open.back(), uint32_t(start));
    }
}

// False if it is no tag of ours: then it is text.
bool TextSetter::readTag(std::string_view tag, std::vector<int>& open, uint32_t at) {
    // A copy of the look around it, so tags nest: <b><size=20> is bold and of size 20. A refused
    // tag leaves nothing behind.
    Lettering look = looks_[size_t(open.back())];
    size_t equals = tag.find('=');
    auto name = tag.substr(0, equals), value = equals == tag.npos ? "" : tag.substr(equals + 1);
    if (value.size() > 1 && value.front() == '"' && value.back() == '"')
        value = value.substr(1, value.size() - 2);
    if (tag == "/b" || tag == "/color" || tag == "/size") {
        // Closes the innermost open tag, whatever its name; an end with nothing open is swallowed.
        if (open.size() > 1) open.pop_back();
        return true;
    }
    if (tag == "b")
        look.family = fonts_.families_[size_t(look.family)].bold;
    else if (name == "color") {
        auto color = readColor(value);
        if (!color) return false;
        look.colored = true;
        look.color = *color;
    } else if (name == "size") {
        // Texts come from other players too.
        if (std::from_chars(value.data(), value.data() + value.size(), look.size).ec != std::errc() ||
            !(look.size > 0 && look.size <= LargestTagged))
            return false;
    } else if (name == "icon") {
        // Becomes one letter in the look that is open now. It opens nothing and so needs no end.
        auto icon = fonts_.icon(value);
        if (icon.empty()) return false;
        UChar32 letter;
        int32_t i = 0;
        U8_NEXT_OR_FFFD(icon.data(), i, int32_t(icon.size()), letter);
        append(char32_t(letter), open.back(), at);
        return true;
    } else
        return false;
    // Looks are never removed, since letters keep their index after the tag has ended.
    looks_.push_back(look);
    open.push_back(int(looks_.size()) - 1);
    return true;
}

void TextSetter::findDirections() {
    size_t count = letters_.size();
    // Level 0 is left to right. This stands for plain text and also where ICU fails below.
    levels_.assign(count, 0);
    paragraphLevels_.assign(count, 0);
    bool plain = std::all_of(letters_.begin(), letters_.end(), [](char16_t c) { return c < 0x590; });
    if (plain) return;  // nothing here is written from right to left
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<UBiDi, decltype(&ubidi_close)> bidi(ubidi_open(), ubidi_close);
    // Each paragraph takes its direction from its first letter that has one, and runs left to
    // right if there is none.
    ubidi_setPara(bidi.get(), letters_.data(), int32_t(count), UBIDI_DEFAULT_LTR, nullptr, &error);
    const UBiDiLevel* levels = ubidi_getLevels(bidi.get(), &error);
    if (U_FAILURE(error)) return;
    std::copy(levels, levels + count, levels_.begin());
    for (int32_t i = 0, n = ubidi_countParagraphs(bidi.get()); i < n; ++i) {
        int32_t begin, end;
        UBiDiLevel level;
        ubidi_getParagraphByIndex(bidi.get(), i, &begin, &end, &level, &error);
        std::fill(paragraphLevels_.begin() + begin, paragraphLevels_.begin() + end, level);
    }
}

void TextSetter::findBreaks() {
    // Entry n tells whether a line may begin at letter n. The one extra is for the end of the
    // text, which ICU reports as a break too.
    mayBreak_.assign(letters_.size() + 1, 0);
    if (!style_.wrap) return;
    UErrorCode error = U_ZERO_ERROR;
    ubrk_setText(fonts_.breaks_, letters_.data(), int32_t(letters_.size()), &error);
    if (U_FAILURE(error)) return;
    for (int32_t at = ubrk_first(fonts_.breaks_); at != UBRK_DONE; at = ubrk_next(fonts_.breaks_)) {
        size_t next = size_t(at);
        // Korean has blanks between its words, and is read best when lines break only there.
        bool insideWord =
            next > 0 && next < letters_.size() && isHangul(letters_[next - 1]) && isHangul(letters_[next]);
        mayBreak_[next] = !insideWord && !isSilent(std::u16string_view(letters_).substr(next));
    }
}

void TextSetter::shapePieces() {
    advance_.assign(letters_.size(), 0);
    // The face of the letter before, or -1 where a new piece must begin.
    int before = -1;
    for (uint32_t i = 0, count = uint32_t(letters_.size()); i < count;) {
        uint32_t start = i;
        char32_t letter;
        // Steps over both halves of a pair, so no piece begins inside a letter.
        U16_NEXT(letters_.data(), i, count, letter);
        if (!pieces_.empty() &&
            (pieces_.back().look != look_[start] || pieces_.back().level != levels_[start]))
            before = -1;
        auto& family = fonts_.families_[size_t(looks_[look_[start]].family)];
        int face = fonts_.faceFor(family, letter, before);
        // A line break gets a piece to itself: "ab\ncd" makes pieces 0-2, 2-3 and 3-5. An empty
        // line therefore overlaps no piece.
        if (before < 0 || face != before || letter == '\n')
            pieces_.push_back({look_[start], face, levels_[start], start, start, {}});
        pieces_.back().end = i;
        before = letter == '\n' ? -1 : face;
    }
    // Waits until the pieces have their final ends, as each is shaped as a whole.
    for (auto& piece : pieces_) shape(piece);
}

void TextSetter::shape(Piece& piece) {
    if (letters_[piece.begin] == '\n') return;
    hb_buffer_t* buffer = fonts_.buffer_;
    hb_buffer_clear_contents(buffer);
    // HarfBuzz is given the whole text and told which part to shape. So it sees the neighbours,
    // and Arabic letters can join where only the color changes. It also makes the clusters count
    // from the start of the text, as `advance_` needs.
    hb_buffer_add_utf16(buffer, reinterpret_cast<const uint16_t*>(letters_.data()), int(letters_.size()),
                        piece.begin, int(piece.end - piece.begin));
    hb_buffer_set_direction(buffer, piece.level & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_language(buffer, fonts_.shapes_);
    // Fills in what is not yet set, above all the script. The direction must be set before, or it
    // would be guessed from the script.
    hb_buffer_guess_segment_properties(buffer);
    float spacing = isJoined(hb_buffer_get_script(buffer)) ? 0 : style_.spacing;
    hb_shape(fonts_.face(piece.face).font, buffer, nullptr, 0);
    unsigned count;
    auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
    auto* places = hb_buffer_get_glyph_positions(buffer, &count);
    // An advance of 32768 is half a letter size: 14 at size 28.
    float unit = HbUnit * looks_[size_t(piece.look)].size;
    for (unsigned i = 0; i < count; ++i) {
        float advance = float(places[i].x_advance) * unit;
        // A letter made of several glyphs gets the spacing once, behind its last glyph.
        bool lastOfLetter = i + 1 == count || infos[i + 1].cluster != infos[i].cluster;
        if (lastOfLetter) advance += spacing;
        // Several glyphs of one cluster add up here. A ligature puts its whole width on its first
        // letter and leaves 0 for the others.
        advance_[infos[i].cluster] += advance;
        piece.glyphs.push_back({infos[i].codepoint, infos[i].cluster, float(places[i].x_offset) * unit,
                                float(places[i].y_offset) * unit, advance});
    }
}

TextLayout TextSetter::set(glm::vec2 room) const {
    // The advances stay those of full size, so the room grows instead: 300 wide at scale .5 breaks
    // like 600. Width 0 means that lines end only at line breaks.
    auto at = [&](float scale) { return breakLines(style_.wrap && room.x > 0 ? room.x / scale : 0); };
    TextLayout out = arrange(at(1), 1);
    if (style_.smallest <= 0 || style_.smallest >= style_.size) return out;
    auto fits = [&](const Lines& lines, const TextLayout& l) {
        // A word cut in two counts as not fitting, so a smaller size is tried first.
        return !lines.brokeWord && l.width <= room.x + Slack && l.height <= room.y + Slack;
    };
    if (fits(at(1), out)) return out;
    float low = style_.smallest / style_.size, high = 1;
    // The answer if no larger size fits. It is given even when it is too big for the room itself.
    out = arrange(at(low), low);
    // Halves the range down to a quarter unit: from 28 to 14 takes six steps. `high` stays at a
    // scale that did not fit, and `out` changes only for one that does.
    while ((high - low) * style_.size > .25f) {
        float middle = (low + high) / 2;
        auto lines = at(middle);
        auto tried = arrange(lines, middle);
        if (fits(lines, tried)) {
            low = middle;
            out = std::move(tried);
        } else
            high = middle;
    }
    return out;
}

// Without the blanks at its end.
TextSetter::Span TextSetter::trimmed(Span line) const {
    while (line.end > line.begin && isBlank(letters_[line.end - 1])) --line.end;
    return line;
}

float TextSetter::widthOf(Span line) const {
    float width = 0;
    for (uint32_t i = line.begin; i < line.end; ++i) width += advance_[i];
    return width;
}

// Width 0: one line a paragraph.
TextSetter::Lines TextSetter::breakLines(float width) const {
    Lines out;
    uint32_t begin = 0, count = uint32_t(letters_.size());
    uint32_t lastBreak = 0;
    float reach = 0;
    // Goes one past the end, which closes the last line as a line break would. Empty text thus
    // gives one empty line, and "a\n" gives two.
    for (uint32_t i = 0; i <= count; ++i) {
        if (i == count || letters_[i] == '\n') {
            // Blanks at the end of a paragraph stay and count in its width; those at a wrapped end
            // are trimmed.
            out.spans.push_back({begin, i});
            begin = lastBreak = i + 1;
            reach = 0;
            continue;
        }
        // A break at the line's own start would make an empty line.
        if (mayBreak_[i] && i > begin) lastBreak = i;
        reach += advance_[i];
        // Blanks may reach past the width, as they are trimmed if the line breaks behind them.
        if (width <= 0 || reach <= width + Slack || isBlank(letters_[i])) continue;
        // With no break since the line began, the word is cut in front of this letter.
        uint32_t end = lastBreak > begin ? lastBreak : i;
        if (end == begin) continue;  // a single letter wider than the room
        if (end == i && !mayBreak_[i]) out.brokeWord = true;
        out.spans.push_back(trimmed({begin, end}));
        begin = lastBreak = end;
        // The letters behind the break move to the next line. With letters 10 wide and a width of
        // 50, "ab cdef" overflows at e: the line is "ab", and c, d and e start the next with 30.
        reach = widthOf({begin, i + 1});
    }
    return out;
}

TextLayout TextSetter::arrange(const Lines& lines, float scale) const {
    TextLayout out;
    out.scale = scale;
    for (auto span : lines.spans) {
        arrangeLine(span, scale, out);
        out.width = std::max(out.width, out.lines.back().width);
        out.height += out.lines.back().height;
    }
    return out;
}

void TextSetter::arrangeLine(Span span, float scale, TextLayout& out) const {
    std::vector<const Piece*> pieces;
    // A piece that is cut by a line end belongs to both lines; its glyphs are sorted out below.
    for (auto& piece : pieces_)
        if (piece.begin < span.end && piece.end > span.begin) pieces.push_back(&piece);
    orderForScreen(pieces);

    auto& plain = fonts_.face(fonts_.families_[size_t(style_.family)].sources[0].face);
    TextLayout::Line line{0, 0, 0, false, uint32_t(out.runs.size()), 0};
    // An empty last line begins behind the last letter, where there is no level to read.
    line.rightToLeft = span.begin < letters_.size() && paragraphLevels_[span.begin] & 1;
    // Signs among words do not move the line.
    bool onlyIcons =
        std::all_of(pieces.begin(), pieces.end(), [&](auto* p) { return fonts_.face(p->face).icons; });
    // An empty line still takes the height of the text's own style, from the first face of its
    // family.
    if (pieces.empty()) {
        line.ascent = plain.ascent * style_.size * scale;
        line.height = plain.height * style_.size * scale;
    }
    for (auto* piece : pieces) {
        auto& look = looks_[size_t(piece->look)];
        auto& face = fonts_.face(piece->face);
        float size = look.size * scale;
        TextLayout::Run run{piece->face,
                            size,
                            look.colored,
                            look.color,
                            bool(piece->level & 1),
                            uint32_t(out.glyphs.size()),
                            0};
        // A copy, because the pieces must stay at full size for the next scale that `set` tries.
        for (auto glyph : piece->glyphs) {
            if (glyph.source < span.begin || glyph.source >= span.end) continue;
            // From here on `source` is a byte of the text given, so the test against the span has
            // to come before.
            glyph.source = source_[glyph.source];
            glyph.x = line.width + glyph.x * scale;
            glyph.y *= scale;
            // Holds the spacing too, which therefore shrinks along with the letters.
            glyph.advance *= scale;
            line.width += glyph.advance;
            out.glyphs.push_back(glyph);
        }
        run.end = uint32_t(out.glyphs.size());
        out.runs.push_back(run);
        // Icons add to the height only where the line has nothing else.
        if (!face.icons || onlyIcons) {
            line.ascent = std::max(line.ascent, face.ascent * size);
            line.height = std::max(line.height, face.height * size);
        }
    }
    line.end = uint32_t(out.runs.size());
    out.lines.push_back(line);
}

// From the highest level down, whatever lies at that level or above is reversed.
void TextSetter::orderForScreen(std::vector<const Piece*>& pieces) {
    int highest = 0;
    for (auto* p : pieces) highest = std::max<int>(highest, p->level);
    // Levels 0 1 2 1 0 of A B C D E: level 2 turns C alone, level 1 turns B C D, which gives A D C
    // B E. Glyphs within a piece are in screen order already.
    for (int level = highest; level > 0; --level)
        for (size_t i = 0; i < pieces.size(); ++i) {
            size_t end = i;
            while (end < pieces.size() && pieces[end]->level >= level) ++end;
            if (end > i) {
                std::reverse(pieces.begin() + ptrdiff_t(i), pieces.begin() + ptrdiff_t(end));
                // The piece at `end` lies below this level, so the loop may step over it.
                i = end;
            }
        }
}

glm::vec2 TextLayout::markBefore(size_t byte) const {
    float down = 0;
    const Glyph* next = nullptr;  // the first letter at or behind the mark
    const Glyph* last = nullptr;  // the last one before it
    glm::vec2 nextAt{0}, lastAt{0};
    for (auto& line : lines) {
        for (uint32_t r = line.begin; r < line.end; ++r)
            for (uint32_t g = runs[r].begin; g < runs[r].end; ++g) {
                auto& glyph = glyphs[g];
                float left = glyph.x, right = glyph.x + glyph.advance;
                // A letter's near edge is its left one, or its right one when written from right
                // to left. Of glyphs with the same byte the first is kept here, and the last one
                // below.
                if (glyph.source >= byte && (!next || glyph.source < next->source))
                    next = &glyph, nextAt = {runs[r].rightToLeft ? right : left, down};
                if (glyph.source < byte && (!last || glyph.source >= last->source))
                    last = &glyph, lastAt = {runs[r].rightToLeft ? left : right, down};
            }
        // Lines further down have smaller y.
        down -= line.height;
    }
    // The letter behind the mark decides, unless the mark stands at something without a glyph at a
    // line's end. In "ab\ncd" byte 2 gives the end of "ab", since c is byte 3 and lower down; byte
    // 3 gives the start of "cd".
    if (next && !(last && lastAt.y > nextAt.y && next->source > byte)) return nextAt;
    // Behind the last letter the mark takes that letter's far edge; with no letters at all it
    // stands at 0, 0.
    return last ? lastAt : glm::vec2{0, 0};
}

}
