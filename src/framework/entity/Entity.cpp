/*
 * Drives an entity's components through their life: creation wakes and links them before the
 * entity links itself, frames update them, and destruction undoes the links before the final call
 * to each. The hold() taken at creation is paired with a letGo() after that final call. Parts the
 * template left unset are looked up by class name before the connections are made.
 */
#include "framework/entity/Entity.h"
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Connections.h"

namespace game {

REGISTER_COMPONENT(TMK_Component);
REGISTER_COMPONENT(TMK_UIComponent);
REGISTER_COMPONENT(TMK_ExtendEntity);
REGISTER_COMPONENT(TMK_UIExtendEntity);

// The size is read anew each round, so components that a step appends to the list are reached too.
void TMK_ExtendEntity::create(Step step) {
    for (int i = 0; i < Components.size(); ++i) {
        auto component = Components[i];
        if (auto* c = skipsDestroyed_ ? component.get() : component.evenIfGone()) (c->*step)();
    }
}

void TMK_ExtendEntity::each(Step step) {
    if (!Components) return;
    for (int i = 0; i < Components.size(); ++i)
        if (auto* c = Components[i].evenIfGone()) (c->*step)();
}

bool detail::isA(const Object* object, std::string_view className) {
    auto* component = dynamic_cast<const Component*>(object);
    for (auto* c = component ? &component->type() : nullptr; c; c = c->base)
        if (c->name == className) return true;
    return false;
}

// Writes straight into the field at the member's offset. The first match wins, the entity's own
// object before those below it, and a part that is already set stays.
void TMK_ExtendEntity::findPart(const Member& member) {
    auto& part = *reinterpret_cast<Ref<Object>*>(reinterpret_cast<char*>(this) + member.offset);
    auto take = [&](const auto& components) {
        for (auto& c : components)
            if (!part && member.type->accepts(c.get())) part = c;
    };
    if (!part) take(object()->components());
    if (!part) take(object()->getAllBelow<TMK_Component>(true));
}

void TMK_ExtendEntity::SocketLink() {
    for (auto* c = &type(); c != &componentClass(); c = c->base)
        for (auto& member : c->members)
            if (member.type->accepts) findPart(member);
    if (auto* connections = inside()) connections->connect(*this);
}

void TMK_ExtendEntity::SocketUnlink() {
    if (auto* connections = inside()) connections->disconnect(*this);
}

void TMK_ExtendEntity::onCreated() {
    if (!Components) return;
    held_ = List<Ref<TMK_Component>>::empty(Components.size());
    for (auto& c : Components)
        if (auto* component = c.evenIfGone()) {
            component->hold();
            held_.add(c);
        }
    create(&TMK_Component::OnComponentAwake);
    create(&TMK_Component::SocketLink);
    SocketLink();
}

void TMK_ExtendEntity::onFirstFrame() { each(&TMK_Component::OnComponentCreate); }
void TMK_ExtendEntity::onFrame() { each(&TMK_Component::OnComponentUpdate); }

void TMK_ExtendEntity::onDestroyed() {
    if (!Components) return;
    // The destructor runs on every way out, also when a step throws, so the components are let go
    // only after the last call to them.
    struct LetGo {
        List<Ref<TMK_Component>> held;
        ~LetGo() {
            for (auto& c : held) c.evenIfGone()->letGo();
        }
    } atEnd{held_};
    each(&TMK_Component::SocketUnlink);
    SocketUnlink();
    each(&TMK_Component::OnComponentDestroy);
}

}
