/*
 * Fills three kinds of panels with rewards: the contents of a chest, one reward of the big quest
 * or day of the calendar, and the chest of the daily quests. The chest is handed its rewards,
 * while the other two look them up by the quest they are given. Rewards mostly go on to
 * C_ItemReward cells, which draw them. Claims leave through callbacks and the quest is not changed
 * here, so whoever handles a claim has to hand in the new state.
 */
#include "widgets/rewards/RewardPanels.h"
#include "account/C_DataManager.h"
#include "assets/AssetsManager.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "engine/ui/Ui.h"
#include "framework/widgets/UiHelper.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Gifts.h"
#include "state/queries/Quests.h"
#include "state/queries/Rewards.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(PopupChestItem);
REGISTER_COMPONENT(BigQuestScrollViewCell);
REGISTER_COMPONENT(DailyQuestRewardScrollView);

using TMK_Helper::SetActive;
// Lets callers pass objects that a template may lack, as the cells below do throughout.
static void SetActive(const Ref<SceneObject>& object, bool active) {
    if (object) object->setActive(active);
}

// ---- a chest

void PopupChestItem::onFirstFrame() {
    detailBtn->onClick.add({this, &PopupChestItem::HandleDetailBtnClicked});
}

void PopupChestItem::SetUIReawards(const List<Ref<RewardItem>>& rewards) {
    constexpr int InSight = 3;
    int count = rewards ? rewards.size() : 0;
    // Three rewards stand still, a fourth makes the list scroll.
    if (scroll) scroll->setEnabled(count > InSight);
    for (int i = 0; i < ItemRewards.size(); ++i) {
        auto& cell = ItemRewards[i];
        cell->SetActive(i < count);
        if (i >= count) continue;
        auto& reward = rewards[i];
        // Writes a name and an amount of its own, so the range and the other name have to follow
        // it.
        cell->SetItem(reward);
        int least = reward->QuantityMin, most = reward->QuantityMax;
        // Bounds of 5 and 10 read "5-10"; equal bounds show the one number.
        cell->SetQuanlity(least < most ? Format("{0}-{1}", least, most) : ToText(least));
        cell->SetName(ConfigDataHelper::GetNameItemByRewardItem2(reward));
    }
}

void PopupChestItem::HandleDetailBtnClicked() {
    takeRepeats();  // a double click shows what is inside, and does not hide it again
    // Model and details take turns, and everything below follows this one flag.
    isModelActive = !isModelActive;
    modelObj->setActive(isModelActive);
    lockCanvasGroup->setOpacity(isModelActive ? 1 : 0);
    // Despite their names, these two are scales for the icon and not objects.
    iconImg->object()->setLocalScale(isModelActive ? detaiPanelObjOff : detaiPanelObjOn);
    detaiPanelObj->setActive(!isModelActive);
    // The list holds either no buttons or at least two: the first goes with the model, the second
    // with the details.
    if (btn.isEmpty()) return;
    btn[0]->setActive(isModelActive);
    btn[1]->setActive(!isModelActive);
}

// ---- a reward of the big quest

void BigQuestScrollViewCell::onFirstFrame() {
    if (ClaimBtn) ClaimBtn->onClick.add({this, &BigQuestScrollViewCell::ClaimClicked});
}

void BigQuestScrollViewCell::ClaimClicked() {
    SetActive(flashImage, false);
    // Hands on the quest that Mark stored last, so the cell needs its data before a click means
    // anything.
    onClaim.run(questPlayer);
}

// The part that big quest and calendar share. It runs first in both, so button and sign are right
// even if no reward is found afterwards.
void BigQuestScrollViewCell::Mark(const Ref<QuestPlayer>& quest) {
    questPlayer = quest;
    SetActive(ClaimBtn, quest->Done);
    SetActive(DoneObj, quest->AlreadyClaimRewards);
}

void BigQuestScrollViewCell::SetDataBigQuest(const Ref<QuestPlayer>& quest) {
    Mark(quest);
    auto chest = ConfigDataHelper::GetBigQuestRewardByIndex(quest->ID, 0);
    // Without a reward, the picture and the texts stay as they were.
    if (!chest || !chest->Rewards || chest->Rewards.isEmpty()) return;
    auto& reward = chest->Rewards[0];
    if (auto assets = AssetsManager::Instance(); assets && RewardIconImg)
        RewardIconImg->setPicture(assets->GetSpriteItemByRewardItem(reward));
    if (RewardTxt) RewardTxt->setText(ToText(reward->QuantityMin));
    if (NameTxt) NameTxt->setText(ConfigDataHelper::GetNameItemByRewardItem(reward));
}

// ---- a day of the calendar

