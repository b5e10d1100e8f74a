#pragma once
#include "app/Program.h"
#include "engine/thread/GameLock.h"
#include "server/Veteran.h"

namespace server {
class GameServer;
struct Player;
}

namespace drill {

// The whole game without a window, and a server, in this process, with a data folder and an account of their
// own. Frames wait for the server, so that a seed repeats a run. Whoever has one holds the game lock.
class Range {
public:
    explicit Range(uint64_t seed);
    ~Range();

    // The game begins at its menus, with an account that has come as far as this battle; app::BattleStart
    // leads on. A game that runs is closed first, and the new one has its account.
    app::Program& startGame(const std::string& battle, server::Gear gear, double step,
                            const std::filesystem::path& pictures, const std::filesystem::path& sound = {});
    server::GameServer& server() { return *server_; }
    const std::filesystem::path& folder() const { return folder_; }

    core::Ref<server::Player> account();  // as the server keeps it
    // What the server has booked for the last battle.
    struct Booked {
        bool reported = false;
        int cash = 0, exp = 0;
        int64_t balance = 0;
    };
    Booked booked();

    bool inStep = true;  // false: answers of the server take their time, as for a player

private:
    uint64_t seed_;
    std::filesystem::path folder_;
    engine::GameLock::Hold hold_;
    std::unique_ptr<server::GameServer> server_;
    std::unique_ptr<app::Program> program_;
};

}
