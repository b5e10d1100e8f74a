#pragma once
#include "config/model/Elo.h"

namespace game {

struct D_PlayerLeaderboard;

// In a battle between players: for each opponent on the scoreboard, what he and the player have scored since
// he first stood there. From that the rating can be worked out.
class GameElo : public Object {
public:
    using Pair = std::pair<Ref<EloData>, Ref<EloData>>;  // the player, the opponent

    GameElo(int myId, bool isHuman, int myElo) : MyId(myId), IsHuman(isHuman), MyElo(myElo) {}

    std::vector<Pair> EloPairs;
    int MyId;
    bool IsHuman;
    int MyCurrentBattleScore = 0;
    int MyElo;

    static List<Text> GetExpectedUsers();  // the player's own group, against whom nothing counts

    // ---- not used by the game
    void UpdateScore(std::span<const D_PlayerLeaderboard> boards);
    Ref<EloBattleInfo> GetEloBattleInfo() const;
    static EloPairInfo FromPairOfEloData(const Pair& pair);
};

}
