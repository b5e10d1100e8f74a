#pragma once
#include "engine/scene/Component.h"
#include "game.h"

// Every piece of game logic on a scene object is a component, and every component belongs to one entity,
// which drives it. A component has its parts ready after OnComponentAwake, its own messages served after
// SocketLink, and everybody connected from OnComponentCreate on.
namespace game {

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
    virtual void SocketLink() {}
    virtual void SocketUnlink() {}

    void onCreated() final;
    void onFirstFrame() final;
    void onFrame() final;
    void onDestroyed() final;

protected:
    bool skipsDestroyed_ = false;  // while creating; every later step calls them

private:
    using Step = void (TMK_Component::*)();
    void create(Step step);
    void each(Step step);

    List<Ref<TMK_Component>> held_;
};

// An entity of a screen or manager.
class TMK_UIExtendEntity : public TMK_ExtendEntity {
    COMPONENT(TMK_UIExtendEntity, TMK_ExtendEntity);

public:
    TMK_UIExtendEntity() { skipsDestroyed_ = true; }
};

}
