/*
 * Runs a troop helicopter as a state machine: SetState decides when a leg is over, and StateAction
 * flies the current one. A loaded machine lands in several legs, lets its soldiers jump and climbs
 * away; an empty one goes straight to circling, where Circle picks the next leg and starts the
 * attack routines. What belongs to one life sits in life_. Both the decisions and the flight
 * compare State values by their order, so a new state has to go in at the right place.
 */
#include "battle/enemies/aircraft/MH6.h"
#include "battle/enemies/infantry/BotAnimatorController.h"
#include "battle/enemies/infantry/EnemyDrop.h"
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "framework/util/Extensions.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(MH6GunSoilderIK);
REGISTER_COMPONENT(MH6Move);
REGISTER_COMPONENT(MH6Effect);

using Pos = AirPlanePosType;

void MH6GunSoilderIK::SetLootAt(bool isPlayer) {
    auto player = isPlayer ? TUtilities::Player() : nullptr;
    // Without a player the gunner falls back to LootAtPos, as he does when told to look away.
    curentLootAt = player ? player : LootAtPos;
}

void MH6GunSoilderIK::onFrame() {
    constexpr float TurnSpeed = 240;  // degrees a second
    if (curentLootAt) TUtilities::RotaToTarget(*gunRota, curentLootAt->position(), TurnSpeed);
}

// ---- decisions and flight

void MH6Move::InitAirPlane() {
    for (auto& gunner : {humanGunL, humanGunR}) Show(Ref(gunner->object()), !SpawmBotOnly());
    auto soldiers = Cargo::Of(botNet);
    // From here on the soldiers count as riders. OnDead credits the whole cargo if death comes
    // before this is set.
    life_->isLoaded = true;
    if (soldiers.isEmpty()) return Go(Pos::LeftRightPos, Side::Other, State::ToLeftRightFromFrontPos);
    life_->InLeft = IsOnRight();
    // Has to come before MoveIn, which measures its way point from the startLandPos that this
    // sets.
    GetDropSoilderPos();
    MoveIn(0.7f, 10, State::ToMoveInPos1);
    SpawmBot(soldiers);
}

void MH6Move::Go(Pos to, Side side, State next) {
    FlyTo(to, side);
    life_->currentState = next;
}

void MH6Move::SetState() {
    using enum State;
    SetTempRotaSpeed(90, 10);
    // Comes before the state is read, because it may give up the landing and put ToBehindPos in
    // its place.
    CheckAllBotKilled();
    State& state = life_->currentState;
    if (state < ToDropSoldierPos) {
        if (Reached()) Descend();
    } else if (state == ToDropSoldierPos) {
        Land();
    } else if (state == ToFlyUpPos) {
        if (!HasClimbed()) return;
        EaseSpeedTo(moveSpeed, 3);
        des.ResetStartTime();
        state = ToAffterFlyUp;
    } else if (state == ToAttackIdlePos) {
        bool isSlow = Brake({.slowsWithin = 140, .brakesWithin = 95, .seconds = 3, .firesBelow = 0.22f});
        // The flag is touched just when the machine is slow enough, and then lets one attack start
        // for this run. Circle clears it for the next.
        if (isSlow && !std::exchange(life_->attacked, true)) startRoutine(StartAttackIdle());
    } else if (Reached(2, state == ToAffterFlyUp ? 20 : 60)) {
        Circle();
    }
}

