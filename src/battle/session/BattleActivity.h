#pragma once
#include "game.h"

namespace game {

// Who killed whom, and how.
struct BattleActivity {
    Text shooter;
    int weaopnId = 0;
    Text victim;
    bool isHeadShot = false;
    int distance = 0;  // metres
    bool isDead = false;
};

// The score of the player's last kill: the shooter writes it, the activity panel counts it up.
struct LastKill {
    static inline int KillScore = 0;
    static inline bool CanShowKillScore = false;
};

}
