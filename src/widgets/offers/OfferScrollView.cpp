/*
 * Fills a carousel with rows and moves it one row on, or orders it back to the first, redrawing
 * after either order.
 */
#include "widgets/offers/OfferScrollView.h"
#include "config/rules/Find.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(OfferScrollView);

void OfferScrollView::UpdateData(const List<Ref<Object>>& rows, Ref<Object> context) {
    setContext(std::move(context));
    setRecords(orEmpty(rows));
}

void OfferScrollView::SnapRight(bool needsSecondRow) {
    if (needsSecondRow && count(records()) < 2) return;
    // The position may lie between two rows, so it is rounded first: from 1.6 the target is 3.
    scroller()->scrollTo(int(std::lround(scroller()->position())) + 1, scrollToDuration);
    refresh();
}

void OfferScrollView::ResetScroll() {
    constexpr float Seconds = 10'000;
    scroller()->scrollTo(0, Seconds);
    refresh();
}

}
