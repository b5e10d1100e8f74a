#pragma once
#include "engine/ui/CarouselCell.h"
#include "engine/ui/Scroller.h"

namespace engine {

// Shows a list of records with a few cells that it uses again and again; all cells share one context. Its
// cells are copies of the object that `cell` names, by itself the child named Cell. A Scroller on the same
// object moves it.
//
//     carousel->setContext(context);
//     carousel->setRecords(weapons);
//     carousel->scroller()->scrollTo(3, 0.4f);
class Carousel : public Component {
    COMPONENT(Carousel, Component);

public:
    template <class T> void setRecords(const List<Ref<T>>& records) {
        setRecords(reinterpret_cast<const List<Ref<Object>>&>(records));  // still the caller's list
    }
    void setRecords(const List<Ref<Object>>& records);
    const List<Ref<Object>>& records() const { return records_; }
    void setContext(Ref<Object> context);
    const Ref<Object>& context() const { return context_; }
    // Gives each visible cell its record again.
    void refresh();

    float position() const { return position_; }  // in rows
    void setPosition(float position);             // the cells move inside the call
    Ref<Scroller> scroller() const { return object()->get<Scroller>(); }
    const std::vector<Ref<CarouselCell>>& cells() const { return cells_; }

    void onCreated() override { hideOriginal(); }
    void onLateFrame() override;

    bool isVertical() const { return vertical_; }
    Vec2 viewSize() const;
    // Between the middles of two cells, in units.
    float distance() const;

private:
    friend class CarouselCell;
    void hideOriginal();
    void makeCells();
    void showCells(bool again);
    float viewLength() const { return viewSize()[vertical_]; }
    float cellLength() const;
    float spacing() const;  // between two cells, as a part of the view

    PRIVATE_FIELD(cell_, Ref<SceneObject>);
    PRIVATE_FIELD(vertical_, bool);
    PRIVATE_FIELD(gap_, float);      // between two cells, in units
    PRIVATE_FIELD(spacing_, float);  // instead: the part of the view from one cell to the next
    PRIVATE_FIELD(list_, bool);      // the present row stands at the beginning of the view, not in its middle
    float position_ = 0;
    List<Ref<Object>> records_;
    Ref<Object> context_;
    std::vector<Ref<CarouselCell>> cells_;
    Vec2 shownSize_{0};
    bool hearsScroller_ = false;
};

}
