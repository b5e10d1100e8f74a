#pragma once
#include "engine/motion/Animator.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/widgets/UiHelper.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "text/Format.h"

// What the sources of all panels need. Whatever a template may leave out can be passed as it is.
namespace game {

constexpr Color KillerColor{0.6f, 0, 1, 1};  // marks who has killed the player

using TMK_Helper::SetActive;
inline void SetActive(const Ref<SceneObject>& object, bool active) {
    if (object) object->setActive(active);
}
inline bool IsShown(const Ref<Component>& widget) { return widget && widget->object()->isActive(); }
inline void Write(const Ref<Label>& label, Text text) {
    if (label) label->setText(std::move(text));
}
// Seen and touched, or neither, while what it holds runs on.
void ShowGroup(const Ref<OpacityGroup>& group, bool shown);

Text Translated(const Text& name);  // as it is, when it is no term

// For routines that go on whatever becomes of their panel; they must not outlive what they use.
Component& SharedRunner();
Routine AfterBulletCamera();  // ends at once when that does not show
Routine After(float seconds, Action<void()> action);

// How far something lies to the left of where somebody looks, seen from above: in degrees.
float Bearing(Vec3 forward, Vec3 way);
inline bool IsInView(Vec3 view) {
    return view.x >= 0 && view.x <= 1 && view.y >= 0 && view.y <= 1 && view.z >= 0;
}

}
