#pragma once
#include "battle/enemies/shared/UnitPart.h"

namespace engine {
class Animator;
}

// The men behind the doors of the armoured truck, who do as it tells them.
namespace game {

// Turns a man's look and his launcher to the player, as far as its weight says.
class BlueOnATVIK : public UnitPart {
    COMPONENT(BlueOnATVIK, UnitPart);
    FIELD(ator, Ref<Animator>);
    FIELD(RightHand, Ref<SceneObject>);  // the grip
    FIELD(weaponRoot, Ref<SceneObject>);

public:
    void SetLookAt(bool isEnable, float lookTime);

    void onActivated() override;
    void onFixedStep() override;
    void onDeactivated() override;

private:
    void Reach(int layer);

    float weightValue_ = 0;
};

// A man behind a door, who fires one rocket when he is told to. His animator has the state WinBZK_Idle, the
// triggers StartFire and Dead, and the flag Phase2.
class BlueOnATVMove : public UnitPart {
    COMPONENT(BlueOnATVMove, UnitPart);
    FIELD(ator, Ref<Animator>);
    FIELD(botIKSc, Ref<BlueOnATVIK>);
    FIELD(muzzle, Ref<SceneObject>);
    FIELD(rocketSource, Ref<SceneObject>);  // pooled

public:
    void SpawmBazoka() { startRoutine(AimAndFire()); }
    void SetPhase2(bool isPhase2);  // he keeps his aim, and fires sooner
    void FireBazoka();

    void onActivated() override;

private:
    Routine AimAndFire();
    void OnDead(bool isDead);
};

// ---- not used by the game

// For one whose clip fires: its rocket snakes.
class BlueOnATVEvent : public UnitPart {
    COMPONENT(BlueOnATVEvent, UnitPart);
    FIELD(muzzle, Ref<SceneObject>);
    FIELD(rocketSource, Ref<SceneObject>);  // pooled

public:
    void FireBazoka();
};

}
