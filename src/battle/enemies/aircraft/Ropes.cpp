/*
 * Moves soldiers down from a helicopter in two ways and simulates the rope that is seen.
 * RopeController keeps a chain of points, moves them by their last step and gravity each late
 * frame, pulls them back to the wanted spacing and hands them to the line. RopeFastSlide doesn't
 * use those points: it carries each soldier on a reusable anchor along a straight line. BellUHRope
 * follows a copied list of points, or falls once its soldier or aircraft is dead, and reports the
 * landing through dropDoneAc, which BellUHEnemyRope uses to set its soldier down.
 */
#include "battle/enemies/aircraft/Ropes.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Tween.h"
#include "engine/view/LineRenderer.h"

namespace game {

REGISTER_COMPONENT(RopeController);
REGISTER_COMPONENT(RopeFastSlide);
REGISTER_COMPONENT(BellUHRope);
REGISTER_COMPONENT(BellUHEnemyRope);

// ---- the rope that is seen

void RopeController::onActivated() {
    lengthPerPart_ = 0;
    // Old and new position are equal, so the rope starts without speed. There are at least two
    // points, as the code below needs a first one.
    allRopeSections.assign(size_t(std::max(numberPart, 2)), {object()->position(), object()->position()});
}

void RopeController::DropRope(float endLength, float time) {
    // Activated before the tween is set up, because onActivated puts the length back to 0. With 15
    // points there are 14 parts, so an endLength of 0.5 gives 7 metres.
    object()->setActive(true);
    Tween::number(*object(), lengthPerPart_, endLength, time,
                  [this](float length) { lengthPerPart_ = length; });
}

void RopeController::ShrinkRope(float time) {
    Tween::number(*object(), lengthPerPart_, 0, time, [this](float length) {
        lengthPerPart_ = length;
    }).whenDone([this] { object()->setActive(false); });
}

void RopeController::onLateFrame() {
    constexpr int Passes = 20;
    // Swing repeats each point's last step whatever the frame time, so without this the rope would
    // go on moving while time stands still.
    if (world().frameTime() == 0) return;
    Swing();
    // Correcting one part disturbs its neighbours; repeated passes bring all of them close to
    // their length.
    for (int pass = 0; pass < Passes; ++pass) Tighten();
    auto line = object()->get<LineRenderer>();
    for (int i = 0; line && i < numberPart; ++i) line->setPoint(i, allRopeSections[size_t(i)].pos);
}

void RopeController::Swing() {
    constexpr float Kept = 0.98f;  // of its speed: the air calms it
    // Gravity grows with the square of the step. A frame of half a second would drop the points by
    // 2.45 metres; capped, it is about 0.025.
    float step = std::min(world().frameTime(), 0.05f);
    for (auto& section : allRopeSections) {
        Vec3 velocity = (section.pos - section.oldPos) * Kept;
        section.oldPos = section.pos;
        section.pos += velocity - Up * (9.81f * step * step);
    }
    // The top is put back on its object after the fall, and Tighten leaves it there.
    allRopeSections.front().pos = object()->position();
}

void RopeController::Tighten() {
    for (size_t i = 0; i + 1 < allRopeSections.size(); ++i) {
        Vec3 &upper = allRopeSections[i].pos, &lower = allRopeSections[i + 1].pos;
        // The difference has a sign: parts too long are drawn together, parts too short pushed
        // apart. At 0.7 metres for a length of 0.5, each end moves 0.1, but in the first part the
        // lower end takes all 0.2.
        Vec3 change = normalized(upper - lower) * (distance(upper, lower) - lengthPerPart_);
        lower += i == 0 ? change : change * 0.5f;
        if (i > 0) upper -= change * 0.5f;
    }
}

// ---- the fast rope

SceneObject& RopeFastSlide::FreeAnchor() {
    // An anchor that has been hidden again is free, so the list grows only to the largest number
    // in use at once.
    for (auto& anchor : listRopePos_)
        if (!anchor->isSelfActive()) return *anchor;
    auto anchor = listRopePos_.emplace_back(world().create("Anchor"));
    anchor->setParent(object());
    return *anchor;
}

void RopeFastSlide::SetMovePosStart(Action<void()> SlideDoneCallBack, const Ref<SceneObject>& BotTrans,
                                    float timeSlideDown) {
    SceneObject& anchor = FreeAnchor();
    anchor.setActive(true);
    anchor.setLocalPosition(startPos->localPosition());
    anchor.setLocalRotation(startPos->localRotation());
    // He keeps his local offset, so he is carried from wherever the anchor has just been placed.
    if (BotTrans) BotTrans->setParent(&anchor, SceneObject::Keep::Local);
    Tween::wait(anchor, 0.5f).whenDone([&anchor] { TurnToPlayer(anchor); });
    // For a slide of 2 seconds, he turns from 0.5 to 1.5, the callback comes at 2 and the anchor
    // is hidden at 3.
    Tween::localPosition(anchor, endPos->localPosition(), timeSlideDown)
        .whenDone(std::move(SlideDoneCallBack));
    // Whoever still hung on it would be hidden with it.
    Tween::wait(anchor, timeSlideDown + 1).whenDone([&anchor] {
        // The children are copied first, since unparenting changes the list being walked.
        for (auto& left : std::vector(anchor.children().begin(), anchor.children().end()))
            left->setParent(nullptr);
        anchor.setActive(false);
    });
}

void RopeFastSlide::TurnToPlayer(SceneObject& anchor) {
    if (auto player = TUtilities::Player())
        Tween::rotation(anchor, {0, TUtilities::GetAngleOfTwoPoinY(anchor.position(), player->position()), 0},
                        1);
}

// ---- the grip

void BellUHRope::SetBotNet(Ref<BotNetwork> botNetwork, std::vector<RopeSection> ropeSections,
                           Ref<BotNetwork> airNet) {
    botNet_ = std::move(botNetwork);
    airPlaneNet_ = std::move(airNet);
    // The grip owns its copy, so it follows the rope as it hung at this moment and not its later
    // swinging.
    allRopeSections_ = std::move(ropeSections);
}

void BellUHRope::FindLandPos() {
    Vec3 place = object()->position();
    // Ground at height 3 gives 3.05. If none is found, the landing height is taken as 100 metres
    // below, less the same margin.
    landPosY_ = TUtilities::GroundBelow(place, 200, groundMask).value_or(place - Up * 100.f).y + 0.05f;
}

void BellUHRope::onFrame() {
    if (landDone_) return;
    bool isLost = (botNet_ && botNet_->Dead) || (airPlaneNet_ && airPlaneNet_->Dead);
    // The ground is looked for once more as the fall begins, because the grip has moved since it
    // was activated.
    if (isLost && !std::exchange(falls_, true)) FindLandPos();
    Vec3 place = object()->position();
    if (falls_) {
        place.y = std::max(place.y - dropSpeed * FrameTime(), landPosY_);
    } else if (currentPosIndex_ < allRopeSections_.size()) {
        Vec3 point = allRopeSections_[currentPosIndex_].pos;
        place = moveToward(place, point, slideDownSpeed * FrameTime());
        // At most one point is passed in a frame. After the last one the grip stays where it is,
        // unless a loss makes it fall.
        if (distance(place, point) < 0.05f) ++currentPosIndex_;
    }
    object()->setPosition(place);
    // The fall is clamped to exactly this height, so equality has to count. Once set, the flag
    // stops onFrame and the callback can't repeat.
    landDone_ = place.y <= landPosY_;
    if (landDone_) dropDoneAc();
}

Ref<SceneObject> BellUHEnemyRope::GetDuPrefab() { return resources().load<SceneObject>("Bot/SlideRope"); }

void BellUHEnemyRope::SetJump(const std::vector<RopeSection>& ropeSections,
                              const Ref<BotNetwork>& airPlaneNet) {
    auto grip = ParachuteObj()->get<BellUHRope>();
    grip->object()->setPosition(object()->position());
    grip->SetBotNet(Hub(), ropeSections, airPlaneNet);
    grip->dropDoneAc = {this, &BellUHEnemyRope::ProgressDropDone};
    if (!IsGrounded() || distance(m_GroundHit.point, object()->position()) > 1) Hang();
}

Routine BellUHEnemyRope::OnDropDone() {
    // He is let go a frame before the grip is hidden, or he would vanish with it.
    SetParentNull();
    co_await nextFrame();
    Hide(ParachuteObj());
    co_await Land(0.3f);
}

void BellUHEnemyRope::onDeactivated() {
    Base::onDeactivated();
    destroy(Ref<Component>(this));
}

}
