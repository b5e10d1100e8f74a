#include "screens/menu/controls/ControlHandle.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"

namespace game {

REGISTER_COMPONENT(ControlHandle);
REGISTER_COMPONENT(UIWindowBase);
REGISTER_COMPONENT(UIWindowBaseV2);

Vec2 ControlHandle::defaultPlace(bool left) const {
    Vec2 place = left ? m_leftOriginalCoods : m_rightOriginalCoods;
    if (place.x > Canvas::Reference.x / 2) place.x += rectangle().parent()->size().x - Canvas::Reference.x;
    return place;
}

bool ControlHandle::IsDefault(bool left) const {
    if (!isRunning()) return true;
    constexpr float Same = 0.1f;
    return Vec2(object()->localScale()) == Vec2(1) &&
           glm::distance(rectangle().anchoredPosition(), defaultPlace(left)) < Same;
}

void ControlHandle::Reset(bool left) {
    object()->setLocalScale(Vec3(1));
    rectangle().setAnchoredPosition(defaultPlace(left));
    if (auto group = object()->get<OpacityGroup>()) group->setOpacity(1);
}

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
    own.setAnchoredPosition(own.anchoredPosition() + glm::max(low, glm::min(high, Vec2(0))));
}

void UIWindowBaseV2::onPointerDrag(const PointerEvent& event) {
    auto& screen = *rectangle().parent();
    if (screen.area().holds(screen.fromScreen(event.position))) rectangle().setAnchoredPosition(goal(event));
}

}
