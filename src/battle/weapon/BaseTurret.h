#pragma once
#include "framework/pool/ObjectPool.h"

// The player's turret, and what marks its places in a map.
namespace game {

// Where a turret stands in one place of one map.
struct OffsetInfo {
    VALUE(OffsetInfo);
    MEMBER(0, mapName, Text);
    MEMBER(0, TurretIndex, int);
    MEMBER(0, position, Vec3);
};

class BaseTurret : public Component {
    COMPONENT(BaseTurret, Component);
    FIELD(RotationX, Ref<SceneObject>);                                // turns sideways
    FIELD(RotationY, Ref<SceneObject>);                                // turns up and down
    FIELD(GunSpawnPoint, Ref<SceneObject>);                            // the player hangs on it
    FIELD(RandomPointForBooster, Ref<SceneObject>);                    // friendly soldiers appear around it
    FIELD(HideOject, Ref<SceneObject>);                                // seen while the player lives
    OPTIONAL_FIELD(RandomPointForHelicopter, List<Ref<SceneObject>>);  // by map
    OPTIONAL_FIELD(offsetInfos, List<OffsetInfo>);

public:
    Ref<SceneObject> GetRandomPointForHelicopter() const;
    void SetTurretOffset();
};

class TurretSpawnPointObject : public Component {
    COMPONENT(TurretSpawnPointObject, Component);
};

// What the turret stands on; it is moved to the place of the battle.
class TurretMeshObject : public Component {
    COMPONENT(TurretMeshObject, Component);
};

// What is left when the player has fallen.
class TurretBrokenObject : public Component {
    COMPONENT(TurretBrokenObject, Component);
};

// ---- not used by the game

// On a turret place: some units that appear before it are turned by so many degrees.
class TurretRotationOffset : public Component {
    COMPONENT(TurretRotationOffset, Component);
    FIELD(myOffset, float);

public:
    float GetTurretOffset() const { return myOffset; }
};

// A pooled effect that faces the player for a second.
class DunecrestBulletTrail : public IPoolObject {
    COMPONENT(DunecrestBulletTrail, IPoolObject);

public:
    void Init() override;
    void onDeactivated() override;

private:
    Routine FacePlayer();
    void GiveBack();
};

}
