#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace game {

struct MapHouse;

// ---- not used by the game

// Marks a house of a battle map, from which maps are surveyed: ToMapHouse gives its record.
class MapHousePosition : public Component {
    COMPONENT(MapHousePosition, Component);
    FIELD_WITH(SpawnPoints, List<Ref<SceneObject>>::empty(),
               List<Ref<SceneObject>>);  // their turn is a look, too
    FIELD_WITH(BotDestinations, List<Ref<SceneObject>>::empty(), List<Ref<SceneObject>>);
    FIELD_WITH(HidePoints, List<Ref<SceneObject>>::empty(),
               List<Ref<SceneObject>>);  // look at their children
    FIELD(AttackPoint, Ref<SceneObject>);
    FIELD(BotHouse, bool);
    FIELD(BazokaHouse, bool);  // of rocket launchers
    FIELD(PlayerHouse, bool);
    FIELD(MoveType, int);
};

Ref<MapHouse> ToMapHouse(const MapHousePosition& t, int houseIndex);

}
