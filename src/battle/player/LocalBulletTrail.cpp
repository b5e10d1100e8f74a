/*
 * Runs one bullet from the pool through flight and impact. Init() sets it up and starts
 * TargetDetectedAsync(), which waits for the flight clip, moves the object to the hit point, plays
 * the impact and calls Return(). Switching the action camera off returns the bullet early.
 */
#include "battle/player/LocalBulletTrail.h"
#include "battle/session/CameraManager.h"
#include "config/model/Modes.h"
#include "engine/motion/Animator.h"
#include "services/SoundManager.h"
#include "state/queries/Modes.h"

namespace game {

REGISTER_COMPONENT(LocalBulletTrail, OPERATION(ShowMuzzleFlash));

void LocalBulletTrail::onActivated() {
    if (auto manager = CameraManager::Instance())
        manager->SocketO_EnableBothCam->AddListener({this, &Self::OnActionCameraEnable});
}

void LocalBulletTrail::onDeactivated() {
    auto manager = CameraManager::Instance();
    if (!manager) return;
    // The listener goes first, so that switching the cameras off below cannot call Return() again.
    manager->SocketO_EnableBothCam->RemoveListener({this, &Self::OnActionCameraEnable});
    manager->Enable(false);
}

void LocalBulletTrail::Init(Vec3 hit, bool silence, int botId) {
    object()->setActive(true);
    FireParticle->setActive(!silence);
    Point = hit;
    auto config = ConfigDataHelper::GetPVEConfig();
    // Without a config or a list both flags become false, which also clears what an earlier use of
    // this pooled object left.
    IsVehicle = config && config->Vehicles && config->Vehicles.contains(botId);
    IsHelicopter = config && config->Helicopters && config->Helicopters.contains(botId);
    if (!isRunning()) {  // nothing else would let time go on
        if (auto manager = CameraManager::Instance()) manager->Enable(false);
        return;
    }
    animator->restart();
    if (auto sound = object()->get<SoundSource>()) {  // in the one group that is not muted now
        if (auto sounds = SoundManager::Instance()) sound->group = sounds->soundBulletLineMaster;
        sound->play();
    }
    startRoutine(TargetDetectedAsync());
}

Routine LocalBulletTrail::TargetDetectedAsync() {
    constexpr float LastStretch = 5;  // metres that the clip of the impact shows
    const float maxDistance = distance(object()->position(), Point);
    // For a hit 80 metres away the flight ends once the bullet is more than 75 metres out, or when
    // its clip is over. A hit nearer than 5 metres skips the wait.
    while (animator->state().part < 1 &&
           distance(object()->position(), BulletNormal->position()) + LastStretch <= maxDistance)
        co_await nextFrame();

    object()->setPosition(Point);
    animator->setTrigger(IsVehicle ? "IsChangeVehicle" : IsHelicopter ? "IsChangeHelicopter" : "IsChange");
    // One frame passes before the first test, so that the trigger can take effect; the finished
    // flight clip could otherwise pass for a finished impact.
    do co_await nextFrame();
    while (animator->state().part < 1);
    Return();
}

void LocalBulletTrail::ShowMuzzleFlash() {
    auto flash = MuzzleFlashPrefab ? ObjectPool::Instance()->PopFromPool(MuzzleFlashPrefab) : nullptr;
    if (!flash) return;
    flash->setPosition(object()->position());
    flash->setRotation(object()->rotation());
}

void LocalBulletTrail::OnActionCameraEnable(bool isEnable) {
    if (!isEnable) Return();
}

void LocalBulletTrail::Return() { ObjectPool::Instance()->PushToPool(Ref(object())); }

}