void MH6Move::StateAction() {
    using enum State;
    constexpr Posture Banked{0.34f, 25};
    State state = life_->currentState;
    if (state > ToDropSoldierPos) FollowSpeedCurve();
    switch (state) {
    case ToStartLandPos:
        if (des.distance >= 50) break;
        // Sheds 5 m/s each second down to about 30: from 40 that takes two seconds.
        if (tempMoveSpeed > 30) tempMoveSpeed -= 5 * FrameTime();
        Flare();
        break;
    case ToDropSoldierPos:
        // With living soldiers aboard the speed follows the distance. Once they have jumped,
        // stopSpeed is still 0 and the last speed is held until the ground is reached; if they
        // were all killed, it runs down to 0 instead.
        tempMoveSpeed = life_->watchesSeats ? life_->calculMoveSpeed.GetMoveSpeedByDistance()
                                            : moveToward(tempMoveSpeed, 0, life_->stopSpeed * FrameTime());
        Flare();
        break;
    case ToFlyUpPos:
        // Aims at the way point as if it lay at its own height, so it turns without pitching. It
        // then returns before Fly, since the climb goes straight up.
        TUtilities::RotaToTarget(*object(), TUtilities::SetPosY(des.destination, object()->position().y),
                                 tempRotaSpeed);
        return Move(Up);
    case ToAffterFlyUp:
        PitchBySpeed(3, 0.6f, 30);
        return ClimbForward();
    case ToLeftRightFromFrontPos:
    case ToLeftRightFromBackPos:
    case ToBehindPos:
    case ToStartAttackMove:
        PitchBySpeed(1, 0.6f, 30);
        break;
    case ToStartAttackIdle:
        Level(Banked.bankSpeed);
        Pitch(15, 1);
        return Fly();
    case ToAttackIdlePos:  // nose up to brake, then down to aim
        // At 100 m the pitch asked for is -20, at 60 m it is 19, and within 45 m it is 0 at half
        // the rate.
        if (float away = des.distance; away < 130)
            Pitch(away < 45 ? 0 : away < 90 ? 19 : -20, away < 45 ? 0.6f : 1.2f);
        break;
    default:
        break;
    }
    Fly(Banked);
}

// ---- the landing

void MH6Move::GetDropSoilderPos() {
    auto goal = HouseGoal();
    // A reference into life_, so the point found on the nav mesh replaces the goal there. The 3 m
    // of height are added just when one was found.
    Vec3& place = life_->DropSoldierPos = goal ? *goal : BesideTarget(10);
    if (TUtilities::FindPosOnNav(place, 5, place)) place.y += 3;
    life_->startLandPos = TUtilities::GetPosBetween2Point(place, object()->position(), 80, 25, 0);
}

void MH6Move::MoveIn(float share, float height, State next) {
    Vec3 from = object()->position(), to = life_->startLandPos;
    // The share is taken of the way still left: 0.7 with 200 m to go gives 140 m.
    FlyTo(TUtilities::GetPosBetween2Point(to, from, share * distance(from, to), height, 0));
    life_->currentState = next;
}

void MH6Move::Descend() {
    State& state = life_->currentState;
    // On this one map the second approach leg is left out, and the first leads directly to
    // startLandPos.
    if (state == State::ToMoveInPos1 && player().MapName != "scene_Dunecrest1")
        return MoveIn(0.4f, 20, State::ToMoveInPos2);
    hover.speedMovetitle = -0.4f;
    if (state != State::ToStartLandPos) {
        FlyTo(life_->startLandPos);
        state = State::ToStartLandPos;
        return;
    }
    FlyTo(life_->DropSoldierPos);
    // Built from des.destination and the current speed, so FlyTo has to set the destination first.
    life_->calculMoveSpeed = {Ref(object()), des.destination, tempMoveSpeed, 3, 1};
    state = State::ToDropSoldierPos;
}

// Its body stays level however steeply it comes down, and rears at the end.
void MH6Move::Flare() {
    // Brings the angle into a signed range: 350 degrees becomes -10, a slightly raised nose and
    // not a huge dive.
    float dive = TUtilities::ConvertAngle180(object()->eulerAngles().x);
    // The lookup also advances landingTime, so Flare must run no more than once a frame.
    hover.HoverX(*rotaBody, 0.1f, dive + AddRotaOnLand.at(life_->landingTime += FrameTime()));
}

void MH6Move::Land() {
    constexpr float SinksWithin = 35;  // metres
    bool isDown = Reached(0.5f);
    fliesLow = des.distance < SinksWithin;
    // Stands before the departure below: if it touches down in this same frame, the soldiers still
    // get off before the state changes. BotJumpOut clears watchesSeats, so they are sent once.
    if (life_->watchesSeats && (tempMoveSpeed < 4 || isDown)) BotJumpOut();
    if (isDown || tempMoveSpeed == 0) WaitDropSoldier();
}

void MH6Move::WaitDropSoldier() {
    LevelOut();
    hover.speedMovetitle = 0;
    // Kept beyond this leg, because Circle reads it after the climb to choose where to go next.
    life_->WaitDropSoldierBehind = Draw() > 0.5f;
    Go(life_->WaitDropSoldierBehind ? Pos::BehindPos : Pos::BehindAfterAttackPos, Side::Other,
       State::ToFlyUpPos);
    StartClimb(7);
}

