/*
 * Steps a unit through its graph: the current state's actions run first, so its decisions judge
 * what they have just changed. Results are written to the controller.
 */
#include "battle/enemies/hub/StateGraph.h"
#include "battle/enemies/hub/StateController.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(stateRecords, Transition);
REGISTER_COMPONENT(BotAction);
REGISTER_COMPONENT(Decision);
REGISTER_COMPONENT(State);

void State::UpdateState(StateController& controller) {
    DoActions(controller);
    CheckTransitions(controller);
}

void State::DoActions(StateController& controller) {
    if (!actions) return;
    for (auto& action : actions) action->Act(controller);
}

void State::CheckTransitions(StateController& controller) {
    if (!transitions) return;
    // Each outcome is applied at once, so two that lead somewhere enter both states in turn within
    // one frame.
    for (auto& way : transitions)
        controller.TransitionToState(way->decision->Decide(controller) ? way->trueState : way->falseState);
}

void State::OnEnterState(StateController& controller) {
    if (!actions) return;
    for (auto& action : actions) action->OnStartAction(controller);
}

}
