#pragma once
#include "battle/enemies/shared/AirPlaneEffectBase.h"
#include "battle/enemies/shared/Ram.h"
#include "battle/enemies/shared/VehicleMoveBase.h"
#include "engine/motion/Curve.h"
#include "engine/navigation/Navigation.h"

namespace engine {
class NavAgent;
class SoundSource;
}

namespace game {

class RotaBodyOnMap;
class ShakeBodyCarTank;

// How a vehicle gets round the corners of its path.
ENUM(Steering, int32_t,
     Wheels,   // in a bow that tightens the longer it drives
     Sliding,  // swings round quickly while it drives
     Tracks);  // stands and turns on the spot until it faces the corner

// A vehicle that drives from one point of its house to the next along the navigation mesh. It sets out by
// itself; what it does at a stop (OnBotStoped) and when it goes on (SetBotMove) is up to the class that
// derives from it.
class CarMoveBase : public VehicleMoveBase {
    COMPONENT(CarMoveBase, VehicleMoveBase);
    FIELD(botAgent, Ref<NavAgent>);
    OPTIONAL_FIELD(EffectFire, Ref<SceneObject>);  // the flash of its cannon
    OPTIONAL_FIELD(checkMapSc, Ref<RotaBodyOnMap>);
    OPTIONAL_FIELD(shakeBody, Ref<ShakeBodyCarTank>);  // with it, a shot rocks the body away from the player
    OPTIONAL_FIELD(NavObs, Ref<SceneObject>);          // an obstacle to others while it is parked
    OPTIONAL_FIELD(driveSound, Ref<SoundSource>);      // heard only while it drives
    // The X ones roll, the Y ones steer.
    OPTIONAL_FIELD(wheelLeftRotaX, Ref<SceneObject>);
    OPTIONAL_FIELD(wheelLeftRotaY, Ref<SceneObject>);
    OPTIONAL_FIELD(wheelRightRotaX, Ref<SceneObject>);
    OPTIONAL_FIELD(wheelRightRotaY, Ref<SceneObject>);
    OPTIONAL_FIELD(wheelBehindX, Ref<SceneObject>);
    // The body that sways, and its degrees over seconds.
    OPTIONAL_FIELD(rotaStopBody, Ref<SceneObject>);
    FIELD(rotaBodyOnStopX, Curve);
    FIELD(rotaBodyOnStopY, Curve);
    FIELD(rotaBodyOnMoveX, Curve);
    FIELD(SlowDownByDistance, Curve);  // part of its speed, by metres to the last corner
    FIELD(speedUpOnStartMove, Curve);  // the same by seconds since it set out
    FIELD_WITH(moveSpeed, 10, float);  // metres a second, unless its record has one
    FIELD_WITH(rotaSpeed, 45, float);  // degrees a second, of turrets, guns and tracks
    FIELD(steering, Steering);
    FIELD_WITH(TurnAroundSpeed, 20, float);  // how tightly wheels steer at first, and at most
    FIELD_WITH(maxTurnAroundSpeed, 60, float);
    FIELD_WITH(turnPace, 2, float);      // part of its turn that one on tracks or sliding makes in a second
    FIELD(brakesAtEveryCorner, bool);    // not only before the last
    FIELD_WITH(recoilShare, 1, float);   // of the sway of a stop
    FIELD_WITH(cornerAngle, 15, float);  // degrees off the corner within which tracks drive on
    FIELD_WITH(arrivalMargin, 0.1f, float);  // a corner is reached within the agent's radius plus this
    FIELD_WITH(wheelStep, 5, float);         // degrees that wheels roll each frame
    FIELD_WITH(startDelay, 0.3f, float);     // seconds from its activation to CheckParent
    FIELD(reCalcuratorPath, bool);           // it plans its path anew every 1.5 s
    FIELD_WITH(distanceCheckNearDestination, 100, float);  // squared metres; a nearer destination is refused
    FIELD_WITH(distanceCheckStruck, 9, float);             // squared metres; with less progress it is stuck

public:
    static constexpr Vec3 Nowhere{INFINITY};

    float bonusMoveSpeed = 1;  // of a running status effect; only some kinds heed it

    void onActivated() override;
    void OnDead(bool byGun) override;

    // Without a destination it takes one of its house.
    virtual void SetBotMove(std::optional<Vec3> to = {});
    Routine SetBotMoveDelay(float delay, std::optional<Vec3> to = {});
    virtual void StopVehical();
    virtual void RestartVehical() { SetBotMove(); }
    // Drops all that it does and races to the foot of the turret; once in a life.
    void StartRam(Ram ram);
    bool IsRamming() const { return ram_.has_value(); }

protected:
    void InitVehical() override;
    virtual void CheckParent();  // waits until nothing carries it, then sets out
    virtual void SetOut() { SetBotMove(); }
    virtual void OnBotStoped() { StartRotaOnStop(); }

