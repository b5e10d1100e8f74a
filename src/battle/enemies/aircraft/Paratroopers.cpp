#include "battle/enemies/aircraft/Paratroopers.h"
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/BotNetwork.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/SpawnManager.h"
#include "config/model/Bots.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "engine/navigation/Navigation.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(Aircraft1CParachute);
REGISTER_COMPONENT(ParatrooperCarrier);
REGISTER_COMPONENT(Aircraft1CMove);
REGISTER_COMPONENT(Aircraft1CEffect);
REGISTER_COMPONENT(VornK29Move_script);
REGISTER_COMPONENT(Ka29Effect);

using Pos = AirPlanePosType;

// ---- one parachute

void Aircraft1CParachute::SetJump(const Ref<BotSpawnConfig>& soldier, Vec3 landPos) {
    life_->landPos = landPos;
    life_->speed = Stats()->moveSpeed;
    auto jumper = Cargo::Spawn(soldier, botParent->position(), botParent.get());
    if (!jumper) return PutAway();
    life_->soldier.emplace(jumper).Hang();
}

void Aircraft1CParachute::onFrame() {
    if (!life_->soldier) return;
    if (!life_->parachuteBroken && (IsDead() || !life_->soldier->IsAlive())) Collapse();
    if (life_->parachuteBroken)
        life_->speed += 15 * FrameTime();
    else
        Glide();
    Vec3 way = life_->landPos - object()->position();
    float step = life_->speed * FrameTime();
    object()->setPosition(object()->position() + normalized(way) * std::min(step, length(way)));
    if (length(way) <= step + 0.1f) Land();
}

void Aircraft1CParachute::Glide() {
    float t = life_->countTime += FrameTime();
    Vec3 place = object()->position();
    float swing = std::min((place.y - life_->landPos.y) / 10, 1.f);
    parachuteScale->setLocalScale(Vec3(parachuteSize.at(t)));
    parachuteBody->setLocalEulerAngles(Vec3(parachuteRotaX.at(t), 0, parachuteRotaZ.at(t)) * swing);
    object()->lookAt(TUtilities::SetPosY(TUtilities::Player()->position(), place.y));
}

void Aircraft1CParachute::Collapse() {
    Vec3 place = object()->position(), walkable;
    auto ground = TUtilities::GroundBelow(place, 200, groundMask);
    life_->parachuteBroken = true;
    life_->landPos = ground.value_or(TUtilities::SetPosY(place, -2));
    life_->isFallDead = place.y - life_->landPos.y > Stats()->dangerHight ||
                        !navigation::nearest(life_->landPos, 1, walkable);
    parachuteScale->setLocalScale({0.2f, 0.9f, 0.2f});
}

void Aircraft1CParachute::Land() {
    Rider soldier = *std::exchange(life_->soldier, {});
    if (soldier.IsSameLife()) soldier.Detach();
    if (life_->isFallDead && soldier.IsAlive()) soldier.Kill();
    if (soldier.IsAlive()) soldier.WalkOff();
    if (soldier.IsSameLife() && soldier.humanMove)
        soldier.IsAlive() ? soldier.humanMove->OnParachuteLand() : soldier.humanMove->SetBotDropDie();
    IsDead() ? Hide(parachuteScale) : PutAway();
}

// ---- what drops them

Cargo::Entries& ParatrooperCarrier::Soldiers() {
    if (load_->left) return load_->left;
    load_->left = Cargo::Of(botNet);
    if (!load_->left.isEmpty()) {
        load_->parachute = load_->left.first();
        load_->left.removeAt(0);
    }
    return load_->left;
}

// On a map without airline houses they come down in front of the player.
std::vector<Vec3> ParatrooperCarrier::GetSoldierLandPos(int count) const {
    auto houses = SpawnManager::Instance()->GetAirlinePostionForAircraftUnDuplicate(count);
    std::vector<Vec3> points;
    for (int i = 0; i < count; ++i) {
        bool housed = houses && i < houses.size() && houses[i]->AttackPoint;
        Vec3 point = housed ? ToVector3(houses[i]->AttackPoint)
                            : TUtilities::GetPosAroundTarget(*target, random().range(-25.f, 25.f),
                                                             random().range(50.f, 70.f), 0);
        point = TUtilities::GroundBelow(point + Up, 100, groundMask).value_or(point);
        if (Vec3 walkable; navigation::nearest(point, 60, walkable)) point = walkable;
        points.push_back(point);
    }
    return points;
}

