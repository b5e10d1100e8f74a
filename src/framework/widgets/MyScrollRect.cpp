/*
 * Lets one finger scroll and two fingers zoom. Pointer events drive the scrolling and hold it back
 * while two or more fingers are down; the zoom reads the touches itself when a screen calls for
 * it. Both take their fingers from the same filtered list, so they agree on when a pinch is on.
 */
#include "framework/widgets/MyScrollRect.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(MyScrollRect);

static std::vector<Touch> fingers() {
    auto touches = Input::get().touches();
    // A finger that has just lifted can still be listed and would prolong the pinch.
    std::erase_if(touches, [](auto& t) { return t.phase == TouchPhase::Ended; });
    return touches;
}
static bool isPinch() { return fingers().size() >= 2; }

void MyScrollRect::onPointerPress(const PointerEvent& event) {
    ScrollPanel::onPointerPress(event);
    BeginDrag->Publish();
}
void MyScrollRect::onPointerDragStart(const PointerEvent& event) {
    if (!isPinch()) ScrollPanel::onPointerDragStart(event);  // counts as a press, which is told
}
void MyScrollRect::onPointerDrag(const PointerEvent& event) {
    if (isPinch())
        manyFingers_ = true;
    else if (std::exchange(manyFingers_, false))
        ScrollPanel::onPointerDragStart(event);
    else
        ScrollPanel::onPointerDrag(event);
}
void MyScrollRect::onPointerDragEnd(const PointerEvent& event) {
    EnDrag->Publish();
    ScrollPanel::onPointerDragEnd(event);
}

void MyScrollRect::CheckPinch() {
    auto touches = fingers();
    if (touches.size() != 2) return;
    auto &a = touches[0], &b = touches[1];
    // Stored before the phases are checked: a finger that has just landed has not moved yet, so
    // that frame replaces the distance left from an earlier pinch.
    Vec2 apart = glm::abs(a.position - b.position), before = std::exchange(apart_, apart);
    if (a.phase != TouchPhase::Moved || b.phase != TouchPhase::Moved) return;
    float scale = content()->object()->localScale().x,
          wanted = scale + (apart.x + apart.y - before.x - before.y) / (content()->size().x * .9f);
    // The wanted scale only decides whether to zoom at all. With content 1000 wide, 90 more pixels
    // add 0.1, so a scale of 1.45 would reach 1.55 and is refused at a maximum of 1.5.
    if (wanted <= minScale || wanted >= maxScale) return;
    float wider = distance(a.position, b.position) - distance(a.position - a.change, b.position - b.change);
    targetScale_ = std::clamp(targetScale_ + wider, minScale, maxScale);
    // Covers a share of the way to the target, about a twelfth at 60 frames a second; the cap at 1
    // keeps a slow frame from overshooting.
    ZoomTowards(scale + (targetScale_ - scale) * std::min(world().frameTime() * 5, 1.f), a.position);
}

// What lies under this pixel stays there, as far as the content reaches.
void MyScrollRect::ZoomTowards(float scale, Vec2 pixel) {
    auto& view = *Rectangle::of(*object());
    // Both points must be read before the scale changes, since the content's own depends on it.
    Vec2 point = content()->fromScreen(pixel), at = view.fromScreen(pixel);
    content()->object()->setLocalScale({scale, scale, 1});
    Area window = view.area(), whole = content()->area();
    // What is hidden before the window's edge: a point 300 into the content at scale 1.2, shown
    // 100 into the window, leaves 360 - 100 = 260.
    Vec2 hidden((point.x - whole.x) * scale - (at.x - window.x),
                (whole.y + whole.h - point.y) * scale - (window.y + window.h - at.y));
    Vec2 most = content()->size() * scale - view.size();
    // Content no larger than the view has nothing to scroll, and the test also avoids dividing by
    // zero.
    setPosition({most.x > 0 ? hidden.x / most.x : 0, most.y > 0 ? hidden.y / most.y : 0});
}

}
