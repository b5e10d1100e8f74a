/*
 * Changes an account's boosters, tickets and ammunition in place, and works out what special
 * grants come to: the weapons that rounds are for, the price that replaces gear, the experience
 * behind a level. Amounts are added to an entry that exists, else a new one is made. The
 * configuration is only read.
 */
#include "config/rules/Grants.h"
#include "config/model/Account.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/rules/Find.h"

namespace game {

void addBooster(GetAccountResponseData& account, BoosterType kind, int amount) {
    if (!account.BoosterInfos) account.BoosterInfos = List<Ref<BoosterInfo>>::empty();
    if (auto owned = find(account.BoosterInfos, &BoosterInfo::BoosterType, kind)) {
        owned->Amount += amount;
        return;
    }
    auto booster = make<BoosterInfo>();
    booster->BoosterType = kind;
    booster->Amount = amount;
    booster->BoosterState = BoosterState::Equipped;
    account.BoosterInfos.add(booster);
}

void addTicket(List<Ref<TicketInfo>>& tickets, int id, int amount) {
    // The list is made even when nothing is granted, so it is there after every call.
    if (!tickets) tickets = List<Ref<TicketInfo>>::empty();
    if (amount < 1) return;
    auto ticket = find(tickets, &TicketInfo::Id, id);
    if (!ticket) {
        ticket = make<TicketInfo>();
        ticket->Id = id;
        ticket->State = TicketState::None;
        tickets.add(ticket);
    }
    ticket->Amount += amount;
    ticket->IsNew = true;
}

void addAmmo(GetAccountResponseData& account, int weapon, int amount) {
    auto owned = find(account.WeaponInfos, &WeaponInfo::WeaponID, weapon);
    // Rockets go to the weapon only where its map already has an entry for them, which is then
    // changed through this pointer.
    int* rockets = owned && owned->AmmoAmount ? owned->AmmoAmount.find(int(AmmoType::Rocket)) : nullptr;
    if (rockets) {
        *rockets += amount;
        return;
    }
    auto& kept = account.AccountInfo->AmmoAmount;
    if (!kept) kept = Map<int, int>::empty();
    kept.set(weapon, kept.get(weapon) + amount);
}

List<int> ammoTargets(const GameConfig& config, const GetAccountResponseData& account, int item) {
    constexpr int Secondary = -1, Tertiary = -2, LauncherInHand = -4;  // -3: any launcher
    auto& classes = config.WeaponTypeConfig;
    if (item > Secondary || item < LauncherInHand || !classes) return {item};
    // Both -3 and -4 take the launcher list here; -4 is narrowed below to the equipped launcher,
    // if there is one.
    List<int> ids = item == Secondary  ? classes->Secondaries
                    : item == Tertiary ? classes->Tertiaries
                                       : classes->DunecrestSecondaries;
    if (item == LauncherInHand && ids && account.WeaponInfos)
        for (auto& weapon : account.WeaponInfos)
            if (weapon->WeaponState == WeaponState::Equipped && ids.contains(weapon->WeaponID))
                return {weapon->WeaponID};
    // A class without weapons gives back the item itself, so the result is never empty.
    return count(ids) ? ids : List<int>{item};
}

// Gold counts only where the cash price is 0. The sign of the quantity is dropped: a price of 200
// and a quantity of -3 give 600.
template <class T> static Ref<RewardItem> priceOf(const Ref<T>& item, int quantity) {
    if (!item) return nullptr;
    int price = item->CashPrice ? item->CashPrice : item->GoldPrice;
    auto currency = item->CashPrice ? CurrencyId::Cash : CurrencyId::Gold;
    return make<RewardItem>(RewardType::Currency, int(currency), price, price, price * std::abs(quantity));
}

Ref<RewardItem> inPlaceOf(const GameConfig& config, const RewardItem& gear) {
    Ref<RewardItem> price;
    if (gear.RewardType == RewardType::Weapon)
        price = priceOf(find(config.Weapons, &Weapon::Id, gear.ItemId), gear.Quantity);
    if (gear.RewardType == RewardType::Turret)
        price = priceOf(find(config.Turrets, &Turret::Id, gear.ItemId), gear.Quantity);
    if (price) price->Number = gear.Number;  // it is the same grant
    return price;
}

// A granted level above the current one starts from 0: going from 12 to 15 adds the rewards of 13,
// 14 and 15. Otherwise the old experience stays and ten levels are added, for 15 those of 6 to 15.
// Levels without a configured reward add nothing.
int experienceWith(const GameConfig& config, int level, int experience, int granted) {
    int from = level + 1;
    if (level < granted)
        experience = 0;
    else
        from = granted - 9;
    for (int n = from; n <= granted; ++n)
        if (auto reward = find(config.LevelUpRewards, &LevelUpReward::Level, n)) experience += reward->Exp;
    return experience;
}

}
