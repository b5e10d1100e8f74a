#pragma once
#include "engine/ui/ScrollPanel.h"
#include "framework/messaging/Messages.h"

namespace game {

// A scrolled map that tells when the player takes hold of it. Two fingers do not move it; when one of them
// lifts, the drag goes on from where the other is.
class MyScrollRect : public ScrollPanel {
    COMPONENT(MyScrollRect, ScrollPanel);
    FIELD_WITH(minScale, 0.8f, float);  // of the content, between which two fingers may zoom it
    FIELD_WITH(maxScale, 1.5f, float);

public:
    Ref<TED_VoidMessage<>> BeginDrag = make<TED_VoidMessage<>>(), EnDrag = make<TED_VoidMessage<>>();

    void onPointerPress(const PointerEvent& event) override;
    void onPointerDragStart(const PointerEvent& event) override;
    void onPointerDrag(const PointerEvent& event) override;
    void onPointerDragEnd(const PointerEvent& event) override;

    // Zooms the content as two fingers part or close, about the first of them. A screen that wants this calls
    // it each frame.
    void CheckPinch();

private:
    void ZoomTowards(float scale, Vec2 pixel);

    bool manyFingers_ = false;
    Vec2 apart_{0};  // the two fingers, in the frame before
    float targetScale_ = 1;
};

}
