/*
 * Keeps a busy overlay invisible for its first moments, then shows it, and finally asks to be
 * closed. Each frame measures the real time since the layer was created or ReShow last came, and
 * also adjusts whether presses are caught, since requests may start or end meanwhile.
 */
#include "widgets/layers/C_LLoading.h"
#include "engine/scene/World.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_LLoading);

void C_LLoading::OnComponentAwake() {
    look_ = object()->getOrAdd<OpacityGroup>();
    LetPressesThrough();
}
void C_LLoading::SocketLink() { SocketO->ReShow->Register({this, &C_LLoading::ReShow}); }
void C_LLoading::SocketUnlink() { SocketO->ReShow->UnRegister(); }
void C_LLoading::OnComponentDestroy() { SocketO->Dispose(); }

void C_LLoading::ReShow() { timeToShow_ = world().realTime(); }

void C_LLoading::OnComponentCreate() {
    look_->setOpacity(0);
    ReShow();
}

void C_LLoading::LetPressesThrough() {
    bool onlyLoads = ServerRequestSigns::isWaiting() && !ServerRequestSigns::isOrdering();
    look_->setCatchesPointer(!onlyLoads);
    if (Dim) Dim->setActive(!onlyLoads);
}

void C_LLoading::OnComponentUpdate() {
    LetPressesThrough();
    double waited = world().realTime() - timeToShow_;
    if (waited > LifeTimeMin) look_->setOpacity(1);
    // The exchange stands last, so the flag is set only once the other conditions hold, and the
    // request to close goes out a single time.
    if (waited > LifeTimeMax && !ServerRequestSigns::isWaiting() && !std::exchange(isDestroy_, true))
        SocketO->HideThis->Publish();
}

}
