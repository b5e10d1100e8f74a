#pragma once
#include "battle/enemies/shared/UnitPart.h"
#include "engine/motion/Curve.h"

namespace engine {
class Animator;
class Renderer;
}

// Small components that only templates name.
namespace game {

class EnemyExplosion;
struct WeakPointAttribute;

// Animates an animal, and hides it once it has been shot.
class AnimalAnimatorController : public UnitPart {
    COMPONENT(AnimalAnimatorController, UnitPart);
    FIELD(animator, Ref<Animator>);  // has the flags IsMoving and IsRun

public:
    void onActivated() override;
    void onFrame() override;

private:
    void SetIsRun(bool isRun);
    void SetIsDead(bool dead);
    Routine Vanish();

    Vec3 lastPosition_{0};
};

// A runner finds his way round others again in each life.
class EnemySuicide : public Component {
    COMPONENT(EnemySuicide, Component);

public:
    void onActivated() override;
};

// Spins a missile about its axis, ever faster.
class RotaRocketRamboATV : public Component {
    COMPONENT(RotaRocketRamboATV, Component);
    FIELD(Missle, Ref<SceneObject>);
    FIELD_WITH(speed, 1, float);  // tens of degrees a second, as the next
    FIELD_WITH(speed_max, 10, float);
    FIELD_WITH(speed_increaseSpeed, 2, float);

public:
    void onFrame() override;
};

// Four small rockets that wind round their common axis and drift apart.
class RotationRocketRamboATV : public Component {
    COMPONENT(RotationRocketRamboATV, Component);
    FIELD(distanceByTime, Curve);                // metres from the axis
    FIELD(posDistance, List<Ref<SceneObject>>);  // four
    FIELD(rotaRocket, List<Ref<SceneObject>>);   // their models, whose tails point along +z
    FIELD(rotaSpeed, float);                     // degrees each frame

public:
    void onActivated() override;
    void onFrame() override;
    void onFixedStep() override;

private:
    std::vector<Vec3> before_;
    float flown_ = 0;
};

// Pulses through its colours once a second.
class WeakPointBlink : public Component {
    COMPONENT(WeakPointBlink, Component);
    FIELD(matRenderer, Ref<Renderer>);
    FIELD(WeakPointColor, Gradient);

public:
    void onFrame() override;
};

// The looks of one weak point.
struct WeakPointDeathEffectItem {
    VALUE(WeakPointDeathEffectItem);
    MEMBER(0, Name, Text);
    MEMBER(0, myAnimator, List<Ref<Animator>>);  // run while it is whole
    MEMBER(0, steps, List<Ref<SceneObject>>);    // burning, destroyed, intact
    MEMBER(0, lowHealth, int);

    void HandleHealthChanged(int health) const;
};

// Lets each weak point that is nearly gone burn down by itself, and explode.
class EnemyWeakpointDeathEffect : public UnitPart {
    COMPONENT(EnemyWeakpointDeathEffect, UnitPart);
    FIELD(WeakPointDeathEffectItems, List<WeakPointDeathEffectItem>);
    FIELD(EnemyExplosions, List<Ref<EnemyExplosion>>);  // in the same order
    FIELD_WITH(lowHealthPercent, 0.2f, float);          // unless the unit's record has one

public:
    void OnWeakpointChanged(Ref<WeakPointAttribute> weakPoint);

    void onActivated() override;

private:
    Routine DelayExplosion(Ref<WeakPointAttribute> weakPoint);
};

// ---- not used by the game

// Leaves marks where a particle weapon strikes. Particles meet nothing, so their source reports the points.
class EnemyParticleLauncher : public Component {
    COMPONENT(EnemyParticleLauncher, Component);
    OPTIONAL_FIELD(impactDunecrest, Ref<SceneObject>);
    FIELD_WITH(reach, 150, float);     // metres that its particles fly, straight ahead
    FIELD_WITH(period, 0.12f, float);  // seconds between two of them

public:
    void DrawDecal(Vec3 point, Quat rotation);

    void onActivated() override {
        callRepeatedly({this, &EnemyParticleLauncher::SpawnAtLocation}, period, period);
    }

private:
    void SpawnAtLocation();
};

// Snaps a part to one of several angles when a clip says so.
class EnemyRotation : public Component {
    COMPONENT(EnemyRotation, Component);
    FIELD(angles, List<Vec3>);
    OPTIONAL_FIELD(targetRotation, Ref<SceneObject>);  // else its own object
    FIELD_WITH(isActive, true, bool);

public:
    void RotationEvent();
};

}
