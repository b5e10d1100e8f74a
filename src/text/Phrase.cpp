/*
 * Looks a term up through the one translator shared by all phrases, then applies the letter rule
 * of the phrase. setTranslator replaces that translator for later calls.
 */
#include "text/Phrase.h"
#include "text/Casing.h"

namespace game {

static Action<Text(const Text&)> current;

Text translate(const Text& term) { return current(term); }
void setTranslator(Action<Text(const Text&)> translator) { current = std::move(translator); }

static Text withLetters(const Text& translation, const Phrase& phrase) {
    switch (phrase.letters) {
    case Case::AsIs:
        return translation;
    case Case::Converted:
        return translation ? translation : phrase.fallback;
    case Case::Guarded:
        // Tests for empty where Converted tests for null, so a blank translation is replaced too.
        return translation.isEmpty() ? phrase.fallback : translation;
    case Case::Upper:
        if (translation) return toUpper(translation);
        return phrase.fallback ? phrase.fallback : "";
    case Case::First:
        return ToUpperFirst(translation);
    case Case::Title:
        return ToTitle(translation);
    }
    return translation;
}

Text Phrase::operator()() const {
    if (!term) return fallback;
    // The letter rule runs inside the try as well, so a Fault from either step leads to the
    // fallback; other exceptions pass through.
    try {
        return withLetters(translate(term), *this);
    } catch (const Fault&) {
        if (!fallback) throw;
        return fallback;
    }
}

}
