/*
 * Lets a machine blow itself up once it is near enough to its goal.
 */
#include "battle/enemies/shared/Ram.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"

namespace game {

void Ram::TakeBlastOf(const BotNetwork& unit) {
    auto areas = unit.Stats()->RadiusDamageAreas;
    // Without areas the damage and radius keep the values they had.
    if (!areas || areas.isEmpty()) return;
    damage = int(areas.first()->PVEDamage);
    // The radius is cut to whole metres: 7.9 becomes 7.
    radius = std::trunc(areas.first()->Radius);
}

bool Ram::Strike(const Ref<BotNetwork>& unit, Vec3 goal) const {
    SceneObject& machine = *unit->object();
    // The test for death lets callers ask each frame and still get a single blast.
    if (unit->Dead || !TUtilities::CheckDistance(machine.position(), goal, reach)) return false;
    // The damage is at least the unit's whole health, so it does not outlive its own blast.
    unit->BotTakeDamage(true, 1, std::max(unit->Health, 1000), true);
    Detonation{
        .effect = explosion, .place = machine.position() + machine.forward() * ahead, .shooter = unit->Id()}
        .Explode(damage, radius);
    return true;
}

}
