#pragma once
#include "battle/enemies/aircraft/AirPlaneMapMove.h"
#include "battle/enemies/aircraft/Hover.h"
#include "battle/enemies/shared/AirPlaneEffectBase.h"
#include "battle/enemies/shared/CurveValue.h"
#include "engine/scene/Pace.h"
#include "framework/scene/Layers.h"

namespace game {

// The way point of an aircraft.
struct Destination {
    Vec3 destination{0};
    float maxTimeToReachPos = 20;  // seconds after which it counts as reached anyway
    float startTime = World::get().timeSinceSceneLoad();
    float distance = 0;  // when it was last measured
    float nearestDistance = 1000;

    // True when the destination is within `reach`, when it was passed within `check` and is being left
    // behind, or when it is overdue. Then it counts anew.
    bool ReachDestination(Vec3 position, float reach, float check);
    void CalculatorDis(Vec3 position) { distance = engine::distance(position, destination); }
    void ResetStartTime() { startTime = World::get().timeSinceSceneLoad(); }
};

// How every aircraft flies: straight ahead, turning towards one way point at a time. A kind says where to go
// next in SetState, every third frame, and how it flies in StateAction, every frame. Neither is called before
// InitAirPlane or after its death: shot down it dives and crashes from here, and hit by a rocket it stops.
class AirPlaneMoveBase : public UnitPart {
    COMPONENT(AirPlaneMoveBase, UnitPart);
    FIELD(rotaBody, Ref<SceneObject>);  // banks, pitches and rolls; the unit itself only heads
    FIELD_WITH(moveSpeed, 30, float);   // metres a second, unless its record has one
    FIELD_WITH(rotaSpeed, 30, float);   // degrees a second
    FIELD_WITH(TurnTiltSpeed, 0.02f, float);
    FIELD_WITH(TurnTiltForce, 40, float);
    FIELD_WITH(frameAfterSetState, 2, int);  // frames between two decisions
    FIELD(ListMapMove, List<AirPlaneMapMove>);
    // Metres that the points of its table, and its way between them, keep above hills and roofs; 0: none.
    FIELD(clearance, float);

    // ---- the crash
    OPTIONAL_FIELD(effectSc, Ref<AirPlaneEffectBase>);
    FIELD_WITH(groundMask, 1 << Layers::Default | 1 << Layers::Water, int);
    FIELD_WITH(diveDirOnDead, Vec3(0, -0.5f, 1), Vec3);  // from its heading
    FIELD_WITH(rotaSpeedOnDead, 0.05f, float);           // degrees a frame that its roll gains each second
    FIELD_WITH(maxRotaOnDead, 5, float);
    // Ends of the line that must touch the ground, from its place along the world's axes.
    FIELD_WITH(checkPos1, Vec3(0, 1.5f, 4), Vec3);
    FIELD_WITH(checkPos2, Vec3(0, 1.5f, -5.5f), Vec3);

public:
    void onActivated() override;
    void onFrame() override;

    virtual void OnDead(bool byGun);  // its damage component tells it
    virtual void KillBot();           // it has flown away: no death, no kill

protected:
    // To the player's right or left. `Same` is the side on which the aircraft is now.
    enum class Side { Same, Other, Right, Left };
    // A row of a flight plan: at the way point of `state` it heads for `to`, and is in `next`.
    template <class State> struct Leg {
        State state;
        AirPlanePosType to;
        Side side;
        State next;
        float speed = 0;  // the part of moveSpeed that it eases to; 0: as it is
    };
    // How the body is held on a leg. Speeds are parts of the way each second; 0 leaves that axis alone.
    struct Posture {
        float bankSpeed = 0.2f, bankLimit = 25;  // towards the way point, degrees
        float pitchSpeed = 0, pitch = 0;         // degrees, nose down
    };

    virtual void CheckInput();
    virtual void InitAirPlane() {}  // chooses the first way point
    virtual void SetState() = 0;
    virtual void StateAction() = 0;

    // ---- way points
    bool IsOnRight() const;
    void FlyTo(Vec3 point);
    void FlyTo(AirPlanePosType position, Side side);
    void FlyToTarget(float above) { FlyTo(target->position() + Up * above); }
    Vec3 AboveLand(Vec3 point) const;  // lifted by its clearance where a hill or roof is in the way
    void FaceDestination() { object()->lookAt(des.destination); }
    bool Reached(float reach = 2, float check = 60);
    // Takes the next leg if the plan has a row for this state and its way point is reached; says whether it
    // did.
    template <class State, size_t N> bool FollowPlan(const Leg<State> (&plan)[N], State& state) {
        auto leg = std::ranges::find(plan, state, &Leg<State>::state);
        if (leg == std::end(plan) || !Reached()) return false;
        if (leg->speed != 0) EaseSpeedTo(moveSpeed * leg->speed);
        FlyTo(leg->to, leg->side);
        state = leg->next;
        return true;
    }

    // ---- flying
    void Fly(float climb = 0);  // so many metres up for each one forward
    void Move(Vec3 direction);  // along its own axes, without turning
    void Fly(Posture posture);
    void Pitch(float degrees, float speed);  // of the body, nose down
    void Bank(float speed, float limit) { Bank(des.destination, speed, limit); }
    void Bank(Vec3 toward, float speed, float limit);
    void Level(float speed = 0.4f) { Bank(object()->toWorld(Forward), speed, 0); }
    virtual void SetTempRotaSpeed(float campAngle, float addedSpeed);  // fits its turn to the way point
    void EaseSpeedTo(float speed, float seconds = 2);                  // FollowSpeedCurve then does it
    void FollowSpeedCurve() { tempMoveSpeed = speedCurve.GetCurveValue(); }
    float GetAttackTypePecent(int style) const;  // its chance by the record's FireStyle; 1 without any

    // ---- the crash
    virtual void Dive();  // a frame of it
    void CalcuRotaDir();
    void RotaBodyOnDive();
    virtual Vec3 DivePoint() const;
    bool TouchesGround() const;

    Ref<SceneObject> target;  // the player
    AirPlaneMapMove CurrentMap;
    Destination des;
    Hover hover;
    CurveValue speedCurve, rotaCurve;
    float tempMoveSpeed = 0, tempRotaSpeed = 0;  // what it flies with just now
    float diveTime = 0;                          // seconds
    bool fliesLow = false;                       // it lands or rams, and does not keep its clearance

private:
    enum class Phase { Starting, Flying, Diving, Down };

    void StartAirPlane();
    void RunSetState();

    Phase phase_ = Phase::Starting;
    EveryFrames decisions_;
    int decisionsMade_ = 0;
    float countRotaDive_ = 0;
    float climb_ = 0;  // metres a second, over hills
    bool rotaDir_ = false;
};

// The damage side of most aircraft: gunfire brings it down, a rocket tears it apart in the air.
class AircraftEffect : public AirPlaneEffectBase {
    COMPONENT(AircraftEffect, AirPlaneEffectBase);
    OPTIONAL_FIELD(moveScript, Ref<AirPlaneMoveBase>);  // else the one beside it
    OPTIONAL_FIELD(explosionTail, Ref<SceneObject>);    // burns while it falls
    FIELD(alwaysExplodes, bool);                        // it never dives

protected:
    void CheckInput() override;
    void InitiBot() override { Hide(muzzle); }
    void botDieByGun() override;
    void botDieByRocket() override;
    void BreakUp();  // in the air, without a blast
};

}
