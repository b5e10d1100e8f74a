/*
 * Holds three small widgets: a label filled once with the reward scale, a reset of an object's
 * scale on deactivation, and a touch pad. The pad follows the pointer pressed last and reports its
 * scaled movement, then on release either a drag end or a tap.
 */
#include "battle/hud/weapon/BattleWidgets.h"
#include "battle/score/UIBattleMedalManager.h"
#include "engine/input/PointerEvent.h"
#include <sstream>

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(UIScaleReward);
REGISTER_COMPONENT(UIScaleTransform);
REGISTER_COMPONENT(UISimpleTouchPad);

void UIScaleReward::onFirstFrame() {
    if (auto medals = UIBattleMedalManager::Instance())
        myText->setText((std::ostringstream() << medals->GetScale()).str());
}

void UIScaleTransform::onDeactivated() {
    if (myTransform) myTransform->setLocalScale(myScale);
}

void UISimpleTouchPad::onPointerPress(const PointerEvent& event) {
    pointer_ = event.id;
    isDrag_ = false;
}

void UISimpleTouchPad::onPointerDragStart(const PointerEvent& event) {
    if (event.id != pointer_) return;
    last_ = event.position;
    isDrag_ = true;
}

void UISimpleTouchPad::onPointerDrag(const PointerEvent& event) {
    if (event.id != pointer_) return;
    // At a sensitivity of 0.5, moving from x 100 to 110 reports 5; the exchange stores the new
    // position for the next step.
    InputTouch = (event.position - std::exchange(last_, event.position)) * Sensitive;
    OnFingerDrag.run(InputTouch);
}

void UISimpleTouchPad::onPointerRelease(const PointerEvent& event) {
    if (event.id == pointer_) (isDrag_ ? OnDragEnd : OnFingerUp).run();
}

}
