/*
 * Drives the quest screen with its four tabs: career quests, side quests, quests of the day with
 * their prize steps, and level rewards. A tab shows what is already held and otherwise asks the
 * server; answers are stored, and lists, steps and markers are redrawn from them. Career and side
 * quests come in one list that SplitQuests parts and sorts. An exchange spans several steps: the
 * chosen quest is kept as a request, the popup asks, a reward arrives through OnVideoRewarded, and
 * ReplaceQuest applies the server's answer.
 */
#include "screens/quests/C_LQuest.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "engine/scene/World.h"
#include "framework/dispatch/TimeManager.h"
#include "screens/quests/C_LPopupChangeQuest.h"
#include "screens/quests/MainQuestScrollView.h"
#include "screens/quests/QuestCalls.h"
#include "services/AdmobManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Adverts.h"
#include "state/queries/Quests.h"
#include "state/queries/Rewards.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/rewards/LevelRewards.h"
#include "widgets/rewards/RewardPanels.h"

namespace game {

REGISTER_COMPONENT(C_LQuest);

C_LQuest::C_LQuest() :
    mainQuestContext(make<MainQuestScrollViewContext>()),
    dailyQuestContext(make<MainQuestScrollViewContext>()) {}

void C_LQuest::SocketLink() {
    SocketO->OnMainQuestChange->Register({this, &C_LQuest::OnPlayerQuestChange});
    SocketO->OnDailyQuestChange->Register({this, &C_LQuest::OnDailyQuestChange});
}
void C_LQuest::SocketUnlink() {
    SocketO->OnMainQuestChange->UnRegister();
    SocketO->OnDailyQuestChange->UnRegister();
}

void C_LQuest::OnComponentCreate() {
    using Confirm = TED_VoidMessage<PopupConfirmEnum, Action<void()>>;
    // Career and side rows share one context and daily rows have the other, as only daily quests
    // can be exchanged.
    for (auto& context : {mainQuestContext, dailyQuestContext}) {
        context->OnShowPopupConfirm = {SocketO->ShowPopupConfirmWithAction, &Confirm::Publish};
        context->IsCovered = [this] { return IsOpen("E_LPopupReward"); };
    }
    mainQuestContext->OnClaim = {this, &C_LQuest::HandleClaimMainQuest};
    dailyQuestContext->OnClaim = {this, &C_LQuest::HandleClaimDailyQuest};
    dailyQuestContext->OnChange = {this, &C_LQuest::HandlChangeDailyQuest};
    for (auto& step : bigQuestScrollViews) step->onClaim.add({this, &C_LQuest::HandleClaimBigQuest});

    // The toggles are heard only after the first tab is open. The daily quests are fetched at once
    // too, so their marker can show before that tab is visited.
    ShowMainQuest(true);
    GetDailyQuest();
    mainQuestToggle->onChange.add({this, &C_LQuest::ShowMainQuest});
    subQuestToggle->onChange.add({this, &C_LQuest::ShowSubQuest});
    dailyQuestToggle->onChange.add({this, &C_LQuest::ShowDailyQuest});
    levelRewardToggle->onChange.add({this, &C_LQuest::ShowLevelReward});
    levelButton->onClick.add({this, &C_LQuest::ScrollToLevel});
    hearAdverts(this)->rewarded({this, &C_LQuest::OnVideoRewarded});
    CountDown();
}

void C_LQuest::OnComponentDestroy() {
    mainQuestContext = dailyQuestContext = nullptr;  // they name this screen
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- tabs

void C_LQuest::Open(const Ref<SceneObject>& panel) {
    for (auto& each : {mainQuestPnl, subQuestPnl, dailyQuestPnl, levelRewardPnl})
        each->setActive(each == panel);
    GetAccount();
}

void C_LQuest::ShowMainQuest(bool on) {
    if (!on) return;
    Open(mainQuestPnl);
    // One answer serves the career and the side tab, so whichever opens later can fill from it
    // without a request.
    if (PlayerQuest)
        Fill(mainQuestScrollView, MainQuest);
    else
        GetPlayerQuest();
}
void C_LQuest::ShowSubQuest(bool on) {
    if (!on) return;
    Open(subQuestPnl);
    if (PlayerQuest)
        Fill(subQuestScrollView, SubQuest);
    else
        GetPlayerQuest();
}
void C_LQuest::ShowDailyQuest(bool on) {
    if (!on) return;
    Open(dailyQuestPnl);
    if (DailyQuest)
        FillDaily();
    else
        GetDailyQuest();
}

void C_LQuest::Fill(const Ref<MainQuestScrollView>& view, const Quests& quests) {
    if (quests) view->UpdateData(quests, mainQuestContext);
}
void C_LQuest::FillDaily() {
    if (auto quests = DailyQuests()) dailyQuestScrollView->UpdateData(quests, dailyQuestContext);
    ShowBigQuest();
}

void C_LQuest::ShowLevelReward(bool on) {
    if (!on) return;
    Open(levelRewardPnl);
    // Before the account is in, the tab is drawn for level 1; TakeAccount draws it again with the
    // real level.
    auto levels = ConfigDataHelper::GetLevelUpRewards();
    if (!levels || levels.isEmpty()) return;
    auto rows = List<Ref<LevelRewardCellDto>>::empty();
    for (int i = 0; i < levels.size(); ++i) {
        rows.add(make<LevelRewardCellDto>());
        // Rows count from 0 and levels from 1: at level 5 the selection is row 4.
        rows[i]->Level = i + 1;
        rows[i]->AccountLevel = AccountLevel();
    }
    levelRewardScrollView->UpdateData(rows, make<LevelRewardScrollViewContext>());
    levelRewardScrollView->UpdateSelection(AccountLevel() - 1);
    levelSlider->setBounds(0, float(levels.size()));
    levelSlider->setValue(float(AccountLevel()));
    levelText->setText(
        Format(UITextContent::LevelReawrd(), Format("{0}/{1}", AccountLevel(), levels.size())));
}
void C_LQuest::ScrollToLevel() { levelRewardScrollView->UpdateSelection(AccountLevel() - 1); }

// ---- data

void C_LQuest::GetAccount() {
    // Each tab asks again until an account is held, so two answers can be on their way;
    // TakeAccount keeps the first good one and drops the rest.
    if (Data) return;
    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess({this, &C_LQuest::TakeAccount});
}
void C_LQuest::TakeAccount(Response<GetAccountResponseData> answer) {
    if (Data || !answer || !answer->Data) return;
    Data = answer->Data;
    ShowQuestNtf();
    ShowBigQuest();
    ShowLevelReward(levelRewardToggle->isOn());
}
// Level 1 stands in while no account is held, which keeps the selected row at 0 and not below.
int C_LQuest::AccountLevel() const { return Data && Data->AccountInfo ? Data->AccountInfo->Level : 1; }
C_LQuest::Quests C_LQuest::DailyQuests() const { return DailyQuest ? DailyQuest->Quests : nullptr; }

void C_LQuest::GetPlayerQuest() {
    // After a failure, the next change of tab asks again.
    loadFromServer(this, SocketI->GetPlayerQuest)->then({this, &C_LQuest::TakePlayerQuest});
}

void C_LQuest::TakePlayerQuest(Ref<GetQuestsResponseData> data) {
    if (!data->Quests) return;
    PlayerQuest = data->Quests;
    // The split comes first: the marker and both lists read MainQuest and SubQuest, which it
    // fills.
    SplitQuests();
    ShowQuestNtf();
    if (mainQuestToggle->isOn()) Fill(mainQuestScrollView, MainQuest);
    if (subQuestToggle->isOn()) Fill(subQuestScrollView, SubQuest);
}

void C_LQuest::GetDailyQuest() {
    startFuture([request = SocketI->GetDailyQuest] {
        return ask(request);
    })->onSuccess({this, &C_LQuest::OnDailyQuestChange});
}

// Both may be told by another thread.
void C_LQuest::OnPlayerQuestChange(Response<GetQuestsResponseData> answer) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), answer] {
        if (self && answer && answer->Data) self->TakePlayerQuest(answer->Data);
    });
}
void C_LQuest::OnDailyQuestChange(Response<GetQuestsResponseData> answer) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), answer] {
        if (!self || !answer || !answer->Data) return;
        self->DailyQuest = answer->Data;
        self->ShowQuestNtf();
        self->FillDaily();
        self->CountDown();
    });
}
void C_LQuest::CountDown() {
    stopRoutine(countDown_);
    countDown_ = startRoutine(countDownToNewQuests(dailyQuestCountDownText));
}

