#pragma once
#include "config/model/Enumerations.h"
#include "state/ConfigDataHelper.h"

namespace game {

struct MaximumStats;
struct SupporterMaximumStats;
struct Weapon;

// The full scale of the bars that show what weapons, supporters and turrets can do. A bar without one gets a
// usual scale.
namespace ConfigDataHelper {

// The maximum of the first class that has the weapon, or of the supporter's kind; null for others.
Ref<MaximumStats> GetMaximumStats(const Ref<Weapon>& weapon);
Ref<SupporterMaximumStats> GetMaximumStats(BoosterType supporter);

int GetMaxDamage(const Ref<Weapon>& weapon);
int GetMaxDamagePVE(const Ref<Weapon>& weapon);
int GetMaxZoomX(const Ref<Weapon>& weapon);
int GetMaxMagazineSize(const Ref<Weapon>& weapon);
int GetMaxRMagazineSize(const Ref<Weapon>& weapon);
int GetMaxReloadTime(const Ref<Weapon>& weapon);
int GetMaxRange(const Ref<Weapon>& weapon);
float GetMaxFiringRate(const Ref<Weapon>& weapon);
int GetMaxTargetAngle(const Ref<Weapon>& weapon);
int GetMaxRadiusEffect(const Ref<Weapon>& weapon);
int GetMaxVelocity(const Ref<Weapon>& weapon);
float GetMaxSpreadNormal(const Ref<Weapon>& weapon);
float GetMaxSpreadAim(const Ref<Weapon>& weapon);

float GetMaxHealthRegen(BoosterType supporter);
float GetMaxHP(BoosterType supporter);
float GetMaxDamage(BoosterType supporter);
float GetMaxRange(BoosterType supporter);
float GetMaxQuantity(BoosterType supporter);
float GetMaxAmount(BoosterType supporter);
float GetMaxRocket(BoosterType supporter);
float GetMaxCooldown(BoosterType supporter);

float GetMaxReduce();
float GetMaxHealth();

bool ValidateBulletDrop(int level);  // shots of some weapons fall, from that account level on

// ---- not used by the game
int GetMaxStability(const Ref<Weapon>& weapon);
int GetMaxAccuracy(const Ref<Weapon>& weapon);
int GetMaxThermalTime(const Ref<Weapon>& weapon);
float GetMaxReliability();

}

}
