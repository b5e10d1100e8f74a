/*
 * Brings a missile truck and two escort cars and drives their attacks. SpawmBot spawns them, then
 * gives out positions and partners; these lie in life_, which activation renews, so they must come
 * after the spawn. The first car to stop starts the circling of both; later stops go through Aim,
 * Hold and SetOut, while onFrame runs the gun or, once the weak point is gone, the ramming. The
 * truck launches when its turret reports OnRotaDone, then moves to its next position.
 */
#include "battle/enemies/squads/MissileEscort.h"
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/shared/Group.h"
#include "battle/enemies/shared/PreventPlayerRocket.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "core/RecordTables.h"
#include "engine/navigation/NavAgent.h"
#include "framework/util/Extensions.h"

namespace game {

using namespace TUtilities;

RECORDS(missileGroupRecords, UniversalMovePos, UniversalMapMove);
REGISTER_COMPONENT(SherpaRWSMove, OPERATION(SpawmRocket));
REGISTER_COMPONENT(SherpaRWSEffect);
REGISTER_COMPONENT(Xe_TruckUniversalMissileMove);
REGISTER_COMPONENT(Xe_Truck_UniversalMissileEffect);
REGISTER_COMPONENT(UniversalMissileGroup);

// ---- the escort car

void SherpaRWSMove::InitVehical() {
    Base::InitVehical();
    Stats()->BodyScaleDamage = 0.5f;
    Listen(botNet->health->OffWeakPoint, {this, &Self::OnWeakPointOff});
}

void SherpaRWSMove::onFrame() {
    Base::onFrame();
    if (IsDead() || !target) return;
    if (!life_->isHolding) RotaGunToTarGet();
    // Ramming waits for Drifted, so a car hit while circling finishes that first; a car without a
    // partner gets the flag at its first stop.
    if (life_->isBroken && life_->Drifted && !IsRamming()) {
        life_->isHolding = false;
        Hide(gunMuzzle);
        StartRam({.explosion = explosionSource});
    }
}

void SherpaRWSMove::SetPartner(const Ref<SherpaRWSMove>& partner) {
    life_->Car2 = partner;
    // Cars are used again, so the Ref alone could lead to a later life of Car2; HasPartner
    // compares this Id to tell.
    life_->partnersLife = partner->botNet->Id();
}

bool SherpaRWSMove::HasPartner() const {
    return life_->Car2 && life_->Car2->botNet->Id() == life_->partnersLife && !life_->Car2->IsDead();
}

void SherpaRWSMove::OnBotStoped() {
    if (IsDead()) return;
    // Both start in the same call, even if the partner is still driving. A broken car skips the
    // circle and can ram from then on.
    if (!life_->Drifted && !life_->isBroken && HasPartner()) {
        life_->Car2->OnCar2Stoped();
        return OnCar2Stoped();
    }
    EndDrift();
    Base::OnBotStoped();
    attackCoroutine = startRoutine(Aim());
}

// The flag is exchanged last, so it is set only when the circle does start; a second call returns
// here.
void SherpaRWSMove::OnCar2Stoped() {
    if (IsDead() || life_->Drifted || !botAgent->isEnabled() || std::exchange(life_->isDrifting, true))
        return;
    Halt();
    for (auto& wheel : {wheelLeftRotaY, wheelRightRotaY})
        if (wheel) wheel->setLocalEulerAngles({0, 27, 0});
    startRoutine(DriftAround());
}

// Nose inwards, round the point between the two.
Routine SherpaRWSMove::DriftAround() {
    SceneObject& car = *object();
    Vec3 centre = SetPosY(lerp(car.position(), life_->Car2->object()->position(), 0.5f), car.position().y);
    // At least 1, so the division below holds when both cars stand at one place. With a
    // tempMoveSpeed of 10, a radius of 30 gives 62 degrees a second; a radius of 10 would give 177
    // and is held at 80.
    float radius = std::max(distance(car.position(), centre), 1.f);
    float turnRate = std::min(tempMoveSpeed * 3 * RadiansToDegrees / radius + 5, 80.f);
    Show(SmokeDrift);
    for (float left = 10, edgesUntil = left; left > 0 && !IsDead(); left -= FrameTime()) {
        RotaToTarget(car, SetPosY(centre, car.position().y), 10 + turnRate);
        Vec3 spoke = car.position() - centre;
        // The spoke turned by this frame's angle, less the spoke itself, is the step along the
        // circle.
        movement = angleAxis(-turnRate * FrameTime(), Up) * spoke - spoke;
        Vec3 before = car.position(), ahead;
        // False at first, as edgesUntil equals left. A step that covers less than a third of its
        // length changes that: stuck with 8 seconds left, the car heads for a mesh point 60
        // degrees further round until 7.5 are left.
        if (left > edgesUntil &&
            FindPosOnNav(centre + angleAxis(-60, Up) * normalized(spoke) * radius, 5, ahead)) {
            EdgeTowards(*botAgent, ahead, length(movement));
        } else {
            botAgent->move(movement);
            if (distance(before, car.position()) < length(movement) / 3) edgesUntil = left - 0.5f;  // a rock
        }
        co_await nextFrame();
    }
    if (!IsDead()) co_await Skid(target->position(), 0.5f);
    EndDrift();
    SetBotMove();
}

void SherpaRWSMove::EndDrift() {
    life_->Drifted = true;
    SetDrift(false);
}

Routine SherpaRWSMove::Aim() {
    co_await seconds(0.5f);
    while (!IsDead() && !rotaTurretSc->Step(target->position())) co_await nextFrame();
    if (!IsDead()) startRoutine(Hold());
}

Routine SherpaRWSMove::Hold() {
    // For the next second onFrame leaves the turret alone.
    life_->isHolding = true;
    co_await seconds(1);
    Hide(gunMuzzle);
    life_->isHolding = false;
    SetOut();
}

void SherpaRWSMove::RotaGunToTarGet() {
    if (!CheckDistance(object()->position(), target->position(), distanceAttackGun)) return;
    // Counts only within range; StartAttackGun clears it when the burst is over, so the wait runs
    // from its end.
    life_->countGunDelayAttack += FrameTime();
    if (life_->countGunDelayAttack >= gunDelayAttackTurn) {
        if (rotaTurretSc->Step(target->position()) && !gunMuzzle->isSelfActive())
            startRoutine(StartAttackGun());
    } else if (!attackCoroutine) {
        SceneObject& turret = *rotaTurretSc->rotaPartY;
        // Each frame closes a part of what is left, 1/30 at 60 frames a second, so the turret
        // slows as it nears rest.
        turret.setLocalRotation(lerp(turret.localRotation(), NoRotation, 2 * FrameTime()));
    }
}

Routine SherpaRWSMove::StartAttackGun() {
    Burst burst = Gun();
    burst.lead = burst.tail = 1;
    co_await burst.Fire(botNet);
    life_->countGunDelayAttack = 0;
}

void SherpaRWSMove::OnWeakPointOff(Ref<SceneObject>) {
    Show(wp1B);
    life_->isBroken = true;
}

void SherpaRWSMove::SpawmRocket() {
    startRoutine(Salvo{.rocket = rocketSource,
                       .points = Shuffled(rocketLanchsPos),
                       .count = numberRocket,
                       .kind = RocketKind::SnakeRoket,
                       .speed = 35,
                       .turnSpeed = 150,
                       .lifetime = 10}
                     .Fire(botNet));
}

// ---- the truck

void Xe_TruckUniversalMissileMove::onActivated() {
    Base::onActivated();
    Listen(rotaTurretSc->OnRotaDone, {this, &Self::OnRotaToTargetDone});
    Listen(botNet->health->OffWeakPoint, {this, &Self::OnWeakPointOff});
}

void Xe_TruckUniversalMissileMove::OnBotStoped() {
    Base::OnBotStoped();
    Show(aimSignal);
    rotaTurretSc->RotaAllPartToPosAndStop(
        GetPosBetween2Point(object()->position(), target->position(), 40, 30, 0));
}

void Xe_TruckUniversalMissileMove::OnRotaToTargetDone() {
    if (IsDead()) return;
    Hide(aimSignal);
    // The count stops at the list's size: with three effects, the fourth salvo adds none.
    if (life_->salvos < SmokeEffect.size()) Show(SmokeEffect[life_->salvos++]);
    // Above 0.3 only tube 0 fires, with no offset; otherwise tubes 0, 1, 2 go 7, -7, 7 aside, so
    // neighbours part.
    if (HealthShare() > 0.3f)
        Launch(0, 0);
    else
        for (int tube = 0; tube < rocketLanchPos.size(); ++tube) Launch(tube, tube % 2 ? -7 : 7);
    StartRotaOnFire();
    startRoutine(ReturnAllPartToBaseDelay(1));
    startRoutine(SetBotMoveDelay(1, life_->positions.Next()));
}

void Xe_TruckUniversalMissileMove::Launch(int tube, float aside) {
    constexpr float Speed = 40;
    const Vec3 from = rocketLanchPos[tube]->position(), player = target->position();
    // Measured from the first tube for all of them. Half a circle over 80 metres is 80 * 1.571 =
    // 126 metres long, 3.14 seconds at a Speed of 40.
    const float far = distance(rocketLanchPos.first()->position(), player);
    // It lives as long as its half circle takes: from the farthest stops the usual life would end in the air.
    auto rocket = Salvo{.rocket = rocketSource,
                        .points = rocketLanchPos,
                        .kind = RocketKind::CurveRocket,
                        .speed = Speed,
                        .lifetime = far * 90 * DegreesToRadians / Speed}
                      .Launch(botNet, tube);
    if (auto flight = rocket ? rocket->get<RocketMove>() : nullptr)
        flight->SetListPos({from, GetPosBetween2Point(from, player, 0.35f * far, 0.45f * far, aside),
                            GetPosAroundTarget(*target, 0, 4, -1)});
}

Routine Xe_TruckUniversalMissileMove::ReturnAllPartToBaseDelay(float delay) {
    co_await seconds(delay);
    rotaTurretSc->ReturnAllPartToBase();
}

void Xe_TruckUniversalMissileMove::OnWeakPointOff(Ref<SceneObject>) {
    Show(turretGunDie);
    if (preventRocketScript) preventRocketScript->RemoveBotNetEvent();
}

// ---- the group

void UniversalMissileGroup::onActivated() {
    Base::onActivated();
    SetUpLate({this, &Self::SpawmBot});
}

Vec3 UniversalMissileGroup::GetPosOnMap(UniversalPosType type) const {
    if (ListMapMove && !ListMapMove.isEmpty())
        for (auto& entry : ListMapMove[GetCurrentMap(ListMapMove)].listPosMove)
            if (entry.PosType == type) return entry.pos;
    // Relies on the enum's order, in which the three spawn places come first. The index below
    // wraps: with four destinations, types 3 to 6 take 3, 0, 1, 2.
    bool isStart = type <= UniversalPosType::SpawmSherpaRWSPos2;
    auto points = isStart ? botNet->House->SpawnPoints : botNet->House->BotDestinations;
    return points.isEmpty() ? object()->position() : ToVector3(points[int(type) % points.size()]);
}

Ref<SceneObject> UniversalMissileGroup::Bring(int cargo, int index, UniversalPosType place) {
    auto entries = Cargo::Of(botNet, cargo);
    auto unit = index < entries.size() ? Cargo::Spawn(entries[index], GetPosOnMap(place)) : nullptr;
    if (!unit) return nullptr;
    unit->object()->setPosition(GetPosOnMap(place));
    return Ref(unit->object());
}

void UniversalMissileGroup::SpawmBot() {
    using enum UniversalPosType;
    const auto heavy = Bring(0, 0, SpawmTruckPos);
    // Each depends on the one before: without the truck no car comes, and without the first car no
    // second.
    const auto one = heavy ? Bring(1, 0, SpawmSherpaRWSPos1) : nullptr;
    const auto other = one ? Bring(1, 1, SpawmSherpaRWSPos2) : nullptr;
    const auto first = one ? one->get<SherpaRWSMove>() : nullptr;
    const auto second = other ? other->get<SherpaRWSMove>() : nullptr;
    if (auto truck = heavy ? heavy->get<Xe_TruckUniversalMissileMove>() : nullptr) {
        const Vec3 here = GetPosOnMap(SherpaRWSAttackPos1), there = GetPosOnMap(SherpaRWSAttackPos2);
        truck->SetAttackPos({GetPosOnMap(TruckAttackPos1), GetPosOnMap(TruckAttackPos2)});
        // Opposite orders keep the two cars from making for the same position.
        if (first) first->SetAttackPos({here, there});
        if (second) second->SetAttackPos({there, here});
    }
    if (first && second) {
        second->SetPartner(first);
        first->SetPartner(second);
    }
    Group::End(botNet);
}

}
