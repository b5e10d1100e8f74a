#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

class BotNetwork;
struct AmmoAttribute;

// A blast from the pool. The call says how hard it is:
//
//     Detonation{.effect = explosionObject, .place = wreck->position()}.ExplodeAs(botNet);
//     Detonation{.effect = explosion, .place = bow, .shooter = botNet->Id()}.Explode(1000, 8);
//
// It goes off in the next frame. Without a template or a pool nothing happens.
struct Detonation {
    struct Shake {
        float violence = 50, reach = 20;  // the less violence, the harder; metres
    };

    Ref<SceneObject> effect;  // template with an ExplosionSetting
    Vec3 place{0};
    bool byPlayer = false;
    int shooter = 1;             // a unit's id; 1 is the player
    int deathStyle = 0;          // of those whom it kills; 0: by its direction
    float multiplier = 1;        // of the damage
    std::optional<Shake> shake;  // of the view; only with Explode(damage, radius)
    bool unitsOwn = false;       // sized by the unit's own damage areas instead of its ammunition's

    void Explode(int damage, float radius) const;
    void Explode(const Ref<AmmoAttribute>& ammunition) const;         // only shown if that has no damage area
    void ExplodeAs(const Ref<BotNetwork>& unit, int area = 0) const;  // with what the unit has
};

}
