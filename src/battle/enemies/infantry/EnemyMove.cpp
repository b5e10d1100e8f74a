/*
 * Sets passengers down from a carrier, on foot or with a jump, and pins a soldier's hands to
 * points while he is animated. A request made while the component is not running is kept in
 * isPending_ for onActivated to take up. Both ways then run the same course: HoldAgent switches
 * navigation off, a wait follows, and SetDown frees him and switches it on again. Their coroutines
 * are static and hold a Ref, so they have to test it again after a wait.
 */
#include "battle/enemies/infantry/EnemyMove.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/infantry/BotAnimatorController.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Animator.h"
#include "engine/scene/World.h"
#include "framework/dispatch/TimeManager.h"

namespace game {

REGISTER_COMPONENT(Passenger);
REGISTER_COMPONENT(EnemyMove);
REGISTER_COMPONENT(EnemyJump);
REGISTER_COMPONENT(EnemyIKHandling);

// ---- Passenger

Ref<BotNetwork> Passenger::Hub() const { return object()->get<BotNetwork>(); }

void Passenger::onActivated() { Hub()->IsDead->AddListener({this, &Passenger::SetIsDead}); }

void Passenger::onDeactivated() {
    isRun_ = false;
    if (auto hub = Hub()) hub->IsDead->RemoveListener({this, &Passenger::SetIsDead});
}

void Passenger::SetIsDead(bool dead) {
    // Without a request to leave, isRun_ is false and a dead passenger stays with the carrier.
    if (dead && isRun_) object()->setParent(nullptr);
}

void Passenger::HoldAgent() {
    auto navigation = Hub()->Navigation();
    if (!navigation) return;
    navigation->IsSetAgentActive = false;
    navigation->EnableNavMeshAgent(false);
}

Ref<EnemyNavMesh> Passenger::SetDown() {
    // A dead man is still taken off his parent, but gets no navigation back, so the callers send
    // him nowhere.
    auto navigation = Hub()->Dead ? nullptr : Hub()->Navigation();
    object()->setParent(nullptr);
    if (!navigation) return nullptr;
    object()->setEulerAngles({0, object()->eulerAngles().y, 0});  // whatever the carrier's tilt was
    navigation->IsSetAgentActive = true;
    navigation->EnableNavMeshAgent(true);
    return navigation;
}

// ---- EnemyMove

constexpr float HandOverDelay = 3;  // seconds

void EnemyMove::onActivated() {
    // The flag is cleared as it is read, so one request starts one hand-over, however often he is
    // switched off and on.
    if (std::exchange(isPending_, false)) SetMove();
    Passenger::onActivated();
}

// On the dispatcher: carriers switch their passengers off and on while they wait.
void EnemyMove::SetMove() {
    isRun_ = true;
    isPending_ = !isRunning();
    if (!isPending_) TimeManager::StartCoroutine(HandOver(Ref(this), HandOverDelay));
}

void EnemyMove::SetMoveImmediate(float delay) {
    isRun_ = true;
    isPending_ = !isRunning();
    if (!isPending_) startRoutine(HandOver(Ref(this), delay));
}

Routine EnemyMove::HandOver(Ref<EnemyMove> self, float delay) {
    if (!self) co_return;
    // The Id tells whether the object still stands for the same soldier after the wait. If it has
    // changed, the hand-over is dropped, so the newcomer is not torn from his carrier.
    int life = self->Hub()->Id();
    self->HoldAgent();
    if (delay != 0) co_await seconds(delay);
    if (!self || self->Hub()->Id() != life) co_return;
    if (auto navigation = self->SetDown()) navigation->SetTurnDestination(true);
}

// ---- EnemyJump

void EnemyJump::onActivated() {
    // A waiting jump starts only under a parent, and not if the carrier is known to be a jeep. A
    // carrier without a BotNetwork or without stats does not hold him back.
    if (isPending_ && object()->parent()) {
        auto carrier = object()->parent()->getAbove<BotNetwork>();
        if (!carrier || !carrier->Stats() || !carrier->Stats()->IsJeepCar()) SetJump();
    }
    Passenger::onActivated();
}

void EnemyJump::onDeactivated() {
    isPending_ = false;
    Passenger::onDeactivated();
}

void EnemyJump::SetJump() {
    isRun_ = true;
    isPending_ = !isRunning();
    if (!isPending_) TimeManager::StartCoroutine(JumpOut(Ref(this)));
}

Routine EnemyJump::JumpOut(Ref<EnemyJump> self) {
    co_await nextFrame();
    if (!self) co_return;
    auto body = self->object()->get<BotAnimatorController>();
    self->HoldAgent();
    if (body) {
        body->ChangeJumpController(true);
        body->SetCrouch();
    }
    co_await seconds(2);
    if (!self) co_return;
    if (body) {
        // The object is moved to where the animator stands before the jump controller is taken off
        // and navigation comes on, so he goes on from the place the jump brought him to.
        self->object()->setPosition(body->GetAnimatorPosition());
        body->ChangeJumpController(false);
    }
    if (auto navigation = self->SetDown()) navigation->SetMoveDestination();
}

Routine EnemyJump::Translation(Ref<SceneObject> moved, Vec3 start, Vec3 end, float value, bool moveType) {
    // The rate is the share of the way per second. Over 20 m, a speed of 5 gives 0.25, as does a
    // duration of 4 s.
    float rate = moveType ? value / distance(start, end) : 1 / value;
    for (float part = 0; part < 1 && moved;) {
        part = clamp01(part + world().frameTime() * rate);
        // Slow at both ends: at a quarter of the time he has covered about 0.16 of the way. At 1
        // the result is exactly `end`.
        moved->setPosition(lerp(start, end, part * part * (3 - 2 * part)));
        co_await nextFrame();
    }
}

// ---- EnemyIKHandling

void EnemyIKHandling::onActivated() { Animator->goalPasses.push_back({this, &EnemyIKHandling::Reach}); }

void EnemyIKHandling::onDeactivated() {
    // The entry is found by comparing object and method, so this pair must match the one added in
    // onActivated.
    if (Animator) std::erase(Animator->goalPasses, Action<void(int)>(this, &EnemyIKHandling::Reach));
}

void EnemyIKHandling::Reach(int layer) {
    using Limb = engine::Animator::Limb;
    // The points are read in each pass, so the hands follow them as they move.
    for (auto& [limb, point] : {std::pair{Limb::LeftHand, LeftIKTarget},
                                {Limb::RightHand, RightIKTarget},
                                {Limb::LeftElbow, HintLeft},
                                {Limb::RightElbow, HintRight}})
        Animator->goal(limb) = {.at = point->position(), .weight = IKWeight};
}

}
