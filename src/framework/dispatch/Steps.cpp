/*
 * Passes the outcome of steps to stepRecorder, and drops them while none is set. A begin is sent
 * as Unknown, having no outcome yet.
 */
#include "framework/dispatch/Steps.h"

namespace game {

static void record(const Text& name, FuncResult result, Keep keep) {
    if (stepRecorder) stepRecorder(name, result, keep);
}
void recordStep(const Text& name, bool passed, Keep keep) {
    record(name, passed ? FuncResult::Passed : FuncResult::Failed, keep);
}
void recordBegin(const Text& name) { record(name, FuncResult::Unknown, Keep::WhileRealtime); }

}
