/*
 * Flies four kinds of helicopter, each as a state machine over the shared flight base. SetState
 * watches for arrival and picks the next way point, while StateAction moves and tilts the machine
 * to suit the current state. Three of them hand their attack to a routine that spans many frames;
 * the fourth fires from StateAction as it slides to and fro. Routines and SetState write the same
 * currentState, so while an attack state holds, SetState leaves it alone and the routine moves it
 * on.
 */
#include "battle/enemies/aircraft/Gunships.h"
#include "battle/enemies/infantry/DoorRiders.h"
#include "battle/enemies/shared/Group.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/rules/Find.h"
#include "engine/math/RandomPoint.h"
#include "engine/motion/Animator.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(Heli4BMove);
REGISTER_COMPONENT(Heli4BEffect);
REGISTER_COMPONENT(HeliGBMove);
REGISTER_COMPONENT(HeliGBEffect);
REGISTER_COMPONENT(Heli789Move);
REGISTER_COMPONENT(Heli789Effect);
REGISTER_COMPONENT(HeliAh6Move);
REGISTER_COMPONENT(HeliAh6Effect);

using Pos = AirPlanePosType;

// ---- the slow pass

void Heli4BMove::InitAirPlane() {
    hover.speedMovetitle = 0;
    // Drawn once at set-up, so that the whole fall keeps to one manner.
    life_->spins = random().range(0.f, 1.f) <= spinChance;
    FlyTo(Pos::LeftRightPos, Side::Same);
    FaceDestination();
}

void Heli4BMove::SetState() {
    using enum State;
    State& state = life_->currentState;
    // Built anew on each call, because the side of the second leg depends on the last draw in
    // EndPass.
    const Leg<State> plan[] = {{ToSidePosFromFont, Pos::BehindPos, Side::Same, ToBehindPlayer, 1},
                               {ToBehindPlayer, Pos::LeftRightPos,
                                life_->isBehindChangeDir ? Side::Same : Side::Other, ToSidePosFromBack, 0.8f},
                               {ToSidePosFromBack, Pos::StartAttackPos, Side::Same, ToStartAttackPos, 1},
                               {ToStartAttackPos, Pos::StopAttackPos, Side::Other, Passing, 0.5f}};
    SetTempRotaSpeed(90, 2);
    if (state != Passing) {
        // Goes on just in the call that turns the state into Passing, so each pass starts one
        // attack.
        if (!FollowPlan(plan, state) || state != Passing) return;
        auto away = [this](const SceneObject& gun) { return distance(gun.position(), target->position()); };
        // True stands for the right gun, chosen when it is the nearer to the player. The choice
        // holds for the whole pass.
        life_->AttackSide = away(*gunR) < away(*gunL);
        startRoutine(StartAttack());
        return;
    }
    AimDoorGun();
    if (Reached()) EndPass();
}

// A fresh random point around the player on each call makes the gun waver. The muzzle shows only
// while fires is set.
void Heli4BMove::AimDoorGun() {
    (life_->AttackSide ? gunR : gunL)->lookAt(target->position() + randomInBall());
    Show(life_->AttackSide ? muzzleRight : muzzleLeft, life_->fires);
}

void Heli4BMove::CeaseFire() {
    life_->fires = false;
    Hide(muzzleLeft);
    Hide(muzzleRight);
}

// The gun is aimed from the start of the pass, but fires after a second. If the way point is
// reached first, EndPass does the same tidying, so the two may come in either order.
Routine Heli4BMove::StartAttack() {
    co_await seconds(1);
    life_->fires = true;
    co_await Gunfire(nullptr, AttackTime / 2, AttackTime / 2).Fire(botNet);
    CeaseFire();
    EaseSpeedTo(moveSpeed);
    hover.speedMovetitle = 0.4f;
}

void Heli4BMove::EndPass() {
    EaseSpeedTo(moveSpeed);
    hover.speedMovetitle = 0;
    CeaseFire();
    gunR->setLocalEulerAngles({0, 90, 0});
    gunL->setLocalEulerAngles({0, -90, 0});
    // Both outcomes share the state ToBehindPlayer. The draw changes the point flown to now and,
    // through the plan in SetState, the side taken after it.
    life_->isBehindChangeDir = random().range(0.f, 1.f) <= ChangeDirRate;
    FlyTo(life_->isBehindChangeDir ? Pos::ChangeDirPos : Pos::BehindPos, Side::Same);
    life_->currentState = State::ToBehindPlayer;
}

