#pragma once
#include "engine/ui/Glide.h"
#include "engine/ui/MessageCell.h"
#include "engine/ui/ScrollBar.h"

namespace engine {

// Entries below each other, each as high as it needs to be, shown by a few cells that are used again and
// again. Cells are copies of the object that `cell` names, by itself the child named Cell. Put a Clip beside
// it.
class MessageList : public Component {
    COMPONENT(MessageList, Component);
    FIELD(onDragStart, ListenerList<>);

public:
    void setCell(Ref<SceneObject> cell);  // from now on; those there are go
    template <class T> void setEntries(const List<Ref<T>>& entries) {
        setEntries(reinterpret_cast<const List<Ref<Object>>&>(entries));  // still the caller's list
    }
    // Shows nothing by itself: one of the following does.
    void setEntries(const List<Ref<Object>>& entries);
    const List<Ref<Object>>& entries() const { return entries_; }

    void fillFromStart(int first = 0);  // with this entry on top
    void fillFromEnd();                 // with the last entry at the bottom
    void refresh();                     // what is visible shows its entries again; the view stays
    void scrollTo(int row, float unitsPerSecond);

    // A hand has moved it away from its end, and not back.
    bool isScrolledAway() const;

    const Ref<ScrollBar>& scrollBar() const { return bar_; }
    std::vector<Ref<MessageCell>> visibleCells() const;

    void onCreated() override { hideOriginal(); }
    void onPointerPress(const PointerEvent& event) override;
    void onPointerRelease(const PointerEvent& event) override;
    void onPointerDragStart(const PointerEvent& event) override;
    void onPointerDrag(const PointerEvent& event) override;
    void onPointerDragEnd(const PointerEvent& event) override;
    void onFrame() override;

private:
    int count() const { return entries_ ? entries_.size() : 0; }
    float viewHeight() const;
    float topOf(int row) const;
    Ref<MessageCell> cellFor(int row, bool again);
    void setHeight(int row, float height);
    void measure(int from, int to);
    void forgetHeights();
    void hideOriginal();
    void setBounds();
    void show(bool again = false);
    void release(MessageCell& cell);
    void followBar(float value);

    PRIVATE_FIELD(cell_, Ref<SceneObject>);
    PRIVATE_FIELD(bar_, Ref<ScrollBar>);
    PRIVATE_FIELD(gap_, float);
    List<Ref<Object>> entries_;
    struct Height {
        float units;
        bool known;  // otherwise as high as a cell is by itself
    };
    std::vector<Height> heights_;
    std::vector<Ref<MessageCell>> cells_;
    Glide glide_;  // units from the top of the first entry
    Vec2 shownSize_{0};
    bool hearsBar_ = false, movedByHand_ = false;
};

}
