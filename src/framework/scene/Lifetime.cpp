#include "framework/scene/Lifetime.h"
#include "engine/scene/World.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(DontDestroy);
REGISTER_COMPONENT(AutoDestroy);

void AutoDestroy::onFirstFrame() { destroy(Ref<SceneObject>(object()), lifeTime); }

}
