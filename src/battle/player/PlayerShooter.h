#pragma once
#include "battle/effects/EffectType.h"
#include "battle/player/KillChains.h"
#include "battle/player/ThermalVision.h"
#include "config/model/Enumerations.h"
#include "engine/physics/Physics.h"
#include "framework/messaging/Messages.h"

namespace engine {
class Animator;
class Camera;
class SoundClip;
}

namespace game {

class BotNetwork;
struct EnemyStats;
struct SkillPoison;
struct SkillSlow;
struct Weapon;
struct WeakPointAttribute;
struct WeaponData;

// One hit for PlayerShooter::HandleHit: bullets, projectiles and blasts all fill one in.
//
//     ShotHit hit{.dam = 80, .m_TargetCollider = collider, .weapon = weapon, .bulletEnd = point};
//     if (shooter->HandleHit(hit) && hit.killed) ...
struct ShotHit {
    int dam = 0;  // before armour and the target's own scales
    Ref<Collider> m_TargetCollider;
    DamageSlot slot = DamageSlot::Body;
    Ref<Weapon> weapon;  // without one, armour and walls count for nothing
    Vec3 bulletEnd{0};
    bool isPiercingDamage = false;  // it has passed a wall
    bool killLocal = false;         // it may hurt the player and friends
    bool shooterIsPlayer = true;
    int shooterID = -1;
    bool isSniper = false;  // a bullet of the player's: the piercing boosters count
    bool isSilense = false;
    bool isMoreDamage = false;   // a skill has raised the damage
    int PiercingArmorPower = 0;  // percent; 0: the weapon's own

    // ---- what came of it
    bool isKillMySelf = false;  // the player's own blast hit the player
    bool killed = false, isFriend = false, armor = false;
    bool killTop1 = false;  // the victim led the scoreboard
    int victimLevel = 1;
    bool notCarry = true;
    int botType = 0;
};

// Does the work behind each shot: casts the ray, finds what it hit, computes and deals the damage, shows the
// impact, scores kills, and collects the pickups that are shot.
class PlayerShooter : public Component {
    COMPONENT(PlayerShooter, Component);
    using Template = Ref<SceneObject>;

