#pragma once
#include <string>

namespace app {

// Leads from the start of the menus straight into a battle (config/rules/NamedBattle.h), past the gates of
// the mission panel. The server must have prepared the account for it.
class BattleStart {
public:
    static constexpr const char* FirstScene = "scene_Feature";

    explicit BattleStart(std::string name) : name_(std::move(name)) {}

    // After each frame: what it still waits for, or the empty text once the player stands in the battle.
    // Throws core::Fault when it cannot be started.
    std::string step();

private:
    void choose();

    std::string name_;
    int calmFrames_ = 0;
    bool chosen_ = false;
};

}
