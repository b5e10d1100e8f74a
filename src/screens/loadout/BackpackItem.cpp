/*
 * Turns an account record into what a cell shows, and hands the record of a chosen cell to the
 * detail panel. Each SetData looks up the item's settings, passes a Look to Show and stores the
 * record last, because Show begins by forgetting the one held before. Switching a cell's toggle on
 * fills detailItem with that record and then shows the panel. The panel runs the same filling code
 * and adds the buttons that fit the record's state.
 */
#include "screens/loadout/BackpackItem.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Boosters.h"
#include "config/model/Supporters.h"
#include "config/model/Weapons.h"
#include "engine/scene/World.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(BackpackItem);
REGISTER_COMPONENT(DetailBackpackItem);

using UITextContent::GetI2;

static void show(const Ref<SceneObject>& object, bool shown) {
    if (object) object->setActive(shown);
}

void BackpackItem::onCreated() {
    if (myTgl) myTgl->onChange.add({this, &BackpackItem::OnToggleChanged});
}

void BackpackItem::Forget() {
    supporterInfo = nullptr;
    weaponInfo = nullptr;
    boosterInfo = nullptr;
    ticketInfo = nullptr;
}

void BackpackItem::SetActive(bool active) {
    object()->setActive(active);
    if (!active) Forget();
}

void BackpackItem::Show(const Look& look) {
    Forget();
    // A cell that is filled anew must not stay chosen on behalf of its former item.
    ValidateToggle();
    isTicketSlot_ = false;
    while (ticketImg->childCount()) world().destroyNow(ticketImg->child(0));
    iconImg->setPicture(look.icon);
    iconImg->setEnabled(bool(look.icon));
    for (auto [label, text] :
         {std::pair{nameTxt, look.name}, {desTxt, look.description}, {quanlityTxt, look.amount}})
        if (label) label->setText(text ? text : "");
    // Without a value the mark keeps its state, so a ticket can be redrawn without touching it.
    if (look.isMarked) show(ntfImg, *look.isMarked);
    show(newImg, look.isNew);
    show(moreImg, false);
    show(On_own, false);
}

void BackpackItem::SetData(const Ref<SupporterInfo>& owned, bool setNtf) {
    auto supporter = owned ? ConfigDataHelper::GetSupporterById(owned->Id) : nullptr;
    if (!supporter) return;
    Text description =
        Layer_ID == 1 ? Format("shared_Supporters_Desc_{0}a", owned->Id) : supporter->Description;
    Show({AssetsManager::Instance()->GetSpriteSupporterById(owned->Id), GetI2(supporter->Name),
          GetI2(description), Format("Lv. {0}", owned->Level), true, setNtf});
    supporterInfo = owned;
}

void BackpackItem::SetData(const Ref<WeaponInfo>& owned, bool setNtf, int equippedId) {
    auto weapon = ConfigDataHelper::GetWeaponById(owned->WeaponID);
    if (!weapon) return;
    Show({AssetsManager::Instance()->GetImageWeaponById(weapon->Id), weapon->Name, "", "",
          equippedId == weapon->Id, setNtf});
    weaponInfo = owned;
    // Kept for the moment the cell is chosen: the panel needs it to decide between equip and
    // unequip.
    equippedId_ = equippedId;
}

void BackpackItem::SetData(const Ref<BoosterInfo>& owned, bool setNtf) {
    auto booster = ConfigDataHelper::GetBoosterByType(owned->BoosterType);
    auto icon = AssetsManager::Instance()->GetSpriteBoosterById(booster ? booster->Id : 1);
    // A type without settings gets the picture of booster 1 but no record, so choosing the cell
    // opens nothing.
    if (!booster) return Show({icon, "", "", "", false, false});
    // Only a hunting booster in state None goes unmarked; other boosters carry the mark whatever
    // their state.
    bool staysHome = ConfigDataHelper::IsHuntingBooster(booster) && owned->BoosterState == BoosterState::None;
    Show({icon, translate(booster->Name), translate(booster->Description), ToText(owned->Amount), !staysHome,
          setNtf});
    boosterInfo = owned;
}

