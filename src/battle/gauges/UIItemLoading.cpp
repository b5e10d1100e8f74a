/*
 * Runs count-downs whose only clock is the fill of an image. Each frame Drain lowers that fill,
 * and the routines read it back to learn whether they are done, so no separate timer has to be
 * kept in step.
 */
#include "battle/gauges/UIItemLoading.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(UIItemLoading);
REGISTER_COMPONENT(UITakeSkillInfo);

void Drain(Image& image, float seconds) {
    // A frame of 0.02 seconds in a wait of 2 takes 0.01 off. A wait of 0 empties the image at
    // once.
    image.setFill(seconds > 0 ? image.fill() - world().frameTime() / seconds : 0);
}

SceneObject& UIItemLoading::Overlay() const { return ItemLoading ? *ItemLoading : *object(); }

void UIItemLoading::Disable() { Overlay().setActive(false); }

Routine UIItemLoading::CoolingDown(float castTime, Action<void()> actionCallback, Text status) {
    Ref<UIItemLoading> alive(this);  // its routine may belong to somebody who lives longer
    Overlay().setActive(true);
    sp_ItemLoading->setFill(1);
    if (txt_Countdown) txt_Countdown->setText(ToText(castTime));
    if (txt_Status && !status.isEmpty()) txt_Status->setText(status);
    for (int shown = -1; sp_ItemLoading->fill() > 0;) {
        co_await endOfFrame();
        // The widget may have gone during the wait, so this comes before its fields are touched
        // again.
        if (!alive || !IsShowing()) co_return;
        Drain(*sp_ItemLoading, castTime);
        int left = int(sp_ItemLoading->fill() * castTime);
        // The label is written only when the whole second changes; 2.5 seconds left reads as 2.
        if (txt_Countdown && std::exchange(shown, left) != left) txt_Countdown->setText(Digits(left, 2));
    }
    actionCallback();
    // The callback may have destroyed the widget, so it is checked again.
    if (alive) Disable();
}

void UITakeSkillInfo::SetSource(Ref<Sprite> icon) { mySource->setPicture(std::move(icon)); }

bool UITakeSkillInfo::EqualSource(const Ref<Sprite>& icon) const { return mySource->picture() == icon; }

Routine CoolDown(Ref<Image> cover, float seconds, Action<bool()> cancelled) {
    cover->setFill(1);
    cover->setEnabled(true);
    cover->setCatchesPointer(true);
    while (cover->fill() > 0) {
        co_await endOfFrame();
        Drain(*cover, cancelled() ? 0 : seconds);
    }
    cover->setCatchesPointer(false);
    cover->setEnabled(false);
}

}