    // ---- driving; a unit with a rule of its own replaces one piece
    virtual void CalculatePath();
    virtual void OnCalculatePathSuccess() {}
    virtual Routine ReCalculatorPath();
    virtual void BotMoveAction();
    virtual void Steer();
    virtual float TurnRate() const;  // radians a second, of one that is not on wheels
    virtual float DriveSpeed();      // in this frame, before it brakes for a corner; negative: backwards
    virtual void CheckStuck();
    int CheckStuckOnTracks();  // the way to go in this frame: 1 or -1
    virtual void RotaWheelY(Quat wanted);
    virtual void SetWheelRota();
    void Halt();  // where it is, without OnBotStoped
    // An agent cannot stand where its own obstacle is, so the mesh gets a moment to close under it.
    void Park();
    Routine Unpark(float delay = 0.35f);
    bool IsLastCorner() const { return pathIter + 1 == int(m_Path.corners.size()); }
    void InitCheckStuckValue();
    void SetMoveSpeed(float speed);

    // ---- the body's sway. A shot plays that of a stop backwards, twice as fast.
    void FlashCannon();
    virtual void StartRotaOnStop();
    virtual void StartRotaOnMove();
    virtual void StartRotaOnFire();
    virtual void RoraOnStop();
    virtual void RoraOnMove();
    virtual void RoraOnFire();

    Vec3 endDestination = Nowhere, destination = Nowhere;  // the goal, and the corner on the way
    NavPath m_Path;
    int pathIter = 1;
    static constexpr float SpeedUp = 0.07f;     // metres a second, each frame
    float tempMoveSpeed = 0;                    // metres a second, before the curves
    Vec3 movement{0};                           // of the last frame
    float countTime = 0, countTimeSpeedUp = 0;  // seconds of the sway, and of the drive
    RoutineHandle attackCoroutine;              // a stun ends it
    bool moveBack = false;

private:
    bool TakeCorner();
    void Advance(float toCorner);
    void ReachCorner();
    std::optional<bool> CheckProgress();
    void OnSetback();
    void WorkFree();
    void Sway(float pitch, float yaw);
    void FollowGround(bool on);
    void SoundDrive(bool on);
    void CheckDistanceSuicide();

    float distanceToDestination_ = 0;  // squared, when it last got on
    Vec3 lastCorner_ = Nowhere;        // at the last look, and how far it was, squared
    float distanceToCorner_ = 0;
    float totalFlameCount_ = 0, checkStuckCountTime_ = 0;  // seconds between two looks, and since the last
    int setbacks_ = 0;                                     // on this leg
    float worksFreeFor_ = 0;                               // seconds
    std::optional<Ram> ram_;

public:
    // ---- not used by the game
    float GetNowPecentHp() const { return HealthShare(); }

protected:
    static float CaculatorRotaSpeedByDistance(float speed, float distance, float mostAdded);
    void Drift(Vec3 way, float seconds, float angle, float pull, Action<void()> done = nullptr);
};

// A moving target: it drives to a point of its house, and does nothing else.
class Cross_out_move : public CarMoveBase {
    COMPONENT(Cross_out_move, CarMoveBase);
};

// The damage side of such a vehicle: it explodes however it is killed, and electricity stuns it.
class CarEffectBase : public AirPlaneEffectBase {
    COMPONENT(CarEffectBase, AirPlaneEffectBase);
    OPTIONAL_FIELD(carMoveBase, Ref<CarMoveBase>);
    OPTIONAL_FIELD(rotaBody, Ref<SceneObject>);  // where it explodes; else at its own place

public:
    void OnGetEffect(EffectType type, Ref<Object> source) override;

protected:
    void CheckInput() override;
    void botDieByGun() override { Die(true); }
    void botDieByRocket() override { Die(false); }
    void SetSpeedShare(float share) override {
        if (carMoveBase) carMoveBase->bonusMoveSpeed = share;
    }
    virtual void MoveScriptDead(bool byGun) { carMoveBase->OnDead(byGun); }
    virtual void MoveScriptStopVehical() { carMoveBase->StopVehical(); }
    virtual void MoveScriptRestartVehical() { carMoveBase->RestartVehical(); }
    virtual Routine OnElectricityEffect(float stunTime);

private:
    void Die(bool byGun);
};

// The same for one that status effects do not stop, as they do not an aircraft.
class UnstunnedCarEffect : public CarEffectBase {
    COMPONENT(UnstunnedCarEffect, CarEffectBase);

public:
    void OnGetEffect(EffectType type, Ref<Object> source) override {
        AirPlaneEffectBase::OnGetEffect(type, source);
    }
};

// ---- not used by the game

// For a machine whose death is somebody else's business.
class VehicleEffectBase : public AirPlaneEffectBase {
    COMPONENT(VehicleEffectBase, AirPlaneEffectBase);

protected:
    void botDieByGun() override {}
    void botDieByRocket() override {}
};

}
