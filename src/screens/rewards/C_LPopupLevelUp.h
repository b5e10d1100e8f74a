#pragma once
#include "screens/rewards/C_LPopupReward.h"
#include "widgets/rewards/LevelRewards.h"

namespace game {

// A new account level, among the levels before and after it with what they bring. On closing, the reward
// popup hands out what this one brought.
class C_LPopupLevelUp : public C_LPopupReward {
    COMPONENT(C_LPopupLevelUp, C_LPopupReward);
    FIELD(levelRewardScrollView, Ref<LevelRewardScrollView>);

public:
    void OnComponentAwake() override;

protected:
    Routine InitRewardAsync() override;
    void HandOn() override;

private:
    void ShowLevelReward();
};

}
