#include "framework/widgets/MyScrollRect.h"
#include "engine/input/Input.h"

namespace game {

REGISTER_COMPONENT(MyScrollRect);

static bool isPinch() {
    auto& touches = Input::get().touches();
    return std::count_if(touches.begin(), touches.end(),
                         [](auto& t) { return t.phase != TouchPhase::Ended; }) >= 2;
}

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

}
