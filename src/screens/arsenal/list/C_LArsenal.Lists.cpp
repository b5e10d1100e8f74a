// What each tab lists, and on which terms. Prices and locks are written into the records of the
// configuration, where every screen finds them.
#include "screens/arsenal/list/C_LArsenal.h"
#include "config/model/Account.h"
#include "config/model/Boosters.h"
#include "config/model/Events.h"
#include "config/model/Mail.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "engine/device/Store.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Events.h"
#include "state/queries/Store.h"
#include "state/queries/Weapons.h"
#include "widgets/offers/GearTerms.h"

namespace game {

using namespace ConfigDataHelper;

// None for a tab of other things.
static List<int> weaponsOf(ArsenalTab tab) {
    return orEmpty(tab == ArsenalTab::VipItems         ? GetVipGuns()
                   : tab == ArsenalTab::Machine        ? GetNormalMachineGuns()
                   : tab == ArsenalTab::RocketLauncher ? GetNormalRocketLaunchers()
                                                       : List<int>());
}

static bool waitsIn(const Ref<GetMailPurchaseResponseData>& mailbox, const Weapon& weapon) {
    if (!mailbox || weapon.ProductID.isEmpty()) return false;
    for (auto& mail : orEmpty(mailbox->Mails))
        if (mail && mail->ProductID &&
            mail->ProductID.view().find(weapon.ProductID.view()) != std::string_view::npos)
            return true;
    return false;
}

// More than a query: it settles the weapons and turrets that it lists, so that their records hold
// current locks and offers before CellOf or IsSaleOff reads them. Call it first, as Build and
// ShowMarks do.
List<int> C_LArsenal::ListOf(ArsenalTab tab) {
    auto ids = List<int>::empty(), weapons = weaponsOf(tab);
    for (auto& weapon : orEmpty(GetAllWeapon())) {
        if (!weapons.contains(weapon->Id) || (!weapon->Active && !OwnedWeapon(weapon->Id))) continue;
        // A VIP weapon already waiting in the mail loses its ProductID in the shared record, and
        // GetWeaponItem then no longer counts it as sold in the store.
        if (tab == ArsenalTab::VipItems && waitsIn(MailPurchases, *weapon)) weapon->ProductID = "";
        Settle(*weapon);
        ids.add(weapon->Id);
    }
    if (tab == ArsenalTab::Turret)
        for (auto& turret : orEmpty(GetAllTurret())) {
            Settle(*turret);
            ids.add(turret->Id);
        }
    if (tab == ArsenalTab::Supporter)
        for (auto& supporter : orEmpty(GetAllSupporter())) ids.add(supporter->Id);
    if (tab == ArsenalTab::DunecrestTicket)
        for (auto& ticket : orEmpty(GetAllTicket()))
            if (!ticket->Hide && GetTicketDunecrest().contains(ticket->Id)) ids.add(ticket->Id);
    return ids;
}

// Gives 0 when nothing listed is equipped or no account is known.
int C_LArsenal::EquippedIn(ArsenalTab tab) const {
    if (!AccountInfo) return 0;
    if (tab == ArsenalTab::Turret) {
        auto turret = find(AccountInfo->TurretInfos, &TurretInfo::TurretState, TurretState::Equipped);
        return turret ? turret->TurretID : 0;
    }
    // Weapons of other tabs may be equipped too, so one counts only if this tab lists it.
    auto listed = weaponsOf(tab);
    for (auto& owned : orEmpty(AccountInfo->WeaponInfos))
        if (owned->WeaponState == WeaponState::Equipped && listed.contains(owned->WeaponID))
            return owned->WeaponID;
    return 0;
}

Ref<WeaponInfo> C_LArsenal::OwnedWeapon(int id) const {
    return AccountInfo ? find(AccountInfo->WeaponInfos, &WeaponInfo::WeaponID, id) : nullptr;
}
Ref<TurretInfo> C_LArsenal::OwnedTurret(int id) const {
    return AccountInfo ? find(AccountInfo->TurretInfos, &TurretInfo::TurretID, id) : nullptr;
}

// ---- prices and locks

// A turret's sale is written in its first level.
static Ref<UpgradeInfo> termsOf(const Turret& turret) {
    // Null if the turret has no levels or the first one lacks its terms; the callers test for
    // that.
    auto first = at(turret.UpgradeInfos, 0);
    return first ? first->UpgradeInfo : nullptr;
}

template <class Priced> static bool isReduced(const Priced& item) {
    // An old price in either currency is what tells a reduction; the current prices are not
    // compared.
    return item.OldGoldPrice || item.OldCashPrice;
}

bool C_LArsenal::IsOfferOver(bool isOwned, const List<int>& required) const {
    // Owning the item ends its offer at once. The requirement is judged only when both the account
    // and the profile have arrived, so until then the offer stands; the Refresh after the
    // profile's answer settles it again.
    return isOwned || (AccountInfo && AccountInfo->AccountInfo && ProfileInfo &&
                       !meetsOfferRequirement(required, ProfileInfo->TimePlayed, *AccountInfo->AccountInfo));
}

void C_LArsenal::Settle(Weapon& weapon) const {
    if (IsOfferOver(bool(OwnedWeapon(weapon.Id)), weapon.OfferRequire)) EndOffer(weapon);
    // Both flags get the same answer. GetWeaponItem reads LockByOtherWeapon, so a weapon must be
    // settled before its cell is made.
    weapon.Lock = weapon.LockByOtherWeapon = IsLocked(weapon, AccountInfo, events);
}

void C_LArsenal::Settle(Turret& turret) const {
    // The offer is ended in the terms of the first level, where IsSaleOff also looks. A turret
    // without terms still gets its lock.
    if (auto terms = termsOf(turret); terms && IsOfferOver(bool(OwnedTurret(turret.Id)), terms->OfferRequire))
        EndOffer(*terms);
    turret.Lock = turret.LockByOtherTurret = IsLocked(turret, AccountInfo);
}

// ---- marks on the tabs

bool C_LArsenal::IsSaleOff(ArsenalTab tab, int id) const {
    // Owned gear does not count as reduced, whatever its old prices say.
    if (tab != ArsenalTab::Turret) return !OwnedWeapon(id) && isReduced(*GetWeaponById(id));
    auto terms = termsOf(*GetTurretById(id));
    return !OwnedTurret(id) && terms && isReduced(*terms);
}

// A tab is marked for an offer of any kind, even for one that is over.
void C_LArsenal::ShowMarks() {
    for (int i = 0; i < ntfObjs.size(); ++i) {
        ArsenalTab tab = Tabs[i];
        bool& isMarked = isMarked_[size_t(i)];
        // Marks are only added below, so one that was set stays through later calls while there
        // are events. It starts afresh for turrets, or when there are no events.
        if (tab == ArsenalTab::Turret || count(events) == 0) isMarked = false;
        // Parameters[1] is compared with weapon ids, which takes at least two parameters; an offer
        // with fewer is passed over.
        for (auto& offer : orEmpty(events))
            isMarked |= count(offer->Parameters) > 1 && weaponsOf(tab).contains(offer->Parameters[1]);
        for (int id : ListOf(tab)) isMarked |= IsSaleOff(tab, id);
        ntfObjs[i]->setActive(isMarked);
    }
}

// ---- what the cells are told

Ref<Object> C_LArsenal::CellOf(ArsenalTab tab, int id) const {
    if (tab == ArsenalTab::Turret) {
        auto cell = TurretCellDto::Of(id, OwnedTurret(id));
        // A purchased turret is not shown as locked, even if its record says so.
        cell->IsLock = !cell->IsPurchase && GetTurretById(id)->LockByOtherTurret;
        return cell;
    }
    if (tab == ArsenalTab::Supporter)
        return SupporterCellDto::Of(
            id, AccountInfo ? find(AccountInfo->SupporterInfos, &SupporterInfo::Id, id) : nullptr);
    if (tab != ArsenalTab::DunecrestTicket) return GetWeaponItem(*GetWeaponById(id));
    auto owned = TicketInfo ? find(TicketInfo->TicketInfos, &game::TicketInfo::Id, id) : nullptr;
    auto cell = make<BoosterCellDto>();
    cell->ID = id;
    // An entry is enough, even with an amount of 0.
    cell->IsPurchase = bool(owned);
    cell->Amount = owned ? owned->Amount : 0;
    return cell;
}

Ref<WeaponCellDto> C_LArsenal::GetWeaponItem(const Weapon& weapon) const {
    auto cell = WeaponCellDto::Of(weapon.Id, OwnedWeapon(weapon.Id));
    bool isInStore = !weapon.ProductID.isEmpty();
    // Events are attached only to a weapon that has a price or a ProductID.
    if (isInStore || weapon.GoldPrice || weapon.CashPrice) cell->EventData = events;
    // The lock and the store's data matter only for a weapon still to be bought, so a purchased
    // one is finished here.
    if (cell->IsPurchase) return cell;
    cell->IsLock = weapon.LockByOtherWeapon;
    cell->AskStore(weapon, InitProduct);
    return cell;
}

}
