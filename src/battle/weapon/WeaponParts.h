#pragma once
#include "config/model/Enumerations.h"
#include "engine/motion/Animator.h"
#include "game.h"

// What the models of weapons carry.
namespace game {

// An accessory on a weapon, with a model for each of its levels.
class WeaponPart : public Component {
    COMPONENT(WeaponPart, Component);
    FIELD(Slot, AccessoryType);
    FIELD(Parts, List<Ref<SceneObject>>);         // by level; some may be missing
    OPTIONAL_FIELD(ViewAnimator, Ref<Animator>);  // shows a new level; "View" is on meanwhile

public:
    void EnablePart(int level);  // shows this one only; above the last, the last
    void DisableAll();
    Routine View(int level);

private:
    void SetView(bool on);
};

class WeaponParts : public Component {
    COMPONENT(WeaponParts, Component);
    FIELD(AnimatorIndex, int);  // how the soldier of the menu holds it
    FIELD(Parts, List<Ref<WeaponPart>>);
};

// How a weapon in the player's hands stands at the hip and at the eye, and the scope on it.
class WeaponScope : public Component {
    COMPONENT(WeaponScope, Component);
    OPTIONAL_FIELD(normalTransform, Ref<SceneObject>);  // where the eye is, for the two operations below
    OPTIONAL_FIELD(aimTransform, Ref<SceneObject>);
    FIELD_WITH(NormalFOV, 40, float);
    FIELD(NormalPosition, Vec3);
    FIELD(NormalRotation, Vec3);
    FIELD_WITH(AimFOV, 10, float);
    FIELD(AimPosition, Vec3);
    FIELD(AimRotation, Vec3);
    FIELD(ScopeId, int);  // 0: none
    FIELD(IsGoldScope, bool);
    OPTIONAL_FIELD(scopeTransform, Ref<SceneObject>);  // the weapon has one of its own

public:
    // Take the poses from where the eye is.
    void GetNormalTransform();
    void GetAimTransform();

    void onActivated() override;
};

// The places on a turret or a stand where other models hang: "Weapon26", "Turret3".
class WeaponPosition : public Component {
    COMPONENT(WeaponPosition, Component);
    FIELD(positions, List<Ref<SceneObject>>);

public:
    Ref<SceneObject> GetWeaponTransform(int weaponId) const;
    Ref<SceneObject> GetWeaponTransformByTurret(int turretId) const;

private:
    Ref<SceneObject> Named(const Text& name) const;
};

// The scope of a weapon in the menus; its model may have to be downloaded first.
class WeaponFMScope : public Component {
    COMPONENT(WeaponFMScope, Component);
    FIELD(ScopeId, int);  // 0: none
    FIELD(IsGoldScope, bool);
    OPTIONAL_FIELD(scopeTransform, Ref<SceneObject>);  // the weapon has one of its own

public:
    void onCreated() override;
    void onDestroyed() override;

private:
    void DownloadProgress(float value);
    void InitScopeModel();
};

}
