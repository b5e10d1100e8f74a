#pragma once
#include "framework/steering/Bezier.h"

namespace engine {
class ParticleSystem;
}

namespace game {

struct SkillPoison;

// A jet of flame that reaches just beyond the player. The damage is its unit's business.
class FlameThrow : public Component {
    COMPONENT(FlameThrow, Component);
    FIELD_WITH(setEffectDistance, true, bool);      // its flames live as long as that takes
    OPTIONAL_FIELD(particle, Ref<ParticleSystem>);  // else that of its own object
    FIELD(lootAtTaget, bool);                       // it keeps turning to the player
    FIELD(lootAtOffet, Vec3);
    FIELD_WITH(currentLiveTime, 1, float);  // seconds

public:
    void StopFire();
    float GetLifeTime() const { return currentLiveTime; }

    void onActivated() override;

private:
    Routine Aim(Ref<SceneObject> target);
};

// Swings a flame up and down.
class FlameSweep : public Component {
    COMPONENT(FlameSweep, Component);
    FIELD(SweepCurve, Curve);  // degrees of pitch over seconds

public:
    void onActivated() override { shownFor_ = 0; }
    void onFrame() override;

private:
    float shownFor_ = 0;
};

// Burning ground.
class FlameBurn : public Component {
    COMPONENT(FlameBurn, Component);
    FIELD(listParticle, List<Ref<ParticleSystem>>);

public:
    void SetParticleDuration(float duration);  // it burns a second longer
};

// A ball of fire that flies along a curve and sets the ground alight. That hurts the player each second,
// wherever it lies.
class FlameSpray : public Component {
    COMPONENT(FlameSpray, Component);
    FIELD_WITH(moveSpeed, 25, float);  // metres a second
    OPTIONAL_FIELD(explosionObj, Ref<SceneObject>);
    OPTIONAL_FIELD(ball, Ref<SceneObject>);  // hidden once it has landed

public:
    virtual void SetupFlameSpray(const List<Vec3>& listPos, const Ref<SkillPoison>& Flame);

    void onActivated() override;
    void onFrame() override;

protected:
    virtual void OnExplosion();
    virtual Routine MakeDamage();

private:
    std::optional<Bezier> flight_;
    bool hasLanded_ = false;
    int damage_ = 50;
    float burnTime_ = 2;  // seconds
};

// ---- not used by the game

// A jet of several particle systems, sized to a distance: straight, or thrown aside so that it curves back.
class FlameThrower : public Component {
    COMPONENT(FlameThrower, Component);
    FIELD(offsetDistance, float);
    FIELD_WITH(fixedAngle, 30, float);  // degrees aside
    OPTIONAL_FIELD(parent, Ref<SceneObject>);
    FIELD_WITH(rotationParent, true, bool);
    FIELD(particleList, List<Ref<ParticleSystem>>);

public:
    void SetDirEffect(float distance);
    void SetDirCurver(float distance);
    void SetupAngle();
    void StopFire();
    float GetLifeTime() const { return lifeTime_; }
    Routine WaitEndFlame();

    void onCreated() override;

private:
    std::vector<float> ownLifeTimes_;
    float lifeTime_ = 1.6f;
    bool isTurned_ = false;
};

}
