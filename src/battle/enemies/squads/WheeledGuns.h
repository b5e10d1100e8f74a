#pragma once
#include "battle/enemies/shared/Group.h"
#include "battle/enemies/shared/HealthBars.h"
#include "battle/enemies/vehicles/TurretCarMove.h"

namespace game {

class PanhardAMLGroup;

// Three rockets from each stop, and it mends itself. Its hub holds a huge reserve of health: the real one is
// kept here, so that a car of a group can be knocked out instead of killed.
class PanhardAML90Move : public TurretCarMove {
    COMPONENT(PanhardAML90Move, TurretCarMove);
    OPTIONAL_FIELD(recoverEffect, Ref<SceneObject>);  // pooled templates
    OPTIONAL_FIELD(ExplosionEffect, Ref<SceneObject>);
    FIELD(StepRecover, Ref<SceneObject>);          // shown while it is knocked out,
    FIELD(Vehicalbody, Ref<SceneObject>);          // instead of this
    FIELD(iconRecoverProgress, Ref<SceneObject>);  // as wide as it has recovered
    FIELD(BonusDamageEffect, List<Ref<SceneObject>>);
    FIELD_WITH(overloadTime, 3, float);  // seconds
    FIELD_WITH(timeRecover, 15, int);
    FIELD_WITH(hpOnRecoverDone, 0.5f, float);  // of its real health

public:
    static constexpr int tempHp = 10'000'000;

    void SetGroup(Ref<PanhardAMLGroup> group) { life_->group = std::move(group); }
    int GetCurrentHeal() const { return life_->CurentHP; }
    bool IsRecovering() const { return life_->OnRecover; }
    int GetNumberOfRocketGet() const { return life_->numberOfRocketGet; }
    void ResetNumberOfRocketGet() { life_->numberOfRocketGet = 0; }
    void SetOverLoad();
    void SetEffectBonus(bool setValue);

    void OnDead(bool byGun) override;
    void SetBotMove(std::optional<Vec3> to = {}) override;

    void onActivated() override;

protected:
    void InitVehical() override;
    Routine StartAttack() override { return HeavyRockets(3, attackDelay, HasBonus() ? 2 : 1).Fire(botNet); }
    void ReturnTurret() override { TurnTurretBack(2); }

private:
    bool HasBonus() const;
    void GetCurrentDamageGet(int);
    void SetRealHealth(int health);
    Routine RepairItself();
    Routine Recover();
    Routine Overload();

    struct Life {
        Ref<PanhardAMLGroup> group;
        int HpOfLive = 1000, CurentHP = 1000;
        bool OnRecover = false;
        int numberOfRocketGet = 0;  // missiles that locked on
    };
    PerLife<Life> life_{this};
};

class PanhardAML90Effect : public CarEffectBase {
    COMPONENT(PanhardAML90Effect, CarEffectBase);

protected:
    void MoveScriptStopVehical() override { MoveScriptRestartVehical(); }  // a shock only sends it elsewhere
};

// A squad of such cars as one enemy. While one is knocked out the others hit twice as hard; all die when all
// are out at once.
class PanhardAMLGroup : public UnitPart {
    COMPONENT(PanhardAMLGroup, UnitPart);

public:
    bool GetRecover();  // whether any still fights; if not, the group dies
    bool GetBonusRecoverBassic() const;
    void OnAChilRecover();
    void SetHP();

    void onActivated() override;

private:
    Routine Lead();
    std::vector<Ref<PanhardAML90Move>> Cars() const;

    PerLife<Group> cars_{this};
};

// Shows the real health of such a car.
class PanhardAMLHealBar : public HealthBarController {
    COMPONENT(PanhardAMLHealBar, HealthBarController);

public:
    Routine Init() override;
    void OnHealthChanged(int currentHealth) override;
};

}
