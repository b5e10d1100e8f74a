/*
 * Drives the small motions and looks of units and their rockets, and lets damaged weak points burn
 * out. The longest path is that of a weak point: activation works out from the unit's record the
 * health at which it starts to burn, and each later change of health goes to the item of the same
 * name. Once it burns, a routine damages the point every second through the unit, and at zero
 * health the explosion with the item's index goes off. The spinners and the pulse keep to
 * themselves and run on frame time.
 */
#include "battle/enemies/hub/EnemyAddOns.h"
#include "battle/enemies/hub/EnemyExplosion.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/CameraManager.h"
#include "config/model/Ammunition.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "core/RecordTables.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Pace.h"
#include "engine/view/Renderer.h"
#include "framework/util/TMK_Helper.h"

namespace game {

RECORDS(weakPointLookRecords, WeakPointDeathEffectItem);
REGISTER_COMPONENT(AnimalAnimatorController);
REGISTER_COMPONENT(EnemyParticleLauncher);
REGISTER_COMPONENT(EnemyRotation, OPERATION(RotationEvent));
REGISTER_COMPONENT(EnemySuicide);
REGISTER_COMPONENT(RotaRocketRamboATV);
REGISTER_COMPONENT(RotationRocketRamboATV);
REGISTER_COMPONENT(WeakPointBlink);
REGISTER_COMPONENT(EnemyWeakpointDeathEffect);

// ---- the animal

void AnimalAnimatorController::onActivated() {
    UnitPart::onActivated();
    Listen(botNet->IsDead, {this, &AnimalAnimatorController::SetIsDead});
    if (auto navigation = botNet->Navigation())
        Listen(navigation->IsRun, {this, &AnimalAnimatorController::SetIsRun});
}

void AnimalAnimatorController::onFrame() {
    auto navigation = botNet->Navigation();
    // The last place is kept up to date even while an agent steers, so a switch to the fallback
    // compares with the frame before. The fallback compares squared lengths: 0.0001 stands for a
    // move of 1 cm in one frame.
    Vec3 place = object()->position(), before = std::exchange(lastPosition_, place);
    bool hasAgent = navigation && navigation->isEnabled() && navigation->navMeshAgent;
    animator->setFlag("IsMoving", hasAgent ? navigation->navMeshAgent->velocity() != Vec3(0)
                                           : lengthSquared(place - before) > 0.0001f);
}

void AnimalAnimatorController::SetIsRun(bool isRun) { animator->setFlag("IsRun", isRun); }

void AnimalAnimatorController::SetIsDead(bool dead) {
    if (dead && object()->isActive()) startRoutine(Vanish());
}

// The body stays in view until the camera manager allows the death to be shown; only then is the
// whole object switched off.
Routine AnimalAnimatorController::Vanish() {
    while (!CameraManager::MayShowDeath()) co_await nextFrame();
    object()->setActive(false);
}

// ---- marks, angles, runners

void EnemyParticleLauncher::SpawnAtLocation() {
    // The ray starts at this object and follows its forward axis. The mark is turned to face along
    // the surface normal, and a ray that meets nothing within reach leaves none.
    if (auto hit = physics::ray({object()->position(), object()->forward()}, reach))
        DrawDecal(hit.point, lookRotation(hit.normal));
}

void EnemyParticleLauncher::DrawDecal(Vec3 point, Quat rotation) {
    TUtilities::ShowEffect(impactDunecrest, point, rotation);
}

// The angle is set outright rather than added, so repeated events do not build up a turn.
void EnemyRotation::RotationEvent() {
    if (isActive)
        (targetRotation ? targetRotation.get() : object())
            ->setLocalEulerAngles(TMK_Helper::PickRandom(angles));
}

void EnemySuicide::onActivated() {
    if (auto agent = object()->get<NavAgent>()) agent->avoidsOthers = true;
}

// ---- rockets that spin

void RotaRocketRamboATV::onFrame() {
    // Closes part of the gap to speed_max each frame, so the gain shrinks as it gets near. With
    // the default values and a frame of 0.02 s the share is 4 * 2 * 0.02 = 0.16, which takes speed
    // from 1 to 2.44.
    speed = lerp(speed, speed_max, 4 * speed_increaseSpeed * world().frameTime());
    Missle->rotate({0, 0, 10 * speed * world().frameTime()});
}

void RotationRocketRamboATV::onActivated() {
    // Both are begun anew for each flight: the curve is read from zero again, and before_ needs
    // one entry for each rocket before onFixedStep indexes it.
    flown_ = 0;
    before_.clear();
    for (auto& rocket : rotaRocket) before_.push_back(rocket->position());
}

void RotationRocketRamboATV::onFrame() {
    constexpr Vec3 Sides[] = {Right, -Right, Up, -Up};
    object()->rotate({0, 0, rotaSpeed * framesPassed()});
    flown_ += world().frameTime();
    // Each holder gets its own side of the axis. Where the curve gives 2, they sit 2 to the right,
    // left, top and bottom. posDistance must have four entries.
    for (int i = 0; i < 4; ++i) posDistance[i]->setLocalPosition(Sides[i] * distanceByTime.at(flown_));
}

void RotationRocketRamboATV::onFixedStep() {
    // A rocket looks back at the place it has just left, which points its nose along the flight
    // because its tail lies on +z. One that has not moved is left alone, as there is no direction
    // to look in.
    for (int i = 0; i < rotaRocket.size(); ++i)
        if (Vec3 before = std::exchange(before_[i], rotaRocket[i]->position()); !same(before, before_[i]))
            rotaRocket[i]->lookAt(before);
}

// ---- weak points

void WeakPointBlink::onFrame() { matRenderer->setColor(WeakPointColor.at(std::fmod(world().time(), 1.f))); }

// Burning is shown on top of the intact look, not instead of it. With lowHealth 20, a health of 21
// shows intact alone, 20 shows burning and intact, and 0 shows the wreck alone and stops the
// animators.
void WeakPointDeathEffectItem::HandleHealthChanged(int health) const {
    bool whole = health > 0;
    steps[0]->setActive(whole && health <= lowHealth);
    steps[1]->setActive(!whole);
    steps[2]->setActive(whole);
    if (!myAnimator) return;
    for (auto& animator : myAnimator) animator->setEnabled(whole);
}

void EnemyWeakpointDeathEffect::onActivated() {
    UnitPart::onActivated();
    Listen(botNet->SocketO_WeakpointChanged, {this, &EnemyWeakpointDeathEffect::OnWeakpointChanged});
    auto stats = Stats();
    if (!stats || !stats->Weaknesses) return;
    float share = stats->lowHealthPercent != 0 ? stats->lowHealthPercent : lowHealthPercent;
    for (auto& item : WeakPointDeathEffectItems) {
        // The fraction is cut off: a share of 0.25 of 90 gives 22. An item whose name is not in
        // the record keeps the lowHealth it had.
        for (auto& point : stats->Weaknesses)
            if (point->Name == item.Name) item.lowHealth = int(share * float(point->MaxHealth));
        // One above the threshold counts as healthy, so this puts back the intact look after an
        // earlier life.
        item.HandleHealthChanged(item.lowHealth + 1);
    }
    for (auto& explosion : EnemyExplosions) explosion->Init(stats->RadiusDamageAreas, true, nullptr, 0);
}

void EnemyWeakpointDeathEffect::OnWeakpointChanged(Ref<WeakPointAttribute> weakPoint) {
    for (int i = 0; weakPoint && i < WeakPointDeathEffectItems.size(); ++i) {
        auto& item = WeakPointDeathEffectItems[i];
        if (item.Name != weakPoint->Name) continue;
        int health = weakPoint->CurrentHealth;
        if (health < 1 && i < EnemyExplosions.size()) EnemyExplosions[i]->SetIsDead(true);
        // This has to be asked before HandleHealthChanged switches the burning step on. That step
        // then marks a countdown as begun, and further hits do not start a second one.
        if (health >= 1 && health <= item.lowHealth && !item.steps[0]->isSelfActive())
            startRoutine(DelayExplosion(weakPoint));
        return item.HandleHealthChanged(health);
    }
}

Routine EnemyWeakpointDeathEffect::DelayExplosion(Ref<WeakPointAttribute> weakPoint) {
    float time = Stats()->timeToExplosion;
    if (time == 0) co_return;
    // The tick is fixed when burning starts. 50 health over 5 seconds gives 11 a second, so five
    // ticks make 55 and are enough; the added 1 makes up for the fraction cut off and keeps the
    // tick above zero.
    for (int tick = int(float(weakPoint->CurrentHealth) / time) + 1;;) {
        co_await seconds(1);
        // This is the way out of the loop: the unit may have died, or the point been shot away,
        // during the second just waited.
        if (IsDead() || weakPoint->CurrentHealth < 1) co_return;
        botNet->BotTakeDamage(weakPoint, botNet->Id(), tick, object()->position(), false);
    }
}

}
