#pragma once
#include "engine/ui/Canvas.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

// The busy overlay. It shows only when the wait takes longer than a moment, and asks to be closed when nobody
// has done so in time. It runs on real time, since the game may be paused meanwhile.
class C_LLoading : public TMK_UIComponent {
    COMPONENT(C_LLoading, TMK_UIComponent);
    OUTPUTS(SocketO_LLoading);
    FIELD(LifeTimeMin, float);           // seconds until it shows
    FIELD_WITH(LifeTimeMax, 10, float);  // and until it asks to be closed

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    void ReShow();  // counts from now again

    double timeToShow_ = 0;
    bool isDestroy_ = false;
    Ref<Canvas> canvas_;
};

}
