#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"
#include "game.h"

namespace game {

// ---- not used by the game

// Keeps a square of tiles around the camera loaded: the templates "Maps/" + MapType + "/PlaneX_Z".
class MapBuilder : public Component {
    COMPONENT(MapBuilder, Component);
    FIELD(MapType, Text);
    OPTIONAL_FIELD(CameraTranform, Ref<SceneObject>);  // none: the main camera
    FIELD_WITH(Width, 100, float);                     // of a tile, in metres
    FIELD_WITH(MaxTile, 10, int);                      // tiles along each axis
    FIELD_WITH(ViewAmount, 5, int);                    // tiles along the square's side: 3 or 5

public:
    using Index = glm::ivec2;  // along x and z

    static Ref<MapBuilder> Instance();

    MESSAGE_FIELD(OnMapLoaded, TED_VoidMessage<>);  // once, when the camera's own tile is there

    Index GetIndexByPosition(Vec3 position) const { return Index(Vec2(position.x, position.z) / Width); }
    Vec3 GetPositionByIndex(int x, int y) const { return Vec3(x, 0, y) * Width; }

    void onFrame() override;

private:
    struct Tile {
        Index index;
        Ref<SceneObject> object;  // null while it loads, or where the map has none
    };
    void MoveTo(Index middle);
    Routine Load(Index index);
    Tile* TileAt(Index index);

    std::optional<Index> current_;
    std::vector<Tile> tiles_;
    Map<Text, Ref<SceneObject>> templates_ = Map<Text, Ref<SceneObject>>::empty();
    bool firstLoaded_ = false;
};

}
