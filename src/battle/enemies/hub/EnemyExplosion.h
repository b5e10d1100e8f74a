#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/scene/Layers.h"
#include "game.h"

namespace engine {
class Animator;
}

namespace game {

class BotNetwork;
struct AmmoAttribute;
struct RadiusDamageArea;

// Makes a unit explode a frame after its death, and hurts what is around it by rings of falling damage.
class EnemyExplosion : public Component {
    COMPONENT(EnemyExplosion, Component);
    OPTIONAL_FIELD(explosionPoint, Ref<SceneObject>);  // else its own object
    OPTIONAL_FIELD(explosion, Ref<SceneObject>);       // pooled effect
    FIELD_WITH(playerRadius, 5, float);
    FIELD_WITH(botRadius, 5, float);
    FIELD_WITH(maskWall, 1 << Layers::Default, int);
    FIELD_WITH(maskBody, 1 << Layers::RemotePlayer, int);
    FIELD(AllowMultiDamage, bool);  // each collider in reach is hit on its own
    FIELD(SuicideAttack, bool);     // it looks for the player too
    FIELD(RootAttack, bool);        // its own colliders count
    FIELD_WITH(IsExplosion, true, bool);
    FIELD(IsRandomDamageMinMax, bool);  // victims outside the rings take `damage`

public:
    int damage = 0;
    Ref<AmmoAttribute> ammoAttribute;               // for the camera's shake
    List<Ref<RadiusDamageArea>> RadiusDamageAreas;  // innermost first; without any it does not explode

    void Init(List<Ref<RadiusDamageArea>> radiusDamageAreas, bool isExplosion,
              Ref<AmmoAttribute> ammoAttribute, int damage);
    void SetExplosion(bool on) { IsExplosion = on; }
    void SetIsDead(bool v);

    void Explode();
    void TryShake(const Ref<AmmoAttribute>& data);
    void CheckWallsForExplosion();
    int GetDamage(Vec3 victimPosition, bool isPlayer) const;
    void TryDamage(Collider& collider, bool isPiercingDamage);
    void TryDamageWall(Vec3 explosionPosition, Collider& collider);

private:
    Routine SetIsDeadAsync();
    Vec3 Centre() const;
    void HurtOnce(Collider& collider);

    std::unordered_set<const SceneObject*> alreadyHit_;
};

// The looks of a vehicle by its health: intact, burning down by itself, wreck.
class EnemyDeathEffect : public Component {
    COMPONENT(EnemyDeathEffect, Component);
    FIELD(bot, Ref<BotNetwork>);
    FIELD(myAnimator, List<Ref<Animator>>);     // stop in the wreck
    FIELD(steps, List<Ref<SceneObject>>);       // burning, wreck, intact
    FIELD_WITH(lowHealthPercent, 0.2f, float);  // unless the unit's record has one

public:
    int lowHealth = 0;
    float timeToExplosion = 0;  // seconds

    void HandleHealthChanged(int health);
    void OnHealthChanged(int health) { HandleHealthChanged(health); }
    void EnableAnimator(bool isEnable);

    void onActivated() override;
    void onFirstFrame() override;
    void onDeactivated() override;

private:
    void ReadRecord();
    Routine DelayExplosion();

    RoutineHandle burnDown_;
};

}
