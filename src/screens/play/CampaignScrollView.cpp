/*
 * Shares one selected row with the cells through the context, which gets its press handler before
 * the list receives it.
 */
#include "screens/play/CampaignScrollView.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(CampaignScrollView);

void CampaignScrollView::UpdateData(const List<Ref<CampaignCellDto>>& rows,
                                    Ref<CampaignScrollViewContext> context) {
    context->OnPressedCell = {this, &CampaignScrollView::UpdateSelection};
    setContext(context);
    setRecords(rows);
}

void CampaignScrollView::UpdateSelection(int row) {
    bool isLast = row == records().size() - 1;
    // Of five rows, both 3 and 4 scroll to 2, and row 0 stays at 0.
    scroller()->scrollTo(std::max(0, row - (isLast ? 2 : 1)), scrollToDuration);
    auto shared = context().as<CampaignScrollViewContext>();
    if (std::exchange(shared->SelectedIndex, row) != row) shared->OnSelectedIndexChanged(row);
    refresh();
}

}
