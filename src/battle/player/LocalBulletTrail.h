#pragma once
#include "framework/pool/ObjectPool.h"

namespace engine {
class Animator;
}

namespace game {

// The bullet that the bullet camera follows. It flies while game time stands still, jumps to where it hits,
// shows the impact and goes back to the pool; that ends the bullet camera.
class LocalBulletTrail : public IPoolObject {
    COMPONENT(LocalBulletTrail, IPoolObject);
    FIELD(animator, Ref<Animator>);         // on real time
    FIELD(BulletNormal, Ref<SceneObject>);  // what the clip of the flight moves away
    FIELD(FireParticle, Ref<SceneObject>);  // shows unless the shot is silenced
    OPTIONAL_FIELD(MuzzleFlashPrefab, Ref<SceneObject>);

public:
    bool IsVehicle = false, IsHelicopter = false;
    Vec3 Point{0};

    void onActivated() override;
    void onDeactivated() override;

    using IPoolObject::Init;
    void Init(Vec3 hit, bool silence, int botId);  // the id of the enemy's record, or -1
    void ShowMuzzleFlash();
    void OnActionCameraEnable(bool isEnable);

private:
    Routine TargetDetectedAsync();
    void Return();
};

}
