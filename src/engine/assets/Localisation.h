#pragma once
#include "engine/assets/Asset.h"
#include <filesystem>
#include <map>

namespace engine {

// The texts of one language, from a file in content/texts or in a package. A line each:
//
//     ui_ago = {0} ago
//     lines  = first\nsecond          a line break
//     padded = " with blanks "        quotes keep them
class Translations : public Asset {
public:
    static constexpr const char* assetKind = "texts";
    static const char* refName() { return "Translations"; }
    static Ref<Translations> read(std::string_view text, std::string_view file, Problems& problems);

    std::map<std::string, Text, std::less<>> texts;  // by term
};

// What the player reads, in the language that the player chose. The choice outlasts the run.
class Localisation {
public:
    struct Language {
        Text name, code;  // "Vietnamese", "vi"
    };
    // `folder` holds languages.txt, with a line "NAME = CODE" for each, and CODE.txt for those that are
    // there. A language that nobody chose yet is the device's, if it has texts, else English.
    Localisation(std::filesystem::path folder, const Text& deviceLanguage, Problems& problems);
    ~Localisation();
    Localisation(const Localisation&) = delete;
    static Localisation& get();
    static bool exists();

    // In the current language, or in English until somebody has translated it; null for an unknown term.
    // Placeholders stay as they are.
    Text translate(const Text& term) const;
    // The same for what content says in English itself: null where the current language has nothing else.
    Text translateFromEnglish(const Text& words) const;

    const std::vector<Language>& languages() const { return languages_; }
    const Language& current() const { return *current_; }
    bool readsFromRight() const;
    // False, and no change, when there is no such language.
    bool choose(const Text& nameOrCode);

    // Newer texts of a language, named by its code, from a package that was loaded.
    void add(const Ref<Translations>& newer);

private:
    bool use(const Text& nameOrCode);
    Ref<Translations> load(const Text& code) const;
    const Text* find(const Text& term, const Text& code, const Translations& texts) const;  // null if unknown

    std::filesystem::path folder_;
    std::vector<Language> languages_;
    const Language* current_;
    Ref<Translations> texts_, english_;
    std::map<std::string, Ref<Translations>> newer_;  // by code
};

}
