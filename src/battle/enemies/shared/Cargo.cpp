/*
 * Lists what a carrier brings, spawns it, and credits what never appeared. Carried then follows a
 * spawned unit by the id it had when it was brought, so a holder can tell whether it is still the
 * same one.
 */
#include "battle/enemies/shared/Cargo.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "config/model/EnemyStats.h"
#include "framework/util/TMK_Helper.h"
#include "state/queries/Bots.h"

namespace game {

Cargo::Entries Cargo::Of(const Ref<BotNetwork>& carrier) {
    auto stats = carrier->Stats();
    if (!stats || !stats->CarryAttributes) return Entries::empty();
    // The entries come from a clone, so that a caller who changes them leaves the carrier's stats
    // as they are.
    return TUtilities::GetListBotSpawnConfigCarryAttributes(TMK_Helper::Clone(stats->CarryAttributes));
}

Cargo::Entries Cargo::Of(const Ref<BotNetwork>& carrier, int item) {
    List<Ref<CarryAttribute>> copy;
    return TUtilities::GetListBotInCarryAttributesItem(carrier, item, copy);
}

void Cargo::Credit(const Entries& entries, int from) {
    auto bots = BotManager::Instance();
    // With five entries and `from` 2, the last three are credited; entries without stats are
    // passed over.
    for (int i = from; bots && i < entries.size(); ++i)
        if (auto stats = entries[i]->GetEnemyStats(entries[i]->StatId, ConfigDataHelper::GetBotStats()))
            bots->KillBot(stats->Type, stats->Id, stats->Point, true, false, false, true);
}

Ref<BotNetwork> Cargo::Spawn(const Ref<BotSpawnConfig>& entry, Vec3 position, SceneObject* parent) {
    auto bots = BotManager::Instance();
    return bots ? bots->SpawnBot(entry, position, SpawnType::None, parent) : nullptr;
}

// ---- one of them

Carried::Carried(Ref<BotNetwork> unit) : botNet(unit), life_(unit->Id()) {}

// The pointer alone proves nothing, since the object can come back as another unit. The id must
// match the one noted at the start.
bool Carried::IsSameLife() const {
    return botNet && botNet->Id() == life_ && botNet->object()->isSelfActive();
}

// A dead unit whose object is still active is in the same life, but not alive.
bool Carried::IsAlive() const { return IsSameLife() && !botNet->Dead; }

void Carried::Kill() const { TUtilities::ForceKill(botNet); }

}
