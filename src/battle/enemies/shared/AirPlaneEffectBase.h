#pragma once
#include "battle/effects/EffectType.h"
#include "battle/enemies/shared/UnitPart.h"
#include "engine/draw/Color.h"

namespace engine {
class Image;
class Sprite;
}

namespace game {

class RocketEffect;
struct RocketEffectData;

// What damage does to a machine, be it aircraft, vehicle or boat: stages, status effects, the slow end of a
// badly hurt one, and its death by gun or by rocket.
class AirPlaneEffectBase : public UnitPart {
    COMPONENT(AirPlaneEffectBase, UnitPart);
    OPTIONAL_FIELD(muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(explosionObject, Ref<SceneObject>);  // a pooled template
    OPTIONAL_FIELD(iconEffect, Ref<SceneObject>);       // tells a status effect
    OPTIONAL_FIELD(imageEffect, Ref<Image>);
    OPTIONAL_FIELD(rocketEffectData, Ref<RocketEffect>);  // without it, status effects pass it by
    FIELD_WITH(deadSteps, List<Ref<SceneObject>>::empty(),
               List<Ref<SceneObject>>);        // by Stage; may end early
    FIELD_WITH(WeaponIdWithDamage, 250, int);  // a killing hit of so much damage counts as a rocket's
    FIELD_WITH(autoExplosion, true, bool);     // at low health it burns down in its record's timeToExplosion

public:
    enum Stage { Damaged, Destroyed, Intact, Electric, Frozen, Burning };

    void onActivated() override;

    virtual void OnGetEffect(EffectType type, Ref<Object> source);
    virtual void CheckHp();
    virtual void OnDead(bool dead);
    virtual void BotAutoExplosion();
    void HeliExplosion() { HeliExplosion(object()->position()); }
    virtual void HeliExplosion(Vec3 position);
    virtual void HeliExplosionNoDamage();
    virtual void SetOnOneDeadStep(int index);

protected:
    virtual void CheckInput();
    virtual void InitiBot() {}  // a moment after each activation
    virtual void botDieByGun() = 0;
    virtual void botDieByRocket() = 0;
    virtual void SetSpeedShare(float share) {}  // for as long as a status effect lasts; then it is 1 again

    Ref<SceneObject> StageObject(int index) const;  // null if it has none
    // Shows and deals a status effect, if the unit has a stage for it.
    void StartSustainDamage(EffectType type);
    void SetEffectIcon(bool show, const Ref<Sprite>& icon, Color color);

    int currentDamage = 0;  // of the last plain hit

private:
    void GetCurrentDamageGet(int damage) { currentDamage = damage; }
    void GetOnHeadChange(int) { CheckHp(); }
    Routine SetSustainDamage(RocketEffectData effect, Ref<SceneObject> stage);
    Routine TimeAutoExplosion();

public:
    // ---- not used by the game
    virtual void StartDeadStep(bool dead);
};

}