void Heli4BMove::StateAction() {
    FollowSpeedCurve();
    bool passing = life_->currentState == State::Passing;
    if (passing || life_->currentState == State::ToBehindPlayer) hover.HoverX(*rotaBody, 0.03f, 20);
    // The pitch is the speed still lacking from the curve's last value: with 20 there and 12 now
    // it is 8, and at full speed 0.
    Fly({.pitchSpeed = passing ? 1.f : 0, .pitch = speedCurve.ValueAtEndKey() - tempMoveSpeed});
}

void Heli4BMove::Dive() {
    tempMoveSpeed = dropSpeed.at(diveTime);
    life_->spins ? Spin() : Glide();
}

void Heli4BMove::Glide() {
    Fly();
    Vec3 angles = rotaBody->localEulerAngles();
    // Angles may read from 0 to 360, so they are made signed first: 350 becomes -10, and the stop
    // at -20 works. Unconverted, 350 would count as far above it.
    float pitch = std::max(TUtilities::ConvertAngle180(angles.x) - FrameTime() * upHeadSpeed, -20.f);
    rotaBody->setLocalEulerAngles({pitch, angles.y + FrameTime() * rotaSpeedOnDead, 0});
}

// It slips towards the side that hangs lowest, loses its way forward, and sinks.
void Heli4BMove::Spin() {
    SceneObject& heli = *object();
    // The body loses its own tilt, since the tumbling is done by the whole object below.
    rotaBody->setLocalRotation(slerp(rotaBody->localRotation(), NoRotation, FrameTime()));
    Vec3 angles = heli.localEulerAngles();
    Vec3 lean = normalized({TUtilities::ConvertAngle180(angles.x), TUtilities::ConvertAngle180(angles.y),
                            TUtilities::ConvertAngle180(angles.z)});
    // After 2 seconds this is 0.6, so it sinks at 0.6 of its speed and keeps 0.4 forward. The
    // sinking stops growing at 0.7, and the forward share is used up after about 3.3 seconds; the
    // lean adds to it.
    float lost = 0.3f * diveTime;
    Vec3 way{-1.5f * lean.z, -std::min(0.7f, lost), std::max(0.f, 1 - lost) + 1.5f * lean.x};
    heli.translate(way * (tempMoveSpeed * FrameTime()));
    heli.setLocalEulerAngles({rotaX.at(diveTime), angles.y + 40 * FrameTime(), rotaZ.at(diveTime)});
}

// ---- gun runs and rocket salvos

void HeliGBMove::InitAirPlane() {
    Vec3 place = object()->position();
    // The point lies at 0.7 of the way from the player to the helicopter: from 100 metres off it
    // closes in to 70, at its own height.
    FlyTo(TUtilities::SetPosY(lerp(target->position(), place, 0.7f), place.y));
}

void HeliGBMove::SetState() {
    using enum State;
    static constexpr Leg<State> Plan[] = {
        {OnStartPos, Pos::LeftRightPos, Side::Other, OnLeftRightPosFont},
        {OnBehindPos, Pos::LeftRightPos, Side::Other, OnLeftRightPosBack},
        {OnBehindAfterAttack, Pos::LeftRightPos, Side::Other, OnLeftRightPosBack},
        {OnLeftRightPosBack, Pos::StartAttackPos, Side::Same, OnStartAttackPos}};
    State& state = life_->currentState;
    SetTempRotaSpeed(90, state == ToAttackPosGun ? 20 : 10);
    if (FollowPlan(Plan, state)) return;
    // Not in the plan, because this leg has its own measure of arrival.
    if (state == OnLeftRightPosFont && Reached(2, 10)) {
        FlyTo(Pos::BehindPos, Side::Same);
        state = OnBehindPos;
    }
    if (state == OnStartAttackPos && Reached()) ChooseAttack();
    // ChooseAttack may have just set a new destination, so the distance is taken again before it
    // is compared with the attack ranges.
    des.CalculatorDis(object()->position());
    // Both routines change the state in their first line, which keeps this from starting them
    // again.
    if (state == ToAttackPosGun && des.distance < gunAttackDistan) startRoutine(GunAttack());
    if (state == ToAttackPosRocket && des.distance <= distanceRocketAttack) startRoutine(BazokaAttack());
}

