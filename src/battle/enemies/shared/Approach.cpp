/*
 * Works out a boat's or transport's way in from its house: which way it faces, how far back it
 * starts, and the curve that its body follows over time.
 */
#include "battle/enemies/shared/Approach.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Maps.h"
#include "framework/util/Extensions.h"

namespace game {

std::optional<Vec3> AttackPointOf(const Ref<MapHouse>& house) {
    return house && house->AttackPoint ? std::optional(ToVector3(house->AttackPoint)) : std::nullopt;
}

std::optional<float> Approach::Face(const BotNetwork& unit) {
    auto from = AttackPointOf(unit.House);
    if (!from) return {};
    SceneObject& landing = *unit.object();
    landing.setEulerAngles({0, TUtilities::GetAngleOfTwoPoinY(*from, landing.position()), 0});
    // Height is left out, and the sign is negative because the way begins behind the landing
    // place, which is 0.
    return -length(TUtilities::SetPosY(landing.position() - *from, 0));
}

Curve Approach::RunIn(float start, float speed) {
    float time = std::abs(start / speed);
    Curve run{{0, start}, {time, 0}};
    // From -60 at speed 15 the run takes 4 seconds, with an extra key at 2.7 seconds and -13.
    // Shorter runs keep just their two ends.
    if (start < -13 && time > 1.3f) run.smooth(run.add({time - 1.3f, -13}), 0.3f);
    run.smooth(0);
    return run;
}

}
