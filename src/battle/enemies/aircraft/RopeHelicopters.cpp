// The way in and out. Each of the two kinds has a file beside this one.
#include "battle/enemies/aircraft/RopeHelicopters.h"
#include "battle/enemies/shared/TUtilities.h"
#include "engine/motion/Tween.h"

namespace game {

REGISTER_COMPONENT(RopeHelicopter);

// The new point is asked for at 0.8 of the present distance from the player, so from 100 metres
// out it closes in to 80. The height difference goes along, so that it doesn't sink yet.
void RopeHelicopter::MoveIn() {
    Vec3 place = object()->position(), player = target->position();
    FlyTo(TUtilities::GetPosBetween2Point(player, place, 0.8f * distance(player, place), place.y - player.y,
                                          0));
    FaceDestination();
}

void RopeHelicopter::GetDropSoilderPos() {
    auto goal = HouseGoal();
    if (goal) TUtilities::FindPosOnNav(*goal, 100, *goal);
    // With a house goal it will hang dropSoldierHight above that; without one BesideTarget
    // supplies the place.
    delivery->DropSoldierPos = goal ? *goal + Up * dropSoldierHight : BesideTarget(dropSoldierHight);
}

Vec3 RopeHelicopter::BeforeDropPos(Vec3 toward, float angle) const {
    // A PosDistance of 100 puts this point 150 metres out from the drop point.
    float away = 1.5f * CurrentMap.GetAirPlaneMovePos(AirPlanePosType::LeftRightPos).PosDistance();
    return TUtilities::GetPosBetween2Point(delivery->DropSoldierPos, toward, away, 1.1f * dropSoldierHight,
                                           angle);
}

// At most one step is made in a call, because the tests form a single chain.
void RopeHelicopter::SetState() {
    using enum Stage;
    Stage& stage = delivery->stage;
    if (stage == ToMoveInPos1 && Reached()) {
        // The drop point has to be set before StartLandPos is asked, since BellUHMove works its
        // answer out from DropSoldierPos.
        GetDropSoilderPos();
        EaseSpeedTo(moveSpeed, 3);
        FlyTo(StartLandPos());
        stage = ToStartLandPos;
    } else if (stage == ToStartLandPos && Reached()) {
        FlyTo(delivery->DropSoldierPos);
        stage = ToDropSoldierPos;
    } else if (stage == ToDropSoldierPos) {
        Approach();
    } else if (stage == ToWaitDropSoldier) {
        Settle();
    } else if (stage == ToFlyUpPos && HasClimbed()) {
        startRoutine(SetOff());
    } else if (stage == ToAffterFlyUp && Reached(2, 20)) {
        OnClimbedOut();
    } else if (stage == ToMoveOutPos && Reached()) {
        KillBot();
    }
}

void RopeHelicopter::Approach() {
    constexpr float BrakesWithin = 65, SinksWithin = 25;  // metres
    bool isThere = Reached();
    fliesLow = des.distance < SinksWithin;
    if (isThere) {
        EaseSpeedTo(0, 1.5f);
        delivery->stage = Stage::ToWaitDropSoldier;
        OnArrived();
    } else if (des.distance < BrakesWithin && !std::exchange(delivery->brakes, true)) {
        // The distance is tested before the flag is taken, so the braking starts once, inside 65
        // metres. A moveSpeed of 40 eases to 8 here, and arrival takes it to 0.
        EaseSpeedTo(0.2f * moveSpeed, 2.5f);
    }
}

void RopeHelicopter::Settle() {
    // Above its destination it levels at once; at or below that height it waits until the easing
    // has brought its speed to 0.
    if (delivery->isLevel || (object()->position().y <= des.destination.y && tempMoveSpeed > 0)) return;
    // Set first and never cleared here, so OnLevelled, from which BellUHMove starts its unloading,
    // runs once in a delivery.
    delivery->isLevel = true;
    LevelOut();
    Tween::localRotation(*rotaBody, Vec3(0), 1.5f);
    OnLevelled();
}

Routine RopeHelicopter::StartSpawnBot(float wait) {
    co_await seconds(wait);
    // It may have been shot down during the wait, so death is tested again after each one.
    if (IsDead()) co_return;
    if (floatBody) floatBody->setEnabled(true);
    co_await ropeDrop->Unload();
    if (IsDead()) co_return;
    if (floatBody) floatBody->StopFloat();
    StartClimb(3);
    delivery->stage = Stage::ToFlyUpPos;
    OnSpawmBotDone();
}

Routine RopeHelicopter::SetOff() {
    // The other fields of hover fall back to their defaults, which clears what an earlier use left
    // there.
    hover = {.oldRotaZ = rotaBody->eulerAngles().y};
    EaseSpeedTo(0.8f * moveSpeed, 3);
    des.ResetStartTime();
    delivery->stage = Stage::ToAffterFlyUp;
    co_await seconds(3);
    hover.speedMovetitle = 0;
}

void RopeHelicopter::StateAction() {
    Stage stage = delivery->stage;
    // This relies on the order of Stage: every value after ToStartLandPos follows the curve,
    // Fighting included.
    if (stage > Stage::ToStartLandPos) FollowSpeedCurve();
    if (stage != Stage::ToWaitDropSoldier) SetTempRotaSpeed(90, 10);
    switch (stage) {
    case Stage::ToStartLandPos: {
        Vec3 angles = rotaBody->localEulerAngles();
        // The hull's own pitch is taken off, so the body stays near 6 degrees: a hull at 10 gives
        // it -4.
        rotaBody->setLocalEulerAngles({6 - object()->eulerAngles().x, angles.y, angles.z});
        return Fly(Posture{});
    }
    case Stage::ToDropSoldierPos:
        return Fly({.pitchSpeed = 1, .pitch = -15});
    case Stage::ToWaitDropSoldier:
        // Until Settle has levelled it, it isn't moved at all in this stage.
        if (delivery->isLevel) Move({0, -0.2f, 0.6f});
        return;
    case Stage::ToFlyUpPos:
        TUtilities::RotaToTarget(*object(), des.destination, tempRotaSpeed);
        return Move(Up);
    case Stage::ToAffterFlyUp:
        LeanIntoClimb();
        return ClimbForward();
    default:
        return Fly(Posture{});
    }
}

// Over its rope it has no room to dive.
void RopeHelicopter::OnDead(bool byGun) {
    bool hovers = delivery->stage == Stage::ToWaitDropSoldier;
    ropeDrop->Abandon();
    // A gun kill over the rope is passed on as if it were no gun kill, and the explosion is
    // started here instead.
    Base::OnDead(byGun && !hovers);
    if (byGun && hovers) effectSc->HeliExplosion();
}

void RopeHelicopter::Dive() {
    tempMoveSpeed = dropSpeed.at(diveTime);
    tempRotaSpeed = std::max(tempRotaSpeed, rotaSpeed);  // or one that was slow would never point down
    Fly();
    // The turn is applied on the left, so it spins about the upright axis of the world, once in
    // six seconds.
    rotaBody->setRotation(euler(0, 60 * FrameTime(), 0) * rotaBody->rotation());
}

}
