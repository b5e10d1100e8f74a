/*
 * Shows one booster or ticket with its stock and sells it in packs. SetBooster and SetTicket
 * choose the pack for the level that counts and hand it to ShowItem, which lets ShowUp price it
 * packs_ times; Step goes to ShowUp directly. Messages about changes only raise isStale_, and the
 * next update rebuilds the display through the same two setters. Where ticket_ is set, it decides
 * both what is rebuilt and which request a purchase sends.
 */
#include "screens/arsenal/supplies/C_LPopupBuyBooster.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Boosters.h"
#include "config/model/Upgrades.h"
#include "config/model/api/Account.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "framework/messaging/Join.h"
#include "framework/widgets/UiHelper.h"
#include "state/ExtendedPlayerData.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/Ordering.h"

namespace game {

REGISTER_COMPONENT(C_LPopupBuyBooster);

using Popup = C_LPopupBuyBooster;

void Popup::SocketLink() {
    SocketO->SetBooster->Register(nullptr, {this, &Popup::SetBooster});
    SocketO->SetTicket->Register(nullptr, {this, &Popup::SetTicket});
    SocketO->OnBoosterChange->Register([this](List<Ref<BoosterInfo>>) { isStale_ = true; });
    SocketO->OnTicketChange->Register([this](List<Ref<TicketInfo>>) { isStale_ = true; });
}

void Popup::SocketUnlink() {
    UnRegisterAll(SocketO->SetBooster, SocketO->SetTicket, SocketO->OnBoosterChange, SocketO->OnTicketChange);
}

void Popup::OnComponentCreate() {
    closeBtn->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
    subBtn->onClick.add([this] { Step(-1); });
    addBtn->onClick.add([this] { Step(1); });
}

void Popup::OnComponentUpdate() {
    // The flag is cleared before the rebuild, so a change told during it leads to another one.
    if (std::exchange(isStale_, false)) ticket_ ? SetTicket(ticket_) : SetBooster(booster_);
}

void Popup::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

Ref<GetAccountResponseData> Popup::Account() const {
    auto answer = SocketI->GetAccount->Call();
    return answer ? answer->Data : nullptr;
}

// Needs ticket_ to be set. A supporter that is not owned, or an account that is not there, counts
// as level 0.
int Popup::SupporterLevel() const {
    auto account = Account();
    auto owned = account
                     ? find(account->SupporterInfos, &SupporterInfo::Id, ticket_->GetSupporterIdByTicket())
                     : nullptr;
    return owned ? owned->Level : 0;
}

// ---- what it shows

void Popup::SetBooster(Ref<Booster> booster) {
    booster_ = booster;
    if (!booster) return ShowItem("", "", nullptr);
    auto account = Account();
    auto owned =
        account ? find(account->BoosterInfos, &BoosterInfo::BoosterType, booster->BoosterType) : nullptr;
    iconImg->setPicture(AssetsManager::Instance()->GetSpriteBoosterById(booster->Id));
    ShowStock(owned ? owned->Amount : 0);
    ShowItem(booster->Name, booster->Description, booster->GetBuyInfoByLevel(player().AccountLevel));
}

void Popup::SetTicket(Ref<Ticket> ticket) {
    ticket_ = ticket;
    if (!ticket) return ShowItem("", "", nullptr);
    // The stock comes later, through TakeTickets; until then the label keeps its old text.
    startFuture([request = SocketI->GetTicket] {
        return ask(request);
    })->onSuccess({this, &Popup::TakeTickets});
    // A ticket that calls a supporter is priced by that supporter's level, any other by the
    // account's.
    int level = ticket->GetSupporterIdByTicket() != 0 ? SupporterLevel() : player().AccountLevel;
    iconImg->object()->setActive(false);
    // Each refresh comes through here again, and without this the models would pile up.
    TMK_Helper::Clear(*ticketParent);
    AssetsManager::Instance()->GetGameObjectTicketBy(ticket, ticketParent.get());
    ShowItem(ticket->Name, ticket->Description, ticket->GetBuyInfoByLevel(level));
}

void Popup::TakeTickets(Response<GetTicketResponseData> answer) {
    // ticket_ is read when the answer arrives, so the count belongs to the ticket shown by then.
    if (!answer || !answer->Data || !ticket_) return;
    auto owned = find(answer->Data->TicketInfos, &TicketInfo::Id, ticket_->Id);
    ShowStock(owned ? owned->Amount : 0);
}

void Popup::ShowStock(int owned) { quanlityTxt->setText(Format(WeaponScreen::InStock(), owned)); }

void Popup::ShowItem(const Text& name, const Text& description, Ref<BuyInfo> pack) {
    pack_ = pack;
    nameTxt->setText(toUpper(translate(name)));
    desTxt->setText(translate(description));
    // The height stays and the width follows the picture: one of 200 by 100 in a frame 50 high
    // becomes 100 by 50.
    if (auto picture = iconImg->picture())
        iconImg->rectangle().setSize(picture->size() * (iconImg->rectangle().size().y / picture->size().y));
    offerObj->setActive(bool(pack));
    // Passing packs_ on keeps the player's choice through a refresh while the prices are worked
    // out anew.
    ShowUp(packs_);
}

void Popup::Step(int packs) {
    Ef_Lighting->restart();
    ShowUp(packs_ + packs);
}

void Popup::ShowUp(int packs) {
    packs_ = std::clamp(packs, 1, MostToBuy);
    if (!pack_) return;
    // The products need 64 bits: 999,999 packs at 5,000 come to 4,999,995,000, more than an int
    // holds.
    int64_t times = packs_;
    ammoValueTxt->setText(Grouped(times * pack_->Amount));
    goldBtn->SetButton([this] { HandlePurchase(false); }, times * pack_->GoldPrice,
                       times * pack_->OldGoldPrice, 0);
    cashBtn->SetButton([this] { HandlePurchase(true); }, times * pack_->CashPrice,
                       times * pack_->OldCashPrice, pack_->LevelUnlock);
}

// ---- buying

void Popup::HandlePurchase(bool byCash) {
    int64_t price = int64_t(packs_) * (byCash ? pack_->CashPrice : pack_->GoldPrice);
    if (!canPay(Account(), price, byCash, *SocketO)) return;
    auto buy = [&](auto message, auto request) {
        request->CashBy = byCash;
        request->Amount = packs_;
        // The new stock is not shown from here; that waits for the message that raises isStale_.
        // The answer comes after this method has returned, so the callback captures nothing but
        // this.
        askServer(this, message, request)->then(Action<void()>([this] {
            SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        }));
    };
    if (ticket_) {
        auto request = make<BuyTicketRequestData>();
        request->TicketID = ticket_->Id;
        request->SupporterLevel = SupporterLevel();
        buy(SocketI->BuyTicket, request);
    } else {
        auto request = make<BuyBoosterRequestData>();
        request->BoosterID = booster_->Id;
        buy(SocketI->BuyBooster, request);
    }
}

}
