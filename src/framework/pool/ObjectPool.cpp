/*
 * Keeps spare instances of templates, one queue for each template, so that they are used again
 * instead of made anew. CreateObject notes in the instance's IPoolObject which template it came
 * from, and PushToPool reads that to find the queue it goes back to. PopFromPool wakes the spare
 * that has waited longest or makes a new instance, and calls Init either way.
 */
#include "framework/pool/ObjectPool.h"
#include "engine/Log.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(IPoolObject);
REGISTER_COMPONENT(ObjectPool);

static Ref<ObjectPool> instance;

Ref<ObjectPool> ObjectPool::Instance() {
    if (!instance) instance = world().find<ObjectPool>();
    return instance;
}
// Makes the next Instance search the world again instead of giving out the pool found before.
void ObjectPool::Reset() { instance = nullptr; }

Ref<SceneObject> ObjectPool::CreateObject(const Ref<SceneObject>& prefab, SceneObject* container) {
    // Checked on the template, because the instance is expected to have the same component: below,
    // where Prefab is set, and in PopFromPool, which calls Init.
    if (!prefab->get<IPoolObject>()) {
        Log::error("Wrong type of object: " + prefab->name().str() + " cannot be pooled");
        return nullptr;
    }
    auto object = instantiate(prefab, container);
    object->get<IPoolObject>()->Prefab = prefab;
    return object;
}

ObjectPool::Queue* ObjectPool::FindInContainer(const Ref<SceneObject>& prefab) {
    if (!prefab) return nullptr;
    // A template not seen before gets an empty queue here, so null comes back only for a null
    // template.
    auto& entry = container_[prefab.identity()];
    entry.prefab = prefab;
    return &entry.queue;
}

Ref<SceneObject> ObjectPool::PopFromPool(const Ref<SceneObject>& prefab, bool forceInstantiate,
                                         bool instantiateIfNone, SceneObject* container) {
    Ref<SceneObject> object;
    if (forceInstantiate)
        object = CreateObject(prefab);
    else {
        Queue* queue = FindInContainer(prefab);
        if (queue && !queue->empty()) {
            object = queue->front();
            queue->pop_front();
            if (object) {  // it may have been destroyed meanwhile
                object->setActive(true);
                object->setParent(container, SceneObject::Keep::Local);
            }
        }
        // Also reached when the spare was destroyed: only the first in the queue is tried.
        if (!object && prefab && instantiateIfNone) object = CreateObject(prefab, container);
    }
    if (object) object->get<IPoolObject>()->Init();
    return object;
}

void ObjectPool::PushToPool(Ref<SceneObject>& obj, bool retainObject, SceneObject* newParent) {
    // Empties the caller's reference at once, so that it cannot be used to reach an object that is
    // pooled or destroyed.
    auto object = std::exchange(obj, nullptr);
    if (!object) return;
    if (!retainObject) return destroy(object);
    if (newParent) object->setParent(newParent, SceneObject::Keep::Local);
    auto pooled = object->get<IPoolObject>();
    if (!pooled) return;
    if (auto* queue = FindInContainer(pooled->Prefab)) queue->push_back(object);
    pooled->OnPushToPool();
    object->setActive(false);
}

bool ObjectPool::AddToPool(const Ref<SceneObject>& prefab, int count, SceneObject* parent) {
    if (!prefab) return false;
    for (int i = 0; i < count; ++i) {
        // Forced, because an ordinary pop would take back the spare just pushed: from an empty
        // queue, a count of 3 would leave one spare instead of three.
        auto object = PopFromPool(prefab, true);
        PushToPool(object, true, parent);
    }
    return count > 0;
}

void ObjectPool::ReleaseItems(const Ref<SceneObject>& prefab, bool destroyObject) {
    Queue* queue = FindInContainer(prefab);
    if (!queue) return;
    // Taken out first, so that whatever the destruction sets off finds the queue empty. Without
    // destroyObject the spares are only dropped from the pool.
    auto items = std::exchange(*queue, {});
    for (auto& object : items)
        if (destroyObject) destroy(object);
}

void ObjectPool::ReleasePool() {
    auto all = std::exchange(container_, {});
    for (auto& [key, entry] : all)
        for (auto& object : entry.queue) destroy(object);
}

}
