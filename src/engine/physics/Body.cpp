/*
 * Ties a scene object to a rigid body of the physics library, where either side may move the
 * other. In a fixed step lead() hands the body a placement that was changed from outside, the
 * library simulates, and follow() writes the result back to the object. The placement kept in
 * Inside tells an outside change from the body's own motion. The rigid body is built at first use
 * by inside() and leaves the library before it is freed.
 */
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

REGISTER_COMPONENT(Body);

// Members are destroyed from the last to the first, so the body goes before the shape it points
// to.
struct Body::Inside {
    btCompoundShape shape;
    std::vector<Solid> solids;
    std::unique_ptr<btRigidBody> body;
    Vec3 at;  // of the object when the two last agreed
    Quat turn;
};

Body::Body() = default;
Body::~Body() = default;

void Body::onActivated() {
    auto& world = PhysicsWorld::get();
    world.bodies.add(*this);
    // PhysicsWorld::step() skips the simulation while this count is zero.
    ++world.bodyCount;
}

void Body::onDeactivated() {
    auto& world = PhysicsWorld::get();
    world.bodies.remove(*this);
    --world.bodyCount;
    if (inside_) world.library().removeRigidBody(inside_->body.get());
    inside_ = nullptr;
}

Body::Inside& Body::inside() {
    if (inside_) return *inside_;
    auto& world = PhysicsWorld::get();
    // The placements read below come from the library's objects, so waiting moves must be applied
    // first.
    world.sync();
    inside_ = std::make_unique<Inside>();
    auto& in = *inside_;
    in.at = object()->position();
    in.turn = object()->rotation();
    btTransform place(bt(in.turn), bt(in.at));
    for (auto& collider : object()->getAllBelow<Collider>()) {
        // With nothing but such colliders the shape stays empty and the inertia zero, which the
        // library takes as a body that never turns.
        if (!collider->isRunning() || collider->isTrigger() || PhysicsWorld::solidOf(*collider).isMesh())
            continue;
        in.solids.push_back(collider->makeSolid(collider->object()->scale()));
        // Children are placed relative to the body: unturned, a collider at x 5 under an object at
        // x 3 sits at x 2.
        in.shape.addChildShape(place.inverse() * PhysicsWorld::placeOf(*collider), &in.solids.back().shape());
    }
    btVector3 inertia(0, 0, 0);
    if (!in.solids.empty()) in.shape.calculateLocalInertia(mass, inertia);
    in.body = std::make_unique<btRigidBody>(mass, nullptr, &in.shape, inertia);
    in.body->setWorldTransform(place);
    PhysicsWorld::claim(*in.body, *this);
    world.library().addRigidBody(in.body.get());
    // Has to follow addRigidBody, which gives the body the world's gravity.
    if (!falls) in.body->setGravity({0, 0, 0});
    return in;
}

void Body::lead() {
    auto& in = inside();
    Vec3 at = object()->position();
    Quat turn = object()->rotation();
    if (at == in.at && turn == in.turn) return;
    // Only the placement is replaced; the body keeps its velocity.
    in.body->setWorldTransform(btTransform(bt(turn), bt(at)));
    in.body->activate();
}

void Body::follow() {
    auto& in = inside();
    if (!in.body->isActive()) return;
    auto& place = in.body->getWorldTransform();
    object()->setPosition(fromBt(place.getOrigin()));
    object()->setRotation(fromBt(place.getRotation()));
    // Read back from the object, since lead() compares exactly and any rounding on the way in
    // would look like a move from outside.
    in.at = object()->position();
    in.turn = object()->rotation();
}

void Body::push(Vec3 impulse, Vec3 at) {
    if (!isRunning()) return;
    auto& body = *inside().body;
    body.activate();  // a sleeping one would not feel it
    // The library takes the point relative to the body's origin, not in world space.
    body.applyImpulse(bt(impulse), bt(at) - body.getWorldTransform().getOrigin());
}
Vec3 Body::velocity() { return isRunning() ? fromBt(inside().body->getLinearVelocity()) : Vec3(0); }
void Body::setVelocity(Vec3 velocity) {
    if (!isRunning()) return;
    inside().body->activate();
    inside().body->setLinearVelocity(bt(velocity));
}

}
