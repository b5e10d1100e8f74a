/*
 * Lets a car be knocked out and come back instead of dying, and joins several such cars into one
 * enemy. A car's real health is worked out from how far its hub has fallen below tempHp; the
 * health message brings each change, and a value below zero starts Recover if the car has a group.
 * The group hands itself to its cars, sums up their health five times a second and ends when none
 * of them fights. A car tells the group when it goes out and when it returns, so that the bonus
 * effects of the others follow.
 */
#include "battle/enemies/squads/WheeledGuns.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(PanhardAML90Move, OPERATION(SetOverLoad), OPERATION(ResetNumberOfRocketGet));
REGISTER_COMPONENT(PanhardAML90Effect);
REGISTER_COMPONENT(PanhardAMLGroup);
REGISTER_COMPONENT(PanhardAMLHealBar);

// Rounds up, so that a small share still counts: 0.01 of 50 gives 1, not 0.
static int ShareOf(int health, float share) { return int(std::ceil(share * float(health))); }

// ---- one car

void PanhardAML90Move::onActivated() {
    Base::onActivated();
    // Recover sets this to 0 and leaves it so if the car dies meanwhile; a new life has to start
    // from 1 again.
    botNet->totalDamageScale = 1;
}

void PanhardAML90Move::InitVehical() {
    Base::InitVehical();
    life_->HpOfLive = Stats()->health;
    SetRealHealth(life_->HpOfLive);
    Listen(botNet->SocketO_HealthChanged, {this, &Self::GetCurrentDamageGet});
    Listen(botNet->SocketO_OnIsTargetOfRocket, [this](Ref<SceneObject>) { ++life_->numberOfRocketGet; });
    startRoutine(RepairItself());
}

void PanhardAML90Move::OnDead(bool byGun) {
    Base::OnDead(byGun);
    SetEffectBonus(false);
    Hide(StepRecover);
}

void PanhardAML90Move::SetBotMove(std::optional<Vec3> to) {
    if (!life_->OnRecover) Base::SetBotMove(to);
}

bool PanhardAML90Move::HasBonus() const { return life_->group && life_->group->GetBonusRecoverBassic(); }

void PanhardAML90Move::SetEffectBonus(bool setValue) {
    for (auto& effect : BonusDamageEffect) Show(effect, setValue);
}

void PanhardAML90Move::SetOverLoad() {
    StopVehical();
    attackCoroutine = startRoutine(Overload());
}

Routine PanhardAML90Move::Overload() {
    co_await seconds(overloadTime);
    if (!IsDead()) SetBotAffterAttack();
}

void PanhardAML90Move::SetRealHealth(int health) {
    life_->CurentHP = health;
    // With 400 left of 1000, the hub holds 9,999,400. GetCurrentDamageGet and the heal bar undo
    // the same sum, so the three have to change together.
    botNet->Health = tempHp - life_->HpOfLive + health;
}

void PanhardAML90Move::GetCurrentDamageGet(int) {
    int real = botNet->Health - tempHp + life_->HpOfLive;
    life_->CurentHP = life_->OnRecover ? 0 : std::max(real, 0);
    // Exactly zero is not yet a knock-out. A car that is already out, or whose whole reserve is
    // spent, goes no further either.
    if (real >= 0 || life_->OnRecover || botNet->Health <= 0 || IsDead()) return;
    if (life_->group)
        startRoutine(Recover());
    else
        Group::End(botNet);
}

// What it repairs comes from a pool of two fifths of its health. The pool also drains, to no use, while the
// car is knocked out. Three missiles that lock on stop the repair for twenty seconds.
Routine PanhardAML90Move::RepairItself() {
    int blockedFor = 0, repairs = 0;
    for (int pool = ShareOf(life_->HpOfLive, 0.4f); pool > 0;) {
        co_await seconds(1);
        if (IsDead()) break;
        int missing = life_->HpOfLive - life_->CurentHP;
        if (life_->numberOfRocketGet >= 3) {
            // The block ends by forgetting every lock-on, also those that came while it lasted.
            if (++blockedFor == 20) life_->numberOfRocketGet = blockedFor = 0;
        } else if (missing > 0) {
            if (++repairs % 3 == 0) ShowEffect(recoverEffect, rotaTurret->position());
            // For 1000 health the pool is 400, and a second mends 10, or 30 while a car of the
            // group is out. Taking the least of the three keeps the pool from falling below zero
            // and the health from passing its full value.
            int heal = std::min({ShareOf(life_->HpOfLive, HasBonus() ? 0.03f : 0.01f), pool, missing});
            pool -= heal;
            if (!life_->OnRecover) SetRealHealth(life_->CurentHP + heal);
        }
    }
}

