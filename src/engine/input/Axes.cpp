/*
 * Keeps named axes and buttons in a short list that is searched in order. Reading an unknown name
 * adds nothing; feeding one creates its entry.
 */
#include "engine/input/Axes.h"
#include "engine/input/Input.h"

namespace engine {

Axes& axes() { return Input::get().axes(); }

const Axes::Entry& Axes::find(std::string_view name) const {
    static const Entry untouched;
    for (auto& e : entries_)
        if (e.name == name) return e;
    return untouched;
}

Axes::Entry& Axes::entry(std::string_view name) {
    for (auto& e : entries_)
        if (e.name == name) return e;
    // Adding may move the list, so references from earlier calls do not outlast a new name.
    return entries_.emplace_back(Entry{.name = std::string(name)});
}

float Axes::axis(std::string_view name) const {
    auto& e = find(name);
    return e.standing + e.passing;
}

void Axes::hold(std::string_view button) {
    auto& e = entry(button);
    if (e.holders++ == 0) e.wentDown = true;
}

void Axes::release(std::string_view button) {
    auto& e = entry(button);
    // A release too many is ignored, so the count stays at 0 or above.
    if (e.holders > 0 && --e.holders == 0) e.wentUp = true;
}

void Axes::endFrame() {
    for (auto& e : entries_) {
        // Standing values and holders last beyond the frame.
        e.passing = 0;
        e.wentDown = e.wentUp = false;
    }
}

}
