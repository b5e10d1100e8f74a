#pragma once
#include "core/List.h"
#include "core/Object.h"

namespace game {

struct EnemyStats;
struct FightRoundConfig;
struct GameConfig;

// A round without a written quota is won when all that it sends has fallen. Troops that carriers drop do not
// count, nor do friends, and rockets and bombs that are shot down.
void fillQuotas(GameConfig& config);
void fillQuota(FightRoundConfig& round, const core::List<core::Ref<EnemyStats>>& kinds);

}
