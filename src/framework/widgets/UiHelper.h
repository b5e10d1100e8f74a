#pragma once
#include "engine/scene/SceneObject.h"
#include "game.h"

namespace engine {
class Animator;
class Button;
class Graphic;
class Image;
class Label;
class Rectangle;
class Sprite;
}

// What screens do to their widgets all the time. A missing widget gets a line in the log and nothing else.
namespace game::TMK_Helper {

// ---- children
void Disable(const SceneObject& parent);
void Clear(const SceneObject& parent);  // destroys them

// ---- widgets
void SetText(const Ref<Label>& label, const Text& content);
void AddListener(const Ref<Button>& button, Action<void()> action);
inline void SetActive(const Ref<Component>& widget, bool active) {
    if (widget) widget->object()->setActive(active);
}
void FadeIn(const Ref<Graphic>& g, float duration);
void FadeOut(const Ref<Graphic>& g, float duration);

// ---- sides of a stretched widget, inwards from its parent's
void Left(Rectangle& rectangle, float x);
void Right(Rectangle& rectangle, float x);
void Bottom(Rectangle& rectangle, float y);
void Top(Rectangle& rectangle, float y);

// ---- not used by the game
// None where the index is not one of the list's.
template <class T> Ref<T> GetButton(const List<Ref<T>>& buttons, int index) {
    return index >= 0 && index < buttons.size() ? buttons[index] : nullptr;
}
void ActiveChil(const SceneObject& parent,
                std::string_view childName);  // shows this one and hides the others
void ResetChild(const SceneObject& parent);   // puts them all at the parent's place
int ChildCountActive(const SceneObject& parent);
void SetSizeDelta(const Ref<Label>& label, float width);
void SetSprite(const Ref<Image>& image, const Ref<Sprite>& sprite);
void RemoveAllListeners(const Ref<Button>& button);
void SetTransparency(const Ref<Graphic>& graphic, float p_transparency);
bool ContainsParam(const Ref<Animator>& animator, const Text& p);

}
