/*
 * Judges raw text without parsing it: isSoundJson bounds the length of each quoted text, then has
 * isUtf8 check the encoding of the whole.
 */
#include "server/Limits.h"

namespace server {

bool isUtf8(std::string_view text) {
    constexpr char32_t least[]{0, 0, 0x80, 0x800, 0x10000};  // that needs so many bytes
    for (size_t i = 0; i < text.size();) {
        auto first = uint8_t(text[i++]);
        int length = std::countl_one(first);
        if (length == 0) continue;
        if (length == 1 || length > 4) return false;
        char32_t letter = first & (0x7F >> length);
        for (int n = 1; n < length; ++n, ++i) {
            if (i == text.size() || (text[i] & 0xC0) != 0x80) return false;
            letter = letter << 6 | (text[i] & 0x3F);
        }
        // Refuses a letter spelled in more bytes than it needs, such as C0 80, which yields 0
        // though two-byte letters start at 0x80.
        if (letter < least[length] || letter > 0x10FFFF || (letter >= 0xD800 && letter <= 0xDFFF))
            return false;
    }
    return true;
}

bool isSoundJson(std::string_view json) {
    for (size_t i = json.find('"'); i != json.npos; i = json.find('"', i + 1)) {
        size_t start = i;
        // A backslash skips the byte after it, so an escaped quote does not end the text.
        for (++i; i < json.size() && json[i] != '"'; ++i) i += json[i] == '\\';
        if (i - start > LongestText) return false;
    }
    return isUtf8(json);
}

}
