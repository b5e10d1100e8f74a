/*
 * Fetches the player's daily gift state when created, draws it as a row of day cells and lets the
 * current day be claimed. The server's answer and later change notices both end up in gift_, and
 * ShowDailyGift redraws from that alone. A claim goes out from a cell and shows the granted
 * rewards, while the redraw waits for the change notice. Closing can first pay out one more reward
 * held in gift_.
 */
#include "screens/rewards/C_LPopupDailyGift.h"
#include "config/model/Quests.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "engine/ui/ScrollPanel.h"
#include "framework/dispatch/TimeManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Features.h"
#include "state/queries/Gifts.h"
#include "widgets/GrantedRewards.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_LPopupDailyGift);

// bigQuestScrollViews needs at least this many cells, because ShowDay indexes it by day without a
// check.
static constexpr int DaysShown = 7;

void C_LPopupDailyGift::SocketLink() {
    SocketO->OnDailyGiftChanged->Register({this, &C_LPopupDailyGift::OnDailyGiftChanged});
}
void C_LPopupDailyGift::SocketUnlink() { SocketO->OnDailyGiftChanged->UnRegister(); }

void C_LPopupDailyGift::OnComponentCreate() {
    for (auto& button : {hideBtn, hideBtn2})
        if (button) button->onClick.add({this, &C_LPopupDailyGift::HideBtnClicked});
    for (auto& day : bigQuestScrollViews)
        day->onClaim.add({this, &C_LPopupDailyGift::HandleClaimDailyGiftQuest});
    GetDailyGift();
}
void C_LPopupDailyGift::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- the calendar

void C_LPopupDailyGift::GetDailyGift() {
    // Without an answer there is nothing to draw, so a failed request closes the popup.
    loadFromServer(this, SocketI->GetDailyGift)
        ->then({this, &C_LPopupDailyGift::OnGetDailyGiftSuccess})
        ->otherwise({SocketO->HideThis, &TED_VoidMessage<>::Publish});
}

void C_LPopupDailyGift::OnGetDailyGiftSuccess(Ref<GetDailyGiftResponseData> gift) {
    gift_ = std::move(gift);
    ShowDailyGift();
}

// May be told by another thread.
void C_LPopupDailyGift::OnDailyGiftChanged(Ref<GetDailyGiftResponseData> gift) {
    gift_ = std::move(gift);
    TimeManager::ExecuteOnMainThread({this, &C_LPopupDailyGift::ShowDailyGift});
}

void C_LPopupDailyGift::ShowDailyGift() {
    if (!gift_) return;
    for (int day = 0; day < DaysShown; ++day) ShowDay(day);
    // When all seven are over, the first one comes again.
    int today = gift_->Current < DaysShown ? gift_->Current : -1;
    // With Current at 3 the strip moves to day 3 and day 4 says to come tomorrow. At 6 no cell is
    // left to say so. At 7 today is -1, so nothing scrolls and day 0 gets the message.
    if (today >= 0) ScrollTo(today);
    if (today + 1 < DaysShown) bigQuestScrollViews[today + 1]->ShowComeTomorrow();
}

void C_LPopupDailyGift::ScrollTo(int day) {
    // Offsets in units along the strip: days 0 and 1 stay at the left end, and days from 3 on
    // share one offset. The panel wants a fraction of the hidden width, so 278.3507 of 1000 hidden
    // units gives about 0.28.
    float left = day < 2 ? 0 : day == 2 ? 278.3507f : 552.1714f;
    auto* window = Content->object()->parent();
    float hidden = Content->size().x - Rectangle::of(*window)->size().x;
    window->get<ScrollPanel>()->setPosition({left / hidden, 0});
}

void C_LPopupDailyGift::ShowDay(int day) {
    auto quest = make<QuestPlayer>();
    quest->ID = day;
    // Max travels in QuestInfoID so that the claim can hand it back to the reward lookup.
    quest->QuestInfoID = gift_->Max;
    quest->QuestAttributeID = 1;
    quest->Progress = gift_->Reset;
    // With Current 3 and nothing claimed yet, days 0 to 2 count as taken, day 3 is done and drawn
    // larger, and days 4 to 6 are neither.
    bool isToday = day == gift_->Current;
    quest->Done = isToday && !gift_->Claim;
    quest->AlreadyClaimRewards = isToday ? gift_->Claim : day < gift_->Current;
    bigQuestScrollViews[day]->SetDataDailyGift(quest, day);
    bigQuestScrollViews[day]->object()->setLocalScale(Vec3(quest->Done ? 1.08f : 1));
}

// ---- claiming

void C_LPopupDailyGift::HandleClaimDailyGiftQuest(Ref<QuestPlayer> day) {
    claimed_ = std::move(day);
    askServer(this, SocketI->ClaimDailyGift)
        ->then({this, &C_LPopupDailyGift::OnClaimDailyGiftSuccess})
        ->on(ReturnCode::AlreadyClaimRewards, {SocketO->HideThis, &TED_VoidMessage<>::Publish});
}

// The account cache then tells of the change, which redraws the calendar.
void C_LPopupDailyGift::OnClaimDailyGiftSuccess(Ref<ClaimDailyGiftResponseData> granted) {
    // Which rewards they are comes from the remembered day; the answer is used only for the
    // amounts.
    auto rewards = ConfigDataHelper::GetDailyGiftRewardByIndex(claimed_->ID, claimed_->QuestInfoID, true);
    if (!rewards || rewards.isEmpty()) return;
    tell(SocketO->ShowPopupReward, WithAmounts(rewards, granted->QuantityReward));
}

// ---- closing

void C_LPopupDailyGift::HideBtnClicked() {
    ShowNotificationReward();
    SocketO->HideThis->Publish();
}

// What a notification of the device had promised for coming back; shown once.
void C_LPopupDailyGift::ShowNotificationReward() {
    constexpr int FirstBattleIsOver = 2;  // account level
    if (!gift_ || !gift_->QuantityReward || player().AccountLevel < FirstBattleIsOver) return;
    // Taking the amounts out of gift_ makes a second close find none. Below the required level
    // they stay there.
    auto amounts = std::exchange(gift_->QuantityReward, nullptr);
    if (auto rewards = ConfigDataHelper::GetListRewardNtf(gift_->Index))
        SocketO->ShowPopupReward->Publish(WithAmounts(rewards, amounts));
}

}
