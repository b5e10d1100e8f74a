/*
 * Flies a delivery as a chain of stages: SetState picks the next stage, StateAction moves the
 * aircraft by the present one, and the Hover routine bridges the wait while the cargo gets out.
 * The stage, the cargo list and those aboard sit in delivery, which the derived classes share.
 * They change the course by overriding Load, Unload, ClimbAway and ClimbedOut. The armed kind runs
 * a second chain of states, which is idle until the stage is Fighting. Routines outlast many
 * frames, so they test for death again after their waits.
 */
#include "battle/enemies/aircraft/TroopHelicopters.h"
#include "battle/enemies/infantry/DoorRiders.h"
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/BotNetwork.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "config/model/Bots.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/Navigation.h"
#include "framework/util/Extensions.h"
#include "state/queries/Bots.h"

namespace game {

REGISTER_COMPONENT(TroopHelicopter);
REGISTER_COMPONENT(ArmedTroopHelicopter);
REGISTER_COMPONENT(BellUHMove);
REGISTER_COMPONENT(BellUHEffect);
REGISTER_COMPONENT(MH6Move);
REGISTER_COMPONENT(MH6Effect);
REGISTER_COMPONENT(SH60SeahawkMove);
REGISTER_COMPONENT(SH60SeahawkEffect);

using Pos = AirPlanePosType;

constexpr float SlideTime = 2.2f;  // seconds

// ---- the delivery

void TroopHelicopter::InitAirPlane() {
    if (floatBody) floatBody->setEnabled(false);
    delivery->listBotID = Cargo::Of(botNet);
    Load();
    // Load may move entries from the list to the benches, so there is nothing to deliver only if
    // both are empty. The flight to the drop is then skipped.
    if (delivery->listBotID.isEmpty() && delivery->aboard.list.empty()) return ClimbedOut();
    GetDropSoilderPos();
    FlyTo(TUtilities::GetPosBetween2Point(delivery->DropSoldierPos, object()->position(), 60,
                                          dropSoldierHight + 6, 0));
    FaceDestination();
}

void TroopHelicopter::GetDropSoilderPos() {
    auto house = botNet->House;
    float away = 0.7f * CurrentMap.GetAirPlaneMovePos(Pos::LeftRightPos).PosDistance();
    // The house's attack point comes first. Without one the place is beside the target, at 0.7 of
    // the map's distance for LeftRightPos.
    Vec3 place = house && house->AttackPoint
                     ? ToVector3(house->AttackPoint)
                     : TUtilities::GetPosAroundTarget(*target, IsOnRight() ? 20 : -20, away, 0);
    // If no walkable point lies within 100, the place stays as it was. DropSoldierPos is the
    // hovering height above it, so code that needs the ground subtracts dropSoldierHight again.
    if (Vec3 walkable; navigation::nearest(place, 100, walkable)) place = walkable;
    delivery->DropSoldierPos = place + Up * dropSoldierHight;
}

// At most one change of stage happens in a call. ToWaitDropSoldier has no branch here, because
// Hover ends that stage itself once Unload is through.
void TroopHelicopter::SetState() {
    using enum Stage;
    Stage& stage = delivery->stage;
    SetTempRotaSpeed(90, 10);
    if (stage == ToStartLandPos && Reached(10)) {
        FlyTo(delivery->DropSoldierPos);
        stage = ToDropSoldierPos;
    } else if (stage == ToDropSoldierPos && distance(object()->position(), des.destination) < 0.5f) {
        startRoutine(Hover());
    } else if (stage == ToFlyUpPos && object()->position().y > delivery->flyUpHight) {
        EaseSpeedTo(moveSpeed, 3);
        des.ResetStartTime();
        stage = ToAffterFlyUp;
    } else if (stage == ToAffterFlyUp && Reached(2, 20)) {
        ClimbedOut();
    } else if (stage == ToMoveOutPos && Reached()) {
        KillBot();
    }
}

void TroopHelicopter::StateAction() {
    SceneObject& heli = *object();
    switch (delivery->stage) {
    case Stage::ToDropSoldierPos:
        return Settle();
    case Stage::ToWaitDropSoldier:
        Pitch(0, 1);
        // The target is lifted to the helicopter's own height, so that it turns towards the player
        // without tipping down at him.
        return TUtilities::RotaToTarget(heli, TUtilities::SetPosY(target->position(), heli.position().y), 15);
    case Stage::ToFlyUpPos:
        FollowSpeedCurve();
        Move(Up);
        return TUtilities::RotaToTarget(heli, TUtilities::SetPosY(des.destination, heli.position().y),
                                        rotaSpeed);
    case Stage::ToAffterFlyUp: {
        float& climb = delivery->flyUpValue;
        FollowSpeedCurve();
        // The climbing share goes from 1 to 0 in two seconds, and the forward share is the rest.
        // After half a second the move is {0, 0.75, 0.25}.
        climb = std::max(climb - 0.5f * FrameTime(), 0.f);
        Pitch(15, 0.6f);
        Move({0, climb, 1 - climb});
        return TUtilities::RotaToTarget(heli, des.destination, std::max(tempRotaSpeed, rotaSpeed));
    }
    default:
        FollowSpeedCurve();
        return Fly({.pitchSpeed = 0.6f, .pitch = 6});
    }
}

// Straight to the spot, whichever way it points, braking with its nose up.
void TroopHelicopter::Settle() {
    SceneObject& heli = *object();
    Vec3 way = des.destination - heli.position();
    float left = length(way);
    // The speed is 0.6 of the distance left: 12 at 20 metres, 6 at 10. Below about 3.3 metres the
    // floor of 2 takes over, or it would creep towards the spot without arriving. The clamp needs
    // a moveSpeed of at least 2.
    tempMoveSpeed = std::clamp(left * 0.6f, 2.f, moveSpeed);
    // The step is never longer than what is left, so it can't overshoot and SetState's test for
    // half a metre is met.
    heli.setPosition(heli.position() + normalized(way) * std::min(tempMoveSpeed * FrameTime(), left));
    // Close to the spot the heading is kept, since the direction to so near a point would swing
    // about.
    if (left > 5)
        TUtilities::RotaToTarget(heli, TUtilities::SetPosY(des.destination, heli.position().y), rotaSpeed);
    // The nose comes down once the speed is 4 or less, which is about 6.7 metres before the spot.
    Pitch(tempMoveSpeed > 4 ? -15 : 0, 1);
    Level();
}

Routine TroopHelicopter::Hover() {
    delivery->stage = Stage::ToWaitDropSoldier;
    tempMoveSpeed = 0;
    if (floatBody) floatBody->setEnabled(true);
    co_await Unload();
    // It may have been shot down while unloading, and a wreck must not be given a new destination
    // and stage.
    if (!IsDead()) ClimbAway();
}

Routine TroopHelicopter::Unload() {
    auto rope = ropeFastSlide->rope;
    // The rope's own offset from the helicopter counts too. Hovering at 10 with the rope fixed 1
    // below the origin leaves 9 metres, which are shared out evenly among its parts.
    float aboveGround = dropSoldierHight + rope->object()->position().y - object()->position().y;
    rope->DropRope(aboveGround / rope->Parts(), 1.5f);
    co_await seconds(2.5f);
    while (!delivery->listBotID.isEmpty() && !IsDead()) {
        auto entry = delivery->listBotID.first();
        // The entry leaves the list before it is spawned, so a failed spawn isn't tried again, and
        // OnDead credits only those still waiting on the list.
        delivery->listBotID.removeAt(0);
        auto soldier = Cargo::Spawn(entry, rope->PointAt(0), ropeFastSlide->object());
        if (!soldier) continue;
        startRoutine(Slide(delivery->aboard.list.emplace_back(soldier)));
        // With the default delay of 1 the fast way starts a man each second, so several share the
        // rope. The other way takes 3.2 seconds a man, which leaves the rope empty before the
        // next.
        co_await seconds(fastSpawmBot ? spawnDelay : SlideTime + spawnDelay);
    }
    // The last man may still be sliding, so the rope is pulled up only after a full slide.
    co_await seconds(SlideTime);
    rope->ShrinkRope(1);
    co_await seconds(1);
}

// The rider is taken by value, because the list he stands in can grow, shrink or be emptied while
// he slides.
Routine TroopHelicopter::Slide(Rider rider) {
    rider.Board(ridingClips, &HumanMoveBase::SetStartOnBellUH);
    co_await ropeFastSlide->SetMovePosStart(Ref(rider.botNet->object()), SlideTime);
    // Once down he is no longer aboard, so a later crash doesn't kill him. This comes before the
    // tests below, which also let a man killed on the rope be detached but not walk off.
    std::erase_if(delivery->aboard.list, [&](const Rider& other) { return other.botNet == rider.botNet; });
    if (rider.IsSameLife()) rider.Detach();
    if (!rider.IsAlive()) co_return;
    rider.WalkOff();
    if (!rider.humanMove) co_return;
    rider.humanMove->StartJumpOutBell();
    rider.humanMove->StopMove(0.8f);
    rider.humanMove->JumpOutBellDone();
}

void TroopHelicopter::ClimbAway() {
    FlyTo(Pos::BehindPos, Side::Same);
    if (floatBody) floatBody->StopFloat();
    // It first rises 3 metres straight up, at up to 0.3 of its speed, although the destination is
    // set already. SetState brings the full speed back above that height.
    delivery->flyUpHight = object()->position().y + 3;
    delivery->stage = Stage::ToFlyUpPos;
    EaseSpeedTo(0.3f * moveSpeed, 2);
}

void TroopHelicopter::Leave() {
    Vec3 place = object()->position();
    FlyTo(TUtilities::GetPosBetween2Point(target->position(), place, 400, 70, 0));
    des.ResetStartTime();
    delivery->stage = Stage::ToMoveOutPos;
}

void TroopHelicopter::OnDead(bool byGun) {
    // The list is emptied before the loop, so that a Slide still running can't erase from what is
    // being walked through.
    for (auto rider : std::exchange(delivery->aboard.list, {})) {
        if (rider.IsAlive()) rider.Kill();
        if (rider.IsSameLife()) rider.Detach();
    }
    if (ropeFastSlide) ropeFastSlide->rope->object()->setActive(false);
    // A null list means that InitAirPlane hasn't run, so the whole cargo counts. Afterwards the
    // list is empty and not null, so a repeated call would credit nobody twice.
    Cargo::Credit(delivery->listBotID ? delivery->listBotID : Cargo::Of(botNet));
    delivery->listBotID = Cargo::Entries::empty();
    // During the hover the base is told of no gun kill, and a gun kill sets off the explosion here
    // instead.
    bool hovers = delivery->stage == Stage::ToWaitDropSoldier;
    Base::OnDead(byGun && !hovers);
    if (byGun && hovers) effectSc->HeliExplosion();
}

// ---- the attacks afterwards

void ArmedTroopHelicopter::InitAirPlane() {
    // It takes three weights to replace the default. Shares of 0.1 and 0.6 give {0.1, 0.7}: a draw
    // of 0.05 is a pass, 0.5 the nose gun and 0.8 rockets.
    if (Stats()->FireStyle && Stats()->FireStyle.size() > 2)
        AttackTypeRate = {GetAttackTypePecent(0), GetAttackTypePecent(0) + GetAttackTypePecent(1)};
    Base::InitAirPlane();
}

void ArmedTroopHelicopter::ClimbedOut() {
    if (Stats()->damageMinPercent == 0) return Leave();
    FlyTo(Pos::BehindPos, Side::Same);
    // The base has no transition out of Fighting and flies it by its default case, so from here on
    // only the states of this class steer.
    delivery->stage = Stage::Fighting;
}

void ArmedTroopHelicopter::SetState() {
    using enum State;
    // These legs need no decision. A pass goes through ToAttackMovePos and ToStartAttackMove to
    // the side and then behind the player; the states that choose or aim are handled below.
    static constexpr Leg<State> Plan[] = {
        {ToLeftRightFromFrontPos, Pos::BehindPos, Side::Same, ToBehindPos, 1},
        {ToBehindPos, Pos::LeftRightPos, Side::Other, ToLeftRightFromBackPos, 1},
        {ToAttackMovePos, Pos::StopAttackPos, Side::Other, ToStartAttackMove, 0.5f},
        {ToStartAttackMove, Pos::LeftRightPos, Side::Same, ToLeftRightFromFrontPos, 1}};
    // The base goes first, as its call may be the one that ends the delivery; the stage is
    // therefore read afterwards.
    Base::SetState();
    if (delivery->stage != Stage::Fighting) return;
    State& state = life_->currentState;
    if (FollowPlan(Plan, state)) {
        // FollowPlan has already moved the state on, so this is true just once for each pass, when
        // its leg begins.
        if (state == ToStartAttackMove) startRoutine(StartAttackMove());
    } else if (state == ToLeftRightFromBackPos && Reached()) {
        ChooseAttack();
    } else if (state == ToStartAttackIdle && Reached()) {
        FlyToTarget(15);
        Show(runSignal);
        EaseSpeedTo(0.2f * moveSpeed, 4);
        state = ToAttackIdlePos;
    } else if (state == ToAttackIdlePos) {
        bool aimed = std::abs(TUtilities::GetAngleYOfDirAndPoin(*object(), target->position())) < 7;
        tempRotaSpeed = std::max(tempRotaSpeed, rotaSpeed);
        // The easing ends at 0.2 of the speed, and the slightly higher limit makes sure it is met:
        // at a moveSpeed of 30 it slows to 6 and may fire below 6.3. Being within attackDistance
        // also does, but it must face the player to 7 degrees either way.
        if (aimed && (tempMoveSpeed < 0.21f * moveSpeed || Reached(attackDistance)))
            startRoutine(StartAttackIdle());
    }
}

void ArmedTroopHelicopter::ChooseAttack() {
    // The draw is kept, because StartAttackIdle compares the same number with y. A second draw
    // would distort the chances.
    bool passes = (life_->currentAttackType = random().range(0.f, 1.f)) < AttackTypeRate.x;
    FlyTo(passes ? Pos::StartAttackPos : Pos::GunAttackPos, Side::Same);
    life_->currentState = passes ? State::ToAttackMovePos : State::ToStartAttackIdle;
}

void ArmedTroopHelicopter::StateAction() {
    Base::StateAction();
    if (life_->doorGun) life_->doorGun->lookAt(target->position());
}

Routine ArmedTroopHelicopter::StartAttackMove() {
    Vec3 place = object()->position();
    // The sign of the upward part tells the side: flying along +z with the player at +x gives a
    // positive y, so the right gun fires.
    bool right = cross(des.destination - place, target->position() - place).y > 0;
    life_->doorGun = right ? HumanGunR : HumanGunL;
    co_await seconds(1);
    co_await Burst{.lead = random().range(1.f, 2.f),
                   .tail = 2,
                   .muzzle = right ? muzzleHumanGunR : muzzleHumanGunL,
                   .impact = bulletHitEffect,
                   .impactHeight = 0}
        .Fire(botNet);
    // StateAction aims whichever gun is set here, so clearing it ends the tracking.
    life_->doorGun = nullptr;
}

Routine ArmedTroopHelicopter::StartAttackIdle() {
    // SetState has no branch for Firing, so no further attack starts until this routine sets the
    // next leg.
    life_->currentState = State::Firing;
    if (life_->currentAttackType <= AttackTypeRate.y)
        co_await Burst{.lead = attackIdleTime / 2,
                       .tail = attackIdleTime / 2,
                       .muzzle = muzzleMachineGun,
                       .impact = bulletHitEffect,
                       .impactHeight = 0}
            .Fire(botNet);
    else
        co_await Salvo{.rocket = rocketSource,
                       .points = muzzleRockets,
                       .count = numberRockerFireOnceTime,
                       .gap = RockerFireRate,
                       .homing = false,
                       .facesTarget = true}
            .Fire(botNet);
    Hide(runSignal);
    // It may have died during the burst or salvo; the signal is hidden in either case, but no new
    // leg begins.
    if (IsDead()) co_return;
    FlyTo(Pos::LeftRightPos, Side::Same);
    des.ResetStartTime();
    EaseSpeedTo(moveSpeed, 3);
    life_->currentState = State::ToLeftRightFromFrontPos;
}

void ArmedTroopHelicopter::OnDead(bool byGun) {
    for (auto& part : {muzzleMachineGun, muzzleHumanGunL, muzzleHumanGunR, runSignal}) Hide(part);
    Base::OnDead(byGun);
}

// ---- soldiers on benches

void MH6Move::Load() {
    auto seats = Shuffled(BotStartPos);
    int taken = 0;
    for (auto& entry : std::exchange(delivery->listBotID, Cargo::Entries::empty())) {
        // With more men than seats the seats are used again: of four seats, the fifth man gets the
        // first. A failed spawn uses up its turn as well. The list of seats must not be empty when
        // there is cargo.
        auto seat = seats[taken++ % seats.size()];
        if (auto soldier = Cargo::Spawn(entry, seat->position(), seat.get()))
            delivery->aboard.list.emplace_back(soldier).Board(ridingClips, &HumanMoveBase::SetStartOnMH6);
    }
}

void MH6Move::SetState() {
    // If all on the benches are shot on the way in, there is no reason to land. The test relies on
    // the order of the stages, and ClimbedOut moves the stage past it, so it happens once.
    if (delivery->stage < Stage::ToWaitDropSoldier && !delivery->aboard.AnyAlive()) {
        EaseSpeedTo(moveSpeed, 3);
        ClimbedOut();
    }
    Base::SetState();
}

Routine MH6Move::Unload() {
    for (auto& rider : delivery->aboard.list) startRoutine(JumpOut(rider));
    // Those without a humanMove are down after at most 1.55 seconds: up to 1 of delay, 0.5 of leap
    // and 0.05 to spare. Until the list is cleared, a crash still kills them.
    co_await seconds(2);
    delivery->aboard.list.clear();
}

Routine MH6Move::JumpOut(Rider rider) {
    constexpr float Leap = 0.5f;  // seconds
    if (rider.humanMove) co_return rider.humanMove->StartJumpOutMH6();
    co_await seconds(random().range(0.f, 1.f));
    if (!rider.IsAlive()) co_return;
    SceneObject& soldier = *rider.botNet->object();
    // He lands two metres in front of where he sits, at the height of the ground. It is worked out
    // before he is detached and posed.
    Vec3 ground =
        TUtilities::SetPosY(soldier.toWorld(Forward * 2.f), delivery->DropSoldierPos.y - dropSoldierHight);
    rider.Detach();
    rider.Pose(ridingClips, "BoadJump");
    Tween::position(soldier, ground, Leap).ease(Ease::InQuadratic);
    // The wait is a little longer than the leap, so that the tween is done with his position
    // before he walks.
    co_await seconds(Leap + 0.05f);
    if (rider.IsAlive()) rider.WalkOff();
}

// ---- a covered rope

template <class Part> static Ref<BotSpawnConfig> takeFirst(Cargo::Entries& entries) {
    // An entry matches if the prefab of its model has the wanted part. Those without stats or
    // prefab are passed over and stay in the list. Returning right after the removal keeps the
    // shifted indices from mattering.
    for (int i = 0; i < entries.size(); ++i) {
        auto entry = entries[i];
        auto stats = entry->GetEnemyStats(entry->StatId, ConfigDataHelper::GetBotStats());
        auto unit = stats ? BotManager::GetBotPrefabByName(stats->Model) : nullptr;
        if (!unit || !unit->template get<Part>()) continue;
        entries.removeAt(i);
        return entry;
    }
    return nullptr;
}

void SH60SeahawkMove::Load() {
    // Both are taken off the list before the flight, or they would be sent down the rope with the
    // soldiers.
    life_->bombID = takeFirst<RocketMove>(delivery->listBotID);
    life_->botDoor = takeFirst<DoorRider>(delivery->listBotID);
    Show(BombDropPos, bool(life_->bombID));
}

void SH60SeahawkMove::SetDoors(bool open) {
    for (auto& door : {LeftDoor, RightDoor}) Tween::localPosition(*door, {Axis::Z, open ? -1.6f : 0}, 0.5f);
}

Routine SH60SeahawkMove::Unload() {
    SetDoors(true);
    // The cover runs beside the rope, and only the rope is waited for, so a living gunner doesn't
    // hold up the departure.
    startRoutine(Cover());
    co_await Base::Unload();
}

// A gunner who is killed is replaced for as long as it hovers.
Routine SH60SeahawkMove::Cover() {
    auto hovers = [this] { return !IsDead() && delivery->stage == Stage::ToWaitDropSoldier; };
    co_await seconds(4);
    startRoutine(Salvo{.rocket = rocketSource,
                       .points = rocketPos,
                       .gap = RockerFireRate,
                       .homing = false,
                       .facesTarget = true,
                       .hidesPoint = true}
                     .Fire(botNet));
    while (life_->botDoor) {
        co_await seconds(2);
        // The entry is kept, so the same one serves for each replacement. A failed spawn or the
        // end of the hover ends the routine.
        auto soldier =
            hovers() ? Cargo::Spawn(life_->botDoor, BotDoorPos->position(), BotDoorPos.get()) : nullptr;
        if (!soldier) co_return;
        Rider gunner = life_->gunner.emplace(soldier);
        soldier->object()->setLocalPosition({1, 0, 0});
        Tween::localPosition(*soldier->object(), {Axis::X, 0}, 0.5f);
        co_await seconds(1);
        // He needs half a second to slide into the door, and in the second waited he or the
        // helicopter may have died, so both are tested again.
        if (hovers() && gunner.IsAlive()) soldier->object()->get<DoorRider>()->SetBotAttack(true);
        while (gunner.IsAlive()) co_await nextFrame();
    }
}

void SH60SeahawkMove::ClimbAway() {
    // The base sets a destination of its own, which the last line here replaces, so it has to run
    // first.
    Base::ClimbAway();
    SetDoors(false);
    if (life_->gunner && life_->gunner->IsAlive())
        life_->gunner->botNet->object()->get<DoorRider>()->SetBotAttack(false);
    Vec3 place = object()->position(), player = target->position();
    // The goal is the present place mirrored at the player, so the way leads over his head: from x
    // 0 with him at 40 it is 80. From a height of 10 with him at 0, it is the greater of 15 and
    // 25.
    FlyTo(TUtilities::SetPosY(2.f * player - place, std::max(place.y + 5, player.y + 25)));
}

void SH60SeahawkMove::SetState() {
    Base::SetState();
    // Its height is replaced by the player's, so that the distance counts only along the ground.
    Vec3 over = TUtilities::SetPosY(object()->position(), target->position().y);
    if (life_->bombID && delivery->stage == Stage::ToAffterFlyUp &&
        distance(over, target->position()) <= dropBombDistance)
        DropBomb();
}

void SH60SeahawkMove::DropBomb() {
    Hide(BombDropPos);
    // The exchange empties bombID, so SetState drops one bomb at most, even if the spawn fails.
    auto bomb = Cargo::Spawn(std::exchange(life_->bombID, nullptr), BombDropPos->position());
    if (!bomb) return;
    bomb->object()->get<RocketMove>()->SetupRocket(
        target, botNet, false, true, int(RocketMove::ObjectType::Bomb), bombSpeed, false, -1, 1);
    bomb->object()->lookAt(target->position());
}

void SH60SeahawkMove::OnDead(bool byGun) {
    // The gunner isn't on the list of those aboard, so the base wouldn't kill him.
    if (life_->gunner && life_->gunner->IsAlive()) life_->gunner->Kill();
    Base::OnDead(byGun);
}

}
