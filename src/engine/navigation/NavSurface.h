#pragma once
#include "engine/scene/SceneObject.h"

namespace engine {

// Makes a scene walkable: bakes the mesh from all colliders of static objects, in its first frame or when it
// is asked for before. What was baked once is kept on the disk. While none runs there is no mesh.
class NavSurface : public Component {
    COMPONENT(NavSurface, Component);
    FIELD_WITH(layers, ~0, int);   // a bit for each that counts
    FIELD_WITH(height, 2, float);  // of those who walk on it, as the next ones
    FIELD_WITH(radius, 0.5f, float);
    FIELD_WITH(climb, 0.4f, float);
    FIELD_WITH(slope, 45, float);
    FIELD_WITH(lowest, -1000, float);  // what lies deeper is left out: the floor of the sea
    FIELD(size, Vec2);  // along x and z, around its object; what lies outside is left out. 0: no bounds

public:
    void onActivated() override;
    void onFirstFrame() override;
    void onDeactivated() override;
};

// Cuts a hole into the mesh while it runs. The agent of the same unit would stand in it: never both at once.
class NavObstacle : public Component, private PlacementWatcher {
    COMPONENT(NavObstacle, Component);
    FIELD(center, Vec3);
    FIELD_WITH(size, 1, Vec3);
    FIELD(round, bool);

public:
    void onActivated() override;
    void onDeactivated() override;

private:
    friend class NavWorld;
    void placeChanged() override;
    int number_ = -1;
    bool moved_ = false;
};

}