void BackpackItem::SetData(const Ref<TicketInfo>& owned, bool setNtf) {
    auto ticket = ConfigDataHelper::GetTicketById(owned->Id);
    if (!ticket) return;
    // The null icon switches iconImg off, as the card built under ticketImg takes its place.
    Show({nullptr, translate(ticket->Name), translate(ticket->Description), ToText(owned->Amount),
          setNtf ? std::optional(owned->State == TicketState::Equipped) : std::nullopt, owned->IsNew});
    AssetsManager::Instance()->GetGameObjectTicketBy(ticket, ticketImg.get());
    show(On_own, true);
    ticketInfo = owned;
}

void BackpackItem::SetMore(bool isMore) {
    // With false the held item stays and just moreImg is hidden, which SetMoreTicket relies on for
    // slots that are filled.
    if (isMore) Show({.isMarked = false});
    show(moreImg, isMore);
}

void BackpackItem::SetMoreTicket(bool isMore) {
    SetMore(isMore);
    show(ntfImg, false);
    // Set last, since Show, called through SetMore, clears it.
    isTicketSlot_ = true;
}

void BackpackItem::ValidateToggle() {
    if (GetToggleActive()) myTgl->setOn(false);
}

bool BackpackItem::IsHuntingBooster() const {
    return boosterInfo && ConfigDataHelper::IsHuntingBooster(boosterInfo->BoosterType);
}

void BackpackItem::OnToggleChanged(bool on) {
    if (!on || !detailItem) return;
    if (weaponInfo) {
        detailItem->SetData(weaponInfo, false, equippedId_);
    } else if (boosterInfo) {
        detailItem->SetData(boosterInfo, false);
    } else if (supporterInfo) {
        detailItem->SetData(supporterInfo, false);
    } else if (ticketInfo) {
        // Written to the shared record, so later drawings leave the mark out too, and done before
        // the panel is filled from it.
        ticketInfo->IsNew = false;
        show(newImg, false);
        detailItem->SetData(ticketInfo, true);
    } else {
        ValidateToggle();  // so that it can be chosen again
        if (isTicketSlot_) SocketO_AutoEquipTicket->Publish();
        return;
    }
    // Has to follow SetData: for a ticket this publishes SocketO_ChooseTicket, which needs
    // ticketInfo in place.
    detailItem->SetActive(true);
}

// ---- the detail panel

void DetailBackpackItem::SetActive(bool active) {
    BackpackItem::SetActive(active);
    // When the panel is hidden the base call has already cleared ticketInfo, so closing it
    // publishes nothing.
    if (ticketInfo) SocketO_ChooseTicket->Publish();
}

void DetailBackpackItem::Offer(Offered steps) {
    equipBtn->setActive(steps.equip);
    unequipBtn->setActive(steps.unequip);
    buyBtn->setActive(steps.buy);
    viewUpgradeBtn->setActive(steps.upgrade);
}

void DetailBackpackItem::SetData(const Ref<SupporterInfo>& owned, bool setNtf) {
    BackpackItem::SetData(owned, setNtf);
    Offer({.upgrade = true});
}

void DetailBackpackItem::SetData(const Ref<WeaponInfo>& owned, bool setNtf, int equippedId) {
    BackpackItem::SetData(owned, setNtf, equippedId);
    // With weapon 7 equipped, a record with WeaponID 7 offers unequip and one with WeaponID 3
    // offers equip.
    Offer({.equip = owned->WeaponID != equippedId, .unequip = owned->WeaponID == equippedId});
}

void DetailBackpackItem::SetData(const Ref<BoosterInfo>& owned, bool setNtf) {
    BackpackItem::SetData(owned, setNtf);
    bool isPacked = owned->BoosterState != BoosterState::None;
    // IsHuntingBooster reads boosterInfo, so the base call above must come first. Other boosters
    // can be bought here but not equipped.
    Offer({.equip = IsHuntingBooster() && !isPacked, .unequip = IsHuntingBooster() && isPacked, .buy = true});
}

void DetailBackpackItem::SetData(const Ref<TicketInfo>& owned, bool setNtf) {
    BackpackItem::SetData(owned, setNtf);
    Offer({.equip = owned->State != TicketState::Equipped, .unequip = owned->State == TicketState::Equipped});
}

}
