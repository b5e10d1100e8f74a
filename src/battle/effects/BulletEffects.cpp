/*
 * Shows bullet impacts and streaks with pooled objects that hand themselves back. An impact starts
 * its particles and a routine that watches for their end. A streak is placed first, because Init
 * measures direction and distance from where the object then stands; onFrame moves it until it
 * arrives or its time is up.
 */
#include "battle/effects/BulletEffects.h"
#include "battle/effects/PooledObjects.h"
#include "engine/scene/World.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/ParticleSystem.h"

namespace game {

REGISTER_COMPONENT(BulletImpactEffect);
REGISTER_COMPONENT(BulletTrail);

static void GiveBack(SceneObject* object) {
    if (auto pool = ObjectPool::Instance()) pool->PushToPool(Ref(object));
}

void BulletImpactEffect::Init() {
    auto particle = object()->get<ParticleSystem>();
    particle->play();
    startRoutine(AutoPushToPool(particle));
}

Routine BulletImpactEffect::AutoPushToPool(Ref<ParticleSystem> particle) {
    // Waits before the first look, so that particles only just started are not taken for finished.
    do co_await seconds(0.5f);
    while (particle->isAlive());
    GiveBack(object());
}

void BulletTrail::Draw(const Ref<SceneObject>& trail, Vec3 from, Vec3 to) {
    if (auto streak = ShowEffect(trail, from, lookRotation(to - from))) streak->get<BulletTrail>()->Init(to);
}

void BulletTrail::Init() {
    if (trailRenderer) trailRenderer->clear();
    startedAt_ = world().time();
}

void BulletTrail::Init(Vec3 destination) {
    startedAt_ = world().time();
    object()->setActive(true);
    direction_ = normalized(destination - object()->position());
    way_ = distance(destination, object()->position());
    travelled_ = 0;
}

void BulletTrail::onFrame() {
    if (travelled_ >= way_ || world().time() > startedAt_ + LifeTime) return GiveBack(object());
    // Never beyond its end: a streak would pass through the player's eye, or into the ground.
    float step = std::min(Speed * world().frameTime(), way_ - travelled_);
    object()->setPosition(object()->position() + direction_ * step);
    // The last step sets the full way exactly, so rounding leaves no remainder: 10 metres at 4 a
    // frame go as 4, 4 and 2, and the next frame gives the streak back.
    travelled_ = step < way_ - travelled_ ? travelled_ + step : way_;
}

}
