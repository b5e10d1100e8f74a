/*
 * While it runs, scales the pass's opacity and can only take permissions away, never give them
 * back.
 */
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/CanvasPass.h"

namespace engine {

REGISTER_COMPONENT(OpacityGroup);

void OpacityGroup::onCanvasPass(CanvasPass& pass) {
    if (!isRunning()) return;
    pass.state.opacity *= opacity_;
    pass.state.interactable &= interactable_;
    pass.state.catchesPointer &= catchesPointer_;
}

}
