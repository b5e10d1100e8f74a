// What each tab lists, and what a card says of it.
#include "screens/arsenal/list/C_LArsenal.h"
#include "assets/AssetsManager.h"
#include "assets/TicketItem.h"
#include "config/model/Account.h"
#include "config/model/Boosters.h"
#include "config/model/Mail.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"
#include "widgets/WeaponStats.h"

namespace game {

using namespace ConfigDataHelper;
using UITextContent::GetI2;

static List<int> weaponsOf(ArsenalTab tab) {
    return tab == ArsenalTab::VipItems         ? GetVipGuns()
           : tab == ArsenalTab::Machine        ? GetNormalMachineGuns()
           : tab == ArsenalTab::RocketLauncher ? GetNormalRocketLaunchers()
                                               : List<int>::empty();
}

// The kinds of tab fill the same list from their own sources, and a tab that matches none of them
// comes out empty. Walking the configuration, rather than the tab's ids, gives the cards the
// configuration's order.
C_LArsenal::Items C_LArsenal::ItemsOf(ArsenalTab tab) {
    auto items = Items::empty();
    auto ids = orEmpty(weaponsOf(tab));
    // An inactive weapon stays listed for a player who owns it; others do not see it.
    for (auto& weapon : orEmpty(GetAllWeapon()))
        if (ids.contains(weapon->Id) && (weapon->Active || dealer_.OwnedWeapon(weapon->Id)))
            items.add(GetWeaponItem(weapon));
    if (tab == ArsenalTab::Turret)
        for (auto& turret : orEmpty(GetAllTurret())) items.add(GetTurretItem(turret));
    if (tab == ArsenalTab::Supporter)
        for (auto& supporter : orEmpty(GetAllSupporter())) items.add(GetSupporterItem(supporter));
    if (tab == ArsenalTab::DunecrestTicket)
        for (auto& ticket : orEmpty(GetAllTicket()))
            if (!ticket->Hide && GetTicketDunecrest().contains(ticket->Id))
                items.add(GetDunecrestTicketItem(ticket));
    return items;
}

int C_LArsenal::EquippedIn(ArsenalTab tab) const {
    if (!dealer_.AccountInfo) return 0;
    if (tab == ArsenalTab::Turret) return ExtendedPlayerData::GetEquippedDunecrestTurret(dealer_.AccountInfo);
    auto weapon = ExtendedPlayerData::GetEquippedDunecrestWeapon(dealer_.AccountInfo, weaponsOf(tab));
    return weapon ? weapon->WeaponID : 0;
}

static Text equipped() { return Format("<icon=check> {0}", GetI2("EQUIPPED")); }
static Text levelText(int level) { return Format("Lv. {0}", level); }

bool C_LArsenal::WaitsInMailbox(const Weapon& weapon) const {
    // The check for an empty ProductID matters: an empty text is found in any other, so such a
    // weapon would seem to wait in every mail that has a ProductID.
    if (!MailPurchases || weapon.ProductID.isEmpty()) return false;
    return std::ranges::any_of(orEmpty(MailPurchases->Mails).span(), [&](auto& mail) {
        return mail && mail->ProductID &&
               mail->ProductID.view().find(weapon.ProductID.view()) != std::string_view::npos;
    });
}

Ref<ArsenalItem> C_LArsenal::GetWeaponItem(const Ref<Weapon>& weapon) {
    using S = WeaponStat;
    // Settled before anything is read, since the lock, the sale and the steps below are taken from
    // this same record.
    dealer_.Settle(*weapon);
    auto owned = dealer_.OwnedWeapon(weapon->Id);
    bool isGun = IsDunecrestPrimaryWeapon(weapon->Id);
    auto item = make<ArsenalItem>();
    item->id = weapon->Id;
    item->name = weapon->Name;
    item->about = GetI2(isGun ? "Machine gun" : "Rocket launcher");
    item->picture = AssetsManager::Instance()->GetImageWeaponById(weapon->Id);
    item->isLocked = !owned && weapon->Lock;
    item->isOnSale = dealer_.IsSaleOff(*weapon);
    // The callback holds the screen by a bare pointer, so it must not be run after the screen is
    // gone.
    item->view = [=, this] { SocketO->ShowArsenalAccessory->Publish(weapon); };
    if (owned) item->state = owned->WeaponState == WeaponState::Equipped ? equipped() : GetI2("OWNED");
    // A weapon that waits in the mail is given no step to buy it again. An owned one takes the
    // other branch, even if a mail still names it, and gets its steps.
    if (!owned && WaitsInMailbox(*weapon)) {
        item->state = GetI2("IN YOUR MAIL");
    } else {
        item->step = dealer_.StepFor(*weapon);
        item->stepForGold = dealer_.StepFor(*weapon, true);
    }
    auto values = CurrentStats(*weapon, owned);
    // The order is that of the card's rows. A gun shows damage, fire rate, magazine and reload; a
    // launcher has radius and velocity in the two middle places.
    for (S stat :
         {S::DamagePVE, isGun ? S::FireRate : S::Radius, isGun ? S::Magazine : S::Velocity, S::Reload}) {
        auto look = LookOf(stat, weapon);
        if (stat == S::DamagePVE) look.name = LookOf(S::Damage, weapon).name;  // the short one
        // Rounded to two decimals, so 3.14159 is shown as 3.14, while the bar uses the unrounded
        // value. A scale of 0 would divide by zero, so it gives an empty bar instead.
        item->stats.push_back({look.name, ToText(std::round(values[stat] * 100) / 100),
                               look.scale > 0 ? values[stat] / look.scale : 0});
    }
    return item;
}

Ref<ArsenalItem> C_LArsenal::GetTurretItem(const Ref<Turret>& turret) {
    dealer_.Settle(*turret);
    auto owned = dealer_.OwnedTurret(turret->Id);
    auto item = make<ArsenalItem>();
    item->id = turret->Id;
    item->name = GetI2(turret->Name);
    item->about = GetI2(turret->Description);
    item->picture = AssetsManager::Instance()->GetSpriteTurretById(turret->Id);
    item->isLocked = !owned && turret->Lock;
    item->isOnSale = dealer_.IsSaleOff(*turret);
    item->view = [=, this] { SocketO->ShowArsenalTurretWithID->Publish(turret->Id); };
    if (owned) item->state = owned->TurretState == TurretState::Equipped ? equipped() : GetI2("OWNED");
    item->step = dealer_.StepFor(*turret);
    item->stepForGold = dealer_.StepFor(*turret, true);
    // A turret not yet owned is shown with the values of its first level. If there is no entry for
    // the level, the card gets no health row.
    auto now = at(turret->UpgradeInfos, owned ? owned->Level : 0);
    // The full bar is the health of the last turret at its last level, so both lists must have an
    // entry. With 1200 there, a turret of 300 fills 0.25 of its bar.
    int best = GetAllTurret().last()->UpgradeInfos.last()->TurretParam->Health;
    if (now)
        item->stats.push_back({GetI2("HEALTH"), Grouped(now->TurretParam->Health),
                               float(now->TurretParam->Health) / float(best)});
    return item;
}

Ref<ArsenalItem> C_LArsenal::GetSupporterItem(const Ref<Supporter>& supporter) {
    auto owned = dealer_.AccountInfo
                     ? find(dealer_.AccountInfo->SupporterInfos, &SupporterInfo::Id, supporter->Id)
                     : nullptr;
    auto item = make<ArsenalItem>();
    item->id = supporter->Id;
    item->name = GetI2(supporter->Name);
    item->about = GetI2(supporter->Description);
    item->picture = AssetsManager::Instance()->GetSpriteSupporterById(supporter->Id);
    // Reaching the level is enough: with LevelUnlock 12, a player of level 11 finds it locked and
    // one of level 12 does not.
    item->isLocked = supporter->LevelUnlock > Config::PlayerData->AccountLevel;
    item->state = item->isLocked ? Format("<icon=lock> {0}", levelText(supporter->LevelUnlock))
                                 : levelText(owned ? owned->Level : 0);
    item->view = [=, this] { SocketO->ShowArsenalSupporterWithID->Publish(supporter->Id); };
    return item;
}

// No view is set for a ticket, so its card hides that button. The lock comes from the supporter it
// belongs to; a ticket without one is not locked.
Ref<ArsenalItem> C_LArsenal::GetDunecrestTicketItem(const Ref<Ticket>& ticket) {
    auto owned = TicketInfo ? find(TicketInfo->TicketInfos, &game::TicketInfo::Id, ticket->Id) : nullptr;
    auto supporter = GetSupporterById(ticket->GetSupporterIdByTicket());
    auto item = make<ArsenalItem>();
    item->id = ticket->Id;
    item->name = Format("{0}  {1}", GetI2(ticket->Name), TicketItem::BonusOf(*ticket));
    item->about = GetI2(ticket->Description);
    item->picture = AssetsManager::Instance()->GetSpriteTicketById(ticket->Id);
    item->isLocked = supporter && supporter->LevelUnlock > Config::PlayerData->AccountLevel;
    // An entry with an amount of 0 leaves the state empty, the same as no entry.
    if (owned && owned->Amount > 0) item->state = Format("x {0}", owned->Amount);
    item->step = {[=, this] { SocketO->ShowPopupBuyTicket->Publish(ticket); }, GetI2("BUY"), "go"};
    // Replaces the step to buy: the button now shows the level needed, and a press explains it.
    // supporter can be used without a check here, because isLocked is true only if it was found.
    if (item->isLocked)
        item->step = {[=, this] {
                          SocketO->ShowPopupOk->Publish(Format(UITextContent::RequiresLevel(),
                                                               GetI2(ticket->Name), supporter->LevelUnlock));
                      },
                      Format("<icon=lock> {0}", levelText(supporter->LevelUnlock))};
    return item;
}

}
