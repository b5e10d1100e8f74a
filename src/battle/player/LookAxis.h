#pragma once
#include "engine/scene/Pace.h"
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace engine {
class Camera;
}

namespace game {

struct WeaponData;

// What turning and tilting the view have in common: the settings, how input becomes degrees, and the easing.
class LookAxis : public Component {
    COMPONENT(LookAxis, Component);
    FIELD_WITH(normalSens, 6, float);
    FIELD_WITH(smoothFactor, 2, float);  // the view follows by 25 / smoothFactor of the way left, a second
    FIELD(maxKickback, float);           // degrees
    FIELD_WITH(resetSpeed, 1, float);    // degrees a second by which a kick-back recovers
    FIELD(resetDelay, float);            // seconds before it does

public:
    Ref<SceneObject> myTransform;  // what is turned: its own object, or a part of the turret
    float speed = 0.03f;           // the part of the way that a value set through a message moves the angle
    bool aimClick = false;

    MESSAGE_FIELD(SocketO_Aim, TED_CallMessage<bool>);
    MESSAGE_FIELD(SocketO_AimSetting, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_RotateTowards, TED_CallMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_WeaponChanged, TED_CallMessage<Ref<WeaponData>>);
    MESSAGE_FIELD(SocketO_IsReload, TED_ValueMessage<bool>);
    MESSAGE_FIELD(SocketI_GetSlowState, TED_ReturnMessage<bool>);

    void onCreated() override;
    void onActivated() override;
    void onFirstFrame() override;
    void onDeactivated() override;

    static float ClampAngle(float angle, float min, float max);
    // How many degrees one unit of the look axis turns the view now.
    float DegreesPerUnit();
    virtual void Aim(bool on) { aimClick = on; }
    virtual void RotateTowards(Ref<SceneObject> target) = 0;  // a tenth of the way
    void OnWeaponChanged(Ref<WeaponData> weapon);

protected:
    static constexpr float DegreesPerRecoil = 1 / 3.f;  // of each shot

    virtual Ref<SceneObject> TurretPart() = 0;
    // This frame's turn in degrees; the gyroscope counts only while the pad rests.
    float Turn(float pad, float gyroscopeRate);
    float Recovery(float totalOffset);      // degrees of kick-back that this frame takes back
    float Easing(float totalOffset) const;  // the part of the way to go in this frame
    void SetSpeed(float value) { speed = value; }
    Camera& MainCamera();

    Quat originalRotation_ = NoRotation;

private:
    void HandleSensitiveChange(float value) { sensitivitySetting_ = value; }
    void HandleSensitiveScopeChange(float value) { sensitivityScopeSetting_ = value; }
    void HandleSensitiveGyroscopeChange(float value) { sensitivityGyroscopeSetting_ = value; }
    void HandleGyroscopeChange(bool on);

    Ref<Camera> mainCamera_;
    float sensitivitySetting_ = 0, sensitivityScopeSetting_ = 0, sensitivityGyroscopeSetting_ = 0;
    bool useGyroscope_ = false;
};

}