// ---- its soldiers

void MH6Move::SpawmBot(const Cargo::Entries& soldiers) {
    auto seats = Shuffled(BotStartPos);
    for (int i = 0; i < soldiers.size(); ++i) {
        // More soldiers than seats wrap around: with four seats the fifth soldier shares the first
        // one's.
        auto seat = seats[i % seats.size()];
        auto soldier = Cargo::Spawn(soldiers[i], seat->position(), seat.get());
        if (!soldier) continue;
        life_->riders.list.emplace_back(soldier).Board(mH6Controller, &HumanMoveBase::SetStartOnMH6);
        if (auto fall = soldier->object()->get<EnemyDrop>()) {
            fall->SetDropType(EnemyDrop::DropType::HeliMH6);
            fall->SetDropSpeed(soldierDropSpeed, speedUpOnDrop);
        }
    }
    life_->watchesSeats = true;
}

// With nobody left it gives up its landing.
void MH6Move::CheckAllBotKilled() {
    constexpr float StopsIn = 2;  // seconds
    if (!life_->watchesSeats || life_->riders.AnyAlive()) return;
    life_->watchesSeats = false;
    if (life_->currentState == State::ToDropSoldierPos) {
        // Too late to turn away, so it halts within two seconds, from 12 m/s by 6 each second.
        // Land then takes the speed of 0 for the end of the landing.
        life_->stopSpeed = tempMoveSpeed / StopsIn;
        return;
    }
    EaseSpeedTo(moveSpeed, 3);
    Go(Pos::BehindPos, Side::Same, State::ToBehindPos);
}

void MH6Move::BotJumpOut() {
    life_->watchesSeats = false;
    // Changes what the aircraft's explosion does to them: ThrowOff now blows them off where they
    // are instead of letting them fall from their seats.
    life_->botJumpOuted = true;
    for (auto& rider : life_->riders.list) {
        if (!rider.IsAlive()) continue;
        if (rider.humanMove)
            rider.humanMove->StartJumpOutMH6();
        else
            startRoutine(JumpOutOldBot(rider));
    }
    // The list is kept for two seconds, so a crash just after the jump still catches them.
    callLater({this, &MH6Move::CleanListBot}, 2);
}

// Takes the rider by value, since CleanListBot may empty the list during the waits. He may also
// die in them, hence the check after each.
Routine MH6Move::JumpOutOldBot(Rider rider) {
    constexpr float Fall = 0.5f;  // seconds
    co_await seconds(random().range(0.f, 0.2f));
    if (!rider.IsAlive()) co_return;
    SceneObject& soldier = *rider.botNet->object();
    auto animator = soldier.getBelow<Animator>();
    if (animator) animator->setTrigger("JumpOutBoat");
    co_await seconds(0.25f);
    if (!rider.IsAlive()) co_return;
    // Must precede the tween, or the aircraft would carry him along during his fall.
    rider.Detach();
    Vec3 below = soldier.toWorld(Forward) - Up;
    Tween::position(soldier, TUtilities::GroundBelow(below + Up * 3.f, 10, groundMask).value_or(below), Fall);
    co_await seconds(0.25f);
    // A clip of 1.5 s leaves 1 s to wait; a short one, or no animator, leaves 0.5 s. Either way
    // the fall is over before he walks off.
    co_await seconds(std::max(animator ? animator->state().length - Fall : 0, Fall));
    if (rider.IsAlive()) rider.WalkOff();
}

void MH6Move::ThrowOff(const Rider& rider) const {
    constexpr int Ahead = 7;  // of the deaths by explosion
    SceneObject& soldier = *rider.botNet->object();
    auto fall = soldier.get<EnemyDrop>();
    if (auto moves = soldier.getBelow<BotAnimatorController>()) moves->ReturnDefaultAnimController();
    if (life_->botJumpOuted) {
        if (fall) fall->LandDone();
        return rider.BlowOff();
    }
    if (fall) {
        fall->SetDropType(EnemyDrop::DropType::MH6Explosion);
        // With the default of 15 he falls at 22.5 m/s, faster than one who drops off by himself.
        fall->SetDropSpeed(1.5f * soldierDropSpeed, speedUpOnDrop);
        if (thrownController) fall->SetAtorController(thrownController);
    }
    rider.Detach();
    rider.botNet->DeadByExplosion = Ahead;
    rider.Kill();
}

