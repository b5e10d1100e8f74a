#pragma once
#include "config/model/Enumerations.h"
#include "core/List.h"
#include "core/Time.h"
#include "game.h"

// What upgrades cost and how long they take. Client and server both compute with these, so that both come to
// the same whole numbers.
namespace game {

struct AccountInfo;
struct BuyMoreSupporterConfig;
struct FeatureConfig;
struct GameConfig;
struct GunPriceSystem;
struct RespawnConfig;
struct UnlockInfo;
struct UpgradeInfo;
struct Weapon;

// The step to `level` of an item with that many steps: the level's share of the item's base price, divided
// among its features. Fails where the table has no entry.
int upgradePrice(const GunPriceSystem& prices, int basePrice, int level, int steps, int features);

// A slot of a weapon, by AccessoryType: below Rocket an accessory, from there on an ammunition. Its levels
// and upgrade times stand at the type minus 1 in the owned weapon.
struct WeaponSlot {
    List<Ref<UpgradeInfo>> steps;  // what each step asks for; null where the weapon has no such slot
    bool isAmmo = false;
    int lastLevel() const;
};
WeaponSlot slotOf(const Weapon& weapon, int type);
int featuresOf(const Weapon& weapon);  // accessories and ammunition

// The step from `level` on. Ammunition is priced one level further. 0 where the table has no entry.
int weaponUpgradePrice(const GunPriceSystem* prices, const Weapon& weapon, int type, int level, bool cash);
// What the steps up to that level cost together, in gold.
int weaponUpgradesWorth(const GunPriceSystem* prices, const Weapon& weapon, int type, int level);

// All missing steps at once, in gold; 0 where nothing is sold. A weapon with these levels gets them for a
// share of what is left of its whole price, other gear for just that.
int fullUpgradePrice(const GunPriceSystem* prices, const Weapon& weapon, const List<int>& levels);
int fullUpgradePrice(const GunPriceSystem* prices, int basePrice, int level, int steps);

// Whether a sale is for the player. `required`: seconds of play; 1 if all of these must hold; level; days
// played. None is always met.
bool meetsOfferRequirement(const List<int>& required, int secondsPlayed, const AccountInfo& account);
// What is left of a price after an offer has taken its share.
int discounted(int price, float share);

// An upgrade for gold always succeeds, one for cash by chance, in percent. An advert raises the chance by a
// share of what is missing, in steps of 0.01, as long as it is below the level's ceiling.
float upgradeChance(const GunPriceSystem* prices, int level, int steps);
float advertGain(float chance, float share);
float chanceGain(const GunPriceSystem* prices, int level, int steps, float raisedBefore, float share);

// The gold price of more calls of a supporter during a defence battle; 0 for kinds that are not sold.
int moreSupporterPrice(const BuyMoreSupporterConfig& prices, BoosterType kind, int mission);

// The gold price of the next respawn in the defence mode, after so many in the same battle.
int respawnPrice(const RespawnConfig* rules, int before);

// The wait after an upgrade, in minutes; 0 when there is none.
int upgradeMinutes(const GunPriceSystem* prices, const UnlockInfo* wait);
// When what no longer waits counts as bought: longer ago than any wait lasts, as the game's clock may lag
// behind the server's and would count down what is over.
DateTime longAgo(DateTime now);
// The price of ending the wait now: less, the longer it has lasted.
int unlockPrice(const GunPriceSystem* prices, const UnlockInfo& wait, bool cash, DateTime start,
                DateTime now);
// The price in the adverts that would end it, at their exchange rate; at least the configured number of them.
int unlockPriceInAdverts(const FeatureConfig& features, const UnlockInfo& wait, TimeSpan remaining);
// What one advert takes off the wait.
TimeSpan advertSaves(const FeatureConfig& features, TimeSpan remaining);

}
