// Boosters, tickets, energy, the gift of the day and chests.
#include "account/Common.h"
#include "config/model/Boosters.h"
#include "config/model/Chests.h"
#include "config/model/Features.h"
#include "config/model/Rewards.h"
#include "config/model/Thresholds.h"
#include "config/model/Upgrades.h"
#include "config/queries/Modes.h"
#include "config/rules/Items.h"
#include "config/rules/Quests.h"
#include "config/rules/Tutorial.h"
#include "framework/messaging/Messages.h"
#include "net/api/C_ApiManager.h"
#include "startup/Steps.h"
#include "net/api/RequestResponeHandler.h"

namespace game {

static int64_t priceOf(const Map<int, Ref<BuyInfo>>& rows, int level, bool cash, int packs) {
    auto price = lastUpTo(rows, level);
    return price ? int64_t(cash ? price->CashPrice : price->GoldPrice) * packs : 0;
}

// ---- boosters

Response<BuyBoosterResponseData> C_DataManager::BuyBooster(Ref<BuyBoosterRequestData> request) {
    auto answer = change([&] { return ask(SocketI->BuyBooster, request); });
    if (!answer || AccountDataNull()) return answer;
    if (auto booster = find(config().Boosters, &Booster::Id, request->BoosterID))
        spend(request->CashBy,
              priceOf(booster->BuyInfoWithLevel, accountInfo()->Level, request->CashBy, request->Amount));
    auto& owned = GetAccountData()->BoosterInfos;
    merge(owned, {answer->BoosterInfo}, &BoosterInfo::BoosterType);
    tell(SocketO->OnBoosterChanged, owned);
    return answer;
}

Response<EquipBoosterResponseData> C_DataManager::EquipBooster(Ref<EquipBoosterRequestData> request) {
    auto answer = change([&] { return ask(SocketI->EquipBooster, request); });
    if (!answer.isOk() || !GetAccountData()) return answer;
    auto& owned = GetAccountData()->BoosterInfos;
    auto booster = find(owned, &BoosterInfo::BoosterType, request->BoosterType);
    if (!booster) return answer;
    bool isOff = booster->BoosterState == BoosterState::None;
    booster->BoosterState = isOff ? BoosterState::Equipped : BoosterState::None;
    tell(SocketO->OnBoosterChanged, owned);
    return answer;
}

// ---- tickets

Response<GetTicketResponseData> C_DataManager::GetTicket() {
    if (CheckTutorialMode()) return GetTicketResponseData;
    return once(GetTicketResponseData, [&] { return ask(SocketI->GetTicket); });
}

List<Ref<TicketInfo>>& C_DataManager::ownedTickets() {
    if (!GetTicketResponseData) {
        GetTicketResponseData = make<HttpResponse<game::GetTicketResponseData>>();
        GetTicketResponseData->ReturnCode = ReturnCode::OK;
    }
    if (!GetTicketResponseData->Data) GetTicketResponseData->Data = make<game::GetTicketResponseData>();
    auto& tickets = GetTicketResponseData->Data->TicketInfos;
    if (!tickets) tickets = List<Ref<TicketInfo>>::empty();
    return tickets;
}

Response<BuyTicketResponseData> C_DataManager::BuyTicket(Ref<BuyTicketRequestData> request) {
    auto answer = change([&] { return ask(SocketI->BuyTicket, request); });
    if (!answer || AccountDataNull()) return answer;
    if (auto ticket = find(config().Tickets, &Ticket::Id, request->TicketID)) {
        int level = ticket->GetSupporterIdByTicket() ? request->SupporterLevel : accountInfo()->Level;
        spend(request->CashBy, priceOf(ticket->BuyInfoWithLevel, level, request->CashBy, request->Amount));
    }
    if (auto ticket = answer->TicketInfo) {
        ticket->IsNew = true;
        merge(ownedTickets(), {ticket}, &TicketInfo::Id);
    }
    tell(SocketO->OnTicketChanged, ownedTickets());
    UpdateMainQuest(questsOfCollecting(CollectItemType::TicketAmount, request->TicketID, 1));
    return answer;
}

Response<EquipTicketResponseData> C_DataManager::EquipTicket(Ref<EquipTicketRequestData> request) {
    request->NoUpdateStep = ConfigDataHelper::IsMaxTutorialStep();
    auto answer = change([&] { return ask(SocketI->EquipTicket, request); });
    if (!answer.isOk()) return answer;
    if (auto ticket = find(ownedTickets(), &TicketInfo::Id, request->TicketID)) {
        if (ticket->State == TicketState::Equipped)
            ticket->State = TicketState::None;
        else {
            ticket->State = TicketState::Equipped;
            ticket->IsNew = false;
        }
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
static void setEnergy(int amount) { player().Energy = knownEnergy()->Amount = amount; }

template <class M> static void announceEnergy(const Ref<M>& message) {
    if (!knownEnergy()) return;
    player().Energy = knownEnergy()->Amount;
    tell(message, knownEnergy());
}

template <class M>
static void takeAdvertEnergy(const Response<AdRewardFreeEnergyResponseData>& response,
                             const Ref<M>& message) {
    if (!isOk(response) || !response->Data || !config().EnergyConfig || !knownEnergy()) return;
    setEnergy(response->Data->Amount);
    --knownEnergy()->AdRemain;
    announceEnergy(message);
}
template <class M> static void takeBoughtEnergy(int amount, const Ref<M>& message) {
    if (!knownEnergy()) return;
    setEnergy(amount);
    announceEnergy(message);
}

Response<GetEnergyResponseData> C_DataManager::GetEnergy(bool forceCall) {
    if (!CheckTutorialMode() && (forceCall || !GetEnergyResponseData))
        GetEnergyResponseData = ask(SocketI->GetEnergy);
    announceEnergy(SocketO->OnEnergyChanged);
    return GetEnergyResponseData;
}
Response<GetEnergyResponseData> C_DataManager::GetStaticEnergy(bool forceCall) {
    if (forceCall || !GetEnergyResponseData) GetEnergyResponseData = C_ApiManager::GetStaticEnergy();
    announceEnergy(player().OnEnergyChanged);
    return GetEnergyResponseData;
}

Response<AdRewardFreeEnergyResponseData> C_DataManager::AdRewardFreeEnergy(Text adUnitId) {
    auto response = ask(SocketI->AdRewardFreeEnergy, adUnitId);
    takeAdvertEnergy(response, SocketO->OnEnergyChanged);
    return response;
}
Response<AdRewardFreeEnergyResponseData> C_DataManager::StaticAdRewardFreeEnergy(Text adUnitId) {
    auto response = C_ApiManager::StaticAdRewardFreeEnergy(adUnitId);
    takeAdvertEnergy(response, player().OnEnergyChanged);
    return response;
}

Response<BuyEnergyResponseData> C_DataManager::BuyEnergy(Ref<BuyEnergyRequestData> request) {
    auto answer = change([&] { return ask(SocketI->BuyEnergy, request); });
    if (!answer || !config().EnergyConfig) return answer;
    takeBoughtEnergy(answer->Amount, SocketO->OnEnergyChanged);
    spend(false, config().EnergyConfig->Gold);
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
    return once(GetDailyGiftResponseData, [&] { return ask(SocketI->GetDailyGift); });
}

// Taken once a run. A refusal is not kept, so that the player can try again.
Response<ClaimDailyGiftResponseData> C_DataManager::ClaimDailyGift() {
    auto response = claimedGift_ ? claimedGift_ : ask(SocketI->ClaimDailyGift);
    if (response && (isOk(response) || response->ReturnCode == ReturnCode::AlreadyClaimRewards)) {
        claimedGift_ = response;
        UpdateDailyQuest();
    }
    recordStep("C_DataManager_ClaimDailyGift", true);
    return response;
}

void C_DataManager::UpdateDailyQuest() {
    if (!GetDailyGiftResponseData || !GetDailyGiftResponseData->Data) return;
    GetDailyGiftResponseData->Data->Claim = true;
    tell(SocketO->OnDailyGiftChanged, GetDailyGiftResponseData->Data);
}

// ---- chests

Response<GetChestResponseData> C_DataManager::GetChest() {
    static GameMutex oneRequest;
    std::lock_guard turn(oneRequest);
    if (CheckTutorialMode()) return GetChestResponseData;
    return orElse(Response<game::GetChestResponseData>(),
                  [&] { return once(GetChestResponseData, [&] { return ask(SocketI->GetChest); }); });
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
    auto& kinds = config().ChestConfig;
    if (kinds && kinds->DefaultChest && kinds->DefaultChest.contains(request->Id))
        chest->Id = at(kinds->NextChest, chests.indexOf(chest), chest->Id);
    chest->DateTime = RequestResponeHandler::UtcNow();
    --chest->Amount;
    return answer;
}

bool C_DataManager::HavePlatitumChest() {
    auto& kinds = config().ChestConfig;
    return kinds && find(heldChests(), &ChestItemResponse::Id, kinds->DefaultPlatinumChest);
}

}
