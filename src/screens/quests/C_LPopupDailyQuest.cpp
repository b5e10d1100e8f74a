/*
 * Runs the popup for the quests of the day and the crate they earn. Account and quests are fetched
 * side by side, and each good answer leads to Show, which draws as much as is there; later quest
 * changes arrive through the same handler as the first fetch. Claims go through claimQuest, with
 * ShowReward or OpenChest to take the result. Opening the crate has two phases, told apart by
 * OpenChestObj and Dim, and OnBack cuts the first short or leaves the second.
 */
#include "screens/quests/C_LPopupDailyQuest.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/widgets/UiHelper.h"
#include "screens/quests/DailyQuestScrollViewCell.h"
#include "screens/quests/MainQuestScrollView.h"
#include "screens/quests/QuestCalls.h"
#include "services/AdmobManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Quests.h"
#include "text/PopupTexts.h"
#include "widgets/rewards/Prizes.h"
#include "widgets/rewards/RewardPanels.h"

namespace game {

REGISTER_COMPONENT(C_LPopupDailyQuest);

void C_LPopupDailyQuest::SocketLink() {
    SocketO->OnDailyQuestChange->Register({this, &C_LPopupDailyQuest::OnDailyQuestChange});
    SocketO->OnBack->Register({this, &C_LPopupDailyQuest::OnBack});
}
void C_LPopupDailyQuest::SocketUnlink() {
    SocketO->OnDailyQuestChange->UnRegister();
    SocketO->OnBack->UnRegister();
}

void C_LPopupDailyQuest::OnComponentCreate() {
    using Confirm = TED_VoidMessage<PopupConfirmEnum, Action<void()>>;
    auto context = make<MainQuestScrollViewContext>();
    context->OnClaim = {this, &C_LPopupDailyQuest::HandleClaimDailyQuest};
    context->OnShowPopupConfirm = {SocketO->ShowPopupConfirmWithAction, &Confirm::Publish};
    for (auto& row : DailyQuestScrollViewCells) row->SetContext(context);

    for (auto& button : {hideBtn, hideBtn2})
        if (button) button->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
    hideBtn3->onClick.add({this, &C_LPopupDailyQuest::HandleHideBtn3Clicked});
    DailyQuestRewardScrollView->OnClaimBtnClicked = {this, &C_LPopupDailyQuest::HandleClaimBtnClicked};
    hearAdverts(this)->then({this, &C_LPopupDailyQuest::OnVideoRewarded});

    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess({this, &C_LPopupDailyQuest::TakeAccount});
    startFuture([request = SocketI->GetDailyQuest] {
        return ask(request);
    })->onSuccess({this, &C_LPopupDailyQuest::OnDailyQuestChange});
    CountDown();
}

void C_LPopupDailyQuest::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- what it shows

AccountInfo* C_LPopupDailyQuest::Account() const {
    return Data && Data->AccountInfo ? Data->AccountInfo.get() : nullptr;
}

void C_LPopupDailyQuest::TakeAccount(Response<GetAccountResponseData> answer) {
    if (answer) Data = answer->Data;
    Show();
}

// May be told by another thread.
void C_LPopupDailyQuest::OnDailyQuestChange(Response<GetQuestsResponseData> answer) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), answer] {
        if (!self || !answer || !answer->Data) return;
        // A failed or empty answer has already returned, so the quests on show stay until better
        // ones come.
        self->DailyQuest = answer->Data->Quests;
        self->Show();
        self->CountDown();
    });
}
void C_LPopupDailyQuest::CountDown() {
    // Each new list restarts the countdown; without the stop, two routines would write the same
    // label.
    stopRoutine(countDown_);
    countDown_ = startRoutine(countDownToNewQuests(dailyQuestCountDownText));
}

void C_LPopupDailyQuest::Show() {
    // Without quests the rows are left alone; without an account the rows are filled, but the
    // marker and the crate wait for TakeAccount.
    if (!DailyQuest) return;
    for (int i = 0; i < DailyQuestScrollViewCells.size(); ++i) {
        // Rows beyond the list are hidden: with 4 rows and 3 quests, row 3 is switched off.
        bool isThere = i < DailyQuest.size();
        DailyQuestScrollViewCells[i]->object()->setActive(isThere);
        if (isThere) DailyQuestScrollViewCells[i]->UpdateContent(DailyQuest[i]);
    }
    if (!Account()) return;
    ShowQuestNtf();
    ShowBigQuest();
}

