#pragma once
#include "config/model/Enumerations.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListenerList.h"
#include "engine/view/Camera.h"
#include "game.h"

namespace game {

// On a model whose slots do not lie where they usually do.
class C_TPSAccessoryPath : public Component {
    COMPONENT(C_TPSAccessoryPath, Component);
    OPTIONAL_FIELD(points, List<Ref<SceneObject>>);  // named as their slots: Muzzle, Scope...
    FIELD(lockRotationY, bool);                      // it cannot be tilted
    OPTIONAL_FIELD(m_Animator, Ref<Animator>);       // opens the rocket magazine

public:
    Ref<SceneObject> PointOf(AccessoryType slot) const;  // null where it has none
    void ShowAmmoAnim(AccessoryType chosen);

private:
    bool isOpen_ = false;
};

// Shows a weapon in the hangar, on the image of its object. The player turns the weapon by dragging; the
// camera closes in on a chosen slot.
class WeaponStage : public Component {
    COMPONENT(WeaponStage, Component);
    FIELD(scene, Ref<SceneObject>);   // a template with the objects Eye and Stand
    FIELD_WITH(ZoomSpeed, 6, float);  // of the way that is left, a second
    FIELD_WITH(degreesPerUnit, 0.25f, float);
    FIELD_WITH(tilt, 4, float);  // at rest, in degrees: how far it is seen from above
    FIELD(onTap, ListenerList<>);

public:
    void Show(const Ref<SceneObject>& model);  // a copy of it; null: nothing
    Ref<SceneObject> Model() const { return model_; }
    void PathMove(AccessoryType slot);  // Undefined and Full: the whole weapon
    // In the middle of the screen, where wheel and two fingers zoom.
    void SetViewMode(bool on);
    Vec2 SeenAt(AccessoryType slot) const;  // in the coordinates of its rectangle

    void onCreated() override;
    void onFrame() override;
    void onDestroyed() override;
    void onPointerDrag(const PointerEvent& event) override;
    void onPointerDragEnd(const PointerEvent& event) override { isDragged_ = false; }
    void onPointerPress(const PointerEvent& event) override { wasDragged_ = false; }
    void onPointerClick(const PointerEvent& event) override;

private:
    Vec3 PointOf(AccessoryType slot) const;  // in the world
    void FitPicture();
    void Pinch();

    Ref<SceneObject> stage_, stand_, model_;
    Ref<Camera> eye_;
    Vec3 eyeAtRest_{0}, low_{0}, high_{0};  // the last two: the model's corners
    AccessoryType slot_ = AccessoryType::Undefined;
    Vec2 turn_{0};  // degrees around and over
    float zoom_ = 1, pinch_ = 1;
    bool isView_ = false, isDragged_ = false, wasDragged_ = false;
};

}
