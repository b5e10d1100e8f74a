#pragma once
#include "core/Members.h"

namespace game {

// What an enemy is to the battle: where it may appear, how it moves and fights, and what its kill counts as.
ENUM(EnemyType, int32_t,
     // Soldiers, who fight from houses: with bullets, grenades, a script of their own, or rockets.
     Rifleman = 0, Grenadier = 1, Specialist = 2, Rocketeer = 3,
     // Soldiers with a flame, each in another way; the fourth lobs balls of fire.
     // The heavy one has a launcher.
     Flamer = 24, FlowFlamer = 25, ThrowerFlamer = 26, BallFlamer = 27, SpecialFlamer = 28, Heavy = 30,
     // They make for the player and blow themselves up. Squads come from the places of the last.
     Runner = 10, HeavyRunner = 31, CarBomb = 42,
     // Vehicles that drive from stop to stop. All but the first two have places of their own.
     Car = 4, GunCar = 11, Tank = 5, MissileTruck = 34, FlameTank = 38, AssaultGun = 44, HeavyCar = 45,
     // They let soldiers out first.
     Jeep = 39, TroopCarrier = 41, SwimmingCar = 23,
     // They bring troops or loads and may leave alive, so no round waits for them. The last is a train.
     Boat = 8, TroopTank = 18, AirLifter = 16, Airliner = 21, RopeHelicopter = 17, TransportHelicopter = 37,
     TroopHelicopter = 43, PassesThrough = 12,
     // Warships, which lob salvos or fire straight.
     RocketBoat = 32, Gunboat = 33,
     // Aircraft that attack. The third helicopter is flown by its clips. When few are left, a Plane gets no
     // marker: so what a round waits for is a StrikePlane or a Bomber.
     GunHelicopter = 6, RocketHelicopter = 7, ClipHelicopter = 15, Drone = 14, Plane = 9, StrikePlane = 40,
     Bomber = 29,
     // Things: supplies for the player, and what stands where it is or where it fell.
     AirDrop = 19, StaticObject = 20, DroppedObject = 22,
     // Their kills count for nothing; the last is who belongs to a unit that is one kill as a whole.
     Rocket = 35, ParachuteBomb = 36, Uncounted = 999);

}
