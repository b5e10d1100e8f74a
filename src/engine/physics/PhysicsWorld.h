#pragma once
#include "engine/physics/Physics.h"
#include "engine/physics/Solid.h"
#include "engine/scene/Running.h"
#include <map>

namespace engine {

class Body;

struct Collider::Inside {
    Solid solid;
    btCollisionObject object;
    uint32_t number = 0;  // in the order in which they started to run
    Vec3 at{0}, scale{0};
    Quat turn = NoRotation;
    bool moved = false, solidStale = true;
    uint32_t placedIn = 0;  // the search for contacts before which it was last placed

    Vec3 toWorld(Vec3 p) const { return at + turn * p; }
    Vec3 toLocal(Vec3 p) const { return glm::conjugate(turn) * (p - at); }
};

// All colliders and bodies of the world. The physics library keeps the tree of boxes around them and moves
// the bodies; what touches what is asked of the solids.
class PhysicsWorld {
public:
    explicit PhysicsWorld(World& world);
    ~PhysicsWorld();
    static PhysicsWorld& get();

    void add(Collider& collider);
    void remove(Collider& collider);
    void moved(Collider& collider) { moved_.push_back(&collider); }

    struct Filter {
        int layers;
        physics::Triggers triggers;
        bool operator()(const Collider& c) const {
            return (layers >> c.object()->layer() & 1) &&
                   (triggers == physics::Triggers::Count || !c.isTrigger());
        }
    };
    int cast(const Ray& ray, float radius, float length, std::span<physics::Hit> hits, Filter filter);
    // Calls `found` with colliders whose boxes touch this one, until it answers false.
    template <class F> void inBox(Vec3 low, Vec3 high, Filter filter, F&& found) {
        struct Callback : btBroadphaseAabbCallback {
            Filter filter;
            F& found;
            bool more = true;
            Callback(Filter filter, F& found) : filter(filter), found(found) {}
            bool process(const btBroadphaseProxy* proxy) override {
                Collider* c = colliderOf(proxy);
                if (more && c && filter(*c)) more = found(*c);
                return more;
            }
        } callback(filter, found);
        if (!isFinite(low) || !isFinite(high)) return;
        sync();
        tree_.aabbTest(bt(low), bt(high), callback);
    }
    template <class F> void each(F&& act) {  // all colliders that run
        sync();
        auto& all = library_.getCollisionObjectArray();
        for (int i = 0; i < all.size(); ++i)
            if (Collider* c = colliderOf(*all[i])) act(*c);
    }

    btDiscreteDynamicsWorld& library() { return library_; }
    static void claim(btRigidBody& body, Body& owner);
    Running<Body> bodies;
    int bodyCount = 0;

    static btTransform placeOf(const Collider& collider) {
        return collider.inside_->object.getWorldTransform();
    }
    static const Solid& solidOf(const Collider& collider) { return collider.inside_->solid; }
    void sync();  // colliders go where their objects are

private:
    enum class Owner { Collider = 1, Body = 2 };  // of what the library holds
    static Collider* colliderOf(const btCollisionObject& object) {
        bool is = object.getUserIndex() == int(Owner::Collider);
        return is ? static_cast<Collider*>(object.getUserPointer()) : nullptr;
    }
    static Collider* colliderOf(const btBroadphaseProxy* proxy) {
        return colliderOf(*static_cast<btCollisionObject*>(proxy->m_clientObject));
    }
    struct PairFilter : btOverlapFilterCallback {
        bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override;
    };
    struct Contact {
        Collider *a, *b;
        bool present;
    };
    using Pair = std::pair<uint32_t, uint32_t>;  // the colliders' numbers, lower first

    void step();
    void findContacts();
    void place(Collider& collider);
    void tellAll(const std::vector<Contact>& contacts, Hook hook);
    void tell(const Ref<Collider>& collider, Collider& other, Hook hook);
    float reachFrom(Vec3 point) const;  // to the farthest end of the world

    btDefaultCollisionConfiguration settings_;
    btCollisionDispatcher dispatcher_{&settings_};
    btDbvtBroadphase tree_;
    btSequentialImpulseConstraintSolver solver_;
    btDiscreteDynamicsWorld library_{&dispatcher_, &tree_, &solver_, &settings_};
    PairFilter filter_;
    std::vector<Collider*> moved_;
    std::map<Pair, Contact> contacts_;
    uint32_t lastNumber_ = 0, searches_ = 0;
    bool changed_ = false;  // since contacts were looked for
};

}
