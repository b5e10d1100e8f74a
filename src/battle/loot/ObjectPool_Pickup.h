#pragma once
#include "framework/pool/ObjectPool.h"

namespace game {

// Loot that the player collects by shooting it. The tag of its collider says what it is: "bonuscash",
// "bonushp", "bonushp2", "bonusrocket", "bonusrocketelectric", "bonusrocketslow" or "bonusrocketexplosion".
class ObjectPool_Pickup : public IPoolObject {
    COMPONENT(ObjectPool_Pickup, IPoolObject);
    OPTIONAL_FIELD(BornEffect, Ref<SceneObject>);  // pooled templates
    OPTIONAL_FIELD(DieEffect, Ref<SceneObject>);
    OPTIONAL_FIELD(EffectPoint, Ref<SceneObject>);  // where DieEffect shows, if not at the item
    OPTIONAL_FIELD(HideObject, Ref<SceneObject>);   // hidden for the first second
    FIELD(Speed, float);                            // metres that it rises in each frame
    FIELD(CustomValue, int);  // cash, rockets or percent of health; 0 leaves it to the collector

public:
    void SetAutoDestroy(float seconds);

    void onActivated() override;
    void onFrame() override;
    void OnPushToPool() override;

private:
    Routine HideAtFirst();

    Ref<SceneObject> born_;
    std::optional<float> timeToDie_;
    float waitToFly_ = 0;
};

}
