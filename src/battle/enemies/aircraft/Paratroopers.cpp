/*
 * Brings soldiers in by parachute from a plane and from a helicopter. ParatrooperDrop holds the
 * queue of those still aboard, releases them one after another and hands the rest to Cargo::Credit
 * if the aircraft dies. The plane flies on and starts the drop once the target is near. The
 * helicopter attacks, charges past, turns and makes its drop in the first round; then it
 * withdraws, supports with its weapons and charges again, and later rounds return to the attack
 * position.
 */
#include "battle/enemies/aircraft/Paratroopers.h"
#include "battle/enemies/aircraft/TrooperParachute.h"
#include "battle/enemies/shared/Approach.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/map/SpawnManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "engine/Log.h"
#include "framework/util/TMK_Helper.h"

namespace game {

REGISTER_COMPONENT(ParatrooperDrop);
REGISTER_COMPONENT(Aircraft1CMove);
REGISTER_COMPONENT(Aircraft1CEffect);
REGISTER_COMPONENT(VornK29Move_script);
REGISTER_COMPONENT(Ka29Effect);

using Pos = AirPlanePosType;

// ---- the drop

void ParatrooperDrop::onActivated() {
    Base::onActivated();
    GetBotIDsSpawm();
    Listen(botNet->IsDead, {this, &ParatrooperDrop::KillBotNotSpawm});
}

void ParatrooperDrop::GetBotIDsSpawm() {
    listBotID_ = Cargo::Entries::empty();
    auto stats = Stats();
    if (!stats || !stats->CarryAttributes) return;
    // A copy, since the loop below takes entries out. Done on the stats themselves, each
    // activation would shorten the lists further.
    auto cargo = TMK_Helper::Clone(stats->CarryAttributes);
    for (auto& item : cargo) {
        if (!item->BotStatConfig || item->BotStatConfig.isEmpty()) continue;
        // The first entry of a list names the parachute, the others are soldiers: of P, A and B, P
        // is kept here and A and B are left to spawn. With several lists the last one's parachute
        // counts.
        parachute_ = item->BotStatConfig.first();
        item->BotStatConfig.removeAt(0);
    }
    listBotID_.addAll(TUtilities::GetListBotSpawnConfigCarryAttributes(cargo));
}

std::vector<Vec3> ParatrooperDrop::GetSoldierLandPos(int count) const {
    auto& houses = *SpawnManager::Instance();
    std::vector<Vec3> points;
    if (spawnType == ParachuteLoad::Drum) {
        for (int i = 0; i < count; ++i)
            if (auto goal = AttackPointOf(houses.GetStaticDropPostionUnDuplicate(i))) points.push_back(*goal);
        return points;
    }
    auto airlines = houses.GetAirlinePostionForAircraftUnDuplicate(count);  // shuffled
    for (int i = 0; airlines && i < airlines.size(); ++i) {
        auto goal = AttackPointOf(airlines[i]);
        if (!goal) continue;
        auto ground = TUtilities::GroundBelow(*goal, 100, groundMask);
        Vec3 point = ground.value_or(TUtilities::SetPosY(*goal, TUtilities::Player()->position().y));
        // A point with ground under it is kept even if the nav mesh has nothing within 15. Without
        // ground it is tried at the player's height and kept just when the mesh has a point within
        // 20. The result may therefore hold fewer points than were asked for.
        if (TUtilities::FindPosOnNav(point, ground ? 15 : 20, point) || ground) points.push_back(point);
    }
    return points;
}

Routine ParatrooperDrop::StartSpawnBot() {
    auto points = GetSoldierLandPos(listBotID_.size());
    // With fewer than two points nobody jumps, and the queue stays as it is.
    for (size_t next = 0; points.size() >= 2 && !listBotID_.isEmpty();) {  // its death empties the list
        auto entry = listBotID_.first();
        // Removed before the spawn, so an entry that fails isn't tried again, and one that has
        // jumped isn't credited when the aircraft dies.
        listBotID_.removeAt(0);
        auto jumper = Cargo::Spawn(entry, spawmPos->position(), spawmPos.get());
        if (!jumper) continue;
        // Points are reused in turn: with three of them, the fourth jumper gets the first again.
        Vec3 landPos = points[next++ % points.size()];
        // Here the attack point of his own house comes first, and the one from the list is the
        // fallback.
        if (spawnType == ParachuteLoad::Drum) landPos = AttackPointOf(jumper->House).value_or(landPos);
        jumper->object()->getOrAdd<Aircraft1CEnemyParachute>()->SetJump(landPos, parachute_);
        co_await seconds(spawnDelay);
    }
}

void ParatrooperDrop::KillBotNotSpawm(bool dead) {
    // Swapping in an empty list also ends the loop in StartSpawnBot, which looks at it again after
    // each delay.
    if (dead) Cargo::Credit(std::exchange(listBotID_, Cargo::Entries::empty()));
}

// ---- the plane

void Aircraft1CMove::onActivated() {
    constexpr float RunUp = 300;  // metres
    Base::onActivated();
    // Set before the check for a target, so a plane without one is also removed in time.
    callLater({this, &Aircraft1CMove::KillBot}, disableTime);
    if (!target) return;
    SceneObject& plane = *object();
    if (drop->spawnType != ParachuteLoad::Drum)
        return plane.lookAt(TUtilities::SetPosY(target->position(), plane.position().y));
    Vec3 over =
        TUtilities::SetPosY(AttackPointOf(botNet->House).value_or(plane.position()), plane.position().y);
    // The heading has to be set first, because the start is found by going 300 m back along it
    // from the point to be overflown.
    plane.setEulerAngles({0, 90, 0});
    plane.setPosition(over - plane.forward() * RunUp);
}

void Aircraft1CMove::InitAirPlane() { startRoutine(CheckSpawmBot()); }

Routine Aircraft1CMove::CheckSpawmBot() {
    // A positive distance in the stats takes precedence over the component's own.
    float within = Stats()->distanceFindPoint > 0 ? Stats()->distanceFindPoint : spawmParachuteDis;
    co_await seconds(1);
    // Measured at the target's height, so the plane's altitude doesn't count. Looked at twice a
    // second.
    while (distance(TUtilities::SetPosY(object()->position(), target->position().y), target->position()) >=
           within)
        co_await seconds(0.5f);
    drop->Start();
}

void Aircraft1CMove::Dive() {
    tempMoveSpeed += 5 * FrameTime();
    tempRotaSpeed = rotaSpeed;
    Fly(drop->spawnType == ParachuteLoad::Drum ? Posture{0, 0} : Posture{});
}

// ---- the helicopter

void VornK29Move_script::InitAirPlane() {
    Go(Pos::AttackPos, Side::Same, State::OnAttackPos);
    // Needs the destination that Go has just set.
    FaceDestination();
}

void VornK29Move_script::Go(Pos to, Side side, State next) {
    // Staying on the same side while on the right gives false, the right; changing over from there
    // gives true, the left.
    LogWay(namesOf(to)->nameOf(int(to)), (side == Side::Same) != IsOnRight());
    FlyTo(to, side);
    des.ResetStartTime();
    life_->currentState = next;
}

void VornK29Move_script::GoToTarget(State next) {
    LogWay("TargetPos", !IsOnRight());
    FlyToTarget(5);
    life_->currentState = next;
}

void VornK29Move_script::LogWay(std::string_view destination, bool isLeft) {
    // The text says: on the left, on the right.
    Log::info(std::string(destination) + "--- " + (isLeft ? "Bên Trái" : "Bên Phải"));
}

void VornK29Move_script::SetState() {
    using enum State;
    State& state = life_->currentState;
    if (state == OnBehindAttackPos && Reached()) {
        tempMoveSpeed = moveSpeed;
        Go(Pos::ChangeDirPos, Side::Other, OnChangeDirPos);
    } else if (state == OnChangeDirPos && Reached()) {
        // The flag is still false in the first round, which leads to the drop. Later rounds go
        // back to the attack position.
        life_->DropSoilder ? Go(Pos::AttackPos, Side::Same, OnAttackPos)
                           : Go(Pos::BombAttackPos, Side::Other, OnBombAttackPos);
    } else if (state == OnBombAttackPos && DistanceLeft() < 50) {
        tempMoveSpeed = 25;
        // Stays set for the rest of this life, so the load is dropped once.
        life_->DropSoilder = true;
        drop->Start();
        Go(Pos::SupportOutPos, Side::Other, OnSupportOutPos);
    } else if (state == OnSupportOutPos && distance(object()->position(), target->position()) > 100) {
        GoToTarget(Supporting);
    }
}

void VornK29Move_script::StateAction() {
    switch (life_->currentState) {
    case State::OnAttackPos:
        SetTempRotaSpeed(90, 10);
        Level(0.2f);
        Fly({0, 0, 1.2f, 0});
        if (DistanceLeft() < 80) Brake();
        return;
    case State::ToTarget:
        return Charge();
    case State::OnBehindAttackPos:
        return Cruise({2, 40, 2, 0});
    case State::OnChangeDirPos:
        return Cruise({1.5f, 40, 1.2f, 0});
    case State::OnBombAttackPos:
        return Cruise({2, 40, 1.2f, 0});
    case State::Supporting:
        Support();
        [[fallthrough]];
    case State::OnSupportOutPos:
        Level(2);
        return Cruise({0, 0, 1.2f, 0});
    }
}

// As many degrees as metres: its turns are equally wide at any speed.
void VornK29Move_script::Cruise(Posture posture) {
    tempRotaSpeed = tempMoveSpeed;
    Fly(posture);
}

void VornK29Move_script::Brake() {
    if (tempMoveSpeed > 3) {
        // Slows to 3 and no further, which is below the 5 that AimAndAttack waits for.
        tempMoveSpeed = std::max(tempMoveSpeed - 0.3f * framesPassed(), 3.f);
        Pitch(-15, 1.2f);
        if (tempMoveSpeed < 20) Pitch(0, 1.2f);
    }
    AimAndAttack(25, numberRockerFireOnceTime);
}

void VornK29Move_script::Support() {
    tempMoveSpeed = std::max(tempMoveSpeed - framesPassed() / 3, 3.f);
    AimAndAttack(rotaSpeed / 3, 2 * numberRockerFireOnceTime);
}

void VornK29Move_script::AimAndAttack(float turnSpeed, int rockets) {
    if (tempMoveSpeed >= 5) return;
    bool isAimed = TUtilities::RotaToTargetReturn(*object(), target->position(), turnSpeed, Up, 3);
    // The flag is set just when the aim is good, and holds until RocketAttack clears it, so one
    // approach gives one attack however many frames the aim lasts.
    if (!isAimed || std::exchange(life_->attackedMg2, true)) return;
    Show(runSignal);
    startRoutine(StartAttackMg2());
    startRoutine(RocketAttack(rockets));
}

Routine VornK29Move_script::StartAttackMg2() {
    co_await seconds(2);
    muzzleMG2efect->lookAt(target->position());
    co_await Gunfire(muzzleMG2efect, 0.3f, 0.85f, -2).Fire(botNet);
}

Routine VornK29Move_script::RocketAttack(int numberRocketFireOnceTime) {
    co_await Salvo{.rocket = rocketSource,
                   .points = rocketStartPos,
                   .count = numberRocketFireOnceTime,
                   .lead = 1.5f,
                   .kind = RocketKind::SnakeRoket,
                   .facesTarget = true}
        .Fire(botNet);
    co_await seconds(0.5f);
    // Checked after the waits, so that a machine shot down meanwhile isn't sent on another charge.
    if (IsDead()) co_return;
    // Arms both weapons for the next round: the charge that follows uses attackedMg1, the next
    // halt attackedMg2.
    life_->attackedMg1 = life_->attackedMg2 = false;
    GoToTarget(State::ToTarget);
}

void VornK29Move_script::Charge() {
    SetTempRotaSpeed(90, 10);
    Bank(target->position(), 0.5f, 50);
    Fly({0, 0, 0.8f, 0});
    tempMoveSpeed = std::min(tempMoveSpeed + 20 * FrameTime(), moveSpeed);
    if (DistanceLeft() < 80 && !std::exchange(life_->attackedMg1, true)) startRoutine(StartAttackMg1());
    // DistanceLeft in the condition above has just brought des.distance up to date. The gun is
    // started within 80 m, and the charge is broken off within 40.
    if (des.distance >= 40) return;
    Hide(muzzle);
    Hide(runSignal);
    Go(Pos::BehindAfterAttackPos, Side::Same, State::OnBehindAttackPos);
}

Routine VornK29Move_script::StartAttackMg1() {
    muzzle->lookAt(target->position());
    co_await seconds(0.3f);
    if (IsDead()) co_return;
    // The charge may have ended during the 0.3 s and hidden the flash already, and it must not
    // come back on. The hit counts in both cases.
    Show(muzzle, life_->currentState == State::ToTarget);
    Burst{.impact = bulletHitEffect}.Hit(botNet);
}

void VornK29Move_script::OnDead(bool byGun) {
    Hide(muzzleMG2efect);
    // It may have been hovering at 3 m/s, so the crash starts from its full speed.
    tempMoveSpeed = moveSpeed;
    Base::OnDead(byGun);
}

// Passes over the helicopters' whirl and falls the way other aircraft do.
void VornK29Move_script::Dive() { AirPlaneMoveBase::Dive(); }

}
