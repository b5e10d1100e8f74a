#pragma once
#include "engine/scene/SceneObject.h"
#include <memory>

namespace engine {

class Solid;
class TriangleTree;

// What shots, steps and other bodies can meet. It lies on its object's layer, follows the object, and grows
// with its scale. A trigger stops nothing; it tells who enters and leaves it.
class Collider : public Component, private PlacementWatcher {
    COMPONENT(Collider, Component);

public:
    Collider();
    ~Collider() override;

    bool isTrigger() const { return trigger_; }
    void setTrigger(bool on);
    Vec3 center() const { return center_; }  // in the object's own space
    void setCenter(Vec3 center);

    // The nearest point of it; the point itself when that lies inside.
    Vec3 closestPoint(Vec3 point) const;

    void onActivated() override;
    void onDeactivated() override;

protected:
    // Anew with every change of its measures or of the object's scale.
    virtual Solid makeSolid(Vec3 scale) const = 0;
    virtual Quat turn() const { return NoRotation; }  // of the solid against the object
    void measuresChanged();

private:
    friend class PhysicsWorld;
    friend class Body;
    struct Inside;  // what the physics library keeps of it
    void placeChanged() override;

    PRIVATE_FIELD(trigger_, bool);
    PRIVATE_FIELD(center_, Vec3);
    std::unique_ptr<Inside> inside_;
};

class BoxCollider : public Collider {
    COMPONENT(BoxCollider, Collider);

public:
    Vec3 size() const { return size_; }
    void setSize(Vec3 size);

protected:
    Solid makeSolid(Vec3 scale) const override;

private:
    PRIVATE_FIELD_WITH(size_, 1, Vec3);
};

class SphereCollider : public Collider {
    COMPONENT(SphereCollider, Collider);

public:
    float radius() const { return radius_; }
    void setRadius(float radius);

protected:
    Solid makeSolid(Vec3 scale) const override;

private:
    PRIVATE_FIELD_WITH(radius_, 0.5f, float);
};

ENUM(CapsuleAxis, uint8_t, X, Y, Z);

class CapsuleCollider : public Collider {
    COMPONENT(CapsuleCollider, Collider);

public:
    float radius() const { return radius_; }
    void setRadius(float radius);
    float height() const { return height_; }  // with its round ends
    void setHeight(float height);

protected:
    Solid makeSolid(Vec3 scale) const override;
    Quat turn() const override;

private:
    PRIVATE_FIELD_WITH(radius_, 0.5f, float);
    PRIVATE_FIELD_WITH(height_, 2, float);
    PRIVATE_FIELD_WITH(axis_, CapsuleAxis::Y, CapsuleAxis);
};

// The triangles of a model at rest, those of the ModelRenderer beside it unless it names another one, or
// triangles that code hands over.
class MeshCollider : public Collider {
    COMPONENT(MeshCollider, Collider);
    FIELD(model, Text);

public:
    void setTriangles(std::vector<Vec3> corners);  // three each, clockwise from outside

protected:
    Solid makeSolid(Vec3 scale) const override;

private:
    mutable std::shared_ptr<const TriangleTree> triangles_;
};

}
