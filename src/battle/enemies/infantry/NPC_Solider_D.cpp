/*
 * Runs a rifleman by one routine instead of a state graph: Patrol takes him from point to point,
 * and HoldPosition fires at each stop. TakeListPoint has to come before Moving, since it supplies
 * the points, the speed and the player to aim at. The flag inFire_ links the routine to onFrame,
 * which turns him to the player only while he stands at a stop. Hits pause his agent but not the
 * routine; death ends both. A small helper for trying out clips follows at the end.
 */
#include "battle/enemies/infantry/NPC_Solider_D.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/shared/VehicleMoveBase.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/Log.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(NPC_Solider_D, OPERATION(TakeListPoint), OPERATION(CheckVehicle), OPERATION(DoneOnAshore),
                   OPERATION(Moving));
REGISTER_COMPONENT(TalibanNewMove);

void NPC_Solider_D::onActivated() {
    inFire_ = false;
    // onDeactivated takes these listeners off again, and the agent stays off until Patrol finds
    // him without a parent.
    navAgent->setEnabled(false);
    Bot->IsDead->AddListener({this, &NPC_Solider_D::SetOnDead});
    for (auto& hit : {Bot->IsHit1, Bot->IsHit2, Bot->IsHit3})
        hit->AddListener({this, &NPC_Solider_D::SetIsHit});
}

void NPC_Solider_D::onDeactivated() {
    if (auto boat = std::exchange(boat_, nullptr))
        boat->OnAshore->RemoveListener({this, &NPC_Solider_D::DoneOnAshore});
    if (!Bot) return;
    Bot->IsDead->RemoveListener({this, &NPC_Solider_D::SetOnDead});
    for (auto& hit : {Bot->IsHit1, Bot->IsHit2, Bot->IsHit3})
        hit->RemoveListener({this, &NPC_Solider_D::SetIsHit});
}

void NPC_Solider_D::onFrame() {
    // The player's place is taken at the soldier's own height, so he turns without tilting. A
    // frame of 0.02 s passes 0.1 as the step.
    if (inFire_ && player)
        TUtilities::RotaToTargetSlerp(*object(),
                                      TUtilities::SetPosY(player->position(), object()->position().y),
                                      5 * world().frameTime());
}

void NPC_Solider_D::TakeListPoint() {
    player = TUtilities::Player();
    navAgent->speed = Bot->Stats()->moveSpeed;
    wayPoints_.clear();
    D_Synthetic::ListPoint(wayPoints_, nullptr, Bot);
    CurrentPoint = 0;
    Log::info("check diem house" + std::to_string(wayPoints_.size()));
}

// The log tells where he is: on the ground, in a plane, in a car, on a boat, and there on two legs or seated.
void NPC_Solider_D::CheckVehicle() {
    // The search starts at the parent, or his own BotNetwork would be taken for the carrier. No
    // carrier, or one without stats, counts as the ground; a carrier of some other kind leaves his
    // pose as it is.
    auto carrier = object()->parent() ? object()->parent()->getAbove<BotNetwork>() : nullptr;
    auto stats = carrier ? carrier->Stats() : nullptr;
    if (!stats)
        TakePose("SetBotOnGround", "đang mặt đất và đi Hai Cẳng ");
    else if (stats->IsBoat())
        BoardBoat(carrier->object()->get<VehicleMoveBase>());
    else if (stats->IsAircraft() || stats->IsBoeingCarryAnimator())
        TakePose("SetBotOnplanes", "  đang trên Máy bay ");
    else if (stats->IsTankDesant() || stats->IsSwimmingCar())
        TakePose("SetBotOnCar", "  đang trên Xe ");
}

void NPC_Solider_D::TakePose(const char* state, const char* where) {
    Log::info(where);
    Log::info(std::string("check Vehicle       ") + state);
    Anim->play(state);
}

// In an open boat he sits; in a landing craft he stands.
void NPC_Solider_D::BoardBoat(const Ref<VehicleMoveBase>& boat) {
    if (!boat || boat->StyleVehicle > 1) return;
    if (boat->StyleVehicle != 0) return TakePose("SetBotOnGround", "trên thuyền nhưng đi Hai Cẳng ");
    TakePose("SetBotOnBoad", "  đang trên thuyền Cano ");
    // Only the seated man is told of the landing, as only he has a jump to play; the boat is kept
    // so that onDeactivated can take the listener off.
    boat_ = boat;
    boat->OnAshore->AddListener({this, &NPC_Solider_D::DoneOnAshore});
}

void NPC_Solider_D::DoneOnAshore() {
    Log::info("check OnAshore");
    Anim->play("OnBoadJump");
}