void MH6Move::OnDead(bool byGun) {
    if (!life_->isLoaded) Cargo::Credit(Cargo::Of(botNet));
    // The list is emptied before the loop, so code that runs on a rider's death doesn't meet a
    // list in the middle of being walked.
    for (auto& rider : std::exchange(life_->riders.list, {}))
        if (rider.IsAlive()) ThrowOff(rider);
    for (auto& gunner : {humanGunL, humanGunR}) gunner->TurnOnMuzzle(false);
    Base::OnDead(byGun);
}

// Whoever still sits outside would go into the pool with it, alive.
void MH6Move::onDeactivated() {
    Base::onDeactivated();
    if (!object()->isSelfActive()) Riders::KillOn(BotStartPos);
}

// ---- the fight

void MH6Move::Circle() {
    using enum State;
    // A copy, because Go overwrites the state while the switch still depends on the old one.
    State state = life_->currentState;
    if (state == ToMoveOutMap) return KillBot();
    // When SpawmBotOnly holds, it leaves once the landing is over and takes no part in the fight.
    if (SpawmBotOnly() && (state == ToAffterFlyUp || state == ToBehindPos))
        return Go(Pos::SupportOutPos, Side::Other, ToMoveOutMap);
    switch (state) {
    case ToAffterFlyUp:
        if (life_->WaitDropSoldierBehind) return Go(Pos::LeftRightPos, Side::Other, ToLeftRightFromBackPos);
        [[fallthrough]];
    case ToLeftRightFromFrontPos:
        return Go(Pos::BehindPos, Side::Other, ToBehindPos);
    case ToBehindPos:
        return Go(Pos::LeftRightPos, Side::Same, ToLeftRightFromBackPos);
    case ToLeftRightFromBackPos:
        return ChooseAttack();
    case ToAttackMovePos:
        // Slows down for the door gunner's pass; the full speed comes back when the pass is over.
        EaseSpeedTo(0.4f * moveSpeed, 4);
        Go(Pos::AttackPos, Side::Other, ToStartAttackMove);
        startRoutine(StartAttackMove());
        return;
    case ToStartAttackMove:
        EaseSpeedTo(moveSpeed, 3);
        return Go(Pos::LeftRightPos, Side::Same, ToLeftRightFromFrontPos);
    case ToMoveOut1:
        return Go(Pos::ForwardLoopPos, Side::Same, ToMoveOut2);
    default:
        // Reached at the end of the loop and from ToStartAttackIdle: both lead into the run at the
        // player.
        StartHeadOn();
        life_->attacked = false;
        life_->currentState = ToAttackIdlePos;
    }
}

void MH6Move::ChooseAttack() {
    // The draw is stored because FireAhead uses it again. If the first rate is 0.3, a draw of 0.2
    // gives a door gunner's pass, while 0.7 gives a head-on attack and is handed on. The second
    // draw decides just the route there.
    if ((life_->currentAttackType = Draw()) < AttackRates().x) {
        EaseSpeedTo(0.8f * moveSpeed);
        Go(Pos::AttackPos, Side::Same, State::ToAttackMovePos);
    } else if (Draw() > 0.5f) {
        Go(Pos::StartLoopPos, Side::Same, State::ToMoveOut1);
    } else {
        Go(Pos::StartAttackPos, Side::Same, State::ToStartAttackIdle);
    }
}

Routine MH6Move::StartAttackMove() {
    auto gunner = life_->InLeft ? humanGunL : humanGunR;
    gunner->SetLootAt(true);
    co_await FireDoorGun(gunner->muzzle);
    gunner->SetLootAt(false);
}

Routine MH6Move::StartAttackIdle() {
    co_await FireAhead(life_->currentAttackType);
    // It may have been shot down while firing, and a new way point would then disturb the crash.
    if (IsDead()) co_return;
    EaseSpeedTo(moveSpeed, 3);
    Go(Pos::BehindPos, Side::Same, State::ToBehindPos);
    des.ResetStartTime();
}

}
