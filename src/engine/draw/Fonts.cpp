/*
 * Turns a list of font files into families, and texts into layouts that are kept for the next
 * time. The constructor reads the list and notes the files it finds with their letters; opened()
 * loads a file with HarfBuzz when something first asks for it. layout() leaves the setting itself
 * to TextSetter and stores the result under style, room and text. Kept layouts hold for one
 * language only, so setLanguage() empties them.
 */
#include "engine/draw/Fonts.h"
#include "core/Fault.h"
#include "core/Outline.h"
#include "engine/draw/TextSetter.h"
#include <hb-ot.h>
#include <hb.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>

namespace engine {

namespace {

constexpr size_t MostKept = 4000;  // layouts; a screen has some hundred
// A line for letters of size 1. Arabic fonts ask for half as much again, for stacked vowel marks that no text
// here has; a caption that gave them room would shrink until nobody could read it.
constexpr float HighestLine = 1.37f;

// Where Debian's font packages put their files.
constexpr const char* SystemFolders[] = {"/usr/share/fonts/truetype/roboto/unhinted",
                                         "/usr/share/fonts/truetype/noto", "/usr/share/fonts/opentype/noto",
                                         "/usr/share/fonts/truetype/materialdesignicons-webfont",
                                         "/usr/share/fonts/truetype/dejavu"};

// The project's own folder comes first, so a file there wins over an installed one of the same
// name. Empty if it lies nowhere.
std::string pathOf(const std::string& folder, const std::string& file) {
    std::string path = folder + "/" + file;
    if (std::filesystem::exists(path)) return path;
    for (auto* system : SystemFolders)
        if (path = std::string(system) + "/" + file; std::filesystem::exists(path)) return path;
    return {};
}

// "0600-08FF"; without such a word a file is asked for every letter.
std::pair<char32_t, char32_t> lettersOf(const core::Outline::Field& file, const std::string& list, int line,
                                        core::Problems& problems) {
    // A bare file keeps these limits, the whole of Unicode. "0600-08FF" is read as hexadecimal,
    // 0x600 to 0x8FF, both included.
    unsigned first = 0, last = 0x10FFFF;
    if (!file.bare && std::sscanf(file.value.c_str(), "%x-%x", &first, &last) != 2)
        problems.add(list, line, "the letters of " + file.key + " are told as two numbers, like 0600-08FF");
    return {first, last};
}

}

Fonts::Fonts(const std::string& folder, core::Problems& problems) {
    std::string list = folder + "/fonts.txt";
    std::ifstream in(list);
    if (!in) throw core::Fault("cannot read " + list);
    std::stringstream text;
    text << in.rdbuf();
    for (auto& node : core::parseOutline(text.str(), list, problems)) {
        if (node.name != "font" || node.fields.size() < 2) {
            problems.add(list, node.line, "a line here is: font, the family's name, its files");
            continue;
        }
        // Bold is at first the family's own number, so a family without a bold partner stands in
        // for itself.
        Family family{node.fields[0].key, {}, int(families_.size())};
        for (size_t i = 1; i < node.fields.size(); ++i) {
            auto& file = node.fields[i].key;
            std::string path = pathOf(folder, file);
            if (path.empty())
                problems.add(list, node.line, "the font " + file + " is not installed");
            else
                family.sources.push_back(
                    {faceOf(path), lettersOf(node.fields[i], list, node.line, problems)});
        }
        if (family.sources.empty())
            throw core::Fault(list + ": no font of the family " + family.name + " is installed");
        families_.push_back(std::move(family));
    }
    if (families_.empty()) throw core::Fault(list + " names no fonts");
    // Done after the loop, as the bold family may stand anywhere in the list. Without one,
    // family() gives 0, the first itself.
    families_[0].bold = family("bold");
    buffer_ = hb_buffer_create();
    setLanguage("en");
}

Fonts::~Fonts() {
    for (auto& face : faces_) hb_font_destroy(face.font);  // null is none
    hb_buffer_destroy(buffer_);
    if (breaks_) ubrk_close(breaks_);
}

void Fonts::setLanguage(std::string_view code) {
    if (code == language_) return;
    language_ = code;
    shapes_ = hb_language_from_string(language_.c_str(), -1);
    // Japanese has no blanks: its lines break between phrases.
    std::string rules = language_ == "ja" ? "ja@lw=phrase" : language_;
    UErrorCode error = U_ZERO_ERROR;
    if (breaks_) ubrk_close(breaks_);
    breaks_ = ubrk_open(UBRK_LINE, rules.c_str(), nullptr, 0, &error);
    if (U_FAILURE(error)) throw core::Fault(std::string("no rules for line breaks: ") + u_errorName(error));
    // The language is no part of the key, and the old layouts were made by other rules.
    known_.clear();
}

// Families that name the same file share one face. It is only noted here, except for icon fonts,
// which are opened at once to learn their names.
int Fonts::faceOf(const std::string& path) {
    for (size_t i = 0; i < faces_.size(); ++i)
        if (faces_[i].file == path) return int(i);
    faces_.push_back({path, nullptr, 0, 0, path.find("icons") != path.npos});
    int made = int(faces_.size()) - 1;
    if (faces_.back().icons) nameIcons(opened(made).font);
    return made;
}

const Fonts::Face& Fonts::opened(int number) const {
    Face& made = faces_[size_t(number)];
    if (made.font) return made;
    hb_blob_t* blob = hb_blob_create_from_file(made.file.c_str());
    hb_face_t* face = hb_face_create(blob, 0);
    made.font = hb_font_create(face);
    hb_ot_font_set_funcs(made.font);
    // Measures now come in 65536ths of the letter size, so dividing by 65536 gives them for size
    // 1.
    hb_font_set_scale(made.font, 65536, 65536);
    hb_font_extents_t extents{};
    hb_font_get_h_extents(made.font, &extents);
    // The font holds its own references to face and blob, so ours can go.
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    float unit = 1 / 65536.f;
    float height = float(extents.ascender - extents.descender + extents.line_gap) * unit;
    // A font that asks for a height of 2.055 gets the factor 1.37 / 2.055, about .667: an ascent
    // of 1.5 becomes 1. Lower fonts keep the factor 1.
    unit *= std::min(1.f, HighestLine / height);
    made.ascent = float(extents.ascender) * unit;
    made.height = std::min(height, HighestLine);
    return made;
}

bool Fonts::has(int face, char32_t letter) const {
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(opened(face).font, letter, &glyph);
}

// The first face that has the letter. Signs, digits and marks keep the face of the letter before them if it
// can: a mark of another face would not join its letter.
int Fonts::faceFor(const Family& family, char32_t letter, int before) const {
    if (letter <= ' ') return before >= 0 ? before : family.sources[0].face;
    if (before >= 0 && !u_isalpha(UChar32(letter)) && has(before, letter)) return before;
    for (auto& source : family.sources)
        if (source.letters.first <= letter && letter <= source.letters.second && has(source.face, letter))
            return source.face;
    // No source has the letter within its limits: the first face must do.
    return family.sources[0].face;
}

int Fonts::family(std::string_view name) const {
    for (size_t i = 0; i < families_.size(); ++i)
        if (families_[i].name == name) return int(i);
    return 0;
}

std::string Fonts::icon(std::string_view name) const {
    auto found = icons_.find(std::string(name));
    return found == icons_.end() ? "" : found->second;
}

// Drops letters from the end until some icon begins with the rest: "arrowz" can find those with
// "arrow". Fewer than three letters are not tried. The set sorts the names, and at most eight are
// told.
std::string Fonts::iconsLike(std::string_view name) const {
    constexpr int Few = 8;
    std::set<std::string> like;
    for (; like.empty() && name.size() > 2; name.remove_suffix(1))
        for (auto& [icon, letter] : icons_)
            if (icon.starts_with(name)) like.insert(icon);
    std::string list;
    int named = 0;
    for (auto& icon : like)
        if (++named <= Few) list += (list.empty() ? "" : ", ") + icon;
    return list;
}

// An icon font gives each sign a name and a private letter.
void Fonts::nameIcons(hb_font_t* font) {
    for (char32_t letter = 0xE000; letter < 0xF900; ++letter) {
        hb_codepoint_t glyph;
        char name[64];
        if (!hb_font_get_nominal_glyph(font, letter, &glyph)) continue;
        if (!hb_font_get_glyph_name(font, glyph, name, sizeof name)) continue;
        // Letters from 0xE000 to 0xF8FF take three bytes in UTF-8: 0xE000 becomes EE 80 80.
        icons_[name] = {char(0xE0 | letter >> 12), char(0x80 | (letter >> 6 & 63)),
                        char(0x80 | (letter & 63))};
    }
}

std::shared_ptr<const TextLayout> Fonts::layout(std::string_view text, const TextStyle& style,
                                                glm::vec2 room) {
    bool shrinks = style.smallest > 0 && style.smallest < style.size;
    // Room that cannot change the result is set to 0, so that it makes no separate entries: the
    // height counts only if the text may shrink, the width if it may shrink or wrap.
    if (!shrinks) room.y = 0;
    if (!shrinks && !style.wrap) room.x = 0;
    const float numbers[] = {float(style.family * 4 + style.wrap * 2 + style.tags),
                             style.size,
                             style.smallest,
                             style.spacing,
                             room.x,
                             room.y};
    // The raw bytes of the numbers have a fixed length, so they cannot be confused with the text
    // behind them.
    std::string key(reinterpret_cast<const char*>(numbers), sizeof numbers);
    key += text;
    auto& known = known_[key];
    if (!known) {
        auto made = std::make_shared<TextLayout>(TextSetter(*this, text, style).set(room));
        if (known_.size() > MostKept) {
            // This removes the entry that `known` refers to as well, so `made` is returned
            // directly. Layouts still in use live on with their holders.
            known_.clear();
            return made;
        }
        known = made;
    }
    return known;
}

glm::vec2 Fonts::measure(std::string_view text, const TextStyle& style, float width) {
    TextStyle whole = style;
    whole.smallest = 0;
    auto set = layout(text, whole, {width, 0});
    return {set->width, set->height};
}

int Fonts::countLines(std::string_view text, const TextStyle& style, float width) {
    return int(layout(text, style, {width, 0})->lines.size());
}

}
