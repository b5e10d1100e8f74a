#pragma once
#include "engine/navigation/Navigation.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// A unit on the navigation mesh. Either it walks to a destination by itself, or game code moves it, and the
// mesh holds it. Somebody who puts its object elsewhere finds it settled on the mesh there when he next asks,
// if there is any within 2 m.
class NavAgent : public Component {
    COMPONENT(NavAgent, Component);
    FIELD_WITH(speed, 3.5f, float);      // metres a second
    FIELD_WITH(acceleration, 8, float);  // metres a second, each second
    FIELD_WITH(turnSpeed, 120, float);   // degrees a second towards where it walks; 0: it keeps its heading
    FIELD_WITH(radius, 0.5f, float);     // that others keep away from
    FIELD(stoppingDistance, float);      // of the way left, at which it has arrived
    FIELD_WITH(avoidsOthers, true, bool);

public:
    NavAgent();
    ~NavAgent() override;

    bool isOnMesh();
    bool isStopped() const { return stopped_; }  // stays as it was set, whoever moves it
    void setStopped(bool stopped) { stopped_ = stopped; }
    void setHeld(bool held) { held_ = held; }  // it comes to a stand, and nothing moves it
    Vec3 velocity() const { return velocity_; }
    void setVelocity(Vec3 velocity) { velocity_ = velocity; }

    // True if there is a way, even one that ends early; else it has no path. Reads back as it was given.
    bool setDestination(Vec3 destination);
    Vec3 destination() const { return destination_; }
    bool hasPath() const { return hasPath_; }
    PathStatus pathStatus() const { return status_; }  // complete without a path
    float remainingDistance();                         // along the path; 0 without one
    Vec3 steeringTarget();                             // the next corner; its own place without a path
    void resetPath();

    // Looks at a path without walking it.
    bool calculatePath(Vec3 to, NavPath& path);

    // Moved by game code, as far as the mesh goes.
    void move(Vec3 way);

    void onActivated() override;
    void onDeactivated() override;

private:
    friend class NavWorld;
    struct Inside;
    bool settle();
    bool plan(Vec3 to);
    void look();
    void shift(Vec3 way);
    bool wants(Vec3& velocity);  // false when it stands
    void walk(Vec3 wanted, float seconds);

    std::unique_ptr<Inside> inside_;
    bool stopped_ = false, held_ = false, hasPath_ = false;
    PathStatus status_ = PathStatus::Complete;
    Vec3 destination_{0}, velocity_{0};
};

}
