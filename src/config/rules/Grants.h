#pragma once
#include "config/model/Enumerations.h"
#include "core/List.h"
#include "core/Object.h"
#include "game.h"

// Items that a player is handed. The server hands them out, and the game does the same to its own copy of the
// account.
namespace game {

struct GameConfig;
struct GetAccountResponseData;
struct RewardItem;
struct TicketInfo;

// Boosters and tickets of a kind that the player lacks so far begin with this amount.
void addBooster(GetAccountResponseData& account, BoosterType kind, int amount);
void addTicket(List<Ref<TicketInfo>>& tickets, int id, int amount);

// Rounds go into the rockets of that weapon; where it is not owned, or takes none, they are kept for it.
void addAmmo(GetAccountResponseData& account, int weapon, int amount);
// The weapons that such rounds may be for: negative items stand for any of a class. One that is equipped
// comes alone.
List<int> ammoTargets(const GameConfig& config, const GetAccountResponseData& account, int item);

// What a player gets in place of a weapon or turret that he has already, which is told by a quantity of 0 or
// less: its price in cash, or in gold where it is sold for nothing else. Null for other rewards.
Ref<RewardItem> inPlaceOf(const GameConfig& config, const RewardItem& gear);

// Levels are granted as the experience that leads to them.
int experienceWith(const GameConfig& config, int level, int experience, int granted);

}
