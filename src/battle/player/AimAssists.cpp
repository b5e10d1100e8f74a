/*
 * Helps the player aim and fire, by turning the view, by leading shots and by holding the trigger.
 * In each frame a component decides whether it has work, takes candidates from BotManager or casts
 * a ray, and passes the outcome on as messages: rotation values and speeds, or fire on and off.
 * The searches are spaced out by timers, so the target found last is kept between them. The
 * player's settings switch three of the components on and off, while CameraAutoFire obeys
 * SocketO_DisableRaycast.
 */
#include "battle/player/AimAssists.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/FireAssistData.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"
#include "framework/messaging/Join.h"
#include "framework/scene/Layers.h"
#include "state/Config.h"

namespace game {

REGISTER_COMPONENT(PlayerAutoAim);
REGISTER_COMPONENT(PlayerFireAssist);
REGISTER_COMPONENT(CameraAutoFire);
REGISTER_COMPONENT(PlayerAimAssist);

namespace {

bool isLooking() {
    return axes().axis("Touch X") != 0 || axes().axis("Touch Y") != 0 || Input::get().isMouseMoving();
}

// "fireAndMove" counts even while the player looks about, "Fire" only while the view rests, so
// that the steering does not pull against his hand.
bool firesByHand() { return axes().isHeld("fireAndMove") || (!isLooking() && axes().isHeld("Fire")); }

// What lies behind the looker is in no box: the view would be swung round to it.
bool isInBox(Vec3 local, float radius) {
    // A square, not a circle: with a radius of 2, a point at (1.9, 1.9) is inside although it lies
    // about 2.69 from the line.
    return local.z > 0 && std::abs(local.x) < radius && std::abs(local.y) < radius;
}

// Degrees between the line of sight and the point; below 0 when it lies on the left.
float turnTo(const SceneObject& looker, Vec3 point) {
    // The angle itself has no sign, so the side is taken from the point's x in the looker's own
    // space.
    const float angle = angleBetween(looker.forward(), point - looker.position());
    return looker.toLocal(point).x > 0 ? angle : -angle;
}

}

// ---- auto aim

void PlayerAutoAim::onFirstFrame() {
    Config::OnAutoAimChanged.add({this, &Self::OnAimChange});
    SocketO_DisableRaycast->Register({this, &Self::OnDisableRaycast});
    setEnabled(Config::ToggleAutoAim);
}

// The listener stays until destruction, not just while enabled; otherwise a component switched off
// by the setting could not be switched on by it again.
void PlayerAutoAim::onDestroyed() { Config::OnAutoAimChanged.remove({this, &Self::OnAimChange}); }

void PlayerAutoAim::onFrame() {
    if ((!autoFire_ && !firesByHand()) || SocketI_IsOutOfAmmo->IsCan()) {
        resetTarget_ = true;
        return;
    }
    // The first frame of a new burst searches at once instead of waiting out timeFindNextTarget.
    if (std::exchange(resetTarget_, false)) {
        nextTime_ = world().time();
        Search();
    }
    if (m_CanSwitchTargets) SwitchOnSwipe();
    if (followTarget && !followTarget->Dead) {
        auto& colliders = followTarget->colliderAutoAim;
        const Vec3 point = colliders ? colliders->nearestPoint : followTarget->legal->position();
        const Vec3 local = looker->toLocal(point);
        // With the default radii, an offset of (0.5, 0.2) is steered to, and (0.05, 0.05) is left
        // alone but still holds the target. At (2.5, 0) the target is lost, and control falls
        // through to the timed search below.
        if (isInBox(local, maxRadius)) {
            if (!isInBox(local, minRadius)) Steer(point, glm::abs(Vec2(local)));
            return;
        }
    }
    if (world().time() - nextTime_ < timeFindNextTarget) return;
    nextTime_ = world().time();
    Search();
}

void PlayerAutoAim::Search() {
    auto bots = BotManager::Instance();
    followTarget = bots ? bots->GetBestEnemyForAutoAim(looker, maxRadius) : nullptr;
    resetSpeed_ = true;
}

void PlayerAutoAim::SwitchOnSwipe() {
    const float swipe = std::abs(axes().axis(m_SwitchTargetInputName.view()));
    // One swipe gives one search: the axis must fall under 0.01 before the next one counts,
    // however long the finger keeps moving.
    if (allowTargetSwitch_ && swipe > m_SwitchTargetMagnitude) {
        Search();
        allowTargetSwitch_ = false;
    } else if (swipe < 0.01f)
        allowTargetSwitch_ = true;
}

void PlayerAutoAim::Steer(Vec3 point, Vec2 offset) {
    // Speeds are sent once after each search. The axis with more way to go gets the full speed and
    // the other its share, so an offset of (0.4, 0.1) at speed 0.03 gives 0.03 and 0.0075. The
    // test for 0 avoids a division by zero when minRadius is 0.
    if (std::exchange(resetSpeed_, false)) {
        const float larger = std::max(offset.x, offset.y);
        const Vec2 speeds = larger > 0 ? speed * offset / larger : Vec2(speed);
        SocketO_RotationXSpeed->Publish(speeds.x);
        SocketO_RotationYSpeed->Publish(speeds.y);
    }
    // The yaw is relative, so it is added to the present value; the elevation is set outright.
    SocketO_RotationXValue->Set(SocketO_RotationXValue->Get() + turnTo(*looker, point));
    SocketO_RotationYValue->Set(Elevation(looker->position(), point));
}

// ---- fire assist

struct PlayerFireAssist::Best {
    Ref<SceneObject> point;
    // Also the outer limit: a candidate at 1000 or more never wins.
    float pixels = 1000;  // from the crosshair
};

void PlayerFireAssist::onCreated() {
    Config::OnFireAssistChanged.add({this, &Self::OnFireAssistChanged});
    SocketO_GetLegal->Register({this, &Self::GetLegal});
    SocketO_SetOtherItem->Register({this, &Self::SetOtherItem});
    setEnabled(Config::ToggleFireAssist);
}

void PlayerFireAssist::onDestroyed() {
    Config::OnFireAssistChanged.remove({this, &Self::OnFireAssistChanged});
}

Ref<SceneObject> PlayerFireAssist::GetLegal() { return LegalResult; }

void PlayerFireAssist::OnFireAssistChanged(bool on) {
    setEnabled(on);
    SetFireAssist(false);
    LegalResult = nullptr;  // or every later shot would fly there
}

void PlayerFireAssist::SetFireAssist(bool on) {
    // Publishes changes only, so it may be called after every search.
    if (std::exchange(isFireAssist_, on) != on) SocketO_FireAssist->Publish(on);
}

void PlayerFireAssist::onFrame() {
    constexpr float Frame = 1 / 60.f;  // seconds, whatever the frame rate
    if (world().time() - currentTime_ <= checkTime) return;
    currentTime_ = world().time();
    LegalResult = GetLegalNew();
    // Counts searches, not time: each one in vain adds 1/60. With the default 0.1 the fire
    // therefore holds for about six of them, some three seconds at a checkTime of 0.5. The count
    // starts at 3, so nothing is fired before the first find.
    countTime_ = LegalResult ? 0 : countTime_ + Frame;
    SetFireAssist(LegalResult || countTime_ < timeContinuteFire);
}

// One Best goes through all the scans, so whatever lies nearest to the crosshair wins, of
// whichever kind. Without a camera there are no pixels to measure for drops and other things, and
// the enemy found stands.
Ref<SceneObject> PlayerFireAssist::GetLegalNew() {
    Best best;
    ScanEnemies(best);
    if (!FindAimCamera(curentAimCam_)) return best.point;
    const float reach = FireAssistRadius(curentAimCam_, radius);
    // Drops are caught from farther off: a reach of 33 becomes 75.9. They must still beat the best
    // so far, so a drop at 50 loses to an enemy at 20.
    ScanDrops(best, 2.3f * reach);
    if (Others)
        for (auto& thing : Others)
            if (thing && thing->layer() == Layers::Armor) Consider(best, thing, reach);
    return best.point;
}

void PlayerFireAssist::ScanEnemies(Best& best) {
    auto bots = BotManager::Instance();
    if (!bots) return;
    const Vec3 eye = looker->position();
    for (auto& bot : bots->BestEnemyForFireAssist(looker, radius))
        for (auto& point : bot->fireAssistDatas) {
            // Compared before the ray is cast, so that only a point that would win costs one. The
            // distances were filled in by the call that returned these bots.
            if (point->distanceToCrossHair >= best.pixels) continue;
            auto hit = physics::ray({eye, point->ObjCollier->position() - eye}, INFINITY, layerMask);
            // The first thing hit must be on the RemotePlayer layer; a wall in between rules the
            // point out.
            if (hit && hit.object()->layer() == Layers::RemotePlayer)
                best = {point->ObjCollier, point->distanceToCrossHair};
        }
}

void PlayerFireAssist::ScanDrops(Best& best, float reach) {
    auto loot = BoosterDropManager::Instance();
    if (!loot) return;
    if (loot->Drops.size() >= 2)
        for (auto& set : loot->Drops)
            for (auto& drop : set->dropInstances)
                if (drop && drop->layer() == Layers::Armor) Consider(best, drop, reach);
    for (auto& set : loot->SupportDrops)
        for (auto& drop : set->dropInstances)
            if (drop && (drop->tag() == "bonushp" || drop->tag() == "bonusrocket"))
                Consider(best, drop, reach);
}

// Needs curentAimCam_, which GetLegalNew has made sure of. On equal distances the earlier find
// stays.
void PlayerFireAssist::Consider(Best& best, const Ref<SceneObject>& thing, float reach) {
    if (!thing->isActive()) return;
    const float pixels = PixelsFromCrosshair(*curentAimCam_, thing->position());
    if (pixels < reach && pixels < best.pixels) best = {thing, pixels};
}

// ---- fire at whatever is in sight

void CameraAutoFire::onFirstFrame() { SocketO_DisableRaycast->Register({this, &Self::OnDisableRaycast}); }

void CameraAutoFire::onFrame() {
    if (!isDisableRaycast_)
        SetAutoFire(bool(physics::ray({object()->position(), object()->forward()}, maxDistance, layerMask)));
}

void CameraAutoFire::OnDisableRaycast(bool disable) {
    isDisableRaycast_ = disable;
    // Stops the fire whichever way the switch goes; when rays are allowed again, the next frame's
    // ray decides afresh.
    SetAutoFire(false);
}

void CameraAutoFire::SetAutoFire(bool on) {
    if (std::exchange(isAutoFire_, on) != on) SocketO_AutoFire->Publish(on);
}

// ---- not used by the game

void PlayerAimAssist::onActivated() {
    SocketO_GetLegal->Register({this, &Self::GetLegal});
    SocketO_GetSlowState->Register({this, &Self::GetSlowState});
}

void PlayerAimAssist::onFirstFrame() {
    Config::OnAimAssistChanged.add({this, &Self::OnAimAssistChanged});
    setEnabled(Config::ToggleAimAssist);
}

// These two answer only while the component is active, but the setting's listener lasts until
// destruction, so that it can enable the component again.
void PlayerAimAssist::onDeactivated() { UnRegisterAll(SocketO_GetLegal, SocketO_GetSlowState); }
void PlayerAimAssist::onDestroyed() { Config::OnAimAssistChanged.remove({this, &Self::OnAimAssistChanged}); }

Ref<SceneObject> PlayerAimAssist::GetLegal() {
    // The draw is made anew for each call: at a rate of 30, a draw of 12 gives the point and one
    // of 57 gives null.
    return legal && rate >= float(random().range(0, 100)) ? legal : nullptr;
}

void PlayerAimAssist::onFrame() {
    // Cleared first, as only Follow sets it; every early way out thus leaves the slow state off.
    isSlowState_ = false;
    if (!firesByHand() || SocketI_IsOutOfAmmo->IsCan() || Follow()) return;
    auto bots = BotManager::Instance();
    if (!bots || world().time() - nextTime_ < timeFindNextTarget) return;
    nextTime_ = world().time();
    followTarget = bots->GetBestEnemyForAimAssist(looker, targetRadius, legal);
}

// False without a target in the box.
bool PlayerAimAssist::Follow() {
    if (!legal || !legal->isActive() || !followTarget || followTarget->Dead) return false;
    const Vec3 point = legal->position(), local = looker->toLocal(point);
    if (!isInBox(local, targetRadius)) return false;
    isSlowState_ = isInBox(local, slowRadius);
    // Within 0.2 to either side the yaw is left alone, while the elevation is still corrected.
    if (std::abs(local.x) >= 0.2f)
        SocketO_RotationXValue->Set(SocketO_RotationXValue->Get() + turnTo(*looker, point));
    SocketO_RotationYValue->Set(Elevation(looker->position(), point));
    return true;
}

}
