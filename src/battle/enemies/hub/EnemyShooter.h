#pragma once
#include "engine/physics/Physics.h"
#include "framework/messaging/Messages.h"
#include "framework/scene/Layers.h"

namespace engine {
class SoundClip;
class SoundSource;
}

namespace game {

class BotNetwork;
class EnemyFlame;
class Grenade;
class RemoteWeapon;
class StateController;
struct AmmoAttribute;
struct EnemyStats;
struct Weapon;

enum class ShooterStatus { None, ComingOut, FireABullet, StayShowing, ComingIn, HideReached, StayHiding };

// Two weapons, of which one is in hand at a time.
class EnemyWeaponController : public Component {
    COMPONENT(EnemyWeaponController, Component);
    FIELD(primaryWeapon, Ref<RemoteWeapon>);
    FIELD(secondaryWeapon, Ref<RemoteWeapon>);

public:
    Ref<RemoteWeapon> GetWeapon();  // takes the other one
    void HideWeapon();
    bool GetFireABullet() const { return isPrimaryWeapon_; }

private:
    bool isPrimaryWeapon_ = false;
};

// The weapon of a unit. It steps out of cover, fires a shot, stays a while and waits, once for each shot of
// an attack; the unit's Type says whether a shot is a bullet, a grenade, a rocket or a flame.
class EnemyShooter : public Component {
    COMPONENT(EnemyShooter, Component);
    OPTIONAL_FIELD(Muzzle2, Ref<SceneObject>);
    OPTIONAL_FIELD(Muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(MuzzleFlash, Ref<SceneObject>);
    FIELD(IsMissileFly, bool);  // its rockets home
    // What bullets and flames meet.
    FIELD_WITH(layerHit, 1 << Layers::Default | 1 << Layers::LocalPlayer, int);
    FIELD_WITH(layerKill, 1 << Layers::LocalPlayer, int);
    FIELD_WITH(timeShowMuzzle, 0.2f, float);  // seconds
    // Templates.
    OPTIONAL_FIELD(Dunecrest_BulletTrail, Ref<SceneObject>);
    OPTIONAL_FIELD(BloodImpact, Ref<SceneObject>);
    OPTIONAL_FIELD(projectileSecondary, Ref<SceneObject>);  // grenade or bomb
    OPTIONAL_FIELD(projectiletertiary, Ref<SceneObject>);   // rocket
    OPTIONAL_FIELD(molotov, Ref<SceneObject>);              // the bottle in the hand
    OPTIONAL_FIELD(FireAudioClip, Ref<SoundClip>);
    OPTIONAL_FIELD(Fire2AudioClip, Ref<SoundClip>);
    OPTIONAL_FIELD(EnemyFlame, Ref<game::EnemyFlame>);
    OPTIONAL_FIELD(EnemyWeaponController, Ref<game::EnemyWeaponController>);
    OPTIONAL_FIELD(myRemoteWeapon, Ref<RemoteWeapon>);
    OPTIONAL_FIELD(meBot, Ref<BotNetwork>);
    OPTIONAL_FIELD(Audio, Ref<SoundSource>);

public:
    MESSAGE_FIELD(SocketO_StartMove, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_StartActtack, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_StopAttack, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_ActionWarning, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_SpecialAttack, TED_ReturnMessage<bool>);

    Ref<StateController> controller;
    ShooterStatus Status = ShooterStatus::None;
    int bullets = 0;                                       // left of this attack
    bool IsFire = true;                                    // false once its gun is shot off
    float AttackStartTime = 0, AttackStartTimeConfig = 0;  // when the attack began; seconds to its first shot
    physics::Hit hit;                                      // of the last bullet

    void Setup(Ref<StateController> s);
    void SetupGun(Ref<Weapon> weapon);
    void Fire(const Ref<SceneObject>& Target);                              // one step of the cycle
    void Fire_Case(const Ref<SceneObject>& Target, bool rotation = false);  // one shot of the unit's kind
    void Fire_FireABullet(const Ref<SceneObject>& Target);
    void Fire_FireOtherBullet(const Ref<SceneObject>& Target, bool isGrenade, bool isBzk);
    void Fire_Bomb(const Ref<SceneObject>& Target, const Ref<SceneObject>& muzzle);
    Ref<SceneObject> GetMuzzleByBulet() const;
    void SetOutOfFire() { bullets = 0; }
    void HideWeapon();
    bool GetFireABullet() const;  // a heavy soldier has his gun in hand
    float GetTimeWaitAction(float timeGet) const;
    float SecondsInCover() const;  // until it comes out again; 0 while it is out

    void DrawImpactBlood(const physics::Hit& bulletHit);
    void FireNetwork(Vec3 target) { DrawDunecrestBulletTrail(target); }
    void DrawDunecrestBulletTrail(Vec3 target);
    void FireSound(bool IsUsingSilencer, bool isNormalFire);
    void StopShowMuzzle();
    void ToggleThermal(bool on) {}
    void SetIsDead(bool isDead);

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;

protected:
    virtual void HandleProjectile(const Ref<SceneObject>& temp, Vec3 TargetPos, bool isGrenade, bool isBzk,
                                  bool isBomb, SceneObject& muzzle);
    virtual void ThrowGrenade(Grenade& grenade, Vec3 TargetPos, bool isGrenade, bool isBzk, bool isBomb,
                              SceneObject& muzzle);

private:
    Ref<EnemyStats> Stats() const;
    bool HasTwoWeapons() const;
    void OnStartActtack();
    bool OnSpecialAttack();

    void ComeOut();
    bool HasArrived() const;
    bool WantsMolotov(const SceneObject& target) const;
    void Shoot(const Ref<SceneObject>& target);

    void Burn(const physics::Hit& flameHit);
    void ShotDone();
    void Flash();
    Vec3 ProjectileAim(const SceneObject& target) const;

    Routine ShowMuzzleFlashAsync();
    Routine ShowMolotovAsync(Ref<SceneObject> target);
    Routine Fire_Flame(Ref<SceneObject> Target);

    float timeShow_ = 0, timeHide_ = 0, timeShowConfig_ = 0, timeHideConfig_ = 0;  // seconds
    float timeGrenade_ = 0;                                                        // of the last molotov
    float flashSeconds_ = 0;
    Vec3 showPoint_{0};
    bool flameRunning_ = false;
    Ref<AmmoAttribute> ammoAttribute_;
    Ref<Weapon> myWeapon_;
    RoutineHandle flash_;
};

}
