#pragma once
#include "game.h"

namespace game {

// The kinds under which the end of a battle lists what was destroyed.
enum class AttackerKind {
    Infantry,
    HeavyInfantry,
    SuicideTroops,
    Cars,
    ArmouredVehicles,
    Tanks,
    TransportBoats,
    CombatBoats,
    Aircraft,
    Helicopters,
    Jets,
    Drones,
    Others,
};
using KillsByKind = std::array<int, size_t(AttackerKind::Others) + 1>;

AttackerKind KindOf(int enemyId);
// The map may be null.
KillsByKind SumByKind(const Map<int, int>& killsByEnemyId, AttackerKind (*kindOf)(int enemyId) = KindOf);

}
