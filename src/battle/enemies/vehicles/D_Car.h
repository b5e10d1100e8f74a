#pragma once
#include "battle/effects/EffectType.h"
#include "battle/enemies/infantry/Riders.h"
#include "battle/enemies/shared/UnitPart.h"
#include "config/model/Enumerations.h"

namespace engine {
class Image;
class NavAgent;
class ParticleSystem;
}

namespace game {

class AnimationManager;
class D_Tank_Shot;
class EnemyShooter;
class RocketEffect;
class RotaBodyOnMap;

// A car that its agent drives. The Type of its record says what kind it is:
//
//     patrol     goes from way point to way point, and stops at each to aim and fire
//     jeep       brings seated soldiers to the attack point, where they jump out; then it patrols
//     carrier    lets soldiers out of its door there; then it patrols
//     duck       swims ashore behind a smoke screen; then it does as a carrier
//     troop tank unloads there facing the player, and drives off
//     bomb       races at the player
class D_Car : public UnitPart {
    COMPONENT(D_Car, UnitPart);
    FIELD(navAgent, Ref<NavAgent>);
    FIELD(Ani_Manager, Ref<AnimationManager>);
    OPTIONAL_FIELD(RotaBody, Ref<RotaBodyOnMap>);
    OPTIONAL_FIELD(OBS, Ref<SceneObject>);  // an obstacle to others while it stands
    // Markers ahead of it and to the side, which it follows to turn.
    FIELD(right, Ref<SceneObject>);
    FIELD(left, Ref<SceneObject>);
    // Wheels that steer; the second pair a little less.
    OPTIONAL_FIELD(Wheel_L, Ref<SceneObject>);
    OPTIONAL_FIELD(Wheel_R, Ref<SceneObject>);
    OPTIONAL_FIELD(Wheel_L2, Ref<SceneObject>);
    OPTIONAL_FIELD(Wheel_R2, Ref<SceneObject>);

    // ---- its gun
    OPTIONAL_FIELD(Shoot, Ref<EnemyShooter>);
    OPTIONAL_FIELD(Yaw, Ref<SceneObject>);
    OPTIONAL_FIELD(Pitch, Ref<SceneObject>);
    OPTIONAL_FIELD(Tank_Shoot, Ref<D_Tank_Shot>);
    OPTIONAL_FIELD(BzkEfx, Ref<SceneObject>);     // shown for a second at each shot
    OPTIONAL_FIELD(aimSignal, Ref<SceneObject>);  // shown from when it aims until it has fired

    // ---- its soldiers
    FIELD_WITH(positions, Riders::Seats::empty(), Riders::Seats);  // a jeep's seats; else the exit
    FIELD(spawnType, SpawnType);
    FIELD(TypeSpawnCar, int);                     // tells scripted soldiers how to get out
    FIELD_WITH(timeOutJump, 1, float);            // seconds that the others take
    OPTIONAL_FIELD(OverrideType, Ref<ClipSet>);   // how they ride
    OPTIONAL_FIELD(OverrideType2, Ref<ClipSet>);  // how they jump off a jeep

    FIELD_WITH(fuseReach, 9, float);  // metres from the player at which a bomb goes off

    // ---- of a duck
    OPTIONAL_FIELD(BoatEfx, Ref<SceneObject>);     // its wake
    OPTIONAL_FIELD(SmokeDount, Ref<SceneObject>);  // the screen, which it leaves behind
    OPTIONAL_FIELD(FogVfx, Ref<SceneObject>);

    // ---- status effects
    OPTIONAL_FIELD(RocketEffectData, Ref<RocketEffect>);
    OPTIONAL_FIELD(canvas, Ref<SceneObject>);
    OPTIONAL_FIELD(image, Ref<Image>);
    OPTIONAL_FIELD(electricity, Ref<SceneObject>);
    OPTIONAL_FIELD(frozen, Ref<SceneObject>);
    OPTIONAL_FIELD(flame, Ref<SceneObject>);

public:
    bool nonExplosion = false;  // set by an aircraft from which it hangs: it waits for EnableBot

    void EnableBot();

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

protected:
    enum class Kind { None, Patrol, Jeep, Carrier, Duck, TroopTank, Bomb };
    enum class AfterTurn { Drive, Unload };
    static constexpr int FiresOnTheMove = 3;  // a style of turret

    struct Life {
        Kind kind = Kind::None;
        List<Vec3> wayPointList = List<Vec3>::empty();
        int currentWP = 0;
        Vec3 PointTarget{0};
        int legs = 0, NumberCheck = 0;  // begun in this life; looks at the arrival on this one
        bool DoneSpawn = true;          // nobody is left to unload

        AfterTurn NextState = AfterTurn::Drive;
        bool TurnRight = false, hasTurned = false, turnback = false;
        int timeDirection = 0;                         // steps of this turn
        int AngleRotation = 0, TimeRotationWheel = 0;  // steps that the wheels are steered; of WheelRotation

        int StyleTurret = 0;
        bool StartsFiring = false, DoneFire = true;
        float Q = 0;       // the part of the way that the turret turns each frame
        float onMark = 0;  // seconds that it has held its mark
        bool fires = false;
        float slow_time = 1;  // of its aiming
        bool electric = false;

        Cargo::Entries listBotID = Cargo::Entries::empty();  // still inside
        std::vector<Rider> listBot;                          // seated
    };
    PerLife<Life> life_{this};

    // ---- driving (D_Car.cpp)
    void Start();
    void TypeBot();
    void CheckFuse();
    void MoveBasic();
    void FindDirectionMove(Vec3 to, AfterTurn then);
    void Turn();
    void SetNextState();
    void BeginLeg();
    float ExpectArrival();
    void TimeStartCheck();
    void CheckDistanceTarget();
    void SetCurrentWP();
    void SteerWheels(int side);
    void WheelRotation();
    void BackWheel();
    void Repeat(void (D_Car::*step)(), float first, float period);
    void FollowGround(bool on);
    void BecomeObstacle();
    Routine EndObstacle();
    bool IsOnRight(Vec3 point) const;
    float AngleTo(Vec3 point) const;
    Vec3 AttackPoint() const;
    Vec3 HidePoint() const;

    // ---- the gun (D_Car.Gun.cpp)
    void StartsFire();
    void StartRotationYaw();
    void CancelTurretTweens();
    void Aim(Vec3 at);
    void Fire();
    virtual Routine Firing();
    void HideFlash() { Hide(BzkEfx); }
    void backTurret();

    // ---- soldiers, status effects and death (D_Car.Troops.cpp)
    void SeatSoldiers();
    void OnPassengerDead(bool dead);
    void ArriveToUnload();
    void StopAndUnload();
    Routine Unload();
    Routine JumpOut();
    void StartSmoke();
    void HideSmoke() { Hide(SmokeDount); }
    void OnDead(bool dead);
    Routine LoseSoldiers();
    void OnGetEffect(EffectType type, Ref<Object> source);
    void HideIcon() { Hide(canvas); }
    Routine Stun();
    Routine Freeze();
    Routine Burn(int damage);

public:
    // ---- not used by the game
    void OffVfx() { Hide(FogVfx); }
};

}
