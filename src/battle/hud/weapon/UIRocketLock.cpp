/*
 * Marks the enemy that a guided rocket would take, in two rhythms. Search asks for a target at
 * most every 0.15 s and gives null unless the second weapon is a running launcher with ammo, a
 * positive target angle and guided rockets. onLateFrame keeps the result in target_ and moves the
 * marker to it every frame, so the marker follows smoothly between searches.
 */
#include "battle/hud/weapon/UIRocketLock.h"
#include "battle/player/LocalPlayer.h"
#include "battle/session/BotManager.h"
#include "battle/session/PlayerManager.h"
#include "battle/weapon/Grenade.h"
#include "battle/weapon/LocalRPG.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Ammunition.h"
#include "engine/scene/World.h"
#include "services/SoundManager.h"

namespace game {

REGISTER_COMPONENT(UIRocketLock);

Ref<SceneObject> UIRocketLock::Search() const {
    auto bots = BotManager::Instance();
    auto launcher =
        PlayerManager::_localPlayer ? PlayerManager::_localPlayer->PlayerInventory->secondWeapon : nullptr;
    if (!bots || !camera_ || !launcher || !launcher->isRunning() || launcher->currentAmmo < 1) return nullptr;
    float angle = launcher->ammoAttribute ? launcher->ammoAttribute->TargetAngle : 0;
    if (angle <= 0 || !ChangePlayerRocketType::AreRocketsGuided()) return nullptr;
    return Grenade::FindLegalList(bots->GetBotLockTarget(Ref(camera_->object())), *camera_->object(), angle);
}

void UIRocketLock::onLateFrame() {
    constexpr float Searching = 0.15f, Closing = 0.2f, Striking = 0.6f;  // seconds
    float now = world().time();
    if (now >= nextSearch_) {
        nextSearch_ = now + Searching;
        if (!camera_) camera_ = Camera::main();
        auto found = Search();
        if (found != target_) lockedAt_ = now;
        if (found && !target_ && sound) SoundManager::PlaySound(sound, 1);
        target_ = found;
    }
    // Without a target the zero vector has z = 0, so the test below hides the marker just as it
    // does for a point behind the camera.
    Vec3 place = target_ && camera_ ? camera_->toScreen(target_->position()) : Vec3(0);
    marker->setActive(place.z > 0);
    if (place.z <= 0) return;
    marker->setPosition({place.x, place.y, 0});
    if (ticks) ticks->setActive(now - lockedAt_ < Striking);
    marker->setLocalScale(Vec3(lerp(2.2f, 1.f, (now - lockedAt_) / Closing)));
}

}
