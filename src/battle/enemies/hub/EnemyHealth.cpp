/*
 * Ties each weak point to the collider whose object bears its name, and switches that object off
 * when the point breaks and on when it mends. Breaking and dying both run as routines that first
 * wait for the bullet camera to end, so each has to look again at the state it finds afterwards.
 * The death listener is added on the first frame and taken off on destruction.
 */
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/CameraManager.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "engine/physics/Collider.h"
#include "framework/pool/ObjectPool.h"

namespace game {

REGISTER_COMPONENT(EnemyHealth, OPERATION(RestoreWeakPointEvent));

namespace {

bool Matches(const Ref<Collider>& collider, const Ref<WeakPointAttribute>& weakPoint) {
    return collider && weakPoint && weakPoint->Name && collider->object()->name() == weakPoint->Name;
}

ConditionWait BulletCameraEnded() {
    return until([] { return !CameraManager::IsShowing(); });
}

}

void EnemyHealth::onCreated() {
    bot = object()->getBelow<BotNetwork>(true);
    if (!Weaknesses) Weaknesses = List<Ref<Collider>>::empty();
}

void EnemyHealth::onFirstFrame() { bot->IsDead->AddListener({this, &EnemyHealth::SetIsDead}); }

void EnemyHealth::onDestroyed() {
    if (bot) bot->IsDead->RemoveListener({this, &EnemyHealth::SetIsDead});
}

Ref<SceneObject> EnemyHealth::ObjectOf(const Ref<WeakPointAttribute>& weakPoint) const {
    for (auto& collider : Weaknesses)
        if (Matches(collider, weakPoint)) return Ref(collider->object());
    return nullptr;
}

// ---- a life begins

void EnemyHealth::SetDefaultHealth(const WeakPoints& weaknesses) {
    // A null list ends the loop before its size is read.
    for (int i = 0; weaknesses && i < weaknesses.size(); ++i)
        weaknesses[i]->CurrentHealth = weaknesses[i]->MaxHealth;
}

void EnemyHealth::Init(const WeakPoints& weaknesses) {
    for (auto& collider : Weaknesses) {
        if (!collider) continue;
        auto isIt = [&](auto& weakPoint) { return Matches(collider, weakPoint); };
        // Colliders that no weak point of this unit names are switched off; a null list switches
        // off all of them.
        collider->object()->setActive(weaknesses && std::ranges::any_of(weaknesses.span(), isIt));
    }
}

// ---- breaking and mending

void EnemyHealth::TurnOffWeakPoint(const Ref<WeakPointAttribute>& weakPoint, Vec3 bulletEnd) {
    if (isRunning()) startRoutine(TurnOffWeakPointAsync(weakPoint, bulletEnd));
}

Routine EnemyHealth::TurnOffWeakPointAsync(Ref<WeakPointAttribute> weakPoint, Vec3 bulletEnd) {
    co_await BulletCameraEnded();
    auto part = ObjectOf(weakPoint);
    // Several calls for one part may wait for the camera together. The first to go on switches the
    // part off and the others end here, so the break is published once.
    if (!part || !part->isSelfActive()) co_return;
    // Published while the part is still active, before the next line hides it.
    OffWeakPoint->Publish(part);
    part->setActive(false);
    DrawImpactBlood(bulletEnd);
}

void EnemyHealth::TurnOnWeakPoint(const Ref<WeakPointAttribute>& weakPoint) {
    if (auto part = ObjectOf(weakPoint)) part->setActive(true);
}

void EnemyHealth::RestoreWeakPointEvent() {
    auto stats = bot ? bot->Stats() : nullptr;
    if (!stats || !stats->Weaknesses) return;
    for (auto& weakPoint : stats->Weaknesses) {
        auto part = ObjectOf(weakPoint);
        // Mends only a part that is switched off, may respawn and has no health left.
        if (!part || part->isSelfActive() || !weakPoint->Respawn || weakPoint->CurrentHealth > 0) continue;
        weakPoint->CurrentHealth = weakPoint->MaxHealth;
        part->setActive(true);
    }
}

void EnemyHealth::DrawImpactBlood(Vec3 position) {
    auto pool = ObjectPool::Instance();
    auto impact = pool && BloodImpact ? pool->PopFromPool(BloodImpact) : nullptr;
    if (!impact) return;
    impact->setPosition(position);
    impact->setRotation(NoRotation);
}

// ---- death

void EnemyHealth::SetIsDead(bool isDead) {
    if (isDead && isRunning()) startRoutine(DelayHideWeakPoint());
}

Routine EnemyHealth::DelayHideWeakPoint() {
    co_await BulletCameraEnded();
    // The two seconds count from the end of the bullet camera, not from the death.
    co_await seconds(2);
    if (!bot->Dead) co_return;  // it lives again, and needs them
    for (auto& collider : Weaknesses)
        if (collider) collider->object()->setActive(false);
}

}
