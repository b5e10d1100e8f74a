#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game.h"

// Small components beside a control, which keep its look in step with its state.
namespace engine {
class Animator;
class Canvas;
class Label;
class Slider;
}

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

// ---- not used by the game

// Writes a slider's value: as it is, or, where the slider begins at 0, in whole percent.
class YSliderHelper : public Component {
    COMPONENT(YSliderHelper, Component);
    FIELD(mySlider, Ref<Slider>);
    FIELD(myValueTxt, Ref<Label>);

public:
    void onFirstFrame() override;

private:
    void Show(float value);
};

// The first text of a toggle is bold while that is on.
class ToggleHelper : public Component {
    COMPONENT(ToggleHelper, Component);

public:
    void onFirstFrame() override;
};

// Shows something while a button that can be used is held down.
class SaveButtonScript : public Component {
    COMPONENT(SaveButtonScript, Component);
    FIELD(imgSave, Ref<SceneObject>);
    FIELD(buttonSave, Ref<Button>);

public:
    void onCreated() override;
    void onPointerPress(const PointerEvent&) override;
    void onPointerRelease(const PointerEvent&) override { onCreated(); }
};

// Lets a clip stop its own animator.
class LevelUpAnimationEvent : public Component {
    COMPONENT(LevelUpAnimationEvent, Component);
    FIELD(myAnimator, Ref<Animator>);

public:
    void AnimationAudioEvent();
};

// Lifts texts out of their places, so that they are drawn above all else, and puts them back.
class TextFlatten : public Component {
    COMPONENT(TextFlatten, Component);
    FIELD(targetTransform, Ref<SceneObject>);
    FIELD(texts, List<Ref<SceneObject>>);
    OPTIONAL_FIELD(stopAnimators, List<Ref<Animator>>);  // rest meanwhile
    OPTIONAL_FIELD(disableCanvases, List<Ref<Canvas>>);

public:
    void Flatten();
    void Restore();

private:
    void SetOthersEnabled(bool enabled);

    struct Place {
        Ref<SceneObject> text, parent;
        int index;
    };
    std::vector<Place> places_;  // empty unless flattened
};

// Hands an image's picture to a second layer, such as its shadow or its glow.
class SetMainTexOnShopCash : public Component {
    COMPONENT(SetMainTexOnShopCash, Component);
    OPTIONAL_FIELD(imageSet, Ref<Image>);  // else its own
    FIELD(_NewTex_1, Ref<Image>);

public:
    void onActivated() override;

private:
    Routine SetTexture();
};

}
