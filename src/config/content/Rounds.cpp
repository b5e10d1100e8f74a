#include "config/content/Rounds.h"
#include "config/model/Battle.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/Dunecrest.h"
#include "config/model/EnemyStats.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/rules/Find.h"

namespace game {

// Boats, transports and trains may leave alive: in a quota they would hold up their round for ever. So would
// fuel and radars, which nothing marks, when the player overlooks them.
static bool isNotWaitedFor(const EnemyStats& kind) {
    return kind.Is(EnemyType::PassesThrough) || kind.IsBoat() || kind.IsHeliCarryAnimator() ||
           kind.IsHeliTransport() || kind.IsTankDesant() || kind.IsBoeingCarryAnimator() ||
           kind.IsAirplane() || kind.IsStaticObject() || kind.IsStaticDropObject();
}

// Kills count by type, also those of what a unit brings along.
static void count(const Map<int, int>& quota, const List<Ref<BotSpawnConfig>>& spawns, int times,
                  const List<Ref<EnemyStats>>& kinds) {
    for (auto& spawn : orEmpty(spawns)) {
        auto kind = spawn->GetEnemyStats(spawn->StatId, kinds);
        int foes = times * (spawn->WeightCount - spawn->FriendCount);
        if (!kind || foes <= 0 || kind->IsBotRocket() || kind->IsParachuteBomb() ||
            kind->Is(EnemyType::Uncounted))
            continue;
        if (!isNotWaitedFor(*kind) || spawn->BossCount) quota.set(kind->Type, quota.get(kind->Type) + foes);
        bool hasOwnCargo = spawn->BotExtend && spawn->BotExtend->CarryAttributes;
        for (auto& cargo : orEmpty((hasOwnCargo ? spawn->BotExtend : kind)->CarryAttributes))
            count(quota, cargo->BotStatConfig, foes * std::max(cargo->Amount, 1), kinds);
    }
}

void fillQuota(FightRoundConfig& round, const List<Ref<EnemyStats>>& kinds) {
    if (round.BotKilled || !round.BotStatConfig) return;
    round.BotKilled = Map<int, int>::empty();
    count(round.BotKilled, round.BotStatConfig, 1, kinds);
    // A guardian's round ends with his fall, whoever else is still to come.
    if (auto guardian = find(round.BotStatConfig, &BotSpawnConfig::BossCount, 1)) {
        const int type = guardian->GetEnemyStats(guardian->StatId, kinds)->Type;
        const int needed = round.BotKilled.get(type);
        round.BotKilled.clear();
        round.BotKilled.set(type, needed);
    }
}

static void fillQuotas(const Ref<FightConfig>& fight, const List<Ref<EnemyStats>>& kinds) {
    if (!fight || !fight->FightLevels) return;
    for (auto& level : fight->FightLevels)
        if (level->FightRounds)
            for (auto& round : level->FightRounds) fillQuota(*round, kinds);
}

void fillQuotas(GameConfig& config) {
    auto& battle = config.BattleConfig;
    if (!battle) return;
    // Only kills of the quota make room under a round's limit, so the others must not take any.
    for (auto& kind : orEmpty(config.BotStats))
        if (isNotWaitedFor(*kind)) kind->BotAmount = 0;
    auto all = [&](auto& missions) {
        if (missions)
            for (auto& mission : missions) fillQuotas(mission->FightConfig, config.BotStats);
    };
    if (auto& modes = battle->PVEConfig) {
        all(modes->DunecrestConfigs);
        all(modes->RankDunecrestConfigs);
        all(modes->WeaponDunecrestConfigs);
        all(modes->BossDunecrestConfigs);
        all(modes->HuntingConfigs);
    }
    if (auto& tutorial = battle->TutorialConfig) {
        all(tutorial->DunecrestConfigs);
        if (auto& lesson = tutorial->FightLevelConfig; lesson && lesson->FightRounds)
            for (auto& round : lesson->FightRounds) fillQuota(*round, config.BotStats);
    }
}

}
