/*
 * Connects the parts of the player when it is created, by joining sockets of one part to sockets
 * of another, so that health, shooter, inventory, cameras and movement need no calls to each other
 * here. PlayerInventory is the hub: each of the four groups joins something to it. The main parts
 * are used without a check and must be set before onCreated runs, whereas the aiming helpers may
 * be absent and are tested first.
 */
#include "battle/player/LocalPlayer.h"
#include "battle/player/AimAssists.h"
#include "battle/player/CameraDeath.h"
#include "battle/player/CameraRotate.h"
#include "battle/player/PlayerController.h"
#include "battle/player/PlayerHealth.h"
#include "battle/player/PlayerRotate.h"
#include "battle/player/PlayerShooter.h"
#include "battle/weapon/PlayerInventory.h"
#include "battle/weapon/WDragRotation.h"
#include "config/model/Loadout.h"
#include "framework/messaging/Join.h"

namespace game {

REGISTER_COMPONENT(LocalPlayer);

// The groups do not use each other's results; what they share is the parts, which must exist
// before the first join.
void LocalPlayer::onCreated() {
    JoinHealth();
    JoinShooter();
    JoinLook();
    JoinAssists();
}

// One socket may be joined several times: death goes to the inventory and both camera parts.
// PlayerController is joined to SocketO_DBNO but not to SocketO_Dead.
void LocalPlayer::JoinHealth() {
    auto& health = *PlayerHealth;
    Join(health.SocketO_Dead, PlayerInventory->SocketO_Dead);
    Join(health.SocketO_Dead, CameraDeath->SocketO_Dead);
    Join(health.SocketO_Dead, CameraRotate->SocketO_Dead);
    Join(health.SocketO_DBNO, PlayerInventory->SocketO_DBNO);
    Join(health.SocketO_DBNO, PlayerController->SocketO_DBNO);
    Join(health.SocketO_KilledBy, CameraDeath->SocketO_KilledBy);
    JoinGetter(PlayerInventory->SocketI_HealthValue, health.SocketO_HealthValue);
    Join(PlayerController->SocketO_DBNOMoving, health.SocketO_Moving);
}

// Each pickup has a join of its own between sockets of the same name, so a new kind needs a socket
// on both parts and a line here. The rocket boosters are not among them, since EffectOnRocket
// listens to the shooter directly.
void LocalPlayer::JoinShooter() {
    auto& shooter = *PlayerShooter;
    auto& inventory = *PlayerInventory;
    Join(shooter.SocketO_PickupWeapon, inventory.SocketO_PickupWeapon);
    Join(shooter.SocketO_PickupHealthKits, inventory.SocketO_PickupHealthKits);
    Join(shooter.SocketO_PickupBandages, inventory.SocketO_PickupBandages);
    Join(shooter.SocketO_PickupGrenades, inventory.SocketO_PickupGrenades);
    Join(shooter.SocketO_PickupRockets, inventory.SocketO_PickupRockets);
    Join(shooter.SocketO_Pickup5Damage, inventory.SocketO_Pickup5Damage);
    Join(shooter.SocketO_Pickup10Damage, inventory.SocketO_Pickup10Damage);
    Join(shooter.SocketO_PickupRBArmor, inventory.SocketO_PickupRBArmor);
    Join(shooter.SocketO_PickupRHArmor, inventory.SocketO_PickupRHArmor);
    Join(shooter.SocketO_PickupHeadArmor, inventory.SocketO_PickupHeadArmor);
    Join(shooter.SocketO_PickupBodyArmor, inventory.SocketO_PickupBodyArmor);
    Join(shooter.SocketO_PickupWallPiercing, inventory.SocketO_PickupWallPiercing);
    Join(shooter.SocketO_PickupArmorPiercing, inventory.SocketO_PickupArmorPiercing);
    Join(shooter.SocketO_PickupTicket, inventory.SocketO_PickupTicket);
    Join(shooter.SocketO_ShowEndPoint, inventory.SocketO_ShowEndPoint);

    // SocketI and SocketO in the names do not tell the order of the arguments: here the SocketI
    // side comes first, in JoinLook a SocketO one does. Compare with a similar join before adding
    // another.
    JoinGetter(shooter.SocketI_WeaponData, inventory.SocketO_WeaponData);
    Join(shooter.SocketI_GetMoreDamage, inventory.SocketO_GetMoreDamage);
    Join(shooter.SocketI_GetWallPiercing, inventory.SocketO_GetWallPiercing);
    Join(shooter.SocketI_GetArmorPiercing, inventory.SocketO_GetArmorPiercing);
    Join(shooter.SocketI_GetInaccuracy, inventory.SocketO_GetInaccuracy);

    Join(inventory.SocketO_WeaponChanged, shooter.SocketO_WeaponChanged);
    Join(inventory.SocketI_GetPlayerShooter, shooter.SocketO_GetPlayerShooter);
}

// The two axes are split between parts: X belongs to PlayerRotate and Y to CameraRotate. Both are
// joined to the same reload socket of the inventory, and the offsets below keep to the same split.
void LocalPlayer::JoinLook() {
    auto& inventory = *PlayerInventory;
    JoinGetter(PlayerRotate->SocketO_IsReload, inventory.SocketI_IsReload);
    Join(PlayerRotate->SocketI_GetRotationX, inventory.SocketO_GetRotationX);
    JoinGetter(CameraRotate->SocketO_IsReload, inventory.SocketI_IsReload);
    Join(CameraRotate->SocketI_GetRotationY, inventory.SocketO_GetRotationY);
    Join(CameraDeath->SocketO_PreviewTargetDone, inventory.SocketO_PreviewTargetDone);
    Join(inventory.SocketI_GetCameraRotate, CameraRotate->SocketO_GetCameraRotate);
    Join(inventory.SocketO_PlayerSpeedChanged, PlayerController->SocketO_PlayerSpeedChanged);
    if (RotationOffset) {
        Join(RotationOffset->SocketO_RotationXOffset, PlayerRotate->SocketO_RotationXOffset);
        Join(RotationOffset->SocketO_RotationYOffset, CameraRotate->SocketO_RotationYOffset);
    }
}

void LocalPlayer::JoinAssists() {
    // For each axis the value goes through JoinValue and the speed through a plain Join, so a
    // change to one axis usually needs its twin.
    if (AutoAim) {
        JoinValue(AutoAim->SocketO_RotationXValue, PlayerRotate->SocketO_RotationXValue);
        Join(AutoAim->SocketO_RotationXSpeed, PlayerRotate->SocketO_RotationXSpeed);
        JoinValue(AutoAim->SocketO_RotationYValue, CameraRotate->SocketO_RotationYValue);
        Join(AutoAim->SocketO_RotationYSpeed, CameraRotate->SocketO_RotationYSpeed);
        Join(AutoAim->SocketI_IsOutOfAmmo, PlayerInventory->SocketO_IsOutOfAmmo);
    }
    if (CameraAutoFire) Join(CameraAutoFire->SocketO_AutoFire, PlayerInventory->SocketO_AutoFire);
    // The assist sits between shooter and inventory. Without it, SocketI_GetLegal gets no partner
    // here.
    if (FireAssist) {
        Join(PlayerShooter->SocketI_GetLegal, FireAssist->SocketO_GetLegal);
        Join(FireAssist->SocketO_FireAssist, PlayerInventory->SocketO_FireAssist);
    }
}

}
