#pragma once
#include "app/gallery/GalleryScreen.h"
#include "widgets/rewards/RewardPanels.h"

namespace game {

// The gallery's fourth screen: everything that shows rewards, filled from the configuration that came with
// the game. What is claimed there counts as claimed until the screen closes.
class C_GalleryRewards : public C_GalleryScreen {
    COMPONENT(C_GalleryRewards, C_GalleryScreen);
    FIELD(Cards, List<Ref<C_ItemReward>>);
    FIELD(Days, List<Ref<BigQuestScrollViewCell>>);
    FIELD(Chest, Ref<PopupChestItem>);
    FIELD(DayChest, Ref<DailyQuestRewardScrollView>);

public:
    void OnComponentCreate() override;

private:
    void ShowDay(int day);
    void ClaimDay(Ref<QuestPlayer> gift);
    void ShowDayChest();

    std::vector<Ref<QuestPlayer>> gifts_;
    Ref<QuestPlayer> dayQuests_;
};

}
