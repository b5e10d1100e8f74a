#pragma once
#include "battle/enemies/shared/UnitPart.h"
#include "engine/motion/Curve.h"
#include "engine/scene/Pace.h"
#include "engine/scene/StepList.h"

namespace engine {
class Animator;
class NavAgent;
class SoundSource;
}

// Parts that a vehicle's template adds, and that its behaviour gives orders to.
namespace game {

class EnemyNavMesh;

// Aims a turret, and the gun on it: the gun moves only while the turret is on its mark.
class RotaBotTurretOrGun : public Component {
    COMPONENT(RotaBotTurretOrGun, Component);
    FIELD(rotaPartY, Ref<SceneObject>);           // the turret
    OPTIONAL_FIELD(rotaPartX, Ref<SceneObject>);  // the gun
    FIELD_WITH(rotaSpeedPartY, 45, float);        // degrees a second
    FIELD_WITH(rotaSpeedPartX, 45, float);
    FIELD_WITH(toleranceY, 0.1f, float);  // degrees within which a part is on its mark
    FIELD_WITH(toleranceX, 0.1f, float);

public:
    // Told in every frame that ends aimed, but only once after an order that says "AndStop".
    MESSAGE_FIELD(OnRotaDone, TED_VoidMessage<>);

    void onActivated() override { StopRota(); }
    void onFrame() override;

    void SetRotaSpeed(float yaw, float pitch);
    void RotaAllPartToTarGet(Ref<SceneObject> target) { Begin({Parts::Both, std::move(target)}); }
    void RotaAllPartToTargetAndStop(Ref<SceneObject> target) {
        Begin({Parts::Both, std::move(target), true});
    }
    void RotaAllPartToPosAndStop(Vec3 point) { Begin({Parts::Both, nullptr, true, point}); }
    void StopRota();
    void ReturnTurretYToBase();
    void ReturnAllPartToBase();

    // For routines: `co_await aim->AimAt(target)`. It ends too when another order takes the turret.
    Routine AimAt(Ref<SceneObject> target);
    // For a unit with a step of its own: one frame's turn; true when it ends aimed.
    bool Step(Vec3 point);

private:
    enum class Parts { None, Turret, Both };
    struct Order {
        Parts parts = Parts::None;
        Ref<SceneObject> target;
        bool stopOnDone = false;
        Vec3 targetPos{0};
    };
    void Begin(Order order);
    bool StepTurret(Vec3 point);

    Order order_;
    int orders_ = 0;  // given so far

public:
    // ---- not used by the game
    void RotaTurretYToTargetAndStop(Ref<SceneObject> target) {
        Begin({Parts::Turret, std::move(target), true});
    }
    void RotaAllPartToPos(Vec3 point) { Begin({Parts::Both, nullptr, false, point}); }
    void ReturnAllPartToBaseNow();
};

// Tilts a vehicle's body with the ground; the vehicle itself stays upright.
class RotaBodyOnMap : public Component {
    COMPONENT(RotaBodyOnMap, Component);
    FIELD(rotaBody, Ref<SceneObject>);
    // Markers above the ground: the line to the one ahead gives the pitch, those at the rear wheels the roll.
    FIELD(mapCheckPos, Ref<SceneObject>);
    OPTIONAL_FIELD(startCheckPos, Ref<SceneObject>);
    OPTIONAL_FIELD(backLeftWheel, Ref<SceneObject>);
    OPTIONAL_FIELD(backRightWheel, Ref<SceneObject>);
    OPTIONAL_FIELD(navAgent, Ref<NavAgent>);
    FIELD_WITH(smoothenSpeed, 0.15f, float);  // part of the way each frame
    FIELD_WITH(checkMapRation, 4, int);       // frames between two looks at the ground
    FIELD_WITH(slopeValue, 0.5f, float);      // metres that a new path must rise or fall for it to tilt
    FIELD_WITH(enableCheckMap, true, bool);   // off: the body stays as it is
    FIELD_WITH(enableCheckZ, true, bool);

public:
    void HaveNewPath();

    void onActivated() override;
    void onFrame() override;

private:
    void LookAtGround();
    std::optional<float> RollOfGround() const;

    float pitch_ = 0, roll_ = 0;
    EveryFrames looks_;

public:
    // ---- not used by the game
    void OnCalulatorPath() { HaveNewPath(); }
};

// Rocks a vehicle's body when it stops, sets out and fires. Curves are degrees over seconds.
class ShakeBodyCarTank : public Component {
    COMPONENT(ShakeBodyCarTank, Component);
    OPTIONAL_FIELD(rotaBody, Ref<SceneObject>);
    FIELD(rotaBodyOnStopX, Curve);
    FIELD(rotaBodyOnStopY, Curve);
    FIELD(rotaBodyOnMoveX, Curve);

public:
    void StartShakeOnFire();  // away from the player, whichever way the vehicle stands

    void onActivated() override { vehicleAction_.clear(); }
    void onFrame() override { vehicleAction_.run(); }

private:
    void ShakeOnStop();
    void ShakeOnMove();
    void ShakeOnFire();

    StepList vehicleAction_;
    float countTimeShakeOnStop_ = 0, countTimeShakeOnMove_ = 0, countTimeShakeOnFire_ = 0;
    Quat toPlayer_ = NoRotation, beforeShot_ = NoRotation;  // in the space of the body's parent

public:
    // ---- not used by the game
    void StartShakeOnStop();
    void StartShakeOnMove();
};

// A barrel that runs back at a shot, and forward again.
class BarrelRecoil : public Component {
    COMPONENT(BarrelRecoil, Component);
    FIELD_WITH(way, 0.35f, float);  // metres
    FIELD_WITH(backTime, 0.1f, float);
    FIELD_WITH(forwardTime, 0.3f, float);

public:
    void Kick();

    void onCreated() override { rest_ = object()->localPosition().z; }

private:
    void Return();

    float rest_ = 0;
};

// A hidden piece of a vehicle that is thrown off along its own forward, and stays where it lands until the
// unit's life ends.
class BlownOffPiece : public Component {
    COMPONENT(BlownOffPiece, Component);
    FIELD_WITH(reach, 7, float);  // metres
    FIELD_WITH(height, 4, float);
    FIELD_WITH(flightTime, 1.2f, float);

public:
    void Throw();
};

// Animates a vehicle that an EnemyNavMesh drives.
class VehicleAnimatorController : public UnitPart {
    COMPONENT(VehicleAnimatorController, UnitPart);
    FIELD_WITH(castTime, 2, float);           // seconds in which CoolingDown gathers speed
    FIELD_WITH(remainingDistance, 2, float);  // metres of its path below which it counts as standing
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);

public:
    bool IsMove = false;

    Routine CoolingDown();

    void onCreated() override;
    void onActivated() override;
    void onFrame() override;

private:
    void SetFire();
    void SetIsDead(bool dead) { startRoutine(DelayUpdateHealth(dead)); }
    Routine DelayUpdateHealth(bool dead);

    Ref<Animator> animator_;
    Ref<EnemyNavMesh> navigation_;
    float currentSpeed_ = 3.5f;
};

}
