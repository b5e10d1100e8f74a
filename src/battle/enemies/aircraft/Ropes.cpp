#include "battle/enemies/aircraft/Ropes.h"
#include "battle/enemies/shared/TUtilities.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include "engine/view/LineRenderer.h"

namespace game {

REGISTER_COMPONENT(RopeController);
REGISTER_COMPONENT(RopeFastSlide);

void RopeController::onActivated() {
    lengthPerPart_ = 0;
    allRopeSections.assign(size_t(std::max(numberPart, 2)), {object()->position(), object()->position()});
}

void RopeController::DropRope(float endLength, float time) {
    object()->setActive(true);
    Tween::number(*object(), 0, endLength, time, [this](float length) { lengthPerPart_ = length; });
}

void RopeController::ShrinkRope(float time) {
    Tween::number(*object(), lengthPerPart_, 0, time, [this](float length) {
        lengthPerPart_ = length;
    }).whenDone([this] { object()->setActive(false); });
}

Vec3 RopeController::PointAt(float share) const {
    float along = std::clamp(share, 0.f, 1.f) * Parts();
    size_t upper = std::min(size_t(along), allRopeSections.size() - 2);
    return lerp(allRopeSections[upper].pos, allRopeSections[upper + 1].pos, along - float(upper));
}

void RopeController::onLateFrame() {
    constexpr int Passes = 20;
    if (world().frameTime() == 0) return;
    Swing();
    for (int pass = 0; pass < Passes; ++pass) Tighten();
    auto line = object()->get<LineRenderer>();
    for (int i = 0; line && i < numberPart; ++i) line->setPoint(i, allRopeSections[size_t(i)].pos);
}

void RopeController::Swing() {
    constexpr float Kept = 0.98f;  // of its speed: the air calms it
    float step = std::min(world().frameTime(), 0.05f);
    for (auto& section : allRopeSections) {
        Vec3 velocity = (section.pos - section.oldPos) * Kept;
        section.oldPos = section.pos;
        section.pos += velocity - Up * (9.81f * step * step);
    }
    allRopeSections.front().pos = object()->position();
}

void RopeController::Tighten() {
    for (size_t i = 0; i + 1 < allRopeSections.size(); ++i) {
        Vec3 &upper = allRopeSections[i].pos, &lower = allRopeSections[i + 1].pos;
        float length = distance(upper, lower);
        if (length <= lengthPerPart_) continue;
        Vec3 change = (upper - lower) * (1 - lengthPerPart_ / length);
        lower += i == 0 ? change : change * 0.5f;
        if (i > 0) upper -= change * 0.5f;
    }
}

Routine RopeFastSlide::SetMovePosStart(Ref<SceneObject> soldier, float timeSlideDown) {
    constexpr float Reach = 2.2f;  // metres from his hands to his feet
    soldier->setParent(object());
    for (float t = 0; t < timeSlideDown && soldier && soldier->parent() == object();
         t += world().frameTime()) {
        Vec3 place = rope->PointAt(t / timeSlideDown);
        place.y = std::max(place.y - Reach, rope->PointAt(1).y);
        soldier->setPosition(place);
        TUtilities::RotaToTarget(*soldier, TUtilities::SetPosY(TUtilities::Player()->position(), place.y),
                                 120);
        co_await nextFrame();
    }
}

}
