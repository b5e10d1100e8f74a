/*
 * Computes how far a rating moves after a battle and tracks the score a participant gains in it.
 * GetEloChanged takes the tier of the player's own rating, lets weigh turn each result into a
 * score and a factor, and sums the differences from the expected score. EloData keeps a starting
 * score, from which UpdateBattleScore measures the gain.
 */
#include "config/model/Elo.h"
#include "config/model/Enumerations.h"
#include "config/model/Leaderboards.h"
#include "core/Numbers.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(eloRecords, EloK, EloConfig, EloPairInfo, EloBattleInfo, EloData);

EloK EloConfig::GetTierOfElo(int myElo) const {
    if (!KConfig || KConfig.isEmpty()) return {};
    auto tiers = KConfig.span();
    std::sort(tiers.begin(), tiers.end(), [](auto& a, auto& b) { return a.CompareTo(b) < 0; });
    // Starting at the lowest tier covers ratings below every RankPoint. With tiers at 0, 1000 and
    // 2000, a rating of 1500 ends on 1000.
    EloK found = tiers.front();
    for (auto& tier : tiers)
        if (tier.RankPoint <= myElo) found = tier;
    return found;
}

// How a result counts: the score that it is worth, and the factor by which it does.
struct Weighed {
    float score;
    int factor;
};
static Weighed weigh(uint8_t result, const EloK& tier) {
    constexpr int UnknownFactor = 20;
    switch (EloResult(result)) {
    case EloResult::Win:
        return {1, tier.KWin};
    case EloResult::Lost:
        return {0, tier.KLost};
    case EloResult::Draw:
    case EloResult::NotCount:
        return {0.5f, tier.KDraw};
    // Any other value scores like a loss, but with a fixed factor instead of the tier's.
    default:
        return {0, UnknownFactor};
    }
}

int EloBattleInfo::GetEloChanged(const Ref<EloConfig>& eloConfig, bool isLastManstanding,
                                 bool isChampion) const {
    // Without a scale no rating says anything about strength.
    if (!Pairs || Pairs.isEmpty() || !eloConfig || !eloConfig->EloAdvantaged) return 0;
    EloK tier = eloConfig->GetTierOfElo(MyElo);
    auto strength = [&](int rating) {
        return float(std::pow(10., double(float(rating) / float(eloConfig->EloAdvantaged))));
    };
    float mine = strength(MyElo), change = 0;
    for (auto& pair : Pairs) {
        Weighed result = weigh(pair.MatchResult, tier);
        // With EloAdvantaged 400, 1600 against 1200 means strengths 10000 and 1000, so about 0.91
        // is expected; a win at factor 20 then adds about 1.8.
        float expected = mine / (mine + strength(pair.EnemyElo));
        change += (result.score - expected) * float(result.factor);
    }
    if (isLastManstanding) change += float(tier.LastManStandingBonus);
    if (isChampion) change += float(tier.ChampionBonus);
    // Converting once, after the sum, lets fractions from several pairs add up.
    return truncated(change);
}

EloData::EloData(int playerId, bool playerIsHuman, int battleScoreStart, int elo) :
    PlayerId(playerId), PlayerIsHuman(playerIsHuman), BattleScoreStart(battleScoreStart), Elo(elo) {}

EloData::EloData(const Ref<PlayerLeaderboard>& playerOnBoard) {
    if (!playerOnBoard) return;
    PlayerId = playerOnBoard->PlayerID;
    PlayerIsHuman = playerOnBoard->IsPlayer;
    BattleScoreStart = playerOnBoard->WantedValue;
    Elo = playerOnBoard->Elo;
}

void EloData::UpdateBattleScore(const Ref<PlayerLeaderboard>& playerOnBoard) {
    // The gain is measured from the start of the record, not from the last update; without one,
    // Elo stays unchanged too.
    if (!playerOnBoard || playerOnBoard->WantedValue - BattleScoreStart < 1) return;
    BattleScoreElo = playerOnBoard->WantedValue - BattleScoreStart;
    Elo = playerOnBoard->Elo;
}

}
