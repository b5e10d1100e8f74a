/*
 * Steers in a straight line by choosing a wanted velocity each frame and moving the real one
 * towards it, so that it also coasts to a halt after the target is dropped.
 */
#include "engine/navigation/FreeSteering.h"
#include "engine/scene/World.h"

namespace engine {

REGISTER_COMPONENT(FreeSteering);

void FreeSteering::setTarget(Vec3 point) {
    target_ = distance(object()->position(), point) > arrivalRadius ? std::optional(point) : std::nullopt;
}

void FreeSteering::onFrame() {
    float step = world().frameTime();
    Vec3 place = object()->position(), wanted(0);
    if (target_ && distance(place, *target_) <= arrivalRadius) target_.reset();
    if (target_ && canMove) {
        // The square root of twice this would just suffice; at 12 and 3 metres it gives 6, which
        // takes 1.5 metres to stop.
        float canStopFrom = std::sqrt(acceleration * distance(place, *target_));
        wanted = normalized(*target_ - place) * std::min(speed, canStopFrom);
    }
    velocity_ = moveToward(velocity_, wanted, acceleration * step);
    if (velocity_ == Vec3(0)) return;
    object()->setPosition(place + velocity_ * step);
    if (Vec3 heading(wanted.x, 0, wanted.z); heading != Vec3(0))
        object()->setRotation(turnToward(object()->rotation(), lookRotation(heading), turnSpeed * step));
}

void FreeSteering::onDeactivated() {
    target_.reset();
    velocity_ = Vec3(0);
}

}
