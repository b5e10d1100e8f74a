/*
 * Wires the player's parts and the mode to the panels of the HUD by joining their messages.
 * JoinPanels comes first: it finds the HUD, keeps it in UIManager and joins what belongs to the
 * manager and the mode. JoinToPanels then takes a player and joins its health, inventory, shooter,
 * cameras and aiming, with one helper for each area, and does nothing without a HUD. In a Join the
 * speaking side stands first and the listening side second, so a report and the command that
 * answers it are two joins in opposite directions.
 */
#include "battle/session/PlayerManager.h"
#include "battle/hud/HitFeedback.h"
#include "battle/hud/Refills.h"
#include "battle/hud/SmallPanels.h"
#include "battle/hud/UIBattleActivity.h"
#include "battle/hud/UIControl.h"
#include "battle/hud/UIDamageEffect.h"
#include "battle/hud/UIDeath.h"
#include "battle/hud/UIDunecrest.h"
#include "battle/hud/UIManager.h"
#include "battle/hud/UIMission.h"
#include "battle/hud/UISetting.h"
#include "battle/hud/UITarget.h"
#include "battle/hud/UITime.h"
#include "battle/hud/UITutorial.h"
#include "battle/hud/UIWarning.h"
#include "battle/hud/weapon/UIDynamicCrosshair.h"
#include "battle/hud/weapon/UIManagerWeapon.h"
#include "battle/hud/weapon/UIReloaderLine.h"
#include "battle/modes/ModeDunecrestManager.h"
#include "battle/player/AimAssists.h"
#include "battle/player/CameraDeath.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerController.h"
#include "battle/player/PlayerHealth.h"
#include "battle/player/PlayerRotate.h"
#include "battle/player/PlayerShooter.h"
#include "battle/results/C_LPopupSupporter.h"
#include "battle/results/UIEndGame.h"
#include "battle/score/UILeaderboard.h"
#include "battle/weapon/PlayerInventory.h"
#include "battle/weapon/WDragRotation.h"
#include "framework/messaging/Join.h"
#include "wiring/entities/GearEntities.h"

