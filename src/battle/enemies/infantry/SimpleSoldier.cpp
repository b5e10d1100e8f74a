/*
 * Four components of one unit that work together through its messages and its shared state.
 * BotBehavior decides: once navigation may stop, it clears isMove and raises isAttacking, and a
 * hit lowers isAttacking again for a while. BotShot counts down only while isAttacking is set, and
 * publishes Fire with each shot. BotAtorControl turns isMove, the stance and the messages into
 * animator values, and BotEffects answers hits and death with blood and sound.
 */
#include "battle/enemies/infantry/SimpleSoldier.h"
#include "battle/effects/BulletEffects.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyVoice.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/math/Chance.h"
#include "engine/motion/Animator.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundSource.h"
#include "framework/util/TMK_Helper.h"

namespace game {

REGISTER_COMPONENT(BotAtorControl);
REGISTER_COMPONENT(BotBehavior);
REGISTER_COMPONENT(BotEffects);
REGISTER_COMPONENT(BotShot);

// ---- BotAtorControl

void BotAtorControl::onActivated() {
    UnitPart::onActivated();
    isMove = true;
    RandomAnim();
    for (auto [message, trigger] : {std::pair{botNet->IsHit1, "IsHit1"},
                                    {botNet->IsHit2, "IsHit2"},
                                    {botNet->IsHit3, "IsHit3"},
                                    {botNet->Fire, "Fire"}})
        Listen(message, [this, trigger] {
            // While he lies at his place, all three hits play IsHit3; Fire keeps its own trigger.
            bool flinchesLying = !isMove && IsProne && Name(trigger) != Name("Fire");
            ator->setTrigger(flinchesLying ? "IsHit3" : trigger);
        });
    Listen(botNet->IsDead, {this, &BotAtorControl::OnDead});
}

// Two draws of 30 percent. The second is made only if the first fails, so it succeeds in 21
// percent of lives: it lays him down, or makes a rocketeer or friend crouch. Those two therefore
// crouch in 51 percent of lives and never lie, and no one has both flags.
void BotAtorControl::RandomAnim() {
    auto chance = [] { return random().range(0.f, 1.f) < 0.3f; };
    IsProne = false;
    IsCrouch = chance();
    if (!IsCrouch && Stats())
        (Stats()->Is(EnemyType::Rocketeer) || Stats()->IsFriend ? IsCrouch : IsProne) = chance();
}

void BotAtorControl::onFixedStep() {
    if (IsDead()) return;
    ator->setFlag("IsRunning", runs);
    ator->setFlag("IsMoving", isMove);
    ator->setFlag("IsCrouching", !isMove && IsCrouch);
    ator->setFlag("IsProneing", !isMove && IsProne);
}

void BotAtorControl::OnDead(bool dead) {
    // Chosen before IsDead is set, so the number is ready when the animator reacts. A man who dies
    // on the move gets 0 whatever stance he has drawn.
    ator->setNumber("DeadStyle", isMove ? 0 : IsCrouch ? 1 : IsProne ? 2 : 0);
    ator->setFlag("IsDead", dead);
}

// ---- BotBehavior

constexpr float FlinchTime = 1.5f;

void BotBehavior::onActivated() {
    UnitPart::onActivated();
    mayAttackFrom_ = world().time() + 1;
    for (auto& hit : {botNet->IsHit1, botNet->IsHit2, botNet->IsHit3})
        Listen(hit, {this, &BotBehavior::GetHitAcction});
    Listen(botNet->IsDead, {this, &BotBehavior::DeadAcction});
}

// Runs in each fixed step, so after a flinch he resumes the attack by himself as soon as
// mayAttackFrom_ has passed.
void BotBehavior::onFixedStep() {
    if (IsDead() || world().time() < mayAttackFrom_ || !botNet->Navigation()->CanStopByDistance()) return;
    object()->get<BotAtorControl>()->isMove = false;
    botNet->state->isAttacking = botNet->state->targetIsPlayer = true;
}

void BotBehavior::GetHitAcction() {
    botNet->state->isAttacking = false;
    // The ban on attacks and the halt have the same length, and each new hit starts both afresh.
    mayAttackFrom_ = world().time() + FlinchTime;
    ShopNavMeshAgent(FlinchTime);
}

void BotBehavior::DeadAcction(bool dead) {
    botNet->state->isAttacking = false;
    // isMove is restored only on revival. Changed at death, it could hide the stance that
    // DeadStyle is chosen from.
    if (!dead) object()->get<BotAtorControl>()->isMove = true;
}

void BotBehavior::ShopNavMeshAgent(float stopTime) {
    // An older halt would resume the agent too early. With hits at 0 and 1 second, the agent goes
    // on at 2.5 seconds, not at 1.5.
    stopRoutine(halt_);
    if (object()->isActive()) halt_ = startRoutine(Halt(stopTime));
}

Routine BotBehavior::Halt(float stopTime) {
    botNet->Navigation()->StopAgent();
    co_await seconds(stopTime);
    botNet->Navigation()->ResumeAgent(false);
}

// ---- BotEffects

void BotEffects::onActivated() {
    UnitPart::onActivated();
    for (auto& hit : {botNet->IsHit1, botNet->IsHit2, botNet->IsHit3})
        Listen(hit, {this, &BotEffects::OnGetHit});
    Listen(botNet->IsDead, {this, &BotEffects::OnDead});
}

void BotEffects::OnGetHit() {
    // No cry is played if the blood could not be shown, and a cry never interrupts a sound that is
    // still playing.
    if (!TUtilities::ShowEffect(BloodImpact, botNet->legal->position())) return;
    if (audioSource && GetHit && !GetHit.isEmpty() && !audioSource->isPlaying())
        audioSource->playOnce(pickForLooks(GetHit));
}

void BotEffects::OnDead(bool dead) {
    if (auto voices = VoiceManager::Instance(); dead && voices && audioSource)
        audioSource->playOnce(voices->GetSoundDead());
}

// ---- BotShot

void BotShot::onActivated() {
    UnitPart::onActivated();
    // The random part is drawn once for each activation: an attackDuration of 3 gives a fixed
    // interval between 3 and 4 seconds.
    if (Stats()) countDown_ = delay_ = Stats()->attackDuration + random().range(0.f, 1.f);
    HideFlash();
}

void BotShot::onFixedStep() {
    auto player = TUtilities::Player();
    Show(aimSignal, botNet->state->isAttacking && countDown_ < 1);
    if (!botNet->state->isAttacking || !player) {
        // Any break in the attack, such as a flinch, costs him the whole delay again.
        countDown_ = delay_;
        return;
    }
    TUtilities::RotaToTarget(*object(), TUtilities::SetPosY(player->position(), object()->position().y), 200);
    countDown_ -= world().frameTime();
    if (countDown_ < 0) Fire_FireABullet(player);
}

void BotShot::Fire_FireABullet(const Ref<SceneObject>& target) {
    if (!target || bullets < 0 || !object()->isActive()) return;
    countDown_ = delay_;
    Show(effectObject);
    // Drops the hiding still pending from an earlier shot, which could cut this flash short when
    // shots follow within half a second.
    cancelCalls();
    callLater({this, &BotShot::HideFlash}, 0.5f);
    RayShot shot{.layers = layerHit, .sparesBosses = true};
    shot.Fire(botNet, Muzzle->position(), target->position());
    // The trail needs shot.end, so it is drawn after the shot has been fired.
    BulletTrail::Draw(trail, Muzzle->position(), shot.end);
    botNet->Fire->Publish();
}

}
