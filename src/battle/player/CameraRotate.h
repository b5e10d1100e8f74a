#pragma once
#include "battle/player/LookAxis.h"

namespace game {

// Tilts the camera, or the turret's cradle. Angles are degrees; up is positive.
class CameraRotate : public LookAxis {
    COMPONENT(CameraRotate, LookAxis);
    FIELD_WITH(minimumY, -70, float);
    FIELD_WITH(maximumY, 70, float);
    FIELD(offsetY, float);  // kick-back of each frame

public:
    float rotationY = 0;

    MESSAGE_FIELD(SocketO_RotationY, TED_CallMessage<Ref<SceneObject>>);  // tilt this from now on
    MESSAGE_FIELD(SocketO_RotationYValue, TED_ValueMessage<float>);
    MESSAGE_FIELD(SocketO_RotationYOffset, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_RotationYSpeed, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_KilledBy, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_Dead, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketI_GetRotationY, TED_ReturnMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_GetCameraRotate, TED_ReturnMessage<Ref<CameraRotate>>);
    MESSAGE_FIELD(SocketO_Recoil, TED_VoidMessage<float>);  // of each shot, for what shows the kick

    void onCreated() override;
    void onActivated() override;
    void onFirstFrame() override;
    void onFrame() override;
    void onDeactivated() override;

    void Aim(bool on) override;
    void RotateTowards(Ref<SceneObject> target) override;
    void DoRecoil(float recoil);
    void OnRotationY(Ref<SceneObject> part);
    void OnDead(bool isDead);
    float GetRotationYValue() { return rotationY; }
    void SetRotationYValue(float value) { rotationY = lerp(rotationY, value, eased(speed)); }
    void SetRotationYOffset(float value) { rotationY = value; }
    Ref<CameraRotate> GetCameraRotate() { return Ref(this); }

private:
    Ref<SceneObject> TurretPart() override { return SocketI_GetRotationY->Call(); }
    void SetLayerCullDistances();

    float totalOffsetY_ = 0;
};

// The jolt of each shot. It only shows: the aim, which stands above it, stays where it is.
class CameraKick : public Component {
    COMPONENT(CameraKick, Component);
    FIELD_WITH(least, 0.2f, float);  // degrees
    FIELD_WITH(perRecoil, 0.3f, float);
    FIELD_WITH(most, 1.5f, float);
    FIELD_WITH(settleTime, 0.05f, float);  // seconds in which about two thirds of it are gone

public:
    void onCreated() override;
    void onLateFrame() override;
    void Kick(float recoil);

private:
    Ref<Camera> camera_;
    Vec3 turn_{0};  // degrees
};

// Degrees by which a point lies above the level of another.
float Elevation(Vec3 from, Vec3 point);

}
