/*
 * Runs a boat's course from an animation clip and, separately, animates the crew that serve as its
 * weak points. BoatAnimatorController turns calls from the clip and events of the unit into
 * unloading, gunfire, sound and triggers. SkiffHealth ties a weak point to its figure by index:
 * IndexOf finds the number, and Play uses it to reach the animator, the hands and the figure's
 * running routine. Figure 0 also has a routine that returns it to idle after firing.
 */
#include "battle/enemies/boats/Skiff.h"
#include "battle/enemies/hub/EnemyCarry.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/infantry/EnemyMove.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/CameraManager.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(BoatAnimatorController, OPERATION(BoatStop), OPERATION(FireEvent),
                   OPERATION(SetAnimatorSpeed));
REGISTER_COMPONENT(SkiffHealth);

// ---- the course

void BoatAnimatorController::onActivated() {
    Base::onActivated();
    Listen(botNet->IsDead, {this, &Self::SetIsDead});
    Listen(botNet->SocketO_OutOfSpawn, {this, &Self::OnOutOfSpawn});
    // BoatStop halves the volume and Founder switches the source off, so both are undone at each
    // activation.
    audioSource->volume = 1;
    audioSource->setEnabled(true);
    animator->restart();
    if (auto stats = Stats(); stats && stats->moveSpeed != 0) animator->speed = stats->moveSpeed;
}

void BoatAnimatorController::BoatStop() {
    audioSource->volume = 0.5f;
    if (botNet->carry && !IsDead()) botNet->carry->SpawnBot();  // a wreck's cargo has been counted as killed
}

void BoatAnimatorController::FireEvent() {
    if (botNet->shooter && botNet->shooter->IsFire) botNet->FireBulletEvent();
}

void BoatAnimatorController::SetAnimatorSpeed(int speed) { animator->speed = float(speed); }

void BoatAnimatorController::OnOutOfSpawn() {
    animator->setTrigger("IsHide");
    BotManager::Instance()->HideBot(botNet, true, botHideTime);
}

void BoatAnimatorController::SetIsDead(bool isDead) {
    if (isDead) startRoutine(Founder());
}

// The engine falls silent at once, but the IsDead trigger waits while the camera manager is
// showing and has no HitTarget yet.
Routine BoatAnimatorController::Founder() {
    audioSource->setEnabled(false);
    while (CameraManager::IsShowing() && !CameraManager::Instance()->HitTarget) co_await nextFrame();
    animator->setTrigger("IsDead");
}

// ---- the crew

void SkiffHealth::onFirstFrame() {
    Base::onFirstFrame();
    SocketO_BotSpawn->Register({this, &Self::OnBotSpawn});
    bot->Fire->AddListener({this, &Self::SetFire});
}

void SkiffHealth::onDestroyed() {
    Base::onDestroyed();
    SocketO_BotSpawn->UnRegister();
    if (bot) bot->Fire->RemoveListener({this, &Self::SetFire});
}

void SkiffHealth::Init(const WeakPoints& weaknesses) {
    Base::Init(weaknesses);
    if (auto shown = getAnimator ? SocketI_GetBotAnimator->Call() : nullptr) Animators = shown;
    for (int i = 0; i < Animators.size(); ++i) {
        auto figure = Animators[i];
        if (!figure) continue;
        // PlayAnimation may have left the animator off and the hands released; both are restored
        // here.
        figure->setEnabled(true);
        figure->restart();
        HoldHands(i, true);
    }
}

int SkiffHealth::IndexOf(const Ref<WeakPointAttribute>& weakPoint) const {
    auto part = ObjectOf(weakPoint);
    for (int i = 0; part && i < Weaknesses.size(); ++i)
        if (Weaknesses[i] && Weaknesses[i]->object() == part.get()) return i;
    return -1;
}

void SkiffHealth::TurnOffWeakPoint(const Ref<WeakPointAttribute>& weakPoint, Vec3 bulletEnd) {
    int index = IndexOf(weakPoint);
    if (index < 0) return Base::TurnOffWeakPoint(weakPoint, bulletEnd);
    // A pending return to idle would go through Play and cancel the routine that removes the
    // fallen gunner two seconds later.
    if (index == 0) stopRoutine(idleRoutine_);
    Play(index, "die");
    SocketO_TurnOffWeakPoint->Publish(index);
}

void SkiffHealth::TurnOnWeakPoint(const Ref<WeakPointAttribute>& weakPoint) {
    Base::TurnOnWeakPoint(weakPoint);
    Play(IndexOf(weakPoint), "idle");
}

void SkiffHealth::HitWeakPoint(const Ref<WeakPointAttribute>& weakPoint) { Play(IndexOf(weakPoint), "hit"); }

void SkiffHealth::SetFire() {
    Play(0, "fire");
    // Each shot starts the wait afresh: with waitTime 1.4, shots at 0 and 1 s bring him back to
    // idle at 2.4 s.
    stopRoutine(idleRoutine_);
    idleRoutine_ = startRoutine(ReturnToIdle());
}

Routine SkiffHealth::ReturnToIdle() {
    co_await seconds(waitTime);
    Play(0, "idle");
}

void SkiffHealth::HoldHands(int figure, bool held) {
    if (figure < EnemyIKHandlings.size() && EnemyIKHandlings[figure])
        EnemyIKHandlings[figure]->setEnabled(held);
}

// The end of his last movement would freeze him in the middle of this one.
void SkiffHealth::Play(int figure, const char* trigger) {
    if (figure < 0 || figure >= Animators.size() || !Animators[figure] || !isRunning()) return;
    stopRoutine(playing_[figure]);
    playing_[figure] = startRoutine(PlayAnimation(figure, trigger));
}

// The trigger is read again after the wait, so callers must pass text that outlives it, as a
// literal does.
Routine SkiffHealth::PlayAnimation(int figure, const char* trigger) {
    HoldHands(figure, false);
    auto animator = Animators[figure];
    animator->setEnabled(true);
    animator->setTrigger(trigger);
    co_await seconds(2);
    if (disableAnimator) animator->setEnabled(false);
    if (std::string_view(trigger) == "die") Weaknesses[figure]->object()->setActive(false);
}

// Figures jump in list order, and those not running are passed over without using up the amount:
// for 2, with the first not running, the second and third jump. After waitTime the weak points are
// switched off, whether their figure jumped or not.
Routine SkiffHealth::JumpOverboard(int amount) {
    for (auto& figure : Animators)
        if (amount > 0 && figure && figure->isRunning()) {
            figure->setTrigger("jump");
            --amount;
        }
    co_await seconds(waitTime);
    for (auto& zone : Weaknesses)
        if (zone) zone->object()->setActive(false);
}

}
