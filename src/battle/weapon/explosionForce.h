#pragma once
#include "battle/effects/EffectType.h"
#include "engine/scene/SceneObject.h"
#include "framework/scene/Layers.h"
#include "game.h"

namespace engine {
class SoundClip;
class SoundSource;
}

namespace game {

class BotNetwork;
class RocketEffect;
struct AmmoAttribute;
struct SkillPoison;
struct Weapon;

// Shakes the player's view as the ammunition says, if he is near enough to the place.
void ShakePlayer(const Ref<AmmoAttribute>& data, Vec3 place);
// What a blast hits as one: the unit with all that it carries, else the collider's topmost object.
SceneObject& WholeOf(const Collider& collider);

// The damage of a pooled blast. Each unit in its radius is hit once, by the way that the player's bullets go,
// so that kills and scores count alike whoever fired.
class explosionForce : public Component {
    COMPONENT(explosionForce, Component);
    FIELD(StaticDamage, bool);          // the player's napalm: it explodes as soon as it is shown
    FIELD_WITH(KillLocal, true, bool);  // an enemy's blast hurts the player
    FIELD_WITH(radius, 5, float);
    FIELD_WITH(damage, 150, int);
    OPTIONAL_FIELD(myaudio, Ref<SoundSource>);
    FIELD(explodeSounds, List<Ref<SoundClip>>);  // seven, chosen by the player's weapon
    FIELD(myrotation, Vec3);
    FIELD_WITH(maskBody, 1 << Layers::RemotePlayer | 1 << Layers::LocalPlayer, int);
    FIELD(ExplosionList, List<Ref<SceneObject>>);  // its looks, by EffectType
    OPTIONAL_FIELD(rocketEffectData, Ref<RocketEffect>);

public:
    static constexpr int NapalmSupporter = 4;  // whose bombs are StaticDamage

    int DeadByExplosion = 0;  // the death style of those it kills; 0: by its direction

    void SetShooter(bool shooterIsPlayer, int shooterID, int DeadByExplosion, EffectType effectType);
    void SetData(const Ref<AmmoAttribute>& data, float scale, const Ref<Collider>& collider,
                 const Ref<SkillPoison>& flame);
    void SetWeaponDamage(float damage);
    void SetWeapon(const Ref<Weapon>& weapon);
    void Init();  // sounds, hurts and shakes
    void Explosion();
    Ref<SoundClip> GetSoundIndexByWeaponId(int weaponId) const;
    void RemotePlaySound(int weaponId);

    virtual void TryDamage(const Ref<Collider>& m_TargetCollider, bool isPiercingDamage,
                           const Ref<BotNetwork>& botNet);
    virtual void TryShake(const Ref<AmmoAttribute>& data);
    virtual int GetDamage(Vec3 victimPosition, int currentDamage);

    void onActivated() override;

protected:
    void TakeAmmunition(const Ref<AmmoAttribute>& data, float scale);

    Ref<AmmoAttribute> ammoAttribute;

private:
    void HurtUnit(const Ref<BotNetwork>& unit);

    std::unordered_set<const SceneObject*> alreadyHit_;
    Ref<SkillPoison> flame_;
    Ref<Weapon> weapon_;
    int weaponId_ = 0, shooterID_ = -1;
    bool shooterIsPlayer_ = true;
    EffectType effectType_ = EffectType::None;
};

// The blast of an enemy: it goes off a frame after it was started, as hard at its rim as in its middle.
class ExplosionSetting : public explosionForce {
    COMPONENT(ExplosionSetting, explosionForce);

public:
    Ref<BotNetwork> bot;  // whose record sizes it

    void SetBotNet(const Ref<BotNetwork>& unit);
    void AddData(const Ref<AmmoAttribute>& data, float scale) { TakeAmmunition(data, scale); }
    void StartExplosion(int RadiusDamageAreasIndex, bool isRadiusDamageOut, float mutipleDamage);
    void StartExplosion(int damage, float radius);
    int GetDamage(Vec3 victimPosition, int currentDamage) override { return currentDamage; }

private:
    Routine DelayExplosion();
};

}
