/*
 * Moves parts of an aircraft for show. Rotors turn by fixed steps from a timer, while the two
 * floating components write their object's local position each frame, so other code can't place
 * that object while they are enabled. Both can be asked to stop, and then disable themselves at
 * rest.
 */
#include "battle/enemies/aircraft/Hover.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/shared/UnitPart.h"
#include "core/RecordTables.h"
#include "engine/math/RandomPoint.h"

namespace game {

RECORDS(wingRecords, WingValue);
REGISTER_COMPONENT(RotaWing);
REGISTER_COMPONENT(BellUHFloatBody);
REGISTER_COMPONENT(HeliSFloatBody);

void Hover::HoverX(SceneObject& heliBody, float TurnForwardSpeed, float TurnForwardForce) {
    TUtilities::TiltBodyOnMoveX(heliBody, TurnForwardSpeed, TurnForwardForce, speedMovetitle, subtracHover.x,
                                hTilt.x);
}

void RotaWing::onActivated() {
    if (wingValues && !wingValues.isEmpty())
        callRepeatedly({this, &RotaWing::RotaWingProcess}, 0.2f, rotaRate);
}

void RotaWing::RotaWingProcess() {
    for (auto& wing : wingValues.span())
        if (wing.wingTrans) wing.wingTrans->rotate(wing.rotaAxi);
}

void BellUHFloatBody::onActivated() {
    power_ = 0;
    stop_ = false;
    countTime_ = random().range(0.f, curveX.length());
}

void BellUHFloatBody::onFrame() {
    // With timeToMaxPower at 2 the strength is 0.5 after one second. A time of 0 is replaced by
    // 1000 to avoid dividing by zero.
    power_ = std::min(maxPower, power_ + FrameTime() / (timeToMaxPower != 0 ? timeToMaxPower : 1000));
    Vec3 sway = Vec3(curveX.at(countTime_), curveY.at(countTime_), curveZ.at(countTime_)) * power_;
    rotaBody->setLocalEulerAngles({sway.x * mutiRotaX * 0.5f, 0, sway.z * mutiRotaZ});
    countTime_ += FrameTime();
    if (stop_ && std::fmod(countTime_, 5.f) < 0.1f) {
        sway = Vec3(0);
        setEnabled(false);
    }
    object()->setLocalPosition(sway + Up * offsetY_);
}

void HeliSFloatBody::onActivated() {
    stopFloat = false;
    count_ = 0;
    floatPos_ = normalized(randomInBall()) * rotaRange;
}

void HeliSFloatBody::onFrame() {
    // With speed 1 this is 0 at first, 1 after one second, 2 after two and 0 again after four, so
    // a bob reaches twice rotaRange.
    float out = 1 - std::cos(t_ / speed * 90 * DegreesToRadians);
    if (out < 0.004f) {
        // Chosen near the rest point, where out is almost 0, so the change of direction doesn't
        // show.
        floatPos_ = stopFloat ? Vec3(0) : normalized(randomInBall()) * rotaRange;
        if (stopFloat && count_++ == 1) setEnabled(false);
    }
    Vec3 offset = floatPos_ * out;
    object()->setLocalEulerAngles({0, 0, offset.z * rotaPow});
    object()->setLocalPosition(offset + Up * restHeight);
    t_ += FrameTime();
}

}