void HeliGBMove::ChooseAttack() {
    bool guns = random().range(0.f, 1.f) < GetAttackTypePecent(0);
    FlyToTarget(gunAttackHigh);
    Show(runSignal);
    life_->currentState = guns ? State::ToAttackPosGun : State::ToAttackPosRocket;
    // Read on the rocket run only; a gun run keeps its speed.
    life_->calculMoveSpeed = {Ref(object()), target->position(), tempMoveSpeed, 2, distanceRocketAttack - 3};
}

void HeliGBMove::StateAction() {
    Bank(0.2f, 25);
    switch (life_->currentState) {
    case State::OnLeftRightPosFont:
    case State::OnLeftRightPosBack:
        tempMoveSpeed = std::min(tempMoveSpeed + 0.2f * framesPassed(), moveSpeed);
        // The nose tilts by the speed still lacking, up to 15: at 22 of 30 it is 8, at 10 of 30 it
        // is 15.
        Pitch(std::min(moveSpeed - tempMoveSpeed, 15.f), 1);
        return Fly(FlyUpOnMoveToAroundPos());
    case State::ToAttackPosGun:
        if (des.distance < 1.5f * gunAttackDistan) Pitch(30, 1.2f);
        return Fly();
    case State::AttackGun:
        return Move({0, 0.1f, 1});
    case State::ToAttackPosRocket:
        // The floor of 2 keeps it creeping forward, so that it does reach rocket range.
        tempMoveSpeed = std::max(life_->calculMoveSpeed.GetMoveSpeedByDistance(moveSpeed), 2.f);
        return Fly({0, 0, 0.6f, 2 - tempMoveSpeed});
    case State::AttackBazoka:
        Pitch(18, 0.3f);
        return Move(Forward);
    case State::OnBehindAfterAttack:
        // Move takes a local direction, so the way to the point is converted. It slides there at
        // once, while the nose turns after it at its own rate.
        Move(object()->directionToLocal(normalized(des.destination - object()->position())) * 0.8f);
        return TUtilities::RotaToTarget(*object(), des.destination, tempRotaSpeed);
    default:
        return Fly();
    }
}

Routine HeliGBMove::GunAttack() {
    life_->currentState = State::AttackGun;
    Show(muzzle);
    int shots = int(std::ceil(gunAttackTime / gunAttackRate));
    // At most one shot of a run hurts the player. With 2 seconds at a rate of 0.3 there are 7
    // shots, and the hit falls on number 2, the third. A missed draw gives -1, which matches no
    // shot.
    int hitAt = random().range(0.f, 1.f) < gunAttackAccuracy ? int(std::ceil(0.25f * float(shots))) : -1;
    for (int shot = 0; shot < shots; ++shot) {
        co_await seconds(gunAttackRate);
        // It may have been shot down during the wait; going on would give a dead machine a new way
        // point and state.
        if (IsDead()) co_return;
        if (shot % spawmHitEffectRate == 0)
            if (auto hit = physics::ray({muzzle->position(), muzzle->forward()}, 1000, layerHit))
                TUtilities::ShowEffect(bulletHitEffect, hit.point, lookRotation(hit.normal));
        if (shot == hitAt) TUtilities::ProcessBulletsHitNonRaycast(botNet, 1);
    }
    Hide(muzzle);
    Hide(runSignal);
    FlyTo(Pos::BehindAfterAttackPos, Side::Same);
    des.ResetStartTime();
    life_->brokeAwayAt = world().timeSinceSceneLoad();
    life_->currentState = State::OnBehindAfterAttack;
}

// A short climb after a gun run, which rises and ebbs again.
float HeliGBMove::FlyUpOnMoveToAroundPos() const {
    constexpr float Steepest = 0.2f, After = 0.8f;  // seconds
    float since = world().timeSinceSceneLoad() - life_->brokeAwayAt;
    // Rises evenly to 0.2 at 0.8 seconds and is back at 0 after 1.6: at 0.4 seconds it gives 0.1.
    // Later the floor keeps it from turning into a descent.
    return std::max(Steepest * (1 - std::abs(since - After) / After), 0.f);
}

Routine HeliGBMove::BazokaAttack() {
    life_->currentState = State::AttackBazoka;
    tempMoveSpeed = 2;
    Salvo salvo = StraightRockets();
    // A fresh order for each salvo, so the rockets do not leave the same points in turn.
    salvo.points = Shuffled(rocketStartPos);
    salvo.lead = 2;
    co_await salvo.Fire(botNet);
    if (IsDead()) co_return;
    Hide(runSignal);
    FlyTo(Pos::LeftRightPos, Side::Other);
    des.ResetStartTime();
    life_->currentState = State::OnLeftRightPosFont;
}

