#include "battle/enemies/squads/RiderCars.h"
#include "battle/enemies/shared/BotNetwork.h"
#include "battle/enemies/shared/EnemyHealth.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/squads/RocketHeavies.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(Xe_SDHFZ222Move);
REGISTER_COMPONENT(Xe_SDHFZ222Effect);
REGISTER_COMPONENT(FragmentShieldScript);
REGISTER_COMPONENT(BlueOnATVMove);
REGISTER_COMPONENT(OshkoshMATVSpawmBot);
REGISTER_COMPONENT(OshkoshMATVMove);
REGISTER_COMPONENT(OshkoshMATVEffect);

// So far behind something, as the player sees it, and on the ground.
static Ref<BotNetwork> SetDownBehind(const Ref<BotSpawnConfig>& entry, Vec3 cover, float metres) {
    Vec3 place = GetPosBetween2Point(cover, Player()->position(), -metres, 0, 0);
    if (!FindPosOnNav(place, 5, place)) place = cover;
    auto rider = Cargo::Spawn(entry, place);
    if (rider) rider->object()->setPosition(place);
    return rider;
}

// ---- the scout

void Xe_SDHFZ222Move::onActivated() {
    Base::onActivated();
    rotaTurretSc->SetRotaSpeed(45, 45);
    Listen(rotaTurretSc->OnRotaDone, {this, &Self::OnRotaDone});
    Listen(botNet->health->OffWeakPoint, {this, &Self::OnWeakPointOff});
}

void Xe_SDHFZ222Move::OnBotStoped() {
    Base::OnBotStoped();
    life_->hpOfCurrentTurn = HealthShare();
    if (life_->hpOfCurrentTurn <= 0.5f)
        startRoutine(SpinAndGoOn());
    else
        rotaTurretSc->RotaAllPartToTarGet(target);
}

Routine Xe_SDHFZ222Move::SpinAndGoOn() {
    Hide(gunMuzzle);
    Hide(muzzleBigGun);
    float angle = float(random().range(110, 160) * (random().range(0, 2) ? 1 : -1));
    co_await Skid(object()->position() + euler(0, angle, 0) * object()->forward() * 5.f, 0.8f);
    if (IsDead()) co_return;
    SetBotMove();
    rotaTurretSc->SetRotaSpeed(100, 100);
    rotaTurretSc->RotaAllPartToTarGet(target);
}

void Xe_SDHFZ222Move::OnRotaDone() {
    if (IsDead()) return;
    float health = life_->hpOfCurrentTurn;
    life_->countTimeAttack += 2 * FrameTime();
    bool isHeavy = health < 0.5f ? life_->countAttack % 2 == 1 : health < 0.8f;
    int ticks = int(life_->countTimeAttack / attackRate);
    if (std::exchange(life_->countAttack, ticks) != ticks)
        Gun((isHeavy ? 1.2f : 1) * (health < 0.3f ? 1.5f : 1)).Hit(botNet);
    bool isOver = health > 0.5f && life_->countTimeAttack > attackTime;
    Show(gunMuzzle, !isHeavy && !isOver);
    Show(muzzleBigGun, isHeavy && !isOver);
    if (!isOver) return;
    life_->countTimeAttack = 0;
    life_->countAttack = 0;
    rotaTurretSc->ReturnTurretYToBase();
    SetBotMove();
}

void Xe_SDHFZ222Move::OnWeakPointOff(Ref<SceneObject> broken) {
    auto weakPoints = botNet->health->GetWeaknesses();
    for (int i = 0; i < weakPoints.size(); ++i)
        if (weakPoints[i]->object() == broken.get()) Show(listWeakPointBreak[i]);
    SpawmExplosion(explosionWeakPoint, Stats()->health / 10, 5, broken->position(), false, botNet->Id());
}

void Xe_SDHFZ222Move::OnDead(bool byGun) {
    Base::OnDead(byGun);
    Hide(muzzleBigGun);
    float toPlayer = GetAngleOfTwoPoinY(object()->position(), Player()->position());
    Tween::rotation(*object(), {Axis::Y, toPlayer + 90}, 1).ease(Ease::InOutSine);
    startRoutine(SpawmFragmentShields());
}

