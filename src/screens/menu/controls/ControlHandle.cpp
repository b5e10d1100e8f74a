/*
 * Moves a touch control with the finger and tells whether it is still in its default state. A drag
 * start stores the offset from the finger to the control, and later drag events add it back, so
 * the start has to come first. The two subclasses differ in what they do at the edge of the parent
 * area.
 */
#include "screens/menu/controls/ControlHandle.h"
#include "widgets/ControlPlaces.h"

namespace game {

REGISTER_COMPONENT(ControlHandle);
REGISTER_COMPONENT(UIWindowBase);
REGISTER_COMPONENT(UIWindowBaseV2);

bool ControlHandle::IsDefault(bool left) const {
    if (!isRunning()) return true;
    return Vec2(object()->localScale()) == Vec2(1) && object()->get<ControlPlace>()->IsAtDefault(left);
}

void ControlHandle::Reset(bool left) { object()->get<ControlPlace>()->Reset(left); }

void ControlHandle::onPointerDragStart(const PointerEvent& event) {
    grip_ = rectangle().anchoredPosition() - rectangle().parent()->fromScreen(event.pressPosition);
    BeginDrag.run();
}

Vec2 ControlHandle::goal(const PointerEvent& event) const {
    return rectangle().parent()->fromScreen(event.position) + grip_;
}

void UIWindowBase::onPointerDrag(const PointerEvent& event) {
    auto& own = rectangle();
    own.setAnchoredPosition(goal(event));
    Area here = own.areaIn(*own.parent()->object()), screen = own.parent()->area();
    Vec2 low(screen.x - here.x, screen.y - here.y);  // the way to the lower left edges, and to the others
    Vec2 high = low + Vec2(screen.w - here.w, screen.h - here.h);
    // With the parent from 0 to 100 and a control 30 wide at -20, low is 20 and high is 90, so it
    // moves right by 20. A control already inside moves by 0. One larger than the parent has high
    // below low, and low wins.
    own.setAnchoredPosition(own.anchoredPosition() + glm::max(low, glm::min(high, Vec2(0))));
}

void UIWindowBaseV2::onPointerDrag(const PointerEvent& event) {
    auto& screen = *rectangle().parent();
    if (screen.area().holds(screen.fromScreen(event.position))) rectangle().setAnchoredPosition(goal(event));
}

}
