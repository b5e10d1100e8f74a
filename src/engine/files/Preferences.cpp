/*
 * Holds the settings in memory and mirrors them to a text file. The constructor loads them and
 * hooks a step into the end of the frame; setters only mark a change, which that step then saves.
 * The destructor saves once more and renews the copy. There can be only one at a time, and the
 * World must exist before it and outlive it.
 */
#include "engine/files/Preferences.h"
#include "core/Outline.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/files/KeptText.h"
#include "engine/scene/World.h"
#include <charconv>

namespace engine {

static Preferences* current = nullptr;

Preferences& Preferences::get() {
    if (!current) throw Fault("there are no preferences");
    return *current;
}

Preferences::Preferences(std::filesystem::path file) :
    file_(std::move(file)), step_([this] {
        // Asks for `changed_`, not `unsaved_`, so a failed save is not repeated every frame.
        if (changed_) save();
    }) {
    if (current) throw Fault("there are preferences already");
    load();
    // Set only after loading, so a constructor that throws there leaves no pointer to a dead
    // object.
    current = this;
    World::get().addToPhase(Phase::End, step_);
}

Preferences::~Preferences() {
    save();
    // Must follow `save`, which may be what marks the copy as old.
    if (isCopyOld_) guarded("preferences", [&] { writeKept(file_, lines()); });
    // The step holds `this`, so it must be unhooked before the object goes.
    World::get().removeFromPhase(Phase::End, step_);
    current = nullptr;
}

template <class T> T Preferences::get(const Text& key, T otherwise) const {
    auto found = values_.find(key);
    // Kinds are not converted: asking for a whole number where 0.8 is stored gives the default.
    auto* value = found == values_.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}
Text Preferences::text(const Text& key, Text otherwise) const { return get(key, std::move(otherwise)); }
int Preferences::whole(const Text& key, int otherwise) const { return get(key, otherwise); }
float Preferences::real(const Text& key, float otherwise) const { return get(key, otherwise); }

void Preferences::set(const Text& key, Value value) {
    auto [place, isNew] = values_.try_emplace(key, value);
    // Setting the same value again causes no write.
    if (!isNew && place->second == value) return;
    place->second = std::move(value);
    changed_ = unsaved_ = true;
}
void Preferences::remove(const Text& key) {
    if (values_.erase(key)) changed_ = unsaved_ = true;
}
void Preferences::removeAll() {
    values_.clear();
    changed_ = unsaved_ = true;
}

// ---- the file: lines like   text "language" "en"   whole "graphic" 2   real "music" 0.8

static std::string quoted(std::string_view text) {
    // Quotes and backslashes get a backslash and line breaks become \n, so a setting stays on one
    // line.
    std::string out = "\"";
    for (char c : text) {
        if (c == '"' || c == '\\') out += '\\';
        out += c == '\n' ? std::string("\\n") : std::string(1, c);
    }
    return out + '"';
}

// to_chars ignores the locale, so the decimal sign is a point on every device.
template <class N> static std::string written(N number) {
    char digits[32];  // the shortest that reads back as the same number
    return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}
// Text that is no number, or one out of range, leaves n at 0.
template <class N> static N readNumber(std::string_view text) {
    N n{};
    std::from_chars(text.data(), text.data() + text.size(), n);
    return n;
}

// The map is sorted by key, so equal settings give equal text.
std::string Preferences::lines() const {
    std::string lines;
    for (auto& [key, value] : values_) {
        if (auto* text = std::get_if<Text>(&value))
            lines += "text " + quoted(key.view()) + " " + quoted(text->view());
        else if (auto* whole = std::get_if<int>(&value))
            lines += "whole " + quoted(key.view()) + " " + written(*whole);
        else
            lines += "real " + quoted(key.view()) + " " + written(std::get<float>(value));
        lines += '\n';
    }
    return lines;
}

// The copy waits for the end of the program: frames have no time for it.
void Preferences::save() {
    if (!unsaved_) return;
    // Cleared before the attempt: after a failure the step waits for the next change, while
    // `unsaved_` stays set for the destructor.
    changed_ = false;
    try {
        // Adds the checksum that `readKept` looks for. Until the copy is renewed it holds older
        // settings, which are used only if this file is damaged.
        writeFile(file_, withChecksumLine(lines()), Sync::Later);
        unsaved_ = hasFailed_ = false;
        isCopyOld_ = true;
    } catch (const std::exception& failure) {  // said once, until it works again
        if (!std::exchange(hasFailed_, true)) logFailure("preferences", failure);
    }
}

void Preferences::load() {
    auto text = readKept(file_);
    if (!text) return;
    Problems problems;
    for (auto& line : parseOutline(*text, file_.string(), problems)) {
        if (line.fields.size() != 2) {
            problems.add(file_.string(), line.line, "a setting is a kind, a key and a value");
            continue;
        }
        Text key = line.fields[0].value;
        // An unquoted value, such as a number, is found in the field's key instead.
        auto& value = line.fields[1].quoted ? line.fields[1].value : line.fields[1].key;
        // Any kind other than text and whole is read as a real number.
        if (line.name == "text")
            values_[key] = Text(value);
        else if (line.name == "whole")
            values_[key] = readNumber<int>(value);
        else
            values_[key] = readNumber<float>(value);
    }
    for (auto& problem : problems.lines()) Log::warning(problem);
}

}
