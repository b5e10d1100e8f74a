#include "engine/assets/Localisation.h"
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
    EXPECT_TRUE(problems.empty()) << problems.lines()[0];
    return texts;
}

// What the game fills in, and the tags around it: "{0}", "{1}", "<b>".
std::multiset<std::string> placesIn(std::string_view text) {
    std::multiset<std::string> places;
    for (size_t at = 0; (at = text.find_first_of("{<", at)) != text.npos; ++at) {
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
        for (std::string line; std::getline(lines, line); above = std::exchange(parent, line)) {
            for (std::string mark : {"Label text=\"", " title=\""}) {
                size_t at = line.find(mark);
                if (at == line.npos || above.ends_with(": LanguageChoice")) continue;
                at += mark.size();
                auto text = line.substr(at, line.find('"', at) - at);
                if (std::ranges::count_if(text, isalpha) > 1) words.insert(text);
            }
        }
    }
    for (auto* same : {"OK", "STONEPIKE", "ALT", "ESC", "LMB", "RMB", "SPACE"}) words.erase(same);
    EXPECT_GT(words.size(), 50);
    return words;
}

TEST(TranslationsTest, AllLanguagesFillInTheSame) {
    auto english = textsIn("en");
    for (auto* language : {"vi", "ar"})
        for (auto& [term, text] : textsIn(language)) {
            auto original = english.find(term);
            EXPECT_EQ(placesIn(text.view()),
                      placesIn(original == english.end() ? term : original->second.view()))
                << language << ": " << term;
        }
}

bool speaksOf(std::string_view text, std::string_view word) {
    for (size_t at = 0; (at = text.find(word, at)) != text.npos; ++at)
        if (at == 0 || !isalpha(text[at - 1])) return true;
    return false;
}

// A mission is never called a quest, nor a region a country, wherever the player reads of them.
TEST(TranslationsTest, OneThingHasOneNameInEachLanguage) {
    using Names = std::vector<std::string_view>;  // an Arabic plural is another word
    const struct {
        std::string_view english;
        std::map<std::string, Names> names;
    } things[] = {{"mission", {{"vi", {"màn"}}, {"ar", {"مرحل", "مراحل"}}}},
                  {"quest", {{"vi", {"nhiệm vụ"}}, {"ar", {"مهمة", "مهام"}}}},
                  {"region", {{"vi", {"vùng"}}, {"ar", {"منطق", "مناطق"}}}},
                  {"country", {{"vi", {"quốc gia"}}, {"ar", {"بلد"}}}},
                  {"turret", {{"vi", {"tháp pháo"}}, {"ar", {"برج", "أبراج"}}}},
                  {"medal", {{"vi", {"huy chương"}}, {"ar", {"وسام", "أوسمة"}}}},
                  {"crate", {{"vi", {"thùng"}}, {"ar", {"صندوق", "صناديق"}}}},
                  {"ticket", {{"vi", {"vé"}}, {"ar", {"تذكر", "تذاكر"}}}},
                  {"video", {{"vi", {"video"}}, {"ar", {"مقطع", "مقاطع"}}}}};
    auto english = textsIn("en");
    for (auto* language : {"vi", "ar"})
        for (auto& [term, text] : textsIn(language)) {
            auto original = english.find(term);
            Text said = toLower(original == english.end() ? Text(term) : original->second);
            Text translated = toLower(text);
            for (auto& thing : things)
                if (speaksOf(said.view(), thing.english))
                    EXPECT_TRUE(std::ranges::any_of(
                        thing.names.at(language),
                        [&](auto name) { return translated.view().find(name) != std::string_view::npos; }))
                        << language << ": " << thing.english << " in " << term << " = " << text.view();
        }
}

TEST(TranslationsTest, AllLanguagesAreComplete) {
    for (auto* language : {"vi", "ar"}) {
        auto translated = textsIn(language);
        for (auto& [term, text] : textsIn("en"))
            EXPECT_TRUE(translated.contains(term)) << language << ": " << term;
        for (auto& words : wordsOfTemplates())
            EXPECT_TRUE(translated.contains(words)) << language << ": " << words;
    }
}

}
