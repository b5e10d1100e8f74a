/*
 * Chooses houses for units by crossing two sources: the map's lists, which ListOf fetches and
 * keeps, and the houses that BotManager reports as taken. The getters with a house index go
 * through Pick, which turns to freeOf when the index names nothing; the two GetClosestHouseSpawn
 * searches use freeOf too, but also weigh distance. Nothing is reserved here: a house counts as
 * taken only once BotManager says so, and two calls in a row may give the same one.
 */
#include "battle/map/SpawnManager.h"
#include "battle/session/BotManager.h"
#include "config/rules/Find.h"
#include "framework/util/Extensions.h"
#include "state/queries/Maps.h"

namespace game {

REGISTER_COMPONENT(SpawnManager);

using House = SpawnManager::House;
using Houses = SpawnManager::Houses;

// Null until a SpawnManager is created; a later one takes its place.
static Ref<SpawnManager> instance;

Ref<SpawnManager> SpawnManager::Instance() { return instance; }
void SpawnManager::onCreated() { instance = Ref(this); }

// Dereferences at once, so a BotManager must exist before a getter asks which houses are taken.
static BotManager& bots() { return *BotManager::Instance(); }

// Lists are looked up by their member pointer, so a kind goes to the configuration once and later
// calls get the list kept in lists_. A null list is not kept, and such a kind is asked for again
// at the next call.
Houses SpawnManager::ListOf(Kind kind) {
    for (auto& [known, houses] : lists_)
        if (known == kind) return houses;
    auto houses = ConfigDataHelper::housesOf(kind);
    if (houses) lists_.emplace_back(kind, houses);
    return houses;
}

// Null for a null or empty list. The draw relies on range leaving out its upper bound: 3 houses
// give 0, 1 or 2.
template <class T> static T anyOf(const List<T>& list) {
    return count(list) ? list[random().range(0, list.size())] : nullptr;
}

// A null taken list blocks nothing, and an unset moveType lets any house through. Null entries are
// dropped, so callers may dereference what they get. The result may be empty but not null, and it
// keeps the list's order, which makes free[0] the first free house.
static Houses freeOf(const Houses& houses, const Houses& taken, std::optional<int> moveType) {
    auto free = Houses::empty();
    for (auto& house : orEmpty(houses))
        if (house && !(taken && taken.contains(house)) && (!moveType || house->MoveType == *moveType))
            free.add(house);
    return free;
}

// An index that names a house wins outright: neither taken nor moveType is checked for it. With 4
// houses, 1 to 3 name one, while 0, 4 and negative numbers lead to the draw.
House SpawnManager::Pick(Kind kind, int houseIndex, const Houses& taken, std::optional<int> moveType) {
    auto houses = ListOf(kind);
    if (houseIndex > 0 && houseIndex < count(houses)) return houses[houseIndex];
    auto free = freeOf(houses, taken, moveType);
    // With nothing free the draw is over the whole list, where moveType no longer counts.
    return anyOf(free.isEmpty() ? houses : free);
}

// ---- soldiers

static constexpr float NearSqr = 50;

int SpawnManager::GetHouseAmount() { return count(ListOf(&MapConfig::PVEMapHouses)); }

// Keeps all houses within reach, not just the nearest, measured to their first spawn point. The
// limit is a squared distance and lies outside itself: with 50, a house 5 along one axis and 4
// along another is near (25 + 16 = 41), one 5 and 5 away is not. Entries must not be null, which
// freeOf ensures for the callers here.
Houses SpawnManager::ClosestHouse(const Houses& tars, Vec3 position, float bestDistSqr) {
    auto near = Houses::empty();
    for (auto& house : tars) {
        // Without a spawn point there is nothing to measure to, and SpawnPoints[0] needs one.
        if (!count(house->SpawnPoints)) continue;
        Vec3 way = ToVector3(house->SpawnPoints[0]) - position;
        if (glm::dot(way, way) < bestDistSqr) near.add(house);
    }
    return near;
}

// isDuplicate is written on each call: true when the map has the list but no house in it is free
// for this move type, false when one is free or there is no list.
House SpawnManager::GetClosestHouseSpawn(Vec3 position, int moveType, bool& isDuplicate) {
    auto houses = ListOf(&MapConfig::PVEMapHouses);
    auto free = freeOf(houses, bots().GetSoldierHouses(moveType), moveType);
    isDuplicate = houses && free.isEmpty();
    if (free.isEmpty()) return anyOf(houses);
    auto near = ClosestHouse(free, position, NearSqr);
    return near.isEmpty() ? free[0] : anyOf(near);
}

// Looks at houses of any move type and, unlike the overload above, does not draw among the near
// ones: the first near house in list order is taken.
House SpawnManager::GetClosestHouseSpawn(Vec3 position, bool& isDuplicate) {
    auto houses = ListOf(&MapConfig::PVEMapHouses);
    auto free = freeOf(houses, bots().GetSoldierHouses(), {});
    isDuplicate = houses && free.isEmpty();
    return free.isEmpty() ? anyOf(houses) : at(ClosestHouse(free, position, NearSqr), 0, free[0]);
}

House SpawnManager::GetMovePostionForFriendUnduplicate() {
    return Pick(&MapConfig::FriendPositions, 0, bots().GetFriendHouses());
}
House SpawnManager::GetMovePostionForFriend() { return anyOf(ListOf(&MapConfig::FriendPositions)); }

// Vec3(0) stands for no cover: either the map has no such house or the one drawn has no hide
// positions. There is no second draw.
Vec3 SpawnManager::GetRandomHidePointForFriend() {
    auto house = GetMovePostionForFriend();
    auto cover = house ? anyOf(house->HouseHidePositions) : nullptr;
    return cover ? ToVector3(cover->Hide) : Vec3(0);
}

// ---- any, free or not

House SpawnManager::GetFlyPostionForHelicopter() { return anyOf(ListOf(&MapConfig::FlyPositions)); }
House SpawnManager::GetHeliCarryPostion() { return anyOf(ListOf(&MapConfig::HeliPositions)); }
House SpawnManager::GetAirdropPostionForAircraft() { return anyOf(ListOf(&MapConfig::AirdropPositions)); }

House SpawnManager::GetDronePostion() {
    auto houses = ListOf(&MapConfig::DronePositions);
    if (!count(houses)) return nullptr;
    int index = random().range(0, houses.size());
    houses[index]->HouseIndex = index;
    return houses[index];
}

// BotManager is not asked. A spot repeats only once the shuffled list has been gone through: with
// 3 spots and 5 wanted, the indices run 0, 1, 2, 0, 1.
Houses SpawnManager::GetAirlinePostionForAircraftUnDuplicate(int numberHouseGet) {
    auto houses = ListOf(&MapConfig::AirlinePositions);
    if (!houses) return nullptr;
    auto order = Shuffled(houses), spots = Houses::empty();
    // The isEmpty test also keeps the remainder from dividing by zero.
    for (int i = 0; i < numberHouseGet && !order.isEmpty(); ++i) spots.add(order[i % order.size()]);
    return spots;
}

// ---- a free one of the unit's kind

House SpawnManager::GetTankPostionUnDuplicate(int moveType, int houseIndex) {
    return Pick(&MapConfig::TankPositions, houseIndex, bots().GetTankHouses(moveType), moveType);
}
House SpawnManager::GetMovePostionForVehicleUnDuplicate(int moveType, int houseIndex) {
    return Pick(&MapConfig::MovePositions, houseIndex, bots().GetVehicleHouses(moveType), moveType);
}
House SpawnManager::GetSwimPostionForBoatUnduplicate(int moveType, int houseIndex) {
    return Pick(&MapConfig::SwimPositions, houseIndex, bots().GetBoatHouses(moveType), moveType);
}
House SpawnManager::GetBoeingCarryPostionUnduplicate(int moveType, int houseIndex) {
    return Pick(&MapConfig::BoeingPositions, houseIndex, bots().GetBoeingCarryAnimatorHouses(), moveType);
}
// Both parameters are ints, so a call that swaps them still compiles and picks by the wrong
// number.
House SpawnManager::GetSuicidePositionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::SuicidePositions, houseIndex, bots().GetSuicideHouses(moveType), moveType);
}
House SpawnManager::GetTankDesantPostionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::DesantPositions, houseIndex, bots().GetTankDesantHouses(moveType), moveType);
}
House SpawnManager::GetSwimmingCarPostionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::SwimmingCarPosition, houseIndex, bots().GetSwimmingCarHouses(moveType), moveType);
}
House SpawnManager::GetFlamePostionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::FlamerPosition, houseIndex, bots().GetFlameHouses(moveType), moveType);
}
House SpawnManager::GetFlowFlamePostionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::FlameFlowPosition, houseIndex, bots().GetFlowFlameHouses(moveType), moveType);
}
House SpawnManager::GetThrowerFlamePostionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::FlameThrowerPosition, houseIndex, bots().GetThrowerFlameHouses(moveType),
                moveType);
}
House SpawnManager::GetBallFlamePostionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::FlameBallPosition, houseIndex, bots().GetBallFlameHouses(moveType), moveType);
}
House SpawnManager::GetSpecialFlamePostionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::FlameSpecialPosition, houseIndex, bots().GetSpecialFlameHouses(moveType),
                moveType);
}
House SpawnManager::GetHeavyPositionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::HeavyPositions, houseIndex, bots().GetHeavyHouses(moveType), moveType);
}
House SpawnManager::GetArmorRocketPositionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::ArmorRocketPositions, houseIndex, bots().GetArmorRocketHouses(moveType),
                moveType);
}
House SpawnManager::GetJeepCarPositionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::JeepCarPositions, houseIndex, bots().GetJeepCarHouses(moveType), moveType);
}
House SpawnManager::GetBTRPPositionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::BTRPositions, houseIndex, bots().GetBTRHouses(moveType), moveType);
}
House SpawnManager::GetStuGIVPPositionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::StuGIVPPositions, houseIndex, bots().GetStuGIVPHouses(moveType), moveType);
}
House SpawnManager::GetVehicleBossPosititionUnDuplicate(int houseIndex, int moveType) {
    return Pick(&MapConfig::VehicleBossPosititions, houseIndex, bots().GetStuGIVPHouses(moveType), moveType);
}
// No move type is passed from here on, so a free house of any MoveType will do.
House SpawnManager::GetAirlinePostionForAircraft(int houseIndex) {
    return Pick(&MapConfig::AirlinePositions, houseIndex, bots().GetAircraftHouses());
}
House SpawnManager::GetAirplanePostionForAircraft(int houseIndex) {
    return Pick(&MapConfig::AirplaneStaticPosition, houseIndex, bots().GetAirplaneHouses());
}
House SpawnManager::GetStaticPostionUnDuplicate(int houseIndex) {
    return Pick(&MapConfig::StaticPositions, houseIndex, bots().GetStaticHouses());
}
House SpawnManager::GetStaticDropPostionUnDuplicate(int houseIndex) {
    return Pick(&MapConfig::StaticParachutePosition, houseIndex, bots().GetStaticDropHouses());
}
House SpawnManager::GetHe111PostionUnDuplicate(int houseIndex) {
    return Pick(&MapConfig::FlyParachuteBombPositions, houseIndex, bots().GetHe111Houses());
}
House SpawnManager::GetBattleShipPositionUnDuplicate(int houseIndex) {
    return Pick(&MapConfig::BattleShipPositions, houseIndex, bots().GetBattleShipHouses());
}
House SpawnManager::GetHeliTransportPositionUnDuplicate(int houseIndex) {
    return Pick(&MapConfig::HeliTransportPositions, houseIndex, bots().GetHeliTransportHouses());
}
House SpawnManager::GetFlameTankPositionUnDuplicate(int houseIndex) {
    return Pick(&MapConfig::FlameTankPositions, houseIndex, bots().GetFlameTankHouses());
}

}
