#include "widgets/layers/C_LLoading.h"
#include "engine/scene/World.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_LLoading);

void C_LLoading::OnComponentAwake() { look_ = object()->getOrAdd<OpacityGroup>(); }
void C_LLoading::SocketLink() { SocketO->ReShow->Register({this, &C_LLoading::ReShow}); }
void C_LLoading::SocketUnlink() { SocketO->ReShow->UnRegister(); }
void C_LLoading::OnComponentDestroy() { SocketO->Dispose(); }

void C_LLoading::ReShow() { timeToShow_ = world().realTime(); }

void C_LLoading::OnComponentCreate() {
    look_->setOpacity(0);
    ReShow();
}

void C_LLoading::OnComponentUpdate() {
    double waited = world().realTime() - timeToShow_;
    if (waited > LifeTimeMin) look_->setOpacity(1);
    if (waited > LifeTimeMax && !ServerRequestSigns::isWaiting() && !std::exchange(isDestroy_, true))
        SocketO->HideThis->Publish();
}

}
