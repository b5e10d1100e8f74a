#pragma once
#include "engine/scene/Component.h"
#include "game.h"

// What the minds of units are made of. States, actions and decisions are components of templates that all
// units of a kind share (content/units/infantry.txt has one): whatever belongs to one unit lives in its
// controller.
namespace game {

class StateController;

class BotAction : public Component {
    COMPONENT(BotAction, Component);

public:
    virtual void Act(StateController& controller) {}            // each frame
    virtual void OnStartAction(StateController& controller) {}  // when its state is entered
};

class Decision : public Component {
    COMPONENT(Decision, Component);

public:
    virtual bool Decide(StateController& controller) = 0;
};

class State;

// Where a decision leads; without a state the unit stays in the one it is in.
struct Transition : Record {
    RECORD(Transition);
    OPTIONAL_FIELD(decision, Ref<Decision>);
    OPTIONAL_FIELD(trueState, Ref<State>);
    OPTIONAL_FIELD(falseState, Ref<State>);
};

class State : public Component {
    COMPONENT(State, Component);
    OPTIONAL_FIELD(actions, List<Ref<BotAction>>);
    OPTIONAL_FIELD(transitions, List<Ref<Transition>>);

public:
    void UpdateState(StateController& controller);
    void DoActions(StateController& controller);
    void CheckTransitions(StateController& controller);  // all of them: the last that leads somewhere wins
    void OnEnterState(StateController& controller);
};

}
