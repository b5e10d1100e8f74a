/*
 * Turns an object about the vertical axis. In onFrame the look input, the kick-back and its
 * recovery are summed into rotationX, which is then eased into the object's local rotation. The
 * sockets, RotateTowards and DoRecoil only change rotationX, so their effect shows at the next
 * frame. PlayerRotationOffset publishes the starting angles once, on its first frame.
 */
#include "battle/player/PlayerRotate.h"
#include "core/RecordTables.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"
#include "framework/messaging/Join.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Maps.h"

namespace game {

REGISTER_COMPONENT(PlayerRotate);
REGISTER_COMPONENT(PlayerRotationOffset);
RECORDS(lookRecords, RotationOffsetInfo);

void PlayerRotate::onActivated() {
    LookAxis::onActivated();
    SocketO_RotationX->Register({this, &Self::OnRotationX});
    // Setting a value through this socket moves only part of the way to it, by the eased speed;
    // the offset socket below sets the angle at once.
    SocketO_RotationXValue->Register({this, &Self::GetRotationX}, {this, &Self::SetRotationX});
    SocketO_RotationXOffset->Register({this, &Self::SetRotationXOffset});
    SocketO_RotationXSpeed->Register({this, &Self::SetSpeed});
}

void PlayerRotate::onDeactivated() {
    LookAxis::onDeactivated();
    UnRegisterAll(SocketO_RotationX, SocketO_RotationXValue, SocketO_RotationXOffset, SocketO_RotationXSpeed);
}

void PlayerRotate::onFrame() {
    const float turn = Turn(axes().axis("Touch X"), -Input::get().gyroscope.rate().y);
    const float recovery = Recovery(totalOffsetX_);
    if (offsetX != 0 && random().unit() < 0.5) offsetX = -offsetX;
    if (std::abs(totalOffsetX_) < maxKickback)
        totalOffsetX_ += offsetX;
    else
        resetDelay *= 0.5f;
    // Only the angle with its turn is clamped. Kick and recovery are added afterwards and may pass
    // a bound until the next frame clamps again.
    rotationX = ClampAngle(rotationX + turn, minimumX, maximumX) + offsetX - recovery;
    if (rotationX == minimumX || rotationX == maximumX) SocketO_RotaionMax->Publish();
    // A turn to the left uses up kick-back, one to the right does not: from 3, with a recovery of
    // 0.5, a turn of -1 leaves 1.5 and a turn of 1 leaves 2.5.
    totalOffsetX_ = std::max(totalOffsetX_ + std::min(turn, 0.f) - recovery, 0.f);

    const Quat target = originalRotation_ * angleAxis(rotationX, Up);
    cacheLocalRotation_ = slerp(cacheLocalRotation_, target, Easing(totalOffsetX_));
    myTransform->setLocalRotation(cacheLocalRotation_);
}

void PlayerRotate::RotateTowards(Ref<SceneObject> target) {
    SceneObject* camera = MainCamera().object();
    const float angle = angleBetween(target->position() - camera->position(), camera->forward());
    // The angle between the directions has no sign, so the target's side in local space supplies
    // it: 20 degrees to the left adds a fraction of -20.
    rotationX += eased(0.1f) * (myTransform->toLocal(target->position()).x > 0 ? angle : -angle);
}

void PlayerRotate::DoRecoil(float recoil) { rotationX += DegreesPerRecoil * recoil; }

void PlayerRotationOffset::onFirstFrame() {
    if (!offsetInfos || player().IsTutorialMode()) return;
    for (auto& info : offsetInfos)
        if (info->mapName == player().MapName && info->TurretIndex == ConfigDataHelper::TurretIndex) {
            SocketO_RotationXOffset->Publish(info->rotation.x);
            SocketO_RotationYOffset->Publish(info->rotation.y);
            return;
        }
}

}
