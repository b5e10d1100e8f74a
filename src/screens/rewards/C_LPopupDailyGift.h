#pragma once
#include "engine/ui/Button.h"
#include "framework/entity/Entity.h"
#include "widgets/rewards/RewardPanels.h"
#include "wiring/holders/RewardHolders.h"

namespace game {

// The calendar of seven daily gifts: those taken, the one of today, and what waits tomorrow.
class C_LPopupDailyGift : public TMK_UIComponent {
    COMPONENT(C_LPopupDailyGift, TMK_UIComponent);
    INPUTS(SocketI_LPopupDailyGift);
    OUTPUTS(SocketO_LPopupDailyGift);
    FIELD(bigQuestScrollViews, List<Ref<BigQuestScrollViewCell>>);  // the seven days
    FIELD(Content, Ref<Rectangle>);                                 // their strip, in a ScrollPanel
    FIELD(hideBtn, Ref<Button>);
    OPTIONAL_FIELD(hideBtn2, Ref<Button>);

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void GetDailyGift();
    void OnGetDailyGiftSuccess(Ref<GetDailyGiftResponseData> gift);
    void OnDailyGiftChanged(Ref<GetDailyGiftResponseData> gift);
    void ShowDailyGift();
    void ShowDay(int day);
    void ScrollTo(int day);

    void HandleClaimDailyGiftQuest(Ref<QuestPlayer> day);
    void OnClaimDailyGiftSuccess(Ref<ClaimDailyGiftResponseData> granted);

    void HideBtnClicked();
    void ShowNotificationReward();

    Ref<GetDailyGiftResponseData> gift_;  // as last heard
    Ref<QuestPlayer> claimed_;            // the day whose gift is being claimed
};

}
