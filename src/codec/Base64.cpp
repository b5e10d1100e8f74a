/*
 * Converts bytes to padded Base64 text and back, three bytes to four digits. Reading is strict: a
 * foreign character or a length that is no multiple of four gives null.
 */
#include "codec/Base64.h"

namespace codec {

static constexpr std::string_view Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string toBase64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        uint32_t three = 0;
        // Without the cast a byte above 127 would be sign-extended and spoil the bits before it.
        for (size_t k = i; k < i + 3; ++k) three = three << 8 | (k < bytes.size() ? uint8_t(bytes[k]) : 0);
        // One last byte gives two digits and "==", two give three digits and "=".
        for (size_t k = 0; k < 4; ++k)
            text += i + k <= bytes.size() ? Digits[three >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::optional<core::Bytes> fromBase64(std::string_view text) {
    if (text.size() % 4) return {};
    for (int filler = 0; filler < 2 && text.ends_with('='); ++filler) text.remove_suffix(1);
    core::Bytes bytes = core::Bytes::empty(int(text.size() * 3 / 4));
    uint32_t bits = 0;
    int count = 0;
    for (char c : text) {
        size_t digit = Digits.find(c);
        if (digit == Digits.npos) return {};
        bits = bits << 6 | uint32_t(digit);
        // "QQ==" collects 12 bits, 1040; shifted right by 4 that is 65, and the 4 bits left over
        // are dropped.
        if ((count += 6) < 8) continue;
        count -= 8;
        bytes.add(uint8_t(bits >> count));
    }
    return bytes;
}

}
