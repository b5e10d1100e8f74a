#pragma once
#include "game.h"

namespace game {

// A value as texts show it: numbers without needless digits, null as nothing.
Text ToText(const Text& value);
Text ToText(double value);
Text ToText(float value);  // up to seven digits
template <class T>
    requires std::is_integral_v<T>
Text ToText(T value) {
    return std::to_string(value);
}

Text FormatWith(const Text& pattern, std::span<const Text> values);

// Puts the values into {0}, {1}... of a translated text: Format(UITextContent::LevelUnlock(), 12). A doubled
// brace stands for a single one.
template <class... T> Text Format(const Text& pattern, const T&... values) {
    const std::array<Text, sizeof...(T)> texts = {ToText(values)...};
    return FormatWith(pattern, texts);
}

// An icon, "<icon=lock>", and the words that it stands before, with room between them.
Text WithIcon(const Text& icon, const Text& words);

// A whole number in at least so many digits: Digits(7, 2) is "07".
Text Digits(int64_t value, int least);

}