Routine ParatrooperCarrier::StartSpawnBot() {
    for (Vec3 landPos : GetSoldierLandPos(Soldiers().size())) {
        if (IsDead()) co_return;
        auto soldier = Soldiers().first();
        if (auto canopy = Cargo::Spawn(load_->parachute, spawmPos->position())) {
            Soldiers().removeAt(0);
            canopy->object()->get<Aircraft1CParachute>()->SetJump(soldier, landPos);
        }
        co_await seconds(spawnDelay);
    }
}

void ParatrooperCarrier::OnDead(bool byGun) {
    Cargo::Credit(std::exchange(Soldiers(), Cargo::Entries::empty()));
    Base::OnDead(byGun);
}

// ---- the plane

void Aircraft1CMove::InitAirPlane() {
    object()->lookAt(TUtilities::SetPosY(target->position(), object()->position().y));
}

void Aircraft1CMove::SetState() {
    Vec3 over = TUtilities::SetPosY(object()->position(), target->position().y);
    if (distance(over, target->position()) < spawmParachuteDis && !std::exchange(life_->spawmBoted, true))
        startRoutine(StartSpawnBot());
    if (IsEmpty() && world().timeSinceSceneLoad() - life_->startTime > disableTime) KillBot();
}

void Aircraft1CMove::Dive() {
    tempMoveSpeed += 5 * FrameTime();
    tempRotaSpeed = rotaSpeed;
    Fly(Posture{});
}

// ---- the helicopter

void VornK29Move_script::InitAirPlane() {
    FlyTo(Pos::BombAttackPos, Side::Same);
    FaceDestination();
}

void VornK29Move_script::SetState() {
    using enum State;
    static constexpr Leg<State> Plan[] = {
        {OnBombAttackPos, Pos::LeftRightPos, Side::Other, OnSupportOutPos, 0.7f},
        {OnSupportOutPos, Pos::ChangeDirPos, Side::Same, OnChangeDirPos, 1},
        {OnBehindAttackPos, Pos::ChangeDirPos, Side::Same, OnChangeDirPos, 1},
        {OnChangeDirPos, Pos::GunAttackPos, Side::Other, OnAttackPos, 1}};
    State& state = life_->currentState;
    SetTempRotaSpeed(90, 10);
    if (FollowPlan(Plan, state)) {
        if (state == OnSupportOutPos) startRoutine(StartSpawnBot());
    } else if (state == OnAttackPos && Reached(25)) {
        startRoutine(Attack());
    } else if (state == ToTarget && Reached(40)) {
        FlyTo(Pos::BehindAfterAttackPos, Side::Other);
        state = OnBehindAttackPos;
    }
}

void VornK29Move_script::StateAction() {
    FollowSpeedCurve();
    if (life_->currentState == State::Hovering) tempRotaSpeed = 2 * rotaSpeed;
    Fly({.pitchSpeed = 1.2f, .pitch = speedCurve.ValueAtEndKey() - tempMoveSpeed});
}

Routine VornK29Move_script::Attack() {
    life_->currentState = State::Hovering;
    FlyToTarget(15);
    EaseSpeedTo(3, 2);
    Show(runSignal);
    co_await seconds(3);
    co_await Burst{
        .lead = 0.3f, .tail = 0.85f, .muzzle = muzzleMG2efect, .impact = bulletHitEffect, .impactHeight = -2}
        .Fire(botNet);
    co_await Salvo{.rocket = rocketSource,
                   .points = rocketStartPos,
                   .count = 2,
                   .lead = 0.5f,
                   .gap = 0.5f,
                   .kind = RocketMove::ObjectType::SnakeRoket,
                   .facesTarget = true}
        .Fire(botNet);
    if (IsDead()) co_return;
    life_->currentState = State::ToTarget;
    des.ResetStartTime();
    EaseSpeedTo(moveSpeed, 1);
    co_await seconds(1);
    co_await Burst{.lead = 0.3f, .tail = 1.5f, .muzzle = muzzleMG1efect, .impact = bulletHitEffect}.Fire(
        botNet);
    Hide(runSignal);
}

void VornK29Move_script::OnDead(bool byGun) {
    for (auto& part : {muzzleMG1efect, muzzleMG2efect, runSignal}) Hide(part);
    Base::OnDead(byGun);
}

}
