#pragma once
#include "game.h"

namespace game {

class Decision;
class State;

// One way out of a state of the enemies' state machine: a test, and where it leads.
struct Transition : Object {
    Ref<Decision> decision;
    Ref<State> trueState, falseState;
};

}
