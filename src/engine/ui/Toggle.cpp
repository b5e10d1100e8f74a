/*
 * Switches toggles, and turns off the others of a group when one goes on. setOn and setOnSilently
 * go through set, which heeds the group; change switches a single toggle without asking it. Groups
 * keep no list, so togglesOf searches the objects on each call.
 */
#include "engine/ui/Toggle.h"
#include "engine/ui/CanvasPass.h"

namespace engine {

REGISTER_COMPONENT(ToggleGroup, OPERATION(chooseNone));
REGISTER_COMPONENT(Toggle);

// ---- groups

// They lie below the group, or else anywhere, and name it.
static std::vector<Ref<Toggle>> togglesOf(const ToggleGroup& group) {
    std::vector<Ref<Toggle>> found;
    // The whole tree is searched only if nothing below the group belongs to it.
    for (auto* top : {group.object(), group.object()->root()}) {
        for (auto& toggle : top->getAllBelow<Toggle>(true))
            if (toggle->group().get() == &group) found.push_back(toggle);
        if (!found.empty()) break;
    }
    return found;
}

Ref<Toggle> ToggleGroup::chosen() const {
    for (auto& toggle : togglesOf(*this))
        if (toggle->isOn()) return toggle;
    return nullptr;
}

void ToggleGroup::chooseNone() {
    for (auto& toggle : togglesOf(*this))
        if (toggle) toggle->change(false, true);
}

// ---- toggles

Ref<ToggleGroup> Toggle::group() const { return group_ ? group_ : object()->getAbove<ToggleGroup>(); }

void Toggle::setOn(bool on) { set(on, true); }
void Toggle::setOnSilently(bool on) { set(on, false); }

void Toggle::set(bool on, bool tell) {
    if (on == on_) return;
    auto group = this->group();
    if (!group) return change(on, tell);
    if (!on) {
        // Otherwise a click on the chosen toggle leaves it on.
        if (group->allowsNone()) change(false, tell);
        return;
    }
    // Set before the others go off, so their listeners already find this one on. Its own listeners
    // run last, when the others have been switched.
    on_ = true;
    for (auto& other : togglesOf(*group))
        if (other && other.get() != this) other->change(false, tell);
    if (tell) onChange.run(true);
}

void Toggle::change(bool on, bool tell) {
    if (on == on_) return;
    on_ = on;
    if (tell) onChange.run(on);
}

void Toggle::onPointerClick(const PointerEvent&) {
    if (canBeUsed()) setOn(!on_);
}

WidgetState Toggle::state() const {
    auto state = Control::state();
    state.on = on_;
    return state;
}

// A knob glides to its side in 120 ms, but stands there when the toggle first shows.
void Toggle::onCanvasPass(CanvasPass& pass) {
    float goal = on_ ? 1 : 0;
    // Below 0 it has not been shown yet and takes its side at once. Later, a pass that advances by
    // .03 moves it a quarter of the way.
    shown_ = shown_ < 0 ? goal : moveToward(shown_, goal, pass.advance() / .12f);
    Control::onCanvasPass(pass);
}

}
