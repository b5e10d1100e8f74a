/*
 * Drives a soldier's animator from two sides: messages of his BotNetwork set triggers and flags
 * for shots, hits and death, while onFrame compares his positions to choose between walking and a
 * stance. Flinches and rising from a stance also hold his navigation agent, through one pause
 * routine that a newer pause replaces. While a carrier's clips are on, isOtherAction_ suspends
 * both onFrame's look and the flinches. onCreated has to bind bot_ and the default clips before
 * the rest can work.
 */
#include "battle/enemies/infantry/BotAnimatorController.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/math/Chance.h"
#include "engine/motion/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(BotPlayerAnimation);
REGISTER_COMPONENT(BotAnimatorController);

// Seconds for which he does not walk.
constexpr float FlinchTime = 1.4f, RiseFromCrouch = 0.25f, RiseFromProne = 2.5f;

// ---- life

void BotAnimatorController::onCreated() {
    using Self = BotAnimatorController;
    bot_ = object()->getBelow<BotNetwork>();
    if (!navMeshAgent) navMeshAgent = object()->get<NavAgent>();
    // Taken before anything swaps the clips, since ReturnDefaultAnimController and Fall go back to
    // this set.
    if (!defaultController) defaultController = animator->clips;
    animator->clips = defaultController;
    bot_->Suicide->AddListener({this, &Self::SetRun});
    bot_->Fire->AddListener({this, &Self::SetFire});
    bot_->Grenade->AddListener({this, &Self::SetGrenade});
    bot_->IsHit1->AddListener({this, &Self::SetIsHit1});
    bot_->IsHit2->AddListener({this, &Self::SetIsHit2});
    bot_->IsDead->AddListener({this, &Self::OnDead});
    bot_->SocketI_GetDeathStyle->Register({this, &Self::GetDeathStyle});
    bot_->SocketO_ConditionThrowGrenade->AddListener({this, &Self::ConditionThrowGrenade});
}

void BotAnimatorController::onActivated() {
    isOnRope_ = isOtherAction_ = false;
    isMoving_ = true;
    // Starts from the present place, or the way from where he was last active would count as a
    // step.
    lastPosition_ = object()->position();
    auto stats = bot_->Stats();
    if (!stats) return;
    animator->restart();
    animator->setFlag("IsMoving", true);
    animator->setFlag("IsRunning", !stats->IsHeavy());
}

void BotAnimatorController::onDeactivated() {
    if (!animator) return;
    animator->rootMotion = false;
    ReturnDefaultAnimController();
    TakeStance(Stance::Standing);
    isOtherAction_ = false;
}

// ---- what he is seen to do

void BotAnimatorController::onFrame() {
    if (!looks_.isDue(3) || isOtherAction_ || bot_->Dead) return;
    Vec3 place = object()->position();
    // The threshold is a squared length, so it stands for 0.01 units since the last look: a step
    // of 0.02 gives 0.0004 and counts, one of 0.005 gives 0.000025 and does not.
    bool moved = lengthSquared(place - std::exchange(lastPosition_, place)) > 0.0001f;
    // Only the look that finds him newly stopped draws a stance, so he keeps it for the whole
    // stop.
    if (std::exchange(isMoving_, moved) && !moved) RandomAnim();
    // Exactly one of the two flags must be set; with neither or both he stays standing.
    bool digsIn = !moved && IsAttacking() && IsCrouch != IsProne;
    TakeStance(!digsIn ? Stance::Standing : IsCrouch ? Stance::Crouching : Stance::Prone);
    animator->setFlag("IsMoving", moved);
    animator->setFlag("IsCrouching", stance_ == Stance::Crouching);
    animator->setFlag("IsProneing", stance_ == Stance::Prone);
    // He is up again in time for his next shot.
    animator->setFlag("IsHiding", bot_->shooter && bot_->shooter->SecondsInCover() > 0.35f);
}

void BotAnimatorController::RandomAnim() {
    auto stats = bot_->Stats();
    // Heavy soldiers and the flamer kinds draw nothing and leave both flags as they were.
    if (!stats || stats->IsHeavy() || stats->IsFlamer() || stats->IsFlowFlamer() ||
        stats->IsThrowerFlamer() || stats->IsBallFlamer() || stats->IsSpecialFlamer())
        return;
    auto chance = [] { return random().range(0.f, 1.f) < 0.3f; };
    // Crouching is drawn in 30 of 100 stops, and lying in 0.7 * 0.3, or 21. For rocketeers and
    // friends the second draw also means crouching, 51 in all.
    IsCrouch = chance();
    if (IsCrouch) return;
    bool neverLies = stats->Is(EnemyType::Rocketeer) || stats->IsFriend;
    (neverLies ? IsCrouch : IsProne) = chance();
}

void BotAnimatorController::TakeStance(Stance stance) {
    Stance before = std::exchange(stance_, stance);
    // Without this return each look would start the pause anew and set the weapon again.
    if (before == stance) return;
    if (before != Stance::Standing)
        PauseNavWithMode(before == Stance::Prone ? RiseFromProne : RiseFromCrouch);
    if (!botPlayerAnimation || !bot_ || !bot_->WeaponRoot) return;
    // The stance serves as index, 0 standing, 1 crouching and 2 prone, so both lists need three
    // entries in that order.
    bot_->WeaponRoot->setLocalPosition(botPlayerAnimation->GetLocalPosition(int(stance)));
    bot_->WeaponRoot->setLocalEulerAngles(botPlayerAnimation->GetLocalEulerAngles(int(stance)));
}

void BotAnimatorController::SetRun() { animator->setFlag("IsRunning", true); }
void BotAnimatorController::SetFire() { animator->setTrigger("Fire"); }
void BotAnimatorController::SetGrenade() { animator->setTrigger("ThrowGrenade"); }

