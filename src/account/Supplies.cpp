// Boosters, tickets, energy, the gift of the day and chests.
#include "account/Common.h"
#include "config/model/Boosters.h"
#include "config/model/Chests.h"
#include "config/model/Features.h"
#include "config/model/Rewards.h"
#include "config/model/Upgrades.h"
#include "config/rules/Items.h"
#include "config/rules/Quests.h"
#include "config/rules/Rewards.h"
#include "config/rules/Tutorial.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/Steps.h"
#include "framework/messaging/Messages.h"
#include "net/api/C_ApiManager.h"
#include "state/queries/Modes.h"

namespace game {

// Changes boosters, tickets, energy, the daily gift and chests on the server and mirrors what was
// accepted in the cached responses. A change is asked for inside change(); if it fails, the answer
// goes back to the caller and the cached records stay as they were. After a purchase the balance
// is lowered by a price from the configuration, the cached record is brought up to date and
// listeners are told. Energy can be reached in two ways, through the sockets or through static
// calls, and both work on the same cached response.
static int64_t priceOf(const Ref<BuyInfo>& price, bool cash, int packs) {
    // The cast comes before the multiplication: 3,000,000 times 1,000 would overflow a 32-bit int.
    // An item without a price costs 0.
    return price ? int64_t(cash ? price->CashPrice : price->GoldPrice) * packs : 0;
}

// ---- boosters

Response<BuyBoosterResponseData> C_DataManager::BuyBooster(Ref<BuyBoosterRequestData> request) {
    auto answer = change([&] { return ask(SocketI->BuyBooster, request); });
    if (!answer || AccountDataNull()) return answer;
    // The price depends on the account's level. A booster missing from the configuration costs
    // nothing here, but its record is still stored below.
    if (auto booster = find(config().Boosters, &Booster::Id, request->BoosterID))
        UpdateCurrency(request->CashBy, priceOf(booster->GetBuyInfoByLevel(accountInfo()->Level),
                                                request->CashBy, request->Amount));
    auto& owned = GetAccountData()->BoosterInfos;
    put(owned, answer->BoosterInfo, &BoosterInfo::BoosterType);
    tell(SocketO->OnBoosterChanged, owned);
    return answer;
}

Response<EquipBoosterResponseData> C_DataManager::EquipBooster(Ref<EquipBoosterRequestData> request) {
    auto answer = change([&] { return ask(SocketI->EquipBooster, request); });
    // The OK is enough here, because nothing is read from the answer itself.
    if (!answer.isOk() || !GetAccountData()) return answer;
    auto& owned = GetAccountData()->BoosterInfos;
    auto booster = find(owned, &BoosterInfo::BoosterType, request->BoosterType);
    if (!booster) return answer;
    // Equipping is a switch: the same request puts a booster on and takes it off. The new state is
    // derived from the cached one and not from the answer, so any state but None becomes None.
    bool isOff = booster->BoosterState == BoosterState::None;
    booster->BoosterState = isOff ? BoosterState::Equipped : BoosterState::None;
    tell(SocketO->OnBoosterChanged, owned);
    return answer;
}

// ---- tickets

// A list without the server's OK was made here, of what was won before the whole one came.
Response<GetTicketResponseData> C_DataManager::GetTicket() {
    if (CheckTutorialMode() || isOk(GetTicketResponseData)) return GetTicketResponseData;
    // The number is noted before the wait. If it has changed when the reply arrives, the reply
    // belongs to an earlier account and is dropped.
    int account = accounts;
    auto all = api::betweenOrders([&] { return ask(SocketI->GetTicket); });
    // A failed reply must not replace a list that was made here, or the tickets won so far would
    // vanish. With no list at all the failed reply is stored, and since it lacks the OK the next
    // call asks again.
    if (account != accounts || (GetTicketResponseData && !isOk(all))) return GetTicketResponseData;
    if (all && all->Data) {
        // Marks on tickets known before are carried over to the fetched list. As isWhole is false,
        // a ticket that was not known before does not become new, even with an amount of 3 against
        // 0.
        KeepMarks(GetTicketResponseData ? ownedTickets() : nullptr, false, all->Data->TicketInfos);
        latestHeld_.tickets = RewardItem::made;
    }
    return GetTicketResponseData = all;
}

List<Ref<TicketInfo>>& C_DataManager::ownedTickets() {
    // The response made here has no OK from the server, so GetTicket will still fetch the real
    // list. The returned reference points into the cached response and should not be kept across a
    // call that may replace it.
    if (!GetTicketResponseData) GetTicketResponseData = make<HttpResponse<game::GetTicketResponseData>>();
    auto& tickets = dataOf(GetTicketResponseData).TicketInfos;
    if (!tickets) tickets = List<Ref<TicketInfo>>::empty();
    return tickets;
}

void C_DataManager::KeepMarks(const List<Ref<TicketInfo>>& known, bool isWhole,
                              const List<Ref<TicketInfo>>& fetched) {
    for (auto& ticket : orEmpty(fetched)) {
        auto before = find(known, &TicketInfo::Id, ticket->Id);
        // A ticket not known before counts as an amount of 0. With isWhole set, going from 2 to 5
        // marks it as new, while 5 to 5 or 5 to 2 does not. An older mark stays in either case.
        const bool isMore = ticket->Amount > (before ? before->Amount : 0);
        ticket->IsNew = (before && before->IsNew) || (isWhole && isMore);
    }
}

Response<BuyTicketResponseData> C_DataManager::BuyTicket(Ref<BuyTicketRequestData> request) {
    auto answer = change([&] { return ask(SocketI->BuyTicket, request); });
    if (!answer || AccountDataNull()) return answer;
    if (auto ticket = find(config().Tickets, &Ticket::Id, request->TicketID)) {
        // Tickets tied to a supporter are priced by the supporter's level from the request, the
        // others by the account's level.
        int level = ticket->GetSupporterIdByTicket() ? request->SupporterLevel : accountInfo()->Level;
        UpdateCurrency(request->CashBy,
                       priceOf(ticket->GetBuyInfoByLevel(level), request->CashBy, request->Amount));
    }
    // A bought ticket stays marked as new until EquipTicket puts it on.
    if (answer->TicketInfo) answer->TicketInfo->IsNew = true;
    put(ownedTickets(), answer->TicketInfo, &TicketInfo::Id);
    tell(SocketO->OnTicketChanged, ownedTickets());
    UpdateMainQuest(questsOfCollecting(CollectItemType::TicketAmount, request->TicketID, 1));
    return answer;
}

Response<EquipTicketResponseData> C_DataManager::EquipTicket(Ref<EquipTicketRequestData> request) {
    // Set before asking, so that the server and the tutorial step below follow the same decision,
    // even if the tutorial advances during the wait.
    request->NoUpdateStep = ConfigDataHelper::IsMaxTutorialStep();
    auto answer = change([&] { return ask(SocketI->EquipTicket, request); });
    if (!answer.isOk()) return answer;
    // The response is tested first because ownedTickets would otherwise make an empty one just for
    // this search.
    auto ticket = GetTicketResponseData ? find(ownedTickets(), &TicketInfo::Id, request->TicketID) : nullptr;
    if (ticket) {
        // This is a switch as well. Only putting the ticket on clears its mark; taking it off
        // leaves the mark alone.
        bool isTaken = ticket->State != TicketState::Equipped;
        ticket->State = isTaken ? TicketState::Equipped : TicketState::None;
        if (isTaken) ticket->IsNew = false;
        tell(SocketO->OnTicketChanged, ownedTickets());
    }
    if (!request->NoUpdateStep) player().TutStep = stepAfterTicket(config());
    return answer;
}

// ---- energy. Screens hear of it through the account cache, battles through the player model.

using Energy = Ref<GetEnergyResponseData>;
static Energy knownEnergy() {
    return C_DataManager::GetEnergyResponseData ? C_DataManager::GetEnergyResponseData->Data : nullptr;
}

template <class M> static void announceEnergy(const Ref<M>& message) {
    if (!knownEnergy()) return;
    // The player model is set before the message goes out, so listeners that read it find the new
    // amount.
    player().Energy = knownEnergy()->Amount;
    tell(message, knownEnergy());
}

template <class M>
static void takeAdvertEnergy(const Answer<AdRewardFreeEnergyResponseData>& answer, const Ref<M>& message) {
    if (!answer || !config().EnergyConfig || !knownEnergy()) return;
    // The answer holds the new total and not what was added, so it replaces the old amount. The
    // adverts left are counted down here.
    knownEnergy()->Amount = answer->Amount;
    --knownEnergy()->AdRemain;
    announceEnergy(message);
}
template <class M> static void takeBoughtEnergy(int amount, const Ref<M>& message) {
    if (!knownEnergy()) return;
    knownEnergy()->Amount = amount;
    announceEnergy(message);
}

// Both ways of fetching meet here, and the caller's function decides which one is used. The
// parameter hides the member function ask.
template <class F> void C_DataManager::FetchEnergy(F ask) {
    fetch(GetEnergyResponseData, ask);
    latestHeld_.energy = RewardItem::made;
}
Response<GetEnergyResponseData> C_DataManager::GetEnergy(bool forceCall) {
    // During the tutorial nothing is fetched, not even with forceCall; GetStaticEnergy has no such
    // limit. Known energy is announced in any case, so a caller may rely on the message without a
    // fetch.
    if (!CheckTutorialMode() && (forceCall || !GetEnergyResponseData))
        FetchEnergy([&] { return ask(SocketI->GetEnergy); });
    announceEnergy(SocketO->OnEnergyChanged);
    return GetEnergyResponseData;
}
Response<GetEnergyResponseData> C_DataManager::GetStaticEnergy(bool forceCall) {
    if (forceCall || !GetEnergyResponseData) FetchEnergy([] { return C_ApiManager::GetStaticEnergy(); });
    announceEnergy(player().OnEnergyChanged);
    return GetEnergyResponseData;
}

Response<AdRewardFreeEnergyResponseData> C_DataManager::AdRewardFreeEnergy(Text adUnitId) {
    auto answer = change([&] { return ask(SocketI->AdRewardFreeEnergy, adUnitId); });
    takeAdvertEnergy(answer, SocketO->OnEnergyChanged);
    return answer;
}
Response<AdRewardFreeEnergyResponseData> C_DataManager::StaticAdRewardFreeEnergy(Text adUnitId) {
    auto answer = change([&] { return C_ApiManager::StaticAdRewardFreeEnergy(adUnitId); });
    takeAdvertEnergy(answer, player().OnEnergyChanged);
    return answer;
}

Response<BuyEnergyResponseData> C_DataManager::BuyEnergy(Ref<BuyEnergyRequestData> request) {
    auto answer = change([&] { return ask(SocketI->BuyEnergy, request); });
    if (!answer || !config().EnergyConfig) return answer;
    takeBoughtEnergy(answer->Amount, SocketO->OnEnergyChanged);
    // The price is in gold and comes from the configuration. It is charged even when no energy is
    // cached, since takeBoughtEnergy returns early on its own.
    UpdateCurrency(false, config().EnergyConfig->Gold);
    return answer;
}
Response<BuyEnergyResponseData> C_DataManager::StaticBuyEnergy(Ref<BuyEnergyRequestData> request) {
    auto answer = change([&] { return C_ApiManager::StaticBuyEnergy(request); });
    if (!answer || !config().EnergyConfig) return answer;
    takeBoughtEnergy(answer->Amount, player().OnEnergyChanged);
    StaticUpdateCurrency(false, config().EnergyConfig->Gold);
    return answer;
}

// ---- the gift of the day

Response<GetDailyGiftResponseData> C_DataManager::GetDailyGift() {
    if (CheckTutorialMode()) return GetDailyGiftResponseData;
    // This has to come before onceOrNull, which could otherwise hand out the gift cached on an
    // earlier day.
    if (!IsOfToday()) RenewDailyGift();
    auto gift = onceOrNull(GetDailyGiftResponseData, [&] { return ask(SocketI->GetDailyGift); });
    if (!gift || !gift->Data) api::doubtAccount();  // whoever asked in vain is told when it has come
    return gift;
}

// Taken once a day. A refusal is not kept, so that the player can try again.
Response<ClaimDailyGiftResponseData> C_DataManager::ClaimDailyGift() {
    Response<ClaimDailyGiftResponseData> response = claimedGift_;
    if (!response) response = change([&] { return ask(SocketI->ClaimDailyGift); });
    // Being told that the gift was already claimed is as final as an OK, so both are kept and
    // later calls ask no more. After other failures claimedGift_ stays empty and the next call
    // asks again.
    if (response && (isOk(response) || response->ReturnCode == ReturnCode::AlreadyClaimRewards)) {
        claimedGift_ = response;
        UpdateDailyQuest();
    }
    recordStep("C_DataManager_ClaimDailyGift", true);
    return response;
}

void C_DataManager::UpdateDailyQuest() {
    if (!GetDailyGiftResponseData || !GetDailyGiftResponseData->Data) return;
    // What is marked here is the cached gift of the day; no quest is touched. Repeating it does no
    // harm, as Claim just stays true.
    GetDailyGiftResponseData->Data->Claim = true;
    tell(SocketO->OnDailyGiftChanged, GetDailyGiftResponseData->Data);
}

// ---- chests

Response<GetChestResponseData> C_DataManager::GetChest() {
    if (CheckTutorialMode()) return GetChestResponseData;
    // The mutex is shared by all callers and turn lives until the return, so that a second caller
    // finds the response of the first instead of sending another request.
    static GameMutex oneRequest;
    const OneAsks turn(oneRequest);
    return onceOrNull(GetChestResponseData, [&] { return ask(SocketI->GetChest); });
}

static List<Ref<ChestItemResponse>> heldChests() {
    auto& response = C_DataManager::GetChestResponseData;
    return orEmpty(response && response->Data ? response->Data->Chests : nullptr);
}

Response<OpenChestResponseData> C_DataManager::OpenChest(Ref<OpenChestRequestData> request) {
    auto answer = change([&] { return ask(SocketI->OpenChest, request); });
    auto chests = heldChests();
    auto chest = find(chests, &ChestItemResponse::Id, request->Id);
    if (!answer.isOk() || !chest) return answer;
    // Without the configuration of the chests the cached one is left unchanged, although the
    // server has opened it.
    if (auto& kinds = config().ChestConfig)
        closeCrate(*kinds, chests, *chest, RequestResponeHandler::UtcNow());
    return answer;
}

bool C_DataManager::HavePlatitumChest() {
    auto& kinds = config().ChestConfig;
    // Only cached chests are searched, so before GetChest has brought any the result is false.
    return kinds && find(heldChests(), &ChestItemResponse::Id, kinds->DefaultPlatinumChest);
}

}
