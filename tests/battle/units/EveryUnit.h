#pragma once
#include "UnitTest.h"
#include "config/content/DataFiles.h"
#include "config/model/GameConfig.h"
#include "config/rules/NamedBattle.h"
#include "core/Outline.h"

namespace game {

// A variant has its id behind the name of its model.
inline std::string modelOf(const std::string& name) {
    const size_t last = name.find_last_not_of("0123456789");
    return name[last] == '-' ? name.substr(0, last) : name;
}

enum class Sort { Units, Rockets };  // the second are bombs too; they fly only when they are launched

// The names of `drill list`, without "unit-", of all enemies of a sort that have a template.
inline std::vector<std::string> every(Sort sort) {
    GameLock::Hold hold;
    Problems problems;
    std::set<std::string> templates;
    for (auto& file : std::filesystem::recursive_directory_iterator("content/units")) {
        if (!file.is_regular_file()) continue;
        std::ifstream in(file.path());
        for (auto& node : parseOutline(std::string(std::istreambuf_iterator(in), {}), "", problems))
            templates.insert(node.name);
    }
    auto config = readConfigFolder("content/config", problems);
    std::vector<std::string> names;
    for (auto& battle : NamedBattle::all(*config)) {
        if (!battle.entry || battle.entry->FriendCount) continue;
        std::string name = battle.name.substr(std::size("unit-") - 1);
        auto kind = battle.entry->GetEnemyStats(battle.entry->StatId, config->BotStats);
        std::string model = modelOf(name);
        auto isRocket = [&](auto& any) { return any->IsBotRocket() && any->Model.view() == model; };
        if (std::ranges::any_of(config->BotStats.span(), isRocket) != (sort == Sort::Rockets)) continue;
        if (templates.contains(model) && !kind->IsFriend) names.push_back(name);
    }
    return names;
}

inline std::string nameOfCase(const testing::TestParamInfo<std::string>& info) {
    std::string name = info.param;
    std::ranges::replace(name, '-', '_');
    return name;
}

}
