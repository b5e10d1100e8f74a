#pragma once
#include "config/model/Enumerations.h"
#include "core/Map.h"
#include "game.h"

namespace game {

// The keys of the property bag.
struct PunPlayerInfos {
    static constexpr const char *PlayerHealthProp = "h", *PlayerShootProp = "s", *DamageSlotProp = "d",
                                *PlayerKillProp = "k", *PlayerDeathProp = "k1";
    // Reserved; nothing is stored under these.
    static constexpr const char *PlayerHeadShotProp = "k2", *PlayerHeartShotProp = "k3",
                                *PlayerEyeShotProp = "k4", *PlayerCashBonusProp = "k5", *PlayerProp = "p",
                                *TurretProp = "t", *ArmorProp = "g", *HouseProp = "n", *WeaponIndexProp = "i",
                                *Ping = "a", *Ram = "b", *Level = "l", *Elo = "e", *PlayerRescueProp = "c",
                                *PlayerLiveProp = "v", *SinglePlay = "z", *PlayerScoreProp = "score";
};

// The local player's health, last shooter and last hit zone. Whatever hurts or heals the player goes through
// here; each change reaches the battle session, which raises its health event. It outlives battles.
class InfoExtensions {
public:
    static inline int maxHealth = 100;      // the HUD sets it for each battle
    static inline float protectedTime = 0;  // of the game clock; TakeDamage ignores hits before it
    // Hit zones are stored as their numbers.
    static Map<Text, int>& CustomProperties();

    static int GetLocalPlayerID() { return 1; }
    static Text GetNickName();
    static int GetLevel();

    static int GetHealth();
    static bool IsDead();
    static int GetShooterId();
    static DamageSlot GetDamageSlot();
    static int GetDeath();
    static int LocalDeath() { return GetDeath(); }

    static void SetDefaultStats(int health, int live);
    static void SetCustomProperties();  // tells the session
    static void Respawn(float percent);
    static void SetProtect(float time);
    static void HealthRegen(float amount);
    static void TakeDamage(int shooterId, int amount, DamageSlot damageSlot,
                           Action<void()> killedAction = nullptr);
    // These two ignore the protection.
    static void ForceTakeDamage(int shooterId, int amount, DamageSlot damageSlot,
                                Action<void()> killedAction = nullptr);
    static void LocalTakeDamage(int shooterId, int amount, DamageSlot slot);  // not to the dead
    static void LocalWin();

    // ---- not used by the game
    static int GetRankPoint();
    static int GetKill();
};

}
