/*
 * Asks for the template of each unit model named in the client's fight rounds, following carriers
 * down to what they carry. Nothing happens without a client or a current device.
 */
#include "battle/session/BotManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Missions.h"
#include "config/rules/Find.h"
#include "engine/draw/Device.h"

namespace game {

// What is loaded before the first picture is made ready with it (engine/assets/WarmUp.h).
void BotManager::onFirstFrame() {
    auto client = GameClient::Instance();
    if (!client || !Device::current()) return;
    for (auto& round : orEmpty(client->GetFightRounds())) LoadTemplates(round->BotStatConfig);
}

void BotManager::LoadTemplates(const Entries& entries) {
    for (auto& stats : orEmpty(GetAllStat(entries))) {
        if (!stats->Model.isEmpty()) TemplateOf(stats->Model);
        // Cargo can hold carriers of its own, so this goes down until a unit carries nothing.
        for (auto& cargo : orEmpty(stats->CarryAttributes)) LoadTemplates(cargo->BotStatConfig);
    }
}

}
