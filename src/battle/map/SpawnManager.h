#pragma once
#include "engine/scene/Component.h"
#include "game.h"

namespace game {

struct MapConfig;
struct MapHouse;

// Where a unit may stand: a house of the map's list for its kind. That is the one which its spawn entry
// names, or, for index 0 and one outside the list, a free one by chance, or any when all are taken. Null when
// the map has none. Houses are records of the configuration: do not change them.
class SpawnManager : public Component {
    COMPONENT(SpawnManager, Component);

public:
    using House = Ref<MapHouse>;
    using Houses = List<House>;

    static Ref<SpawnManager> Instance();
    void onCreated() override;

    // ---- soldiers take a free house close by, else the first free one
    int GetHouseAmount();
    House GetClosestHouseSpawn(Vec3 position, int moveType, bool& isDuplicate);
    House GetClosestHouseSpawn(Vec3 position, bool& isDuplicate);
    static Houses ClosestHouse(const Houses& tars, Vec3 position, float bestDistSqr);

    House GetMovePostionForFriendUnduplicate();
    House GetMovePostionForFriend();
    Vec3 GetRandomHidePointForFriend();

    // ---- any, free or not
    House GetFlyPostionForHelicopter();
    House GetDronePostion();
    House GetHeliCarryPostion();
    House GetAirdropPostionForAircraft();
    Houses GetAirlinePostionForAircraftUnDuplicate(int numberHouseGet);  // landing spots

    // ---- mind the order: these four take the move type first
    House GetTankPostionUnDuplicate(int moveType, int houseIndex);
    House GetMovePostionForVehicleUnDuplicate(int moveType, int houseIndex);
    House GetSwimPostionForBoatUnduplicate(int moveType, int houseIndex);
    House GetBoeingCarryPostionUnduplicate(int moveType, int houseIndex);

    House GetSuicidePositionUnDuplicate(int houseIndex, int moveType);
    House GetTankDesantPostionUnDuplicate(int houseIndex, int moveType);
    House GetSwimmingCarPostionUnDuplicate(int houseIndex, int moveType);
    House GetFlamePostionUnDuplicate(int houseIndex, int moveType);
    House GetFlowFlamePostionUnDuplicate(int houseIndex, int moveType);
    House GetThrowerFlamePostionUnDuplicate(int houseIndex, int moveType);
    House GetBallFlamePostionUnDuplicate(int houseIndex, int moveType);
    House GetSpecialFlamePostionUnDuplicate(int houseIndex, int moveType);
    House GetHeavyPositionUnDuplicate(int houseIndex, int moveType);
    House GetArmorRocketPositionUnDuplicate(int houseIndex, int moveType);
    House GetJeepCarPositionUnDuplicate(int houseIndex, int moveType);
    House GetBTRPPositionUnDuplicate(int houseIndex, int moveType);
    House GetStuGIVPPositionUnDuplicate(int houseIndex, int moveType);
    House GetVehicleBossPosititionUnDuplicate(int houseIndex, int moveType);

    House GetAirlinePostionForAircraft(int houseIndex);
    House GetAirplanePostionForAircraft(int houseIndex);
    House GetStaticPostionUnDuplicate(int houseIndex);
    House GetStaticDropPostionUnDuplicate(int houseIndex);
    House GetHe111PostionUnDuplicate(int houseIndex);
    House GetBattleShipPositionUnDuplicate(int houseIndex);
    House GetHeliTransportPositionUnDuplicate(int houseIndex);
    House GetFlameTankPositionUnDuplicate(int houseIndex);

private:
    using Kind = Houses MapConfig::*;
    Houses ListOf(Kind kind);
    House Pick(Kind kind, int houseIndex, const Houses& taken, std::optional<int> moveType = {});

    std::vector<std::pair<Kind, Houses>> lists_;  // as the battle first saw them
};

}
