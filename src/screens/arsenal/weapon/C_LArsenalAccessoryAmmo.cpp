/*
 * Sells ammunition for the weapon on show: each row tells how much the player has and offers more
 * for gold or cash, and a press sends the order to the server. SetWeapon alone fills the rows,
 * whether a weapon is published or bought, the list is opened or an order has succeeded. It looks
 * the amounts up in the account anew each time, since only the weapon is kept between calls.
 */
#include "screens/arsenal/weapon/C_LArsenalAccessoryAmmo.h"
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/rules/Find.h"
#include "framework/messaging/Join.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(PurchaseAmmoInfo);
REGISTER_COMPONENT(C_LArsenalAccessoryAmmo);

void C_LArsenalAccessoryAmmo::SocketLink() {
    SocketO->SetWeapon->Register(nullptr, {this, &C_LArsenalAccessoryAmmo::SetWeapon});
    SocketO->OnPurchaseWeaponSuccess->Register({this, &C_LArsenalAccessoryAmmo::SetWeapon});
}

void C_LArsenalAccessoryAmmo::SocketUnlink() {
    UnRegisterAll(SocketO->SetWeapon, SocketO->OnPurchaseWeaponSuccess);
}

void C_LArsenalAccessoryAmmo::OnComponentCreate() {
    if (openButton)
        openButton->onClick.add([this] {
            SetWeapon(weapon_);  // the popup may have sold some meanwhile
            contentObj->setActive(true);
        });
    if (closeButton) closeButton->onClick.add([this] { contentObj->setActive(false); });
}

void C_LArsenalAccessoryAmmo::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_LArsenalAccessoryAmmo::SetWeapon(Ref<Weapon> weapon) {
    weapon_ = weapon;
    Map<int, int> amounts;
    // A null weapon, or one that the account does not list, leaves the amounts empty, and then the
    // whole group is hidden.
    if (auto account = SocketI->GetAccount->Call(); weapon && account && account->Data)
        for (int i = 0; i < count(account->Data->WeaponInfos); ++i)
            if (auto& owned = account->Data->WeaponInfos[i]; owned->WeaponID == weapon->Id)
                amounts = owned->AmmoAmount;
    bool isSold = weapon && count(weapon->AmmoInfos) > 0 && amounts && !amounts.isEmpty();
    buyAmmoGroupObj->setActive(isSold);
    for (int i = 0; isSold && i < PurchaseAmmoInfos.size(); ++i) {
        auto& row = *PurchaseAmmoInfos[i];
        auto ammo = i < weapon->AmmoInfos.size() ? weapon->AmmoInfos[i] : nullptr;
        // Rows and ammunition pair up by index. A row past the end of AmmoInfos, or one whose
        // ammunition has no BuyInfo, is hidden and keeps its old texts and buttons.
        row.object()->setActive(ammo && ammo->BuyInfo);
        if (!ammo || !ammo->BuyInfo) continue;
        auto& terms = *ammo->BuyInfo;
        int kind = int(ammo->AmmoType);
        row.nameText->setText(Format("{0}  ×{1}", translate(ammo->Name), terms.Amount));
        row.amountText->setText(ToText(amounts.get(kind)));
        // The inner function runs after this pass of the loop is over, so it copies kind and
        // rounds instead of referring to them. An Amount of 0 still orders 1 round.
        auto buy = [&](bool byCash) {
            return
                [=, this, rounds = std::max(terms.Amount, 1)] { HandlePurchaseAmmo(kind, rounds, byCash); };
        };
        row.goldButton->SetButton(buy(false), terms.GoldPrice, terms.OldGoldPrice, 0);
        row.cashButton->SetButton(buy(true), terms.CashPrice, terms.OldCashPrice, terms.LevelUnlock);
    }
}

void C_LArsenalAccessoryAmmo::HandlePurchaseAmmo(int kind, int rounds, bool byCash) {
    auto request = make<BuyAmmoRequestData>();
    request->WeaponID = weapon_->Id;
    request->AccessoryType = kind;
    request->CashBy = byCash;
    request->Scale = rounds;
    askServer(this, SocketI->BuyAmmo, request)->then(Action<void()>([this] {
        SocketO->OnWeaponChange->Publish(nullptr);
        SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        SetWeapon(weapon_);
    }));
}

}
