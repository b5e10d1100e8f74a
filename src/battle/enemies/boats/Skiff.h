#pragma once
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/shared/UnitPart.h"

namespace engine {
class SoundSource;
}

namespace game {

class EnemyIKHandling;

// For a boat whose course is a clip, which calls BoatStop where it lands. Its animator has the triggers
// IsHide, to sail off, and IsDead; the record's moveSpeed is that of the clip.
class BoatAnimatorController : public UnitPart {
    COMPONENT(BoatAnimatorController, UnitPart);
    FIELD(audioSource, Ref<SoundSource>);  // the engine
    FIELD(animator, Ref<Animator>);
    FIELD(botHideTime, float);  // seconds from sailing off until it is put away

public:
    void BoatStop();
    void FireEvent();  // a burst, unless its gunner has fallen

    void onActivated() override;

private:
    void OnOutOfSpawn();
    void SetIsDead(bool isDead);
    Routine Founder();

public:
    // ---- not used by the game
    void SetAnimatorSpeed(int speed);
};

// The crew of a boat as its weak points: figures that flinch, fall, fire and jump overboard, by the triggers
// hit, die, fire, jump and idle. The first one has the gun.
class SkiffHealth : public EnemyHealth {
    COMPONENT(SkiffHealth, EnemyHealth);
    FIELD_WITH(Animators, List<Ref<Animator>>::empty(), List<Ref<Animator>>);  // in the order of Weaknesses
    FIELD_WITH(EnemyIKHandlings, List<Ref<EnemyIKHandling>>::empty(), List<Ref<EnemyIKHandling>>);
    FIELD_WITH(waitTime, 1.4f, float);        // seconds of firing, and of a jump
    FIELD_WITH(disableAnimator, true, bool);  // a figure freezes two seconds after each movement
    FIELD(getAnimator, bool);                 // the figures are those that the carrier shows

public:
    void Init(const WeakPoints& weaknesses) override;
    void TurnOffWeakPoint(const Ref<WeakPointAttribute>& weakPoint, Vec3 bulletEnd) override;
    void TurnOnWeakPoint(const Ref<WeakPointAttribute>& weakPoint) override;
    void HitWeakPoint(const Ref<WeakPointAttribute>& weakPoint) override;

    void onFirstFrame() override;
    void onDestroyed() override;

private:
    int IndexOf(const Ref<WeakPointAttribute>& weakPoint) const;  // -1 if no collider has its name
    void HoldHands(int figure, bool held);
    void Play(int figure, const char* trigger);
    Routine PlayAnimation(int figure, const char* trigger);
    void SetFire();
    Routine ReturnToIdle();
    void OnBotSpawn(int amount) { startRoutine(JumpOverboard(amount)); }
    Routine JumpOverboard(int amount);

    RoutineHandle idleRoutine_;
    std::map<int, RoutineHandle> playing_;  // by figure
};

}
