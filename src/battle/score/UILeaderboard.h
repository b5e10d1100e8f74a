#pragma once
#include "battle/session/BattleActivity.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/messaging/Messages.h"

namespace game {

class GameElo;
struct MDunecrestLeaderboard;
struct UpdateLeaderBoardDunecrestRequestData;

// One participant of the battle's ranking.
struct D_PlayerLeaderboard {
    int PlayerID = 0;
    Text Region = "", Name = "";
    int WantedValue = 0;    // what is ranked; in defence battles the seconds
    bool IsPlayer = false;  // a person
    int Elo = 0;            // in defence battles the round reached, in ranked ones the place
    Text UserId = "";
    int Kill = 0, Death = 0, HeadShot = 0, HeartShot = 0, EyeShot = 0;
    int weaponId = 0, CashBonus = 0;
};

// The scoreboard: the five best at this mission, and the player's own row above them.
class UILeaderboard : public Component {
    COMPONENT(UILeaderboard, Component);
    // Six each: the own row, then the five of the table.
    FIELD(playerIndexs, List<Ref<Label>>);
    FIELD(playerNames, List<Ref<Label>>);
    FIELD(playerScores, List<Ref<Label>>);
    FIELD(playerRegions, List<Ref<Image>>);
    OPTIONAL_FIELD(heading, Ref<SceneObject>);  // shown with the first rows

public:
    MESSAGE_FIELD(SocketO_LocalSpawn, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(
        SocketO_UpdateLeaderboard,
        TED_CallMessage<Ref<UpdateLeaderBoardDunecrestRequestData>, List<Ref<MDunecrestLeaderboard>>>);
    // The scoreboard does not react to these.
    MESSAGE_FIELD(SocketO_MatchEnd, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_NewRound, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_ShowWarning, TED_CallMessage<>);
    MESSAGE_FIELD(SocketO_BattleActivity2, TED_CallMessage<BattleActivity>);
    MESSAGE_FIELD(SocketO_RemoteSpawn, TED_CallMessage<Ref<SceneObject>>);

    // The ranking outlives the scene, until the next battle's first update.
    static inline std::vector<D_PlayerLeaderboard> players;
    static inline int myRank = 0;                     // as last shown
    static Ref<GameElo> GameEloRank;                  // while the scoreboard exists
    static int GetPlayerRank(int id, bool isPlayer);  // from 0; -1 for one without a score

    void onCreated() override;
    void onFirstFrame() override;
    void onDestroyed() override;

private:
    void GetLeaderBoard(Ref<SceneObject> player);
    void OnDunecrestLeaderboard(Ref<UpdateLeaderBoardDunecrestRequestData> own,
                                List<Ref<MDunecrestLeaderboard>> rows);
    void UpdateRankDunecrest();
    void UpdateMyRank(int index, const D_PlayerLeaderboard& row);
    void UpdateMyRankDunecrest(const D_PlayerLeaderboard& row);
    void SetActiveItem(int index, bool active);
    void Paint(int index, const D_PlayerLeaderboard& row, bool isOwn);
    void ShowRankKill();
};

// ---- not used by the game

// A row with everything that one participant did.
class UILeaderboardPlayer : public Component {
    COMPONENT(UILeaderboardPlayer, Component);
    FIELD(playerObjs, Ref<SceneObject>);
    FIELD(playerIndexs, Ref<Label>);
    FIELD(playerNames, Ref<Label>);
    FIELD(playerScores, Ref<Label>);
    FIELD(playerKills, Ref<Label>);
    FIELD(playerDeaths, Ref<Label>);
    FIELD(playerHeadShots, Ref<Label>);
    FIELD(playerHeartShots, Ref<Label>);
    FIELD(playerEyeShots, Ref<Label>);
    FIELD(weaponName, Ref<Label>);
    FIELD(cashBonus, Ref<Label>);
    FIELD(scaleFactor, Ref<Label>);
    FIELD(playerRegions, Ref<Image>);
    FIELD(weaponIcon, Ref<Image>);

public:
    void UpdateInfoMyRank(int index, const D_PlayerLeaderboard& row);
    void SetActive(bool active) { playerObjs->setActive(active); }
};

}
