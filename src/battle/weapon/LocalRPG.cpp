/*
 * Runs the rocket launcher from its trigger to its reload, and holds the small components that go
 * with its rockets. Rockets are counted in three places: currentAmmo is loaded, ammo is the
 * reserve, and backupAmmo is held back until the other two are empty. SetFire and SetReload are
 * routines that raise CR_running while they work, and during that time they, not onFrame, decide
 * whether the rocket is seen. ChangePlayerRocketType is asked at each launch whether the rocket is
 * guided.
 */
#include "battle/weapon/LocalRPG.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/PlayerShooter.h"
#include "battle/session/BotManager.h"
#include "battle/weapon/Grenade.h"
#include "battle/weapon/PlayerInventory.h"
#include "config/model/Ammunition.h"
#include "config/model/Weapons.h"
#include "engine/input/Axes.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

namespace game {

REGISTER_COMPONENT(LocalRPG);
REGISTER_COMPONENT(ChangePlayerRocketType);
REGISTER_COMPONENT(EffectOnRocket);
REGISTER_COMPONENT(LockDuringEffect, OPERATION(StartLocking), OPERATION(StopLocking));

void LocalRPG::OnStart() {
    projectileFireCount_ = projectileCount;
    Base::OnStart();
}

void LocalRPG::onFrame() {
    // Comes before the base step, so that step already finds the released rockets in the reserve.
    ReleaseHeldBack();
    Base::onFrame();
    if (!CR_running) ShowRocket(currentAmmo > 0);  // shots and reloads move it themselves
}

void LocalRPG::ShowRocket(bool shown) {
    if (rocket) rocket->setActive(shown);
}

// ---- firing

bool LocalRPG::ConditionFire() {
    return dunecrestWeapon ? tutorialFire2_ || axes().isHeld("Fire2") : Base::ConditionFire();
}

Routine LocalRPG::SetFire() {
    constexpr float WithinSalvo = 0.1f;  // seconds
    // UseAmmo is asked last, so a launcher whose ammoAttribute InitAmmo has cleared takes nothing
    // from the account. Leaving here comes before CR_running is raised, which would otherwise stay
    // on.
    if (!ammoAttribute || !player().UseAmmo(weapon->Id, int(AmmoType::Rocket))) co_return;
    CR_running = true;
    ShowMuzzleFlash();
    if (updateTransform) KickBack();
    if (cameraController) cameraController->DoRecoil(recoil);
    ShowRocket(false);

    if (projectileFireCount_ < 1) projectileFireCount_ = projectileCount;
    // With a projectileCount of 3 the count goes 2, 1, 0, and the third shot ends the salvo; the
    // next one starts again from 3. The count falls even without a weaponFirer, but then no shot
    // counts as the last and the short pause applies throughout.
    bool endsSalvo = --projectileFireCount_ == 0 && weaponFirer;
    float playTime = std::min(1 / firingRate, LongestShot);
    if (endsSalvo && dunecrestWeapon) weaponFirer->FireEvent(playTime);

    HandleProjectile();
    PlayShot(fireSound);
    PlayClip(GetAnimFire(aimClick), playTime);
    Fired->Publish();
    ReportAmmo(weaponData->WeaponId);
    co_await seconds(endsSalvo ? playTime : WithinSalvo);
    CR_running = false;
}

// Where the player looks, however the weapons sway.
Quat LocalRPG::ViewRotation() const {
    return (mainCamera ? mainCamera->object() : object()->parent())->rotation();
}

void LocalRPG::HandleProjectile() {
    --currentAmmo;
    // ThrowGrenade takes its direction from projectilePos, so this must be turned to the view
    // before the launch.
    projectilePos->setRotation(ViewRotation());
    auto flying = TakeFromPool(projectile, projectilePos->position(), ViewRotation());
    if (auto grenade = flying ? flying->get<Grenade>() : nullptr)
        grenade->isFollowRocket = ChangePlayerRocketType::AreRocketsGuided();
    Launch(flying);
}

void LocalRPG::ThrowGrenade(const Ref<Grenade>& grenade) {
    grenade->Activate(0);
    grenade->MissleFly(projectilePos->position(), projectilePos->forward() * Grenade::SpeedOf(ammoAttribute),
                       0, StopFireSound());
}

// Hands out the call instead of making it; without a sound source the action is null.
Action<void()> LocalRPG::StopFireSound() {
    if (!fireAudioSource) return nullptr;
    return {fireAudioSource, &SoundSource::stop};
}

// ---- rockets

Routine LocalRPG::SetReload() {
    CR_running = true;
    ShowRocket(false);
    BeginReload(reloadTime);
    co_await seconds(reloadTime * 0.2f);
    ShowRocket(true);
    co_await seconds(reloadTime * 0.8f);
    clipSize = std::max(clipSize, 1);
    SwapMagazine(currentAmmo);  // with what was picked up meanwhile
    ReportAmmo(weaponData ? weaponData->WeaponId : 0);
    canAim = true;
    isReloading = CR_running = false;
}

void LocalRPG::InitAmmo() {
    if (IsTutorialMode()) currentAmmo = 100;
    // When TakeRockets fails it may already have changed the counts, so all three are reset. The
    // null ammoAttribute then keeps SetFire from firing.
    if (auto rockets = FindAmmo(AmmoType::Rocket); rockets && !TakeRockets(*rockets)) {
        ammo = currentAmmo = backupAmmo = 0;
        ammoAttribute = nullptr;
    }
    inventory->InitCurrentWeaponAmmo(Reserve(), currentAmmo, weapon ? weapon->Id : 0);
}

// False when the loadout does not fit the launcher.
bool LocalRPG::TakeRockets(const Ammo& rockets) {
    if (auto& owned = weaponData->AmmoAmount) {
        if (!owned.has(int(AmmoType::Rocket))) return false;
        ammo += owned[int(AmmoType::Rocket)];
    }
    if (float scale = player().ScaleSupportGunAmmo(); scale != 0)
        currentAmmo = int(float(currentAmmo) * scale);
    // No more can be loaded than is owned: with 10 owned and 1 loaded, 9 remain. On a Dunecrest
    // secondary weapon these 9 exceed the loaded 1 and are all held back.
    currentAmmo = std::min(currentAmmo, ammo);
    ammo -= currentAmmo;
    if (ammo > currentAmmo && ConfigDataHelper::IsDunecrestSecondaryWeapon(weapon->Id))
        backupAmmo = std::exchange(ammo, 0);

    int level = LevelOf(AccessoryType::Rocket).value_or(0);
    if (!rockets.AmmoUpgradeInfos || level < 0 || level >= rockets.AmmoUpgradeInfos.size()) return false;
    TakeAmmunition(rockets.AmmoUpgradeInfos[level]->AmmoAttribute);
    return bool(ammoAttribute);
}

// With a clipSize of 3 and 4 held back, the first call that finds both counts empty releases 3 and
// the next such call 1. It takes no more than there is, so backupAmmo does not fall below zero.
void LocalRPG::ReleaseHeldBack() {
    if (currentAmmo > 0 || ammo > 0) return;
    ammo = std::min(backupAmmo, std::max(clipSize, 1));
    backupAmmo -= ammo;
}

void LocalRPG::RefillAmmo() {
    if (backupAmmo < 1) return;
    ReleaseHeldBack();
    SwapMagazine(currentAmmo);
    // Tops the reserve up to one more load: 3 loaded, 1 in reserve and 5 held back move 2 across.
    // A reserve that is already larger gives a negative number, which the clamp turns into 0.
    int lacking = std::clamp(currentAmmo - ammo, 0, backupAmmo);
    ammo += lacking;
    backupAmmo -= lacking;
    ReportAmmo(weaponData->WeaponId);
}

// ---- guided or straight

Ref<ChangePlayerRocketType> ChangePlayerRocketType::Instance() {
    static Ref<ChangePlayerRocketType> instance;
    // A failed search is not remembered, so the next call looks again.
    if (!instance) instance = world().find<ChangePlayerRocketType>();
    return instance;
}

bool ChangePlayerRocketType::AreRocketsGuided() {
    auto chosen = Instance();
    // Without a switch in the scene, rockets are guided.
    return !chosen || chosen->isFollowRocket;
}

void ChangePlayerRocketType::onFrame() {
    if (axes().wentUp("CycleWeapons")) isFollowRocket = !isFollowRocket;
}

// ---- the look of a booster

void EffectOnRocket::SetOnEffect(int index) {
    for (int i = 0; i < EffectList.size(); ++i) EffectList[i]->setActive(i == index);
}

void EffectOnRocket::onActivated() { startRoutine(FindShooter()); }

Routine EffectOnRocket::FindShooter() {
    co_await seconds(0.5f);
    auto bots = BotManager::Instance();
    // The component may have been deactivated during the wait; listening now would miss the
    // removal in onDeactivated.
    if (!bots || !isRunning()) co_return;
    // Drops the listeners on an earlier shooter before the reference changes, so a second
    // activation does not listen twice.
    Listen(false);
    playerShooter_ = bots->playerShooter;
    Listen(true);
}

void EffectOnRocket::onDeactivated() { Listen(false); }

void EffectOnRocket::Listen(bool on) {
    if (!playerShooter_) return;
    auto listen = [&]<class M>(const Ref<M>& message, auto handler) {
        typename M::Listener listener(this, handler);
        on ? message->AddListener(listener) : message->RemoveListener(listener);
    };
    listen(playerShooter_->SocketO_PickupRocketExplosions, &EffectOnRocket::OnStartEffectExplosions);
    listen(playerShooter_->SocketO_PickupRocketSlows, &EffectOnRocket::OnStartEffectSlows);
    listen(playerShooter_->SocketO_PickupRocketElectrics, &EffectOnRocket::OnStartEffectElectrics);
    listen(playerShooter_->SocketO_OnEndRocketBuster, &EffectOnRocket::OnEndRocketBuster);
}

void LockDuringEffect::Lock(bool on) {
    // Acts on a change alone. onDeactivated unlocks even if nothing was locked, and without this
    // test it would switch on input that something else had turned off.
    if (std::exchange(isLocking_, on) != on && Ui::current()) Ui::current()->takesInput = !on;
}

}
