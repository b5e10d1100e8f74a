#pragma once
#include "battle/enemies/hub/StateController.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/assets/Assets.h"
#include "engine/content/TextTemplates.h"

namespace game {

// Templates of the test, and those of the game that they are based on; what they only name is the game's own.
struct TrialTemplates : TextTemplates {
    using TextTemplates::TextTemplates;
    Ref<Object> find(std::string_view kind, std::string_view name) override {
        return resources().load(kind, name);
    }

    // The battle takes one such unit for the next record with that Model, as any that is used again.
    void offerUnit(const std::string& model) {
        auto original = make(model);
        original->setActive(false);
        auto unit = instantiate(original)->get<BotNetwork>();
        unit->FindParts();
        unit->state->enemyStats = core::make<EnemyStats>();
        unit->state->enemyStats->Model = model;
        BotManager::Instance()->Bots.add(unit);
        BotManager::Instance()->BotHides.add(unit);
    }
};

}
