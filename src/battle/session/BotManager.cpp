/*
 * Builds one stat record for each unit that a list of spawn entries asks for, and hands out the
 * battle's single manager. A record is layered: the kind's stats come first, then an overlay that
 * joins what the current mission changes with what the entry itself changes. The mission number
 * comes from the rank score or from the game client.
 */
#include "battle/session/BotManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/rules/Find.h"
#include "engine/scene/World.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Bots.h"

namespace game {

REGISTER_COMPONENT(BotManager);

static Ref<BotManager> instance;

Ref<BotManager> BotManager::Instance() {
    if (!instance) instance = world().find<BotManager>();
    return instance;
}

void BotManager::onCreated() {
    instance = Ref(this);
    OnAddListener();
}

void BotManager::onDestroyed() { instance = nullptr; }

Ref<BotConfig> BotManager::BotConfig() const { return ConfigDataHelper::GetBotConfig(); }

// ---- records

int BotManager::GetBotArrayIndex() {
    // In rank mode the number is one above the score, so a score of 0 gives 1.
    if (player().IsDunecrestRankMode()) return player().CurrentRankDunecrestScore + 1;
    auto client = GameClient::Instance();
    return client ? client->GetDunecrestId() : 0;
}

// What the mission and the entry change of a kind's record.
static Ref<EnemyStats> overlayOf(const BotSpawnConfig& entry, int mission) {
    auto ofMission = ConfigDataHelper::GetBotStatFromBotArrayConfig(entry.StatId, mission);
    // Without a record for this mission the entry's own changes stand alone.
    if (!ofMission) return entry.BotExtend;
    ofMission->Extend(entry.BotExtend, false);
    return ofMission;
}

BotManager::Records BotManager::GetAllStat(const Entries& entries) const {
    if (!count(entries)) return nullptr;
    auto records = Records::empty();
    int mission = GetBotArrayIndex();
    for (int index = 0; index < entries.size(); ++index) {
        auto& entry = *entries[index];
        auto kind = ConfigDataHelper::GetBotStatById(entry.StatId);
        auto overlay = overlayOf(entry, mission);
        // Two entries with a WeightCount of 2 and 1 give three records, with spawnConfigIndex 0, 0
        // and 1; a count of 0 gives none.
        for (int i = 0; i < entry.WeightCount; ++i) {
            auto stats = make<EnemyStats>(kind, 0);
            stats->Extend(overlay, true);
            // Each unit loses its own parts.
            if (stats->Weaknesses) stats->Weaknesses = TMK_Helper::Clone(stats->Weaknesses);
            stats->spawnConfigIndex = index;
            records.add(stats);
        }
    }
    return records;
}

Text BotManager::GetBotNextName(const Ref<EnemyStats>& stats) {
    return stats->BotName.isEmpty() ? "BOT" : stats->BotName;
}

}
