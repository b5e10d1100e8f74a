/*
 * Brings the local player into the battle and turns health events into reports. SpawnOnNetwork
 * creates the player and LocalAddListener connects it before announcing the spawn. After that,
 * OnHealthChanged passes each event for this player to PlayerHealth, and if it took health from a
 * living player, reports a kill or a hit. ReportKill also leaves KillerId behind, by which
 * PlayerShooter recognises revenge.
 */
#include "battle/session/PlayerManager.h"
#include "battle/player/LocalPlayer.h"
#include "battle/player/PlayerController.h"
#include "battle/player/PlayerHealth.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/GameClient.h"
#include "battle/session/KilledBy.h"
#include "config/model/Bots.h"
#include "config/model/Weapons.h"
#include "engine/Log.h"
#include "engine/physics/WalkingCapsule.h"
#include "engine/scene/World.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Weapons.h"

namespace game {

namespace {

// Reads through _localPlayer, so that must be set; OnHealthChanged checks it before the first
// call.
bool isPlayer(int id) { return id == PlayerManager::_localPlayer->PlayerInfo->SocketO_PlayerID->Get(); }

}

// ---- spawning

void PlayerManager::SpawnOnNetwork() {
    // Replaced before the prefab is looked up, so every call starts with new statistics, even one
    // that spawns nobody.
    Config::PlayerStats = make<PlayerStats>();
    localPlayer = GetLocalPlayerPrefab();
    if (!localPlayer) return;
    myPlayer = world().instantiate(localPlayer, nullptr, {Vec3(0), NoRotation});
    _localPlayer = myPlayer->get<LocalPlayer>();
    _localPlayer->PlayerController->setEnabled(false);
    _localPlayer->PlayerController->controller->setCenter(Vec3(0));
    LocalAddListener(_localPlayer);
}

void PlayerManager::LocalAddListener(const Ref<LocalPlayer>& player) {
    if (!player) return;
    JoinToPanels(*player);
    if (ModeDunecrestManager) JoinToMode(*player);
    // Comes after the joins, so that what they connect is in place when listeners hear of the
    // spawn.
    SocketO_LocalSpawn->Publish(myPlayer);
    Config::IsPlayed = true;
}

// ---- health

// A failure among those who hear of it must not reach the enemy that fired.
void PlayerManager::OnHealthChanged(HealthChangeEvent event) {
    if (!_localPlayer || !isPlayer(event.victimId)) return;
    guarded("The player's health", [&] {
        auto health = _localPlayer->PlayerHealth;
        // Must be worked out before UpdateHealth, which overwrites both values. With 40 left and
        // an event of 0, this gives true; asked afterwards it would compare 0 with 0 and the death
        // would go unreported. A player already dead gives false, so later hits do not report the
        // same death again.
        const bool hurt =
            !health->SocketO_IsDead->Get() && event.currentHealth < health->SocketO_HealthValue->Get();
        health->UpdateHealth(event.shooterId, event.currentHealth);
        if (!hurt) return;
        if (event.currentHealth < 1)
            ReportKill(event, health->SocketO_IsDead->Get());
        else
            ReportHit(event.shooterId);
    });
}

void PlayerManager::ReportKill(const HealthChangeEvent& event, bool dead) {
    Text name = "";
    int weaponId = 0;
    if (isPlayer(event.shooterId)) {
        name = LocalPlayerLabel();
        weaponId = player().GetCurrentWeaponId();
    } else if (auto bots = BotManager::Instance(); bots && event.shooterId >= 1) {
        auto bot = bots->GetBotNetwork(event.shooterId);
        // An id that belongs to no bot ends the report here, before the remembered killer changes.
        if (!bot) return;
        if (bot->Profile) {
            name = bot->Profile->Name;
            weaponId = bot->Profile->Weapon;
        }
    }
    // If the weapon is not found, the three fields keep what an earlier death left in them.
    if (auto weapon = ConfigDataHelper::GetWeaponById(weaponId)) {
        LocalPlayerKilledBy = weapon->Name;
        WeaponId = weaponId;
        KillerId = event.shooterId;
    }
    // Leaves after the killer is remembered: such a death updates those fields but publishes no
    // battle activity.
    if (event.shooterId == KilledBy::Wins) return;
    const bool inTheHead = event.damageSlot == DamageSlot::Head || event.damageSlot == DamageSlot::WallHead;
    SocketO_BattleActivity2->Publish({.shooter = name,
                                      .weaopnId = weaponId,
                                      .victim = LocalPlayerLabel(),
                                      .isHeadShot = inTheHead,
                                      .distance = 1,
                                      .isDead = dead});
}

void PlayerManager::ReportHit(int shooterId) {
    Ref<SceneObject> shooter = isPlayer(shooterId) ? myPlayer : nullptr;
    if (auto bots = BotManager::Instance()) {
        auto bot = bots->GetBotNetwork(shooterId);
        if (!bot) return;
        shooter = Ref(bot->object());
    }
    SocketO_PlayerBeShot->Publish(myPlayer, shooter);
}

}
