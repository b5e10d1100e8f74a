/*
 * Adds to the common quest row what a quest of the day needs: a locked look with an advert button,
 * an exchange button, and a dimmed look once claimed. The base class draws the row first, then
 * ShowQuest corrects it. Clicks go out through the shared context or to AdmobManager.
 */
#include "screens/quests/DailyQuestScrollViewCell.h"
#include "config/model/Quests.h"
#include "screens/quests/MainQuestScrollView.h"
#include "services/AdmobManager.h"
#include "text/ArsenalTexts.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(DailyQuestScrollViewCell);

void DailyQuestScrollViewCell::onFirstFrame() {
    MainQuestScrollViewCell::onFirstFrame();
    AdBtn->onClick.add({this, &DailyQuestScrollViewCell::HandleAdBtnClicked});
    if (ChangeBtn) ChangeBtn->onClick.add({this, &DailyQuestScrollViewCell::ChangeClicked});
}

void DailyQuestScrollViewCell::ShowQuest(const QuestFacts& facts) {
    // Must come first: it works out isClaim and sets the button and card styles that the lines
    // below overrule.
    MainQuestScrollViewCell::ShowQuest(facts);
    bool isTaken = quest->AlreadyClaimRewards, isOpen = !quest->Locked && !isTaken;
    AdBtn->object()->setActive(quest->Locked);
    BgImgAds->object()->setActive(quest->Locked);
    IconImg->object()->setActive(!quest->Locked);
    ProgressObj->setActive(!quest->Locked);
    RewardObj->setActive(isOpen);
    if (ChangeBtn) ChangeBtn->object()->setActive(isOpen && !isClaim);
    ClaimBtn->setInteractable(!isTaken);
    // Hiding is enough here, as the base's ShowButton decides anew at each showing whether the
    // button is seen.
    if (quest->Locked) ClaimBtn->object()->setActive(false);
    if (isTaken) {
        ClaimTxt->setText(ButtonContent::Claimed());
        ClaimBtn->object()->get<Image>()->setStyle("button");
    }
    if (!isOpen) Card->object()->get<Image>()->setStyle("card-dim");
}

void DailyQuestScrollViewCell::ChangeClicked() { context->OnChange(quest); }

void DailyQuestScrollViewCell::HandleAdBtnClicked() {
    if (auto adverts = AdmobManager::Instance()) adverts->ShowFor(this, RewardedVideoType::UnlockDailyQuest);
}

}
