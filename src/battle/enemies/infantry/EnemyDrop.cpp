/*
 * Brings a soldier's body down from a helicopter after his death, and sets a crate on the ground.
 * OnDead picks the fall by dropType_: straight down after a short delay, or forward along a curve.
 * The fall in progress is kept in fall_, a member pointer that onFrame calls while it is set. Both
 * falls end in LandDone, which disables the component; onDeactivated then gives back the shadow
 * and the explosion component and destroys this one.
 */
#include "battle/enemies/infantry/EnemyDrop.h"
#include "battle/enemies/hub/ScriptedUnits.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "framework/scene/Layers.h"
#include "framework/steering/Bezier.h"

namespace game {

REGISTER_COMPONENT(EnemyDrop);
REGISTER_COMPONENT(EnemyAirDrop);

constexpr int Ground = 1 << Layers::Default;

// The ground below a point, else walkable ground near another, else the abyss.
static Vec3 LandingPlace(Vec3 below, Vec3 near, Vec3 abyss) {
    if (auto ground = TUtilities::GroundBelow(below, 150, Ground)) return *ground;
    // The last argument receives the point found, so the `near` returned is the place on the mesh,
    // not the one passed in.
    return TUtilities::FindPosOnNav(near, 5, near) ? near : abyss - Up * 100.f;
}

void EnemyDrop::SetDropSpeed(float inputDropSpeed, float inputSpeedUpOnDrop) {
    dropSpeed_ = inputDropSpeed;
    speedUpOnDrop_ = inputSpeedUpOnDrop;
}

void EnemyDrop::SetAtorController(const Ref<ClipSet>& clips) {
    if (ator_) ator_->clips = clips;
}

void EnemyDrop::onActivated() {
    botNet_ = object()->get<BotNetwork>();
    ator_ = object()->getBelow<Animator>();
    startPos_ = object()->position();
    // It would pull at the same body.
    if (auto thrown = object()->get<D_DeadByExplosion>()) thrown->setEnabled(false);
    if (!botNet_) return;
    botNet_->ShowShadow(false);
    botNet_->IsDead->AddListener({this, &EnemyDrop::OnDead});
}

void EnemyDrop::onFrame() {
    if (fall_) (this->*fall_)();
}

void EnemyDrop::onDeactivated() {
    fall_ = nullptr;
    cancelCalls();
    if (auto thrown = object()->get<D_DeadByExplosion>()) thrown->setEnabled(true);
    if (botNet_) {
        botNet_->ShowShadow(true);
        botNet_->IsDead->RemoveListener({this, &EnemyDrop::OnDead});
    }
    destroy(Ref<Component>(this));
}

void EnemyDrop::LandDone() { setEnabled(false); }

void EnemyDrop::OnDropOnMh6() { ator_->setFlag("DropMH6", true); }
void EnemyDrop::OffDropOnMh6() { ator_->setFlag("DropMH6", false); }

void EnemyDrop::OnDead(bool IsDead) {
    if (!IsDead) return;
    if (dropType_ == DropType::MH6Explosion) {
        fall_ = &EnemyDrop::FlyOnMH6Explosion;
        return;
    }
    ator_->setFlag("IsMoving", false);
    // The flag goes up 0.02 s before he leaves his parent and the fall begins. Both calls are
    // pending until then, so onDeactivated has to cancel them.
    callLater({this, &EnemyDrop::OnDropOnMh6}, 0.3f);
    callLater({this, &EnemyDrop::SetNullParent}, 0.32f);
}

void EnemyDrop::SetNullParent() {
    object()->setParent(nullptr);
    // The landing place is settled once, here. startPos_, where he was at activation, serves if
    // there is no ground below him now.
    landPos_ = LandingPlace(object()->position(), startPos_, object()->position());
    dropSpeed_ = 15;
    Tween::localRotation(*object(), {0, object()->localEulerAngles().y, 0}, 0.5f);
    fall_ = &EnemyDrop::DropOnMh6;
}

void EnemyDrop::DropOnMh6() {
    dropSpeed_ += world().frameTime() * speedUpOnDrop_;
    object()->setPosition(moveToward(object()->position(), landPos_, world().frameTime() * dropSpeed_));
    // Height alone decides the landing. moveToward stops at its goal, so a long frame cannot carry
    // him past landPos_.
    if (object()->position().y > landPos_.y) return;
    if (ator_) ator_->setTrigger("Landed");
    LandDone();
}

void EnemyDrop::CalculatorBezierPos() {
    Vec3 from = object()->position(), ahead = object()->forward(), over = from + ahead * 12.f;
    arc_ = {from, from + ahead * 7.f, LandingPlace(over, over, from + ahead * 20.f)};
    // The pace is the share of the curve covered each second, measured on the straight line
    // between its ends. A speed of 15 with a random 1 over 20 m gives 0.8, so the flight takes
    // 1.25 s.
    arcPace_ = (dropSpeed_ + random().range(-2.f, 4.f)) / distance(from, arc_.last());
    arcPart_ = 0;
}

void EnemyDrop::FlyOnMH6Explosion() {
    object()->setParent(nullptr);
    // The curve is planned in the first frame of the flight, after he has left his parent, and
    // then kept.
    if (!arc_) CalculatorBezierPos();
    arcPart_ += world().frameTime() * arcPace_;
    object()->setPosition(BezierTrans::GetBezierPointFirstLast(std::min(arcPart_, 1.f), arc_));
    // The landing clip is asked for at 85 percent of the way, ahead of the touchdown. The place is
    // clamped to the end of the curve, while arcPart_ itself runs past 1 to finish the fall.
    if (arcPart_ > 0.85f && ator_) ator_->setTrigger("Landed");
    if (arcPart_ > 1) LandDone();
}

// ---- EnemyAirDrop

bool EnemyAirDrop::IsGrounded() {
    // A hit also stores the point that Jump places the crate on; a miss leaves ground_ as it was.
    auto hit = physics::sphereCast({object()->position(), -Up}, 0.4f, 500, Ground);
    if (hit) ground_ = hit.point;
    return bool(hit);
}

void EnemyAirDrop::Jump() {
    if (!IsGrounded()) return;
    model->setActive(false);  // its fall is an animation, which begins when it is shown
    object()->setPosition(ground_);
    model->setActive(true);
}

}
