#pragma once
#include "engine/navigation/NavMesh.h"
#include "engine/scene/Running.h"
#include <recastnavigation/DetourObstacleAvoidance.h>

namespace engine {

class NavAgent;
class NavObstacle;
class NavSurface;

// The mesh of the present scene, and those who move on it.
class NavWorld {
public:
    explicit NavWorld(World& world);
    ~NavWorld();
    static NavWorld& get();

    NavMesh& mesh();  // up to date
    Running<NavAgent> agents;

private:
    friend class NavSurface;
    friend class NavObstacle;
    void bake();
    void place(NavObstacle& obstacle);
    void step();
    Vec3 avoid(const NavAgent& agent, Vec3 wanted);

    World& world_;
    NavMesh mesh_;
    NavSurface* surface_ = nullptr;
    bool baked_ = false;
    std::vector<NavObstacle*> moved_;
    std::vector<NavAgent*> walkers_;  // of the present step
    dtObstacleAvoidanceQuery* avoidance_;
};

}
