#pragma once
#include "engine/ui/ScrollPanel.h"
#include "framework/messaging/Messages.h"

namespace game {

// A scrolled map that tells when the player takes hold of it. Two fingers do not move it; when one of them
// lifts, the drag goes on from where the other is.
class MyScrollRect : public ScrollPanel {
    COMPONENT(MyScrollRect, ScrollPanel);

public:
    Ref<TED_VoidMessage<>> BeginDrag = make<TED_VoidMessage<>>(), EnDrag = make<TED_VoidMessage<>>();

    void onPointerPress(const PointerEvent& event) override;
    void onPointerDragStart(const PointerEvent& event) override;
    void onPointerDrag(const PointerEvent& event) override;
    void onPointerDragEnd(const PointerEvent& event) override;

private:
    bool manyFingers_ = false;
};

}
