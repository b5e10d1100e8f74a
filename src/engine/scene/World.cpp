/*
 * Advances the clocks, drives phases and component hooks through a frame, and takes trees of
 * objects from creation or copying to destruction. enter() works out which objects are active,
 * creates their components and lets settle() start or stop them. A started component waits for
 * runFirstFrames() if it has steps, then joins the lists that runList() walks. Since hooks may
 * change nearly everything during a pass, entries are nulled rather than erased and loops go by
 * index. Destroyed things are buried first, and reclaim() ends them once nothing needs them.
 */
#include "engine/scene/World.h"
#include "core/Erased.h"
#include "engine/Log.h"
#include "engine/thread/GameLock.h"
#include "engine/thread/Workers.h"
#include <algorithm>

namespace engine {

void World::throwNone() { throw Fault("there is no world"); }

World::World() {
    if (current_) throw Fault("there is a world already");
    current_ = this;
}

World::~World() {
    Workers::finish();  // their game code may touch anything below
    while (!roots_.empty()) destroyNow(roots_.back());
    // With the workers finished and no pass running, nothing here waits for the conditions that
    // reclaim() checks.
    for (auto& grave : graves_) Object::end(grave.thing.identity());  // components stand before their objects
    graves_.clear();
    for (auto& phase : phases_) phase.clear();
    parts_.clear();
    // Cleared last, because hooks that run during the destruction above may still call
    // World::get().
    current_ = nullptr;
}

// ---- the frame

void World::runFrame(double realSeconds) {
    if (cover_) return runCovered(realSeconds);
    ++frame_;
    realFrameTime_ = realSeconds;
    realTime_ += realSeconds;
    // The cap applies after scaling: 0.25 s at scale 2 would be 0.5 but counts as 0.33. With the
    // debt left over from before, that makes at most 17 fixed steps in a frame.
    frameTime_ = std::min(realSeconds * scale_, LongestStep);
    time_ += frameTime_;
    runPhase(Phase::Input);
    runPosted();
    runPhase(Phase::Results);
    runFixedSteps();
    runFirstFrames();
    runList(1, &Component::onFrame);
    routines_.runDue();
    runPhase(Phase::Animators);
    runPhase(Phase::Tweens);
    runList(2, &Component::onLateFrame);
    runPhase(Phase::Draw);
    routines_.runEndOfFrame();
    runDestruction();
    runPhase(Phase::End);
}

void World::skipToNext(double seconds) {
    constexpr uint64_t Frames = 1 << 14;
    // With `seconds` at 10, a time of 12.3 becomes 20, while exactly 20 stays. `seconds` must be
    // above zero.
    time_ = std::ceil(time_ / seconds) * seconds;
    realTime_ = std::ceil(realTime_ / seconds) * seconds;
    // Goes to the next multiple of 16384, and a full 16384 further when the count is at one
    // already: 100 becomes 16384, and 16384 becomes 32768.
    frame_ += Frames - frame_ % Frames;
    // The part of a fixed step still owed depends on the frames so far, so it must not carry over.
    fixedDebt_ = 0;
}

void World::runCovered(double realSeconds) {
    // Read once, so that a cover that calls suspend() cannot leave Input without its Draw.
    bool widgets = coverHasWidgets_;
    realTime_ += realSeconds;
    if (widgets) runPhase(Phase::Input);
    // The cover may call suspend() and so replace cover_ while it runs; the copy outlasts the
    // call.
    auto cover = cover_;
    guarded("cover", [&] { cover(realSeconds); });
    if (widgets) runPhase(Phase::Draw);
}

void World::runFixedSteps() {
    // A little slack: fifty steps of a fiftieth must come out as fifty.
    for (fixedDebt_ += frameTime_; fixedDebt_ >= FixedStep - 1e-9; fixedDebt_ -= FixedStep) {
        // While this is set, frameTime() answers with the fixed step instead of the frame's own
        // time.
        inFixedStep_ = true;
        // Components that began to wait since the last step get their first-frame hook before
        // their first fixed step. When no step is due, the call in runFrame() sees to them.
        runFirstFrames();
        runList(0, &Component::onFixedStep);
        runPhase(Phase::Physics);
        routines_.runFixed();
        inFixedStep_ = false;
    }
}

void World::runFirstFrames() {
    // The size is read anew each time, so components that a hook activates here have their first
    // frame in this same pass.
    for (size_t i = 0; i < waiting_.size(); ++i) {
        Component* c = std::exchange(waiting_[i], nullptr);
        if (!c || !c->running_ || c->started_) continue;
        c->started_ = true;
        hook(*c, Hook::FirstFrame, &Component::onFirstFrame);
        // The hook may have stopped the component. If it was also started again, settle() has
        // listed it already, and listAdd() skips the slots it holds.
        if (c->running_) listAdd(*c);
    }
    waiting_.clear();
}

// One guard for many hooks: entering it costs nothing, and after a failure the pass goes on behind the
// culprit.
void World::runList(int which, void (Component::*operation)()) {
    auto& list = lists_[which];
    // The count is taken beforehand: components that join during the pass are first called in the
    // next one.
    size_t i = 0, count = list.size();
    while (i < count) {
        Component* c = nullptr;
        try {
            while (i < count)
                if ((c = list[i++])) (c->*operation)();
        } catch (const std::exception& e) {
            logFailure(c->type().name, e);
        }
    }
    // Closes the gaps once the pass is over. [A, null, B] becomes [A, B], and the slot of B goes
    // from 2 to 1; listRemove() would otherwise null a wrong entry.
    if (!std::exchange(holes_[which], false)) return;
    size_t kept = 0;
    for (auto* c : list)
        if (c) {
            c->slots_[which] = int(kept);
            list[kept++] = c;
        }
    list.resize(kept);
}

size_t World::newPart() {
    // Counts for the whole program, not per world, because part() keeps the number of each type in
    // a static.
    static size_t parts = 0;
    return parts++;
}

void World::addToPhase(Phase phase, Action<void()> step) { phases_[int(phase)].push_back(std::move(step)); }
void World::removeFromPhase(Phase phase, const Action<void()>& step) {
    auto& steps = phases_[int(phase)];
    auto i = std::find(steps.begin(), steps.end(), step);
    if (i != steps.end()) steps.erase(i);
}
void World::runPhase(Phase phase) {
    auto& steps = phases_[int(phase)];
    for (size_t i = 0; i < steps.size(); ++i) {
        // A copy, since the step may add to this phase and so move the elements of the vector.
        // Steps added that way still run in this pass.
        auto step = steps[i];
        guarded("engine", [&] { step(); });
    }
}

void World::post(Action<void()> action) {
    std::lock_guard lock(postLock_);
    posted_.push_back(std::move(action));
}

void World::runPosted() {
    for (;;) {
        // The lock is held only for the swap, so an action may itself post without blocking. The
        // loop goes round again for such new actions, which therefore run in this frame too.
        std::vector<Action<void()>> now;
        {
            std::lock_guard lock(postLock_);
            now.swap(posted_);
        }
        if (now.empty()) return;
        for (auto& action : now) guarded("posted action", [&] { action(); });
    }
}

// ---- components start and stop running

void World::hook(Component& c, Hook hook, void (Component::*operation)()) {
    if (!c.type().has(hook)) return;
    // A failure ends here, so callers such as enter() and destroyNow() carry on with the other
    // components.
    try {
        (c.*operation)();
    } catch (const std::exception& e) {
        logFailure(c.type().name, e);
    }
}

// The order must match the indices of lists_ and slots_: 0 fixed, 1 frame, 2 late.
static constexpr Hook stepHooks[] = {Hook::FixedStep, Hook::Frame, Hook::LateFrame};

// Most widgets have none, and wait for no first frame.
static bool hasSteps(const ComponentClass& type) {
    return type.has(Hook::FirstFrame) ||
           std::any_of(std::begin(stepHooks), std::end(stepHooks), [&](Hook hook) { return type.has(hook); });
}

void World::listAdd(Component& c) {
    // A slot below zero means "not in that list", which makes a second call harmless.
    for (int i = 0; i < 3; ++i)
        if (c.type().has(stepHooks[i]) && c.slots_[i] < 0) {
            c.slots_[i] = int(lists_[i].size());
            lists_[i].push_back(&c);
        }
}

void World::listRemove(Component& c) {
    for (int i = 0; i < 3; ++i)
        if (c.slots_[i] >= 0) {
            // Nulled, not erased: a pass may be walking the list by index, and the slots of the
            // others must stay right.
            lists_[i][size_t(c.slots_[i])] = nullptr;
            c.slots_[i] = -1;
            holes_[i] = true;
        }
    // Only a component that has not started can still be waiting.
    if (!c.started_) std::replace(waiting_.begin(), waiting_.end(), &c, static_cast<Component*>(nullptr));
}

// Compares what should be with running_ and acts only on a difference, so it may be called after
// any change of the conditions.
void World::settle(Component& c) {
    bool run = c.object_ && c.object_->inScene_ && c.enabled_ && c.created_ && !c.destroyed_;
    if (run == c.running_) return;
    // Set before the hook, so that a settle() from inside the hook finds the new state and does
    // not repeat it.
    c.running_ = run;
    if (run) {
        // Without a first-frame hook or steps there is nothing to wait for, so it counts as
        // started at once.
        c.started_ |= !hasSteps(c.type());
        if (c.started_)
            listAdd(c);
        else
            waiting_.push_back(&c);
        hook(c, Hook::Activated, &Component::onActivated);
    } else {
        listRemove(c);
        hook(c, Hook::Deactivated, &Component::onDeactivated);
    }
}

// Parents come before their children; enter() relies on this order.
static void gather(SceneObject& top, std::vector<SceneObject*>& all) {
    all.push_back(&top);
    for (auto& child : top.children()) gather(*child.evenIfGone(), all);
}

// Hooks may change the tree meanwhile: every step looks at the present state, and components are counted
// anew.
void World::enter(std::span<SceneObject* const> tops) {
    std::vector<SceneObject*> all;
    for (auto* top : tops) gather(*top, all);
    // All flags are set before the first hook runs. Each parent in the list is done before its
    // children, so its flag is already the new one.
    for (auto* o : all)
        o->inScene_ = o->selfActive_ && !o->template_ && (!o->parent_ || o->parent_->inScene_);
    auto each = [&](bool active, auto&& act) {
        for (auto* o : all)
            for (size_t i = 0; i < o->components_.size() && o->inScene_ == active; ++i)
                act(*o->components_[i].evenIfGone());
    };
    // What leaves the scene stops before anything new is created or activated.
    each(false, [&](Component& c) {
        if (!c.tasks_.empty() || !c.calls_.empty()) routines_.stopAll(c);
        settle(c);
    });
    // A pass of its own, so that onCreated has had its turn throughout these trees before the pass
    // below activates components.
    each(true, [&](Component& c) {
        if (std::exchange(c.created_, true)) return;
        hook(c, Hook::Created, &Component::onCreated);
    });
    each(true, [&](Component& c) { settle(c); });
}

void World::tellApplication(const std::function<void(Component&)>& tell) {
    std::vector<SceneObject*> all;
    for (auto& root : roots_) gather(*root, all);
    for (auto* o : all)
        for (size_t i = 0; i < o->components_.size() && o->inScene_; ++i) {
            auto c = o->components_[i];
            if (c && c->created_ && c->type().has(Hook::Application))
                guarded(c->type().name, [&] { tell(*c); });
        }
}

// ---- objects

Ref<SceneObject> World::create(Text name, SceneObject* parent) {
    auto o = make<SceneObject>(std::move(name));
    o->template_ = parent && parent->template_;
    attach(o, parent);
    // A new object has no components yet, so setting the flag is enough. While a scene is being
    // built it stays off until changeScene() calls enter().
    o->inScene_ = !o->template_ && !building_ && (!parent || parent->inScene_);
    return o;
}

Ref<SceneObject> World::createTemplate(Text name, SceneObject* parent) {
    auto o = make<SceneObject>(std::move(name));
    o->template_ = true;
    // Without a parent, a template goes into no list of the world, so searches through the roots
    // do not meet it.
    if (parent) attach(o, parent);
    return o;
}

void World::attach(const Ref<SceneObject>& o, SceneObject* parent) {
    o->parent_ = parent;
    if (parent)
        parent->children_.push_back(o);
    else if (!o->template_)
        roots_.push_back(o);
}

void World::detach(SceneObject& o) {
    auto& siblings = o.parent_ ? o.parent_->children_ : roots_;
    std::erase_if(siblings, [&](auto& s) { return s.identity() == &o; });
    o.parent_ = nullptr;
}

// While a tree is copied, each original knows its copy; `copying_` tells old marks from present ones.
Ref<SceneObject> World::copyTree(SceneObject& from, SceneObject* parent) {
    // First of two passes: it builds the whole tree and marks each original with its copy. Members
    // wait for copyComponents(), as they may refer to things further on in the tree.
    auto to = make<SceneObject>(from.name_);
    to->tag_ = from.tag_;
    to->local_ = from.local_;
    to->selfActive_ = from.selfActive_;
    to->static_ = from.static_;
    to->layer_ = from.layer_;
    to->parent_ = parent;
    from.copy_ = to.get();
    from.copyOf_ = copying_;
    to->components_.reserve(from.components_.size());
    for (auto& c : from.components_) {
        auto copy = c->type().build();
        copy->object_ = to.get();
        copy->enabled_ = c->enabled_;
        c->copy_ = copy.get();
        c->copyOf_ = copying_;
        if (c.get() == from.placer_) to->placer_ = static_cast<Placer*>(copy.get());
        to->components_.push_back(std::move(copy));
    }
    to->children_.reserve(from.children_.size());
    for (auto& child : from.children_) to->children_.push_back(copyTree(*child, to.get()));
    return to;
}

void World::copyComponents(SceneObject& from) {
    static constexpr Remap remap = [](Object* o) -> Object* {
        auto* thing = static_cast<SceneThing*>(o);
        // A reference to something inside the copied tree turns to its copy; one to anything
        // outside stays as it is.
        return thing->copyOf_ == get().copying_ ? thing->copy_ : o;
    };
    for (auto& c : from.components_)
        for (auto* type = &c->type(); type; type = type->base)
            copyMembers(type->members, c->copy_, c.get(), remap);
    for (auto& child : from.children_) copyComponents(*child);
}

Ref<SceneObject> World::instantiate(const Ref<SceneObject>& original, SceneObject* parent) {
    return instantiate(original, parent, {});
}

Ref<SceneObject> World::instantiate(const Ref<SceneObject>& original, SceneObject* parent, Place place) {
    // A new number makes the marks of earlier copies invalid without clearing them.
    ++copying_;
    auto copy = copyTree(*original, nullptr);
    copyComponents(*original);
    if (parent && parent->template_) {
        std::vector<SceneObject*> all;
        gather(*copy, all);
        for (auto* o : all) o->template_ = true;
    }
    attach(copy, parent);
    if (copy->placer_) copy->placer_->parentChanged();
    if (place.position) copy->setPosition(*place.position);
    if (place.rotation) copy->setRotation(*place.rotation);
    SceneObject* top = copy.get();
    // Comes last: hooks see the final parent and place, and may call instantiate() themselves now
    // that the marks are no longer needed.
    if (!building_ && !copy->template_) enter({&top, 1});
    return copy;
}

Ref<SceneObject> World::findObject(std::string_view path) const {
    size_t slash = path.find('/');
    for (auto& root : roots_) {
        if (!root || !root->isActive()) continue;
        Ref<SceneObject> found;
        if (slash == path.npos)
            found = root->name_.view() == path ? root : root->findAnywhereBelow(path);
        else if (root->name_.view() == path.substr(0, slash))
            found = root->find(path.substr(slash + 1));
        // An inactive match does not end the search; the next root gets its turn.
        if (found && found->isActive()) return found;
    }
    return nullptr;
}

// ---- destruction

void World::destroy(const Ref<SceneObject>& object, float delay) {
    if (object) doomed_.push_back({object, nullptr, time_ + delay});
}
void World::destroy(const Ref<Component>& component, float delay) {
    if (component) doomed_.push_back({nullptr, component, time_ + delay});
}

void World::runDestruction() {
    std::vector<Doomed> later;
    for (size_t i = 0; i < doomed_.size(); ++i) {  // hooks may doom more
        // A copy, because the vector may grow during the hooks. If the object has gone meanwhile,
        // its reference reads null, and destroyNow() returns at once for the null component.
        Doomed d = doomed_[i];
        if (d.due > time_)
            later.push_back(std::move(d));
        else if (d.object)
            destroyNow(d.object);
        else
            destroyNow(d.component);
    }
    doomed_ = std::move(later);
    reclaim();
}

void World::destroyNow(Ref<SceneObject> top) {
    if (!top || top->doomed_) return;
    std::vector<SceneObject*> all;
    gather(*top, all);
    // The whole tree is marked before any hook runs, so destroying a part of it from inside a hook
    // does nothing more.
    for (auto* o : all) {
        o->inScene_ = false;
        o->doomed_ = true;
    }
    auto each = [&](auto&& act) {
        for (auto* o : all)
            for (size_t i = 0; i < o->components_.size(); ++i) act(*o->components_[i].evenIfGone());
    };
    each([&](Component& c) { c.stopRoutines(); });
    each([&](Component& c) {
        routines_.cancel(c, nullptr);
        settle(c);
    });
    each([&](Component& c) {
        // Components that never had onCreated get no onDestroyed either.
        if (!std::exchange(c.destroyed_, true) && c.created_)
            hook(c, Hook::Destroyed, &Component::onDestroyed);
    });
    // A hook may have moved a part out of the tree; it goes all the same.
    std::vector<Ref<SceneObject>> tops;
    for (auto* o : all)
        if (o == top.get() || !o->parent() || !o->parent()->doomed_) tops.emplace_back(o);
    // Only these leave their parents; the objects below stay attached to parents that go as well.
    for (auto& o : tops) detach(*o);
    // Components are buried before objects, so that they come first in graves_, as the destructor
    // and reclaim() need.
    each([&](Component& c) { bury(c); });
    for (auto* o : all) bury(*o);
}

void World::destroyNow(Ref<Component> c) {
    if (!c || c->destroyed_) return;
    // This makes settle() stop the component, whatever its object does.
    c->enabled_ = false;
    routines_.stopAll(*c);
    settle(*c);
    // Set before the hook, so that a second destroyNow() from inside it returns at once.
    c->destroyed_ = true;
    if (c->created_) hook(*c, Hook::Destroyed, &Component::onDestroyed);
    std::erase_if(c->object_->components_, [&](auto& other) { return other.identity() == c.identity(); });
    if (c.get() == c->object_->placer_) c->object_->placer_ = nullptr;
    bury(*c);
}

// References read null from here on. The memory waits: the pass that runs now, a worker that is still inside
// an operation of the object, or an entity that lists the component may yet touch it.
void World::bury(Component& component) {
    component.setGone();
    // Keeps the object's memory until reclaim() has ended this component.
    ++component.object_->buried_;
    graves_.push_back({Ref<SceneThing>(&component), &component, 0});
}
void World::bury(SceneObject& object) {
    object.setGone();
    graves_.push_back({Ref<SceneThing>(&object), nullptr, 0});
}

void World::reclaim() {
    if (graves_.empty()) return;
    uint64_t now = GameLock::newMoment();
    auto graves = std::exchange(graves_, {});
    for (auto& grave : graves) {
        // Zero means not looked at before. The moment is set once, and later calls test that same
        // one.
        if (!grave.moment) grave.moment = now - 1;
        Object* thing = grave.thing.identity();
        bool needed = grave.component ? grave.component->holds_ : static_cast<SceneObject*>(thing)->buried_;
        if (needed || !GameLock::isOver(grave.moment)) {
            // Kept graves go back in their old order, so components still stand before their
            // objects.
            graves_.push_back(std::move(grave));
            continue;
        }
        // Lowered before the object's own grave is reached, so both can go in the same call.
        if (grave.component) --grave.component->object_->buried_;
        Object::end(thing);
    }
}

// ---- scenes

void World::changeScene(Text name, const std::function<void()>& build) {
    // Collected first, because destroyNow() takes roots out of roots_.
    std::vector<Ref<SceneObject>> old;
    for (auto& root : roots_)
        if (!root->survives_) old.push_back(root);
    for (auto& root : old) destroyNow(root);
    // A copy of the list, as a listener may add or remove listeners. scene_ still holds the old
    // name here.
    for (auto listeners = unloaded; auto& l : listeners) guarded("scene unloaded", [&] { l(scene_); });
    scene_ = std::move(name);
    sceneStart_ = time_;
    // New topmost objects are added at the end, so those from this index on belong to the new
    // scene.
    size_t before = roots_.size();
    building_ = true;
    guarded("scene " + scene_.str(), build);
    building_ = false;
    std::vector<SceneObject*> tops;
    for (size_t i = before; i < roots_.size(); ++i) tops.push_back(roots_[i].get());
    enter(tops);
    for (auto listeners = loaded; auto& l : listeners) guarded("scene loaded", [&] { l(scene_); });
}

}
