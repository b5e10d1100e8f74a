#pragma once
#include "engine/scene/Component.h"
#include "game.h"

// Every piece of game logic on a scene object is a component, and every component belongs to one entity,
// which drives it. A component has its parts ready after OnComponentAwake, its own messages served after
// SocketLink, and everybody connected from OnComponentCreate on.
namespace game {

class Connections;

class TMK_Component : public engine::Component {
    COMPONENT(TMK_Component, engine::Component);

public:
    virtual void OnComponentAwake() {}   // own set-up; others may not be ready yet
    virtual void SocketLink() {}         // registers its handlers on its own messages
    virtual void OnComponentCreate() {}  // on the entity's first frame
    virtual void OnComponentUpdate() {}  // each frame while the entity runs
    virtual void SocketUnlink() {}       // undoes SocketLink
    virtual void OnComponentDestroy() {}
};

// A component of a screen or manager.
class TMK_UIComponent : public TMK_Component {
    COMPONENT(TMK_UIComponent, TMK_Component);

public:
    // Another screen has come above its own, which can no longer be seen, or has gone. Popups cover nothing.
    virtual void OnCovered(bool isCovered) {}
};

// Calls each step on all its components in order, then links itself: there it connects them to each other.
// A failure ends the step for the components that follow. A component destroyed earlier is still called, so
// that it can undo its links.
class TMK_ExtendEntity : public engine::Component {
    COMPONENT(TMK_ExtendEntity, engine::Component);
    // Listed by the template, in the order in which they are driven. Without a list nothing of the entity
    // runs, not even its own links; it may be empty.
    FIELD(Components, List<Ref<TMK_Component>>);

public:
    // Finds the parts that the template has not set, on the entity's own object or else below it, and makes
    // the connections among them.
    virtual void SocketLink();
    virtual void SocketUnlink();

    void onCreated() final;
    void onFirstFrame() final;
    void onFrame() final;
    void onDestroyed() final;

protected:
    virtual const Connections* inside() const { return nullptr; }
    bool skipsDestroyed_ = false;  // while creating; every later step calls them

private:
    using Step = void (TMK_Component::*)();
    void create(Step step);
    void each(Step step);
    void findPart(const Member& member);

    List<Ref<TMK_Component>> held_;
};

// An entity of a screen or manager.
class TMK_UIExtendEntity : public TMK_ExtendEntity {
    COMPONENT(TMK_UIExtendEntity, TMK_ExtendEntity);

public:
    TMK_UIExtendEntity() { skipsDestroyed_ = true; }
};

namespace detail {

bool isA(const Object* object, std::string_view className);

}

}

// Among the fields of an entity: one of its components, so that the wiring and whoever opens the entity find
// it. The component's class needs to be declared only. PART(C_LFriend), or PART_AS(AutoLogin, C_AutoLogin).
#define PART(type) PART_AS(type, type)
#define PART_AS(name, component)                                                                             \
    static constexpr core::Type name##Type{                                                                  \
        .kind = core::Kind::Scene,                                                                           \
        .width = sizeof(core::Ref<core::Object>),                                                            \
        .accepts = [](const core::Object* o) { return game::detail::isA(o, #component); },                   \
        .className = [] { return #component; }};                                                             \
    template <class S> static constexpr core::Member row(core::MemberRow<__COUNTER__>, S*) {                 \
        return {#name, 0, offsetof(S, name), &S::name##Type};                                                \
    }                                                                                                        \
    core::Ref<game::component> name