void C_LPopupDailyQuest::ShowQuestNtf() {
    auto quests = DailyQuest.span();
    bool waits = std::ranges::any_of(quests, isWaiting);
    player().QuestDone = waits;
    auto claimed = std::ranges::count_if(quests, [](auto& quest) { return quest->AlreadyClaimRewards; });
    // The crate lights the marker only while it is unclaimed. Account() is read without a test
    // here and in ShowBigQuest, so both may run only after the check in Show.
    DailyQuestNtfImg->setActive(waits || (!Account()->GetBigQuest && claimed >= QuestsForChest));
}

int C_LPopupDailyQuest::CountDone() const {
    // Each quest adds 0 or 1, however many of its flags are set: one done, one claimed and one
    // open quest give 2.
    int done = 0;
    if (DailyQuest)
        for (auto& quest : DailyQuest) done += quest->Done || quest->AlreadyClaimRewards;
    return done;
}

// After the last prize of a week comes the first again.
void C_LPopupDailyQuest::ShowBigQuest() {
    int next = Account()->BigQuestCycleIndex;
    auto chest = make<QuestPlayer>();
    // An index with no reward for the player's level falls back to 0: if 7 has no entry, the crate
    // gets ID 0.
    chest->ID = ConfigDataHelper::GetBigQuestRewardByIndex(next, Account()->Level) ? next : 0;
    chest->QuestInfoID = chest->QuestAttributeID = 1;
    chest->Progress = CountDone();
    chest->Done = chest->Progress >= QuestsForChest;
    chest->AlreadyClaimRewards = Account()->GetBigQuest;
    DailyQuestRewardScrollView->SetDataBigQuest(chest);
}

// ---- a quest

void C_LPopupDailyQuest::HandleClaimDailyQuest(Ref<QuestPlayer> quest) {
    claimQuest(Ref(this), SocketI->ClaimDailyQuest, *quest, &C_LPopupDailyQuest::ShowReward);
}
void C_LPopupDailyQuest::ShowReward(const ClaimQuestResponseData& granted, const QuestPlayer& quest) {
    showGranted(*this, ConfigDataHelper::GetDailyQuestAttributeById(quest.QuestAttributeID), granted);
}

void C_LPopupDailyQuest::OnVideoRewarded() { unlockQuest(this, SocketI->UnlockDailyQuest, DailyQuest); }

// ---- the crate

void C_LPopupDailyQuest::HandleClaimBtnClicked() {
    if (CountDone() < QuestsForChest)
        return SocketO->ShowPopupOk->Publish(PopupContent::ui_big_quest_warning());
    // The crate is no quest in the list, so a blank one is passed and OpenChest ignores it.
    claimQuest(Ref(this), SocketI->ClaimBigQuest, QuestPlayer(), &C_LPopupDailyQuest::OpenChest);
}

void C_LPopupDailyQuest::OpenChest(const ClaimQuestResponseData& granted, const QuestPlayer&) {
    if (auto rewards = Received(granted.Rewards); rewards && !rewards.isEmpty()) {
        // The account gets them before the show: the player may leave that at any time.
        SocketO->AddItemProcess->Publish(rewards);
        found_ = rewards;
        opening_ = startRoutine(InitRewardAsync());
    }
    Show();
}

Routine C_LPopupDailyQuest::InitRewardAsync() {
    constexpr float UntilItIsOpen = 3.8f;  // seconds
    TMK_Helper::Clear(*ItemRewardParent);
    BackgroundPanel->setActive(false);
    OpenChestObj->setActive(true);
    co_await seconds(UntilItIsOpen);
    co_await ShowFound();
}

// A plain function, not a coroutine: Dim comes on at the call itself, so a second OnBack already
// sees the prizes as shown.
Routine C_LPopupDailyQuest::ShowFound() {
    Dim->setActive(true);
    return ShowPrizes(found_, ItemReward, ItemRewardParent, 0);
}

void C_LPopupDailyQuest::OnBack() {
    // Three cases: with no crate open the popup hides; with prizes on show it returns to the
    // quests; during the opening the wait of 3.8 seconds is cut and the prizes come at once.
    if (!OpenChestObj->isSelfActive()) return SocketO->HideThis->Publish();
    if (Dim->isSelfActive()) return HandleHideBtn3Clicked();
    stopRoutine(opening_);
    opening_ = startRoutine(ShowFound());
}

void C_LPopupDailyQuest::HandleHideBtn3Clicked() {
    // Stops a show still running, and both objects go off so that the next OnBack closes the
    // popup.
    stopRoutine(opening_);
    BackgroundPanel->setActive(true);
    OpenChestObj->setActive(false);
    Dim->setActive(false);
}

}
