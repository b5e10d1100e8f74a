/*
 * Couples the look of controls, texts and pictures to their state. The helpers for switches,
 * sliders and toggles subscribe to the control's change event and repaint from the value it
 * passes; those for switches and sliders also paint once on the first frame, to show the starting
 * value. TextFlatten moves objects about in the scene instead, and keeps in places_ what Restore
 * needs to undo it.
 */
#include "widgets/ControlDecorators.h"
#include "config/rules/Find.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(YSwitchHelper);
REGISTER_COMPONENT(YSliderHelper);
REGISTER_COMPONENT(ToggleHelper);
REGISTER_COMPONENT(SaveButtonScript);
REGISTER_COMPONENT(LevelUpAnimationEvent, OPERATION(AnimationAudioEvent));
REGISTER_COMPONENT(SetMainTexOnShopCash);
REGISTER_COMPONENT(TextFlatten, OPERATION(Flatten), OPERATION(Restore));

void YSwitchHelper::onCreated() {
    if (!mySwitch) mySwitch = object()->get<Toggle>();
    mySwitch->onChange.add({this, &YSwitchHelper::Show});
    // With two states, next and previous come to the same thing, so both buttons flip.
    for (auto& button : {nextBtn, previousBtn})
        if (button) button->onClick.add({this, &YSwitchHelper::Flip});
}

void YSwitchHelper::onFirstFrame() { Show(mySwitch->isOn()); }

void YSwitchHelper::Show(bool on) {
    if (onGraphic) onGraphic->setEnabled(on);
    if (offGraphic) offGraphic->setEnabled(!on);
    if (tick) tick->setActive(on);
}

void YSwitchHelper::Flip() { mySwitch->setOn(!mySwitch->isOn()); }

// ---- not used by the game

void YSliderHelper::onFirstFrame() {
    mySlider->onChange.add({this, &YSliderHelper::Show});
    Show(mySlider->value());
}

void YSliderHelper::Show(float value) {
    // From 0 to 8, a value of 3 is 37.5 percent and is written as 37: the cast cuts the fraction
    // off. A minimum other than 0 gives the plain value.
    myValueTxt->setText(mySlider->minimum() != 0 ? ToText(value)
                                                 : ToText(int(value / mySlider->maximum() * 100)));
}

void ToggleHelper::onFirstFrame() {
    if (auto toggle = object()->get<Toggle>())
        toggle->onChange.add([text = object()->getBelow<Label>()](bool on) {
            if (text) text->setFont(on ? "bold" : "normal");
        });
}

void SaveButtonScript::onCreated() { imgSave->setActive(false); }
void SaveButtonScript::onPointerPress(const PointerEvent&) {
    imgSave->setActive(buttonSave->isInteractable());
}

void LevelUpAnimationEvent::AnimationAudioEvent() { myAnimator->setEnabled(false); }

void TextFlatten::SetOthersEnabled(bool enabled) {
    for (auto& animator : orEmpty(stopAnimators)) animator->setEnabled(enabled);
    for (auto& canvas : orEmpty(disableCanvases)) canvas->setEnabled(enabled);
}

void TextFlatten::Flatten() {
    // A second call would record the target as the texts' parent, and their true places would be
    // lost.
    if (!places_.empty()) return;
    SetOthersEnabled(false);
    for (auto& text : texts) {
        // Recorded before the move, which changes both parent and index. If A and B are children 0
        // and 1 of one parent, A records 0 and leaves, so B records 0 as well. Restore puts B back
        // at 0, then A at 0, which pushes B to 1 again.
        places_.push_back({text, Ref(text->parent()), text->siblingIndex()});
        text->setParent(targetTransform.get());
    }
}

// The last first: each index was taken with the earlier ones gone.
void TextFlatten::Restore() {
    // When nothing is flattened, the animators and canvases are left alone.
    if (!places_.empty()) SetOthersEnabled(true);
    for (; !places_.empty(); places_.pop_back()) {
        auto& place = places_.back();
        place.text->setParent(place.parent.get());
        place.text->setSiblingIndex(place.index);
    }
}

void SetMainTexOnShopCash::onActivated() {
    if (!imageSet) imageSet = object()->get<Image>();
    // SetTexture reads imageSet unchecked, so it is started only when there is one.
    if (imageSet) startRoutine(SetTexture());
}

// Twice: a cell is filled after it is shown, and a portrait has its picture only when it has been drawn.
Routine SetMainTexOnShopCash::SetTexture() {
    _NewTex_1->setPicture(imageSet->picture());
    for (int frames = 0; frames < 2; ++frames) co_await endOfFrame();
    _NewTex_1->setPicture(imageSet->picture());
}

}
