/*
 * Finds the kind of an enemy id in a table of ranges, and adds up the kills of each kind with that
 * lookup or one that the caller passes.
 */
#include "battle/results/AttackerKinds.h"

namespace game {

AttackerKind KindOf(int enemyId) {
    using enum AttackerKind;
    struct Ids {
        int first, last;
        AttackerKind kind;
    };
    // Both ends of a range belong to it, and no two ranges overlap, so their order doesn't matter.
    // Ids in the gaps, such as 45, 46 and 56 to 73, become Others.
    static constexpr Ids table[] = {{1, 2, Infantry},           {3, 3, SuicideTroops},
                                    {4, 10, HeavyInfantry},     {11, 12, TransportBoats},
                                    {13, 14, CombatBoats},      {15, 18, Cars},
                                    {19, 22, ArmouredVehicles}, {23, 26, Tanks},
                                    {27, 27, SuicideTroops},    {28, 28, Cars},
                                    {29, 30, Aircraft},         {31, 37, Helicopters},
                                    {38, 38, Aircraft},         {39, 40, Jets},
                                    {41, 44, Aircraft},         {47, 47, Drones},
                                    {48, 50, ArmouredVehicles}, {51, 55, Helicopters},
                                    {74, 75, Helicopters},      {76, 76, ArmouredVehicles}};
    for (auto& ids : table)
        if (enemyId >= ids.first && enemyId <= ids.last) return ids.kind;
    return Others;
}

KillsByKind SumByKind(const Map<int, int>& killsByEnemyId, AttackerKind (*kindOf)(int enemyId)) {
    // Kinds without kills stay at 0. With KindOf, 3 kills of id 1 and 4 of id 2 make 7 for
    // Infantry.
    KillsByKind sums{};
    if (killsByEnemyId)
        for (auto& [id, kills] : killsByEnemyId) sums[size_t(kindOf(id))] += kills;
    return sums;
}

}
