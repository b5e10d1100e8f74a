/*
 * Works out what a ticket does from those of its effects that are not zero, picks prices by level
 * and adds the effects of one ticket to another's. Most of this runs over tables of member
 * pointers, so a new effect counts only where its table names it. A ticket without attributes
 * counts as having no effect.
 */
#include "config/model/Boosters.h"
#include "config/model/Ammunition.h"
#include "config/model/Bots.h"
#include "config/model/Thresholds.h"
#include "config/model/Upgrades.h"
#include "core/RecordTables.h"

namespace game {

RECORDS(boostersRecords, Booster, BoosterAttribute, Ticket, TicketAttribute, TicketTypeConfig);

// With prices from levels 1 and 10, level 9 still gets the first one.
Ref<BuyInfo> Booster::GetBuyInfoByLevel(int level) const { return lastUpTo(BuyInfoWithLevel, level); }
Ref<BuyInfo> Ticket::GetBuyInfoByLevel(int level) const { return lastUpTo(BuyInfoWithLevel, level); }

using Effects = std::initializer_list<float TicketAttribute::*>;

// The place of the first effect that is set, from 1; 0 for none. NaN counts as set.
static int firstSet(const Ref<TicketAttribute>& attribute, Effects effects) {
    int place = 0;
    if (attribute)
        for (auto effect : effects) {
            ++place;
            if ((*attribute).*effect != 0) return place;
        }
    return 0;
}

// Time is missing here because it is an integer, which a pointer to a float member cannot name;
// SniperExtend adds it separately.
constexpr float TicketAttribute::* sniperEffects[] = {
    &TicketAttribute::SpecialSpawnRate,    &TicketAttribute::AssassinSpawnRate,
    &TicketAttribute::UncannySpawnRate,    &TicketAttribute::SubSpawnRate,
    &TicketAttribute::AllSpawnRate,        &TicketAttribute::SpecialRewardScale,
    &TicketAttribute::AssassinRewardScale, &TicketAttribute::UncannyRewardScale,
    &TicketAttribute::SubRewardScale,      &TicketAttribute::AllRewardScale,
    &TicketAttribute::OccultSpawnRate,     &TicketAttribute::OccultRewardScale,
    &TicketAttribute::BigSpawnRate,        &TicketAttribute::BigRewardScale,
    &TicketAttribute::MainRewardScale};
// Shared by IsDunecrestTicket and DunecrestExtend; neither depends on the order.
constexpr Effects defenceEffects = {
    &TicketAttribute::MissileSpawnRate,  &TicketAttribute::HealSpawnRate,
    &TicketAttribute::MachineGunPowerup, &TicketAttribute::SupportGunPowerup,
    &TicketAttribute::DurabilityBonus,   &TicketAttribute::ArmorBonus,
    &TicketAttribute::RepairKit,         &TicketAttribute::InfantryCall,
    &TicketAttribute::HelicopterCall,    &TicketAttribute::NapalmCall,
    &TicketAttribute::AirDrop,           &TicketAttribute::ScaleAmmoSupportGun};

// The place in this list is the id returned, so the order must stay: RepairKit 1, InfantryCall 2,
// HelicopterCall 3, NapalmCall 4, AirDrop 5. A ticket with only NapalmCall and AirDrop set gives
// 4.
int Ticket::GetSupporterIdByTicket() const {
    return firstSet(TicketAttribute, {&game::TicketAttribute::RepairKit, &game::TicketAttribute::InfantryCall,
                                      &game::TicketAttribute::HelicopterCall,
                                      &game::TicketAttribute::NapalmCall, &game::TicketAttribute::AirDrop});
}
bool Ticket::IsDunecrestTicket() const { return firstSet(TicketAttribute, defenceEffects); }

// The scales of single kinds of boss, each with the count of that kind in a battle.
struct BossReward {
    int BossInfo::* count;
    float TicketAttribute::* scale;
};
constexpr BossReward bossRewards[] = {{&BossInfo::SpecialBoss, &TicketAttribute::SpecialRewardScale},
                                      {&BossInfo::AssassinBoss, &TicketAttribute::AssassinRewardScale},
                                      {&BossInfo::UncannyBoss, &TicketAttribute::UncannyRewardScale},
                                      {&BossInfo::SubBoss, &TicketAttribute::SubRewardScale},
                                      {&BossInfo::OccultBoss, &TicketAttribute::OccultRewardScale},
                                      {&BossInfo::BigBoss, &TicketAttribute::BigRewardScale},
                                      {&BossInfo::Boss, &TicketAttribute::MainRewardScale}};

bool Ticket::IsRewardTicket() const {
    if (!TicketAttribute) return false;
    // The main boss has a row for IsSpendTicket and is skipped here: a ticket with only
    // MainRewardScale set gives false, one with only AllRewardScale set gives true.
    for (auto& reward : bossRewards)
        if (reward.count != &BossInfo::Boss && (*TicketAttribute).*reward.scale != 0) return true;
    return TicketAttribute->AllRewardScale != 0;
}

bool Ticket::IsSpendTicket(const BossInfo& bossInfo) const {
    if (!TicketAttribute) return false;
    // Count and scale must match in the same row. A ticket with only BigRewardScale set gives
    // false for a battle with one SubBoss and no BigBoss, while AllRewardScale fits whichever kind
    // was present, the main boss included.
    for (auto& reward : bossRewards)
        if (bossInfo.*reward.count >= 1 &&
            ((*TicketAttribute).*reward.scale != 0 || TicketAttribute->AllRewardScale != 0))
            return true;
    return false;
}

void TicketAttribute::SniperExtend(const TicketAttribute& more) {
    // Plain sums without a cap: 0.25 and 0.5 give 0.75.
    for (auto effect : sniperEffects) this->*effect += more.*effect;
    Time += more.Time;
}
// Leaves the sniper effects and Time untouched, so a total over both modes needs both calls.
void TicketAttribute::DunecrestExtend(const TicketAttribute& more) {
    for (auto effect : defenceEffects) this->*effect += more.*effect;
}

}
