/*
 * Flies four kinds of fighter as state machines. SetState looks at how far the plane is from its
 * destination, opens fire when in range and picks the next leg; the StateAction overrides do the
 * leaning, banking and flying. Both work on the same destination and on the state kept in life_,
 * so a leg is changed by setting the two together. The rammer also listens to its own damage: its
 * effect component tells the mover when smoke first shows, and the mover then waits for a fitting
 * moment to ram.
 */
#include "battle/enemies/aircraft/Fighters.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/Ram.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "core/RecordTables.h"
#include "engine/Log.h"
#include "engine/motion/Tween.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(FighterMove);
REGISTER_COMPONENT(FighterEffect);
REGISTER_COMPONENT(FighterFire);
REGISTER_COMPONENT(Aircraft_Bf109Move);
REGISTER_COMPONENT(Aircraft_Bf109Effect);
REGISTER_COMPONENT(OneSidedPlaneMove);
REGISTER_COMPONENT(FokkerDVIIMove);
REGISTER_COMPONENT(FokkerDVIIEffect);
REGISTER_COMPONENT(ZirkurRosariusMove);
REGISTER_COMPONENT(ZirkurRosariusEffect);

RECORDS(rammerRecords, SuicideType);

using enum AirPlanePosType;

// ---- the looping fighter

void FighterMove::InitAirPlane() {
    // Dive multiplies these factors by 90 degrees a second. About half the time an axis gets -1, a
    // full 90 backwards; otherwise it gets 0.5 to 1, which is 45 to 90 forwards. No axis is ever
    // left still.
    for (int axis = 0; axis < 3; ++axis)
        life_->RotaOnDead[axis] = random().range(0.f, 1.f) < 0.5f ? -1 : random().range(0.5f, 1.f);
    TurnAway(Side::Left);
    FaceDestination();
}

// Every call draws anew, so the draw in TurnAway settles only the number of loops, and StartAttack
// draws again for the weapon.
bool FighterMove::DrawsGuns() const { return random().range(0.f, 1.f) <= GetAttackTypePecent(0); }

void FighterMove::TurnAway(Side side) {
    FlyTo(BehindAfterAttackPos, side);
    Hide(runSignal);
    life_->currentState = State::ToBehindPlayer;
    life_->currentLoopAround = DrawsGuns() ? numberLoopAfferGunAttack : numberLoopAfferRocketAttack;
    life_->attackOnCurrentTurn = false;
}

void FighterMove::SetState() {
    // Read a row as the present leg, the next position, its side and the next state.
    // ToSidePosFromBack has no row because there the plane must choose between another loop and
    // the attack.
    static constexpr Leg<State> Loop[] = {
        {State::ToFrontOfPlayer, LeftRightPos, Side::Same, State::ToSidePosFromFont},
        {State::ToSidePosFromFont, BehindPos, Side::Other, State::ToBehindPlayer},
        {State::ToBehindPlayer, LeftRightPos, Side::Other, State::ToSidePosFromBack}};
    State state = life_->currentState;
    bool looping = state != State::ToSidePosFromBack && state != State::ToStartAttackPos;
    SetTempRotaSpeed(90, state == State::ToTarget ? 13 : looping ? 3 : 10);
    if (state == State::ToTarget) return Run();
    if (looping) return void(FollowPlan(Loop, life_->currentState));
    if (!Reached()) return;
    if (state == State::ToStartAttackPos) {
        FlyToTarget(5);
        Show(runSignal);
        life_->currentState = State::ToTarget;
    } else if (life_->currentLoopAround-- < 1) {
        FlyTo(StartAttackPos, Side::Same);
        life_->currentState = State::ToStartAttackPos;
    } else {
        FlyTo(ForwardTargetPos, Side::Other);
        life_->currentState = State::ToFrontOfPlayer;
    }
}

void FighterMove::Run() {
    // The result is kept and acted on last, so a frame that brings the plane both into range and
    // to its turning point still fires. TurnAway clears the attack flag for the next run.
    bool over = Reached(disFlyUp);
    if (des.distance <= disStartGunAttack && !std::exchange(life_->attackOnCurrentTurn, true)) StartAttack();
    if (over) TurnAway(Side::Other);
}

