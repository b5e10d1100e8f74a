/*
 * Turns a health fraction into the widths of two bars and a gradient colour. SetSliderValue is the
 * way in: it clamps the fraction, hands it to Slide once for each bar with that bar's own time,
 * and sets the colour for the final value while the bars are still moving.
 */
#include "battle/gauges/HPSliderController.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(HPSliderController);

void HPSliderController::SetSliderValue(float fraction) {
    fraction = clamp01(fraction);
    Slide(m_MainImage, fraction, timeMain, nullptr);
    Slide(m_SubImage, fraction, timeSub, otherObj);
    SetColor(fraction);
}

void HPSliderController::Slide(const Ref<Image>& image, float to, float seconds, Ref<SceneObject> unscaled) {
    if (!image) return;
    SceneObject* bar = image->object();
    // A new value takes over from the width reached so far, and the old tween must not go on
    // writing to the same bar.
    Tween::cancelAll(*bar);
    Tween::number(*bar, bar->localScale().x, to, seconds, [bar, unscaled, low = xMin, full = xMax](float x) {
        bar->setLocalScale({std::clamp(x, low, full), full, full});
        // Undoes the bar's stretch: at x = 0.5 and a full width of 1 the scale is 2. Zero has no
        // inverse, so it gets 0.
        if (unscaled) unscaled->setLocalScale({x == 0 ? 0 : full / x, full, full});
    }).ease(Ease::InQuadratic);
}

void HPSliderController::resetSlider(float fraction) {
    timeSub = 0;
    SetSliderValue(fraction);
}

void HPSliderController::SetColor(float fraction) {
    if (setColor && m_FillImage && hpGradient.keys) m_FillImage->setColor(hpGradient.at(fraction));
}

void HPSliderController::SetSliderColor(bool down) {
    if (down)
        SetColor(0.1f);
    else if (m_MainImage)
        SetColor(m_MainImage->object()->localScale().x);
}

void HPSliderController::SetDefaultValue(int maximum) {
    defaultValue = maximum;
    SetNewValue(maximum);
}

void HPSliderController::SetNewValue(int value) {
    if (infoText) infoText->setText(Format("{0}/{1}", value, defaultValue));
    // 30 of 120 gives 0.25; a maximum of 0 shows an empty bar.
    SetSliderValue(defaultValue ? float(value) / float(defaultValue) : 0);
}

}
