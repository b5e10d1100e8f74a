/*
 * Counts the player's kills into chains and turns them into score. Add() must run Count() before
 * Score(), which reads the updated chains.
 */
#include "battle/player/KillChains.h"
#include "battle/score/UIBattleMedalManager.h"
#include "engine/scene/World.h"

namespace game {

KillChains::Scored KillChains::Add(const Kill& kill, int metres, float timeout) {
    const bool isPlain = Count(kill, timeout);
    return {Score(kill, metres), isPlain};
}

bool KillChains::Count(const Kill& kill, float timeout) {
    // A chain's length doubles as the number of its medal, so the two must stay in step.
    constexpr int Longest = int(MedalType::Bloodthirsty);
    const float now = World::get().time();
    quickKills_ = now <= lastKillTime_ + timeout ? std::min(quickKills_ + 1, Longest) : 1;
    lastKillTime_ = now;

    const bool isPoison = kill.slot == DamageSlot::Poison, isLeader = kill.rank >= 0 && kill.rank < 3;
    bool isPlain = quickKills_ == 1 && !isLeader && !kill.isPiercingDamage && !kill.isRevenger && !isPoison;
    for (auto& zone : zones_) {
        if (isPoison) break;  // it hits no zone
        // A kill elsewhere ends this zone's chain, so at most one zone has a running chain after a
        // kill that was not by poison.
        zone.kills = zone.Has(kill.slot) ? zone.kills + 1 : 0;
        if (zone.Has(kill.slot)) isPlain = false;
    }
    if (quickKills_ == Longest) quickKills_ = 0;
    return isPlain;
}

// Beyond 75 metres every bonus grows with the distance.
int KillChains::Score(const Kill& kill, int metres) {
    // 60 metres gives 1, 150 gives 2.
    const float far = std::max(0.f, float(metres) / 75 - 1) + 1;
    auto bonus = [far](MedalType medal) {
        return far * float(UIBattleMedalManager::GetMedal_BonusBattleScore(medal));
    };

    int score = int(bonus(MedalType::KillOne));
    if (quickKills_ > 1) score += int(bonus(MedalType(quickKills_)));
    if (kill.isPiercingDamage) score += int(bonus(MedalType::Wallbuster));
    for (auto& zone : zones_) {
        if (!zone.medal || !zone.Has(kill.slot)) continue;
        // The third kill in a zone earns 1.2 times the medal, and the count restarts: a bonus of
        // 50 at 150 metres becomes 120.
        const bool third = zone.kills >= 3;
        score += int((third ? 1.2f : 1.f) * bonus(*zone.medal));
        if (third) zone.kills = 0;
    }
    if (kill.rank == 0) score += int(bonus(MedalType::Kingslayer));
    return score;
}

void KillChains::BreakZones() {
    // The chain of quick kills goes on; time alone decides that one.
    for (auto& zone : zones_) zone.kills = 0;
}

}
