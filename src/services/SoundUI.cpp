#include "services/SoundUI.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Slider.h"

namespace game {

REGISTER_COMPONENT(SoundUIElement, OPERATION(OnSubmit));
REGISTER_COMPONENT(SoundUISlider);

void SoundUIElement::onActivated() {
    if (isOneOf(SoundType::BackgroundMusic, SoundType::Effect)) SoundManager::PlaySound(Sound);
}
void SoundUIElement::onDeactivated() {
    SoundManager::StopSound(Sound);  // music only
    if (Sound.soundType == SoundType::Hide) SoundManager::PlaySound(Sound);
}

// Also on a control that cannot be used just now.
void SoundUIElement::onPointerClick(const PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    if (isOneOf(SoundType::Button, SoundType::Toggle)) SoundManager::PlaySound(Sound);
}
void SoundUIElement::OnSubmit() {
    auto control = object()->get<Control>();
    bool canBeUsed = control && control->canBeUsed();
    if (Sound.soundType == SoundType::Toggle || (Sound.soundType == SoundType::Button && canBeUsed))
        SoundManager::PlaySound(Sound);
}

void SoundUISlider::onCreated() { mySlider = object()->get<Slider>(); }
void SoundUISlider::onActivated() {
    if (mySlider) mySlider->onChange.add({this, &SoundUISlider::moved});
}
void SoundUISlider::onDeactivated() {
    if (mySlider) mySlider->onChange.remove({this, &SoundUISlider::moved});
}
void SoundUISlider::moved(float value) {
    if (std::abs(std::abs(currentValue) - std::abs(value)) <= 0.625f) return;
    currentValue = value;
    SoundManager::PlaySound(Sound);
}

}
