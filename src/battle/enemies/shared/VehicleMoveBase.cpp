/*
 * Keeps a vehicle's steps to one life by emptying the list at both ends of it. The player is
 * looked up on activation and again SetUpDelay later, when InitVehical runs unless the hub is
 * dead.
 */
#include "battle/enemies/shared/VehicleMoveBase.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"

namespace game {

REGISTER_COMPONENT(VehicleMoveBase);

void VehicleMoveBase::onActivated() {
    Base::onActivated();
    TUtilities::CheckInput(botNet, object(), "BotNetwork");
    vehicleAction.clear();
    target = TUtilities::Player();
    SetUpLate({this, &VehicleMoveBase::StartVehical});
}

void VehicleMoveBase::onDeactivated() {
    Base::onDeactivated();
    vehicleAction.clear();
}

void VehicleMoveBase::StartVehical() {
    target = TUtilities::Player();
    if (!IsDead()) InitVehical();
}

}
