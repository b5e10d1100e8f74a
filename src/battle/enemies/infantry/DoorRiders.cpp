/*
 * Runs a helicopter gunner's fire on command and his drop to the ground at death. SetBotAttack
 * only sets an animator flag and shows or hides the muzzle; onLateFrame then reads the muzzle's
 * active state to decide whether to aim and count seconds. Death hides the muzzle, which ends the
 * aiming, and starts Drop, whose tween calls Landed if there is ground to land on.
 */
#include "battle/enemies/infantry/DoorRiders.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(DoorRider);
REGISTER_COMPONENT(BotOnBellOH);
REGISTER_COMPONENT(BotOnSeaHawk);

void DoorRider::onActivated() {
    UnitPart::onActivated();
    restRotation_ = weapon->localRotation();
    Hide(muzzle);
    Listen(botNet->IsDead, {this, &DoorRider::OnDead});
}

void DoorRider::onDeactivated() {
    UnitPart::onDeactivated();
    Tween::cancelAll(*object());
    if (weapon) weapon->setLocalRotation(restRotation_);
}

void DoorRider::SetBotAttack(bool isAttack, float AttackTime) {
    if (IsDead()) return;
    Ator->setFlag("Fire", isAttack);
    Show(muzzle, isAttack);
}

// The weapon is turned after the clips have run, since they move it too.
void DoorRider::onLateFrame() {
    constexpr float HitAfter = 1.5f;  // seconds of fire
    auto player = TUtilities::Player();
    if (!player || !muzzle->isActive()) {
        // Clearing turn_ as a whole lets the next burst hit again. The rest rotation is put back
        // just once, in the first frame after a burst.
        if (std::exchange(turn_, {}).seconds > 0) weapon->setLocalRotation(restRotation_);
        return;
    }
    weapon->lookAt(player->position());
    turn_.seconds += world().frameTime();
    if (turn_.seconds > HitAfter && !std::exchange(turn_.hasHit, true))
        TUtilities::ProcessBulletsHitNonRaycast(botNet, 1);
}

void DoorRider::OnDead(bool dead) {
    if (!dead) return;
    Hide(muzzle);
    // A step inside still under way would go on moving him, and then put him away in mid-fall.
    Tween::cancelAll(*object());
    if (object()->isActive()) startRoutine(Drop());
}

Routine DoorRider::Drop() {
    constexpr float Deepest = 100;
    Ator->setTrigger("StartDrop");
    co_await seconds(1);
    object()->setParent(nullptr);
    auto ground = TUtilities::GroundBelow(object()->position(), Deepest, GroundLayer);
    // At height 30 over ground at 6 the depth is 24, so at 16 metres a second he falls for 1.5 s.
    // With no ground in reach he sinks the full 100 m and DropDone is not triggered.
    float height = object()->position().y, depth = ground ? height - ground->y : Deepest;
    auto fall =
        Tween::position(*object(), {Axis::Y, height - depth}, depth / dropSpeed).ease(Ease::InOutQuadratic);
    if (ground) fall.whenDone({this, &DoorRider::Landed});
    if (levelsInFall) Tween::rotation(*object(), Vec3(0), depth / dropSpeed);
}

void DoorRider::Landed() { Ator->setTrigger("DropDone"); }

void BotOnBellOH::SetAtorController(const Ref<ClipSet>& clips) { Ator->clips = clips; }

void BotOnSeaHawk::SetBotAttack(bool isAttack, float AttackTime) {
    DoorRider::SetBotAttack(isAttack, AttackTime);
    if (!isAttack && !IsDead() && isRunning())
        Tween::localPosition(*object(), {Axis::X, 1}, 0.5f).whenDone({this, &BotOnSeaHawk::StepInside});
}

void BotOnSeaHawk::StepInside() { PutAway(); }

}
