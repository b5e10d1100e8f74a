/*
 * Switches a scene in and out of its special camera states, and zooms a lesson's camera while the
 * HUD is hidden. The three switches share the component's enabled flag, which IsShowing reads, and
 * each publishes its own message; only Enable also stops game time. The message of HideUI drives
 * CameraTutorial, which starts a zoom in or out.
 */
#include "battle/session/CameraManager.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"
#include "services/SoundManager.h"

namespace game {

REGISTER_COMPONENT(CameraManager, OPERATION(Enable), OPERATION(HideUI));
REGISTER_COMPONENT(CameraTutorial);

namespace {
Ref<CameraManager> instance;
}

Ref<CameraManager> CameraManager::Instance() {
    if (!instance) instance = world().find<CameraManager>();
    return instance;
}

bool CameraManager::IsShowing() { return instance && instance->isEnabled(); }

void CameraManager::onCreated() {
    instance = Ref(this);
    setEnabled(false);
}

void CameraManager::Enable(bool on) {
    setEnabled(on);
    SocketO_EnableBothCam->Publish(on);
    world().setTimeScale(on ? 0 : 1);
    SoundManager::MuteAudio(on);
    // Cleared whenever the camera is switched on, so that MayShowDeath holds a death back until
    // the new bullet has arrived.
    if (on) HitTarget = false;
}

void CameraManager::HideUI(bool hide) {
    setEnabled(hide);
    SocketO_HideUI->Publish(hide);
    SoundManager::MuteAudio(hide);
}

void CameraManager::MuteBotSound(bool mute) {
    setEnabled(mute);
    IsMuteBotSound = mute;
    SocketO_MuteBotSound->Publish(mute);
}

// ---- the zoom of the lesson

void CameraTutorial::onFirstFrame() {
    if (auto manager = CameraManager::Instance())
        manager->SocketO_HideUI->AddListener({this, &Self::OnHideUI});
}

void CameraTutorial::onDestroyed() {
    if (instance) instance->SocketO_HideUI->RemoveListener({this, &Self::OnHideUI});
}

void CameraTutorial::OnHideUI(bool hide) {
    const float now = myCamera->fieldOfView;
    if (hide) {
        currentHelicopterFOV_ = now;
        gunSpringObj->setActive(false);
        startRoutine(Zoom(now, float(viewHelicopterFOV), 1, false));
    } else
        startRoutine(Zoom(now, currentHelicopterFOV_, 0.25f, true));
}

Routine CameraTutorial::Zoom(float from, float to, float duration, bool showGun) {
    co_await seconds(2);
    for (float part = 0; part < 1;) {
        part += world().frameTime() / duration;
        // smoothstep clamps its input, so a last frame that carries part past 1, say to 1.03,
        // still ends exactly at the target.
        myCamera->fieldOfView = lerp(from, to, glm::smoothstep(0.f, 1.f, part));
        co_await nextFrame();
    }
    if (showGun) gunSpringObj->setActive(true);
}

}
