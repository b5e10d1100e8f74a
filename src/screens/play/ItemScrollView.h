#pragma once
#include "engine/ui/Carousel.h"
#include "engine/ui/Image.h"
#include "widgets/items/ArsenalWeaponInfo.h"
#include "widgets/items/GearPanels.h"

// The list of what a mission asks for: weapons, a turret and ammunition.
namespace game {

// Through it, the rows tell what the player does. The views get a row, the others an item's id.
struct ItemScrollViewContext : Object {
    int SelectedIndex = -1;
    Action<void(int)> OnViewWeapon, OnViewTurret, OnViewAmmo;
    Action<void(int, bool byCash)> OnPurchaseWeapon, OnPurchaseTurret;
    Action<void(int)> OnPurchaseAmmo, OnEquipmentWeapon, OnEquipmentTurret, OnLock;

    void View(const ItemCellDto& item, int row) const;
};

class ItemScrollView : public Carousel {
    COMPONENT(ItemScrollView, Carousel);
    FIELD_WITH(scrollToDuration, 0.4f, float);  // seconds
    OPTIONAL_FIELD(scrollbar, Ref<SceneObject>);
    FIELD_WITH(itemShowScrollbar, 2, int);  // so many rows need none

public:
    void onCreated() override;
    void onActivated() override { refresh(); }
    void UpdateData(const List<Ref<ItemCellDto>>& rows, Ref<ItemScrollViewContext> context);
    void UpdateSelection(int row, bool viewsSelected);  // a second press on a row opens its item

private:
    void HandleItemSelected(int row);
};

class ItemScrollViewCell : public CarouselCell {
    COMPONENT(ItemScrollViewCell, CarouselCell);
    FIELD(weaponInfo, Ref<ArsenalWeaponInfo>);  // also for ammunition
    FIELD(turretInfo, Ref<ArsenalTurretInfo>);
    FIELD(iconImg, Ref<Image>);
    FIELD(selectedObj, Ref<SceneObject>);
    FIELD(lockObj, Ref<SceneObject>);
    FIELD(unlockObj, Ref<SceneObject>);  // where another item must be bought first
    FIELD(waitObj, Ref<SceneObject>);    // until it can be equipped, or upgraded again
    FIELD(waitCaption, Ref<Label>);      // which of them; turretInfo writes it for turrets
    FIELD(waitTxt, Ref<Label>);          // how long that is

public:
    void onContext(const Ref<Object>& context) override;
    void onRecord(const Ref<Object>& record) override;

    void OnPressed();
    void OnLockPressed() { context_->OnLock(row_->ID); }
    void OnUnlockPressed();
    void OnWaitPressed() { context_->View(*row_, index()); }

private:
    List<int> ItemsNeededFirst() const;
    void ShowWait(bool isFitted, DateTime end);

    Ref<ItemScrollViewContext> context_;
    Ref<ItemCellDto> row_;
    RoutineHandle countDown_;
};

}
