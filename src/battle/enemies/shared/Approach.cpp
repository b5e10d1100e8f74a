#include "battle/enemies/shared/Approach.h"
#include "battle/enemies/shared/BotNetwork.h"
#include "battle/enemies/shared/TUtilities.h"
#include "config/model/Maps.h"
#include "framework/util/Extensions.h"

namespace game {

std::optional<float> Approach::Face(const BotNetwork& unit) {
    if (!unit.House || !unit.House->AttackPoint) return {};
    SceneObject& landing = *unit.object();
    Vec3 from = ToVector3(unit.House->AttackPoint);
    landing.setEulerAngles({0, TUtilities::GetAngleOfTwoPoinY(from, landing.position()), 0});
    return -length(TUtilities::SetPosY(landing.position() - from, 0));
}

Curve Approach::RunIn(float start, float speed) {
    float time = std::abs(start / speed);
    Curve run{{0, start}, {time, 0}};
    if (start < -13 && time > 1.3f) run.smooth(run.add({time - 1.3f, -13}), 0.3f);
    run.smooth(0);
    return run;
}

}
