#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game.h"

// Small components beside a control, which keep its look in step with its state.
namespace game {

// Shows one thing while a switch is on and another while it is off. Two buttons may flip it.
class YSwitchHelper : public Component {
    COMPONENT(YSwitchHelper, Component);
    OPTIONAL_FIELD(mySwitch, Ref<Toggle>);  // else the one beside it
    OPTIONAL_FIELD(nextBtn, Ref<Button>);
    OPTIONAL_FIELD(previousBtn, Ref<Button>);
    OPTIONAL_FIELD(onGraphic, Ref<Graphic>);
    OPTIONAL_FIELD(offGraphic, Ref<Graphic>);
    OPTIONAL_FIELD(tick, Ref<SceneObject>);

public:
    void onCreated() override;
    void onFirstFrame() override;

private:
    void Show(bool on);
    void Flip();
};

}
