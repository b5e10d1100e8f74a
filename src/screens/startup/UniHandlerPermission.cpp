/*
 * Starts a routine on its first frame that waits one more frame before it loads nextScene.
 */
#include "screens/startup/UniHandlerPermission.h"
#include "engine/assets/Assets.h"

namespace game {

REGISTER_COMPONENT(UniHandlerPermission);

void UniHandlerPermission::onFirstFrame() { startRoutine(goOn()); }

Routine UniHandlerPermission::goOn() {
    co_await nextFrame();
    Assets::get().loadScene(nextScene);
}

}