// ---- the head-on run

void Heli789Move::InitAirPlane() {
    floatBodySc->setEnabled(false);
    FlyTo(Pos::BeginPos, Side::Other);
}

void Heli789Move::SetState() {
    using enum State;
    State& state = life_->currentState;
    // Worked out on each call, as the forward point is to lie on the side that fits where the
    // player is now.
    Side away = TUtilities::IsRight(*object(), *target->root()) ? Side::Left : Side::Right;
    const Leg<State> plan[] = {{ToBeginPos, Pos::BehindPos, Side::Same, ToBehindMountain},
                               {ToBehindMountain, Pos::ForwardTargetPos, away, ToForwardTarget},
                               {ForwardLoop, Pos::BehindPos, Side::Same, ToBehindMountain}};
    SetTempRotaSpeed(90, 10);
    if (FollowPlan(plan, state)) return;
    if (state == ToForwardTarget && Reached()) {
        Brake();
    } else if (state == ToAttackPos && tempMoveSpeed < 3) {
        // Braking ends here, not at a full stop. ToStartLoop later measures its pitch from this
        // speed of 1.
        tempMoveSpeed = 1;
        state = Levelling;
    } else if (state == Levelling &&
               std::abs(TUtilities::ConvertAngle180(rotaBody->localEulerAngles().x)) < 3) {
        startRoutine(StartAttack());
    } else if (state == ToStartLoop) {
        tempMoveSpeed = std::min(tempMoveSpeed + 0.75f, moveSpeed);
        if (!Reached(5)) return;
        tempMoveSpeed = moveSpeed;
        state = random().range(0.f, 1.f) > 0.5f ? ForwardLoop : ToBehindMountain;
        // The state is drawn first, and the way point follows from it.
        state == ForwardLoop ? FlyTo(Pos::ForwardLoopPos, Side::Other) : FlyTo(Pos::BehindPos, Side::Same);
    }
}

void Heli789Move::Brake() {
    // Sets the destination that the braking below is measured against, so it must come before it.
    FlyToTarget(0);
    Show(runSignal);
    floatBodySc->setEnabled(true);
    life_->calculMoveSpeed = {Ref(object()), des.destination, tempMoveSpeed, 0, attackDistance};
    life_->currentState = State::ToAttackPos;
}

Routine Heli789Move::StartAttack() {
    life_->currentState = State::Firing;
    co_await Gunfire(muzzle, AttackTime / 2, AttackTime / 2, -1).Fire(botNet);
    // Comes before the test for death, so that the signal goes out even when the helicopter was
    // shot down while firing.
    Hide(runSignal);
    if (IsDead()) co_return;
    FlyTo(Pos::StartLoopPos, Side::Other);
    des.ResetStartTime();
    floatBodySc->stopFloat = true;
    life_->currentState = State::ToStartLoop;
}

void Heli789Move::StateAction() {
    switch (life_->currentState) {
    case State::ToAttackPos:
        Pitch(tempMoveSpeed > 10 && tempMoveSpeed < moveSpeed ? -15 : 0, 1);
        Level(0.2f);
        tempMoveSpeed = life_->calculMoveSpeed.GetMoveSpeedByDistance(moveSpeed);
        return Fly();
    case State::ToStartLoop:
        // Starts at 0 with the speed of 1 left from the attack: speed 9 gives 8, and from 16 on it
        // stays at 15.
        Pitch(std::min(tempMoveSpeed - 1, 15.f), 3);
        Bank(0.2f, 25);
        return Fly(CurrentMap.mapName == MapName::scene_Dunecrest3 ? 0.25f : 0.1f);
    default:
        return Fly({.pitchSpeed = 1.2f});
    }
}

void Heli789Move::Dive() {
    tempMoveSpeed = moveSpeed;
    Whirl(15, 1);
}

// ---- the slide

void HeliAh6Move::InitAirPlane() {
    life_->gunAttackDistan = Sector().PosDistance();
    FlyTo(Pos::StartAttackPos, Side::Same);
    FaceDestination();
    if (floatBody) floatBody->setEnabled(true);
    SpawmBot();
}

