/*
 * Turns the scene objects that mark a house into a plain MapHouse record. Points become lists of
 * vectors by way of surveyed, which applies one measure, position or turn, to each object in
 * order. Flags and MoveType are copied as they are, and the index comes from the caller.
 */
#include "battle/map/MapHousePosition.h"
#include "config/model/Maps.h"
#include "framework/util/Extensions.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(MapHousePosition);

static List<Ref<Vector3D>> surveyed(const List<Ref<SceneObject>>& points,
                                    Vec3 (SceneObject::*measure)() const) {
    if (!points) return nullptr;
    auto records = List<Ref<Vector3D>>::empty(points.size());
    for (auto& point : points) records.add(ToVector3D((point.get()->*measure)()));
    return records;
}

Ref<MapHouse> ToMapHouse(const MapHousePosition& t, int houseIndex) {
    auto house = make<MapHouse>();
    house->SpawnPoints = surveyed(t.SpawnPoints, &SceneObject::position);
    // The same points are measured a second time, so entry 2 here is the turn that belongs to
    // entry 2 of SpawnPoints. These are angles, while the LookPositions of a hiding place are
    // positions.
    house->LookPositions = surveyed(t.SpawnPoints, &SceneObject::localEulerAngles);
    // No list, and not an empty one, where there are no points.
    if (t.BotDestinations && !t.BotDestinations.isEmpty())
        house->BotDestinations = surveyed(t.BotDestinations, &SceneObject::position);
    if (t.HidePoints && !t.HidePoints.isEmpty()) {
        house->HouseHidePositions = List<Ref<HouseHidePosition>>::empty();
        for (auto& point : t.HidePoints) {
            auto hide = make<HouseHidePosition>();
            hide->Hide = ToVector3D(point->position());
            hide->LookPositions = surveyed(GetChildren(*point), &SceneObject::position);
            house->HouseHidePositions.add(hide);
        }
    }
    if (t.AttackPoint) house->AttackPoint = ToVector3D(t.AttackPoint->position());
    house->BotHouse = t.BotHouse;
    house->BazokaHouse = t.BazokaHouse;
    house->PlayerHouse = t.PlayerHouse;
    house->MoveType = t.MoveType;
    house->HouseIndex = houseIndex;
    return house;
}

}