// Quests without difficulty lie beside the career. What can be claimed comes first, the hardest at the top;
// then what is nearly done, or on the other tab what is to be shown first.
void C_LQuest::SplitQuests() {
    MainQuest = Quests::empty();
    SubQuest = Quests::empty();
    auto attributeOf = [](auto& quest) {
        return ConfigDataHelper::GetMainQuestAttributeById(quest->QuestAttributeID);
    };
    // A quest with no attribute in the config or with a negative difficulty lands in neither list;
    // difficulty 0 goes to SubQuest. The sort of SubQuest relies on this when it reads the
    // attribute without a test.
    for (auto& quest : PlayerQuest)
        if (auto attribute = attributeOf(quest); attribute && attribute->Difficulty >= 0)
            (attribute->Difficulty ? MainQuest : SubQuest).add(quest);

    using Place = std::array<int, 3>;
    // Places are compared entry by entry, smallest first, so a minus sign puts large values on
    // top. Done quests with attributes 9 and 4 give {0, -9} and {0, -4}; open ones with progress 5
    // and 2 begin {1, -5} and {1, -2}. The order is 9, 4, then progress 5, then 2.
    std::ranges::sort(MainQuest.span(), {}, [](auto& quest) {
        return quest->Done ? Place{0, -quest->QuestAttributeID}
                           : Place{1, -quest->Progress, quest->QuestAttributeID};
    });
    std::ranges::sort(SubQuest.span(), {}, [&](auto& quest) {
        return quest->Done ? Place{0, -quest->QuestAttributeID}
                           : Place{1, -attributeOf(quest)->ViewId, -quest->Progress};
    });
}

