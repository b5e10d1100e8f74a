/*
 * Runs the physics library for one world and answers questions about its colliders. Moved
 * colliders wait in moved_ until sync() places them, which casts, box searches and the fixed step
 * call before they look. In that step the bodies take over changed placements, the library
 * simulates, and the objects follow; findContacts() then compares overlapping pairs with contacts_
 * and tells who entered or left a trigger. For these questions and contacts the library's tree
 * only yields candidates, and the solids decide.
 */
#include "engine/physics/PhysicsWorld.h"
#include "engine/Log.h"
#include "engine/physics/Body.h"
#include "engine/scene/World.h"

namespace engine {

PhysicsWorld::PhysicsWorld(World& world) : bodies(world) {
    // Defers the search for overlapping pairs until they are asked for, instead of doing it at
    // each move of a box.
    tree_.m_deferedcollide = true;
    tree_.getOverlappingPairCache()->setOverlapFilterCallback(&filter_);
    // The library then refreshes only the boxes of active objects. Colliders are put to sleep in
    // add(), so sync() must refresh theirs.
    library_.setForceUpdateAllAabbs(false);
    library_.setGravity({0, -9.81f, 0});
    world.addToPhase(Phase::Physics, [this] { step(); });
}
PhysicsWorld::~PhysicsWorld() = default;

PhysicsWorld& PhysicsWorld::get() { return World::get().part<PhysicsWorld>(); }

// ---- colliders

void PhysicsWorld::add(Collider& collider) {
    auto& in = *collider.inside_;
    // A new number at each registration gives contacts a key that does not depend on addresses.
    in.number = ++lastNumber_;
    in.object.setUserPointer(&collider);
    in.object.setUserIndex(int(Owner::Collider));
    // Has to come before addCollisionObject, which computes the box from the shape and transform
    // set here.
    place(collider);
    auto flags = btCollisionObject::CF_KINEMATIC_OBJECT;
    if (collider.isTrigger())
        flags = btCollisionObject::CollisionFlags(flags | btCollisionObject::CF_NO_CONTACT_RESPONSE);
    in.object.setCollisionFlags(flags);
    in.object.forceActivationState(ISLAND_SLEEPING);
    // Group and mask decide nothing here, because PairFilter takes the place of the test that
    // reads them.
    library_.addCollisionObject(&in.object, 1, -1);
    changed_ = true;
}

void PhysicsWorld::remove(Collider& collider) {
    // A pointer left in the queue would dangle at the next sync().
    std::erase(moved_, &collider);
    library_.removeCollisionObject(&collider.inside_->object);
    // The contacts leave the table before any hook runs, since a hook may end another collider and
    // so come back into this method. The others are held by Ref, as they may end in the meantime
    // too.
    std::vector<Ref<Collider>> others;
    std::erase_if(contacts_, [&](auto& entry) {
        auto& c = entry.second;
        if (c.a != &collider && c.b != &collider) return false;
        others.push_back(Ref(c.a == &collider ? c.b : c.a));
        return true;
    });
    for (auto& other : others) tell(other, collider, Hook::TriggerLeft);
}

void PhysicsWorld::place(Collider& c) {
    auto& in = *c.inside_;
    in.moved = false;
    // Marks the collider as changed for the coming search, which asks the solids again only about
    // pairs with such a mark.
    in.placedIn = searches_;
    auto& o = *c.object();
    in.at = o.toWorld(c.center_);
    in.turn = o.rotation() * c.turn();
    if (Vec3 scale = o.scale(); in.solidStale || scale != in.scale) {
        in.scale = scale;
        in.solid = c.makeSolid(scale);
        in.solidStale = false;
        in.object.setCollisionShape(&in.solid.shape());
        // Cached pairs may hold collision algorithms made for the old shape, so these are dropped.
        // At the first placement there is no proxy yet.
        if (auto* proxy = in.object.getBroadphaseHandle())
            tree_.getOverlappingPairCache()->cleanProxyFromPairs(proxy, &dispatcher_);
    }
    in.object.setWorldTransform(btTransform(bt(in.turn), bt(in.at)));
}

void PhysicsWorld::sync() {
    if (moved_.empty()) return;
    for (size_t i = 0; i < moved_.size(); ++i) {
        place(*moved_[i]);
        library_.updateSingleAabb(&moved_[i]->inside_->object);
    }
    moved_.clear();
    // Makes the next step look for contacts, even if a question between steps did the syncing.
    changed_ = true;
}

// The index tells which type the user pointer has; colliderOf() checks it before it casts.
void PhysicsWorld::claim(btRigidBody& body, Body& owner) {
    body.setUserPointer(&owner);
    body.setUserIndex(int(Owner::Body));
}

// ---- questions

float PhysicsWorld::reachFrom(Vec3 point) const {
    // Takes the farther side of the trees' boxes on each axis, then the diagonal. If the farthest
    // sides are 4, 3 and 0 away, the reach is 5. Empty trees give 0.
    Vec3 reach(0);
    for (auto& set : tree_.m_sets)
        if (set.m_root)
            reach = glm::max(reach, glm::max(glm::abs(fromBt(set.m_root->volume.Mins()) - point),
                                             glm::abs(fromBt(set.m_root->volume.Maxs()) - point)));
    return length(reach);
}

int PhysicsWorld::cast(const Ray& ray, float radius, float length, std::span<physics::Hit> hits,
                       Filter filter) {
    float given = engine::length(ray.direction);
    // Written as !(x > 0) so that NaN is turned away too. An infinite length passes and is cut to
    // the world's extent below.
    if (!(given > 0) || !std::isfinite(given) || !(length > 0) || hits.empty() || !isFinite(ray.from))
        return 0;
    sync();
    struct Callback : btBroadphaseRayCallback {
        std::span<physics::Hit> hits;
        size_t count = 0;
        Filter filter;
        Vec3 from, direction;
        float radius, length;

        bool process(const btBroadphaseProxy* proxy) override {
            Collider* c = colliderOf(proxy);
            if (!c || !filter(*c)) return true;
            auto& in = *c->inside_;
            // Until the span is full, anything within the length counts; after that, only what is
            // no farther than the last hit kept.
            float most = count == hits.size() ? hits.back().distance : length;
            Vec3 start = in.toLocal(from), way = glm::conjugate(in.turn) * direction;
            Solid::Touch touch;
            if (radius > 0 ? !in.solid.ballCast(start, radius, way, most, touch)
                           : !in.solid.ray(start, way, most, touch))
                return true;
            insert({in.toWorld(touch.point), in.turn * touch.normal, touch.distance, Ref(c)});
            return true;
        }
        void insert(physics::Hit hit) {
            // Keeps the hits sorted, and a full span loses its last. With 2 and 5 in a span of
            // two, a hit at 3 takes the place of the 5.
            size_t i = count < hits.size() ? count++ : count - 1;
            for (; i > 0 && hits[i - 1].distance > hit.distance; --i) hits[i] = hits[i - 1];
            hits[i] = std::move(hit);
            if (count == hits.size()) m_lambda_max = hits.back().distance;  // nothing farther counts any more
        }
    } callback;
    callback.hits = hits;
    callback.filter = filter;
    callback.from = ray.from;
    callback.direction = ray.direction / given;
    callback.radius = radius;
    // An endless ray would lose its precision.
    callback.length = callback.m_lambda_max = std::min(length, reachFrom(ray.from) + radius + 1);
    // The tree's box test reads these from the callback, so they must be set before rayTest. The
    // large number stands in for a division by zero on an axis along which the ray does not move.
    for (int k = 0; k < 3; ++k) {
        float d = callback.direction[k];
        callback.m_rayDirectionInverse[k] = d == 0 ? BT_LARGE_FLOAT : 1 / d;
        callback.m_signs[k] = callback.m_rayDirectionInverse[k] < 0;
    }
    // The box from -radius to radius widens the test, so that a ball whose middle passes beside a
    // collider's box still finds it.
    tree_.rayTest(bt(ray.from), bt(ray.from + callback.direction * callback.length), callback,
                  bt(Vec3(-radius)), bt(Vec3(radius)));
    return int(callback.count);
}

// ---- the fixed step

void PhysicsWorld::step() {
    if (bodyCount > 0) {
        bodies.each([](Body& body) { body.lead(); });
        // The simulation has to meet the colliders where their objects are now.
        sync();
        // With no substeps allowed the library makes one step of just this length, instead of
        // dividing up the time itself.
        library_.stepSimulation(float(World::FixedStep), 0);
        bodies.each([](Body& body) { body.follow(); });
    }
    // follow() may have moved objects with colliders on or below them, and those are placed before
    // contacts are looked for.
    sync();
    // Cleared before the search, so that changes made by its hooks are still noted for the next
    // step.
    if (std::exchange(changed_, false)) findContacts();
}

// Triggers tell of what moves, bodies bump into whatever is solid; nothing else is worth looking at.
bool PhysicsWorld::PairFilter::needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const {
    Collider *x = colliderOf(a), *y = colliderOf(b);
    // Just one of the two must be a trigger, and the other's object must not be static. Whether
    // the trigger's object is static plays no part.
    if (x && y) return x->isTrigger() != y->isTrigger() && !(x->isTrigger() ? y : x)->object()->isStatic();
    if (!x && !y) return true;
    auto* body =
        static_cast<Body*>(static_cast<btCollisionObject*>((x ? b : a)->m_clientObject)->getUserPointer());
    Collider& solid = x ? *x : *y;
    // Solids below the body's object can be part of its own shape; paired with them, it would push
    // against itself.
    return !solid.isTrigger() && !solid.object()->isBelow(body->object());
}

// Parts of one thing do not enter each other: what lies above both of them has a collider or body itself.
static bool areOneThing(SceneObject& a, SceneObject& b) {
    // Climbs from a to the nearest object that b lies below, and asks only that one. Two wheels
    // under a car with a Body are one thing; two cars under a plain parent are not.
    auto* above = &a;
    while (above && !b.isBelow(above)) above = above->parent();
    return above && (above->get<Collider>() || above->get<Body>());
}

void PhysicsWorld::findContacts() {
    for (auto& [pair, contact] : contacts_) contact.present = false;
    tree_.calculateOverlappingPairs(&dispatcher_);
    auto& pairs = tree_.getOverlappingPairCache()->getOverlappingPairArray();
    std::map<Pair, Contact> entered;
    for (int i = 0; i < pairs.size(); ++i) {
        Collider *a = colliderOf(pairs[i].m_pProxy0), *b = colliderOf(pairs[i].m_pProxy1);
        if (!a || !b || a->isTrigger() == b->isTrigger()) continue;
        // The lower number goes first, so that a pair has one key whichever way the tree gives it:
        // 7 and 3 become {3, 7}.
        if (a->inside_->number > b->inside_->number) std::swap(a, b);
        Pair pair{a->inside_->number, b->inside_->number};
        auto known = contacts_.find(pair);
        // The earlier answer stands unless one of the two was placed since the last search. With
        // searches_ at 5, a mark of 5 asks the solids again, while two marks of 4 or less do not.
        bool was = known != contacts_.end(), is = was;
        if (std::max(a->inside_->placedIn, b->inside_->placedIn) ==
            searches_)  // else nothing changed between them
            is = !areOneThing(*a->object(), *b->object()) &&
                 Solid::touch(a->inside_->solid, placeOf(*a), b->inside_->solid, placeOf(*b));
        if (is && was)
            known->second.present = true;
        else if (is)
            entered[pair] = {a, b, true};
    }
    // What hooks place from here on bears the new number and is tested in the next search.
    ++searches_;
    std::vector<Contact> left;
    // Pairs whose boxes no longer overlap were not met in the loop above, so their contacts end
    // here as well.
    std::erase_if(contacts_, [&](auto& entry) {
        if (!entry.second.present) left.push_back(entry.second);
        return !entry.second.present;
    });
    // The table is complete before any hook runs, because a hook that ends a collider makes
    // remove() edit it.
    contacts_.insert(entered.begin(), entered.end());
    tellAll(left, Hook::TriggerLeft);
    std::vector<Contact> news;
    for (auto& [pair, contact] : entered) news.push_back(contact);
    tellAll(news, Hook::TriggerEntered);
}

// A hook may end colliders that are still to be told of.
void PhysicsWorld::tellAll(const std::vector<Contact>& contacts, Hook hook) {
    std::vector<std::pair<Ref<Collider>, Ref<Collider>>> pairs;
    for (auto& c : contacts) pairs.emplace_back(Ref(c.a), Ref(c.b));
    for (auto& [a, b] : pairs) {
        if (a && b && a->isRunning() && b->isRunning()) tell(a, *b, hook);
        // Asked again, because the first hook may have ended either collider.
        if (a && b && a->isRunning() && b->isRunning()) tell(b, *a, hook);
    }
}

// All that runs on the collider's object hears it, and on that of the body which it belongs to.
void PhysicsWorld::tell(const Ref<Collider>& collider, Collider& other, Hook hook) {
    auto tellObject = [&](SceneObject& object) {
        for (auto components = object.components(); auto& c : components) {
            if (!c || !c->isRunning() || !c->type().has(hook)) continue;
            guarded(c->type().name, [&] {
                if (hook == Hook::TriggerEntered)
                    c->onTriggerEntered(other);
                else
                    c->onTriggerLeft(other);
            });
        }
    };
    if (!collider) return;
    Ref<SceneObject> object(collider->object());
    auto body = object->getAbove<Body>();
    tellObject(*object);
    // A body on the collider's own object was already reached by the call above and must not hear
    // it twice.
    if (body && body->object() != object.get()) tellObject(*body->object());
}

}
