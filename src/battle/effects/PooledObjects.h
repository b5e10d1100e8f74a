#pragma once
#include "engine/math/Vector.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/pool/ObjectPool.h"

// The general kinds of pooled objects.
namespace game {

// Shows a pooled effect in its place. Null without a template or a pool.
Ref<SceneObject> ShowEffect(const Ref<SceneObject>& effect, Vec3 position, Quat rotation = NoRotation);

// Something that goes back to the pool by itself after seconds of game time.
class ReturningObject : public IPoolObject {
    COMPONENT(ReturningObject, IPoolObject);

protected:
    Routine PushBack(float seconds);
};

class ObjectPool_Effect : public ReturningObject {
    COMPONENT(ObjectPool_Effect, ReturningObject);
    FIELD(waitTime, float);  // seconds; 0: somebody gives it back

public:
    void Init() override;
    void AutoPushToPool(float seconds) { startRoutine(PushBack(seconds)); }
};

// The model of an item, with its place, turn and size in each view of the menus. A weapon with a silencer
// stands elsewhere in the arsenal and among the accessories.
class ObjectPool_Item : public IPoolObject {
    COMPONENT(ObjectPool_Item, IPoolObject);
    FIELD(PositionMainMenu, Vec3);
    FIELD(RotationMainMenu, Vec3);
    FIELD_WITH(ScaleMainMenu, 1, Vec3);
    FIELD(PositionArsenal, Vec3);
    FIELD(RotationArsenal, Vec3);
    FIELD_WITH(ScaleArsenal, 1, Vec3);
    FIELD(PositionArsenalSilencer, Vec3);
    FIELD(RotationArsenalSilencer, Vec3);
    FIELD_WITH(ScaleArsenalSilencer, 1, Vec3);
    FIELD(PositionAccessory, Vec3);
    FIELD(RotationAccessory, Vec3);
    FIELD_WITH(ScaleAccessory, 1, Vec3);
    FIELD(PositionAccessorySilencer, Vec3);
    FIELD(RotationAccessorySilencer, Vec3);
    FIELD_WITH(ScaleAccessorySilencer, 1, Vec3);
    FIELD(silencerObj, Ref<SceneObject>);

public:
    Vec3 GetPositionArsenal() const { return HasSilencer() ? PositionArsenalSilencer : PositionArsenal; }
    Vec3 GetRotationArsenal() const { return HasSilencer() ? RotationArsenalSilencer : RotationArsenal; }
    Vec3 GetScaleArsenal() const { return HasSilencer() ? ScaleArsenalSilencer : ScaleArsenal; }

private:
    bool HasSilencer() const { return silencerObj && silencerObj->isSelfActive(); }

public:
    // ---- not used by the game
    Vec3 GetPositionAccessory() const {
        return HasSilencer() ? PositionAccessorySilencer : PositionAccessory;
    }
    Vec3 GetRotationAccessory() const {
        return HasSilencer() ? RotationAccessorySilencer : RotationAccessory;
    }
    Vec3 GetScaleAccessory() const { return HasSilencer() ? ScaleAccessorySilencer : ScaleAccessory; }
};

// ---- not used by the game

class ObjectPool_PushToPool : public ReturningObject {
    COMPONENT(ObjectPool_PushToPool, ReturningObject);
    FIELD(audioSource, Ref<SoundSource>);
    FIELD_WITH(waitTime, 5, float);

public:
    void Init() override;
    void onFirstFrame() override;
};

// A notice that shows for five seconds.
class ObjectPool_UIBattleActivityItem : public ReturningObject {
    COMPONENT(ObjectPool_UIBattleActivityItem, ReturningObject);
    FIELD(canvasGroup, Ref<OpacityGroup>);

public:
    void Init() override;

private:
    Routine Fade();
};

}
