#pragma once
#include <functional>
#include <string>

namespace game {
struct FightLevelConfig;
}

namespace app {

// Leads from the start of the menus straight into a battle (config/rules/NamedBattle.h), past the gates of
// the mission panel. The server must have prepared the account for it.
class BattleStart {
public:
    static constexpr const char* FirstScene = "scene_Feature";

    using Change = std::function<void(game::FightLevelConfig&)>;  // of this battle's own copy of its level
    explicit BattleStart(std::string name, Change change = nullptr) :
        name_(std::move(name)), change_(std::move(change)) {}

    // After each frame: what it still waits for, or the empty text once the player stands in the battle.
    // Throws core::Fault when it cannot be started.
    std::string step();

private:
    void choose();

    std::string name_;
    Change change_;
    int calmFrames_ = 0;
    bool chosen_ = false;
};

}
