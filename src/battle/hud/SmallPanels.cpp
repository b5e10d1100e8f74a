/*
 * Drives several small, independent battle widgets. The fire assist tint follows a setting and a
 * message, while the signs for rocket guidance and frame rate poll their values each frame. The
 * other two place a widget over a world object and scroll a reward's name that is too long for its
 * frame.
 */
#include "battle/hud/SmallPanels.h"
#include "battle/hud/Panel.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/weapon/LocalRPG.h"
#include "engine/assets/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Camera.h"
#include "text/BattleTexts.h"
#include "text/Culture.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(UIFireAssist);
REGISTER_COMPONENT(GuidanceSign);
REGISTER_COMPONENT(FrameRateSign);
REGISTER_COMPONENT(UIFixedObj);
REGISTER_COMPONENT(UIEndGameItem);

// ---- fire assist

void UIFireAssist::onActivated() { callLater({this, &UIFireAssist::FindImages}, 0.1f); }

// Relies on the layout: the images to tint lie below the first child of this object's parent.
void UIFireAssist::FindImages() { myImages = object()->parent()->child(0)->getAllBelow<Image>(); }

void UIFireAssist::onFirstFrame() {
    Config::OnFireAssistChanged.add({this, &UIFireAssist::OnFireAssistChanged});
    SocketO_FireAssist->Register({this, &UIFireAssist::OnFireAssist});
    // Applies the stored setting at once, since the event reports only later changes.
    OnFireAssistChanged(Config::ToggleFireAssist);
}

void UIFireAssist::onDestroyed() {
    // The event belongs to Config, not to this component, so the listener has to be taken off by
    // hand.
    Config::OnFireAssistChanged.remove({this, &UIFireAssist::OnFireAssistChanged});
}

void UIFireAssist::OnFireAssistChanged(bool on) {
    setEnabled(on);
    // Resets the tint, so that switching the assist off while it shoots does not leave the control
    // highlighted.
    OnFireAssist(false);
}

void UIFireAssist::OnFireAssist(bool engaged) {
    if (!myImages) return;
    for (auto& image : myImages)
        if (image) image->setColor(engaged ? changeColor : defaultColor);
}

// ---- readings

void GuidanceSign::onFrame() {
    bool guided = ChangePlayerRocketType::AreRocketsGuided();
    // An empty shown_ equals neither value, so the first frame writes the texts; after that only a
    // change does.
    if (std::exchange(shown_, guided) == guided) return;
    Name->setText(guided ? HudContent::Guided() : HudContent::Straight());
    Icon->setText(guided ? "<icon=crosshairs-gps>" : "<icon=arrow-up-bold>");
}

// Real time: the game's own stands still at times.
void FrameRateSign::onFrame() {
    constexpr double Interval = 0.5;
    text->setEnabled(Config::ToggleFPSSetting);
    ++frames_;
    double now = world().realTime(), passed = now - since_;
    if (passed < Interval) return;
    // Divides by the time really passed, not by Interval: 33 frames in 0.55 seconds read as 60.
    text->setText(Format(HudContent::FrameRate(), int(std::lround(frames_ / passed))));
    since_ = now;
    frames_ = 0;
}

// ---- not used by the game

void UIFixedObj::onFrame() {
    auto camera = Camera::main();
    if (!camera || !obj) return;
    auto& canvas = *Rectangle::of(*object()->getAbove<Canvas>()->topmost().object());
    Vec2 at = canvas.fromScreen(Vec2(camera->toScreen(obj->position())));
    Vec2 half = canvas.size() * 0.5f, size = Rectangle::of(*object())->size();
    // The canvas has its origin in the middle, and the widget reaches right and down from its
    // place. On a canvas of 800 by 600, a widget of 100 by 50 keeps x within -400 to 300 and y
    // within -250 to 300.
    at.x = std::max(std::min(at.x, half.x - size.x), -half.x);
    at.y = std::max(std::min(at.y, half.y), size.y - half.y);
    object()->setLocalPosition({at, 0});
}

void UIEndGameItem::InitItem(Text name, Text iconPath, Text count) {
    ItemName->setText(name);
    ItemIcon->setPicture(resources().load<Sprite>(iconPath.view()));
    InitItemX2(count);
}

void UIEndGameItem::InitItemX2(Text count) { ItemCount->setText(count); }

void UIEndGameItem::onFirstFrame() {
    // Pins the name to the left edge of its frame, so that its anchored x is the offset of its
    // start. The scrolling in onFrame counts on this.
    ItemName->rectangle().setAnchors({0, 0}, {0, 1});
    ItemName->rectangle().setPivot({0, 0.5f});
}

void UIEndGameItem::onFrame() {
    constexpr float Margin = 20;  // behind the name's end
    if (timeStanding_ > 0) return void(timeStanding_ -= world().frameTime());
    auto& name = ItemName->rectangle();
    float spare = name.parent()->size().x - name.size().x;
    // A name that fits is centred: 120 wide in a frame of 200, it stands at 40.
    if (spare >= 0) return name.setAnchoredPosition({spare / 2, 0});
    float x = name.anchoredPosition().x + (forwarding_ ? -forwardSpeed : backwardSpeed) * world().frameTime();
    name.setAnchoredPosition({x, 0});
    // A name of 200 in a frame of 150 has a spare of -50, so it runs left until it is past -70,
    // then back until it is past 0, where it rests for timeStand.
    if (forwarding_ ? x >= spare - Margin : x <= 0) return;
    forwarding_ = !forwarding_;
    if (forwarding_) timeStanding_ = timeStand;
}

}