void FighterMove::StartAttack() {
    if (DrawsGuns()) {
        startRoutine(
            Burst{.lead = 0.3f, .tail = 1, .muzzle = muzzle, .impact = bulletHitEffect}.Fire(botNet));
        return;
    }
    List<Ref<SceneObject>> wings{rocketLeftStartPos, rocketRightStartPos};
    // Only a count of exactly 1 picks a single wing at random; with other values both wings serve
    // as launch points.
    if (numberRocketFire == 1) wings = {wings[random().range(0, 2)]};
    startRoutine(
        Salvo{.rocket = rocketSource, .points = wings, .lead = 0.5f, .homing = false, .facesTarget = true}
            .Fire(botNet));
}

void FighterMove::OnDead(bool byGun) {
    Hide(runSignal);
    Base::OnDead(byGun);
}

Vec3 FighterMove::DivePoint() const {
    // The sum of the two directions is not normalised, so the point lies 500 metres away times the
    // length of that sum.
    return object()->position() + (object()->forward() + diveDirOnDead) * 500.f;
}

void FighterMove::Dive() {
    Fly();
    rotaBody->rotate(life_->RotaOnDead * (90 * FrameTime()));
}

void FighterEffect::botDieByGun() {
    Base::botDieByGun();
    if (partOfAirPlane) startRoutine(LosePart());
}

// The template's RestPose fetches it back.
Routine FighterEffect::LosePart() {
    // Cut loose first, so that the part no longer follows the falling plane. It then drifts 25
    // metres along the nose and 22 down in 2.1 seconds, and the wait matches the tweens so that it
    // vanishes as they end.
    partOfAirPlane->setParent(nullptr);
    Vec3 way = object()->forward() * 25.f + Up * -22.f;
    Tween::position(*partOfAirPlane, partOfAirPlane->position() + way, 2.1f);
    Tween::localRotation(*partOfAirPlane, Vec3(170, 60, 140), 2.1f);
    co_await seconds(2.1f);
    Hide(partOfAirPlane);
}

void FighterFire::onFrame() {
    timeCount_ += FrameTime();
    if (effectTrans)
        effectTrans->setLocalScale({fireX.at(timeCount_), fireY.at(timeCount_), fireZ.at(timeCount_)});
}

// ---- the rammer

void Aircraft_Bf109Move::InitAirPlane() {
    Vec3 place = object()->position();
    // The first leg covers 30 percent of the way to the target at the height of the start: a plane
    // that begins 1000 metres out on the level heads for a point 700 metres from it.
    FlyTo(TUtilities::SetPosY(target->position() + (place - target->position()) * 0.7f, place.y));
    FaceDestination();
}

void Aircraft_Bf109Move::SetState() {
    SetTempRotaSpeed(90, 10);
    switch (life_->currentState) {
    case State::OnStartPos:
        if (Reached()) StartPass();
        return;
    case State::OnTarget:
        return Pass();
    case State::OnAffterAttack:
        if (!Reached()) return;
        // The drop hides the bomb's start point, so the bombs are shown again here, behind the
        // player, ready for the next pass.
        if (bombStartList)
            for (auto& bomb : bombStartList) Show(bomb);
        FlyTo(LeftRightPos, Side::Same);
        life_->currentState = State::OnLeftRight;
        return;
    case State::OnLeftRight:
        return ComeRound();
    case State::OnSuicide:
        return;
    }
}

void Aircraft_Bf109Move::StateAction() {
    Fly(Posture{});
    if (life_->currentState != State::OnSuicide) return;
    // The Ram is built afresh each frame and carries nothing over to the next; what lasts is the
    // state and the destination set by StartRam.
    Ram ram{.explosion = explosionObject, .reach = 7, .ahead = 0};
    ram.TakeBlastOf(*botNet);
    ram.Strike(botNet, des.destination);
}

void Aircraft_Bf109Move::StartPass() {
    FlyToTarget(isDropBomb ? 25 : 35);
    life_->currentState = State::OnTarget;
    life_->attackOnCurrentTurn = life_->hasLowered = false;
}

void Aircraft_Bf109Move::Pass() {
    bool over = Reached(disFlyUp);
    // A gun plane lowers its aim once a pass, inside 120 metres. The new point can be farther off
    // than the nearest distance noted for the old one, so that record starts over at 1000.
    if (!isDropBomb && des.distance < 120 && !std::exchange(life_->hasLowered, true)) {
        des.destination.y -= 35;
        des.nearestDistance = 1000;
    }
    if (des.distance < disStartGunAttack && !std::exchange(life_->attackOnCurrentTurn, true)) {
        if (isDropBomb)
            Salvo{.rocket = bombSource,
                  .points = bombStartList,
                  .kind = RocketKind::Bomb,
                  .speed = 40,
                  .facesTarget = true,
                  .hidesPoint = true}
                .Launch(botNet, random().range(0, 2));
        else
            startRoutine(
                Burst{.lead = 0.3f, .tail = 1, .muzzle = muzzle, .impact = bulletHitEffect}.Fire(botNet));
    }
    if (!over) return;
    FlyTo(BehindAfterAttackPos, Side::Other);
    life_->currentState = State::OnAffterAttack;
}

