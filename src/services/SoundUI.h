#pragma once
#include "services/SoundManager.h"

namespace engine {
class Control;
class Slider;
}

namespace game {

// Gives a widget or a screen its sound. When it plays follows from the sound's type: Button and Toggle when
// pressed, Effect when the widget appears, Hide when it goes. BackgroundMusic plays for as long as it is
// shown.
class SoundUIElement : public Component {
    COMPONENT(SoundUIElement, Component);
    FIELD(Sound, SoundDefine);

public:
    void onActivated() override;
    void onDeactivated() override;
    void onPointerClick(const PointerEvent& event) override;

private:
    bool isOneOf(SoundType a, SoundType b) const { return Sound.soundType == a || Sound.soundType == b; }

public:
    // ---- not used by the game
    void OnSubmit();  // confirmed without a pointer, as a field by the enter key
};

// The ticking of a slider that moves a good way.
class SoundUISlider : public Component {
    COMPONENT(SoundUISlider, Component);
    FIELD(Sound, SoundDefine);

public:
    void onCreated() override;
    void onActivated() override;
    void onDeactivated() override;

private:
    void moved(float value);

    Ref<Slider> mySlider_;    // that of the same object
    float currentValue_ = 0;  // where it last sounded
};

// Controls of a screen's template that have no sound of their own get the usual one.
void giveSounds(SceneObject& screen);

}
