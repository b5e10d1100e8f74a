#pragma once
#include "engine/draw/Area.h"
#include "engine/math/Vector.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Canvas;

// The place and size of a widget, in units of the design, y up. Its corners are held by two anchors, which
// are points of the parent's rectangle (0 to 1); the pivot is the point of its own that the position speaks
// of and about which it turns.
//
// The object's local position is the way from the parent's pivot to this pivot. It can be set like that of
// any object; the anchored position follows. A parent that changes its size moves and stretches what hangs on
// its anchors within the same call, so positions and sizes can always be read.
//
// Content writes: Rectangle place=top-left at=32,-24 size=440,92
//   place   fill, center, left, top-right...: anchors and pivot together; wide-top, tall-left... stretch
//   along
//           one side
//   at      the anchored position      size   what it is larger than its anchors are apart
//   anchors left,bottom,right,top (0 to 1)     pivot   x,y
class Rectangle : public Placer {
    COMPONENT(Rectangle, Placer);

public:
    // Of a widget's object; null if it has none.
    static Rectangle* of(const SceneObject& object) { return static_cast<Rectangle*>(object.placer()); }
    // Of the object's parent; null where there is none, as for a canvas.
    Rectangle* parent() const;

    Vec2 anchorMin() const { return anchorMin_; }
    Vec2 anchorMax() const { return anchorMax_; }
    void setAnchors(Vec2 min, Vec2 max);  // keeps anchored position and size delta
    Vec2 pivot() const { return pivot_; }
    void setPivot(Vec2 pivot);
    Vec2 anchoredPosition() const;  // from the anchors to the pivot
    void setAnchoredPosition(Vec2 position);

    Vec2 size() const { return size_; }
    void setSize(Vec2 size) { setSizeDelta(sizeDelta_ + size - size_); }
    Vec2 sizeDelta() const { return sizeDelta_; }  // what it is larger than its anchors are apart
    void setSizeDelta(Vec2 delta);
    // From the anchors to the lower left and the upper right corner.
    Vec2 offsetMin() const { return anchoredPosition() - sizeDelta_ * pivot_; }
    Vec2 offsetMax() const { return anchoredPosition() + sizeDelta_ * (Vec2(1) - pivot_); }
    void setOffsets(Vec2 min, Vec2 max);
    // As large as the parent and exactly on it.
    void fillParent();

    // Where it lies in its own coordinates, which begin at the pivot.
    Area area() const { return {-pivot_.x * size_.x, -pivot_.y * size_.y, size_.x, size_.y}; }
    // The upright rectangle around it in the coordinates of another object.
    Area areaIn(const SceneObject& other) const;
    // A pixel of the screen in its own coordinates.
    Vec2 fromScreen(Vec2 pixel) const;
    Vec2 toScreen(Vec2 point) const;

    // Rows, grids and fitted sizes below it take effect at once, instead of before the next drawing.
    void layOut();

    void parentChanged() override;
    Vec3 origin() const override { return {anchor_, 0}; }
    bool setFromContent(std::string_view word, std::string_view value) override;

private:
    friend class Canvas;
    void resolve(Vec2 anchored);
    void tellChildren();
    Canvas* screenCanvas() const;
    bool mayFillScreen_ = false;  // a canvas runs on its object

    PRIVATE_FIELD_WITH(anchorMin_, 0.5f, Vec2);
    PRIVATE_FIELD_WITH(anchorMax_, 0.5f, Vec2);
    PRIVATE_FIELD_WITH(pivot_, 0.5f, Vec2);
    PRIVATE_FIELD_WITH(sizeDelta_, 100, Vec2);
    // What follows from the parent: where the anchors are, seen from its pivot, and the whole size.
    PRIVATE_FIELD(anchor_, Vec2);
    PRIVATE_FIELD_WITH(size_, 100, Vec2);
};

}