void Aircraft_Bf109Move::ComeRound() {
    // The order matters: if the plane arrives and is due to ram in the same frame, StartPass runs
    // first and StartRam then overrides its state. The map's record decides whether the ram begins
    // close to the side position or once the plane is farther from the target than that position's
    // distance.
    if (Reached()) StartPass();
    float farEnough = CurrentMap.GetAirPlaneMovePos(LeftRightPos).Distance.x;
    bool now = suicideOnMap[TUtilities::GetCurrentMap(suicideOnMap)].SuicideOnFontTarget
                   ? des.distance < 10
                   : distance(object()->position(), target->position()) > farEnough;
    if (life_->isSuicide && now) StartRam();
}

void Aircraft_Bf109Move::OnSuicide() {
    life_->isSuicide = true;
    // Only a plane already on its run rams at once. In other states the flag waits until the plane
    // comes round from the side, where ComeRound reads it.
    if (life_->currentState == State::OnTarget) StartRam();
}

void Aircraft_Bf109Move::StartRam() {
    FlyToTarget(0);
    Show(runSignal);
    life_->currentState = State::OnSuicide;
}

void Aircraft_Bf109Effect::CheckHp() {
    auto smoke = StageObject(Damaged);
    // The smoke is compared before and after the base check, so the mover is told only by the
    // check that turns it on, not by each later hit.
    bool smoked = smoke->isSelfActive();
    Base::CheckHp();
    if (!smoked && smoke->isSelfActive()) object()->get<Aircraft_Bf109Move>()->OnSuicide();
}

// ---- those that keep to one side

void OneSidedPlaneMove::InitAirPlane() {
    // The first call serves only to work out the starting place, where the plane is then set down.
    // The second gives it its real destination, and it can face that only afterwards.
    Go(State::OnGoAttack, BeginPos);
    object()->setPosition(des.destination);
    Go(State::OnGoAttack, StartAttackPos);
    FaceDestination();
}

void OneSidedPlaneMove::Go(State state, AirPlanePosType position) {
    FlyTo(position, life_->isLeftAirPlane ? Side::Right : Side::Left);
    LogWay(namesOf(state)->nameOf(int(state)), namesOf(position)->nameOf(int(position)));
    life_->currentState = state;
    // Zero keeps LeanWithin quiet on the first frame of a leg, since it needs an earlier distance
    // beyond its limit.
    life_->oldDistance = 0;
}

void OneSidedPlaneMove::LogWay(const Text& state, const Text& destination) const {
    Log::info(Format("STATE: {0}--- DESTINATION: {1} --- {2}", state, destination,
                     life_->isLeftAirPlane ? "Left" : "right")
                  .view());
}

void OneSidedPlaneMove::LeanWithin(float metres, float seconds) {
    float now = distance(object()->position(), des.destination);
    // Leans once, on the frame that crosses the limit. With 120 metres, distances of 130, 121 and
    // 119 start the tween at 119; a leg that begins inside 120 never leans. It must be called
    // every frame of its leg, because it compares with the distance of the call before.
    if (std::exchange(life_->oldDistance, now) > metres && now <= metres)
        Tween::localRotation(*rotaBody, Vec3(0, 0, life_->isLeftAirPlane ? rotateAirPlane : -rotateAirPlane),
                             seconds);
}

void OneSidedPlaneMove::OnDead(bool byGun) {
    // A lean takes seconds, and without this it would go on turning the body of a plane that is
    // already dead.
    Tween::cancelAll(*rotaBody);
    Base::OnDead(byGun);
}

