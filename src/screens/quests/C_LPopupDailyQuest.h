#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/DialogHolders.h"

namespace game {

class DailyQuestRewardScrollView;
class DailyQuestScrollViewCell;
struct AccountInfo;
struct MainQuestScrollViewContext;
struct QuestPlayer;

// The four quests of the day, and the crate that three of them fill.
class C_LPopupDailyQuest : public TMK_UIComponent {
    COMPONENT(C_LPopupDailyQuest, TMK_UIComponent);
    INPUTS(SocketI_LPopupDailyQuest);
    OUTPUTS(SocketO_LPopupDailyQuest);
    OPTIONAL_FIELD(hideBtn, Ref<Button>);
    OPTIONAL_FIELD(hideBtn2, Ref<Button>);
    FIELD(BackgroundPanel, Ref<SceneObject>);  // all that shows before the crate opens
    FIELD(DailyQuestScrollViewCells, List<Ref<DailyQuestScrollViewCell>>);
    FIELD(DailyQuestRewardScrollView, Ref<game::DailyQuestRewardScrollView>);
    FIELD(dailyQuestCountDownText, Ref<Label>);
    FIELD(DailyQuestNtfImg, Ref<SceneObject>);  // a reward waits
    // ---- the crate is opened
    FIELD(OpenChestObj, Ref<SceneObject>);
    FIELD(Dim, Ref<SceneObject>);  // behind the rewards
    FIELD(ItemRewardParent, Ref<SceneObject>);
    FIELD(ItemReward, Ref<SceneObject>);  // the template of a card
    FIELD(hideBtn3, Ref<Button>);         // back to the quests

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    void TakeAccount(Response<GetAccountResponseData> answer);
    void OnDailyQuestChange(Response<GetQuestsResponseData> answer);
    void CountDown();
    void Show();
    void ShowQuestNtf();
    void ShowBigQuest();
    int CountDone() const;
    AccountInfo* Account() const;

    void HandleClaimDailyQuest(Ref<QuestPlayer> quest);
    void ShowReward(const ClaimQuestResponseData& granted, const QuestPlayer& quest);
    void OnVideoRewarded();
    void HandleClaimBtnClicked();
    void OpenChest(const ClaimQuestResponseData& granted, const QuestPlayer& quest);
    Routine InitRewardAsync();
    Routine ShowFound();
    void OnBack();
    void HandleHideBtn3Clicked();

    List<Ref<QuestPlayer>> DailyQuest;
    Ref<GetAccountResponseData> Data;
    List<Ref<RewardItem>> found_;  // in the crate
    RoutineHandle opening_, countDown_;
};

}
