/*
 * Instantiates the template anew on each activation, so changes to it do not outlast deactivation.
 */
#include "framework/widgets/SceneBehind.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(SceneBehind);

void SceneBehind::onActivated() { shown_ = instantiate(scene); }
void SceneBehind::onDeactivated() { destroy(shown_); }

}
