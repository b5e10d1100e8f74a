#pragma once
#include "engine/scene/SceneObject.h"

namespace engine {

// Flies its object to a point, without a mesh: it gathers speed, turns its nose along its way, and brakes in
// time. Before its first target, and after each time that it was switched off, it has arrived.
class FreeSteering : public Component {
    COMPONENT(FreeSteering, Component);
    FIELD_WITH(speed, 10, float);         // metres a second, at most
    FIELD_WITH(acceleration, 12, float);  // metres a second, each second
    FIELD_WITH(turnSpeed, 120, float);    // degrees a second; 0: it keeps its heading
    FIELD_WITH(arrivalRadius, 1, float);
    FIELD_WITH(canMove, true, bool);

public:
    void setTarget(Vec3 point);  // one at which it is already counts as reached at once
    bool hasArrived() const { return !target_; }
    Vec3 velocity() const { return velocity_; }

    void onFrame() override;
    void onDeactivated() override;

private:
    std::optional<Vec3> target_;
    Vec3 velocity_{0};
};

}
