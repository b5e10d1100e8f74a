#pragma once
#include "engine/scene/SceneObject.h"
#include <memory>

namespace engine {

// Falls, tumbles and can be pushed, with the solids of the colliders on its object and below it. Other solids
// stop it; it never moves them.
class Body : public Component {
    COMPONENT(Body, Component);
    FIELD_WITH(mass, 1, float);  // kilograms
    FIELD_WITH(falls, true, bool);

public:
    Body();
    ~Body() override;

    void push(Vec3 impulse, Vec3 at);  // newton seconds, at a point in the world
    Vec3 velocity();
    void setVelocity(Vec3 velocity);

    void onActivated() override;
    void onDeactivated() override;

private:
    friend class PhysicsWorld;
    struct Inside;
    Inside& inside();  // made at the first use: when it starts to run, its colliders may not run yet
    void lead();       // the body to where the object was put
    void follow();     // the object to where the body went

    std::unique_ptr<Inside> inside_;
};

}