// ---- what waits

// The prize of the day needs no more quests than are open from the start.
bool C_LQuest::IsBigQuestReady() const {
    auto quests = DailyQuests();
    if (!quests || !Data || !Data->AccountInfo) return false;
    auto& account = *Data->AccountInfo;
    // The index must name a step on the screen, and the claimed quests must reach the smaller of
    // list size and QuestsForChest: a list of 2 asks for at most 2.
    return !account.GetBigQuest && account.BigQuestCycleIndex >= 0 &&
           account.BigQuestCycleIndex < bigQuestScrollViews.size() &&
           std::ranges::count_if(
               quests.span(), [](auto& quest) { return quest->AlreadyClaimRewards; }) >=
               std::min(quests.size(), QuestsForChest);
}

void C_LQuest::ShowQuestNtf() {
    auto waits = [](const Quests& quests) { return quests && std::ranges::any_of(quests.span(), isWaiting); };
    bool main = waits(MainQuest), sub = waits(SubQuest), daily = waits(DailyQuests()) || IsBigQuestReady();
    MainQuestNtfImg->setActive(main);
    SubQuestNtfImg->setActive(sub);
    DailyQuestNtfImg->setActive(daily);
    player().QuestDone = main || sub || daily;
}

void C_LQuest::ShowBigQuest() {
    if (!Data || !Data->AccountInfo) return;
    int today = Data->AccountInfo->BigQuestCycleIndex;
    for (int i = 0; i < bigQuestScrollViews.size(); ++i) {
        auto step = make<QuestPlayer>();
        step->ID = i;
        step->QuestInfoID = step->QuestAttributeID = 1;
        // Steps before the account's index count as claimed. With index 2, steps 0 and 1 are
        // claimed, step 2 is done only if IsBigQuestReady agrees, and from 3 on neither flag is
        // set.
        step->AlreadyClaimRewards = i < today;
        step->Done = i == today && IsBigQuestReady();
        bigQuestScrollViews[i]->SetDataBigQuest(step);
        // The highlight does not wait for readiness: it marks the current step until the prize is
        // taken.
        bool isNext = i == today && !Data->AccountInfo->GetBigQuest;
        bigQuestScrollViews[i]->object()->get<Image>()->setStyle(isNext ? "prize-best" : "prize");
    }
}

// ---- claiming