void NPC_Solider_D::Moving() {
    // A second call replaces the running patrol instead of adding another beside it, and goes on
    // from CurrentPoint.
    stopRoutines();
    if (!Bot->Dead && !wayPoints_.isEmpty()) startRoutine(Patrol());
}

Routine NPC_Solider_D::Patrol() {
    while (object()->parent()) co_await nextFrame();
    navAgent->setEnabled(true);
    co_await RunTo(wayPoints_[CurrentPoint]);
    for (;;) {
        co_await HoldPosition();
        CurrentPoint = (CurrentPoint + 1) % wayPoints_.size();
        // A point under 5 m away is not worth a run: he fires here again and then looks at the one
        // after it. HoldPosition waits at least 1.5 s, so this cannot spin within a frame.
        if (distance(object()->position(), wayPoints_[CurrentPoint]) < 5) continue;
        co_await seconds(2);
        co_await RunTo(wayPoints_[CurrentPoint]);
    }
}

// He runs for as long as the straight way takes, and a little more; then he stays where he is.
Routine NPC_Solider_D::RunTo(Vec3 point) {
    inFire_ = false;
    D_Synthetic::MovingNAV(*navAgent, point);
    Anim->setFlag("IsRunning", true);
    Anim->setFlag("IsMoving", true);
    co_await seconds(D_Synthetic::TimeToMoving(object()->position(), point, *navAgent));
    // Up to nine more waits, 0.27 s in all, or fewer once he is within 1 m.
    for (int checks = 1; checks < 10 && distance(object()->position(), point) >= 1; ++checks)
        co_await seconds(0.03f);
    navAgent->resetPath();
    navAgent->setVelocity(Vec3(0));
    Anim->setFlag("IsMoving", false);
    inFire_ = true;
    // This second lets onFrame turn him to the player before the first shots.
    co_await seconds(1);
}

Routine NPC_Solider_D::HoldPosition() {
    enum Next { Kneel, LieDown, MoveOn, Choices = 5 };  // the other two: fire again
    int next;
    do {
        Fire();
        co_await seconds(1.5f);
        // The draw is 0 to 4, so 3 and 4, two times in five, bring another salvo. After kneeling
        // or lying he moves on as well.
        next = random().range(0, int(Choices));
    } while (next > MoveOn);
    if (next == MoveOn) co_return;
    Name stance = next == Kneel ? "IsCrouching" : "IsProneing";
    Anim->setFlag(stance, true);
    co_await seconds(3);
    Fire();
    co_await seconds(3);
    Anim->setFlag(stance, false);
}

void NPC_Solider_D::Fire() {
    Shoot->bullets = shotsOf(Bot->Stats()->attackDuration, Bot->Stats()->attackRate);
    state->isAttacking = state->targetIsPlayer = true;
    Shoot->Fire_Case(player);
    Anim->setTrigger("Fire");
}

void NPC_Solider_D::SetIsHit() {
    // The stance flags set by HoldPosition choose the clip here, and the way he falls in
    // SetOnDead.
    Anim->setTrigger(Anim->flag("IsProneing") ? "IsHit3" : random().range(0, 2) ? "IsHit1" : "IsHit2");
    navAgent->setStopped(true);
    // A new hit starts the pause afresh: hits at 0 s and 1 s release him at 2.5 s. RunTo's clock
    // runs on meanwhile, so he may stop short of his point.
    cancelCalls();
    callLater({this, &NPC_Solider_D::PauseState}, 1.5f);
}

void NPC_Solider_D::PauseState() { navAgent->setStopped(false); }

void NPC_Solider_D::SetOnDead(bool dead) {
    // The style goes in before IsDead, so that it is there when the animator turns to the death.
    Anim->setNumber("DeadStyle", Anim->flag("IsProneing") ? 2 : Anim->flag("IsCrouching") ? 1 : 0);
    Anim->setFlag("IsDead", dead);
    if (!dead) return;
    Log::info("<color=red>check Dead :</color>");
    stopRoutines();
    // A PauseState still due from a hit would otherwise reach the agent after it is switched off.
    cancelCalls();
    inFire_ = false;
    navAgent->setEnabled(false);
}

void TalibanNewMove::onFrame() {
    // Each flag is cleared as it is read, so one setting gives one trigger; several set together
    // fire in this order.
    for (auto [flag, trigger] :
         {std::pair{&IsRun, "Run"}, {&IsDead, "Dead"}, {&IsIdle, "Idle"}, {&IsGetHit, "GetHit"}})
        if (std::exchange(*flag, false)) ator->setTrigger(trigger);
}

}
