/*
 * Covers buying and equipping the weapon on show, choosing which scope is mounted, and its
 * ammunition. The requests share one path: a click check that drops the click when it fails,
 * askServer, then Refresh, which reads the account again, so no handler changes owned_ itself.
 * What is bought through the store comes in by mail instead, and only marks the screen as stale.
 */
#include "screens/arsenal/weapon/C_LArsenalAccessory.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Mail.h"
#include "config/model/Store.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "engine/device/Store.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/packages/AssetBundleName.h"
#include "framework/widgets/UiHelper.h"
#include "state/queries/Weapons.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/Ordering.h"

namespace game {

using Screen = C_LArsenalAccessory;
using TMK_Helper::SetActive;

Ref<WeaponCellDto> Screen::GetWeaponItem() const {
    auto cell = WeaponCellDto::Of(weapon_->Id, owned_);
    cell->EventData = SocketI->GetWeaponEvents->Call();
    if (!owned_) cell->AskStore(*weapon_, SocketI->GetProduct->Call());
    return cell;
}

// The panel has put up the prices.
void Screen::ShowPurchase() {
    if (weapon_->Lock) return;
    // What is paid for in the store has no price any more.
    bool isPaid = !weapon_->GoldPrice && !weapon_->CashPrice && weapon_->ProductID.isEmpty();
    offerText->setText(isPaid ? WeaponScreen::InMailbox() : WeaponScreen::BuyFor());
    DateTime end = arsenalWeaponInfo->GetTimeEndEvent();
    if (end > RequestResponeHandler::UtcNow()) CountDown(WeaponScreen::OfferEndsIn(), end);
}

void Screen::HandlePurchaseWeapon(int id, bool cashBy) {
    // An id from the event, when not 0, replaces the weapon's own in the check by canOrder, while
    // the request still carries the weapon's. canOrder comes first, so a refused order never
    // reaches the click check.
    int cheaper = arsenalWeaponInfo->GetDiscountWeaponEvent(id);
    if (!canOrder(weapon_, cheaper ? cheaper : id, account_, SocketI->GetWeaponEvents->Call(), cashBy,
                  *SocketO) ||
        !purchaseClick_.CheckTimeClick())
        return;
    auto request = make<BuyWeaponRequestData>();
    request->WeaponID = id;
    request->CashBy = cashBy;
    askServer(this, SocketI->BuyWeapon, request)->then(Action<void()>([this] {
        fetchPackage(AssetBundleName::FPWeapon, weapon_->Id, false, *SocketI, *SocketO);
        Refresh();
        SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        SocketO->OnPurchaseWeaponSuccess->Publish(weapon_);
    }));
}

// What is bought for money arrives by mail.
void Screen::OnMailPurchasesResponseDataChange(Response<GetMailPurchaseResponseData> mails) {
    // The test for an empty ProductID is needed because the search below would find an empty text
    // in any mail.
    if (owned_ || !weapon_ || weapon_->ProductID.isEmpty() || !mails || !mails->Data) return;
    for (int i = 0; i < count(mails->Data->Mails); ++i)
        if (mails->Data->Mails[i]->ProductID.view().find(weapon_->ProductID.view()) !=
            std::string_view::npos) {
            // With no gold or cash price either, ShowPurchase now says that the weapon is in the
            // mailbox. Later mails stop at the check above.
            weapon_->ProductID = "";
            isStale_ = true;
            return;
        }
}

void Screen::HandleEquipWeapon(int id) {
    if (!equipClick_.CheckTimeClick()) return;
    askServer(this, SocketI->EquipWeapon, id)->then(Action<void()>([this, id] {
        SocketO->EquipWeaponSuccess->Publish(id);
        fetchPackage(AssetBundleName::FPWeapon, weapon_->Id, true, *SocketI, *SocketO);
        Refresh();
    }));
}

// ---- which of its scopes is mounted

void Screen::ShowSlectScopeButton() {
    bool chooses = owned_ && !isOtherProfileView_ && slot_ == AccessoryType::Scope;
    // ScopeLevel is the mounted one, from 0 to the level bought: at 1 of 3 both buttons show, at 3
    // only the one back. `chooses` also guards against a null owned_.
    SetActive(nextButton, chooses && owned_->ScopeLevel < LevelOf(owned_, AccessoryType::Scope));
    SetActive(preButton, chooses && owned_->ScopeLevel > 0);
}

// The range is kept by the hidden buttons of ShowSlectScopeButton; the sum is not checked here.
void Screen::HandleEquipScope(int change) {
    if (scopeClick_.CheckTimeClick())
        askServer(this, SocketI->EquipScope, weapon_->Id, owned_->ScopeLevel + change)
            ->then(Action<void()>(this, &Screen::Refresh));
}

// ---- ammunition

void Screen::InitAmmo() {
    auto amounts = owned_ && !isOtherProfileView_ ? owned_->AmmoAmount : nullptr;
    bool isSold = amounts && !amounts.isEmpty() && !ConfigDataHelper::IsSniperPrimaryWeapon(weapon_->Id) &&
                  !ConfigDataHelper::IsHuntingWeapon(weapon_->Id);
    SetActive(buyAmmoButton, isSold);
    for (int i = 0; i < Ammos.size(); ++i) {
        // The labels must stand in the order of the enum from Rocket on, as label 0 shows Rocket
        // and label 1 the value after it.
        int kind = int(AccessoryType::Rocket) + i;
        Ammos[i]->object()->parent()->setActive(isSold && amounts.has(kind));
        // `amounts` may be null when nothing is sold, so it is read only behind isSold.
        if (isSold) Ammos[i]->setText(ToText(amounts.get(kind)));
    }
}

void Screen::ShowBuyAmmoPopup() {
    TapGunListener();
    SocketO->ShowPopupBuyAmmo->Publish(weapon_);
}

}
