#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Animator;
}

namespace game {

class BotNetwork;
class EnemyNavMesh;

// What the two ways of setting a passenger down share.
class Passenger : public Component {
    COMPONENT(Passenger, Component);

public:
    void SetIsDead(bool dead);  // one who dies on his way out leaves the carrier at once

    void onActivated() override;
    void onDeactivated() override;

protected:
    Ref<BotNetwork> Hub() const;
    void HoldAgent();
    Ref<EnemyNavMesh> SetDown();  // his navigation, switched on; null for the dead

    bool isRun_ = false, isPending_ = false;
};

// Hands a passenger over to his own navigation, after a delay.
class EnemyMove : public Passenger {
    COMPONENT(EnemyMove, Passenger);

public:
    void SetMove();  // in 3 s; both wait for the soldier to be shown
    void SetMoveImmediate(float seconds);

    void onActivated() override;

private:
    static Routine HandOver(Ref<EnemyMove> self, float delay);
};

// The same with a jump. No unit has it; the game uses Translation alone.
class EnemyJump : public Passenger {
    COMPONENT(EnemyJump, Passenger);

public:
    void SetJump();
    // Smoothly; `value` is a speed if moveType is set, else seconds.
    static Routine Translation(Ref<SceneObject> moved, Vec3 start, Vec3 end, float value, bool moveType);

    void onActivated() override;
    void onDeactivated() override;

private:
    static Routine JumpOut(Ref<EnemyJump> self);
};

// Keeps a soldier's hands on two points.
class EnemyIKHandling : public Component {
    COMPONENT(EnemyIKHandling, Component);
    FIELD(Animator, Ref<engine::Animator>);
    FIELD_WITH(IKWeight, 1, float);
    FIELD(LeftIKTarget, Ref<SceneObject>);
    FIELD(RightIKTarget, Ref<SceneObject>);
    FIELD(HintLeft, Ref<SceneObject>);  // where the elbows point
    FIELD(HintRight, Ref<SceneObject>);

public:
    void onActivated() override;
    void onDeactivated() override;

private:
    void Reach(int layer);
};

}
