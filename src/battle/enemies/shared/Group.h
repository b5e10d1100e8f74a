#pragma once
#include "battle/enemies/shared/Cargo.h"

namespace game {

// The units that a leader without a body brings as its cargo. Keep it in the leader's PerLife. A member that
// has been put away is none any more, even when it is on the field again in another life.
class Group {
public:
    // Null if it could not be made.
    Ref<BotNetwork> Add(const Ref<BotSpawnConfig>& entry, Vec3 position = Vec3(0));
    Ref<BotNetwork> AddAtItsHouse(const Ref<BotSpawnConfig>& entry);
    Ref<BotNetwork> AddInFormation(const Ref<BotSpawnConfig>& entry, SceneObject& leader, Vec3 offset);

    List<Ref<BotNetwork>> Living() const;  // in the order in which they came
    int Health() const;                    // of all who live

    // The living take these places below their leader, each place the nearest member who has none yet.
    void CloseRanks(const Action<Vec3(int total, int index)>& placeOf, float seconds) const;
    void KillAll() const;  // as the player's kills

    // The leader's bar follows the members: it takes what they have lost, and dies with the last.
    void PassDamageTo(const Ref<BotNetwork>& leader) const;
    static void End(const Ref<BotNetwork>& leader);  // a gun kill of the player's, unless it is dead

private:
    std::vector<Carried> members_;
};

}
