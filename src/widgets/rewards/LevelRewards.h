#pragma once
#include "engine/ui/Carousel.h"
#include "engine/ui/Label.h"
#include "game.h"
#include "widgets/rewards/C_ItemReward.h"
#include "wiring/Carried.h"

// The table of what each account level brings.
namespace game {

struct LevelRewardCellDto : Object {
    int Level = 0;         // that brings the rewards
    int AccountLevel = 0;  // that the player has
};

// Through it, the rows tell what the player does; screens set what they care for.
struct LevelRewardScrollViewContext : Object {
    Action<void(int, int, int)> OnClaim, OnChange;
    Action<void(PopupConfirmEnum)> OnShowPopupConfirm;
};

class LevelRewardScrollView : public Carousel {
    COMPONENT(LevelRewardScrollView, Carousel);
    FIELD_WITH(scrollToDuration, 0.4f, float);  // seconds

public:
    void UpdateData(const List<Ref<LevelRewardCellDto>>& rows, Ref<LevelRewardScrollViewContext> context);
    void UpdateSelection(int index);
};

class LevelRewardCell : public CarouselCell {
    COMPONENT(LevelRewardCell, CarouselCell);
    FIELD(LevelTxt, Ref<Label>);
    FIELD(ItemRewards, List<Ref<C_ItemReward>>);  // five
    FIELD(BlockImg, Ref<Image>);                  // over levels that are still to come

public:
    void onRecord(const Ref<Object>& record) override;
};

}
