/*
 * Controls the wagons of a train, which open fire or unload soldiers when the train stops and
 * cease when it starts. A turret reports that it is on target, and the wagon turns those reports
 * into timed attacks. Troop wagons open the doors on the player's side, send out a column and put
 * soldiers on the roof. Death swaps the live body for the wreck, and derived wagons add their own
 * clean-up to that step.
 */
#include "battle/enemies/train/TrainWagons.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/train/TrainRiders.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"

namespace game {

REGISTER_COMPONENT(TrainWagonsBase);
REGISTER_COMPONENT(TurretWagon);
REGISTER_COMPONENT(Train_WagonsMachineGun);
REGISTER_COMPONENT(Train_WagonsRocket);
REGISTER_COMPONENT(WagonsSpawmBot);
REGISTER_COMPONENT(Train_WagonsSpawmBot);

static bool PlayerIsOnRightOf(const SceneObject& wagon) {
    auto player = TUtilities::Player();
    // Without a player the right side is taken, so callers always get a usable side.
    return !player || TUtilities::IsRight(wagon, *player);
}

void TrainWagonsBase::onActivated() {
    Base::onActivated();
    // A wagon that comes back into use may still show its wreck, so both bodies are set each time.
    Show(LiveBody);
    Hide(DeadBody);
    Listen(botNet->IsDead, {this, &Self::OnIsDead});
    SetUpLate({this, &Self::InitValue});
}

void TrainWagonsBase::OnIsDead(bool isDead) {
    if (isDead) OnBotDead();
}

void TrainWagonsBase::OnBotDead() {
    Show(DeadBody);
    Hide(LiveBody);
}

void TrainWagonsBase::SetBotDead() {
    // Detached first, so that the dead wagon no longer hangs on the moving train.
    object()->setParent(nullptr);
    TUtilities::ForceKill(botNet, true);
}

void TrainWagonsBase::HidenBot() {
    object()->setParent(nullptr);
    PutAway();
}

// ---- with a turret

void TurretWagon::onActivated() {
    Base::onActivated();
    Listen(rotaTurret->OnRotaDone, {this, &Self::OnRotaDone});
    // Starts full, so the first attack comes as soon as the turret is on target rather than after
    // a whole delay.
    countTimeAttack_ = timeDelayAttack;
    isAttacking_ = false;
}

void TurretWagon::OnTrainStop() { rotaTurret->RotaAllPartToTarGet(TUtilities::Player()); }

void TurretWagon::OnTrainStart() { rotaTurret->StopRota(); }

void TurretWagon::OnBotDead() {
    Base::OnBotDead();
    rotaTurret->StopRota();
}

void TurretWagon::OnRotaDone() {
    // Adds one frame for each report, so time counts only while the turret reports being on
    // target.
    countTimeAttack_ += FrameTime();
    if (countTimeAttack_ > timeDelayAttack && !isAttacking_) startRoutine(Attack());
}

Routine TurretWagon::Attack() {
    isAttacking_ = true;
    co_await Fire();
    isAttacking_ = false;
    // Reset after firing, so the delay runs from the end of an attack and not from its start.
    countTimeAttack_ = 0;
}

Routine Train_WagonsMachineGun::Fire() {
    return Burst{.hits = Shots, .gap = timeAttack / Shots, .muzzle = Muzzle, .impact = bulletHitEffect}.Fire(
        botNet);
}

Routine Train_WagonsRocket::Fire() {
    const Salvo salvo{.rocket = rocketSource,
                      .points = {rocketStartPos.first()},
                      .kind = RocketKind::SnakeRoket,
                      .speed = 35};
    for (int shot = 0; shot < Shots && !IsDead(); ++shot) {
        // The wait comes before each rocket: with a timeAttack of 2 and 4 Shots they would leave
        // at 0.5, 1, 1.5 and 2 seconds. Death is tested again after it.
        co_await seconds(timeAttack / Shots);
        if (!IsDead()) salvo.Launch(botNet, 0);
    }
}

// ---- its soldiers

constexpr int OnRoof = 0, Column = 1;  // items of the cargo

float WagonsSpawmBot::DelayOf(int cargoItem) const {
    auto cargo = Stats()->CarryAttributes;
    // No cargo, or one too short for this item, means no delay.
    return cargo && cargoItem < cargo.size() ? cargo[cargoItem]->Time : 0;
}

void WagonsSpawmBot::Init() { listBotID = Cargo::Of(botNet, Column); }

Routine WagonsSpawmBot::SpawmBotCoroutine(Action<void()> done) {
    // Chosen at each call, as the player may have changed sides since the last stop. A wagon with
    // a single point uses that for both sides.
    spawmPos = SpawmPosList[SpawmPosList.size() > 1 && !PlayerIsOnRightOf(*object()) ? 1 : 0];
    if (!listBotID.isEmpty()) co_await seconds(DelayOf(Column));
    co_await Base::SpawmBotCoroutine(std::move(done));
}

// They are not counted among those who have left: the column would lack as many kills at the wagon's death.
Routine WagonsSpawmBot::PutOnRoof() {
    co_await seconds(DelayOf(OnRoof));
    auto entries = Cargo::Of(botNet, OnRoof);
    // Two at most: the first goes to the front, the second to the back. Death of the wagon in the
    // meantime stops the rest.
    for (int i = 0; i < std::min(entries.size(), 2) && !IsDead(); ++i) {
        // Spawned as a child of the wagon, because SetBotPos places him in local coordinates.
        auto soldier = Cargo::Spawn(entries[i], object()->position(), object());
        auto rider = soldier ? soldier->object()->get<BotOnTrainBase>() : nullptr;
        if (!rider) continue;
        rider->SetBotPos(ListPosBotOnWagons, false, i == 0);
        life_->listBotOnTrain.emplace_back(soldier);
    }
}

void WagonsSpawmBot::HidenBotOnWagons() {
    for (auto& rider : life_->listBotOnTrain)
        if (rider.IsAlive()) rider.botNet->object()->get<BotOnTrainBase>()->HidenBot();
}

// Those on the roof would go into the pool with the wreck, alive.
void WagonsSpawmBot::OnDead(bool dead) {
    Base::OnDead(dead);
    for (auto& rider : life_->listBotOnTrain)
        if (dead && rider.IsAlive()) rider.Kill();
}

// ---- with troops

void Train_WagonsSpawmBot::InitValue() {
    // With five entries in ListWagons, bravery 1 and 2 both give body 1, 3 gives 2, and 4 or more
    // gives 3.
    int body = std::max(1, std::clamp(int(Stats()->bravery), 1, std::max(ListWagons.size() - 1, 1)) - 1);
    for (int i = 0; i < ListWagons.size(); ++i) Show(ListWagons[i], i == body);
    for (auto& collider : listCollider) collider->setEnabled(body != 0);
}

void Train_WagonsSpawmBot::SetDoor(bool isOpen) {
    // The two leaves of a side slide apart along z, one to 1.3 and the other to -1.3, so each list
    // needs two entries.
    auto leaves = PlayerIsOnRightOf(*object()) ? DoorRight : DoorLeft;
    float way = isOpen ? 1.3f : 0;
    Tween::localPosition(*leaves[0], {Axis::Z, way}, 0.5f);
    Tween::localPosition(*leaves[1], {Axis::Z, -way}, 0.5f);
}

void Train_WagonsSpawmBot::OnTrainStop() {
    SetDoor(true);
    wagonsSpawmBot->SpawmBot(nullptr);
    wagonsSpawmBot->SpawmBotOnWagons();
}

void Train_WagonsSpawmBot::OnTrainStart() {
    SetDoor(false);
    // Waits as long as the doors take to close before the soldiers on the roof are put away.
    callLater({wagonsSpawmBot, &WagonsSpawmBot::HidenBotOnWagons}, 0.5f);
}

void Train_WagonsSpawmBot::OnBotDead() {
    Base::OnBotDead();
    TUtilities::SpawnHarmlessExplosion(explosionSource, explosionPos->position());
}

}
