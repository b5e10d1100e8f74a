/*
 * Looks up the scene's event manager and keeps it, searching again only while none is held.
 */
#include "framework/dispatch/EventManager.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(EventManager);

Ref<EventManager> EventManager::Instance() {
    static Ref<EventManager> instance;
    if (!instance) instance = world().find<EventManager>(true);
    return instance;
}

}
