/*
 * Shows tickets and boosters with the offer for the player's level. Show first passes its cell to
 * Take, which stores it and stops a repeated call with the same one; then it looks up the offer,
 * and ShowOffer writes the owned amount and both prices. Without an offer for the level the
 * widgets keep what they showed before.
 */
#include "widgets/items/SupplyPanels.h"
#include "assets/AssetsManager.h"
#include "config/model/Boosters.h"
#include "config/model/Upgrades.h"
#include "state/ExtendedPlayerData.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(SupplyPanel);
REGISTER_COMPONENT(ArsenalTicketInfo);
REGISTER_COMPONENT(ArsenalBoosterInfo);

// Reads the amount from the cell that Take has stored, so Take must have run first. A price of 0
// hides its button, so an item sold for one currency shows just that one.
void SupplyPanel::ShowOffer(int id, const BuyInfo& offer) {
    SetText(amountTxt, ToText(cell_->Amount));
    Offer(cashButton, offer.CashPrice, offer.OldCashPrice, Purchase(id, true));
    Offer(goldButton, offer.GoldPrice, offer.OldGoldPrice, Purchase(id, false));
}

// A ticket that brings calls of a supporter is priced by the level of that one.
void ArsenalTicketInfo::Show(const Ref<BoosterCellDto>& itemData, const Ref<Ticket>& item) {
    // Take stands first because it also stores the cell. The cell is kept even if the item is
    // null, so the next call with that same cell returns here.
    if (!Take(itemData) || !item) return;
    int supporter = item->GetSupporterIdByTicket();
    // A supporter id of 0 means that the ticket belongs to none, and then the level of the account
    // decides.
    auto offer = item->GetBuyInfoByLevel(supporter ? player().GetLevelSupporterById(supporter)
                                                   : player().AccountLevel);
    if (!offer) return;
    ShowName(item->Name, item->Description);
    ShowOffer(item->Id, *offer);
    SetText(packTxt, Format("x{0}", offer->Amount));
    SetButton(buyButton, Purchase(item->Id, true));
}

Ref<Sprite> ArsenalTicketInfo::GetIcon(int itemId) {
    // Null means "no change" here, so the caller should keep the sprite it has. The last id starts
    // at -1, so a first call with an ordinary id looks its sprite up.
    return IsAnotherIcon(itemId) ? AssetsManager::Instance()->GetSpriteTicketById(itemId) : nullptr;
}

void ArsenalBoosterInfo::Show(const Ref<BoosterCellDto>& itemData, const Ref<Booster>& item) {
    if (!Take(itemData) || !item) return;
    auto offer = item->GetBuyInfoByLevel(player().AccountLevel);
    if (!offer) return;
    ShowName(item->Name, item->Description);
    ShowOffer(item->Id, *offer);
    SetText(packTxt, ToText(offer->Amount));
    SetButton(buyButton, Purchase(item->Id, false));

    auto showRow = [](const Ref<Label>& label, bool counts, const Text& text) {
        SetText(label, text);
        // The label's parent is the row, so its caption goes along with the value.
        if (label) label->object()->parent()->setActive(counts);
    };
    auto& does = *item->BoosterAttribute;
    showRow(cooldownTxt, does.Cooldown != 0, Format("{0}s", does.Cooldown));
    showRow(castTimeTxt, does.CastTime != 0, Format("{0}s", does.CastTime));
    // A regeneration of 50 with a time of 5 reads "50/5s"; with a time of 0 it reads "50".
    showRow(regenerationTxt, does.HealthRegen != 0,
            does.Time != 0 ? Format("{0}/{1}s", does.HealthRegen, does.Time) : ToText(does.HealthRegen));
}

Ref<Sprite> ArsenalBoosterInfo::GetIcon(int itemId) {
    return IsAnotherIcon(itemId) ? AssetsManager::Instance()->GetSpriteBoosterById(itemId) : nullptr;
}

}