void HeliAh6Move::SpawmBot() {
    auto entries = Cargo::Of(botNet);
    for (int i = 0; i < entries.size(); ++i) {
        // Soldiers beyond the number of seats start again at the first: with four seats the fifth
        // gets seat 0. There must be at least one seat when there is cargo.
        auto seat = BotStartPos[i % BotStartPos.size()];
        auto soldier = Cargo::Spawn(entries[i], seat->position(), seat.get());
        if (!soldier) continue;
        soldier->object()->setLocalPosition(Vec3(0));
        soldier->object()->setLocalRotation(NoRotation);
        if (auto rider = soldier->object()->get<BotOnBellOH>())
            rider->SetAtorController(at(AtorController, i));
        Listen(soldier->IsDead, {this, &HeliAh6Move::OnSoliderDie});
        life_->riders.list.emplace_back(soldier);
    }
}

void HeliAh6Move::OnSoliderDie(bool dead) {
    // With its last soldier dead the helicopter ends too.
    if (dead && !life_->riders.AnyAlive()) Group::End(botNet);
}

// Its soldiers count for the round, so they cannot just vanish with it.
void HeliAh6Move::OnDead(bool byGun) {
    // When no soldier was ever seated, the cargo is credited directly; otherwise each living one
    // is killed and counts by its own death.
    if (life_->riders.list.empty()) Cargo::Credit(Cargo::Of(botNet));
    // Walks a copy, since each kill calls back into this object through OnSoliderDie.
    for (auto rider : std::vector(life_->riders.list))
        if (rider.IsAlive()) rider.Kill();
    Base::OnDead(byGun);
}

void HeliAh6Move::FlyToSector(float angle) {
    auto sector = Sector();
    float away = sector.PosDistance();
    FlyTo(TUtilities::GetPosAroundTarget(*target, angle, away, sector.PosHight()));
    des.ResetStartTime();
}

void HeliAh6Move::Approach() {
    FlyToTarget(Sector().PosHight());
    des.ResetStartTime();
    // Measured at once, so that StateAction does not brake by the distance to the previous way
    // point.
    des.CalculatorDis(object()->position());
    life_->currentState = State::OnStartAttackPos;
}

void HeliAh6Move::SetState() {
    State& state = life_->currentState;
    if (state == State::AttackGun) return;
    if (state == State::ToOtheSideBanance) {
        SetTempRotaSpeed(170, 0);
        tempRotaSpeed = std::min(40.f, tempRotaSpeed);
        // Turns until the player is within 5 degrees of the nose, then comes in again.
        if (std::abs(TUtilities::GetAngleYOfDirAndPoin(*object(), target->position())) >= 5) return;
        life_->hasCrossed = true;
        return Approach();
    }
    SetTempRotaSpeed(90, 10);
    if (state == State::OnStartPos && Reached()) {
        Approach();
        life_->calculMoveSpeed = {Ref(object()), des.destination, tempMoveSpeed, 5,
                                  life_->gunAttackDistan - 5};
    } else if (state == State::OnStartAttackPos && (Reached(life_->gunAttackDistan) || tempMoveSpeed == 0)) {
        state = State::AttackGun;
        life_->hoverTime = life_->slideTime = 0;
        life_->moveRight = IsOnRight();
        tempRotaSpeed = 20;
    } else if (state == State::ToOtherSideAttack && Reached(2, 2)) {
        // Aims for half way to the edge of the sector on its own side: with a sector of -60 to 60
        // and the helicopter on the right, that is 30.
        FlyToSector(0.5f * (IsOnRight() ? Sector().Angle.y : Sector().Angle.x));
        state = State::ToOtheSideBanance;
        tempRotaSpeed = 15;
    }
}

void HeliAh6Move::StateAction() {
    switch (life_->currentState) {
    case State::OnStartPos:
        return Fly(Posture{});
    case State::OnStartAttackPos:
        // Brakes within twice the attack distance, and not below 0, the value SetState tests for.
        if (des.distance < 2 * life_->gunAttackDistan && tempMoveSpeed > 0) {
            tempMoveSpeed = std::max(life_->calculMoveSpeed.GetMoveSpeedByDistance(), 0.f);
            Pitch(tempMoveSpeed > 10 ? -10 : 0, 1.2f);
        }
        life_->hasCrossed ? Level() : Bank(0.2f, 15);
        return Fly();
    case State::AttackGun:
        return Slide();
    case State::ToOtherSideAttack:
        if (tempMoveSpeed < 16) tempMoveSpeed += 6 * FrameTime();
        return Fly({0.6f, 25});
    case State::ToOtheSideBanance:
        if (tempMoveSpeed > 12) tempMoveSpeed -= FrameTime();
        std::abs(TUtilities::GetAngleYOfDirAndPoin(*object(), target->position())) < 30 ? Level(0.6f)
                                                                                        : Bank(0.6f, 25);
        return Fly();
    }
}

