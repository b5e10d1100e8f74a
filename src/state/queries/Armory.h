#pragma once
#include "config/model/Enumerations.h"
#include "state/ConfigDataHelper.h"

namespace game {

struct Armor;
struct Booster;
struct BuyMoreSupporterConfig;
struct Supporter;
struct Ticket;
struct Turret;

// Armour, turrets, supporters, boosters and tickets. What is missing is null.
namespace ConfigDataHelper {

List<Ref<Armor>> GetAllArmor();
Ref<Armor> GetArmorById(int id);
List<int> GetHeadArmors();
List<int> GetBodyArmors();
List<int> GetArmors();

List<Ref<Turret>> GetAllTurret();
List<int> GetAllTurretId();
Ref<Turret> GetTurretById(int id);

List<Ref<Supporter>> GetAllSupporter();
List<int> GetAllSupporterId();
Ref<Supporter> GetSupporterById(int id);
Ref<BuyMoreSupporterConfig> GetBuyMoreSupporterConfig();
// The gold price of more calls of a supporter in the defence mission with that number.
int GetGoldBuyMoreSupporter(BoosterType kind, int score);

List<Ref<Booster>> GetAllBooster();
Ref<Booster> GetBoosterById(int id);
Ref<Booster> GetBoosterByType(BoosterType kind);
List<BoosterType> GetBoosterSniper();
List<BoosterType> GetBoosterHunting();
bool IsHuntingBooster(const Ref<Booster>& booster);
bool IsHuntingBooster(BoosterType kind);

List<Ref<Ticket>> GetAllTicket();
Ref<Ticket> GetTicketById(int id);
List<int> GetTicketSniper();
List<int> GetTicketDunecrest();

}

}
