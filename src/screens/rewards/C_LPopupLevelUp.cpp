/*
 * Replaces the reward popup's cards with a list of all account levels, and shows btn_Ok only after
 * the opening pause.
 */
#include "screens/rewards/C_LPopupLevelUp.h"
#include "config/model/Rewards.h"
#include "state/queries/Rewards.h"

namespace game {

REGISTER_COMPONENT(C_LPopupLevelUp);

void C_LPopupLevelUp::OnComponentAwake() { btn_Ok->object()->setActive(false); }

Routine C_LPopupLevelUp::InitRewardAsync() {
    co_await seconds(timeStart);
    ShowLevelReward();
    btn_Ok->object()->setActive(true);
}

void C_LPopupLevelUp::ShowLevelReward() {
    auto levels = ConfigDataHelper::GetLevelUpRewards();
    if (!levels || levels.isEmpty()) return;
    auto rows = List<Ref<LevelRewardCellDto>>::empty();
    for (int i = 0; i < levels.size(); ++i) {
        rows.add(make<LevelRewardCellDto>());
        rows[i]->Level = i + 1;
        rows[i]->AccountLevel = accountLevel;
    }
    levelRewardScrollView->UpdateData(rows, make<LevelRewardScrollViewContext>());
    // Levels count from 1 and rows from 0, so level 5 selects row 4.
    levelRewardScrollView->UpdateSelection(accountLevel - 1);
}

void C_LPopupLevelUp::HandOn() {
    // AddItemProcess is left out here, because the reward popup opened next publishes it when it
    // closes.
    SocketO->GetProfileAndEvent->Publish();
    SocketO->ShowPopupReward->Publish(Reward);
}

}
