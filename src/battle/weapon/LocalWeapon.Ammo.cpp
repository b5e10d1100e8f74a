/*
 * Moves rounds between reserve and magazine and reports the counts to the inventory. Reload starts
 * SetReload only while CR_running is clear; SetReload fills the magazine through HandleReload
 * halfway and gives the weapon back at the end. Picked-up rounds wait for a running reload, then
 * replace what the magazine holds.
 */
#include "battle/weapon/LocalWeapon.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Weapons.h"
#include "engine/scene/World.h"

namespace game {

void LocalWeapon::ReportAmmo(int weaponId, bool reload) {
    if (inventory) inventory->UpdateCurrentWeaponAmmo(Reserve(), currentAmmo, weaponId, reload);
}

// ---- reloading

void LocalWeapon::ReloadClick() {
    if (currentAmmo < clipSize && ammo > 0) Reload();
}

void LocalWeapon::Reload() {
    if (!CR_running && canReload && !isReloading && isRunning()) startRoutine(SetReload());
}

void LocalWeapon::BeginReload(float time) {
    isReloading = true;
    canAim = false;
    PlayHandling(reloadSound);
    PlayClip(reloadAnim, time);
}

Routine LocalWeapon::SetReload() {
    CR_running = true;
    // The lens goes first, because SetLens does nothing once BeginReload has set isReloading.
    SetLens(false);
    float time = reloadTime * inventory->GetReloadTime();
    if (dunecrestWeapon) inventory->ReloadEvent(time);
    StartReload();
    BeginReload(time);

    // With a reloadTime of 2 and a factor of 0.8, the rounds arrive after 0.8 seconds and the
    // reload takes about 1.6.
    co_await seconds(time / 2);
    HandleReload();
    co_await seconds(time / 2);
    if (ConditionPlayReady(false)) {
        co_await nextFrame();
        PlayClip(readyAnim);
    }

    PlayHandling(readySound);
    canAim = true;
    WeaponReload();
    if (uiAimClick) AimClick(true);
    CR_running = isReloading = false;
    SetLens(aimClick);
}

void LocalWeapon::HandleReload() {
    if (dunecrestWeapon)
        currentAmmo = clipSize;
    else
        SwapMagazine(currentAmmo);
    ReportAmmo(0, HasPickedUpAmmo());
}

void LocalWeapon::SwapMagazine(int returned) {
    // With 5 rounds left, a clipSize of 30 and 40 in reserve, this loads 30 and leaves 15; with 10
    // in reserve it loads 10 and leaves 5.
    currentAmmo = std::min(clipSize, ammo);
    ammo += returned - currentAmmo;
}

void LocalWeapon::WeaponReload() {
    if (HasPickedUpAmmo() && inventory) inventory->WeaponReload();
}

// ---- from outside

void LocalWeapon::AddAmmo(int amount) {
    ammo += amount;
    if (isRunning()) ReportAmmo(weapon ? weapon->Id : 0);
}

void LocalWeapon::AddCurrentAmmo(int amount) {
    currentAmmo += amount;
    if (isRunning()) ReportAmmo(weapon ? weapon->Id : 0);
}

void LocalWeapon::HandlePickupAmmo(int rounds) {
    if (object()->isActive()) startRoutine(PickupAmmo(rounds));
}

Routine LocalWeapon::PickupAmmo(int rounds) {
    // Otherwise HandleReload would overwrite the picked-up rounds.
    co_await until([this] { return !isReloading; });
    currentAmmo = rounds;
    if (!inventory) co_return;
    ReportAmmo();
    timePickupAmmo = world().time();
}

// Zero stands for no pickup yet; in the frame of the pickup itself the answer is still false.
bool LocalWeapon::HasPickedUpAmmo() const { return timePickupAmmo != 0 && world().time() > timePickupAmmo; }

}
