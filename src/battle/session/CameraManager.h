#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace engine {
class Camera;
}

namespace game {

// The switch of the bullet camera. While the component is enabled, game time stands still and sound is off.
class CameraManager : public Component {
    COMPONENT(CameraManager, Component);

public:
    static Ref<CameraManager> Instance();  // null in a scene without one
    static bool IsShowing();               // there is one, and it is enabled
    // A death is shown only once the bullet that the camera follows has arrived.
    static bool MayShowDeath() { return !IsShowing() || Instance()->HitTarget; }

    bool HitTarget = false;  // the bullet has arrived
    bool IsMuteBotSound = false;

    MESSAGE_FIELD(SocketO_EnableBothCam, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_EnableWeaponCam, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_HideUI, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_MuteBotSound, TED_VoidMessage<bool>);

    void onCreated() override;

    void Enable(bool on);
    void MuteBotSound(bool mute);

    // ---- not used by the game
    void HideUI(bool hide);
};

// Zooms in on the helicopter of a lesson while the HUD is hidden, and out again.
class CameraTutorial : public Component {
    COMPONENT(CameraTutorial, Component);
    FIELD_WITH(viewHelicopterFOV, 10, int);
    FIELD(myCamera, Ref<Camera>);
    FIELD(gunSpringObj, Ref<SceneObject>);  // holds the weapon

public:
    void onFirstFrame() override;
    void onDestroyed() override;
    void OnHideUI(bool hide);

private:
    Routine Zoom(float from, float to, float duration, bool showGun);

    float currentHelicopterFOV_ = 20;  // to return to
};

}
