/*
 * Shows a list of quests and closes the gap left by one that went. UpdateData compares the new
 * list with the shown one and sets a gap, which onLateFrame shrinks frame by frame while MoveRows
 * shifts the cards.
 */
#include "screens/quests/MainQuestScrollView.h"
#include "config/model/Quests.h"
#include "engine/scene/World.h"
#include "screens/quests/MainQuestScrollViewCell.h"

namespace game {

REGISTER_COMPONENT(MainQuestScrollView);

// The row that is missing in the new list, or -1 when that is not the only difference.
static int rowThatWent(const List<Ref<Object>>& before, const List<Ref<QuestPlayer>>& now) {
    if (!before || before.size() != now.size() + 1) return -1;
    int gone = 0;
    while (gone < now.size() && before[gone] == now[gone]) ++gone;
    // From A B C D to A C D, gone is 1 and the rest must match shifted by one. If the last quest
    // went, nothing is left to compare.
    for (int i = gone; i < now.size(); ++i)
        if (before[i + 1] != now[i]) return -1;
    return gone;
}

void MainQuestScrollView::UpdateData(const List<Ref<QuestPlayer>>& quests,
                                     Ref<MainQuestScrollViewContext> context) {
    // Has to run before setRecords replaces the list it compares with.
    if (int gone = rowThatWent(records(), quests); gone >= 0) {
        constexpr float UntilPopupOpens = 0.5f;
        gapRow_ = gone;
        gap_ = distance();
        wait_ = UntilPopupOpens;
    }
    setContext(context);
    setRecords(quests.copy());  // the account's own list changes while this one shows
    MoveRows();
}

void MainQuestScrollView::UpdateSelection(int index) {
    scroller()->scrollTo(index, scrollToDuration);
    refresh();
}

void MainQuestScrollView::onLateFrame() {
    Carousel::onLateFrame();
    if (gap_ == 0) return;
    bool isCovered = context().as<MainQuestScrollViewContext>()->IsCovered();
    // A covering popup ends the wait, so the rows start in the first frame after it has gone.
    wait_ = isCovered ? 0 : wait_ - world().frameTime();
    if (isCovered || wait_ > 0) return;
    constexpr float Part = 8, Rest = 1;  // of the way each second; and units
    // Shrinks alike at any frame rate: 100 units fall below 1 after about 0.58 seconds.
    gap_ *= std::exp(-Part * world().frameTime());
    if (gap_ < Rest) gap_ = 0;
    MoveRows();
}

void MainQuestScrollView::MoveRows() {
    for (auto& cell : cells())
        if (auto row = cell.as<MainQuestScrollViewCell>())
            row->Card->setAnchoredPosition({0, row->index() >= gapRow_ ? -gap_ : 0});
}

}