void HeliAh6Move::Slide() {
    SceneObject& heli = *object();
    float slide = sinMoveDirX.at(life_->slideTime);
    if (tempMoveSpeed < 12) tempMoveSpeed += 4 * FrameTime();
    TUtilities::RotaToTarget(*gun, target->position(), tempRotaSpeed);
    Move({slide, GetMoveYValue(), 0});
    // The player's point is lifted to the helicopter's own height, so it turns without dipping its
    // nose; the gun above aims at the true point.
    TUtilities::RotaToTarget(heli, TUtilities::SetPosY(target->position(), heli.position().y), tempRotaSpeed);
    SetAttack();
    Pitch(0, 1.2f);
    // Read after Pitch, so that writing the roll back does not undo the new pitch. A slide of 0.5
    // leans towards -10 degrees.
    Vec3 angles = rotaBody->localEulerAngles();
    rotaBody->setLocalEulerAngles({angles.x, angles.y, lerpAngle(angles.z, -20 * slide, 4 * FrameTime())});
    SetMoveDir(slide);
}

void HeliAh6Move::SetMoveDir(float slide) {
    life_->hoverTime += FrameTime();
    // The curve's clock stops once the slide reaches 0.45 in the wanted direction, so the
    // helicopter keeps sliding that way. Crossing the sector's edge flips moveRight, the clock
    // runs on, and the curve swings over to -0.45.
    if (life_->moveRight ? slide < 0.45f : slide > -0.45f) life_->slideTime += FrameTime();
    float angle = TUtilities::GetAngleYOfDirAndPoin(*target->root(), object()->position());
    Vec2 sector = Sector().Angle;
    if (angle >= sector.x && angle <= sector.y) return;
    life_->moveRight = angle < sector.x;
    CheckMoveAttack(life_->moveRight ? 1 : 0);
}

void HeliAh6Move::CheckMoveAttack(size_t rider) {
    auto& riders = life_->riders.list;
    // Needs two soldiers, the one for this side alive, and enough time spent hovering; otherwise
    // the slide just turns back.
    if (riders.size() < 2 || !riders[rider].IsAlive() || life_->hoverTime <= delayMoveAttack) return;
    startRoutine(SetBotAttack(riders[rider]));
    tempMoveSpeed = 0;
    FlyToSector(IsOnRight() ? Sector().Angle.x : Sector().Angle.y);
    Hide(muzzle);
    life_->currentState = State::ToOtherSideAttack;
}

// Takes the rider by value, as the routine outlives the call that passed an element of the list.
Routine HeliAh6Move::SetBotAttack(Rider rider) {
    co_await seconds(1.5f);
    SetRiderFire(rider, true);
    co_await seconds(3);
    SetRiderFire(rider, false);
}

float HeliAh6Move::GetMoveYValue() {
    float above = object()->position().y - target->position().y, &climb = life_->moveYValue;
    // Keeps 14 to 16 metres above the player. Outside that band the climb shifts by 0.3 a second,
    // so going from 0 to 0.15 takes half a second; inside it the last value stays.
    if (above > 16 || above < 14) climb = moveToward(climb, above > 16 ? -0.15f : 0.15f, 0.3f * FrameTime());
    return climb;
}

// Five seconds of fire, two of rest, then the rockets.
void HeliAh6Move::SetAttack() {
    float time = life_->countTimeAttack += FrameTime();
    Show(muzzle, time < 5);
    // The damage clock runs only during the five seconds of fire. This whole cycle stands still
    // while the helicopter is in another state.
    if (time < 5 && (life_->countMakeDamage += FrameTime()) >= makeDamageRate) {
        life_->countMakeDamage = 0;
        Burst{.impact = bulletHitEffect}.Hit(botNet);
    }
    // The exchange is reached only after 7 seconds and yields the old value, so one salvo starts
    // in each cycle. Two seconds later the cycle begins again.
    if (time > 7 && !std::exchange(life_->SpawmRocket, true))
        startRoutine(Salvo{.rocket = rocketSource,
                           .points = rocketStartPos,
                           .gap = 1,
                           .kind = RocketKind::SnakeRoket,
                           .speed = 35}
                         .Fire(botNet));
    if (time <= 9) return;
    life_->countTimeAttack = 0;
    life_->SpawmRocket = false;
}

}
