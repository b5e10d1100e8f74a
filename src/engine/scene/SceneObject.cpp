/*
 * Keeps the tree of scene objects, their components and their placement. World placement is a
 * cached value: a setter changes the local part and marks the object and what lies below it stale,
 * and placement() rebuilds it when asked, ancestors first. This rests on one rule, that below a
 * stale object everything is stale too. Changes of activity and parent are handed to the world,
 * which holds the list of roots and is told when an object should enter or leave the scene.
 */
#include "engine/scene/SceneObject.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include <algorithm>

namespace engine {

SceneObject::~SceneObject() {
    // Children and components may still be referenced from elsewhere, so their pointers back to
    // this object are cleared.
    for (auto& child : children_)
        if (auto* c = child.evenIfGone()) c->parent_ = nullptr;
    for (auto& component : components_)
        if (auto* c = component.evenIfGone()) c->object_ = nullptr;
}

void SceneObject::setActive(bool active) {
    if (selfActive_ == active) return;
    selfActive_ = active;
    SceneObject* self = this;
    // Below a parent that is not in the scene only the flag changes, since the object could not be
    // in the scene either way.
    if (!template_ && !engine::world().building_ && (!parent_ || parent_->inScene_))
        engine::world().enter({&self, 1});
}

// ---- the tree

SceneObject* SceneObject::root() {
    auto* o = this;
    while (o->parent_) o = o->parent_;
    return o;
}

Ref<SceneObject> SceneObject::child(int i) const {
    if (i < 0 || i >= childCount()) throwRange();
    return children_[size_t(i)];
}

// An object counts as below itself, so setParent() also refuses to make it its own parent.
bool SceneObject::isBelow(const SceneObject* above) const {
    for (auto* o = this; o; o = o->parent_)
        if (o == above) return true;
    return false;
}

void SceneObject::setParent(SceneObject* parent, Keep keep) {
    if (parent == parent_) return;
    if (parent && parent->isBelow(this)) throw Fault(name_.str() + " cannot lie below itself");
    Ref<SceneObject> self(this);
    // A copy, because the cached value is rebuilt below. Reading it also clears stale_, without
    // which placementChanged() would return before telling the watchers.
    Placement place = placement();
    engine::world().detach(*this);
    engine::world().attach(self, parent);
    placementChanged();
    if (placer_) placer_->parentChanged();
    if (keep == Keep::World) {
        setPosition(place.position);
        setRotation(place.rotation);
        // A world scale of 6 under a parent of scale 2 becomes a local 3. Where the parent's scale
        // is 0 no local value can restore the old one, and 0 is taken.
        Vec3 above = parent ? parent->scale() : Vec3(1);
        auto ratio = [](float whole, float part) { return part == 0 ? 0 : whole / part; };
        setLocalScale(
            {ratio(place.scale.x, above.x), ratio(place.scale.y, above.y), ratio(place.scale.z, above.z)});
    }
    SceneObject* top = this;
    // The world is called only if the move changes whether the object belongs in the scene, as
    // when an active one goes from a parent in the scene to one outside it.
    if (!template_ && inScene_ != (selfActive_ && (!parent || parent->inScene_)))
        engine::world().enter({&top, 1});
}

int SceneObject::siblingIndex() const {
    auto& siblings = parent_ ? parent_->children_ : engine::world().roots_;
    for (size_t i = 0; i < siblings.size(); ++i)
        if (siblings[i].identity() == this) return int(i);
    // An object missing from the list gives the same answer as the first one.
    return 0;
}

void SceneObject::setSiblingIndex(int index) {
    auto& siblings = parent_ ? parent_->children_ : engine::world().roots_;
    auto from = siblings.begin() + siblingIndex();
    // An index out of range means the nearest end: among four siblings, 9 becomes 3.
    auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
    // The others keep their order. In A B C D, moving A to 2 gives B C A D, and moving D to 1
    // gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
}

// The first child with the right name decides, without a second try: if two are called "arm" and
// only the later one has a "hand", "arm/hand" finds nothing. Inactive objects are found as well.
Ref<SceneObject> SceneObject::find(std::string_view path) const {
    size_t slash = path.find('/');
    auto first = path.substr(0, slash);
    for (auto& c : children_)
        if (c && c->name_.view() == first) return slash == path.npos ? c : c->find(path.substr(slash + 1));
    return nullptr;
}

// Goes depth first, so a match deep below the first child wins over the second child itself.
Ref<SceneObject> SceneObject::findAnywhereBelow(std::string_view name) const {
    for (auto& c : children_) {
        if (!c) continue;
        if (c->name_.view() == name) return c;
        if (auto found = c->findAnywhereBelow(name)) return found;
    }
    return nullptr;
}

// ---- components

Component* SceneObject::getFirst(Matcher matches) const {
    for (auto& c : components_)
        if (c && matches(*c)) return c.get();
    return nullptr;
}

// Without `inactive`, a child that is switched off hides its whole branch. The object asked is
// searched whether it is active or not.
Component* SceneObject::getFirstBelow(Matcher matches, bool inactive) const {
    if (auto* c = getFirst(matches)) return c;
    for (auto& child : children_)
        if (child && (inactive || child->selfActive_))
            if (auto* c = child->getFirstBelow(matches, inactive)) return c;
    return nullptr;
}

// Appends in the order of getFirstBelow(), the object before its children, and leaves what `out`
// already holds.
void SceneObject::collect(Matcher matches, bool inactive, std::vector<Component*>& out) const {
    for (auto& c : components_)
        if (c && matches(*c)) out.push_back(c.get());
    for (auto& child : children_)
        if (child && (inactive || child->selfActive_)) child->collect(matches, inactive, out);
}

Ref<Component> SceneObject::add(const ComponentClass& type) {
    if (!type.build) throw Fault(std::string(type.name) + " is an abstract component");
    auto c = type.build();
    c->object_ = this;
    components_.push_back(c);
    // The first Placer added stays the one in use. The placers of direct children are told as
    // well, since what lies above them has changed.
    if (!placer_ && (placer_ = dynamic_cast<Placer*>(c.get()))) {
        placer_->parentChanged();
        for (auto& child : children_)
            if (child && child->placer_) child->placer_->parentChanged();
    }
    if (inScene_) {
        c->created_ = true;
        engine::world().hook(*c, Hook::Created, &Component::onCreated);
        // onCreated may have destroyed the component, hence the check.
        if (c) engine::world().settle(*c);
    }
    return c;
}

// ---- placement

void SceneObject::placementChanged() {
    // Already stale means that everything below is too, so repeated changes cost one walk.
    // Watchers therefore hear of the first change only, until placement() is read again.
    if (stale_) return;
    stale_ = true;
    for (auto* w = watchers_; w; w = w->next_) w->placeChanged();
    for (auto& c : children_)
        if (c) c->placementChanged();
}

void SceneObject::watchPlacement(PlacementWatcher& watcher) {
    placement();  // so that the next change is heard
    // The link lies in the watcher itself, so it can watch one object at a time, once, and must be
    // taken off before it is destroyed.
    watcher.next_ = watchers_;
    watchers_ = &watcher;
}
void SceneObject::unwatchPlacement(PlacementWatcher& watcher) {
    // `at` points to the link that leads to the watcher, so the head of the list needs no case of
    // its own.
    for (auto** at = &watchers_; *at; at = &(*at)->next_)
        if (*at == &watcher) {
            *at = watcher.next_;
            return;
        }
}

const SceneObject::Placement& SceneObject::placement() const {
    if (!stale_) return world_;
    if (parent_) {
        auto& above = parent_->placement();
        // Scale, then rotation, then shift: with a parent at x = 10, of scale 2 and unrotated, a
        // local x of 1 lies at 12.
        world_.position = above.position + above.rotation * (above.scale * local_.position);
        world_.rotation = above.rotation * local_.rotation;
        world_.scale = above.scale * local_.scale;
    } else
        world_ = local_;
    stale_ = false;
    return world_;
}

static bool refused(const SceneObject& o, Vec3 p) {
    if (isFinite(p)) return false;
    Log::error(o.name().str() + ": a position that is not a number was refused");
    return true;
}

void SceneObject::setLocalPosition(Vec3 p) {
    // NaN equals nothing, itself included, so it gets past the comparison and is caught by
    // refused(). A value that is already set wakes no watcher.
    if (p == local_.position || refused(*this, p)) return;
    local_.position = p;
    placementChanged();
}
void SceneObject::setLocalRotation(Quat r) {
    if (r == local_.rotation) return;
    local_.rotation = r;
    placementChanged();
}
void SceneObject::setLocalScale(Vec3 s) {
    if (s == local_.scale) return;
    local_.scale = s;
    placementChanged();
}
void SceneObject::setPosition(Vec3 p) {
    if (refused(*this, p)) return;
    setLocalPosition(parent_ ? parent_->toLocal(p) : p);
}
void SceneObject::setRotation(Quat r) {
    // Solves parent * local = r for the local rotation, the reverse of what placement() does.
    setLocalRotation(parent_ ? glm::inverse(parent_->rotation()) * r : r);
}

Vec3 SceneObject::toWorld(Vec3 point) const {
    auto& w = placement();
    return w.position + w.rotation * (w.scale * point);
}
// Undoes toWorld() in the opposite order: with the object at x = 10, of scale 2 and unrotated, 14
// becomes 2. An axis of scale 0 has no inverse and gives 0.
Vec3 SceneObject::toLocal(Vec3 point) const {
    auto& w = placement();
    Vec3 p = glm::inverse(w.rotation) * (point - w.position);
    auto divided = [](float a, float b) { return b == 0 ? 0 : a / b; };
    return {divided(p.x, w.scale.x), divided(p.y, w.scale.y), divided(p.z, w.scale.z)};
}

}
