#pragma once
#include "assets/FittedParts.h"
#include "game.h"

// What the models of weapons carry.
namespace game {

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
    void onActivated() override;

    // ---- not used by the game
    // Take the poses from where the eye is.
    void GetNormalTransform();
    void GetAimTransform();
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

// ---- not used by the game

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

}
