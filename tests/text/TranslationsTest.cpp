/*
 * Compares the translations in content/texts with the English texts, with the words written in the
 * UI templates, with a list of agreed names and with the fonts. The list of languages comes from
 * languages.txt, and the tests walk through it and read the texts of a language anew. Paths are
 * relative, so the program has to run from the folder that holds content and tests. Where a term
 * has no English entry, the term itself counts as the English text.
 */
#include "core/Outline.h"
#include "engine/assets/Localisation.h"
#include "engine/draw/Fonts.h"
#include "engine/files/Files.h"
#include "game.h"
#include "text/Casing.h"
#include <filesystem>
#include <gtest/gtest.h>
#include <set>

using namespace game;

namespace {

std::string contentOf(const std::filesystem::path& file) {
    auto bytes = readFile(file);
    EXPECT_TRUE(bytes) << file;
    return bytes ? std::string(bytes->begin(), bytes->end()) : "";
}

std::map<std::string, Text, std::less<>> textsIn(const std::string& language) {
    Problems problems;
    std::string file = "content/texts/" + language + ".txt";
    auto texts = Translations::read(contentOf(file), file, problems)->texts;
    // The message is only put together when the check fails, so the first line is not asked for
    // when there are no problems.
    EXPECT_TRUE(problems.empty()) << problems.lines()[0];
    return texts;
}

// What the game fills in, and the tags around it: "{0}", "{1}", "<b>".
std::multiset<std::string> placesIn(std::string_view text) {
    // A multiset ignores the order, as a translation may put "{1}" before "{0}", but still notices
    // when one of two "<b>" is missing.
    std::multiset<std::string> places;
    for (size_t at = 0; (at = text.find_first_of("{<", at)) != text.npos; ++at) {
        // In "Win {0}" the brace is at 4 and its end at 6, so 6 - 4 + 1 = 3 characters are taken:
        // "{0}".
        std::string place(text.substr(at, text.find_first_of("}>", at) - at + 1));
        // Arrows point the way that is read.
        if (size_t left = place.find("arrow-left"); left != place.npos)
            place.replace(left, 10, "arrow-right");
        places.insert(place);
    }
    return places;
}

// The words that templates carry themselves, in English. Languages are called by their own names.
std::set<std::string> wordsOfTemplates() {
    std::set<std::string> words;
    for (auto& file : std::filesystem::recursive_directory_iterator("content/ui")) {
        if (!file.is_regular_file()) continue;
        std::istringstream lines(contentOf(file.path()));
        std::string above, parent;
        // While a line is read, parent holds the one before it and above the one before that: at
        // the third line, above is the first. So a label is skipped if LanguageChoice ends the
        // line two above it.
        for (std::string line; std::getline(lines, line); above = std::exchange(parent, line)) {
            for (std::string mark : {"Label text=\"", " title=\""}) {
                size_t at = line.find(mark);
                if (at == line.npos || above.ends_with(": LanguageChoice")) continue;
                at += mark.size();
                auto text = line.substr(at, line.find('"', at) - at);
                // Signs, numbers and single letters need no translation; at least two letters make
                // a word.
                if (std::ranges::count_if(text, isalpha) > 1) words.insert(text);
            }
        }
    }
    // These are written alike in all languages, so no translation is asked for.
    for (auto* same : {"OK", "STONEPIKE", "ALT", "ESC"}) words.erase(same);
    // Guards against a search that finds next to nothing, with which the test for completeness
    // would pass for no reason.
    EXPECT_GT(words.size(), 50);
    return words;
}

// All languages that a player can choose, but for English.
std::vector<std::string> languages() {
    std::vector<std::string> codes;
    Problems problems;
    std::string file = "content/texts/languages.txt";
    // Here the key is the name of a language and the text is its code, which also names the file
    // with its texts.
    auto table = Translations::read(contentOf(file), file, problems);
    for (auto& [name, code] : table->texts)
        if (code != "en") codes.push_back(code.str());
    EXPECT_GE(codes.size(), 19);
    return codes;
}

Text originalOf(const std::string& term) {
    // Read once and kept, since this is called for term after term in one language after another.
    static const auto english = textsIn("en");
    auto original = english.find(term);
    return original == english.end() ? Text(term) : original->second;
}

size_t linesOf(const Text& text) { return size_t(std::ranges::count(text.view(), '\n')); }

TEST(TranslationsTest, AllLanguagesFillInTheSame) {
    for (auto& language : languages())
        for (auto& [term, text] : textsIn(language)) {
            Text original = originalOf(term);
            EXPECT_EQ(placesIn(text.view()), placesIn(original.view())) << language << ": " << term;
            EXPECT_EQ(linesOf(text), linesOf(original)) << language << ": " << term;
        }
}

// The word has to begin where no letter precedes it, but may go on: "mission" is found in
// "missions", not in "permission", where an r stands before it.
bool speaksOf(std::string_view text, std::string_view word) {
    for (size_t at = 0; (at = text.find(word, at)) != text.npos; ++at)
        if (at == 0 || !isalpha(text[at - 1])) return true;
    return false;
}

// One of the beginnings is enough, and it may stand anywhere in the text, also inside a word.
bool holdsOneOf(const std::string& text, const std::string& words) {  // "one|two"
    std::istringstream list(words);
    for (std::string word; std::getline(list, word, '|');)
        if (text.find(word) != text.npos) return true;
    return false;
}

// A mission is never called a quest, nor a region a country, wherever the player reads of them: names.txt
// has a line for each language, with the beginnings of its words.
TEST(TranslationsTest, OneThingHasOneNameInEachLanguage) {
    Problems problems;
    std::string file = "tests/text/names.txt";
    std::map<std::string, core::Outline> names;
    for (auto& line : core::parseOutline(contentOf(file), file, problems)) names[line.name] = line;
    EXPECT_TRUE(problems.empty()) << problems.lines()[0];
    for (auto& language : languages()) {
        ASSERT_TRUE(names.contains(language)) << language << " is missing in " << file;
        // Vietnamese sets the number of names, so a line that lacks one is noticed even if no text
        // uses it.
        EXPECT_EQ(names[language].fields.size(), names["vi"].fields.size()) << language;
        for (auto& [term, text] : textsIn(language)) {
            // Both sides are lowered before the search, so the names in the list have to be in
            // small letters to be found.
            Text said = toLower(originalOf(term)), translated = toLower(text);
            for (auto& thing : names[language].fields)
                if (speaksOf(said.view(), thing.key))
                    EXPECT_TRUE(holdsOneOf(translated.str(), thing.value))
                        << language << ": " << thing.key << " in " << term << " = " << text.view();
        }
    }
}

TEST(TranslationsTest, AllLanguagesAreComplete) {
    for (auto& language : languages()) {
        auto translated = textsIn(language);
        for (auto& [term, text] : textsIn("en"))
            EXPECT_TRUE(translated.contains(term)) << language << ": " << term;
        // Templates carry English words instead of terms, so these words are themselves the keys
        // to look for.
        for (auto& words : wordsOfTemplates())
            EXPECT_TRUE(translated.contains(words)) << language << ": " << words;
    }
}

TEST(TranslationsTest, EveryLetterCanBeDrawn) {
    // Fonts give glyph 0 for a letter that they do not have.
    constexpr uint32_t NoSuchLetter = 0;
    Problems problems;
    Fonts fonts("content/fonts", problems);
    for (auto& language : languages())
        for (auto& [term, text] : textsIn(language))
            for (auto* family : {"normal", "bold", "title"}) {
                // Laid out in capitals, so it is the capital forms that the three families must
                // have; scripts without capitals are tested as they stand.
                auto set = fonts.layout(toUpper(text).view(), {.family = fonts.family(family)});
                EXPECT_TRUE(
                    std::ranges::none_of(set->glyphs, [](auto& glyph) { return glyph.id == NoSuchLetter; }))
                    << language << ", " << family << ": " << text.view();
            }
}

}
