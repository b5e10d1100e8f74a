/*
 * Loads the scene named by nextScene as soon as it is created.
 */
#include "screens/startup/SceneSplashScreen.h"
#include "engine/assets/Assets.h"

namespace game {

REGISTER_COMPONENT(SceneSplashScreen);

void SceneSplashScreen::onCreated() { Assets::get().loadScene(nextScene); }

}
