#include "widgets/layers/C_LLoading.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(C_LLoading);

void C_LLoading::OnComponentAwake() { canvas_ = object()->get<Canvas>(); }
void C_LLoading::SocketLink() { SocketO->ReShow->Register({this, &C_LLoading::ReShow}); }
void C_LLoading::SocketUnlink() { SocketO->ReShow->UnRegister(); }
void C_LLoading::OnComponentDestroy() { SocketO->Dispose(); }

void C_LLoading::ReShow() { timeToShow_ = world().realTime(); }

void C_LLoading::OnComponentCreate() {
    canvas_->setEnabled(false);
    ReShow();
}

void C_LLoading::OnComponentUpdate() {
    double waited = world().realTime() - timeToShow_;
    if (waited > LifeTimeMin && !canvas_->isEnabled()) canvas_->setEnabled(true);
    if (waited > LifeTimeMax && !std::exchange(isDestroy_, true)) SocketO->HideThis->Publish();
}

}
