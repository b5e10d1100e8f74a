#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Links.h"

namespace game {

class BaseTurret;
class EnemyRotationOffset;
class NapalmStrike;
class TurretRotationOffset;
struct FightRoundConfig;
struct MDunecrestLeaderboard;
struct TurretData;
struct UpdateLeaderBoardDunecrestRequestData;
struct WeaponData;

// Runs the defence mode: seats the player on his turret, keeps the clock, and plays the level's rounds until
// the last quota is met (docs/battle.md, "A round").
class ModeDunecrestManager : public Component {
    COMPONENT(ModeDunecrestManager, Component);
    // Setup finds these by their markers when the scene names no spawn points.
    OPTIONAL_FIELD(turretSpawnPoints, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(bombNapalmStrikes, List<Ref<SceneObject>>);  // in the same order
    OPTIONAL_FIELD(turretSpawnPoint, Ref<SceneObject>);         // that of this battle
    OPTIONAL_FIELD(turretMesh, Ref<SceneObject>);
    OPTIONAL_FIELD(turretBroken, Ref<SceneObject>);
    OPTIONAL_FIELD(Ui_Ad_Will_PlayObj, Ref<SceneObject>);

public:
    using Kills = Map<int, int>;
    using Request = Ref<UpdateLeaderBoardDunecrestRequestData>;

    static Ref<ModeDunecrestManager> Instance();  // null outside a battle

    int currentRound = 0;  // counted from 0; after the last, their number
    int currentTime = 0;   // seconds into it; -1 in the gap behind it
    int totalTime = 0;
    List<Ref<FightRoundConfig>> FightRounds;
    Ref<FightRoundConfig> RoundConfig;      // null when none remains
    Kills BotKilled;                        // still needed in this round, by type
    Kills MissionBotKilled;                 // still needed for the third star, by id
    Kills TotalBotKilled = Kills::empty();  // by the player, by id
    Ref<SceneObject> player;
    Ref<BaseTurret> turret;
    bool showWarning = false;  // few are left, and those are marked

    MESSAGE_FIELD(SocketO_MatchEnd, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_NewRound, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_RoundResult, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_ShowWarning, TED_VoidMessage<Text, int>);
    MESSAGE_FIELD(SocketO_LocalSpawn, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_RemoteSpawn, TED_VoidMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_TimeChange, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_RoundChange, TED_VoidMessage<Text>);  // "2/5"
    MESSAGE_FIELD(SocketO_DefaultHealth, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_Mission, TED_VoidMessage<Kills, bool>);  // the quota, and whether it is a new one
    MESSAGE_FIELD(SocketO_WeaponChanged, TED_CallMessage<Ref<WeaponData>>);
    MESSAGE_FIELD(SocketO_RotationX, TED_VoidMessage<Ref<SceneObject>>);  // the turret's part that yaws
    MESSAGE_FIELD(SocketO_RotationY, TED_VoidMessage<Ref<SceneObject>>);  // and that pitches
    MESSAGE_FIELD(SocketO_GetRandomPoint, TED_ReturnMessage<bool, Vec3>);
    MESSAGE_FIELD(SocketO_GetTotalBotKilled, TED_ReturnMessage<Kills>);
    MESSAGE_FIELD(SocketO_GetTime, TED_ReturnMessage<int>);
    MESSAGE_FIELD(SocketO_GetRound, TED_ReturnMessage<std::pair<int, int>>);
    MESSAGE_FIELD(SocketO_UpdateLeaderboard, TED_VoidMessage<Request, List<Ref<MDunecrestLeaderboard>>>);
    MESSAGE_FIELD(SocketO_MissionResult, TED_VoidMessage<int>);  // 1: won
    MESSAGE_FIELD(SocketO_ShowPopupMoreSupporter, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_GetPopupMoreSupporter, TED_ReturnMessage<bool>);
    MESSAGE_FIELD(SocketO_OnJoinedBattle, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_Dead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_NapalmStrike, TED_VoidMessage<Ref<NapalmStrike>>);  // the rig of this turret place

    void onCreated() override;
    void onActivated() override;
    void onDestroyed() override;

    void Setup();
    void SerializeBotKilled();

    Vec3 GetRandomPoint(bool isHelicopter);
    Kills GetTotalBotKilled() { return TotalBotKilled; }
    int GetTime() { return totalTime; }
    std::pair<int, int> GetRound();  // this one, and how many there are
    int OnGetCurrentRound() { return currentRound; }
    bool PassMissionBotKilled();
    void DisableAdWillPlay();

private:
    void ConnectPanels();  // on the HUD's floor
    void OnJoinedBattle(bool);
    void OnLocalSpawn(Ref<SceneObject> node);
    void OnPlayerDead(bool isDead);
    void OnBotDie(int botType, int botId, bool shooterIsPlayer);
    void OnBotAnimatorSpawn(Ref<EnemyRotationOffset> offset);
    bool OnGetWarning() { return showWarning; }
    Vec3 OnGetSpawnPoint() { return turretSpawnPoint->position(); }

    void InitTurretSpawnPoint();
    void InitNapalmStrike();
    void InitTurret();
    void InitHealth(int health);

    void GetRoundConfig();       // begins the round
    Routine StartShowWarning();  // the battle's clock, until no round is left
    void EndRound();
    void CountTowardsQuota(int botType);
    void Win();
    Routine CheckBotKilledClear(int round);
    Request GetRun();
    Routine ShowLeaderboard();
    Routine LoadAdEndRound();

    Links links_;
    List<Ref<TurretData>> turretDatas_;
    Request reqData_;
    Ref<TurretRotationOffset> turretRotationOffset_;

public:
    // ---- not used by the game
    bool GetTurretSpawnPoint();
};

}
