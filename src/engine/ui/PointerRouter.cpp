#include "engine/ui/PointerRouter.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/Entrance.h"
#include "engine/ui/Ui.h"
#include <algorithm>
#include <utility>

namespace engine {

// A finger that moves less than this, in units, still means the widget it pressed.
static constexpr float DragDistance = 12;
static constexpr float Place = 40;  // units; presses within them mean the same

using PointerHook = void (Component::*)(const PointerEvent&);

static Ref<Component> handlerOf(const Ref<SceneObject>& widget, Hook hook) {
    for (auto* o = widget.get(); o; o = o->parent())
        for (auto& c : o->components())
            if (c && c->isRunning() && c->type().has(hook)) return c;
    return nullptr;
}

// Since when all that it lies on has come in.
static double shownSince(const Ref<SceneObject>& widget) {
    double since = -INFINITY;
    for (auto* o = widget.get(); o; o = o->parent())
        if (auto entrance = o->get<Entrance>()) since = std::max(since, entrance->endsAt());
    return since;
}

static Ref<SceneObject> objectOf(const Ref<Component>& c) { return Ref(c ? c->object() : nullptr); }

static void tell(const Ref<Component>& component, PointerHook hook, const PointerEvent& event) {
    if (!component || !component->isRunning()) return;
    guarded(component->type().name, [&] { (component.get()->*hook)(event); });
}

// A click means all of an object: a button, and what sounds with it. The first may close the whole screen.
static void tellClick(const Ref<Component>& first, const PointerEvent& event) {
    if (!first || !first->isRunning()) return;
    std::vector<Ref<Component>> all;
    for (auto& c : first->object()->components())
        if (c && c->isRunning() && c->type().has(Hook::PointerClick)) all.push_back(c);
    for (auto& c : all)
        if (c) guarded(c->type().name, [&] { c->onPointerClick(event); });
}

void PointerRouter::run(Ui& ui) {
    auto& input = Input::get();
    wheeled_ = nullptr;
    notches_ = 0;
    // Whoever has fired when the mouse was freed does so until he lets go.
    if (input.isHeld(Key::MouseLeft)) lastPress_ = World::get().realTime();
    for (auto& event : input.events()) {
        if (event.kind == Input::Event::Wheel) {
            wheeled_ = handlerOf(ui.under(input.pointer()), Hook::PointerDragStart);
            notches_ += event.notches;
        }
        if (event.kind == Input::Event::Down) down(ui, event);
        if (event.kind == Input::Event::Move) move(ui, event);
        if (event.kind == Input::Event::Up) up(ui, event);
    }
    // This is asked also without an event: a new screen may come up under a pointer that rests.
    auto there = input.isMouseCaptured() ? nullptr : ui.under(input.pointer());
    over_ = objectOf(handlerOf(there, Hook::PointerPress));
}

PointerRouter::Held* PointerRouter::find(int id, PointerButton button) {
    for (auto& held : held_)
        if (held.event.id == id && held.event.button == button) return &held;
    return nullptr;
}

bool PointerRouter::isPressed(const Component& component) const {
    return std::any_of(held_.begin(), held_.end(),
                       [&](auto& h) { return h.pressed.get() == &component && (h.clicks || h.dragging); });
}

void PointerRouter::remember(const Ref<Component>& clicked, Vec2 at, double time) {
    clicked_ = clicked;
    clickedAt_ = at;
    lastPress_ = time;
    takesRepeats_ = isUnderWay_ = wasCaptured_ = false;
    repeats_ = 0;
}

void PointerRouter::followCaptured(bool frees) {
    wasCaptured_ = true;
    hasFreed_ = frees;
    overAt_ = World::get().realTime();
    ignoredAt_ = Vec2(INFINITY);
}

void PointerRouter::takeRepeats() {
    takesRepeats_ = true;
    for (auto& held : held_)
        if (held.clicks == clicked_) held.clicks = nullptr;  // another finger on it means the same
}

void PointerRouter::setUnderWay(bool isUnderWay) {
    takeRepeats();
    if (std::exchange(isUnderWay_, isUnderWay) && !isUnderWay) {
        overAt_ = World::get().realTime();
        if (repeats_) lastPress_ = overAt_;  // who has pressed on until now is slower to stop
    }
}

// Seconds from press to press. Who has played, or hammered on a button that kept him waiting, is slower to
// stop, and must not confirm what then opens.
static constexpr double DoubleClick = 0.36, Hammering = 0.65;

bool PointerRouter::isFromCaptured(Vec2 pixel, double after) const {
    constexpr double TimeToStop = 1.5;  // who still goes on then means what he sees
    const double gap = after - lastPress_;
    if (hasFreed_) return gap < DoubleClick && after - overAt_ < TimeToStop;  // he only fires on for a moment
    const double seen = shownSince(Ui::current()->under(pixel)) + TimeToSee;
    if (after < seen) return true;
    // Who fires on meets a button only while he moves the mouse, and may shoot twice before he moves on. With
    // Alt he has freed it himself.
    const bool stays = glm::distance(pixel, ignoredAt_) < Place * Ui::current()->scale() &&
                       after - std::max(ignoredSince_, seen) >= TimeToSee;
    return gap < Hammering && !stays && !Input::get().isHeld(Key::Alt);
}

bool PointerRouter::isRepeat(Vec2 pixel, double after) const {
    constexpr double TimeToStop = 2;  // after an order, which may be pressed again
    auto* ui = Ui::current();
    if (!ui) return false;
    // Fingers press widgets also while the mouse is captured.
    if (wasCaptured_ && !Input::get().isMouseCaptured()) return isFromCaptured(pixel, after);
    if (glm::distance(pixel, clickedAt_) >= Place * ui->scale()) return false;
    auto there = handlerOf(ui->under(clickedAt_), Hook::PointerClick);
    const bool isCovered = there != clicked_ && clicked_ && clicked_->isRunning();
    const double gap = after - lastPress_;
    // Where answers come at once and open nothing, steady presses all count, and a slow double click is one.
    const bool hasToSee =
        !wasCaptured_ && (isCovered || gap < TimeToSee || overAt_ - lastPress_ > DoubleClick);
    if (isUnderWay_ || (takesRepeats_ && hasToSee && after - overAt_ < TimeToSee)) return true;
    bool hammers = isCovered && repeats_ > 1 && gap < Hammering && after - overAt_ < TimeToStop;
    return (gap < DoubleClick || hammers) && (takesRepeats_ || there != clicked_);
}

void PointerRouter::down(Ui& ui, const Input::Event& input) {
    if (find(input.id, input.button)) return;
    auto widget = ui.under(input.at);
    Held held;
    held.event = {.id = input.id,
                  .button = input.button,
                  .position = input.at,
                  .pressPosition = input.at,
                  .pressed = widget,
                  .under = widget};
    held.pressed = handlerOf(widget, Hook::PointerPress);
    if (input.button == PointerButton::Left) held.clicks = handlerOf(widget, Hook::PointerClick);
    held.drags = handlerOf(widget, Hook::PointerDrag);
    held.time = World::get().realTime();
    if (!held.event.isFromKey() && isRepeat(input.at, input.after)) {
        held.clicks = nullptr;  // but it can hold and drag
        lastPress_ = held.time;
        // From the first press there, not the last: who follows a target moves little from shot to shot.
        if (glm::distance(input.at, ignoredAt_) >= Place * ui.scale()) {
            ignoredAt_ = input.at;
            ignoredSince_ = held.time;
        }
        if (isUnderWay_ || repeats_) ++repeats_;
    }
    held_.push_back(held);
    tell(held.pressed, &Component::onPointerPress, held.event);
}

void PointerRouter::move(Ui& ui, const Input::Event& input) {
    for (size_t i = 0; i < held_.size(); ++i) {
        if (held_[i].event.id != input.id) continue;
        auto& event = held_[i].event;
        event.change = input.at - event.position;
        event.position = input.at;
        event.under = ui.under(input.at);
        if (!held_[i].dragging && !startDragging(ui, i)) continue;
        Held held = held_[i];  // listeners may change the list
        tell(held.drags, &Component::onPointerDrag, held.event);
    }
}

bool PointerRouter::startDragging(Ui& ui, size_t i) {
    Held held = held_[i];
    if (!held.drags) return false;
    auto dragged = objectOf(held.drags), clicked = objectOf(held.clicks);
    bool isOnIt = clicked && clicked != dragged && clicked->isBelow(dragged.get());  // as a row on its list
    // What is pressed and dragged as one follows at once; elsewhere, a trembling finger still means a press.
    bool same = held.drags == held.pressed && !isOnIt;
    Vec2 way = held.event.position - held.event.pressPosition;
    if (!same && glm::length(way) < DragDistance * ui.scale()) return false;
    held_[i].dragging = true;
    if (isOnIt) held_[i].clicks = nullptr;
    if (dragged != objectOf(held.pressed)) {
        held_[i].pressed = held_[i].clicks = nullptr;
        tell(held.pressed, &Component::onPointerRelease, held.event);
    }
    tell(held.drags, &Component::onPointerDragStart, held.event);
    return true;
}

void PointerRouter::forget(int id) {
    std::erase_if(held_, [&](auto& held) { return held.event.id == id; });
}

void PointerRouter::up(Ui& ui, const Input::Event& input) {
    auto* found = find(input.id, input.button);
    if (!found) return;
    Held held = *found;
    held_.erase(held_.begin() + (found - held_.data()));
    held.event.change = input.at - held.event.position;
    held.event.position = input.at;
    held.event.under = ui.under(input.at);
    bool clicked = held.clicks && handlerOf(held.event.under, Hook::PointerClick) == held.clicks;
    if (wasCaptured_ && !held.clicks) lastPress_ = World::get().realTime();  // another burst of fire
    tell(held.pressed, &Component::onPointerRelease, held.event);
    if (clicked) {
        if (!held.event.isFromKey()) remember(held.clicks, input.at, held.time);
        tellClick(held.clicks, held.event);
    }
    if (held.dragging) tell(held.drags, &Component::onPointerDragEnd, held.event);
}

}
