/*
 * Lists a cover with the Scenery while it is active, which makes showsInWindow false.
 */
#include "engine/view/SceneCover.h"
#include "engine/view/Scenery.h"

namespace engine {

REGISTER_COMPONENT(SceneCover);

void SceneCover::onActivated() { Scenery::get().covers.add(*this); }
void SceneCover::onDeactivated() { Scenery::get().covers.remove(*this); }

}
