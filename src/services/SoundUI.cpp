/*
 * Connects widgets to SoundManager: events of a widget's life, its presses and its slider
 * movements each check the sound's type or the distance moved, then hand the SoundDefine over.
 * giveSounds fills a screen with these components where controls lack them.
 */
#include "services/SoundUI.h"
#include "engine/assets/Assets.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

namespace game {

REGISTER_COMPONENT(SoundUIElement, OPERATION(OnSubmit));
REGISTER_COMPONENT(SoundUISlider);

void SoundUIElement::onActivated() {
    if (isOneOf(SoundType::BackgroundMusic, SoundType::Effect)) SoundManager::PlaySound(Sound);
}
void SoundUIElement::onDeactivated() {
    SoundManager::StopSound(Sound);  // music only
    // The manager's source plays the clip, not one on this object, so the sound does not depend on
    // the object that is going away.
    if (Sound.soundType == SoundType::Hide) SoundManager::PlaySound(Sound);
}

// It sounds also on a control that cannot be used just now.
void SoundUIElement::onPointerClick(const PointerEvent&) {
    if (isOneOf(SoundType::Button, SoundType::Toggle)) SoundManager::PlaySound(Sound);
}
void SoundUIElement::OnSubmit() {
    auto control = object()->get<Control>();
    bool canBeUsed = control && control->canBeUsed();
    if (Sound.soundType == SoundType::Toggle || (Sound.soundType == SoundType::Button && canBeUsed))
        SoundManager::PlaySound(Sound);
}

void SoundUISlider::onCreated() { mySlider_ = object()->get<Slider>(); }
void SoundUISlider::onActivated() {
    if (mySlider_) mySlider_->onChange.add({this, &SoundUISlider::moved});
}
void SoundUISlider::onDeactivated() {
    if (mySlider_) mySlider_->onChange.remove({this, &SoundUISlider::moved});
}
void SoundUISlider::moved(float value) {
    // Measured from the value that last sounded, not from the previous event, so slow dragging
    // adds up. From 0, a move to 0.5 is silent and one to 0.7 sounds; after that it takes more
    // than 1.325 or less than 0.075.
    if (std::abs(std::abs(currentValue_) - std::abs(value)) <= 0.625f) return;
    currentValue_ = value;
    SoundManager::PlaySound(Sound);
}

static SoundDefine soundOf(SoundType type, const char* clip) {
    SoundDefine sound;
    sound.soundType = type;
    sound.Clip = resources().load<SoundClip>(clip);
    return sound;
}

void giveSounds(SceneObject& screen) {
    for (auto& control : screen.getAllBelow<Control>(true)) {
        auto& object = *control->object();
        // Keeps a sound chosen in the template, and makes a second call on the same screen
        // harmless.
        if (object.get<SoundUIElement>() || object.get<SoundUISlider>()) continue;
        if (auto slider = object.get<Slider>(); slider && !slider->isInteractable()) continue;  // only shows
        if (object.get<Slider>())
            object.add<SoundUISlider>()->Sound = soundOf(SoundType::Slider, "Slide");
        else if (!object.get<InputField>())
            object.add<SoundUIElement>()->Sound = object.get<Toggle>() ? soundOf(SoundType::Toggle, "Toggle")
                                                                       : soundOf(SoundType::Button, "Click");
    }
}

}
