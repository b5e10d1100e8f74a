#pragma once
#include "game.h"

namespace game {
class BotNetwork;
}

namespace drill {

// Counts what happens in the battle that runs when it is made.
class Tally : public core::Object {
public:
    void listen();
    void step(bool gunnerHasTarget);  // after each frame

    int shots = 0, hits = 0, kills = 0, damageTaken = 0, rounds = 0;
    int fullHealth = 0, leastHealth = 0;  // of the turret
    std::set<std::string> models;         // of all units that appeared
    std::map<std::string, int> harm;      // what each of them took from the turret
    double elapsed = 0;                   // seconds, also those in which the game stood still
    double lastEvent = 0;                 // when somebody was last hit, or a round ended
    double seconds = 0;                   // of game time
    double longestWait = 0;               // game time in which the gunner could shoot nobody
    double longestLast = 0;               // game time in which a single enemy was left
    std::string last;                     // his model
    std::set<std::string> classes();      // of the components of all units that appeared

private:
    void watchUnits();
    void noteClasses(game::BotNetwork& unit);
    void onHealth(int health);

    double start_ = 0, targetLastSeen_ = 0, aloneSince_ = 0;
    int alone_ = 0;  // the id of a single enemy
    int health_ = 0;
    struct Watched {
        core::Ref<game::BotNetwork> unit;
        int health = 0;
    };
    std::vector<Watched> units_;
    std::map<int, std::string> modelOf_;  // by the unit's id, which tells its lives apart
    std::set<std::string> classes_;
};

}
