#pragma once
#include "config/model/Enumerations.h"
#include "game.h"

namespace engine {
class Collider;
}

namespace game {

// One kill of the player's, as its score sees it.
struct Kill {
    Ref<Collider> collider;  // none after poison
    DamageSlot slot;
    int rank;  // of the victim on the scoreboard, from 0; -1 without one
    bool isPiercingDamage = false, isFriend = false, isRevenger = false;
};

// Kills in quick succession form a chain, and so do those that hit the same zone. A kill scores by the chains
// that it belongs to.
class KillChains {
public:
    struct Scored {
        int score;
        bool isPlain;  // nothing sets this kill apart
    };
    // The chain of quick kills goes on when the last was at most `timeout` seconds ago.
    Scored Add(const Kill& kill, int metres, float timeout);
    void BreakZones();  // by a miss, or a hit that did not kill

private:
    struct Zone {
        DamageSlot slot, throughWall;
        std::optional<MedalType> medal;  // without one it scores nothing
        int kills = 0;
        bool Has(DamageSlot hit) const { return hit == slot || hit == throughWall; }
    };

    bool Count(const Kill& kill, float timeout);
    int Score(const Kill& kill, int metres);

    Zone zones_[4] = {{DamageSlot::Head, DamageSlot::WallHead, MedalType::Headshot},
                      {DamageSlot::Eye, DamageSlot::WallEye, MedalType::Eyeshot},
                      {DamageSlot::Heart, DamageSlot::WallHeart, MedalType::Heartshot},
                      {DamageSlot::Bird, DamageSlot::WallBird, std::nullopt}};
    int quickKills_ = 0;
    float lastKillTime_ = 0;
};

}
