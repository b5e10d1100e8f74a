/*
 * Finds armour, turrets, supporters, boosters and tickets in the loaded configuration. Each kind
 * has a getter for its whole list, and the lookups by id or type search that list. Lists of ids or
 * booster types are either built on each call or read from a separate type configuration.
 */
#include "state/queries/Armory.h"
#include "config/model/Armor.h"
#include "config/model/Boosters.h"
#include "config/model/GameConfig.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

// Keeps a missing list apart from an empty one: null gives null, while no items give an empty
// list. Entries are dereferenced unchecked, so the list must hold no null ones.
template <class T> static List<int> idsOf(const List<Ref<T>>& items) {
    if (!items) return nullptr;
    auto ids = List<int>::empty(items.size());
    for (auto& item : items) ids.add(item->Id);
    return ids;
}

List<Ref<Armor>> GetAllArmor() { return follow(data, &GameConfig::Armors); }
Ref<Armor> GetArmorById(int id) { return find(GetAllArmor(), &Armor::Id, id); }
// The armour list serves only as a condition here; the ids come from ArmorTypeConfig and are not
// checked against it. The same holds for the body and full lists.
List<int> GetHeadArmors() {
    return GetAllArmor() ? follow(data, &GameConfig::ArmorTypeConfig, &ArmorTypeConfig::Heads) : nullptr;
}
List<int> GetBodyArmors() {
    return GetAllArmor() ? follow(data, &GameConfig::ArmorTypeConfig, &ArmorTypeConfig::Bodys) : nullptr;
}
List<int> GetArmors() {
    return GetAllArmor() ? follow(data, &GameConfig::ArmorTypeConfig, &ArmorTypeConfig::All) : nullptr;
}

List<Ref<Turret>> GetAllTurret() { return follow(data, &GameConfig::Turrets); }
List<int> GetAllTurretId() { return idsOf(GetAllTurret()); }
Ref<Turret> GetTurretById(int id) { return find(GetAllTurret(), &Turret::Id, id); }

List<Ref<Supporter>> GetAllSupporter() { return follow(data, &GameConfig::Supporters); }
List<int> GetAllSupporterId() { return idsOf(GetAllSupporter()); }
Ref<Supporter> GetSupporterById(int id) { return find(GetAllSupporter(), &Supporter::Id, id); }
Ref<BuyMoreSupporterConfig> GetBuyMoreSupporterConfig() {
    return follow(data, &GameConfig::BuyMoreSupporterConfig);
}
// A price of 0 can mean that there is no configuration, so it does not prove that the purchase is
// free.
int GetGoldBuyMoreSupporter(BoosterType kind, int score) {
    auto prices = GetBuyMoreSupporterConfig();
    return prices ? moreSupporterPrice(*prices, kind, score) : 0;
}

// Builds a new list in configuration order and skips null entries. Unlike an id list it holds
// types, so look the results up with GetBoosterByType.
static List<BoosterType> shownAs(BoosterShowType place) {
    auto boosters = GetAllBooster();
    if (!boosters) return nullptr;
    auto kinds = List<BoosterType>::empty();
    for (auto& booster : boosters)
        if (booster && booster->BoosterShowType == place) kinds.add(booster->BoosterType);
    return kinds;
}
List<Ref<Booster>> GetAllBooster() { return follow(data, &GameConfig::Boosters); }
Ref<Booster> GetBoosterById(int id) { return find(GetAllBooster(), &Booster::Id, id); }
Ref<Booster> GetBoosterByType(BoosterType kind) { return find(GetAllBooster(), &Booster::BoosterType, kind); }
List<BoosterType> GetBoosterSniper() { return shownAs(BoosterShowType::Normal); }
List<BoosterType> GetBoosterHunting() { return shownAs(BoosterShowType::Hunting); }
bool IsHuntingBooster(const Ref<Booster>& booster) {
    return booster && IsHuntingBooster(booster->BoosterType);
}
// Relies on the hunting boosters lying side by side in the enumeration, both ends included. A new
// one must be placed between them. GetBoosterHunting goes by BoosterShowType instead, so the two
// can disagree if the configuration does not match the enumeration.
bool IsHuntingBooster(BoosterType kind) {
    return kind >= BoosterType::HBandage && kind <= BoosterType::Anesthetic;
}

List<Ref<Ticket>> GetAllTicket() { return follow(data, &GameConfig::Tickets); }
Ref<Ticket> GetTicketById(int id) { return find(GetAllTicket(), &Ticket::Id, id); }
List<int> GetTicketSniper() { return follow(data, &GameConfig::TicketTypeConfig, &TicketTypeConfig::Sniper); }
List<int> GetTicketDunecrest() {
    return follow(data, &GameConfig::TicketTypeConfig, &TicketTypeConfig::Dunecrest);
}

}
