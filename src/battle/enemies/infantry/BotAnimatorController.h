#pragma once
#include "engine/motion/Name.h"
#include "engine/scene/Pace.h"
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Animator;
class ClipSet;
class NavAgent;
}

namespace game {

class BotNetwork;
class BotPlayerAnimation;

// Animates a soldier of the state graph by what it sees him do: he runs, takes a stance where he stops to
// fire, flinches and falls. Carriers give him other clips while he rides, jumps or hangs on a parachute.
class BotAnimatorController : public Component {
    COMPONENT(BotAnimatorController, Component);
    OPTIONAL_FIELD(botPlayerAnimation, Ref<BotPlayerAnimation>);
    OPTIONAL_FIELD(parachuteController, Ref<ClipSet>);
    OPTIONAL_FIELD(jumpController, Ref<ClipSet>);
    OPTIONAL_FIELD(defaultController, Ref<ClipSet>);  // else those that the animator has at first
    FIELD(animator, Ref<Animator>);
    OPTIONAL_FIELD(navMeshAgent, Ref<NavAgent>);

public:
    bool IsCrouch = false, IsProne = false;  // the stance drawn at the last stop

    // The dead keep their clips.
    void ChangeParachuteController(bool isParachute);
    void ChangeJumpController(bool isJump);
    void ChangeBoadController(bool isBoad, const Ref<ClipSet>& clips);  // null: his own
    void ReturnDefaultAnimController();
    void SetIsAtorBellUHOverride(bool on) { isOnRope_ = on; }
    void SetCrouch();
    void PlayAnim(Name state);
    void SetAtorTrigger(Name parameter);
    void SetAtorBool(Name parameter, bool on);

    Vec3 GetAnimatorPosition() const;
    bool IsBotDead() const;
    bool IsAttacking() const;
    bool IsBoadAction() const;
    bool IsJumpOutBoat() const;
    float GetDeathStyle() { return deathStyle_; }  // 0 standing, 1 crouching, 2 prone, 3 to 7 thrown

    void onCreated() override;
    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

private:
    enum class Stance { Standing, Crouching, Prone };

    void SetRun();
    void SetFire();
    void SetGrenade();
    void SetIsHit1() { Flinch("IsHit1"); }
    void SetIsHit2() { Flinch("IsHit2"); }
    bool ConditionThrowGrenade() { return !IsCrouch && !IsProne; }
    void OnDead(bool dead);

    bool CanWalk() const;
    void RandomAnim();
    void TakeStance(Stance stance);
    void Flinch(Name trigger);
    void TakeClips(const Ref<ClipSet>& clips);
    void PauseNavWithMode(float duration);
    Routine PauseNavigation(float duration);
    Routine DelayedDeath();
    void Fall();

    Ref<BotNetwork> bot_;
    Vec3 lastPosition_{0};
    EveryFrames looks_;
    Stance stance_ = Stance::Standing;
    bool isMoving_ = false, isOtherAction_ = false, isOnRope_ = false;
    float deathStyle_ = 0;
    RoutineHandle pause_;

public:
    // ---- not used by the game
    bool GetOtherAction() const { return isOtherAction_; }
};

// ---- not used by the game

// Where the weapon sits when its soldier stands, crouches and lies.
class BotPlayerAnimation : public Component {
    COMPONENT(BotPlayerAnimation, Component);
    FIELD(localPositions, List<Vec3>);
    FIELD(localEulerAngles, List<Vec3>);

public:
    Vec3 GetLocalPosition(int stance) const { return localPositions[stance]; }
    Vec3 GetLocalEulerAngles(int stance) const { return localEulerAngles[stance]; }
};

}