void FokkerDVIIMove::SetState() {
    State state = life_->currentState;
    bool wide = state == State::OnOutAttack || state == State::OnWaitAttack;
    SetTempRotaSpeed(wide ? 120 : 90, state == State::OnOutAttack ? 0 : wide ? 30 : 10);
    // Some of the states below read the distance without calling Reached, so it is brought up to
    // date here for all of them.
    des.CalculatorDis(object()->position());
    switch (state) {
    case State::OnGoAttack:
        if (!Reached()) return;
        FlyToTarget(0);
        life_->currentState = State::TurningIn;
        // TurningIn lasts for this one second. The attack then sets OnStartAttack, and later
        // rounds run from OnWaitAttack back to it, so OnGoAttack and TurningIn belong to the first
        // approach alone.
        return callLater({this, &FokkerDVIIMove::AttackMachineGun}, 1);
    case State::TurningIn:
        return;
    case State::OnStartAttack:
        if (des.distance >= 35) return;
        Hide(muzzle);
        des.ResetStartTime();
        return Go(State::OnOutAttack, BehindPos);
    case State::OnOutAttack:
        if (Reached()) Go(State::OnBeHind, StartLoopPos);
        return;
    case State::OnBeHind:
        if (!Reached()) return;
        FlyToTarget(0);
        life_->currentState = State::OnWaitAttack;
        return;
    case State::OnWaitAttack:
        if (des.distance < 100) AttackMachineGun();
    }
}

// It is slow to change its turn.
void FokkerDVIIMove::SetTempRotaSpeed(float campAngle, float addedSpeed) {
    // Nine calls in ten are dropped with their arguments, so a new leg's values can take up to ten
    // calls to tell. A result of 46.8 becomes 46, while one of 80 or more is ignored and the old
    // speed stays.
    if (++turnCalls_ % 10 != 0) return;
    float speed = TUtilities::GetRotaSpeed(*object(), des.destination, tempMoveSpeed, campAngle) + addedSpeed;
    if (speed < 80) tempRotaSpeed = std::trunc(speed);
}

void FokkerDVIIMove::AttackMachineGun() {
    life_->currentState = State::OnStartAttack;
    // The first attack arrives by a delayed call, and the plane may have died in that second; it
    // then shows no muzzle and fires nothing.
    if (IsDead()) return;
    Show(muzzle);
    startRoutine(Burst{.lead = 0.75f, .impact = bulletHitEffect}.Fire(botNet));
}

void FokkerDVIIMove::StateAction() {
    if (life_->currentState == State::OnGoAttack) LeanWithin(120, 7);
    if (life_->currentState == State::OnOutAttack) Bank(0.1f, 25);
    if (life_->currentState == State::OnBeHind) {
        LeanWithin(30, 4);
        Bank(0.5f, 25);
    }
    Fly();
}

void FokkerDVIIEffect::botDieByGun() {
    HeliExplosion();
    HeliExplosion();
}

void ZirkurRosariusMove::LogWay(const Text& state, const Text& destination) const {
    constexpr Color Yellow{1, 1, 0}, Green{0, 1, 0};
    Base::LogWay(TUtilities::stringColor(state, Yellow), TUtilities::stringColor(destination, Green));
}

void ZirkurRosariusMove::SetState() {
    State state = life_->currentState;
    state == State::OnBeHind ? SetTempRotaSpeed(120, 40) : SetTempRotaSpeed(90, 10);
    // One test serves all legs, so each arrival moves the plane on by a single state. The leg
    // after firing counts as flown 50 metres out, the others at 2.
    if (!Reached(state == State::OnStartAttack ? 50 : 2)) return;
    switch (state) {
    case State::OnGoAttack:
        Show(muzzle);
        Burst{.impact = bulletHitEffect}.Hit(botNet);
        return Go(State::OnStartAttack, SupportOutPos);
    case State::OnStartAttack:
        Hide(muzzle);
        return Go(State::OnOutAttack, BehindPos);
    case State::OnOutAttack:
        return Go(State::OnBeHind, StartLoopPos);
    case State::OnBeHind:
        return Go(State::OnWaitAttack, StartAttackPos);
    default:
        // OnWaitAttack ends here and asks for the same position again. The plane is then already
        // close to it, so the lean made while waiting is not started a second time.
        return Go(State::OnGoAttack, StartAttackPos);
    }
}

void ZirkurRosariusMove::StateAction() {
    if (life_->currentState == State::OnGoAttack) LeanWithin(40, 4);
    if (life_->currentState == State::OnBeHind) Bank(2, 25);
    if (life_->currentState == State::OnWaitAttack) {
        LeanWithin(40, 3);
        Bank(4, 25);
    }
    Fly();
}

void ZirkurRosariusEffect::botDieByGun() {
    botDieByRocket();
    HeliExplosion();
}

}
