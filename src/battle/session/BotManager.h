#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/scene/StepList.h"
#include "framework/messaging/Messages.h"

namespace engine {
class Camera;
class Sprite;
}

namespace game {

enum class EffectSkillType : int32_t;
enum class EffectType : int32_t;
enum class EnemyType : int32_t;
enum class SpawnType : int32_t;
class BotNetwork;
class EnemyRotationOffset;
class PlayerShooter;
struct BotConfig;
struct BotSpawnConfig;
struct CarryAttribute;
struct EnemyStats;
struct MapHouse;
struct SkillPoison;
struct Weapon;

// Owns every unit of a battle, friend or foe: makes them from spawn entries, steps their minds, credits their
// deaths, and keeps the dead for reuse (docs/battle.md, "A unit's life").
class BotManager : public Component {
    COMPONENT(BotManager, Component);
    OPTIONAL_FIELD(botAnimatorSpawnPoint, Ref<SceneObject>);  // where followers start; else at the turret
    FIELD(checkDistance, bool);                               // the fire assist measures metres, not pixels

public:
    using Units = List<Ref<BotNetwork>>;
    using Entries = List<Ref<BotSpawnConfig>>;
    using Records = List<Ref<EnemyStats>>;
    using Cargo = List<Ref<CarryAttribute>>;
    using Houses = List<Ref<MapHouse>>;
    using Nodes = List<Ref<SceneObject>>;

    static Ref<BotManager> Instance();  // null outside a battle

    Units Bots = Units::empty();                // all that were ever made, also the hidden
    Units BotHides = Units::empty();            // waiting for their next life
    Units BotActiveAfterDies = Units::empty();  // held back until a boss dies or points are reached
    StepList BotStateUpdater;                   // the minds
    bool IsSpawnBotOnStart = false;
    List<Ref<Weapon>> weapons1, weapons2, weapons3;
    Entries spawnConfig;  // of the first round
    int spawnCount = 1;   // the last id given out; the first is the player's
    int totalPoint = 0;
    int totalBot = 0;  // weighed against a round's limit
    int killBotErrorAmount = 0;
    Ref<PlayerShooter> playerShooter;
    Ref<Camera> CurentAimCam;

