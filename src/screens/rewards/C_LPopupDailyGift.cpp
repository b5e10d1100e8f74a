#include "screens/rewards/C_LPopupDailyGift.h"
#include "config/model/Quests.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Features.h"
#include "state/queries/Gifts.h"
#include "widgets/GrantedRewards.h"

namespace game {

REGISTER_COMPONENT(C_LPopupDailyGift);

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
    SocketO->ShowLoading->Publish();
    startFuture([request = SocketI->GetDailyGift] { return ask(request); })
        ->onSuccess({this, &C_LPopupDailyGift::OnGetDailyGiftSuccess})
        ->onError({this, &C_LPopupDailyGift::OnGetDailyGiftError});
}

void C_LPopupDailyGift::OnGetDailyGiftSuccess(Response<GetDailyGiftResponseData> answer) {
    tell(SocketO->HideLoading);
    if (!answer || !answer->Data) return tell(SocketO->HideThis);
    gift_ = answer->Data;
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
    if (today + 1 < DaysShown) bigQuestScrollViews[today + 1]->ShowComeTomorrow();
}

void C_LPopupDailyGift::ShowDay(int day) {
    auto quest = make<QuestPlayer>();
    quest->ID = day;
    quest->QuestInfoID = gift_->Max;
    quest->QuestAttributeID = 1;
    quest->Progress = gift_->Reset;
    bool isToday = day == gift_->Current;
    quest->Done = isToday && !gift_->Claim;
    quest->AlreadyClaimRewards = isToday ? gift_->Claim : day < gift_->Current;
    bigQuestScrollViews[day]->SetDataDailyGift(quest, day);
    bigQuestScrollViews[day]->object()->setLocalScale(Vec3(quest->Done ? 1.08f : 1));
}

// ---- claiming

void C_LPopupDailyGift::HandleClaimDailyGiftQuest(Ref<QuestPlayer> day) {
    SocketO->ShowLoading->Publish();
    claimed_ = std::move(day);
    startFuture([request = SocketI->ClaimDailyGift] { return ask(request); })
        ->onSuccess({this, &C_LPopupDailyGift::OnClaimDailyGiftSuccess})
        ->onError({this, &C_LPopupDailyGift::OnClaimDailyGiftError});
}

// The account cache then tells of the change, which redraws the calendar.
void C_LPopupDailyGift::OnClaimDailyGiftSuccess(Response<ClaimDailyGiftResponseData> answer) {
    tell(SocketO->HideLoading);
    if (!answer) return;
    if (answer->ReturnCode == ReturnCode::AlreadyClaimRewards) return tell(SocketO->HideThis);
    if (answer->ReturnCode != ReturnCode::OK) return;
    auto rewards = ConfigDataHelper::GetDailyGiftRewardByIndex(claimed_->ID, claimed_->QuestInfoID, true);
    if (!rewards || rewards.isEmpty()) return;
    tell(SocketO->ShowPopupReward, WithAmounts(rewards, answer->Data->QuantityReward));
}

// ---- closing

void C_LPopupDailyGift::HideBtnClicked() {
    ShowNotificationReward();
    SocketO->HideThis->Publish();
}

// What a notification of the device had promised for coming back; shown once.
void C_LPopupDailyGift::ShowNotificationReward() {
    constexpr int FirstBattleIsOver = 2;  // account level
    if (!gift_ || !gift_->QuantityReward || Config::PlayerData->AccountLevel < FirstBattleIsOver) return;
    auto amounts = std::exchange(gift_->QuantityReward, nullptr);
    if (auto rewards = ConfigDataHelper::GetListRewardNtf(gift_->Index))
        SocketO->ShowPopupReward->Publish(WithAmounts(rewards, amounts));
}

}
