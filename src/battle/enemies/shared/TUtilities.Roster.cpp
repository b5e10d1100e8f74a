/*
 * Expands a unit's cargo into flat lists of troops and picks the point of its house where a unit
 * should go. A destination is sought first among the points that none of the listed units holds,
 * then by a random draw. The choice is stored in the unit's HousePosIndex, which the next search
 * reads as taken, so calls made one after another spread the units out.
 */
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "framework/util/Extensions.h"
#include "framework/util/TMK_Helper.h"

namespace game::TUtilities {

// Whole waves follow one another: an Amount of 2 with entries A and B of WeightCount 3 and 1 adds
// A A A B A A A B.
static void AddUnitsOf(const CarryAttribute& item, const List<Ref<BotSpawnConfig>>& units) {
    if (!item.BotStatConfig) return;
    for (int wave = 0; wave < item.Amount; ++wave)
        for (auto& entry : item.BotStatConfig)
            for (int i = 0; i < entry->WeightCount; ++i) units.add(entry);
}

static List<Ref<CarryAttribute>> CargoOf(const Ref<BotNetwork>& unit) {
    return unit && unit->Stats() ? unit->Stats()->CarryAttributes : nullptr;
}

List<Ref<BotSpawnConfig>>
GetListBotSpawnConfigCarryAttributes(const List<Ref<CarryAttribute>>& carryAttributes) {
    auto units = List<Ref<BotSpawnConfig>>::empty();
    if (carryAttributes)
        for (auto& item : carryAttributes) AddUnitsOf(*item, units);
    return units;
}

List<Ref<BotSpawnConfig>> GetListBotInCarryAttributesItem(const Ref<BotNetwork>& botNet, int itemIndex,
                                                          List<Ref<CarryAttribute>>& carryAttributes) {
    auto units = List<Ref<BotSpawnConfig>>::empty();
    auto cargo = CargoOf(botNet);
    if (!cargo || cargo.isEmpty()) return units;
    // The caller's list is replaced before the index is tested, so an itemIndex out of bounds
    // still hands over the copy, with no units. An empty cargo leaves that list untouched.
    carryAttributes = TMK_Helper::Clone(cargo);
    if (TMK_Helper::InBounds(itemIndex, carryAttributes.size()))
        AddUnitsOf(*carryAttributes[itemIndex], units);
    return units;
}

List<int> GetListBotIDOnCarryAttributes(const Ref<BotNetwork>& botNet) {
    auto ids = List<int>::empty();
    for (auto& entry : GetListBotSpawnConfigCarryAttributes(CargoOf(botNet))) ids.add(entry->StatId);
    return ids;
}

// With fewer than two entries the current index comes back as it is, even if it is no valid one.
// The 20 draws bound the loop: with two entries the old index survives about once in a million
// calls.
int FindIndex(int CurrentIndex, int ListCount) {
    int index = CurrentIndex;
    for (int draws = 0; ListCount > 1 && index == CurrentIndex && draws < 20; ++draws)
        index = random().range(0, ListCount);
    return index;
}

// The first point of the house that none of these units holds; none when the house is too crowded to tell.
static std::optional<int> FreePoint(const MapHouse& house, const List<Ref<BotNetwork>>& units,
                                    float percentFill) {
    std::vector<int> taken;
    for (auto& unit : units)
        if (unit->House && unit->House->HouseIndex == house.HouseIndex) taken.push_back(unit->HousePosIndex);
    int points = house.BotDestinations.size();
    // Ten points at 0.7 allow seven holders; with an eighth the search gives up. The asking unit
    // counts too if it is in the list, so its own point is passed over.
    if (float(taken.size()) > std::ceil(float(points) * percentFill)) return std::nullopt;
    for (int i = 0; i < points; ++i)
        if (std::ranges::find(taken, i) == taken.end()) return i;
    return std::nullopt;
}

Vec3 GetBotDestinations(const Ref<BotNetwork>& botNet, const EventHandler& GetAllBotType, int maxBotSameType,
                        float percentFill, bool mayStay) {
    auto& house = botNet->House;
    if (!house || !house->BotDestinations || house->BotDestinations.isEmpty())
        return botNet->object()->position();
    int points = house->BotDestinations.size();
    auto units = GetAllBotType();
    std::optional<int> index;
    if (points < 2)
        index = 0;
    else if (units.size() != 1 && units.size() <= maxBotSameType)
        index = FreePoint(*house, units, percentFill);
    // Still empty when the unit is the only one listed, when more than maxBotSameType are listed,
    // or when FreePoint gave up.
    if (!index) index = mayStay ? random().range(0, points) : FindIndex(botNet->HousePosIndex, points);
    botNet->HousePosIndex = *index;
    return ToVector3(house->BotDestinations[botNet->HousePosIndex]);
}

Vec3 GetBotDestinations(const Ref<BotNetwork>& botNet, bool mayStay) {
    auto alike = [type = botNet->Stats()->Type] {
        // Built anew at each call. Dead units are left out, so the points they held become free
        // again.
        auto units = List<Ref<BotNetwork>>::empty();
        for (auto& unit : BotManager::Instance()->Bots)
            if (unit && !unit->Dead && unit->Stats() && unit->Stats()->Type == type) units.add(unit);
        return units;
    };
    return GetBotDestinations(botNet, alike, 20, 0.7f, mayStay);
}

float GetCurrentPercentHP(const Ref<BotNetwork>& botNet) {
    return botNet ? float(botNet->Health) / float(botNet->Stats()->health) : 0;
}

void ForceKill(const Ref<BotNetwork>& botNet, bool showDamage) {
    if (botNet->Dead) return;
    botNet->Health = 10;
    botNet->BotTakeDamage(true, 1, 100, showDamage);
}

}

namespace game {

Ref<Vector3D> TCollection::GetRandom(const List<Ref<Vector3D>>& currentList) {
    return currentList && !currentList.isEmpty() ? TMK_Helper::PickRandom(currentList) : nullptr;
}

}
