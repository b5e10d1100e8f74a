/*
 * Finds the texts that the player reads. Files of TERM = TEXT lines become maps, and a lookup asks
 * the newer texts of the current language, then its file; translate goes on to English in the same
 * way. The constructor reads the table of languages, loads English and then settles the language
 * through use, which choose also calls later. One instance at a time can be reached through get.
 */
#include "engine/assets/Localisation.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include <unicode/locid.h>
#include <unicode/unistr.h>

namespace engine {

static Localisation* currentOne = nullptr;
static constexpr const char* ChoiceKey = "localisation_language";

Localisation& Localisation::get() {
    if (!currentOne) throw Fault("there are no texts");
    return *currentOne;
}
bool Localisation::exists() { return currentOne; }

// ---- files

static std::string_view trimmed(std::string_view text) {
    // Cutting \r lets files with Windows line ends read the same. A row of blanks alone gives an
    // empty view.
    size_t from = text.find_first_not_of(" \t\r"), to = text.find_last_not_of(" \t\r");
    return from == text.npos ? std::string_view() : text.substr(from, to - from + 1);
}

static std::string unescaped(std::string_view text) {
    // The quotes go after the trimming, so the blanks inside them survive. A lone quote is text
    // and stays.
    if (text.size() > 1 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
    std::string out;
    for (size_t i = 0; i < text.size(); ++i)
        if (text.substr(i, 2) == "\\n") {
            out += '\n';
            ++i;
        } else
            out += text[i];
    return out;
}

// Calls `take` with what stands on both sides of " = ", or of an "=" at the end.
template <class F>
static void eachPair(std::string_view text, std::string_view file, Problems& problems, F&& take) {
    for (int line = 1; !text.empty(); ++line) {
        auto row = trimmed(text.substr(0, text.find('\n')));
        text.remove_prefix(
            std::min(text.size(), text.find('\n') == text.npos ? text.size() : text.find('\n') + 1));
        if (row.empty() || row[0] == '#') continue;
        // Trimming has made "term = " into "term =", which gives an empty text. Otherwise the
        // first " = " divides the row, so the text may contain another.
        size_t equals = row.ends_with(" =") ? row.size() - 2 : row.find(" = ");
        if (equals == row.npos)
            problems.add(file, line, "needs TERM = TEXT");
        else
            take(trimmed(row.substr(0, equals)), trimmed(row.substr(equals + 2)));
    }
}

Ref<Translations> Translations::read(std::string_view text, std::string_view file, Problems& problems) {
    auto translations = make<Translations>();
    eachPair(text, file, problems, [&](auto term, auto translation) {
        // A term that comes twice keeps the later text.
        translations->texts[std::string(term)] = unescaped(translation);
    });
    return translations;
}

static const AssetKind textsKind("texts", [](const AssetSource& source) -> Ref<Object> {
    return Translations::read(source.text(), source.file, source.problems);
});

static std::optional<std::string> readText(const std::filesystem::path& file) {
    auto bytes = readFile(file);
    if (!bytes) return {};
    return std::string(bytes->begin(), bytes->end());
}

// ---- languages

Localisation::Localisation(std::filesystem::path folder, const Text& deviceLanguage, Problems& problems) :
    folder_(std::move(folder)) {
    if (currentOne) throw Fault("there are texts already");
    auto table = folder_ / "languages.txt";
    eachPair(readText(table).value_or("English = en"), table.string(), problems,
             [&](auto name, auto code) { languages_.push_back({name, code}); });
    // A table that exists but names no language would leave nothing for current_ to point to.
    if (languages_.empty()) languages_.push_back({"English", "en"});
    current_ = &languages_[0];
    currentOne = this;
    // use only asks whether a language is listed, so the file is looked for here.
    bool known = std::filesystem::exists(folder_ / (deviceLanguage.str() + ".txt"));
    // Must come before use, which takes english_ for the code "en" instead of reading the file
    // again.
    english_ = load("en");
    // The saved choice goes first, then the device's language, then English.
    if (!use(preferences().text(ChoiceKey)) && !(known && use(deviceLanguage))) use("en");
}

Localisation::~Localisation() { currentOne = nullptr; }

bool Localisation::choose(const Text& nameOrCode) {
    if (!use(nameOrCode)) return false;
    // The code is saved whichever was given: "Vietnamese" is kept as "vi".
    preferences().setText(ChoiceKey, current_->code);
    return true;
}

bool Localisation::use(const Text& nameOrCode) {
    for (auto& language : languages_)
        if (language.name == nameOrCode || language.code == nameOrCode) {
            // current_ and texts_ change together, since lookups pass the code of one with the
            // texts of the other.
            current_ = &language;
            texts_ = language.code == "en" ? english_ : load(language.code);
            return true;
        }
    return false;
}

Ref<Translations> Localisation::load(const Text& code) const {
    auto file = folder_ / (code.str() + ".txt");
    Problems problems;
    // A language without a file gets an empty set, so translate falls back to English for it.
    auto texts = Translations::read(readText(file).value_or(""), file.string(), problems);
    for (auto& line : problems.lines()) Log::error(line);
    return texts;
}

const Text* Localisation::find(const Text& term, const Text& code, const Translations& texts) const {
    auto newer = newer_.find(code.str());
    const Translations* added = newer == newer_.end() ? nullptr : newer->second.get();
    // Newer texts win term by term; what they lack still comes from the file. The result points
    // into a map, so callers copy it before the texts can change.
    for (auto* source : {added, &texts}) {
        if (!source) continue;
        auto found = source->texts.find(term.view());
        if (found != source->texts.end()) return &found->second;
    }
    return nullptr;
}

Text Localisation::translate(const Text& term) const {
    auto* text = find(term, current_->code, *texts_);
    if (!text) text = find(term, "en", *english_);
    return text ? *text : nullptr;
}

bool Localisation::readsFromRight() const {
    return icu::Locale(current_->code.str().c_str()).isRightToLeft();
}

// One term may serve a caption in capitals and a sentence.
static Text inCapitals(const Text& text, const Text& language) {
    std::string capitals;
    // The language matters: Turkish turns i into a dotted capital.
    icu::UnicodeString::fromUTF8(text.str())
        .toUpper(icu::Locale(language.str().c_str()))
        .toUTF8String(capitals);
    return capitals;
}

Text Localisation::translateFromEnglish(const Text& words) const {
    auto* text = current_->code == "en" ? nullptr : find(words, current_->code, *texts_);
    if (!text) return nullptr;
    // Words that equal their own capitals get a translation in capitals, by the rules of the
    // current language.
    return words == inCapitals(words, "en") ? inCapitals(*text, current_->code) : *text;
}

// The name is the code, so this needs an asset that has its name already. A second set for the
// same code replaces the first as a whole.
void Localisation::add(const Ref<Translations>& newer) { newer_[newer->name().str()] = newer; }

}
