#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"
#include "battle/enemies/infantry/Riders.h"

namespace game {

// A bomber that sows its whole cargo on each run over the player, and between runs may strafe him.
class He111Move : public AirPlaneMoveBase {
    COMPONENT(He111Move, AirPlaneMoveBase);
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(runSignal, Ref<SceneObject>);
    FIELD(bombStartPos, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    FIELD_WITH(attackBombHight, Vec2(15, 25), Vec2);  // metres above the player
    FIELD_WITH(attackbombDis, 120, float);            // from there, where it begins to drop
    FIELD_WITH(dropBombRateTime, 1, float);           // seconds between two
    FIELD_WITH(attackGunDis, 80, float);
    FIELD_WITH(attackGunFlyUpDis, 70, float);  // where it pulls up again
    FIELD_WITH(attackGunHight, 10, float);
    FIELD(dropSpeed, Curve);  // metres a second over the seconds of its fall

protected:
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;
    void Dive() override;

private:
    enum class State { ToStartLoop, ToTargetBomb, ToBehind, ToStartAttackGun, ToTargetGun };
    void BeginRun(State run, float height);
    void Run(float opensAt, float endsAt);
    Routine DropBomb();

    struct Life {
        State currentState = State::ToStartLoop;
        bool attacked = false;  // on this run
    };
    PerLife<Life> life_{this};
};

class He111Effect : public AircraftEffect {
    COMPONENT(He111Effect, AircraftEffect);
};

// A canopy that glides to the player with a bomb, which is a unit too. Both end where it lands. Shot, it
// drops straight down.
class He111Parachute : public UnitPart {
    COMPONENT(He111Parachute, UnitPart);
    FIELD(parachute, Ref<SceneObject>);
    FIELD(bombPos, Ref<SceneObject>);
    FIELD(rotaBody, Ref<SceneObject>);  // hangs upright, and swings by these degrees over seconds
    FIELD(rotaBodyX, Curve);
    FIELD(rotaBodyZ, Curve);
    FIELD_WITH(angleLandRange, Vec2(120, 240), Vec2);  // degrees from the player's heading
    FIELD_WITH(disLandRange, Vec2(5, 10), Vec2);
    FIELD_WITH(groundMask, 1 << Layers::Default | 1 << Layers::Water, int);

public:
    void onActivated() override;
    void onFrame() override;

private:
    void InitBot();
    void OnDead(bool dead);
    void OnBombExpLosion(bool exploded);
    void Land();

    struct Life {
        std::optional<Rider> bomb;
        Vec3 landPos{0}, dropDir{random().range(-1.f, 1.f), -1, 0};
        float countTime = 0, fallTime = 0, moveSpeed = 8;
        bool landed = false;
    };
    PerLife<Life> life_{this};
};

}