    FIELD(SoundHitPickup, List<Ref<SoundClip>>);
    FIELD(MainCamera, Ref<Camera>);
    FIELD(cameraTransform, Ref<SceneObject>);  // every shot starts here, along its forward direction
    OPTIONAL_FIELD(currentmuzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(HeadTransform, Ref<SceneObject>);
    OPTIONAL_FIELD(myAnimator, Ref<Animator>);
    FIELD(maskWall, int);  // layers that stop a bullet
    FIELD(maskBody, int);
    // The weapon in hand sets these five.
    FIELD_WITH(force, 500, float);
    FIELD_WITH(damage, 50, float);
    FIELD_WITH(range, 100, float);
    FIELD(PiercingArmorPower, int);  // percent
    FIELD_WITH(projectilecount, 1, int);
    FIELD_WITH(killChainTimeout, 10, float);  // seconds
    FIELD_WITH(normalControl, 0.02f, float);
    FIELD_WITH(aimControl, 0.001f, float);
    FIELD_WITH(silenceOffset, Vec3(-0.4f, 0, 0), Vec3);

    // The bullets of the bullet camera: with 5 or 10 more damage, and three kinds, each also with a skill.
    OPTIONAL_FIELD(line5prefab, Template);
    OPTIONAL_FIELD(line10prefab, Template);
    OPTIONAL_FIELD(lineprefab, Template);
    OPTIONAL_FIELD(lineprefab2, Template);
    OPTIONAL_FIELD(line2prefab, Template);
    OPTIONAL_FIELD(line2prefab2, Template);
    OPTIONAL_FIELD(line3prefab, Template);
    OPTIONAL_FIELD(line3prefab2, Template);

    OPTIONAL_FIELD(impactconcrete, Template);
    OPTIONAL_FIELD(impactwood, Template);
    OPTIONAL_FIELD(impactblood, Template);
    OPTIONAL_FIELD(impactwater, Template);
    OPTIONAL_FIELD(impactmetal, Template);
    OPTIONAL_FIELD(impactglass, Template);
    OPTIONAL_FIELD(impactnodecal, Template);
    OPTIONAL_FIELD(impactChicken, Template);
    OPTIONAL_FIELD(impactDunecrest, Template);

public:
    bool aimClick = false;
    float control = 0.02f, breathTime = 5;
    int moreDamage = 0;
    float TimeShow = 0;    // when the bullet camera last showed an ordinary kill
    float EffectTime = 0;  // seconds left of the rockets' effect
    EffectType effectType = EffectType::None;

    // ---- what it asks for each bullet
    MESSAGE_FIELD(SocketI_GetInaccuracy, TED_ReturnMessage<float>);
    MESSAGE_FIELD(SocketI_GetDamageScale, TED_ReturnMessage<float>);  // 0: no skill
    MESSAGE_FIELD(SocketI_GetMoreDamage, TED_ReturnMessage<int>);
    MESSAGE_FIELD(SocketI_GetWallPiercing, TED_ReturnMessage<int>);
    MESSAGE_FIELD(SocketI_GetArmorPiercing, TED_ReturnMessage<int>);
    MESSAGE_FIELD(SocketI_GetSkillSlow, TED_ReturnMessage<Ref<SkillSlow>>);
    MESSAGE_FIELD(SocketI_GetSkillPoison, TED_ReturnMessage<Ref<SkillPoison>>);
    MESSAGE_FIELD(SocketI_GetSkillExplosion, TED_ReturnMessage<float>);
    MESSAGE_FIELD(SocketI_GetLegal, TED_ReturnMessage<Ref<SceneObject>>);  // the fire assist's target
    MESSAGE_FIELD(SocketI_WeaponData, TED_ValueMessage<Ref<WeaponData>>);

    // ---- what it tells
    MESSAGE_FIELD(SocketO_Fire, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_RocketLauncherFire, TED_VoidMessage<float>);
    MESSAGE_FIELD(SocketO_ShowEndPoint, TED_VoidMessage<Vec3>);
    MESSAGE_FIELD(SocketO_BulletDropHit, TED_VoidMessage<Vec3>);  // where an enemy was hurt
    MESSAGE_FIELD(SocketO_UpdatePiercing, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickPointer, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_MedalType, TED_VoidMessage<MedalType>);
    MESSAGE_FIELD(SocketO_MedalTypeReturn, TED_ReturnMessage<MedalType, bool>);
    MESSAGE_FIELD(SocketO_UpdateThermal, TED_VoidMessage<float>);
    MESSAGE_FIELD(SocketO_OnEndRocketBuster, TED_VoidMessage<>);

    // ---- what it serves while enabled
    MESSAGE_FIELD(SocketO_Aim, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_RotateTowards, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_ShowBulletCam, TED_CallMessage<DamageSlot, Ref<Collider>>);
    MESSAGE_FIELD(SocketO_ToggleThermal, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_PickupThermal, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_GetPlayerShooter, TED_ReturnMessage<Ref<PlayerShooter>>);
    MESSAGE_FIELD(SocketO_WeaponChanged, TED_CallMessage<Ref<WeaponData>>);  // these two by nobody
    MESSAGE_FIELD(SocketO_TogglePiercing, TED_CallMessage<bool>);

    // ---- what was picked up
    MESSAGE_FIELD(SocketO_PickupWeapon, TED_VoidMessage<int>);  // its owner's id
    MESSAGE_FIELD(SocketO_PickupCash, TED_VoidMessage<Vec3, int>);
    MESSAGE_FIELD(SocketO_PickupFinders, TED_VoidMessage<int, bool>);
    MESSAGE_FIELD(SocketO_PickupHealthKits, TED_VoidMessage<int, bool>);
    MESSAGE_FIELD(SocketO_PickupBandages, TED_VoidMessage<int, bool>);
    MESSAGE_FIELD(SocketO_PickupRockets, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupRocketExplosions, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupRocketSlows, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupRocketElectrics, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupGrenades, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupTicket, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(SocketO_Pickup5Damage, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_Pickup10Damage, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupHeadArmor, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupBodyArmor, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupRHArmor, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupRBArmor, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupWallPiercing, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_PickupArmorPiercing, TED_VoidMessage<int>);

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

    // ---- for weapons
    // With fewer than one bullet asked for, `projectilecount` of them.
    void Fire(float inaccuracy, const Ref<Weapon>& weapon, bool silence, int projectileHave);
    // With a zero `bulletEnd` it casts its own ray; else a projectile tells what it has hit.
    void FireBullet(float inaccuracy, const Ref<Weapon>& weapon, bool silence, physics::Hit raycastHit = {},
                    bool IsHitWall = false, bool canDealDamage = false, Vec3 bulletEnd = Vec3(0));
    void FireEvent();
    void FireEvent(float time);  // a rocket; seconds until the next
    void UpdateData(float damage, float range, float force, int projectileCount, float thermalTime,
                    float projectileDelay, int piercingArmorPower);
    void UpdateData(float& thermalTime) const { thermalTime = thermal_.fromWeapon; }
    void OnWeaponChanged(const Ref<WeaponData>& weapon);

    // ---- hits (PlayerShooter.Hits.cpp)
    bool HandleHit(ShotHit& hit);  // true when a living enemy took the damage
    void DrawDecal(const physics::Hit& hit, Vec3 bulletEnd);
    void DrawImpactBlood(Vec3 hit, const EnemyStats& struck, bool IsWeekPoint);

    // ---- kills (PlayerShooter.Kills.cpp)
    // Books a shot that did not kill.
    void HandleScore(bool isPlayer, bool canDealDamage, bool killed, int dam, int weaponId);
    void BotDeadCallBack(Ref<BotNetwork> botNetwork);  // it died of the player's poison
    bool ShowBulletCam(DamageSlot slot, Vec3 endPoint, bool isBot, bool isSilence, bool isMoreDamage,
                       const Ref<Weapon>& weapon);
    bool ShowBulletCam(Vec3 endPoint, int botId, bool isSilence, bool isMoreDamage,
                       const Ref<Weapon>& weapon);
    void OnShowBulletCam(DamageSlot slot, Ref<Collider> collider);

    // ---- pickups, thermal vision and the rockets' effect (PlayerShooter.Pickups.cpp)
    bool CheckPickup(int& pickupUserId, const physics::Hit& hit);  // true when it collected something
    void OnAutoPickup(Text objTag, Ref<SceneObject> pickupObject, int value);
    void OnPickupTicket(int first, int second);
    void OnPickupBooster(int type, int amount);
    void OnPickupAmmo(int id, int amount);
    void ToggleThermal(bool on);
    void OnPickupThermal(float time);
    void OnGetRocketElectrics(int) { StartEffect(EffectType::Electricity); }
    void OnGetRocketSlows(int) { StartEffect(EffectType::Frozen); }
    void OnGetRocketExplosions(int) { StartEffect(EffectType::Flame); }
    EffectType GetCurrentEffect() const { return EffectTime > 0 ? effectType : EffectType::None; }

    void OnAim(bool on);
    void ToggleAim(bool on);
    void RotateTowards(Ref<SceneObject>);
    bool CheckPLAYEROnline() const;
    Ref<PlayerShooter> GetPlayerShooter() { return Ref(this); }

private:
    struct Bullet;

    Routine JoinBotManager();
    void ListenToLoot(bool on);

    void CastRay(Bullet& bullet, Vec3 direction) const;
    void TakeHit(const Bullet& bullet, const Ref<Weapon>& weapon, bool silence);
    bool DealDamage(const Bullet& bullet, ShotHit& hit, float skillScale);
    void HitPlayer(ShotHit& hit);
    void HitBot(ShotHit& hit, const Ref<BotNetwork>& bot, int armorPiercing);
    bool OfferBulletCamOrApplySkills(const ShotHit& hit, BotNetwork& bot);
    void AfterOwnHit(ShotHit& hit, BotNetwork& bot, int rank, bool isRevenger);
    Routine ShowMedal(Kill kill);

    bool MayShowBulletCam(Vec3 endPoint, const Ref<Weapon>& weapon) const;
    bool DrawBulletTrail(Vec3 target, bool silence, bool isMoreDamage, int botId, int flyType);
    Template GetPrefabByType(int moreDamage, int flyType, bool isMoreDamage) const;

    bool Collect(const Text& tag, Ref<SceneObject> pickup, int value);
    void HandlePickupCash(Ref<SceneObject> pickup, int value);
    void PlaySoundPickup();
    void StartEffect(EffectType type);

    KillChains chains_;
    ThermalVision thermal_;
    int isFireHash_ = 0;

public:
    // ---- not used by the game
    void FireAnimation();
};

}
