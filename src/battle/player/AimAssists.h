#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace engine {
class Camera;
}

// The helps in aiming. Their radii are metres beside the line of sight, at any distance, unless told
// otherwise; `looker` is the battle camera.
namespace game {

class BotNetwork;

// Steers the view to the nearest enemy while the player fires without looking about.
class PlayerAutoAim : public Component {
    COMPONENT(PlayerAutoAim, Component);
    FIELD_WITH(maxRadius, 2, float);
    FIELD_WITH(minRadius, 0.1f, float);  // nearer than this it rests
    FIELD_WITH(timeFindNextTarget, 1, float);
    FIELD_WITH(speed, 0.03f, float);  // part of the way in each frame
    FIELD(looker, Ref<SceneObject>);
    FIELD(m_CanSwitchTargets, bool);  // a swipe looks for another target
    FIELD_WITH(m_SwitchTargetInputName, "Touch X", Text);
    FIELD_WITH(m_SwitchTargetMagnitude, 0.8f, float);

public:
    Ref<BotNetwork> followTarget;

    MESSAGE_FIELD(SocketO_RotationXValue, TED_ValueMessage<float>);
    MESSAGE_FIELD(SocketO_RotationYValue, TED_ValueMessage<float>);
    MESSAGE_FIELD(SocketO_RotationXSpeed, TED_VoidMessage<float>);
    MESSAGE_FIELD(SocketO_RotationYSpeed, TED_VoidMessage<float>);
    MESSAGE_FIELD(SocketI_IsOutOfAmmo, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_DisableRaycast, TED_CallMessage<bool>);

    void onFirstFrame() override;
    void onFrame() override;
    void onDestroyed() override;

    void OnAimChange(bool on) { setEnabled(on); }
    void OnDisableRaycast(bool disable) { autoFire_ = !disable; }

private:
    void Search();
    void SwitchOnSwipe();
    void Steer(Vec3 point, Vec2 offset);

    float nextTime_ = 0;  // of the last search
    bool allowTargetSwitch_ = true, autoFire_ = false, resetTarget_ = true, resetSpeed_ = true;
};

// Fires by itself while an enemy, a pickup or an object of a lesson lies under the crosshair, and leads the
// shots there.
class PlayerFireAssist : public Component {
    COMPONENT(PlayerFireAssist, Component);
    FIELD_WITH(radius, 33, float);  // pixels of a screen 1920 wide
    FIELD_WITH(checkTime, 0.5f, float);
    FIELD_WITH(timeContinuteFire, 0.1f, float);  // seconds; a search in vain takes a frame of them
    FIELD(looker, Ref<SceneObject>);
    FIELD(layerMask, int);  // bodies, and what hides them

public:
    Ref<SceneObject> LegalResult;  // what the last search found
    List<Ref<SceneObject>> Others;

    MESSAGE_FIELD(SocketO_FireAssist, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_GetLegal, TED_ReturnMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_SetOtherItem, TED_CallMessage<List<Ref<SceneObject>>>);

    void onCreated() override;
    void onFrame() override;
    void onDestroyed() override;

    Ref<SceneObject> GetLegal();
    void SetOtherItem(List<Ref<SceneObject>> items) { Others = std::move(items); }
    void OnFireAssistChanged(bool on);

private:
    struct Best;
    void SetFireAssist(bool on);
    Ref<SceneObject> GetLegalNew();
    void ScanEnemies(Best& best);
    void ScanDrops(Best& best, float reach);
    void Consider(Best& best, const Ref<SceneObject>& thing, float reach);

    Ref<Camera> curentAimCam_;
    float currentTime_ = 0, countTime_ = 3;
    bool isFireAssist_ = false;

public:
    // ---- not used by the game
    bool IsFireAssist() const { return isFireAssist_; }
};

// Fires by itself while the line of sight meets something of its layers; off until told otherwise.
class CameraAutoFire : public Component {
    COMPONENT(CameraAutoFire, Component);
    FIELD(layerMask, int);

public:
    static constexpr int maxDistance = 1000;

    MESSAGE_FIELD(SocketO_AutoFire, TED_VoidMessage<bool>);
    MESSAGE_FIELD(SocketO_DisableRaycast, TED_CallMessage<bool>);

    void onFirstFrame() override;
    void onFrame() override;

    void OnDisableRaycast(bool disable);

private:
    void SetAutoFire(bool on);

    bool isDisableRaycast_ = true, isAutoFire_ = false;

public:
    // ---- not used by the game
    bool IsAutoFire() const { return isAutoFire_; }
};

// ---- not used by the game

// Pulls the view to a point of an enemy, and now and then the shot too. The player's template has none.
class PlayerAimAssist : public Component {
    COMPONENT(PlayerAimAssist, Component);
    FIELD_WITH(targetRadius, 2, float);
    FIELD_WITH(slowRadius, 1, float);
    FIELD_WITH(rate, 30, float);  // about this many shots of a hundred are led
    FIELD_WITH(timeFindNextTarget, 1, float);
    FIELD(looker, Ref<SceneObject>);

public:
    Ref<BotNetwork> followTarget;
    Ref<SceneObject> legal;

    MESSAGE_FIELD(SocketO_RotationXValue, TED_ValueMessage<float>);
    MESSAGE_FIELD(SocketO_RotationYValue, TED_ValueMessage<float>);
    MESSAGE_FIELD(SocketI_IsOutOfAmmo, TED_ConditionMessage);
    MESSAGE_FIELD(SocketO_GetLegal, TED_ReturnMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_GetSlowState, TED_ReturnMessage<bool>);

    void onActivated() override;
    void onFirstFrame() override;
    void onFrame() override;
    void onDeactivated() override;
    void onDestroyed() override;

    Ref<SceneObject> GetLegal();
    bool GetSlowState() { return legal && isSlowState_; }
    void OnAimAssistChanged(bool on) { setEnabled(on); }

private:
    bool Follow();

    float nextTime_ = 0;  // of the last search
    bool isSlowState_ = false;
};

}
