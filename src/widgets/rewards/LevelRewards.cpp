/*
 * Shows a table of account levels with the rewards that each brings. The view passes context and
 * rows on to the carousel, and a cell sets all its widgets from the record it is given, so nothing
 * of an earlier row remains.
 */
#include "widgets/rewards/LevelRewards.h"
#include "config/rules/Find.h"
#include "state/queries/Rewards.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(LevelRewardScrollView);
REGISTER_COMPONENT(LevelRewardCell);

void LevelRewardScrollView::UpdateData(const List<Ref<LevelRewardCellDto>>& rows,
                                       Ref<LevelRewardScrollViewContext> context) {
    setContext(context);
    setRecords(rows);
}

void LevelRewardScrollView::UpdateSelection(int index) {
    scroller()->scrollTo(index, scrollToDuration);
    refresh();
}

void LevelRewardCell::onRecord(const Ref<Object>& record) {
    auto row = record.as<LevelRewardCellDto>();
    object()->get<Image>()->setStyle(row->Level == row->AccountLevel ? "card-best" : "card");
    LevelTxt->setText(Format(UITextContent::LevelReawrd(), row->Level));
    auto rewards = ConfigDataHelper::GetListRewardLevelUp(row->Level);
    // The number of cells is fixed: with two rewards the remaining cells are hidden, and without a
    // list all of them are.
    for (int i = 0; i < ItemRewards.size(); ++i) {
        bool isThere = rewards && i < rewards.size();
        ItemRewards[i]->SetActive(isThere);
        if (isThere) ItemRewards[i]->SetItem(rewards[i]);
    }
    // The player's own level is open: at level 7, row 8 is covered and row 7 is not.
    BlockImg->object()->setActive(row->AccountLevel < row->Level);
}

}
