#pragma once
#include "engine/scene/Component.h"
#include "game.h"
#include <memory>

namespace game {

// The bridge to the main thread, where alone engine objects may be touched: any thread posts an action, which
// runs in the next frame. A second queue waits until a screen says that the moment is right, as the main menu
// does once its data has come. One of them lives for the whole run; what is posted before it exists waits.
class TimeManager : public Component {
    COMPONENT(TimeManager, Component);

public:
    static Ref<TimeManager> Instance();

    // In the order of posting, those posted meanwhile included. A failing one is logged, and the rest run in
    // the next frame.
    static void ExecuteOnMainThread(Action<void()> action);
    static void AddExecuteOnMainThread(Action<void()> action);
    static void RunExecuteOnMainThread();  // the second queue

    // Starts it on the dispatcher, in the next frame: for objects that cannot run routines themselves.
    using Started = std::shared_ptr<RoutineHandle>;  // empty until then
    static Started StartCoroutine(Routine routine);

    void onCreated() override;
    void onFrame() override;

    // ---- not used by the game
    static void StopCoroutine(Started routine);  // in the next frame, too
};

}
