#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace engine {
class Sprite;
}

namespace game {

enum class EffectSkillType : int32_t;
enum class EffectType : int32_t;
class EnemyActionWaring;
class EnemyCarry;
class EnemyExplosion;
class EnemyFollow;
class EnemyHealth;
class EnemyNavMesh;
class EnemyRotationOffset;
class EnemyShooter;
class EnemyTurret;
class EnemyTurretLookAt;
class EnemyVoice;
class SetShadow;
class StateController;
class UIRemotePlayerInfo;
class UITakeSkillInfo;
struct BotChangeHealthData;
struct BotNetProfile;
struct EnemyStats;
struct FireAssistData;
struct MapHouse;
struct SkillPoison;
struct SkillSlow;
struct WeakPointAttribute;

// What the aim assists may pull towards.
class EnemyColliderAutoAim : public Component {
    COMPONENT(EnemyColliderAutoAim, Component);
    FIELD_WITH(colliders, List<Ref<Collider>>::empty(), List<Ref<Collider>>);  // cover the body

public:
    Vec3 nearestPoint{0};  // of them to the aim line
};

// The hub on the root of every unit, friend or foe: who it is, where it belongs, how much it can take, and
// its other parts, whose messages it joins while the unit is active. All damage comes in here. Its code is in
// battle/enemies/hub/.
class BotNetwork : public Component {
    COMPONENT(BotNetwork, Component);
    // A part that stands on the unit's own object is found without being named. All but `state` may be
    // missing.
    OPTIONAL_FIELD(state, Ref<StateController>);
    OPTIONAL_FIELD(health, Ref<EnemyHealth>);  // weak points
    OPTIONAL_FIELD(carry, Ref<EnemyCarry>);
    OPTIONAL_FIELD(colliderAutoAim, Ref<EnemyColliderAutoAim>);
    OPTIONAL_FIELD(turret, Ref<EnemyTurret>);
    OPTIONAL_FIELD(turretLookAt, Ref<EnemyTurretLookAt>);  // of units that shoot other units
    OPTIONAL_FIELD(shooter, Ref<EnemyShooter>);
    OPTIONAL_FIELD(explosion, Ref<EnemyExplosion>);
    OPTIONAL_FIELD(follow, Ref<EnemyFollow>);
    OPTIONAL_FIELD(enemyRotationOffset, Ref<EnemyRotationOffset>);
    OPTIONAL_FIELD(enemyActionWaring, Ref<EnemyActionWaring>);
    OPTIONAL_FIELD(setShadow, Ref<SetShadow>);
    OPTIONAL_FIELD(UIPlayerInfo, Ref<UIRemotePlayerInfo>);
    OPTIONAL_FIELD(UITakeSkillInfo, Ref<game::UITakeSkillInfo>);

    OPTIONAL_FIELD(WeaponRoot, Ref<SceneObject>);
    OPTIONAL_FIELD(legal, Ref<SceneObject>);         // where to aim and lock on; else the unit itself
    OPTIONAL_FIELD(legals, List<Ref<SceneObject>>);  // to choose from instead; never null once created
    OPTIONAL_FIELD(fireAssistCheckPos, List<Ref<SceneObject>>);  // likewise never null
    OPTIONAL_FIELD(tutorialLook, Ref<SceneObject>);
    FIELD_WITH(timeAutoHiden, -1, int);  // seconds that its remains stay; never less than 7
    FIELD(ShowDebug, bool);

public:
    Ref<BotNetProfile> Profile;  // CurrentHouseID is the unit's id, new in each life
    Ref<MapHouse> House;
    int Health = 100;
    int Elo = 0;
    int HousePosIndex = 0;
    int maxAttack = 0;  // left to a heavy runner before he charges
    bool Dead = false;
    float DeadByExplosion = 0;  // 0, or the style of the fall: 3 to 7 by the side of the blast
    bool IsDuplicateHouse = false;
    bool isRestoringHP = false;
    int hpToRestoring = 0;
    float totalDamageScale = 1;  // of the player's shots
    bool hidenRedMask = false;
    List<Ref<FireAssistData>> fireAssistDatas = List<Ref<FireAssistData>>::empty();

    MESSAGE_FIELD(Suicide, TED_VoidMessage<>);  // the last run begins
    MESSAGE_FIELD(Fire, TED_VoidMessage<>);
    MESSAGE_FIELD(Grenade, TED_VoidMessage<>);
    MESSAGE_FIELD(IsHit1, TED_VoidMessage<>);
    MESSAGE_FIELD(IsHit2, TED_VoidMessage<>);
    MESSAGE_FIELD(IsHit3, TED_VoidMessage<>);
    MESSAGE_FIELD(IsDead, TED_VoidMessage<bool>);  // false when it is used again
    MESSAGE_FIELD(SocketO_ConditionThrowGrenade, TED_ConditionMessage);
    MESSAGE_FIELD(DamageGet, TED_VoidMessage<int>);  // of a plain hit, before it counts
    MESSAGE_FIELD(SocketI_GetDeathStyle, TED_ReturnMessage<float>);
    MESSAGE_FIELD(SocketO_GetSourceByType, TED_ReturnMessage<EffectSkillType, float, Ref<Sprite>>);
    MESSAGE_FIELD(SocketO_OutOfSpawn, TED_VoidMessage<>);  // its troops have left
    MESSAGE_FIELD(SocketO_HealthChanged, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_WeakpointChanged, TED_VoidMessage<Ref<WeakPointAttribute>>);
    MESSAGE_FIELD(SocketO_OnGetEffect, TED_VoidMessage<EffectType, Ref<Object>>);  // the second may be null
    MESSAGE_FIELD(SocketO_OnIsTargetOfRocket, TED_VoidMessage<Ref<SceneObject>>);  // the missile

    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;