void BigQuestScrollViewCell::SetDataDailyGift(const Ref<QuestPlayer>& quest, int dayIndex) {
    Mark(quest);
    bool isTaken = quest->AlreadyClaimRewards;
    // Only ever switched on here; ClaimClicked switches it off.
    if (claimReward && claimReward->isActive()) SetActive(flashImage, true);
    if (isTaken)
        for (auto& text : {QuanlityTxt, NameWeaponValueTxt})
            if (text) text->setColor("#b0b0b0");
    for (auto& shade : {PanelBGObj, PanelCurrent, PanelBGWeapon, PanelWeaponObj}) SetActive(shade, isTaken);

    // The last argument is false in one case only: the gift is taken and the progress is 0.
    auto gifts = ConfigDataHelper::GetDailyGiftRewardByIndex(quest->ID, quest->QuestInfoID,
                                                             !isTaken || quest->Progress);
    if (!gifts || gifts.isEmpty()) return;
    auto& gift = gifts[0];
    bool isWeapon = gift->RewardType == RewardType::Weapon || gift->RewardType == RewardType::Turret;
    SetActive(currencyReward, !isWeapon);
    SetActive(weaponReward, isWeapon);
    // Guns and turrets have a cell of their own, and only the cell that is shown gets filled. The
    // day goes along because the calendar layout arranges day 6 differently.
    if (auto& cell = isWeapon ? weaponReward : currencyReward) cell->SetItem(gift, "", dayIndex);
    SetActive(currencyFxObj, !isWeapon && quest->Done);
    SetActive(weaponFXObj, isWeapon && quest->Done);
    SetActive(claimFXObj, quest->Done);
}

void BigQuestScrollViewCell::ShowComeTomorrow() { SetActive(TomorrowObj, true); }

// ---- the chest of the daily quests

void DailyQuestRewardScrollView::onFirstFrame() {
    using View = DailyQuestRewardScrollView;
    if (ClaimBtn) ClaimBtn->onClick.add({this, &View::ClaimClicked});
    if (InfoBtn) InfoBtn->onClick.add({this, &View::InfoClicked});
    if (xbutton) xbutton->onClick.add({this, &View::CloseClicked});
}

void DailyQuestRewardScrollView::SetDataBigQuest(const Ref<QuestPlayer>& quest) {
    constexpr int QuestsOfDay = 3;
    auto chest = ConfigDataHelper::GetBigQuestRewardByIndex(quest->ID, player().AccountLevel);
    // Without rewards the panel is left entirely as it is, button and progress included.
    if (!chest || !chest->Rewards || chest->Rewards.isEmpty()) return;
    for (int i = 0; i < ItemRewards.size(); ++i) {
        bool isThere = i < chest->Rewards.size();
        ItemRewards[i]->SetActive(isThere);
        if (!isThere) continue;
        auto& reward = chest->Rewards[i];
        // The backups are matched to the rewards by index. Where there is none, the reward is its
        // own backup: with three rewards and two backups, the third is passed twice.
        auto& backup = chest->BackupRewards;
        ItemRewards[i]->SetItem(
            C_DataManager::GetItemReward(reward, backup && i < backup.size() ? backup[i] : reward));
    }
    StatusTxt->setText(Format("{0}/{1}", quest->Progress, QuestsOfDay));
    // A quest that is done fills the bar whatever its progress says. Otherwise 2 of 3 gives about
    // 0.67; without the cast, the division of whole numbers would give 0.
    ProgressBarImg->setFill(quest->Done ? 1 : float(quest->Progress) / QuestsOfDay);
    // The button and the chest's animation both follow this, so a chest that has been claimed is
    // locked again.
    bool canClaim = quest->Done && !quest->AlreadyClaimRewards;
    if (ClaimBtn) ClaimBtn->setInteractable(canClaim);
    ClaimBtnTxt->setText(quest->AlreadyClaimRewards ? ButtonContent::Claimed() : ButtonContent::Claim());
    chestAnimator->setTrigger(canClaim ? "unlock" : "lock");
}

void DailyQuestRewardScrollView::ClaimClicked() {
    // With no callback set, the click does nothing and the chest stays unlocked.
    if (!OnClaimBtnClicked) return;
    OnClaimBtnClicked();
    // Comes after the callback, so the chest ends up locked even if the callback triggers
    // something else.
    chestAnimator->setTrigger("lock");
}

// List and description take turns in the same panel; the button that closes belongs to the list.
void DailyQuestRewardScrollView::ShowList(bool shown) {
    OtherInfoObj->setActive(!shown);
    SetActive(DescriptionTxt, !shown);
    ScrollViewObj->setActive(shown);
    SetActive(youwillrecevied, shown);
    SetActive(xbutton, shown);
}

}
