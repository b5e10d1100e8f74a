#pragma once
#include "core/Members.h"
#include "game.h"

namespace game {

struct DropItem;
struct HouseHidePosition;
struct LocalSpawnConfig;
struct MapHouse;
struct Vector2D;
struct Vector3D;

// One map, or one turret variant of it.
struct MapConfig : Record {
    MESSAGE(MapConfig);
    MEMBER(1, MapHouses, List<Ref<MapHouse>>);
    MEMBER(2, DropPositions, List<Ref<Vector3D>>);  // places of map pickups
    MEMBER(3, Name, Text);                          // scene name, lookup key, title term and icon name
    MEMBER(4, Enable, bool);                        // may be chosen
    MEMBER(5, LevelRequire, int32_t);               // account level that unlocks it
    MEMBER(6, Player, int32_t);                     // players per room
    MEMBER(7, Description, Text);                   // localisation term
    MEMBER(8, PVEMapHouses, List<Ref<MapHouse>>);   // houses from which enemy soldiers spawn
    MEMBER(9, FlyPositions, List<Ref<MapHouse>>);   // helicopters
    MEMBER(10, PVEMapHouses2, List<Ref<MapHouse>>);
    MEMBER(11, MovePositions, List<Ref<MapHouse>>);  // ground vehicles other than tanks
    MEMBER(12, MusicIndex, int32_t);
    MEMBER(13, LocalSpawnConfigs, List<Ref<LocalSpawnConfig>>);
    MEMBER(14, PVEMapHouses3, List<Ref<MapHouse>>);
    MEMBER(15, SwimPositions, List<Ref<MapHouse>>);     // boats
    MEMBER(16, AirlinePositions, List<Ref<MapHouse>>);  // flight lines of aircraft
    MEMBER(17, FriendPositions, List<Ref<MapHouse>>);   // friendly soldiers and their cover
    MEMBER(18, DronePositions, List<Ref<MapHouse>>);
    MEMBER(19, BoeingPositions, List<Ref<MapHouse>>);  // troop-carrying plane
    MEMBER(20, HeliPositions, List<Ref<MapHouse>>);    // troop-carrying helicopter
    MEMBER(21, DesantPositions, List<Ref<MapHouse>>);  // tanks that carry troops
    MEMBER(22, AirdropPositions, List<Ref<MapHouse>>);
    MEMBER(23, StaticPositions, List<Ref<MapHouse>>);  // static objects
    MEMBER(24, Scores, List<int32_t>);
    MEMBER(25, StartRequire, int32_t);                         // second unlock value, checked after the level
    MEMBER(26, AirplaneStaticPosition, List<Ref<MapHouse>>);   // enemy kind "airplane"
    MEMBER(27, StaticParachutePosition, List<Ref<MapHouse>>);  // static drop objects
    MEMBER(28, SwimmingCarPosition, List<Ref<MapHouse>>);      // amphibious cars
    MEMBER(29, TurretIndex, int32_t);                          // which turret variant this is
    MEMBER(30, TurretAmount, int32_t);                         // number of turret variants of the map
    MEMBER(31, FlamerPosition, List<Ref<MapHouse>>);
    MEMBER(32, FlameFlowPosition, List<Ref<MapHouse>>);
    MEMBER(33, FlameThrowerPosition, List<Ref<MapHouse>>);
    MEMBER(34, FlameBallPosition, List<Ref<MapHouse>>);
    MEMBER(35, FlameSpecialPosition, List<Ref<MapHouse>>);
    MEMBER(36, FlyParachuteBombPositions, List<Ref<MapHouse>>);  // bomber that drops parachute bombs
    MEMBER(37, HeavyPositions, List<Ref<MapHouse>>);
    MEMBER(38, TankPositions, List<Ref<MapHouse>>);
    MEMBER(39, BattleShipPositions, List<Ref<MapHouse>>);
    MEMBER(40, ArmorRocketPositions, List<Ref<MapHouse>>);
    MEMBER(41, HeliTransportPositions, List<Ref<MapHouse>>);
    MEMBER(42, FlameTankPositions, List<Ref<MapHouse>>);
    MEMBER(43, JeepCarPositions, List<Ref<MapHouse>>);
    MEMBER(44, SuicidePositions, List<Ref<MapHouse>>);  // suicide attackers
    MEMBER(45, BTRPositions, List<Ref<MapHouse>>);      // armoured carrier
    MEMBER(46, StuGIVPPositions, List<Ref<MapHouse>>);  // assault gun
    MEMBER(47, VehicleBossPosititions, List<Ref<MapHouse>>);
};

// Place where enemies spawn, move and hide.
struct MapHouse : Record {
    MESSAGE(MapHouse);
    MEMBER(1, SpawnPoints, List<Ref<Vector3D>>);                  // where its units appear
    MEMBER(2, BotDestinations, List<Ref<Vector3D>>);              // waypoints of its units
    MEMBER(3, HouseHidePositions, List<Ref<HouseHidePosition>>);  // cover points
    MEMBER(4, BotHouse, bool);
    MEMBER(5, AttackPoint, Ref<Vector3D>);          // where its units head for, and where troops land
    MEMBER(6, LookPositions, List<Ref<Vector3D>>);  // where its shooters aim without a target
    MEMBER(7, BazokaHouse, bool);
    MEMBER(8, MoveType, int32_t);  // kind of unit that it serves, as in EnemyStats
    MEMBER(9, PlayerHouse, bool);
    MEMBER(10, HouseIndex, int32_t);  // number within its list
};

// One cover point.
struct HouseHidePosition : Record {
    MESSAGE(HouseHidePosition);
    MEMBER(1, Hide, Ref<Vector3D>);
    MEMBER(2, LookPositions, List<Ref<Vector3D>>);  // points watched from it
};

// Houses without a map.
struct MapHouseConfig : Record {
    MESSAGE(MapHouseConfig);
    MEMBER(1, MapHouses, List<Ref<MapHouse>>);
};

// Places of item drops.
struct ItemDropPositionConfig : Record {
    MESSAGE(ItemDropPositionConfig);
    MEMBER(1, Positions, List<Ref<Vector3D>>);
};

// Spawn place with a rotation about the x axis.
struct LocalSpawnConfig : Record {
    MESSAGE(LocalSpawnConfig);
    MEMBER(1, HouseIndex, int32_t);
    MEMBER(2, Position, Ref<Vector3D>);
    MEMBER(3, RatationX, float);
};

// Spawn point with a kind.
struct SpawnPointType : Record {
    MESSAGE(SpawnPointType);
    MEMBER(1, Posstion, Ref<Vector3D>);
    MEMBER(2, Type, uint8_t);
};

// Spawn rule; held by no record.
struct SpawnConfig : Record {
    MESSAGE(SpawnConfig);
    MEMBER(1, AIIds, Array<int32_t>);
    MEMBER(2, TownIds, Array<int32_t>);
    MEMBER(3, Time, int32_t);
    MEMBER(4, Min, int32_t);
    MEMBER(5, Max, int32_t);
};

// Who has invaded a house; held by no record.
struct D_MapHouse : Record {
    MESSAGE(D_MapHouse);
    MEMBER(1, HouseId, int32_t);
    MEMBER(2, InvaderId, int32_t);
    MEMBER(3, InvaderIsPlayer, bool);
};

// Rule for pickups scattered over a map.
struct MapBoosterDrop : Record {
    MESSAGE(MapBoosterDrop);
    MEMBER(1, ItemCount, int32_t);      // items that one refresh drops in all
    MEMBER(2, RefreshCooldown, float);  // seconds between refreshes
    MEMBER(3, WeightRandom, bool);      // recompute each item's Count from the weights at every refresh
    MEMBER(4, DropItems, Array<Ref<DropItem>>);
    MEMBER(5, Range, Ref<Vector2D>);
};

// One kind of pickup in a drop table.
struct DropItem : Record {
    MESSAGE(DropItem);
    MEMBER(1, Name, Text);              // object template and item pack
    MEMBER(2, Count, int32_t);          // how many one refresh drops
    MEMBER(3, Weight, int32_t);         // for WeightRandom; also counts the drops of pack items
    MEMBER(4, Amount, int32_t);         // quantity that one pickup gives
    MEMBER(5, NoDrop, bool);            // skipped; set once Weight reaches Max
    MEMBER_WITH(6, Chance, -1, float);  // current drop chance of a pack item; -1 not yet set
    MEMBER(7, Max, int32_t);            // most pack items in one battle
    MEMBER(8, LevelMin, int32_t);
    MEMBER(9, LevelMax, int32_t);
};

// A supply package that may drop.
struct PackageDropConfig : Record {
    MESSAGE(PackageDropConfig);
    MEMBER(1, StartTime, int32_t);               // value of the match clock that triggers it
    MEMBER(2, Death, int32_t);                   // player modes: least deaths of the local player
    MEMBER(3, Score, int32_t);                   // environment modes: drops only below this battle score
    MEMBER(4, DropRate, float);                  // player modes: chance in percent
    MEMBER(5, HideTime, int32_t);                // seconds that a dropped item stays
    MEMBER(6, DropItems, Array<Ref<DropItem>>);  // content; Name and Amount of each count
};

}
