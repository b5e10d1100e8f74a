/*
 * Plays a battle in the player's place, through the same input that a player would use. Each
 * frame, step first deals with whatever keeps him from fighting, then picks a target, turns the
 * view towards it and decides on trigger and rockets. Looking around, calling support and changing
 * the aiming error happen less often, each at a time kept in its own field and compared with now_.
 * The target chosen by lookAround is what aim and useRockets work on, so they may run only while
 * there is one.
 */
#include "app/script/Gunner.h"
#include "app/script/Seen.h"
#include "battle/hud/UIDeath.h"
#include "battle/hud/UIDunecrest.h"
#include "battle/hud/UITutorial.h"
#include "battle/loot/ObjectPool_Pickup.h"
#include "battle/player/AimAssists.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerRotate.h"
#include "battle/player/PlayerShooter.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/PlayerManager.h"
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/EnemyStats.h"
#include "config/rules/Find.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/PlayControls.h"
#include "state/ExtendedPlayerData.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace app {

using namespace game;

// The local player must exist before this or anything built on it is called; step checks that
// first.
static LocalPlayer& localPlayer() { return *PlayerManager::_localPlayer; }
static SceneObject& eye() { return *localPlayer().PlayerShooter->cameraTransform; }
static bool isBadlyHurt() { return InfoExtensions::GetHealth() < InfoExtensions::maxHealth / 2; }

// Turns the view through the touch axes. Degrees are divided by the degrees that one unit turns,
// so 10 degrees at 2 per unit add 5.
void turnView(Vec2 degrees) {
    axes().addToAxis("Touch X", degrees.x / localPlayer().PlayerRotate->DegreesPerUnit());
    axes().addToAxis("Touch Y", degrees.y / localPlayer().CameraRotate->DegreesPerUnit());
}

// Answers the turn still needed, in degrees: sideways as the difference of two headings, taken the
// short way round, and upwards as the difference of two elevations.
Vec2 wayTo(Vec3 point) {
    const Vec3 from = eye().position(), ahead = eye().forward(), way = point - from;
    return {deltaAngle(std::atan2(ahead.x, ahead.z) * RadiansToDegrees,
                       std::atan2(way.x, way.z) * RadiansToDegrees),
            Elevation(from, point) - Elevation(from, from + ahead)};
}

void Gunner::step() {
    const float passed = world().realFrameTime();
    // Counts real time, because the world's own time stands still during a lesson.
    now_ += passed;
    if (!PlayerManager::_localPlayer || !BotManager::Instance()) return letGo();
    if (!Input::get().isMouseCaptured()) {
        letGo();
        return decline();
    }
    // Moved on in every frame in which the battle holds the mouse, so decline acts only about a
    // second after something has taken it.
    nextAnswer_ = now_ + 1;
    if (idle_) return;
    if (world().timeScale() == 0 && now_ >= nextCall_) obeyLesson();

    // Comes before the test whether the target is still there, which a dead unit fails; otherwise
    // he would look away at once.
    if (target_ && target_->isFallenGuardian()) {  // he watches the end of it
        letGo();
        aim(passed);
        return;
    }
    if (target_ && !target_->isThere()) {
        target_.reset();
        // A lost target is replaced in this very frame instead of at the next regular look.
        nextLook_ = now_;
    }
    if (now_ >= nextLook_) lookAround();
    if (now_ >= nextCall_) callSupport();
    if (!target_ || now_ < reactsAt_) return letGo();
    const float offAim = aim(passed);
    // The gun fires within three times the aiming error, while rockets wait for a closer aim.
    holdTrigger(offAim < 3 * AimError);
    useRockets(offAim);
}

// A lesson stops the battle until it is done.
void Gunner::obeyLesson() {
    // Shares its timer with callSupport, so that a lesson's key and a call for support are not
    // pressed in the same frame.
    nextCall_ = now_ + 1;
    auto lesson = world().find<UITutorial>();
    if (lesson && lesson->CheckTutActive(UITutorial::Aim)) Input::get().press(Key::MouseRight);
    if (lesson && lesson->CheckTutActive(UITutorial::Repair)) Input::get().press(Key::Digit1);
}

