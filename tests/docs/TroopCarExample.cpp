// An example of docs/how-to.md: a car that lets soldiers out behind cover.
#include "battle/enemies/vehicles/CarMoveBase.h"
#include "battle/enemies/vehicles/TroopSpawners.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Maps.h"
#include "framework/util/Extensions.h"

namespace game {

class MoleMove : public CarMoveBase {
    COMPONENT(MoleMove, CarMoveBase);
    FIELD(troops, Ref<SpawmBotBase>);

protected:
    void SetOut() override;
    void OnBotStoped() override;
    Routine DriveOn();
};

REGISTER_COMPONENT(MoleMove);

// The first drive goes to the first hiding place, so that the car halts behind cover.
void MoleMove::SetOut() {
    auto covers = botNet->House->HouseHidePositions;
    SetBotMove(ToVector3(covers.first()->Hide));
}

void MoleMove::OnBotStoped() {
    Base::OnBotStoped();
    // The soldiers come out once; at later halts the car simply drives on.
    if (troops->botSpawmed) return SetBotMove();
    Park();
    // The car stays parked until the spawner calls back, and only then does DriveOn release it
    // and, once that is finished, set it moving.
    troops->SpawmBot([this] { startRoutine(DriveOn()); });
}

Routine MoleMove::DriveOn() {
    co_await Unpark();
    SetBotMove();
}

}
