#pragma once
#include "config/model/Enumerations.h"
#include "engine/scene/Routine.h"
#include "framework/messaging/Messages.h"

namespace game {

struct BattleReport;
struct BattleResultRequestData;
struct BattleResultResponseData;
struct KillInfo;
struct UpdateLeaderBoardDunecrestRequestData;

// What the player did in one battle, and its report to the server. The one in play is Config::PlayerStats.
class PlayerStats : public Object {
public:
    using Accepted = Action<void(Ref<BattleResultResponseData>)>;
    using Failed = Action<void()>;

    PlayerStats();
    ~PlayerStats() override;

    List<Ref<KillInfo>> KillInfos;  // one for each weapon, in the order of first use
    Ref<KillInfo> OtherInfo;        // counts medals and supporters
    DateTime StartTimeUTC, EndTimeUTC;
    int NumberOfPickup = 0;
    int OutputDamage = 0;     // what the weapons put out
    int EffectiveDamage = 0;  // what of it took effect
    int TotalShot = 0, TotalShotOnTarget = 0;
    int BulletsFired = 0, BulletsOnTarget = 0;  // for the player to see; blasts and pickups do not count
    bool QuestDone = false;
    float timeInactive = 0;                                        // seconds paused or in the background
    MESSAGE_FIELD(SocketI_GetTimePlayed, TED_ReturnMessage<int>);  // seconds by the mode's own clock
    // What the mode's leaderboard is to hear; null for a battle that it does not keep.
    MESSAGE_FIELD(SocketI_GetRun, TED_ReturnMessage<Ref<UpdateLeaderBoardDunecrestRequestData>>);

    void AddShotTarget(bool onTarget);
    void AddBullet(bool onTarget);
    void AddDamage(int effective, int output);
    void AddAchievement(MedalType medal);
    void AddSupporter(UsingSupporterType supporter);
    void AddKill(Ref<KillInfo> kill);  // keeps this very record when its weapon is new
    void UpdatePickup() { ++NumberOfPickup; }
    // Were there so many kill marks of this grade or a better one?
    bool PassAchievemntStar(int grade, int required) const;
    int GetTimePlayed() const;  // whole seconds, without pauses

    // ---- the report
    bool haveSend = false;  // it is under way, or accepted
    bool sendSuccess = false;
    bool sendError = false;  // the last attempt failed; PlayerDead makes another
    // Every attempt sends the same: the server may have paid one whose answer was lost.
    Ref<BattleResultRequestData> reqData;
    Ref<BattleResultResponseData> battleResultResponseData;

    // The battle is over, won or lost. However many callers say so, it is reported once, and each of them
    // hears how that went.
    void PlayerDead(Accepted onSuccessful, Failed onFailed);
    // The battle is decided, and over in a moment: if the game is closed before, this much is reported.
    void KeepSoFar();
    bool IsSending() const { return haveSend && !sendSuccess && !sendError; }
    void LeaveUnsent() const;  // the player goes on, maybe before it got through

private:
    static Routine DoSequence(Ref<PlayerStats> stats, Accepted onSuccessful, Failed onFailed);
    void BattleResult(Accepted onSuccessful, Failed onFailed);
    Ref<BattleResultRequestData> MakeRequest();
    Ref<BattleReport> MakeReport();
    DateTime EndingNow() const;
    void OnAnswer(const Ref<BattleResultResponseData>& answer, const Accepted& onSuccessful,
                  const Failed& onFailed);
    void EndGameReport() const;
    DateTime ActiveNow() const;

    double startedAt_;  // in real time
    bool isOver_ = false;
    Ref<BattleReport> report_;

public:
    // ---- not used by the game
    int HitPoint() const { return EffectiveDamage / 5; }
};

}