void Gunner::holdTrigger(bool down) {
    // Sends a key event only when the state changes; a trigger already held is not pressed anew.
    if (std::exchange(firing_, down) == down) return;
    down ? Input::get().keyDown(Key::MouseLeft) : Input::get().keyUp(Key::MouseLeft);
}

// Gives up when dead, and closes whatever opens over the battle.
void Gunner::decline() {
    if (now_ < nextAnswer_) return;
    nextAnswer_ = now_ + 1;
    auto death = world().find<UIDeath>();
    auto giveUp = death ? death->skipToEndGameBtn : nullptr;
    if (world().find<E_TMK_UI_Layer>())
        Input::get().press(Key::Back);
    else if (giveUp && giveUp->isRunning())
        if (Seen seen; auto* button = seen.find(giveUp->object()->name().view())) {
            // The button is pressed with the pointer where it is seen on the screen, and only if
            // it is found there.
            Input::get().pointerDown(button->area.middle());
            Input::get().pointerUp(button->area.middle());
        }
}

// ---- choosing

bool Gunner::Target::isFallenGuardian() const {
    return unit && unit->Dead && unit->Stats()->IsBoss && part && player().PvEWin;
}

// A target without a unit, such as a pickup, counts as there while its part is active.
bool Gunner::Target::isThere() const { return thing && part && part->isActive() && !(unit && unit->Dead); }

void Gunner::lookAround() {
    nextLook_ = now_ + 0.25;
    std::optional<Target> best;
    float least = INFINITY;
    auto consider = [&](const Ref<SceneObject>& thing, const Ref<BotNetwork>& unit) {
        // What shows no part costs infinitely much, which is never less than the least so far, so
        // it cannot be chosen.
        auto seen = thing && thing->isActive() ? visiblePart(thing, unit) : std::nullopt;
        if (const float its = seen ? effort(*seen) : INFINITY; its < least) {
            least = its;
            best = seen;
        }
    };
    // Counts living foes whether he sees them or not; callSupport judges by this how crowded the
    // field is.
    foes_ = 0;
    for (auto& unit : BotManager::Instance()->Bots) {
        auto stats = unit && unit->isRunning() && !unit->Dead ? unit->Stats() : nullptr;
        if (!stats || stats->IsFriend) continue;
        ++foes_;
        consider(Ref(unit->object()), unit);
    }
    for (auto& root : world().roots())
        if (root && root->isActive() && root->get<ObjectPool_Pickup>()) consider(root, nullptr);
    if (localPlayer().FireAssist)  // what a lesson wants shot
        for (auto& thing : orEmpty(localPlayer().FireAssist->Others)) consider(thing, nullptr);

    // Only a different thing costs reaction time. Moving on to another part of the same one does
    // not interrupt the fire.
    if (best && !(target_ && target_->thing == best->thing)) reactsAt_ = now_ + ReactionTime;
    target_ = best;
}

// A weak point if it shows one, else the largest target that it offers. Who is behind cover may still show
// his upper half.
std::optional<Gunner::Target> Gunner::visiblePart(const Ref<SceneObject>& thing,
                                                  const Ref<BotNetwork>& unit) const {
    auto& shooter = *localPlayer().PlayerShooter;
    const Vec3 from = eye().position();
    auto parts = thing->getAllBelow<Collider>();
    auto rank = [](const Ref<Collider>& part) {
        auto& tag = part->object()->tag();
        return tag == "WeakPoint" ? 0 : tag == "Body" || tag == "Enemy" ? 1 : 2;
    };
    constexpr float UpperHalf = 0.7f;
    // The first three rounds try the ranks 0 to 2 at the middle of each part, the next three the
    // same ranks 0.7 higher. Round 4, for example, tries bodies at the raised point.
    for (int wanted = 0; wanted < 6; ++wanted)
        for (auto& part : parts) {
            if (rank(part) != wanted % 3 || !part->isRunning()) continue;
            if (unit && part->object()->getAbove<BotNetwork>() != unit) continue;  // a rider's
            const Vec3 above = Up * (wanted < 3 ? 0 : UpperHalf);
            const Target target{thing, unit, Ref(part->object()), part->center() + above};
            // The view cannot tilt this far, so he could never aim there.
            if (std::abs(Elevation(from, target.point())) > localPlayer().CameraRotate->maximumY) continue;
            auto hit = physics::ray({from, target.point() - from}, shooter.range);
            // The first thing that the ray meets must belong to the target, or something stands in
            // between. For a unit its layer must also be one that the shooter's mask contains.
            if (hit && hit.object()->isBelow(thing.get()) &&
                (!unit || (1 << hit.object()->layer()) & shooter.maskBody))
                return target;
        }
    return std::nullopt;
}

