/*
 * Runs flame effects: a jet aimed at the player, a swinging flame, and a ball of fire that leaves
 * burning ground. The ball must be activated before SetupFlameSpray, since activation clears the
 * flight. From then on onFrame moves it along the curve until the flight's callback lands it,
 * which lights the ground and starts the damage routine; that routine finally hands the object to
 * the pool.
 */
#include "battle/enemies/hub/FlameThrow.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/KilledBy.h"
#include "config/model/Skills.h"
#include "engine/scene/World.h"
#include "engine/view/ParticleSystem.h"
#include "framework/pool/ObjectPool.h"

namespace game {

REGISTER_COMPONENT(FlameThrow);
REGISTER_COMPONENT(FlameSweep);
REGISTER_COMPONENT(FlameThrower);
REGISTER_COMPONENT(FlameBurn);
REGISTER_COMPONENT(FlameSpray);

void FlameThrow::onActivated() {
    if (!particle) particle = object()->get<ParticleSystem>();
    auto player = TUtilities::Player();
    if (!player) return;
    // Started before the sizing below, so a jet that is not sized still plays and turns.
    startRoutine(Aim(player));
    if (!setEffectDistance || particle->startSpeed() <= 0) return;
    // At 25 m and a start speed of 10 the flames live (25 + 5) / 10 = 3 seconds. The test above
    // keeps the divisor positive.
    currentLiveTime = (distance(object()->position(), player->position()) + 5) / particle->startSpeed();
    particle->setLifetime(currentLiveTime);
}

void FlameThrow::StopFire() {
    if (particle) particle->stop();
}

Routine FlameThrow::Aim(Ref<SceneObject> target) {
    co_await seconds(0.18f);
    particle->play();
    // Turning ends when the target is gone or the flag is cleared; without the flag the jet just
    // plays.
    while (target && lootAtTaget) {
        object()->lookAt(target->position() + lootAtOffet);
        co_await seconds(0.1f);
    }
}

void FlameSweep::onFrame() {
    shownFor_ += world().frameTime();
    Vec3 angles = object()->localEulerAngles();
    object()->setLocalEulerAngles({SweepCurve.at(shownFor_), angles.y, angles.z});
}

// ---- the ball, and the ground that it lights

void FlameBurn::SetParticleDuration(float duration) {
    // The duration is set on all systems before the first one is started.
    for (auto& particles : listParticle) particles->duration = duration + 1;
    if (!listParticle.isEmpty()) listParticle.first()->play();
}

// Undoes the last landing, so that the same object can be thrown again.
void FlameSpray::onActivated() {
    flight_.reset();
    hasLanded_ = false;
    if (ball) ball->setActive(true);
}

// Without a record the fire does 50 a hit for 2 seconds. The list needs at least one point, as its
// ends are read.
void FlameSpray::SetupFlameSpray(const List<Vec3>& listPos, const Ref<SkillPoison>& Flame) {
    damage_ = Flame ? Flame->Health : 50;
    burnTime_ = Flame ? Flame->Time : 2;
    flight_.emplace(listPos);
    // Maps seconds to progress from 0 to 1. Ends 50 m apart at 25 m a second take 2 seconds; a
    // bent path is longer, so the ball flies faster than moveSpeed.
    flight_->curveSpeed = {{0, 0}, {distance(listPos.first(), listPos.last()) / moveSpeed, 1}};
    flight_->curveSpeed.smoothAll();
    flight_->callBackAction = {this, &FlameSpray::OnExplosion};
}

void FlameSpray::onFrame() {
    if (flight_ && !hasLanded_) object()->setPosition(flight_->GetBezierPos());
}

void FlameSpray::OnExplosion() {
    hasLanded_ = true;
    if (ball) ball->setActive(false);
    // The effect is optional; without it the damage still runs.
    auto fire = TUtilities::ShowEffect(explosionObj, flight_->BezierListPos.last());
    if (auto burn = fire ? fire->get<FlameBurn>() : nullptr) burn->SetParticleDuration(burnTime_);
    startRoutine(MakeDamage());
}

Routine FlameSpray::MakeDamage() {
    co_await seconds(0.5f);
    // A burn time of 2 hits at 0.5 and 1.5 seconds after landing, and 2.5 adds a third hit.
    for (int i = 0; float(i) < burnTime_; ++i) {
        TUtilities::ProcessBulletsHitNonRaycast(damage_, KilledBy::Flame);
        co_await seconds(1);
    }
    if (auto pool = ObjectPool::Instance()) pool->PushToPool(Ref(object()));
}

// ---- not used by the game

void FlameThrower::onCreated() {
    // Kept because SetDirEffect overwrites the lifetimes and SetDirCurver needs the first ones
    // back.
    for (auto& particles : particleList) ownLifeTimes_.push_back(particles->lifetime());
}

void FlameThrower::SetupAngle() {
    // Turns the parent once at most. The flag is set before rotationParent is read, so enabling
    // that later has no effect.
    if (parent && !std::exchange(isTurned_, true) && rotationParent)
        parent->setRotation(angleAxis(-fixedAngle, Up) * parent->rotation());
}

void FlameThrower::SetDirEffect(float distance) {
    for (auto& particles : particleList) {
        // For 18 m at speed 10 this is (18 + 2) / 10 = 2 seconds. The last system's value remains
        // for WaitEndFlame.
        lifeTime_ = (distance + 2) / particles->startSpeed();
        particles->setLifetime(lifeTime_);
        particles->play();
    }
}

void FlameThrower::SetDirCurver(float distance) {
    // At 30 degrees the divisor is 2 * 0.5 = 1, so the speed equals the offset plus the distance.
    // An angle of 0 would divide by zero.
    float speed = (offsetDistance + distance) / (2 * std::sin(fixedAngle * DegreesToRadians));
    for (int i = 0; i < int(ownLifeTimes_.size()); ++i) {
        particleList[i]->setLifetime(ownLifeTimes_[i]);
        particleList[i]->setStartSpeed(speed);
        particleList[i]->play();
    }
}

void FlameThrower::StopFire() {
    for (auto& particles : particleList) particles->stop();
}

Routine FlameThrower::WaitEndFlame() {
    co_await seconds(lifeTime_);
    object()->setActive(false);
}

}
