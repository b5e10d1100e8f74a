/*
 * Registers colliders with the physics world while they run and turns their measures into solids.
 * Moves and new measures are only noted: the collider is queued once, and the world's next sync()
 * places it and rebuilds its solid if needed, so several setters in a row cost one makeSolid().
 * The kinds differ in makeSolid(), which works the object's scale into the size, and in turn().
 */
#include "engine/physics/Collider.h"
#include "engine/Log.h"
#include "engine/draw/Model.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/view/ModelRenderer.h"
#include "engine/view/Scenery.h"

namespace engine {

REGISTER_COMPONENT(Collider);
REGISTER_COMPONENT(BoxCollider);
REGISTER_COMPONENT(SphereCollider);
REGISTER_COMPONENT(CapsuleCollider);
REGISTER_COMPONENT(MeshCollider);

Collider::Collider() = default;
Collider::~Collider() = default;

// inside_ has to exist before add(), which fills it in. Elsewhere in the class a null inside_
// means that the world does not know the collider.
void Collider::onActivated() {
    inside_ = std::make_unique<Inside>();
    PhysicsWorld::get().add(*this);
    object()->watchPlacement(*this);
}
void Collider::onDeactivated() {
    if (!inside_) return;
    object()->unwatchPlacement(*this);
    PhysicsWorld::get().remove(*this);
    // Goes last, because remove() still needs the library object in it.
    inside_ = nullptr;
}

void Collider::placeChanged() {
    // The exchange sets the mark and tells whether it was set already, so a collider is queued
    // once until place() clears it.
    if (!inside_ || std::exchange(inside_->moved, true)) return;
    PhysicsWorld::get().moved(*this);
}
void Collider::measuresChanged() {
    // Set even when the collider is already queued, so that the waiting placement rebuilds the
    // solid too.
    if (inside_) inside_->solidStale = true;
    placeChanged();
}

void Collider::setTrigger(bool on) {
    if (on == trigger_) return;
    trigger_ = on;
    if (!inside_) return;
    onDeactivated();  // the library sorts pairs by this
    onActivated();
}
void Collider::setCenter(Vec3 center) {
    center_ = center;
    measuresChanged();
}

Vec3 Collider::closestPoint(Vec3 point) const {
    if (!inside_) return object()->position();
    PhysicsWorld::get().sync();
    Vec3 local = inside_->toLocal(point), found = local;
    // The search widens from 1 to 8, 64 and so on, with a last try at 2097152. `found` starts as
    // the point itself, which is the answer if no try changes it.
    for (float reach = 1; !inside_->solid.nearest(local, reach, found) && reach < 1e6f;) reach *= 8;
    return inside_->toWorld(found);
}

// ---- the kinds

void BoxCollider::setSize(Vec3 size) {
    size_ = size;
    measuresChanged();
}
// Solid::box takes half the size, and abs allows for mirroring: size (2, 1, 1) at scale (-3, 1, 1)
// gives (3, 0.5, 0.5).
Solid BoxCollider::makeSolid(Vec3 scale) const { return Solid::box(glm::abs(size_ * scale) * 0.5f); }

static float largest(Vec3 v) { return std::max({std::abs(v.x), std::abs(v.y), std::abs(v.z)}); }

void SphereCollider::setRadius(float radius) {
    radius_ = radius;
    measuresChanged();
}
// A ball stays round, so the largest axis of the scale counts: radius 0.5 at scale (1, -4, 2)
// becomes 2.
Solid SphereCollider::makeSolid(Vec3 scale) const { return Solid::ball(radius_ * largest(scale)); }

void CapsuleCollider::setRadius(float radius) {
    radius_ = radius;
    measuresChanged();
}
void CapsuleCollider::setHeight(float height) {
    height_ = height;
    measuresChanged();
}
Solid CapsuleCollider::makeSolid(Vec3 scale) const {
    int along = int(axis_);
    float length = std::abs(height_ * scale[along]);
    scale[along] = 0;
    float radius = radius_ * largest(scale);
    return Solid::capsule(radius, std::max(length / 2 - radius, 0.f));
}
// Solid capsules lie along Y, so only the other two axes need a turn.
Quat CapsuleCollider::turn() const {
    return axis_ == CapsuleAxis::X ? euler(0, 0, 90) : axis_ == CapsuleAxis::Z ? euler(90, 0, 0) : NoRotation;
}

void MeshCollider::setTriangles(std::vector<Vec3> corners) {
    triangles_ = std::make_shared<TriangleTree>(std::move(corners));
    measuresChanged();
}

// The trees of models, as long as a collider uses them.
static std::shared_ptr<const TriangleTree> treeOf(std::shared_ptr<const Model> model) {
    // A living tree keeps its model through the deleter, so the key's address cannot be reused
    // meanwhile. An expired entry stays until a model at the same address replaces it.
    static std::unordered_map<const Model*, std::weak_ptr<const TriangleTree>> trees;
    auto& known = trees[model.get()];
    auto tree = known.lock();
    if (!tree) {
        auto* made = new TriangleTree(model->triangles());
        // The model lives for as long as it is known by. What the table keeps would hold it for ever.
        known = tree = {made, [model](auto* t) mutable {
                            delete t;
                            model.reset();
                        }};
    }
    return tree;
}

Solid MeshCollider::makeSolid(Vec3 scale) const {
    // Once found, the tree is kept, and a new scale wraps the same triangles. A failed search
    // leaves it null and is repeated at the next call.
    if (!triangles_) {
        auto renderer = object()->get<ModelRenderer>();
        Text name = model ? model : renderer ? renderer->model() : nullptr;
        auto* models = Scenery::get().models;
        if (auto found = models && name ? models->find(name.view()) : nullptr)
            triangles_ = treeOf(found);
        else if (name)
            Log::error(object()->name().str() + ": there is no model " + name.str() + " for its collider");
    }
    // A ball of radius zero stands in, so that the library still gets a shape.
    if (!triangles_) return Solid::ball(0);
    return Solid::mesh(triangles_, scale);
}

}
