/*
 * Sells rounds by kind: each row turns steps or typed digits into an amount with its two prices,
 * and the popup fills the rows from the account and sends the purchase. Steps, typing and SetInfo
 * all end in Choose, the one method that changes amount_ and the prices. A press on a price calls
 * the action that SetWeapon gave the row, and a purchase that succeeds runs SetWeapon again.
 */
#include "screens/arsenal/supplies/C_LPopupBuyAmmo.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Ammunition.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/rules/Find.h"
#include "framework/messaging/Join.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "widgets/ServerRequest.h"
#include <charconv>

namespace game {

REGISTER_COMPONENT(BuyAmmoInfo);
REGISTER_COMPONENT(C_LPopupBuyAmmo);

// ---- a row

int BuyAmmoInfo::PackSize() const { return std::max(ammo_->BuyInfo->Amount, 1); }

// With packs of 30 and no ScaleValue, a big step is 300 rounds.
int BuyAmmoInfo::BigStep() const { return PackSize() * (ammo_->ScaleValue != 0 ? ammo_->ScaleValue : 10); }

void BuyAmmoInfo::onCreated() {
    myToggle->onChange.add({this, &BuyAmmoInfo::HandleToggleChange});
    subButton->onClick.add([this] { Step(-1); });
    addButton->onClick.add([this] { Step(1); });
    subConfigButton->onClick.add([this] { Step(-BigStep()); });
    addConfigButton->onClick.add([this] { Step(BigStep()); });
    // Text that is not a whole number counts as 0, and so does a number too long for 64 bits,
    // since from_chars then leaves rounds untouched. Choose raises 0 to one pack but leaves the
    // field alone, so that the player can go on typing.
    inputField->onChange.add([this](Text typed) {
        int64_t rounds = 0;
        const char* end = typed.view().data() + typed.view().size();
        Choose(std::from_chars(typed.view().data(), end, rounds).ptr == end ? rounds : 0);
    });
    // Only now does the field take on the limited amount, the one that a price button buys.
    inputField->onEnd.add([this](const Text&) { AddAmmoToBuy(amount_); });
}

void BuyAmmoInfo::HandleToggleChange(bool on) {
    for (auto& button : {subButton, addButton, subConfigButton, addConfigButton}) button->setInteractable(on);
}

void BuyAmmoInfo::Step(int rounds) {
    Ef_Lighting->restart();
    AddAmmoToBuy(amount_ + rounds);
}

void BuyAmmoInfo::SetInfo(int weapon, const Ref<Ammo>& ammo, int owned, Buy buy) {
    // PackSize and BigStep read BuyInfo unchecked, so ammo without one is not kept.
    ammo_ = ammo && ammo->BuyInfo ? ammo : nullptr;
    buy_ = std::move(buy);
    object()->setActive(bool(ammo_));
    if (!ammo_) return;
    iconImg->setPicture(AssetsManager::Instance()->GetSpriteAmmoBoxById(weapon, int(ammo->AmmoType)));
    render3D->InitAmmoFromPool(weapon, *ammo);
    HandleToggleChange(myToggle->isOn());
    nameTxt->setText(toUpper(translate(ammo->Name)));
    ammoTxt->setText(Format(WeaponScreen::InStock(), owned));
    subValueText->setText("-" + ToText(BigStep()));
    addValueText->setText("+" + ToText(BigStep()));
    // Zero becomes one pack, so the amount chosen for an earlier weapon does not stay.
    AddAmmoToBuy(0);
}

void BuyAmmoInfo::AddAmmoToBuy(int64_t rounds) {
    if (!ammo_) return;
    Choose(rounds);
    inputField->setText(ToText(amount_));
}

// It is called also while the amount is being typed: a press on a price buys what has been typed so far.
void BuyAmmoInfo::Choose(int64_t rounds) {
    if (!ammo_) return;
    // The limits are applied in 64 bits, before the cast to int could cut anything off.
    amount_ = int(std::min<int64_t>(std::max<int64_t>(rounds, PackSize()), MostToBuy));
    // As the server counts: a part of a pack costs its share.
    auto price = [this](int ofPack) { return int64_t(ofPack) * amount_ / PackSize(); };
    // With packs of 30 at 100 gold, 45 rounds cost 100 * 45 / 30 = 150 and 50 rounds cost 166: the
    // fraction is dropped.
    auto& pack = *ammo_->BuyInfo;
    ammoGoldButton->SetButton([this] { buy_(amount_, false); }, price(pack.GoldPrice),
                              price(pack.OldGoldPrice), 0);
    ammoCashButton->SetButton([this] { buy_(amount_, true); }, price(pack.CashPrice),
                              price(pack.OldCashPrice), pack.LevelUnlock);
}

// ---- the popup

void C_LPopupBuyAmmo::SocketLink() {
    SocketO->SetWeapon->Register(nullptr, {this, &C_LPopupBuyAmmo::SetWeapon});
    // The message names no kind, so the first row takes it. It must follow SetWeapon, which puts
    // each row back to one pack.
    SocketO->AddAmmoToBuy->Register([this](int rounds) { BuyAmmoInfos[0]->AddAmmoToBuy(rounds); });
}

void C_LPopupBuyAmmo::SocketUnlink() { UnRegisterAll(SocketO->SetWeapon, SocketO->AddAmmoToBuy); }

void C_LPopupBuyAmmo::OnComponentCreate() {
    lightObj->setActive(!ask(SocketI->GetLayer, ComponentClass::find("E_LArsenalAccessory")));
    closeButton->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
}

void C_LPopupBuyAmmo::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_LPopupBuyAmmo::SetWeapon(Ref<Weapon> weapon) {
    weapon_ = weapon;
    auto account = SocketI->GetAccount->Call();
    auto owned = weapon && account && account->Data
                     ? find(account->Data->WeaponInfos, &WeaponInfo::WeaponID, weapon->Id)
                     : nullptr;
    int rockets = owned && owned->AmmoAmount ? owned->AmmoAmount.get(int(AmmoType::Rocket)) : 0;
    quanlityText->setText(ToText(rockets));
    for (int i = 0; i < BuyAmmoInfos.size(); ++i) {
        // A record in owned implies a weapon, so weapon needs no check of its own here. Without
        // ammo, SetInfo hides the row.
        auto ammo = owned && owned->AmmoAmount ? at(weapon->AmmoInfos, i) : nullptr;
        int kind = ammo ? int(ammo->AmmoType) : 0;
        BuyAmmoInfos[i]->SetInfo(
            weapon ? weapon->Id : 0, ammo, ammo ? owned->AmmoAmount.get(kind) : 0,
            [this, kind](int rounds, bool byCash) { HandlePurchaseAmmo(kind, rounds, byCash); });
    }
}

void C_LPopupBuyAmmo::HandlePurchaseAmmo(int kind, int rounds, bool byCash) {
    auto request = make<BuyAmmoRequestData>();
    request->WeaponID = weapon_->Id;
    request->AccessoryType = kind;
    request->CashBy = byCash;
    // Scale carries rounds, not packs.
    request->Scale = rounds;
    askServer(this, SocketI->BuyAmmo, request)->then(Action<void()>([this] {
        SetWeapon(weapon_);
        SocketO->OnWeaponChange->Publish(nullptr);
        SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
        SocketO->BuyAmmoSuccess->Publish();
    }));
}

}
