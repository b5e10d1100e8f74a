/*
 * Changes the case of UTF-8 text through ICU, by the rules of the language that casingLanguage()
 * names at the moment of the call. The conversions end in mapped(), which owns the ICU handle and
 * the buffer; the functions for first letters and titles cut the text into pieces and send those
 * through it. Positions are byte offsets on the borders of code points, so a letter of several
 * bytes is not split.
 */
#include "text/Casing.h"
#include "engine/assets/Localisation.h"
#include <unicode/ucasemap.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace game {

static std::string otherLanguage;

void setCasingLanguage(const Text& code) { otherLanguage = code.str(); }
Text casingLanguage() {
    if (!otherLanguage.empty() || !Localisation::exists()) return otherLanguage;
    return Localisation::get().current().code;
}

using Mapping = int32_t (*)(const UCaseMap*, char*, int32_t, const char*, int32_t, UErrorCode*);

// The result may be longer than the input: ten "ΐ" take 20 bytes, but in capitals outside Greek
// 60, more than the first buffer of 36. ICU then reports the size it needs and a second pass fills
// exactly that.
static std::string mapped(Mapping mapping, std::string_view text, const Text& language = casingLanguage()) {
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<UCaseMap, void (*)(UCaseMap*)> map(ucasemap_open(language.str().c_str(), 0, &error),
                                                       ucasemap_close);
    std::string out(text.size() + 16, 0);
    int32_t size =
        mapping(map.get(), out.data(), int32_t(out.size()), text.data(), int32_t(text.size()), &error);
    if (error == U_BUFFER_OVERFLOW_ERROR) {
        // ICU functions return at once when they are handed a failure code, so the overflow must
        // be cleared before the second pass.
        error = U_ZERO_ERROR;
        out.resize(size_t(size));
        size = mapping(map.get(), out.data(), size, text.data(), int32_t(text.size()), &error);
    }
    // An exactly filled buffer leaves a warning about the missing final zero, which U_FAILURE does
    // not count. On a real failure the text comes back unchanged.
    if (U_FAILURE(error)) return std::string(text);
    out.resize(size_t(size));
    return out;
}

static std::string upper(std::string_view text) { return mapped(ucasemap_utf8ToUpper, text); }
static std::string lower(std::string_view text) { return mapped(ucasemap_utf8ToLower, text); }

Text toUpper(const Text& text) { return text ? Text(upper(text.view())) : text; }
Text toLower(const Text& text) { return text ? Text(lower(text.view())) : text; }
Text NameInCapitals(const Text& name, const Text& translation) {
    if (name && translation.isEmpty()) return mapped(ucasemap_utf8ToUpper, name.view(), "en");
    return toUpper(translation);
}

static size_t firstLetterSize(std::string_view text) {
    int32_t i = 0;
    // U8_FWD_1 reads the byte at i without comparing it with the size, so an empty text has to
    // leave first.
    if (text.empty()) return 0;
    U8_FWD_1(reinterpret_cast<const uint8_t*>(text.data()), i, int32_t(text.size()));
    return size_t(i);
}

// What opens a question or a quotation stands before the first letter.
static size_t openingMarks(std::string_view text) {
    auto* bytes = reinterpret_cast<const uint8_t*>(text.data());
    int32_t size = int32_t(text.size()), at = 0;
    // The step at = i runs after a mark has been accepted, so a break leaves `at` on the first
    // character that is no mark. For "¿qué" that is 2, as ¿ takes two bytes.
    for (int32_t i = 0; i < size; at = i) {
        UChar32 c;
        U8_NEXT(bytes, i, size, c);
        if (!u_ispunct(c)) break;
    }
    return size_t(at);
}

Text ToUpperFirst(const Text& text) {
    const bool hasCapitalNouns = casingLanguage() == "de";
    const std::string rest = hasCapitalNouns ? std::string(text.view()) : lower(text.view());
    // Offsets are measured in the lowered text, since lowering can change the number of bytes.
    // "¿QUÉ" becomes "¿qué", start is 2, end is 3, and the result is "¿Qué".
    const size_t start = openingMarks(rest);
    const size_t end = start + firstLetterSize(std::string_view(rest).substr(start));
    return rest.substr(0, start) + upper(std::string_view(rest).substr(start, end - start)) +
           rest.substr(end);
}

// A word is a run of letters, with the marks and apostrophes among them.
static std::string_view nextWord(std::string_view text, size_t from, bool& shouts) {
    auto* bytes = reinterpret_cast<const uint8_t*>(text.data());
    int32_t start = -1, end = 0, size = int32_t(text.size());
    shouts = true;
    for (int32_t i = int32_t(from); i < size;) {
        int32_t at = i;
        UChar32 c;
        U8_NEXT(bytes, i, size, c);
        bool letter = c > 0 && u_isalpha(c);
        bool inside = letter || (start >= 0 && c > 0 &&
                                 (c == '\'' || c == 0x2019 || u_charType(c) == U_NON_SPACING_MARK));
        if (start < 0 && letter) start = at;
        if (start >= 0 && !inside) break;
        if (inside) end = i;
        // A letter without case equals its small form and also clears `shouts`; converting such a
        // word changes nothing.
        if (letter && u_tolower(c) == c) shouts = false;
    }
    return start < 0 ? text.substr(text.size()) : text.substr(size_t(start), size_t(end - start));
}

Text ToTitle(const Text& text) {
    std::string_view all = text.view();
    std::string out;
    size_t done = 0;
    for (bool shouts;;) {
        auto word = nextWord(all, done, shouts);
        size_t start = size_t(word.data() - all.data());
        // The gap before the word is copied first, so the last round still adds what follows the
        // final word before it returns. "hELLO, USA!" gives "Hello, USA!".
        out += all.substr(done, start - done);
        if (word.empty()) return out;
        size_t first = firstLetterSize(word);
        out += shouts ? std::string(word) : upper(word.substr(0, first)) + lower(word.substr(first));
        done = start + word.size();
    }
}

}
