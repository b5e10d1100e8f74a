#pragma once
#include "game.h"

// Letters of all scripts, by the rules of the current language (a Turkish i becomes İ).
namespace game {

Text toUpper(const Text& text);
Text toLower(const Text& text);
// A name in capitals. Where `translation` is empty it is English, and so are its letters: MIRAGE, not MİRAGE.
Text NameInCapitals(const Text& name, const Text& translation);
// "hELLO wORLD" becomes "Hello world", but German keeps the capitals of its nouns; null becomes empty, also
// in the next one.
Text ToUpperFirst(const Text& text);
// "hELLO wORLD" becomes "Hello World"; words all in capitals stay.
Text ToTitle(const Text& text);

// The language whose rules count, also for numbers and dates, such as "tr": that of the texts, unless another
// is set.
Text casingLanguage();

// ---- not used by the game
void setCasingLanguage(const Text& code);

}
