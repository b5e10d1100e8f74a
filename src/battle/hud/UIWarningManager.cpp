/*
 * Points pooled arrows and optional on-screen icons at targets in the world. onFirstFrame builds
 * one arrow for each pivot with an opacity group, ShowDCWarning assigns the next one to a target,
 * and onFrame steps the running ones until Step hides them. An arrow ends when its time is up or
 * its target is gone, inactive or hidden.
 */
#include "battle/hud/UIWarningManager.h"
#include "battle/hud/Panel.h"
#include "battle/player/RemotePlayer.h"
#include "engine/view/Camera.h"

namespace game {

REGISTER_COMPONENT(UIWarningManager);

static Ref<UIWarningManager> instance;

Ref<UIWarningManager> UIWarningManager::Instance() { return instance; }

void UIWarningManager::onCreated() { instance = Ref<UIWarningManager>(this); }

void UIWarningManager::onFirstFrame() {
    for (auto& pivot : IconPoolGroup->children()) {
        auto opacity = pivot->getBelow<OpacityGroup>(true);
        if (!opacity) continue;
        auto icon = instantiate(IconPrefab, IconOnscreenGroup->object())->getBelow<Graphic>(true);
        // With both anchors in the corner, Step can place the icon by offset: a view x of 0.5 in a
        // group 800 wide gives 400.
        icon->rectangle().setAnchors({0, 0}, {0, 0});
        Hide(arrows_.emplace_back(
            Arrow{.pivot = pivot, .opacity = opacity, .icon = icon, .iconColor = icon->color()}));
    }
}

void UIWarningManager::Show(bool icons) {
    IconOnscreenGroup->object()->getOrAdd<OpacityGroup>()->setOpacity(icons);
}

bool UIWarningManager::ShowDCWarning(Ref<SceneObject> target, int timeShow, WarningType type) {
    auto camera = Camera::main();
    if (!camera || !target || arrows_.empty()) return false;
    // With three arrows the fourth call takes the first again, even if it is still running. The
    // check for an empty pool above also keeps the modulo from dividing by zero.
    auto& arrow = arrows_[handedOut_++ % arrows_.size()];
    auto body = target->get<RemotePlayerAnimator>();
    bool timed = timeShow != 0;
    float distance = glm::distance(target->position(), camera->object()->position());
    arrow.target = target;
    arrow.body = body;
    arrow.isOn = true;
    arrow.until = world().time() + (timed ? float(timeShow) : MainTargetShowTime);
    // With no time given, distance sets the start: at the defaults 100 m gives 1, 200 m 0.5 and
    // 300 m 0.
    arrow.opacity->setOpacity(timed ? 1 : 1 - (distance - MinRange) / (Range - MinRange));
    // The arrow may still carry KillerColor from an earlier use, so the icon's own colour is put
    // back here.
    arrow.icon->setColor(timed && type == WarningType::Kill ? KillerColor : arrow.iconColor);
    Step(arrow, *camera);
    return !body || body->IsShow;
}

void UIWarningManager::onFrame() {
    WarningCanvas->setActive(IsShowingWarning);
    for (auto& arrow : arrows_)
        if (auto camera = IsShowingWarning && arrow.isOn ? Camera::main() : nullptr) Step(arrow, *camera);
}

void UIWarningManager::Step(Arrow& arrow, const Camera& camera) {
    if (!arrow.target || !arrow.target->isActive() || (arrow.body && !arrow.body->IsShow) ||
        world().time() > arrow.until)
        return Hide(arrow);
    Vec3 point = arrow.target->position() + 3.f * Up, view = camera.toView(point);
    auto& eye = *camera.object();
    arrow.pivot->setLocalEulerAngles({0, 0, Bearing(eye.forward(), point - eye.position())});
    // The fade goes by frames, not by time: at 0.015 an opacity of 1 is used up in about 67
    // frames.
    arrow.opacity->setOpacity(arrow.opacity->opacity() - FadeSpeed);
    arrow.icon->setEnabled(showOnScreen && IsInView(view));
    if (arrow.icon->isEnabled())
        arrow.icon->rectangle().setAnchoredPosition(Vec2(view) * IconOnscreenGroup->size());
}

void UIWarningManager::Hide(Arrow& arrow) {
    arrow.isOn = false;
    arrow.target = nullptr;
    arrow.opacity->setOpacity(0);
    arrow.icon->setEnabled(false);
}

}
