/*
 * Turns the events of animation clips into shots, flashes and pauses. The base class waits out the
 * delay between attacks and then pulls the animator's trigger; it also listens for the unit's
 * death and runs one routine that shuts down sound, then motion, then flashes. The derived classes
 * supply HideFlashes for that last step and add the firing events for one gun or two. Their
 * onActivated calls the base first, which subscribes to the death message.
 */
#include "battle/enemies/hub/FireAnimationEvents.h"
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/enemies/shared/UnitPart.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/CameraManager.h"
#include "config/model/EnemyStats.h"
#include "config/model/Turrets.h"
#include "engine/motion/Animator.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(FireAnimationEvents, OPERATION(StartIdleEvent));
REGISTER_COMPONENT(EnemyFireAnimationEvent, OPERATION(EnableBholeEvent), OPERATION(DisableBholeEvent),
                   OPERATION(FireEvent), OPERATION(Aim_BombEvent), OPERATION(ActiveMuzzle));
REGISTER_COMPONENT(EnemyDoubleFireAnimationEvent, OPERATION(EnableBholeEvent), OPERATION(DisableBholeEvent),
                   OPERATION(FireEvent), OPERATION(RandomLoopEvent));

void FireAnimationEvents::onActivated() {
    bot->IsDead->AddListener({this, &FireAnimationEvents::SetIsDead});
    // The clips run at a rate equal to the move speed, so a unit of speed 2 plays them twice as
    // fast as one of speed 1.
    if (moveAnimator && bot->Stats()) moveAnimator->speed = bot->Stats()->moveSpeed;
}

void FireAnimationEvents::onDeactivated() {
    if (bot) bot->IsDead->RemoveListener({this, &FireAnimationEvents::SetIsDead});
}

// A unit without a TurretAttribute waits zero seconds, but its Stats must exist.
Routine FireAnimationEvents::DelayAttack() {
    auto& timing = bot->Stats()->TurretAttribute;
    co_await seconds(timing ? timing->DelayTime : 0);
    if (moveAnimator) moveAnimator->setTrigger("IsFire");
}

void FireAnimationEvents::SetIsDead(bool v) {
    // News that reaches a hidden object starts no routine.
    if (object()->isActive()) startRoutine(DelayUpdateHealth(v));
}

// Serves both ways: with false it turns sounds and the animator on again. Sounds change at once,
// while the animators wait for the camera.
Routine FireAnimationEvents::DelayUpdateHealth(bool dead) {
    if (audioSource) audioSource->setEnabled(!dead);
    for (auto& source : fireAudioSource)
        if (source) source->setEnabled(!dead);
    // It falls only when the bullet that the camera follows has reached it.
    while (!CameraManager::MayShowDeath()) co_await nextFrame();
    if (moveAnimator) moveAnimator->setEnabled(!dead);
    if (flyAnimator) flyAnimator->setFlag("IsDead", dead);
    if (dead) HideFlashes();
}

// ---- one gun

// The parameters are set in each life, since an animator forgets them when it is hidden.
void EnemyFireAnimationEvent::onActivated() {
    FireAnimationEvents::onActivated();
    if (!moveAnimator) return;
    // The handler's choice wins. Otherwise a MaxAnimation of 3 draws 0, 1 or 2, and 0 leaves the
    // parameter untouched.
    if (enemyHandleGoInAnimation)
        moveAnimator->setWhole("GoIn", enemyHandleGoInAnimation->GoIn);
    else if (MaxAnimation != 0)
        moveAnimator->setWhole("GoIn", random().range(0, MaxAnimation));
    Show(BomOjbect, CanBomb());
}

void EnemyFireAnimationEvent::ShowFire(bool on) {
    Show(Bhole, on);
    ActiveMuzzle(on);
}

void EnemyFireAnimationEvent::ActiveMuzzle(bool isActive) { Show(MuzzleFlash, isActive); }

void EnemyFireAnimationEvent::FireEvent() { IsFireABullet ? bot->FireBulletEvent() : bot->FireBzkEvent(); }

// Both the bomb seen on the unit and the dropping of one depend on this test, so a unit that
// cannot bomb shows none on activation.
bool EnemyFireAnimationEvent::CanBomb() const {
    return Muzzle_EnemyShooter && bot->Stats() && bot->Stats()->AmmoAttribute;
}

void EnemyFireAnimationEvent::Aim_BombEvent() {
    if (!CanBomb()) return;
    startRoutine(DelayShowBomb());
    bot->FireBombEvent(Muzzle_EnemyShooter);
}

// The bomb on the unit vanishes as one is fired and is back five seconds later.
Routine EnemyFireAnimationEvent::DelayShowBomb() {
    Hide(BomOjbect);
    co_await seconds(5);
    Show(BomOjbect);
}

// ---- two guns

void EnemyDoubleFireAnimationEvent::onActivated() {
    FireAnimationEvents::onActivated();
    // The animator is optional in the base class, but here it must be set.
    moveAnimator->setWhole("GoIn", random().range(0, 3));
    moveAnimator->setWhole("Loop", random().range(0, 2));
}

// The index comes from the caller and must be valid in both lists. A gun that was shot off shows
// nothing.
void EnemyDoubleFireAnimationEvent::EnableBholeEvent(int index) {
    if (Guns[index]->isActive()) Bholes[index]->setActive(true);
}

void EnemyDoubleFireAnimationEvent::FireEvent() {
    // One remaining gun is enough, and two still make a single bullet event.
    if (Guns[gun1]->isActive() || Guns[gun2]->isActive()) bot->FireBulletEvent();
}

void EnemyDoubleFireAnimationEvent::RandomLoopEvent() {
    bool first = Guns[gun1]->isActive(), second = Guns[gun2]->isActive();
    // The holder of each flash follows its gun, so a flash switched on for a lost gun stays
    // unseen.
    MuzzleFlashs[gun1]->parent()->setActive(first);
    MuzzleFlashs[gun2]->parent()->setActive(second);
    // With both guns or neither, the draw is 0 or 1; with one left, its own index is used. The two
    // branches agree only while gun1 and gun2 are 0 and 1.
    moveAnimator->setWhole("Loop", first == second ? random().range(0, 2) : first ? gun1 : gun2);
}

void EnemyDoubleFireAnimationEvent::HideFlashes() {
    // Hides the flashes themselves and leaves their holders to RandomLoopEvent.
    for (auto& flash : MuzzleFlashs) Hide(flash);
}

}
