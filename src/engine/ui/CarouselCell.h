#pragma once
#include "engine/ui/Rectangle.h"

namespace engine {

class Carousel;

// A cell of a carousel: it shows one record after another. Games derive their own from it.
class CarouselCell : public Component {
    COMPONENT(CarouselCell, Component);

public:
    int index() const { return row_; }  // that it shows; -1: none
    Carousel* carousel() const { return carousel_; }
    Rectangle& rectangle() const { return *object()->getOrAdd<Rectangle>(); }

    virtual void onContext(const Ref<Object>& context) {}
    virtual void onRecord(const Ref<Object>& record) {}
    // Where it stands in the view, 0 to 1: it comes in at one end and leaves at the other. Moves it along.
    virtual void onPlace(float place);

private:
    friend class Carousel;
    Carousel* carousel_ = nullptr;
    int row_ = -1;
};

}
