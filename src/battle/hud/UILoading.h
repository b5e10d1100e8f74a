#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

// Covers the battle until the player is shown. If that never happens, it leads back to the menu.
class UILoading : public Component {
    COMPONENT(UILoading, Component);
    OPTIONAL_FIELD(centerImage, Ref<Image>);

public:
    void Disable();

    void onCreated() override;
    void onFirstFrame() override;
};

}
