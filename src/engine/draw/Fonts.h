#pragma once
#include "engine/draw/TextLayout.h"
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct hb_font_t;
struct hb_buffer_t;
struct hb_language_impl_t;
struct UBreakIterator;

namespace core {
class Problems;
}

namespace engine {

// The fonts of the project and what they make of texts. Works without a device: measures are the same with
// and without pictures, and at any size of the window.
//
// `fonts.txt` lists for each family the files to look in, first match first. One that serves a single script
// names its letters:
//     font normal  RobotoCondensed-Regular.ttf NotoSansArabic-Regular.ttf=0600-08FF
//
// A file is opened when a text first needs one of its letters: those of other scripts are large.
class Fonts {
public:
    // `folder` holds fonts.txt and the fonts that the project brings along; the others lie where Debian's
    // packages put them.
    Fonts(const std::string& folder, core::Problems& problems);
    ~Fonts();
    Fonts(const Fonts&) = delete;

    // Chinese, Japanese and Korean write some letters of one number in their own way, and languages break
    // lines by rules of their own.
    void setLanguage(std::string_view code);

    // Sets a text, into lines of at most `room.x` if the style wraps, and as small as `smallest` to fit the
    // whole room. Keeps what it did: asking again costs a look-up.
    std::shared_ptr<const TextLayout> layout(std::string_view text, const TextStyle& style,
                                             glm::vec2 room = {0, 0});
    // The room that a text needs at its full size.
    glm::vec2 measure(std::string_view text, const TextStyle& style, float width = 0);
    int countLines(std::string_view text, const TextStyle& style, float width);

    // The sign of this name from the icon font, as a text of one letter; empty if there is none. In any text
    // <icon=name> puts it between the words.
    std::string icon(std::string_view name) const;
    std::string iconsLike(std::string_view name) const;  // a few that there are, for who asks for another
    // A family's number, for TextStyle; the first one if there is none of that name.
    int family(std::string_view name) const;

    // For those who draw letters.
    struct Face {
        std::string file;
        hb_font_t* font = nullptr;     // null until it is needed
        float ascent = 0, height = 0;  // for letters of size 1
        bool icons = false;
    };
    const Face& face(int number) const { return opened(number); }

private:
    friend class TextSetter;
    struct Source {
        int face;
        std::pair<char32_t, char32_t> letters;  // the first and the last that it is asked for
    };
    struct Family {
        std::string name;
        std::vector<Source> sources;
        int bold = 0;
    };
    int faceOf(const std::string& path);
    const Face& opened(int face) const;
    bool has(int face, char32_t letter) const;
    void nameIcons(hb_font_t* font);
    int faceFor(const Family& family, char32_t letter, int before) const;

    mutable std::vector<Face> faces_;
    std::vector<Family> families_;
    std::unordered_map<std::string, std::string> icons_;
    std::unordered_map<std::string, std::shared_ptr<const TextLayout>> known_;
    hb_buffer_t* buffer_ = nullptr;
    std::string language_;
    const hb_language_impl_t* shapes_ = nullptr;  // the language as HarfBuzz knows it
    UBreakIterator* breaks_ = nullptr;
};

}
