#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Animator;
class SoundSource;
}

// Units whose clips pace their fire: the clips call these operations.
namespace game {

class BotNetwork;
class EnemyHandleGoInAnimation;

// What units with one gun and with two share: the pause between attacks, and their death.
class FireAnimationEvents : public Component {
    COMPONENT(FireAnimationEvents, Component);
    OPTIONAL_FIELD(moveAnimator, Ref<Animator>);  // has the trigger IsFire and the whole number GoIn
    OPTIONAL_FIELD(flyAnimator, Ref<Animator>);   // has the flag IsDead
    FIELD(bot, Ref<BotNetwork>);
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);
    FIELD(fireAudioSource, List<Ref<SoundSource>>);

public:
    void StartIdleEvent() { startRoutine(DelayAttack()); }
    void SetIsDead(bool v);

    void onActivated() override;
    void onDeactivated() override;

protected:
    virtual void HideFlashes() = 0;

private:
    Routine DelayAttack();
    Routine DelayUpdateHealth(bool dead);
};

class EnemyFireAnimationEvent : public FireAnimationEvents {
    COMPONENT(EnemyFireAnimationEvent, FireAnimationEvents);
    FIELD_WITH(IsFireABullet, true, bool);    // else rockets
    OPTIONAL_FIELD(Bhole, Ref<SceneObject>);  // shown while it fires
    OPTIONAL_FIELD(MuzzleFlash, Ref<SceneObject>);
    OPTIONAL_FIELD(Muzzle_EnemyShooter, Ref<SceneObject>);  // where bombs start
    OPTIONAL_FIELD(BomOjbect, Ref<SceneObject>);            // the bomb that is seen on it
    OPTIONAL_FIELD(enemyHandleGoInAnimation, Ref<EnemyHandleGoInAnimation>);
    FIELD_WITH(MaxAnimation, 3, int);  // ways of coming in, if that does not choose

public:
    void EnableBholeEvent() { ShowFire(true); }
    void DisableBholeEvent() { ShowFire(false); }
    void FireEvent();
    void Aim_BombEvent();
    void ActiveMuzzle(bool isActive);

    void onActivated() override;

protected:
    void HideFlashes() override { ActiveMuzzle(false); }

private:
    void ShowFire(bool on);
    bool CanBomb() const;
    Routine DelayShowBomb();
};

// Two guns, which can be shot off one by one; the lists are by gun.
class EnemyDoubleFireAnimationEvent : public FireAnimationEvents {
    COMPONENT(EnemyDoubleFireAnimationEvent, FireAnimationEvents);
    FIELD(Bholes, List<Ref<SceneObject>>);
    FIELD(MuzzleFlashs, List<Ref<SceneObject>>);  // each in a holder of its own
    FIELD(Guns, List<Ref<SceneObject>>);          // hidden when shot off
    FIELD(gun1, int);
    FIELD_WITH(gun2, 1, int);

public:
    void EnableBholeEvent(int index);
    void DisableBholeEvent(int index) { Bholes[index]->setActive(false); }
    void FireEvent();
    void RandomLoopEvent();  // sets the whole number Loop to a gun that it still has

    void onActivated() override;

protected:
    void HideFlashes() override;
};

}
