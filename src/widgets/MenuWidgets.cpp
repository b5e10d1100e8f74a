/*
 * Adjusts menu widgets to values, time and the shape of the screen. SliderNumber and
 * ChangeTextcolor look at their control every frame, while the layout helpers measure the phone
 * once, as they are set up, and don't follow later changes. C_ResourceManager alone changes
 * settings that reach beyond its own widget.
 */
#include "widgets/MenuWidgets.h"
#include "engine/device/Phone.h"
#include "engine/draw/Display.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include "framework/widgets/SmallWidgets.h"
#include "state/queries/Features.h"
#include "text/Culture.h"
#include <numbers>

namespace game {

REGISTER_COMPONENT(C_RowEffectStart);
REGISTER_COMPONENT(C_ResourceManager);
REGISTER_COMPONENT(C_CampaignHelper);
REGISTER_COMPONENT(ChangeTextcolor);
REGISTER_COMPONENT(SliderNumber);
REGISTER_COMPONENT(Flare);
REGISTER_COMPONENT(C_NotchHelper);
REGISTER_COMPONENT(ScaleWithResolution);
REGISTER_COMPONENT(ImageAspectRatio);

void C_ResourceManager::OnComponentCreate() {
    display().frameLimit = 30;
    world().setTimeScale(1);
}
void C_ResourceManager::OnComponentDestroy() { display().frameLimit = 0; }

void SliderNumber::onFrame() {
    // Compares the bar's raw value, before scale. As shown_ starts at -1, a bar at 0 or above gets
    // its number on the first frame.
    if (shown_ == Bar->value()) return;
    shown_ = Bar->value();
    char number[32];
    // With scale 100 and digits 1, a value of 0.25 is written as 25.0 before Decimal takes it.
    std::snprintf(number, sizeof number, "%.*f", digits, double(shown_ * scale));
    Value->setText(Decimal(number));
}

void Flare::onActivated() {
    auto light = object()->getOrAdd<OpacityGroup>();
    light->setOpacity(0);
    // If the light is shown again in mid-flare, the earlier tween would still be writing opacity
    // and would hide the object too soon.
    Tween::cancelAll(*object());
    Tween::number(*object(), 0, std::numbers::pi_v<float>, seconds, [light](float part) {
        // The sine is 0 at both ends of 0 to pi and 1 in the middle, so one tween both raises the
        // light and puts it out.
        light->setOpacity(std::sin(part));
    }).whenDone([this] { object()->setActive(false); });
}

// ---- screens of other shapes

void C_NotchHelper::OnComponentAwake() {
    auto& device = phone();
    if (device.orientation != Orientation::LandscapeLeft || device.cutouts.empty()) return;
    auto& cutout = device.cutouts[0];
    float height = float(device.screen.height);
    // As fractions of the screen's height, these compare with detectSize at any resolution.
    float bottom = float(cutout.y) / height, top = float(cutout.y + cutout.height) / height;
    float right = float(cutout.x + cutout.width) / float(device.screen.width);
    // The three lists belong together by index, so the other two must be at least as long as this
    // one.
    for (int i = 0; i < myRectTransforms.size(); ++i) {
        if (!myRectTransforms[i]) continue;
        float low = detectSize[i].x, high = detectSize[i].y;
        auto lies = [&](float edge) { return edge >= low && edge <= high; };
        // A cutout from 0.4 to 0.6 and a band from 0.5 to 0.7: type 0 fails, as 0.4 lies outside;
        // type 1 holds, as 0.6 lies inside; type 2 fails. Any other type never matches.
        bool isInTheWay = conditionTypes[i] == 0   ? bottom >= low && top <= high
                          : conditionTypes[i] == 1 ? lies(top)
                                                   : conditionTypes[i] == 2 && lies(bottom);
        // The left edge's anchor moves to where the cutout ends; the upper anchor stays.
        if (isInTheWay) myRectTransforms[i]->setAnchors({right, 0}, myRectTransforms[i]->anchorMax());
    }
}

// ---- not used by the game

void C_RowEffectStart::OnComponentAwake() {
    // OnComponentCreate and Grow use the group unchecked, so it has to be found before they run.
    if (!CanvasGroup) CanvasGroup = object()->getOrAdd<OpacityGroup>();
}
void C_RowEffectStart::OnComponentCreate() {
    CanvasGroup->setOpacity(0);
    CanvasGroup->object()->setLocalScale(Vec3(0.5f));
    startRoutine(Grow());
}
Routine C_RowEffectStart::Grow() {
    // At 0.05 a row, the first row waits 0 seconds and the fourth 0.15.
    co_await seconds(timeWait * float(object()->siblingIndex()));
    CanvasGroup->setOpacity(1);
    Tween::localScale(*CanvasGroup->object(), Vec3(1), timeScale);
}

void C_CampaignHelper::OnComponentCreate() {
    // uiNew shows the new entries whatever the configuration says.
    bool hasMap = uiNew || ConfigDataHelper::GetActiveWorlMap();
    for (auto& object : {newPvEObj, newPvPObj}) object->setActive(hasMap);
    for (auto& object : {oldPvEObj, oldPvPObj}) object->setActive(!hasMap);
}

void ChangeTextcolor::onFrame() {
    constexpr Color Grey{166 / 255.f, 171 / 255.f, 173 / 255.f, 1};
    Text->Graphic::setColor(Button->isInteractable() ? Color{1, 1, 1, 1} : Grey);
}

static Vec2 shape() { return GetAspectRatio(phone().screen.width, phone().screen.height); }

void ScaleWithResolution::onCreated() {
    Vec2 s = shape();
    // The two exact pairs, both a little over 2.16 to 1, can't be reduced to a ratio with 9, so
    // the first test would miss them.
    if ((s.x > 17 && s.y == 9) || s == Vec2(275, 127) || s == Vec2(145, 67)) object()->setLocalScale(scale);
}

void ImageAspectRatio::onCreated() {
    auto place = [this](Vec2 position, Vec2 size) {
        myRectTransform->setAnchoredPosition(position);
        myRectTransform->setSizeDelta(size);
    };
    if (shape() == Vec2(4, 3)) place(Position43, WidthHeight43);
    if (shape() == Vec2(16, 9)) place(Position169, WidthHeight169);
}

}