    MESSAGE_FIELD(SocketO_BotTakePoison, TED_VoidMessage<Ref<SceneObject>, Ref<Sprite>, Ref<SkillPoison>>);
    MESSAGE_FIELD(SocketO_BotTakeSkill, TED_VoidMessage<Ref<SceneObject>, Ref<Sprite>, int>);
    MESSAGE_FIELD(SocketO_BotActionWarning, TED_VoidMessage<Ref<SceneObject>, Ref<Sprite>, float>);
    MESSAGE_FIELD(SocketO_BotReSpawn, TED_VoidMessage<Ref<BotNetwork>>);  // in the tutorial only
    MESSAGE_FIELD(SocketO_BotSpawn, TED_VoidMessage<Ref<SceneObject>>);   // is to be marked on the screen
    MESSAGE_FIELD(SocketO_BossSpawn, TED_VoidMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_AirDropSpawn, TED_VoidMessage<Ref<SceneObject>, Ref<Sprite>>);
    MESSAGE_FIELD(SocketO_BotAnimatorSpawn, TED_VoidMessage<Ref<EnemyRotationOffset>>);
    MESSAGE_FIELD(SocketO_CheckAchievement2, TED_VoidMessage<int, int, bool>);  // type, id, by explosion
    MESSAGE_FIELD(SocketO_CheckAchievement1, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(SocketO_BotDie, TED_VoidMessage<int, int, bool>);  // type, id, by the player
    MESSAGE_FIELD(SocketO_CheckSlowmotion, TED_VoidMessage<int, int, bool>);
    MESSAGE_FIELD(SocketO_ShowSlowmotion, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_NewRound, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_BossDie, TED_VoidMessage<Ref<EnemyStats>>);
    MESSAGE_FIELD(SocketO_WarningBossSpawn, TED_VoidMessage<Ref<EnemyStats>>);
    MESSAGE_FIELD(SocketO_DamageRender, TED_VoidMessage<Ref<SceneObject>, int, bool>);
    MESSAGE_FIELD(SocketO_PointChanged, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(SocketO_ShowBossWarning, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_BossWarning, TED_VoidMessage<Text>);
    MESSAGE_FIELD(SocketO_GetWarning, TED_ReturnMessage<bool>);  // are ordinary units to be marked now?
    MESSAGE_FIELD(SocketO_GetSpawnPoint, TED_ReturnMessage<Vec3>);
    MESSAGE_FIELD(SocketO_ShowMedalPerfect, TED_VoidMessage<>);
    // What the HUD has for the plates and weak points of all units.
    MESSAGE_FIELD(SocketI_Aim, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketI_GetAim, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketI_LocalPlayerDead, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketI_GetSourceByType, TED_ReturnMessage<EffectSkillType, float, Ref<Sprite>>);

    void onCreated() override;
    void onFirstFrame() override;
    void onFrame() override { BotStateUpdater.run(); }
    void onDestroyed() override;
    void OnEndGame() { stopRoutines(); }

    Ref<game::BotConfig> BotConfig() const;
    void SetPlayerShooter(const Ref<PlayerShooter>& shooter) { playerShooter = shooter; }
    Ref<PlayerShooter> GetPlayerShooter() const { return playerShooter; }
    EffectType GetCurrentEffectType() const;

    // ---- making units
    // Around the position, or, when that is NoPlace, at `positions`; without those at their houses. Null when
    // the list names no unit.
    Units SpawnBot(const Entries& spawnConfig, Vec3 position, int spawnRadius, SpawnType spawnType,
                   SceneObject* parent, List<Vec3> positions);
    // One unit, or null. Sets the entry's WeightCount to 1.
    Ref<BotNetwork> SpawnBot(const Ref<BotSpawnConfig>& botSpawnConfig, Vec3 position, SpawnType spawnType,
                             SceneObject* parent);
    Units SpawnBot(const Records& allStat, const Entries& spawnConfig, const List<Vec3>& positions,
                   SpawnType spawnType, SceneObject* parent, bool ignoreTimeSpawn);
    static constexpr Vec3 NoPlace{0, -1, 0};
    void Respawn(const Ref<BotNetwork>& bot);
    Records GetAllStat(const Entries& spawnConfig) const;  // one for each unit; null for no entries
    static int GetBotArrayIndex();
    static Ref<SceneObject> GetBotPrefabByName(const Text& botName);
    static Text GetBotNextName(const Ref<EnemyStats>& enemyStats);
    int GetSpawnCount() { return ++spawnCount; }
    void InitWeapon();

    // ---- rounds
    void OnJoinedBattle();
    void SpawnBotOnStart();
    void HideAll(const Entries& spawnConfig, int roundIndex);  // spawns a round, and uses its counts up
    Routine SpawnBotAsync(Records allStat, Entries spawnConfig, int botLimit);

    // ---- deaths and their credits
    bool BotDieLocal(const Ref<BotNetwork>& bot, int shooterID, bool shooterIsPlayer, int waitHidenTime);
    void BotDieNetwork(int botID, int nextHouse, int shooterID, bool shooterIsPlayer, int nextWeapon,
                       const Text& nextName, int time, int waitHidenTime);
    void KillBot(int botType, int botId, int point, bool shooterIsPlayer, bool slowmotion,
                 bool checkSlowmotion, bool deadByExplosion);
    void KillBot(const Cargo& temp);  // all who die aboard, and what they carry
    void KillBotOnOnCarryAttributes(const Cargo& carryAttributes);
    void HandleScore(bool killed, int botType);
    void KillBotError(const Ref<EnemyStats>& enemyStats);
    static void CleanBot();
    void KillAll();

    // ---- coming and going. Start the routines on the manager: bots->startRoutine(bots->WaitAndHide(...)).
    Routine WaitAndSwap(Ref<BotNetwork> bot, int nextHouse, Text nextName, int nextWeapon, int time,
                        bool updatePosition, int houseIndexInConfig);
    Routine WaitAndHide(Ref<BotNetwork> bot, bool isWaiting, bool addHide, float waitTime);
    Routine WaitMoveAndHide(Ref<BotNetwork> bot, Vec3 movePoint, bool isWaiting, bool addHide,
                            float waitTime);
    void HideBot(const Ref<BotNetwork>& botBeHide, bool isWaiting, float waitTime);
    void SetNewHouse();
    bool ShowActiveBot(const Ref<BotNetwork>& botNetwork);

    // ---- telling units and the screen
    static bool ConditionShowWarning(const Ref<BotNetwork>& botNetwork, bool forShow);
    void ShowWarning();
    void ThreatenBot(const Ref<SceneObject>& shootFrom, Vec3 shootPoint);
    void ToggleThermal(bool on);

    // ---- questions about the roster; lists are the caller's own
    bool HaveBot() const;
    Ref<BotNetwork> GetBotNetwork(int botID) const;  // by the id of its life
    Ref<BotNetwork> GetBotFlame() const;
    Ref<BotNetwork> GetRandomBot() const;
    Units GetSoldier() const;
    int EnemyAmount() const;
    int EnemyAmount(EnemyType type) const;
    int VehicleAmount() const;

    List<int> GetTankWayPoints() const;
    List<int> GetVehicleNoTankWayPoints() const;
    List<int> GetHelicopterWayPoints() const;
    List<int> GetDroneWayPoints() const;
    List<int> GetAircraftWayPoints() const;
    List<int> GetAirplanetWayPoints() const;
    List<int> GetSwimmingCarWayPoints() const;

    Houses GetTankHouses(int moveType) const;
    Houses GetVehicleHouses(int moveType) const;
    Houses GetBoatHouses(int moveType) const;
    Houses GetTankDesantHouses(int moveType) const;
    Houses GetFlameHouses(int moveType) const;
    Houses GetFlowFlameHouses(int moveType) const;
    Houses GetThrowerFlameHouses(int moveType) const;
    Houses GetBallFlameHouses(int moveType) const;
    Houses GetSpecialFlameHouses(int moveType) const;
    Houses GetHeavyHouses(int moveType) const;
    Houses GetArmorRocketHouses(int moveType) const;
    Houses GetJeepCarHouses(int moveType) const;
    Houses GetBTRHouses(int moveType) const;
    Houses GetStuGIVPHouses(int moveType) const;
    Houses GetSuicideHouses(int moveType) const;
    Houses GetSwimmingCarHouses(int moveType) const;
    Houses GetSoldierHouses(int moveType) const;
    Houses GetSoldierHouses() const;
    Houses GetAircraftHouses() const;
    Houses GetAirplaneHouses() const;
    Houses GetBoeingCarryAnimatorHouses() const;
    Houses GetStaticHouses() const;
    Houses GetHe111Houses() const;
    Houses GetBattleShipHouses() const;
    Houses GetHeliTransportHouses() const;
    Houses GetFlameTankHouses() const;
    Houses GetStaticDropHouses() const;
    Houses GetFriendHouses() const;

    int GetFriendAmount() const;
    Nodes GetFriendTargets() const;
    static bool ConditionBotNotFriend(const Ref<BotNetwork>& x);  // a foe that friends may shoot at
    Units GetBotNetNotFriend() const;
    // Aim points for the support helicopter; without a list, among all units.
    Nodes HeliSupportTarget() const;
    Nodes HeliSupportVehicleTarget(const Units& listBots) const;
    Nodes HeliSupportSoldierTarget(const Units& listBots) const;
    Nodes HeliSupportFlyTarget(const Units& listBots) const;
    Nodes GetBotLockTarget(const Ref<SceneObject>& currentPosition) const;  // may hold nulls

    // ---- targets of the aim assists
    Units BestEnemyForFireAssist(const Ref<SceneObject>& looker, float radius);
    Ref<BotNetwork> GetBestEnemyForAutoAim(const Ref<SceneObject>& looker, float maxAngle);
    Ref<BotNetwork> GetBestEnemyForAimAssist(const Ref<SceneObject>& looker, float targetRadius,
                                             Ref<SceneObject>& legal);

private:
    struct Order;  // for one unit

    void OnAddListener();                        // joins the HUD, on its floor
    void LoadTemplates(const Entries& entries);  // with those of their cargo
    Ref<SceneObject> TemplateOf(const Text& model);
    Ref<BotNetwork> TakeHidden(const Text& model);
    Ref<BotNetwork> MakeUnit(const Text& model);
    Ref<BotNetwork> Spawn(const Order& order);
    void Seat(BotNetwork& bot, const Order& order);
    void BringIn(const Ref<BotNetwork>& bot, const Order& order, bool isReused);
    void Announce(const Ref<BotNetwork>& bot);
    void ConnectPlates(const Ref<BotNetwork>& bot);
    int WeaponFor(const EnemyStats& stats) const;
    static int AnyWeaponOf(const List<Ref<Weapon>>& pool, int otherwise);
    void KillAboard(const Ref<EnemyStats>& stats);
    Routine ShowPopupCleanBot();
    bool Release(int statId, int time);
    Routine Hide(Ref<BotNetwork> bot, bool addHide);

    Map<Text, Ref<SceneObject>> botResource_ = Map<Text, Ref<SceneObject>>::empty();

public:
    // ---- not used by the game
    void ShowBotNeedPoint(const Ref<BotNetwork>& botNetwork);
    Units FindClosestEnemySlow(Vec3 position, float bestDistSqr) const;
    Nodes GetBotNotFriend() const;
    Ref<BotNetwork> GetBotNetworkById(int botID) const;  // by the id of its kind
};

}
