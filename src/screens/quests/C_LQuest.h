#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/DialogHolders.h"

namespace game {

class BigQuestScrollViewCell;
class LevelRewardScrollView;
class MainQuestScrollView;
struct MainQuestScrollViewContext;
struct QuestPlayer;

// All quests of the player: those of the career, those beside it, those of the day with the week's prizes,
// and what each account level brings. Rewards are claimed here, and quests of the day exchanged for others.
//
// What it shows are the account's own records; the account tells when they change.
class C_LQuest : public TMK_UIComponent {
    COMPONENT(C_LQuest, TMK_UIComponent);
    INPUTS(SocketI_LQuest);
    OUTPUTS(SocketO_LQuest);
    FIELD(mainQuestToggle, Ref<Toggle>);
    FIELD(subQuestToggle, Ref<Toggle>);
    FIELD(dailyQuestToggle, Ref<Toggle>);
    FIELD(levelRewardToggle, Ref<Toggle>);
    FIELD(mainQuestPnl, Ref<SceneObject>);
    FIELD(subQuestPnl, Ref<SceneObject>);
    FIELD(dailyQuestPnl, Ref<SceneObject>);
    FIELD(levelRewardPnl, Ref<SceneObject>);
    FIELD(MainQuestNtfImg, Ref<SceneObject>);  // a reward waits on that tab
    FIELD(SubQuestNtfImg, Ref<SceneObject>);
    FIELD(DailyQuestNtfImg, Ref<SceneObject>);
    FIELD(mainQuestScrollView, Ref<MainQuestScrollView>);
    FIELD(subQuestScrollView, Ref<MainQuestScrollView>);
    FIELD(dailyQuestScrollView, Ref<MainQuestScrollView>);
    FIELD(bigQuestScrollViews, List<Ref<BigQuestScrollViewCell>>);  // seven
    FIELD(dailyQuestCountDownText, Ref<Label>);
    FIELD(levelRewardScrollView, Ref<LevelRewardScrollView>);
    FIELD(levelSlider, Ref<Slider>);
    FIELD(levelButton, Ref<Button>);
    FIELD(levelText, Ref<Label>);

public:
    C_LQuest();
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

private:
    using Quests = List<Ref<QuestPlayer>>;

    // ---- tabs
    void ShowMainQuest(bool on);
    void ShowSubQuest(bool on);
    void ShowDailyQuest(bool on);
    void ShowLevelReward(bool on);
    void Open(const Ref<SceneObject>& panel);
    void Fill(const Ref<MainQuestScrollView>& view, const Quests& quests);
    void FillDaily();
    void ScrollToLevel();

    // ---- data
    void GetAccount();
    void TakeAccount(Response<GetAccountResponseData> answer);
    void GetPlayerQuest();
    void GetDailyQuest();
    void TakePlayerQuest(Ref<GetQuestsResponseData> data);
    void OnPlayerQuestChange(Response<GetQuestsResponseData> answer);
    void OnDailyQuestChange(Response<GetQuestsResponseData> answer);
    void CountDown();
    void SplitQuests();
    Quests DailyQuests() const;
    int AccountLevel() const;

    // ---- what waits
    bool IsBigQuestReady() const;
    void ShowQuestNtf();
    void ShowBigQuest();

    // ---- claiming and changing
    void HandleClaimMainQuest(Ref<QuestPlayer> quest);
    void HandleClaimDailyQuest(Ref<QuestPlayer> quest);
    void HandleClaimBigQuest(Ref<QuestPlayer> step);
    void ShowMainReward(const ClaimQuestResponseData& granted, const QuestPlayer& quest);
    void ShowDailyReward(const ClaimQuestResponseData& granted, const QuestPlayer& quest);
    void ShowBigReward(const ClaimQuestResponseData& granted, const QuestPlayer& step);
    void HandlChangeDailyQuest(Ref<QuestPlayer> quest);
    void OnVideoRewarded();
    void ChangeDailyQuest();
    void ReplaceQuest(const ChangeDailyQuestRequestData& old, const ChangeDailyQuestResponseData& newer);
    bool IsOpen(const char* layer) const;

    Quests MainQuest, SubQuest;  // null until the first answer
    Ref<GetQuestsResponseData> DailyQuest;
    Ref<GetAccountResponseData> Data;
    Ref<ChangeDailyQuestRequestData> ChangeDailyQuestRQ;  // sent once an advert for it was watched
    Ref<MainQuestScrollViewContext> mainQuestContext, dailyQuestContext;
    Quests PlayerQuest;
    RoutineHandle countDown_;
};

}
