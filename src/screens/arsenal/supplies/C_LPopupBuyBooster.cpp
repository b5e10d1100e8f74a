#include "screens/arsenal/supplies/C_LPopupBuyBooster.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Boosters.h"
#include "config/model/Upgrades.h"
#include "config/model/api/Account.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "framework/messaging/Join.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_LPopupBuyBooster);

using Popup = C_LPopupBuyBooster;

void Popup::SocketLink() {
    SocketO->SetBooster->Register(nullptr, {this, &Popup::SetBooster});
    SocketO->SetTicket->Register(nullptr, {this, &Popup::SetTicket});
}

void Popup::SocketUnlink() { UnRegisterAll(SocketO->SetBooster, SocketO->SetTicket); }

void Popup::OnComponentCreate() {
    closeBtn->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
    subBtn->onClick.add([this] { ShowUp(packs_ - 1); });
    addBtn->onClick.add([this] { ShowUp(packs_ + 1); });
}

void Popup::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

Ref<GetAccountResponseData> Popup::Account() const {
    auto answer = SocketI->GetAccount->Call();
    return answer ? answer->Data : nullptr;
}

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
    auto account = Account();
    if (!booster || !account) return ShowItem("", 0, nullptr);
    auto owned = find(account->BoosterInfos, &BoosterInfo::BoosterType, booster->BoosterType);
    iconImg->setPicture(AssetsManager::Instance()->GetSpriteBoosterById(booster->Id));
    ShowItem(booster->Name, owned ? owned->Amount : 0,
             booster->GetBuyInfoByLevel(account->AccountInfo->Level));
}

void Popup::SetTicket(Ref<Ticket> ticket) {
    ticket_ = ticket;
    auto account = Account();
    if (!ticket || !account) return ShowItem("", 0, nullptr);
    auto all = SocketI->GetTicket->Call();
    auto owned = all && all->Data ? find(all->Data->TicketInfos, &TicketInfo::Id, ticket->Id) : nullptr;
    int level = ticket->GetSupporterIdByTicket() != 0 ? SupporterLevel() : account->AccountInfo->Level;
    iconImg->setPicture(AssetsManager::Instance()->GetSpriteTicketById(ticket->Id));
    ShowItem(ticket->Name, owned ? owned->Amount : 0, ticket->GetBuyInfoByLevel(level));
}

void Popup::ShowItem(const Text& name, int owned, Ref<BuyInfo> pack) {
    pack_ = pack;
    nameTxt->setText(toUpper(translate(name)));
    quanlityTxt->setText(Format(WeaponScreen::InStock(), owned));
    if (auto picture = iconImg->picture())
        iconImg->rectangle().setSize(picture->size() * (iconImg->rectangle().size().y / picture->size().y));
    offerObj->setActive(bool(pack));
    ShowUp(packs_);
}

void Popup::ShowUp(int packs) {
    packs_ = std::clamp(packs, 1, MostToBuy);
    if (!pack_) return;
    int64_t times = packs_;
    ammoValueTxt->setText(Grouped(times * pack_->Amount));
    goldBtn->Offer(times * pack_->GoldPrice, times * pack_->OldGoldPrice, [this] { HandlePurchase(false); });
    cashBtn->Offer(times * pack_->CashPrice, times * pack_->OldCashPrice, [this] { HandlePurchase(true); });
}

// ---- buying

void Popup::HandlePurchase(bool byCash) {
    int64_t price = int64_t(packs_) * (byCash ? pack_->CashPrice : pack_->GoldPrice);
    if (auto account = Account();
        account && (byCash ? account->AccountInfo->Cash : account->AccountInfo->Gold) < price)
        return SocketO->ShowPopupConfirm->Publish(byCash ? PopupConfirmEnum::MoreCash
                                                         : PopupConfirmEnum::MoreGold);

    auto buy = [&](auto message, auto request) {
        request->CashBy = byCash;
        request->Amount = packs_;
        askServer(this, message, request)->then(Action<void()>([this] {
            ticket_ ? SetTicket(ticket_) : SetBooster(booster_);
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
