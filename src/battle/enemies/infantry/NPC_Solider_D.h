#pragma once
#include "battle/enemies/hub/ScriptedUnits.h"

namespace engine {
class Animator;
}

namespace game {

class VehicleMoveBase;

// A rifleman who needs no state graph: he runs to each point of his house in turn, and fires there standing,
// kneeling or lying. His clips start him: TakeListPoint and CheckVehicle, then Moving.
class NPC_Solider_D : public D_INPUT_Head {
    COMPONENT(NPC_Solider_D, D_INPUT_Head);
    FIELD(Anim, Ref<Animator>);

public:
    void TakeListPoint();
    void CheckVehicle();  // takes the pose for what he rides on
    void DoneOnAshore();
    void Moving();
    void SetIsHit();
    void SetOnDead(bool dead);

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

private:
    void TakePose(const char* state, const char* where);  // and tells the log
    void BoardBoat(const Ref<VehicleMoveBase>& boat);
    Routine Patrol();
    Routine RunTo(Vec3 point);
    Routine HoldPosition();
    void Fire();
    void PauseState();

    List<Vec3> wayPoints_ = List<Vec3>::empty();
    Ref<VehicleMoveBase> boat_;
    bool inFire_ = false;
};

// ---- not used by the game

// Turns flags into triggers of a soldier's animator, for trying out his clips.
class TalibanNewMove : public Component {
    COMPONENT(TalibanNewMove, Component);
    FIELD(ator, Ref<Animator>);
    FIELD(IsRun, bool);  // each sets its trigger in the next frame
    FIELD(IsDead, bool);
    FIELD(IsIdle, bool);
    FIELD(IsGetHit, bool);

public:
    void onFrame() override;
};

}
