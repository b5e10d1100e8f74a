/*
 * Finds the objects and components that the members of a component refer to, by name or by path.
 * The search covers the component's own object with all below it, then does the same from each
 * parent in turn. bindByName applies it to members that content left out, using the member's own
 * name, and returns those that found nothing.
 */
#include "engine/content/MemberBinder.h"
#include <algorithm>

namespace engine {

static bool sameName(std::string_view a, std::string_view b) {
    // The casts matter: tolower is undefined for negative values, which a plain char can have.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return std::tolower(uint8_t(x)) == std::tolower(uint8_t(y)); });
}

// The object itself goes before its components, and the first component that fits wins.
Object* acceptedOf(SceneObject& object, const Type& type) {
    if (type.accepts(&object)) return &object;
    for (auto& component : object.components())
        if (component && type.accepts(component.get())) return component.get();
    return nullptr;
}

// Goes depth first: a match deep below the first child wins over one directly in the second. An
// object with the right name but nothing that the type accepts does not end the search.
static Object* findBelow(SceneObject& object, std::string_view name, const Type& type) {
    if (sameName(object.name().view(), name))
        if (auto* found = acceptedOf(object, type)) return found;
    for (auto& component : object.components())
        if (component && component->type().name == name && type.accepts(component.get()))
            return component.get();
    for (auto& child : object.children())
        if (auto* found = child ? findBelow(*child, name, type) : nullptr) return found;
    return nullptr;
}

// "Purse/Amount": an Amount that lies directly in a Purse.
static Object* findPathBelow(SceneObject& object, std::string_view path, const Type& type) {
    // The path is tried from this object first, then from those below it, so it can start at any
    // depth.
    if (auto end = object.find(path))
        if (auto* found = acceptedOf(*end, type)) return found;
    for (auto& child : object.children())
        if (auto* found = child ? findPathBelow(*child, path, type) : nullptr) return found;
    return nullptr;
}

Object* findInTemplate(const Component& component, std::string_view name, const Type& type) {
    auto find = name.find('/') == name.npos ? findBelow : findPathBelow;
    // Each wider scope contains the narrower ones, so a match near the component is found before
    // one further up.
    for (auto* scope = component.object(); scope; scope = scope->parent())
        if (auto* found = find(*scope, name, type)) return found;
    return nullptr;
}

// An optional member takes only what lies below its own object: others may have the same names further away.
static Object* findUnnamed(const Component& component, const Member& member, const Type& type) {
    std::string_view name = member.name;
    // A member called title_ looks for an object called title.
    if (name.ends_with('_')) name.remove_suffix(1);
    return member.number == OptionalField ? findBelow(*component.object(), name, type)
                                          : findInTemplate(component, name, type);
}

static void bindList(const Component& component, const Member& member, List<Ref<Object>>& list) {
    static constexpr const Type& anyObject = typeOf<Ref<SceneObject>>;
    auto* holder = static_cast<SceneObject*>(findUnnamed(component, member, anyObject));
    // An optional list without a holder stays null; another one becomes an empty list, so code can
    // walk it without a check.
    if (!holder && member.number == OptionalField) return;
    list = List<Ref<Object>>::empty();
    // Children with nothing fitting are skipped, so a position in the list can differ from the
    // position of the child.
    for (int i = 0; holder && i < holder->childCount(); ++i)
        if (auto* found = acceptedOf(*holder->child(i), *member.type->element)) list.add(Ref(found));
}

std::vector<const Member*> bindByName(Component& component,
                                      const std::function<bool(const Member&)>& isNamed) {
    std::vector<const Member*> missing;
    for (auto* c = &component.type(); c; c = c->base)
        for (auto& member : c->members) {
            // What content named is left alone even if it is still null, for instance after an
            // assignment that failed.
            if (isNamed(member)) continue;
            const Type& type = *member.type;
            void* value = reinterpret_cast<char*>(&component) + member.offset;
            if (type.kind == Kind::Scene) {
                auto& reference = *static_cast<Ref<Object>*>(value);
                // A reference that already has a value, for instance from the constructor, is
                // kept.
                if (!reference) reference = Ref(findUnnamed(component, member, type));
                if (!reference && member.number != OptionalField) missing.push_back(&member);
            } else if (type.kind == Kind::List && type.element->kind == Kind::Scene) {
                auto& list = *static_cast<List<Ref<Object>>*>(value);
                // Lists are not reported as missing, whether or not a holder was found.
                if (!list) bindList(component, member, list);
            }
        }
    return missing;
}

}
