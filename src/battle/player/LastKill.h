#pragma once

namespace game {

// The score of the player's last kill: the shooter writes it, the activity panel counts it up.
struct LastKill {
    static inline int KillScore = 0;
    static inline bool CanShowKillScore = false;
};

}
