/*
 * Brings a helicopter's soldiers down its rope, one entry of the cargo at a time. Load must come
 * first; Unload then lowers the rope, takes men from the list, has each slide fast or slowly, and
 * draws the rope in. LetGo ends both kinds of slide and puts the man on the ground. The list of
 * those inside and the list of those on the rope are shared with Abandon, which empties both and
 * so ends the loop in Unload.
 */
#include "battle/enemies/aircraft/RopeDrop.h"
#include "battle/enemies/infantry/BotAnimatorController.h"
#include "battle/enemies/infantry/HumanMoveBase.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

namespace game {

REGISTER_COMPONENT(RopeDrop);

constexpr float SlideTime = 2.2f;  // seconds

void RopeDrop::onActivated() {
    Base::onActivated();
    ropeAtor->setEnabled(true);
    ropeAtor->restart();
    ropeAtor->setTrigger("RopeStart");
    // The animator gets a second for its start, then stays off until Unload needs it.
    callLater({this, &RopeDrop::StillRope}, 1);
}

void RopeDrop::StillRope() { ropeAtor->setEnabled(false); }

bool RopeDrop::Load(Cargo::Entries soldiers) {
    // Null is turned into an empty list, because Abandon takes null to mean that Load was never
    // called.
    life_->listBotID = soldiers ? soldiers : Cargo::Entries::empty();
    return !life_->listBotID.isEmpty();
}

Routine RopeDrop::Unload() {
    ropeAtor->setEnabled(true);
    ropeAtor->setTrigger("RopeDrop");
    // The length is shared out among the rope's parts: 17 metres over 10 parts makes 1.7 each.
    rope->DropRope(distance(rope->object()->position(), ropeFastSlide->endPos->position()) / rope->Parts(),
                   1.5f);
    co_await seconds(2.5f);
    ropeAtor->setTrigger("StartSlide");
    while (!life_->listBotID.isEmpty()) {  // its death empties it
        auto rider = SpawmAndGetBotValue();
        // The entry has already left the list, so one that yields no soldier is skipped and the
        // loop still ends.
        if (!rider) continue;
        co_await seconds(rider->humanMove ? 1 : 0.8f);
        if (fastSpawmBot) {
            // Fast slides overlap. At the default delay a scripted man sets off 2 seconds after
            // the one before him, whose slide takes 2.2.
            startRoutine(SlideFast(*rider));
            if (spawnDelay > 0) co_await seconds(spawnDelay);
        } else {
            co_await SlideSlowly(*rider);
        }
    }
    // The last slide runs beside this routine, so the rope has to stay out until he has let go: at
    // most 2.8 seconds, of these 3.2.
    if (fastSpawmBot) co_await seconds(SlideTime + 1);
    if (IsDead()) co_return;
    ropeAtor->setTrigger("RopeIdle");
    rope->ShrinkRope(1);
    co_await seconds(1);
    StillRope();
}

std::optional<Rider> RopeDrop::SpawmAndGetBotValue() {
    auto entry = life_->listBotID.first();
    life_->listBotID.removeAt(0);
    auto soldier = Cargo::Spawn(entry, SpawmPos->position(), SpawmPos.get());
    if (!soldier) return std::nullopt;
    // He is listed before he slides, so that Abandon also finds a man who is still in the door.
    Rider rider = life_->CurrentBotOnRope.emplace_back(soldier);
    rider.Board(atorBellUHOverride, &HumanMoveBase::SetStartOnBellUH);
    if (auto moves = soldier->object()->getBelow<BotAnimatorController>())
        moves->SetIsAtorBellUHOverride(true);
    return rider;
}

Routine RopeDrop::SlideFast(Rider rider) {
    if (rider.IsAlive()) ropeFastSlide->SetMovePosStart(nullptr, Ref(rider.botNet->object()), SlideTime);
    // Only the first man starts the shaking here; after that ReSetRope restarts the clip.
    if (!std::exchange(life_->shakes, true)) ropeAtor->play("DropSlideDown", 0, 0.1f);
    // Whether he is the last is settled now, as he sets off, and not when the rope is reset.
    startRoutine(ReSetRope(life_->listBotID.isEmpty()));
    co_await seconds(SlideTime);
    co_await LetGo(rider, 0.2f);
}

// When a man has let go, the rope shakes on from where the next one hangs; the first time tells where that
// is.
Routine RopeDrop::ReSetRope(bool isLast) {
    constexpr float ClipMetres = 17;
    co_await seconds(SlideTime + 0.4f);
    auto& riders = life_->CurrentBotOnRope;
    if (!life_->dropSlideAnimPercen) {
        life_->dropSlideAnimPercen = 0.4f;
        // It takes two riders to measure from; with fewer, 0.4 stands for the rest of this life.
        if (riders.size() > 1)
            life_->dropSlideAnimPercen = distance(riders[riders.size() - 2].botNet->object()->position(),
                                                  ropeFastSlide->GetStartRopePos()) /
                                         ClipMetres;
    }
    // The clip starts a little earlier than the measured share: 6.8 of 17 metres is 0.4, so it
    // starts at 0.2, and never below 0.
    ropeAtor->play("DropSlideDown", 0, isLast ? 0.7f : std::max(*life_->dropSlideAnimPercen - 0.2f, 0.f));
}

Routine RopeDrop::SlideSlowly(Rider rider) {
    constexpr float TurnsAfter = 0.7f;  // seconds
    // Undoes the turn towards the player that the man before may have left on it.
    slideRopePos->setLocalRotation(NoRotation);
    if (rider.IsAlive()) {
        // He hangs on the point that the animator lowers, so the clip carries him down.
        rider.botNet->object()->setParent(slideRopePos.get(), SceneObject::Keep::Local);
        ropeAtor->resetTrigger("StartSlide");
        ropeAtor->setTrigger("RopeSlide");
    }
    co_await seconds(TurnsAfter);
    if (!rider.humanMove) RopeFastSlide::TurnToPlayer(*slideRopePos);
    co_await seconds(SlideTime - TurnsAfter);
    co_await LetGo(rider, 0.6f);
    ropeAtor->setTrigger("StartSlide");
}

// `jumpTime` is for a soldier of the state graph; a scripted one has his own.
Routine RopeDrop::LetGo(Rider rider, float jumpTime) {
    constexpr float FallSpeed = 13;  // metres a second
    auto scripted = rider.humanMove;
    if (rider.IsAlive() && scripted)
        scripted->StartJumpOutBell();
    else if (auto animator = rider.IsAlive() ? rider.botNet->object()->getBelow<Animator>() : nullptr)
        animator->setTrigger("JumpOutBoat");
    co_await seconds(scripted ? 0.6f : jumpTime);

    // Dead or alive he leaves the list, but only after the wait: until then he counts as on the
    // rope, and Abandon would kill him.
    std::erase_if(life_->CurrentBotOnRope, [&](const Rider& other) { return other.botNet == rider.botNet; });
    if (!rider.IsAlive()) co_return;
    SceneObject& soldier = *rider.botNet->object();
    if (scripted) scripted->StopMove(0.8f);
    rider.Detach();
    // He falls to the nearest walkable ground, if there is some within reach: 2.6 metres take 0.2
    // seconds.
    if (Vec3 ground; TUtilities::FindPosOnNav(soldier.position(), 5, ground))
        Tween::position(soldier, ground, distance(soldier.position(), ground) / FallSpeed);
    if (scripted) co_return scripted->JumpOutBellDone();
    co_await seconds(0.6f);
    // He may have been killed in the wait.
    if (rider.IsAlive()) rider.WalkOff();
}

void RopeDrop::Abandon() {
    constexpr int Crash = 10000;  // of damage
    // The list is emptied before anyone is hurt, so nothing that a death sets off can change it
    // during the loop.
    for (auto& rider : std::exchange(life_->CurrentBotOnRope, {})) {
        if (rider.IsSameLife()) rider.Detach();
        if (rider.IsAlive()) rider.botNet->BotTakeDamage(true, 1, Crash, true);
    }
    Hide(Ref(rope->object()));
    // If it dies before it was loaded, the whole cargo is credited; later, only those still
    // inside. The empty list left behind keeps a second call from crediting them again.
    Cargo::Credit(life_->listBotID ? life_->listBotID : Cargo::Of(botNet));
    life_->listBotID = Cargo::Entries::empty();
}

}
