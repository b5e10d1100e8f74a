/*
 * Toggles the world's time scale: 1 becomes 0, and whatever else it was, such as 0.5, becomes 1.
 */
#include "screens/startup/GamePause.h"
#include "engine/draw/Display.h"
#include "engine/scene/World.h"

namespace game {

void switchGameTime() {
    auto& world = engine::world();
    world.setTimeScale(world.timeScale() == 1 ? 0 : 1);
    engine::display().frameRate = world.timeScale() == 0 ? 0 : 60;
    engine::display().frameLimit = 0;  // which the menus set lower
}

}