    // ---- parts
    void FindParts();                      // also for a unit that has not been active yet
    Ref<EnemyStats> Stats() const;         // the record of this life; null before the first
    Ref<EnemyNavMesh> Navigation() const;  // null for units that move by themselves
    int Id() const;                        // 0 without a profile
    bool IsNotCarry() const;               // it can carry, but no wave was announced yet
    bool HaveFollow() const { return bool(follow); }
    bool HaveTurretLookAt() const { return bool(turretLookAt); }
    bool HaveEnemyRotationOffset() const { return bool(enemyRotationOffset); }
    bool HaveVoice() const { return bool(GetEnemyVoice()); }
    Ref<EnemyVoice> GetEnemyVoice() const;
    Ref<EnemyRotationOffset> GetEnemyRotationOffset() const { return enemyRotationOffset; }
    void GetUIRemotePlayerInfo();
    void GetUITakeSkillInfo();
    // Of `legals` the one nearest to where the looker points; null when none lies ahead.
    Ref<SceneObject> FindLegal(const Ref<SceneObject>& currentPosition) const;
    // False for what has its aim point out of this world: a leader without a body, a rider who waits below
    // the ground, a plane that rolls away from a missile. Such a unit is nobody's target, and never marked.
    bool CanBeFound() const;
    void ShowShadow(bool IsShow);
    void SetExplosion();

    // ---- its place
    void UpdateHouse(bool updatePosition, int houseIndexInConfig);
    void UpdateProfile(bool updatePosition);  // sets it going
    void UpdateWayPoint();
    void OnLocalPlayerSwap(Vec3 housePos);

    // ---- attacks that clips call for
    void FireBulletEvent();
    void FireBzkEvent();
    void FireBombEvent(Ref<SceneObject> muzzle);
    float AttackInaccuracy() const;  // metres by which a shot may miss whom it attacks just now

    // ---- damage. The player's id is 1.
    void BotTakeDamage(bool shooterIsPlayer, int shooterID, int dmg, bool showDamageRender);
    // A hit on a weak point, which may be null. The caller makes sure that the unit lives.
    void BotTakeDamage(const Ref<WeakPointAttribute>& weakPointAttribute, int shooterID, int dmg,
                       Vec3 bulletEnd, bool showDamage);
    void BotTakeDamageNetwork(const BotChangeHealthData& data);
    bool IsBossDead(const Ref<WeakPointAttribute>& weakPointAttribute, int dmg) const;  // would the hit kill?
    // A unit cannot move without its engine, nor fire without its guns, until they are mended. Whatever moves
    // or fires it asks here.
    bool CanMove() const;
    bool CanFire() const;
    void BotTakeSlow(const Ref<SkillSlow>& skillSlow);
    void BotTakePoison(const Ref<SkillPoison>& skillPoison, Action<void(Ref<BotNetwork>)> deadCallBack);
    void DieNetwork(int shooterID, bool shooterIsPlayer, int nextWeapon, const Text& nextName);
    void GetDeadByExplosionType(Vec3 explosionPoint, int defaultValue);

private:
    void Link(Ref<Message> from, AnyAction to);  // until the unit is deactivated
    void LinkShooter();
    void LinkCarry();
    void LinkVoice();
    void ArmExplosion();
    void OnStartActtack();
    void OnStartPatrol();
    void WalkTo(Vec3 place);
    Ref<MapHouse> ChooseHouse(int index);
    Ref<MapHouse> AimAtPlayer(const Ref<MapHouse>& house);
    void GoStraight();

    void LookForTarget();
    Routine FireBulletEventAsyncNoTurret();
    Routine FireBulletEventAsyncWithTurret();
    Routine FireAtUnit(Ref<BotNetwork> target);
    Routine FireBzkEventAsync();

    void ShowHealth();
    void ShowDamage(int dmg);
    void Fall(int shooterID, bool shooterIsPlayer);
    void Flinch(const BotChangeHealthData& data);
    bool AreAllBroken(bool WeakPointAttribute::* kind) const;
    void HoldAgent();
    int DamageWeakPoint(const Ref<WeakPointAttribute>& weakPoint, int dmg, Vec3 bulletEnd);
    Routine RestoreHP();
    Routine RespawnWeakpointAsync(Ref<WeakPointAttribute> weakPoint);
    Routine TakePoison(Ref<SkillPoison> poison, Action<void(Ref<BotNetwork>)> deadCallBack);

    std::vector<std::pair<Ref<Message>, AnyAction>> links_;

public:
    // ---- not used by the game
    bool HaveTurret() const { return bool(turret); }
    static Ref<SceneObject> GetPrefabTpWeaponById(int id);
    static Ref<SceneObject> GetBundlePrefabTpWeaponById(int id);
    void SetTimeAutoHidenOnDead(int timeSet) { timeAutoHiden = timeSet; }
    void DebugHouse();
    void DebugEnemyStats();
    void DebugResetState();
    void DebugLookAtTarget();
    void DebugModel();
    void DebugNAV();
};

// The shots of an attack that lasts `duration` with `rate` seconds between two; none when the rate is 0.
inline int shotsOf(float duration, float rate) { return rate > 0 ? int(duration / rate) : 0; }

}
