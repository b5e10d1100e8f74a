/*
 * Turns a battery's turrets towards a target and fires guns or rockets at it, ashore or afloat.
 * InitVehical remembers the place it was given, queues the steps Aim and Sail on vehicleAction and
 * starts Attack, a routine that runs beside them until death. A floating one is first set farther
 * out and sails back to that place. OnDead empties the list and leaves a floating one with Sink
 * alone.
 */
#include "battle/enemies/boats/Battery.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/BotNetwork.h"
#include "battle/enemies/shared/TUtilities.h"
#include "config/model/EnemyStats.h"
#include "framework/scene/Layers.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(Battery);
REGISTER_COMPONENT(BatteryEffect);

namespace {

void TurnLevel(SceneObject& part, Vec3 direction, float share) {
    direction.y = 0;
    if (length(direction) > 0.01f) part.setRotation(slerp(part.rotation(), lookRotation(direction), share));
}

// Where a ship's run begins: as far out as the water is open, within reason.
Vec3 FarthestWater(Vec3 from, Vec3 outward) {
    // Nine steps of 10 take it at most 90 out. A step is refused where ground lies higher than 1
    // below the starting height; finding no ground counts as open water.
    constexpr float Step = 10;
    for (int i = 0; i < 9; ++i) {
        auto land = TUtilities::GroundBelow(from + outward * Step + Up * 100.f, 200, 1 << Layers::Default);
        if (land && land->y > from.y - 1) break;
        from += outward * Step;
    }
    return from;
}

}

void Battery::InitVehical() {
    vehicleAction.add({this, &Battery::Aim});
    anchorage_ = object()->position();
    // Without a target there is no heading to take, so neither Sail nor Attack is started and it
    // stays where it was placed.
    if (!target) return;
    Vec3 outward = normalize(TUtilities::SetPosY(anchorage_ - target->position(), 0));
    TurnLevel(*object(), -outward, 1);
    if (floats) {
        object()->setPosition(FarthestWater(anchorage_, outward));
        vehicleAction.add({this, &Battery::Sail});
    }
    if (gunFire || rocket) startRoutine(Attack());
}

// It slows over the last metres, and comes round to show its side.
void Battery::Sail() {
    constexpr float Braking = 25;
    Vec3 way = anchorage_ - object()->position();
    float left = length(way);
    Show(wake, left > Braking / 3);
    // With 10 left it moves at 10 / 25 = 0.4 of its moveSpeed; stopping at 0.5 also keeps the
    // division away from a zero length.
    if (left > 0.5f)
        object()->setPosition(object()->position() +
                              way / left * Stats()->moveSpeed * std::min(1.f, left / Braking) * FrameTime());
    if (left < Braking && target)
        TurnLevel(*object(), cross(Up, target->position() - object()->position()), 0.2f * FrameTime());
}

void Battery::Aim() {
    if (!target) return;
    for (auto& turret : turrets) TurnLevel(*turret, target->position() - turret->position(), 2 * FrameTime());
}

Routine Battery::Attack() {
    constexpr float Range = 190;
    // The turn passes to the other weapon even when a pass is cut short by continue; with both
    // weapons the first pass is the rockets'.
    for (bool gunsNext = false; !IsDead(); gunsNext = !gunsNext) {
        co_await seconds(pause);
        if (IsDead() || !target || (director && !director->isActive())) continue;
        if (distance(target->position(), object()->position()) > Range) continue;
        Show(signal);
        co_await seconds(1.2f);
        Hide(signal);
        Burst burst{.lead = 0.3f, .hits = 4, .gap = 0.45f, .muzzle = gunFire};
        Salvo salvo{
            .rocket = rocket, .points = tubes, .gap = 0.6f, .speed = 45, .lifetime = 7, .facesTarget = true};
        Routine attack = gunFire && (gunsNext || !rocket) ? burst.Fire(botNet) : salvo.Fire(botNet);
        co_await std::move(attack);
    }
}

void Battery::OnDead(bool) {
    vehicleAction.clear();
    for (auto& sign : {wake, signal, gunFire}) Hide(sign);
    if (floats) vehicleAction.add({this, &Battery::Sink});
}

void Battery::Sink() {
    object()->setPosition(object()->position() - Up * 0.6f * FrameTime());
    object()->rotate({-2 * FrameTime(), 0, 4 * FrameTime()});
}

void BatteryEffect::botDieByRocket() {
    battery->OnDead(false);
    HeliExplosion();
}

}
