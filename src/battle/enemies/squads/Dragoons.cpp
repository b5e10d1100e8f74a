/*
 * Runs a group of troop carriers from arrival to the last one's death. Init brings the cars and
 * hands each a reference to the group, through which a dying car reaches HaveChilDead; that
 * strengthens the living or ends the group. A car's first stop starts Unload, and once the
 * soldiers are out OnSpawmBotDone sends it off and arms it. From then on onFrame counts the wait
 * and TakeTurn chooses gun or rockets. An enabled recoverHP doubles as the mark that a teammate
 * has died.
 */
#include "battle/enemies/squads/Dragoons.h"
#include "battle/enemies/shared/PreventPlayerRocket.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/session/BotNetwork.h"
#include "engine/motion/Tween.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(SherpaRWSCamoSpawmBot);
REGISTER_COMPONENT(SherpaRWSCamoMove);
REGISTER_COMPONENT(SherpaRWSCamoEffect);
REGISTER_COMPONENT(SherpaRWSCamoDuoMove);

Routine SherpaRWSCamoSpawmBot::SpawmBotCoroutine(Action<void()> done) {
    for (int i = 0; i < listBotID.size() && !IsDead(); ++i) {
        // Exits repeat in order: with two, soldiers 0 to 3 use 0, 1, 0, 1. The list must not be
        // empty if there are soldiers.
        spawmPos = listSpawmBot[i % listSpawmBot.size()];
        co_await LetOut(listBotID[i]);
    }
    botSpawmed = true;
    if (!IsDead()) done();
}

// ---- one carrier

void SherpaRWSCamoMove::onActivated() {
    Base::onActivated();
    // Neither this nor the damage scale lies in life_, so a life in which a teammate died would
    // leave both changed for the next.
    recoverHP->setEnabled(false);
    botNet->totalDamageScale = 1;
}

void SherpaRWSCamoMove::InitVehical() {
    Base::InitVehical();
    if (preventPlayerRocket) preventPlayerRocket->SetDelayTime(15);
}

void SherpaRWSCamoMove::OnDead(bool byGun) {
    Base::OnDead(byGun);
    if (auto duo = life_->SherpaRWSCamoGroup) duo->HaveChilDead();
}

void SherpaRWSCamoMove::OnBotStoped() {
    Base::OnBotStoped();
    // The first stop starts the unloading, stops during it do nothing, and later ones open the
    // turns that TakeTurn counts.
    if (spawmBotBaseSc->botSpawmed)
        life_->OnBotStop = true;
    else if (!std::exchange(life_->isUnloading, true))
        startRoutine(Unload());
}

Routine SherpaRWSCamoMove::Unload() {
    co_await Skid(target->position(), 1.3f);
    if (IsDead()) co_return;
    SetDrift(false);
    Park();
    SetDoor(true);
    spawmBotBaseSc->SpawmBot([this] { startRoutine(OnSpawmBotDone()); });
}

Routine SherpaRWSCamoMove::OnSpawmBotDone() {
    co_await Unpark();
    if (IsDead()) co_return;
    SetBotMove();
    SetDoor(false);
    life_->isArmed = true;
}

void SherpaRWSCamoMove::SetDoor(bool open) {
    for (int i = 0; i < Door.size(); ++i) {
        Tween::cancelAll(*Door[i]);
        Tween::localRotation(*Door[i], {0, !open ? 0.f : i == 0 ? 90.f : -90.f, 0}, 0.5f);
    }
}

void SherpaRWSCamoMove::onFrame() {
    Base::onFrame();
    if (IsDead() || !life_->isArmed ||
        !CheckDistance(object()->position(), target->position(), distanceAttackGun))
        return;
    life_->countGunDelayAttack += FrameTime();
    // The turret steps only once the wait is full, and a visible muzzle holds back the next turn.
    if (life_->countGunDelayAttack >= gunDelayAttackTurn && rotaTurretSc->Step(target->position()) &&
        !gunMuzzle->isSelfActive())
        TakeTurn();
}

// A burst from a stop shows only after a second, so the three turns there come in three frames.
void SherpaRWSCamoMove::TakeTurn() {
    // On the move the gun fires only with recoverHP enabled. At a stop each turn then just
    // restarts the wait; without it the count stays full until a burst ends.
    bool recovers = recoverHP->isEnabled();
    if (!life_->OnBotStop) {
        if (recovers) startRoutine(StartAttackGun(0));
        return;
    }
    if (recovers)
        life_->countGunDelayAttack = 0;
    else
        startRoutine(StartAttackGun(1));
    if (++life_->attackTime < 3) return;
    life_->attackTime = 0;
    life_->OnBotStop = false;
    startRoutine(StartAttackRocket());
    startRoutine(SetBotMoveDelay(2));
}

Routine SherpaRWSCamoMove::StartAttackGun(float delay) {
    if (delay > 0) co_await seconds(delay);
    // The factor is 1 before a teammate's death; afterwards it is 2 in about one burst of five,
    // else 1.5.
    Burst burst = Gun(!recoverHP->isEnabled() ? 1 : random().range(0.f, 1.f) <= 0.2f ? 2 : 1.5f);
    burst.lead = burst.tail = 0.5f;
    co_await burst.Fire(botNet);
    life_->countGunDelayAttack = 0;
}

Routine SherpaRWSCamoMove::StartAttackRocket() {
    int loops = recoverHP->isEnabled() ? 2 : 1;
    // With four launch points a normal attack is one salvo of 2; with recoverHP enabled it is two
    // salvos of 4.
    Salvo salvo{.rocket = rocketSource,
                .points = rocketLanchsPos,
                .count = std::min(2 * loops, rocketLanchsPos.size()),
                .gap = 0.1f,
                .kind = RocketKind::CurveRocket};
    while (loops-- > 0) {
        co_await salvo.Fire(botNet);
        co_await seconds(0.5f);
    }
}

void SherpaRWSCamoMove::SetOnTeammateDead() {
    recoverHP->setEnabled(true);
    if (preventPlayerRocket) {
        preventPlayerRocket->ResetDelayTime();
        preventPlayerRocket->SetDelayTime(7);
    }
    life_->attackTime = 0;
    moveSpeed = 13;
    botNet->totalDamageScale = 0.9f;
    if (life_->isArmed || !life_->isUnloading) SetBotMove();  // else it does when its men are out
}

// ---- all of them

void SherpaRWSCamoDuoMove::onActivated() {
    Base::onActivated();
    SetUpLate({this, &Self::Init});
}

void SherpaRWSCamoDuoMove::Init() {
    auto entries = Cargo::Of(botNet);
    for (int i = 0; i < entries.size(); ++i) {
        auto car = cars_->AddAtItsHouse(entries.first());
        if (!car) continue;
        car->object()->get<SherpaRWSCamoMove>()->SetGroup(Ref(this));
        Listen(car->SocketO_HealthChanged, [this](int) { cars_->PassDamageTo(botNet); });
    }
    // Set after the loop, when cars_ holds the cars that came.
    if (!entries.isEmpty()) botNet->Health = cars_->Health();
}

void SherpaRWSCamoDuoMove::HaveChilDead() {
    auto living = cars_->Living();
    for (auto& car : living) car->object()->get<SherpaRWSCamoMove>()->SetOnTeammateDead();
    if (living.isEmpty()) Group::End(botNet);
}

}
