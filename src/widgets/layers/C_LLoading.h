#pragma once
#include "engine/ui/OpacityGroup.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

// The busy overlay. It catches every press from the start, so that nothing is ordered twice, but shows only
// when the wait takes longer than a moment. While a screen only loads, just its sign shows, and the player
// may go on. It asks to be closed when nobody has done so in time, unless an answer is still to come. It runs
// on real time, since the game may be paused meanwhile.
class C_LLoading : public TMK_UIComponent {
    COMPONENT(C_LLoading, TMK_UIComponent);
    OUTPUTS(SocketO_LLoading);
    OPTIONAL_FIELD(Dim, Ref<SceneObject>);  // shows that nothing can be pressed
    FIELD(LifeTimeMin, float);              // seconds until it shows
    FIELD_WITH(LifeTimeMax, 10, float);     // and until it asks to be closed

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    void ReShow();  // counts from now again
    void LetPressesThrough();

    double timeToShow_ = 0;
    bool isDestroy_ = false;
    Ref<OpacityGroup> look_;
};

}
