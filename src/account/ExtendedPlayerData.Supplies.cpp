/*
 * Keeps the battle's counts of kits and rounds in step with the account, and works out the bonuses
 * of equipped tickets. What is used comes off the local count at once and the server hears of it
 * through a future; what is granted by the server is added locally after its call has succeeded.
 * KitCount and rounds hand out pointers into the counts themselves, so a write through them
 * changes the player's state. Picked-up rounds are the exception: they are counted in ammoPickup
 * and stay local.
 */
#include "account/Common.h"
#include "config/model/Boosters.h"
#include "engine/thread/Future.h"

// What the player uses and finds in a battle, as the account learns of it.
namespace game {

// ---- kits, rounds and tickets in battle

bool ExtendedPlayerData::useKit(BoosterType kind, int amount) {
    int& count = *KitCount(kind);
    count -= amount;
    if (count < 0) return false;
    startFuture([kind] {
        return C_DataManager::UseBooster(kind);
    })->onSuccess([self = Ref<ExtendedPlayerData>(this)](Response<UseBoosterResponseData> response) {
        // Once set, the flag is left alone here, so a later response without a QuestNtf does not
        // clear it.
        if (!self->QuestDone) self->QuestDone = response && response->Data && response->Data->QuestNtf;
    });
    return true;
}

void ExtendedPlayerData::addKit(BoosterType kind, int amount, bool isBoss) {
    auto request = make<AddBoosterRequestData>();
    request->BoosterType = kind;
    request->Amount = amount;
    request->IsPVE = IsPVEMode();
    request->IsBoss = isBoss;
    startFuture([request] {
        return C_DataManager::AddBooster(request);
    })->onSuccess([self = Ref<ExtendedPlayerData>(this), kind, amount] { *self->KitCount(kind) += amount; });
}

bool ExtendedPlayerData::UseHealthKit(int amount) {
    // In the tutorial the answer is true before useKit is reached: no kit is taken and the server
    // is not told.
    return IsTutorialMode() || useKit(BoosterType::HealthKit, amount);
}
bool ExtendedPlayerData::UseBandageKit(int amount) { return useKit(BoosterType::Bandage, amount); }
bool ExtendedPlayerData::UseFinder(int amount) { return useKit(BoosterType::Finder, amount); }
bool ExtendedPlayerData::UsePiercing(int amount) { return useKit(BoosterType::Piercing, amount); }

void ExtendedPlayerData::AddHealthKit(int amount, bool isBoss) {
    if (!IsTutorialMode()) addKit(BoosterType::HealthKit, amount, isBoss);
}
void ExtendedPlayerData::AddBandageKit(int amount, bool isBoss) {
    addKit(BoosterType::Bandage, amount, isBoss);
}
void ExtendedPlayerData::AddFinder(int amount, bool isBoss) { addKit(BoosterType::Finder, amount, isBoss); }

int* ExtendedPlayerData::rounds(int weaponId, int ammoType) const {
    auto held = weapon(weaponId);
    return held && held->AmmoAmount ? held->AmmoAmount.find(ammoType) : nullptr;
}

void ExtendedPlayerData::AddAmmoLocal(int weaponId, int ammoType, int amount) {
    ammoPickup += amount;
    if (int* held = rounds(weaponId, ammoType)) *held += amount;
}

void ExtendedPlayerData::AddAmmo(int weaponId, int ammoType, int amount) {
    if (IsTutorialMode()) return;
    // The mode is read at the call and not when the future runs, by which time it may have
    // changed.
    startFuture([=, isPve = IsPVEMode()] {
        return C_DataManager::AddAmmo(weaponId, ammoType, amount, isPve);
    })->onSuccess([=, self = Ref<ExtendedPlayerData>(this)] {
        if (int* held = self->rounds(weaponId, ammoType)) *held += amount;
    });
}

// Rounds that were picked up go first. The server does not know them, but hears of the last.
bool ExtendedPlayerData::UseAmmo(int weaponId, int ammoType) {
    if (IsTutorialMode()) return true;
    int* held = rounds(weaponId, ammoType);
    if (!held || *held < 1) return false;
    --*held;
    if (ammoPickup > 0) --ammoPickup;
    // With 2 picked up, the first shot leaves ammoPickup at 1 and sends nothing. The second brings
    // it to 0 and is reported, as is each shot after it until more are picked up.
    if (ammoPickup == 0) startFuture([=] { return C_DataManager::UseAmmo(weaponId, ammoType); });
    return true;
}

void ExtendedPlayerData::AddTicket(int ticketId, int amount) {
    startFuture([=, isPve = IsPVEMode()] { return C_DataManager::AddTicket(ticketId, amount, isPve); });
}

void ExtendedPlayerData::CalculateBzkAmmo() {
    ammoPickup = 0;
    for (auto& weapon : orEmpty(WeaponDatas))
        if (weapon->AmmoAmount) {
            // UseAmmo and AddAmmo write into this map, so the weapon gets a copy; otherwise shots
            // would also come off the map that GetAmmoAmount returned.
            auto rounds = C_DataManager::GetAmmoAmount(weapon->WeaponId);
            weapon->AmmoAmount = rounds ? rounds.copy() : nullptr;
        }
}

// ---- bonuses of the equipped tickets

// Without tickets those of the last battle stay in force.
void ExtendedPlayerData::TakeTicketBonuses() {
    auto tickets = C_DataManager::GetTicketData();
    if (!tickets || !tickets->Data || !count(tickets->Data->TicketInfos)) return;
    // The loop below extends these, so they start afresh; otherwise the bonuses of an earlier call
    // would carry over into this one.
    sniperTicketAttribute = make<TicketAttribute>();
    dunecrestTicketAttribute = make<TicketAttribute>();
    auto& kinds = config().TicketTypeConfig;
    for (auto& owned : tickets->Data->TicketInfos) {
        if (!owned || owned->State != TicketState::Equipped || owned->Amount < 1) continue;
        auto ticket = find(config().Tickets, &Ticket::Id, owned->Id);
        if (ticket && ticket->TicketAttribute && kinds && orEmpty(kinds->Dunecrest).contains(owned->Id))
            dunecrestTicketAttribute->DunecrestExtend(*ticket->TicketAttribute);
    }
}

}
