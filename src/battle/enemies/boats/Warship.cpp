/*
 * Shows the wake and the attack signal according to the ship's state on each frame, and sinks the
 * hull when she is killed.
 */
#include "battle/enemies/boats/Warship.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/session/BotNetwork.h"
#include "engine/motion/Tween.h"

namespace game {

REGISTER_COMPONENT(WarshipEffect);

void WarshipEffect::onFrame() {
    Show(wake, !IsDead() && !botNet->Navigation()->CanStopByDistance());
    Show(signal, !IsDead() && botNet->state->isAttacking && botNet->shooter->IsFire);
}

void WarshipEffect::botDieByRocket() {
    constexpr float SinkTime = 7;  // seconds
    HeliExplosion();
    // Drop and tilt share SinkTime and end together; the ease makes the drop slow at first.
    Tween::localPosition(*hull, {Axis::Y, -6}, SinkTime).ease(Ease::InQuadratic);
    Tween::localRotation(*hull, {-18, 0, 28}, SinkTime);
}

}