// The lower, the sooner it is shot at. In degrees of turning, roughly.
float Gunner::effort(const Target& target) const {
    // Something 20 degrees aside and 40 away costs 20 + 20 = 40.
    float effort = glm::length(wayTo(target.point())) + distance(eye().position(), target.point()) / 2;
    // The present target gets a lead of 60, which keeps him from swinging to and fro between two
    // that are nearly equal.
    if (target_ && target_->thing == target.thing) effort -= 60;
    // Things without a unit come late while he is well, and early once his health is below half.
    if (!target.unit) return effort + (isBadlyHurt() ? -50 : 150);
    auto& stats = *target.unit->Stats();
    const bool comesToHit = stats.IsBotRocket() || stats.IsParachuteBomb() || stats.IsSuicideAttack() ||
                            stats.IsHeavySuicide() || stats.IsCarSuicide();
    return effort - (comesToHit ? 100 : 0) + (stats.IsStaticObject() || stats.IsBoat() ? 30 : 0);
}

// ---- shooting

// Answers how many degrees it believes to be off.
float Gunner::aim(float passed) {
    // Every 0.4 seconds a new error is drawn in a random direction, half to twice AimError in
    // size.
    if (now_ >= nextWobble_) {
        nextWobble_ = now_ + 0.4;
        const float around = chance_.range(0.f, 360.f) * DegreesToRadians;
        nextError_ = Vec2(std::cos(around), std::sin(around)) * chance_.range(0.5f, 2.f) * AimError;
    }
    // Drifts towards the new error instead of jumping. The exponential keeps the pace alike at
    // different frame rates: 0.1 seconds cover about 45 percent of the way.
    error_ += (nextError_ - error_) * (1 - std::exp(-6 * passed));
    const Vec2 way = wayTo(target_->point()) + error_;
    const float off = glm::length(way);
    // Turns by a share of what is left, at most FastestTurn degrees per second, and so never past
    // the point. At a sixtieth of a second the share is about 22 percent. With nothing left there
    // is no direction to divide out.
    if (off > 0) turnView(way / off * std::min(FastestTurn * passed, off * (1 - std::exp(-15 * passed))));
    return off;
}

// Rockets are for what the gun would need long for, where it is not so near that the blast reaches the
// turret.
void Gunner::useRockets(float offAim) {
    auto launcher = localPlayer().PlayerInventory->secondWeapon;
    auto& unit = target_->unit;
    if (now_ < nextRocket_ || offAim > AimError || !launcher || launcher->IsOutOfAmmo() || !unit) return;
    // At a damage of 20, a unit needs at least 300 health to be worth a rocket.
    if (float(unit->Health) < 15 * localPlayer().PlayerShooter->damage ||
        distance(eye().position(), target_->point()) < 20)
        return;
    Input::get().press(Key::Space);
    nextRocket_ = now_ + 3;
}

// Repairs when it must; the others come one at a time when the field is crowded.
void Gunner::callSupport() {
    nextCall_ = now_ + 1;
    if (!bar_) bar_ = world().find<UIDunecrest>();
    // Answers true only when it has pressed the key, so the chains below stop at the first support
    // that can come.
    auto call = [&](const Ref<SupporterButton>& supporter) {
        auto key = supporter->button->object()->get<Shortcut>();
        if (!key || !supporter->isRunning() || !supporter->IsReady() || supporter->Amount() < 1) return false;
        Input::get().press(key->key);
        return true;
    };
    if (!bar_ || (isBadlyHurt() && (call(bar_->repairKit) || call(bar_->airDrop)))) return;
    // Together with the second set above, this makes 16 seconds until support is called again.
    if (foes_ >= 6 && (call(bar_->armySupport) || call(bar_->helicopterSupport) || call(bar_->napalmStrike)))
        nextCall_ += 15;
}

}