Routine Xe_SDHFZ222Move::SpawmFragmentShields() {
    co_await seconds(3);
    auto riders = Cargo::Of(botNet, 0), plates = Cargo::Of(botNet, 1);
    auto shields = std::vector<Rider>();
    for (int i = 0; i < FragmentShields.size() && !plates.isEmpty(); ++i) {
        Vec3 place = FragmentShields[i]->position();
        FindPosOnNav(place, 5, place);
        auto shield = Cargo::Spawn(plates.first(), place);
        if (!shield) continue;
        shield->object()->setPosition(place);
        shield->object()->setRotation(FragmentShields[i]->rotation());
        shield->object()->get<FragmentShieldScript>()->ShowFragmentShield(i);
        shields.emplace_back(shield);
    }
    if (shields.size() < 2) co_return Cargo::Credit(riders);
    auto rider = riders.isEmpty() ? nullptr
                                  : SetDownBehind(riders.first(), shields[1].botNet->object()->position(), 4);
    if (auto move = rider ? rider->object()->get<RamboSDHFZMove>() : nullptr) move->SetMovePos(shields);
}

// ---- its shields

void FragmentShieldScript::onActivated() {
    Base::onActivated();
    Listen(botNet->IsDead, {this, &Self::OnBotDead});
}

void FragmentShieldScript::ShowFragmentShield(int inputType) {
    for (int i = 0; i < listFragment.size(); ++i) Show(listFragment[i], i == inputType);
}

void FragmentShieldScript::OnBotDead(bool isDead) {
    if (!isDead) return;
    SpawmHarmlessExplosion(explosionSource, object()->position());
    ShowFragmentShield(-1);
    Show(Step2);
}

// ---- the door gunner

void BlueOnATVMove::onActivated() {
    Base::onActivated();
    Listen(botNet->IsDead, {this, &Self::OnDead});
}

Routine BlueOnATVMove::AimAndFire() {
    float delay = life_->isPhase2 ? 0.1f : 0.5f;
    for (float left = delay; left > 0 && !IsDead(); left -= FrameTime()) {
        RotaToTarget(*weaponRoot, Player()->position(), 180 / delay);
        co_await nextFrame();
    }
    if (!IsDead()) FireBazoka();
}

void BlueOnATVMove::FireBazoka() {
    Salvo{.rocket = rocketSource, .points = {muzzle}}.Launch(botNet, 0);
    if (!life_->isPhase2) Tween::localRotation(*weaponRoot, Vec3(0), 1.5f);
}

void BlueOnATVMove::OnDead(bool isDead) {
    if (!isDead) return;
    object()->setParent(nullptr);
    Vec3 out = object()->position() + object()->forward() * 1.5f;
    FindPosOnNav(out, 5, out);
    Tween::position(*weaponRoot, out + Up * 0.2f, 0.5f);
    Tween::localRotation(*weaponRoot, {85, 0, 0}, 0.5f);
}

// ---- the seats

void OshkoshMATVSpawmBot::SpawmBot() {
    auto entries = Cargo::Of(botNet, 1);
    for (int i = 0; i < entries.size(); ++i) {
        auto seat = BotStartPos[i % BotStartPos.size()];
        if (auto soldier = Cargo::Spawn(entries[i], seat->position(), seat.get()))
            riders.list.emplace_back(soldier).SitOnBoat(overrideController);
    }
}

Routine OshkoshMATVSpawmBot::JumpOut(Action<void()> done) {
    auto first = riders, rest = Riders();
    while (first.list.size() > 2) {
        rest.list.push_back(first.list.back());
        first.list.pop_back();
    }
    first.JumpOut(*this);
    co_await seconds(0.7f);
    rest.JumpOut(*this);
    co_await seconds(1.7f);
    done();
    CleanListBot();
}

// ---- the armoured truck

void OshkoshMATVMove::onActivated() {
    Base::onActivated();
    Listen(rotaTurretSc->OnRotaDone, {this, &Self::OnRotaDone});
    Listen(botNet->health->OffWeakPoint, {this, &Self::OnWeakPointBreak});
    SetUpLate([this] { Stats()->BodyScaleDamage = 0.1f; });
}

void OshkoshMATVMove::OnWeakPointBreak(Ref<SceneObject>) {
    Stats()->BodyScaleDamage = 1;
    Show(weakPointBreak);
}

void OshkoshMATVMove::OnBotStoped() {
    vehicleAction.remove({this, &Self::CheckAngleAndFireRocket});
    SpawmBlue();
    startRoutine(SkidAndUnload());
}

Routine OshkoshMATVMove::SkidAndUnload() {
    if (!std::exchange(life_->SpawmBotOnTrunk, true)) {
        co_await Skid(target->position(), 1);
        if (IsDead()) co_return;
        spawmBotIdleOnVehicle->BotJumpOut();
    }
    rotaTurretSc->RotaAllPartToTarGet(target);
    StartRotaOnStop();
    for (int side : {0, 1})
        if (auto gunner = Gunner(side)) gunner->SetPhase2(HealthShare() <= 0.5f);
}

