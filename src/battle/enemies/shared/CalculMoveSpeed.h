#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

// Brakes towards a destination: the speed falls in a straight line from `startSpeed`, where the mover is now,
// to `endSpeed` at `endDistance` from there, and goes on beyond both ends.
class CalculMoveSpeed {
public:
    CalculMoveSpeed() = default;
    CalculMoveSpeed(Ref<SceneObject> mover, Vec3 destination, float startSpeed, float endSpeed,
                    float endDistance) :
        mover_(std::move(mover)), destination_(destination), maxSpeed_(startSpeed), endDistan_(endDistance),
        factorDis_(distance(mover_->position(), destination) - endDistance),
        ratioValue_(factorDis_ != 0 ? (startSpeed - endSpeed) / factorDis_ : 0) {}

    float GetMoveSpeedByDistance() {
        currentDistan = distance(mover_->position(), destination_);
        return maxSpeed_ - ratioValue_ * (factorDis_ - (currentDistan - endDistan_));
    }
    float GetMoveSpeedByDistance(float most) { return std::min(GetMoveSpeedByDistance(), most); }

    float currentDistan = 0;  // when the speed was last asked for

private:
    Ref<SceneObject> mover_;
    Vec3 destination_{0};
    float maxSpeed_ = 0, endDistan_ = 0, factorDis_ = 0, ratioValue_ = 0;
};

}