// How the player and the mode are joined to the panels of the HUD. Panels that a scene lacks are left out.
namespace game {

namespace {

// Joins what the mode reports to the panels that show it. Everything in the first block depends on
// UIDunecrest, the default health for UIControl, the leaderboard and UIMission included, so a HUD
// without that bar gets none of it.
void joinMode(ModeDunecrestManager& mode, UIManager& hud) {
    if (auto& bar = hud.UIDunecrest) {
        Join(mode.SocketO_TimeChange, bar->SocketO_TimeChange);
        Join(mode.SocketO_RoundChange, bar->SocketO_RoundChange);
        Join(mode.SocketO_DefaultHealth, hud.UIControl->SocketO_DefaultHealth);
        Join(mode.SocketO_Mission, bar->SocketO_Mission);
        // The direction turns here: the bar asks and the mode supplies the point.
        Join(bar->SocketI_GetRandomPoint, mode.SocketO_GetRandomPoint);
        if (hud.UILeaderboard)
            Join(mode.SocketO_UpdateLeaderboard, hud.UILeaderboard->SocketO_UpdateLeaderboard);
        if (hud.UIMission) Join(mode.SocketO_MissionResult, hud.UIMission->SocketO_MissionResult);
    }
    if (hud.UIEndGame) Join(hud.UIEndGame->SocketI_GetTime, mode.SocketO_GetTime);
    if (hud.UIDeath) Join(mode.SocketO_MissionResult, hud.UIDeath->SocketO_MissionResult);
    if (auto& tutorial = hud.UITutorial) {
        Join(mode.SocketO_TimeChange, tutorial->SocketO_TimeChange);
        Join(mode.SocketO_DefaultHealth, tutorial->SocketO_DefaultHealth);
        Join(mode.SocketO_MissionResult, tutorial->SocketO_MissionResult);
    }
}

// One death is heard in up to four places: the HUD itself, UIDeath, UIDamageEffect and UITutorial.
// Each has its own join, so a missing panel does not cut off the others.
void showHealth(PlayerHealth& health, UIManager& hud) {
    Join(health.SocketO_Dead, hud.SocketO_LocalPlayerDead);
    if (hud.UIDeath) {
        Join(health.SocketO_Dead, hud.UIDeath->SocketO_LocalPlayerDead);
        // The way back: UIDeath announces a new round to the health that reported the death.
        Join(hud.UIDeath->SocketO_NewRound, health.SocketO_NewRound);
    }
    if (hud.UIDamageEffect) Join(health.SocketO_Dead, hud.UIDamageEffect->SocketO_LocalPlayerDead);
    if (hud.UITutorial) Join(health.SocketO_Dead, hud.UITutorial->SocketO_LocalPlayerDead);
    Join(health.SocketO_DBNO, hud.UIControl->SocketO_DBNO);
    Join(health.SocketO_HealthChange, hud.UIControl->SocketO_UpdateHealth);
    if (hud.UIWarning) Join(health.SocketO_Warning, hud.UIWarning->SocketO_Warning);
}

// First come the changes that the inventory reports, then what the panels send back. UIControl,
// UIManagerWeapon and UIDynamicCrosshair are used untested, so a HUD needs these three whatever
// the mode.
void joinInventory(PlayerInventory& inventory, UIManager& hud) {
    auto& control = *hud.UIControl;
    auto& weapons = *hud.UIManagerWeapon;
    Join(inventory.SocketO_UpdateAmmo, control.SocketO_UpdateAmmo);
    Join(inventory.SocketO_UpdateAmmo, weapons.SocketO_UpdateAmmo);
    Join(inventory.SocketO_UpdateHealthKit, control.SocketO_UpdateHealthKit);
    Join(inventory.SocketO_UpdateBandageKit, control.SocketO_UpdateBandageKit);
    Join(inventory.SocketO_UpdateDamage5, control.SocketO_UpdateDamage5);
    Join(inventory.SocketO_UpdateDamage10, control.SocketO_UpdateDamage10);
    Join(inventory.SocketO_UpdateArmorPiercing, control.SocketO_UpdateArmorPiercing);
    Join(inventory.SocketO_UpdateWallPiercing, control.SocketO_UpdateWallPiercing);
    Join(inventory.SocketO_PickupSuccess, control.SocketO_PickupSuccess);
    // A question among the reports: the inventory asks UIControl for the greatest health.
    Join(inventory.SocketI_GetMaxHealth, control.SocketO_GetMaxHealth);
    Join(inventory.SocketO_WeaponChanged, hud.UIDynamicCrosshair->SocketO_WeaponChanged);

    // From here on the panels speak and the inventory listens.
    Join(control.SocketO_Reload, inventory.SocketO_Reload);
    Join(control.SocketO_UseHealthKit, inventory.SocketO_UseHealthKit);
    Join(control.SocketO_UseBandageKit, inventory.SocketO_UseBandageKit);
    Join(control.SocketO_BandageKitStart, inventory.SocketO_BandageKitStart);
    Join(control.SocketO_GameKitStart, inventory.SocketO_GameKitStart);
    Join(control.SocketO_AddSupportItem, inventory.SocketO_AddSupportItem);
    Join(control.SocketO_ConditionAction, inventory.SocketO_ConditionAction);
    Join(control.SocketO_ConditionAim, inventory.SocketO_ConditionAim);
    Join(weapons.SocketO_ChangeWeaponClicked, inventory.SocketO_ChangeWeaponClicked);
    Join(weapons.SocketO_ChangeWeapon, inventory.SocketO_ChangeWeapon);
    Join(weapons.SocketO_ConditionChangeWeapon, inventory.SocketO_ConditionChangeWeapon);
}

// The shooter reports to the panels, except in two joins: SocketO_UsePiercing and
// SocketO_UseThermal go from UIControl back to its toggles.
void joinShooter(PlayerShooter& shooter, UIManager& hud) {
    auto& control = *hud.UIControl;
    Join(shooter.SocketO_UpdatePiercing, control.SocketO_UpdatePiercing);
    Join(shooter.SocketO_UpdateThermal, control.SocketO_UpdateThermal);
    Join(shooter.SocketO_Fire, control.SocketO_Fire);
    Join(shooter.SocketO_Fire, hud.UIDynamicCrosshair->SocketO_Fire);
    Join(shooter.SocketO_PickupFinders, control.SocketO_PickupFinders);
    // The names differ on the two sides: SocketO_PickPointer feeds SocketO_PickupFinder, while the
    // plural SocketO_PickupFinders above is a message of its own.
    Join(shooter.SocketO_PickPointer, control.SocketO_PickupFinder);
    Join(control.SocketO_UsePiercing, shooter.SocketO_TogglePiercing);
    Join(control.SocketO_UseThermal, shooter.SocketO_ToggleThermal);
    if (hud.UIBulletDropHit) Join(shooter.SocketO_BulletDropHit, hud.UIBulletDropHit->SocketO_BulletDropHit);
}

// The camera speaks to the HUD, UISetting and UITime, and the last two must exist. UIDeath may be
// missing; then its request to skip the view of the shooter is not joined.
void joinDeathCamera(CameraDeath& camera, UIManager& hud) {
    Join(camera.SocketO_ShowUIGameOver, hud.SocketO_ShowUIGameOver);
    Join(camera.SocketO_ConditionEndGame, hud.UISetting->SocketO_ConditionEndGame);
    Join(camera.SocketO_ConditionPlayerWin, hud.UITime->SocketO_ConditionMatchEnd);
    Join(camera.SocketO_ConditionTimeEnd, hud.UITime->SocketO_ConditionTimeEnd);
    if (hud.UIDeath) Join(hud.UIDeath->SocketO_SkipViewShooter, camera.SocketO_SkipViewShooter);
}

// Aiming concerns several parts of the player at once, so UIControl's SocketO_Aim is spread over
// five sockets and two direct handlers. CameraAutoFire, AutoAim, FireAssist and the panel
// UIFireAssist may be missing; the other parts are used untested.
void joinAiming(LocalPlayer& player, UIManager& hud) {
    auto& control = *hud.UIControl;
    // The braced list needs sockets of one type, so a part whose SocketO_Aim has another signature
    // cannot be added to this loop.
    for (auto& listener : {player.PlayerInventory->SocketO_Aim, player.PlayerRotate->SocketO_Aim,
                           player.CameraRotate->SocketO_Aim, player.PlayerShooter->SocketO_Aim,
                           player.WDragRotation->SocketO_Aim})
        Join(control.SocketO_Aim, listener);
    // PlayerShooter and PlayerController also listen through their own methods; for the shooter
    // this comes on top of its SocketO_Aim joined above.
    control.SocketO_Aim->AddListener({player.PlayerShooter, &PlayerShooter::ToggleAim});
    control.SocketO_Aim->AddListener({player.PlayerController, &PlayerController::AimToggle});
    control.SocketO_Crouch->AddListener({player.PlayerController, &PlayerController::CrouchToggle});
    for (auto& listener : {player.PlayerInventory->SocketO_AimSetting,
                           player.PlayerRotate->SocketO_AimSetting, player.CameraRotate->SocketO_AimSetting})
        Join(control.SocketO_AimSetting, listener);
    if (player.CameraAutoFire)
        Join(control.SocketO_DisableRaycast, player.CameraAutoFire->SocketO_DisableRaycast);
    if (player.AutoAim) Join(control.SocketO_DisableRaycast, player.AutoAim->SocketO_DisableRaycast);
    if (player.FireAssist && hud.UIFireAssist)
        Join(player.FireAssist->SocketO_FireAssist, hud.UIFireAssist->SocketO_FireAssist);
}

// The tutorial drives the player's parts through these joins; the last one runs the other way and
// tells it of changes in health.
void joinTutorial(LocalPlayer& player, UITutorial& tutorial) {
    if (player.FireAssist) Join(tutorial.SocketO_SetOtherItem, player.FireAssist->SocketO_SetOtherItem);
    Join(tutorial.SocketO_RotationXValue, player.PlayerRotate->SocketO_RotationXOffset);
    Join(tutorial.SocketO_RotationYValue, player.CameraRotate->SocketO_RotationYOffset);
    // One request to turn goes to three parts, so another part that has to follow the turn needs a
    // join of its own.
    Join(tutorial.SocketO_RotateTowards, player.PlayerRotate->SocketO_RotateTowards);
    Join(tutorial.SocketO_RotateTowards, player.CameraRotate->SocketO_RotateTowards);
    Join(tutorial.SocketO_RotateTowards, player.PlayerShooter->SocketO_RotateTowards);
    Join(tutorial.SocketO_LockFire, player.PlayerInventory->SocketO_LockFire);
    Join(player.PlayerHealth->SocketO_HealthChange, tutorial.SocketO_UpdateHealth);
}

// Called just when there is a ModeDunecrestManager. The panels are tested one by one, so a HUD may
// have some and lack others. The inventory's SocketO_MoreSuppoter has three possible senders here:
// the supporter popup, UIMoreBzk and UIMoreRepairKit.
void joinDefencePanels(LocalPlayer& player, UIManager& hud) {
    auto& inventory = *player.PlayerInventory;
    // The message belongs to a component on the popup's object, so both the popup and that
    // component may be missing.
    if (auto popup =
            hud.UIPopupSupporter ? hud.UIPopupSupporter->object()->get<C_LPopupSupporter>() : nullptr)
        Join(popup->SocketO_MoreSuppoter, inventory.SocketO_MoreSuppoter);
    if (hud.UIMoreBzk) {
        Join(inventory.SocketO_UpdateAmmo, hud.UIMoreBzk->SocketO_UpdateAmmo);
        Join(hud.UIMoreBzk->SocketO_MoreSuppoter, inventory.SocketO_MoreSuppoter);
    }
    if (hud.UIMoreRepairKit) {
        Join(inventory.SocketO_UpdateRepairKit, hud.UIMoreRepairKit->SocketO_UpdateRepairKit);
        Join(hud.UIMoreRepairKit->SocketO_MoreSuppoter, inventory.SocketO_MoreSuppoter);
    }
    if (auto& bar = hud.UIDunecrest) {
        Join(bar->SocketO_ConditionAction, inventory.SocketO_ConditionAction);
        Join(bar->SocketO_UseRepairKit, inventory.SocketO_UseRepairKit);
        Join(bar->SocketO_Reload, inventory.SocketO_Reload);
        Join(inventory.SocketO_UpdateAmmo, bar->SocketO_UpdateAmmo);
        Join(inventory.SocketO_UpdateRepairKit, bar->SocketO_UpdateRepairKit);
        Join(inventory.SocketO_MachineGunReload, bar->SocketO_MachineGunReload);
        Join(player.PlayerShooter->SocketO_RocketLauncherFire, bar->SocketO_RocketLauncherFire);
    }
    if (hud.UIReloaderLine) {
        Join(inventory.SocketO_UpdateAmmo, hud.UIReloaderLine->SocketO_UpdateAmmo);
        Join(inventory.SocketO_MachineGunReload, hud.UIReloaderLine->SocketO_MachineGunReload);
    }
}

}

void PlayerManager::JoinPanels() {
    // The member UIManager hides the class of the same name here, hence game:: in front of the
    // type.
    UIManager = object()->getBelow<game::UIManager>(true);
    if (!UIManager) return;
    auto& hud = *UIManager;
    hud.HandleUITime();
    Join(SocketO_MarkRemoteKill, hud.UITarget->SocketO_MarkRemoteKill);
    Join(SocketO_LocalSpawn, hud.SocketO_LocalPlayerSpawn);
    Join(SocketO_LocalSpawn, hud.UITarget->SocketO_LocalSpawn);
    if (hud.UILeaderboard) Join(SocketO_LocalSpawn, hud.UILeaderboard->SocketO_LocalSpawn);
    if (hud.UITutorial) Join(SocketO_LocalSpawn, hud.UITutorial->SocketO_LocalPlayerSpawn);
    if (hud.UIBattleActivity) Join(SocketO_BattleActivity2, hud.UIBattleActivity->SocketO_BattleActivity2);
    if (hud.UIDamageEffect) Join(SocketO_PlayerBeShot, hud.UIDamageEffect->SocketO_PlayerBeShot);
    // BotManager joins its own SocketO_DamageRender to the same panel, so the numbers have two
    // sources.
    if (hud.UIHPDrop) Join(SocketO_DamageRender, hud.UIHPDrop->SocketO_DamageRender);
    if (ModeDunecrestManager) joinMode(*ModeDunecrestManager, hud);
}

// Takes a player whose parts are already filled in: health, inventory, shooter and death camera
// are dereferenced at once, without a test.
void PlayerManager::JoinToPanels(LocalPlayer& player) {
    if (!UIManager) return;
    auto& hud = *UIManager;
    showHealth(*player.PlayerHealth, hud);
    joinInventory(*player.PlayerInventory, hud);
    joinShooter(*player.PlayerShooter, hud);
    joinDeathCamera(*player.CameraDeath, hud);
    joinAiming(player, hud);
    if (hud.UITutorial) joinTutorial(player, *hud.UITutorial);
    if (ModeDunecrestManager) joinDefencePanels(player, hud);
}

}
