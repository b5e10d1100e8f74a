#pragma once
#include "engine/view/Camera.h"
#include "framework/messaging/Messages.h"

namespace game {

// Tilts the weapons while the view turns, and switches the player's two cameras off for the bullet camera.
class WDragRotation : public Component {
    COMPONENT(WDragRotation, Component);
    OPTIONAL_FIELD(root, Ref<SceneObject>);  // the view whose turning it follows
    FIELD_WITH(speed, 3, float);             // the share of the way that one step goes
    FIELD_WITH(scaleAim, 0.1f, float);
    FIELD_WITH(scaleNormal, 1, float);
    FIELD_WITH(xMax, 0.15f, float);  // degrees of pitch and of yaw that count in one step
    FIELD_WITH(yMax, 0.9f, float);
    FIELD(MainCamera, Ref<Camera>);
    FIELD(WeaponCamera, Ref<Camera>);
    FIELD_WITH(isEnable, true, bool);
    MESSAGE_FIELD(SocketO_Aim, TED_CallMessage<bool>);

public:
    void OnAim(bool isOn);
    void OnActionCameraEnable(bool isActive);
    void OnActionWeaponCameraEnable(bool isActive);

    void onCreated() override;
    void onActivated() override;
    void onFixedStep() override;
    void onDeactivated() override;
    void onDestroyed() override;

private:
    Vec3 oldAngles_{0};
    bool aimClick_ = false;
};

}
