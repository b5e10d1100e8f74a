#pragma once
#include "config/model/Enumerations.h"
#include "core/List.h"
#include "game.h"
#include "wiring/Carried.h"

// On which terms gear is sold to this player: not yet, at a reduced price, or with the discount of an event.
namespace game {

struct EventData;
struct GetAccountResponseData;
struct IAPProduct;
struct RewardItem;
struct Supporter;
struct Turret;
struct UpgradeInfo;
struct Weapon;

ArsenalTab TabOfWeapon(int weaponId);  // where it is sold

// Locked gear is not sold. Without an account only levels and missions count.
bool IsLocked(const Weapon& weapon, const Ref<GetAccountResponseData>& account,
              const List<Ref<EventData>>& events);
bool IsLocked(const Turret& turret, const Ref<GetAccountResponseData>& account);
bool IsLocked(const Supporter& supporter);
bool IsLocked(const Ref<UpgradeInfo>& step);  // null when there is none
// What it takes to unlock it.
Text RequirementOf(const Weapon& weapon);
Text RequirementOf(const Turret& turret);
Text RequirementOf(const Supporter& supporter);
// Over the prices of a step: the level that it needs, or the wait before the one after it, if the player has
// the level for that.
Text CaptionOfUpgrade(const UpgradeInfo& step, const Ref<UpgradeInfo>& following);
// What a pack or a letter brings to this player: in place of gear that he has already, money.
List<Ref<RewardItem>> ContentsOf(const Ref<IAPProduct>& pack);
List<Ref<RewardItem>> ContentsOf(const List<Ref<RewardItem>>& rewards);

// Puts the regular prices back into a record of the configuration, for every screen.
template <class Priced> void EndOffer(Priced& item) {
    if (item.OldCashPrice) item.CashPrice = std::exchange(item.OldCashPrice, 0);
    if (item.OldGoldPrice) item.GoldPrice = std::exchange(item.OldGoldPrice, 0);
}

// The first running event that cheapens the weapon; null when there is none. The list may be null.
// With `kind`, only one whose first effect is of that kind counts.
Ref<EventData> DiscountEvent(const List<Ref<EventData>>& events, int weaponId,
                             std::optional<RewardType> kind = {});
// What the server takes: a weapon on sale, in either currency, gets no discount on top.
int GoldPriceOf(const Weapon& weapon, const Ref<EventData>& event);

}
