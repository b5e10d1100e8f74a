#pragma once
#include "config/model/Maps.h"
#include "state/ConfigDataHelper.h"

namespace game::ConfigDataHelper {

List<Ref<MapConfig>> GetAllMapConfig();
Ref<MapConfig> GetMapConfig(const Text& name);  // its first variant; null when there is none
bool IsOpenToPlayer(const MapConfig& map);      // by his level and his stars

// ---- the player's map. A map has a variant for each place of the turret, with positions of its own.
extern int TurretIndex;  // the variant of the battle
void SetTurretIndex(int index);
int GetTurretIndex();
// The variant; null when there is none, and an empty map without a configuration.
Ref<MapConfig> GetMapHouseConfig();

// Where units of one kind appear: empty without a variant, null where the variant has no such list.
using Houses = List<Ref<MapHouse>>;
Houses housesOf(Houses MapConfig::* kind);

// ---- not used by the game
int RandomTurretIndex();
inline Houses GetMapHouseWithModeConfig() { return housesOf(&MapConfig::PVEMapHouses); }
inline Houses GetPVEMapHouse2() { return housesOf(&MapConfig::PVEMapHouses2); }
inline Houses GetPVEMapHouse3() { return housesOf(&MapConfig::PVEMapHouses3); }
inline Houses GetFriendPosition() { return housesOf(&MapConfig::FriendPositions); }
inline Houses GetMovePosition() { return housesOf(&MapConfig::MovePositions); }
inline Houses GetTankPosition() { return housesOf(&MapConfig::TankPositions); }
inline Houses GetDronePosition() { return housesOf(&MapConfig::DronePositions); }
inline Houses GetFlyPosition() { return housesOf(&MapConfig::FlyPositions); }
inline Houses GetSwimPosition() { return housesOf(&MapConfig::SwimPositions); }
inline Houses GetAirlinePosition() { return housesOf(&MapConfig::AirlinePositions); }
inline Houses GetAirplanePosition() { return housesOf(&MapConfig::AirplaneStaticPosition); }
inline Houses GetAirdropPosition() { return housesOf(&MapConfig::AirdropPositions); }
inline Houses GetFlamePosition() { return housesOf(&MapConfig::FlamerPosition); }
inline Houses GetFlowFlamePosition() { return housesOf(&MapConfig::FlameFlowPosition); }
inline Houses GetThrowerFlamePosition() { return housesOf(&MapConfig::FlameThrowerPosition); }
inline Houses GetBallFlamePosition() { return housesOf(&MapConfig::FlameBallPosition); }
inline Houses GetSpecialFlamePosition() { return housesOf(&MapConfig::FlameSpecialPosition); }
inline Houses GetHe111Position() { return housesOf(&MapConfig::FlyParachuteBombPositions); }
inline Houses GetHeavyPosition() { return housesOf(&MapConfig::HeavyPositions); }
inline Houses GetBattleShipPosition() { return housesOf(&MapConfig::BattleShipPositions); }
inline Houses GetArmorRocketPosition() { return housesOf(&MapConfig::ArmorRocketPositions); }
inline Houses GetHeliTransportPosition() { return housesOf(&MapConfig::HeliTransportPositions); }
inline Houses GetFlameTankPosition() { return housesOf(&MapConfig::FlameTankPositions); }
inline Houses GetJeepCarPosition() { return housesOf(&MapConfig::JeepCarPositions); }
inline Houses GetBTRPosition() { return housesOf(&MapConfig::BTRPositions); }
inline Houses GetStuGIVPPosition() { return housesOf(&MapConfig::StuGIVPPositions); }
inline Houses GetVehicleBossPositition() { return housesOf(&MapConfig::VehicleBossPosititions); }
inline Houses GetSuicidePosition() { return housesOf(&MapConfig::SuicidePositions); }
inline Houses GetStaticPosition() { return housesOf(&MapConfig::StaticPositions); }
inline Houses GetStaticDropPosition() { return housesOf(&MapConfig::StaticParachutePosition); }
inline Houses GetSwimmingCarPosition() { return housesOf(&MapConfig::SwimmingCarPosition); }
inline Houses GetBoeingCarryPosition() { return housesOf(&MapConfig::BoeingPositions); }
inline Houses GetHeliCarryPosition() { return housesOf(&MapConfig::HeliPositions); }
inline Houses GetTankDesantPosition() { return housesOf(&MapConfig::DesantPositions); }

}
