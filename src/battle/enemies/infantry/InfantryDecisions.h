#pragma once
#include "battle/enemies/hub/StateGraph.h"

namespace game {

// True when the unit has reached its way point; it then chooses the next. On the way, a unit with a voice
// calls out at half the distance. All units that share the decision share that mark too.
class PatrolStopDecision : public Decision {
    COMPONENT(PatrolStopDecision, Decision);

public:
    bool Decide(StateController& controller) override;

private:
    void WatchHalfWay(StateController& controller);

    std::optional<float> halfWay_;  // metres of path that are left there
    bool calledOut_ = false;
};

// True when the unit's courage fails it.
class IsThreatenedDecision : public Decision {
    COMPONENT(IsThreatenedDecision, Decision);

public:
    bool Decide(StateController& controller) override;
};

}
