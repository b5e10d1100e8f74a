#pragma once
#include "engine/Engine.h"

namespace engine {

// Operations that a component runs each frame and that come and go: what a vehicle does just now.
//
//     steps.add({this, &Tank::TurnTurret});
//     if (!steps.has({this, &Tank::Drive})) ...
//     void onFrame() override { steps.run(); }
class StepList {
public:
    void add(Action<void()> step);            // behind the others, also twice
    void remove(const Action<void()>& step);  // the last equal one, if any
    void clear() { steps_ = nullptr; }
    bool has(const Action<void()>& step) const { return steps_ && steps_.contains(step); }
    bool isEmpty() const { return !steps_ || steps_.isEmpty(); }

    // Runs those that stand in the list now, whatever they change in it. One that fails ends only itself.
    void run();

private:
    void change();

    List<Action<void()>> steps_;
    bool running_ = false;  // a pass walks this very list: it may not change any more
};

}
