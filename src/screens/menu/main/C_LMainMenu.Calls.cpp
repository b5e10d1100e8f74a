/*
 * Fetches the main menu's data from the server in a fixed order and passes newer data on to the
 * badges. CallApiAsync awaits one call after the other through Wait, which uses Start to pick the
 * request and its handler and Ask to run it. Finish records the end of a call, whether it
 * succeeded or failed. Handlers store their part of the answer and then queue the redraw for the
 * main thread with Later. Pushed changes from elsewhere use the same On... handlers as the
 * answers.
 */
#include "screens/menu/main/C_LMainMenu.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Battle.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Friends.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Supplies.h"
#include "core/Numbers.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "net/SignalRManager.h"
#include "state/Config.h"
#include "state/queries/Modes.h"

// What the main menu asks the server for, and what it does with newer data.
namespace game {

Routine C_LMainMenu::CallApiAsync() {
    // The account comes first because later steps read it: CountQuests needs it for the big quest
    // and IsSaleOff for the owned weapons.
    co_await Wait(Account);
    SocketO->InitValueRequire->Set("", 1);  // the chat panel starts with the channel for all
    // No menu of the tutorial has asked for the badges that are remembered: the end of the tutorial does.
    const bool isLesson = !ConfigDataHelper::IsMaxTutorialStep();
    // exchange stores the present state and returns the former one, so this is true just once, in
    // the run where wasLesson was true and isLesson is false. The next run finds false and takes
    // the short way.
    const bool endsTutorial = std::exchange(wasLesson, isLesson) && !isLesson;
    // On a later visit the remembered mail and friend marks are simply drawn again, without asking
    // the server for those lists.
    if (Config::IsPlayed && !endsTutorial) {
        ShowMailNtf();
        ShowFriendNtf();
    } else {
        co_await Wait(Purchases);
        if (ConfigDataHelper::IsMaxTutorialStep())
            for (Call call : {Chest, Ticket, News, Rewards, Friends}) co_await Wait(call);
        co_await Wait(Dunecrest);
    }
    if (ConfigDataHelper::IsMaxTutorialStep()) {
        for (Call call : {Profile, Offers, DailyGift, DailyQuests}) co_await Wait(call);
        // Started but not awaited, as nothing further down depends on these two answers.
        Start(MainQuests);  // their rewards keep the badge of the quests, too
        Start(Jackpot);
    }
    TimeManager::RunExecuteOnMainThread();
}

Routine C_LMainMenu::Wait(Call call) {
    constexpr float Longest = 15;  // seconds of game time
    // A finished call is not repeated, so a second Wait for it returns at once.
    if (isDone_[call]) co_return;
    float start = world().time();
    Start(call);
    // A slow call holds up the sequence for 15 seconds at most. It is not cancelled: an answer
    // after 20 seconds is still taken, while the later calls have already gone on.
    co_await until([=, this] { return isDone_[call] || world().time() - start >= Longest; });
}

template <class M, class T>
void C_LMainMenu::Ask(Call call, const Ref<M>& request, void (C_LMainMenu::*take)(T)) {
    // Without a request nothing is marked as done, so a Wait for this call lasts until its time
    // limit.
    if (!request) return;
    isUnderWay_[call] = true;
    startFuture([request] {
        // Some requests take no argument and others take one; the second kind is called with null.
        if constexpr (requires { request->Call(); })
            return request->Call();
        else
            return request->Call(nullptr);
    })
        ->onSuccess(Action<void(T)>([self = Ref(this), call, take](T answer) {
            // The menu may be gone by the time the answer arrives, so the reference is tested
            // before it is used.
            if (!self) return;
            // Runs before the handler, so the call counts as done even if the handler discards the
            // answer.
            self->Finish(call);
            (self.get()->*take)(std::move(answer));
        }))
        ->onError(Action<void()>([self = Ref(this), call] {
            // An error ends the call as well, otherwise Wait would sit out its full time.
            if (self) self->Finish(call);
        }));
}

void C_LMainMenu::Finish(Call call) {
    isDone_[call] = true;
    isUnderWay_[call] = false;
}

void C_LMainMenu::Start(Call call) {
    auto& i = *SocketI;
    using C = C_LMainMenu;
    switch (call) {
    case Account:
        return Ask(call, i.GetAccount, &C::TakeAccount);
    case Purchases:
        return Ask(call, i.GetMailPurchases, &C::OnMailPurchaseResponseDataChange);
    case Chest:
        return Ask(call, i.GetChest, &C::TakeChests);
    case Ticket:
        return Ask(call, i.GetTicket, &C::TakeTickets);
    case News:
        return Ask(call, i.GetMailNews, &C::OnMailNewsResponseDataChange);
    case Rewards:
        return Ask(call, i.GetMailRewards, &C::OnMailRewardsResponseDataChange);
    case Friends:
        return Ask(call, i.GetFriend, &C::TakeFriends);
    case Dunecrest:
        return Ask(call, i.GetDunecrestProcess, &C::TakeDunecrest);
    case Profile:
        return Ask(call, i.GetProfile, &C::TakeProfile);
    case Offers:
        return Ask(call, i.GetPlayerOffer, &C::OnGetPlayerOfferSuccess);
    case DailyGift:
        return Ask(call, i.GetDailyGift, &C::OnGetDailyGiftSuccess);
    case DailyQuests:
        return Ask(call, i.GetDailyQuest, &C::OnDailyQuestsResponseDataChange);
    case MainQuests:
        return Ask(call, i.GetMainQuest, &C::OnMainQuestsResponseDataChange);
    case Jackpot:
        return Ask(call, i.SpinLeaderBoard, &C::TakeJackpot);
    // No request belongs to this value.
    case Calls:
        return;
    }
}

// ---- answers

void C_LMainMenu::TakeAccount(Response<GetAccountResponseData> answer) {
    // An answer without data must not replace an account that is already known, since the badges
    // go on reading it.
    if (!answer || !answer->Data) return;
    SocketO->ShowCharacterModel->Publish();
    AccountInfo = answer->Data;
}
void C_LMainMenu::TakeChests(Response<GetChestResponseData> answer) {
    if (!answer || !answer->Data) return;
    ChestInfo = answer->Data;
    ShowCrate();
}
void C_LMainMenu::TakeTickets(Response<GetTicketResponseData> answer) {
    if (answer && answer->Data) ShowTicketNtf(answer->Data->TicketInfos);
}
void C_LMainMenu::TakeFriends(Response<GetFriendResponseData> answer) {
    // Passing false clears friendAllNtf: after a fetched list, only open requests can light the
    // friend badge.
    if (answer && answer->Data) OnFriendResponseDataChange(answer->Data->Friends, nullptr, false);
}
void C_LMainMenu::TakeProfile(Response<GetProfileResponseData> answer) {
    // ShowArsenalNtf depends on this: until the profile is in, weapons with an offer requirement
    // are not seen as on sale.
    if (answer) ProfileInfo = answer->Data;
}
void C_LMainMenu::TakeJackpot(Response<SpinLeadearboardResponseData> answer) {
    if (!answer || answer->ReturnCode != ReturnCode::OK) return;
    // An OK answer without data is published as a jackpot of 0; any other return code publishes
    // nothing.
    float jackpot = answer->Data ? answer->Data->Jackpot : 0;
    if (auto* hub = SignalRManager::Instance()) hub->SpinJackpotNtf->Publish(truncated(jackpot));
}

// ---- newer data

void C_LMainMenu::Later(void (C_LMainMenu::*step)()) { TimeManager::ExecuteOnMainThread({this, step}); }

void C_LMainMenu::OnMailNewsResponseDataChange(Response<GetMailNewsResponseData> answer) {
    if (!answer) return;
    MailNews = answer->Data;
    // The mark covers all three mailboxes, so each new answer recounts them together and not just
    // its own.
    Later(&C_LMainMenu::CountMails);
}
void C_LMainMenu::OnMailRewardsResponseDataChange(Response<GetMailRewardResponseData> answer) {
    if (!answer) return;
    MailRewards = answer->Data;
    Later(&C_LMainMenu::CountMails);
}
void C_LMainMenu::OnMailPurchaseResponseDataChange(Response<GetMailPurchaseResponseData> answer) {
    if (!answer) return;
    MailPurchases = answer->Data;
    Later(&C_LMainMenu::CountMails);
}

void C_LMainMenu::OnMainQuestsResponseDataChange(Response<GetQuestsResponseData> answer) {
    if (!answer) return;
    MainQuest = answer->Data;
    Later(&C_LMainMenu::CountQuests);
}
void C_LMainMenu::OnDailyQuestsResponseDataChange(Response<GetQuestsResponseData> answer) {
    if (!answer) return;
    DailyQuest = answer->Data;
    Later(&C_LMainMenu::CountQuests);
}
void C_LMainMenu::OnBigQuestResponseDataChange() {
    // Closes the big quest for CountQuests, whose isOpen then fails, so three done quests no
    // longer light the mark by themselves. Unclaimed rewards still do.
    if (AccountInfo && AccountInfo->AccountInfo) AccountInfo->AccountInfo->GetBigQuest = true;
    Later(&C_LMainMenu::CountQuests);
}

void C_LMainMenu::OnFriendResponseDataChange(List<Ref<PlayerInfoLeaderboard>> friends,
                                             Ref<PlayerInfoLeaderboard>, bool friendNtf) {
    // Kept even when no list comes along; the next ShowFriendNtf then takes it into account.
    friendAllNtf = friendNtf;
    if (!friends) return;
    friends_ = friends;
    Later(&C_LMainMenu::ShowFriendNtf);
}

void C_LMainMenu::OnTicketChange(List<Ref<TicketInfo>> tickets) {
    // The tickets are not stored in the menu, so the queued step carries them itself. Later could
    // not do that, as it takes only methods without arguments.
    TimeManager::ExecuteOnMainThread([self = Ref(this), tickets] {
        if (self) self->ShowTicketNtf(tickets);
    });
}
void C_LMainMenu::OnDailyGiftChanged(Ref<GetDailyGiftResponseData> gift) {
    TimeManager::ExecuteOnMainThread([self = Ref(this), gift] {
        // No gift data leaves the badge unchanged instead of showing it as unclaimed.
        if (self && gift) self->ShowGiftNtf(gift->Claim);
    });
}
void C_LMainMenu::OnInviteClaimedChange() {
    TimeManager::ExecuteOnMainThread([self = Ref(this)] {
        if (self && self->InviteNtfImg) self->InviteNtfImg->setActive(false);
    });
}

void C_LMainMenu::OnGoldEventDataChange(List<Ref<EventData>> offers) {
    GoldEvents = offers;
    // Gold and special offers share one mark, so both handlers lead to the same step.
    Later(&C_LMainMenu::ShowDailyEventNtf);
}
void C_LMainMenu::OnSpecialEventDataChange(List<Ref<EventData>> offers) {
    SpecialEvents = offers;
    Later(&C_LMainMenu::ShowDailyEventNtf);
}
void C_LMainMenu::OnWeaponEventDataChange(List<Ref<EventData>> offers) {
    WeaponEvents = offers;
    // Weapon offers count towards the arsenal badge, together with reduced prices.
    Later(&C_LMainMenu::ShowArsenalNtf);
}

}
