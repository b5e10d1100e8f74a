/*
 * Decides how a plane answers a missile that has come near: it reduces the bearing to ahead or
 * not, and leaves it to each kind of plane to roll, shoot or do nothing.
 */
#include "battle/enemies/aircraft/Evasion.h"
#include "battle/session/BotNetwork.h"
#include "engine/motion/Tween.h"

namespace game {

REGISTER_COMPONENT(A10WarthogPreventRocket);
REGISTER_COMPONENT(Stuka_prevent_roket);
REGISTER_COMPONENT(RocketEvasion);

void RollBody(SceneObject& body, float degrees, float seconds) {
    Tween::cancelAll(body);
    Tween::number(body, 0, degrees, seconds, [&body](float roll) {
        body.setLocalEulerAngles({0, 0, roll});
    }).ease(Ease::InOutQuadratic);
}

// preventAction is cleared when the missile is near and also when it is gone, but only the first
// case leads on to Defend. While it is still far off, nothing changes.
void RocketEvasion::CheckInterceptRocket() {
    Ref<SceneObject> missile = life_->rocketTarget;
    bool flies = missile && missile->isActive();
    if (flies && !IsMissileNear()) return;
    preventAction.clear();
    if (flies) Defend(angleBetween(object()->forward(), missile->position() - object()->position()) <= 30);
}

void RocketEvasion::RotaBodyToAvoidRocket() {
    constexpr float RollTime = 3;
    --life_->used;
    RollBody(*bodyPreform, 360, RollTime);
    SceneObject* aimPoint = botNet->legal.get();
    // The wait of an earlier roll must go first, or it would bring the aim point back before these
    // three seconds are over.
    Tween::cancelAll(*aimPoint);
    aimPoint->setLocalPosition({0, -1000, 0});
    Tween::wait(*aimPoint, RollTime).whenDone([aimPoint] { aimPoint->setLocalPosition(Vec3(0)); });
}

void A10WarthogPreventRocket::onActivated() {
    Base::onActivated();
    preventRocketed_ = false;
}

void A10WarthogPreventRocket::Defend(bool fromAhead) {
    if (fromAhead) return RotaBodyToAvoidRocket();
    if (!std::exchange(preventRocketed_, true)) startRoutine(SpawmRocket());
}

void Stuka_prevent_roket::Defend(bool fromAhead) {
    if (!fromAhead) RotaBodyToAvoidRocket();
}

}
