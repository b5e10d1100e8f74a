#pragma once
#include "engine/ui/Glide.h"
#include "engine/ui/ScrollBar.h"

namespace engine {

// A position among rows that the player drags: at 2.5 the third row is leaving and the fourth is coming.
class Scroller : public Component {
    COMPONENT(Scroller, Component);
    FIELD(onMove, ListenerList<float>);  // whenever the position changes
    FIELD(onRest, ListenerList<int>);    // when it comes to rest on a row

public:
    float position() const { return glide_.position; }
    int count() const { return count_; }
    void setCount(int rows);
    // The last `rows` of the list fit into the view together, so it need not scroll beyond them.
    void setRowsInView(float rows);
    // Rows are clamped to the list. Without seconds it jumps, and `onMove` runs inside the call.
    void scrollTo(int row, float seconds = 0);

    bool isVertical() const { return vertical_; }
    void setRowSize(float units) { rowSize_ = units; }  // how far a finger moves to the next row

    void onPointerPress(const PointerEvent& event) override;
    void onPointerRelease(const PointerEvent& event) override;
    void onPointerDragStart(const PointerEvent& event) override;
    void onPointerDrag(const PointerEvent& event) override;
    void onPointerDragEnd(const PointerEvent& event) override;
    void onFrame() override;

private:
    void setBounds();
    void tell();
    void followBar(float value);

    PRIVATE_FIELD(count_, int);
    PRIVATE_FIELD(vertical_, bool);
    PRIVATE_FIELD_WITH(snaps_, true, bool);
    PRIVATE_FIELD_WITH(rowSize_, 400, float);
    PRIVATE_FIELD(bar_, Ref<ScrollBar>);
    float inView_ = 1;
    Glide glide_;
    float told_ = 0, rested_ = 0;  // the last positions that listeners heard of
    bool hearsBar_ = false;
};

}
