#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"
#include <deque>
#include <unordered_map>

namespace game {

// What every pooled object carries.
class IPoolObject : public Component {
    COMPONENT(IPoolObject, Component);

public:
    Ref<SceneObject> Prefab;  // the template it was made from

    virtual void Init() {}          // each time it is handed out
    virtual void OnPushToPool() {}  // each time it comes back, before it is deactivated
};

// Short-lived objects of a scene, used again instead of made anew: effects, projectiles, notices. There is a
// queue for each template (not for each name), and every scene load empties them.
class ObjectPool : public Component {
    COMPONENT(ObjectPool, Component);

public:
    static Ref<ObjectPool> Instance();  // the one in the scene; null when there is none
    static void Reset();                // looks it up again next time

    // Makes some in advance.
    bool AddToPool(const Ref<SceneObject>& prefab, int count, SceneObject* parent = nullptr);
    Ref<SceneObject> PopFromPool(const Ref<SceneObject>& prefab, bool forceInstantiate = false,
                                 bool instantiateIfNone = true, SceneObject* container = nullptr);
    // Gives it back, or destroys it, and empties the caller's variable.
    void PushToPool(Ref<SceneObject>& obj, bool retainObject = true, SceneObject* newParent = nullptr);
    void PushToPool(Ref<SceneObject>&& obj) { PushToPool(obj); }

    Ref<SceneObject> CreateObject(const Ref<SceneObject>& prefab, SceneObject* container = nullptr);
    using Queue = std::deque<Ref<SceneObject>>;
    Queue* FindInContainer(const Ref<SceneObject>& prefab);  // null only without a template
    void ReleasePool();

private:
    struct Entry {
        Ref<SceneObject> prefab;  // kept, so that no other template can take its place in memory
        Queue queue;
    };
    std::unordered_map<const Object*, Entry> container_;

public:
    // ---- not used by the game
    void ReleaseItems(const Ref<SceneObject>& prefab, bool destroyObject);
};

}
