#pragma once
#include "framework/dispatch/EventManager.h"
#include "framework/entity/Entity.h"

namespace game {

struct AndroidBackEvent : GameEvent {};

// Runs on the main thread what others send there through the event manager.
class C_UIEvent : public TMK_Component {
    COMPONENT(C_UIEvent, TMK_Component);

public:
    void SocketLink() override;
    void SocketUnlink() override;

private:
    void OnAndroidBack(const AndroidBackEvent& event) {}  // the switchboard reads the key itself
    void OnExecuteMainThread(const MainThreadEvent& event);
};

}
