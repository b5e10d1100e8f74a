/*
 * Tells the NavWorld what to bake and where holes belong. Activating a surface or moving an
 * obstacle only leaves a note there, and NavWorld::mesh() acts on it when next asked.
 */
#include "engine/navigation/NavSurface.h"
#include "engine/navigation/NavWorld.h"

namespace engine {

REGISTER_COMPONENT(NavSurface);
REGISTER_COMPONENT(NavObstacle);

void NavSurface::onActivated() {
    auto& world = NavWorld::get();
    world.surface_ = this;
    world.baked_ = false;
}
void NavSurface::onFirstFrame() { NavWorld::get().mesh(); }
void NavSurface::onDeactivated() {
    auto& world = NavWorld::get();
    // Another surface has taken over since, and the mesh is now its own.
    if (world.surface_ != this) return;
    world.surface_ = nullptr;
    world.mesh_.clear();
}

void NavObstacle::onActivated() {
    object()->watchPlacement(*this);
    placeChanged();
}
void NavObstacle::onDeactivated() {
    object()->unwatchPlacement(*this);
    auto& world = NavWorld::get();
    // Otherwise mesh() would still place it.
    std::erase(world.moved_, this);
    moved_ = false;
    if (number_ >= 0) world.mesh_.removeBlock(std::exchange(number_, -1));
}
void NavObstacle::placeChanged() {
    if (!std::exchange(moved_, true)) NavWorld::get().moved_.push_back(this);
}

}
