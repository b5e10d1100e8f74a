/*
 * Swaps in the crosshair prefab of the weapon in hand and sizes it each frame. Weapon messages
 * lead to InitWeaponCrosshair, which copies the weapon's spread settings; onFrame then widens or
 * narrows the crosshair by movement, turning and shots, and aiming can hide or rescale it. Two
 * sizing modes share spreading_: for Rocket and Machine it is the whole width, for other types
 * only an extra over the minimum.
 */
#include "battle/hud/weapon/UIDynamicCrosshair.h"
#include "assets/AssetsManager.h"
#include "config/model/Weapons.h"
#include "engine/input/Axes.h"
#include "engine/scene/World.h"
#include "framework/messaging/Join.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(UICrosshairItem);
REGISTER_COMPONENT(UIDynamicCrosshair);

namespace {

bool IsWalking() { return axes().axis("Horizontal") != 0 || axes().axis("Vertical") != 0; }
bool IsTurning() { return axes().axis("Touch X") != 0 || axes().axis("Touch Y") != 0; }

Ref<Weapon> WeaponInHand() {
    auto data = player().GetWeaponData();
    return data ? ConfigDataHelper::GetWeaponById(data->WeaponId) : nullptr;
}

}

void UICrosshairItem::Scale(bool aiming) {
    for (auto& [part, scale] : {std::pair{TopRectTransform, TopScale},
                                {BottomRectTransform, BottomScale},
                                {RightRectTransform, RightScale},
                                {LeftRectTransform, LeftScale},
                                {OriginalRectTransform, OriginalScale}})
        if (part) part->setLocalScale(aiming ? scale : Vec3(1));
}

void UIDynamicCrosshair::onActivated() {
    SocketO_ChangeWeapon->Register({this, &Self::OnChangeWeapon});
    SocketO_WeaponChanged->Register({this, &Self::OnWeaponChanged});
    SocketO_ChangeWeaponClicked->Register({this, &Self::OnChangeWeaponClicked});
    SocketO_Fire->Register({this, &Self::OnFire});
    SocketO_Aim->Register({this, &Self::HandleAimClicked});
}

void UIDynamicCrosshair::onDeactivated() {
    UnRegisterAll(SocketO_ChangeWeapon, SocketO_WeaponChanged, SocketO_ChangeWeaponClicked, SocketO_Fire,
                  SocketO_Aim);
}

// ---- which crosshair

void UIDynamicCrosshair::OnChangeWeapon(int weaponId) {
    InitWeaponCrosshair(ConfigDataHelper::GetWeaponById(weaponId));
}

void UIDynamicCrosshair::OnWeaponChanged(Ref<WeaponData> data) {
    if (data) OnChangeWeapon(data->WeaponId);
}

void UIDynamicCrosshair::OnChangeWeaponClicked() {
    // Quick clicks restart the wait, so only the last one loads a crosshair.
    stopRoutines();
    startRoutine(DelayChangeWeapon());
}

Routine UIDynamicCrosshair::DelayChangeWeapon() {
    // The click names no weapon, so the one in hand is read after a short wait.
    co_await seconds(0.1f);
    OnWeaponChanged(player().GetWeaponData());
}

void UIDynamicCrosshair::InitWeaponCrosshair(const Ref<Weapon>& weapon) {
    if (CurrentCrosshair) destroy(std::exchange(CurrentCrosshair, nullptr));
    auto config = weapon ? weapon->DynamicCrosshair : nullptr;
    bool isNamed = config && config->Crosshair && config->Crosshair != "";
    // Without a name the static crosshair shows; the name None shows neither it nor a prefab.
    staticCrosshair->setActive(!isNamed);
    if (!isNamed || config->Crosshair == "None") return;
    auto assets = AssetsManager::Instance();
    auto original = assets ? assets->GetPrefabCrosshairByName(config->Crosshair) : nullptr;
    if (!original) return;

    CurrentCrosshair = instantiate(original, object());
    CurrentCrosshair->setAsFirstSibling();
    CurrentCrosshair->setLocalScale(Vec3(1));
    Rectangle::of(*CurrentCrosshair)->setAnchoredPosition(Vec2(0));
    SetSize(config->MinSpread);
    minSpread_ = config->MinSpread;
    maxSpread_ = config->MaxSpread;
    spreadPerSecond_ = config->SpreadPerSecond;
    decreaseSpeed_ = config->DecreaseSpeed;
    walkScale_ = config->WalkScale;
    timeRecoil_ = config->TimeRecoil;
    crosshairType_ = config->CrosshairType;
    // The old weapon's spread must not carry over; in the Rocket and Machine mode the next frame
    // lifts this 0 to the minimum.
    spreading_ = 0;
}

// ---- how wide

void UIDynamicCrosshair::onFrame() {
    if (crosshairType_ == CrosshairType::Rocket || crosshairType_ == CrosshairType::Machine)
        OnPlayerMovementAndRotationStateChanged();
    else
        OnPlayerMovementStateChanged();
}

void UIDynamicCrosshair::OnPlayerMovementAndRotationStateChanged() {
    // At the default 150 a second, half a second of movement widens 45 to 120.
    spreading_ += (IsTurning() || IsWalking() ? spreadPerSecond_ : -decreaseSpeed_) * world().frameTime();
    spreading_ = std::max(minSpread_, std::min(spreading_, maxSpread_));
    SetSize(spreading_);
}

void UIDynamicCrosshair::OnPlayerMovementStateChanged() {
    if (!CurrentCrosshair) return;
    // Here the width is a sum: at rest and without shots it settles at minSpread_.
    SetSize(minSpread_ + spreading_ + moveMod_);
    spreading_ = std::clamp(spreading_, 0.f, maxSpreadTemp);
    if (spreading_ > 0) spreading_ -= decreaseSpeed_ * world().frameTime();
    // Eases towards the walking extra, 45 * 0.5 = 22.5 at the defaults, covering about 13% of the
    // gap in a frame of 1/60 s.
    moveMod_ = lerp(moveMod_, IsWalking() ? minSpread_ * walkScale_ : 0, 8 * world().frameTime());
}

void UIDynamicCrosshair::SetSize(float spread) {
    if (CurrentCrosshair) Rectangle::of(*CurrentCrosshair)->setSizeDelta(Vec2(spread));
}

void UIDynamicCrosshair::OnFire() {
    // With a recoil time of 0.1, a shot 0.05 s after a counted one adds nothing and does not move
    // lastShot_.
    if (world().time() - lastShot_ < timeRecoil_) return;
    lastShot_ = world().time();
    // Added whole for a counted shot, not spread over a second; onFrame clamps the result.
    spreading_ += spreadPerSecond_;
}

void UIDynamicCrosshair::HandleAimClicked(bool on) {
    if (!CurrentCrosshair) return;
    // With this setting on, aiming neither hides the crosshair nor scales its parts.
    if (Config::ToggleFireAssist) return CurrentCrosshair->setActive(true);
    auto weapon = WeaponInHand();
    CurrentCrosshair->setActive(!on || (weapon && weapon->AimCrosshair));
    if (auto parts = CurrentCrosshair->get<UICrosshairItem>()) on ? parts->AimScale() : parts->NornalScale();
}

}
