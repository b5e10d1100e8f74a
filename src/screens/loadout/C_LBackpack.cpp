/*
 * Draws the backpack from the account and ticket answers, and sends what the player does with the
 * chosen item. Toggles pick a set and a page; both lead to FetchTickets, which draws what is held
 * and draws again when the server has answered. Refresh fills the bars and the page whose tab is
 * on, all pages sharing the same cells, and brings the open detail panel up to date last. The
 * On... operations act on the record in that panel, so they depend on it still being set when they
 * run.
 */
#include "screens/loadout/C_LBackpack.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Boosters.h"
#include "config/model/Supporters.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "engine/scene/World.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/messaging/Join.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/GearTerms.h"

namespace game {

REGISTER_COMPONENT(C_LBackpack, OPERATION(OnMore), OPERATION(OnBuy), OPERATION(OnEquip), OPERATION(OnUnequip),
                   OPERATION(OnViewUpgrade), OPERATION(TurnPage));

using Set = BoosterShowType;
// Limits on equipped items, checked in OnEquip before anything is sent.
constexpr int MostTickets = 5, MostHuntingBoosters = 4;

// Gives a new list that shares the records of the old one, so the source may be changed while the
// result is walked. A null list counts as empty, and null entries are dropped.
template <class T, class Keep> static List<Ref<T>> those(const List<Ref<T>>& items, Keep keep) {
    auto kept = List<Ref<T>>::empty();
    for (auto& item : orEmpty(items))
        if (item && keep(*item)) kept.add(item);
    return kept;
}
static bool isTaken(const TicketInfo& ticket) { return ticket.State == TicketState::Equipped; }
// The amount counts too: a booster still marked as equipped but with none left takes up no place.
static bool isPacked(const BoosterInfo& booster) {
    return booster.BoosterState != BoosterState::None && booster.Amount > 0;
}

// The level that a ticket's supporter needs, while the player is below it; else 0.
static int levelLacking(const TicketInfo& owned) {
    auto ticket = ConfigDataHelper::GetTicketById(owned.Id);
    auto supporter = ticket ? ConfigDataHelper::GetSupporterById(ticket->GetSupporterIdByTicket()) : nullptr;
    // With LevelUnlock 12 a player at level 9 gets 12, and one at level 12 gets 0. An unknown
    // ticket, or one without a supporter, also gives 0 and so blocks nothing.
    return supporter && supporter->LevelUnlock > player().AccountLevel ? supporter->LevelUnlock : 0;
}

// ---- life

// Called on whichever thread brings the change.
template <class Info> void C_LBackpack::OnChanged(List<Ref<Info>>) {
    // The list that comes along is not used; FetchTickets reads the account anew and asks for the
    // tickets again.
    TimeManager::ExecuteOnMainThread({this, &C_LBackpack::FetchTickets});
}

void C_LBackpack::SocketLink() {
    SocketO->OnSupporterChanged->Register({this, &C_LBackpack::OnChanged<SupporterInfo>});
    SocketO->OnBoosterChanged->Register({this, &C_LBackpack::OnChanged<BoosterInfo>});
    SocketO->OnTicketChanged->Register({this, &C_LBackpack::OnChanged<TicketInfo>});
    // Passes the panel's choice of a ticket straight on to the screen's own output.
    DetailBackpackItem->SocketO_ChooseTicket->connect(SocketO->ChooseTicket->operation());
}

void C_LBackpack::SocketUnlink() {
    UnRegisterAll(SocketO->OnSupporterChanged, SocketO->OnBoosterChanged, SocketO->OnTicketChanged);
    if (DetailBackpackItem) DetailBackpackItem->SocketO_ChooseTicket->RemoveAllListener();
}

void C_LBackpack::OnComponentCreate() {
    if (auto assets = AssetsManager::Instance(); assets && CharacterImage)
        CharacterImage->setPicture(assets->GetTexture());
    // All cells share one panel, so choosing in a bar or on a page replaces what the panel held.
    for (auto& slots : {BackpackItems, BoosterItems, TicketItems})
        for (auto& slot : slots) slot->detailItem = DetailBackpackItem;
    // Toggles report being switched off as well; acting on the switch to on alone avoids a second
    // fetch for the one that was left.
    for (auto [toggle, set] :
         {std::pair{sniperTgl, Set::Normal}, {dunecrestTgl, Set::Dunecrest}, {huntingTgl, Set::Hunting}})
        toggle->onChange.add([this, set](bool on) {
            if (on) ChooseSet(set);
        });
    for (auto& toggle : {boosterTgl, ticketTgl, weaponTgl, materialTgl})
        toggle->onChange.add([this](bool on) {
            if (on) OpenPage();
        });
    for (auto& slot : TicketItems)
        slot->SocketO_AutoEquipTicket->AddListener({this, &C_LBackpack::AutoEquipTicket});
    // The answer may come after the screen has gone, hence the test of self. It draws nothing by
    // itself: profile_ is read at the next drawing of weapons.
    startFuture([request = SocketI->GetProfile] {
        return ask(request);
    })->onSuccess([self = Ref(this)](Response<GetProfileResponseData> answer) {
        if (self && answer) self->profile_ = answer->Data;
    });
    FetchTickets();
}

void C_LBackpack::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- sets and pages

void C_LBackpack::ChooseSet(Set set) {
    // Set before the fetch, because FetchTickets draws at once and chooses tickets, supporters or
    // boosters by it.
    showType = set;
    materialTgl->object()->setActive(set == Set::Hunting);
    FetchTickets();
}

// The page number is reset and the panel closed before the fetch, which draws at once and would
// otherwise use the old page and refresh the old item.
void C_LBackpack::OpenPage() {
    currentPage = 0;
    ValidateToggles();
    FetchTickets();
    if (ticketTgl->isOn()) SocketO->ChooseTabTicket->Publish();
}

void C_LBackpack::TurnPage(int by) {
    // Pages count from 0. With 12 items and 5 cells the last is 12 / 5 = 2, which holds items 10
    // and 11. itemsOnPages_ comes from the latest ShowPage, so it belongs to the page that is
    // open.
    currentPage = std::clamp(currentPage + by, 0, itemsOnPages_ / BackpackItems.size());
    Refresh();
}

// What is at hand shows at once.
void C_LBackpack::FetchTickets() {
    startFuture([request = SocketI->GetTicket] {
        return ask(request);
    })->onSuccess([self = Ref(this)](Response<GetTicketResponseData> answer) {
        // Without an answer the tickets fetched earlier stay on show.
        if (!self || !answer) return;
        self->TicketResponseData = answer->Data;
        self->Refresh();
    });
    Refresh();
}

void C_LBackpack::Refresh() {
    // If the call gives no data the last account is kept; before the first one there is nothing to
    // draw. The drawing methods below rely on this check and use AccountResponseData untested.
    if (auto answer = SocketI->GetAccount->Call(); answer && answer->Data) AccountResponseData = answer->Data;
    if (!AccountResponseData) return;
    ShowTicket();
    showType == Set::Dunecrest ? ShowSupporters() : ShowBooster();
    if (weaponTgl->isOn()) ShowWeapons();
    // Last, because it looks for the panel's item in the lists that were just renewed and cleared
    // of spent tickets.
    ReShowDetail();
}

// Fills the cells with the slice of items that belongs to currentPage. With 12 items, 5 cells and
// page 1, first is 5, items 5 to 9 are shown and the label reads 10/12. On page 2 two cells are
// filled, the other three are hidden and forget their items, and the label stops at 12/12.
template <class Info, class Fill> void C_LBackpack::ShowPage(const List<Ref<Info>>& items, Fill fill) {
    const int size = BackpackItems.size(), first = currentPage * size;
    itemsOnPages_ = items.size();
    for (int i = 0; i < size; ++i) {
        auto item = at(items, first + i);
        BackpackItems[i]->SetActive(bool(item));
        if (item) fill(*BackpackItems[i], item);
    }
    bottomObj->setActive(items.size() >= size);
    pageTxt->setText(Format("{0}/{1}", std::min(first + size, items.size()), items.size()));
    if (emptyObj) emptyObj->setActive(items.isEmpty());
}

// A refresh can bring new record objects, so the item is found again by its id or type and the
// buttons follow its new state. If it is not found, the panel keeps what it had. A supporter is
// left as it is.
void C_LBackpack::ReShowDetail() {
    auto& detail = *DetailBackpackItem;
    if (!detail.GetActive()) return;
    if (detail.ticketInfo) {
        if (auto now = find(TicketsOf(showType), &TicketInfo::Id, detail.ticketInfo->Id))
            detail.SetData(now, true);
    } else if (detail.boosterInfo) {
        if (auto now = find(Boosters(), &BoosterInfo::BoosterType, detail.boosterInfo->BoosterType))
            detail.SetData(now, false);
    } else if (auto weapon = detail.weaponInfo) {
        // The local copy of the reference matters: SetData clears the panel's weaponInfo before it
        // stores the argument again.
        detail.SetData(weapon, false, profile_ ? profile_->WeaponEquipped : 0);
    }
}

void C_LBackpack::ValidateToggles() {
    for (auto& cells : {BackpackItems, BoosterItems, TicketItems})
        for (auto& cell : cells) cell->ValidateToggle();
    // Choosing a ticket clears its IsNew, so the mark is worked out again whenever the choice is
    // dropped.
    ShowTicketMark();
    DetailBackpackItem->SetActive(false);
}

// ---- tickets

List<Ref<TicketInfo>> C_LBackpack::TicketsOf(Set set) const {
    // Any set but Normal gets the Dunecrest tickets, so ShowTicket, OnMore and OnEquip test for
    // Hunting themselves.
    auto ids = orEmpty(set == Set::Normal ? ConfigDataHelper::GetTicketSniper()
                                          : ConfigDataHelper::GetTicketDunecrest());
    return those(TicketResponseData ? TicketResponseData->TicketInfos : nullptr,
                 [&](auto& ticket) { return ids.contains(ticket.Id); });
}

void C_LBackpack::ShowTicket() {
    // Those that are used up leave the account's own list.
    auto all = orEmpty(TicketResponseData ? TicketResponseData->TicketInfos : nullptr);
    // Walks the separate list made by those, as removing from the list being walked would upset
    // the loop.
    for (auto& spent : those(all, [](auto& ticket) { return ticket.Amount < 1; })) all.remove(spent);
    // The hunting set has no tickets of its own; the cleaning above still has to happen for it.
    if (showType == Set::Hunting) return;
    auto tickets = TicketsOf(showType);
    if (ticketTgl->isOn()) ShowPage(tickets, [](auto& cell, auto& ticket) { cell.SetData(ticket, true); });
    auto taken = those(tickets, isTaken);
    for (int i = 0; i < TicketItems.size(); ++i) {
        // SetMoreTicket must follow SetData, which would clear the ticket slot flag. With 2
        // tickets taken and 5 slots, slots 0 and 1 show tickets, and 2 to 4 show that they are
        // free.
        if (i < taken.size()) TicketItems[i]->SetData(taken[i], false);
        TicketItems[i]->SetMoreTicket(i >= taken.size());
    }
    ShowTicketMark();
}

void C_LBackpack::ShowTicketMark() {
    // Looks at the Dunecrest tickets whichever set is open, so the mark does not change with the
    // set.
    bool hasNew = bool(find(TicketsOf(Set::Dunecrest), &TicketInfo::IsNew, true));
    for (auto& mark : ticketNtfImgs) mark->setActive(hasNew);
}

// Takes the first ticket in the account's order that is not equipped and whose supporter level is
// reached. If there is none, the player is led to the arsenal's ticket tab instead.
void C_LBackpack::AutoEquipTicket() {
    auto spare = those(TicketsOf(Set::Dunecrest),
                       [](auto& ticket) { return !isTaken(ticket) && !levelLacking(ticket); });
    if (spare.isEmpty()) return SocketO->ShowArsenalWithTab->Publish(1, ArsenalTab::DunecrestTicket);
    EquipTicket(spare[0]->Id);
}

void C_LBackpack::EquipTicket(int id) {
    constexpr float SecondsBetween = 0.5f;
    // The same request equips and unequips, so a quick second tap would undo the first. After a
    // tap at 10.0 s one at 10.3 s is dropped, and one at 10.5 s goes through.
    if (world().time() - timeClick < SecondsBetween) return;
    timeClick = world().time();
    auto request = make<EquipTicketRequestData>();
    request->TicketID = id;
    askServer(this, SocketI->EquipTicket, request)->then(Action<void()>([this] {
        SocketO->EquipTicket->Publish();
        FetchTickets();
    }));
}

// ---- supporters, boosters and weapons

void C_LBackpack::ShowSupporters() {
    // Supporter ids by place in the bar: place 0 shows supporter 4, place 3 shows supporter 1. The
    // bar must not have more cells than there are ids here, as the loop runs over the cells.
    constexpr int InBarOrder[] = {4, 2, 3, 1, 5};
    auto unlocked = List<Ref<SupporterInfo>>::empty();
    for (int i = 0; i < BoosterItems.size(); ++i) {
        auto owned = find(AccountResponseData->SupporterInfos, &SupporterInfo::Id, InBarOrder[i]);
        // A supporter the account has no record of gets a stand-alone one with just its id, which
        // is not added to the account.
        if (!owned) (owned = make<SupporterInfo>())->Id = InBarOrder[i];
        auto supporter = ConfigDataHelper::GetSupporterById(owned->Id);
        if (!supporter || IsLocked(*supporter)) continue;
        BoosterItems[i]->SetData(owned, false);
        unlocked.add(owned);
    }
    if (boosterTgl->isOn())
        ShowPage(unlocked, [](auto& cell, auto& supporter) { cell.SetData(supporter, false); });
}

// Needs AccountResponseData, which is there once a Refresh has drawn anything. Any set but Hunting
// gets the sniper kinds.
List<Ref<BoosterInfo>> C_LBackpack::Boosters() const {
    auto kinds = showType == Set::Hunting ? ConfigDataHelper::GetBoosterHunting()
                                          : ConfigDataHelper::GetBoosterSniper();
    return those(AccountResponseData->BoosterInfos,
                 [&](auto& booster) { return kinds.contains(booster.BoosterType); });
}

void C_LBackpack::ShowBooster() {
    // Packed boosters fill the cells in this order: the first goes to cell 3, then 1, 2 and 0.
    constexpr int HuntingSlots[MostHuntingBoosters] = {3, 1, 2, 0}, SwapSlot = 3;
    auto boosters = Boosters();
    if (boosterTgl->isOn())
        ShowPage(boosters, [](auto& cell, auto& booster) { cell.SetData(booster, false); });
    // Every cell is emptied first, so one whose booster is gone shows as free; SetData then hides
    // that sign where a booster is put.
    for (auto& slot : BoosterItems) slot->SetMore(true);
    if (showType == Set::Hunting) {
        auto packed = those(boosters, isPacked);
        // The cap keeps the index within HuntingSlots even if the account has more packed boosters
        // than places.
        for (int i = 0; i < std::min(packed.size(), MostHuntingBoosters); ++i)
            BoosterItems[HuntingSlots[i]]->SetData(packed[i], false);
        return;
    }
    for (int i = 0; i < std::min(boosters.size(), BoosterItems.size()); ++i)
        BoosterItems[i]->SetData(boosters[i], false);
    // This record exists for display and is not among the account's boosters. It comes after the
    // loop, since it takes its cell over from whatever the loop put there.
    auto swap = make<BoosterInfo>();
    swap->BoosterType = BoosterType::Swap;
    swap->BoosterState = BoosterState::Equipped;
    BoosterItems[SwapSlot]->SetData(swap, false);
}

void C_LBackpack::ShowWeapons() {
    auto rifles = those(AccountResponseData->WeaponInfos, [](auto& weapon) {
        return ConfigDataHelper::IsSniperWeapon(weapon.WeaponID) ||
               ConfigDataHelper::IsHuntingWeapon(weapon.WeaponID);
    });
    // Until the profile has come the id is 0, so rifles show without the mark.
    int equipped = profile_ ? profile_->WeaponEquipped : 0;
    ShowPage(rifles, [&](auto& cell, auto& weapon) { cell.SetData(weapon, false, equipped); });
}

// ---- what is done with the chosen item, which the detail panel holds

void C_LBackpack::OnMore() {
    auto& item = *DetailBackpackItem;
    auto open = [&](ArsenalTab tab) { SocketO->ShowArsenalWithTab->Publish(1, tab); };
    // With the panel open its item decides which arsenal tab opens; otherwise the page that is
    // open does. Tickets in the hunting set open nothing.
    bool isChosen = item.GetActive();
    if (isChosen ? bool(item.ticketInfo) : ticketTgl->isOn()) {
        if (showType != Set::Hunting)
            open(showType == Set::Normal ? ArsenalTab::Ticket : ArsenalTab::DunecrestTicket);
    } else if (isChosen ? bool(item.weaponInfo) : weaponTgl->isOn()) {
        open(ArsenalTab::Sniper);
    } else if (isChosen) {
        open(item.supporterInfo ? ArsenalTab::Supporter : ArsenalTab::Booster);
    } else if (boosterTgl->isOn()) {
        open(showType == Set::Hunting  ? ArsenalTab::HuntingBooster
             : showType == Set::Normal ? ArsenalTab::Booster
                                       : ArsenalTab::Supporter);
    }
}

void C_LBackpack::OnBuy() {
    auto& item = *DetailBackpackItem;
    if (item.boosterInfo)
        SocketO->ShowPopupBuyBooster->Publish(
            ConfigDataHelper::GetBoosterByType(item.boosterInfo->BoosterType));
    if (auto ticket = item.ticketInfo ? ConfigDataHelper::GetTicketById(item.ticketInfo->Id) : nullptr)
        ticket->Hide ? SocketO->ShowPopupOk->Publish(PopupContent::ItemLimited())
                     : SocketO->ShowPopupBuyTicket->Publish(ticket);
    // Closes the panel and makes it forget its item, so it has to come after both popups have read
    // from it.
    ValidateToggles();
}

void C_LBackpack::OnEquip() {
    auto& item = *DetailBackpackItem;
    if (auto ticket = item.ticketInfo) {
        // With five tickets of the open set equipped, a sixth is refused here without asking the
        // server.
        if (showType != Set::Hunting && those(TicketsOf(showType), isTaken).size() >= MostTickets)
            return SocketO->ShowPopupOk->Publish(PopupContent::TicketFull());
        // A level other than 0 means that levelLacking found the ticket's settings, so their name
        // can be read without a further test.
        if (int level = levelLacking(*ticket))
            return SocketO->ShowPopupOk->Publish(
                Format(UITextContent::RequiresLevel(),
                       translate(ConfigDataHelper::GetTicketById(ticket->Id)->Name), level));
    }
    if (item.IsHuntingBooster() && those(Boosters(), isPacked).size() >= MostHuntingBoosters)
        return SocketO->ShowPopupOk->Publish(PopupContent::ItemFull());
    OnUnequip();  // the server turns the state round
}

// Also the last step of OnEquip: tickets and hunting boosters use one request for both directions,
// which carries the id or type and no wanted state. Other boosters and supporters send nothing.
void C_LBackpack::OnUnequip() {
    auto& item = *DetailBackpackItem;
    // Enough for weapons and boosters, whose records come with the account; tickets have an answer
    // of their own, and EquipTicket fetches that.
    const Action<void()> refresh(this, &C_LBackpack::Refresh);
    if (item.ticketInfo) return EquipTicket(item.ticketInfo->Id);
    if (item.weaponInfo) {
        auto request = make<UpdateWeaponEquippedRequestData>();
        request->ItemId = item.weaponInfo->WeaponID;
        askServer(this, SocketI->UpdateWeaponEquipped, request)->then(refresh)->unanswered([] {});
    } else if (item.IsHuntingBooster()) {
        auto request = make<EquipBoosterRequestData>();
        request->BoosterType = item.boosterInfo->BoosterType;
        askServer(this, SocketI->EquipBooster, request)->then(refresh);
    }
}

void C_LBackpack::OnViewUpgrade() {
    // Does nothing for other items; the panel offers this button for supporters alone.
    if (auto supporter = DetailBackpackItem->supporterInfo)
        SocketO->ShowArsenalSupporterWithID->Publish(supporter->Id);
}

}
