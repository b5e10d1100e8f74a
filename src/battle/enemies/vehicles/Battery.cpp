/*
 * Keeps a battery's turrets on its target and fires rockets and guns in turn until it dies. Aiming
 * hangs on vehicleAction, while the attack loops beside it as a routine through pause, signal and
 * shots. Death clears the aiming and hides the signs, and the loop ends at its own check.
 */
#include "battle/enemies/vehicles/Battery.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"

namespace game {

REGISTER_COMPONENT(Battery);
REGISTER_COMPONENT(BatteryEffect);

namespace {

void TurnLevel(SceneObject& part, Vec3 direction, float share) {
    direction.y = 0;
    // A target straight above leaves no level direction, so the part stays. A share of 1 turns it
    // at once; Aim's share at 50 frames a second is 0.04 of the rest.
    if (length(direction) > 0.01f) part.setRotation(slerp(part.rotation(), lookRotation(direction), share));
}

}

void Battery::InitVehical() {
    vehicleAction.add({this, &Battery::Aim});
    if (!target) return;
    TurnLevel(*object(), target->position() - object()->position(), 1);
    if (gunFire || rocket) startRoutine(Attack());
}

void Battery::Aim() {
    if (!target) return;
    for (auto& turret : turrets) TurnLevel(*turret, target->position() - turret->position(), 2 * FrameTime());
}

Routine Battery::Attack() {
    constexpr float Range = 190;
    for (bool gunsNext = false; !IsDead(); gunsNext = !gunsNext) {
        co_await seconds(pause);
        if (IsDead() || !target) continue;
        if (distance(target->position(), object()->position()) > Range) continue;
        Show(signal);
        co_await seconds(1.2f);
        Hide(signal);
        Burst burst{.lead = 0.3f, .hits = 4, .gap = 0.45f, .muzzle = gunFire};
        Salvo salvo{
            .rocket = rocket, .points = tubes, .gap = 0.6f, .speed = 45, .lifetime = 7, .facesTarget = true};
        // With both weapons the rockets come first. A round skipped for range also changes the
        // turn.
        Routine attack = gunFire && (gunsNext || !rocket) ? burst.Fire(botNet) : salvo.Fire(botNet);
        co_await std::move(attack);
    }
}

void Battery::OnDead(bool) {
    vehicleAction.clear();
    for (auto& sign : {signal, gunFire}) Hide(sign);
}

void BatteryEffect::botDieByRocket() {
    battery->OnDead(false);
    HeliExplosion();
}

}
