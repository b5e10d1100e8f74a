/*
 * Draws the ammunition of the weapon in hand as a coloured arc and animates its refill. Ammunition
 * messages set the fill directly; a reload message hides the crosshair and starts a coroutine that
 * fills the arc over the given time. reloading_ blocks ammunition updates meanwhile, and EndRefill
 * fills the arc and brings the crosshair back.
 */
#include "battle/hud/weapon/UIReloaderLine.h"
#include "battle/hud/weapon/UIDynamicCrosshair.h"
#include "engine/scene/World.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(UIReloaderLine);

void UIReloaderLine::onActivated() {
    SocketO_UpdateAmmo->Register({this, &Self::UpdateAmmo});
    SocketO_MachineGunReload->Register({this, &Self::OnMachineGunReload});
}

// A refill ends with its object, and must not leave the crosshair hidden.
void UIReloaderLine::onDeactivated() {
    SocketO_UpdateAmmo->UnRegister();
    SocketO_MachineGunReload->UnRegister();
    if (reloading_) EndRefill();
}

void UIReloaderLine::UpdateAmmo(int weaponId, int currentAmmo, int, bool) {
    if (reloading_ || weaponId != player().GetCurrentWeaponId()) return;
    // The first count seen while maxAmmo_ is -1 serves as the full magazine: after 100, a count of
    // 40 fills 0.4 and shows red.
    if (maxAmmo_ == -1) maxAmmo_ = float(currentAmmo);
    Show(maxAmmo_ > 0 ? float(currentAmmo) / maxAmmo_ : 0);
}

void UIReloaderLine::Show(float fill) {
    constexpr float Low = 0.45f, Arc = 58;  // degrees
    reloadLineImg->setFill(fill);
    fill = reloadLineImg->fill();
    reloadLineImg->setColor(fill <= Low ? red : green);
    circalfillcolor->setColor(reloadLineImg->color());
    // A full arc turns by 0 degrees, a half one by -29 and an empty one by -58.
    circleContainer->setLocalEulerAngles({0, 0, fill * Arc - Arc});
}

void UIReloaderLine::OnMachineGunReload(float time) {
    stopRoutines();
    ShowCrosshair(false);
    startRoutine(CoolingDown(time));
}

Routine UIReloaderLine::CoolingDown(float time) {
    reloading_ = true;
    // Taken once, so the refill lasts the given time from any start: from 0.4 over 2 s it adds 0.3
    // a second.
    float lacking = 1 - reloadLineImg->fill();
    while (reloadLineImg->fill() < 1) {
        co_await endOfFrame();
        Show(time > 0 ? reloadLineImg->fill() + lacking / time * world().frameTime() : 1);
    }
    EndRefill();
}

void UIReloaderLine::EndRefill() {
    if (reloadLineImg) Show(1);
    ShowCrosshair(true);
    reloading_ = false;
}

void UIReloaderLine::ShowCrosshair(bool shown) {
    if (!crosshair_ && object()->parent()) crosshair_ = object()->parent()->getBelow<UICrosshairItem>();
    if (crosshair_) crosshair_->object()->setActive(shown);
    if (reloadingObj) reloadingObj->setActive(!shown);
}

}
