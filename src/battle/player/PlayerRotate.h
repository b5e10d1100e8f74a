#pragma once
#include "battle/player/LookAxis.h"

namespace game {

// Turns the player, or the turret, left and right. Angles are degrees.
class PlayerRotate : public LookAxis {
    COMPONENT(PlayerRotate, LookAxis);
    FIELD_WITH(minimumX, -360, float);
    FIELD_WITH(maximumX, 360, float);
    FIELD(offsetX, float);  // kick-back of each frame

public:
    float rotationX = 0;

    MESSAGE_FIELD(SocketO_RotationX, TED_CallMessage<Ref<SceneObject>>);  // turn this from now on
    MESSAGE_FIELD(SocketO_RotationXValue, TED_ValueMessage<float>);
    MESSAGE_FIELD(SocketO_RotationXOffset, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketO_RotationXSpeed, TED_CallMessage<float>);
    MESSAGE_FIELD(SocketI_GetRotationX, TED_ReturnMessage<Ref<SceneObject>>);
    MESSAGE_FIELD(SocketO_RotaionMax, TED_VoidMessage<>);  // the angle rests on a bound

    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

    void RotateTowards(Ref<SceneObject> target) override;
    float GetRotationX() { return rotationX; }
    void SetRotationX(float target) { rotationX = lerp(rotationX, target, eased(speed)); }
    void SetRotationXOffset(float angle) { rotationX = angle; }
    void OnRotationX(Ref<SceneObject> part) { myTransform = std::move(part); }
    void DoRecoil(float recoil);

private:
    Ref<SceneObject> TurretPart() override { return SocketI_GetRotationX->Call(); }

    float totalOffsetX_ = 0;
    Quat cacheLocalRotation_ = NoRotation;
};

struct RotationOffsetInfo : Record {
    RECORD(RotationOffsetInfo);
    FIELD(mapName, Text);
    FIELD(TurretIndex, int);
    FIELD(rotation, Vec2);  // degrees to the right, and up
};

// Where the player looks when a battle begins, for each map and turret place.
class PlayerRotationOffset : public Component {
    COMPONENT(PlayerRotationOffset, Component);
    FIELD(offsetInfos, List<Ref<RotationOffsetInfo>>);

public:
    MESSAGE_FIELD(SocketO_RotationXOffset, TED_VoidMessage<float>);
    MESSAGE_FIELD(SocketO_RotationYOffset, TED_VoidMessage<float>);

    void onFirstFrame() override;
};

}
