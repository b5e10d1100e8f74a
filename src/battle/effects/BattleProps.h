#pragma once
#include "battle/effects/TemplateCheck.h"
#include "engine/motion/Animator.h"
#include "framework/messaging/Messages.h"
#include "game.h"

// Small things that stand in battle scenes and panels.
namespace game {

// Falls after three hits and stands up again after a while. A hit on a fallen one makes it fall again.
class SimpleTarget : public Component {
    COMPONENT(SimpleTarget, Component);
    FIELD(animator, Ref<Animator>);
    FIELD_WITH(MaxHP, 3, int);
    FIELD_WITH(HP, 3, int);

public:
    void TakeDamage(int dmg);  // each hit counts one, however strong
    void Die();

private:
    Routine Respawn();
};

// Animations of a chest show and hide its reward.
class OpenChestAnimEvent : public Component {
    COMPONENT(OpenChestAnimEvent, Component);
    FIELD(myReward, Ref<SceneObject>);

public:
    void Open() { myReward->setActive(true); }
    void Close() { myReward->setActive(false); }
};

// ---- not used by the game

// Tells when somebody enters or leaves its volume; only where players fight each other.
class LightningTrigger : public Component {
    COMPONENT(LightningTrigger, Component);

public:
    bool IsTrigger = false;
    Ref<TED_VoidMessage<>> Enteright = make<TED_VoidMessage<>>(), ExitLight = make<TED_VoidMessage<>>();

    void onFirstFrame() override;
    void onTriggerEntered(Collider& other) override;
    void onTriggerLeft(Collider& other) override;
    void onDestroyed() override { Enteright = ExitLight = nullptr; }
};

// Finds a component that content has not set, and says so when there is none.
template <class T>
void CheckInput(Ref<T>& componentCheck, const Ref<SceneObject>& targetCheck, const Text& typeName) {
    FindPart(componentCheck, targetCheck.get(), typeName, "Chưa có " + typeName);  // there is none
}

}
