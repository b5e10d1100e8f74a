#pragma once
#include "engine/ui/Carousel.h"
#include "game.h"

namespace game {

// ---- not used by the game

// A row of offers that can be turned on by itself. The main menu shows one offer at a time instead
// (Offers.h).
class OfferScrollView : public Carousel {
    COMPONENT(OfferScrollView, Carousel);
    FIELD_WITH(scrollToDuration, 0.4f, float);  // seconds

public:
    void UpdateData(const List<Ref<Object>>& rows, Ref<Object> context);
    void SnapRight(bool needsSecondRow);
    void ResetScroll();  // so slowly that it only holds the row where it is
};

}
