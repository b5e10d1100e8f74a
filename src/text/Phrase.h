#pragma once
#include "game.h"

namespace game {

// The term in the current language; null when it is unknown there. Placeholders stay as they are.
Text translate(const Text& term);
void setTranslator(Action<Text(const Text&)> translator);  // none at first: every term is unknown

// What becomes of a translation. An unknown term gives null, except as told here.
enum class Case : uint8_t {
    AsIs,
    Converted,  // unknown: the fallback
    Guarded,    // unknown or empty: the fallback
    Upper,      // capitals; unknown: the fallback in its own letters
    First,      // a capital first, then small letters; unknown: the empty text
    Title,      // each word with a capital; unknown: the empty text
};

// A text that code puts on the screen. It is looked up at each call, so that a change of language shows at
// once: label->setText(PopupContent::NetworkError()). When the look-up itself fails, it is the fallback.
struct Phrase {
    const char* term;  // null: the fallback stands in all languages
    Case letters = Case::AsIs;
    const char* fallback = nullptr;

    Text operator()() const;
};

}
