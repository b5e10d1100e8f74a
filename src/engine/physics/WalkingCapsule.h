#pragma once
#include "engine/physics/Collider.h"

namespace engine {

// An upright capsule that game code moves: it slides along what is in its way and steps over low edges. Shots
// and triggers meet it like any collider.
class WalkingCapsule : public CapsuleCollider {
    COMPONENT(WalkingCapsule, CapsuleCollider);
    FIELD_WITH(stepHeight, 0.3f, float);  // what it touches no higher than this above its foot carries it

public:
    void move(Vec3 way);                           // in metres
    bool isOnGround() const { return onGround_; }  // after the last move
    Vec3 velocity() const { return velocity_; }    // of the last move, as far as it went

private:
    bool makeRoom(Vec3& at);

    bool onGround_ = false;
    Vec3 velocity_{0};
};

}
