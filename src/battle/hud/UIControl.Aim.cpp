/*
 * Handles aiming and the zoom shown with it. Taps and messages lead to SetAimClicked, where the
 * state changes and the scope, crosshair, slider and button follow. The zoom is the weapon's own
 * with its accessories, in zoomMax_, plus a pickup's bonus, in zoomBonus_; InitScope has to set
 * the first before the label and slider are right for a weapon.
 */
#include "battle/hud/UIControl.h"
#include "battle/hud/Panel.h"
#include "config/model/Weapons.h"
#include "engine/ui/Slider.h"
#include "state/queries/Weapons.h"

namespace game {

void UIControl::ConnectAim() {
    aimButton->onClick.add({this, &UIControl::AimClicked});
    aimSetting->onChange.add({this, &UIControl::AimSettingChanged});
    SocketO_PickupSuccess->Register({this, &UIControl::AimClicked});
    SocketO_SetAimSetting->Register({aimSetting, &Slider::setValue});
    SocketO_SetAimClicked->Register({this, &UIControl::SetAimClicked});
    // Disabling and enabling skip the check of ConditionAction but still pass ConditionAim.
    // SetAimClicked, registered above, skips both.
    SocketO_DisableAim->Register([this] {
        if (isAiming_) HandleAim();
    });
    SocketO_EnableAim->Register([this] {
        if (!isAiming_) HandleAim();
    });
    SocketO_GetAim->Register([this] { return isAiming_; });
    SocketO_ThermalClicked->Register({this, &UIControl::ThermalClicked});
    SocketO_PickupZoomXWithTime->Register({this, &UIControl::OnPickupZoomXWithTime});
    SocketO_NewRound->Register({this, &UIControl::OnNewRound});
}

void UIControl::AimClicked() {
    // Two gates in a row: the player must be able to act, then HandleAim asks whether aiming is
    // possible.
    if (SocketO_ConditionAction->IsCan()) HandleAim();
}

void UIControl::HandleAim() {
    if (SocketO_ConditionAim->IsCan()) SetAimClicked(!isAiming_);
}

void UIControl::SetAimClicked(bool on) {
    // Set before ShowZoomSlider, which reads it.
    isAiming_ = on;
    SocketO_Aim->Publish(on);
    crosshair->setEnabled(!on);
    scopeFx->setFlag("IsZoom", on);
    ShowZoomSlider();
    aimButton->object()->child(0)->get<Image>()->setPicture(aimButtonSprites[on ? 0 : 1]);
}

void UIControl::ThermalClicked(bool on) {
    if (player().IsTutorialMode()) return;
    // Thermal view brings the aim with it, but switching it off leaves the aim as it is.
    if (on && !isAiming_) AimClicked();
    SocketO_UseThermal->Publish(on);
}

void UIControl::OnNewRound(int round) {
    if (round == -1) SocketO_Swap->Publish(false);
    if (isAiming_) HandleAim();
}

// ---- zoom

static int zoomOfAccessories(const Weapon& weapon, const WeaponData& held) {
    constexpr int Slots = 8;  // from the muzzle to the silencer
    if (!held.AccessoryLevel || held.AccessoryLevel.isEmpty() || !weapon.AccessoryInfos) return 0;
    int zoom = 0;
    for (auto& accessory : weapon.AccessoryInfos) {
        int slot = int(accessory->AccessoryType) - 1;
        // Types count from 1, so type 1 reads slot 0. A slot at level 0 adds nothing, not even for
        // a scope, whose level is stored apart.
        if (slot < 0 || slot >= Slots || held.AccessoryLevel[slot] == 0) continue;
        int level =
            accessory->AccessoryType == AccessoryType::Scope ? held.ScopeLevel : held.AccessoryLevel[slot];
        auto& upgrades = accessory->AccessoryUpgradeInfos;
        if (level < 1 || !upgrades || upgrades.isEmpty()) continue;
        // Levels also count from 1 and stop at the last upgrade: with three upgrades, level 1
        // reads index 0 and level 5 reads index 2.
        if (auto gain = upgrades[std::min(level, upgrades.size()) - 1]->GunAttribute) zoom += gain->ZoomX;
    }
    return zoom;
}

void UIControl::InitScope(const Ref<WeaponData>& held) {
    auto weapon = held ? ConfigDataHelper::GetWeaponById(held->WeaponId) : nullptr;
    // An unknown weapon leaves the previous zoom and label in place.
    if (!weapon) return;
    zoomMax_ = weapon->GunAttribute->ZoomX + zoomOfAccessories(*weapon, *held);
    ShowZoom(float(zoomMax_ + zoomBonus_));
    ShowZoomSlider();
}

void UIControl::ShowZoom(float zoom) { aimText->setText(Format("{0}X", zoom)); }

// At a zoom of 1 there is nothing to adjust, so the slider stays hidden even while aiming.
void UIControl::ShowZoomSlider() { SetActive(aimSetting, isAiming_ && zoomMax_ + zoomBonus_ > 1); }

void UIControl::AimSettingChanged(float value) {
    SocketO_AimSetting->Publish(value);
    float zoom = float(zoomMax_ + zoomBonus_);
    // Scales with the zoom above 1: at zoom 5, a value of a quarter of Config::AimSetting adds 1
    // and shows 6X.
    float change = (zoom - 1) * value / float(Config::AimSetting);
    ShowZoom(zoom + float(std::nearbyint(double(change) * 10) / 10));  // halves go to the even neighbour
}

void UIControl::OnPickupZoomXWithTime(int zoom, int seconds) {
    constexpr int Strongest = 16;
    // Otherwise the end of an earlier bonus would cut the new one short.
    cancelCall({this, &UIControl::EndZoomBonus});
    // Caps the total at 16: a weapon at 10 gets only 6 from a pickup of 8.
    zoomBonus_ = std::min(zoom, Strongest - zoomMax_);
    ShowZoom(float(zoomMax_ + zoomBonus_));
    // Below one second no end is scheduled here, so the bonus stays.
    if (seconds >= 1) callLater({this, &UIControl::EndZoomBonus}, float(seconds));
}

void UIControl::EndZoomBonus() {
    zoomBonus_ = 0;
    ShowZoom(float(zoomMax_));
    SocketO_MedalAdd->Publish(SkillType::Eye, 0, 0);
}

}
