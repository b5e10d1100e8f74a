#pragma once
#include "battle/effects/EffectType.h"
#include "battle/weapon/GrenadePath.h"
#include "engine/scene/SceneObject.h"
#include "framework/scene/Layers.h"

namespace game {

class BotNetwork;
struct AmmoAttribute;
struct SkillPoison;
struct Weapon;

// Everything that flies and then goes off: grenades, shells, rockets and bombs, the player's and the enemy's.
// A launcher takes one from the pool and calls, in this order, SetShooter, SetWeapon, SetData, Activate and
// one of the three flights. Its template also has an ObjectPool_Effect.
class Grenade : public Component {
    COMPONENT(Grenade, Component);
    OPTIONAL_FIELD(Explosion, Ref<SceneObject>);  // without one it is a bullet
    FIELD_WITH(ExplosionRadius, 4.5f, float);     // of the danger marker
    FIELD_WITH(Bounciness, 0.3f, float);
    FIELD_WITH(Timer, 3, float);       // the fuse, in seconds
    FIELD(TimerIgnoreRaycast, float);  // seconds in which it passes through everything
    OPTIONAL_FIELD(ExplosionPreview, Ref<SceneObject>);
    FIELD(PreviewTime, float);                       // seconds until that marker may show
    FIELD_WITH(DeadTime, 3, float);                  // seconds from the explosion to the pool
    OPTIONAL_FIELD(impactnormal, Ref<SceneObject>);  // the mark on a wall that it went through
    FIELD(isResizeWithFOV, bool);                    // a bullet: half the size, and never passes for free
    OPTIONAL_FIELD(missle, Ref<SceneObject>);        // what is seen of it in flight
    FIELD(missleLookAtTarget, bool);
    FIELD_WITH(layerMask,
               1 << Layers::Default | 1 << Layers::Water | 1 << Layers::RemotePlayer |
                   1 << Layers::LocalPlayer,
               int);
    FIELD(_isRemote, bool);  // only shown: it hurts nobody

public:
    float damage = 0, explosionScale = 1;
    bool isSilence = false;
    bool isFollowRocket = true;  // a missile may steer
    bool isWallPiercing = false;
    bool shooterIsPlayer = true;
    int shooterID = -1;
    EffectType effectType = EffectType::None;
    Ref<Weapon> weapon;
    Ref<AmmoAttribute> ammoAttribute;
    Ref<SkillPoison> flame;
    Ref<SceneObject> firstTarget;  // what a missile has locked on
    Ref<BotNetwork> targetBotNet;

    void SetShooter(bool isPlayer, int id);
    void SetWeapon(Ref<Weapon> firedBy);
    void SetData(Ref<AmmoAttribute> data, Ref<SkillPoison> burn);
    void SetWeaponDamage(float value) { damage = value; }
    void Activate(float delay);  // starts the fuse

    // The callback hears of the explosion. A missile flies along its own forward direction: turn it first.
    void Fly(Vec3 origin, Vec3 velocity, float gravity, Action<void()> callback);
    void MissleFly(Vec3 origin, Vec3 velocity, float gravity, Action<void()> callback);
    // Without a target it goes for the player.
    void BotMissleFly(Vec3 origin, Vec3 velocity, float gravity, Action<void()> callback,
                      Ref<SceneObject> target);

    bool IsFlying() const { return isFlying_; }
    static float SpeedOf(const Ref<AmmoAttribute>& ammunition);  // of a missile, metres a second
    // Of the points, the one nearest to a line of flight, if it lies within so many degrees of it.
    static Ref<SceneObject> FindLegalList(const List<Ref<SceneObject>>& tars, const SceneObject& from,
                                          float maxAngle);

    void onFrame() override;
    void onDeactivated() override;

private:
    void Launch(Vec3 origin, Vec3 velocity, float gravity, Action<void()> callback, bool isMissile);
    void LockOn();
    bool PassLockTarget() const;
    void BurnFuse();
    void StepFlight();
    bool StepMissile(Vec3& position);  // both answer whether it has hit something
    bool StepBallistic(Vec3& position);
    void Seek();
    void EndFlight();
    void ShowPreview();
    void HidePreview();
    void Explode();
    void Blast();
    void ReportBullet();
    void ReportWall();
    void DrawDecal(const physics::Hit& hit, Vec3 bulletEnd);

    bool hasExploded_ = false, isActivated_ = false, isActivating_ = false, isDead_ = false;
    bool isFlying_ = false, isHit_ = false, isMissile_ = false, checkTarget_ = false, moveToTarget_ = false;
    float activateTimer_ = 0, timer_ = 0, timerIgnoreRaycast_ = 0;  // seconds left
    float timeToForward_ = 0;                                       // when a missile was launched
    Vec3 velocity_{0}, offset_{0};
    float gravity_ = 0;
    int wallPiercingAmount_ = 0;
    physics::Hit raycastHit_, hitWall_;
    Ref<SceneObject> preview_;
    Action<void()> callback_;

public:
    // ---- not used by the game
    void SetSilence(bool on) { isSilence = on; }
    void SetExplosionScale(float scale) { explosionScale = scale; }
    void SetFollowRocket(bool on) { isFollowRocket = on; }
};

}
