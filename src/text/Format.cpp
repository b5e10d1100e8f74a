/*
 * Turns values into text and puts them into numbered places. The Format template converts its
 * arguments with ToText and hands them to FormatWith, which makes a single pass, so braces inside
 * a value are not filled again.
 */
#include "text/Format.h"

namespace game {

Text ToText(const Text& value) { return value ? value : ""; }

static Text withDigits(const char* format, double value) {
    char text[40];
    std::snprintf(text, sizeof text, format, value);
    return text;
}
Text ToText(double value) { return withDigits("%.15G", value); }
Text ToText(float value) { return withDigits("%.7G", double(value)); }

Text FormatWith(const Text& pattern, std::span<const Text> values) {
    std::string out;
    auto text = pattern.view();
    for (size_t i = 0; i < text.size(); ++i) {
        bool isPlace = text[i] == '{' && i + 2 < text.size() && text[i + 2] == '}';
        // One character is read, so places run from {0} to {9}. Anything else, such as {x}, or a
        // number without a value, lands beyond the values and is copied literally.
        size_t number = isPlace ? size_t(text[i + 1] - '0') : values.size();
        if (number < values.size()) {
            out += values[number].view();
            i += 2;
        } else {
            out += text[i];
            bool isDoubled = (text[i] == '{' || text[i] == '}') && text.substr(i + 1, 1) == text.substr(i, 1);
            i += isDoubled;  // stands for a single one
        }
    }
    return out;
}

// A single space is narrow beside an icon.
Text WithIcon(const Text& icon, const Text& words) { return icon + "\u00a0\u00a0" + words; }

Text Digits(int64_t value, int least) {
    char text[24];
    // The width counts the sign, so a negative value gets one more: Digits(-7, 2) is "-07".
    std::snprintf(text, sizeof text, "%0*lld", least + (value < 0), static_cast<long long>(value));
    return text;
}

}
