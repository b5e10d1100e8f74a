/*
 * Puts stars over listed words in a text. The text is decoded from UTF-8 into code points, so that
 * one star replaces one code point and not one byte. Each listed word is then tried wherever a
 * word of the text may begin or end, and the result is encoded again.
 */
#include "screens/social/chat/Censor.h"
#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace game {

using Letters = std::u32string_view;

static std::u32string lettersOf(std::string_view text) {
    std::u32string letters;
    for (int32_t at = 0; at < int32_t(text.size());) {
        UChar32 letter;
        U8_NEXT_OR_FFFD(text.data(), at, int32_t(text.size()), letter);
        letters += char32_t(letter);
    }
    return letters;
}

// At 0, at - 1 wraps round to a huge index, which counts as outside any word, just like the end of
// the text.
static bool isWordLimit(Letters text, size_t at) {
    auto isInWord = [&](size_t i) {
        return i < text.size() && (u_isalnum(UChar32(text[i])) || text[i] == '_' ||
                                   u_charType(UChar32(text[i])) == U_NON_SPACING_MARK);
    };
    return isInWord(at) != isInWord(at - 1);
}

// Where the shortest match that begins at `at` ends.
static std::optional<size_t> matchEnd(Letters text, size_t at, Letters word) {
    if (word.empty()) return isWordLimit(text, at) ? std::optional(at) : std::nullopt;
    if (word[0] == '*') {
        // The end of the text is tried too, since the star may stand for nothing.
        for (; at <= text.size(); ++at)
            if (auto end = matchEnd(text, at, word.substr(1))) return end;
        return {};
    }
    auto folded = [](char32_t letter) { return u_foldCase(UChar32(letter), U_FOLD_CASE_DEFAULT); };
    if (at == text.size() || (word[0] != '?' && folded(word[0]) != folded(text[at]))) return {};
    return matchEnd(text, at + 1, word.substr(1));
}

Censor::Censor(const List<Text>& censoredWords) {
    for (auto& word : censoredWords)
        words_.push_back(lettersOf(word.view().substr(word.view().starts_with('*'))));
}

Text Censor::CensorText(const Text& text) const {
    auto letters = lettersOf(text.view());
    for (auto& word : words_) {
        // Matches are sought in this copy, because stars already put in for the same word would
        // change where words end. Lengths stay equal, so indexes fit both. A missing match fails
        // `end > at`, and so does an empty one, which would hold the loop in place.
        const auto before = letters;
        for (size_t at = 0; at < before.size(); ++at)
            if (auto end = isWordLimit(before, at) ? matchEnd(before, at, word) : std::nullopt; end > at) {
                letters.replace(at, *end - at, *end - at, U'*');
                // With "bad" in "a bad day", at is 2 and the end 5: letters 2 to 4 become stars
                // and the search goes on at 5.
                at = *end - 1;
            }
    }
    std::string censored;
    for (char32_t letter : letters) {
        char bytes[U8_MAX_LENGTH];
        size_t length = 0;
        // The macro checks nothing; lettersOf has already turned malformed bytes into U+FFFD.
        U8_APPEND_UNSAFE(bytes, length, letter);
        censored.append(bytes, length);
    }
    return censored;
}

}
