/*
 * Turns tables of angle, distance and height ranges into points around the player.
 * GetCurrentMapPos picks the table for this battle, GetAirPlaneMovePos the entry for a kind of
 * position, and Around draws a random point from it.
 */
#include "battle/enemies/aircraft/AirPlaneMapMove.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/GameClient.h"
#include "config/model/Missions.h"
#include "core/RecordTables.h"
#include "state/ExtendedPlayerData.h"

namespace game {

RECORDS(airPositionRecords, AirPlaneMovePos, AirPlaneMapMove);

Vec3 AirPlaneMovePos::Around(const Ref<SceneObject>& target, bool right) const {
    float angle = PosAngle(), away = PosDistance(), height = PosHight();
    return TUtilities::GetPosAroundTarget(*target, right ? angle : -angle, away, height);
}

AirPlaneMovePos AirPlaneMapMove::GetAirPlaneMovePos(AirPlanePosType type) const {
    if (listPosMove)
        for (auto& position : listPosMove)
            if (position.PosType == type) return position;
    // A table may leave out kinds of position, or have no list at all.
    return TUtilities::GetDefaultAirPlaneMovePos(type);
}

bool TUtilities::IsCurrentMap(MapName map, TurretIndex turret) {
    auto client = GameClient::Instance();
    // The enum has Default at 0, so TurretPos0 is 1 and stands for the configured index 0.
    return client && client->myFightConfig && int(turret) - 1 == client->myFightConfig->TurretIndex &&
           player().MapName == Text(MapNameNames.nameOf(int(map)));
}

void TUtilities::GetCurrentMapPos(AirPlaneMapMove& currentMap, const List<AirPlaneMapMove>& tables) {
    if (!tables || tables.isEmpty()) return;
    currentMap = tables.first();
    for (auto& table : tables)
        if (IsCurrentMap(table.mapName, table.turretIndex)) currentMap = table;
}

AirPlaneMovePos TUtilities::GetDefaultAirPlaneMovePos(AirPlanePosType type) {
    // Both ends of these ranges are equal, so nothing is random here: 170 degrees, 1000 away, 50
    // up.
    if (type == AirPlanePosType::SupportOutPos) return {type, Vec2(170), Vec2(1000), Vec2(50)};
    return {type, type == AirPlanePosType::LeftRightPos ? Vec2(90, 9) : Vec2(0), Vec2(100), Vec2(35)};
}

}
