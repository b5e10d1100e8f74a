#pragma once
#include "battle/enemies/shared/UnitPart.h"
#include "engine/physics/Physics.h"
#include "framework/scene/Layers.h"

namespace engine {
class Animator;
class SoundClip;
class SoundSource;
}

// A soldier without a mind: he walks to his first destination, stays there, and fires now and then. These
// four components stand beside his hub.
namespace game {

// Animates him; he has one stance for each life.
class BotAtorControl : public UnitPart {
    COMPONENT(BotAtorControl, UnitPart);
    FIELD(ator, Ref<Animator>);
    FIELD_WITH(runs, true, bool);  // else he walks

public:
    bool isMove = true, IsCrouch = false, IsProne = false;

    void onActivated() override;
    void onFixedStep() override;

private:
    void RandomAnim();
    void OnDead(bool dead);
};

// Lets him attack once he has arrived, but not while he flinches.
class BotBehavior : public UnitPart {
    COMPONENT(BotBehavior, UnitPart);

public:
    void ShopNavMeshAgent(float stopTime);

    void onActivated() override;
    void onFixedStep() override;

private:
    void GetHitAcction();
    void DeadAcction(bool dead);
    Routine Halt(float stopTime);

    float mayAttackFrom_ = 0;  // game time
    RoutineHandle halt_;
};

// His blood and his cries.
class BotEffects : public UnitPart {
    COMPONENT(BotEffects, UnitPart);
    OPTIONAL_FIELD(audioSource, Ref<SoundSource>);
    FIELD(GetHit, List<Ref<SoundClip>>);
    OPTIONAL_FIELD(BloodImpact, Ref<SceneObject>);

public:
    void onActivated() override;

private:
    void OnGetHit();
    void OnDead(bool dead);
};

// His rifle: a shot each attackDuration, and up to a second more.
class BotShot : public UnitPart {
    COMPONENT(BotShot, UnitPart);
    FIELD(Muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(effectObject, Ref<SceneObject>);  // flash and sound; shown for half a second
    OPTIONAL_FIELD(aimSignal, Ref<SceneObject>);     // shown in the last second before a shot
    OPTIONAL_FIELD(trail, Ref<SceneObject>);
    FIELD_WITH(layerHit, 1 << Layers::Default | 1 << Layers::LocalPlayer, int);
    FIELD(bullets, int);  // below 0 it is silent

public:
    void Fire_FireABullet(const Ref<SceneObject>& target);

    void onActivated() override;
    void onFixedStep() override;

private:
    void HideFlash() { Hide(effectObject); }

    float delay_ = 3, countDown_ = 3;  // seconds
};

}
