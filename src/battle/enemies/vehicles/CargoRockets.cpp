/*
 * Puts units from a launcher's cargo into the air as rockets. Of copies the entry to fire. Lob and
 * Drop spawn a unit through Cargo::Spawn and then set up the flight component found on it, while
 * Swerve works out a curve of four points and hands it to BackpackRocket::Launch. Player() is
 * dereferenced or passed on unchecked, so callers need a player in the battle.
 */
#include "battle/enemies/vehicles/CargoRockets.h"
#include "battle/enemies/shared/BackpackRocket.h"
#include "battle/enemies/shared/Cargo.h"
#include "battle/enemies/shared/RocketPanzerwerfer.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/rules/Find.h"
#include "core/Erased.h"

namespace game {

using namespace TUtilities;

// Spawning from an entry changes its count.
Ref<BotSpawnConfig> CargoRockets::Of(const BotNetwork& launcher) {
    auto item = at(launcher.Stats()->CarryAttributes, 0);
    auto entry = item ? at(item->BotStatConfig, 0) : nullptr;
    return entry ? deepCopy(entry) : nullptr;
}

// The result only tells whether the unit spawned: one without RocketPanzerwerfer is still placed
// and turned like the tube.
bool CargoRockets::Lob(const Ref<BotSpawnConfig>& rocket, const BotNetwork& launcher, SceneObject& tube,
                       int shot) {
    auto unit = Cargo::Spawn(rocket, tube.position());
    if (!unit) return false;
    const auto stats = launcher.Stats();
    // Shot 7 is ring 2, so the two distances below are 5.5 and 8; ring 4 gives 9.5 and 13.
    const float ring = float(shot % 5);
    if (auto flight = unit->object()->get<RocketPanzerwerfer>())
        flight->SetupRocket(1.5f + 2 * ring, 3 + 2.5f * ring, Player(), stats->AmmoAttribute,
                            random().range(stats->damageMinPercent, stats->damageMaxPercent), false,
                            launcher.Id());
    unit->object()->setPosition(tube.position());
    unit->object()->setRotation(tube.rotation());
    return true;
}

void CargoRockets::Swerve(const Ref<BotSpawnConfig>& rocket, const BotNetwork& launcher, SceneObject& tube,
                          Vec2 landing, float climb) {
    const float bearing = float(random().range(-50, 50));
    const Vec3 from = tube.position(), to = GetPosAroundTarget(*Player(), bearing, GetRandom(landing), 0);
    const float way = distance(from, to), width = float(random().range(15, 20));
    // The second bend takes half this width with the opposite sign, which makes the S. Over a way
    // of 100 with a climb of 0.5, the bends lie at 30 and 70, pulled up by 50 and 30.
    const float bend = random().unit() < 0.5 ? width : -width;
    BackpackRocket::Launch(rocket,
                           {from, GetPosBetween2Point(from, to, 0.3f * way, climb * way, bend),
                            GetPosBetween2Point(from, to, 0.7f * way, 0.3f * way, -0.5f * bend), to},
                           launcher, 40);
}

bool CargoRockets::Drop(const Ref<BotSpawnConfig>& bomb, const Ref<BotNetwork>& launcher,
                        const SceneObject& bay, float speed) {
    auto unit = Cargo::Spawn(bomb, bay.position());
    auto flight = unit ? unit->object()->get<RocketMove>() : nullptr;
    if (!flight) return false;
    flight->SetupRocket(Player(), launcher, false, true, int(RocketKind::Bomb), speed, false, -1, 1);
    unit->object()->lookAt(Player()->position());
    return true;
}

}
