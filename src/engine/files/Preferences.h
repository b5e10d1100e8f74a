#pragma once
#include "engine/Engine.h"
#include <filesystem>
#include <map>
#include <variant>

namespace engine {

// The player's settings: texts, whole and real numbers by key. They lie in one readable file, a line each.
// What was set is on disk by the end of the frame, or earlier with `save`.
class Preferences {
public:
    explicit Preferences(std::filesystem::path file);
    ~Preferences();
    Preferences(const Preferences&) = delete;
    static Preferences& get();

    bool has(const Text& key) const { return values_.contains(key); }
    // A missing key, or a value of another kind, gives the default.
    Text text(const Text& key, Text otherwise = "") const;
    int whole(const Text& key, int otherwise = 0) const;
    float real(const Text& key, float otherwise = 0) const;

    void setText(const Text& key, Text value) { set(key, std::move(value)); }
    void setWhole(const Text& key, int value) { set(key, value); }
    void setReal(const Text& key, float value) { set(key, value); }
    void remove(const Text& key);
    void removeAll();

    void save();  // a failure is logged; the next change, or the end, tries again

private:
    using Value = std::variant<Text, int, float>;
    void set(const Text& key, Value value);
    template <class T> T get(const Text& key, T otherwise) const;
    void load();
    std::string lines() const;  // of the file

    std::filesystem::path file_;
    std::map<Text, Value> values_;
    bool changed_ = false;  // since the last try to save
    bool unsaved_ = false;
    bool hasFailed_ = false;
    bool isCopyOld_ = false;
    Action<void()> step_;
};

inline Preferences& preferences() { return Preferences::get(); }

}
