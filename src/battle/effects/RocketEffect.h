#pragma once
#include "battle/effects/EffectType.h"
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "game.h"

namespace engine {
class Sprite;
}

namespace game {

// What a kind of warhead does to a vehicle or an aircraft.
struct RocketEffectData {
    VALUE(RocketEffectData);
    MEMBER(0, effectType, EffectType);
    MEMBER(0, spriteImage, Ref<Sprite>);  // over the unit while it lasts
    MEMBER(0, spriteColor, Color);
    MEMBER_WITH(0, DamageScale, 1, float);
    MEMBER(0, effectiveTime, float);       // seconds
    MEMBER(0, sustainDamage, int);         // each second
    MEMBER_WITH(0, bonusSpeed, 1, float);  // factor of the unit's speed meanwhile
};

// The table of all kinds; it lies on the template RocketEffects.
class RocketEffect : public Component {
    COMPONENT(RocketEffect, Component);
    FIELD(rocketEffectDatas, List<RocketEffectData>);

public:
    RocketEffectData FindEffectData(EffectType type) const;  // the first entry for a kind that has none
    int SetDamageByEffect(EffectType type, int damaNotScale) const;
};

}