Routine PanhardAML90Move::Recover() {
    life_->OnRecover = true;
    // The flag must be set before this call, as the group asks each car for it when it shares out
    // the bonus.
    life_->group->OnAChilRecover();
    SpawnHarmlessExplosion(ExplosionEffect, rotaTurret->position() - Up * 2.f);
    StopVehical();
    Show(StepRecover);
    Hide(Vehicalbody);
    Hide(EffectFire);
    iconRecoverProgress->lookAt(target->position());
    botNet->totalDamageScale = 0;
    for (int second = 0;; ++second) {
        if (IsDead()) co_return;
        if (!life_->group->GetRecover()) co_return Group::End(botNet);
        // Comes after the two exits above, so a death or the end of the group in the last second
        // still counts.
        if (second == timeRecover) break;
        iconRecoverProgress->setLocalScale({float(second + 1) / float(timeRecover), 1, 1});
        co_await seconds(1);
        life_->CurentHP += ShareOf(life_->HpOfLive, hpOnRecoverDone / float(timeRecover));
    }
    // The parts added each second are rounded up: for 1000 health 34 a second, 510 after 15. Here
    // the exact 500 is set, and with it the hub's Health, which the loop leaves alone.
    SetRealHealth(ShareOf(life_->HpOfLive, hpOnRecoverDone));
    life_->OnRecover = false;
    life_->group->OnAChilRecover();
    Hide(StepRecover);
    Show(Vehicalbody);
    botNet->totalDamageScale = 1;
    SetBotAffterAttack();
}

// ---- the squad

void PanhardAMLGroup::onActivated() {
    Base::onActivated();
    startRoutine(Lead());
}

Routine PanhardAMLGroup::Lead() {
    co_await seconds(SetUpDelay);
    // A car needs its group before its first knock-out, which would otherwise end it.
    for (auto& entry : Cargo::Of(botNet))
        if (auto car = cars_->AddAtItsHouse(entry))
            car->object()->get<PanhardAML90Move>()->SetGroup(Ref(this));
    for (;;) {
        co_await seconds(0.2f);
        if (IsDead() || !GetRecover()) break;
        SetHP();
    }
}

std::vector<Ref<PanhardAML90Move>> PanhardAMLGroup::Cars() const {
    std::vector<Ref<PanhardAML90Move>> cars;
    for (auto& car : cars_->Living()) cars.push_back(car->object()->get<PanhardAML90Move>());
    return cars;
}

void PanhardAMLGroup::SetHP() {
    // Built anew from the cars each time; one that is knocked out adds just what it has recovered
    // so far.
    botNet->Health = 0;
    for (auto& car : Cars()) botNet->Health += car->GetCurrentHeal();
    botNet->SocketO_HealthChanged->Publish(botNet->Health);
}

// More than a question: with no car left to fight it ends the group. A squad without living cars
// gets the same answer.
bool PanhardAMLGroup::GetRecover() {
    bool anyFights = std::ranges::any_of(Cars(), [](auto& car) { return !car->IsRecovering(); });
    if (!anyFights) Group::End(botNet);
    return anyFights;
}

bool PanhardAMLGroup::GetBonusRecoverBassic() const {
    return std::ranges::any_of(Cars(), [](auto& car) { return car->IsRecovering(); });
}

void PanhardAMLGroup::OnAChilRecover() {
    // Worked out once, ahead of the loop. With one of three cars out, the other two show the
    // effect and the one that is out does not.
    for (bool anyIsOut = GetBonusRecoverBassic(); auto& car : Cars())
        car->SetEffectBonus(anyIsOut && !car->IsRecovering());
}

Routine PanhardAMLHealBar::Init() {
    co_await Base::Init();
    maxHp = float(botNet->Stats()->health);
    SetCurrentHP(maxHp);
}

void PanhardAMLHealBar::OnHealthChanged(int currentHealth) {
    int real = currentHealth - PanhardAML90Move::tempHp + int(maxHp);
    // Turns 9,999,400 back into 400 for a car of 1000. Below 1, as when it is knocked out, the bar
    // gets -1.
    Base::OnHealthChanged(real < 1 ? -1 : real);
}

}
