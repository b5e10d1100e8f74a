/*
 * Listens to the event manager between SocketLink and SocketUnlink, and runs the action that a
 * MainThreadEvent carries.
 */
#include "switchboard/C_UIEvent.h"

namespace game {

REGISTER_COMPONENT(C_UIEvent);

void C_UIEvent::SocketLink() {
    auto events = EventManager::Instance();
    if (!events) return;
    events->AddListener<AndroidBackEvent>({this, &C_UIEvent::OnAndroidBack});
    events->AddListener<MainThreadEvent>({this, &C_UIEvent::OnExecuteMainThread});
}

// Has to name the same pairs of object and method as SocketLink, or a listener would stay
// registered.
void C_UIEvent::SocketUnlink() {
    auto events = EventManager::Instance();
    if (!events) return;
    events->RemoveListener<AndroidBackEvent>({this, &C_UIEvent::OnAndroidBack});
    events->RemoveListener<MainThreadEvent>({this, &C_UIEvent::OnExecuteMainThread});
}

void C_UIEvent::OnExecuteMainThread(const MainThreadEvent& event) { event.Action(); }

}
