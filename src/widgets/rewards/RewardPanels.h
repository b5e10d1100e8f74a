#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/ScrollPanel.h"
#include "widgets/rewards/C_ItemReward.h"

// Chests, quests and days of the calendar with what they bring.
namespace game {

struct QuestPlayer;

// A chest that shows either itself or the list of what may be in it.
class PopupChestItem : public Component {
    COMPONENT(PopupChestItem, Component);
    OPTIONAL_FIELD(scroll, Ref<ScrollPanel>);
    FIELD(btn, List<Ref<SceneObject>>);  // shown beside the chest, and beside the list
    FIELD(iconImg, Ref<Rectangle>);      // turned round between the two
    FIELD(detailBtn, Ref<Button>);
    FIELD(modelObj, Ref<SceneObject>);
    FIELD(detaiPanelObj, Ref<SceneObject>);
    FIELD(lockCanvasGroup, Ref<OpacityGroup>);
    FIELD(ItemRewards, List<Ref<C_ItemReward>>);  // five
    FIELD_WITH(isModelActive, true, bool);
    FIELD_WITH(detaiPanelObjOn, (Vec3(-0.5f, 0.5f, 0.5f)), Vec3);  // sizes of the icon: with the list,
    FIELD_WITH(detaiPanelObjOff, 0.5f, Vec3);                      // and with the chest

public:
    void SetUIReawards(const List<Ref<RewardItem>>& rewards);
    void HandleDetailBtnClicked();

    void onFirstFrame() override;
};

// A reward of the big quest, or a day of the gift calendar.
class BigQuestScrollViewCell : public Component {
    COMPONENT(BigQuestScrollViewCell, Component);
    OPTIONAL_FIELD(RewardIconImg, Ref<Image>);
    OPTIONAL_FIELD(RewardTxt, Ref<Label>);
    OPTIONAL_FIELD(NameTxt, Ref<Label>);
    OPTIONAL_FIELD(ClaimBtn, Ref<Button>);
    OPTIONAL_FIELD(DoneObj, Ref<SceneObject>);
    OPTIONAL_FIELD(TomorrowObj, Ref<SceneObject>);
    // Only a day of the calendar has the rest.
    OPTIONAL_FIELD(QuanlityTxt, Ref<Label>);
    OPTIONAL_FIELD(NameWeaponValueTxt, Ref<Label>);
    OPTIONAL_FIELD(PanelBGObj, Ref<Image>);  // these four lie over a day whose gift was taken
    OPTIONAL_FIELD(PanelCurrent, Ref<Image>);
    OPTIONAL_FIELD(PanelBGWeapon, Ref<Image>);
    OPTIONAL_FIELD(PanelWeaponObj, Ref<Image>);
    OPTIONAL_FIELD(currencyReward, Ref<C_ItemReward>);
    OPTIONAL_FIELD(weaponReward, Ref<C_ItemReward>);
    OPTIONAL_FIELD(currencyFxObj, Ref<SceneObject>);
    OPTIONAL_FIELD(weaponFXObj, Ref<SceneObject>);
    OPTIONAL_FIELD(claimFXObj, Ref<SceneObject>);
    OPTIONAL_FIELD(flashImage, Ref<SceneObject>);
    OPTIONAL_FIELD(claimReward, Ref<SceneObject>);

public:
    // The screen that shows the cell claims the reward and fills the cell anew.
    ListenerList<Ref<QuestPlayer>> onClaim;

    void SetDataBigQuest(const Ref<QuestPlayer>& quest);
    void SetDataDailyGift(const Ref<QuestPlayer>& quest, int dayIndex);
    void ShowComeTomorrow();

    void onFirstFrame() override;

private:
    void Mark(const Ref<QuestPlayer>& quest);
    void ClaimClicked();

    Ref<QuestPlayer> questPlayer;
};

// The chest that a day's quests fill, with a list of what is in it.
class DailyQuestRewardScrollView : public Component {
    COMPONENT(DailyQuestRewardScrollView, Component);
    OPTIONAL_FIELD(ClaimBtn, Ref<Button>);
    OPTIONAL_FIELD(InfoBtn, Ref<Button>);
    OPTIONAL_FIELD(xbutton, Ref<Button>);
    FIELD(ClaimBtnTxt, Ref<Label>);
    FIELD(StatusTxt, Ref<Label>);
    FIELD(OtherInfoObj, Ref<SceneObject>);
    FIELD(ScrollViewObj, Ref<SceneObject>);
    FIELD(youwillrecevied, Ref<Label>);
    FIELD(DescriptionTxt, Ref<Label>);
    FIELD(ProgressBarImg, Ref<Image>);
    FIELD(ItemRewards, List<Ref<C_ItemReward>>);
    FIELD(chestAnimator, Ref<Animator>);

public:
    Action<void()> OnClaimBtnClicked;  // of the popup that holds it

    void SetDataBigQuest(const Ref<QuestPlayer>& quest);

    void onFirstFrame() override;

private:
    void ClaimClicked();
    void InfoClicked() { ShowList(true); }
    void CloseClicked() { ShowList(false); }
    void ShowList(bool shown);
};

}
