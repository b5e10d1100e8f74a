/*
 * Moves soldiers along a wagon roof and has them attack in a loop. The wagon calls SetBotPos,
 * which places a soldier and starts the routine that walks, turns and then fires; derived classes
 * supply the attack and may replace the turn. Death ends that routine at its next test, while the
 * listener sets the final pose.
 */
#include "battle/enemies/train/TrainRiders.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(BotOnTrainBase);
REGISTER_COMPONENT(BotMerenaryOnTrainTr);
REGISTER_COMPONENT(BotTalibanOnTrain);
REGISTER_COMPONENT(BotOnTrainTr);

void BotOnTrainBase::onActivated() {
    Base::onActivated();
    if (!anim) anim = object()->getBelow<Animator>();
    if (anim) anim->restart();
    Listen(botNet->IsDead, {this, &Self::OnDead});
}

void BotOnTrainBase::onDeactivated() {
    Base::onDeactivated();
    Tween::cancelAll(*object());
}

void BotOnTrainBase::SetBotPos(const List<Ref<SceneObject>>& ListPos, bool IsOnRight, bool IsFront) {
    isOnRight = IsOnRight;
    // Needs four points; a soldier at the back on the left takes index 2.
    object()->setLocalPosition(ListPos[IsFront ? (IsOnRight ? 0 : 1) : (IsOnRight ? 3 : 2)]->localPosition());
    object()->setLocalEulerAngles({0, IsFront ? 0.f : -180.f, 0});
    startRoutine(InitBot(IsFront));
}

Routine BotOnTrainBase::InitBot(bool isFront) {
    co_await seconds(0.05f);
    if (IsDead()) co_return;
    // Local z, so he walks along with the wagon: from 4 he goes to 7 at the front, or to 1 at the
    // back.
    Tween::localPosition(*object(), {Axis::Z, object()->localPosition().z + (isFront ? 3 : -3)}, 1);
    co_await seconds(1);
    if (anim) anim->setFlag("Idle", true);
    co_await OnMoveDone();
    while (!IsDead()) {
        co_await seconds(0.5f);
        // Aimed half a second before the attack, so a player who keeps moving has left that spot
        // by then.
        FirePos->lookAt(Player()->position());
        co_await seconds(0.5f);
        if (!IsDead()) co_await Attack();
        co_await seconds(fireAttackDelay);
    }
}

Routine BotOnTrainBase::OnMoveDone() {
    while (!IsDead() && !RotaToTargetReturn(*object(), Player()->position(), 500, Up, 3))
        co_await nextFrame();
}

void BotOnTrainBase::HidenBot() {
    if (!IsDead()) PutAway();
}

void BotOnTrainBase::OnDead(bool isDead) {
    if (!isDead) return;
    // A walk or turn still under way would otherwise go on moving the body and spoil the pose set
    // below.
    Tween::cancelAll(*object());
    if (isOnRight)
        object()->setRotation(NoRotation);
    else
        object()->rotate({0, -60, 0});
    if (anim) anim->setFlag(DeathFlag(), true);
}

Routine BotMerenaryOnTrainTr::Attack() { return Salvo{.rocket = rocket, .points = {FirePos}}.Fire(botNet); }

Routine BotTalibanOnTrain::Attack() { return Burst{.lead = 1, .tail = 1, .muzzle = fireEffect}.Fire(botNet); }

Routine BotOnTrainTr::OnMoveDone() {
    // Not waited for: the 0.2 seconds fit into the pause before the first attack.
    if (!IsDead()) Tween::localRotation(*object(), {0, isOnRight ? -90.f : 90.f, 0}, 0.2f);
    co_return;
}

}
