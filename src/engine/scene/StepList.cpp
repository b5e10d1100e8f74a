/*
 * Runs a list of steps that may change meanwhile: run() walks the list itself without copying it,
 * and change() swaps in a copy before the first edit during a pass.
 */
#include "engine/scene/StepList.h"
#include "engine/Log.h"

namespace engine {

void StepList::change() {
    if (!steps_)
        steps_ = List<Action<void()>>::empty();
    else if (running_)
        steps_ = steps_.copy();
    // The pass still walks the old list, so later edits go straight into the copy.
    running_ = false;
}

void StepList::add(Action<void()> step) {
    change();
    steps_.add(std::move(step));
}

void StepList::remove(const Action<void()>& step) {
    for (int i = isEmpty() ? 0 : steps_.size(); i-- > 0;)
        if (steps_[i] == step) {
            change();
            return steps_.removeAt(i);
        }
}

void StepList::run() {
    if (isEmpty()) return;
    auto now = steps_;
    running_ = true;
    for (int i = 0, count = now.size(); i < count; ++i) {
        try {
            now[i]();
        } catch (const std::exception& e) {
            logFailure("step", e);
        }
    }
    running_ = false;
}

}
