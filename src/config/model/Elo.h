#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct PlayerLeaderboard;

// One rating tier.
struct EloK {
    VALUE(EloK);
    MEMBER(1, RankPoint, int32_t);             // lowest rating of the tier
    MEMBER(2, KWin, int32_t);                  // K factor of that result
    MEMBER(3, KLost, int32_t);                 // K factor of that result
    MEMBER(4, KDraw, int32_t);                 // K factor of a draw or an uncounted result
    MEMBER(5, LastManStandingBonus, int32_t);  // rating bonus of the last player standing
    MEMBER(6, ChampionBonus, int32_t);         // rating bonus of the champion
    int CompareTo(const EloK& other) const { return RankPoint - other.RankPoint; }
};

// Rating rules.
struct EloConfig : Record {
    MESSAGE(EloConfig);
    MEMBER(1, EloAdvantaged, int32_t);  // scale: rating R means strength 10^(R / EloAdvantaged)
    MEMBER(2, KConfig, List<EloK>);     // tiers in any order

    // ---- not used by the game
    // The highest tier not above the rating, or the lowest. Leaves the tiers sorted.
    EloK GetTierOfElo(int myElo) const;
};

// Result against one opponent.
struct EloPairInfo {
    VALUE(EloPairInfo);
    MEMBER(1, MatchResult, uint8_t);  // an EloResult value
    MEMBER(2, EnemyElo, int32_t);
};

// Input of one rating computation.
struct EloBattleInfo : Record {
    MESSAGE(EloBattleInfo);
    MEMBER(1, MyElo, int32_t);            // rating before the battle
    MEMBER(2, Pairs, List<EloPairInfo>);  // one per opponent

    // ---- not used by the game
    // How much the rating changes. The tier of the player gives the factors.
    int GetEloChanged(const Ref<EloConfig>& eloConfig, bool isLastManstanding, bool isChampion) const;
};

// Rating bookkeeping of one battle participant.
struct EloData : Record {
    RECORD(EloData);
    MEMBER(0, PlayerId, int32_t);          // id in the battle
    MEMBER(0, PlayerIsHuman, bool);        // false: a bot
    MEMBER(0, BattleScoreStart, int32_t);  // battle score when the record was made
    MEMBER(0, BattleScoreElo, int32_t);    // battle score gained since
    MEMBER(0, Elo, int32_t);               // rating
    EloData() = default;
    explicit EloData(const Ref<PlayerLeaderboard>& playerOnBoard);  // null gives an empty record
    EloData(int playerId, bool playerIsHuman, int battleScoreStart, int elo);
    void UpdateBattleScore(const Ref<PlayerLeaderboard>& playerOnBoard);  // only when the score has grown
    bool IsMe(bool ishuman, int id) const { return ishuman == PlayerIsHuman && id == PlayerId; }
};

}
