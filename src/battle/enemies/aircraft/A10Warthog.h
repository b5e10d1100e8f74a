#pragma once
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"

namespace game {

// An attack plane with a cycle of seven runs: guns, rockets, and once rockets with a bomb. Between two runs
// it swings out behind the player and comes round with a double roll.
class A10WarthogMove : public AirPlaneMoveBase {
    COMPONENT(A10WarthogMove, AirPlaneMoveBase);
    FIELD(bodyPreform, Ref<SceneObject>);  // below rotaBody; does the rolls
    FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(runSignal, Ref<SceneObject>);  // shown, and heard, while it comes at the player
    // Launch points, which are also what the player sees hanging there.
    FIELD(bombStartPos, Ref<SceneObject>);
    FIELD(rocket2StartPos, List<Ref<SceneObject>>);  // of a rocket run
    FIELD(rocket4StartPos, List<Ref<SceneObject>>);  // of the run with the bomb
    // Pooled templates.
    OPTIONAL_FIELD(bombSource, Ref<SceneObject>);
    OPTIONAL_FIELD(rocketSource2, Ref<SceneObject>);
    OPTIONAL_FIELD(rocketSource4, Ref<SceneObject>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);
    FIELD_WITH(disStartGunAttack, 80, float);  // metres from the player at which it fires
    FIELD_WITH(tiltSpeed, 1.2f, float);        // of its banking between runs
    FIELD_WITH(campRotaAngle, 110, float);     // degrees that it banks at most

public:
    void OnDead(bool byGun) override;

protected:
    enum class State { ToTarget, ToBehindAfterAttack, AroundPos, ToStartAttackPos };
    enum class AttackType { MaChineGun, Rocket, BombAndRocket };

    void CheckInput() override;
    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;

    // Stunts: about its long axis, towards the side of the point.
    void SetBodyPreformRota(Vec3 point, float angle, float seconds, Action<void()> done = nullptr);
    void SetPreformBodyRota720(Vec3 point) { SetBodyPreformRota(point, 720, Rota720Time()); }
    void SetPreformBodyRota360(Vec3 point) { SetBodyPreformRota(point, 360, Rota720Time() * 0.5f); }

    struct Life {
        State currentState = State::ToTarget;
        AttackType attackType = AttackType::Rocket;
        bool attackOnCurrentTurn = false, rota360 = false;
    };
    PerLife<Life> life_{this};

private:
    float Rota720Time() const { return 40 / moveSpeed * 7; }
    void SwingRound();
    void LineUp();
    void StartRun();
    void Run();
    void Attack();

    int moveStep_ = 0;  // in the cycle; a plane that is used again goes on with it
};

class A10WarthogEffect : public AircraftEffect {
    COMPONENT(A10WarthogEffect, AircraftEffect);
};

}
