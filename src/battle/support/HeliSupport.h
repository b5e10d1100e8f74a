#pragma once
#include "battle/enemies/aircraft/AirPlaneMapMove.h"
#include "battle/enemies/shared/AirPlaneEffectBase.h"
#include "framework/scene/Layers.h"

namespace engine {
class ParticleSystem;
class SoundClip;
class SoundSource;
}

// The helicopter that the player calls.
namespace game {

class HeliSTurret;

// It swings to and fro in a sector around the player until its time is nearly up, and then flies off.
class HeliSupportMove : public UnitPart {
    COMPONENT(HeliSupportMove, UnitPart);
    FIELD(heliSTurret, Ref<HeliSTurret>);
    FIELD(heliBody, Ref<SceneObject>);  // tilts
    FIELD_WITH(moveSpeed, 10, float);   // metres a second, unless its record has one
    FIELD_WITH(rotaSpeed, 50, float);   // degrees a second
    // The sector: degrees from the player's heading, metres away, metres above him.
    FIELD_WITH(minAngle, 120, float);
    FIELD_WITH(MaxAngle, 240, float);
    FIELD_WITH(minDistan, 50, float);  // degrees that two points lie apart at least
    FIELD_WITH(minDistance, 55, float);
    FIELD_WITH(maxDistance, 80, float);
    FIELD_WITH(minHight, 15, float);
    FIELD_WITH(maxHight, 25, float);
    FIELD_WITH(maxTimeMoveToPos, 15, float);  // seconds after which a point is given up
    FIELD_WITH(ForwardTiltForce, 10, float);  // degrees of pitch for a metre a frame
    FIELD_WITH(TurnTiltForce, 15, float);     // degrees of roll in a turn
    // Leaving.
    FIELD_WITH(timeMoveOut, 20, float);         // seconds before the end of its time
    FIELD_WITH(speedUpOnMoveOut, 0.2f, float);  // each frame
    FIELD_WITH(maxMoveOutSpeed, 50, float);
    FIELD_WITH(maxRotaOutSpeed, 50, float);
    FIELD_WITH(outForwardTiltForce, 40, float);
    FIELD(ListMapMove, List<AirPlaneMapMove>);
    FIELD_WITH(clearance, 7, float);  // metres that it keeps above hills and roofs
    FIELD_WITH(groundMask, 1 << Layers::Default | 1 << Layers::Water, int);

public:
    static constexpr int SupporterId = 3;

    float GetMaxHight() const { return maxHight; }
    static List<Ref<HeliSupportMove>> GetHeliSupport();  // those on station

    void onActivated() override;
    void onFrame() override;

private:
    void GetNewDestination();
    void Accelerate();
    void Tilt(Vec3 oldPos, float oldRotaY);
    void SeparateHeights();
    void MoveOut();

    struct Life {
        float speed = 0, turnSpeed = 0, tiltForce = 0;
        float timeSupport = 65;
        float timeCount = 0;  // seconds on the way to this point
        float oldAnggle = 0;  // of this point
        Vec3 destinationPos{0};
        Vec2 hTilt{0};  // roll and pitch
    };
    PerLife<Life> life_{this};
};

class HeliSupportEffect : public AirPlaneEffectBase {
    COMPONENT(HeliSupportEffect, AirPlaneEffectBase);

protected:
    void botDieByGun() override { HeliExplosion(); }
    void botDieByRocket() override { HeliExplosion(); }
};

// Its gun, which prefers soldiers who stand alone, and its rockets, if its record has ammunition.
class HeliSTurret : public UnitPart {
    COMPONENT(HeliSTurret, UnitPart);
    FIELD(heliSupportMove, Ref<HeliSupportMove>);
    FIELD(leftRightGear, Ref<SceneObject>);
    FIELD(upDownGear, Ref<SceneObject>);
    FIELD(muzzle, Ref<SceneObject>);  // shown during a burst
    FIELD(rocketStartPosLeft, Ref<SceneObject>);
    FIELD(rocketStartPosRight, Ref<SceneObject>);
    FIELD_WITH(layerHit, 1 << Layers::Default | 1 << Layers::RemotePlayer, int);
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);
    OPTIONAL_FIELD(FireRocketSpeed, Ref<SoundClip>);     // a burst
    OPTIONAL_FIELD(shootParticle, Ref<ParticleSystem>);  // tracers
    OPTIONAL_FIELD(flashParticle, Ref<ParticleSystem>);
    // Pooled templates.
    OPTIONAL_FIELD(hitEffectSource, Ref<SceneObject>);
    OPTIONAL_FIELD(soldierHitEffectSource, Ref<SceneObject>);
    OPTIONAL_FIELD(rocketSource, Ref<SceneObject>);
    FIELD_WITH(rotaSpeedLR, 20, float);  // degrees a second
    FIELD_WITH(rotaSpeedUD, 20, float);
    FIELD_WITH(maxAttackRange, 70, float);
    FIELD_WITH(gunAttackTime, 1, float);     // seconds of a burst
    FIELD_WITH(gunAttackRate, 0.3f, float);  // between its shots
    FIELD_WITH(gunattackDelay, 3, float);    // between bursts
    // Degrees off its nose within which rockets go at what is below.
    FIELD_WITH(angleScanStraightRocket, 10, float);

public:
    enum class FindTargetType { Gun, Bazoka };

    bool isRotaTurret = false;  // on station

    void SettingAttack(bool isActive);
    Ref<SceneObject> FindTarget(FindTargetType type) const;  // an aim point
    static bool ColliderIsSoldier(const BotNetwork& bot);

    void onCreated() override;
    void onFirstFrame() override;
    void onFrame() override;

private:
    // What a weapon is after. It is lost when that dies or is put away; a boat also once it has unloaded.
    struct Target {
        Ref<SceneObject> point;
        Ref<BotNetwork> bot;
        int life = 0;
        bool IsValid() const;
    };
    Target Acquire(FindTargetType type);
    void OnBoatUnloaded();
    Ref<SceneObject> FindSoldier(FindTargetType type, Ref<SceneObject>& lastCandidate) const;
    Ref<SceneObject> FindBoat(const Ref<SceneObject>& taken) const;
    float GetAngleOfHeliAndPoint(Vec3 point) const;
    bool IsWellAbove(Vec3 point) const { return object()->position().y - point.y > 5; }

    bool GunStep();  // false: the rockets rest too in this frame
    void GetAinPos();
    Routine FireBurst();
    void Shoot();
    void RocketStep();

    struct Life {
        Target gun, rocket;
        Ref<SceneObject> aimPos;  // a collider of the gun's target
    };
    PerLife<Life> life_{this};
    float gunCountTime_ = 0, rocketCountTime_ = 0;  // these run on: called again, it goes on where it was
};

}
