/*
 * Starts a flame shortly after activation, with particles that live long enough to reach the
 * player, and can keep it turned to him.
 */
#include "battle/enemies/infantry/FlameThrow.h"
#include "battle/enemies/shared/TUtilities.h"
#include "engine/view/ParticleSystem.h"

namespace game {

REGISTER_COMPONENT(FlameThrow);

void FlameThrow::onActivated() {
    if (!particle) particle = object()->get<ParticleSystem>();
    auto player = TUtilities::Player();
    if (!player) return;
    startRoutine(Aim(player));
    if (!setEffectDistance || particle->startSpeed() <= 0) return;
    // At 15 m and a speed of 10 this gives 2 s. Aim waits before it plays, so the lifetime is set
    // in time.
    currentLiveTime = (distance(object()->position(), player->position()) + 5) / particle->startSpeed();
    particle->setLifetime(currentLiveTime);
}

void FlameThrow::StopFire() {
    if (particle) particle->stop();
}

Routine FlameThrow::Aim(Ref<SceneObject> target) {
    co_await seconds(0.18f);
    particle->play();
    while (target && lootAtTaget) {
        object()->lookAt(target->position() + lootAtOffet);
        co_await seconds(0.1f);
    }
}

}
