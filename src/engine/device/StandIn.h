#pragma once
#include "engine/Engine.h"
#include <deque>
#include <memory>
#include <vector>

namespace engine {

// What stand-ins for services of the outside world share: they answer later, at a moment and on a thread that
// tests choose. Lives within the World, whose real time it follows.
class StandIn {
public:
    double seconds = 0.3;       // until an answer comes; 0: the next frame
    bool onMainThread = false;  // else on a thread of its own, with the game lock, as real services do

protected:
    StandIn();
    ~StandIn();
    StandIn(const StandIn&) = delete;
    void answer(Action<void()> call);  // after `seconds`
    void raise(Action<void()> call);   // at once; one ends before the next begins

private:
    void step();
    struct Answer {
        double due;
        Action<void()> call;
    };
    std::vector<Answer> answers_;
    Action<void()> step_;
    struct Events {  // shared with the thread that raises them, under the game lock
        std::deque<Action<void()>> waiting;
        bool raising = false;
    };
    std::shared_ptr<Events> events_ = std::make_shared<Events>();
    static void raiseAll(const std::shared_ptr<Events>& events);
};

}