void BotAnimatorController::Flinch(Name trigger) {
    if (isOtherAction_ || IsBoadAction()) return;
    PauseNavWithMode(FlinchTime);
    // Lying down he has a single reaction, whichever hit was reported.
    animator->setTrigger(stance_ == Stance::Prone ? Name("IsHit3") : trigger);
}

void BotAnimatorController::PauseNavWithMode(float duration) {
    if (!isRunning()) return;
    // Pauses do not add up: a flinch one second into a rise of 2.5 holds him for 1.4 more from
    // then on.
    stopRoutine(pause_);
    pause_ = startRoutine(PauseNavigation(duration));
}

bool BotAnimatorController::CanWalk() const {
    return navMeshAgent && navMeshAgent->isEnabled() && navMeshAgent->isOnMesh();
}

Routine BotAnimatorController::PauseNavigation(float duration) {
    co_await nextFrame();
    // Asked after the wait, because he may have died or left the mesh during that frame.
    if (!bot_->Dead && CanWalk()) {
        navMeshAgent->setVelocity(Vec3(0));
        navMeshAgent->setStopped(true);
        bot_->state->hitAnimPlay = true;
        co_await seconds(duration);
        // Asked again, since the agent may have been disabled or taken off the mesh during the
        // pause.
        if (CanWalk()) navMeshAgent->setStopped(false);
    }
    bot_->state->hitAnimPlay = false;  // also that of a pause which this one has replaced
}

// ---- death

void BotAnimatorController::OnDead(bool dead) {
    if (!dead) return animator->setFlag("IsDead", false);
    // The delay needs a running object to carry the routine; otherwise, or when he already lies,
    // he falls at once.
    if (isRunning() && stance_ != Stance::Prone)
        startRoutine(DelayedDeath());
    else
        Fall();
}

// A blast that kills him has told its side by then.
Routine BotAnimatorController::DelayedDeath() {
    co_await nextFrame();
    co_await nextFrame();
    Fall();
}

void BotAnimatorController::Fall() {
    if (CanWalk()) navMeshAgent->setStopped(true);
    // Someone who dies while jumping from the rope gets his own clips back, so that the death
    // below plays from them.
    if (isOnRope_ && IsJumpOutBoat()) animator->clips = defaultController;
    deathStyle_ = float(stance_);
    // DeadByExplosion is read only now, so a value set during the delay still counts. It is
    // rounded to one decimal, 4.26 becoming 4.3. A prone soldier keeps style 2 even in a blast.
    if (stance_ != Stance::Prone && bot_->DeadByExplosion != 0)
        deathStyle_ = std::nearbyint(bot_->DeadByExplosion * 10) / 10;
    // Variant and style are set before IsDead, so they are in place when the animator reacts to
    // that flag.
    animator->setWhole("FallVariant", lookRandom().range(0, 2));
    animator->setNumber("DeadStyle", deathStyle_);
    animator->setFlag("IsDead", true);
}

// ---- the clips of carriers

void BotAnimatorController::TakeClips(const Ref<ClipSet>& clips) {
    // Keeps onFrame from writing over the flags cleared below, which would otherwise keep their
    // last values during the ride.
    isOtherAction_ = true;
    animator->clips = clips;
    for (Name flag : {"IsMoving", "IsCrouching", "IsProneing", "IsHiding"}) animator->setFlag(flag, false);
}

// Does not clear isOtherAction_; the callers here do that themselves, and until then onFrame stays
// idle.
void BotAnimatorController::ReturnDefaultAnimController() {
    animator->clips = defaultController;
    animator->setFlag("IsRunning", true);
    animator->setFlag("IsMoving", true);
}

void BotAnimatorController::ChangeBoadController(bool isBoad, const Ref<ClipSet>& clips) {
    if (IsBotDead()) return;
    if (isBoad) return TakeClips(clips ? clips : defaultController);
    isOtherAction_ = false;
    ReturnDefaultAnimController();
}

void BotAnimatorController::ChangeParachuteController(bool isParachute) {
    ChangeBoadController(isParachute, parachuteController);
}

void BotAnimatorController::ChangeJumpController(bool isJump) {
    if (IsBotDead()) return;
    // Root motion lets the jump clip move the animator's object away from the unit. When it ends,
    // the local offset and rotation are cleared to bring the body back onto him.
    animator->rootMotion = isJump;
    if (!isJump) {
        animator->object()->setLocalPosition(Vec3(0));
        animator->object()->setLocalRotation(NoRotation);
    }
    ChangeBoadController(isJump, jumpController);
}

// Outside a carrier's action this lasts only until onFrame's next look, which sets the flag from
// stance_.
void BotAnimatorController::SetCrouch() { animator->setFlag("IsCrouching", true); }
void BotAnimatorController::PlayAnim(Name state) { animator->play(state); }
void BotAnimatorController::SetAtorTrigger(Name parameter) { animator->setTrigger(parameter); }
void BotAnimatorController::SetAtorBool(Name parameter, bool on) { animator->setFlag(parameter, on); }

Vec3 BotAnimatorController::GetAnimatorPosition() const { return animator->object()->position(); }
bool BotAnimatorController::IsBotDead() const { return bot_ && bot_->Dead; }
bool BotAnimatorController::IsAttacking() const { return bot_->state->isAttacking; }
// Goes by the state that the animator is in, not by isOtherAction_, so a flinch is also held back
// while such a clip is still playing out.
bool BotAnimatorController::IsBoadAction() const {
    return animator->state().is("BoadIdle") || IsJumpOutBoat();
}
bool BotAnimatorController::IsJumpOutBoat() const { return animator->state().is("BoadJump"); }

}
