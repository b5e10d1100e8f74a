#pragma once
#include "config/model/Enumerations.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListenerList.h"
#include "engine/view/Camera.h"
#include "game.h"

namespace game {

// On a menu model: the points that markers and the camera go to, each an object of that name below it.
class C_TPSAccessoryPath : public Component {
    COMPONENT(C_TPSAccessoryPath, Component);
    OPTIONAL_FIELD(DN, Ref<SceneObject>);  // muzzle
    OPTIONAL_FIELD(D, Ref<SceneObject>);   // ammunition
    OPTIONAL_FIELD(TS, Ref<SceneObject>);  // body
    OPTIONAL_FIELD(BS, Ref<SceneObject>);  // grip
    OPTIONAL_FIELD(ON, Ref<SceneObject>);  // scope
    OPTIONAL_FIELD(BD, Ref<SceneObject>);  // magazine
    OPTIONAL_FIELD(TN, Ref<SceneObject>);  // thermal sight
    OPTIONAL_FIELD(GT, Ref<SceneObject>);  // silencer
    OPTIONAL_FIELD(Rocket, Ref<SceneObject>);
    OPTIONAL_FIELD(Poison, Ref<SceneObject>);
    OPTIONAL_FIELD(Fire, Ref<SceneObject>);
    OPTIONAL_FIELD(Full, Ref<SceneObject>);        // all upgrades at once
    OPTIONAL_FIELD(StepByStep, Ref<SceneObject>);  // the next level of what is upgraded as a whole
    FIELD(lockRotationY, bool);                    // it cannot be tilted
    OPTIONAL_FIELD(m_Animator, Ref<Animator>);     // opens the rocket magazine

public:
    Ref<SceneObject> PointOf(AccessoryType slot) const;  // null where it has none
    void ShowAmmoAnim(AccessoryType chosen);

private:
    bool isOpen_ = false;
};

// Shows a weapon or other gear in the hangar, on the image of its object: a square that covers the screen.
// The player turns it by dragging; the camera closes in on a chosen slot. A weapon stays as he has turned it
// until he looks at something else of it, other gear turns back.
class WeaponStage : public Component {
    COMPONENT(WeaponStage, Component);
    FIELD(scene, Ref<SceneObject>);   // a template with the objects Eye and Stand
    FIELD_WITH(ZoomSpeed, 6, float);  // of the way that is left, a second
    FIELD_WITH(degreesPerUnit, 0.25f, float);
    FIELD_WITH(tilt, 4, float);                   // at rest, in degrees: how far it is seen from above
    FIELD_WITH(room, (Vec2(1.9f, 0.85f)), Vec2);  // metres that the model may take
    FIELD_WITH(sharpness, 1, float);              // share of the pixels that the quality of graphics allows
    FIELD(onTap, ListenerList<>);
    FIELD(onReady, ListenerList<>);  // the model stands there: inside Show, or when its package has come

public:
    void Show(CollectItemType kind, int id);
    Ref<SceneObject> Model() const;
    Ref<C_TPSAccessoryPath> Path() const;  // of the model; null without one
    bool HasPoint(AccessoryType slot) const { return Path() && Path()->PointOf(slot); }
    void PathMove(AccessoryType slot);  // Undefined and Full: the whole weapon
    // Shows the weapon in the middle of the screen, where wheel and two fingers zoom.
    void SetViewMode(bool on);
    // Where the picture shows a point of the scene, as widgets have places.
    Vec3 SeenAt(Vec3 point) const;
    Vec3 SeenAt(AccessoryType slot) const { return SeenAt(PointOf(slot)); }

    void onCreated() override;
    void onActivated() override { stage_->setActive(true); }
    void onFrame() override;
    void onDeactivated() override;
    void onDestroyed() override;
    void onPointerDrag(const PointerEvent& event) override;
    void onPointerDragEnd(const PointerEvent& event) override { isDragged_ = false; }
    void onPointerPress(const PointerEvent& event) override { wasDragged_ = false; }
    void onPointerClick(const PointerEvent& event) override;

private:
    Vec3 PointOf(AccessoryType slot) const;  // in the world
    void FitModel();
    void FitPicture();
    void Pinch();

    Ref<SceneObject> stage_, stand_;
    Ref<Camera> eye_;
    Vec3 eyeAtRest_{0};
    CollectItemType kind_{};
    AccessoryType slot_ = AccessoryType::Undefined;
    Vec2 turn_{0};  // degrees around and over
    float zoom_ = 1, pinch_ = 1;
    bool isView_ = false, isDragged_ = false, wasDragged_ = false, staysTurned_ = false;
};

}
