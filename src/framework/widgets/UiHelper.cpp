/*
 * Small operations on scene objects, widgets and the offsets of rectangles, which keep no state
 * between calls. Those on children walk the parent's child list. Several of those on widgets first
 * pass through isThere, which writes a log line for a null reference and makes the call do
 * nothing. The two fades share one tween, and the four sides each rewrite one offset and hand the
 * other three back as they were.
 */
#include "framework/widgets/UiHelper.h"
#include "engine/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game::TMK_Helper {

// ---- children

void ActiveChil(const SceneObject& parent, std::string_view childName) {
    auto children = parent.children();
    // Every child is set, not just the named one: two children of that name both show, and a name
    // that matches none hides them all.
    for (auto& child : children) child->setActive(child->name().view() == childName);
}
void Disable(const SceneObject& parent) {
    auto children = parent.children();
    for (auto& child : children) child->setActive(false);
}
void Clear(const SceneObject& parent) {
    for (auto& child : parent.children()) destroy(child);
}
void ResetChild(const SceneObject& parent) {
    for (auto& child : parent.children()) child->setLocalPosition(Vec3(0));
}
int ChildCountActive(const SceneObject& parent) {
    auto& children = parent.children();
    return int(std::count_if(children.begin(), children.end(), [](auto& c) { return c->isSelfActive(); }));
}

// ---- widgets

template <class T> static bool isThere(const Ref<T>& widget, const char* operation) {
    // The operation's name goes into the log line, since the missing widget has none to give.
    if (!widget) Log::error(std::string(operation) + " extension error !");
    return bool(widget);
}

void SetText(const Ref<Label>& label, const Text& content) {
    if (isThere(label, "SetText")) label->setText(content);
}
void SetSizeDelta(const Ref<Label>& label, float width) {
    if (!isThere(label, "SetSizeDelta")) return;
    auto& rectangle = label->rectangle();
    // The height is read back and passed on, so that a new width leaves it alone.
    rectangle.setSizeDelta({width, rectangle.sizeDelta().y});
}
void SetSprite(const Ref<Image>& image, const Ref<Sprite>& sprite) {
    if (isThere(image, "SetSprite")) image->setPicture(sprite);
}
void AddListener(const Ref<Button>& button, Action<void()> action) {
    if (isThere(button, "AddListener")) button->onClick.add(std::move(action));
}
void RemoveAllListeners(const Ref<Button>& button) {
    if (isThere(button, "RemoveAllListeners")) button->onClick.removeAll();
}
void SetTransparency(const Ref<Graphic>& graphic, float p_transparency) {
    if (!graphic) return;
    // Alpha is replaced in a copy of the colour, so red, green and blue stay. Unlike its
    // neighbours, this one passes over a null graphic without a log line.
    Color color = graphic->color();
    color.a = p_transparency;
    graphic->setColor(color);
}

bool ContainsParam(const Ref<Animator>& animator, const Text& p) { return animator->has(p); }

static void fade(const Ref<Graphic>& graphic, float from, float to, float duration) {
    graphic->setOpacity(from);
    // The starting opacity is set before the tween begins, so the old one does not linger until
    // its first step. The callback tests the graphic again because it runs later, when the graphic
    // may be gone.
    Tween::number(*graphic->object(), from, to, duration, [graphic](float opacity) {
        if (graphic) graphic->setOpacity(opacity);
    });
}
void FadeIn(const Ref<Graphic>& g, float duration) { fade(g, 0, 1, duration); }
void FadeOut(const Ref<Graphic>& g, float duration) { fade(g, 1, 0, duration); }

// ---- sides

void Left(Rectangle& r, float x) { r.setOffsets({x, r.offsetMin().y}, r.offsetMax()); }
// The right and top offsets grow outwards, so an inward distance changes sign: 20 is stored as
// -20.
void Right(Rectangle& r, float x) { r.setOffsets(r.offsetMin(), {-x, r.offsetMax().y}); }
void Bottom(Rectangle& r, float y) { r.setOffsets({r.offsetMin().x, y}, r.offsetMax()); }
void Top(Rectangle& r, float y) { r.setOffsets(r.offsetMin(), {r.offsetMax().x, -y}); }

}
