/*
 * Carries a pooled piece of loot through one use. Activation starts the born effect and the rest
 * period, onFrame then lifts the item and hands it back once its deadline has passed, and
 * OnPushToPool settles the effects on the way out. Activation clears the deadline, so
 * SetAutoDestroy counts only when it is called afterwards.
 */
#include "battle/loot/ObjectPool_Pickup.h"
#include "engine/motion/Animator.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(ObjectPool_Pickup);

constexpr float SecondsAtRest = 1.5f;  // before it rises

void ObjectPool_Pickup::onActivated() {
    auto pool = ObjectPool::Instance();
    if (pool && BornEffect && (born_ = pool->PopFromPool(BornEffect, false, true, object()))) {
        born_->setLocalPosition(Vec3(0));
        born_->setLocalRotation(NoRotation);
        born_->setLocalScale(Vec3(1));
    }
    waitToFly_ = SecondsAtRest;
    timeToDie_.reset();
    if (auto animator = object()->get<Animator>()) animator->setTrigger("Start");
    if (HideObject) startRoutine(HideAtFirst());
}

Routine ObjectPool_Pickup::HideAtFirst() {
    HideObject->setActive(false);
    co_await seconds(1);
    HideObject->setActive(true);
}

void ObjectPool_Pickup::SetAutoDestroy(float seconds) { timeToDie_ = world().time() + seconds; }

void ObjectPool_Pickup::onFrame() {
    if (timeToDie_ && world().time() > *timeToDie_) return ObjectPool::Instance()->PushToPool(Ref(object()));
    // It would leave the sky while the game is paused.
    if (waitToFly_ <= 0 && Speed != 0 && world().frameTime() > 0) object()->translate(Up * Speed);
    // A paused game has a frame time of 0, so the rest does not run down in it. Below 0 the value
    // only means that the rest is over.
    waitToFly_ -= world().frameTime();
}

void ObjectPool_Pickup::OnPushToPool() {
    timeToDie_.reset();
    // Hidden with the item, an effect that still plays would never go back by itself.
    if (born_ && born_->isSelfActive() && born_->parent() == object())
        ObjectPool::Instance()->PushToPool(born_);
    if (auto effect = DieEffect ? ObjectPool::Instance()->PopFromPool(DieEffect) : nullptr)
        effect->setPosition((EffectPoint ? EffectPoint.get() : object())->position());
}

}
