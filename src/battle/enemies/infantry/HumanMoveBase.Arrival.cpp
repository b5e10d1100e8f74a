/*
 * Seats a soldier on a carrier and brings him off it again. Taking a seat stores a kind of death
 * in the animator, which OnDead later reads to decide how the body leaves the carrier, so
 * StandOnGround has to replace it once he is out. The timed exits wait for a clip, test that he is
 * still alive and end in JumpOutCarDone, which frees him from his parent. CheckParent notices that
 * and starts his walk.
 */
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "framework/dispatch/TimeManager.h"

namespace game {

// ---- what all seats share

void HumanMoveBase::Sit(Place place, const char* state, float yaw) {
    SetAnimDead(place, -1);
    ator->play(state);
    // From here on he rides with his parent, so the agent is off before he is placed at the seat's
    // origin.
    botAgent->setEnabled(false);
    object()->setLocalPosition(Vec3(0));
    object()->setLocalEulerAngles({0, yaw, 0});
}

// A random kind for a death on foot. The -1 leaves ExplosionDead untouched.
void HumanMoveBase::StandOnGround() { SetAnimDead(random().range(0, 3), -1); }

void HumanMoveBase::JumpOutCarDone() {
    botAgent->setEnabled(true);
    object()->setParent(nullptr);
}

// He is free a little before the clip that plays now has ended.
Routine HumanMoveBase::FinishClimb(float early) {
    // The length is that of the state playing when this begins, so callers first wait 0.5 s for
    // their trigger to take effect. A clip of 2 s with 0.75 early frees him after 1.25 s more.
    co_await seconds(ator->state().length - early);
    // If he died meanwhile, the seat's kind of death must stand, and OnDead sees to the body.
    if (!IsAlive()) co_return;
    StandOnGround();
    JumpOutCarDone();
}

void HumanMoveBase::DropToGround(float above, float depth) {
    // `above` lifts the start of the search, for a man who may be below the surface. Without
    // ground he keeps his height.
    if (auto ground = TUtilities::GroundBelow(object()->position() + Up * above, depth, groundLayer))
        Tween::position(*object(), {Axis::Y, ground->y}, 0.3f);
}

// ---- boat and jeep

void HumanMoveBase::SetStartOnBoad() { Sit(Boat, "BoadIdle", 180); }

void HumanMoveBase::StartJumpOutBoad() {
    if (IsAlive()) startRoutine(JumpOutBoad(random().range(0.f, 0.5f)));
}

Routine HumanMoveBase::JumpOutBoad(float jumpOutDelay) {
    co_await seconds(jumpOutDelay);
    // The qualified name runs this class's own exit, even where a derived class has another.
    co_await HumanMoveBase::JumpOutJeep();
}

void HumanMoveBase::SetStartJeep(SceneObject* parent) {
    object()->setParent(parent);
    Sit(Jeep, "JeepIdle", 0);
}

void HumanMoveBase::StartJumpOutJeep() {
    if (IsAlive()) startRoutine(JumpOutJeep());
}

Routine HumanMoveBase::JumpOutJeep() {
    if (!IsAlive()) co_return;
    ator->setTrigger("JumpOutBoat");
    co_await seconds(0.5f);
    co_await FinishClimb(0.75f);
}

void HumanMoveBase::SetDeadOnJeepExPlosion() { SetAnimDead(JeepBlast, -1); }

// ---- from the air

void HumanMoveBase::SetStartOnMH6() { Sit(Skid, "IdleOnMH6", 0); }

void HumanMoveBase::StartJumpOutMH6() {
    if (IsAlive()) startRoutine(JumpOutMH6(random().range(0.f, 0.2f)));
}

Routine HumanMoveBase::JumpOutMH6(float jumpOutDelay) {
    co_await seconds(jumpOutDelay);
    if (!IsAlive()) co_return;
    ator->setTrigger("JumpOutBoat");
    // He goes down 1 m first, then to any ground within 5 m below. From 6 over ground at 4 he
    // passes 5 after half a second and is down 0.3 s later.
    Tween::position(*object(), {Axis::Y, object()->position().y - 1}, 0.5f);
    co_await seconds(0.5f);
    if (!IsAlive()) co_return;
    DropToGround(0, 5);
    co_await FinishClimb(0.5f);
}

void HumanMoveBase::SetStartOnBellUH() {
    if (!ator) return;
    SetAnimDead(Rope, -1);
    ator->play("SoilderStartRope");
}

void HumanMoveBase::StartJumpOutBell() {
    if (IsAlive()) ator->setTrigger("JumpOutBoat");
}

void HumanMoveBase::JumpOutBellDone() { StandOnGround(); }

Routine HumanMoveBase::JumpOutBell(float jumpOutDelay) {
    co_await seconds(jumpOutDelay + 0.5f);
    co_await FinishClimb(0.5f);
}

void HumanMoveBase::SetStartOnParachute() {
    ator->play("ParachuteIdle");
    SetAnimDead(Chute, -1);
}

void HumanMoveBase::OnParachuteLand() {
    ator->setTrigger("ParachuteLand");
    // The kind of death changes at once, since he no longer hangs in the air, but the agent stays
    // off for the 0.9 s of landing.
    StandOnGround();
    callLater({this, &HumanMoveBase::JumpOutCarDone}, 0.9f);
}

// ---- out of a car

void HumanMoveBase::SetStartOnCar(Ref<BotNetwork> carBotNet, int cartype) {
    // The search begins at the soldier himself and goes up through his parents. A jeep of another
    // model ends the call before anything has changed.
    for (auto* above = object(); above; above = above->parent())
        if (auto unit = above->get<BotNetwork>())
            if (auto stats = unit->Stats(); stats && stats->IsJeepCar() && stats->Model != "Xe_GazTiger")
                return;
    // Drops the listener on an earlier car, so that he listens to one at a time.
    LeaveCar();
    car_ = carBotNet;
    if (car_) car_->IsDead->AddListener({this, &HumanMoveBase::OnCarExplosion});
    startRoutine(StartOnCarIE(cartype));
}

void HumanMoveBase::LeaveCar() {
    if (auto car = std::exchange(car_, nullptr))
        car->IsDead->RemoveListener({this, &HumanMoveBase::OnCarExplosion});
}

Routine HumanMoveBase::StartOnCarIE(int cartype) {
    ator->setNumber("CarType", float(cartype));
    ator->play("StartOnCar");
    // The clip is held still for 0.2 s and then played from its start, unless he has died, when it
    // would replace his death.
    ator->speed = 0;
    co_await seconds(0.2f);
    ator->speed = 1;
    if (IsAlive()) ator->play("StartOnCar");
    co_await seconds(0.6f);
    // The search starts 10 m over him and is 30 m long, so it reaches 20 m below him.
    DropToGround(10, 30);
    co_await seconds(0.9f);
    LeaveCar();
    if (!object()->parent()) co_return;  // the car's end has freed him, and he may be walking
    JumpOutCarDone();
    botAgent->setEnabled(false);  // until CheckParent sends him off
}

void HumanMoveBase::SetMoveOutEnemyCarry() {
    OnCalculatePathSuccess();
    TimeManager::StartCoroutine(SetMoveOutEnemyCarryAsync(Ref(this)));
}

Routine HumanMoveBase::SetMoveOutEnemyCarryAsync(Ref<HumanMoveBase> self) {
    co_await seconds(3);
    // The dispatcher may keep this running after he is gone, hence the test of `self`.
    if (self && self->IsAlive()) self->JumpOutCarDone();
}

}
