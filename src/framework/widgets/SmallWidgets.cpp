/*
 * Holds the behaviour of small components that work independently of each other, driven by the
 * engine's callbacks or by calls from screens. They mainly pass a state on to other widgets: a
 * press shows something and a release hides it, or a measured height resizes the panels around. A
 * free function at the end reduces a screen's size to a small ratio.
 */
#include "framework/widgets/SmallWidgets.h"
#include "engine/Log.h"
#include "engine/input/PointerEvent.h"
#include "engine/view/ParticleSystem.h"
#include "framework/widgets/UiHelper.h"
#include "text/Casing.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(GradientText);
REGISTER_COMPONENT(D_TextGradient);
REGISTER_COMPONENT(Switch);
REGISTER_COMPONENT(YImage);
REGISTER_COMPONENT(MultiImageTargetGraphics);
REGISTER_COMPONENT(BackgroundColors);
REGISTER_COMPONENT(GraphicAntiAliasing);
REGISTER_COMPONENT(DefaultScript);
REGISTER_COMPONENT(MouseSystem);
REGISTER_COMPONENT(GetMouseDownEvent);
REGISTER_COMPONENT(D_UI_up_down, OPERATION(Down_bt), OPERATION(Up_bt));
REGISTER_COMPONENT(D_Text_ui);
REGISTER_COMPONENT(NodeItem_Select);
REGISTER_COMPONENT(ContentSizeFitterHelper);
REGISTER_COMPONENT(UseUnscaledTime);

void GradientText::SetColors(Color topColor, Color bottomColor) {
    // Kept even when there is no label yet, because activation applies the stored colours again.
    topColor_ = topColor;
    bottomColor_ = bottomColor;
    auto label = object()->get<Label>();
    if (!label) return;
    label->setColor(topColor);
    label->setFootColor(bottomColor);
}

void GraphicAntiAliasing::onPointerPress(const PointerEvent&) { TMK_Helper::SetActive(imageFlash, true); }
void GraphicAntiAliasing::onPointerRelease(const PointerEvent&) { TMK_Helper::SetActive(imageFlash, false); }

void DefaultScript::onPointerPress(const PointerEvent&) {
    // Only showing depends on the button. The release hides the image in any case, so a button
    // disabled while held does not leave it on.
    if (buttonDefault->isInteractable()) imgDegfault->setActive(true);
}

void MouseSystem::onPointerClick(const PointerEvent&) { PointerClick->Publish(); }

// ---- abilities

void GetMouseDownEvent::SetAbility(const Ref<SceneObject>& popup, const Text& title, const Text& detail,
                                   float value, const Ref<SceneObject>& container) {
    const Text& name = object()->name();
    // Checked before anything is stored, so a refused call changes nothing. The press looks the
    // texts up by the same name, so the object must keep it.
    if (title_.has(name)) throw Fault("the ability " + name.str() + " has been set before");
    newPopup_ = popup;
    popupContainer_ = container;
    std::string content = detail.str(), number = ToText(value).str();
    // The search goes on behind the inserted number, so each "$" is replaced once and the inserted
    // text is not searched again.
    for (size_t at = 0; (at = content.find('$', at)) != content.npos; at += number.size())
        content.replace(at, 1, number);
    title_.set(name, title);
    content_.set(name, content);
}

void GetMouseDownEvent::onPointerPress(const PointerEvent&) {
    const Text& name = object()->name();
    // Needs SetAbility to have run. The popup's first label takes the detail itself; children of
    // that label named "Content" and "Title" are filled too where they exist.
    auto first = newPopup_->getBelow<Label>();
    first->setText(content_[name]);
    if (auto content = first->object()->find("Content")) content->get<Label>()->setText(content_[name]);
    if (auto title = first->object()->find("Title")) title->get<Label>()->setText(title_[name]);
    popupContainer_->setActive(true);
}
void GetMouseDownEvent::onPointerRelease(const PointerEvent&) { popupContainer_->setActive(false); }

// ---- the side menu

void D_UI_up_down::onFirstFrame() {
    if (!mail || !Friend || !Dayligift || !bt_down || !bt_up)
        Log::error("Settup thiếu UI Left Main Menu");  // parts are missing
    Unfold(false);
}
void D_UI_up_down::Unfold(bool open) {
    if (bt_down) bt_down->setActive(!open);
    if (bt_up) bt_up->setActive(open);
    // Child 0 is left alone and stays as it is; the parent needs at least four children.
    for (int i : {1, 2, 3}) parentTransform->child(i)->setActive(open);
}

// ---- texts and sizes

void D_Text_ui::onActivated() {
    // The two later calls catch a text set shortly after activation. One set after them keeps its
    // case until the next activation.
    changeText();
    callLater({this, &D_Text_ui::changeText}, 0);
    callLater({this, &D_Text_ui::changeText}, 0.05f);
}
void D_Text_ui::changeText() { text->setText(toUpper(text->text())); }

void NodeItem_Select::SetCircleColor(Color newColor, SceneObject* parent) {
    for (auto& image : circleImgs) image->setColor(newColor);
    object()->setParent(parent, SceneObject::Keep::Local);
}

void ContentSizeFitterHelper::onFirstFrame() { height_ = Rectangle::of(*object())->size().y; }

void ContentSizeFitterHelper::OnRectTransformDimensionsChangeEvent(bool isActive) {
    // A height of 0 means not measured yet, as when this is called before the first frame.
    if (height_ == 0) onFirstFrame();
    if (!targetParent) targetParent = Ref<Rectangle>(Rectangle::of(*object())->parent());
    // With a height of 100, 20 more and an offset of 30, the parent gets 150 when active and 30
    // when not.
    float own = isActive ? height_ + moreHeight : 0;
    targetParent->setSizeDelta({parentSizeOffset.x, parentSizeOffset.y + own});
    if (!isActive || !targetParentParent) return;
    // Comes after the parent has been resized, because it reads the parent's new height.
    targetParentParent->setSizeDelta(
        {targetParentParent->sizeDelta().x, targetParent->size().y + parentSizeOffset.y});
    targetParentParent->setAnchoredPosition({0, std::abs(targetParent->anchoredPosition().y) - 69});
}

void UseUnscaledTime::onCreated() {
    // Read once at creation: effects added later, or a later change of the field, are not covered.
    for (auto& particles : object()->getAllBelow<ParticleSystem>(true)) particles->realTime = Active;
}

Vec2 GetAspectRatio(int width, int height) {
    float shape = float(width) / float(height);
    // Tries heights 1, 2, 3 and so on until the width is whole to two decimals: 2340 x 1080 gives
    // 2.17, 4.33, 6.5, 8.67, 10.83 and then 13, so 13 to 6. Both sizes must be above zero.
    for (int i = 1;; ++i) {
        float sides = std::rint(shape * float(i) * 100) / 100;
        if (sides == std::rint(shape * float(i))) return {sides, float(i)};
    }
}

}
