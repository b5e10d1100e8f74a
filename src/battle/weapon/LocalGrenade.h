#pragma once
#include "battle/weapon/LocalRPG.h"

// Throwing, with a line that shows the way. No weapon of the turret's arsenal does so yet.
namespace game {

// ---- not used by the game

// A band through the points of a path, which fades in from its start.
class PathPreview : public Component {
    COMPONENT(PathPreview, Component);
    FIELD_WITH(Width, 0.1f, float);  // metres, as the next one
    FIELD_WITH(Fade, 2, float);

public:
    std::vector<Vec3> Points;  // in the world

    void onLateFrame() override;
};

// The line of a throw and the marker where it comes down; both are made when first shown.
class ThrowPreview {
public:
    void Show(std::span<const Vec3> path, const Ref<SceneObject>& markerTemplate,
              const Ref<SceneObject>& lineTemplate);
    void SetShown(bool shown);
    void Destroy();

    Ref<SceneObject> marker, line;
};

// A launcher that throws: the grenade leaves along the path that is shown.
class LocalGrenade : public LocalRPG {
    COMPONENT(LocalGrenade, LocalRPG);
    FIELD_WITH(ThrowAngleOffset, 30, float);  // degrees above the view
    FIELD_WITH(MaxThrowAngle, 90, float);
    OPTIONAL_FIELD(ExplosionPreview, Ref<SceneObject>);
    OPTIONAL_FIELD(PathPreview, Ref<SceneObject>);

public:
    ThrowPreview preview;

    void onFrame() override;
    void onDeactivated() override;

protected:
    void ThrowGrenade(const Ref<Grenade>& grenade) override;
    Routine SetReload() override;

private:
    void Simulate();

    int pathLength_ = 0;
};

// Shows the arc from its launch point to a target, and launches something at it when asked.
class LocalPathPreview : public Component {
    COMPONENT(LocalPathPreview, Component);
    FIELD_WITH(ThrowAngleOffset, 30, float);
    FIELD_WITH(MaxThrowAngle, 45, float);
    OPTIONAL_FIELD(ExplosionPreview, Ref<SceneObject>);
    OPTIONAL_FIELD(PathPreview, Ref<SceneObject>);
    OPTIONAL_FIELD(projectileSecondary, Ref<SceneObject>);  // the bomb
    FIELD_WITH(Gravity, 12.5f, float);
    FIELD_WITH(Range, 200, float);
    FIELD_WITH(MaxVelocity, 165, float);
    FIELD_WITH(Step, 0.05f, float);  // seconds from point to point
    FIELD(projectilePos, Ref<SceneObject>);
    FIELD(inaccuracy, float);       // degrees by which the aim is off
    FIELD(insideUnitCircle, Vec2);  // and to which side
    OPTIONAL_FIELD(target, Ref<SceneObject>);

public:
    enum class Flight { None, Grenade, Straight, Bomb };  // None: it lies there until its fuse ends
    ThrowPreview preview;

    void Fire_Bomb();
    virtual void HandleProjectile(const Ref<SceneObject>& temp, Vec3 TargetPos, Flight flight,
                                  SceneObject& muzzle);
    virtual void ThrowGrenade(Grenade& grenade, Vec3 TargetPos, Flight flight, SceneObject& muzzle);

    void onFrame() override;
    void onDeactivated() override { preview.Destroy(); }

private:
    float ElevationOf(Vec3 direction) const;
};

}
