#include "config/content/Rounds.h"
#include "config/model/Battle.h"
#include "config/model/Bots.h"
#include "config/model/Dunecrest.h"
#include "config/model/EnemyStats.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"

namespace game {

void fillQuota(FightRoundConfig& round, const List<Ref<EnemyStats>>& kinds) {
    if (round.BotKilled || !round.BotStatConfig) return;
    round.BotKilled = Map<int, int>::empty();
    for (auto& spawn : round.BotStatConfig) {
        auto kind = spawn->GetEnemyStats(spawn->StatId, kinds);
        if (!kind || kind->IsBotRocket() || kind->IsParachuteBomb()) continue;
        if (int foes = spawn->WeightCount - spawn->FriendCount; foes > 0)
            round.BotKilled.set(kind->Type, round.BotKilled.get(kind->Type) + foes);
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
