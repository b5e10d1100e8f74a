/*
 * Flies a helicopter that first delivers soldiers by rope and then fights. The base class runs the
 * delivery and calls the hooks here; once the stage is Fighting, SetState and StateAction go by
 * currentState instead. The circuit leads behind the player and to his side, where a random draw
 * picks a pass with the door gun or a head-on attack, and both lead back into it. The draw is
 * kept, as it also chooses what the head-on attack fires.
 */
#include "battle/enemies/aircraft/RopeHelicopters.h"
#include "battle/enemies/shared/TUtilities.h"

namespace game {

REGISTER_COMPONENT(BellUHMove);
REGISTER_COMPONENT(BellUHEffect);

using Pos = AirPlanePosType;

// ---- the delivery

void BellUHMove::InitAirPlane() {
    // Without soldiers it skips the approach and the rope, and joins the delivery at its climb.
    if (ropeDrop->Load(Cargo::Of(botNet))) return MoveIn();
    FlyTo(Pos::ForwardTargetPos, Side::Same);
    FaceDestination();
    delivery->stage = Stage::ToFlyUpPos;
}

void BellUHMove::OnSpawmBotDone() {
    FlyTo(Draw() > 0.5f ? Pos::BehindPos : Pos::ForwardTargetPos, Side::Same);
}

void BellUHMove::OnClimbedOut() {
    hover.speedMovetitle = 0;
    FlyTo(SpawmBotOnly() ? Pos::SupportOutPos : Pos::BehindPos, Side::Same);
    // One that only delivers now leaves for good; the others enter the circuit.
    delivery->stage = SpawmBotOnly() ? Stage::ToMoveOutPos : Stage::Fighting;
}

// ---- the circuit

void BellUHMove::SetState() {
    if (delivery->stage != Stage::Fighting) return Base::SetState();
    switch (life_->currentState) {
    case State::ToAttackIdlePos:
        // Close enough and slow enough, it asks SetAttack again and again, until that finds the
        // aim good.
        if (Brake({.slowsWithin = 150, .brakesWithin = 115, .seconds = 2, .firesBelow = 0.21f})) SetAttack();
        return;
    case State::ToAttackIdlePos1:
        if (DistanceLeft() < 95) SetAttack();
        return;
    case State::ToAttackMovePos:
        if (Reached(5)) BeginPass();
        return;
    case State::ToStartAttackMove:
        (life_->InLeft ? HumanGunL : HumanGunR)->lookAt(target->position());
        if (Reached()) EndPass();
        return;
    default:
        // The remaining states are plain legs of the circuit, and Circle picks the next when one
        // is flown.
        if (Reached()) Circle();
    }
}

void BellUHMove::Go(Pos to, Side side, State next) {
    FlyTo(to, side);
    life_->currentState = next;
}

bool BellUHMove::DrawsPass() { return (life_->currentAttackType = Draw()) < AttackRates().x; }

void BellUHMove::Circle() {
    using enum State;
    switch (life_->currentState) {
    case ToLeftRightFromFrontPos:
        hover.speedMovetitle = 0;
        return Go(Pos::BehindPos, Side::Same, ToBehindPos);
    case ToBehindPos:
        hover.speedMovetitle = 0;
        // Allows the next head-on attack, since SetAttack does nothing while this is set.
        life_->attacked = false;
        // The order matters: the flag is used up only when no pass is drawn. Then, after a head-on
        // attack from the hover, it flies out by the loop before it comes again.
        if (!DrawsPass() && std::exchange(life_->isBehindAffterAttack, false))
            return Go(Pos::StartLoopPos, Side::Other, ToMoveOut1);
        return Go(Pos::LeftRightPos, Side::Other, ToLeftRightFromBackPos);
    case ToLeftRightFromBackPos:
        // This fresh draw decides; the one made behind the player only chose the way here.
        if (!DrawsPass()) return Go(Pos::StartAttackPos, Side::Same, ToStartAttackIdle);
        life_->InLeft = IsOnRight();
        EaseSpeedTo(0.7f * moveSpeed);
        return Go(Pos::AttackPos, Side::Same, ToAttackMovePos);
    case ToMoveOut1:
        return Go(Pos::ForwardLoopPos, Side::Same, ToMoveOut2);
    case ToMoveOut2:
        // The way out by the loop ends head-on, so the draw leaves out the share of the pass: at a
        // rate of 0.3 it lies between 0.3 and 1.
        life_->currentAttackType = random().range(AttackRates().x, 1.f);
        return SelectAttackIdlePosType();
    default:
        return SelectAttackIdlePosType();
    }
}

void BellUHMove::StateAction() {
    using enum State;
    if (delivery->stage != Stage::Fighting) return Base::StateAction();
    State state = life_->currentState;
    float away = des.distance;
    FollowSpeedCurve();
    SetTempRotaSpeed(90, state == ToAttackIdlePos1 ? 20 : state == ToStartAttackIdle ? 14 : 10);
    Fly(Posture{});
    switch (state) {
    case ToLeftRightFromFrontPos:
    case ToBehindPos:
    case ToLeftRightFromBackPos:
        return hover.HoverX(*rotaBody, 0.02f, 30);
    case ToMoveOut1:
        return hover.HoverX(*rotaBody, life_->rotaXSpeed, life_->rotaXvalue);
    case ToStartAttackMove:
        // BeginPass makes the tilt speed negative; once it is back at zero, the slower 0.01
        // applies.
        return hover.HoverX(*rotaBody, hover.speedMovetitle < 0 ? life_->rotaXSpeed : 0.01f,
                            life_->rotaXvalue);
    case ToAttackIdlePos:  // nose up to brake, then down to aim
        // At 130 metres the pitch goes to -14, at 100 to 9, and within 40 back to level.
        if (away < 150) Pitch(away < 40 ? 0 : away < 110 ? 9 : -14, away < 40 ? 1 : 1.2f);
        return;
    case ToAttackIdlePos1:
        hover.HoverX(*rotaBody, 0.1f, 20);
        if (away < 130) hover.speedMovetitle = away < 40 ? 0 : 0.4f;
        return;
    default:
        return;
    }
}

// ---- the pass

void BellUHMove::BeginPass() {
    // Slows for the gunner: a moveSpeed of 45 drops to 18.
    EaseSpeedTo(0.4f * moveSpeed, 4);
    hover.speedMovetitle = -0.2f;
    // The goal is the attack position on the other side, so it crosses in front of the gun that
    // InLeft has chosen.
    Go(Pos::AttackPos, Side::Other, State::ToStartAttackMove);
    StretchDestination(1.3f);
    startRoutine(StartAttackMove());
}

// Swings the body gently while the door gun fires, then twice as far and fast for 2 seconds.
Routine BellUHMove::StartAttackMove() {
    life_->rotaXvalue = 15;
    life_->rotaXSpeed = 0.01f;
    co_await FireDoorGun(life_->InLeft ? muzzleHumanGunL : muzzleHumanGunR);
    life_->rotaXvalue = 30;
    life_->rotaXSpeed = 0.02f;
    co_await seconds(2);
    hover.speedMovetitle = 0;
}

void BellUHMove::EndPass() {
    hover.speedMovetitle = 0;
    // If a pass is drawn it goes round behind the player, where it draws again; otherwise it takes
    // the loop to a head-on attack.
    if (DrawsPass()) {
        Go(Pos::LeftRightPos, Side::Same, State::ToLeftRightFromFrontPos);
        return StretchDestination(1.65f);
    }
    EaseSpeedTo(moveSpeed, 3);
    Go(Pos::StartLoopPos, Side::Same, State::ToMoveOut1);
}

// ---- head-on

void BellUHMove::SelectAttackIdlePosType() {
    StartHeadOn();
    // Larger than any angle, so the first look at the aim cannot pass for one that got worse.
    life_->oldAngle = 1000;
    life_->currentState = Draw() > 0.5f ? State::ToAttackIdlePos : State::ToAttackIdlePos1;
}

// It fires once it is aimed, or as soon as its aim gets no better.
void BellUHMove::SetAttack() {
    if (life_->attacked) return;
    float angle = angleBetween(rotaBody->forward(), target->position() - rotaBody->position());
    // Angles of 20, 12 and 13 fire at 13, since the aim got worse; 20 and then 6 fire at 6, which
    // is under 7.
    life_->attacked = angle > std::exchange(life_->oldAngle, angle) || angle < 7;
    if (life_->attacked) startRoutine(StartAttackIdle());
}

Routine BellUHMove::StartAttackIdle() {
    // Noted before the waits, because Go changes the state further down.
    bool stands = life_->currentState == State::ToAttackIdlePos;
    co_await FireAhead(life_->currentAttackType, 1);
    if (stands) co_await seconds(1);
    if (IsDead()) co_return;
    if (stands) {
        Go(Pos::LeftRightPos, Side::Same, State::ToLeftRightFromFrontPos);
        life_->isBehindAffterAttack = true;
    } else {
        Go(Pos::BehindPos, Side::Other, State::ToBehindPos);
    }
    des.ResetStartTime();
    EaseSpeedTo(moveSpeed, 3);
    // The hover takes over the pitch that the body has now, as a signed angle, 350 being -10, so
    // the nose does not jump.
    hover.hTilt.x = TUtilities::ConvertAngle180(rotaBody->localEulerAngles().x);
    hover.speedMovetitle = 0.4f;
    co_await seconds(stands ? 2 : 1);
    hover.speedMovetitle = 0;
}

void BellUHMove::OnDead(bool byGun) {
    // Death can come in the middle of a burst, with a door gun's flash still showing.
    Hide(muzzleHumanGunL);
    Hide(muzzleHumanGunR);
    Base::OnDead(byGun);
}

}
