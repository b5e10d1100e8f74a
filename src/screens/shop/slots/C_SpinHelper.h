#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/RewardHolders.h"

namespace game {

// A line with the news of who has won how much at the slot machine, one after the other.
class C_SpinHelper : public TMK_UIComponent {
    COMPONENT(C_SpinHelper, TMK_UIComponent);
    OUTPUTS(SocketO_SpinHelper);
    FIELD(gameNewFeed, Ref<Label>);
    FIELD(useScrollTween, bool);
    FIELD_WITH(useRotateText, true, bool);
    FIELD_WITH(delay, 25, float);  // seconds for each

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void Scroll();
    void OnSpinReward(Text nickname, int gold);
    Routine Add(Text nickname, int gold);
    Routine RotateText();

    List<Text> loadingTextStatesNewFeed = List<Text>::empty();  // the next one first
};

}
