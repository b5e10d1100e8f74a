#pragma once
#include "battle/enemies/shared/UnitPart.h"
#include "engine/scene/StepList.h"

namespace game {

// What moves a ground vehicle or a boat: a list of the steps that it takes each frame just now.
class VehicleMoveBase : public UnitPart {
    COMPONENT(VehicleMoveBase, UnitPart);
    FIELD(StyleVehicle, int);  // tells riders what they ride on

public:
    MESSAGE_FIELD(OnAshore, TED_VoidMessage<>);
    MESSAGE_FIELD(OnBoadMoveInDone, TED_VoidMessage<>);

    Ref<SceneObject> target;  // the player
    StepList vehicleAction;

    void onActivated() override;
    void onFrame() override { vehicleAction.run(); }
    void onDeactivated() override;

    // Its damage component tells it; only a machine that was killed hears this.
    virtual void OnDead(bool byGun) {}

protected:
    virtual void InitVehical() {}  // a moment after each activation, if it still lives

private:
    void StartVehical();
};

}