void C_LQuest::HandleClaimMainQuest(Ref<QuestPlayer> quest) {
    // The quest is handed to the result method along with what was granted, so ShowMainReward can
    // look up its attribute.
    claimQuest(Ref(this), SocketI->ClaimMainQuest, *quest, &C_LQuest::ShowMainReward);
}
void C_LQuest::HandleClaimDailyQuest(Ref<QuestPlayer> quest) {
    claimQuest(Ref(this), SocketI->ClaimDailyQuest, *quest, &C_LQuest::ShowDailyReward);
}
void C_LQuest::HandleClaimBigQuest(Ref<QuestPlayer> step) {
    claimQuest(Ref(this), SocketI->ClaimBigQuest, *step, &C_LQuest::ShowBigReward);
}

void C_LQuest::ShowMainReward(const ClaimQuestResponseData& granted, const QuestPlayer& quest) {
    showGranted(*this, ConfigDataHelper::GetMainQuestAttributeById(quest.QuestAttributeID), granted);
}
void C_LQuest::ShowDailyReward(const ClaimQuestResponseData& granted, const QuestPlayer& quest) {
    showGranted(*this, ConfigDataHelper::GetDailyQuestAttributeById(quest.QuestAttributeID), granted);
}
void C_LQuest::ShowBigReward(const ClaimQuestResponseData& granted, const QuestPlayer&) {
    // The server says what it was: the player may have got the second choice.
    if (granted.Rewards) SocketO->ShowPopupReward->Publish(granted.Rewards);
    ShowQuestNtf();
    ShowBigQuest();
}

// ---- another quest for one of the day

void C_LQuest::HandlChangeDailyQuest(Ref<QuestPlayer> quest) {
    // The request is only stored here and waits for OnVideoRewarded. Choosing another quest
    // overwrites it.
    ChangeDailyQuestRQ = requestFor<ChangeDailyQuestRequestData>(*quest);
    ChangeDailyQuestRQ->AdUnitID = ConfigDataHelper::GetAdUnitChangeQuest();
    SocketO->ShowPopupChangeQuest->Publish();
}

void C_LQuest::OnVideoRewarded() {
    auto adverts = AdmobManager::Instance();
    // One event serves two purposes, so the owner of the reward decides: this screen means a quest
    // to unlock, the change popup means the stored exchange.
    if (adverts->TakeReward(this))
        unlockQuest(this, SocketI->UnlockDailyQuest, DailyQuests());
    else if (adverts->TakeReward(world().find<C_LPopupChangeQuest>().get()))
        ChangeDailyQuest();
}

bool C_LQuest::IsOpen(const char* layer) const {
    return bool(ask(SocketI->GetLayer, ComponentClass::find(layer)));
}

void C_LQuest::ChangeDailyQuest() {
    // ReplaceQuest clears the request, so a reward that comes afterwards with no new choice sends
    // nothing.
    if (!ChangeDailyQuestRQ) return;
    // The reply holds its own reference to the request: ReplaceQuest clears the member before it
    // reads the old ids, and another choice could have replaced it meanwhile.
    askServer(this, SocketI->ChangeDailyQuest, ChangeDailyQuestRQ)
        ->then([this, request = ChangeDailyQuestRQ](Ref<ChangeDailyQuestResponseData> newer) {
            ReplaceQuest(*request, *newer);
        });
}

// The account has put the new quest in the place of the old one. Here it comes last.
void C_LQuest::ReplaceQuest(const ChangeDailyQuestRequestData& old,
                            const ChangeDailyQuestResponseData& newer) {
    auto is = [](const QuestPlayer& quest, auto& ids) {
        return quest.ID == ids.ID && quest.QuestInfoID == ids.InfoID &&
               quest.QuestAttributeID == ids.AttributeID;
    };
    ChangeDailyQuestRQ = nullptr;
    // The popup is told to close only now, with the server's answer in, and even if no daily list
    // is held.
    tell(SocketO->HidePopupChangeQuest);
    auto quests = DailyQuests();
    if (!quests) return;
    // Walks from the end, as each removal shifts what lies behind it: taking out 1 from 0 to 3
    // moves only 2 and 3, already seen. The new quest is removed as well, since a list that came
    // in meanwhile may already hold it and it would then show twice.
    for (int i = quests.size() - 1; i >= 0; --i)
        if (is(*quests[i], old) || is(*quests[i], newer)) quests.removeAt(i);
    auto quest = make<QuestPlayer>();
    quest->ID = newer.ID;
    quest->QuestInfoID = newer.InfoID;
    quest->QuestAttributeID = newer.AttributeID;
    quests.add(quest);
    FillDaily();
}

}
