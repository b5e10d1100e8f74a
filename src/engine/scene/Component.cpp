/*
 * Keeps the component classes under their names, finds members and operations along the chain of
 * base classes, and reads the text arguments of operations. Classes enter through registerClass,
 * which REGISTER_COMPONENT calls while the program's statics are set up. The rest hands a
 * component's wishes for routines and delayed calls to the runner of the world.
 */
#include "engine/scene/Component.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include <charconv>
#include <unordered_map>

namespace engine {

// ---- classes

static auto& classesByName() {
    // Made on first use, since classes register from the statics of several source files, whose
    // order is not fixed. The keys point at the class names, which must outlive the map.
    static std::unordered_map<std::string_view, const ComponentClass*> classes;
    return classes;
}

const ComponentClass& detail::registerClass(ComponentClass c) {
    auto* kept = new ComponentClass(std::move(c));  // for the whole run, as the classes themselves
    // The first class keeps the name. The second is still returned and usable, but find does not
    // give it.
    if (!classesByName().emplace(kept->name, kept).second)
        Log::error(std::string("two component classes are named ") + kept->name);
    return *kept;
}

const ComponentClass* ComponentClass::find(std::string_view name) {
    auto i = classesByName().find(name);
    return i == classesByName().end() ? nullptr : i->second;
}

const Member* ComponentClass::member(std::string_view wanted) const {
    // Starts at the class itself, so its own member hides an inherited one of the same name.
    for (auto* c = this; c; c = c->base)
        for (auto& m : c->members) {
            std::string_view name = m.name;
            // "speed_" is found as "speed", and no longer as "speed_".
            if (name.ends_with('_')) name.remove_suffix(1);
            if (name == wanted) return &m;
        }
    return nullptr;
}

const Operation* ComponentClass::operation(std::string_view wanted) const {
    for (auto* c = this; c; c = c->base)
        for (auto& o : c->operations)
            if (o.name == wanted) return &o;
    return nullptr;
}

const ComponentClass& Component::componentClass() {
    // Not registered, so it does not enter the map; its null base ends the chain.
    static const ComponentClass none{"Component", nullptr, {}, {}, 0, nullptr};
    return none;
}

const ComponentClass& Placer::componentClass() {
    static const ComponentClass none{"Placer", &Component::componentClass(), {}, {}, 0, nullptr};
    return none;
}

template <class T> static bool readNumber(std::string_view text, T& value) {
    auto end = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text must be the number. "2.5" read as an int stops at the point and fails, though
    // `value` is already 2 by then.
    return end.ec == std::errc() && end.ptr == text.data() + text.size();
}
bool detail::readArgument(std::string_view text, int& value) { return readNumber(text, value); }
bool detail::readArgument(std::string_view text, float& value) { return readNumber(text, value); }
bool detail::readArgument(std::string_view text, bool& value) {
    value = text == "true";
    // Other words, "True" among them, leave false in `value`; only the result tells them from
    // "false".
    return value || text == "false";
}
bool detail::readArgument(std::string_view text, Text& value) {
    value = text;
    return true;
}

// ---- what a component can ask for

void Component::setEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    // Without a world only the flag changes.
    if (World::exists()) world().settle(*this);
}

RoutineHandle Component::startRoutine(Routine routine, Action<void(std::exception_ptr)> whenDone) {
    return world().routines_.start(*this, std::move(routine), std::move(whenDone));
}
void Component::stopRoutine(RoutineHandle routine) {
    if (Task* task = RoutineRunner::taskOf(routine)) world().routines_.stop(*task);
}
void Component::stopRoutines() {
    // A copy, because stopping a routine may change tasks_ during the loop. One that has ended by
    // its turn is left out.
    auto tasks = tasks_;
    for (Task* task : tasks)
        if (!task->ended) world().routines_.stop(*task);
}

bool Component::advanceRoutine(RoutineHandle routine) {
    Task* task = RoutineRunner::taskOf(routine);
    return task && world().routines_.advance(*task);
}

void Component::callLater(Action<void()> call, float seconds) {
    world().routines_.callLater(*this, std::move(call), seconds, 0);
}
void Component::callRepeatedly(Action<void()> call, float first, float period) {
    // A period of 0 stands for a single call, as in callLater, so 0 or less is raised to a tiny
    // one.
    world().routines_.callLater(*this, std::move(call), first, std::max(period, 0.00001f));
}
void Component::cancelCall(const Action<void()>& call) { world().routines_.cancel(*this, &call); }
// No call given means all of this component's calls.
void Component::cancelCalls() { world().routines_.cancel(*this, nullptr); }

}
