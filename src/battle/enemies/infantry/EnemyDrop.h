#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Animator;
class ClipSet;
}

namespace game {

class BotNetwork;

// Added to a soldier while he rides a helicopter: if he dies there, he falls to the ground. It removes itself
// when its work is done.
class EnemyDrop : public Component {
    COMPONENT(EnemyDrop, Component);

public:
    enum class DropType { HeliMH6, HeliBellUH, MH6Explosion };  // the last is thrown forward

    void SetDropSpeed(float inputDropSpeed, float inputSpeedUpOnDrop);
    void SetDropType(int dropType) { dropType_ = DropType(std::clamp(dropType, 0, 2)); }
    void SetDropType(DropType dropType) { dropType_ = dropType; }
    void SetAtorController(const Ref<ClipSet>& clips);
    void OnDead(bool IsDead);
    void OnDropOnMh6();
    void SetNullParent();  // begins the straight fall
    void LandDone();

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

private:
    void DropOnMh6();
    void FlyOnMH6Explosion();
    void CalculatorBezierPos();

    Ref<BotNetwork> botNet_;
    Ref<Animator> ator_;
    DropType dropType_ = DropType::HeliMH6;
    float dropSpeed_ = 15, speedUpOnDrop_ = 4;  // metres a second, and its growth each second
    void (EnemyDrop::*fall_)() = nullptr;
    Vec3 startPos_{0}, landPos_{0};
    List<Vec3> arc_;
    float arcPart_ = 0, arcPace_ = 0;

public:
    // ---- not used by the game
    void OffDropOnMh6();
};

// Puts a supply crate onto the ground below it.
class EnemyAirDrop : public Component {
    COMPONENT(EnemyAirDrop, Component);
    FIELD(model, Ref<SceneObject>);

public:
    bool IsGrounded();
    void Jump();

private:
    Vec3 ground_{0};

public:
    // ---- not used by the game
    Ref<SceneObject> GetModel() const { return model; }
};

}