void OshkoshMATVMove::OnRotaDone() {
    if (IsDead()) return;
    life_->isPhase2 = HealthShare() < 0.5f;
    life_->CountTakeDame += FrameTime();
    if (life_->CountTakeDame > (life_->isPhase2 ? 1 : 0.5f)) {
        life_->CountTakeDame = 0;
        Gun(life_->isPhase2 ? 3 : 1).Hit(botNet);
    }
    life_->countTimeAttackGun += FrameTime();
    bool isOver = life_->countTimeAttackGun > timeAttackGun;
    Show(gunMuzzle, !life_->isPhase2 && !isOver);
    Show(gunMuzzleLowHP, life_->isPhase2 && !isOver);
    if (!isOver) return;
    life_->countTimeAttackGun = 0;
    rotaTurretSc->ReturnAllPartToBase();
    SetBotMove();
}

// However many of them fall, they count as one kill, with the truck.
void OshkoshMATVMove::SpawmBlue() {
    constexpr int TypeOfNoQuota = 999;
    auto entries = Cargo::Of(botNet, 0);
    for (auto& seat : BotsInCarPos) {
        if (entries.isEmpty() || seat->getBelow<BlueOnATVMove>()) continue;
        auto gunner = Cargo::Spawn(entries.first(), seat->position(), seat.get());
        if (!gunner) continue;
        gunner->Stats()->Type = TypeOfNoQuota;
        gunner->object()->setLocalPosition(Vec3(0));
        gunner->object()->setLocalRotation(NoRotation);
    }
}

Ref<BlueOnATVMove> OshkoshMATVMove::Gunner(int side) const {
    return BotsInCarPos[side]->getBelow<BlueOnATVMove>();
}

void OshkoshMATVMove::StartRotaOnMove() {
    Base::StartRotaOnMove();
    callLater({this, &Self::WatchDoors}, 1);
}

void OshkoshMATVMove::WatchDoors() {
    Action<void()> step{this, &Self::CheckAngleAndFireRocket};
    if (!IsDead() && (Gunner(0) || Gunner(1)) && !vehicleAction.has(step)) vehicleAction.add(step);
}

void OshkoshMATVMove::CheckAngleAndFireRocket() {
    life_->countTimeBlueFire += FrameTime();
    float toLeft = GetAngleYOfDirAndPoin(*object(), target->position());
    if (std::abs(toLeft) <= 60 || std::abs(toLeft) >= 120 ||
        (life_->isPhase2 && life_->countTimeBlueFire <= 1))
        return;
    life_->countTimeBlueFire = 0;
    startRoutine(SetBotDoorFire(toLeft < 0 ? 0 : 1));
    if (!life_->isPhase2) vehicleAction.remove({this, &Self::CheckAngleAndFireRocket});
}

Routine OshkoshMATVMove::SetBotDoorFire(int side) {
    Tween::localRotation(*DoorTrans[side], {0, side == 0 ? -120.f : 120.f, 0}, 0.3f);
    co_await seconds(0.4f);
    if (auto gunner = Gunner(side)) gunner->SpawmBazoka();
    co_await seconds(1);
    for (auto& door : DoorTrans) Tween::localRotation(*door, Vec3(0), 0.5f);
}

void OshkoshMATVMove::BreakDoorOnLowHeal() {
    for (auto& door : DoorTrans) {
        if (door->isSelfActive()) SpawmHarmlessExplosion(explosionSource, door->position());
        Hide(door);
    }
}

void OshkoshMATVMove::OnDead(bool byGun) {
    Base::OnDead(byGun);
    Hide(gunMuzzleLowHP);
    Riders::KillOn(BotsInCarPos);
    startRoutine(MoveRamboOnMap());
}

Routine OshkoshMATVMove::MoveRamboOnMap() {
    auto entries = Cargo::Of(botNet, 0);
    co_await seconds(2);
    if (entries.size() > 1 && SetDownBehind(entries[1], object()->position(), 5)) entries.removeAt(1);
    Cargo::Credit(entries);
}

void OshkoshMATVEffect::CheckHp() {
    Base::CheckHp();
    if (!IsDead() && HealthShare() <= 0.5f) moveScript->BreakDoorOnLowHeal();
}

void OshkoshMATVEffect::MoveScriptDead(bool byGun) {
    Base::MoveScriptDead(byGun);
    callLater({this, &Self::BurnOut}, 7);
}

void OshkoshMATVEffect::BurnOut() { HeliExplosion(); }

}
