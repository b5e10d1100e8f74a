/*
 * Scrolls the row and keeps its selection in the shared context, whether it comes from a press,
 * from the row coming to rest or from a jump.
 */
#include "widgets/items/ArsenalScrollView.h"

namespace game {

REGISTER_COMPONENT(ArsenalScrollView);

void ArsenalScrollViewContext::SetSelectedIndex(int index) {
    // Stored before the call, so that the listener already reads the new index.
    if (std::exchange(selectedIndex_, index) != index) OnSelectedIndexChanged(index);
}

void ArsenalScrollView::onCreated() {
    Base::onCreated();
    scroller()->onRest.add({this, &ArsenalScrollView::HandleItemSelected});
}

void ArsenalScrollView::UpdateData(const List<Ref<Object>>& rows, Ref<ArsenalScrollViewContext> context) {
    setContext(context);
    setRecords(rows);
}

void ArsenalScrollView::UpdateSelection(int index, bool view) {
    if (!records() || index < 0 || index >= records().size()) return;
    // Tested before the new index is stored, or the first press on a card would open it at once.
    if (view && Context()->SelectedIndex() == index) Context()->OnView(index);
    scroller()->scrollTo(index, scrollToDuration);
    HandleItemSelected(index);
}

void ArsenalScrollView::ForceUpdateSelection(int index) {
    scroller()->scrollTo(index);
    setPosition(scroller()->position());
    HandleItemSelected(index);
}

void ArsenalScrollView::HandleItemSelected(int index) {
    if (auto context = Context()) context->SetSelectedIndex(index);
}

}
