#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/ui/Sprite.h"
#include "game.h"

namespace game {

struct SupporterAttribute;

// The load of the aircraft that the player calls for supplies: health, rockets, or both.
class FriendAirDrop : public Component {
    COMPONENT(FriendAirDrop, Component);
    OPTIONAL_FIELD(healthPrefab, Ref<SceneObject>);  // pickups on a parachute
    OPTIONAL_FIELD(rocketPrefab, Ref<SceneObject>);
    FIELD(srouces, List<Ref<Sprite>>);  // what marks them on the screen: health, rockets

public:
    void SpawnBot();  // drops it, here and now
    void SpawnHealth(const Ref<SupporterAttribute>& attribute);
    void SpawnBzk(const Ref<SupporterAttribute>& attribute);

private:
    void Drop(const Ref<SceneObject>& prefab, int value, int icon);
    static void SetAirdropOnListBoosterDropManager(const Ref<SceneObject>& item);
};

}
