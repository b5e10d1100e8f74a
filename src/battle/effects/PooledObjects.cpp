/*
 * Takes effects out of the object pool, places them, and sends objects back after a delay.
 * ShowEffect is the way out; the Init methods start the routines that are the way back. Without a
 * pool nothing is shown and nothing is returned.
 */
#include "battle/effects/PooledObjects.h"
#include "services/SoundManager.h"

namespace game {

REGISTER_COMPONENT(ReturningObject);
REGISTER_COMPONENT(ObjectPool_Effect);
REGISTER_COMPONENT(ObjectPool_PushToPool);
REGISTER_COMPONENT(ObjectPool_UIBattleActivityItem);
REGISTER_COMPONENT(ObjectPool_Item);

Ref<SceneObject> ShowEffect(const Ref<SceneObject>& effect, Vec3 position, Quat rotation) {
    auto pool = ObjectPool::Instance();
    auto shown = pool && effect ? pool->PopFromPool(effect) : nullptr;
    if (!shown) return nullptr;
    shown->setPosition(position);
    shown->setRotation(rotation);
    return shown;
}

// Deactivation ends the routine, so an object given back early does not come back twice.
Routine ReturningObject::PushBack(float wait) {
    co_await seconds(wait);
    if (auto pool = ObjectPool::Instance()) pool->PushToPool(Ref<SceneObject>(object()));
}

void ObjectPool_Effect::Init() {
    // With 0 the object can still get its delay from AutoPushToPool.
    if (waitTime != 0) startRoutine(PushBack(waitTime));
}

void ObjectPool_PushToPool::Init() {
    object()->setLocalScale(Vec3(1));
    startRoutine(PushBack(waitTime));
}

void ObjectPool_PushToPool::onFirstFrame() {
    // A group that the source already has is kept.
    if (audioSource && !audioSource->group)
        if (auto manager = SoundManager::Instance()) audioSource->group = manager->soundMixerMaster;
}

void ObjectPool_UIBattleActivityItem::Init() {
    object()->setLocalScale(Vec3(1));
    startRoutine(Fade());
}

Routine ObjectPool_UIBattleActivityItem::Fade() {
    canvasGroup->setOpacity(1);
    co_await seconds(5);
    canvasGroup->setOpacity(0);
    // The notice is invisible for a frame before it goes back; Fade makes it opaque again at its
    // next use.
    co_await nextFrame();
    if (auto pool = ObjectPool::Instance()) pool->PushToPool(Ref<SceneObject>(object()));
}

}
