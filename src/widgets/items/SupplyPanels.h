#pragma once
#include "engine/ui/Sprite.h"
#include "widgets/items/ItemPanel.h"

namespace game {

struct Booster;
struct BuyInfo;
struct Ticket;

// The panel of what is bought in packs and used up, at the price for the player's level. Shown the same cell
// again it does nothing: hand it a new one after each change.
class SupplyPanel : public ItemPanel {
    COMPONENT(SupplyPanel, ItemPanel);
    OPTIONAL_FIELD(packTxt, Ref<Label>);     // how many one purchase brings
    OPTIONAL_FIELD(amountTxt, Ref<Label>);   // how many the player has
    OPTIONAL_FIELD(buyButton, Ref<Button>);  // without a price: for cash on a ticket, for gold on a booster

protected:
    bool Take(const Ref<BoosterCellDto>& itemData) { return std::exchange(cell_, itemData) != itemData; }
    bool IsAnotherIcon(int itemId) { return std::exchange(currentItemId, itemId) != itemId; }
    void ShowOffer(int id, const BuyInfo& offer);

private:
    Ref<BoosterCellDto> cell_;
    int currentItemId = -1;
};

class ArsenalTicketInfo : public SupplyPanel {
    COMPONENT(ArsenalTicketInfo, SupplyPanel);

public:
    void Show(const Ref<BoosterCellDto>& itemData, const Ref<Ticket>& item);
    Ref<Sprite> GetIcon(int itemId);  // null when it is the one given last
};

// ---- not used by the game

class ArsenalBoosterInfo : public SupplyPanel {
    COMPONENT(ArsenalBoosterInfo, SupplyPanel);
    // Each stands in a row of its own, which hides at 0.
    OPTIONAL_FIELD(cooldownTxt, Ref<Label>);
    OPTIONAL_FIELD(castTimeTxt, Ref<Label>);
    OPTIONAL_FIELD(regenerationTxt, Ref<Label>);

public:
    void Show(const Ref<BoosterCellDto>& itemData, const Ref<Booster>& item);
    Ref<Sprite> GetIcon(int itemId);
};

}
