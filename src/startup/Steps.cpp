/*
 * Passes a step on to stepRecorder, or drops it while none is set.
 */
#include "startup/Steps.h"

namespace game {

void recordStep(const Text& name, bool passed, Keep keep) {
    if (stepRecorder) stepRecorder(name, passed, keep);
}

}
