#pragma once
#include "framework/pool/ObjectPool.h"

namespace engine {
class ParticleSystem;
class TrailRenderer;
}

namespace game {

// What shows where a bullet lands. It goes back to the pool when its particles have died out.
class BulletImpactEffect : public IPoolObject {
    COMPONENT(BulletImpactEffect, IPoolObject);

public:
    void Init() override;

private:
    Routine AutoPushToPool(Ref<ParticleSystem> particle);
};

// The streak from a muzzle to where the bullet went. Take it from the pool, place it, then give it its
// destination.
class BulletTrail : public IPoolObject {
    COMPONENT(BulletTrail, IPoolObject);
    OPTIONAL_FIELD(trailRenderer, Ref<TrailRenderer>);
    FIELD_WITH(Speed, 200, float);   // metres a second
    FIELD_WITH(LifeTime, 5, float);  // seconds at most

public:
    // Does all of that in one; nothing without a template.
    static void Draw(const Ref<SceneObject>& trail, Vec3 from, Vec3 to);

    void Init() override;
    void Init(Vec3 destination);

    void onFrame() override;

private:
    Vec3 direction_{0};
    float travelled_ = 0, way_ = 0, startedAt_ = 0;
};

}
