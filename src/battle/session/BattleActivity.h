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

Text LocalPlayerLabel();  // as they name the player

}
