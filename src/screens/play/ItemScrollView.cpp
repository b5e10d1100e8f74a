/*
 * Shows weapons, turrets and ammunition in one carousel, where each cell switches between a weapon
 * panel and a turret panel. The list and its cells share a context that holds the selected row and
 * the handlers for what the player does. Pressing a row or letting the scroller rest both end in
 * HandleItemSelected, which stores the row and refreshes the cells. A cell with something to wait
 * for runs a countdown and rebuilds itself when that ends.
 */
#include "screens/play/ItemScrollView.h"
#include "assets/AssetsManager.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "state/queries/Armory.h"
#include "state/queries/Times.h"
#include "state/queries/Weapons.h"
#include "text/ArsenalTexts.h"

namespace game {

REGISTER_COMPONENT(ItemScrollView);
REGISTER_COMPONENT(ItemScrollViewCell, OPERATION(OnPressed), OPERATION(OnLockPressed),
                   OPERATION(OnUnlockPressed), OPERATION(OnWaitPressed));

void ItemScrollView::onCreated() {
    Carousel::onCreated();
    // Scrolling by hand thus selects too: the row where the list comes to rest becomes the
    // selected one.
    scroller()->onRest.add({this, &ItemScrollView::HandleItemSelected});
}

void ItemScrollView::UpdateData(const List<Ref<ItemCellDto>>& rows, Ref<ItemScrollViewContext> context) {
    setContext(context);
    setRecords(rows);
    // With the default of 2, the scrollbar appears from three rows on.
    if (scrollbar) scrollbar->setActive(rows.size() > itemShowScrollbar);
}

void ItemScrollViewContext::View(const ItemCellDto& item, int row) const {
    (item.IsTurret ? OnViewTurret : item.IsAmmo ? OnViewAmmo : OnViewWeapon)(row);
}

void ItemScrollView::UpdateSelection(int row, bool viewsSelected) {
    auto shared = context().as<ItemScrollViewContext>();
    auto item = at(records(), row).as<ItemCellDto>();
    if (!item) return;
    // This has to compare before HandleItemSelected below stores the new row, or the first press
    // would already open the item.
    if (viewsSelected && shared->SelectedIndex == row) shared->View(*item, row);
    scroller()->scrollTo(row, scrollToDuration);
    HandleItemSelected(row);
}

void ItemScrollView::HandleItemSelected(int row) {
    if (auto shared = context().as<ItemScrollViewContext>()) shared->SelectedIndex = row;
    refresh();
}

// ---- a row

void ItemScrollViewCell::onContext(const Ref<Object>& context) {
    // The panels take their handlers from the context here, so these must be filled in before the
    // context is passed to UpdateData.
    context_ = context.as<ItemScrollViewContext>();
    if (!context_) return;
    weaponInfo->OnPurchase = context_->OnPurchaseWeapon;
    weaponInfo->OnEquipment = context_->OnEquipmentWeapon;
    weaponInfo->OnPurchaseAmmo = context_->OnPurchaseAmmo;
    turretInfo->OnPurchase = context_->OnPurchaseTurret;
    turretInfo->OnEquipment = context_->OnEquipmentTurret;
    weaponInfo->OnLock = turretInfo->OnLock = context_->OnLock;
}

void ItemScrollViewCell::onRecord(const Ref<Object>& record) {
    constexpr int Rockets = 9;
    row_ = record.as<ItemCellDto>();
    auto& assets = *AssetsManager::Instance();
    auto turret = row_->IsTurret ? ConfigDataHelper::GetTurretById(row_->ID) : nullptr;
    weaponInfo->object()->setActive(!row_->IsTurret);
    turretInfo->object()->setActive(bool(turret));
    if (turret) {
        turretInfo->Show(row_, turret, false, false);
        ShowWait(turretInfo->CheckLocked(), turretInfo->upgradeNextTime);
    } else if (!row_->IsTurret) {
        // Ammunition uses the weapon panel, and its row carries the id of the weapon it belongs
        // to. The panel is told which of the two it shows before it is filled.
        weaponInfo->SetAmmo(row_->IsAmmo);
        weaponInfo->Show(row_, ConfigDataHelper::GetWeaponById(row_->ID), false);
        waitCaption->setText(WeaponScreen::ReadyIn());
        ShowWait(weaponInfo->CheckWeaponLocked(), weaponInfo->ReadyAt());
    }
    iconImg->setPicture(row_->IsTurret ? assets.GetSpriteTurretById(row_->ID)
                        : row_->IsAmmo ? assets.GetSpriteAmmoBoxById(row_->ID, Rockets)
                                       : assets.GetImageWeaponById(row_->ID));
    iconImg->setEnabled(bool(iconImg->picture()));
    selectedObj->setActive(context_->SelectedIndex == index());
    lockObj->setActive(row_->IsLock);
    // A lock that comes from score or level alone offers no unlock button, as there is no other
    // item to buy.
    unlockObj->setActive(row_->IsLock && count(ItemsNeededFirst()));
}

// The cell may be filled again while a countdown runs, so the old one is stopped first; otherwise
// two would write to waitTxt. At its end the countdown calls onRecord with the same row, which
// works out the lock and the wait anew.
void ItemScrollViewCell::ShowWait(bool isFitted, DateTime end) {
    stopRoutine(countDown_);
    waitObj->setActive(isFitted);
    waitTxt->setText("");
    if (isFitted)  // it may wait for adverts alone
        countDown_ = startRoutine(ConfigDataHelper::CountDown(end, waitTxt, [this] { onRecord(Ref(row_)); }));
}

List<int> ItemScrollViewCell::ItemsNeededFirst() const {
    if (row_->IsAmmo) return nullptr;
    if (!row_->IsTurret) return ConfigDataHelper::GetWeaponById(row_->ID)->UnlockByOtherWeapons;
    auto turret = ConfigDataHelper::GetTurretById(row_->ID);
    return turret ? turret->UnlockByOtherTurrets : nullptr;
}

void ItemScrollViewCell::OnPressed() {
    static_cast<ItemScrollView*>(carousel())->UpdateSelection(index(), true);
}

// Orders only the first of the needed items, and for gold, since `byCash` is false. The count
// guards the access to needed[0].
void ItemScrollViewCell::OnUnlockPressed() {
    if (auto needed = ItemsNeededFirst(); count(needed))
        (row_->IsTurret ? context_->OnPurchaseTurret : context_->OnPurchaseWeapon)(needed[0], false);
}

}
