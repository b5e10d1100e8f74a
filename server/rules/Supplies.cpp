// Boosters, tickets and the extra supporters of a battle.
#include "config/model/Boosters.h"
#include "config/model/Pickups.h"
#include "config/model/Supporters.h"
#include "config/model/Thresholds.h"
#include "config/model/Upgrades.h"
#include "config/rules/Items.h"
#include "config/rules/Prices.h"
#include "server/Rules.h"

namespace server {

// Pays packs at the price of a level; answers how many items they hold.
static int buyPacks(Call& call, const Map<int, Ref<BuyInfo>>& rows, int level, int packs, bool cash) {
    constexpr int Most = 999'999;
    require(packs > 0 && packs <= Most, ReturnCode::AmountOutOfBounds);
    auto price = lastUpTo(rows, level);
    // need comes first, so a missing row fails for gold as well as cash. LevelUnlock binds cash
    // buyers only, and it is compared with the player's level even when the row was chosen by a
    // supporter's.
    require(need(price, ReturnCode::LockedItem).LevelUnlock <= call.info().Level || !cash,
            ReturnCode::LockedItem);
    int64_t one = cash ? price->CashPrice : price->GoldPrice;
    require(one > 0, ReturnCode::LockedItem);  // not sold for that
    // The product is 64 bits wide: 999,999 packs at 5,000 cost 4,999,995,000, more than an int
    // holds.
    call.pay(cash, one * packs);
    // Three packs of 50 give 150 items. An Amount below 1 counts as one item per pack.
    return packs * std::max(price->Amount, 1);
}

// ---- boosters

static Ref<BoosterInfo> boosters(Call& call, BoosterType type) {
    auto& owned = call.player().Account->BoosterInfos;
    auto booster = find(owned, &BoosterInfo::BoosterType, type);
    if (!booster) {
        // The first purchase or pickup of a type creates its entry, already equipped, in the
        // player's own list.
        booster = make<BoosterInfo>();
        booster->BoosterType = type;
        booster->BoosterState = BoosterState::Equipped;
        owned.add(booster);
    }
    return booster;
}

static Ref<BuyBoosterResponseData> buyBooster(Call& call, BuyBoosterRequestData& request) {
    auto& kind = need(find(call.config.Boosters, &Booster::Id, request.BoosterID));
    // Payment comes before the entry is looked up, so a refused purchase adds no entry.
    int bought = buyPacks(call, kind.BuyInfoWithLevel, call.info().Level, request.Amount, request.CashBy);
    auto reply = make<BuyBoosterResponseData>();
    reply->BoosterInfo = boosters(call, kind.BoosterType);
    // The reply refers to the player's own entry, so this one addition updates both.
    reply->BoosterInfo->Amount += bought;
    return reply;
}

static Ref<EquipBoosterResponseData> equipBooster(Call& call, EquipBoosterRequestData& request) {
    // Uses find and not boosters: switching a type that the player has no entry for fails instead
    // of creating one.
    auto booster = find(call.player().Account->BoosterInfos, &BoosterInfo::BoosterType, request.BoosterType);
    auto& state = need(booster).BoosterState;
    // The request names no target state, so sending it twice restores the first one.
    state = state == BoosterState::None ? BoosterState::Equipped : BoosterState::None;
    return make<EquipBoosterResponseData>();
}

static Ref<UseBoosterResponseData> useBooster(Call& call, UseBoosterRequestData& request) {
    auto booster = boosters(call, request.BoosterType);
    require(booster->Amount > 0, ReturnCode::AmountOutOfBounds);
    // Taken before counting, to tell whether this very use completed a quest: 4 before and 5 after
    // sets QuestNtf.
    int before = call.questsDone();
    call.count({{.type = QuestType::UsingBooster, .kind = int(request.BoosterType), .value = 1}});
    auto reply = make<UseBoosterResponseData>();
    reply->Amount = --booster->Amount;
    reply->QuestNtf = call.questsDone() > before;
    return reply;
}

// Kits picked up in battle, as many as the day still allows.
static Ref<AddBoosterResponseData> addBooster(Call& call, AddBoosterRequestData& request) {
    auto& info = call.info();
    // Other types have no daily allowance; their null makes need fail below.
    auto limit = request.BoosterType == BoosterType::HealthKit ? info.FarmHealthKit
                 : request.BoosterType == BoosterType::Finder  ? info.FarmFinder
                 : request.BoosterType == BoosterType::Bandage ? info.FarmBandage
                                                               : nullptr;
    // A reference into the allowance itself, so that the subtraction below lasts. Battles against
    // players and the other mode have separate counters.
    int& left = request.IsPVE ? need(limit).PVE : need(limit).PVP;
    // Too large an amount is refused whole, not cut: with 5 left, taking 3 leaves 2, and another 3
    // then fails.
    require(request.Amount > 0 && request.Amount <= left, ReturnCode::AmountOutOfBounds);
    left -= request.Amount;
    auto reply = make<AddBoosterResponseData>();
    // The addition happens first, so the reply carries the new total and not the amount picked up.
    reply->Amount = boosters(call, request.BoosterType)->Amount += request.Amount;
    return reply;
}

// ---- tickets

static Ref<TicketInfo> tickets(Call& call, int id) {
    auto& owned = call.player().Tickets;
    auto ticket = find(owned, &TicketInfo::Id, id);
    if (!ticket) {
        // Unlike a new booster, a new ticket starts unequipped.
        ticket = make<TicketInfo>();
        ticket->Id = id;
        ticket->State = TicketState::None;
        owned.add(ticket);
    }
    return ticket;
}

static Ref<BuyTicketResponseData> buyTicket(Call& call, BuyTicketRequestData& request) {
    auto& kind = need(find(call.config.Tickets, &Ticket::Id, request.TicketID));
    require(!kind.Hide, ReturnCode::LockedItem);
    int level = call.info().Level;
    // A supporter's ticket is priced by the level of that supporter, or by level 0 if the player
    // does not own him. Zero as the supporter's id leaves the player's own level in place.
    if (int supporter = kind.GetSupporterIdByTicket()) {
        auto owned = find(call.player().Account->SupporterInfos, &SupporterInfo::Id, supporter);
        level = owned ? owned->Level : 0;
    }
    int bought = buyPacks(call, kind.BuyInfoWithLevel, level, request.Amount, request.CashBy);
    call.count(questsOfCollecting(CollectItemType::TicketAmount, kind.Id, 1));
    auto reply = make<BuyTicketResponseData>();
    reply->TicketInfo = tickets(call, kind.Id);
    reply->TicketInfo->Amount += bought;
    return reply;
}

static Ref<EquipTicketResponseData> equipTicket(Call& call, EquipTicketRequestData& request) {
    auto ticket = find(call.player().Tickets, &TicketInfo::Id, request.TicketID);
    // need must stay ahead of the next line, which dereferences the ticket without a test.
    bool isOff = need(ticket).State != TicketState::Equipped;
    ticket->State = isOff ? TicketState::Equipped : TicketState::None;
    // Clients can switch a ticket without moving the tutorial on.
    if (!request.NoUpdateStep) call.moveTutorial(TutorialLesson::EquipTicket);
    return make<EquipTicketResponseData>();
}

static Ref<AddTicketResponseData> addTicket(Call& call, AddTicketRequestData& request) {
    // Called only for its check: tickets would otherwise create an entry for an id that the
    // configuration does not know.
    need(find(call.config.Tickets, &Ticket::Id, request.TicketID));
    require(request.Amount > 0 && request.Amount <= 100, ReturnCode::AmountOutOfBounds);
    auto reply = make<AddTicketResponseData>();
    reply->Amount = tickets(call, request.TicketID)->Amount += request.Amount;
    return reply;
}

// ---- supporters during a defence battle

// The battle has granted them already, so only the gold is left to take.
static Ref<MoreSupporterResponseData> moreSupporter(Call& call, MoreSupporterRequestData& request) {
    // Other values of BuyType take no payment here and get the same empty reply.
    constexpr int Gold = 0;
    if (request.BuyType == Gold)
        call.pay(false, moreSupporterPrice(need(call.config.BuyMoreSupporterConfig), request.BoosterType,
                                           request.DcScore));
    return make<MoreSupporterResponseData>();
}

void addSupplyRules(Rules& rules) {
    rules.add(api::BuyBooster, buyBooster);
    rules.add(api::EquipBooster, equipBooster);
    rules.add(api::UseBooster, useBooster);
    rules.add(api::AddBooster, addBooster);
    rules.add(api::GetTicket, [](Call& call) {
        auto reply = make<GetTicketResponseData>();
        // Nothing is filtered, so unequipped tickets are in the list too.
        reply->TicketInfos = call.player().Tickets;
        return reply;
    });
    rules.add(api::BuyTicket, buyTicket);
    rules.add(api::EquipTicket, equipTicket);
    rules.add(api::AddTicket, addTicket);
    rules.add(api::MoreSupporter, moreSupporter);
}

}
