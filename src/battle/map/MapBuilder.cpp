/*
 * Follows the camera over a grid of tiles. When the camera enters another tile, MoveTo drops the
 * tiles that are now too far away and starts a Load for each missing one within the map. Templates
 * stay in templates_, so a tile that is needed again is only instantiated, not loaded.
 */
#include "battle/map/MapBuilder.h"
#include "engine/assets/Assets.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(MapBuilder);

Ref<MapBuilder> MapBuilder::Instance() {
    static Ref<MapBuilder> instance;
    if (!instance) instance = world().find<MapBuilder>();
    return instance;
}

void MapBuilder::onFrame() {
    if (auto camera = CameraTranform ? nullptr : Camera::main()) CameraTranform = Ref(camera->object());
    if (!CameraTranform) return;
    if (Index index = GetIndexByPosition(CameraTranform->position()); index != current_) MoveTo(index);
}

void MapBuilder::MoveTo(Index middle) {
    bool hasMoved = std::exchange(current_, middle).has_value();
    if (ViewAmount != 3 && ViewAmount != 5) return;
    // The square reaches 2 tiles from the middle for a ViewAmount of 5, and 1 tile for 3. With 5
    // and the middle at (4, 4), a tile at (7, 4) is 3 away and leaves.
    int reach = ViewAmount / 2;
    std::erase_if(tiles_, [&](Tile& tile) {
        bool leaves = glm::any(glm::greaterThan(glm::abs(tile.index - middle), Index(reach)));
        if (leaves && tile.object) destroy(tile.object);
        return leaves;
    });
    for (int x : {-2, -1, 2, 1, 0})
        for (int z = reach; z >= -reach && std::abs(x) <= reach; --z) {
            Index index = middle + Index(x, z);
            if (std::min(index.x, index.y) < 0 || std::max(index.x, index.y) >= MaxTile || TileAt(index))
                continue;
            // Entered before the loading starts, because Load looks its tile up here and drops the
            // result if the entry has gone.
            tiles_.push_back({index, nullptr});
            startRoutine(Load(index));
        }
    if (hasMoved) Assets::get().sweep();
}

MapBuilder::Tile* MapBuilder::TileAt(Index index) {
    auto found = std::ranges::find(tiles_, index, &Tile::index);
    return found == tiles_.end() ? nullptr : &*found;
}

Routine MapBuilder::Load(Index index) {
    Text name("Plane" + std::to_string(index.x) + "_" + std::to_string(index.y));
    auto original = templates_.get(name, nullptr);
    if (!original) {
        auto loading = resources().loadLater<SceneObject>("Maps/" + MapType.str() + "/" + name.str());
        co_await until([loading] { return loading->isDone(); });
        original = loading->asset<SceneObject>();
        if (original) templates_.set(name, original);
    }
    // The camera may have gone on meanwhile, or come back.
    if (auto* tile = TileAt(index); original && tile && !tile->object) {
        tile->object =
            world().instantiate(original, nullptr, {.position = GetPositionByIndex(index.x, index.y)});
        tile->object->setName(name);
    }
    // The flag is touched only for the camera's tile, so a neighbour that finishes first does not
    // use up the one message.
    if (index == current_ && !std::exchange(firstLoaded_, true)) OnMapLoaded->Publish();
}

}
